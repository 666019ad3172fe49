using System.Globalization;

namespace Server;

/// <summary>Caves that a party fights its way through: each floor has its guards and its prizes, and the last one the master.</summary>
internal sealed class Dungeons(World world) : Topic(world)
{
    /// <summary>Players look round in the first hall, and see that a floor is won before the next one begins.</summary>
    private const double Glance = 3, Breath = 4;
    private const int GuardsAtFirst = 3;

    /// <summary>The prizes of each floor. Who goes down again on the same day does it for what battles bring.</summary>
    internal static readonly Once Prizes = new("cave", Each.Role, Per.Day);

    /// <summary>Whoever would come home empty-handed is told so before he goes in, and may still go.</summary>
    private static readonly Once Warning = new("cave without prizes", Each.Role, Per.Day);

    [Kept("Descents")] private readonly List<Descent> _descents = [];

    [Word("enterDungeo")]
    internal IEnumerable<SprotoTypeBase> Enter(Player player, Talk talk)
    {
        if (Tables.GetDungeoByID(talk.Line.script!.dungeoId) is not { enterPosition.mapID: > 0 } cave)
            return [Tell(TextId.NotOpenYet)];
        if (player.Role.IsLed)
            return [Tell(TextId.LeaderGoesFirst)];
        var needs = Tables.MowangFuben.Find(row => row.actionNpc?.npcId == talk.Npc.ID)?.condiction ?? new();
        var image = Tables.RemoteSweeping.Find(row => row.sweepScriptID == talk.Line.ID)?.npcImage;
        var descent = new Descent
        {
            Cave = cave.ID,
            Master = Tables.Npc.Find(npc => npc.imageId == image)?.ID ?? 0,
            Needs = (needs.trans, needs.level),
            Leader = player.Role.rid,
            Rest = Glance,
            Left = cave.destoryTime,
        };
        if (WhyNot(player, descent, needs.roleNum) is { } refusal)
            return [refusal];
        if (World.Ledger.Has(player, Prizes, cave.ID) && !World.Ledger.Has(player, Warning, cave.ID))
        {
            World.Ledger.Note(player, Warning, cave.ID);
            return [Tell(TextId.CaveHasNoMorePrizes)];
        }

        _descents.FindAll(former => former.Leader == player.Role.rid).ForEach(former => End(former, TextId.CaveIsLeft));
        _descents.Add(descent);
        Lead(player, cave.enterPosition);
        Gather(descent, player);
        Player.Send(PartyOf(descent).Where(member => member != player && World.Ledger.Has(member, Prizes, cave.ID)),
            Tell(TextId.CavePrizesAreHad));
        return [];
    }

    /// <summary>Companions count as well: they fight beside their owner and are as strong.</summary>
    private SprotoTypeBase? WhyNot(Player player, Descent descent, long number)
    {
        List<Player> party = [player, .. player.Followers];
        return party.Count + player.Partners.Values.Count(partner => partner.isBattle) < number
            ? Tell(TextId.PartyTooSmall, number.ToString(CultureInfo.InvariantCulture))
            : party.Find(descent.IsTooWeak) is { } weak ? TooWeak(weak, descent) : null;
    }

    private Other_SystemTip.request TooWeak(Player weak, Descent descent) =>
        Tell(TextId.TooWeakForCave, weak.Role.name ?? "", Tables.LevelInWords(descent.Needs.Trans, descent.Needs.Level));

    /// <summary>Why somebody can't follow a leader who is on his way down; nothing if he can.</summary>
    internal Other_SystemTip.request? Bars(Player member, Player leader) =>
        _descents.Find(descent => descent.Leader == leader.Role.rid) is { } way && way.IsTooWeak(member)
            ? TooWeak(member, way) : null;

    /// <summary>Clients count down what is left of it, on these maps. Without a time they show none.</summary>
    internal Dictionary<long, RoleAttr.mapTimeLimitInfo> TimeOf(Player player) =>
        _descents.Find(descent => descent.Party.Contains(player.Role.rid)) is { } descent && CaveOf(descent) is { destoryTime: > 0 } cave
            ? cave.mapsID.ToDictionary(map => (long)map,
                map => new RoleAttr.mapTimeLimitInfo { mapID = map, mapTimer = (long)Math.Max(0, descent.Left), enterTimer = Now })
            : [];

    internal bool IsUnderWay(Player player) => _descents.Exists(descent => descent.Party.Contains(player.Role.rid));

    private void ShowTime(Player player)
    {
        player.Role.mapTimeLimited = TimeOf(player);
        player.TellSelf(new() { mapTimeLimited = player.Role.mapTimeLimited });
    }

    private DungeoDefine? CaveOf(Descent descent) => Tables.GetDungeoByID((int)descent.Cave);

    private List<Player> PartyOf(Descent descent) => [.. descent.Party.Select(Players.GetValueOrDefault).OfType<Player>()];

    /// <summary>The cave stays with the larger part of the party, and with whoever leads that now. Nobody as a leader
    /// means that they have left it.</summary>
    private Player? LeaderOf(Descent descent, DungeoDefine cave) =>
        PartyOf(descent).GroupBy(member => member.Team is { } team && !Battles.HasSteppedAside(member) ? team[0] : member)
            .Where(part => cave.mapsID.Contains((int)part.Key.Role.map) && !descent.IsTooWeak(part.Key))
            .OrderByDescending(part => part.Count()).ThenByDescending(part => part.Key.Team != null)
            .ThenByDescending(part => part.Key.Role.rid == descent.Leader).FirstOrDefault()?.Key;

    /// <summary>Some leave the party on the way, and others join it. Who has lost the line still belongs to it.</summary>
    private void Gather(Descent descent, Player leader)
    {
        var before = PartyOf(descent);
        List<Player> now = [leader, .. (leader.Team ?? []).Where(member => member != leader && !member.IsScripted
            && (member.IsFollowing || !member.Online && before.Contains(member)))];
        (descent.Leader, descent.Party) = (leader.Role.rid, [.. now.Select(member => member.Role.rid)]);
        foreach (var player in before.Except(now).Concat(now.Except(before)))
            ShowTime(player);
        foreach (var player in now.Except(before).Where(player => player.Role.fastBattleFlg))
            Battles.TakeInHand(player, commands: false);
        foreach (var player in before.Except(now).Where(_ => !descent.HasLost && descent.Next < FloorsOf(descent).Count))
            World.News.Report(player, TextId.CaveGoesOnWithoutYou);
        before.Except(now).ToList().ForEach(SeeOut);
    }

    /// <summary>Nobody stays in a cave without his party.</summary>
    internal void SeeOut(Player player)
    {
        if (Tables.IsCave(player.Role.map) && Tables.InTheOpen(player.Role.map) is var (map, x, y) && IsFree(player) && !player.IsFollowing
            && !IsUnderWay(player))
            World.Walking.Travel(player, map, x, y);
    }

    /// <summary>Up to 2026 most caves had no maps of their own: whoever was on his way down stood in the land before them.</summary>
    internal void Restore()
    {
        foreach (var descent in _descents)
        {
            if (CaveOf(descent)?.enterPosition is not { } inside || !Tables.IsCave(inside.mapID))
                continue;
            foreach (var player in PartyOf(descent).Where(player => player.Role.map == Tables.InTheOpen(inside.mapID).Map))
            {
                player.Role.map = inside.mapID;
                player.Walk.Stand(World.Cell((long)inside.X, (long)inside.Y));
            }
        }
    }

    internal override void Pass(double seconds)
    {
        foreach (var descent in _descents.ToList())
        {
            descent.Left -= seconds;
            if (descent.IsFighting)
                continue;
            if (CaveOf(descent) is not { } cave || LeaderOf(descent, cave) is not { } leader)
            {
                End(descent, TextId.CaveIsLeft);
                continue;
            }

            // Whoever has only the way out before him, and follows one who has taken it, is led by him.
            if (descent.Next >= FloorsOf(descent).Count && !descent.Party.Contains(leader.Role.rid))
            {
                End(descent, 0);
                continue;
            }

            Gather(descent, leader);
            // A team waits for those who have lost their lines, and for the roles of one player who come in one after the other.
            if (!leader.Online || PartyOf(descent).Exists(Teams.IsAwaited))
                descent.Rest = Roles.SecondsToArrive;
            else if (IsFree(leader) && (descent.Rest -= seconds) <= 0)
                FightOn(descent, cave, leader);
        }
    }

    /// <summary>Whoever has won has been told so.</summary>
    private void End(Descent descent, TextId why)
    {
        _descents.Remove(descent);
        foreach (var player in PartyOf(descent))
        {
            ShowTime(player);
            if (why != 0)
                World.News.Report(player, why);
            SeeOut(player);
        }
    }

    private List<DungeoDefine> FloorsOf(Descent descent) => Tables.Dungeo.FindAll(row => row.group == descent.Cave);

    private void FightOn(Descent descent, DungeoDefine cave, Player leader)
    {
        var (floors, number) = (FloorsOf(descent), descent.Next);
        // Whoever has won or lost in the last minute has heard what became of it.
        TextId? way = descent.HasLost ? TextId.DrivenOutOfCave : number >= floors.Count ? 0
            : cave.destoryTime > 0 && descent.Left <= 0 ? TextId.CaveCloses : null;
        if (way is { } why)
        {
            Lead(leader, cave.leavePosition);
            End(descent, why);
            return;
        }

        Lead(leader, floors[number].enterPosition);
        Player.Send(PartyOf(descent), Tell(TextId.FloorBegins, $"{number + 1}"));
        if (number == floors.Count - 1 && Tables.GetNpcByID((int)descent.Master) is { } master)
            World.Battles.Challenge(leader, master);
        else
            World.Wild.Start(leader, World.Wild.Pick(leader, GuardsAtFirst + number));

        var fight = leader.Fight!;
        fight.Ended = isWon => End(descent, fight, isWon);
        fight.Fled = player => GiveUp(descent, fight, player);
        (descent.Fight, descent.Rest) = (fight, Breath);
    }

    /// <summary>Nobody goes further than the leader; whoever fights on does so for himself, and is led out after that.</summary>
    private void GiveUp(Descent descent, Fight fight, Player fled)
    {
        if (fled.Role.rid != descent.Leader)
            return;
        fight.Ended = null;
        Player.Send(PartyOf(descent), Tell(TextId.LeaderFledFromCave, fled.Role.name ?? ""));
        (descent.Fight, descent.Next) = (null, FloorsOf(descent).Count);
        _descents.AddRange(fight.Players.Select(player => new Descent
        {
            Cave = descent.Cave,
            Leader = player.Role.rid,
            Party = [player.Role.rid],
            Next = descent.Next,
            Rest = Breath,
            Left = descent.Left,
            Fight = fight,
        }));
    }

    private void End(Descent descent, Fight fight, bool isWon)
    {
        descent.HasLost = !isWon;
        if (!isWon)
            return;
        var floors = FloorsOf(descent);
        var floor = floors[descent.Next++];
        foreach (var player in fight.Players)
        {
            Reward(player, floor);
            if (descent.Next < floors.Count)
                continue;
            Reward(player, CaveOf(descent)!);
            player.Send(new Dungeo_FinishDungeo.request { dungeoId = descent.Cave });
            World.News.Report(player, TextId.CaveIsWon);
        }

        foreach (var player in PartyOf(descent).Except(fight.Players).Where(_ => descent.Next >= floors.Count))
            World.News.Report(player, TextId.CaveWonWithoutYou);
    }

    /// <summary>What a party brings home from all the floors, for one who knows them already.</summary>
    internal void Sweep(Player player, long cave)
    {
        foreach (var place in Tables.Dungeo.Where(place => place.ID == cave || place.group == cave))
            GivePrizes(player, place);
    }

    private void Reward(Player player, DungeoDefine place)
    {
        if (World.Ledger.Has(player, Prizes, place.ID))
            return;
        World.Ledger.Note(player, Prizes, place.ID);
        GivePrizes(player, place);
    }

    /// <summary>Not everything comes each time.</summary>
    private void GivePrizes(Player player, DungeoDefine place)
    {
        World.Gifts.Give(player, place.reward.OrEmpty().Where(prize => Dice.Next(100) < prize.rate).Select(prize => prize.type switch
        {
            dungeoRewardType.item => new Gift(prize.id, prize.num),
            dungeoRewardType.pet => new(Pet: prize.id, IsUsual: true),
            _ => new(Currency: (long)prize.type, Amount: prize.num),
        }));
    }

    private void Lead(Player leader, vec2map? to)
    {
        if (to is { mapID: > 0 })
            World.Walking.Travel(leader, to.mapID, (long)to.X, (long)to.Y);
    }
}

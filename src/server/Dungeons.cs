using System.Globalization;

namespace Server;

/// <summary>Caves that a party fights its way through: each floor has its guards and its prizes, and the last one the master.</summary>
internal sealed class Dungeons(World world) : Topic(world)
{
    /// <summary>Players see that a floor is won before the next one begins.</summary>
    private const double Breath = 4;
    private const int GuardsAtFirst = 3;

    private readonly List<Descent> _descents = [];

    /// <summary>A party on its way down. The floor it comes to next is counted from 0.</summary>
    private sealed class Descent(Player leader, DungeoDefine cave, List<DungeoDefine> floors, NpcDefine? master)
    {
        public readonly Player Leader = leader;
        public readonly DungeoDefine Cave = cave;
        public readonly List<DungeoDefine> Floors = floors;
        public readonly NpcDefine? Master = master;
        public int Next;
        public double Rest = Breath / 2, Left = cave.destoryTime;
        public bool IsTimed => Cave.destoryTime > 0;

        /// <summary>Who has been told how much time is left.</summary>
        public List<Player> Party = [];
        public Fight? Fight;
        public bool IsFighting => Fight is { IsOver: false };
    }

    [Word("enterDungeo")]
    internal IEnumerable<SprotoTypeBase> Enter(Player player, Talk talk)
    {
        if (Tables!.GetDungeoByID(talk.Line.script!.dungeoId, null) is not { enterPosition.mapID: > 0 } cave)
            return [Tell(TextId.NotOpenYet)];
        if (player.Team is [var leader, ..] && leader != player)
            return [Tell(TextId.LeaderGoesFirst)];
        if (Tables.MowangFuben.Find(row => row.actionNpc?.npcId == talk.Npc.ID)?.condiction is { } needs
            && Lacks(player, needs) is { } refusal)
            return [refusal];

        var image = Tables.RemoteSweeping.Find(row => row.sweepScriptID == talk.Line.ID)?.npcImage;
        var master = Tables.Npc.Find(npc => npc.imageId == image && cave.mapsID.Contains(npc.map));
        _descents.FindAll(descent => descent.Leader == player).ForEach(Leave);
        var descent = new Descent(player, cave, Tables.Dungeo.FindAll(row => row.group == cave.ID), master);
        _descents.Add(descent);
        Lead(player, cave.enterPosition);
        Gather(descent);
        return [];
    }

    /// <summary>Companions count as well: they fight beside their owner and are as strong.</summary>
    private static SprotoTypeBase? Lacks(Player player, mowangFubenInfo needs)
    {
        List<Player> party = [player, .. player.Followers];
        if (party.Count + player.Partners.Values.Count(partner => partner.isBattle) < needs.roleNum)
            return Tell(TextId.PartyTooSmall, needs.roleNum.ToString(CultureInfo.InvariantCulture));
        return party.Find(member => (member.Role.trans, member.Role.level).CompareTo((needs.trans, needs.level)) < 0) is { } weak
            ? Tell(TextId.TooWeakForCave, weak.Role.name ?? "", needs.level.ToString(CultureInfo.InvariantCulture))
            : null;
    }

    /// <summary>Clients count down what is left of it, on these maps. Without a time they show none.</summary>
    internal Dictionary<long, RoleAttr.mapTimeLimitInfo> TimeOf(Player player) =>
        _descents.Find(descent => descent.IsTimed && descent.Party.Contains(player)) is { } descent
            ? descent.Cave.mapsID.ToDictionary(map => (long)map,
                map => new RoleAttr.mapTimeLimitInfo { mapID = map, mapTimer = (long)Math.Max(0, descent.Left), enterTimer = Now })
            : [];

    private void ShowTime(Player player)
    {
        player.Role.mapTimeLimited = TimeOf(player);
        player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = player.Role.rid, mapTimeLimited = player.Role.mapTimeLimited } });
    }

    /// <summary>Some leave the party on the way, and others join it.</summary>
    private void Gather(Descent descent)
    {
        var (before, now) = (descent.Party, descent.Leader.Followers.Prepend(descent.Leader).ToList());
        descent.Party = now;
        foreach (var player in before.Except(now).Concat(now.Except(before)))
            ShowTime(player);
    }

    internal override void Pass(double seconds)
    {
        foreach (var descent in _descents)
        {
            descent.Left -= seconds;
            Gather(descent);
        }

        foreach (var descent in _descents.Where(descent => !descent.IsFighting).ToList())
        {
            var leader = descent.Leader;
            if (!Players.ContainsKey(leader.Role.rid) || leader.IsFollowing || !descent.Cave.mapsID.Contains((int)leader.Role.map))
                Leave(descent);
            else if (!leader.Online)
                descent.Rest = Roles.SecondsToArrive;
            else if (!IsFree(leader) || (descent.Rest -= seconds) > 0)
                continue;
            else if (descent is { IsTimed: true, Left: <= 0 })
            {
                leader.Send(Tell(TextId.CaveCloses));
                Leave(descent);
                Lead(leader, descent.Cave.leavePosition);
            }
            else
                FightOn(descent);
        }
    }

    private void Leave(Descent descent)
    {
        _descents.Remove(descent);
        descent.Party.ForEach(ShowTime);
    }

    private void FightOn(Descent descent)
    {
        var (leader, number) = (descent.Leader, descent.Next);
        if (number >= descent.Floors.Count)
        {
            Leave(descent);
            Lead(leader, descent.Cave.leavePosition);
            return;
        }

        Lead(leader, descent.Floors[number].enterPosition);
        leader.Send(Tell(TextId.FloorBegins, $"{number + 1}"));
        if (descent.Master is { } master && number == descent.Floors.Count - 1)
            World.Battles.Challenge(leader, master);
        else
            World.Wild.Start(leader, World.Wild.Pick(leader, GuardsAtFirst + number));
        var fight = leader.Fight!;
        fight.Ended = isWon => End(descent, fight, isWon);
        fight.Fled = player => GiveUp(descent, fight, player);
        (descent.Fight, descent.Rest) = (fight, Breath);
    }

    /// <summary>Nobody goes further than the leader; whoever fights on does so for himself.</summary>
    private static void GiveUp(Descent descent, Fight fight, Player fled)
    {
        if (fled != descent.Leader)
            return;
        fight.Ended = null;
        Player.Send(descent.Party, Tell(TextId.LeaderFledFromCave, fled.Role.name ?? ""));
        (descent.Fight, descent.Next) = (null, descent.Floors.Count);
    }

    private void End(Descent descent, Fight fight, bool isWon)
    {
        // Whoever has lost the line finds the same floor again.
        if (!isWon && !descent.Leader.Online)
            return;
        if (!isWon)
        {
            descent.Leader.Send(Tell(TextId.DrivenOutOfCave));
            descent.Next = descent.Floors.Count;
            return;
        }

        var floor = descent.Floors[descent.Next++];
        foreach (var player in fight.Players)
        {
            GivePrizes(player, floor);
            if (descent.Next < descent.Floors.Count)
                continue;
            GivePrizes(player, descent.Cave);
            player.Send(new Dungeo_FinishDungeo.request { dungeoId = descent.Cave.ID });
        }
    }

    /// <summary>What a party brings home from all the floors, for one who knows them already.</summary>
    internal void Sweep(Player player, long cave)
    {
        foreach (var place in Tables!.Dungeo.Where(place => place.ID == cave || place.group == cave))
            GivePrizes(player, place);
    }

    /// <summary>Not everything comes each time.</summary>
    private void GivePrizes(Player player, DungeoDefine place)
    {
        World.Gifts.Give(player, place.reward.OrEmpty().Where(prize => Dice.Next(100) < prize.rate).Select(prize => prize.type switch
        {
            dungeoRewardType.item => new Gift(prize.id, prize.num),
            dungeoRewardType.pet => new(Pet: prize.id),
            _ => new(Currency: (long)prize.type, Amount: prize.num),
        }));
    }

    private void Lead(Player leader, vec2map? to)
    {
        if (to is { mapID: > 0 })
            World.Walking.Travel(leader, to.mapID, (long)to.X, (long)to.Y);
    }
}

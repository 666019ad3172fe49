namespace Server;

/// <summary>Battles: how they begin, and what clients say while they last.</summary>
public sealed partial class Battles(World world) : Topic(world)
{
    internal const long AnyTarget = 99999;

    internal const int FirstLeaderPlace = 20;
    private const int MostBeside = 5, Ordinary = 1, LevelsForCompany = 24, MostCompany = 3;

    /// <summary>In seconds, after a battle that nobody has seen.</summary>
    private const double LongestRest = 30;

    internal readonly List<Fight> Fights = [];

    internal long LastFight;

    /// <summary>Against a person, or against what stands there in its place: a boss with pets of his family. The stronger the role has
    /// become, the more of them there are, or wild pets would be harder to beat than the end of a story.</summary>
    public void Challenge(Player player, NpcDefine npc, Action? won = null, MonsterDefine? foe = null, NpcDefine? adviser = null)
    {
        TakeInHand(player);
        var fight = Gather(player, Fight.Wild);
        fight.Won = () =>
        {
            foreach (var winner in fight.Players)
                World.WarOrder.Master(winner, npc);
            // Who has left it to his friends has won nothing.
            if (fight.Players.Contains(player))
                won?.Invoke();
        };
        fight.Title = foe?.Name ?? npc.Name;
        fight.Adviser = adviser;
        // Whoever lives again comes early to places whose masters were never so young.
        var level = Math.Max(World.Wild.YoungestAt(player), player.Role.level);
        if ((foe ?? Tables.Monster.Find(m => m.imageId == npc.imageId)) is { } kind)
        {
            fight.Add(Fighter.Of(kind, level + 2, FirstLeaderPlace).AsBoss());
            var own = Tables.GetGroupByID((int)kind.ID)?.monsterIds.Count ?? 0;
            var company = Math.Max(own, Math.Clamp(level / LevelsForCompany, 1, MostCompany));
            for (var i = 0; i < company; i++)
                fight.Add(Fighter.Of(foe ?? Follower(kind, i), level, Wild.FirstPlace + i));
        }
        else
        {
            Oppose(fight, new() { name = npc.Name, imageId = npc.imageId, ridePetImage = npc.ridePetImage }, level);
        }

        Begin(fight);
    }

    /// <summary>One of those who always stand beside a master, or a pet of his family.</summary>
    internal MonsterDefine Follower(MonsterDefine master, int number) =>
        (Tables.GetGroupByID((int)master.ID)?.monsterIds is { Count: > 0 } own ? Tables.GetMonsterByID(own[number % own.Count]) : null)
            ?? Companions.Find(pet => pet.petType == master.petType) ?? Companion(master.ID + number) ?? master;

    /// <summary>A pet that goes with somebody.</summary>
    internal MonsterDefine? Companion(long number) =>
        Companions is { Count: > 0 } kinds ? kinds[(int)(number % kinds.Count)] : null;

    /// <summary>Those of the handbook but the rarest: there is only one of each boss, and nobody takes him along.</summary>
    private List<MonsterDefine> Companions => [.. Tables.PetData.SelectMany(group => group.PetId)
        .Select(id => Tables.GetMonsterByID(id)).OfType<MonsterDefine>().Where(kind => kind.quality <= Ordinary)];

    internal void Spar(Player player, string name, long image) => Spar(player, new() { name = name, imageId = image });

    /// <summary>A friendly duel with somebody who walks about by himself, and is as good as whoever asks.</summary>
    internal void Spar(Player player, RoleAttr other)
    {
        var fight = new Fight(World, player.Role.map, Fight.Duel) { Record = { IsFriendly = true } };
        TakeInHand(player);
        Join(fight, player, 0, withTeam: false);
        Oppose(fight, other, player.Role.level);
        Begin(fight);
    }

    /// <summary>Somebody with a pet, on the side above.</summary>
    internal void Oppose(Fight fight, RoleAttr who, long level) => Line(fight, who, level, FirstLeaderPlace);

    /// <summary>Somebody with a pet before him, on either side.</summary>
    internal Fighter Line(Fight fight, RoleAttr who, long level, long place)
    {
        var fighter = Fighter.Of(who, level, place);
        fight.Add(fighter);
        if (Companion(who.rid > 0 ? who.rid : who.imageId) is { } pet)
            fight.Add(Fighter.Of(pet, level, place + 5));
        return fighter;
    }

    /// <summary>Two players who want to know who is better.</summary>
    public void StartDuel(Player one, Player other)
    {
        var isFriendly = one.Team?.Contains(other) == true;
        var fight = new Fight(World, one.Role.map, Fight.Duel) { Record = { IsFriendly = true } };
        Join(fight, one, 0, withTeam: !isFriendly);
        Join(fight, other, FirstLeaderPlace, withTeam: !isFriendly);
        Begin(fight);
        // Nobody has asked those who fight beside them.
        foreach (var (leader, rival) in new[] { (one, other), (other, one) })
            Player.Send(fight.Players.Where(player => player != leader && fight.IsBelow(player) == fight.IsBelow(leader)),
                Tell(TextId.LeaderDuels, leader.Role.name ?? "", rival.Role.name ?? ""));
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Command(Player player, Battle_BattleRoleCmd.request q)
    {
        // A role that stops fighting by itself says so with a flight that is none.
        if (q.changeCmd is not ("S" or "NC"))
            player.Fight?.Command(player, q);
        return [];
    }

    /// <summary>Nobody waits for the commands of a player who looks at another of his roles, unless he sees this battle there. If that one
    /// fights in it unseen, he doesn't want to see it at all.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> GoOnAlone(Player player, Battle_Unwatched.request q)
    {
        var isSeen = Players.GetValueOrDefault(q.shownRid) is { } shown && shown.Fight == player.Fight && Waiting.IsShown(shown);
        if (player.Fight is not { } fight || isSeen)
            return [];
        var own = fight.RolesOf(player);
        if (own.Exists(one => one.Role.rid == q.shownRid && one.Role.fastBattleFlg))
            player.Overlooked = fight;
        own.ForEach(fight.GoOnAlone);
        return [];
    }

    /// <summary>For a client that has shown something else, or nothing, while the role fought or watched.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ShowAgain(Player player, Battle_BattleAllInfo.request q)
    {
        player.Overlooked = null;
        if (player.Fight is { } fight)
            fight.ShowAgain(player);
        else if (player.Watched is { } watched)
            watched.ShowToWatcher(player);
        else if (player.Role.status is (long)RoleStatus.BATTLE or (long)RoleStatus.WATCH)
            return Free(player);
        return [];
    }

    private static IEnumerable<SprotoTypeBase> Free(Player player)
    {
        (player.IsFleeing, player.Role.status) = (false, (long)RoleStatus.NORMAL);
        player.Show(new() { rid = player.Role.rid, status = player.Role.status });
        player.TellAfterFlight();
        return [player.Changed(new() { status = player.Role.status, hp = player.Role.hp, mp = player.Role.mp })];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> PlayOver(Player player, Battle_BattlePlayOver.request q)
    {
        (player.Fight ?? player.FledFrom)?.Report(player);
        player.FledFrom = null;
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> EscapeOver(Player player, Battle_BattleEscapeOver.request q) =>
        player.IsFleeing ? Free(player) : [];

    [Rule]
    internal IEnumerable<SprotoTypeBase> MustLeave(Player player, Battle_MustExistBattle.request q)
    {
        if (player.Fight is not { } fight)
            yield break;
        if (Tables.GetConfig().mustOutBattleMap.Contains((int)player.Role.map) != true)
        {
            yield return Tell(TextId.NotUsableHere);
            yield break;
        }

        yield return new Battle_ServerClose.request();
        fight.Abandon(player);
        if (fight.IsDuel)
            yield return Tell(TextId.DuelLost);
    }

    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> AskForDuel(Player player, Battle_BattleCreatePvP.request q)
    {
        if (World.People.Someone(q.targetRid) is not { } other || other == player)
            return [Tell(TextId.NotOnline)];
        if (other.IsScripted)
        {
            Spar(player, other.Role);
            return [];
        }

        var fault = player.Role.WhyNotFight(other.Card());
        if (fault is 0 or TextId.TakesNoRequests && player.Challengers.Answer(other.Role.rid, Now))
        {
            Agree(other, player);
            return [];
        }

        if (fault != 0 || World.Friends.Blocks(other, player.Role.rid))
            return [Tell(fault != 0 ? fault : TextId.TakesNoRequests, other.Role.name)];
        return [other.Challengers.Ask(other, player.Role.rid, Now,
            new Battle_BattlePvPRequest.request { requestRid = player.Role.rid, name = player.Role.name })];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> AcceptDuel(Player player, Battle_BattlePvPResponse.request q)
    {
        yield return new Battle_BattlePvPResponse.response();
        if (!player.Challengers.Answer(q.targetRid, Now))
        {
            yield return Tell(TextId.MessageMayBeExpired);
            yield break;
        }

        if (Players.GetValueOrDefault(q.targetRid) is not { Online: true } other || other == player)
            yield return Tell(TextId.NotOnline);
        else if (!IsFree(player))
        {
            other.Send(Tell(TextId.IsInAnotherBattle, player.Role.name ?? ""));
            yield return Tell(TextId.ForbiddenInBattle);
        }
        else if (other.Role.map != player.Role.map)
        {
            // Whoever has asked waits for an answer.
            other.Send(Tell(TextId.OnAnotherMap, player.Role.name ?? ""));
            yield return Tell(TextId.OnAnotherMap, other.Role.name ?? "");
        }
        else if (!IsFree(other))
            yield return Tell(TextId.IsInAnotherBattle, other.Role.name);
        else
            Agree(other, player);
    }

    private void Agree(Player one, Player other)
    {
        TakeInHand(one);
        TakeInHand(other);
        StartDuel(one, other);
    }

    /// <summary>Whoever challenges somebody, agrees to a duel or joins a melee wants to see and to fight it, whatever his role does by
    /// itself against wild pets. In a cave he wants to see it, too, but may leave it to his role.</summary>
    internal static void TakeInHand(Player player, bool commands = true)
    {
        var role = player.Role;
        if (player.Habits == null && role.isAuto < 1)
            Roles.GoOnAsTold(player);                                      // as it would begin to
        player.Habits ??= Roles.HabitsOf(role);
        if (commands && role.isAuto >= 1)
            player.Habits.isAuto = 1;
        if (role.fastBattleFlg)
            player.Habits.fastBattleFlg = true;
        if (role.fastBattleFlg || commands && role.isAuto >= 1)
            player.TellSelf(new() { isAuto = role.isAuto = commands ? 0 : role.isAuto, fastBattleFlg = role.fastBattleFlg = false });
    }

    /// <summary>What was told since was meant for that opponent alone.</summary>
    private static void GiveBack(Player player, RoleAttr habits)
    {
        player.LastOrder = player.LastOrderOfPet = null;
        player.Habits = null;
        player.Role.Take(habits);
        habits.fastBattleFlg = player.Role.fastBattleFlg &= player.Role.isAuto >= 1;
        player.TellSelf(habits);
    }

    /// <summary>Somebody has let his time go by whose role fights by itself elsewhere: he may have gone, and left it to that. Others
    /// needn't wait for him a second time.</summary>
    internal static void LetGo(Player late, bool isAwaited)
    {
        var isMelee = late.InMelee != MeleeKind.None;
        if (late.Habits is not { } habits || habits.isAuto < 1 && !isMelee)
            return;
        if (!habits.HasIsAuto)
            habits.isAuto = 0;                                             // whoever commands elsewhere does so again afterwards
        if (isAwaited || isMelee)
            late.TellSelf(new() { isAuto = late.Role.isAuto = 1 });
        late.Fight?.GoOnAlone(late);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> DeclineDuel(Player player, Battle_DeclinePvP.request q)
    {
        var why = !IsFree(player) ? TextId.IsInAnotherBattle : player.Trade != null ? TextId.TradesNow : TextId.RefusedYourRequest;
        if (player.Challengers.Answer(q.targetRid, Now))
            Players.GetValueOrDefault(q.targetRid)?.Send(Tell(why, player.Role.name ?? ""));
        return [];
    }

    internal static PetInfo? PetOf(Player player) =>
        player.Pets.Values.FirstOrDefault(p => p is { status: (long)PetStatus.BATTLE, isFusionEgg: false });

    private MonsterDefine? PetOfTraveller(Player who) =>
        who is { IsScripted: true, Role.roleType: (long)RoleType.ROLE } ? Companion(who.Role.rid) : null;

    /// <summary>Of the pet that fights beside somebody; 0 if there is none.</summary>
    internal long ImageOfPet(Player who) => PetOf(who)?.ImageIn(Tables) ?? PetOfTraveller(who)?.imageId ?? 0;

    /// <summary>A battle with a role and those who go with it on the lower side.</summary>
    internal Fight Gather(Player player, long kind)
    {
        var fight = new Fight(World, player.Role.map, kind);
        Join(fight, player, 0, withTeam: true);
        return fight;
    }

    internal void Join(Fight fight, Player player, long place, bool withTeam)
    {
        var (end, beside) = (place + MostBeside, withTeam ? ThoseBeside(player) : []);
        foreach (var member in beside.Prepend(player).Take(MostBeside).ToList())
        {
            fight.Add(member.IsScripted ? Fighter.Of(member.Role, member.Role.level, place) : Fighter.Of(member, place, fight.IsDuel));
            if (PetOf(member) is { } pet)
                fight.Add(Fighter.Of(member, pet, place));
            else if (PetOfTraveller(member) is { } kind)
                fight.Add(Fighter.Of(kind, member.Role.level, place + Fighter.PetOrder));
            place++;
        }

        foreach (var partner in player.Partners.Values.Where(p => withTeam && p.isBattle))
        {
            if (place < end && Tables.GetPartnerByID(partner.partnerId) is { } row)
                fight.Add(Fighter.Of(row, player.Role.level, place++));
        }
    }

    /// <summary>Who of his team fights along. A sleeper leaves those alone who are awake.</summary>
    internal IEnumerable<Player> ThoseBeside(Player player) => !BringsTeam(player) ? [] : (player.Team ?? [])
        .Where(m => m != player && GoesAlong(m) && (m.Online || m.IsScripted) && m.Role.map == player.Role.map && IsFree(m)
            && !(player.IsAlone && Teams.IsAwake(m)));

    /// <summary>Whoever follows another player doesn't lead him into battles.</summary>
    private bool BringsTeam(Player player) => GoesAlong(player)
        && (!player.IsFollowing || player.Team![0] is var leader && (leader.IsScripted || World.Roles.Of(player).Contains(leader)));

    /// <summary>Is with his team, and neither aside nor missed.</summary>
    internal static bool GoesAlong(Player member) => (TeamStatus)member.Role.teamStatus is TeamStatus.LEADER or TeamStatus.MEMBER;

    internal static bool HasSteppedAside(Player member) => member.Role.teamStatus == (long)TeamStatus.AFK;

    internal void Begin(Fight fight)
    {
        Fights.Add(fight);
        fight.Start();
    }

    /// <summary>A lost line spares nobody the end of a battle, nor does it cost him his share: the role fights on by its rules beside the
    /// others, and at once to the end where nobody is left who sees it. Duels are lost with the line.</summary>
    internal void Leave(Player player)
    {
        const int longest = 3600;
        if (player.Fight is not { } fight)
            return;
        if (fight.IsDuel)
        {
            var isLeftToOthers = fight.Players.Any(other => other != player && fight.IsBelow(other) == fight.IsBelow(player));
            player.TellLater(Tell(fight.HasWon(player) switch
            {
                true => TextId.BattleWon,
                false => TextId.DuelLost,
                null => isLeftToOthers ? TextId.BattleGoesOnWithoutYou : TextId.DuelLostWithLine,
            }));
            if (isLeftToOthers && fight.HasWon(player) == null)
                fight.LeftToOthers.Add(player);
            fight.Abandon(player);
            return;
        }

        fight.GoOnWithout(player);
        if (fight.Players.Any(other => other.Online))
            return;
        for (var second = 0; second < longest && !fight.IsOver; second++)
            fight.Pass(1);
        foreach (var role in fight.Players.Where(role => role.Fight == fight).ToList())
        {
            role.TellLater(Tell(TextId.BattleCutShort));
            fight.Abandon(role);
        }
    }

    /// <summary>A battle that no player is in, from the beginning to the end at once.</summary>
    internal void PlayOut(Fight fight)
    {
        Begin(fight);
        SeeOut(fight);
    }

    internal static void SeeOut(Fight fight)
    {
        while (!fight.IsOver)
            fight.Pass(1);
    }

    internal override void Pass(double seconds)
    {
        foreach (var fight in Fights.ToList())
        {
            if (!World.Try(nameof(Fight), () => Pass(fight, seconds)))
                fight.BreakOff();
        }

        foreach (var player in Players.Values.Where(player => player.Habits != null))
        {
            if (player is { Fight: null, IsFleeing: false, InMelee: MeleeKind.None } && !World.Dungeons.IsUnderWay(player))
                GiveBack(player, player.Habits!);
        }
    }

    /// <summary>What nobody sees doesn't hold up its players, who may want to go elsewhere. Their clients only have to notice that it has
    /// begun, as they go on with their journeys once it is over.</summary>
    private void Pass(Fight fight, double seconds)
    {
        if (!fight.IsSkipped || fight.Lasted <= 0)
        {
            fight.Pass(seconds);
            return;
        }

        var (players, before) = (fight.Players.ToList(), fight.Lasted);
        fight.WaitForTheRest();                                            // nobody shows any more what he was looking at
        SeeOut(fight);
        players.ForEach(player => player.RestsUntil = World.Age + Math.Min(LongestRest, fight.Lasted - before));
    }
}

public sealed partial class Player
{
    internal Fight? Fight, FledFrom, Watched;

    /// <summary>The one that its player has chosen not to see by another of his roles.</summary>
    internal Fight? Overlooked;

    /// <summary>What the role and its pet do by themselves, as long as a battle, cave or melee lasts that is taken in hand. That it fights
    /// by itself, or fast, stands there only if it is to begin that again afterwards; otherwise it goes on as it does by then.</summary>
    [Kept] internal RoleAttr? Habits;

    /// <summary>What he chooses meanwhile holds afterwards, too.</summary>
    internal void Choose(RoleAttr habit)
    {
        Role.Take(habit);
        Habits?.Take(habit);
        TellSelf(habit);
    }

    /// <summary>By the world's age: wild pets leave the role alone for as long as a battle that was cut short would have lasted.</summary>
    internal double RestsUntil;

    /// <summary>Who has asked for a duel. Each is answered for himself, the first one first.</summary>
    internal readonly Questions Challengers = new();

    /// <summary>Its client still shows how it runs away from a battle.</summary>
    internal bool IsFleeing;

    /// <summary>What it is to read then.</summary>
    internal SprotoTypeBase? AfterFlight;

    internal void TellAfterFlight()
    {
        if (AfterFlight is { } told)
            Send(told);
        AfterFlight = null;
    }

    internal void SetStatus(RoleStatus status)
    {
        Role.status = (long)status;
        // Its own client may be a step ahead, or one behind.
        TellSelf(new()
        {
            status = Role.status,
            hp = Role.hp,
            mp = Role.mp,
            stone = Role.stone,
            nowPos = Role.nowPos,
            targetPos = Role.nowPos,
        });
        Show(new() { rid = Role.rid, status = Role.status, nowPos = Role.nowPos, targetPos = Role.nowPos });
    }
}

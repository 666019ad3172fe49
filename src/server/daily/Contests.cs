namespace Server;

/// <summary>The contest round one kind of pet, and the gift for newcomers.</summary>
internal sealed class Contests(World world) : Topic(world)
{
    private const int Rivals = 8, LeastLevel = 140, BetweenRivals = 3210, NewcomersReward = 1, DaysForNewcomers = 30;

    /// <summary>Of a pet that has been reborn and raised, and nothing else: two lessons more, and it wins.</summary>
    private const int LeastPoints = 1346;

    internal const int Row = 1;
    internal const long FirstEntry = 1_767_600_000;
    private const long NewcomersPet = 1845, NewcomersBag = 71255;

    /// <summary>For each role, by the kind of pet that the contest is about.</summary>
    internal static readonly Once Pet = new("contest pet", Each.Role, Per.Ever);

    /// <summary>For each role that an account makes in a place where it had none before.</summary>
    internal static readonly Once Newcomer = new("newcomer", Each.Account, Per.Ever);

    /// <summary>The lines of tasks that the newcomers' window names.</summary>
    private static readonly long[] _newcomersGoals = [2035, 2036, 2037];

    /// <summary>The pets that players have entered, by their owners.</summary>
    [Kept] private readonly Dictionary<long, ActvityRankInfo> _contest = [];

    /// <summary>The last day whose places have been told.</summary>
    [Kept] private long _toldOn;

    /// <summary>Who has taken the gift for newcomers.</summary>
    [Kept] private readonly List<RoleLevelActivityLogInfo> _newcomers = [];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Compete(Player player, Other_GetActivityRank.request q)
    {
        const int getPet = 2, enter = 3, getReward = 4;
        var rid = player.Role.rid;
        if (Tables.OpenActivity(Row) is not { need: [var contest, ..] } table)
        {
            yield return new Other_GetActivityRank.response { action = q.action };
            yield break;
        }

        var over = EndOfRound(contest);
        var isOpen = Now < over;
        SettleFormerRounds();
        if (q.action == getPet && isOpen && !World.Ledger.Has(player, Pet, contest.petId))
        {
            if (World.Gifts.GiveAll(player, [new(Pet: contest.petId)]))
                World.Ledger.Note(player, Pet, contest.petId);
        }
        else if (q.action == getPet)
            yield return Tell(TextId.NothingToFetch);
        else if (q.action == enter)
        {
            var pet = player.Pets.GetValueOrDefault(q.petIndex);
            var fault = !isOpen ? TextId.ContestIsOver
                : _contest.ContainsKey(rid) ? TextId.OnePetCompetes
                : pet?.petId != contest.petId ? TextId.ContestIsForOthers
                : pet is { level: < LeastLevel } or { trans: 0 } ? TextId.ContestNeedsRebornPet
                : _contest.Values.Any(entry => entry.extra == $"{NumberOf(player, pet!)}") ? TextId.PetCompetesAlready : 0;
            if (fault != 0)
                yield return Tell(fault);
            else
            {
                player.HasContestReward = false;
                _contest[rid] = new()
                {
                    point = PetMaker.Score(pet!),
                    name = player.Role.name,
                    time = Now,
                    extra = $"{NumberOf(player, pet!)}",
                };
            }
        }

        var ranking = RankContest(World.Days.Today);
        if (q.action == getReward && (isOpen || player.HasContestReward || !_contest.ContainsKey(rid)))
            yield return Tell(TextId.NothingToFetch);
        else if (q.action == getReward)
            player.HasContestReward = World.Days.Award(player, PrizesOf(table, ranking, _contest[rid]));

        yield return new Other_GetActivityRank.response
        {
            rankInfo = ranking.Index()
                .ToDictionary(at => at.Index + 1L,
                    at => new ActvityRankInfo
                    {
                        order = at.Index + 1,
                        point = at.Item.point,
                        name = at.Item.name,
                        time = at.Item.time,
                        extra = "",
                    }),
            isOpen = isOpen,
            getPetFlg = World.Ledger.Has(player, Pet, contest.petId),
            sendPetFlg = _contest.ContainsKey(rid),
            getRewardFlg = player.HasContestReward,
            action = q.action,
            overDate = over,
        };
    }

    /// <summary>A round each day until the season is over; from then to midnight its prizes are given out.</summary>
    private long EndOfRound(activityrequireInfo contest)
    {
        var season = new DateTimeOffset(contest.year, contest.month, contest.day, contest.hour, contest.min, 0, TimeSpan.FromHours(8))
            .ToUnixTimeSeconds();
        return Math.Min(season, Days.StartOf(World.Days.Today) + contest.hour * 3600 + contest.min * 60);
    }

    internal void TakeName(RoleAttr role, string before)
    {
        _newcomers.FindAll(entry => entry.name == before).ForEach(entry => entry.name = role.name);
        if (_contest.TryGetValue(role.rid, out var entry))
            entry.name = role.name;
    }

    /// <summary>By which contests know a pet again, whoever owns it then.</summary>
    internal long NumberOf(Player owner, PetInfo pet)
    {
        if (pet.rankNum == 0)
        {
            pet.rankNum = ++World.Bounties.LastNumber;
            Pets.Tell(owner, pet);
        }

        return pet.rankNum;
    }

    private static List<activityrequireInfo> PrizesOf(ActivityDefine table, List<ActvityRankInfo> ranking, ActvityRankInfo entry)
    {
        var place = ranking.IndexOf(entry) + 1;
        return table.reward.FindAll(gift => gift.rankNum == place) is { Count: > 0 } own ? own
            : table.reward.FindAll(gift => gift.rankNum > ranking.Count);
    }

    internal override void Pass(double seconds)
    {
        SettleFormerRounds();
        if (_contest.Count == 0 || _toldOn == World.Days.Today || Tables.OpenActivity(Row) is not { need: [var contest, ..] }
            || Now < EndOfRound(contest))
            return;
        _toldOn = World.Days.Today;
        var ranking = RankContest(_toldOn);
        foreach (var (rid, entry) in _contest)
            World.News.Report(Players.GetValueOrDefault(rid), TextId.ContestDecided, $"{ranking.IndexOf(entry) + 1}");
    }

    /// <summary>Whoever hasn't fetched a prize by midnight is given it then.</summary>
    private void SettleFormerRounds()
    {
        foreach (var round in _contest.GroupBy(entry => Days.DayOf(entry.Value.time)).Where(day => day.Key != World.Days.Today).ToList())
        {
            var ranking = RankContest(round.Key);
            foreach (var (rid, entry) in round)
            {
                if (Players.TryGetValue(rid, out var player) && !player.HasContestReward && Tables.OpenActivity(Row) is { } table)
                    World.Gifts.Send(player, PrizesOf(table, ranking, entry).Select(Days.GiftOf));
                _contest.Remove(rid);
            }
        }
    }

    /// <summary>People of the sample world compete with the players, one after the other in the course of the day.</summary>
    private List<ActvityRankInfo> RankContest(long day) =>
    [
        .. _contest.Values.Where(entry => Days.DayOf(entry.time) == day).Concat(World.People.All.Take(Rivals)
            .Select((rival, i) =>
                new ActvityRankInfo
                {
                    name = rival.Name,
                    point = LeastPoints + 7 * (Rivals - i) + 2 * (i % 3),
                    time = Days.StartOf(day) + (i + 1) * BetweenRivals,
                })
            .Where(rival => rival.time <= Now))
            .OrderByDescending(row => row.point).ThenBy(row => row.time),
    ];

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellNewcomer(Player player, Activity_RoleLevelActivityInfo.request q) =>
        [new Activity_RoleLevelActivityInfo.response
        {
            isOK = IsNew(player),
            isGet = HasBeenWelcomed(player),
            overDate = player.Since + DaysForNewcomers * Days.SecondsOfDay,
        }];

    /// <summary>Whoever has earned the gift for newcomers while there was one, and not fetched it, is given it then.</summary>
    internal void BeginDay(Player player, long last)
    {
        var end = player.Since + DaysForNewcomers * Days.SecondsOfDay;
        if (last == 0 || Days.StartOf(last) >= end || Now < end || HasBeenWelcomed(player) || !HasReachedGoals(player))
            return;
        World.Gifts.Send(player, GiftsForNewcomers);
        Welcome(player);
    }

    private static Gift[] GiftsForNewcomers => [new(NewcomersBag), new(Pet: NewcomersPet)];

    private static bool HasReachedGoals(Player player) => _newcomersGoals.All(player.Role.finishTasks.OrEmpty().Contains);
    private bool IsNew(Player player) => Now < player.Since + DaysForNewcomers * Days.SecondsOfDay;

    /// <summary>With the last goal: the gift is to be fetched.</summary>
    internal void InviteNewcomer(Player player, long reached)
    {
        if (_newcomersGoals.Contains(reached) && HasReachedGoals(player) && IsNew(player) && !HasBeenWelcomed(player))
            World.News.Mail(player, TextId.NewcomersGoalsReached, TextId.NewcomersGiftWaits);
    }

    private void Welcome(Player player)
    {
        World.Ledger.Note(player, Newcomer, player.Role.rid);
        _newcomers.Insert(0, new() { name = player.Role.name, timer = Now });
    }

    private bool HasBeenWelcomed(Player player) => player.IsMadeAnew || World.Ledger.Has(player, Newcomer, player.Role.rid);

    [Rule]
    internal IEnumerable<SprotoTypeBase> WelcomeNewcomer(Player player, Activity_RoleLevelActivityGetReward.request q)
    {
        var isEarned = HasReachedGoals(player);
        if (!isEarned)
            yield return Tell(TextId.NewcomersGoalsFirst);
        var isOK = isEarned && (q.rewardId == NewcomersReward && !HasBeenWelcomed(player) && IsNew(player)
            ? World.Gifts.GiveAll(player, GiftsForNewcomers) : Refuse(player, TextId.NothingToFetch));
        if (isOK)
            Welcome(player);

        yield return new Activity_RoleLevelActivityGetReward.response { isOK = isOK, rewardId = q.rewardId };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListNewcomers(Player player, Activity_RoleLevelActivityRecord.request q)
    {
        const int shown = 50;
        yield return new Activity_RoleLevelActivityRecord.response
        {
            isOK = true,
            rankList = [.. _newcomers.Take(shown)
                .Select((entry, i) => new RoleLevelActivityLogInfo { rank = i + 1, name = entry.name, timer = entry.timer })],
        };
    }
}

public sealed partial class Player
{
    /// <summary>Whether the prize for its entry has been fetched. Nobody enters twice on a day.</summary>
    [Kept] internal bool HasContestReward;

    /// <summary>Whether its account had roles in all places before.</summary>
    [Kept] internal bool IsMadeAnew;

    /// <summary>When the role was made, or was first seen.</summary>
    [Kept] internal long Since = world.Now();
}

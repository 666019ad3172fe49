namespace Server;

/// <summary>Days begin at midnight of the server's zone. What a role does on each is counted, and brings rewards.</summary>
internal sealed partial class Days(World world) : Topic(world)
{
    internal const long SecondsOfDay = 86400, ZoneOfServer = 8 * 3600;

    /// <summary>Each role earns its own points, and signs in, asks and answers for itself.</summary>
    internal static readonly Once Effort = new("activity", Each.Role, Per.Day), QuizPrize = new("quiz", Each.Role, Per.Day),
        Signed = new("sign-in", Each.Role, Per.Day), Calendar = new("calendar", Each.Role, Per.Ever);

    internal long Today => DayOf(Now);

    internal static long DayOf(long time) => (time + ZoneOfServer) / SecondsOfDay;
    internal static long StartOf(long day) => day * SecondsOfDay - ZoneOfServer;
    internal long DayOfMonth => DateTime.UnixEpoch.AddSeconds(Now + ZoneOfServer).Day;

    /// <summary>For those who play at midnight. Everybody else begins his day with the next login.</summary>
    internal override void Pass(double seconds)
    {
        foreach (var player in Players.Values.Where(player => player is { Online: true, Day: > 0 }))
            Begin(player);
    }

    /// <summary>Clears what counts for one day only, once the day is over.</summary>
    internal void Begin(Player player)
    {
        if (player.Day == Today)
            return;
        var (role, last) = (player.Role, player.Day);
        player.Day = Today;
        if (last > Today)
            SetBack(player);
        // Others may look after a role that isn't there.
        if (player.Online)
            World.Families.CountDay(player);
        player.Feats.Clear();
        // He may be on his way with what was asked for, or has left with it.
        if (role.randTaskId is { Count: > 0 } && role.isAfk)
            player.TellLater(Tell(TextId.EntrustEndedWithDay));
        else if (role.randTaskId is { Count: > 0 })
            player.Send(Tell(TextId.EntrustEndedWithDay));
        // None of it is new to a role that was made today in the place of another one.
        role.randTaskTimes = World.Ledger.Times(player, Entrusts.Done);
        role.randTaskId = [];
        role.randTaskType = 0;
        role.questionTimes = QuizOfToday(player);
        SendEarned(player);
        role.active = new() { day = DayOfMonth, extra = World.Ledger.PartsOf(player, Effort) };
        BeginDayOfSigning(player);
        player.TellSelf(new()
        {
            randTaskTimes = role.randTaskTimes,
            randTaskId = [],
            randTaskType = 0,
            questionTimes = role.questionTimes,
            active = role.active,
            everyDayReward = role.everyDayReward,
        });
        player.Send(World.Talks.AnsweredBy(player));
        World.Payments.BeginDay(player, last);
        World.Contests.BeginDay(player, last);
        World.WarOrder.Renew(player);
        World.Away.BeginDay(player);
        Achieve(player, Feat.Login);
    }

    /// <summary>The clock was ahead for a while: what began then has begun now, and ends as soon.</summary>
    private void SetBack(Player player)
    {
        var (now, night) = (Now, StartOf(Today + 1));
        World.Ledger.SetBack(player);
        player.LastLogin = Math.Min(player.LastLogin, now);
        player.Since = Math.Min(player.Since, now);
        player.StakedAt = Math.Min(player.StakedAt, now);
        player.Speech.Last = Math.Min(player.Speech.Last, now);
        foreach (var egg in player.Pets.Values.Where(pet => pet.isFusionEgg && pet.fusionNextEatTime > now))
            egg.fusionNextEatTime = now;
        foreach (var task in player.DayTasks.Values.Where(task => task.overDate > night))
            task.overDate = night;
    }

    /// <summary>Counts what a role has done today; points come once a day for each kind.</summary>
    internal void Achieve(Player player, Feat feat, int times = 1)
    {
        Begin(player);
        World.WarOrder.Count(player, feat, times);
        var before = player.Feats.GetValueOrDefault((long)feat);
        player.Feats[(long)feat] = before + times;
        if (before >= feat.TimesADay || Tables.GetDateActivityByID((int)feat) is not { } row)
            return;
        if (before + times >= feat.TimesADay)
        {
            var role = player.Role;
            // Rewards of tasks may lead beyond the day's most; nobody loses what he has.
            role.active.times = Math.Max(role.active.times, Math.Min(Tables.GetConfig().maxActive, role.active.times + row.active));
            role.allActive += row.active;
            World.Payments.AddExperience(player, row.active * (Tables.GetVipByID(1)?.setup?.act ?? 0));
        }

        TellPoints(player);
    }

    internal void SetActive(Player player, long points)
    {
        Begin(player);
        (player.Role.active ??= new() { day = DayOfMonth, extra = [] }).times = points;
        TellPoints(player);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellPoints(Player player, NewRole_RoleActiveRefresh.request q)
    {
        Begin(player);
        TellPoints(player);
        return [];
    }

    private List<activityrequireInfo> RewardsOfEffort => Tables.OpenActivity(6)?.reward ?? [];

    /// <summary>What the points of a day have reached, and nobody has taken while it lasted.</summary>
    private void SendEarned(Player player)
    {
        if (player.Role.active is { times: > 0 } earned)
            World.Gifts.Send(player, RewardsOfEffort
                .Where(reward => reward.needActive <= earned.times && !earned.extra.OrEmpty().Contains(reward.needActive)).Select(GiftOf));
    }

    /// <summary>Each reward once a day, by the points that it needs.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeReward(Player player, Role_Active.request q)
    {
        Begin(player);
        var active = player.Role.active;
        // Windows that are open past midnight ask with the day's number, for which there is no gift, only a new day.
        if (RewardsOfEffort.Find(reward => reward.needActive == q.type) is { } gift)
        {
            if (active.times < gift.needActive || World.Ledger.Has(player, Effort, gift.needActive))
                Refuse(player, TextId.NothingToFetch);
            else if (Award(player, gift))
            {
                World.Ledger.Note(player, Effort, gift.needActive);
                active.extra = World.Ledger.PartsOf(player, Effort);
            }
        }

        // The button has gone: a refusal brings it back, too.
        TellPoints(player);
        return [new Role_Active.response()];
    }

    private static void TellPoints(Player player)
    {
        var role = player.Role;
        role.activeList = player.Feats.ToDictionary(done => done.Key,
            done => new RoleAttr.ActiveListInfo { type = done.Key, activeNum = done.Value, day = player.Day });
        player.TellSelf(new() { active = role.active ?? new(), allActive = role.allActive, activeList = role.activeList });
    }

    /// <summary>The thing or the money that an activity gives; nothing if the bag is full.</summary>
    internal bool Award(Player player, params IEnumerable<activityrequireInfo> gifts) =>
        World.Gifts.GiveAll(player, gifts.Select(GiftOf));

    internal static Gift GiftOf(activityrequireInfo row) => row.itemId > 0 ? new(row.itemId, Math.Max(1, row.itemNum))
        : new(Currency: (long)row.currencyType, Amount: row.currencyValue);

    internal static (long Year, long Month, long Day) DateOf(long time)
    {
        var date = DateTime.UnixEpoch.AddSeconds(time + ZoneOfServer);
        return (date.Year, date.Month, date.Day);
    }
}

public sealed partial class Player
{
    /// <summary>The day that the counters are for.</summary>
    [Kept] internal long Day;
    [Kept] public readonly Dictionary<long, long> Feats = [];
}

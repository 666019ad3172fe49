namespace Server;

// A reward for each day on which a role signs in. Page and window of the client ask differently for the same thing.
internal sealed partial class Days
{
    private const int DaysOfCycle = 30;

    [Rule]
    internal IEnumerable<SprotoTypeBase> SignIn(Player player, Role_EveryDayReward.request q)
    {
        const int chest = -1, newCycle = -2;
        if (q.day == newCycle)
            BeginCycle(player);
        else if (q.day == chest)
            OpenChest(player, q.extra);
        else
            SignIn(player, q.day);
        yield return TellSigned(player);
        yield return new Role_EveryDayReward.response();
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellSigned(Player player, Activity_EveryDayRewardGetInfo.request q)
    {
        BeginCycle(player);
        yield return TellSigned(player);
        yield return new Activity_EveryDayRewardGetInfo.response { everyDayRewardInfo = SignedOf(player) };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> SignIn(Player player, Activity_EveryDayRewardGet.request q)
    {
        var isOK = SignIn(player, q.day);
        yield return TellSigned(player);
        yield return new Activity_EveryDayRewardGet.response { isOK = isOK, everyDayRewardInfo = SignedOf(player) };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> OpenChest(Player player, Activity_EveryDayRewardGetExtra.request q)
    {
        var isOK = OpenChest(player, q.extra);
        yield return TellSigned(player);
        yield return new Activity_EveryDayRewardGetExtra.response { isOK = isOK, everyDayRewardInfo = SignedOf(player) };
    }

    private bool SignIn(Player player, long day)
    {
        const int row = 5;
        var signed = player.Role.everyDayReward ??= new() { extra = [] };
        if (World.Ledger.Has(player, Signed))
            return Refuse(player, TextId.SignedInToday);
        if (day != signed.times + 1 || Tables.OpenActivity(row)?.reward.ElementAtOrDefault((int)day - 1) is not { } gift)
            return Refuse(player, TextId.NothingToFetch);
        if (!Award(player, gift))
            return false;
        World.Ledger.Note(player, Signed);
        player.SignedAt = Now;
        (signed.day, signed.times) = (DayOfMonth, day);
        return true;
    }

    private bool OpenChest(Player player, long days)
    {
        if (player.Role.everyDayReward is not { } signed || signed.extra.OrEmpty().Contains(days)
            || !SignInChests.Gifts.TryGetValue(days, out var gift))
            return Refuse(player, TextId.NothingToFetch);
        if (signed.times < days)
            return Refuse(player, TextId.ChestNotYet, $"{days}", Tables.GetItemByID(gift.Item)!.Name, $"{gift.Number}");
        if (!World.Gifts.GiveAll(player, new Gift(gift.Item, gift.Number)))
            return false;
        signed.extra = [.. signed.extra.OrEmpty(), days];
        return true;
    }

    /// <summary>All days are over and this is a new one. Chests that nobody has opened come by letter.</summary>
    private void BeginCycle(Player player)
    {
        if (player.Role.everyDayReward is not { times: >= DaysOfCycle } signed || World.Ledger.Has(player, Signed))
            return;
        World.Gifts.Send(player, SignInChests.Gifts.Where(chest => !signed.extra.OrEmpty().Contains(chest.Key))
            .Select(chest => new Gift(chest.Value.Item, chest.Value.Number)));
        player.Role.everyDayReward = new() { extra = [] };
    }

    /// <summary>Leaves the calendar to the next role in this place:
    /// whoever began it anew each day would always have the first prize.</summary>
    internal void Leave(Player gone)
    {
        if (gone.Role.everyDayReward is not { times: > 0 } signed)
            return;
        World.Ledger.Note(gone, Calendar, times: signed.times);
        signed.extra.OrEmpty().ForEach(chest => World.Ledger.Note(gone, Calendar, chest));
    }

    /// <summary>Windows know the day of the month alone, and would take that of the last month for today.
    /// At midnight their clock may still show yesterday: they are told no day of signing until there is another one.</summary>
    private void BeginDayOfSigning(Player player)
    {
        var hasSigned = World.Ledger.Has(player, Signed);
        player.Role.everyDayReward ??= new()
        {
            times = World.Ledger.Times(player, Calendar),
            extra = [.. World.Ledger.PartsOf(player, Calendar).Where(chest => chest > 0)],
        };
        World.Ledger.Forget(player, Calendar);
        player.Role.everyDayReward.day = hasSigned ? DayOfMonth : 0;
        player.SignedAt = hasSigned ? Now : 0;
    }

    private static Role_RoleInfo.request TellSigned(Player player) =>
        new() { roleAttr = new() { rid = player.Role.rid, everyDayReward = player.Role.everyDayReward ?? new() { extra = [] } } };

    private static neweveryDayRewardInfo SignedOf(Player player) =>
        player.Role.everyDayReward is { } signed
            ? new() { day = signed.day, times = signed.times, extra = signed.extra ?? [], date = player.SignedAt } : new() { extra = [] };
}

public sealed partial class Player
{
    [Kept] internal long SignedAt;
}

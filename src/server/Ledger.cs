namespace Server;

/// <summary>For whom something is there once.</summary>
internal enum Each { Account, Role }

/// <summary>By whole dates of the game's own zone. Weeks begin on Monday.</summary>
internal enum Per { Day, Week, Month, Season, Year, Ever }

/// <summary>Something that everybody may have once in a period, or only so many times.</summary>
internal readonly record struct Once(string Name, Each Each, Per Per);

/// <summary>What somebody has had, how often, and until when that matters.</summary>
public sealed class Had
{
    public string What { get; set; } = "";

    /// <summary>Which of several that go by the same name.</summary>
    public long Part { get; set; }

    public long Times { get; set; }
    public long Until { get; set; }
}

/// <summary>Remembers who has had what. Whoever gives something once asks here, and notes it. A role that
/// is made after another one of its account has gone counts as having had what that one had.</summary>
internal sealed partial class Ledger(World world) : Topic(world)
{
    internal bool Has(Player player, Once what, long part = 0) => Times(player, what, part) > 0;

    internal long Times(Player player, Once what, long part = 0) => Find(Of(player, what.Each), what, part)?.Times ?? 0;

    /// <summary>All that go by this name and were had in this period.</summary>
    internal List<long> PartsOf(Player player, Once what) =>
        [.. Of(player, what.Each).Where(had => had.What == what.Name && Counts(had, what.Per)).Select(had => had.Part)];

    /// <summary>Whether it has been given to anybody at all.</summary>
    internal bool IsGone(Once what) =>
        World.Accounts.All.Select(account => account.Had).Concat(Players.Values.Select(player => player.Had))
            .Any(all => Find(all, what, 0) != null);

    internal void Note(Player player, Once what, long part = 0, long times = 1) =>
        Note(Of(player, what.Each), what, part, times, Now);

    internal void Forget(Player player, Once what) => Of(player, what.Each).RemoveAll(had => had.What == what.Name);

    private void Note(List<Had> all, Once what, long part, long times, long time)
    {
        all.RemoveAll(had => had.Until <= Now || had.What == what.Name && !Counts(had, what.Per));
        if (Find(all, what, part) is { } known)
            known.Times += times;
        else if (EndOf(what.Per, time) is var end && end > Now)
            all.Add(new() { What = what.Name, Part = part, Times = times, Until = end });
    }

    private Had? Find(List<Had> all, Once what, long part) =>
        all.Find(had => had.What == what.Name && had.Part == part && Counts(had, what.Per));

    /// <summary>What was had when the clock was ahead belongs to another period.</summary>
    private bool Counts(Had had, Per per) => Now < had.Until && had.Until <= EndOf(per, Now);

    /// <summary>Forgets what was had when the clock was ahead, or it would be missing once that day comes.</summary>
    internal void SetBack(Player player)
    {
        var ends = Enum.GetValues<Per>().Select(per => EndOf(per, Now)).ToHashSet();
        foreach (var all in new[] { Of(player, Each.Role), Of(player, Each.Account) })
            all.RemoveAll(had => !ends.Contains(had.Until));
    }

    private List<Had> Of(Player player, Each each) =>
        each == Each.Account && World.Accounts.Of(player) is { } account ? account.Had : player.Had;

    internal static long EndOf(Per per, long time)
    {
        var day = DateTime.UnixEpoch.AddSeconds(time + Days.ZoneOfServer).Date;
        var month = day.AddDays(1 - day.Day);
        if (per == Per.Ever)
            return long.MaxValue;
        var end = per switch
        {
            Per.Day => day.AddDays(1),
            Per.Week => day.AddDays(7 - ((int)day.DayOfWeek + 6) % 7),
            Per.Month => month.AddMonths(1),
            Per.Season => month.AddMonths(3 - (day.Month - 1) % 3),
            _ => new(day.Year + 1, 1, 1),
        };
        return (long)(end - DateTime.UnixEpoch).TotalSeconds - Days.ZoneOfServer;
    }

    /// <summary>Keeps with the account what a role has had that goes.</summary>
    internal void Leave(Account account, Player gone)
    {
        World.Days.Leave(gone);
        gone.Had.RemoveAll(had => had.Until <= Now);
        account.Former.Add(gone.Had);
    }

    /// <summary>Puts a new role in the place of the last one that went.</summary>
    internal static void Follow(Account account, Player player)
    {
        if (account.Former is not [.., var last])
            return;
        account.Former.RemoveAt(account.Former.Count - 1);
        player.Had.AddRange(last);
    }
}

public sealed partial class Player
{
    [Kept] internal readonly List<Had> Had = [];
}

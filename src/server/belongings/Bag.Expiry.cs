namespace Server;

// Things that last only for some time.
public sealed partial class Bag
{
    /// <summary>For those whose owners weren't there to hear it.</summary>
    private readonly Pause _pause = new(60);

    private long _nextEnd;

    /// <summary>Somebody gets one that lasts until then.</summary>
    internal void Expect(long end) => _nextEnd = Math.Min(_nextEnd, end);

    /// <summary>They go wherever they lie, once somebody is there to hear it. Only a depot keeps them, whose window asks
    /// whoever takes them out, and the trade warehouse, whose window counts their places.</summary>
    internal override void Pass(double seconds)
    {
        if (!_pause.Ends(seconds) && Now < _nextEnd)
            return;
        var lasting = World.Possessions().Where(owned => owned.Item is { limitTime: > 0 }
            && owned.Where is not (Lies.InDepot or Lies.InSharedDepot or Lies.InTradeWarehouse))
            .ToLookup(owned => owned.Item!.limitTime > Now);
        _nextEnd = lasting[true].Select(owned => owned.Item!.limitTime).DefaultIfEmpty(long.MaxValue).Min();
        foreach (var owned in lasting[false])
        {
            if (OwnersOf(owned).FirstOrDefault(role => role is { Online: true, Role.isAfk: false } && IsFree(role)) is not { } owner)
                continue;
            owned.Remove();
            owner.Send(Tell(TextId.HasExpired, NameOf(owned.Item!)));
            if (owned.Item!.itemStorge >= (long)ItemStorge.WEAPON)
                TellWorn(owner);
        }
    }

    /// <summary>What lies in a letter belongs to all roles of its reader.</summary>
    private IEnumerable<Player> OwnersOf(Possession owned) =>
        Players.TryGetValue(owned.Owner, out var role) ? [role] : World.Friends.RolesOf(owned.Owner);
}

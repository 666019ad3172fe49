namespace Server;

// Things that last only for some time.
public sealed partial class Bag
{
    private readonly Pause _pause = new(5);

    internal override void Pass(double seconds)
    {
        if (!_pause.Ends(seconds))
            return;
        foreach (var player in Players.Values.Where(player => player is { Online: true, Trade: null } && IsFree(player)))
            ThrowOut(player, player.Items.Values.Where(item => item.limitTime > 0 && item.limitTime <= Now).ToList());
    }

    private void ThrowOut(Player player, List<ItemInfo> expired)
    {
        foreach (var item in expired)
        {
            Drop(player, item);
            player.Send(Tell(TextId.HasExpired, Tables?.GetItemByID(item.itemId, null)?.Name ?? ""));
        }

        if (expired.Exists(item => item.itemStorge >= (long)ItemStorge.WEAPON))
            TellWorn(player);
    }
}

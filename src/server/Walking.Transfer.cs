namespace Server;

// Journeys to the places of the map window.
public sealed partial class Walking
{
    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> TransferTo(Player player, Transfer_TransferTo.request q)
    {
        var refusal = Transfer(player, q.point);
        if (refusal != 0)
            yield return Tell(refusal);
        yield return new Transfer_TransferTo.response { isOK = refusal == 0 };
    }

    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> TransferTo(Player player, Transfer_OtherTransfer.request q)
    {
        if (Transfer(player, q.point) is not 0 and var refusal)
            yield return Tell(refusal);
        yield return new Transfer_OtherTransfer.response();
    }

    /// <summary>The number of the text that says why not; 0 if the role is there.</summary>
    private TextId Transfer(Player player, long place)
    {
        if (Tables?.GetTransferByID((int)place, null) is not { point: { map: > 0 } to } row)
            return TextId.NotOpenYet;
        var (role, needs) = (player.Role, row.condtion.OrEmpty());
        if ((role.vip?.level ?? 0) < row.vip || needs.Exists(n => n.finshTaskId > 0 && role.finishTasks?.Contains(n.finshTaskId) != true))
            return TextId.NotAllowedThere;
        if (needs.Exists(n => n.itemId > 0 && Bag.CountOf(player, n.itemId) < Math.Max(1, n.itemNum)))
            return TextId.ItemsMissing;
        if (!World.Bag.Pay(player,
            [.. needs.Where(n => n.currencyValue > 0).Select(n => ((ECurrecyType)n.currencyType, (long)n.currencyValue))]))
            return TextId.TooLittleMoney;
        foreach (var need in needs.Where(n => n.itemId > 0))
            World.Bag.Take(player, need.itemId, Math.Max(1, need.itemNum));
        Travel(player, to.map, to.x, to.y);
        return 0;
    }
}

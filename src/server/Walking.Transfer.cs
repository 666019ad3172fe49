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
        var bill = new Bill(World, player);
        foreach (var need in needs)
        {
            if (need.itemId > 0)
                bill.Add(new requireInfo { itemId = need.itemId, itemNum = need.itemNum });
            if (need.currencyValue > 0)
                bill.Add((currencyEnum)need.currencyType, need.currencyValue);
        }

        if (bill.Charge() is not 0 and var lack)
            return lack;
        Travel(player, to.map, to.x, to.y);
        return 0;
    }
}

namespace Server;

/// <summary>The shop with fixed prices.</summary>
internal sealed class Mall(World world) : Topic(world)
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> Buy(Player player, ShopMall_BuyShopMallItem.request q)
    {
        var good = Tables?.GetShopMallByID(q.shopMallId, null);
        long fault = 0;
        if (good == null || q.itemNum is < 1 or > World.MostAtOnce)
            fault = World.NotOpen;
        else if (!World.HasRoom(player, good.goodsId, q.itemNum))
            fault = World.BagIsFull;
        else if (!World.Pay(player, ((ECurrecyType)good.group, good.priceDefaultInit * q.itemNum)))
            fault = World.TooPoor;
        if (fault != 0)
            yield return World.Tell(fault);
        else
        {
            World.Give(player, good!.goodsId, q.itemNum);
            World.CountForPass(player, "#UINewStore");
        }

        yield return new ShopMall_BuyShopMallItem.response { result = fault == 0 };
    }
}

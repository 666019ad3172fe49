namespace Server;

/// <summary>The shop with fixed prices.</summary>
internal sealed class Mall(World world) : Topic(world)
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> Buy(Player player, ShopMall_BuyShopMallItem.request q)
    {
        var good = Tables?.GetShopMallByID(q.shopMallId, null);
        TextId fault = 0;
        if (good == null || q.itemNum is < 1 or > Shops.MostAtOnce)
            fault = TextId.NotOpenYet;
        else if (!World.Bag.HasRoom(player, good.goodsId, q.itemNum))
            fault = TextId.BagIsFull;
        else if (!World.Bag.Pay(player, ((ECurrecyType)good.group, good.priceDefaultInit * q.itemNum)))
            fault = TextId.TooLittleMoney;
        if (fault != 0)
            yield return Topic.Tell(fault);
        else
        {
            World.Bag.Give(player, good!.goodsId, q.itemNum);
            World.Days.Achieve(player, Feat.Purchases);
        }

        yield return new ShopMall_BuyShopMallItem.response { result = fault == 0 };
    }
}

namespace Server;

/// <summary>The shop with fixed prices.</summary>
internal sealed class Mall(World world) : Topic(world)
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> Buy(Player player, ShopMall_BuyShopMallItem.request q)
    {
        var good = Tables?.GetShopMallByID(q.shopMallId, null);
        var fault = good == null || q.itemNum is < 1 or > Shops.MostAtOnce ? TextId.NotOpenYet
            : World.Bag.HasRoom(player, good.goodsId, q.itemNum) ? 0 : TextId.BagIsFull;
        var isOK = fault == 0 ? World.Bag.Pay(player, ((ECurrecyType)good!.group, good.priceDefaultInit * q.itemNum))
            : Refuse(player, fault);
        if (isOK)
        {
            World.Bag.Give(player, good!.goodsId, q.itemNum);
            World.Days.Achieve(player, Feat.Purchases);
        }

        yield return new ShopMall_BuyShopMallItem.response { result = isOK };
    }
}

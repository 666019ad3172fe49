namespace Server;

/// <summary>The shop with fixed prices.</summary>
internal sealed class Mall(World world) : Topic(world)
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> Buy(Player player, ShopMall_BuyShopMallItem.request q)
    {
        var isOK = Tables?.GetShopMallByID(q.shopMallId, null) is { } good && q.itemNum is >= 1 and <= Shops.MostAtOnce
            ? (World.Bag.HasRoom(player, good.goodsId, q.itemNum) || Refuse(player, TextId.BagIsFull))
                && World.Bag.Pay(player, ((ECurrecyType)good.group, good.priceDefaultInit * q.itemNum))
            : Refuse(player, TextId.NotOpenYet);
        if (isOK)
        {
            World.Bag.Give(player, Tables!.GetShopMallByID(q.shopMallId, null)!.goodsId, q.itemNum);
            World.Days.Achieve(player, Feat.Purchases);
        }

        yield return new ShopMall_BuyShopMallItem.response { result = isOK };
    }
}

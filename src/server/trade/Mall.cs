/*
 * Sells goods of the shop table: Buy checks row and count, leaves the trade to World.Bag.Sell, and
 * credits a success to the player's feats.
 */
namespace Server;

/// <summary>The shop with fixed prices.</summary>
internal sealed class Mall(World world) : Topic(world)
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> Buy(Player player, ShopMall_BuyShopMallItem.request q)
    {
        var good = Tables.GetShopMallByID(q.shopMallId);
        // The order matters: a missing row is refused before its price is read.
        var isOK = good == null ? Refuse(player, TextId.NotForSaleNow)
            : q.itemNum is < 1 or > Shops.MostAtOnce ? Refuse(player, TextId.NumberOutOfBounds)
            : World.Bag.Sell(player, good.goodsId, q.itemNum, ((ECurrecyType)good.group, good.priceDefaultInit * q.itemNum));
        if (isOK)
            World.Days.Achieve(player, Feat.Purchases);
        yield return new ShopMall_BuyShopMallItem.response { result = isOK };
    }
}

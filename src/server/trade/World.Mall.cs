/*
 * Sells goods at the prices of the table, one request at a time. Payment is the last check, so
 * whoever is refused for a missing good, a wrong number or a full bag keeps his money.
 */
namespace Server;

// The shop with fixed prices.
public sealed partial class World
{
    internal static IEnumerable<SprotoTypeBase> Buy(Player player, ShopMall_BuyShopMallItem.request q)
    {
        var (world, good) = (player.World, player.World.Tables?.GetShopMallByID(q.shopMallId, null));
        long fault = 0;
        if (good == null || q.itemNum is < 1 or > MostAtOnce)
            fault = NotOpen;
        else if (!world.HasRoom(player, good.goodsId, q.itemNum))
            fault = BagIsFull;
        else if (!world.Pay(player, ((ECurrecyType)good.group, good.priceDefaultInit * q.itemNum)))
            fault = TooPoor;
        // Only a fault puts a notice before the response.
        if (fault != 0)
            yield return Tell(fault);
        else
        {
            world.Give(player, good!.goodsId, q.itemNum);
            world.CountForPass(player, "#UINewStore");
        }

        yield return new ShopMall_BuyShopMallItem.response { result = fault == 0 };
    }
}

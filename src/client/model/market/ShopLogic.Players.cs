/*
 * Turns the server's answers about these shops into arguments for the message route, which are the
 * only place where the data is held.
 */
namespace Client;

// The newer shops of players: nothing of them is kept.
public partial class ShopLogic
{
    /// <summary>
    /// The list is passed on without OrEmpty, so whoever reads it has to allow for null.
    /// </summary>
    [Handles]
    public MessageRouteArg? MyItemShopGoodsResponse(Other_MyItemShopGoods.response own, long rid) =>
        new() { newshopGoodList = own.itemList, isUploadOk = own.isUploadOk };

    [Handles]
    public MessageRouteArg? MyPetShopGoodsResponse(Other_MyPetShopGoods.response own, long rid) =>
        new() { newshopGoodList = own.petList, isUploadOk = own.isUploadOk };

    /// <summary>
    /// The numbers are narrowed to int, while itemInfo and petInfo go along unchecked.
    /// </summary>
    [Handles]
    public MessageRouteArg? GetNewShopBoothByIndex(Other_GetNewShopGoodByIndex.response goods, long rid)
    {
        return new()
        {
            newShopType = (int)goods.type,
            itemInfo = goods.itemInfo,
            petInfo = goods.petInfo,
            currency = (int)goods.currency,
            price = (int)goods.price,
        };
    }

    [Handles]
    public MessageRouteArg? NewShopBuyGood(Other_NewShopBuyGood.response answer, long rid) => new() { buyOk = answer.buyOk };
}

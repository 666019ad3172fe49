namespace Client;

// The newer shops of players: nothing of them is kept.
public partial class ShopLogic
{
    public MessageRouteArg? MyItemShopGoodsResponse(SprotoTypeBase msg, long rid)
    {
        var own = (Other_MyItemShopGoods.response)msg;
        return new() { newshopGoodList = own.itemList, isUploadOk = own.isUploadOk };
    }

    public MessageRouteArg? MyPetShopGoodsResponse(SprotoTypeBase msg, long rid)
    {
        var own = (Other_MyPetShopGoods.response)msg;
        return new() { newshopGoodList = own.petList, isUploadOk = own.isUploadOk };
    }

    public MessageRouteArg? GetNewShopBoothByIndex(SprotoTypeBase msg, long rid)
    {
        var goods = (Other_GetNewShopGoodByIndex.response)msg;
        return new()
        {
            newShopType = (int)goods.type,
            itemInfo = goods.itemInfo,
            petInfo = goods.petInfo,
            currency = (int)goods.currency,
            price = (int)goods.price,
        };
    }

    public MessageRouteArg? NewShopBuyGood(SprotoTypeBase msg, long rid) => new() { buyOk = ((Other_NewShopBuyGood.response)msg).buyOk };
}

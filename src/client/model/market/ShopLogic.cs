namespace Client;

/// <summary>The stall of one role, and what it sees of the others.</summary>
public class ShopBooth : MultiSingleton
{
    public List<ShopBoothGoodsInfo> m_MyBoothList = [], m_ShowBoothList = [], m_ForceBoothList = [], m_SellingBoothList = [];
    public List<ShopBooth_GetShopBoothRecord.response.RecordInfo> m_BuyRecordList = [], m_SellRecordList = [];
    public Dictionary<long, ShopBooth_GetAllShopBoothType.response.ShopBoothTypeInfo> m_GetAllShopBoothTypeList = [];
    public long m_ShowPage, m_ShowAllPage, m_AllShopBoothTypePage;

    /// <summary>One of the role's goods has been sold.</summary>
    public bool m_refreshSellFlag;
}

/// <summary>Stalls.</summary>
public partial class ShopLogic
{
    public MessageRouteArg? OnShopBoothAllGoodsResponse(SprotoTypeBase msg, long rid)
    {
        var (page, stall) = ((ShopBooth_AllGoods.response)msg, Stall(rid));
        (stall.m_ShowPage, stall.m_ShowAllPage) = (page.page, page.allPage);
        Turn(ref stall.m_ShowBoothList, page.shopBoothGoodsInfos);
        return null;
    }

    public MessageRouteArg? GetAllShopBoothTypeResponse(SprotoTypeBase msg, long rid)
    {
        var (kinds, stall) = ((ShopBooth_GetAllShopBoothType.response)msg, Stall(rid));
        (stall.m_GetAllShopBoothTypeList, stall.m_AllShopBoothTypePage) = (kinds.shopBoothTypeInfo.OrEmpty(), kinds.allPage);
        return null;
    }

    public MessageRouteArg? OnShopBoothGoodsUpDownResponse(SprotoTypeBase msg, long rid)
    {
        var change = (ShopBooth_GoodsUpDown.response)msg;
        if (change.operate == (long)ShopBoothOperate.UP)
            Put(rid, change.shopBoothGoodsInfo);
        else
            Take(rid, change.shopBoothGoodsInfo);
        return new() { operate = (ShopBoothOperate)change.operate };
    }

    public MessageRouteArg? OnShopBoothGoodsSelfResponse(SprotoTypeBase msg, long rid)
    {
        Turn(ref Stall(rid).m_MyBoothList, ((ShopBooth_GoodsSelf.response)msg).shopBoothGoodsInfos);
        return null;
    }

    public MessageRouteArg? OnShopBoothGetFouceGoodsResponse(SprotoTypeBase msg, long rid)
    {
        Turn(ref Stall(rid).m_ForceBoothList, ((ShopBooth_GetFouceGoods.response)msg).fouceGoodsInfos);
        return null;
    }

    public MessageRouteArg? OnShopBoothFouceGoodsResponse(SprotoTypeBase msg, long rid) =>
        new() { fouceType = (ShopBoothFouceType)((ShopBooth_FouceGoods.response)msg).fouceType };

    public MessageRouteArg? OnShopBoothBuyGoodsResponse(SprotoTypeBase msg, long rid)
    {
        var bought = (ShopBooth_BuyGoods.response)msg;
        return new() { goodsIndex = bought.goodsIndex, result = bought.result };
    }

    public MessageRouteArg? OnShopBoothGoodsBackResponse(SprotoTypeBase msg, long rid)
    {
        var change = (ShopBooth_GoodsBackOn.response)msg;
        Put(rid, change.newShopBoothGoodsInfo);
        Take(rid, change.oldShopBoothGoodsInfo);
        return new() { operate = ShopBoothOperate.UP };
    }

    public MessageRouteArg? OnShopBoothGetSellingGoodsResponse(SprotoTypeBase msg, long rid)
    {
        Stall(rid).m_SellingBoothList = ((ShopBooth_GetSellingGoods.response)msg).sellGoodsInfo.OrEmpty();
        return null;
    }

    public MessageRouteArg? OnShopBoothGetShopBoothRecordResponse(SprotoTypeBase msg, long rid)
    {
        var (records, stall) = ((ShopBooth_GetShopBoothRecord.response)msg, Stall(rid));
        if (records.recordType == (long)ShopBoothRecordType.BUY_RECORD)
            stall.m_BuyRecordList = records.reocrdInfos.OrEmpty();
        else
            stall.m_SellRecordList = records.reocrdInfos.OrEmpty();
        return new() { recordType = (ShopBoothRecordType)records.recordType };
    }

    public MessageRouteArg? OnShopBoothGoodsSelledNotifyResponse(SprotoTypeBase msg, long rid)
    {
        Stall(rid).m_refreshSellFlag = true;
        return null;
    }

    public MessageRouteArg? OnGetSelledGoodsPriceResponse(SprotoTypeBase msg, long rid) =>
        new() { result = ((ShopBooth_GetSelledGoodsPrice.response)msg).result };

    private static ShopBooth Stall(long rid) => MultiDataMgr<ShopBooth>.GetEx(rid);

    /// <summary>Whoever still shows the old page shows an empty one.</summary>
    private static void Turn(ref List<ShopBoothGoodsInfo> list, List<ShopBoothGoodsInfo>? page)
    {
        list.Clear();
        list = page.OrEmpty();
    }

    private static void Put(long rid, ShopBoothGoodsInfo? goods)
    {
        if (goods != null)
            Stall(rid).m_MyBoothList.Add(goods);
    }

    private static void Take(long rid, ShopBoothGoodsInfo? goods)
    {
        var own = Stall(rid).m_MyBoothList;
        if (goods != null && own.FindIndex(g => g.goodsIndex == goods.goodsIndex) is >= 0 and var at)
            own.RemoveAt(at);
    }
}

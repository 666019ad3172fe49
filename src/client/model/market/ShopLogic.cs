/*
 * Keeps what each role knows of the stalls in its own ShopBooth, which the handlers reach through
 * Stall. Answers with whole lists replace the held ones, either through Turn or by assignment.
 * Changes to the role's own goods go through Put and Take, which work on m_MyBoothList alone.
 * Handlers return an argument when the answer has a kind or result to pass on, and null when
 * storing it is all.
 */
namespace Client;

/// <summary>The stall of one role, and what it sees of the others.</summary>
public class ShopBooth : MultiSingleton
{
    /// <summary>
    /// The lists start empty and not null, because Turn clears the old list even on the first
    /// answer.
    /// </summary>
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
    [Handles]
    public MessageRouteArg? OnShopBoothAllGoodsResponse(ShopBooth_AllGoods.response page, long rid)
    {
        var stall = Stall(rid);
        (stall.m_ShowPage, stall.m_ShowAllPage) = (page.page, page.allPage);
        // Passed by ref because Turn puts another list into the field.
        Turn(ref stall.m_ShowBoothList, page.shopBoothGoodsInfos);
        return null;
    }

    [Handles]
    public MessageRouteArg? GetAllShopBoothTypeResponse(ShopBooth_GetAllShopBoothType.response kinds, long rid)
    {
        var stall = Stall(rid);
        (stall.m_GetAllShopBoothTypeList, stall.m_AllShopBoothTypePage) = (kinds.shopBoothTypeInfo.OrEmpty(), kinds.allPage);
        return null;
    }

    [Handles]
    public MessageRouteArg? OnShopBoothGoodsUpDownResponse(ShopBooth_GoodsUpDown.response change, long rid)
    {
        // Any operation other than UP takes the goods off the stall.
        if (change.operate == (long)ShopBoothOperate.UP)
            Put(rid, change.shopBoothGoodsInfo);
        else
            Take(rid, change.shopBoothGoodsInfo);
        return new() { operate = (ShopBoothOperate)change.operate };
    }

    [Handles]
    public MessageRouteArg? OnShopBoothGoodsSelfResponse(ShopBooth_GoodsSelf.response answer, long rid)
    {
        Turn(ref Stall(rid).m_MyBoothList, answer.shopBoothGoodsInfos);
        return null;
    }

    [Handles]
    public MessageRouteArg? OnShopBoothGetFouceGoodsResponse(ShopBooth_GetFouceGoods.response answer, long rid)
    {
        Turn(ref Stall(rid).m_ForceBoothList, answer.fouceGoodsInfos);
        return null;
    }

    [Handles]
    public MessageRouteArg? OnShopBoothFouceGoodsResponse(ShopBooth_FouceGoods.response answer, long rid) =>
        new() { fouceType = (ShopBoothFouceType)answer.fouceType };

    [Handles]
    public MessageRouteArg? OnShopBoothBuyGoodsResponse(ShopBooth_BuyGoods.response bought, long rid) =>
        new() { goodsIndex = bought.goodsIndex, result = bought.result };

    /// <summary>
    /// The answer swaps an old offer for a new one. Put appends and Take searches from the front,
    /// so if both have the same goodsIndex and the old one is listed, it is the old one that goes.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnShopBoothGoodsBackResponse(ShopBooth_GoodsBackOn.response change, long rid)
    {
        Put(rid, change.newShopBoothGoodsInfo);
        Take(rid, change.oldShopBoothGoodsInfo);
        return new() { operate = ShopBoothOperate.UP };
    }

    [Handles]
    public MessageRouteArg? OnShopBoothGetSellingGoodsResponse(ShopBooth_GetSellingGoods.response answer, long rid)
    {
        // Assigned without Turn, so whoever still holds the former list keeps its goods.
        Stall(rid).m_SellingBoothList = answer.sellGoodsInfo.OrEmpty();
        return null;
    }

    [Handles]
    public MessageRouteArg? OnShopBoothGetShopBoothRecordResponse(ShopBooth_GetShopBoothRecord.response records, long rid)
    {
        var stall = Stall(rid);
        // Any type other than BUY_RECORD is stored as sales.
        if (records.recordType == (long)ShopBoothRecordType.BUY_RECORD)
            stall.m_BuyRecordList = records.reocrdInfos.OrEmpty();
        else
            stall.m_SellRecordList = records.reocrdInfos.OrEmpty();
        return new() { recordType = (ShopBoothRecordType)records.recordType };
    }

    /// <summary>
    /// Only raises the flag; the goods stay in m_MyBoothList until another answer changes that
    /// list.
    /// </summary>
    [Handles]
    public MessageRouteArg? OnShopBoothGoodsSelledNotifyResponse(ShopBooth_GoodsSelledNotify.request told, long rid)
    {
        Stall(rid).m_refreshSellFlag = true;
        return null;
    }

    [Handles]
    public MessageRouteArg? OnGetSelledGoodsPriceResponse(ShopBooth_GetSelledGoodsPrice.response answer, long rid) =>
        new() { result = answer.result };

    private static ShopBooth Stall(long rid) => MultiDataMgr<ShopBooth>.GetEx(rid);

    /// <summary>Whoever still shows the old page shows an empty one.</summary>
    private static void Turn(ref List<ShopBoothGoodsInfo> list, List<ShopBoothGoodsInfo>? page)
    {
        // The list is emptied for those who still hold it, and then the field gets the new one.
        // The page must therefore never be the held list itself, or its goods would be lost.
        list.Clear();
        list = page.OrEmpty();
    }

    /// <summary>
    /// Nothing is done for null. An index that is already listed isn't looked for, so putting the
    /// same goods twice lists them twice.
    /// </summary>
    private static void Put(long rid, ShopBoothGoodsInfo? goods)
    {
        if (goods != null)
            Stall(rid).m_MyBoothList.Add(goods);
    }

    private static void Take(long rid, ShopBoothGoodsInfo? goods)
    {
        var own = Stall(rid).m_MyBoothList;
        // FindIndex gives -1 for goods that aren't listed, and then nothing happens. Only the
        // first match goes: taking 9 from 4, 9, 9 leaves 4, 9.
        if (goods != null && own.FindIndex(g => g.goodsIndex == goods.goodsIndex) is >= 0 and var at)
            own.RemoveAt(at);
    }
}

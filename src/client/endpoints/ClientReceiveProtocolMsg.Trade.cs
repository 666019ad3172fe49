namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Role_TransBeginNotify.request>]
    public static MessageRouteArg? OnTransBeginNotifyResponse(SprotoTypeBase msg, long rid) =>
        m_RoleLogic.OnTransBeginNotifyResponse(msg, rid);

    [Handles<Role_TransOverNotify.request>]
    public static MessageRouteArg? OnTransOverNotifyResponse(SprotoTypeBase msg, long rid) =>
        m_RoleLogic.OnTransOverNotifyResponse(msg, rid);

    [Handles<Role_SuspendTrans.request>]
    public static MessageRouteArg? OnSuspendTransResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnSuspendTransResponse(msg, rid);

    [Handles<Role_NewUpload.request>]
    public static MessageRouteArg? OnNewUploadResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnNewUploadResponse(msg, rid);

    [Handles<Role_NewDownload.request>]
    public static MessageRouteArg? OnNewDownloadResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnNewDownloadResponse(msg, rid);

    [Handles<Role_LockTrans.request>]
    public static MessageRouteArg? OnLockTransResponse(SprotoTypeBase msg, long rid) => m_RoleLogic.OnLockTransResponse(msg, rid);

    [Handles<Role_GetAllTransInfo.response>]
    public static MessageRouteArg? OnGetAllTransInfoResponse(SprotoTypeBase msg, long rid) =>
        m_RoleLogic.OnGetAllTransInfoResponse(msg, rid);

    [Handles<Other_Bank.response>]
    public static MessageRouteArg? BankInfo(SprotoTypeBase msg, long rid) => m_RoleLogic.BankInfo(msg, rid);

    [Handles<RoleTrade_TradeRequestGet.request>]
    public static MessageRouteArg? OnTradeRequestGetResponse(SprotoTypeBase msg, long rid)
    {
        var request = (RoleTrade_TradeRequestGet.request)msg;
        if (IsCurrent(rid))
        {
            Ask(
                Text(TextId.AskToTrade, StringUtil.TypedName(request.requestName)),
                answer => ClientSendProtocolMsg.SendTradeResponse(answer == EResult.Yes, request.requestRid, 0),
                EBoxStyle.YesNo, isCanClose: true);
        }

        return null;
    }

    [Handles<RoleTrade_TradeUploadThing.response>]
    public static MessageRouteArg? OnTradeUploadThingResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<RoleTrade_TradeUploadThing.response>(msg) : null;

    [Handles<RoleTrade_TradeChangeThing.request>]
    public static MessageRouteArg? OnTradeChangeThingResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<RoleTrade_TradeChangeThing.request>(msg) : null;

    [Handles<RoleTrade_TradeGetItemInfo.response>]
    public static MessageRouteArg? OnTradeGetItemInfoResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<RoleTrade_TradeGetItemInfo.response>(msg) : null;

    [Handles<RoleTrade_TradeGetPetInfo.response>]
    public static MessageRouteArg? OnTradeGetPetInfoResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<RoleTrade_TradeGetPetInfo.response>(msg) : null;

    [Handles<RoleTrade_TradeSureSend.request>]
    public static MessageRouteArg? OnTradeSureSendResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<RoleTrade_TradeSureSend.request>(msg) : null;

    [Handles<RoleTrade_TradeBegin.request>]
    public static MessageRouteArg? OnTradeBeginResponse(SprotoTypeBase msg, long rid)
    {
        var trade = (RoleTrade_TradeBegin.request)msg;
        if (IsCurrent(rid))
            OpenTrade(trade);
        else
            ClientSendProtocolMsg.SendTradeStop(rid);                      // nobody would see it, nor could end it
        return null;
    }

    [Handles<RoleTrade_TradeHandleing.request>]
    public static MessageRouteArg? OnTradeHandleingResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<RoleTrade_TradeHandleing.request>(msg) : null;

    [Handles<RoleTrade_TradeStopSend.request>]
    public static MessageRouteArg? OnTradeStopSendResponse(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<RoleTrade_TradeStopSend.request>(msg) : null;

    [Handles<RoleTrade_GetTradeSaveList.response>]
    public static MessageRouteArg? OnGetTradeSaveListResponse(SprotoTypeBase msg, long rid) =>
        Raise<RoleTrade_GetTradeSaveList.response>(msg);

    [Handles<RoleTrade_GetTradeSaveItemPet.response>]
    public static MessageRouteArg? OnGetTradeSaveItemPetResponse(SprotoTypeBase msg, long rid) =>
        Raise<RoleTrade_GetTradeSaveItemPet.response>(msg);

    [Handles<ShopBooth_GoodsUpDown.response>]
    public static MessageRouteArg? OnShopBoothGoodsUpDownResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothGoodsUpDownResponse(msg, rid);

    [Handles<ShopBooth_GoodsSelf.response>]
    public static MessageRouteArg? OnShopBoothGoodsSelfResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothGoodsSelfResponse(msg, rid);

    [Handles<ShopBooth_GetFouceGoods.response>]
    public static MessageRouteArg? OnShopBoothGetFouceGoodsResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothGetFouceGoodsResponse(msg, rid);

    [Handles<ShopBooth_FouceGoods.response>]
    public static MessageRouteArg? OnShopBoothFouceGoodsResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothFouceGoodsResponse(msg, rid);

    [Handles<ShopBooth_BuyGoods.response>]
    public static MessageRouteArg? OnShopBoothBuyGoodsResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothBuyGoodsResponse(msg, rid);

    [Handles<ShopBooth_GoodsBackOn.response>]
    public static MessageRouteArg? OnShopBoothGoodsBackResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothGoodsBackResponse(msg, rid);

    [Handles<ShopBooth_GetSellingGoods.response>]
    public static MessageRouteArg? OnShopBoothGetSellingGoodsResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothGetSellingGoodsResponse(msg, rid);

    [Handles<ShopBooth_GetShopBoothRecord.response>]
    public static MessageRouteArg? OnShopBoothGetShopBoothRecordResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothGetShopBoothRecordResponse(msg, rid);

    [Handles<ShopBooth_GoodsSelledNotify.request>]
    public static MessageRouteArg? OnShopBoothGoodsSelledNotifyResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothGoodsSelledNotifyResponse(msg, rid);

    [Handles<ShopBooth_GetSelledGoodsPrice.response>]
    public static MessageRouteArg? OnGetSelledGoodsPriceResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnGetSelledGoodsPriceResponse(msg, rid);

    [Handles<ShopBooth_AllGoods.response>]
    public static MessageRouteArg? OnShopBoothAllGoodsResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.OnShopBoothAllGoodsResponse(msg, rid);

    [Handles<ShopBooth_GetAllShopBoothType.response>]
    public static MessageRouteArg? GetAllShopBoothTypeResponse(SprotoTypeBase msg, long rid) =>
        m_ShopLogic.GetAllShopBoothTypeResponse(msg, rid);

    [Handles<Other_MyItemShopGoods.response>]
    public static MessageRouteArg? MyItemShopGoodsResponse(SprotoTypeBase msg, long rid) => m_ShopLogic.MyItemShopGoodsResponse(msg, rid);

    [Handles<Other_MyPetShopGoods.response>]
    public static MessageRouteArg? MyPetShopGoodsResponse(SprotoTypeBase msg, long rid) => m_ShopLogic.MyPetShopGoodsResponse(msg, rid);

    [Handles<Other_GetNewShopBoothGoodType.response>]
    public static MessageRouteArg? GetNewShopBoothGoodType(SprotoTypeBase msg, long rid) =>
        Raise<Other_GetNewShopBoothGoodType.response>(msg);

    [Handles<Other_GetNewShopBoothGoodInfo.response>]
    public static MessageRouteArg? GetNewShopBoothGoodInfo(SprotoTypeBase msg, long rid) =>
        Raise<Other_GetNewShopBoothGoodInfo.response>(msg);

    [Handles<Other_GetNewShopGoodByIndex.response>]
    public static MessageRouteArg? GetNewShopBoothByIndex(SprotoTypeBase msg, long rid) => m_ShopLogic.GetNewShopBoothByIndex(msg, rid);

    [Handles<Other_NewShopBuyGood.response>]
    public static MessageRouteArg? NewShopBuyGood(SprotoTypeBase msg, long rid) => m_ShopLogic.NewShopBuyGood(msg, rid);

    [Handles<Other_NewUploadPetDepotToAh.response>]
    public static MessageRouteArg? OnNewUploadPetDepotToAhResponse(SprotoTypeBase msg, long rid) =>
        RaiseOrTip<Other_NewUploadPetDepotToAh.response>(msg, m => m.isOK, m => m.ErrorTip, (1, TextId.PetSkillsAreFull),
            (2, TextId.SkillNotLearnable));

    [Handles<Other_NewShopGetRecordDate.response>]
    public static MessageRouteArg? NewNewShopGetRecordDate(SprotoTypeBase msg, long rid) => Raise<Other_NewShopGetRecordDate.response>(msg);

    [Handles<Other_NewShopGetRecord.response>]
    public static MessageRouteArg? OnNewShopGetRecord(SprotoTypeBase msg, long rid) => Raise<Other_NewShopGetRecord.response>(msg);

    [Handles<Other_NewShopGetItemPriceRecord.response>]
    public static MessageRouteArg? OnNewShopGetItemPriceRecord(SprotoTypeBase msg, long rid) =>
        Raise<Other_NewShopGetItemPriceRecord.response>(msg);

    [Handles<Other_NewShopGetPetPriceRecord.response>]
    public static MessageRouteArg? OnNewShopGetPetPriceRecord(SprotoTypeBase msg, long rid) =>
        Raise<Other_NewShopGetPetPriceRecord.response>(msg);

    [Handles<Other_NewShopSendRedTip.request>]
    public static MessageRouteArg? OnNewShopSendRedTip(SprotoTypeBase msg, long rid) => Raise<Other_NewShopSendRedTip.request>(msg);
}

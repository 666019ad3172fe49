namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles]
    public static void OnTradeRequestGetResponse(RoleTrade_TradeRequestGet.request request, long rid)
    {
        if (Role.IsTold(request, rid, request.requestName))
        {
            Ask(
                Text(TextId.AskToTrade, StringUtil.TypedName(request.requestName)),
                answer => ClientSendProtocolMsg.SendTradeResponse(answer == EResult.Yes, request.requestRid, rid),
                EBoxStyle.YesNo, isCanClose: true);
        }
    }

    [Handles]
    public static void OnTradeBeginResponse(RoleTrade_TradeBegin.request trade, long rid)
    {
        if (IsCurrent(rid))
            OpenTrade(trade);
        else if (!IsCurrent(trade.targetRid))
            ClientSendProtocolMsg.SendTradeStop(rid);                      // nobody would see it, nor could end it
    }

    [Handles]
    public static void OnNewUploadPetDepotToAhResponse(Other_NewUploadPetDepotToAh.response answer, long rid) =>
        Explain(answer.ErrorTip, rid, (1, TextId.PetSkillsAreFull), (2, TextId.SkillNotLearnable));
}

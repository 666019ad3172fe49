/*
 * Turns incoming trade messages into a question, an opened trade or a stop, and an upload's error
 * code into a text.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles]
    public static void OnTradeRequestGetResponse(RoleTrade_TradeRequestGet.request request, long rid)
    {
        // The reply is sent from the callback, so when IsTold returns false nothing is asked and
        // none goes out.
        if (Role.IsTold(request, rid, request.requestName))
            AskFor(request.requestName, TextId.AskToTrade, rid,
                yes => ClientSendProtocolMsg.SendTradeResponse(yes, request.requestRid, rid));
    }

    [Handles]
    public static void OnTradeBeginResponse(RoleTrade_TradeBegin.request trade, long rid)
    {
        // If only trade.targetRid is current, neither branch runs: the trade is not opened for
        // rid, and not stopped either.
        if (IsCurrent(rid))
            OpenTrade(trade);
        else if (!IsCurrent(trade.targetRid))
            ClientSendProtocolMsg.SendTradeStop(rid);                      // nobody would see it, nor could end it
    }

    [Handles]
    public static void OnNewUploadPetDepotToAhResponse(Other_NewUploadPetDepotToAh.response answer, long rid) =>
        Explain(answer.ErrorTip, rid, (1, TextId.PetSkillsAreFull), (2, TextId.SkillNotLearnable));
}

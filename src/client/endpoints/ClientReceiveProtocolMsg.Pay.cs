/*
 * Handles answers about payments, recharge rewards and the lottery. Most go straight to Say; the
 * guessing game adds a tip on the result, and the recharge card gives its own tip in place of Say.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles]
    public static void OnSimRechargeResponse(Other_simRecharge.response answer, long rid) => Say(answer, rid, TextId.PaymentFailed);

    [Handles]
    public static void OnLotteryBeginResponse(Lottery_LotteryBegin.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// Say comes first for every answer. The tip on the guess then needs success, an action other
    /// than 3, no guess still awaited for the role, and Role.IsTold, which is asked last and so
    /// only for answers that passed the rest. With action 1 and isCorrect false it is GuessedWrong;
    /// with action 3 there is no such tip.
    /// </summary>
    [Handles]
    public static void OnLotteryBigOrSmallResponse(Lottery_LotteryBigOrSmall.response answer, long rid)
    {
        const long collect = 3;
        Say(answer, rid);
        if (answer.isOK && answer.action != collect && !IsGuessAwaited(rid) && Role.IsTold(answer, rid))
            Tip(answer.isCorrect ? TextId.GuessedRight : TextId.GuessedWrong);
    }

    [Handles]
    public static void OnLotteryDepotGetResponse(Lottery_LotteryDepotGet.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// Success for the current role is all that is told; a failed answer ends here without a word.
    /// </summary>
    [Handles]
    public static void OnSendRechargeCard(NewRole_RechargeCard.response answer, long rid)
    {
        if (IsCurrent(rid) && answer.isOK)
            Tip(TextId.SerialTaken);
    }

    [Handles]
    public static void OnSendMonthJiCardExtraGift(NewRole_MonthJiCardExtraGift.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnSendGetAddChargeReward(ReCharge_GetAddChargeReward.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnSendRechargeEveryGetReward(ReCharge_rechargeEveryGetReward.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendLotteryEveryRechargeBuy(Lottery_LotteryEveryRechargeBuy.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendJSetPayPalPay(ReCharge_SetPayPalPay.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendJSetPayerMaxPay(ReCharge_SetPayerMax.response answer, long rid) => Say(answer, rid);
}

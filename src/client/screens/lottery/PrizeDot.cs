namespace Client;

/// <summary>A dot on the way to prizes that have been won and not yet taken.</summary>
internal static class PrizeDot
{
    public static void Follow(Scope now, ButtonBase way)
    {
        var (dot, asked) = (way.Node.Find("dot")!, 0L);
        now.Answer<Lottery_LotteryDepotInfo.response>(depot => dot.Active = depot.depotInfo.OrEmpty().Count > 0);
        now.Answer<Lottery_LotteryDepotGet.response>(_ => Ask());
        // With this answer a round is over, and what was at stake goes to the depot.
        now.AnswerOrRefusal<Lottery_LotteryBigOrSmall.response>(_ => Ask());
        now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid == now.ShownRid && rid != asked)
                Ask();
        });
        Ask();

        void Ask()
        {
            asked = now.ShownRid;
            ClientSendProtocolMsg.SendLotteryDepotInfo(asked);
        }
    }
}

namespace Client;

/// <summary>What all windows of the lotteries share: the board, the tickets and the prizes.</summary>
public static class LotteryBoard
{
    public const long Ticket = 71863;
    public const int NoCell = 999;

    private const long FirstOfBoard = 1000, Diamonds = 72364;

    public static List<LotteryDefine> Rows => [.. (Common.m_Configs?.Lottery ?? []).Where(row => row.ID >= FirstOfBoard)];

    /// <summary>The server writes -1 for a bag of diamonds.</summary>
    public static long ItemOf(LotteryRewardInfo reward) => reward.itemId == -1 ? Diamonds : reward.itemId;

    public static Sprite? IconOf(LotteryRewardInfo reward) => Common.m_Configs?.GetItemByID(ItemOf(reward), null) is { } item ? UITool.GetItemSprite(item.imageId) : null;

    public static void BuyTickets() => GameUIManager.Instance.OpenUI<UICommonShopScreen>(new UICommonShopScreenParameter(Ticket, (count, offer) =>
    {
        if (DataManager.Instance.GetCurrency(ECurrecyType.Diamond, (long)count * offer.priceDefaultInit, 0))
            ClientSendProtocolMsg.SendBuyShopMallItem(offer.ID, count, 0, offer.goodsId);
        else
            Tip(TextId.TooPoor);
    }));
}

/// <summary>The lottery's own sounds.</summary>
public static class LotterySound
{
    public static int Play(string name, bool loop = false) => GameMusicMgr.Instance.PlayUISound(SoundBgmManager.Instance.GetLotterySound(name), loop);
    public static void Stop(int id) => GameMusicMgr.Instance.StopUISound(id);
}

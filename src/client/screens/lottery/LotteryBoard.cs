namespace Client;

/// <summary>What all windows of the lotteries share: the board, the tickets and the prizes.</summary>
public static class LotteryBoard
{
    public const long Ticket = 71863;
    public const int NoCell = 999;

    private const long FirstOfBoard = 1000, Diamonds = 72364;

    public static List<LotteryDefine> Rows => [.. Common.m_Configs.Lottery.Where(row => row.ID >= FirstOfBoard)];

    /// <summary>The server writes -1 for a bag of diamonds.</summary>
    public static long ItemOf(LotteryRewardInfo reward) => reward.itemId == -1 ? Diamonds : reward.itemId;

    public static Sprite? IconOf(LotteryRewardInfo reward) =>
        Common.m_Configs.GetItemByID(ItemOf(reward)) is { } item ? UITool.GetItemSprite(item.imageId) : null;

    /// <summary>What a prize of the board is; luck is no thing, and has only a name.</summary>
    public static void Tell(LotteryDefine prize, long rid)
    {
        if (prize.Item.FirstOrDefault()?.itemId is > 0 and var item)
            UITool.OpenUIItemDetailsScreen(item, null, EUIItemMode.Look, rid);
        else
            Tip(DataManager.Instance.GetLotteryDes(prize.ID), inChat: false);
    }

    public static int Tickets(long rid) => Singleton<ItemLogic>.Instance.GetItemCount(Ticket, rid);

    public static bool HasTickets(int needed, long rid)
    {
        var lack = ItemLogic.WhyNot(Ticket, needed, TextId.TooFewTickets, rid);
        if (lack != 0)
            Tip(lack);
        return lack == 0;
    }

    /// <summary>How near the next lucky draw is. Without luck in the tables there is no bar.</summary>
    public static void ShowLuck(Role role, Image bar, Label text)
    {
        var run = DataManager.Instance.GetLotteryLuckCount();
        bar.Node.Parent.SetActiveEx(run > 0);
        if (run <= 0)
            return;
        var done = role.roleAttr.lotteryAllTimes % run;
        (bar.Fill, text.Text) = ((float)done / run, $"{done}/{run}");
    }

    /// <summary>For whoever leaves after a guess is decided and before it is shown.</summary>
    public static void TellOutcome(bool? isRight)
    {
        if (isRight != null)
            Tip(isRight == true ? TextId.GuessedRight : TextId.GuessedWrong);
    }

    /// <summary>Each lottery has a counter of its own.</summary>
    public static void BuyTickets<S>(long rid)
        where S : CountToBuyScreen => GameUIManager.Instance.OpenUI<S>(new UICommonShopScreenParameter(Ticket, (count, offer) =>
    {
        var buys = IsFine(MultiDataMgr<Role>.GetEx(rid).Belongings.WhyNoRoom(offer.goodsId, count))
            && Affords(rid, (ECurrecyType.Diamond, (long)count * offer.priceDefaultInit));
        if (buys)
            ClientSendProtocolMsg.SendBuyShopMallItem(offer.ID, count, rid, offer.goodsId);
        return buys;
    }));
}

/// <summary>The lottery's own sounds.</summary>
public static class LotterySound
{
    public static int Play(string name, bool loop = false) =>
        GameMusicMgr.Instance.PlayUISound(SoundBgmManager.Instance.GetLotterySound(name), loop);
    public static void Stop(int id) => GameMusicMgr.Instance.StopUISound(id);
}

public class UILotteryBuyScreen() : CountToBuyScreen(UIConst.UILotteryBuy);
public class UIChouKaGouMaiScreen() : CountToBuyScreen(UIConst.NewChouKaGouMai_qekrn)
{
    protected override string PriceOf(ECurrecyType currency, long amount) => $"{amount}";
}

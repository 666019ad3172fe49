/*
 * Fills the lottery history windows, the window with the prizes of one draw, and the windows that
 * explain the prizes. A log screen first shows empty rows, subscribes to the answers and then asks
 * the server with SendLotteryInfoGet; the rows appear when an answer of the matching type comes.
 * The answer to a new draw makes an open log ask again. A click on a draw opens a look window and
 * hands it date and prizes in UILotteryLogLookScreenParameter, so that window asks nothing. The
 * abstract screens and cells hold the behaviour; their subclasses choose layout, cell, wording and
 * picture.
 */
using static SprotoType.Lottery_LotteryInfoGet.response;

namespace Client;

public class UILotteryLogCtrl : UICtrlBase
{
    public ToggleBase tog1, tog2;
    public Node bigSmall, choujiang;
    public ReuseLayout reuse1, reuse2;
    public Label txt, txtAll;
}

/// <summary>The guesses and draws of a role, whichever lottery they come from.</summary>
public abstract class LotteryLogScreen(string template, Type drawCell) : Screen<UILotteryLogCtrl>(template)
{
    private const int Guesses = 1, Draws = 2, Most = 300;

    /// <summary>
    /// The mode last asked for, so that a new draw refreshes the tab in view. It is 0 until SetMode
    /// has run.
    /// </summary>
    private int _type;

    protected override void Open()
    {
        m_Ctrl.txt.SetActiveEx(DataManager.Instance.GetLotteryLuckCount() >= 1);
        var guesses = new Rows<resultListInfo>(Now, m_Ctrl.reuse1, typeof(UILotteryLogItem1Screen), record => record);
        var draws = new Rows<rewardListInfo>(Now, m_Ctrl.reuse2, drawCell, record => record);
        guesses.Show([]);
        draws.Show([]);
        Now.WhenOn(m_Ctrl.tog1.Changed, () => SetMode(Guesses));
        Now.WhenOn(m_Ctrl.tog2.Changed, () => SetMode(Draws));
        Now.Answer<Lottery_LotteryInfoGet.response>(answer =>
        {
            // The type in the answer decides, not the tab in view: an answer that comes after a
            // switch of tabs still fills its own list. Any type but 1 goes to the draws, and a
            // missing list shows as no rows.
            if (answer.type == Guesses)
                guesses.Show(answer.resultInfoList.OrEmpty());
            else
                draws.Show(answer.rewardInfoList.OrEmpty());
        });
        // After a draw the current mode is run again, which rewrites the total and requests the
        // list once more.
        Now.Answer<Lottery_LotteryBegin.response>(_ => SetMode(_type));
        // Comes last, so that the change it raises finds the handler above, whose SetMode sends
        // the first request.
        m_Ctrl.tog1.NewIsOn = true;
    }

    /// <summary>
    /// Switches the two panels at once, while the lists keep their former rows until the answer
    /// comes.
    /// </summary>
    private void SetMode(int type)
    {
        _type = type;
        m_Ctrl.txtAll.Text = $"{Shown.roleAttr.lotteryAllTimes}";
        m_Ctrl.bigSmall.SetActiveEx(type == Guesses);
        m_Ctrl.choujiang.SetActiveEx(type == Draws);
        ClientSendProtocolMsg.SendLotteryInfoGet(type, 1, Most, ShownRid);
    }
}

public class UILotteryLogScreen() : LotteryLogScreen(UIConst.UILotteryLog, typeof(UILotteryLogItem2Screen));
public class UILotteryNewLogScreen() : LotteryLogScreen(UIConst.UILotteryNewLog, typeof(UILotteryNewLogItem2Screen));

public class UIChouKaRiZhiCtrl_qekrn : UICtrlBase
{
    public ReuseLayout reuse;
    public Label txtAll;
}

/// <summary>The draws alone: cards are never staked on a guess.</summary>
public class UIChouKaRiZhiScreen() : Screen<UIChouKaRiZhiCtrl_qekrn>(UIConst.NewChouKaRiZhi_qekrn)
{
    /// <summary>
    /// The request names 300, but Take keeps 100: of 120 records in an answer the first 100 are
    /// shown.
    /// </summary>
    private const int Draws = 2, Asked = 300, Most = 100;

    protected override void Open()
    {
        var draws = new Rows<rewardListInfo>(Now, m_Ctrl.reuse, typeof(UIChouKaRiZhiItemScreen), record => record);
        draws.Show([]);
        Now.Answer<Lottery_LotteryInfoGet.response>(answer =>
        {
            // There is no list for guesses here, so an answer of another type is passed over.
            if (answer.type == Draws)
                draws.Show([.. answer.rewardInfoList.OrEmpty().Take(Most)]);
        });
        Now.Answer<Lottery_LotteryBegin.response>(_ => Look());
        // No toggle starts the first request in this window, so Open does it once the handlers
        // stand.
        Look();
    }

    private void Look()
    {
        m_Ctrl.txtAll.Text = $"{Shown.roleAttr.lotteryAllTimes}";
        ClientSendProtocolMsg.SendLotteryInfoGet(Draws, 1, Asked, ShownRid);
    }
}

public class UILotteryLogItem1Ctrl : UISubCtrlBase { public Label time, point, result, stage; }
public class UILotteryLogItem1Screen : Cell<UILotteryLogItem1Ctrl, resultListInfo>
{
    protected override void Fill()
    {
        // The highest roll that counts as small: 3 reads as SmallCame, 4 as LargeCame.
        const int highestSmall = 3;
        m_Ctrl.time.Text = TimeUtil.ConvertUnixTimeToString(Row.date);
        m_Ctrl.point.Text = $"{Row.result}";
        m_Ctrl.result.Text = Text(Row.result <= highestSmall ? TextId.SmallCame : TextId.LargeCame);
        m_Ctrl.stage.Text = Text(Row.isCorrect ? TextId.GuessedRight : TextId.GuessedWrong);
    }
}

public class UILotteryLogItem2Ctrl : UISubCtrlBase { public Label txtTime, txtWay; public ButtonBase btn; }

/// <summary>A draw. A click shows its prizes in the window of the same lottery.</summary>
public abstract class DrawRecordCell<S> : Cell<UILotteryLogItem2Ctrl, rewardListInfo>
    where S : ScreenBase
{
    /// <summary>
    /// Can be overridden where a lottery only tells one draw from several and does not name the
    /// number.
    /// </summary>
    protected virtual string Way => Text(TextId.DrawsAtOnce, StringUtil.NumberToChinese((int)Row.times));

    protected override void Fill()
    {
        m_Ctrl.txtTime.Text = TimeUtil.ConvertUnixTimeToString(Row.date);
        m_Ctrl.txtWay.Text = Way;
        // Row is read when the click comes, not when the cell is filled. A record without a list
        // of prizes passes an empty one.
        Now.On(m_Ctrl.btn.Clicked,
            () => GameUIManager.Instance.OpenUI<S>(new UILotteryLogLookScreenParameter(Row.date, Row.itemList.OrEmpty())));
    }
}

public class UILotteryLogItem2Screen : DrawRecordCell<UILotteryLogLookScreen>
{
    /// <summary>
    /// A times of 1 gives DrawOnce, any other number, such as 10, DrawMore.
    /// </summary>
    protected override string Way => Text(Row.times == 1 ? TextId.DrawOnce : TextId.DrawMore);
}
public class UILotteryNewLogItem2Screen : DrawRecordCell<UILotteryNewLogLookScreen>;
public class UIChouKaRiZhiItemScreen : DrawRecordCell<UIChouKaZhongJiangXiangQingScreen>;

public record UILotteryLogLookScreenParameter(long time, List<LotteryRewardInfo> lottery) : ScreenParameter;
public class UILotteryLogLookCtrl : UICtrlBase
{
    public Label txtTime;
    public ReuseLayout reuseLayout;
}

/// <summary>What a draw has brought.</summary>
/// <param name="template">The layout.</param>
/// <param name="places">So many places are shown, also when there are fewer prizes.</param>
public abstract class LotteryLookScreen(string template, int places = 0)
    : Screen<UILotteryLogLookCtrl, UILotteryLogLookScreenParameter>(template)
{
    protected override void Open()
    {
        // Opened without a parameter, the window shows no prizes and formats time 0.
        var prizes = m_Param?.lottery ?? [];
        m_Ctrl.txtTime.Text = TimeUtil.ConvertUnixTimeToString(m_Param?.time ?? 0);
        // With places 10 and three prizes the range runs from 0 to 9: three prizes, then seven
        // nulls for empty cells. With twelve prizes all twelve are shown. For a null the selector
        // returns a fresh object, so that two empty places do not share one value.
        new Rows<LotteryRewardInfo?>(Now, m_Ctrl.reuseLayout, typeof(UILotteryLogLookItemScreen), prize => prize ?? new object())
            .Show([.. Enumerable.Range(0, Math.Max(places, prizes.Count)).Select(prizes.ElementAtOrDefault)]);
    }
}

public class UILotteryLogLookScreen() : LotteryLookScreen(UIConst.UILotteryLogLook);
public class UILotteryNewLogLookScreen() : LotteryLookScreen(UIConst.UILotteryNewLogLook);
public class UIChouKaZhongJiangXiangQingScreen() : LotteryLookScreen(UIConst.NewChouKaZhongJiangXiangQing_qekrn, places: 10);

public class UILotteryLogLookItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public ButtonBase btn; }
public class UILotteryLogLookItemScreen : Cell<UILotteryLogLookItemCtrl, LotteryRewardInfo?>
{
    protected override void Fill()
    {
        // Set in both directions, because Row is null for an empty place. There the item is hidden
        // and the method stops before it wires a click.
        m_Ctrl.itemCtrl.SetActiveEx(Row != null);
        if (Row is not { } prize)
            return;
        var item = LotteryBoard.ItemOf(prize);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(Common.m_Configs.GetItemByID(item), (int)prize.itemNum, -1, true);
        Now.On(m_Ctrl.btn.Clicked, () => UITool.OpenUIItemDetailsScreen(item, null, EUIItemMode.Look, ShownRid));
    }
}

public class UILotteryTipsCtrl : UICtrlBase { public ReuseLayout reuseLayout; }

/// <summary>The prizes and what they are.</summary>
public abstract class LotteryTipsScreen(string template, Type cell) : Screen<UILotteryTipsCtrl>(template)
{
    protected override void Open()
    {
        // The rows come from the loaded configuration, so they are shown at once and no answer is
        // awaited.
        new Rows<LotteryDefine>(Now, m_Ctrl.reuseLayout, cell, row => row.ID).Show(Common.m_Configs.Lottery);
    }
}

public class UILotteryTipsScreen() : LotteryTipsScreen(UIConst.UILotteryTips, typeof(UILotteryTipsItemScreen));
public class UILotteryNewTipsScreen() : LotteryTipsScreen(UIConst.UILotteryNewTips, typeof(UILotteryNewTipsItemScreen));
public class UIChouKaWanFaShuoMingScreen()
    : LotteryTipsScreen(UIConst.NewChouKaWanFaShuoMing_qekrn, typeof(UIChouKaWanFaShuoMingItemScreen));

public class UILotteryTipsItemCtrl : UISubCtrlBase { [Optional] public Image? bg; public Image icon; public Label txtName, txtInfo; }

/// <summary>A prize, in the pictures of its lottery.</summary>
public abstract class PrizeRuleCell : Cell<UILotteryTipsItemCtrl, LotteryDefine>
{
    /// <summary>
    /// Read during Fill, so an override may rely on Row.
    /// </summary>
    protected abstract Sprite? Icon { get; }

    protected override void Fill()
    {
        // The background is optional in the layout, hence the check.
        if (m_Ctrl.bg != null)
            m_Ctrl.bg.Sprite = UITool.GetLotterySprite(Row.diId);
        m_Ctrl.icon.Sprite = Icon;
        (m_Ctrl.txtName.Text, m_Ctrl.txtInfo.Text) = (DataManager.Instance.GetLotteryName(Row.ID),
            DataManager.Instance.GetLotteryDes(Row.ID));
    }
}

public class UILotteryTipsItemScreen : PrizeRuleCell
{
    protected override Sprite? Icon => UITool.GetLotterySprite($"{Row.imageId}");
}
public class UILotteryNewTipsItemScreen : PrizeRuleCell
{
    protected override Sprite? Icon => MinerArt.Prize(Row);
}
/// <summary>
/// Looks up the first item of the row, or id 0 when the row lists none. If the configuration has no
/// such item, the picture named by the row's own imageId is used.
/// </summary>
public class UIChouKaWanFaShuoMingItemScreen : PrizeRuleCell
{
    /// <summary>The first row stands for luck, which is no item.</summary>
    protected override Sprite? Icon =>
        Common.m_Configs.GetItemByID(Row.Item.FirstOrDefault()?.itemId ?? 0) is { } item ? UITool.GetItemSprite(item.imageId)
            : UITool.GetLotterySprite($"{Row.imageId}");
}

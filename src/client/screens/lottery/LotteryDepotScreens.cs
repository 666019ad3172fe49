/*
 * Lists the prizes in the depot and lets the player move some of one into the bag. The depot
 * window asks the server for its contents at opening and again after answers that can change them;
 * the rows are filled from the server's answer. A click on a row opens the window for taking out,
 * which hands its parameter to one of two pages, for items with or without skills. The page keeps
 * the number within the prize and the bag's room, sends the request and closes the window.
 */
namespace Client;

public class UILotteryKnapsackCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    [Optional] public Label? txtCiShu;
}

/// <summary>What a role has won and not yet taken. All lotteries have one depot, each with a window of its own for it.</summary>
public abstract class LotteryDepotScreen(string template) : Screen<UILotteryKnapsackCtrl>(template)
{
    protected override void Open()
    {
        var prizes = new Rows<LotteryRewardInfo>(Now, m_Ctrl.reuseLayout, typeof(UILotteryKnapsackItemScreen), prize => prize.itemId);
        prizes.Show([]);
        // Without depot contents in the answer the list is shown empty.
        Now.Answer<Lottery_LotteryDepotInfo.response>(answer => prizes.Show([.. answer.depotInfo.OrEmpty().Values]));
        Now.Answer<Lottery_LotteryDepotGet.response>(_ => Look());
        Now.Answer<Lottery_LotteryBegin.response>(_ => Look());
        // A refused guess asks for the depot again too.
        Now.AnswerOrRefusal<Lottery_LotteryBigOrSmall.response>(_ => Look());
        Look();
    }

    private void Look()
    {
        if (m_Ctrl.txtCiShu != null)
            m_Ctrl.txtCiShu.Text = Text(TextId.DrawsInAll, Shown.roleAttr.lotteryAllTimes);
        ClientSendProtocolMsg.SendLotteryDepotInfo(ShownRid);
    }
}

public class UILotteryKnapsackScreen() : LotteryDepotScreen(UIConst.UILotteryKnapsack);
public class UILotteryChangKuScreen() : LotteryDepotScreen(UIConst.UILotteryChangKu);
public class UIChouKaCangKuScreen() : LotteryDepotScreen(UIConst.NewChouKaCangKu_qekrn);

/// <summary>Another edition heads the depot with a title of its own.</summary>
public class UILotteryKnapsackd_dlm : Component
{
    public Label title;

    protected override void OnCreated() => title.SetActiveEx(true);
}

public class UILotteryKnapsackItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    [Optional] public Image? imgBang;
    public ButtonBase btn;
    public bool showBtn = true;
}
public class UILotteryKnapsackItemScreen : Cell<UILotteryKnapsackItemCtrl, LotteryRewardInfo>
{
    protected override void Fill()
    {
        // The server's -1 for diamonds becomes 72364 here, so the window for taking out gets the
        // item's id and not -1.
        var (id, item) = (LotteryBoard.ItemOf(Row), Common.m_Configs.GetItemByID(LotteryBoard.ItemOf(Row)));
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(item, (int)Row.itemNum, -1, true);
        m_Ctrl.imgBang.SetActiveEx(item?.bind == 1);
        Now.On(m_Ctrl.btn.Clicked,
            () => GameUIManager.Instance.OpenUI<UILotteryDepotGetScreen>(new UILotteryDepotGetScreenParameter(id,
                Row.itemNum, m_Ctrl.showBtn)));
    }
}

public record UILotteryDepotGetScreenParameter(long itemId, long itemNum, bool showBtn) : ScreenParameter;
public class UILotteryDepotGetCtrl : UICtrlBase
{
    public UILotteryDepotGetItemCtrl itemCtrl;
    public UILotteryDepotGetSkillCtrl skillCtrl;
}

/// <summary>How much of a prize to take into the bag.</summary>
public class UILotteryDepotGetScreen() : Screen<UILotteryDepotGetCtrl, UILotteryDepotGetScreenParameter>(UIConst.UILotteryDepotGet)
{
    protected override void Open()
    {
        var item = Common.m_Configs.GetItemByID(m_Param?.itemId ?? 0);
        // An unknown item makes both comparisons false, since null is neither 0 nor above it: both
        // pages stay hidden.
        m_Ctrl.itemCtrl.SetActiveEx(item?.skill.Count == 0);
        m_Ctrl.skillCtrl.SetActiveEx(item?.skill.Count > 0);
        if (item?.skill.Count == 0)
            m_Ctrl.itemCtrl.Use<UILotteryDepotGetItemScreen>(m_Param);
        else if (item != null)
            m_Ctrl.skillCtrl.Use<UILotteryDepotGetSkillScreen>(m_Param);
    }
}

public class UILotteryDepotGetItemCtrl : UISubCtrlBase
{
    public Label txtName, txtDes, txtContent, txtNum, txtEarth, txtWater, txtFire, txtWind;
    public Image imgIcon, imgBind;
    public ButtonBase btnSub, btnAdd, input, btnGet;
    public Node game;
}

public class UILotteryDepotGetSkillCtrl : UILotteryDepotGetItemCtrl { public ReuseLayout reuseLayout; }

/// <summary>
/// Serves both kinds of item; cap is the most that can be taken at once. _wanted is the player's
/// wish, MaxNum the limit set by bag and cap, buyCount the smaller of the two. With 50 won and room
/// for 20 it is 20; once Limit finds room for 60 it is 50 without another press.
/// </summary>
public abstract class DepotGetPage<C>(int cap) : Page<C, UILotteryDepotGetScreenParameter> where C : UILotteryDepotGetItemCtrl
{
    private long _wanted, MaxNum;

    /// <summary>What the player has chosen stays, as far as there is room for it.</summary>
    private long buyCount => Math.Min(_wanted, MaxNum);

    protected ItemDefine? itemDefine { get; private set; }

    protected override void Open()
    {
        if (m_Param is not { } prize || Common.m_Configs.GetItemByID(prize.itemId) is not { } item)
            return;
        itemDefine = item;
        m_Ctrl.btnGet.SetActiveEx(prize.showBtn);
        m_Ctrl.game.SetActiveEx(prize.showBtn);
        UITool.ShowInCell(m_Ctrl.imgIcon, item);
        UITool.ShowItemName(m_Ctrl.txtName, item);
        m_Ctrl.txtDes.Text = Singleton<ItemLogic>.Instance.GetItemTypeName((ItemType)item.type);
        m_Ctrl.txtContent.Text = DataManager.Instance.GetItemDescriptionById(item.ID);
        m_Ctrl.imgBind.SetActiveEx(item.bind == 1);
        foreach (var (label, value) in new[]
        {
            (m_Ctrl.txtEarth, item.earth), (m_Ctrl.txtWater, item.water), (m_Ctrl.txtFire, item.fire), (m_Ctrl.txtWind, item.wind),
        })
        {
            label.SetActiveEx(value > 0);
            label.Text = $"{value}";
        }

        // Steps count from buyCount, not _wanted: with 50 wanted and room for 20, minus gives 19
        // at once and not a hidden 49.
        Now.On(m_Ctrl.btnAdd.Clicked, () => Choose(buyCount + 1));
        Now.On(m_Ctrl.btnSub.Clicked, () => Choose(buyCount - 1));
        Now.AsksNumber(m_Ctrl.input, () => buyCount, Choose);
        Now.On(m_Ctrl.btnGet.Clicked, Take);
        // Has to be set before Limit, which writes the number; MaxNum is 0 until then.
        _wanted = prize.itemNum;
        Now.OnOwned(Limit);
        Limit();
    }

    private void Limit()
    {
        MaxNum = Math.Min(cap, Shown.Belongings.RoomFor(itemDefine!.ID));
        Write();
    }

    private void Choose(long wanted)
    {
        // Tells why the number stops, unless only the cap stops it. With 50 won and room for 20,
        // asking for 21 names the full bag as well; with 10 won and room for 20, a typed 30 names
        // only the largest number.
        if (wanted > MaxNum && MaxNum != cap)
            Tip(Told(TextId.LargestNumberReached) + (MaxNum < m_Param!.itemNum ? Told(TextId.BagIsFull) : ""), inChat: true);
        // Clamped to the prize and not to MaxNum, so that a wish above the bag's room is kept.
        // itemNum must not be negative, or Clamp throws.
        _wanted = Math.Clamp(wanted, 0, m_Param!.itemNum);
        Write();
    }

    private void Write()
    {
        m_Ctrl.txtNum.Text = $"{buyCount}";
        // The upper bound is the whole prize, not MaxNum: at the bag's limit a press on plus has
        // still to reach Choose, which tells why it goes no further.
        Stepper.Bound(m_Ctrl.btnSub, m_Ctrl.btnAdd, buyCount, 0, m_Param!.itemNum);
    }

    private void Take()
    {
        if (buyCount < 1)
        {
            Tip(Told(TextId.NothingToTakeOut) + (MaxNum < 1 ? Told(TextId.BagIsFull) : ""), inChat: true);
            return;
        }

        ClientSendProtocolMsg.SendLotteryDepotGet(m_Param!.itemId, buyCount, ShownRid);
        GameUIManager.Instance.CloseUI<UILotteryDepotGetScreen>();
    }
}

public class UILotteryDepotGetItemScreen() : DepotGetPage<UILotteryDepotGetItemCtrl>(999999);

public class UILotteryDepotGetSkillScreen() : DepotGetPage<UILotteryDepotGetSkillCtrl>(9999)
{
    protected override void Open()
    {
        // Sets itemDefine; where it returns early for want of a prize or item, the list below
        // shows no skills.
        base.Open();
        var skills = itemDefine?.skill ?? [];
        m_Ctrl.reuseLayout.Show<UICommonSkillScreen>(skills.Count, (cell, i) =>
            cell.UpdateItemBySkillId(skills[i].skillId, skills[i].skillLevel, null!, false, false));
    }
}

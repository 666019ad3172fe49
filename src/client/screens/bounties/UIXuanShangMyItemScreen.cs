/*
 * Draws one of the player's own entries, which is either a story task in Row.Quest or a bounty in
 * Row.Bounty. Fill sets what stays the same and connects the buttons. For a bounty, OnData then
 * derives the time text and the visible buttons from status, role and server time, at once and
 * again whenever the scheduler calls it. Both ways of taking something back go through TakeBack,
 * which asks first.
 */
namespace Client;

public class UIXuanShangMyItemCtrl : UISubCtrlBase
{
    public BountyNeedsCtrl needs;
    public Label txtBC, txtBZJ, txtYXS;
    public ButtonBase btnTJ, btnFQ;
    public Node txtJXZ;
    public ButtonBase btnBZJ, btnCX, btnSC;
    public Node imgRw;
    public Label txtName;
    public ButtonBase btnFQiRW;
}

/// <summary>A row with what its player pays or gets, and what may be done now. What is possible changes when the time is up.</summary>
public class UIXuanShangMyItemScreen : Cell<UIXuanShangMyItemCtrl, MyBounty>
{
    /// <summary>
    /// The values of status that decide about texts and buttons. Others fall through to the last
    /// arms.
    /// </summary>
    private const int Listed = 0, UnderWay = 1, GivenUp = 2;
    private const long StepsOfGroup = 100_000;

    protected override void Fill()
    {
        var isQuest = Row.Quest != null;
        m_Ctrl.imgRw.SetActiveEx(isQuest);
        m_Ctrl.btnFQiRW.SetActiveEx(isQuest);
        m_Ctrl.needs.SetActiveEx(!isQuest);
        m_Ctrl.txtBZJ.SetActiveEx(!isQuest);
        // Without arguments this hides all six nodes. A quest row leaves it at that and uses only
        // btnFQiRW.
        ShowButtons();
        if (Row.Quest is { } quest)
        {
            m_Ctrl.txtName.Text = DataManager.Instance.GetTaskGroupName(quest.taskId / StepsOfGroup);
            m_Ctrl.txtBC.Text = BountyNeed.Money(quest.rewardCurrency, quest.taxReward);
            m_Ctrl.txtYXS.Text = "";
            Now.On(m_Ctrl.btnFQiRW.Clicked, () => TakeBack(TextId.AskToCancelBounty, quest.rewardCurrency, quest.realPrice,
                () => ClientSendProtocolMsg.SenddownloadWTRoleTaskToMarket(quest.taskId, ShownRid)));
            // A quest has no countdown here, so it needs neither the scheduler nor the other
            // buttons.
            return;
        }

        // Relies on each row without a Quest having a Bounty.
        var bounty = Row.Bounty!;
        m_Ctrl.needs.Use<BountyNeedsScreen>().Show(bounty.needList);
        m_Ctrl.txtBC.Text = BountyNeed.Money(bounty.rewardCurrency, bounty.taxReward);
        m_Ctrl.txtBZJ.Text = BountyNeed.Money(bounty.MarginCurrecy, bounty.MarginValue);
        Now.On(m_Ctrl.btnTJ.Clicked,
            () => BountyNeed.HandIn(Shown, bounty.needList,
                pet => ClientSendProtocolMsg.SendFinishMarketWtask(bounty.uniqueIndex, pet, ShownRid)));
        Now.Opens<UIFangQiWeiTuoScreen>(m_Ctrl.btnFQ, () => new UIFangQiWeiTuoScreenParameter(bounty));
        Now.On(m_Ctrl.btnBZJ.Clicked, () => ClientSendProtocolMsg.SendGetGiveUpMarketWtask(bounty.uniqueIndex, ShownRid));
        // Both buttons send the same request and differ only in the question that comes before it.
        foreach (var (button, question) in new[] { (m_Ctrl.btnCX, TextId.AskToCancelBounty), (m_Ctrl.btnSC, TextId.AskToFetchBounty) })
            Now.On(button.Clicked, () => TakeBack(question, bounty.rewardCurrency, bounty.realPrice,
                () => ClientSendProtocolMsg.SendRestoreMarketWtask(bounty.uniqueIndex, ShownRid)));
        Now.Own(Scheduler.Get(m_Ctrl, -1, 1, OnData).StartScheduler());
        // Fills in time and buttons right away, without waiting for the scheduler.
        OnData();
    }

    /// <summary>While the player thinks, somebody may take it on.</summary>
    private void TakeBack(TextId question, long currency, long price, Action yes)
    {
        // Row can be replaced while the question is open, so the old one is kept to compare with.
        // The same key with another status gives BountyIsTaken; a different key says nothing about
        // the bounty asked for and gives 0. Quests give 0 too, as their Bounty is null both times.
        var asked = Row;
        Ask(Text(question, BountyNeed.Money(currency, price)),
            () => Row.Key.Equals(asked.Key) && Row.Bounty?.status != asked.Bounty?.status ? TextId.BountyIsTaken : 0, yes);
    }

    private void OnData()
    {
        if (Row.Bounty is not { } bounty)
            return;
        var (status, isTaken) = (bounty.status, Row.IsTaken);
        // A bounty under way runs until overDate, and one of the player's own that is still listed
        // until selfDate. Anything else gets 0, which makes left negative and so counts as over.
        // At server time 1000 an overDate of 1600 leaves 600.
        var until = status == UnderWay ? bounty.overDate : status == Listed && !isTaken ? bounty.selfDate : 0;
        var left = until - Role.serverTime;
        var isOn = left > 0;
        // Clamped because left is negative once the time is up.
        var time = TimeUtil.getLeftTime(Math.Max(0, left), true);
        // The first arm that fits wins, so a taken bounty with time left is settled before status
        // is looked at. The last arm is left for taken bounties that ran out and for listed ones
        // that nobody took.
        m_Ctrl.txtYXS.Text = (isOn, isTaken, status) switch
        {
            (true, true, _) => $"<color=#fff000>{time}</color>",
            (true, false, UnderWay) => $"<color=#fff000>{Text(TextId.BountyTakenFor, "")}\n{time}</color>",
            (true, false, _) => $"<color=#ffffff>{Text(TextId.BountyAwaitsTaker)}\n{time}</color>",
            (false, false, UnderWay or GivenUp) => $"<color=#ff5757>{Text(TextId.BountyNotFulfilled)}</color>",
            _ => $"<color=#ff5757>{Text(TextId.BountyTimeIsUp)}</color>",
        };
        // Whoever took the bounty may hand in or give up while time is left, and has no button
        // afterwards. The publisher gets one node at most: listed gives btnCX, or btnSC once the
        // time is up; under way gives the note txtJXZ, then btnBZJ.
        ShowButtons(
            isOn && isTaken ? m_Ctrl.btnTJ.Node : null,
            isOn && isTaken ? m_Ctrl.btnFQ.Node : null,
            isTaken ? null : (isOn, status) switch
            {
                (true, Listed) => m_Ctrl.btnCX.Node,
                (true, _) => m_Ctrl.txtJXZ,
                (false, Listed) => m_Ctrl.btnSC.Node,
                (false, UnderWay or GivenUp) => m_Ctrl.btnBZJ.Node,
                _ => null,
            });
    }

    /// <summary>
    /// Sets all six nodes on each call, so nothing from an earlier state stays visible. Nulls among
    /// the arguments match no node and are ignored.
    /// </summary>
    private void ShowButtons(params Node?[] shown)
    {
        foreach (var button in new[]
        {
            m_Ctrl.btnTJ.Node, m_Ctrl.btnFQ.Node, m_Ctrl.btnBZJ.Node, m_Ctrl.btnCX.Node, m_Ctrl.btnSC.Node, m_Ctrl.txtJXZ,
        })
            button.SetActiveEx(shown.Contains(button));
    }
}

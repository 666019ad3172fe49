/*
 * Two windows about a single bounty, one for taking it and one for giving it up. Both get the
 * bounty as their parameter, list its needs through BountyNeedsScreen, send one request on the
 * button and close without waiting for the answer. Each also closes by itself once a date of the
 * bounty has passed, and the first one when the bounty has vanished from the board.
 */
namespace Client;

public record UIJieShouWeiTuoScreenParameter(WtaskMarketInfo marketInfo) : ScreenParameter;

public class UIJieShouWeiTuoCtrl : UICtrlBase
{
    public BountyNeedsCtrl needs;
    public Label txtBC, txtBZJ, txtSJ;
    public ButtonBase btnJS;
}

/// <summary>What somebody's bounty asks for and pays, before the player takes it.</summary>
public class UIJieShouWeiTuoScreen() : Screen<UIJieShouWeiTuoCtrl, UIJieShouWeiTuoScreenParameter>(UIConst.UIJieShouWeiTuo)
{
    protected override void Open()
    {
        // Without a bounty the window stays unfilled and its button does nothing.
        if (m_Param?.marketInfo is not { } bounty)
            return;
        Now.On(m_Ctrl.btnJS.Clicked, () => Accept(bounty));
        m_Ctrl.needs.Use<BountyNeedsScreen>().Show(bounty.needList);
        m_Ctrl.txtBC.Text = BountyNeed.Money(bounty.rewardCurrency, bounty.taxReward);
        m_Ctrl.txtBZJ.Text = BountyNeed.Money(bounty.MarginCurrecy, bounty.MarginValue);
        m_Ctrl.txtSJ.Text = StringUtil.SetTime(bounty.finishTime);
        // IsPast is false for a date of 0, so a bounty without such a date does not close the
        // window.
        CloseUnless(Now, () => IsFine(bounty.selfDate.IsPast ? TextId.BountyOfferIsOver : 0));
        // The board behind it looks again and again, and where all of it fits on a page, it says who came first.
        Now.Answer<NewRoleWTask_GetWtaskMarketInfo.response>(board =>
        {
            // A bounty's absence proves something only if the answer holds the whole board. With 8
            // rows out of 20 it may be on another page; with 8 out of 8 it is gone. A null list
            // counts as empty.
            var open = board.wtaskMarketInfo.OrEmpty();
            if (open.Count == board.allIndex && !open.Exists(one => one.uniqueIndex == bounty.uniqueIndex))
                Leave(TextId.BountyGone);
        });
    }

    private void Leave(TextId why)
    {
        Tip(why);
        CloseSelf();
    }

    private void Accept(WtaskMarketInfo bounty)
    {
        // The taker must be able to pay the deposit. If not, nothing is sent and the window stays
        // open.
        if (!Affords(ShownRid, ((ECurrecyType)bounty.MarginCurrecy, bounty.MarginValue)))
            return;
        ClientSendProtocolMsg.SendGetWtaskMarketInfo(bounty.uniqueIndex, ShownRid);
        CloseSelf();
    }
}

public record UIFangQiWeiTuoScreenParameter(WtaskMarketInfo marketInfo) : ScreenParameter;
public class UIFangQiWeiTuoCtrl : UICtrlBase
{
    public BountyNeedsCtrl needs;
    public Label txtBZJ;
    public ButtonBase btnFQ;
}

/// <summary>What giving up a bounty costs.</summary>
public class UIFangQiWeiTuoScreen() : Screen<UIFangQiWeiTuoCtrl, UIFangQiWeiTuoScreenParameter>(UIConst.UIFangQiWeiTuo)
{
    protected override void Open()
    {
        if (m_Param?.marketInfo is not { } bounty)
            return;
        Now.On(m_Ctrl.btnFQ.Clicked, () =>
        {
            ClientSendProtocolMsg.SendGiveUpMarketWtask(bounty.uniqueIndex, ShownRid);
            CloseSelf();
        });
        m_Ctrl.needs.Use<BountyNeedsScreen>().Show(bounty.needList);
        m_Ctrl.txtBZJ.Text = BountyNeed.Money(bounty.MarginCurrecy, bounty.MarginValue);
        // The server has just said that it took too long.
        CloseUnless(Now, () => !bounty.overDate.IsPast);
    }
}

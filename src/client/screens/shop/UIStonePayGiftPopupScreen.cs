/*
 * Shows the extra gift for holding the month card and the season card together, and lets it be
 * claimed. Ask draws the gifts, queries the server and plans another query for when the first card
 * ends. The status in the answer decides what ShowState makes visible.
 */
namespace Client;

public record UIStonePayGiftPopupScreenParameter(Role role) : RoleParameter(role);
public class UIStonePayGiftPopupCtrl : UICtrlBase
{
    public ButtonBase btnReceive, btnReceive1;
    public ReuseLayout reuseLayout;
    public Node tips;
}

/// <summary>What those get besides who hold both cards.</summary>
public class UIStonePayGiftPopupScreen() : Screen<UIStonePayGiftPopupCtrl, UIStonePayGiftPopupScreenParameter>(UIConst.UIStonePayGiftPopup)
{
    private const int Query = 1, Claim = 2;

    /// <summary>
    /// What HasBoth said at the last query, so role updates that don't change it cause no new one.
    /// </summary>
    private bool _hasBoth;

    protected override void Open()
    {
        // Status 0 hides both buttons and the tips until the server has answered.
        ShowState(0);
        Now.Answer<NewRole_MonthJiCardExtraGift.response>(answer => ShowState(answer.status));
        Now.On(m_Ctrl.btnReceive.Clicked, () => ClientSendProtocolMsg.SendMonthJiCardExtraGift(Claim, ShownRid));
        Now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid == ShownRid && _hasBoth != HasBoth)
                Ask();
        });
        Ask();
    }

    /// <summary>
    /// The card that ends first decides: with ends at 100 and 200 this is 100, and at 150 HasBoth
    /// is false.
    /// </summary>
    private long End => Math.Min(Shown.roleAttr.monthCardTime, Shown.roleAttr.jiCardTime);
    private bool HasBoth => End > Role.serverTime;

    /// <summary>Cards are bought and run out while this is open.</summary>
    private void Ask()
    {
        _hasBoth = HasBoth;
        GiftCells.Show(m_Ctrl.reuseLayout, Common.m_Configs.GetConfig().yearMonthCardExtra,
            cell => cell.imgLock.SetActiveEx(!_hasBoth));
        ClientSendProtocolMsg.SendMonthJiCardExtraGift(Query, ShownRid);
        Now.At(End, () => Now.Asks(Ask));
    }

    private void ShowState(long status)
    {
        m_Ctrl.btnReceive.SetActiveEx(status == 1);
        m_Ctrl.btnReceive1.SetActiveEx(status == 2);
        m_Ctrl.tips.SetActiveEx(status == 3);
    }
}

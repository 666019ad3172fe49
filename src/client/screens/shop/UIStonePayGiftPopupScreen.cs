namespace Client;

public class UIStonePayGiftPopupScreenParameter(Role role) : RoleParameter(role);
public class UIStonePayGiftPopupCtrl : UICtrlBase
{
    public ButtonBase btnReceive, btnReceive1, btnClose;
    public ReuseLayout reuseLayout;
    public Node tips;
    public UIImgHuanPi huanPi;
}

/// <summary>What those get besides who hold both cards.</summary>
public class UIStonePayGiftPopupScreen(ScreenParameter? p)
    : Screen<UIStonePayGiftPopupCtrl, UIStonePayGiftPopupScreenParameter>(UIConst.UIStonePayGiftPopup, p)
{
    private const int Query = 1, Claim = 2;

    protected override void Open()
    {
        var of = Shown.roleAttr;
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        ShowState(0);
        GiftCells.Show(m_Ctrl.reuseLayout, Common.m_Configs!.GetConfig().yearMonthCardExtra, cell =>
        {
            var now = TimeUtil.Instance.UnifiedStandardTimeSeconds;
            cell.imgLock.SetActiveEx(now >= of.monthCardTime || now >= of.jiCardTime);
        });
        Now.Answer<NewRole_MonthJiCardExtraGift.response>(answer => ShowState(answer.status));
        Now.On(m_Ctrl.btnReceive.Clicked, () => ClientSendProtocolMsg.SendMonthJiCardExtraGift(Claim, of.rid));
        ClientSendProtocolMsg.SendMonthJiCardExtraGift(Query, of.rid);
    }

    private void ShowState(long status)
    {
        m_Ctrl.btnReceive.SetActiveEx(status == 1);
        m_Ctrl.btnReceive1.SetActiveEx(status == 2);
        m_Ctrl.tips.SetActiveEx(status == 3);
    }
}

namespace Client;

public record UINeedConfirmMsgBoxScreenParameter(long Id, long needNum, string str, Action<bool>? action, long rid, long ZhuaBuID)
    : RoleParameter(rid);

public class UINeedConfirmMsgBoxCtrl : UICtrlBase
{
    public Label txtInfo, txtNum;
    public UICommonItemCtrl itemCtrl;
    public ButtonBase btnOk, btnBuy, btnClose;
    public UIImgHuanPi huanPi;
}

/// <summary>What is needed, how many of it the role owns, and the offer to buy. The opener decides when the box closes.</summary>
public class UINeedConfirmMsgBoxScreen(ScreenParameter? p)
    : Screen<UINeedConfirmMsgBoxCtrl, UINeedConfirmMsgBoxScreenParameter>(UIConst.UINeedConfirmMsgBox, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        if (m_Param is not { } need)
            return;
        Now.On(m_Ctrl.btnOk.Clicked, () => need.action?.Invoke(true));
        Now.On(m_Ctrl.btnBuy.Clicked, () => need.action?.Invoke(false));
        Now.On(EventManager.OnItemInfo, rid =>
        {
            if (rid == ShownRid)
                ShowCount(need);
        });
        m_Ctrl.txtInfo.Text = need.str;
        m_Ctrl.btnBuy.SetActiveEx(need.Id == need.ZhuaBuID);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(need.Id, (int)need.needNum, -1);
        ShowCount(need);
    }

    private void ShowCount(UINeedConfirmMsgBoxScreenParameter need)
    {
        var owned = Singleton<ItemLogic>.Instance.GetItemCount(need.Id, ShownRid);
        m_Ctrl.txtNum.Text = $"<color={(owned < need.needNum ? "#ff0000" : "#36ff00")}>{owned}</color>/{need.needNum}";
    }
}

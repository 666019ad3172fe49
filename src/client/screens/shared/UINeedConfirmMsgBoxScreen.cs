/*
 * Compares what the role owns of an item with what is needed, and passes the player's answer to
 * the opener. The count is written on opening and again on item events while the box is shown.
 */
namespace Client;

public record UINeedConfirmMsgBoxScreenParameter(long Id, long needNum, string str, Action<bool>? action, long rid, long ZhuaBuID)
    : RoleParameter(rid);

public class UINeedConfirmMsgBoxCtrl : UICtrlBase
{
    public Label txtInfo, txtNum;
    public UICommonItemCtrl itemCtrl;
    public ButtonBase btnOk, btnBuy;
}

/// <summary>What is needed, how many of it the role owns, and the offer to buy. The opener decides when the box closes.</summary>
public class UINeedConfirmMsgBoxScreen() : Screen<UINeedConfirmMsgBoxCtrl, UINeedConfirmMsgBoxScreenParameter>(UIConst.UINeedConfirmMsgBox)
{
    protected override void Open()
    {
        if (m_Param is not { } need)
            return;
        // The action gets true for OK and false for buying.
        Now.On(m_Ctrl.btnOk.Clicked, () => need.action?.Invoke(true));
        Now.On(m_Ctrl.btnBuy.Clicked, () => need.action?.Invoke(false));
        Now.OnShown(EventManager.OnItemInfo, () => ShowCount(need));
        m_Ctrl.txtInfo.Text = need.str;
        m_Ctrl.btnBuy.SetActiveEx(need.Id == need.ZhuaBuID);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(need.Id, (int)need.needNum, -1);
        ShowCount(need);
    }

    private void ShowCount(UINeedConfirmMsgBoxScreenParameter need)
    {
        var owned = Singleton<ItemLogic>.Instance.GetItemCount(need.Id, ShownRid);
        // Owning exactly enough is green: 3 of 5 shows a red 3, 5 of 5 a green 5.
        m_Ctrl.txtNum.Text = $"<color={(owned < need.needNum ? "#ff0000" : "#36ff00")}>{owned}</color>/{need.needNum}";
    }
}

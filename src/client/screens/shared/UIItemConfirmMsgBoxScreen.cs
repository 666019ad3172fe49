/*
 * Shows an item with its count and turns each of three buttons into a Yes or No for the opener's
 * callback. All of them end in Answer, which reports first and closes afterwards.
 */
namespace Client;

public record UIItemConfirmMsgBoxParam(long itemId, int num, Action<EResult>? result, TextId str1, TextId str2) : ScreenParameter
{
    public Func<bool>? IsPossible;
}

public class UIItemConfirmMsgBoxCtrl : UICtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Label txtName, btnName1, btnName2;
    public ButtonBase leftBtn, rightBtn, closeBtn;
}

/// <summary>An item and two answers whose names the opener chooses.</summary>
public class UIItemConfirmMsgBoxScreen() : Screen<UIItemConfirmMsgBoxCtrl, UIItemConfirmMsgBoxParam>(UIConst.UIItemConfirmMsgBox)
{
    protected override void Open()
    {
        // Wired before the check for a parameter, so a box opened without one can still be closed.
        Now.On(m_Ctrl.leftBtn.Clicked, () => Answer(EResult.Yes));
        Now.On(m_Ctrl.rightBtn.Clicked, () => Answer(EResult.No));
        // Closing counts as No, so the opener can't tell it from the right button.
        Now.On(m_Ctrl.closeBtn.Clicked, () => Answer(EResult.No));
        if (m_Param == null)
            return;
        CloseWithOpener(Now);
        CloseUnless(Now, m_Param.IsPossible);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(m_Param.itemId, m_Param.num, -1);
        UITool.ShowItemName(m_Ctrl.txtName, Common.m_Configs.GetItemByID(m_Param.itemId));
        m_Ctrl.btnName1.Text = Text(m_Param.str1);
        m_Ctrl.btnName2.Text = Text(m_Param.str2);
    }

    private void Answer(EResult answer)
    {
        m_Param?.result?.Invoke(answer);
        CloseSelf();
    }
}

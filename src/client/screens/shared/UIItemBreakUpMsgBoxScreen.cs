/*
 * Shows an item stack, keeps the number to split off between 1 and the stack's size, and on the
 * left button sends it with the stack's index before closing.
 */
namespace Client;

public record UIItemBreakUpMsgBoxScreenParam(long itemId, long itemIndex, int num) : ScreenParameter;

public class UIItemBreakUpMsgBoxCtrl : UICtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public ButtonBase btnLeft, btnRight;
    public ValueAddSub addSub;
}

/// <summary>Splits some pieces off an item stack.</summary>
public class UIItemBreakUpMsgBoxScreen() : Screen<UIItemBreakUpMsgBoxCtrl, UIItemBreakUpMsgBoxScreenParam>(UIConst.UIItemBreakUpMsgBox)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnRight.Clicked, CloseSelf);
        if (m_Param is not { } stack)
            return;
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(stack.itemId, stack.num, -1);
        // The limits hold for every change reported: with a stack of 5, 0 becomes 1 and 9 becomes
        // 5.
        Now.On(m_Ctrl.addSub.onValueChange, value => m_Ctrl.addSub.Num = Math.Min(Math.Max(value, 1), stack.num));
        (m_Ctrl.addSub.minNum, m_Ctrl.addSub.max) = (1, stack.num);
        m_Ctrl.addSub.Num = 1;
        Now.On(m_Ctrl.btnLeft.Clicked, () =>
        {
            ClientSendProtocolMsg.SendItemBreak(stack.itemIndex, m_Ctrl.addSub.Num, ShownRid);
            CloseSelf();
        });
    }
}

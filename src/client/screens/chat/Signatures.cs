namespace Client;

// What others open of the windows that are still to be built.
public partial class ChatPanelCtrl : UICtrlBase;
public partial class ChatPanelScreen(ScreenParameter? p) : Screen<ChatPanelCtrl>(UIConst.UIChatPanel, p)
{
    protected override void Open() { }
    public void SetBoolMessage(bool b) { }
}

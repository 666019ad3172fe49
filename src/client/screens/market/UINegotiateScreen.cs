/*
 * Asks the server for a conversation with the role in its parameter, then sends one prepared line
 * into it. The button click only makes the request; the message goes out once the answer brings
 * the stranger's uid, after which this window closes and the mail window opens for that uid.
 */
namespace Client;

public record UINegotiateScreenParameter(long rid, string lineSet) : ScreenParameter;

public class UINegotiateCtrl : UICtrlBase
{
    public ButtonBase btn;
    public List<ToggleBase> toggles = [];
    public List<Label> texts = [];
}

/// <summary>Writes a seller one of a few ready lines, with a link to the good.</summary>
public class UINegotiateScreen() : Screen<UINegotiateCtrl, UINegotiateScreenParameter>(UIConst.UINegotiate)
{
    /// <summary>
    /// Text of the toggle that was last switched on. A toggle going off leaves it alone, so it does
    /// not matter which of two toggles reports its change first.
    /// </summary>
    private string duihua = "";
    private bool _hasAsked;

    protected override void Open()
    {
        _hasAsked = false;
        Now.Answer<StrangerEmail_CreateStangerChat.response>(OnCreateStangerChat);
        for (var i = 0; i < m_Ctrl.toggles.Count; i++)
        {
            // Toggles and texts pair by index, so texts needs at least as many entries as toggles.
            var line = m_Ctrl.texts[i];
            Now.On(m_Ctrl.toggles[i].Changed, on => duihua = on ? line.Text : duihua);
        }

        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            _hasAsked = true;
            ClientSendProtocolMsg.SendCreateStangerChat(m_Param?.rid ?? 0, ShownRid);
        });
        if (m_Ctrl.toggles is [var first, ..])
            first.NewIsOn = true;
    }

    /// <summary>Other windows begin conversations too: only the one asked for here gets the line.</summary>
    private void OnCreateStangerChat(StrangerEmail_CreateStangerChat.response answer)
    {
        if (!_hasAsked)
            return;
        ClientSendProtocolMsg.SendStrangerEmailMsg(answer.strangerUid, $"{m_Param?.lineSet}\n{duihua}", ShownRid);
        CloseSelf();
        GameUIManager.Instance.OpenUI<UINewMailScreen>(new UINewMailScreenParameter(2, answer.strangerUid), isAsycLoad: true);
    }
}

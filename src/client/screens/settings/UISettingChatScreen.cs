/*
 * Lets the player choose which channels are heard and the colour the role talks in. The channel
 * toggles are kept on this device and announced by a message, while the colour belongs to the role
 * and is changed through the server. Choose moves curColorIndex and sends it, and the answer leads
 * to ShowColor, which sets index and label from the role's record.
 */
namespace Client;

public class UISettingChatCtrl : UISubCtrlBase
{
    public ToggleEx togSystem, togTeam, togFamly, togWorld, togPrivate, togLocal;
    public Label txtColor;
    public ButtonBase btnLeft, btnRight;
}

/// <summary>Which channels are heard, and in which colour the role talks.</summary>
public class UISettingChatScreen : SettingPage<UISettingChatCtrl>
{
    private readonly List<string> chatcolors = Common.m_Configs.GetConfig().chatColors;
    private int curColorIndex;

    protected override void Open()
    {
        Hears(m_Ctrl.togSystem, LocalName.SystemChannel);
        Hears(m_Ctrl.togTeam, LocalName.TeamChannel);
        Hears(m_Ctrl.togFamly, LocalName.GuildChannel);
        Hears(m_Ctrl.togWorld, LocalName.WorldChannel);
        Hears(m_Ctrl.togPrivate, LocalName.PrivateChannel);
        Hears(m_Ctrl.togLocal, LocalName.MapChannel);
        ShowColor();
        Now.On(m_Ctrl.btnLeft.Clicked, () => Choose(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Choose(1));
        Now.Follow<NewRole_ChangeTalkColor.response>(ShowColor);
    }

    private void Hears(ToggleEx toggle, string channel) =>
        Switch(toggle, channel, _ => EventManager.OnHeardChannels.BroadcastMessage());

    private void ShowColor()
    {
        var talkColor = Shown.roleAttr.talkColor;
        // The server counts colours from 1 and the list from 0: talkColor 3 is index 2. With 0, no
        // colour chosen, the index is 0 and the label white.
        curColorIndex = (int)Math.Max(0, talkColor - 1);
        m_Ctrl.txtColor.Color = talkColor >= 1 && talkColor <= chatcolors.Count
            ? ColorConst.Get(chatcolors[curColorIndex]) : ColorConst.white;
    }

    /// <summary>The label keeps its colour until the server has agreed.</summary>
    private void Choose(int step)
    {
        // Without colours the remainder below would divide by zero.
        if (chatcolors.Count == 0)
            return;
        var count = chatcolors.Count;
        // Wraps both ways. The count is added because a remainder can be negative in C#: with 5
        // colours, -1 from index 0 gives -1, then 4.
        curColorIndex = ((curColorIndex + step) % count + count) % count;
        ClientSendProtocolMsg.SendChangeTalkColor(curColorIndex + 1, ShownRid);
    }
}

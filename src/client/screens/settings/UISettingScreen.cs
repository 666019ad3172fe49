namespace Client;

public enum ESettingMode { None, Other, Sound, Chat, Graphics }

public record UISettingScreenParam(ESettingMode selectMode) : ScreenParameter;

public class UISettingCtrl : UICtrlBase
{
    public Label txtTitle;
    public Toggle togSound, togGraphics, togChat, togOther;
    public UISettingSoundCtrl soundCtrl;
    public UISettingOtherCtrl otherCtrl;
    public UISettingGraphicsCtrl graphicsCtrl;
    public UISettingChatCtrl chatCtrl;
    public UISettingRoleInfoCtrl roleInfoCtrl;
}

/// <summary>The settings of this device, and what the role wants from others.</summary>
public class UISettingScreen() : Screen<UISettingCtrl, UISettingScreenParam>(UIConst.UISetting, "uispr_uisetting")
{
    protected override void Open()
    {
        var pages = new Pages(this, Now);
        pages.Add<UISettingSoundScreen>(m_Ctrl.togSound, m_Ctrl.soundCtrl);
        pages.Add<UISettingChatScreen>(m_Ctrl.togChat, m_Ctrl.chatCtrl);
        pages.Add<UISettingOtherScreen>(m_Ctrl.togOther, m_Ctrl.otherCtrl);
        pages.Add<UISettingGraphicsScreen>(m_Ctrl.togGraphics, m_Ctrl.graphicsCtrl);
        CreateSubScreen<UISettingRoleInfoScreen>(m_Ctrl.roleInfoCtrl, null);
        if (m_Param is not { selectMode: var mode })
            return;
        foreach (var (tab, its) in new[]
        {
            (m_Ctrl.togOther, ESettingMode.Other), (m_Ctrl.togChat, ESettingMode.Chat), (m_Ctrl.togGraphics, ESettingMode.Graphics),
            (m_Ctrl.togSound, ESettingMode.Sound),
        })
            tab.Set(its == mode, always: its == mode);
    }
}

/// <summary>A page of switches that are shown as they are before anybody listens, so that showing them changes nothing.</summary>
public abstract class SettingPage<C> : Page<C>
    where C : UISubCtrlBase
{
    protected void Switch(ToggleEx toggle, bool isOn, Action<bool> changed)
    {
        toggle.IsOn = isOn;
        Now.On(toggle.onValueChanged, changed);
    }

    /// <summary>A switch for a setting of this device, which is on at 1.</summary>
    protected void Switch(ToggleEx toggle, string name, Action<bool>? changed = null) =>
        Switch(toggle, LocalStore.GetIntValue(name) == 1, on =>
    {
        LocalStore.SetIntValue(name, on ? 1 : 0);
        changed?.Invoke(on);
    });
}

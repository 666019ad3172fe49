/*
 * Fills the extra switches and buttons that some editions have on their settings page. When the
 * component starts, it shows the stored or server-held state and hooks up its controls in _heard,
 * which is ended when the component is destroyed. Switch serves toggles kept on this device, while
 * the hiding toggle follows hideMode in the role's record. A derived edition calls the base start
 * and then adds its own controls through On and Switch.
 */
namespace Client;

/// <summary>What some editions add to the settings: the quiet chat, a map without strangers, and staying without a player.</summary>
public abstract class SettingEdition : Component
{
    private readonly Scope _heard = new();

    public ToggleEx togRZ, togPB;
    public ButtonBase btnLX;

    protected override void OnStarted()
    {
        Switch(togRZ, LocalName.CloseRZ, on => EventManager.onCloseRz.BroadcastMessage(on ? 1 : 0));
        ShowHiding();
        // A press only sends the request. The toggle is set from the role's record again when the
        // answer comes.
        _heard.On(togPB.onValueChanged, _ => ClientSendProtocolMsg.SendRealHideMode(_heard.ShownRid));
        _heard.Answer<NewRole_RealHideMode.response>(_ => ShowHiding());
        _heard.Answer<Role_RoleLogin.response>(_ => ShowHiding());         // what was pressed without a line hasn't been heard
        _heard.On(btnLX.Clicked, () => UISettingRoleInfoScreen.AskToStayIdle(_heard.ShownRid));
    }

    protected override void OnDestroyed() => _heard.End();

    protected void On(ButtonBase button, Action clicked) => _heard.On(button.Clicked, clicked);

    protected void Switch(ToggleEx toggle, string name, Action<bool> changed)
    {
        // Set before the handler is hooked up, so showing the stored state neither writes it back
        // nor calls changed. Only a stored 1 means on.
        toggle.IsOn = LocalStore.GetIntValue(name) == 1;
        _heard.On(toggle.onValueChanged, on =>
        {
            // Stored before the callback, so whoever is told there already reads the new value.
            LocalStore.SetIntValue(name, on ? 1 : 0);
            changed(on);
        });
    }

    private void ShowHiding() => togPB.Show(this.ShownRole().roleAttr.hideMode == 1);
}

public class UISetting_dlm : SettingEdition { public UIImgHuanPi_dlm huanPi_Dlm; }

public class UISetting_qe : SettingEdition
{
    public UIImgHuanPi_qe huanPi_Qe;
    public ButtonBase btnOut;
    public ToggleEx togZD;

    protected override void OnStarted()
    {
        base.OnStarted();
        On(btnOut, () => Ask(Text(TextId.AskToLogRoleOut),
            () => StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false)), EBoxStyle.Yes));
        // The stored flag says that wings are shown, while hideWing asks the opposite, hence the
        // negation.
        Switch(togZD, LocalName.BattleWingFlg, shown => BattleFigures.Each(figure => figure.hideWing(!shown)));
    }
}

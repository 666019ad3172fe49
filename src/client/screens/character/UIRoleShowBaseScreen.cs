/*
 * Shows a role's values and lets its free points be given out, either on one page or in three
 * panels side by side. On the single page the steppers feed PointEdit through Give, nothing is
 * sent until the player confirms, and role news either refreshes the labels or restarts the edit.
 * The three-panel screen only opens its panels and passes the role to each; they talk to one
 * another by events. Its SetRole needs the panels that Open creates.
 */
namespace Client;

public class UIRoleShowBaseCtrl : UISubCtrlBase
{
    public UIRoleBaseInfoCtrl roleBaseInfoCtrl;
    public ButtonBase btnReset, btnResetAttr, btnOk, btnCancel, tips;
    public ValueAddSub valueVitality, valueStrength, valueStamina, valueSpeed;
    public Label txtVitality, txtStrength, txtStamina, txtSpeed, txtRemaining;
    public Label txtDrunkResist, txtPoisonResist, txtStoneResist, txtSleepResist, txtChaosResist, txtParalysisResist;
    public List<UIRoleShowAttrPlanCtrl> planCtrls = [];
}

/// <summary>A role's values on one page, and the points it can still give to them.</summary>
public class UIRoleShowBaseScreen : Page<UIRoleShowBaseCtrl>, IOfRole
{
    private readonly PointEdit _points = new();

    /// <summary>As long as the same role is shown.</summary>
    private Scope Chosen => field ??= new(() => ShownRid);

    /// <summary>
    /// The order is the attribute number that Give and _points use: 0 vitality, 1 strength, 2
    /// stamina, 3 speed.
    /// </summary>
    private ValueAddSub[] Steppers => [m_Ctrl.valueVitality, m_Ctrl.valueStrength, m_Ctrl.valueStamina, m_Ctrl.valueSpeed];

    protected override void Open()
    {
        Now.Own(Chosen.End);
        foreach (var (attribute, stepper) in Steppers.Index())
            Now.On(stepper.onValueChange, wanted => Give(attribute, wanted));

        Now.Opens<UIResetElementScreen>(m_Ctrl.btnReset, () => new UIResetElementScreenParameter(Shown));
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.tips, () => new UIRefineryManualTipsScreenParameter(TextId.RoleValuesHelp));
        // The message wants stamina before strength, hence index 2 ahead of 1. Nothing is reset
        // here: when role news comes, Follows decides whether the edit goes on.
        Now.On(m_Ctrl.btnOk.Clicked,
            () => ClientSendProtocolMsg.SendRoleAddBasePoint(_points[0], _points[2], _points[1], _points[3], ShownRid));
        Now.On(m_Ctrl.btnCancel.Clicked, InitAttr);
        Now.On(m_Ctrl.btnResetAttr.Clicked, () => RolePanels.AskToResetPoints(Shown, shop => Now.Open<UIStoreScreen>(shop)));
        Now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid != ShownRid)
                return;
            if (_points.Follows(Shown.roleAttr))
                ShowValues();
            else
                InitAttr();
        });
        Now.Answer<Role_RolePointSave.response>(answer => { if (UIRoleShowAttrPlanScreen.IsApplied(answer.action)) InitAttr(); });
        Now.Answer<Role_GetRolePointSave.response>(answer =>
            UIRoleShowAttrPlanScreen.Show(m_Ctrl.planCtrls, answer.statusList, UIRoleAttributeOrPointPlanType.Point, Shown,
                () => _points.IsPending));
    }

    public void SetRole(Role shown)
    {
        // The old scope ends before Shown changes, since its key comes from ShownRid. InitAttr
        // empties the edit before Keep is given Give, and the places are blanked before the
        // request, so the answer fills an empty row.
        Chosen.End();
        Shown = shown;
        m_Ctrl.roleBaseInfoCtrl.Use<UIRoleBaseInfoScreen>().SetRole(Shown);
        InitAttr();
        _points.Keep(Chosen, () => parentScreen is { isClosing: false }, Give);
        UIRoleShowAttrPlanScreen.Forget(m_Ctrl.planCtrls);
        ClientSendProtocolMsg.SendGetRolePointSave(ShownRid);
    }

    private void Give(int attribute, int wanted)
    {
        Steppers[attribute].Num = _points.Give(attribute, wanted);
        UpdateButton();
    }

    private void InitAttr()
    {
        _points.Begin(Shown.roleAttr);
        // Here a stepper counts only the points being added, from 0; the role's own values stand
        // in separate labels. With vitality 20 and 3 points placed, the label still reads 20 and
        // the stepper 3.
        foreach (var stepper in Steppers)
            (stepper.Num, stepper.minNum) = (0, 0);
        ShowValues();
    }

    private void ShowValues()
    {
        var attr = Shown.roleAttr;
        m_Ctrl.txtVitality.Text = $"{attr.vitality}";
        m_Ctrl.txtStrength.Text = $"{attr.strength}";
        m_Ctrl.txtStamina.Text = $"{attr.stamina}";
        m_Ctrl.txtSpeed.Text = $"{attr.speed}";
        // The vitality passed along is the confirmed one, so pending points don't raise the
        // resistances shown here.
        foreach (var (label, value) in new[]
        {
            (m_Ctrl.txtChaosResist, attr.chaosResist), (m_Ctrl.txtDrunkResist, attr.drunkResist),
            (m_Ctrl.txtPoisonResist, attr.poisonResist),
            (m_Ctrl.txtSleepResist, attr.sleepResist), (m_Ctrl.txtStoneResist, attr.stoneResist),
            (m_Ctrl.txtParalysisResist, attr.paralysisResist),
        })
            label.Text = Resistances.WithBonus(value, attr.vitality);
        UpdateButton();
    }

    private void UpdateButton()
    {
        // Confirm and cancel show exactly when reset doesn't, so a reset can't be asked for in the
        // middle of an edit.
        m_Ctrl.btnOk.SetActiveEx(_points.IsPending);
        m_Ctrl.btnCancel.SetActiveEx(_points.IsPending);
        m_Ctrl.btnResetAttr.SetActiveEx(!_points.IsPending);
        _points.Light(Steppers);
        m_Ctrl.txtRemaining.Text = $"{_points.Free}";
    }
}

public class UIRoleShowNewBaseCtrl : UISubCtrlBase
{
    public UIRoleNewBaseInfoCtrl roleBaseInfoCtrl;
    public UIRoleNewBaseShuXingCtrl shuXingCtrl;
    public UIRoleNewBaseQLDCtrl baseQLDCtrl;
}

/// <summary>The same in three panels.</summary>
public class UIRoleShowNewBaseScreen : Page<UIRoleShowNewBaseCtrl>, IOfRole
{
    private UIRoleNewBaseInfoScreen _info;
    private UIRoleNewBaseShuXingScreen _values;
    private UIRoleNewBaseQLDScreen _points;

    protected override void Open()
    {
        _info = m_Ctrl.roleBaseInfoCtrl.Use<UIRoleNewBaseInfoScreen>();
        _values = m_Ctrl.shuXingCtrl.Use<UIRoleNewBaseShuXingScreen>();
        _points = m_Ctrl.baseQLDCtrl.Use<UIRoleNewBaseQLDScreen>();
    }

    public void SetRole(Role role)
    {
        // The points panel comes last, because its SetRole broadcasts OnJD and the other two
        // answer by drawing the role they hold. By then both hold the new one, and the Cleared
        // message makes them draw again without the former role's pending points.
        _info.SetRole(role);
        _values.SetRole(role);
        _points.SetRole(role);
    }
}

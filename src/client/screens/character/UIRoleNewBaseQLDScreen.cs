/*
 * Lets the player spread a role's free points over four steppers and sends them only when he
 * confirms. PointEdit holds the unconfirmed points; a stepper's change goes through Give, which
 * writes the granted number back, tells the neighbouring panels by OnJD and refreshes the buttons.
 * InitBase drops the edit and starts again from the role's values. SetRole must run before the
 * handlers are of use, since they read Shown.
 */
using static Rules.RolePoints;

namespace Client;

public class UIRoleNewBaseQLDCtrl : UISubCtrlBase
{
    public Label txtRemaining, txtExp;
    public ValueNewAddSub valueVitality, valueStrength, valueStamina, valueSpeed;
    public ButtonBase btnOk, btnCancel, btnResetAttr, btnTJ;
    public Slider sliderExp;
    public Image imgQLD;
    public List<UIRoleShowAttrPlanCtrl> planCtrls = [];
}

/// <summary>Gives a role's free points to its base attributes. The panels beside it show what they would do.</summary>
public class UIRoleNewBaseQLDScreen : Page<UIRoleNewBaseQLDCtrl>
{
    private readonly PointEdit _points = new();

    /// <summary>As long as the same role is shown.</summary>
    private Scope Chosen => field ??= new(() => ShownRid);

    /// <summary>
    /// The position here is the attribute number for PointEdit, for the values zipped in InitBase
    /// and for the shares from Advise, so all of them must keep the order vitality, strength,
    /// stamina, speed.
    /// </summary>
    private ValueNewAddSub[] Steppers => [m_Ctrl.valueVitality, m_Ctrl.valueStrength, m_Ctrl.valueStamina, m_Ctrl.valueSpeed];

    protected override void Open()
    {
        Now.Own(Chosen.End);
        foreach (var (attribute, stepper) in Steppers.Index())
            Now.On(stepper.onValueChange, wanted => Give(attribute, wanted));
        Now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid != ShownRid)
                return;
            // News of the role can also come while points are being moved. If Follows accepts the
            // new values, the edit stays and only experience and buttons are refreshed; otherwise
            // it starts over.
            if (_points.Follows(Shown.roleAttr))
                ShowLevel();
            else
                InitBase();
        });
        Now.Answer<Role_RolePointSave.response>(answer => { if (UIRoleShowAttrPlanScreen.IsApplied(answer.action)) InitBase(); });
        Now.Answer<Role_GetRolePointSave.response>(answer =>
            UIRoleShowAttrPlanScreen.Show(m_Ctrl.planCtrls, answer.statusList, UIRoleAttributeOrPointPlanType.Point, Shown,
                () => _points.IsPending));
        Now.On(m_Ctrl.btnResetAttr.Clicked, () => RolePanels.AskToResetPoints(Shown, shop => Now.Open<UIStoreScreen>(shop)));
        // The message takes stamina before strength, unlike the steppers.
        Now.On(m_Ctrl.btnOk.Clicked,
            () => ClientSendProtocolMsg.SendRoleAddBasePoint(
                _points[Vitality], _points[Stamina], _points[Strength], _points[Speed], ShownRid));
        Now.On(m_Ctrl.btnCancel.Clicked, InitBase);
        Now.On(m_Ctrl.btnTJ.Clicked, OnTuiJian);
    }

    public void SetRole(Role shown)
    {
        // Ended while Shown still names the former role, as the scope's key is read from ShownRid.
        // InitBase then zeroes the steppers before Keep receives Give, which writes to them.
        Chosen.End();
        Shown = shown;
        InitBase();
        _points.Keep(Chosen, () => parentScreen is { isClosing: false }, Give);
        UIRoleShowAttrPlanScreen.Forget(m_Ctrl.planCtrls);
        ClientSendProtocolMsg.SendGetRolePointSave(ShownRid);
    }

    /// <summary>Begins anew with all points free.</summary>
    private void InitBase()
    {
        var attr = Shown.roleAttr;
        _points.Begin(attr);
        EventManager.OnJD.BroadcastMessage(0, PendingPoints.Cleared);
        foreach (var (stepper, value) in Steppers.Zip([attr.vitality, attr.strength, attr.stamina, attr.speed]))
        {
            stepper.AddNum = 0;
            stepper.Num = (int)value;
            stepper.minNum = 0;
        }
        ShowLevel();
    }

    private void ShowLevel()
    {
        RolePanels.ShowExp(Shown.roleAttr, m_Ctrl.sliderExp, m_Ctrl.txtExp);
        UpdateButton();
    }

    private void Give(int attribute, int wanted)
    {
        var given = _points.Give(attribute, wanted);
        Steppers[attribute].AddNum = given;
        // Types count from 1: strength has position 1 and is sent as type 2.
        EventManager.OnJD.BroadcastMessage(given, attribute + 1);
        UpdateButton();
    }

    private void OnTuiJian()
    {
        foreach (var (attribute, points) in Advise(_points.Free, Shown.roleAttr.speed).Index())
            Steppers[attribute].AddNum = points;
    }

    private void UpdateButton()
    {
        // hasPoints looks at the role's confirmed total and not at what is left in the edit, so
        // the plus and minus buttons stay while points are pending. With 5 potential points and 3
        // of them placed, confirm and cancel show, while reset and advice hide.
        var (hasPoints, isPending) = (Shown.roleAttr.potentialPoint > 0, _points.IsPending);
        m_Ctrl.btnOk.SetActiveEx(isPending);
        m_Ctrl.btnCancel.SetActiveEx(isPending);
        m_Ctrl.btnResetAttr.SetActiveEx(!isPending);
        m_Ctrl.btnTJ.SetActiveEx(hasPoints && !isPending);
        m_Ctrl.imgQLD.SetActiveEx(hasPoints);
        foreach (var stepper in Steppers)
        {
            stepper.btnAdd.SetActiveEx(hasPoints);
            stepper.btnSub.SetActiveEx(hasPoints);
        }

        _points.Light(Steppers);
        m_Ctrl.txtRemaining.Text = $"{_points.Free}";
        EventManager.OnQianLiCZ.BroadcastMessage(!isPending);
    }
}

namespace Client;

public enum ERoleInfoMode { newBase, Base, Skill, Ride, Change }
public class UIRoleShowScreenParam(ERoleInfoMode roleInfoMode) : ScreenParameter { public ERoleInfoMode roleInfoMode = roleInfoMode; }

public class UIRoleShowCtrl : UICtrlBase
{
    public ButtonBase btnClose;
    public Tab tabBase, tabSkill, tabRide, tabChange;
    public UIRoleShowLeftCtrl leftCtrl;
    public UIRoleShowBaseCtrl baseCtrl;
    public UIRoleShowNewBaseCtrl newbaseCtrl;
    public UIRoleShowSkillCtrl skillCtrl;
    public UIRoleShowRideCtrl rideCtrl;
    public UIRoleShowChangeCtrl changeCtrl;
    public UIImgHuanPi huanPi;
}

/// <summary>A role with its values, skills, mounts and looks. The panel beside it chooses the role.</summary>
public class UIRoleShowScreen(ScreenParameter? p) : Screen<UIRoleShowCtrl, UIRoleShowScreenParam>(UIConst.UINewRole, p)
{
    private UIRoleShowLeftScreen leftScreen;
    private UIRoleShowBaseScreen? baseScreen;
    private UIRoleShowNewBaseScreen? newbaseScreen;
    private UIRoleShowSkillScreen? skillScreen;
    private UIRoleShowRideScreen? rideScreen;
    private UIRoleShowChangeScreen? changeScreen;

    protected override void Loaded() => Life.Roles(HeadType.role);

    protected override void Open()
    {
        baseScreen = null;
        newbaseScreen = null;
        skillScreen = null;
        rideScreen = null;
        changeScreen = null;
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(EventManager.OnMessageHead, OnMessageHead);
        leftScreen = m_Ctrl.leftCtrl.Use<UIRoleShowLeftScreen>();
        leftScreen.SetRole(Shown);

        var values = DataManager.Instance.NewRoleInfo() ? ERoleInfoMode.newBase : ERoleInfoMode.Base;
        var tabs = new Dictionary<ERoleInfoMode, Tab>
        {
            [values] = m_Ctrl.tabBase,
            [ERoleInfoMode.Skill] = m_Ctrl.tabSkill,
            [ERoleInfoMode.Ride] = m_Ctrl.tabRide,
            [ERoleInfoMode.Change] = m_Ctrl.tabChange,
        };
        foreach (var (mode, tab) in tabs)
            Now.WhenOn(tab.onValueChanged, () => SetSubScreen(mode));
        tabs.GetValueOrDefault(m_Param?.roleInfoMode ?? values, m_Ctrl.tabBase).isOn = true;
    }

    public void SetSubScreen(ERoleInfoMode mode)
    {
        m_Ctrl.baseCtrl.SetActiveEx(mode == ERoleInfoMode.Base);
        m_Ctrl.newbaseCtrl.SetActiveEx(mode == ERoleInfoMode.newBase);
        m_Ctrl.skillCtrl.SetActiveEx(mode == ERoleInfoMode.Skill);
        m_Ctrl.rideCtrl.SetActiveEx(mode == ERoleInfoMode.Ride);
        m_Ctrl.changeCtrl.SetActiveEx(mode == ERoleInfoMode.Change);
        leftScreen.GetOff();
        switch (mode)
        {
            case ERoleInfoMode.newBase when newbaseScreen == null:
                newbaseScreen = CreateSubScreen<UIRoleShowNewBaseScreen>(m_Ctrl.newbaseCtrl, null);
                newbaseScreen?.SetRole(Shown);
                break;
            case ERoleInfoMode.Base when baseScreen == null:
                baseScreen = CreateSubScreen<UIRoleShowBaseScreen>(m_Ctrl.baseCtrl, null);
                baseScreen?.SetRole(Shown);
                break;
            case ERoleInfoMode.Skill:
                (skillScreen ??= CreateSubScreen<UIRoleShowSkillScreen>(m_Ctrl.skillCtrl, null))?.SetRole(Shown);
                break;
            case ERoleInfoMode.Ride:
                (rideScreen ??= CreateSubScreen<UIRoleShowRideScreen>(m_Ctrl.rideCtrl, null))?.SetRole(Shown);
                break;
            case ERoleInfoMode.Change when changeScreen == null:
                changeScreen = CreateSubScreen<UIRoleShowChangeScreen>(m_Ctrl.changeCtrl, null);
                changeScreen?.SetRole(Shown);
                break;
        }
    }

    public void OnMessageHead(long rid, Node obj, HeadType type)
    {
        if (type != HeadType.role || rid == ShownRid)
            return;
        Shown = MultiDataMgr<Role>.GetEx(rid);
        leftScreen.SetRole(Shown);
        baseScreen?.SetRole(Shown);
        newbaseScreen?.SetRole(Shown);
        skillScreen?.SetRole(Shown);
        rideScreen?.SetRole(Shown);
        changeScreen?.SetRole(Shown);
    }
}

/*
 * Shows one role on tabs whose pages are made when first needed and then kept. Open binds the tabs
 * and switches one on; a tab calls SetSubScreen, which shows the area of its mode and hides the
 * others. Shown holds the current role: a page gets it when it is created, and OnMessageHead hands
 * a new one to the pages that exist by then.
 */
namespace Client;

public enum ERoleInfoMode { newBase, Base, Skill, Ride, Change }
public record UIRoleShowScreenParam(ERoleInfoMode roleInfoMode) : ScreenParameter;

public class UIRoleShowCtrl : UICtrlBase
{
    public Tab tabBase, tabSkill, tabRide, tabChange;
    public UIRoleShowLeftCtrl leftCtrl;
    public UIRoleShowBaseCtrl baseCtrl;
    public UIRoleShowNewBaseCtrl newbaseCtrl;
    public UIRoleShowSkillCtrl skillCtrl;
    public UIRoleShowRideCtrl rideCtrl;
    public UIRoleShowChangeCtrl changeCtrl;
}

/// <summary>A role with its values, skills, mounts and looks. The panel beside it chooses the role.</summary>
public class UIRoleShowScreen() : Screen<UIRoleShowCtrl, UIRoleShowScreenParam>(UIConst.UINewRole)
{
    private UIRoleShowLeftScreen leftScreen;

    protected override void Loaded() => Life.Roles(HeadType.role);

    protected override void Open()
    {
        Now.On(EventManager.OnMessageHead, OnMessageHead);
        // Has to be there before a tab is switched on, because SetSubScreen uses leftScreen first
        // of all.
        leftScreen = m_Ctrl.leftCtrl.Use<UIRoleShowLeftScreen>();
        leftScreen.SetRole(Shown);

        // Both kinds of values share tabBase, so one opening offers either newBase or Base, not
        // both.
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
        // Comes after the binding, so that the switch is heard. A mode without a tab falls back to
        // tabBase: asking for Base while NewRoleInfo holds leads to newBase.
        tabs.GetValueOrDefault(m_Param?.roleInfoMode ?? values, m_Ctrl.tabBase).isOn = true;
    }

    public void SetSubScreen(ERoleInfoMode mode)
    {
        leftScreen.GetOff();
        Show<UIRoleShowBaseScreen>(m_Ctrl.baseCtrl, mode == ERoleInfoMode.Base);
        Show<UIRoleShowNewBaseScreen>(m_Ctrl.newbaseCtrl, mode == ERoleInfoMode.newBase);
        Show<UIRoleShowSkillScreen>(m_Ctrl.skillCtrl, mode == ERoleInfoMode.Skill);
        Show<UIRoleShowRideScreen>(m_Ctrl.rideCtrl, mode == ERoleInfoMode.Ride);
        Show<UIRoleShowChangeScreen>(m_Ctrl.changeCtrl, mode == ERoleInfoMode.Change);
    }

    private void Show<S>(UISubCtrlBase area, bool isShown) where S : SubScreenBase, IOfRole
    {
        area.SetActiveEx(isShown);
        // A page that was made before is only shown again, with what it held.
        if (isShown && GetSubScreen<S>() == null)
            CreateSubScreen<S>(area, null)?.SetRole(Shown);
    }

    public void OnMessageHead(long rid, Node obj, HeadType type)
    {
        if (type != HeadType.role || rid == ShownRid)
            return;
        Shown = MultiDataMgr<Role>.GetEx(rid);
        // Goes over a copy, so a page may add or remove sub screens while it takes the role.
        foreach (var page in subScreenList.OfType<IOfRole>().ToList())
            page.SetRole(Shown);
    }
}

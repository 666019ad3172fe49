/*
 * Describes the two team windows and opens them at the page their parameter names. TeamScreen.Open
 * makes the pages for team, companions and finding, then switches on the tab for teamMode.
 * UITeamScreen and UINewTeamScreen share that path and differ in their template, their parameter
 * and the finder page they add.
 */
namespace Client;

public enum ETeamMode { Team, Friend, Find }

/// <summary>The page to begin with, and the companion whom it is about, if any.</summary>
public abstract record TeamParameter(ETeamMode teamMode, long companion) : ScreenParameter;

/// <summary>
/// A companion of 0 means that the window isn't about a certain one.
/// </summary>
public record UITeamScreenParam(ETeamMode teamMode, long companion = 0) : TeamParameter(teamMode, companion);
public record UINewTeamParam(ETeamMode teamMode, long companion = 0) : TeamParameter(teamMode, companion);

public abstract class TeamCtrl : UICtrlBase
{
    public Tab tabTeam, tabFriend, tabFind;
    public UICreateTeamCtrl createTeamCtrl;
    public UIFriendCtrl friendCtrl;
}

public class UITeamCtrl : TeamCtrl { public UIFindTeamCtrl findTeamCtrl; }
public class UINewTeamCtrl : TeamCtrl { public UINewFindTeamCtrl findTeamCtrl; public Node up, down; }

/// <summary>The own team, the companions that fight beside the role, and the teams that still have room.</summary>
public abstract class TeamScreen<C, P>(string template) : Screen<C, P>(template)
    where C : TeamCtrl where P : TeamParameter
{
    /// <summary>
    /// Left to the subclasses because findTeamCtrl has a different type in each of the two
    /// controls.
    /// </summary>
    protected abstract void AddFinder(Pages pages);

    protected override void Loaded() => Life.Atlas("uispr_uiteam");

    protected override void Open()
    {
        // The pages are tied to their toggles before one of these is switched on below. Without a
        // parameter the team page is the one that opens.
        var pages = new Pages(this, Now);
        pages.Add<UICreateTeamScreen>(m_Ctrl.tabTeam.toggle, m_Ctrl.createTeamCtrl);
        pages.Add<UIFriendScreen>(m_Ctrl.tabFriend.toggle, m_Ctrl.friendCtrl, m_Param);
        AddFinder(pages);
        (m_Param?.teamMode switch { ETeamMode.Friend => m_Ctrl.tabFriend, ETeamMode.Find => m_Ctrl.tabFind, _ => m_Ctrl.tabTeam })
            .isOn = true;
    }
}

public class UITeamScreen() : TeamScreen<UITeamCtrl, UITeamScreenParam>(UIConst.UITeam)
{
    protected override void AddFinder(Pages pages) => pages.Add<UIFindTeamScreen>(m_Ctrl.tabFind.toggle, m_Ctrl.findTeamCtrl);
}

public class UINewTeamScreen() : TeamScreen<UINewTeamCtrl, UINewTeamParam>(UIConst.UINewTeam)
{
    protected override void AddFinder(Pages pages) => pages.Add<UINewFindTeamScreen>(m_Ctrl.tabFind.toggle, m_Ctrl.findTeamCtrl);
}

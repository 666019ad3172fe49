/*
 * Holds the tabs of the family's home and makes the page behind a tab when it is first needed.
 * Open forgets the pages of the last opening, hooks up the tabs and turns one on, which leads to
 * SetMode. SetMode shows the controls of that page, hides the others and creates or refills the
 * page. The screen closes itself once role info says that the player has no family.
 */
namespace Client;

/// <summary>
/// The order is that of the tab list: Open casts a tab's index to this type and back.
/// </summary>
public enum UIFamilyPanelType { Affairs, ClanWars, Manor }

public record UIFamilyPanelScreenParameter(bool b) : ScreenParameter
{
    /// <summary>Whether somebody waits to be taken in.</summary>
    public bool b = b;

    public UIFamilyPanelType Page { get; init; }
}

public class UIFamilyPanelCtrl : UICtrlBase
{
    public List<Tab> tab = [];
    public UIFamilyBaseCtrl baseCtrl;
    public UIFamilyAffairsCtrl affairsCtrl;
    public UIFamilyClanWarsCtrl clanWarsCtrl;
    public UIFamilyManorCtrl manorCtrl;
}

/// <summary>The home of a family: its members and affairs, its wars, and the manors.</summary>
public class UIFamilyPanelScreen() : Screen<UIFamilyPanelCtrl, UIFamilyPanelScreenParameter>(UIConst.UIFamilyPanel)
{
    private UIFamilyBaseScreen? baseScreen;
    private UIFamilyAffairsScreen? affairsScreen;
    private UIFamilyClanWarsScreen? clanWarsScreen;
    private UIFamilyManorScreen? manorScreen;

    protected override void Loaded()
    {
        Life.Atlas("uispr_family");
        // What stands over it is only for members, too.
        Life.Own(GameUIManager.Instance.CloseUI<UIFamilyFunctionScreen>);
        Life.Own(GameUIManager.Instance.CloseUI<UIFamilyApplyScreen>);
        Life.Own(GameUIManager.Instance.CloseUI<UIFamilyManifestoScreen>);
        Life.Own(GameUIManager.Instance.CloseUI<UIFamlyBadgeScreen>);
        Life.Own(GameUIManager.Instance.CloseUI<UIFamilyGiftScreen>);
    }

    protected override void Open()
    {
        // Otherwise SetMode would find the pages of the last opening and make no new ones.
        baseScreen = null;
        affairsScreen = null;
        clanWarsScreen = null;
        manorScreen = null;
        // Each turn of the loop has its own i, so each handler keeps the page of its tab.
        foreach (var (i, tab) in m_Ctrl.tab.Index())
            Now.On(tab.onValueChanged, _ => SetMode((UIFamilyPanelType)i));
        Now.Answer<Role_RoleInfo.request>(_ =>
        {
            if (Shown.roleAttr.guildId < 1)
                CloseSelf();
        });
        // Must follow the hooks above, as SetMode is called from nowhere else here. Without a
        // parameter it is tab 0, Affairs.
        m_Ctrl.tab[(int)(m_Param?.Page ?? 0)].isOn = true;
    }

    public void SetMode(UIFamilyPanelType type)
    {
        // Affairs is the only page made of two parts, so both follow the same condition.
        m_Ctrl.baseCtrl.SetActiveEx(type == UIFamilyPanelType.Affairs);
        m_Ctrl.affairsCtrl.SetActiveEx(type == UIFamilyPanelType.Affairs);
        m_Ctrl.clanWarsCtrl.SetActiveEx(type == UIFamilyPanelType.ClanWars);
        m_Ctrl.manorCtrl.SetActiveEx(type == UIFamilyPanelType.Manor);
        switch (type)
        {
            case UIFamilyPanelType.Affairs:
                baseScreen ??= CreateSubScreen<UIFamilyBaseScreen>(m_Ctrl.baseCtrl, null);
                // SetTishi is told only when the page is made, not on each return to the tab. A
                // missing parameter counts as nobody waiting.
                if (affairsScreen == null)
                    (affairsScreen = CreateSubScreen<UIFamilyAffairsScreen>(m_Ctrl.affairsCtrl, null))?.SetTishi(m_Param?.b == true);
                break;
            case UIFamilyPanelType.ClanWars:
                clanWarsScreen ??= CreateSubScreen<UIFamilyClanWarsScreen>(m_Ctrl.clanWarsCtrl, null);
                break;
            // A page that exists shows its known rows again; a new one asks for them by itself.
            case UIFamilyPanelType.Manor when manorScreen != null:
                manorScreen.Updata();
                break;
            case UIFamilyPanelType.Manor:
                manorScreen = CreateSubScreen<UIFamilyManorScreen>(m_Ctrl.manorCtrl, null);
                break;
        }
    }
}

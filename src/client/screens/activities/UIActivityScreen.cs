/*
 * Opens a window of daily activities and hands each tab to Pages, five of them together with the
 * screen and panel behind them. Open then switches on the tab that the parameter asks for, or the
 * errands when there is none. ShowDots runs once on opening and again at OnRoleInfo, so the dots
 * keep up with the shown role's record. ForDue uses the same two tests as the dots, sign-in before
 * points, to choose a page for the caller.
 */
namespace Client;

/// <summary>
/// Open gives a tab of its own only to Signin and Active; each other value leads to the errands
/// tab.
/// </summary>
public enum UIActivityShowMode { Pet, Stage, Signin, Entrust, Active, Question, PK }

/// <summary>Which page it opens at.</summary>
public record UIActivityScreenParameter(UIActivityShowMode page) : ScreenParameter
{
    /// <summary>Where something can be taken, or else the errands.</summary>
    internal static UIActivityScreenParameter ForDue(Role role) => new(SigninState.Of(role.roleAttr).IsDue ? UIActivityShowMode.Signin
        : new ActivePoints(role).IsDue ? UIActivityShowMode.Active : UIActivityShowMode.Entrust);
}

public class UIActivityCtrl : UICtrlBase
{
    public ToggleBase togPet, togStage, togEntrust, togQuestion, togSignin, togActive, togPK;
    public UIDayQuestionCtrl DayQuestion;
    public Node PKPanel;
    public UISigninCtrl Signin;
    public UIActivityPetCtrl Pet;
    public Node Stage;
    public UIDayEntrustCtrl DayEntrust;
    public UIDayActiveCtrl DayActive;
    public Image tishiSignin, tishiActive;
}

/// <summary>What the game offers every day, each behind its tab.</summary>
public class UIActivityScreen() : Screen<UIActivityCtrl>(UIConst.UIActivity, "uispr_uiactivity")
{
    protected override void Open()
    {
        var pages = new Pages(this, Now);
        pages.Add<UIActivityPetScreen>(m_Ctrl.togPet, m_Ctrl.Pet, again: page => page.AskHowItStands());
        pages.Add<UISigninScreen>(m_Ctrl.togSignin, m_Ctrl.Signin);
        pages.Add<UIDayEntrustScreen>(m_Ctrl.togEntrust, m_Ctrl.DayEntrust);
        pages.Add<UIDayActiveScreen>(m_Ctrl.togActive, m_Ctrl.DayActive);
        pages.Add<UIDayQuestionScreen>(m_Ctrl.togQuestion, m_Ctrl.DayQuestion, again: page => page.Follow());
        // The last two tabs come without a screen, so only their toggles are registered.
        pages.Add(m_Ctrl.togStage);
        pages.Add(m_Ctrl.togPK);
        (param is UIActivityScreenParameter first ? first.page switch
        {
            UIActivityShowMode.Signin => m_Ctrl.togSignin,
            UIActivityShowMode.Active => m_Ctrl.togActive,
            _ => m_Ctrl.togEntrust,
        } : m_Ctrl.togEntrust).NewIsOn = true;
        Now.OnShown(EventManager.OnRoleInfo, ShowDots);
        ShowDots();
    }

    private void ShowDots()
    {
        m_Ctrl.tishiSignin.SetActiveEx(SigninState.Of(Shown.roleAttr).IsDue);
        m_Ctrl.tishiActive.SetActiveEx(new ActivePoints(Shown).IsDue);
    }
}

/*
 * Gives the character panel its buttons for the wardrobe and for resetting points. Begin listens
 * for the role figure that is sent by event and keeps it, so that Leave can hide it before another
 * window opens.
 */
namespace Client;

/// <summary>Leads from the character to its wardrobe, and gives points back.</summary>
public abstract class NewRoleEdition : HomeEdition
{
    public ButtonBase btn;
    [Optional] public ButtonBase? btnResetAttr;

    /// <summary>
    /// Null until OnSendUIRole has come; Leave then has no figure to hide and just opens the
    /// window.
    /// </summary>
    private UIRoleResult? roleResult;

    protected override void Begin()
    {
        Heard.On(EventManager.OnSendUIRole, shown => roleResult = shown);
        Heard.On(EventManager.OnQianLiCZ, isFree => btnResetAttr.SetActiveEx(isFree));
        Heard.On(Own(btn).Clicked, () => Leave<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Shown)));
        // The reset button is optional, so an edition without it registers no click.
        if (btnResetAttr != null)
            Heard.On(Own(btnResetAttr).Clicked, () => RolePanels.AskToResetPoints(Shown, Leave<UINewStoreScreen>));
    }

    private void Leave<S>(ScreenParameter? p) where S : ScreenBase
    {
        roleResult?.m_UIRole.SetActiveEx(false);
        Heard.Open<S>(p);
    }
}

/// <summary>
/// Adds just its own field; the buttons and events come from NewRoleEdition.
/// </summary>
public class UINewRole_qe : NewRoleEdition { public UIImgHuanPi_qe huanPi_Qe; }
public class UINewRole_dlm : NewRoleEdition { public UIImgHuanPi_dlm huanPi_Dlm; }
public class UIRoleMakeup_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }

/*
 * Describes pet auras. The first screen adds nothing to its base. The second is handed an aura id
 * and a pet, and on opening writes that aura's description and draws the pet's figure with the
 * aura on it.
 */
namespace Client;

public class UIHuiLuTipsCtrl : UICtrlBase;

/// <summary>The rules of re-heating.</summary>
public class UIHuiLuTipsScreen() : Screen<UIHuiLuTipsCtrl>(UIConst.UIHuiLuTips);

public record UIPetGuanHuanInfoScreenParameter(long aruaId, PetInfo Pet) : ScreenParameter;
public class UIPetGuanHuanInfoCtrl : UICtrlBase { public Label txtInfo; public RawImage raw; }

/// <summary>A pet with one of the auras that it can get.</summary>
public class UIPetGuanHuanInfoScreen() : Screen<UIPetGuanHuanInfoCtrl, UIPetGuanHuanInfoScreenParameter>(UIConst.UIPetGuanHuanInfo)
{
    protected override void Open()
    {
        // Opened without a parameter, it leaves label and picture untouched.
        if (m_Param is not { } shown)
            return;
        m_Ctrl.txtInfo.Text = DataManager.Instance.GetAruaDesById(shown.aruaId);
        new PetFigure(Now, $"UIPetGuanHuanInfo{shown.aruaId}", m_Ctrl.raw, UIHuiLuScreen.FigureScale)
            .Show(shown.Pet.ShownImage, shown.aruaId, shown.Pet.lightEffectId);
    }
}

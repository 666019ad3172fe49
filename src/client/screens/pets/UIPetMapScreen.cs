/*
 * Opens the handbook with its info page and, where the view has one, the panel for getting the
 * chosen kind. Both receive the role before base.Open runs, so that a kind chosen from then on
 * finds it set. SetRole later hands a changed role to both, and each replays the kind it keeps.
 */
namespace Client;

public record UIPetMapScreenParameter(int petId, Role role) : PetBookParameter(petId, role);
public class UIPetMapCtrl : UISubCtrlBase
{
    public FoldReuseLayout foldReuseLayout;
    public UIPetMapInfoCtrl petMapInfoCtrl;
    [Optional] public UIPetMapGetPetCtrl? petMapGetPetCtrl;
}

/// <summary>The handbook of games that show growth by stars.</summary>
public class UIPetMapScreen : PetBookScreen<UIPetMapCtrl, UIPetMapScreenParameter>
{
    public UIPetMapInfoScreen petMapInfoScreen;
    public UIPetMapGetPetScreen? petMapGetPetScreen;

    protected override FoldReuseLayout Groups => m_Ctrl.foldReuseLayout;

    protected override void Open()
    {
        petMapInfoScreen = m_Ctrl.petMapInfoCtrl.Use<UIPetMapInfoScreen>();
        petMapInfoScreen.SetRole(m_Param!.role);
        petMapGetPetScreen = m_Ctrl.petMapGetPetCtrl?.Use<UIPetMapGetPetScreen>();
        petMapGetPetScreen?.SetRole(m_Param.role);
        base.Open();
    }

    public void SetRole(Role role)
    {
        this.role = role;
        petMapGetPetScreen?.SetRole(role);
        petMapInfoScreen.SetRole(role);
    }
}

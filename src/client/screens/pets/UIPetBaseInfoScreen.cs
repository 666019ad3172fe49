/*
 * Draws one pet, its grade picture and its elements once at opening, from the pet in the
 * parameter.
 */
namespace Client;

public record UIPetBaseInfoScreenParameter(PetInfo Pet) : ScreenParameter;
public class UIPetBaseInfoCtrl : UISubCtrlBase
{
    public CommonPetCtrl petCtrl;
    public Image trait;
    public UISetProperty property;
    public Node traitObj;
}

/// <summary>A pet with its grade and its elements.</summary>
public class UIPetBaseInfoScreen : Page<UIPetBaseInfoCtrl, UIPetBaseInfoScreenParameter>
{
    protected override void Open()
    {
        // Stands before the check for a pet, so that the grade's visibility is also set when none
        // was given.
        m_Ctrl.traitObj.SetActiveEx(DataManager.Instance.isOpenPetUpStar);
        if (m_Param?.Pet is not { } pet)
            return;
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(pet);
        m_Ctrl.trait.Sprite = UIPetRiseScreen.GetLevelSprite(pet.petStar, pet.petId);
        m_Ctrl.property.SetProperty(pet);
    }
}

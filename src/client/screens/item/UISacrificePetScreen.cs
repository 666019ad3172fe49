/*
 * Shows the values of one pet and lets the player offer it. The pet comes from the bag as info or
 * from a depot as depotInfo. The button only broadcasts OnClickRightPetItem and closes; taking the
 * pet into the offering is left to whoever listens.
 */
namespace Client;

public record UISacrificePetScreenParameter(PetInfo? info, PetInfo? depotInfo, long petDepotIndex) : ScreenParameter;

public class UISacrificePetCtrl : UICtrlBase
{
    public CommonPetCtrl petCtrl;
    public ButtonBase putIn;
    public Label hp, def, atc, agi, score;
    public UISetProperty property;
    public Image level;
}

/// <summary>A pet of the bag or a depot that may be offered up. Whoever gathers the offering hears of it.</summary>
public class UISacrificePetScreen() : Screen<UISacrificePetCtrl, UISacrificePetScreenParameter>(UIConst.UISacrificePet)
{
    protected override void Open()
    {
        // The bag pet has precedence if both are given; with neither the window stays unfilled.
        if (m_Param is not { } asked || (asked.info ?? asked.depotInfo) is not { } pet)
            return;
        // Draws again from the same PetInfo object, so new values appear only if they were written
        // into it.
        Now.Answer<Pet_PetInfo.request>(_ => ShowInfo(pet));
        Now.OnOwned(() =>
        {
            // Closes once the pet has left the bag. A depot pet has no info and is not checked
            // here.
            if (asked.info != null && !Shown.petInfos.ContainsValue(asked.info))
                CloseSelf();
        });
        ShowInfo(pet);
        Now.On(m_Ctrl.putIn.Clicked, () =>
        {
            // Passes both pets and the depot index, so that a listener can tell where the pet
            // lies.
            EventManager.OnClickRightPetItem.BroadcastMessage(asked.info, true, asked.depotInfo, asked.petDepotIndex);
            CloseSelf();
        });
    }

    private void ShowInfo(PetInfo pet)
    {
        var cell = m_Ctrl.petCtrl.Use<CommonPetScreen>(new CommonPetScreenParameter((shown, _) =>
            UITool.OpenUIPetDetailsScreen(shown?.petId ?? 0, shown)));
        cell.UpdatePet(pet);
        m_Ctrl.hp.Text = $"{pet.hp}";
        m_Ctrl.def.Text = $"{pet.physicalDefense}";
        m_Ctrl.atc.Text = $"{pet.physicalAttack}";
        m_Ctrl.agi.Text = $"{pet.agile}";
        m_Ctrl.score.Text = $"{pet.score}";
        m_Ctrl.property.SetProperty(pet);

        var kind = Common.m_Configs.GetMonsterByID(pet.petId);
        // Needs both the feature switched on and a known monster row. Without a row the sprite
        // below is not set either.
        m_Ctrl.level.SetActiveEx(DataManager.Instance.isOpenPetUpStar && kind != null);
        if (kind != null)
            m_Ctrl.level.Sprite = UITool.GetLevelSprite(kind, (int)pet.petStar);
    }
}

namespace Client;

/// <summary>Cells that hold a thing or a pet.</summary>
public static class ThingCells
{
    /// <summary>Why others can't have it, 0 if they can.</summary>
    public static TextId WhyKept(Role owner, ItemInfo? item) => item == null ? 0 : Short(owner.Belongings.WhyNot(item, Aim.Give));

    public static TextId WhyKept(Role owner, PetInfo? pet) => pet == null ? 0 : Short(owner.Belongings.WhyNot(pet, Aim.Give));

    private static TextId Short(TextId refusal) =>
        refusal is TextId.UnlockItemFirst or TextId.PetIsLocked or TextId.PetIsBound ? TextId.LockedOrBound : refusal;

    /// <summary>A click shows the details.</summary>
    public static void Show(UICommonItemCtrl itemCell, CommonPetCtrl petCell, ItemInfo? item, long number, PetInfo? pet)
    {
        itemCell.SetActiveEx(item != null);
        petCell.SetActiveEx(item == null && pet != null);
        if (item != null)
            itemCell.Use<UICommonItemScreen>(new UICommonItemScreenParameter(itemCell.ShownRole()))
                .UpdateItemByInfo(item, number, item.itemIndex);
        else if (pet != null)
            petCell.Use<CommonPetScreen>(new CommonPetScreenParameter((_, _) => UITool.OpenUIPetDetailsScreen(pet.petId, pet)))
                .UpdatePet(pet);
    }
}

/*
 * Finds the blessing of a given type on a pet and lets the player pay to have one taken off. A
 * window calls Bind once with a way to read its current pet and role. A click in the item details
 * then leads through the question about the fee to the request, and the server's answers call the
 * window back to redraw.
 */
namespace Client;

/// <summary>What windows with the blessings of a pet do alike: the player takes one
/// off, against payment, from the window of that item.</summary>
public static class PetBlessings
{
    /// <summary>A pet has room for one of each.</summary>
    public static readonly (ItemType Kind, string Sign)[] Elements =
        [(ItemType.PETZFDI, "img_shuxing_di"), (ItemType.PETZFSHUI, "img_shuxing_shui"), (ItemType.PETZFHUO, "img_shuxing_huo"),
            (ItemType.PETZFFENG, "img_shuxing_feng")];

    /// <summary>
    /// Null without a pet, without blessings, or when none has this type; of several, the first
    /// found counts.
    /// </summary>
    public static ItemInfo? Of(PetInfo? pet, ItemType kind) => pet?.petNewZfSave.OrEmpty().Values
        .FirstOrDefault(item => Common.m_Configs.GetItemByID(item.itemId)?.type == (int)kind);

    public static void Bind(Scope scope, Func<(PetInfo? Pet, Role? Role)> shown, Action changed)
    {
        scope.Answer<NewPet_UsePetNewZf.response>(_ => changed());
        scope.Answer<NewPet_DelPetNewZf.response>(_ => changed());
        scope.On(EventManager.OnClickItemDetailsNewFunc, (_, _, uniqueIndex, _) =>
        {
            // The event carries only a unique index, so it counts only if the pet shown at that
            // moment holds a blessing under it.
            if (shown() is ({ } pet, { roleAttr.rid: var rid }) && pet.petNewZfSave.OrEmpty().ContainsKey(uniqueIndex))
                Remove(pet.petIndex, uniqueIndex, rid);
        });

        void Remove(long pet, long uniqueIndex, long rid)
        {
            // The last argument gives 0 while the role's bag has a free place, otherwise the text
            // to show.
            var fee = Common.m_Configs.GetConfig().unloadPetZfSave;
            AskToPay(Text(TextId.AskToTakeBlessingOff, StringUtil.GetCurrecySymbol(fee.currencyType) ?? "", fee.currencyValue),
                (ECurrecyType)fee.currencyType, fee.currencyValue, rid, () => ClientSendProtocolMsg.SendDelPetNewZf(pet, uniqueIndex, rid),
                () => MultiDataMgr<Role>.GetEx(rid).Belongings.FreePlaces > 0 ? 0 : TextId.BagIsFull);
        }
    }
}

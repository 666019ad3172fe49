/*
 * Turns one used thing into an item or pet picked from its offers, raises the upgrade level of a
 * chosen piece of equipment, and keeps a list of freed pets that can be called back. The first two
 * find the used thing through InBag, which wants it in the bag with the right function, and take
 * it only once the choice has held. Remember fills player.SetFree, TellOfReleased shows a stretch
 * of it, and CallBack moves a pet out by its uniqueIndex.
 */
using System.Globalization;

namespace Server;

// Things that turn into what the player chooses, and pets that are called back.
public sealed partial class World
{
    internal const int ChoiceOfGift = 1070, ChoiceOfEquipment = 1084, MostRemembered = 100;

    /// <summary>Places count from 1. An offer is written as kind, number of the pet or thing, and stars or how many.</summary>
    internal void TakeChoice(Player player, long place, string? itemIndex)
    {
        if (!long.TryParse(itemIndex, CultureInfo.InvariantCulture, out var index) || InBag(player, index, ChoiceOfGift) is not var (item, kind))
            return;
        // With "item-205-3" at place 1, the player gets 3 of item 205. Place 0, a place past the
        // end or an offer without exactly three parts ends here, with nothing taken.
        if (kind.arg.ElementAtOrDefault((int)place - 1)?.Split('-') is not [var what, var id, var number] || !long.TryParse(id, CultureInfo.InvariantCulture, out var wanted) || !long.TryParse(number, CultureInfo.InvariantCulture, out var count))
            return;
        // Any word but "item" counts as a pet. This comes before Take, so that a refused choice
        // costs nothing.
        if (what == "item" ? !HasRoom(player, wanted, count) : player.Pets.Count >= MostPets || Tables!.GetMonsterByID(wanted, null) == null)
        {
            player.Send(Tell(what == "item" ? BagIsFull : NoRoomForPet));
            return;
        }

        Take(player, item, 1);
        if (what == "item")
            Give(player, wanted, count);
        else
            GivePetWithStars(player, Tables!.GetMonsterByID(wanted, null)!, count);
    }

    internal void GivePetWithStars(Player player, MonsterDefine kind, long stars)
    {
        var pet = GivePet(player, kind, 1);
        if (stars <= 1)
            return;
        // With one star or fewer the pet stays as GivePet made it; more are capped at MostStars.
        pet.petStar = Math.Min(MostStars, stars);
        var (vit, atk, def, dex) = GrowthOf(pet);
        Remake(pet, vit, atk, def, dex);
        Tell(player, pet);
    }

    internal static IEnumerable<SprotoTypeBase> StrengthenChosen(Player player, Other_SelectItemUpEquip.request q)
    {
        var world = player.World;
        var isOK = false;
        // The first arg is the number of levels to add, so choices start at 1: with "3", "205",
        // "206", selectIndex 2 means item 206.
        if (world.InBag(player, q.itemIndex, ChoiceOfEquipment) is var (scroll, kind) && q.selectIndex >= 1 && q.selectIndex < kind.arg.Count
            && player.Items.Values.FirstOrDefault(i => $"{i.itemId}" == kind.arg[(int)q.selectIndex]) is { } chosen
            && world.Tables!.GetItemUpByID(chosen.itemId, null) is { } steps && steps.upNeedInfo.Exists(step => step.upLevel > chosen.itemUpLevel))
        {
            // The highest step is the cap: level 8 plus 5 gives 10 if the steps end there. The
            // check above ensures that the level really rises.
            SetLevel(chosen, steps, Math.Min(steps.upNeedInfo.Max(step => step.upLevel), chosen.itemUpLevel + NumberIn(kind.arg, 0)));
            world.Take(player, scroll, 1);
            isOK = true;
            yield return new Item_ItemInfo.request { itemInfo = new() { [chosen.itemIndex] = chosen }, rid = player.Role.rid };
        }

        yield return new Other_SelectItemUpEquip.response { isOK = isOK };
    }

    /// <summary>A thing in the bag that has this function.</summary>
    private (ItemInfo, ItemDefine)? InBag(Player player, long index, int script) =>
        player.Items.GetValueOrDefault(index) is { itemStorge: (long)ItemStorge.BAG } item && Tables?.GetItemByID(item.itemId, null) is { } kind && kind.scripts.Contains(script) ? (item, kind) : null;

    /// <summary>Pets that were set free can be called back for a while.</summary>
    internal void Remember(Player player, PetInfo pet)
    {
        // Unique only within the list: an empty one gives 1, and the highest number is given again
        // once its pet has left.
        pet.uniqueIndex = player.SetFree.Select(p => p.uniqueIndex).DefaultIfEmpty().Max() + 1;
        player.SetFree.Insert(0, pet);
        // New pets go in front, so the one dropped is the oldest.
        if (player.SetFree.Count > MostRemembered)
            player.SetFree.RemoveAt(MostRemembered);
    }

    internal static IEnumerable<SprotoTypeBase> TellOfReleased(Player player, NewPet_GetPetRecycleInfo.request q)
    {
        // Both ends count from 1 and are included: 11 to 20 skips 10 and takes 10. A lastIndex
        // before beginIndex gives an empty list.
        var first = (int)Math.Clamp(q.beginIndex - 1, 0, MostRemembered);
        yield return new NewPet_GetPetRecycleInfo.response
        {
            isOK = true,
            allNum = player.SetFree.Count,
            petInfoList =
            [
                .. player.SetFree.Skip(first).Take((int)Math.Clamp(q.lastIndex - first, 0, MostRemembered)).Select(pet => new NewPet_GetPetRecycleInfo.response.PetRecycleInfo
                {
                    uniqueIndex = pet.uniqueIndex, name = pet.name, level = pet.level, trans = pet.trans, imageId = pet.imageId,
                    hpMax = pet.hpMax, physicalAttack = pet.physicalAttack, physicalDefense = pet.physicalDefense, agile = pet.agile,
                }),
            ],
        };
    }

    internal static IEnumerable<SprotoTypeBase> CallBack(Player player, NewPet_GetPetFromRecycle.request q)
    {
        var pet = player.SetFree.Find(p => p.uniqueIndex == q.uniqueIndex);
        var isOK = pet != null && player.Pets.Count < MostPets;
        if (isOK)
        {
            player.SetFree.Remove(pet!);
            (pet!.uniqueIndex, pet.status) = (0, (long)PetStatus.REST);
            Welcome(player, pet);
        }
        else if (pet != null)
            yield return Tell(NoRoomForPet);
        // An unknown uniqueIndex gets only this refusal, without the tip about room.
        yield return new NewPet_GetPetFromRecycle.response { isOK = isOK };
    }
}

public sealed partial class Player
{
    /// <summary>Pets that the role has set free, the last first.</summary>
    [Kept] public readonly List<PetInfo> SetFree = [];
}

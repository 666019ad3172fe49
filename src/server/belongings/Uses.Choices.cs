/*
 * Spends a thing from the bag on what the player picked: a gift or pet among the thing's offers,
 * or more levels for a piece of equipment. TakeChoice and StrengthenChosen both find the thing
 * through InBag, which demands a certain function number, and then read the choice out of
 * kind.arg. The choice is checked before a piece is taken.
 */
using System.Globalization;

namespace Server;

// Things that turn into what the player chooses.
internal sealed partial class Uses
{
    private const int ChoiceOfGift = 1070, ChoiceOfEquipment = 1084;

    /// <summary>Places count from 1. An offer is written as kind, number of the pet or thing, and stars or how many.</summary>
    internal void TakeChoice(Player player, long place, string? itemIndex)
    {
        // With "item-305-4" as its second entry, place 2 gives what "item", wanted 305 and count
        // 4. A place outside the list, or an offer without exactly three parts, is refused.
        if (!long.TryParse(itemIndex, CultureInfo.InvariantCulture, out var index)
            || InBag(player, index, ChoiceOfGift) is not var (item, kind)
            || kind.arg.ElementAtOrDefault((int)place - 1)?.Split('-') is not [var what, var id, var number]
            || !long.TryParse(id, CultureInfo.InvariantCulture, out var wanted)
            || !long.TryParse(number, CultureInfo.InvariantCulture, out var count))
            Refuse(player, TextId.ItemUselessNow);
        else if (what == "item")
            World.Gifts.GiveFor(player, new() { [item] = 1 }, new Gift(wanted, count));
        else if (player.Pets.Count >= Pets.Most || Tables.GetMonsterByID(wanted) is not { } breed)
            player.Send(Tell(TextId.PetPlacesAreFull));
        else
        {
            World.Bag.Take(player, item, 1);
            GivePetWithStars(player, breed, count);
        }
    }

    private void GivePetWithStars(Player player, MonsterDefine kind, long stars)
    {
        var pet = World.Pets.Give(player, kind, 1);
        // One star or fewer leaves the pet as it was given; a higher number is capped at
        // Growth.MostStars.
        if (stars > 1)
        {
            World.Growth.Raise(pet, Math.Min(Growth.MostStars, stars));
            Pets.Tell(player, pet);
        }

        Pets.Present(player, pet);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> StrengthenChosen(Player player, Other_SelectItemUpEquip.request q)
    {
        // Entry 0 of kind.arg holds the levels to add, so choices start at 1. A pieceIndex of 0
        // takes the first piece that ToStrengthen returns; any other must match one of them.
        var isOK = false;
        if (InBag(player, q.itemIndex, ChoiceOfEquipment) is var (scroll, kind) && q.selectIndex >= 1 && q.selectIndex < kind.arg.Count
            && player.Belongings.ToStrengthen(NumberIn(kind.arg, (int)q.selectIndex))
                .FirstOrDefault(piece => q.pieceIndex == 0 || piece.itemIndex == q.pieceIndex) is { } chosen)
        {
            var steps = Tables.GetItemUpByID(chosen.itemId)!;
            // Levels beyond the table's highest upLevel are lost: level 8 plus 5, with 10 as the
            // highest, gives 10.
            Equipment.SetLevel(chosen, steps,
                Math.Min(steps.upNeedInfo.Max(step => step.upLevel), chosen.itemUpLevel + NumberIn(kind.arg, 0)));
            World.Bag.Take(player, scroll, 1);
            World.Equipment.TellChanged(player, chosen);
            yield return Tell(TextId.ItemStrengthened, Tables.GetItemByID(chosen.itemId)!.Name, $"{chosen.itemUpLevel}");
            isOK = true;
        }
        else
        {
            yield return Tell(TextId.NothingToStrengthen);
        }

        yield return new Other_SelectItemUpEquip.response { isOK = isOK };
    }

    /// <summary>A thing in the bag that has this function.</summary>
    private (ItemInfo, ItemDefine)? InBag(Player player, long index, int script) =>
        player.Items.GetValueOrDefault(index) is { itemStorge: (long)ItemStorge.BAG } item
            && Tables.GetItemByID(item.itemId) is { } kind && kind.scripts.Contains(script) ? (item, kind) : null;
}

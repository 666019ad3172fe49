namespace Server;

// Things and pets that go from hand to hand.
public sealed partial class World
{
    /// <summary>Puts a thing or a pet that belonged to somebody else into a role's bag; false when there is no room.</summary>
    internal bool Receive(Player player, ItemInfo? item, PetInfo? pet)
    {
        if (pet != null)
        {
            if (player.Pets.Count >= MostPets)
                return false;
            (pet.uniqueIndex, pet.status) = (0, (long)PetStatus.REST);
            Welcome(player, pet);
        }

        if (item == null)
            return true;
        if (SizeOfPile(item.itemId) > 1 && item.itemUpLevel == 0)
        {
            if (!HasRoom(player, item.itemId, item.overlay))
                return false;
            Give(player, item.itemId, item.overlay);
            return true;
        }

        if (FreePlace(player) is not (> 0 and var place))
            return false;
        (item.itemIndex, item.itemPos, item.uniqueIndex, item.itemStorge) = (player.Items.Keys.DefaultIfEmpty().Max() + 1, place, 0, (long)ItemStorge.BAG);
        player.Items[item.itemIndex] = item;
        player.Send(new Item_ItemInfo.request { itemInfo = new() { [item.itemIndex] = item }, rid = player.Role.rid });
        return true;
    }

    /// <summary>Some pieces of a pile, as a pile of their own.</summary>
    internal static ItemInfo Part(ItemInfo pile, long number) => new(pile.encode()) { overlay = number };
}

/*
 * Exchanges up to three piles or pets for a number of one target thing. Both OfferUp methods look
 * up what was named, let the recipe turn each into units, and go ahead only if every one is worth
 * something and the sum has room. Until then nothing is changed, so an offer succeeds whole or not
 * at all.
 */
namespace Server;

// Things and pets that are offered up for a thing.
public sealed partial class World
{
    internal const int MostOffered = 3;

    internal static IEnumerable<SprotoTypeBase> OfferUp(Player player, Other_KillItem.request q)
    {
        var (world, given) = (player.World, q.itemIndexList.OrEmpty());
        // An unknown index gives null, which keeps its place in the list so that Zip still pairs
        // things with their requests.
        var items = given.Select(one => player.Items.GetValueOrDefault(one.index)).ToList();
        var recipe = world.Tables?.GetKillItemByID(q.targetId, null);
        // A missing, locked or stored thing, or a count outside the pile, is worth 0.
        var units = recipe == null ? [] : items.Zip(given, (item, one) => item is { itemStorge: (long)ItemStorge.BAG, itemLock: false } && one.count >= 1 && one.count <= item.overlay ? recipe.Units(item.itemId, (int)one.count) : 0).ToList();
        // A single 0 spoils the offer: units of 2, 1 and 0 are rejected, while 2 and 1 give 3 of
        // the target. Distinct indexes keep one pile from being counted twice.
        var isOK = AreDistinct(given.Select(one => one.index)) && units.Count > 0 && units.TrueForAll(u => u > 0) && world.HasRoom(player, q.targetId, units.Sum());
        if (isOK)
        {
            foreach (var (item, one) in items.Zip(given))
                world.Take(player, item!, one.count);
            world.Give(player, q.targetId, units.Sum());
        }

        yield return new Other_KillItem.response { isOK = isOK, targetId = q.targetId };
    }

    internal static IEnumerable<SprotoTypeBase> OfferUp(Player player, Other_KillPet.request q)
    {
        var (world, given, stored) = (player.World, q.petIndexList.OrEmpty(), DepotOf(player, isPublic: false).Pets);
        var pets = given.Select(one => (one.isFromDepot ? stored : player.Pets).GetValueOrDefault(one.index)).ToList();
        var recipe = world.Tables?.GetKillPetByID(q.targetId, null);
        // Only pets that are unlocked and at rest have worth, whether they are carried or in the
        // depot.
        var units = recipe == null ? [] : pets.Select(pet => pet is { petLock: 0, status: (long)PetStatus.REST } ? world.UnitsOf(recipe, pet) : 0).ToList();
        // The index is compared together with its origin, since a carried pet and a stored one may
        // have the same index.
        var isOK = AreDistinct(given.Select(one => (one.isFromDepot, one.index))) && units.Count > 0 && units.TrueForAll(u => u > 0) && world.HasRoom(player, q.targetId, units.Sum());
        if (isOK)
        {
            foreach (var (pet, one) in pets.Zip(given))
            {
                // A stored pet is simply removed from the depot, while a carried one goes through
                // Release, which also tells the player.
                if (one.isFromDepot)
                    stored.Remove(one.index);
                else
                    Release(player, pet!);
            }

            world.Give(player, q.targetId, units.Sum());
        }

        yield return new Other_KillPet.response { isOK = isOK, targetId = q.targetId };
    }

    internal int UnitsOf(KillPetDefine recipe, PetInfo pet) =>
        recipe.Units(pet.petId, pet.score, Tables!.PetClassOf(pet.petId, pet.petStar), share => Tables.RecycledNumber(pet.imageId, pet.reheatTimes, share));

    /// <summary>
    /// Also limits the number: more than MostOffered entries give false, even if they differ. An
    /// empty list passes, so callers check for that themselves.
    /// </summary>
    internal static bool AreDistinct<T>(IEnumerable<T> given) => given.ToList() is { Count: <= MostOffered } all && all.Distinct().Count() == all.Count;
}

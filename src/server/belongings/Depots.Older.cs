/*
 * Takes four requests for depots and hands them to OpenPage, StorePet and FetchPet, which do the
 * work for the newer requests too. The replies carry no result, so a player learns how it went
 * from the messages sent along the way.
 */
namespace Server;

// The depot of the role itself under the names of the first messages for it: what goes wrong is said in words.
internal sealed partial class Depots
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> OpenPage(Player player, Item_UnLockDepot.request q)
    {
        OpenOwnPage(player, ofPets: false);
        return [new Item_UnLockDepot.response()];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> OpenPage(Player player, Pet_UnLockDepot.request q)
    {
        OpenOwnPage(player, ofPets: true);
        return [];
    }

    [Rule(Needs.Peace | Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Store(Player player, Pet_SaveToPetDepot.request q)
    {
        StorePet(player, q.petIndex, q.isPublic, Math.Max(1, q.curPetDepotPage));
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Fetch(Player player, Pet_GetFromPetDepot.request q)
    {
        FetchPet(player, q.petDepotIndex, q.isPublic);
        return [];
    }

    private void OpenOwnPage(Player player, bool ofPets)
    {
        // OpenPage answers a bare number, which has to be turned into words here; on 0 it has
        // already sent the new page count.
        var fault = OpenPage(player, isPublic: false, ofPets);
        if (fault == NoMoney)
            Bag.Affords(player, (ECurrecyType.Diamond, Tables.GetConfig().DepotPages(isPublic: false, ofPets).Price));
        else if (fault != 0)
            Refuse(player, TextId.ItemDepotIsLargest);
    }
}

namespace Server;

// The depot of the role itself under the names of the first messages for it: what goes wrong is said in words.
internal sealed partial class Depots
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> OpenPage(Player player, Item_UnLockDepot.request q)
    {
        var fault = OpenPage(player, new Item_NewItemDepotUnlock.request()).OfType<Item_NewItemDepotUnlock.response>().Single().ErrorTip;
        return fault == 0 ? [new Item_UnLockDepot.response()] : [Tell(TextOf(fault)), new Item_UnLockDepot.response()];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> OpenPage(Player player, Pet_UnLockDepot.request q)
    {
        var fault = OpenPage(player, new Pet_NewPetDepotUnlock.request()).OfType<Pet_NewPetDepotUnlock.response>().Single().ErrorTip;
        return fault == 0 ? [] : [Tell(TextOf(fault))];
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

    private static TextId TextOf(long fault) => fault == NoMoney ? TextId.TooLittleMoney : TextId.ItemDepotIsLargest;
}

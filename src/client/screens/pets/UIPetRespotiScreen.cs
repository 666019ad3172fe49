/*
 * Two depot pages that differ only in the messages they use. Request asks for a page of the half
 * that is open, and Listen turns the answer into StoredPet entries for the inherited Show.
 */
namespace Client;

/// <summary>The depot with a message for each of its halves.</summary>
public class UIPetRespotiScreen : PetDepotScreen
{
    protected override void Listen()
    {
        Now.On(EventManager.GetPetDepotInfo, (rid, page, isAll) =>
        {
            // Request asks with isAll false, so an answer with isAll true isn't a page for this
            // list.
            if (!isAll)
                Show(rid, isPublic: false, Of(page));
        });
        Now.On(EventManager.GetPetPublicDepotInfo, (rid, page) => Show(rid, isPublic: true, Of(page)));
    }

    protected override void Request(int page) => Now.Asks(() =>
    {
        if (IsPublic)
            ClientSendProtocolMsg.SendGetPetPublicDepotByPage(page, Rid);
        else
            ClientSendProtocolMsg.SendGetPetDepotByPage(page, Rid, isAll: false);
    });

    /// <summary>
    /// Places without a pet are dropped. The key is the pet's place and goes along with it, so gaps
    /// don't shift the numbers.
    /// </summary>
    private static IEnumerable<StoredPet> Of(Dictionary<long, PetDepotInfo> page) =>
        page.Where(place => place.Value.petInfo != null).Select(place => new StoredPet(place.Value.petInfo!, (int)place.Key));
}

/// <summary>The depot whose pets have a number of their own.</summary>
public class UIPetNewRespotiScreen : PetDepotScreen
{
    protected override void Listen() => Now.On(EventManager.GetNewPetDepotInfo, (rid, page) =>
    {
        // One message serves both halves, so the half is read from the answer.
        if (!page.isAll)
            Show(rid, page.isPublic, page.petInfoList.OrEmpty().Select(place => new StoredPet(place.Value, (int)place.Key)));
    });

    protected override void Request(int page) =>
        Now.Asks(() => ClientSendProtocolMsg.SendGetNewPetDepotInfo(page, IsPublic, Rid, isAll: false));
}

/*
 * Applies pet messages to the role that they are addressed to and tells the rest of the client
 * through events. OnPetInfoResponse takes each record by its index and removes, merges or adds a
 * pet; for a merge, Changes compares the values kept from before with those after. Who is told,
 * and how, depends on whether the role is the one currently logged in. The smaller handlers touch
 * no pet: they pass their answer on as an event, as a routing argument, or as both.
 */
namespace Client;

/// <summary>How a pet has changed.</summary>
public class PetInfoChange
{
    /// <summary>
    /// addExp and allegiance are differences, not totals, and stay 0 in entries about something
    /// else.
    /// </summary>
    public long petId, petIndex, addExp, allegiance;
    public bool isUp;
    public string beforeName = "";
}

/// <summary>The pets of every role: applies what the server sends, and answers questions about them.</summary>
public partial class PetLogic
{
    private const long Deleted = -1;

    [Handles]
    public MessageRouteArg? OnPetInfoResponse(Pet_PetInfo.request told, long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid);
        var pets = role.petInfos;
        var (added, removed) = (new Dictionary<long, PetInfo>(), new Dictionary<long, string>());
        var changes = new List<PetInfoChange>();
        foreach (var (index, record) in told.petInfo.OrEmpty())
        {
            if (record.petId == Deleted)
            {
                // An index that isn't known is passed over, so removed names only pets that were
                // really there.
                if (pets.Remove(index, out var gone))
                    removed[index] = gone.name;
            }
            else if (pets.TryGetValue(index, out var pet))
            {
                // MergeFrom overwrites the pet in place, so what Changes compares must be copied
                // out first.
                var old = (pet.level, pet.exp, pet.hp, pet.allegiance, pet.name, pet.status, pet.isFusionEgg);
                pet.MergeFrom(record);
                Emptied.Clear(pet);
                // Changes doesn't know the index, so each entry gets it here. AddRange runs the
                // lazy sequence at once.
                changes.AddRange(Changes(pet, old).Select(change =>
                {
                    (change.petId, change.petIndex) = (record.petId, index);
                    return change;
                }));
            }
            else
            {
                if (string.IsNullOrEmpty(record.name))
                    record.name = DataManager.Instance.GetPetNameById(record.petId);
                Emptied.Clear(record);
                // Remove takes the former pet out even if uniqueIndex then differs. Only on a
                // match does the old object live on, so that references to it stay good.
                if (role.formerPets.Remove(index, out var known) && known.uniqueIndex == record.uniqueIndex)
                    known.Become(record);
                else
                    known = record;
                pets[index] = added[index] = known;
            }
        }

        // The current role's listeners hear only of real changes; for another role one event
        // carries all three collections, even empty ones.
        if (rid == Role.realCurLoginRid)
        {
            if (added.Count > 0 || removed.Count > 0)
                EventManager.OnPetAddDelMessage.BroadcastMessage(added, removed);
            if (changes.Count > 0)
                EventManager.OnPetInfoChange.BroadcastMessage(changes);
        }
        else
        {
            EventManager.OnPetsOfOtherRole.BroadcastMessage(rid, added, removed, changes);
        }

        EventManager.OnFiveOpen.BroadcastMessage(rid);
        return new() { rid = rid };
    }

    [Handles]
    public MessageRouteArg? OnGetPetDepotByPageResponse(Pet_GetPetDepotByPage.response depot, long rid)
    {
        EventManager.GetPetDepotInfo.BroadcastMessage(rid, depot.petDepotInfo.OrEmpty(), depot.isAll);
        return null;
    }

    [Handles]
    public MessageRouteArg? OnGetPetPublicDepotByPageResponse(Pet_GetPetPublicDepotByPage.response answer, long rid)
    {
        EventManager.GetPetPublicDepotInfo.BroadcastMessage(rid, answer.petDepotInfo.OrEmpty());
        return null;
    }

    [Handles]
    public MessageRouteArg? OnPetReHeatingResponse(Pet_PetReHeating.response answer, long rid)
    {
        var arg = new MessageRouteArg { petIndex = answer.petIndex, reHeatingTimes = answer.times };
        EventManager.petReheatingChange.BroadcastMessage(rid, arg);
        return arg;
    }

    [Handles]
    public MessageRouteArg? UpPetStarResponse(Pet_UpPetStar.response answer, long rid)
    {
        var arg = new MessageRouteArg { petIndex = answer.petIndexC };
        EventManager.upPetStarChange.BroadcastMessage(rid, arg);
        return arg;
    }

    [Handles]
    public MessageRouteArg? DropPetResponse(Pet_DropPet.response answer, long rid) => new() { petCodeSys = answer.code };

    private static IEnumerable<PetInfoChange> Changes(PetInfo pet,
        (long level, long exp, long hp, long allegiance, string name, long status, bool isFusionEgg) old)
    {
        // Experience going from 100 to 150 gives addExp 50. Each kind of change makes its own
        // entry, so one record can yield several.
        if (pet.exp > old.exp)
            yield return new() { addExp = pet.exp - old.exp, isUp = pet.level != old.level };
        // Such an entry carries only petId and petIndex; the new value must be read from the pet.
        if (pet.hp != old.hp)
            yield return new();
        // Whoever hatches is told of by his own name, and not as an egg that is called something else now.
        if (!string.IsNullOrEmpty(pet.name) && pet.name != old.name && pet.isFusionEgg == old.isFusionEgg)
            yield return new() { beforeName = old.name };
        // A loss is told as well: from 80 to 75 gives -5.
        if (pet.allegiance != old.allegiance)
            yield return new() { allegiance = pet.allegiance - old.allegiance };
        if (pet.status != old.status)
            yield return new();
    }
}

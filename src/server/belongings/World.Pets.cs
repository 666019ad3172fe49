/*
 * Answers a player's requests about carried pets: status, name, release, lock and forgotten
 * skills, the role's own skills included. The methods find the pet by its index, change it in
 * place and send the new state, mostly through Tell. Release is the shared way out of the player's
 * hands, and SetFree adds Remember to it.
 */
namespace Server;

// What a role does with the pets that it carries.
public sealed partial class World
{
    internal const int LongestName = 16;
    internal const long NotResting = 71248;

    internal static IEnumerable<SprotoTypeBase> ChangeStatus(Player player, Pet_PetChangeStatus.request q)
    {
        // MIN and MAX are bounds that can't be chosen themselves.
        if (!player.Pets.TryGetValue(q.petIndex, out var pet) || !IsFree(player) || q.status is <= (long)PetStatus.MIN or >= (long)PetStatus.MAX)
            return [];
        var changed = new Dictionary<long, PetInfo> { [pet.petIndex] = pet };
        // Apart from REST, a status belongs to one pet at a time, so another pet holding it is
        // sent to rest and reported in the same message.
        foreach (var other in player.Pets.Values.Where(p => p != pet && p.status == q.status && q.status != (long)PetStatus.REST))
        {
            other.status = (long)PetStatus.REST;
            changed[other.petIndex] = other;
        }

        // Worked out before the status is overwritten, as both mounting and dismounting change the
        // body that is shown.
        var isAboutRiding = (long)PetStatus.RIDE is var ride && (pet.status == ride || q.status == ride);
        pet.status = q.status;
        if (isAboutRiding)
            ShowBody(player);
        return [new Pet_PetInfo.request { petInfo = changed }];
    }

    internal static IEnumerable<SprotoTypeBase> Rename(Player player, Pet_ChangePetName.request q)
    {
        // The length counts after trimming, from 1 to 16. Control characters and angle brackets
        // are refused; the response is the same either way.
        if (player.Pets.TryGetValue(q.petIndex, out var pet) && q.petName?.Trim() is { Length: > 0 and <= LongestName } name && !name.Any(c => char.IsControl(c) || c is '<' or '>'))
        {
            pet.name = name;
            Tell(player, pet);
        }

        return [new Pet_ChangePetName.response()];
    }

    internal static IEnumerable<SprotoTypeBase> SetFree(Player player, Pet_DropPet.request q)
    {
        if (!player.Pets.TryGetValue(q.petIndex, out var pet) || pet.petLock != 0)
            return [];
        // A locked pet is passed over silently, but one that isn't resting gets a message.
        if (pet.status != (long)PetStatus.REST)
            return [Tell(NotResting)];
        Release(player, pet);
        player.World.Remember(player, pet);
        return [];
    }

    internal static IEnumerable<SprotoTypeBase> Lock(Player player, NewPet_NewPetLock.request q)
    {
        if (player.Pets.TryGetValue(q.petIndex, out var pet))
        {
            pet.petLock = pet.petLock == 0 ? 1 : 0;
            Tell(player, pet);
        }

        // An unknown index leaves pet null, so isOK tells whether there was a pet to switch, not
        // whether it is now locked.
        return [new NewPet_NewPetLock.response { isOK = pet != null }];
    }

    internal static IEnumerable<SprotoTypeBase> Forget(Player player, Pet_ForgetPetSkill.request q)
    {
        // The field is called after the skill and holds its place.
        if (player.Pets.TryGetValue(q.petIndex, out var pet))
        {
            SettleSkills(pet);
            // Only taught skills can be forgotten. With no skill list the comparison with null is
            // false, so score and message are skipped too.
            if (pet.skills?.RemoveAll(s => s.skillPos == q.skillId && s.skillType == PetMaker.Taught) > 0)
            {
                pet.score = PetMaker.Score(pet);
                Tell(player, pet);
            }
        }

        return [];
    }

    internal static IEnumerable<SprotoTypeBase> Forget(Player player, Role_ForgetRoleSkill.request q)
    {
        var role = player.Role;
        // The remaining skills are sent only if something was removed; a missing list counts as
        // nothing removed.
        return role.skills?.RemoveAll(s => s.skillId == q.skillId) > 0 ? [new Role_RoleInfo.request { roleAttr = new() { rid = role.rid, skills = role.skills } }] : [];
    }

    internal static void Tell(Player player, PetInfo pet) => player.Send(new Pet_PetInfo.request { petInfo = new() { [pet.petIndex] = pet } });

    /// <summary>Out of the role's hands; what becomes of it is the caller's.</summary>
    internal static void Release(Player player, PetInfo pet)
    {
        player.Pets.Remove(pet.petIndex);
        // The player is sent an entry under the old index with petId -1 in place of the pet. The
        // PetInfo itself isn't altered, so the caller can still use it.
        player.Send(new Pet_PetInfo.request { petInfo = new() { [pet.petIndex] = new() { petIndex = pet.petIndex, petId = -1 } } });
        // Comes after the removal, so that the body is shown without the ridden pet among those
        // carried.
        if (pet.status == (long)PetStatus.RIDE)
            ShowBody(player);
    }
}

/*
 * Lets a player spend life and mana to heal himself, a team mate in view or one of his pets. The
 * request handler finds out who is meant and passes a friend or a pet to the second Heal, which
 * does all the checks before it changes anything. Its result is the reason for a refusal, or 0,
 * and the handler turns that into a message and a response.
 */
namespace Server;

// Magic that heals between battles.
internal sealed partial class Character
{
    /// <summary>A role with itself or somebody of its team in view, or one of its pets.</summary>
    [Rule(Needs.Peace)]
    internal IEnumerable<SprotoTypeBase> Heal(Player player, NewRole_HealBySkill.request q)
    {
        var role = player.Role;
        // Somebody outside the team gives null, as does having no team, and ends in TooFarAway
        // below.
        var mate = q.targetRid == role.rid ? player : player.Team?.Find(member => member.Role.rid == q.targetRid);
        var friend = mate == player || player.Near().Contains(mate) ? mate : null;
        // A targetRid of 0 means a pet. If its index is unknown, both targets are null and nobody
        // counts as hurt.
        var fault = friend == null && q.targetRid != 0 ? mate is { Online: false } ? TextId.NotOnline : TextId.TooFarAway
            : Heal(player, q.skillId, q.skillLevel, friend, q.targetRid == 0 ? player.Pets.GetValueOrDefault(q.targetRidPetIndex) : null);
        if (fault != 0)
            yield return Tell(fault);
        yield return new NewRole_HealBySkill.response { isOK = fault == 0 };
    }

    /// <summary>Heals whichever of the two is given. Says why not, or 0.</summary>
    internal TextId Heal(Player player, long skill, long level, Player? friend, PetInfo? pet)
    {
        var role = player.Role;
        var magic = Magic.Of(Tables, skill, level);
        var (ownLife, mana) = Battlefield.CostOf(magic?.Row, role);
        var life = magic is { RestoresLife: true } ? magic.Life(role.physicalAttack) : 0;
        // A comparison with null is false, so a target that isn't given never counts as hurt.
        var isHurt = friend?.Role.hp < friend?.Role.hpMax || pet?.hp < pet?.hpMax;
        // The first fault found is the one told. The caster must keep at least 1 life: a cost of
        // 20 needs 21.
        var fault = !IsFree(player) ? TextId.ForbiddenInBattle
            : life <= 0 || level < 1 || !role.skills.OrEmpty().Exists(s => s.skillId == skill && s.skillLevel >= level)
                ? TextId.HealingUseless
            : role.hp <= ownLife ? TextId.LifeTooLowForSkill
            : !isHurt ? TextId.LifeIsFull
            : role.mp < mana ? TextId.ManaTooLowToHeal : 0;
        if (fault != 0)
            return fault;
        (role.hp, role.mp) = (role.hp - ownLife, role.mp - mana);
        if (friend != null)
        {
            // The cost is off already, which counts when the friend is the caster: 50 life, less
            // 10, plus 30 healed makes 70.
            friend.Role.hp = Math.Min(friend.Role.hpMax, friend.Role.hp + life);
            friend.TellSelf(new() { hp = friend.Role.hp });
        }

        if (pet != null)
        {
            pet.hp = Math.Min(pet.hpMax, pet.hp + life);
            Pets.Tell(player, pet);
        }

        player.TellSelf(new() { hp = role.hp, mp = role.mp });
        if (player.Team is { } team)
            Teams.TellChanges(team);
        return 0;
    }
}

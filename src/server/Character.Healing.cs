namespace Server;

// Magic that heals between battles.
internal sealed partial class Character
{
    /// <summary>A role with itself or somebody of its team in view, or one of its pets.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Heal(Player player, NewRole_HealBySkill.request q)
    {
        var role = player.Role;
        var cost = Tables?.GetSkillBattleByID(q.skillId * 1000 + q.skillLevel, null)?.costNum?.max ?? 0;
        var life = (long)(Fight.HealingOf(q.skillId) * role.physicalAttack);
        var friend = q.targetRid == role.rid ? player : player.Near().FirstOrDefault(p => p.Role.rid == q.targetRid && p.Role.teamIndex > 0 && p.Role.teamIndex == role.teamIndex);
        var pet = q.targetRid == 0 ? player.Pets.GetValueOrDefault(q.targetRidPetIndex) : null;
        var isAble = life > 0 && IsFree(player) && role.mp >= cost && role.skills.OrEmpty().Exists(s => s.skillId == q.skillId && s.skillLevel >= q.skillLevel) && (friend ?? (object?)pet) != null;
        if (isAble)
        {
            role.mp -= cost;
            if (friend != null)
            {
                friend.Role.hp = Math.Min(friend.Role.hpMax, friend.Role.hp + life);
                friend.Send(new Role_RoleInfo.request { roleAttr = new() { rid = friend.Role.rid, hp = friend.Role.hp } });
            }

            if (pet != null)
            {
                pet.hp = Math.Min(pet.hpMax, pet.hp + life);
                yield return new Pet_PetInfo.request { petInfo = new() { [pet.petIndex] = pet } };
            }

            yield return new Role_RoleInfo.request { roleAttr = new() { rid = role.rid, mp = role.mp } };
        }

        yield return new NewRole_HealBySkill.response { isOK = isAble };
    }
}

namespace Client;

/// <summary>What a role had when its line broke. The server may still have done what was asked last, or ended a battle, and nobody
/// has heard what came of it.</summary>
public sealed class BeforeLoss(Role role)
{
    private readonly List<(long Id, long Number, long Until)> _items = [.. ItemsOf(role)];
    private readonly Dictionary<(long Place, long Number), (string Name, long Level, long Exp)> _pets =
        role.petInfos.Values.ToDictionary(KeyOf, pet => (pet.name, pet.level, pet.exp));

    private readonly Dictionary<(long Place, long Number), HashSet<(long Id, long Level)>> _skills =
        role.petInfos.Values.ToDictionary(KeyOf, pet => SkillsOf(pet).ToHashSet());

    private readonly RoleAttr _then = new(role.roleAttr.encode());

    public bool WasFighting => _then.status == (long)RoleStatus.BATTLE;

    /// <summary>As if the levels gained since had been empty then: what is more now was learned.</summary>
    public Role Then()
    {
        var now = role.roleAttr;
        return new()
        {
            roleAttr = new(_then.encode()) { exp = now.exp - Learned((_then.level, _then.exp), (now.level, now.exp)) },
        };
    }

    /// <summary>By kinds, for things may have moved. Of what has expired the server tells, and may not have taken it yet.</summary>
    public ILookup<bool, ItemAddInfo> ItemsSince(long now) => ItemsOf(role)
        .Concat(_items.Select(item => item with { Number = -item.Number }))
        .Where(item => item.Until <= 0 || item.Until > now)
        .GroupBy(item => item.Id, item => item.Number).Select(kind => (Id: kind.Key, Change: kind.Sum())).Where(kind => kind.Change != 0)
        .ToLookup(kind => kind.Change > 0, kind => new ItemAddInfo { itemId = kind.Id, itemNum = Math.Abs(kind.Change) });

    private static IEnumerable<(long Id, long Number, long Until)> ItemsOf(Role role) =>
        role.itemInfos.Values.Select(item => (item.itemId, item.overlay, item.limitTime));

    public Dictionary<long, PetInfo> NewPets => role.petInfos.Where(pet => !_pets.ContainsKey(KeyOf(pet.Value))).ToDictionary();

    public Dictionary<long, string> LostPets
    {
        get
        {
            var there = role.petInfos.Values.Select(KeyOf).ToHashSet();
            return _pets.Where(pet => !there.Contains(pet.Key)).ToDictionary(pet => pet.Key.Place, pet => pet.Value.Name);
        }
    }

    public IEnumerable<PetInfoChange> Lessons
    {
        get
        {
            foreach (var pet in role.petInfos.Values)
            {
                if (_pets.TryGetValue(KeyOf(pet), out var before)
                    && Learned((before.Level, before.Exp), (pet.level, pet.exp)) is > 0 and var learned)
                    yield return new() { petIndex = pet.petIndex, addExp = learned, isUp = pet.level != before.Level };
            }
        }
    }

    /// <summary>What pets that were there before can do now.</summary>
    public IEnumerable<(long Pet, long Skill, long Level)> NewSkills =>
        from pet in role.petInfos.Values
        where _skills.ContainsKey(KeyOf(pet))
        from skill in SkillsOf(pet).Except(_skills[KeyOf(pet)])
        select (pet.petIndex, skill.Id, skill.Level);

    /// <summary>Kinds of mounts that the role has learnt to ride.</summary>
    public IEnumerable<long> NewMounts => role.roleAttr.rideRule.OrEmpty().Except(_then.rideRule.OrEmpty());

    private static IEnumerable<(long Id, long Level)> SkillsOf(PetInfo pet) =>
        pet.skills.OrEmpty().Select(skill => (skill.skillId, skill.skillLevel));

    /// <summary>Some of it may have turned into levels.</summary>
    private static long Learned((long Level, long Exp) before, (long Level, long Exp) now)
    {
        for (; before.Level < now.Level; before.Level++)
            now.Exp += Singleton<PetLogic>.Instance.GetNextLevelExp((int)before.Level);
        return now.Exp - before.Exp;
    }

    private static (long, long) KeyOf(PetInfo pet) => (pet.petIndex, pet.uniqueIndex);
}

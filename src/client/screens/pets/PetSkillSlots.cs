namespace Client;

/// <summary>What one place of a pet's skills holds; the index counts the skills that the pet has, -1 for none of them.</summary>
public readonly record struct PetSkillSlot(SkillDefine? Skill, SkillInfo? Learned, int Index, bool IsLocked);

/// <summary>
/// The places of a pet's skills: first the two that every pet knows, under the old rule; then the learned ones, each at
/// its own place or at the first free one; then room for more; last the places that are still to be bought. An egg learns nothing.
/// </summary>
public sealed class PetSkillSlots
{
    public readonly List<SkillDefine?> skillDefines = [];

    /// <summary>By place, counted from 1: the index among the pet's skills.</summary>
    public readonly Dictionary<int, int> skilPoss = [];

    public readonly List<int> noskillPos = [];
    public readonly int lockSkill;

    /// <summary>How far the places that the server knows lie behind those shown.</summary>
    public readonly int Offset;

    private readonly List<SkillInfo> _learned;

    public PetSkillSlots(PetInfo pet, bool hasCommon)
    {
        Offset = hasCommon ? Lessons.KnownToAll.Length : 0;
        _learned = pet.skills.OrEmpty();
        if (pet.skills == null)
            return;

        var (pets, rows) = (Singleton<PetLogic>.Instance, Common.m_Configs);
        for (var i = 0; i < Offset; i++)
        {
            skillDefines.Add(rows.GetSkillByID(Lessons.KnownToAll[i]));
            skilPoss[i + 1] = -1;
        }

        // Kinds of pets list what all know among their own.
        var shown = Enumerable.Range(0, _learned.Count)
            .Where(i => !hasCommon || !Lessons.KnownToAll.Contains(_learned[i].skillId)).ToList();
        var room = pet.isFusionEgg ? 0 : Math.Max(0, pets.GetPetLeftStudySkillNum(pet));
        skillDefines.AddRange(shown.Select(i => rows.GetSkillByID(_learned[i].skillId)));
        skillDefines.AddRange(Enumerable.Repeat<SkillDefine?>(null, room));
        lockSkill = pet.isFusionEgg ? 0 : pets.GetPetLockSkill(pet);

        // A pet that has lost a skill of its own has a place less than when they were given.
        var open = Count - lockSkill;
        foreach (var i in shown)
        {
            var place = (int)_learned[i].skillPos + Offset;
            if (place > Offset && place <= open)
                skilPoss[place] = i;
            else
                noskillPos.Add(i);
        }

        foreach (var index in noskillPos)
        {
            if (Enumerable.Range(1, skillDefines.Count).FirstOrDefault(place => !skilPoss.ContainsKey(place)) is > 0 and var free)
                skilPoss[free] = index;
        }
    }

    public int Count => skillDefines.Count;

    /// <summary>What a cell shows, counted from 0.</summary>
    public PetSkillSlot this[int cell]
    {
        get
        {
            if (cell < Offset)
                return new(skillDefines[cell], null, -1, false);
            if (cell + lockSkill >= Count)
                return new(null, null, -1, true);
            if (!skilPoss.TryGetValue(cell + 1, out var index) || index < 0 || index >= _learned.Count)
                return new(null, null, -1, false);
            return new(Common.m_Configs.GetSkillByID(_learned[index].skillId), _learned[index], index, false);
        }
    }
}

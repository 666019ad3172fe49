namespace Server;

// What keeps states off, and what makes them stick.
internal sealed partial class Fight
{
    private const int PerLevel = 4;

    /// <summary>How many states of a kind in a hundred a role keeps off, by what it wears and by its vitality.</summary>
    internal static long ResistanceOf(RoleAttr role, Effect kind) => role.vitality * 40 / 627 + kind switch
    {
        Effect.LosesLife => role.poisonResist,
        Effect.IsConfused => role.chaosResist,
        Effect.IsParalysed => role.paralysisResist,
        Effect.Sleeps => role.sleepResist,
        Effect.IsStone => role.stoneResist,
        Effect.IsDizzy => role.dizzinessResist,
        Effect.IsBarred => role.barrierResist,
        _ => 0,
    };

    /// <summary>How much of that resistance somebody breaks with the best skill he has for such a state.</summary>
    internal static long MasteryOf(Configs tables, IEnumerable<SkillInfo> skills, Effect kind) =>
        skills.Where(skill => tables.GetSkillWorkByID(skill.skillId) is { state: > 0 and var state } && Causes(tables, state, kind))
            .Select(skill => skill.skillLevel * PerLevel).DefaultIfEmpty().Max();

    private static bool Causes(Configs tables, long state, Effect kind) =>
        tables.GetSkillStatusByID((int)state * 1000 + 1)?.statusEffect?.Exists(e => (int)e.statusType == (int)kind) == true;

    /// <summary>Of a hundred casts of a skill, on how many its state sticks.</summary>
    private long ChanceOf(Magic magic, Fighter target)
    {
        var resistance = target is { IsCharacter: true, Player.Role: { } role }
            ? EffectsOf(new() { type = magic.Work.state, level = 1 }).Select(e => ResistanceOf(role, (Effect)(int)e.statusType))
                .DefaultIfEmpty().Max() : 0;
        return magic.Work.chance * (100 - Math.Clamp(resistance - magic.Level * PerLevel, 0, 100)) / 100;
    }
}

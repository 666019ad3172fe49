/*
 * Builds the effect of one skill at one level from three tables: the skill itself decides who it
 * aims at and whether it is physical or double, its battle row is kept whole, and its work row
 * gives power, element and state. Only Of fills the derived values, so callers must expect null.
 */
namespace Server;

/// <summary>What a skill of some level does, put together from its rows.</summary>
internal sealed record Magic(SkillBattleDefine Row)
{
    private const long Plain = 1, Commands = 7000;

    public double Power { get; private init; } = 1;
    public (long, long, long, long)? Element { get; private init; }
    public long State { get; private init; }
    public int StateChance { get; private init; }
    public bool Heals { get; private init; }
    public bool IsPhysical { get; private init; }
    public bool IsDouble { get; private init; }
    public bool Revives => Row.healRule == 2;
    public bool IsMeditation => Row.mpRule is { addPro: >= 1 } or { addNumber: >= 1 };

    /// <summary>Nothing for what isn't cast: plain blows, commands and lasting gifts.</summary>
    public static Magic? Of(Configs? tables, long skill, long level)
    {
        // Skill 12 at level 3 looks for battle row 12003; without that row there is no magic.
        if (skill is Plain or >= Commands || tables?.GetSkillByID(skill, null) is not { isPassive: false } kind
            || tables.GetSkillBattleByID(skill * 1000 + level, null) is not { } row)
            return null;
        // A missing work row is allowed: power stays 100 / 100 = 1, with no element and no state.
        var work = tables.GetSkillWorkByID(skill, null);
        return new(row)
        {
            Power = (work?.power ?? 100) / 100.0,
            Element = work is { earth: 0, water: 0, fire: 0, wind: 0 } or null ? null : (work.earth, work.water, work.fire, work.wind),
            State = work?.state ?? 0,
            StateChance = work?.chance ?? 0,
            Heals = kind.target is > 200 and < 300,
            IsPhysical = kind.skillType == 1,
            IsDouble = kind.skillCombo > 1,
        };
    }
}

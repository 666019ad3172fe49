namespace Rules;

/// <summary>What a skill of some level does, put together from its rows.</summary>
public sealed record Magic(SkillDefine Kind, SkillBattleDefine Row, SkillWorkDefine Work)
{
    private const long Plain = 1, Commands = 7000;
    private const double PerLevel = 0.08;

    public long Level => Row.ID % 1000;

    /// <summary>Of a plain blow, or of the caster's attack.</summary>
    public double Power => Work.power / 100.0 * (1 + PerLevel * (Level - 1));

    public (long, long, long, long)? Element =>
        Work is { earth: 0, water: 0, fire: 0, wind: 0 } ? null : (Work.earth, Work.water, Work.fire, Work.wind);

    public bool IsPhysical => Kind.skillType == 1;
    public bool IsDouble => Kind.skillCombo > 1;
    public bool Revives => Row.healRule == 2;
    public bool RestoresLife => Row.healEx.heal > 0 && !Revives;
    public bool RestoresMana => Row.healEx.mpHeal > 0 || Row.mpRule is { addPro: >= 1 } or { addNumber: >= 1 };

    /// <summary>Whether a thing that does this is a meal.</summary>
    public bool Feeds => RestoresLife || RestoresMana;

    /// <summary>Whoever lacks nothing has nothing of it.</summary>
    public bool OnlyFeeds => Feeds && !Revives && Work is { state: 0, raises: skillRaises.nothing };

    /// <summary>Rather than harms.</summary>
    public bool Helps => Revives || Feeds || ((BattleTarget)Kind.target).IsOwnSide;

    /// <summary>How much it hurts one enemy, all its blows together: a plain one is 1.</summary>
    public double Harm => Helps ? 0 : IsDouble ? 2 * Power : Power;

    /// <summary>Whether roles can use it at all, and with a weapon that flies at its target, or one that doesn't.</summary>
    public bool Suits(bool isMissile) => Kind.skillClass <= 2 && Kind.skillTypeEx != (isMissile ? 1 : 2);

    /// <summary>How much life it restores when somebody of this attack casts it.</summary>
    public long Life(long attack) => Row.healEx.heal > 0 ? Row.healEx.heal + (long)(Power * attack) : Revives ? 1 : 0;

    /// <summary>How much mana it restores to somebody who has room for so much.</summary>
    public long Mana(long most) => Row.healEx.mpHeal + Row.mpRule.addNumber + Row.mpRule.addPro * most / 1000;

    /// <summary>Nothing for what isn't cast: plain blows, commands and lasting gifts.</summary>
    public static Magic? Of(Configs tables, long skill, long level) =>
        skill is not (Plain or >= Commands) && tables.GetSkillByID(skill) is { isPassive: false } kind
            && tables.GetSkillBattleByID(skill * 1000 + level) is { } row
            ? new(kind, row, tables.GetSkillWorkByID(skill) ?? new()) : null;

    /// <summary>What a thing does that is used in battle, or eaten outside.</summary>
    public static Magic? Of(Configs tables, ItemInfo thing) =>
        tables.GetItemByID(thing.itemId) is { skillBattleId: > 0 and var skill } ? Of(tables, skill / 1000, skill % 1000) : null;

    /// <summary>The skill that a pet uses whom nobody commands: the one that was chosen for it, or else its strongest blow. Nothing if it
    /// strikes.</summary>
    public static SkillInfo? OfPet(Configs tables, string? chosen, List<SkillInfo> able)
    {
        double Harm(SkillInfo skill) => Of(tables, skill.skillId, skill.skillLevel)?.Harm ?? 0;
        return able.Find(skill => $"{skill.skillId}" == chosen) ?? able.Where(skill => Harm(skill) > 1).MaxBy(Harm);
    }
}

using static SprotoType.Battle_BattleCmdSeq.request;

namespace Server;

// States that last, and do what their rows say; what keeps them off, and what makes them stick.
internal sealed partial class Battlefield
{
    /// <summary>The types of their effects; those with a measure have it in percent.</summary>
    internal enum Effect
    {
        LosesLife = 1101, IsSlower = 1201, IsShielded = 1301, GainsLife = 1401, HasThorns = 1601, IsCharged = 1701, IsSilent = 2003,
        IsConfused = 2102, IsParalysed = 2103, Sleeps = 2104, IsStone = 2105, IsDizzy = 2107, IsBarred = 2108,
    }

    private const long Added = 1, Removed = 2;
    private const int ResistancePerLevel = 4;

    private static List<statusEffect> EffectsOf(Configs tables, long state, long level = 1) =>
        tables.GetSkillStatusByID(state * 1000 + level)?.statusEffect ?? [];
    private List<statusEffect> EffectsOf(BuffInfo state) => EffectsOf(world.Tables, state.type, state.level);

    private bool Has(BuffInfo state, Effect effect) => EffectsOf(state).Any(e => (int)e.statusType == (int)effect);

    private bool Has(Fighter f, params Effect[] effects) =>
        f.States.Values.Any(state => Array.Exists(effects, effect => Has(state, effect)));

    /// <summary>How strong an effect is, all states of a fighter together.</summary>
    private int Measure(Fighter f, Effect effect) =>
        f.States.Values.SelectMany(EffectsOf).Where(e => (int)e.statusType == (int)effect).Sum(e => e.para1);

    /// <summary>What is left of a whole that a state makes smaller, in percent.</summary>
    private int LeftBy(Fighter f, Effect effect) => Math.Max(0, 100 - Measure(f, effect));

    private double SpeedOf(Fighter f) => f.Speed * LeftBy(f, Effect.IsSlower) / 100.0;

    private bool CanAct(Fighter f) =>
        !Has(f, Effect.IsParalysed, Effect.Sleeps, Effect.IsStone, Effect.IsDizzy, Effect.IsBarred);

    public bool IsCharged(Fighter f) => Has(f, Effect.IsCharged);

    private void Wake(Fighter f, BattleDamageInfo hit) => Free(f, hit, state => Has(state, Effect.Sleeps));

    private static void Free(Fighter f, BattleDamageInfo hit, Func<BuffInfo, bool> isOver)
    {
        foreach (var (index, _) in f.States.Where(state => isOver(state.Value)).ToList())
        {
            f.States.Remove(index);
            Show(hit, new() { index = index, battleNo = f.Place, opType = Removed });
        }
    }

    /// <summary>Life goes and comes at the end of a turn, and every state wears off. Whoever has fallen gets up without any.</summary>
    private void PassStates()
    {
        var changed = _fighters.Where(f => f.IsUp && (Has(f, Effect.GainsLife) || LossOf(f) > 0)).ToList();
        if (changed.Count > 0)
            Step(BattleCmd.DOT_HOT, [changed[0]], [.. changed.Select(LastingChange)]);

        Covers.Age(Steps.LastOrDefault());
        foreach (var fighter in _fighters)
        {
            foreach (var (index, state) in fighter.States.ToList())
            {
                if (--state.turn <= 0 || !fighter.IsUp)
                    fighter.States.Remove(index);
            }
        }
    }

    /// <summary>Nothing hurts stone, no poison either.</summary>
    private int LossOf(Fighter f) => Has(f, Effect.IsStone) ? 0 : Measure(f, Effect.LosesLife);

    /// <summary>Nobody dies of it.</summary>
    private BattleDamageInfo LastingChange(Fighter f)
    {
        var change = f.Attr.hpMax * (Measure(f, Effect.GainsLife) - LossOf(f)) / 100;
        var hit = new BattleDamageInfo
        {
            battleNo = f.Place,
            damageType = (long)(change > 0 ? BattleDamage.HEAL_HP : BattleDamage.DOT_MAGIC),
        };
        if (change > 0)
            hit.heal = Math.Min(change, f.Attr.hpMax - f.Attr.hp);
        else
            hit.damage = Math.Min(f.Attr.hp - 1, Math.Max(1, -change));
        f.Attr.hp += hit.heal - hit.damage;
        return hit;
    }

    private static void Put(Fighter target, SkillWorkDefine work, BattleDamageInfo hit)
    {
        var buff = new BuffInfo
        {
            index = work.state,
            type = work.state,
            level = 1,
            turn = work.turns,
            overlay = 1,
            battleNo = target.Place,
            opType = Added,
        };
        target.States[work.state] = buff;
        Show(hit, buff);
    }

    private static void Show(BattleDamageInfo hit, BuffInfo change) =>
        (hit.afterBuff ??= []).Add(new() { battleNo = change.battleNo, buffInfo = [change] });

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
        skills.Where(skill => tables.GetSkillWorkByID(skill.skillId) is { state: > 0 and var state }
                && EffectsOf(tables, state).Any(e => (int)e.statusType == (int)kind))
            .Select(skill => skill.skillLevel * ResistancePerLevel).DefaultIfEmpty().Max();

    /// <summary>Of a hundred casts of a skill, on how many its state sticks.</summary>
    private long ChanceOf(Magic magic, Fighter target)
    {
        var resistance = target is { IsCharacter: true, Player.Role: { } role }
            ? EffectsOf(world.Tables, magic.Work.state).Select(e => ResistanceOf(role, (Effect)(int)e.statusType))
                .DefaultIfEmpty().Max() : 0;
        return magic.Work.chance * (100 - Math.Clamp(resistance - magic.Level * ResistancePerLevel, 0, 100)) / 100;
    }
}

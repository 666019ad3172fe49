/*
 * Keeps the lasting states of fighters and answers what they do from the effects in their rows.
 * Put adds a state, Free and Wake take states off early, and these note the change in the hit at
 * hand. PassStates closes a turn: life is gained or lost first, then the turns of every state are
 * counted down. Has and Measure look the rows up at each question, so a change in States counts at
 * once.
 */
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Server;

// States that last, and do what their rows say.
internal sealed partial class Fight
{
    /// <summary>The types of their effects; those with a measure have it in percent.</summary>
    internal enum Effect
    {
        /// <summary>
        /// The numbers are compared directly with statusType in the rows, so they must match the
        /// tables.
        /// </summary>
        LosesLife = 1101, IsSlower = 1201, IsShielded = 1301, GainsLife = 1401, HasThorns = 1601, IsSilent = 2003,
        IsConfused = 2102, IsParalysed = 2103, Sleeps = 2104, IsStone = 2105, IsDizzy = 2107, IsBarred = 2108,
    }

    private const long Added = 1, Removed = 2;

    /// <summary>
    /// The row's key joins type and level: type 12 at level 1 is row 12001. A state without a row
    /// has no effects.
    /// </summary>
    private IEnumerable<statusEffect> EffectsOf(BuffInfo state) =>
        (world.Tables.GetSkillStatusByID(state.type * 1000 + state.level)?.statusEffect).OrEmpty();

    private bool Has(BuffInfo state, Effect effect) => EffectsOf(state).Any(e => (int)e.statusType == (int)effect);

    private bool Has(Fighter f, params Effect[] effects) =>
        f.States.Values.Any(state => Array.Exists(effects, effect => Has(state, effect)));

    /// <summary>How strong an effect is, all states of a fighter together.</summary>
    private int Measure(Fighter f, Effect effect) => Math.Min(100,
        f.States.Values.SelectMany(EffectsOf).Where(e => (int)e.statusType == (int)effect).Sum(e => e.para1));

    /// <summary>
    /// A measure of 30 turns a speed of 200 into 140; as Measure stops at 100, slowing can't push
    /// it below 0.
    /// </summary>
    private double SpeedOf(Fighter f) => f.Speed * (100 - Measure(f, Effect.IsSlower)) / 100.0;

    /// <summary>
    /// Silence and confusion are not among these, so they don't stop a fighter here.
    /// </summary>
    private bool CanAct(Fighter f) =>
        !Has(f, Effect.IsParalysed, Effect.Sleeps, Effect.IsStone, Effect.IsDizzy, Effect.IsBarred);

    private void Wake(Fighter f, BattleDamageInfo hit) => Free(f, hit, state => Has(state, Effect.Sleeps));

    private static void Free(Fighter f, BattleDamageInfo hit, Func<BuffInfo, bool> isOver)
    {
        // Matches are copied before removal, so that States isn't changed while it is being
        // walked.
        foreach (var (index, _) in f.States.Where(state => isOver(state.Value)).ToList())
        {
            f.States.Remove(index);
            Show(hit, new() { index = index, battleNo = f.Place, opType = Removed });
        }
    }

    /// <summary>Life goes and comes at the end of a turn, and every state wears off. Whoever has fallen gets up without any.</summary>
    private void PassStates()
    {
        // Chosen before anything wears off, so a state in its last turn still has its effect.
        var changed = _fighters.Where(f => f.IsUp && (Has(f, Effect.GainsLife) || LossOf(f) > 0)).ToList();
        if (changed.Count > 0)
            Step(BattleCmd.DOT_HOT, [changed[0]], [.. changed.Select(LastingChange)]);

        AgeCovers();
        foreach (var fighter in _fighters)
        {
            foreach (var (index, state) in fighter.States.ToList())
            {
                // The count is lowered in the stored state itself: one put on for 3 turns goes at
                // the third pass.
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
        // Gain and loss are offset first: with 1000 life at most, 5 percent gained and 12 lost
        // make -70.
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
        // Keyed by the state, so putting the same one on again replaces it and restarts its turns
        // instead of stacking.
        target.States[work.state] = buff;
        Show(hit, buff);
    }

    /// <summary>
    /// The list is made at the first change, and each change gets an entry of its own.
    /// </summary>
    private static void Show(BattleDamageInfo hit, BuffInfo change) =>
        (hit.afterBuff ??= []).Add(new() { battleNo = change.battleNo, buffInfo = [change] });
}

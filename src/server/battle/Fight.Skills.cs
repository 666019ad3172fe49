using static SprotoType.Battle_BattleCmdSeq.request;

namespace Server;

// What the skills of the sample world do.
internal sealed partial class Fight
{
    private static readonly (long, long, long, long) _earth = (100, 0, 0, 0), _water = (0, 100, 0, 0),
        _fire = (0, 0, 100, 0), _wind = (0, 0, 0, 100);

    private static readonly Dictionary<long, Magic> Magics = new()
    {
        [2] = new(0.9) { Element = _fire },
        [10] = new(1.3) { Element = _fire },
        [11] = new(0.9) { Element = _fire, IsWide = true },
        [12] = new(1.45) { Element = _wind },
        [13] = new(1.25) { Element = _wind },
        [14] = new(1.25) { Element = _earth },
        [15] = new(1.25) { Element = _water },
        [16] = new(1.15) { Element = _water, State = SlowState },
        [17] = new(0.6) { State = PoisonState },
        [21] = new(0.75) { IsPhysical = true, IsDouble = true },
        [22] = new(1.3) { IsPhysical = true, State = SleepState, StateChance = 35 },
        [23] = new(0.8) { IsPhysical = true, IsWide = true },
        [24] = new(1.1) { IsPhysical = true },
        [31] = new(1.6) { Heals = true },
        [32] = new(0.9) { Heals = true, IsWide = true },
        [33] = new(1.2) { Heals = true, Revives = true },
        [34] = new(0) { Heals = true, IsMeditation = true },
        [35] = new(0) { Heals = true, State = GuardState },
    };

    /// <summary>How much life a skill gives for each point of its caster's strength; 0 for what doesn't heal.</summary>
    internal static double HealingOf(long skill) => Magics.GetValueOrDefault(skill) is { Heals: true } magic ? magic.Power : 0;

    private long CostOf(long skill, long level) => world.Tables?.GetSkillBattleByID(skill * 1000 + level, null)?.costNum?.max ?? 0;

    private void Cast(Fighter actor, Order order)
    {
        var skill = Parse(order.Arg);
        if (!Magics.TryGetValue(skill, out var magic) || actor.Attr.skills?.Find(s => s.skillId == skill) is not { } known)
        {
            Strike(actor, Enemy(actor, order.Target), []);
            return;
        }

        var level = Math.Clamp(Parse(order.ArgEx), 1, Math.Max(1, known.skillLevel));
        if (CostOf(skill, level) > actor.Attr.mp)
        {
            Step(BattleCmd.MAGIC, [actor], [], skill, level, SkillResult.MP_NOT_ENOUGH);
            return;
        }

        actor.Attr.mp -= CostOf(skill, level);
        Work(actor, magic, order.Target, skill, level);
    }

    private void UseItem(Fighter actor, Order order)
    {
        if (actor.Player is not { } player || !player.Items.TryGetValue(Parse(order.Arg), out var item)
            || item.itemStorge != (long)ItemStorge.BAG || world.Tables?.GetItemByID(item.itemId, null) is not { skillBattleId: > 0 } define)
            return;
        var (skill, level) = (define.skillBattleId / 1000, define.skillBattleId % 1000);
        if (!Magics.TryGetValue(skill, out var magic))
            return;
        world.Bag.Take(player, item, 1);
        Work(actor, magic, order.Target, skill, level)?.skillInfo!.healItemId = item.itemId;
    }

    private BattleSequence? Work(Fighter actor, Magic magic, long place, long skill, long level)
    {
        var targets = magic.Heals ? Helped(actor, magic, place) : Struck(actor, magic, place);
        if (targets.Count == 0)
        {
            Step(BattleCmd.MAGIC, [actor], [], skill, level, SkillResult.NO_TARGET);
            return null;
        }

        var power = magic.Power * (1 + 0.08 * (level - 1));
        var hits = targets.Select(target => magic.Heals ? Help(actor, target, magic, power) : Harm(actor, target, magic, power)).ToList();
        var step = Step(BattleCmd.MAGIC, [actor], hits, skill, level);
        if (magic.IsDouble && targets[0].IsUp && (hits[0].flag & (long)BattleFlag.DODGE) == 0)
            HitAgain(actor, targets[0], hits[0], power, skill, level);
        return step;
    }

    private BattleDamageInfo Harm(Fighter actor, Fighter target, Magic magic, double power)
    {
        var hit = Hurt(actor, target, Damage(actor, target, power, magic.Element),
            magic.IsPhysical ? BattleDamage.PHYSICAL : BattleDamage.MAGIC, mayMiss: true);
        if (magic.State != 0 && target is { IsUp: true, IsBoss: false } && hit.damage > 0
            && Dice.Next(100) < magic.StateChance * (100 - ResistanceOf(target)) / 100)
            Put(target, magic.State, hit);
        return hit;
    }

    private static BattleDamageInfo Help(Fighter actor, Fighter target, Magic magic, double power)
    {
        var hit = new BattleDamageInfo { battleNo = target.Place, damageType = (long)BattleDamage.HEAL_HP };
        if (magic.IsMeditation)
        {
            hit.mpRecover = Math.Min(target.Attr.mpMax - target.Attr.mp, target.Attr.mpMax / 3);
            target.Attr.mp += hit.mpRecover;
        }
        else if (power > 0)
        {
            hit.heal = Math.Max(1, Math.Min(target.Attr.hpMax - target.Attr.hp, (long)(power * actor.Attack)));
            target.Attr.hp = Math.Min(target.Attr.hpMax, target.Attr.hp + hit.heal);
            if (target.Mount is { hp: > 0 } mount)
            {
                hit.rideHeal = Math.Min(mount.hpMax - mount.hp, (long)(power * actor.Attack));
                mount.hp += hit.rideHeal;
            }
        }

        if (magic.State != 0)
            Put(target, magic.State, hit);
        return hit;
    }

    /// <summary>The second blow follows before the attacker has turned round.</summary>
    private void HitAgain(Fighter actor, Fighter target, BattleDamageInfo first, double power, long skill, long level)
    {
        var second = Hurt(actor, target, Damage(actor, target, power, null), BattleDamage.PHYSICAL, mayMiss: false);
        first.spurtSkillSeq =
        [
            new()
            {
                passiveSkillBinary = new()
                {
                    attackNos = [actor.Place],
                    skillInfo = new() { skillType = (long)BattleCmd.SPURT, skillId = skill, skillLevel = level },
                    damageInfos = [new() { defenseDamages = [second] }],
                },
            },
        ];
    }

    private List<Fighter> Struck(Fighter actor, Magic magic, long place)
    {
        if (Enemy(actor, place) is not { } first)
            return [];
        return magic.IsWide ? [first, .. Beside(first)] : [first];
    }

    /// <summary>Those who stand next to somebody in its row.</summary>
    private IEnumerable<Fighter> Beside(Fighter one) =>
        _fighters.Where(f => f != one && f.IsUp && f.Place / 5 == one.Place / 5).OrderBy(f => Math.Abs(f.Place - one.Place)).Take(2);

    private List<Fighter> Helped(Fighter actor, Magic magic, long place)
    {
        var own = _fighters.Where(f => f.IsBelow == actor.IsBelow && !f.IsGone && f.IsUp != magic.Revives)
            .OrderBy(f => (double)f.Attr.hp / f.Attr.hpMax).ToList();
        if (magic.IsMeditation)
            return [own.Find(f => f.Place == place && f.Player != null && f.Player == actor.Player) ?? actor];
        var first = own.Find(f => f.Place == place) ?? own.FirstOrDefault();
        return first == null ? [] : magic.IsWide ? own : [first];
    }

    private static long Parse(string text) => long.TryParse(text, out var number) ? number : 0;

    private sealed record Magic(double Power)
    {
        public (long, long, long, long)? Element { get; init; }
        public long State { get; init; }
        public int StateChance { get; init; } = 100;
        public bool Heals { get; init; }
        public bool Revives { get; init; }
        public bool IsWide { get; init; }
        public bool IsPhysical { get; init; }
        public bool IsDouble { get; init; }
        public bool IsMeditation { get; init; }
    }
}

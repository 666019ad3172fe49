using static SprotoType.Battle_BattleCmdSeq.request;

namespace Server;

// What skills do, and whom they reach: one whom their rows allow, and those beside him.
internal sealed partial class Battlefield
{
    /// <summary>From this count on a skill reaches a whole side, and not only those next to its target.</summary>
    private const int WholeSide = 9;

    private const int RowSize = 5;

    private readonly HashSet<long> _said = [];

    public Magic? MagicOf(long skill, long level) => Magic.Of(world.Tables, skill, level);

    /// <summary>What a skill takes of the life and the mana of whoever uses it: at most, or by the dice. Pets pay no mana.</summary>
    internal static (long Life, long Mana) CostOf(SkillBattleDefine? row, RoleAttr of, Random? dice = null)
    {
        var range = row?.costNum ?? new();
        long cost = dice != null && range.min < range.max ? dice.Next(range.min, range.max + 1) : range.max;
        return row?.costRule switch
        {
            101 => (cost, 0),
            102 => (cost * of.hpMax / 1000, 0),
            201 or 202 when of.roleType == (long)RoleType.PET => (0, 0),
            201 => (0, cost),
            202 => (0, cost * of.mpMax / 1000),
            _ => (0, 0),
        };
    }

    private void Cast(Fighter actor, Order order)
    {
        var skill = Parse(order.Arg);
        var known = actor.Attr.skills?.Find(s => s.skillId == skill);
        var level = Math.Clamp(Parse(order.ArgEx), 1, Math.Max(1, known?.skillLevel ?? 1));
        if (known == null || MagicOf(skill, level) is not { } magic)
        {
            Strike(actor, Enemy(actor, order.Target), []);
            return;
        }

        if (RefusalOf(actor, magic) is not SkillResult.SUCCESS and var refusal)
        {
            Step(BattleCmd.MAGIC, [actor], [], skill, level, refusal);
            return;
        }

        var targets = order.IsByItself ? Reached(actor, magic, order.Target) : Targets(actor, magic, order.Target);
        if (targets.Count == 0 || magic.OnlyFeeds && !targets.Exists(target => IsHungry(target, magic)))
        {
            // Nobody is there to read why, and a blow is more than nothing.
            if (order.IsByItself)
                Strike(actor, Enemy(actor, Battles.AnyTarget), []);
            else if (targets.Count > 0)
                Refuse(actor.Player!, TextId.TargetNeedsNoSkill);
            return;
        }

        var (life, mana) = CostOf(magic.Row, actor.Attr, Dice);
        (actor.Attr.hp, actor.Attr.mp) = (Math.Max(1, actor.Attr.hp - life), actor.Attr.mp - mana);
        actor.Uses[magic.Row.ID] = actor.Uses.GetValueOrDefault(magic.Row.ID) + 1;
        Work(actor, magic, targets);
    }

    /// <summary>Why somebody can't use a skill here and now.</summary>
    public SkillResult RefusalOf(Fighter actor, Magic magic)
    {
        var row = magic.Row;
        var (life, mana) = CostOf(row, actor.Attr);
        var isAllowed = !row.banMap.Contains(map) && row.banType switch
        {
            3 => false,
            2 => IsDuel,
            1 => !IsDuel,
            _ => MostUses(row) is not { } most || actor.Uses.GetValueOrDefault(row.ID) < most,
        };
        var isAble = !actor.IsCharacter || magic.Suits(actor.Missile > 0);
        return Has(actor, Effect.IsSilent) ? SkillResult.SEALED
            : !isAllowed || !isAble ? SkillResult.OTHER
            : actor.Attr.hp < life ? SkillResult.HP_NOT_ENOUGH
            : actor.Attr.mp < mana ? SkillResult.MP_NOT_ENOUGH : SkillResult.SUCCESS;
    }

    /// <summary>In one battle. That of the map goes before the general ones.</summary>
    private long? MostUses(SkillBattleDefine row) =>
        (row.useLimitTimes.Find(limit => limit.para1 >= 1 && limit.para1 == map && limit.para2 >= 1)
            ?? row.useLimitTimes.Find(limit => limit is { para1: <= 0, para2: >= 1 }))?.para2
        ?? (row.limitTime is { num: >= 1 and var most } ? most : null);

    private void UseItem(Fighter actor, Order order)
    {
        if (actor.Player is not { } player || !player.Items.TryGetValue(Parse(order.Arg), out var item)
            || Magic.Of(world.Tables, item) is not { } magic || Targets(actor, magic, order.Target) is not { Count: > 0 } targets)
            return;
        var fault = magic.Feeds && !targets.Exists(target => IsHungry(target, magic)) ? TextId.TargetNeedsNoMeal
            : player.Belongings.WhyNot(item, Aim.Use);
        if (fault != 0)
        {
            Refuse(player, fault);
            return;
        }

        world.Bag.Take(player, item, 1);
        if (magic.RestoresLife)
            Fed.Add(player);
        if (magic.Feeds)
            world.Days.Achieve(player, Feat.Meals);

        Work(actor, magic, targets).skillInfo!.healItemId = item.itemId;
    }

    /// <summary>Whether somebody, or his mount, lacks what a meal restores.</summary>
    private static bool IsHungry(Fighter f, Magic meal) =>
        meal.RestoresLife && (f.Attr.hp < f.Attr.hpMax || f.Mount is { hp: > 0 } mount && mount.hp < mount.hpMax)
        || meal.RestoresMana && f.Attr.mp < f.Attr.mpMax;

    /// <summary>Without any the player reads that there is nobody, and nothing is spent.</summary>
    private List<Fighter> Targets(Fighter actor, Magic magic, long place)
    {
        var targets = Reached(actor, magic, place);
        if (targets.Count == 0)
            Step(BattleCmd.MAGIC, [actor], [], magic.Kind.ID, magic.Level, SkillResult.NO_TARGET);
        return targets;
    }

    private BattleSequence Work(Fighter actor, Magic magic, List<Fighter> targets)
    {
        var hits = targets.Select(target => magic.Helps ? Help(actor, target, magic) : Harm(actor, target, magic)).ToList();
        var step = Step(BattleCmd.MAGIC, [actor], hits, magic.Kind.ID, magic.Level);
        // What players are up against, once in a battle.
        if (actor is { Kind: not null, IsBelow: false } && _said.Add(magic.Work.says))
            step.skillInfo!.aiId = magic.Work.says;
        if (magic.Kind.remoteWeapon > 0 && actor.Missile > 0)
            step.skillInfo!.weaponType = actor.Missile;
        if (magic.IsDouble && targets[0].IsUp && (hits[0].flag & (long)BattleFlag.DODGE) == 0)
            HitAgain(actor, targets[0], hits[0], magic);
        return step;
    }

    private BattleDamageInfo Harm(Fighter actor, Fighter target, Magic magic)
    {
        var hit = Hurt(actor, target, Damage(actor, target, magic.Power, magic.Element),
            magic.IsPhysical ? BattleDamage.PHYSICAL : BattleDamage.MAGIC, mayMiss: true);
        if (magic.Work.state != 0 && target is { IsUp: true, IsBoss: false } && hit.damage > 0
            && Dice.Next(100) < ChanceOf(magic, target))
            Put(target, magic.Work, hit);
        if (magic.Work.drain > 0 && hit.damage > 0)
        {
            var share = Math.Max(1, hit.damage * magic.Work.drain / 100);
            // A pet has only lost as much as pets feel.
            var drained = Math.Min(actor.Attr.hpMax - actor.Attr.hp, target.Pet == null ? actor.Feels(share) : share);
            actor.Attr.hp += drained;
            hit.stealInfo = new() { stealHp = drained, battleNo = target.Place };
        }

        return hit;
    }

    private BattleDamageInfo Help(Fighter actor, Fighter target, Magic magic)
    {
        var hit = new BattleDamageInfo { battleNo = target.Place, damageType = (long)BattleDamage.HEAL_HP };
        // Whoever has fallen in this very turn still has them.
        if (magic.Revives)
            Free(target, hit, _ => true);
        hit.mpRecover = Math.Min(target.Attr.mpMax - target.Attr.mp, magic.Mana(target.Attr.mpMax));
        target.Attr.mp += hit.mpRecover;
        // The wild heal each other no faster than they are hurt.
        var life = (long)Math.Ceiling(magic.Life(target.Feels(actor.Attack)) * (actor.Kind == null ? 1 : Fighter.FeltByWild / 100));
        hit.heal = Math.Min(target.Attr.hpMax - target.Attr.hp, life);
        target.Attr.hp += hit.heal;
        if (target.Mount is { hp: > 0 } mount)
        {
            hit.rideHeal = Math.Min(mount.hpMax - mount.hp, life);
            mount.hp += hit.rideHeal;
        }

        if (magic.Work.state != 0)
            Put(target, magic.Work, hit);
        Covers.Raise(actor, target, magic);
        return hit;
    }

    /// <summary>The second blow follows before the attacker has turned round.</summary>
    private void HitAgain(Fighter actor, Fighter target, BattleDamageInfo first, Magic magic)
    {
        var second = Hurt(actor, target, Damage(actor, target, magic.Power, null), BattleDamage.PHYSICAL, mayMiss: false);
        second.shieldAbsorb = target.Shield;
        first.spurtSkillSeq =
            [new() { passiveSkillBinary = Sequence(BattleCmd.SPURT, [actor], [second], magic.Kind.ID, magic.Level) }];
    }

    /// <summary>The one who was chosen, if he may be; else whoever needs it most, or any enemy.</summary>
    private List<Fighter> Reached(Fighter actor, Magic magic, long place)
    {
        var allowed = _fighters.Where(f => !f.IsGone && f.IsUp != magic.Revives && IsAimedAt((BattleTarget)magic.Kind.target, actor, f)
            && !Leaves(actor, f)).ToList();
        var first = allowed.Find(f => f.Place == place)
            ?? (magic.Helps ? allowed.Where(f => f.IsBelow == actor.IsBelow).MinBy(f => PartLeft(f, magic))
                : AnyToHurt(allowed.Where(f => f.IsBelow != actor.IsBelow).ToList()));
        return first == null ? [] : [first, .. Beside(first, magic.Row).Where(f => !Leaves(actor, f))];
    }

    /// <summary>How much he still has of what a skill restores, from nothing to 1. Pets need no mana, nobody a second blessing.</summary>
    public double PartLeft(Fighter f, Magic magic) =>
        !magic.Feeds && HasAlready(f, magic) ? 1
        : !magic.RestoresMana ? (double)f.Attr.hp / f.Attr.hpMax
        : f.Attr.roleType == (long)RoleType.PET ? 1 : (double)f.Attr.mp / f.Attr.mpMax;

    /// <summary>Whether the state or the cover that a skill brings is there.</summary>
    public bool HasAlready(Fighter f, Magic magic) =>
        magic.Work.state != 0 ? f.States.ContainsKey(magic.Work.state) : Covers.IsRaised(magic.Work.raises, f);

    /// <summary>Nobody strikes at stone as long as there is somebody else.</summary>
    private Fighter? AnyToHurt(List<Fighter> enemies) => Any(enemies.Where(f => !Has(f, Effect.IsStone))) ?? Any(enemies);

    public static bool IsAimedAt(BattleTarget rule, Fighter actor, Fighter other)
    {
        var (isFriend, isPet) = (other.IsBelow == actor.IsBelow, other.Attr.roleType == (long)RoleType.PET);
        return rule switch
        {
            BattleTarget.ONLY_SELF => other == actor,
            BattleTarget.ONLY_SELF_LIVE_PET or BattleTarget.ONLY_SELF_FOR_PET => isPet && other.Player == actor.Player,
            BattleTarget.WITHOUT_SELF or BattleTarget.WITHOUT_SELF_LIVE => isFriend && other != actor,
            BattleTarget.ANY_SELF or BattleTarget.ANY_SELF_LIVE or BattleTarget.ANY_SELF_DIE or BattleTarget.SELF_ONE_ROW => isFriend,
            BattleTarget.ANY_SELF_PET or BattleTarget.ANY_SELF_DIE_PET => isFriend && isPet,
            BattleTarget.ANY_ENEMY_PET or BattleTarget.ANY_ENEMY_LIVE_PET or BattleTarget.ANY_ENEMY_DIE_PET => !isFriend && isPet,
            BattleTarget.ANY_LIVE => true,
            BattleTarget.ANY_LIVE_NOT_SELF => other != actor,
            _ => !isFriend,
        };
    }

    /// <summary>Whom a skill reaches besides its target, as clients frame them.</summary>
    public IEnumerable<Fighter> Beside(Fighter one, SkillBattleDefine row)
    {
        var fellows = _fighters.Where(f => f != one && !f.IsGone && f.IsUp == one.IsUp && f.IsBelow == one.IsBelow);
        var sameRow = fellows.Where(f => f.Place / RowSize == one.Place / RowSize).OrderBy(f => Rules.Targets.Away(one.Place, f.Place));
        return (BattleTarget)row.targetEx switch
        {
            BattleTarget.EMEMY_ONE_ROW => sameRow,
            BattleTarget.ENEMY_BEHIND_BACK => fellows.Where(f => f.Place == one.Place - RowSize),
            BattleTarget.ENEMY_LEFT_RIGHT => fellows.Where(f => Math.Abs(f.Place - (one.Place - RowSize)) <= 1),
            _ => (row.targetExNum + 1 >= WholeSide ? fellows : sameRow).Take(row.targetExNum),
        };
    }

    public static long Parse(string text) => long.TryParse(text, out var number) ? number : 0;
}

using static SprotoType.Battle_BattleCmdSeq.request;

namespace Server;

// How much a blow hurts.
internal sealed partial class Battlefield
{
    private const long PlainSkill = 1, PartOfMount = 4;

    /// <summary>Earth holds water, water quenches fire, fire feeds on wind, and wind wears down earth.</summary>
    internal static double Advantage((long Earth, long Water, long Fire, long Wind) a, RoleAttr d)
    {
        var wins = a.Earth * d.water + a.Water * d.fire + a.Fire * d.wind + a.Wind * d.earth;
        var loses = a.Water * d.earth + a.Fire * d.water + a.Wind * d.fire + a.Earth * d.wind;
        return 1 + 0.4 * (wins - loses) / 10_000.0;
    }

    private long Damage(Fighter actor, Fighter target, double power, (long, long, long, long)? element) =>
        Math.Max(1, (long)(Likely(actor, target, power, element) * (0.9 + 0.2 * Dice.NextDouble())));

    /// <summary>On average, and with nothing in between.</summary>
    public double Likely(Fighter actor, Fighter target, double power, (long, long, long, long)? element)
    {
        var of = element ?? (actor.Attr.earth, actor.Attr.water, actor.Attr.fire, actor.Attr.wind);
        var raw = power * actor.Attack * actor.Attack / Math.Max(1, actor.Attack + target.Defense) * Advantage(of, target.Attr);
        raw *= (100 + Covers.BoostOf(of)) / 100.0;
        if (target.Kind != null)
            raw *= Fighter.FeltByWild / 100;
        raw *= (100 + Measure(actor, Effect.IsCharged)) / 100.0;
        if (target.IsGuarding)
            raw /= 2;
        raw *= LeftBy(target, Effect.IsShielded) / 100.0;
        return raw * (100 + (PowerOf(actor)?.damgeAdd ?? 0)) / 100.0 * Math.Max(0, 100 - (PowerOf(target)?.damgeProtect ?? 0)) / 100.0;
    }

    /// <summary>What the VIP level of a fighter's player adds, in percent.</summary>
    private viprequireInfo? PowerOf(Fighter fighter) =>
        fighter.Player?.Role.vip is { level: > 0 } vip ? world.Tables.GetVipByID(vip.level)?.vipPower : null;

    /// <summary>Takes the damage and writes down how it is shown: clients subtract it, and then add what heals.</summary>
    private BattleDamageInfo Hurt(Fighter actor, Fighter target, long damage, BattleDamage type, bool mayMiss)
    {
        var hit = new BattleDamageInfo { battleNo = target.Place, damageType = (long)type };
        var (isHeld, mostDamage) = (!CanAct(target), HoldsOut(target) ? target.Attr.hp - 1 : long.MaxValue);
        if (mostDamage == 0
            || mayMiss && !target.IsGuarding && !isHeld && Dice.Next(100) < 5 + target.Attr.physicalDodge - actor.Attr.physicalHit)
        {
            hit.flag = (long)(type == BattleDamage.PHYSICAL ? BattleFlag.DODGE : BattleFlag.MAGIC_DODGE);
            return hit;
        }

        if (Has(target, Effect.IsStone))
        {
            hit.flag = (long)BattleFlag.INVINCIBLE;
            return hit;
        }

        if (target.IsGuarding)
            hit.flag |= (long)BattleFlag.DEFENSE;
        else if (type == BattleDamage.PHYSICAL && !isHeld && target.Block > 0 && Dice.Next(100) < target.Block)
        {
            hit.flag |= (long)BattleFlag.BLOCK;
            damage = Math.Max(1, damage / 2);
        }

        // A master strikes hard enough: whoever stands up to him can count on what it costs.
        if (!actor.IsBoss && Dice.Next(100) < 10 + actor.Attr.physicalCrit)
        {
            hit.flag |= (long)BattleFlag.CRIT;
            damage = damage * 3 / 2;
        }

        damage = Covers.LeftOf(target, damage, type, hit);
        if (target.Mount is { hp: > 0 } mount)
        {
            hit.rideDamage = Math.Min(mount.hp, damage / PartOfMount);
            mount.hp -= hit.rideDamage;
            damage -= hit.rideDamage;
            hit.rideFlag = mount.hp == 0 ? (long)BattleFlag.ROLE_DIE : 0;
            if (mount.hp == 0)
                target.Attr.ridePetImage = 0;                              // whoever looks on from now on sees it on foot
        }

        damage = Math.Min(damage, mostDamage);
        hit.damage = target.Feels(damage);
        target.Attr.hp = Math.Max(0, target.Attr.hp - hit.damage);
        if (type == BattleDamage.PHYSICAL && Measure(target, Effect.HasThorns) is > 0 and var share)
        {
            // Nobody dies of it, and no spell touches them.
            hit.reflexDamage = Math.Min(actor.Attr.hp - 1, actor.Feels(damage * share / 100));
            actor.Attr.hp -= hit.reflexDamage;
        }

        Wake(target, hit);
        if (!target.IsUp)
            hit.newFlag = [Fall(target, damage)];
        else
            React(target, hit);
        return hit;
    }

    /// <summary>Wild pets that are hit much too hard fly off the field.</summary>
    private static long Fall(Fighter target, long damage)
    {
        if (target is not { IsWild: true, IsBelow: false } || damage * 2 < target.Attr.hpMax * 3)
            return (long)BattleFlag.ROLE_DIE;
        target.IsGone = true;
        return (long)BattleFlag.ROLE_FLY;
    }

    /// <summary>Some cry out when they are badly hurt; a boss calls for help.</summary>
    private void React(Fighter target, BattleDamageInfo hit)
    {
        if (target.Kind == null || target.Attr.hp * 2 >= target.Attr.hpMax)
            return;
        if (!target.HasCried && Dice.Next(100) is < 30 and var luck)
        {
            const int afraid = 1, leavesItToOthers = 2;
            target.HasCried = true;
            var hasOthers = _fighters.Exists(f => f != target && f.IsUp && f.IsBelow == target.IsBelow);
            hit.allEventInfos = [new() { eventId = hasOthers && luck % 2 == 0 ? leavesItToOthers : afraid, triggerNo = target.Place }];
        }

        if (!target.IsBoss || target.HasCalled
            || Enumerable.Range(25, 5).Except(_fighters.Select(f => (int)f.Place)).ToList() is not { Count: > 0 } free)
            return;
        target.HasCalled = true;
        var helper = Fighter.Of(world.Battles.Follower(target.Kind, 0), Math.Max(1, target.Attr.level - 2), free[0]);
        helper.IsNew = true;
        helper.IsTame = true;                                              // nobody takes a boss along
        _fighters.Add(helper);
        hit.monsterCallInfo = new() { [helper.Place] = new() { rolePos = helper.Place, battleRoleInfo = helper.Record(false) } };
    }
}

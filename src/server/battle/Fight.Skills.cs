/*
 * Carries out a fighter's order to cast a skill or to use an item that holds one. Cast checks
 * bans, limits and cost before it pays, UseItem takes the item from the bag, and both end in Work.
 * Work finds targets through Struck or Helped, makes a hit for each with Harm or Help, and records
 * them as one step. Life, mana and states change on the fighters while the hits are made, so the
 * step reports what has already happened.
 */
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Server;

// What skills do, as their rows say.
internal sealed partial class Fight
{
    /// <summary>From this count on a skill reaches a whole side, and not only those next to its target.</summary>
    private const int WholeSide = 9;

    /// <summary>
    /// Callers must expect null: Cast then falls back to a plain strike, and UseItem leaves the
    /// item in the bag.
    /// </summary>
    private Magic? MagicOf(long skill, long level) => Magic.Of(world.Tables, skill, level);

    /// <summary>What a skill takes of the life and the mana of whoever uses it.</summary>
    internal static (long Life, long Mana) CostOf(SkillBattleDefine? row, RoleAttr of)
    {
        long cost = row?.costNum?.max ?? 0;
        // Rules 102 and 202 count in thousandths of the maximum, rounded down: a cost of 50 takes
        // 100 from somebody with 2000. A missing row or another rule costs nothing.
        return row?.costRule switch
        {
            101 => (cost, 0),
            102 => (cost * of.hpMax / 1000, 0),
            201 => (0, cost),
            202 => (0, cost * of.mpMax / 1000),
            _ => (0, 0),
        };
    }

    private void Cast(Fighter actor, Order order)
    {
        var skill = Parse(order.Arg);
        var known = actor.Attr.skills?.Find(s => s.skillId == skill);
        // The client's level is held between 1 and the level learnt, so asking for 9 with level 4
        // known casts level 4, and unreadable text, parsed as 0, casts level 1.
        var level = Math.Clamp(Parse(order.ArgEx), 1, Math.Max(1, known?.skillLevel ?? 1));
        if (known == null || MagicOf(skill, level) is not { } magic)
        {
            Strike(actor, Enemy(actor, order.Target), []);
            return;
        }

        // A refusal is still shown as a step, but it comes before payment and before the use is
        // counted.
        if (RefusalOf(actor, magic.Row) is not SkillResult.SUCCESS and var refusal)
        {
            Step(BattleCmd.MAGIC, [actor], [], skill, level, refusal);
            return;
        }

        // RefusalOf lets through a life cost equal to all the life left, so the floor of 1 keeps
        // the caster from falling by his own skill. Mana needs no floor, as it was found
        // sufficient. Cost and use stay spent even if Work then finds no target.
        var (life, mana) = CostOf(magic.Row, actor.Attr);
        (actor.Attr.hp, actor.Attr.mp) = (Math.Max(1, actor.Attr.hp - life), actor.Attr.mp - mana);
        actor.Uses[magic.Row.ID] = actor.Uses.GetValueOrDefault(magic.Row.ID) + 1;
        Work(actor, magic, order.Target, skill, level);
    }

    /// <summary>Why somebody can't use a skill here and now.</summary>
    private SkillResult RefusalOf(Fighter actor, SkillBattleDefine row)
    {
        var (life, mana) = CostOf(row, actor.Attr);
        // A banned map refuses whatever the ban type says. Use limits are looked up just for types
        // other than 1, 2 and 3, and a skill without a limit passes.
        var isAllowed = !row.banMap.Contains(map) && row.banType switch
        {
            3 => false,
            2 => IsDuel,
            1 => !IsDuel,
            _ => MostUses(row) is not { } most || actor.Uses.GetValueOrDefault(row.ID) < most,
        };
        return !isAllowed ? SkillResult.OTHER : actor.Attr.hp < life ? SkillResult.HP_NOT_ENOUGH
            : actor.Attr.mp < mana ? SkillResult.MP_NOT_ENOUGH : SkillResult.SUCCESS;
    }

    /// <summary>In one battle. That of the map goes before the general one.</summary>
    private long? MostUses(SkillBattleDefine row) =>
        (row.useLimitTimes.Find(limit => limit.para1 >= 1 && limit.para1 == map && limit.para2 >= 1)
            ?? row.useLimitTimes.Find(limit => limit is { para1: <= 0, para2: >= 1 }))?.para2;

    private void UseItem(Fighter actor, Order order)
    {
        // The item must be the player's, lie in the bag and carry a battle skill; otherwise the
        // order passes without a step.
        if (actor.Player is not { } player || !player.Items.TryGetValue(Parse(order.Arg), out var item)
            || item.itemStorge != (long)ItemStorge.BAG || world.Tables?.GetItemByID(item.itemId, null) is not { skillBattleId: > 0 } define)
            return;
        // Skill and level share one number: 12003 is skill 12 at level 3.
        var (skill, level) = (define.skillBattleId / 1000, define.skillBattleId % 1000);
        if (MagicOf(skill, level) is not { } magic)
            return;
        // Taken once the skill is known to exist, but before targets are sought: with nobody to
        // reach, the item is gone and Work returns null, so there is no step to note it on.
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

        // Each level above the first adds 8 percent of the base power: level 6 has 1.4 times that
        // of level 1.
        var power = magic.Power * (1 + 0.08 * (level - 1));
        // The list is built at once and in the order of the targets, so hits[0] belongs to
        // targets[0], which the second blow below relies on.
        var hits = targets.Select(target => magic.Heals ? Help(actor, target, magic, power) : Harm(actor, target, magic, power)).ToList();
        var step = Step(BattleCmd.MAGIC, [actor], hits, skill, level);
        // The first target alone is hit twice, and not if he has fallen or dodged.
        if (magic.IsDouble && targets[0].IsUp && (hits[0].flag & (long)BattleFlag.DODGE) == 0)
            HitAgain(actor, targets[0], hits[0], power, skill, level);
        return step;
    }

    private BattleDamageInfo Harm(Fighter actor, Fighter target, Magic magic, double power)
    {
        var hit = Hurt(actor, target, Damage(actor, target, power, magic.Element),
            magic.IsPhysical ? BattleDamage.PHYSICAL : BattleDamage.MAGIC, mayMiss: true);
        // The state is rolled for after the blow, so a miss, a fall or a boss rules it out. A
        // chance of 60 against a resistance of 25 leaves 60 * 75 / 100 = 45 in a hundred.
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
            // A third of the maximum, but no more than is missing: at 700 of 900 mana it gives
            // 200, not 300. Power plays no part here.
            hit.mpRecover = Math.Min(target.Attr.mpMax - target.Attr.mp, target.Attr.mpMax / 3);
            target.Attr.mp += hit.mpRecover;
        }
        else if (power > 0)
        {
            // At least 1 is shown even at full life, which is why the next line caps the sum
            // again. The mount has no such minimum and may get 0.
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
        // It can't miss, has no element and rolls for no state; its result is nested in the first
        // hit instead of becoming a step of its own.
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

    /// <summary>
    /// The target comes first, then those beside him. Without an enemy the list is empty, and Work
    /// reports that there is no target.
    /// </summary>
    private List<Fighter> Struck(Fighter actor, Magic magic, long place) =>
        Enemy(actor, place) is { } first ? [first, .. Beside(first, magic.Row)] : [];

    /// <summary>Whom a skill reaches besides its target, as clients frame them.</summary>
    private IEnumerable<Fighter> Beside(Fighter one, SkillBattleDefine row)
    {
        const int wholeRow = 602, behind = 603, threeBehind = 604, rowSize = 5;
        // Those beside must be up or fallen just as the target is, so a skill that revives spreads
        // to the fallen and a blow to those standing.
        var fellows = _fighters.Where(f => f != one && !f.IsGone && f.IsUp == one.IsUp && f.IsBelow == one.IsBelow);
        var sameRow = fellows.Where(f => f.Place / rowSize == one.Place / rowSize).OrderBy(f => Math.Abs(f.Place - one.Place));
        // Rows hold five places: for a target at 7, the one behind is at 2, and the three behind
        // are at 1, 2 and 3. Otherwise a count of 2 takes the two nearest in the row, while 8
        // makes 9 with the target and so draws on the whole side.
        return row.targetEx switch
        {
            wholeRow => sameRow,
            behind => fellows.Where(f => f.Place == one.Place - rowSize),
            threeBehind => fellows.Where(f => Math.Abs(f.Place - (one.Place - rowSize)) <= 1),
            _ => (row.targetExNum + 1 >= WholeSide ? fellows : sameRow).Take(row.targetExNum),
        };
    }

    private List<Fighter> Helped(Fighter actor, Magic magic, long place)
    {
        // Weakest first, by share of life; without the cast, whole-number division would make
        // every share below full 0. Reviving looks among the fallen, other help among those
        // standing.
        var own = _fighters.Where(f => f.IsBelow == actor.IsBelow && !f.IsGone && f.IsUp != magic.Revives)
            .OrderBy(f => (double)f.Attr.hp / f.Attr.hpMax).ToList();
        // Meditation serves one fighter of the actor's own player, or the actor himself, and
        // doesn't spread.
        if (magic.IsMeditation)
            return [own.Find(f => f.Place == place && f.Player != null && f.Player == actor.Player) ?? actor];
        return (own.Find(f => f.Place == place) ?? own.FirstOrDefault()) is { } first ? [first, .. Beside(first, magic.Row)] : [];
    }

    /// <summary>
    /// Missing or unreadable text counts as 0 instead of throwing, since orders carry their
    /// arguments as text.
    /// </summary>
    private static long Parse(string text) => long.TryParse(text, out var number) ? number : 0;
}

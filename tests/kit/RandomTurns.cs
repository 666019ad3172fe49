/*
 * Generates random battle turns from a seed. Turn makes a few steps; Step picks a kind, its actors
 * and its hits; Hit may in turn hold further steps, down to a fixed depth. Values are drawn
 * independently, except where a combination would take an own role off the field: mayLeave is
 * passed from Step to Hit for this, and Step corrects captures and trips at the end. All draws
 * come from Dice, so adding, removing or reordering one changes every later result of a seed.
 */
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Tests;

/// <summary>Makes up turns with every kind of step, and with faults that a server should never send.</summary>
public sealed class RandomTurns(int seed)
{
    /// <summary>
    /// Steps of a turn have depth 0, and hits at depth 2 hold no more steps, so at most three steps
    /// lie within one another.
    /// </summary>
    private const int Deepest = 2;

    /// <summary>
    /// Repeated entries are weights: an attack comes up in 3 of 19 draws, an escape in 1. The last
    /// entry is a bare number cast to the enum.
    /// </summary>
    private static readonly BattleCmd[] _kinds =
    [
        BattleCmd.ATTACK, BattleCmd.ATTACK, BattleCmd.ATTACK, BattleCmd.MAGIC, BattleCmd.MAGIC, BattleCmd.MAGIC, BattleCmd.CALL,
        BattleCmd.ESCAPE, BattleCmd.CAPTURE, BattleCmd.EQUIP,
        BattleCmd.EVENT, BattleCmd.DOT_HOT, BattleCmd.NONOESCAPE, BattleCmd.SPURT, BattleCmd.REFLEX, BattleCmd.BEATBACK, BattleCmd.TRIP,
        BattleCmd.DEFENSE, (BattleCmd)77,
    ];

    private static readonly BattleFlag[] _flags =
    [
        BattleFlag.DODGE, BattleFlag.CRIT, BattleFlag.DEFENSE, BattleFlag.INVINCIBLE, BattleFlag.BLOCK, BattleFlag.SHIELD,
        BattleFlag.ROLE_DIE, BattleFlag.PHYSICAL_ABSORB,
        BattleFlag.MISS, BattleFlag.FALLHORSE, BattleFlag.MAGIC_DODGE, BattleFlag.PHYSICAL_REFLEX,
    ];

    private static readonly long[] _weapons = [4, 17, 18, 19, 3];

    /// <summary>
    /// Read from the configuration when the object is made, so the tables must be loaded before.
    /// The same seed gives the same turns only with the same skills.
    /// </summary>
    private readonly long[] _skills = [0, 1, .. Common.m_Configs.Skill.Select(s => s.ID), 12345];

    /// <summary>
    /// Callers may draw from it as well, but that shifts the turns that follow.
    /// </summary>
    public readonly Random Dice = new(seed);

    /// <summary>Own roles stay on the field: whoever leaves it leaves the battle.</summary>
    public static bool MayLeave(long place) => place is not (0 or 1);

    /// <summary>
    /// Zero to four steps, so a turn can be empty.
    /// </summary>
    public List<BattleSequence> Turn() => [.. Enumerable.Range(0, Dice.Next(5)).Select(_ => Step(0))];

    /// <summary>
    /// Of 20 draws one gives place 13, seven give one of the six listed places, and twelve give 20
    /// to 29.
    /// </summary>
    public long Place() => Dice.Next(20) switch { 0 => 13, < 8 => new[] { 0, 1, 2, 5, 6, 7 }[Dice.Next(6)], _ => 20 + Dice.Next(10) };

    /// <summary>
    /// Places 0 and 5 share rid 1, places 1 and 6 share rid 2, and others have 0. Place 5, for
    /// example, becomes rid 1 with roleType 2.
    /// </summary>
    public static BattleRoleInfo Fighter(long place, long image) => new()
    {
        rolePos = place,
        readyStatus = 2,
        roleAttr = new()
        {
            rid = place switch { 0 or 5 => 1, 1 or 6 => 2, _ => 0 },
            roleType = place is 0 or 1 ? 1 : place is 5 or 6 ? 2 : 4,
            name = $"{place}",
            imageId = image,
            level = 5,
            hp = 200,
            hpMax = 200,
            mp = 50,
            mpMax = 50,
            sroleId = 1001,
        },
    };

    private bool Often(int percent) => Dice.Next(100) < percent;

    private BattleSequence Step(int depth)
    {
        var kind = _kinds[Dice.Next(_kinds.Length)];
        List<long> actors = [.. Enumerable.Range(0, Often(15) ? Dice.Next(4) : 1).Select(_ => Place()).Distinct()];
        // These two kinds get exactly one actor, from 20 to 29, so mayLeave holds for them.
        if (kind is BattleCmd.TRIP or BattleCmd.NONOESCAPE)
            actors = [20 + Dice.Next(10)];
        // TrueForAll is true for an empty list, hence the count: a step without actors may not
        // make anybody leave.
        var mayLeave = actors.Count > 0 && actors.TrueForAll(MayLeave);
        var step = new BattleSequence
        {
            attackNos = !mayLeave && Often(2) ? null : actors,
            skillInfo = Often(1) ? null : new()
            {
                skillType = (long)kind,
                skillId = _skills[Dice.Next(_skills.Length)],
                skillLevel = 1 + Dice.Next(3),
                skillResult = Often(10) ? Dice.Next(13) : 0,
                nonoFlag = Often(5),
                aiId = Often(5) ? Dice.Next(5) : 0,
                escapeFlag = mayLeave && Often(50),
                isRemoteWapon = Often(15),
                weaponType = _weapons[Dice.Next(_weapons.Length)],
                earthRound = Often(3),
                earthRoundAttack = Often(3),
                isAssault = Often(3),
                tripResult = Often(50),
                battleField = Dice.Next(5),
                upSceneEffect = Often(5) ? 161000 : 0,
                downSceneEffect = Often(5) ? 161000 : 0,
                reflexShowSkillId = 2001,
            },
        };
        // The hits are made after the step because the corrections below depend on whom they
        // strike.
        if (!Often(5))
            step.damageInfos = [new()
            {
                defenseDamages = [.. Enumerable.Range(0, Dice.Next(4)).Select(_ => Hit(depth, mayLeave))],
                protectDamages = Often(10) ? [Hit(depth, mayLeave)] : null,
            }];
        // One hit on place 0 or 1 is enough to make the capture fail, or an own role would be
        // taken off the field.
        if (step.skillInfo is { skillType: (long)BattleCmd.CAPTURE } capture
            && step.damageInfos?[0].defenseDamages?.Exists(hit => !MayLeave(hit.battleNo)) == true)
            capture.skillResult = (long)SkillResult.CAPTURE_FAIL;
        // Only the first hit counts for a trip.
        if (step.skillInfo != null && step.damageInfos?[0].defenseDamages is [var first, ..] && !MayLeave(first.battleNo))
            step.skillInfo.tripResult = false;
        return step;
    }

    private BattleDamageInfo Hit(int depth, bool mayLeave)
    {
        // Drawn once and used again below, so that the buff and the checks on leaving concern the
        // same fighter as the hit.
        var place = Place();
        // The fly flags obey MayLeave: attackNoFlyFlg needs it of the actors and the target, and
        // beatBackFly of the actors. newFlag appears in 15 of 100 hits; for places 0 and 1 it is
        // then always ROLE_DIE, for others half the time ROLE_FLY.
        var hit = new BattleDamageInfo
        {
            battleNo = place,
            damage = Often(20) ? 0 : Dice.Next(90),
            damageType = Dice.Next(11),
            heal = Often(15) ? 30 : 0,
            reflexDamage = Often(8) ? 10 : 0,
            rideDamage = Often(5) ? 3 : 0,
            flag = Often(50) ? (long)_flags[Dice.Next(_flags.Length)] : 0,
            isProtected = Often(3),
            protectRoleStatus = Often(5),
            beatBackDamge = Often(10) ? 20 : 0,
            beatBackDie = Often(3),
            beatBackFly = mayLeave && Often(3),
            attackNoFlyFlg = mayLeave && MayLeave(place) && Often(5) ? (long)BattleFlag.ROLE_FLY : 0,
            newFlag = !Often(15) ? null : MayLeave(place) && Often(50) ? [(long)BattleFlag.ROLE_FLY] : [(long)BattleFlag.ROLE_DIE],
        };
        if (Often(8))
            hit.afterBuff = [new()
            {
                battleNo = place,
                buffInfo = [new()
                {
                    index = 1,
                    type = 1001 + Dice.Next(9),
                    turn = 2,
                    level = 1,
                    opType = 1 + Dice.Next(2),
                    battleNo = place,
                }],
            }];
        if (Often(6))
            hit.allEventInfos =
                [new() { eventId = Dice.Next(4), triggerNo = Place(), callInfo = Often(50) ? Fighter(Place(), 101003) : null }];
        // The key and both positions must name the same place, here 29.
        if (Often(6))
            hit.monsterCallInfo = new() { [29] = new() { rolePos = 29, battleRoleInfo = Fighter(29, 101004) } };
        if (Often(30))
            hit.roleCallInfo = Fighter(Often(80) ? 5 : Place(), 101005);
        // Everything above is free of nested steps; what follows calls Step again, so the limit is
        // checked here.
        if (depth >= Deepest)
            return hit;
        if (Often(6))
            hit.spurtSkillSeq = [new() { passiveSkillBinary = Step(depth + 1) }];
        if (Often(6))
            hit.beatBackSkillSeq = new() { passiveSkillBinary = Step(depth + 1) };
        // The second entry carries no step at all.
        if (Often(6))
            hit.afterPassiveSkillSeq = [new() { passiveSkillBinary = Step(depth + 1) }, new()];
        return hit;
    }
}

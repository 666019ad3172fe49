/*
 * Sends the shots of a ranged attack: particles for physical skills, thrown or shot weapons for
 * the others. Both routines pick the hits whose defenders have figures, wait for the sides to come
 * to rest, mark the last hits and let them fly; the landing methods of this class then show each
 * hit. Because they pause between shots, they look at the step and the figures again as they go.
 * If nothing flies, no landing can end the step, so they call NextSeq themselves.
 */
using static Client.Fighters;

namespace Client;

/// <summary>Attacks from afar: something flies to each defender in turn.</summary>
public partial class Volleys(BattleSeqEvent turn) : TurnPart(turn)
{
    /// <summary>
    /// In seconds. BetweenShots is shorter than FlightSeconds, so shots overlap: sent at 0, 0.5 and
    /// 1, they land at 0.65, 1.15 and 1.65 if no side has to be waited for.
    /// </summary>
    private const float LongestWait = 1.5f, FlightSeconds = 0.65f, BetweenShots = 0.5f, BetweenThrows = 0.4f, BetweenArrows = 0.1f;

    internal IEnumerator PlayRemotePhysicalEffect()
    {
        Log.Info("PlayRemotePhysicalEffect");
        if (Step is not { } step || Figure(step.m_AttackBattleNos.FirstOrDefault()) is not { } attacker)
            yield break;
        var (template, start) = (StepSkill?.remotePhysical ?? 0, attacker.getRemoteAttackPointTransformPos());
        // Defenders already flying off in death are left out before the marks are set, so the mark
        // that ends the step falls on a hit that is really handled below.
        var hits = step.m_AttackDamageInfo.Select(damage => damage.m_DefenseDamageInfo)
            .Where(hit => Figure(hit.m_DefenseBattleNo) is { m_DieFlying: false }).ToList();
        yield return WaitForSides(hits);
        MarkLast(hits);

        foreach (var hit in hits)
        {
            // Asked again, since the defender may have gone during the shots before. If his was
            // the last hit, EndVolley ends the step for it.
            if (Figure(hit.m_DefenseBattleNo) is not { m_DieFlying: false } defender)
            {
                EndVolley(hit);
                continue;
            }

            Log.Remark($"MoveBack:{hit.m_DefenseBattleNo}#{defender.IsMoveBack()}");
            yield return WaitForSides([hit]);
            // Time has passed in the wait: if another step is being played or the attacker is
            // gone, the rest of the volley is dropped.
            if (step != Step || FigureOf(attacker.Node) == null)
                yield break;
            attacker.PlayAttack([], PhysicalRemoteActionOver, false, false, false, false, hit);
            var to = defender.getRemoteAttackPointTransformPos();
            // A low arc whose middle is raised by 1: from (0, 0, 0) to (4, 0, 0) it passes (2, 1,
            // 0).
            Vector3[] path = [start, (start + to) / 2 + new Vector3(0, 1, 0), to];
            // A particle may already carry the mover, so one is added only if needed. Without a
            // particle the hit still lands, after the same flight time.
            if (Common.m_GoManager.PopParticle(template) is { } shot)
                (shot.Get<ProjectileMoveScript>() ?? shot.Add<ProjectileMoveScript>())
                    .Init(path, PlayRemotePhysicalEffectOver, hit, FlightSeconds);
            else
                Scheduler.InBattle(FlightSeconds, () => PlayRemotePhysicalEffectOver(hit));
            yield return Wait.Seconds(BetweenShots);
        }

        if (hits.Count == 0)
            NextSeq();
    }

    /// <summary>
    /// cb is called for a hit when its weapon arrives and decides how the landing is shown;
    /// weaponType decides what flies.
    /// </summary>
    internal IEnumerator PlayNewRemoteWaponEffect(long weaponType, Action<DamgeInfo> cb)
    {
        Log.Info("PlayNewRemoteWaponEffect");
        if (Step is not { } step || Figure(step.m_AttackBattleNos.FirstOrDefault()) is not { } attacker)
            yield break;
        attacker.PlayAttack([], null, false, false, isRepeat: true, false, null);
        // Clears the marks on all hits, also on those filtered out below, before new ones are set.
        step.m_AttackDamageInfo.ForEach(damage =>
            (damage.m_DefenseDamageInfo.m_isLastRemoteAttack, damage.m_DefenseDamageInfo.m_isLastRemote) = (false, false));
        var hits = step.m_AttackDamageInfo.Where(damage => Figure(damage.m_DefenseDamageInfo.m_DefenseBattleNo) != null).ToList();
        if (hits.Count < step.m_AttackDamageInfo.Count)
            Log.Info("defRoleGo == null");
        yield return WaitForSides([.. hits.Select(damage => damage.m_DefenseDamageInfo)]);
        // The step may have changed during the wait; its hits are then no longer to be shown.
        if (step != Step)
            yield break;

        var weapons = UIBattleAtcManager.Instance;
        switch (weaponType)
        {
            // One throw visits all targets from the highest to the lowest: heights 3, 1, 2 are hit
            // as 3, 2, 1. Each hit makes its defender reel, but only the lowest, the last in the
            // list, ends the step.
            case 17:
                hits = [.. hits.OrderByDescending(damage => HitPoint(damage)?.Position.Y ?? 0)];
                hits.ForEach(damage => damage.m_DefenseDamageInfo.m_isLastRemoteAttack = true);
                if (hits.Count > 0)
                {
                    hits[^1].m_DefenseDamageInfo.m_isLastRemote = true;
                    weapons.BoomerangMove([.. hits.Select(damage => HitPoint(damage)!)], attacker.Node, null, cb.Invoke, hits);
                }

                yield return Wait.Seconds(BetweenThrows);
                break;
            case 4 or 18 or 19:
                MarkLast([.. hits.Select(damage => damage.m_DefenseDamageInfo)]);
                foreach (var damage in hits)
                {
                    // Only this type waits again for the defender's side before each shot; the
                    // others rely on the wait above.
                    if (weaponType == 4)
                        yield return WaitForSides([damage.m_DefenseDamageInfo]);
                    // The figure may have gone since the list was made; if this was the last hit,
                    // the step is ended in its place.
                    if (HitPoint(damage) is not { } target)
                    {
                        EndVolley(damage.m_DefenseDamageInfo);
                        continue;
                    }

                    Action<List<Node>, Node, Node?, TrajectoryOverCallback?, List<AttackDamageInfo>> fly =
                        weaponType switch { 4 => weapons.ArrowMove, 18 => weapons.FuTouMove, _ => weapons.ShiTouMove };
                    fly([target], attacker.Node, null, cb.Invoke, [damage]);
                    yield return Wait.Seconds(weaponType == 4 ? BetweenArrows : BetweenThrows);
                }

                break;
            default:
                // hits is a copy, so the step's own list keeps its entries; emptying it makes the
                // check below end the step.
                hits.Clear();                                              // nothing flies
                break;
        }

        // The step is compared again because NextSeq would otherwise skip one that has started
        // during the waits.
        if (hits.Count == 0 && step == Step)
            NextSeq();
        // Ends the repeated attack motion started at the top.
        FigureOf(attacker.Node)?.PlayStand(false);
    }

    /// <summary>
    /// Waits until the defender's side has moved back and recovered, at most 1.5 seconds for each
    /// different place, one after another: three places can take up to 4.5 seconds. After that it
    /// goes on even if a side is still moving.
    /// </summary>
    private IEnumerator WaitForSides(List<DamgeInfo> hits)
    {
        foreach (var place in hits.Select(hit => hit.m_DefenseBattleNo).Distinct())
        {
            for (var end = Clock.Now + LongestWait; Clock.Now < end
                && !(Turn.checkSideIsAllMoveBack(place) && Turn.checkSideIsAllHurtBack(place));)
                yield return null;
        }
    }

    /// <summary>
    /// Null when the defender has no figure any more; callers use this to tell whether there is
    /// still something to aim at.
    /// </summary>
    private static Node? HitPoint(AttackDamageInfo damage) => Figure(damage.m_DefenseDamageInfo.m_DefenseBattleNo)?.m_bloodEffect;

    /// <summary>The last hit on a defender makes it reel, the last of all ends the step.</summary>
    private static void MarkLast(List<DamgeInfo> hits)
    {
        // For hits on A, B, A the reeling marks are false, true, true, and only the third hit ends
        // the step.
        foreach (var hit in hits)
            (hit.m_isLastRemoteAttack, hit.m_isLastRemote) =
                (hit == hits.FindLast(other => other.m_DefenseBattleNo == hit.m_DefenseBattleNo), hit == hits[^1]);
    }
}

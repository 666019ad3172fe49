/*
 * Carries a landed blow to its end. RoleAttackOverCallBack shows the damage and lets defenders
 * dodge, reel or strike back; these ways lead to CheckAttackIsBack, which removes the finished hit
 * and picks what the attacker does next: strike another defender, stay for a linked step, walk
 * home or fly off. After that, GoOnWithNextAttacker starts the first attacker left in
 * Charges.m_AttackBackDic or ends the step when none is. The turn relies on the hit list and that
 * dictionary shrinking, so a path that skips the removal would repeat or stall.
 */
using static Client.Fighters;

namespace Client;

/// <summary>A blow has landed: the defender reels or strikes back, and the attacker goes on.</summary>
public class Returns(BattleSeqEvent turn) : TurnPart(turn)
{
    /// <summary>
    /// Upper limit on waiting for an attacker's flight, in case its animation does not report back.
    /// </summary>
    private const float LongestAttackerFlight = 2;

    private Scheduler? m_reflexFlyCallBackFinsh;

    internal void RoleAttackOverCallBack(Node? attackGo, List<Node> targets, DamgeInfo? hit)
    {
        // Taken from the first target alone and used for the recoil of the others too.
        var isFlying = FigureOf(targets.FirstOrDefault()) is { } first && Is(BattleFlag.ROLE_FLY, first.m_RoleBattlePos);
        var isOnce = StepSkill?.onceFlag == true;
        var present = targets.Select(FigureOf).OfType<RoleBattleEvent>().ToList();
        // With no defender left the loop below does nothing, so the attacker must be sent on from
        // here.
        if (present.Count == 0)
            CheckAttackIsBack(attackGo, null, false, false);

        foreach (var (i, target) in present.Index())
        {
            var place = target.m_RoleBattlePos;
            target.FreeAttackEffect();
            // A pet that stepped in to protect its owner has taken the blow, so the owner, found
            // PetPlaces below it, can go back to its place.
            if (target.isProtectGo() && Figure(place - PetPlaces) is { } owner && !owner.CheckBackPos())
                owner.MoveBack(null, false, 0.5f, false);
            if (Is(BattleFlag.DODGE, place))
            {
                // A strike back leads to CheckAttackIsBack through its own callbacks, so doing it
                // here as well would advance the attacker twice.
                if (FigureOf(attackGo) is { } attacker && NewBeatBackHandle(attacker, target, hit))
                    continue;
                target.MoveBack(DefenseMoveBackCallBack, false, HomeSpeed, false);
                // A skill with onceFlag strikes its targets together, and the first call clears
                // the whole hit list. Later targets must not advance the attacker again.
                if (!isOnce || i == 0)
                    CheckAttackIsBack(attackGo, target.Node, false, false);
                continue;
            }

            var isNoBack = Is(BattleFlag.MISS, place) || Is(BattleFlag.INVINCIBLE, place) || Is(BattleFlag.PHYSICAL_ABSORB, place)
                || Step?.m_SkillInfo.skillType == (long)BattleCmd.BEATBACK;
            var shown = Turn.HitMarks.ShowDamageHeal(attackGo, place, null, showDamageAction: false, isMagic: false,
                Lead<Node?, BuffDotHotCallBack?>(Turn.Deeds.RoleReflexCallback).Invoke);
            // The order matters: later targets of a onceFlag skill only stand up, whatever was
            // shown. After Reflection the target stands and RoleReflexCallback goes on; after
            // Nothing there is no recoil to wait for, so its callback is called directly.
            if (isOnce && i > 0)
                target.PlayStand(false);
            else if (shown == HitMarks.Shown.Nothing)
                RoleHurtBackCallBack(attackGo, target.Node, null);
            else if (shown == HitMarks.Shown.Reflection)
                target.PlayStand(false);
            else
                target.PlayHurtBack(attackGo, Lead(RoleHurtBackCallBack), isNoBack, isFlying, hit, isDefense: false);
        }
    }

    /// <summary>Whether the defender strikes back.</summary>
    private bool NewBeatBackHandle(RoleBattleEvent attacker, RoleBattleEvent defender, DamgeInfo? hit)
    {
        // A missing hit or strike-back damage below 1 means no counter, and the caller goes on as
        // usual. True means this method has taken over the rest of the exchange.
        if (hit is not { m_BeatBackDamge: >= 1 })
            return false;

        Log.Info("新反击");
        defender.PlayCounterImage();
        var role = attacker.m_Role;
        // Stops at zero: 30 HP against a counter of 50 leaves 0. The loss is entered now, before
        // the counter is seen to land.
        role.roleAttr.hp = Math.Max(0, role.roleAttr.hp - hit.m_BeatBackDamge);
        if (hit.m_BeatBackRideDamge > 0 && role.rideAttr is { } mount)
            mount.hp = Math.Max(0, mount.hp - hit.m_BeatBackRideDamge);
        if (hit.m_BeatBackRideDie)
            attacker.FallHorse();
        attacker.roleScreen?.UpdateScreen();
        attacker.PlayHurt(null, false, 0, false);
        defender.MoveBack(Lead<Node?, bool>((_, _) =>
        {
            // The roles are swapped for the counter, so the defender is drawn above the attacker.
            attacker.SetOrderLayer(0, 0, 0);
            defender.SetHighestOrderLayer1();
            defender.PlayAttack([attacker.Node], Lead(RoleBeatBackAttackOverCallBack), false, false, false, false, hit);
            // The new display shows the loss together with the swing; the old text waits for
            // RoleBeatBackAttackOverCallBack.
            if (DataManager.Instance.UseNewBattleDamageShow())
                Run(attacker.NewShowDamageHealImpl([HitMarks.LostNow(hit.m_BeatBackDamge, hit.m_BeatBackRideDamge)], 0, 0));
        }).Invoke, false, HomeSpeed, false);
        return true;
    }

    private void RoleBeatBackAttackOverCallBack(Node? counterGo, List<Node> targets, DamgeInfo? hit)
    {
        var attackGo = targets.FirstOrDefault();
        if (!DataManager.Instance.UseNewBattleDamageShow() && FigureOf(attackGo) is { } attacker)
            Run(attacker.ShowDamageHealImpl(HitMarks.LostAsText(hit!.m_BeatBackDamge, hit.m_BeatBackRideDamge), 0, 0, 0));
        FigureOf(counterGo)?.PlayStand(false);
        // Here the target is the original attacker and the one who swung is the original defender,
        // so the counter's fly and die flags decide how the attacker leaves.
        CheckAttackIsBack(attackGo, counterGo, hit!.m_BeatBackFly, hit.m_BeatBackDie);
    }

    internal void RoleHurtBackCallBack(Node? attackGo, Node? defenseGo, DamgeInfo? hit)
    {
        // Only the last hit of a remote attack ends the step from here; otherwise end does nothing
        // and CheckAttackIsBack leads on.
        Action end = hit?.m_isLastRemote == true ? Lead(NextSeq) : () => { };
        if (FigureOf(defenseGo) is not { } defender)
        {
            end();
        }
        else if (Is(BattleFlag.ROLE_FLY, defender.m_RoleBattlePos))
        {
            defender.PlayFly(!attackGo.Alive(), null);
            end();
        }
        else
        {
            // The strike back continues the turn by itself, so neither end nor the check below may
            // run.
            if (FigureOf(attackGo) is { } attacker && NewBeatBackHandle(attacker, defender, hit))
                return;
            defender.MoveBack((go, die) =>
            {
                DefenseMoveBackCallBack(go, die);
                end();
            }, Is(BattleFlag.ROLE_DIE, defender.m_RoleBattlePos), HomeSpeed, false);
        }

        if (attackGo != null)
            CheckAttackIsBack(attackGo, defenseGo, false, false);
    }

    /// <summary>The attacker is done with one defender: on to the next, or home.</summary>
    internal void CheckAttackIsBack(Node? attackGo, Node? defenseGo, bool attackNoFly, bool attackNoDie)
    {
        if (Step is not { } step)
        {
            Log.Error("Step == null");
            return;
        }

        var (hits, skill) = (step.m_AttackDamageInfo, StepSkill);
        var (attacker, defender) = (FigureOf(attackGo), FigureOf(defenseGo));
        // Takes off what is finished: everything for onceFlag, the first hit for a reflection,
        // otherwise the one at the defender's place. With hits on places 3, 5 and 7 and a defender
        // at 5, 3 and 7 remain. Without a defender, the first hit whose figure is gone is dropped.
        if (skill?.onceFlag == true)
            hits.Clear();
        else if (defender != null && defender == attacker)
            hits.RemoveRange(0, Math.Min(1, hits.Count));
        else if (hits.FindIndex(d => defender != null ? d.m_DefenseDamageInfo.m_DefenseBattleNo == defender.m_RoleBattlePos
            : Figure(d.m_DefenseDamageInfo.m_DefenseBattleNo) == null) is >= 0 and var at)
            hits.RemoveAt(at);

        // Nobody is left to walk home, so the end of the walk is called directly.
        if (attacker == null)
        {
            AttackMoveBackCallBack(attackGo, false);
            return;
        }

        // A groupPhysical skill does not go from defender to defender, so its attacker leaves even
        // if hits remain.
        if (hits.Count > 0 && skill?.groupPhysical != true)
        {
            Run(Turn.Charges.AttackRoleMoveToDefense(attacker.Node, isLast: true));
            return;
        }

        // The next step goes on where the attacker stands.
        if (BattleScene.Instance.m_BattleAttackSeq.TryPeek(out var next)
            && (BattleCmd)next.m_SkillInfo.skillType is BattleCmd.SPURT or BattleCmd.REFLEX or BattleCmd.BEATBACK)
        {
            // The next step was only peeked at and stays queued. The attacker is not moved,
            // because that step starts from where it stands.
            AttackMoveBackCallBack(attackGo, attackNoDie);
        }
        else if (!attackNoFly)
        {
            OtherFaceToSelf(step.m_AttackBattleNos, defenseGo);
            attacker.MoveBack(Lead<Node?, bool>(AttackMoveBackCallBack).Invoke, attackNoDie, HomeSpeed, false);
        }
        else
        {
            BattleScene.Instance.m_groupPhysicalOnce = false;
            // This path does not pass through AttackMoveBackCallBack, so the attacker is taken off
            // the waiting list here.
            Turn.Charges.m_AttackBackDic.Remove(attacker.Node);
            var flown = Lead<object?>(reflexFlyFinishCallBack);
            attacker.PlayFly(true, flown.Invoke);
            StopFlightTimer();
            // Timer and animation share one callback, which stops the timer when the animation
            // reports first.
            m_reflexFlyCallBackFinsh = Scheduler.InBattle(LongestAttackerFlight, () => flown(null));
        }
    }

    internal void AttackMoveBackCallBack(Node? attackGo, bool die)
    {
        BattleScene.Instance.m_groupPhysicalOnce = false;
        if (die && FigureOf(attackGo) is { } attacker)
        {
            Log.Info("PlayDie:" + attacker.m_RoleBattlePos);
            attacker.PlayDie();
        }

        // A dictionary accepts no null key, and a missing attacker must still let the turn go on.
        if (attackGo != null)
            Turn.Charges.m_AttackBackDic.Remove(attackGo);
        GoOnWithNextAttacker();
    }

    private void reflexFlyFinishCallBack(object? data)
    {
        StopFlightTimer();
        GoOnWithNextAttacker();
    }

    /// <summary>
    /// The entry is only read here. It leaves the dictionary when that attacker comes home or flies
    /// off, which is why those paths must remove it before calling this.
    /// </summary>
    private void GoOnWithNextAttacker()
    {
        if (Turn.Charges.m_AttackBackDic.Count == 0)
            NextSeq();
        else if (Turn.Charges.m_AttackBackDic.GetAt(0) is var (attacker, defender))
            Run(Turn.Charges.RoleMoveOverCallBack(attacker, defender));
    }

    /// <summary>
    /// Does nothing when no timer is set, so it can be called before starting a new one as well as
    /// at the end of a flight.
    /// </summary>
    internal void StopFlightTimer()
    {
        m_reflexFlyCallBackFinsh?.StopScheduler();
        m_reflexFlyCallBackFinsh = null;
    }

    private static void DefenseMoveBackCallBack(Node? go, bool moveBackDie)
    {
        if (moveBackDie)
            FigureOf(go)?.PlayDie();
        else
            FigureOf(go)?.PlayStand(false);
    }

    /// <summary>Those who watched turn back.</summary>
    private static void OtherFaceToSelf(List<long> actors, Node? defenseGo)
    {
        foreach (var (place, role) in BattleScene.Instance.m_roleInfos)
        {
            if (Figure(place) is { } figure && figure.Node != defenseGo && !role.isBattleDie
                && !role.toProtectFlag && !actors.Contains(place))
                figure.FaceSelfPos();
            // Reset for those who did not turn as well, so a protector is passed over only this
            // once.
            role.toProtectFlag = false;
        }
    }
}

/*
 * Carries a physical attack from the start of the run to the end of the blow. Attack starts the
 * actors, AttackRoleMoveToDefense waits until the field is clear, RunTo sends them off, and the
 * leading arrival strikes in RoleMoveOverCallBack, at once or after a protector has stepped in. A
 * lone attacker's blow ends in Returns; joint attackers hand over to one another through
 * RoleAttackOverBackCallback, in the order of m_AttackBackDic. Callbacks go through Lead, so they
 * count once and only during their own step, and code that has waited compares its step with the
 * current one.
 */
using static Client.Fighters;

namespace Client;

/// <summary>An attacker runs to its defender, strikes, and runs on or home.</summary>
public partial class Charges(BattleSeqEvent turn) : TurnPart(turn)
{
    /// <summary>
    /// Upper limits of the waits: a figure that doesn't get home or come to rest delays the attack
    /// but can't block it.
    /// </summary>
    private const float WaitForSide = 2, WaitForCoActors = 3.5f, WaitForStanding = 1.5f;

    /// <summary>Who has set out in this step, and to whom.</summary>
    internal readonly OrderedDictionary<Node, Node> m_AttackBackDic = [];

    /// <summary>All actors start together; only the first one's arrival leads on.</summary>
    internal void Attack(AttackSeqInfo step, bool nonoFlag)
    {
        var info = step.m_SkillInfo;
        var row = SkillRow(info);
        if (step.m_AttackBattleNos.Count == 0)
            NextSeq();
        // Runs backwards so that the actor with index 0, whose arrival leads on, is started last.
        // For places 5 and 8, 8 starts with isLast false, then 5 with isLast true.
        foreach (var (i, place) in step.m_AttackBattleNos.Index().Reverse())
        {
            if (Figure(place) is not { } actor)
                continue;
            if (row?.showName == true && !nonoFlag)
                actor.PlaySkillName(DataManager.Instance.GetSkillName(row), null, info.skillId);
            // Or nobody would know why it strikes its friends.
            if (Singleton<BattleLogic>.Instance.WhatConfuses(place) is { } state)
                actor.PlaySkillName(DataManager.Instance.GetSkillStatusName(state.ID), null);
            if (info.isRemoteWapon)
            {
                Log.Info("m_SkillInfo.isRemoteWapon PlayNewRemoteWaponEffect");
                Run(Turn.Volleys.PlayNewRemoteWaponEffect((int)info.weaponType, Turn.Volleys.PlayRemoteWaponEffectOver));
            }
            else
            {
                Run(AttackRoleMoveToDefense(actor.Node, isLast: i == 0));
            }
        }
    }

    internal IEnumerator AttackRoleMoveToDefense(Node attackGo, bool isLast)
    {
        var step = Step;
        if (step == null || FigureOf(attackGo)?.m_RoleBattlePos is not { } attackNo)
            yield break;
        // This runs once per actor, so only the one with isLast ends a step that has no hits.
        if (step.m_AttackDamageInfo.Count == 0)
        {
            if (isLast)
                NextSeq();
            yield break;
        }

        // The marked hit is taken out of the step itself, so later readers don't see it either.
        // With a marked hit on 3 followed by one on 8, the run goes to 8.
        if (step.m_AttackDamageInfo.Find(d => d.m_DefenseDamageInfo.m_isProtected) is { } taken)
            step.m_AttackDamageInfo.Remove(taken);
        if (step.m_AttackDamageInfo.Count == 0)
        {
            Log.Error("AttackRoleMoveToDefense error");
            if (isLast)
                NextSeq();
            yield break;
        }

        var first = step.m_AttackDamageInfo[0].m_DefenseDamageInfo;
        var defenseNo = first.m_DefenseBattleNo;
        for (var end = Clock.Now + WaitForSide; Clock.Now < end
            && !(Turn.checkSideIsAllMoveBack(defenseNo) && Turn.checkSideIsAllHurtBack(defenseNo));)
            yield return null;
        for (var end = Clock.Now + WaitForCoActors; Clock.Now < end && IsCoActorAway(step, attackGo);)
            yield return null;
        // The step may have been given up during the waits. Calling NextSeq now could end the step
        // that has taken its place.
        if (step != Step)
            yield break;
        if (Figure(attackNo) is null || FigureOf(attackGo) is not { } attacker || Figure(defenseNo) is not { } defender)
        {
            NextSeq();
            yield break;
        }

        RunTo(step, attacker, defender, first, isLast);
    }

    private void RunTo(AttackSeqInfo step, RoleBattleEvent attacker, RoleBattleEvent defender, DamgeInfo first, bool isLast)
    {
        var logic = Singleton<BattleLogic>.Instance;
        var (attackNo, defenseNo) = (attacker.m_RoleBattlePos, first.m_DefenseBattleNo);
        // With m_ProtectRoleStatus the hit names the companion, whose owner stands PetPlaces
        // lower. The attacker runs to the owner, and the companion steps in later, in
        // CallProtector.
        var (to, speed) = first.m_ProtectRoleStatus
            ? (logic.GetBattleMoveToPos(attackNo, defenseNo - PetPlaces), 1.5f)
            : (logic.GetBattleMoveToPos(attackNo, defenseNo), 2);
        // This attacker doesn't run from its own place: it is made visible, set down at a position
        // worked out from the defender's place, and its goal is shifted by 2 in Y, up or down
        // depending on the side.
        if (step.m_SkillInfo.earthRoundAttack)
        {
            attacker.SetActiveEx(true);
            attacker.SetActiveTrueCallBack();
            attacker.ResetPos(logic.CacleBattleRolePosition(defenseNo, true));
            to.Y += logic.ThisSide(defenseNo) == BattleSide.SIDE_DOWN ? 2 : -2;
        }

        attacker.MoveTo(to.X, to.Y, to.Z, speed, isLast ? Lead(RoleMoveOverCallBack) : null, defender.Node, moveOverDelete: false,
            changeDir: true, changeAction: true);
        // The order of entry decides who strikes next in a joint attack, and TryAdd leaves an
        // existing entry as it is. A capture is not entered.
        if (step.m_SkillInfo.skillType != (long)BattleCmd.CAPTURE)
            m_AttackBackDic.TryAdd(attacker.Node, defender.Node);
    }

    internal IEnumerator RoleMoveOverCallBack(Node? attackGo, Node? defenseGo)
    {
        if (FigureOf(attackGo) is not { } attacker)
        {
            NextSeq();
            yield break;
        }

        attacker.SetHighestOrderLayer1();
        attacker.PlayStand(false);
        // The flag is set once a group skill has struck, so whoever arrives after that only
        // stands.
        if (BattleScene.Instance.m_groupPhysicalOnce || Step is not { } step)
            yield break;
        if (FigureOf(defenseGo) is not { } defender)
        {
            Turn.Returns.CheckAttackIsBack(attacker.Node, null, false, false);
            yield break;
        }

        // A lone attacker lets the defender finish its movement first. Joint attackers skip this.
        if (step.m_AttackBattleNos.Count == 1)
        {
            for (var end = Clock.Now + WaitForStanding; Clock.Now < end && defender.GetAction() != ActionEnum.STAND;)
                yield return null;
        }

        // The wait above may have outlived the step or either fighter, so everything is checked
        // again before the blow.
        if (step != Step || FigureOf(attackGo) == null)
            yield break;
        if (FigureOf(defenseGo) == null || Hits.Count == 0)
        {
            Turn.Returns.CheckAttackIsBack(attacker.Node, null, false, false);
            yield break;
        }

        var dir = Singleton<BattleLogic>.Instance.GetDirWithPos(attacker.m_curPos, defender.m_curPos, true);
        // MAX is taken as no direction and leaves the attacker facing as before.
        if (dir != DirEnum.MAX)
        {
            attacker.m_Role.roleAttr.dir = (long)dir;
            attacker.ChangeDir();
        }

        var hit = Hits[0].m_DefenseDamageInfo;
        if (step.m_SkillInfo.skillType == (long)BattleCmd.CAPTURE)
            Turn.Deeds.AttackCaptureDefense(attacker.Node, defender.Node);
        else if (!CallProtector(attacker, defender, hit))
            RolePhysicalAttackImpl(attacker.Node, defender.Node, false, hit);
    }

    /// <summary>A companion steps between the attacker and its owner.</summary>
    private bool CallProtector(RoleBattleEvent attacker, RoleBattleEvent defender, DamgeInfo hit)
    {
        var place = hit.m_DefenseBattleNo;
        if (!hit.m_ProtectRoleStatus || Figure(place) is not { } protector
            || BattleScene.Instance.m_roleInfos.GetValueOrDefault(place - PetPlaces) is not { } owner)
            return false;
        protector.PlayProtectImage();
        var to = owner.battleTargetPos;
        protector.MoveTo(to.X, to.Y, to.Z, 2, Lead(RoleProtectMoveOverCallback), attacker.Node, moveOverDelete: false,
            changeDir: true, changeAction: true);
        defender.SetProtectGo(protector.Node);
        Figure(place - PetPlaces)?.MoveFall(1.5f, true, 2);
        return true;
    }

    private IEnumerator RoleProtectMoveOverCallback(Node? protectorGo, Node? attackGo)
    {
        FigureOf(protectorGo)?.FaceSelfPos();
        // The hit and both nodes are looked up afresh, since they may have gone while the
        // protector ran. If any is missing the step ends here, as no blow will follow to end it.
        if (Hits.FirstOrDefault()?.m_DefenseDamageInfo is { } hit && attackGo.Alive() && Go(hit.m_DefenseBattleNo) is { } defender)
            RolePhysicalAttackImpl(attackGo, defender, false, hit);
        else
            NextSeq();
        yield return null;
    }

    private void RolePhysicalAttackImpl(Node attackGo, Node defenseGo, bool protect, DamgeInfo hit)
    {
        if (FigureOf(attackGo) is not { } attacker || FigureOf(defenseGo) is not { } defender || Step is not { } step)
            return;
        defender.Surface(underEnemy: false);
        var skill = StepSkill;
        // The skill's own effect counts from id 1 on, and afterEffectDown replaces it for a
        // defender on SIDE_DOWN. With ids 12 and 15, that side shows 15 and the other 12; with 12
        // and 0 both show 12. Without either, the default effect is shown in front.
        var effect = skill?.afterEffect is { effectId: >= 1 } own ? own : null;
        if (skill?.afterEffectDown is { effectId: > 0 } down
            && Singleton<BattleLogic>.Instance.ThisSide(defender.m_RoleBattlePos) == BattleSide.SIDE_DOWN)
            effect = down;
        if (skill != null)
            BattleScene.Instance.m_groupPhysicalOnce = skill.groupPhysical;

        // With onceFlag a single blow takes in the defenders of all hits that still have a node;
        // otherwise only the one who was run to.
        List<Node> targets =
            skill?.onceFlag == true ? [.. Hits.Select(d => Go(d.m_DefenseDamageInfo.m_DefenseBattleNo)).OfType<Node>()] : [defenseGo];
        var isDieFly = IsDieOrFly(targets);
        if (step.m_AttackBattleNos.Count == 1)
        {
            attacker.PlayAttack(targets, Lead(Turn.Returns.RoleAttackOverCallBack), isCapture: false, protect,
                isRepeat: false, isDieFly, hit);
            Turn.HitMarks.ShowDefenseHurtEffect(attackGo, targets, (int)(effect?.effectId ?? HitMarks.DefaultHitEffect),
                effect != null ? (BattleEffectType)effect.type : BattleEffectType.FRONT, isMoveFall: true, hit);
        }
        else
        {
            Log.Info("合击：" + attacker.m_RoleBattlePos);
            // The hurt effect and the fall are left to RoleAttackOverBackCallback, which knows how
            // many strikers are still to come.
            attacker.PlayAttack(targets, Lead(RoleAttackOverBackCallback), false, false, false, false, hit);
        }
    }

    /// <summary>Several attackers strike one defender, one after the other.</summary>
    private void RoleAttackOverBackCallback(Node? striker, List<Node> targets, DamgeInfo? hit)
    {
        if (!striker.Alive() || FigureOf(striker) is not { } figure || Step is not { } step)
            return;
        if (!step.m_AttackBattleNos.Contains(figure.m_RoleBattlePos))
        {
            Turn.Returns.RoleAttackOverCallBack(striker, targets, hit);
            return;
        }

        // The striker goes out first, then those whose figures have vanished, as they would never
        // report back. Whoever is left has a figure, which the lookup of the next striker relies
        // on.
        m_AttackBackDic.Remove(striker);
        foreach (var gone in m_AttackBackDic.Keys.Where(go => FigureOf(go) == null).ToList())
            m_AttackBackDic.Remove(gone);
        if (m_AttackBackDic.Count == 0)
        {
            Turn.Returns.RoleAttackOverCallBack(striker, targets, hit);
            return;
        }

        var isDieFly = IsDieOrFly(targets);
        figure.MoveBack(null, false, 2, true);
        // Death or flight is kept for the final blow. With A, B and C entered, A's callback starts
        // B with isLast false, B's starts C with isLast true, and C's finds the dictionary empty
        // and goes to Returns.
        var (isLast, next) = (m_AttackBackDic.Count == 1, FigureOf(m_AttackBackDic.GetAt(0).Key)!);
        next.PlayAttack(targets, Lead(RoleAttackOverBackCallback), false, false, false, isDieFly && isLast, hit);
        Turn.HitMarks.ShowDefenseHurtEffect(striker, targets, 0, BattleEffectType.FRONT, isMoveFall: isLast, hit);
        Log.Info("ShowDefenseHurtEffect:" + next.m_RoleBattlePos);
    }

    /// <summary>
    /// Only the first target decides, also for a blow that takes in several. No target, or one
    /// whose figure has gone, gives false.
    /// </summary>
    private bool IsDieOrFly(List<Node> targets) =>
        FigureOf(targets.FirstOrDefault())?.m_RoleBattlePos is { } first
            && (Is(BattleFlag.ROLE_DIE, first) || Is(BattleFlag.ROLE_FLY, first));

    /// <summary>Those who have set out in this step already are no reason to wait: all are to run together.</summary>
    private bool IsCoActorAway(AttackSeqInfo step, Node attackGo) => BattleScene.Instance.m_battleRoleGo.TakeWhile(f => f.Value != attackGo)
        .Any(f => step.m_AttackBattleNos.Contains(f.Key) && !m_AttackBackDic.ContainsKey(f.Value)
            && FigureOf(f.Value)?.CheckBackPos() == false);
}

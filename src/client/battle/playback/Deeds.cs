/*
 * Plays the steps of a battle turn that are not ordinary blows: fleeing, netting, swapping pets,
 * tripping, follow-up hits, reflected damage and strikes back. An entry method starts an animation
 * on a figure and hands it a callback, and the turn goes on only when that callback calls NextSeq
 * or passes control to Returns or Charges. Where a needed figure or hit is missing, the method
 * calls NextSeq itself, since no animation is left to do so. Step and Hits describe the step being
 * played, so callbacks read them before moving on.
 */
using static Client.Fighters;

namespace Client;

/// <summary>Flight, capture, pets called out and back, equipment, tripping, follow-up hits, reflection and strikes back.</summary>
public class Deeds(BattleSeqEvent turn) : TurnPart(turn)
{
    /// <summary>
    /// Delays for Scheduler.InBattle: the first lies between the old pet's leaving and the new
    /// one's coming, the second between a catch and the next step.
    /// </summary>
    private const float BeforeNextPet = 0.3f, JoyOfCatch = 1;

    internal void Escape(RoleBattleEvent actor, bool isFleeing)
    {
        actor.PlayEscape(actor.Node, isFleeing, Lead<Node?, bool>(EscapeRoleCallback).Invoke);
        if (!isFleeing)
            return;
        var attr = actor.m_Role.roleAttr;
        if (attr.roleType != (long)RoleType.ROLE)
            return;
        // Or-ing keeps the flag set once the player's own character has fled, whoever else flees
        // later.
        Turn.m_EscapeFlag |= attr.rid == Role.realCurLoginRid;
        // The pet flees with its owner but gets no callback, so that only the owner's escape ends
        // the step.
        if (Figure(actor.m_RoleBattlePos + PetPlaces) is { } pet && pet.m_Role.roleAttr.roleType == (long)RoleType.PET)
            pet.PlayEscape(pet.Node, true, null);
    }

    private void EscapeRoleCallback(Node? go, bool result)
    {
        if (FigureOf(go) is { } figure)
        {
            figure.PlayStand(true);
            // Only a player character logged in on this client reports the end of its flight to
            // the server.
            if (figure.m_Role.roleAttr is { roleType: (long)RoleType.ROLE } attr && Role.hadLoginRid.ContainsKey(attr.rid))
                ClientSendProtocolMsg.SendBattleBattleEscapeOver(attr.rid);
            if (!result)
                figure.Bubbles.Say(Text(TextId.CouldNotFlee), 1);
        }

        // Stands outside the check above, so that a figure that has vanished still lets the turn
        // go on.
        NextSeq();
    }

    private void BattleTripCallback() => NextSeq();

    /// <summary>
    /// The capturer must still have a figure, for its animation carries the callback that goes on;
    /// a missing target merely gets no net.
    /// </summary>
    internal void AttackCaptureDefense(Node capturerGo, Node targetGo)
    {
        FigureOf(targetGo)?.Effects.ShowNet();
        FigureOf(capturerGo)!.PlayCapture(targetGo, Lead<Node?, Node?>(AttackCaptureOverCallback).Invoke);
    }

    private void AttackCaptureOverCallback(Node? capturerGo, Node? targetGo)
    {
        // Result 0 means caught. Without a step the comparison yields false, which counts as a
        // failed capture.
        var isCaught = Step?.m_SkillInfo.skillResult == 0;
        FigureOf(capturerGo)?.PlayCaptureTip(isCaught);
        if (!isCaught && FigureOf(capturerGo) is { } capturer && Role.hadLoginRid.ContainsKey(capturer.m_Role.roleAttr.rid))
            Tip(Spells.ReasonOf(Step?.m_SkillInfo.skillResult ?? 0), inChat: true);
        if (FigureOf(targetGo) is not { } target)
        {
            NextSeq();
            return;
        }

        target.Effects.OpenNet(FigureOf(capturerGo)?.Effects, isCaught);
        if (isCaught)
        {
            // The target is removed here and can report nothing more, so a timer ends the step
            // instead of its walk home.
            target.DeleteBattleRole();
            Scheduler.InBattle(JoyOfCatch, Lead(NextSeq));                 // it may have been the last one, and end the battle
        }
        else
        {
            target.StopSpin();
            target.MoveBack(Lead<Node?, bool>(CaptureDefenseBackCallback).Invoke, false, HomeSpeed, false);
        }
    }

    private void CaptureDefenseBackCallback(Node? go, bool die)
    {
        FigureOf(go)?.PlayStand(false);
        NextSeq();
    }

    /// <summary>
    /// A pet with an image first returns to its owner, and CallPetBackCallback brings the new one
    /// after a pause. Otherwise a leftover figure is deleted and the new pet comes at once.
    /// </summary>
    internal void CallPet(RoleBattleEvent actor)
    {
        var place = actor.m_RoleBattlePos + PetPlaces;
        var pet = Figure(place);
        if (pet?.m_Role.roleAttr.imageId > 0)
        {
            pet.PlayCallback(actor.Node, Lead<Node?>(CallPetBackCallback).Invoke);
            return;
        }

        pet?.DeleteBattleRole();
        CallPetImpl();
    }

    private void CallPetBackCallback(Node? owner) => Scheduler.InBattle(BeforeNextPet, Lead(CallPetImpl));

    private void CallPetImpl()
    {
        var (scene, logic) = (BattleScene.Instance, Singleton<BattleLogic>.Instance);
        // The newcomer is described by the step's first hit. Without such a record, as when a pet
        // is only called back, the step ends here.
        if (Hits.FirstOrDefault()?.m_DefenseDamageInfo.m_RoleCallInfo is not { } info
            || logic.NewRoleFromBattleRoleInfo(info) is not { } role)
        {
            NextSeq();
            return;
        }

        var place = info.rolePos;
        // Only an active figure blocks the place; PutInto overwrites the entry of an inactive one.
        if (Go(place) is { ActiveInTree: true })
        {
            Log.Error(Text(TextId.PlaceHasPartner, place));
            NextSeq();
            return;
        }

        var pet = Interjections.PutInto(role, place, callBattlePos: (int)Step!.m_AttackBattleNos[0]);
        // PutInto has just computed battleTargetPos, so it must be read after that call.
        var to = role.battleTargetPos;
        pet.MoveTo(to.X, to.Y, to.Z, 0.5f, Lead(CallPetOverCallback), null, moveOverDelete: false, changeDir: true, changeAction: true);
        scene.m_canSendCmdList.TryAdd(place, false);
    }

    private IEnumerator CallPetOverCallback(Node? petGo, Node? go)
    {
        FigureOf(petGo)?.PlayStand(false);
        Log.Remark("CallPetOverCallback");
        NextSeq();
        yield return null;
    }

    internal void Trip(RoleBattleEvent actor, Battle_BattleCmdSeq.request.BattleSeqSkillInfo info)
    {
        if (Hits.FirstOrDefault() is not { } hit)
        {
            NextSeq();
            return;
        }

        actor.PlaySkillName(DataManager.Instance.GetSkillName(SkillRow(info)), null, info.skillId);
        actor.PlayTrip(hit.m_DefenseDamageInfo.m_DefenseBattleNo, info.tripResult, Lead(BattleTripCallback).Invoke);
    }

    /// <summary>The attacker still stands at its defender and hits again.</summary>
    internal void Spurt(AttackSeqInfo step, RoleBattleEvent actor)
    {
        // The numbers carry no callback; the attacker's walk home at the end is what continues the
        // turn, through AttackMoveBackCallBack.
        foreach (var hit in step.m_AttackDamageInfo.Select(d => d.m_DefenseDamageInfo))
        {
            if (Figure(hit.m_DefenseBattleNo) is not { } defender)
                continue;
            HitMarks.ShowPlain(defender, hit.m_Damage, 0, (BattleDamage)(int)hit.m_DamageType, hit.m_RideDamage, 0,
                hit.Has(BattleFlag.CRIT), null, true, spurt: (int)BattleCmd.SPURT);
            HitMarks.ShowCovers(actor, defender, hit);
            // Death takes precedence: a hit flagged with both ROLE_DIE and ROLE_FLY only marks the
            // defender as dying.
            if (hit.Has(BattleFlag.ROLE_DIE))
                defender.SetOverDie();
            else if (hit.Has(BattleFlag.ROLE_FLY))
                defender.SetOverFly();
        }

        if (Hits.Exists(d => d.m_DefenseDamageInfo.m_Damage > 0))
            Sound.PlayImpl(SoundEnum.ATTACK);                              // nobody swings, whose pictures would bring it
        actor.PlaySkillName(Text(TextId.Combo), null);
        actor.MoveBack(Lead<Node?, bool>(Turn.Returns.AttackMoveBackCallBack).Invoke, false, HomeSpeed, false);
    }

    internal void Reflect(AttackSeqInfo step, RoleBattleEvent actor)
    {
        if (DefenderOf(step) is not { } defender || FigureOf(actor.Node) == null)
        {
            NextSeq();
            return;
        }

        var hit = step.m_AttackDamageInfo[0].m_DefenseDamageInfo;
        if (step.m_SkillInfo.reflexShowSkillId > 0
            && Common.m_Configs.GetSkillBattleByID(step.m_SkillInfo.reflexShowSkillId) is { } row)
            actor.PlaySkillName(DataManager.Instance.GetSkillName(row), null);
        // The reflex animation gets no callback. The step hangs on the damage number below, whose
        // end calls RoleReflexCallback.
        actor.PlayReflex(defender.Node, null);
        HitMarks.ShowPlain(defender, hit.m_Damage, 0, (BattleDamage)(int)hit.m_DamageType, 0, 0, hit.Has(BattleFlag.CRIT),
            Lead<Node?, BuffDotHotCallBack?>(RoleReflexCallback).Invoke, true);
    }

    /// <summary>Whoever took what was reflected is done, and goes home or flies off.</summary>
    internal void RoleReflexCallback(Node? go, BuffDotHotCallBack? cb)
    {
        var hit = Hits.FirstOrDefault()?.m_DefenseDamageInfo;
        // Buffs come first, because CheckAttackIsBack takes the hit off the step's list.
        if (hit?.m_AfterBuffInfo != null)
            HitMarks.DealAfterBuff(hit);
        // Passing the same node as attacker and defender makes CheckAttackIsBack drop the first
        // hit instead of searching by place. ROLE_FLY in the attacker's flags sends it flying
        // rather than walking home.
        Turn.Returns.CheckAttackIsBack(go, go, ((hit?.m_AttackNoFlag ?? 0) & (long)BattleFlag.ROLE_FLY) != 0, false);
    }

    internal void StrikeBack(AttackSeqInfo step, RoleBattleEvent actor)
    {
        if (FigureOf(actor.Node) == null)
        {
            NextSeq();
            return;
        }

        actor.PlayCounterImage();
        // Goes straight to the callback of a finished move, since CheckAttackIsBack leaves the
        // attacker standing when a BEATBACK step follows.
        Run(Turn.Charges.RoleMoveOverCallBack(actor.Node, DefenderOf(step)?.Node));
    }

    /// <summary>
    /// As an iterator it does nothing until it is run; then it hides the actor and ends the step in
    /// one go.
    /// </summary>
    internal IEnumerator AttackEarthRoundOver(Node? actor, Node? go)
    {
        actor.SetActiveEx(false);
        NextSeq();
        yield break;
    }
}

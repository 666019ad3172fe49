/*
 * Begins the step that is due. StartStep first deals with what can come before or instead of the
 * action (capture, trip, a barred escape, failure, a warning shake, a spoken line), then StartKind
 * hands the step to the part of the turn that plays its kind. The shake and the line interrupt the
 * start: their callbacks run PlayBattleByStep again from the top, and a flag or a cleared id lets
 * the next pass go by. Steps with nothing to play call NextSeq themselves.
 */
using static Client.Fighters;

namespace Client;

/// <summary>How each kind of step begins.</summary>
public class StepStarts(BattleSeqEvent turn) : TurnPart(turn)
{
    /// <summary>
    /// Seconds that OnceStanding waits before a reflex or a counterblow goes ahead regardless.
    /// </summary>
    private const float LongestStandForReflex = 2.5f, LongestStandForBeatBack = 1.5f;

    /// <summary>Starts the current step; again with the flag once the actor's warning shake has been shown.</summary>
    public IEnumerator PlayBattleByStep(bool nonoFlag)
    {
        // An error while starting gives up this step instead of halting the battle. Only StartStep
        // itself is covered, not callbacks that come later. The yield stands outside because C#
        // allows no yield return in a try block with a catch.
        try
        {
            StartStep(nonoFlag);
        }
        catch (Exception e)
        {
            Log.Error(e.Message + e.StackTrace);
            Turn.GiveUpStep();
        }

        yield return null;
    }

    private void StartStep(bool nonoFlag)
    {
        if (Step is not { } step)
            return;
        var info = step.m_SkillInfo;
        CopyField(info);                                                   // also if nothing comes of the step
        var actorNo = step.m_AttackBattleNos.FirstOrDefault();
        // An actor without a figure can't play anything, so the step is skipped; the field has
        // been copied by then.
        if (Figure(actorNo) is not { } actor)
        {
            NextSeq();
            return;
        }

        actor.Surface(info.earthRoundAttack);
        // These three come before the check of skillResult, so they are played whatever it says.
        switch ((BattleCmd)info.skillType)
        {
            case BattleCmd.CAPTURE:
                Run(Turn.Charges.AttackRoleMoveToDefense(actor.Node, isLast: true));
                return;
            case BattleCmd.TRIP:
                Turn.Deeds.Trip(actor, info);
                return;
            case BattleCmd.NONOESCAPE:
                actor.PlayNoNoEscape(Lead<Node?, bool>(PlayNoNoEscapeCallback).Invoke);
                return;
        }

        // Any result but 0 is a failure. It is tested before the shake and the line, so a failed
        // step shows neither.
        if (info.skillResult != 0)
        {
            Turn.Spells.ShowSkillFail(actorNo, info.skillResult);
            return;
        }

        // info.nonoFlag stays set; it is the parameter, true when PlayNoNoCallback starts the step
        // again, that lets the second pass through.
        if (info.nonoFlag && !nonoFlag)
        {
            Run(actor.PlayNoNoShake(Lead<Node?>(PlayNoNoCallback).Invoke, 2));
            return;
        }

        // The id is set to 0 because AiDialogCallback starts the same step again, and the line
        // would otherwise be spoken without end.
        if (info.aiId > 0 && Common.m_Configs.GetMonsterAiByID((int)info.aiId) is { dialogID: > 0 } line)
        {
            actor.PlayDialog(line.dialogID, Lead(AiDialogCallback).Invoke);
            info.aiId = 0;
            return;
        }

        // Reached only on the pass that goes on to the action, so a shake or a line beforehand
        // doesn't send it twice.
        foreach (var hit in step.m_AttackDamageInfo)
            Figure(hit.m_DefenseDamageInfo.m_DefenseBattleNo)?.SendRever(hit.m_DefenseDamageInfo.m_SelfRever);
        StartKind(step, actor, nonoFlag);
    }

    /// <summary>
    /// Each case must end in NextSeq, at once or through the part it hands over to. CAPTURE, TRIP
    /// and NONOESCAPE have been dealt with in StartStep and don't get here.
    /// </summary>
    private void StartKind(AttackSeqInfo step, RoleBattleEvent actor, bool nonoFlag)
    {
        switch ((BattleCmd)step.m_SkillInfo.skillType)
        {
            case BattleCmd.ATTACK:
                Turn.Charges.Attack(step, nonoFlag);
                break;
            case BattleCmd.MAGIC:
                Turn.Spells.Magic(step.m_SkillInfo, actor, nonoFlag);
                break;
            case BattleCmd.CALL:
                Turn.Deeds.CallPet(actor);
                break;
            case BattleCmd.ESCAPE:
                Turn.Deeds.Escape(actor, step.m_SkillInfo.escapeFlag);
                break;
            case BattleCmd.EQUIP:
                // The item comes from the first damage entry; without an entry it is 0.
                actor.PlayEquip(step.m_AttackDamageInfo.FirstOrDefault()?.m_DefenseDamageInfo.m_EquipItemId ?? 0,
                    Lead(PlayEqiupOverCallback).Invoke);
                break;
            case BattleCmd.EVENT:
                // When the check finds nothing to play, nobody else will end the step.
                if (!Turn.Interjections.CheckMonsterEvent())
                    NextSeq();
                break;
            case BattleCmd.DOT_HOT:
                // Nothing is shown now: the entries are put on the scene's list, and the step ends
                // at once.
                BattleScene.Instance.m_DotHotList.AddRange(step.m_AttackDamageInfo.Select(d => LastingHarm.Of(d.m_DefenseDamageInfo)));
                NextSeq();
                break;
            case BattleCmd.SPURT:
                Turn.Deeds.Spurt(step, actor);
                break;
            case BattleCmd.REFLEX:
                Run(OnceStanding(actor, LongestStandForReflex, () => Turn.Deeds.Reflect(step, actor)));
                break;
            case BattleCmd.BEATBACK:
                Log.Info("BEATBACK");
                // The defender is told to stand without being waited for; the wait is for the one
                // who strikes back.
                DefenderOf(step)?.PlayStand(false);
                Run(OnceStanding(actor, LongestStandForBeatBack, () => Turn.Deeds.StrikeBack(step, actor)));
                break;
            default:
                NextSeq();
                break;
        }
    }

    /// <summary>Waits some seconds at most. Nothing happens when the step is over by then.</summary>
    private IEnumerator OnceStanding(RoleBattleEvent figure, float seconds, Action then)
    {
        // The ticket is drawn before the wait, so it belongs to this step. Drawn afterwards, it
        // would belong to whichever step is played by then.
        var lead = Lead(then);
        // A reflex begun at second 10 goes ahead at 12.5 at the latest. The wait also ends when
        // the figure or its role is gone, and the action is called all the same, so it can't count
        // on a standing actor.
        for (var end = Clock.Now + seconds; figure.Alive() && figure.m_Role != null
            && figure.GetAction() != ActionEnum.STAND && Clock.Now < end;)
            yield return null;
        lead();
    }

    private void PlayNoNoEscapeCallback(Node? go, bool result) => NextSeq();
    private void PlayNoNoCallback(Node? go) => Run(PlayBattleByStep(nonoFlag: true));
    private void AiDialogCallback() => Run(PlayBattleByStep(nonoFlag: false));
    private void PlayEqiupOverCallback() => NextSeq();

    /// <summary>
    /// All nine values are overwritten at each step, so a 0 in the step clears what the scene held
    /// before.
    /// </summary>
    internal static void CopyField(Battle_BattleCmdSeq.request.BattleSeqSkillInfo info)
    {
        var scene = BattleScene.Instance;
        scene.m_battleField = (BattleField)info.battleField;
        scene.m_battleFieldTurn = (int)info.battleFieldTurn;
        scene.m_battleFieldPower = info.battleFieldPower;
        scene.m_upborderType = (BattleBorder)info.upborderType;
        scene.m_upborderTurn = (int)info.upborderTurn;
        scene.m_upborderPower = (int)info.upborderPower;
        scene.m_downborderType = (BattleBorder)info.downborderType;
        scene.m_downborderTurn = (int)info.downborderTurn;
        scene.m_downborderPower = (int)info.downborderPower;
    }
}

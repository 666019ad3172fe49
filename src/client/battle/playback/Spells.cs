/*
 * Plays a skill step as a chain of callbacks: name, caster's opening effect, buffs due beforehand,
 * the strike itself, then damage and healing. Magic starts it, ShowSkillAttack picks the kind of
 * strike, and kinds that fly or charge are handed to Volleys, Charges or Deeds. Effects can
 * outlast their step, so the callbacks that lead on are wrapped in Lead, which drops them once
 * their ticket is no longer valid. A branch that has nothing to show must still go on to the next
 * link or call NextSeq, or playback stands still.
 */
using static Client.Fighters;

namespace Client;

/// <summary>Skills: the caster's opening effect, the effect on the defenders, then the numbers.</summary>
public class Spells(BattleSeqEvent turn) : TurnPart(turn)
{
    /// <summary>
    /// Set in AfterEffectCallBack and kept after the step ends, until FreeSceneEffect takes them
    /// down.
    /// </summary>
    private BattleMagicEffect? m_DownSceneEffectGo, m_UpSceneEffectGo;
    /// <summary>
    /// Number rounds still awaited: AfterEffectCallBack raises it, DotHotCallBack lowers it and
    /// moves on at zero.
    /// </summary>
    private int m_DotHotAllCount;

    /// <summary>
    /// A callback dropped by Lead never lowers the count. Left at 1, it would go to 2 and back to 1
    /// in the next magic step, and NextSeq would not be called.
    /// </summary>
    internal void ForgetTurn() => m_DotHotAllCount = 0;

    public void FreeSceneEffect()
    {
        // The array holds both references while the loop runs; an effect that has already gone is
        // passed over, and both fields are emptied either way.
        foreach (var effect in new[] { m_DownSceneEffectGo, m_UpSceneEffectGo }.Where(e => e.Alive()))
        {
            Log.Info("FreeSceneEffect");
            effect!.DeleteMagicEffect();
        }

        (m_DownSceneEffectGo, m_UpSceneEffectGo) = (null, null);
    }

    public void ShowSkillFail(long position, long reason)
    {
        // With no figure there is no hint to call back, so the step has to be ended here.
        if (Figure(position) is not { } actor)
        {
            NextSeq();
            return;
        }

        // The tip is only for a role that has been logged in on this client; the hint over the
        // figure is played for anyone, and its callback ends the step.
        if (reason == (long)SkillResult.NO_TARGET && Role.hadLoginRid.ContainsKey(actor.m_Role.roleAttr.rid))
            Tip(TextId.NoTargetNow);
        actor.PlaySkillFailHint(ReasonOf(reason), SkillFailCallBack);
    }

    /// <summary>What SkillResult names. That a target is missing only its player is told.</summary>
    internal static string ReasonOf(long reason) => reason switch
    {
        >= 1 and <= 10 => Text(TextId.SkillNeedsLife + reason - 1),
        12 => Text(TextId.ChangingEquipmentFailed),
        _ => "",
    };

    private void SkillFailCallBack(Node? go) => NextSeq();

    internal void Magic(Battle_BattleCmdSeq.request.BattleSeqSkillInfo info, RoleBattleEvent actor, bool nonoFlag)
    {
        // The row is found by skillId * 1000 + skillLevel, so skill 12 at level 3 is row 12003.
        if (SkillRow(info) is not { } row)
        {
            NextSeq();
            return;
        }

        // Reads as two nested choices. A skill that shows its name gives it, except on the pass
        // after the warning shake (nonoFlag); any other gives the name of the healing item, if
        // that item is configured, and otherwise nothing.
        var name = row.showName ? nonoFlag ? null : DataManager.Instance.GetSkillName(row)
            : info.healItemId >= 1 && Common.m_Configs.GetItemByID(info.healItemId) != null
            ? DataManager.Instance.GetItemNameById(info.healItemId) : null;
        // The skill id goes along only with the skill's own name; an item's name is sent with 0.
        // Without a name the chain goes on at once.
        if (name != null)
            actor.PlaySkillName(name, Lead<Node?>(SkillNameCallBack).Invoke, row.showName ? info.skillId : 0);
        else
            SkillNameCallBack(actor.Node);
    }

    private void SkillNameCallBack(Node? casterGo)
    {
        // StepSkill is null when the step is over or its skill id is below 1; the chain then goes
        // on without an opening effect.
        if (StepSkill?.beforeEffect is { effectId: >= 1 } effect && FigureOf(casterGo) is { } caster)
            caster.PlaySelfEffect(casterGo, (int)effect.effectId, (BattleEffectType)effect.type,
                Lead<Node?, Node?>(BeforeEffectCallBack).Invoke);
        else
            BeforeEffectCallBack(casterGo, casterGo);
    }

    private void BeforeEffectCallBack(Node? casterGo, Node? go)
    {
        // Buffs must be dealt before the strike starts, because ShowSkillAttack may end the step
        // at once.
        DealBeforeBuff();
        ShowSkillAttack(casterGo);
    }

    /// <summary>
    /// The order of the tests decides. An earth round needs no skill row, so it comes before the
    /// StepSkill check; remotePhysical and remoteWeapon come before skillType, so a MAGIC skill
    /// with either of them is played as a volley.
    /// </summary>
    private void ShowSkillAttack(Node? casterGo)
    {
        if (Step?.m_SkillInfo is not { } info)
            return;
        // An assault shows no strike of its own: its opening effect and buffs have been played by
        // now, and the step ends.
        if (info.isAssault || FigureOf(casterGo) is not { } caster)
        {
            NextSeq();
        }
        else if (info.earthRound)
        {
            caster.PlayEarthRound(Lead(Turn.Deeds.AttackEarthRoundOver));
        }
        else if (StepSkill is not { } skill)
        {
            Log.Error("ShowSkillAttack skillId is not exsit :" + info.skillId);
            NextSeq();
        }
        else if (skill.remotePhysical >= 1)
        {
            Run(Turn.Volleys.PlayRemotePhysicalEffect());
        }
        else if (skill.remoteWeapon >= 1)
        {
            // What flies is the caster's own weapon, where the server names it.
            Run(Turn.Volleys.PlayNewRemoteWaponEffect(info.weaponType >= 1 ? info.weaponType : skill.remoteWeapon,
                Turn.Volleys.PlayRemotePhysicalEffectOver));
        }
        else if (skill.skillType == (int)SkillType.MAGIC)
        {
            ShowMagic(caster, skill);
        }
        else if (skill.skillType != (int)SkillType.PHYSICAL)
        {
            // Skill types other than MAGIC and PHYSICAL have no strike to play.
            NextSeq();
        }
        else if (skill.groupPhysical)
        {
            Turn.Charges.GroupAttackHandle(caster.Node, skill);
        }
        else
        {
            Run(Turn.Charges.AttackRoleMoveToDefense(caster.Node, isLast: true));
        }
    }

    private void ShowMagic(RoleBattleEvent caster, SkillDefine skill)
    {
        Log.Info("SkillType.MAGIC");
        // The numbers are shown from AfterEffectCallBack, which only the effect leads to, so a
        // skill without one ends its step here.
        if (skill.afterEffect is not { effectId: >= 1 } effect)
        {
            Log.Info("skillInfo:" + skill.ID);
            NextSeq();
            return;
        }

        // A caster on SIDE_UP uses the skill's separate effect for that direction, if it has one.
        if (skill.afterEffectDown is { effectId: > 0 } down
            && Singleton<BattleLogic>.Instance.ThisSide(caster.m_RoleBattlePos) == BattleSide.SIDE_UP)
            effect = down;
        // One ticket covers whichever way the effect is shown.
        var end = Lead<Node?, Node?>(AfterEffectCallBack);
        if (skill.groupMagic)
            ShowOnSide(caster, skill, effect.effectId, end);
        else
            ShowOnEach(caster, (int)effect.effectId, (BattleEffectType)effect.type, end);
    }

    private void ShowOnSide(RoleBattleEvent caster, SkillDefine skill, long effectId, Action<Node?, Node?> end)
    {
        Log.Info("skillInfo.groupMagic");
        // The last hit whose defender still has a figure decides on which side the effect is
        // shown; if there is none, it is SIDE_NONE.
        var last = Hits.LastOrDefault(d => Figure(d.m_DefenseDamageInfo.m_DefenseBattleNo) != null);
        var side = last == null ? BattleSide.SIDE_NONE
            : Singleton<BattleLogic>.Instance.ThisSide(last.m_DefenseDamageInfo.m_DefenseBattleNo);
        // Without an effect object nobody would call end, so it is called a frame later and the
        // numbers still come.
        if (Common.m_GoManager.getBattleMagicEffectGo()?.Get<BattleMagicEffect>() is { } field)
            field.Init(effectId, caster.Node, end.Invoke, skill, (int)BattleSide.SIDE_NONE, (int)side);
        else
            Run(NextFrame(() => end(caster.Node, null)));
    }

    /// <summary>How large a skill is seen, by what it costs.</summary>
    private float Might
    {
        // Scale is 0.75 + cost / 45, held between 0.85 and 1.45: cost 4 gives 0.84 and is raised
        // to 0.85, cost 18 gives 1.15, and from about 32 it stays at 1.45. A skill without a cost
        // or a row is shown at 1.
        get
        {
            var cost = Step?.m_SkillInfo is { } info ? SkillRow(info)?.costNum?.max ?? 0 : 0;
            return cost > 0 ? Math.Clamp(0.75f + cost / 45f, 0.85f, 1.45f) : 1;
        }
    }

    private void ShowOnEach(RoleBattleEvent caster, int effectId, BattleEffectType type, Action<Node?, Node?> end)
    {
        Log.Info("!skillInfo.groupMagic");
        var shown = Hits.Select(d => (Hit: d.m_DefenseDamageInfo, Defender: Figure(d.m_DefenseDamageInfo.m_DefenseBattleNo)))
            .Where(d => d.Defender is { Enabled: true, Node.ActiveInTree: true }).ToList();
        // The loop below has nothing to do in this case, so the chain is led on from here.
        if (shown.Count == 0)
            Run(NextFrame(() => end(caster.Node, null)));

        foreach (var (i, (hit, defender)) in shown.Index())
        {
            // Only the last defender's effect carries end; the numbers for all of them wait for
            // that one.
            defender!.PlaySelfEffect(caster.Node, effectId, type, i == shown.Count - 1 ? end.Invoke : null, Might);
            if (HitMarks.MarkUnharmed(defender, hit, 0.4f))
                Log.Info("INVINCIBLE.m_DefenseBattleNo:" + hit.m_DefenseBattleNo);
        }
    }

    private void AfterEffectCallBack(Node? casterGo, Node? go)
    {
        if (Step?.m_SkillInfo is not { } info)
            return;
        // Raised before ShowDamageHeal is given the callback that lowers it again.
        m_DotHotAllCount++;
        var counted = Lead<Node?, BuffDotHotCallBack?>((figure, _) => DotHotCallBack(figure));
        // Taken before the numbers are shown. If the caster or all defenders have no figure, the
        // callback is called by hand at the end: the count goes from 0 to 1 and back, and the step
        // ends.
        var isShown = FigureOf(casterGo) != null && Hits.Exists(d => Figure(d.m_DefenseDamageInfo.m_DefenseBattleNo) != null);
        Turn.HitMarks.ShowDamageHeal(casterGo, null, counted.Invoke, showDamageAction: true, isMagic: true, null);

        // The former effect has to go first, since its reference is about to be overwritten. If
        // the step names both a down and an up effect, only the down one is shown.
        FreeSceneEffect();
        if (info.downSceneEffect >= 1)
            m_DownSceneEffectGo = ShowInScene(info.downSceneEffect);
        else if (info.upSceneEffect >= 1)
            m_UpSceneEffectGo = ShowInScene(info.upSceneEffect);
        if (!isShown)
            counted(null, null);
    }

    private void DotHotCallBack(Node? go)
    {
        if (FigureOf(go) is { m_Role.roleAttr.hp: > 0 } figure)
            figure.PlayStand(false);
        // Less than zero counts too: if ForgetTurn has zeroed the count in the meantime, it drops
        // to -1 here and the step still moves on.
        if (--m_DotHotAllCount <= 0)
            NextSeq();
    }

    private void DealBeforeBuff()
    {
        if (Step?.m_SkillInfo.beforeBuff is not { } entries)
            return;
        // An entry that missed or holds no buffs is passed over. The first buff's battleNo names
        // the figure that gets the entry's whole list.
        foreach (var entry in entries.Where(e => e is { miss: false, buffInfo.Count: > 0 }))
        {
            Figure(entry.buffInfo![0].battleNo)?.DealBuff(entry.buffInfo);
            Log.Remark("DealBeforeBuff");
        }

        // This empties the step's own list, so the same buffs are not dealt again. It has to wait
        // until the loop is done, as a list must not change while it is walked.
        entries.Clear();
    }

    /// <summary>
    /// Shown without caster, callback or skill, so nothing in the chain waits for it. Null if no
    /// effect object is to be had.
    /// </summary>
    private static BattleMagicEffect? ShowInScene(long effectId)
    {
        var effect = Common.m_GoManager.getBattleMagicEffectGo()?.Get<BattleMagicEffect>();
        effect?.Init(effectId, null, null, null, -1, -1);
        return effect;
    }

    private static IEnumerator NextFrame(Action then)
    {
        yield return null;
        then();
    }

    /// <summary>
    /// Compared with skillType from the skill's row, so the values 1 and 2 must stay as they are.
    /// </summary>
    private enum SkillType { PHYSICAL = 1, MAGIC }
}

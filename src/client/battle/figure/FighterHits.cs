/*
 * Starts the poses of striking and being struck, and sees to what follows them. Attack leaves its
 * callback on the body picture, Hurt sets a timer that ends in standing or death, and Reel calls
 * back after a move or a short wait. The single Recovery timer is replaced through Recover, so an
 * older one can't break into a newer pose.
 */
namespace Client;

/// <summary>Blows dealt and taken.</summary>
public class FighterHits(RoleBattleEvent figure) : FighterPart(figure)
{
    private const float HurtSeconds = 0.2f;

    private Action? _reeling;

    /// <summary>The end of the pose of somebody hurt.</summary>
    public Scheduler? Recovery { get; private set; }

    /// <summary>Who has stepped in for the figure.</summary>
    public Node? Protector { get; private set; }

    public bool IsReeling => _reeling != null;

    public void Attack(
        List<Node>? defenders, AttackBattleRoleCallBack? cb, bool isCapture, bool isRepeat = false, bool isSlow = false,
        DamgeInfo? info = null)
    {
        // A pending recovery would put the figure into its standing pose, and a pending return
        // from a dodge would walk it home, in the middle of the blow.
        Recover(null);
        Figure.Moves.StayAfterDodge();
        Figure.Pose.Act(ActionEnum.ATTACK, isRepeat);
        if (Figure.GetRoleShowImageByType(RoleImageType.ROLE) is { } body)
        {
            (body.m_AttackCallBack, body.m_AttackCallBackDamageInfo) = (cb, info);
            (body.m_DefenseGos, body.m_isSlowAttack) = (defenders ?? [], isSlow);
            // A still picture has no last frame to end the pose, so a timer does it.
            if (body.m_ImageId < RoleShowImageInfo.FirstAnimated)
                After(RoleBattleEvent.StillPose, () => Figure.EndPose(body));
        }

        if (!isCapture && defenders is [var first, ..])
            first.Get<RoleBattleEvent>()?.FaceToPos(Figure.m_curPos);
        Role.earthRound = false;
    }

    public void Hurt(bool isDefending, float seconds, bool isBlock)
    {
        // If both flags are set, the word is that of the block. The pose depends on isDefending
        // alone, so a mere block shows the damage pose.
        if (isDefending || isBlock)
            Figure.Icon.ShowOfBlow(isBlock ? FighterIcon.Block : FighterIcon.Guard);
        Flinch(isDefending);
        // With 0 seconds or less no timer is set and the pose lasts until another step changes it.
        // Otherwise hp is read when the timer fires, so blows that land in between count.
        Recover(seconds <= 0 ? null : Later(seconds, () =>
        {
            if (Record.hp < 1)
                Figure.Fate.Die();
            else
                Figure.Pose.Stand();
        }));
    }

    public void Flinch(bool isDefending)
    {
        Figure.Pose.Act(isDefending ? ActionEnum.DEFENSE : ActionEnum.DAMAGE, repeat: true);
        Figure.Body.Strike();
    }

    /// <summary>Reels back, or just stands it. Then whoever stepped in for the figure goes home, too, unless he is on his way.</summary>
    public void Reel(Node? attacker, HurtBackBattleRoleCallBack? cb, bool staysThere, DamgeInfo? info)
    {
        void End()
        {
            _reeling = null;
            cb?.Invoke(attacker, Node, info);
            // A protector whose AtHome is set is already on his way, and sending him again would
            // replace that move.
            if (Protector?.Get<RoleBattleEvent>() is { m_Role: not null, Moves.AtHome: null } protector)
                protector.MoveBack(null, false, 2, true);
            Protector = null;
        }

        if (staysThere)
            After(HurtSeconds, End);
        else
            Figure.Moves.Fall(1, 2, End);
        // Must come after Fall, because Go forgets any earlier reeling through GiveWay and would
        // wipe this one out.
        _reeling = End;
    }

    public void ForgetReeling() => _reeling = null;

    public void Protect(Node? protector)
    {
        // Null takes the protector away; the flag is set only on one who has a role.
        Protector = protector;
        if (protector?.Get<RoleBattleEvent>()?.m_Role is { } role)
            role.toProtectFlag = true;
    }

    public void Clear()
    {
        Recover(null);
        (_reeling, Protector) = (null, null);
    }

    private void Recover(Scheduler? later)
    {
        Recovery?.StopScheduler();
        Recovery = later;
    }
}

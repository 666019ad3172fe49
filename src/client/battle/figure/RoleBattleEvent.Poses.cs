/*
 * Puts the figure into its poses and reports when a blow is over. Act writes the pose to the
 * record and hands it to the pictures of body and ride. PlayAttack leaves its callback on the
 * body, and Played calls it when the pictures have run through, when a still picture's time is up,
 * or when the body stays unloaded too long. Being hit ends by a timer instead, and reeling back
 * ends in a local End that also sends the protector home.
 */
namespace Client;

// Blows dealt and taken.
public partial class RoleBattleEvent
{
    /// <summary>
    /// StillBlow stands in for the length of an animation where the image has none. LongestUnseen
    /// limits how long a blow waits for a body that isn't loaded.
    /// </summary>
    private const float HurtSeconds = 0.2f, StillBlow = 0.6f, LongestUnseen = 1.5f;

    public bool m_ShakeFlag;
    public Scheduler? m_selfhurtScheduler;

    /// <summary>
    /// Kept so that ShowImageImpl doesn't make a new delegate on each call.
    /// </summary>
    private PlayComplate? _played;
    /// <summary>
    /// Set while the figure reels back, null otherwise. IsHurtBack reads nothing else.
    /// </summary>
    private Action? _hurtBack;
    private Node? _protector;
    private bool _spin;
    private double _spunAt, _posedAt;

    public void ChangeAction(bool repeat) => Act((ActionEnum)m_Role.roleAttr.action, repeat);

    /// <summary>
    /// The wing's place and order are worked out again after the pictures have turned.
    /// </summary>
    public void ChangeDir()
    {
        GetRoleShowImageByType(RoleImageType.ROLE)?.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.RIDE)?.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.WING)?.ChangeDir(Dir);
        resetWingPos();
        SetOrderWing();
    }

    public ActionEnum GetAction() => (ActionEnum)m_Role.roleAttr.action;

    public void PlayAttack(List<Node>? defenders, AttackBattleRoleCallBack? cb, bool isCapture, bool protectRoleStatus, bool isRepeat,
        bool isDieFly, DamgeInfo? info)
    {
        // A hurt timer still running would call PlayStand or PlayDie in the middle of the blow.
        m_selfhurtScheduler?.StopScheduler();
        PlayDodgeScheduler?.StopScheduler();
        (m_selfhurtScheduler, PlayDodgeScheduler) = (null, null);
        Act(ActionEnum.ATTACK, isRepeat);
        if (GetRoleShowImageByType(RoleImageType.ROLE) is { } body)
        {
            (body.m_AttackCallBack, body.m_AttackCallBackDamageInfo, body.m_DefenseGos, body.m_isSlowAttack) = (cb,
                info, defenders ?? [], isDieFly);
            // A still picture has no last frame to report, so a timer calls Played for it.
            if (body.m_ImageId < RoleShowImageInfo.FirstAnimated)
                After(StillBlow, () => Played(body));
        }

        // The first defender turns towards the attacker, except in a capture. A null or empty list
        // matches nothing.
        if (!isCapture && defenders is [var first, ..])
            first.Get<RoleBattleEvent>()?.FaceToPos(m_curPos);
        m_Role.earthRound = false;
    }

    public void PlayStand(bool turn)
    {
        m_ShakeFlag = false;
        if (turn)
        {
            // Turns LEFT_UP into RIGHT_DOWN, and any other direction into LEFT_UP.
            m_Role.roleAttr.dir = (long)(Dir == DirEnum.LEFT_UP ? DirEnum.RIGHT_DOWN : DirEnum.LEFT_UP);
            ChangeDir();
        }

        Act(ActionEnum.STAND, repeat: true);
        if (!m_Role.isBattleDie)
            return;
        // Standing up revives: the death marks go, and the states are shown again from the record.
        m_Role.isBattleDie = m_DieFlying = false;
        BattleUIMgr.Instance.ClearOneDieGo(Node);
        RefreshRoleBuffInfo(false);
    }

    public void PlayHurt(Node? attacker, bool defenseFlag, float callInterval, bool isBlock)
    {
        // A block wins over a defense when both are set, so there is one icon.
        if (defenseFlag || isBlock)
            ShowIcon(isBlock ? "block" : "fangyu");
        OnlyPlayHurt(defenseFlag);
        m_selfhurtScheduler?.StopScheduler();
        // With an interval of zero or less the pose stays until something else changes it.
        // Otherwise Hp is read when the timer fires, so what happened to it meanwhile decides
        // between falling and standing.
        m_selfhurtScheduler = callInterval <= 0 ? null : Later(callInterval, () =>
        {
            if (Hp < 1)
                PlayDie();
            else
                PlayStand(false);
        });
    }

    public void OnlyPlayHurt(bool defenseFlag) => Act(defenseFlag ? ActionEnum.DEFENSE : ActionEnum.DAMAGE, repeat: true);

    /// <summary>Reels back, or just stands it. Then whoever stepped in for the figure goes home too.</summary>
    public void PlayHurtBack(Node? attacker, HurtBackBattleRoleCallBack? cb, bool isNoBack, bool isFly, DamgeInfo? info, bool isDefense)
    {
        void End()
        {
            // Cleared before the callback, so that IsHurtBack already answers true in there.
            _hurtBack = null;
            cb?.Invoke(attacker, Node, info);
            if (_protector?.Get<RoleBattleEvent>() is { m_Role: not null } protector)
                protector.MoveBack(null, false, 2, true);
            _protector = null;
        }

        // Without reeling, End comes after 0.2 s on the spot. Otherwise it comes when the move is
        // done, with direction and pose kept.
        if (isNoBack)
            After(HurtSeconds, End);
        else
            Move(Logic.GetBackPos(m_RoleBattlePos, 2), 1, End, changeDir: false, changeAction: false);
        // Relies on After and Move not running End before they return. If they did, this would
        // undo its reset and IsHurtBack would stay false.
        _hurtBack = End;
    }

    /// <summary>
    /// True when no reeling is under way, also when there never was any.
    /// </summary>
    public bool IsHurtBack() => _hurtBack == null;

    /// <summary>
    /// Remembers who stepped in, for PlayHurtBack to send home, and flags that fighter's record.
    /// Null just forgets the last one.
    /// </summary>
    public void SetProtectGo(Node? protector)
    {
        _protector = protector;
        if (protector?.Get<RoleBattleEvent>()?.m_Role is { } role)
            role.toProtectFlag = true;
    }

    public bool isProtectGo() => _protector.Alive();
    public void SendRever(bool selfRever) => m_Role.SelfRever = selfRever;
    public Vector3 getRemoteAttackPointTransformPos() => m_RoleBattleUIGo.Position;
    public void StopSpin() => _spin = false;

    protected override void ShowImageImpl(RoleShowImageInfo info)
    {
        if (info.m_ImageId < RoleShowImageInfo.FirstAnimated)
        {
            ShowStill(info);
            return;
        }

        // The callback given here can end in the figure being cleared, hence the second look at
        // m_Role.
        info.NewShowImage(m_Role, m_PrivotRolePos, _played ??= Played, false, m_WingPos);
        if (m_Role == null)
            return;
        if (info.m_ImageType == RoleImageType.ROLE)
        {
            PlaceWing(info);
            // For a pose begun at 10 s this holds after 11.5 s. It may hold on many frames, but
            // Played empties the callback first, so the waiting one hears it once.
            if (!info.m_loadingOk && Clock.Now > _posedAt + LongestUnseen)
                Played(info);                                              // whoever waits for the blow must not wait for its pictures
        }
        else if (!info.m_loadingOk && info.m_playComplateOverTime > 0 && Clock.Now > info.m_playComplateOverTime)
            EndEffect(info);                                               // its pictures never came
    }

    private void Act(ActionEnum action, bool repeat)
    {
        // The record is written even without a body, so GetAction tells the pose in any case.
        // _posedAt restarts the wait for unseen pictures.
        m_Role.roleAttr.action = (long)action;
        m_Role.isRepeat = repeat;
        _posedAt = Clock.Now;
        if (GetRoleShowImageByType(RoleImageType.ROLE) is not { } body)
            return;
        body.m_IsRepeat = repeat;
        body.ChangeAction(action, mustChange: action == ActionEnum.ATTACK);
        GetRoleShowImageByType(RoleImageType.RIDE)?.ChangeAction(action);
        resetWingPos();
    }

    protected override void Played(RoleShowImageInfo info)
    {
        if (info.m_ImageType != RoleImageType.ROLE)
        {
            EndEffect(info);
            return;
        }

        // Each callback is taken off before it is called, so it can start the next blow and isn't
        // called twice. A waiting attack goes first, and an escape is left for the next call.
        if (info.m_AttackCallBack is { } struck)
        {
            info.m_AttackCallBack = null;
            struck(Node, info.m_DefenseGos, info.m_AttackCallBackDamageInfo);
        }
        else if (info.m_EscapeCallBack is { } stayed)
        {
            info.m_EscapeCallBack = null;
            stayed(Node, false);
        }
    }

    private void ShowStill(RoleShowImageInfo info)
    {
        var view = info.m_SpriteRenderer;
        if (info.m_ImageId > 0 && view.Sprite == null)
            view.Sprite = NpcAtlasManager.Instance.GetNpcStaticSprite((int)info.m_ImageId);
        // Set even if no sprite was found, so a missing still picture counts as loaded. The sprite
        // is asked for again on the next call.
        info.m_loadingOk = true;
        if (view.Sprite?.Bounds is { } size)
            view.Node.Position = m_PrivotRolePos + new Vector3(-size.Width / 2, size.Height, 0);
    }

    /// <summary>Looks round in all directions, as fast as pictures change.</summary>
    private void Spin()
    {
        if (!_spin || Clock.Now - _spunAt < 0.06)
            return;
        _spunAt = Clock.Now;
        if (GetRoleShowImageByType(RoleImageType.ROLE) is not { } body)
            return;
        // The last direction is followed by 0 again. Only the pictures turn, the record keeps its
        // direction, so ChangeDir can bring them back to it.
        body.ChangeDir((DirEnum)(((int)body.m_Dir + 1) % (int)DirEnum.MAX));
        GetRoleShowImageByType(RoleImageType.RIDE)?.ChangeDir(body.m_Dir);
    }

    /// <summary>
    /// Runs once after the delay, and not at all if the figure has no fighter by then. The check
    /// doesn't tell one fighter from the next, so keep the Scheduler where a timer must be stopped.
    /// </summary>
    private Scheduler Later(float seconds, Action then) => Scheduler.Get(this, 1, 0, () =>
    {
        if (m_Role != null)
            then();
    }).SetDaley(seconds).StartScheduler();
}

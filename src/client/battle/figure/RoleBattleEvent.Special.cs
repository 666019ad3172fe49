/*
 * Plays the steps of a turn that aren't blows: names, speech, flight, capture, calling, equipping
 * and running over. Most set a pose or a bubble and leave the rest to After, Move or an effect,
 * whose end calls the callback. Skill names and failure hints call back at once. Steps that take
 * the figure off the field end in DeleteBattleRole, and m_Role must not be used after that. Where
 * a callback or a wait may clear the fighter, m_Role is checked again.
 */
namespace Client;

// Steps other than blows.
public partial class RoleBattleEvent
{
    /// <summary>
    /// A pet's place is its owner's plus PetPlaces, so a pet on 7 belongs to 2.
    /// </summary>
    private const int PetPlaces = 5, CallEffect = 200092;
    private const float DialogSeconds = 1.5f, FailureSeconds = 1.2f, BeforeEscape = 0.8f, ShakeSeconds = 0.2f,
        EquipSeconds = 1, SkillNameSeconds = 1.4f;

    /// <summary>The name goes with the figure for a while; nothing waits for it.</summary>
    public void PlaySkillName(string name, SkillNameBattleRoleCallBack? cb, long skillId = 0)
    {
        if (name.Length > 0)
        {
            roleScreen?.ShowSkill(name, skillId);
            // Stops the timer of the name before, which would wipe this one too early.
            _skillTimer?.StopScheduler();
            _skillTimer = Later(SkillNameSeconds, () => roleScreen?.ShowSkill("", 0));
        }

        cb?.Invoke(Node);
    }

    /// <summary>
    /// The turn goes on at once, while the hint stays for 1.2 s.
    /// </summary>
    public void PlaySkillFailHint(string text, SkillFailReasonCallBack? cb)
    {
        PlayBattleDTip(text, FailureSeconds);
        cb?.Invoke(Node);
    }

    public void PlayDialog(TextId languageId, BattleDialogCallback cb, string? text = null)
    {
        // Only null falls back to the text of languageId. An empty string counts as given: it
        // shows no bubble and shortens the wait below to 0.
        text ??= Text(languageId);
        PlayBattleDTip(text, DialogSeconds);
        After(text.Length == 0 ? 0 : DialogSeconds, cb.Invoke);
    }

    /// <summary>
    /// Turns round and walks on the spot for 0.8 s before it shows whether the flight succeeds.
    /// Success ends in Leave, failure in Stay.
    /// </summary>
    public void PlayEscape(Node? attacker, bool success, EscapeBattleRoleCallBack? cb)
    {
        if (m_Role.roleAttr.roleType == (long)RoleType.ROLE)
            ShowIcon("taopao");
        m_Role.roleAttr.dir = (long)(Dir == DirEnum.LEFT_UP ? DirEnum.RIGHT_DOWN : DirEnum.LEFT_UP);
        ChangeDir();
        Act(ActionEnum.WALK, repeat: true);
        After(BeforeEscape, () =>
        {
            // The figure has turned already, so the move must not change its direction.
            if (success)
                Move(Logic.CacleBattleRolePosition(m_RoleBattlePos, true), 2, () => Leave(cb), changeDir: false, changeAction: true);
            else
                Stay(cb);
        });
    }

    public IEnumerator PlayNoNoShake(NoNoCallback cb, int count)
    {
        ShowIcon("nono");
        // Two turns for each count, so it ends facing as it began: a count of 2 gives four turns
        // in 0.8 s. The fighter may be cleared during a wait, so m_Role is tested before each turn
        // and again before the callback.
        for (var i = 0; i < 2 * count && m_Role != null; i++)
        {
            m_Role.roleAttr.dir = (long)(Dir == DirEnum.LEFT_UP ? DirEnum.RIGHT_DOWN : DirEnum.LEFT_UP);
            ChangeDir();
            yield return Wait.Seconds(ShakeSeconds);
        }

        if (m_Role == null)
            yield break;
        FaceSelfPos();
        cb(Node);
    }

    /// <summary>
    /// Two shakes, then a flight that succeeds. If the fighter is cleared while shaking, the flight
    /// never starts and cb isn't called.
    /// </summary>
    public void PlayNoNoEscape(EscapeBattleRoleCallBack cb) =>
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, PlayNoNoShake(_ => PlayEscape(Node, true, cb), 2));

    /// <summary>Swings, then drags the target home.</summary>
    public void PlayCapture(Node? target, BattleCaptureOverCallback cb) => PlayAttack(target.Alive() ? [target] : [], (_, _, _) =>
    {
        var home = m_Role.battleTargetPos;
        if (target?.Get<RoleBattleEvent>() is { m_Role: not null } caught)
        {
            // Nothing in this step ends the spin, StopSpin does.
            caught._spin = true;
            // Stops one unit short of home on the side it comes from: with home at Y 1 and the
            // caught at Y 3 it goes to Y 2. At equal height Sign gives 0, and both go to the same
            // spot.
            caught.Move(new(home.X, home.Y + Math.Sign(caught.m_curPos.Y - home.Y), 0), 1, null, changeDir: false, changeAction: false);
        }

        Move(home, 1, () =>
        {
            PlayStand(false);
            cb(Node, target);
        }, changeDir: true, changeAction: true);
    }, isCapture: true, protectRoleStatus: false, isRepeat: false, isDieFly: false, null);

    public void PlayCaptureTip(bool success)
    {
        PlayBattleDTip(Text(success ? TextId.CaughtIt : TextId.ItGotAway), DialogSeconds);
        FaceSelfPos();
    }

    /// <summary>A pet runs back to its owner.</summary>
    public void PlayCallback(Node? owner, RoleCallPetBackCallback cb)
    {
        // Without an owner on the field the pet runs to where the owner's place would be.
        var to = owner?.Get<RoleBattleEvent>()?.m_curPos ?? Logic.CacleBattleRolePosition(m_RoleBattlePos - PetPlaces, false);
        Move(to, 0.5f, () =>
        {
            // Removed first, so the pet's place is already free when the callback runs. That gets
            // the owner, not the pet.
            DeleteBattleRole();
            cb(owner);
        }, changeDir: true, changeAction: true);
    }

    /// <summary>Appears out of a cloud.</summary>
    public void PlayCallEffect(BattleMonsterCallCallback cb)
    {
        // Hidden until the cloud has played out, and shown again just before the callback.
        m_RideRoleSpriteRender.SetActiveEx(false);
        NewEffect(CallEffect, BattleEffectType.FRONT, new(0, 0.2f, 0), null, () =>
        {
            m_RideRoleSpriteRender.SetActiveEx(true);
            cb();
        }, isOverDelete: true, isRepeat: false, RoleImageType.EFFECT);
    }

    /// <summary>
    /// Turns away in the defense pose for one second with the icon over it, then goes to rest
    /// before it calls back.
    /// </summary>
    public void PlayEquip(long itemId, RoleEquipCallback cb)
    {
        Act(ActionEnum.DEFENSE, repeat: false);
        m_Role.roleAttr.dir = (long)(Dir == DirEnum.LEFT_UP ? DirEnum.RIGHT_DOWN : DirEnum.LEFT_UP);
        ChangeDir();
        ShowIcon("huangzhuang", EquipSeconds);
        After(EquipSeconds, () =>
        {
            Rest(false);
            cb();
        });
    }

    /// <summary>Runs somebody over, and both off the field.</summary>
    public void PlayTrip(long defenderPos, bool result, TripOverCallback cb)
    {
        // Both points come from place numbers and are fixed before the run, so they hold even if
        // the defender is gone on arrival.
        var (target, exit) = (Logic.GetBattleMoveToPos(m_RoleBattlePos, defenderPos), Logic.CacleBattleRolePosition(defenderPos, true));
        Move(target, 1.5f, () =>
        {
            // Looked up on arrival, since the place may have emptied by then. The struck one
            // deletes itself at the exit, and the callback doesn't wait for it.
            if (result && BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(defenderPos)?.Get<RoleBattleEvent>()
                is { m_Role: not null } struck)
                struck.Move(exit, 3, struck.DeleteBattleRole, changeDir: false, changeAction: false);
            Move(exit, 3, () => After(0, () =>
            {
                DeleteBattleRole();
                cb();
            }), changeDir: true, changeAction: true);
        }, changeDir: true, changeAction: true);
    }

    private void Leave(EscapeBattleRoleCallBack? cb)
    {
        // The callback and the event can clear the figure or bind another fighter to it. Comparing
        // with the record from the start keeps a newcomer from being deleted.
        var role = m_Role;
        cb?.Invoke(Node, true);
        if (m_Role != role)
            return;
        EventManager.OnEscapeTweenFinish.BroadcastMessage(this);           // may end the battle, and this figure with it
        if (m_Role == role)
            DeleteBattleRole();
    }

    private void Stay(EscapeBattleRoleCallBack? cb)
    {
        Act(ActionEnum.DAMAGE, repeat: false);
        // An animated body reports through Played when the pose has run through. A still one has
        // no end to report, so a timer does it after 0.6 s.
        if (GetRoleShowImageByType(RoleImageType.ROLE) is { m_ImageId: >= RoleShowImageInfo.FirstAnimated } body)
            body.m_EscapeCallBack = (go, result) =>
            {
                Rest(false);
                cb?.Invoke(go, result);
            };
        else
            After(StillBlow, () => cb?.Invoke(Node, false));
    }
}

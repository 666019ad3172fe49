/*
 * Gives the battle code one set of calls and passes most of them on to the fighter's helpers, such
 * as Moves, Pose, Hits, Numbers, Fate, Effects, Plate and Acts. Place, pose and awaited end are
 * held by those helpers, so most members here only read or write through to them. A few do work of
 * their own: MoveTo and ShowDamageHeal pack up arguments and callbacks, and the critical hit, the
 * shield and the skill texts are put together here. Callbacks that return steps are started as
 * battle work through InBattle, while members that return an IEnumerator leave the starting to
 * their caller.
 */
using System.Text;

namespace Client;

// The names by which the rest of the game knows the parts of a fighter.
public partial class RoleBattleEvent
{
    /// <summary>
    /// Display times in seconds, handed to Bubbles.Say and Plate.ShowSkill; the callbacks of both
    /// methods that use them do not wait for the time to pass.
    /// </summary>
    private const float FailureSeconds = 1.2f, SkillNameSeconds = 1.4f;
    private const int Reflection = 160010;

    // Moves
    public Vector3 m_curPos => Moves.At;
    public void ResetPos(Vector3 tile) => Moves.Put(tile);
    public void MoveBack(MoveBackBattleRoleCallBack? cb, bool moveBackDie, float speed, bool faceSelf) =>
        Moves.GoHome(cb, moveBackDie, speed, faceSelf);
    public void MoveFall(float speed, bool changeAction, int tiles) => Moves.Fall(speed, tiles, null, changeAction);
    public void PlayDodge(bool mainTarget) => Moves.Dodge(mainTarget);
    public void PlayEarthRound(MoveBattleRoleCallBack cb) => Moves.GoUnderground(cb);
    public void Surface(bool underEnemy) => Moves.Surface(underEnemy);
    public MoveBackBattleRoleCallBack? m_MoveBackCallBack => Moves.AtHome;
    /// <summary>
    /// True while no callback for the way home is pending: false means that the figure is still on
    /// its way back.
    /// </summary>
    public bool IsMoveBack() => Moves.AtHome == null;
    public Scheduler? PlayDodgeScheduler => Moves.BackFromDodge;
    public bool CheckBackPos() => Moves.IsInPlace;

    /// <summary>
    /// Arrival is packed into one closure, so the order is fixed: the callback or the standing pose
    /// first, deletion last. The callback is given Node and therefore has to be called before
    /// DeleteBattleRole.
    /// </summary>
    public void MoveTo(
        float x, float y, float z, float speed, MoveBattleRoleCallBack? cb, Node? target, bool moveOverDelete, bool changeDir,
        bool changeAction, Vector3[]? path = null, float pathDuration = 0) =>
        Moves.Go(new(x, y, z), speed, () =>
        {
            // With a callback the next pose is left to its steps. Without one, only a figure still
            // in WALK is put to stand; a pose taken on the way is kept.
            if (cb != null)
                InBattle(cb(Node, target));
            else if (Pose.Now == ActionEnum.WALK)
                Pose.Stand();                                              // several strike one after the other
            if (moveOverDelete)
                DeleteBattleRole();
        }, changeDir, changeAction, path, pathDuration);

    // Poses
    public bool m_ShakeFlag;
    public ActionEnum GetAction() => Pose.Now;
    /// <summary>
    /// Takes no new pose: the present one is acted again, and only its repeating can change.
    /// </summary>
    public void ChangeAction(bool repeat) => Pose.Act(Pose.Now, repeat);
    public bool GetRoleMoveDir(Vector3 from, Vector3 to) => Pose.Face(from, to);
    public void FaceToPos(Vector3 tile) => Pose.Face(tile);
    public void FaceSelfPos() => Pose.FaceEnemy();
    public void StopSpin() => Pose.IsSpinning = false;

    public void PlayStand(bool turn)
    {
        // Turning comes before Stand, so the standing pose is taken in the new direction.
        if (turn)
            Pose.TurnRound();
        Pose.Stand();
    }

    // Blows
    public void PlayAttack(
        List<Node>? defenders, AttackBattleRoleCallBack? cb, bool isCapture, bool protectRoleStatus, bool isRepeat, bool isDieFly,
        DamgeInfo? info) =>
        Hits.Attack(defenders, cb, isCapture, isRepeat, isDieFly, info);
    public Scheduler? m_selfhurtScheduler => Hits.Recovery;
    public void PlayHurt(Node? attacker, bool defenseFlag, float callInterval, bool isBlock) =>
        Hits.Hurt(defenseFlag, callInterval, isBlock);
    public void OnlyPlayHurt(bool defenseFlag) => Hits.Flinch(defenseFlag);
    public void PlayHurtBack(Node? attacker, HurtBackBattleRoleCallBack? cb, bool isNoBack, bool isFly, DamgeInfo? info, bool isDefense) =>
        Hits.Reel(attacker, cb, isNoBack, info);
    /// <summary>
    /// True when the figure is not reeling. Like IsMoveBack it tells that the movement is over, so
    /// a caller waits until it turns true.
    /// </summary>
    public bool IsHurtBack() => !Hits.IsReeling;
    public void SetProtectGo(Node? protector) => Hits.Protect(protector);
    public bool isProtectGo() => Hits.Protector.Alive();
    public void SendRever(bool selfRever) => m_Role.SelfRever = selfRever;
    public Vector3 getRemoteAttackPointTransformPos() => m_RoleBattleUIGo.Position;

    // Values and numbers
    public PiaoXueType m_xueType { get => Numbers.Way; set => Numbers.Way = value; }
    /// <summary>
    /// Only hands back the steps; nothing is shown until the caller runs them. The overload is
    /// chosen by whether the numbers come as records or as finished texts.
    /// </summary>
    public IEnumerator NewShowDamageHealImpl(List<NewDamageShowInfo> infos, long mpRecover, float delay) =>
        Numbers.ShowEarly(infos, mpRecover, delay);
    public IEnumerator ShowDamageHealImpl(List<StringBuilder> texts, long mpRecover, long spRecover, float delay) =>
        Numbers.ShowEarly(texts, mpRecover, delay);

    /// <summary>
    /// One call can put numbers on three fighters. With damage 300, protectDamage 100 and
    /// reflexDamage 50, this one shows 300, its protector 100 and the attacker 50. The three are
    /// shown independently, each with its own end.
    /// </summary>
    public void ShowDamageHeal(
        long damage, long heal, BattleDamage type, long rideDamage, long rideHeal, bool rideDie, bool crit, BuffDotHotCallBack? cb,
        bool showDamageAction, long protectDamage, List<long> protectFlags, int skillCombo, long mpRecover, long spRecover, bool shield,
        long reflexDamage, Node? attacker, BuffDotHotCallBack? reflexCb, long attackerRideReflexDamage, bool roleDie, bool attackNoFly,
        bool isRemoteAttack, bool isDefense, int spurt)
    {
        // Ended passes cb to itself as the second argument and does nothing when cb is null. It
        // closes over Node, so the callback is told of this fighter and not of the protector or
        // attacker.
        Numbers.Show(new()
        {
            Type = type,
            Damage = damage,
            Heal = heal,
            RideDamage = rideDamage,
            RideHeal = rideHeal,
            IsRideDead = rideDie,
            Mana = mpRecover,
            Power = spRecover,
            Hits = skillCombo,
            Hurts = showDamageAction,
            IsDefending = isDefense,
            Ended = () => cb?.Invoke(Node, cb),
        });
        // A strike has been marked when it landed.
        if (crit && showDamageAction)
            TellCritical();

        // The protector takes his share only while his node still carries a RoleBattleEvent with a
        // role record. Failing that, the amount goes through OneByOne on this fighter in color
        // "r", so it is still seen.
        if (protectDamage > 0 && Hits.Protector?.Get<RoleBattleEvent>() is { m_Role: not null } protector)
            protector.Numbers.Show(new() { Type = type, Damage = protectDamage, Hurts = true });
        else if (protectDamage > 0)
            InBattle(Numbers.OneByOne([new() { roleValue = protectDamage, color = "r" }], 0, 0, null));
        // The reflected part is shown on the attacker, and reflexCb is therefore told of the
        // attacker instead of Node. When the attacker is null or has no role record, the branch is
        // skipped and reflexCb is not called.
        if (reflexDamage > 0 && attacker?.Get<RoleBattleEvent>() is { m_Role: not null } struck)
            struck.Numbers.Show(new()
            {
                Type = BattleDamage.REFLEX_DAMAGE,
                Damage = reflexDamage,
                RideDamage = attackerRideReflexDamage,
                Hurts = true,
                Ended = () => reflexCb?.Invoke(attacker, reflexCb),
            });
    }

    // What becomes of it
    public bool m_IsFlying => Fate.IsFlying;
    public bool m_DieFlying => Fate.IsDown;
    /// <summary>
    /// These setters start nothing themselves; they note in Fate.Awaited which end is to come. A
    /// later call replaces what an earlier one noted, and IsAboutToFall reads any value but None as
    /// an end still ahead.
    /// </summary>
    public void SetOverDie() => Fate.Awaited = FighterFate.End.Die;
    public void SetOverFly() => Fate.Awaited = FighterFate.End.Fly;
    public void SetOverReflexFly() => Fate.Awaited = FighterFate.End.Fly;
    public void SetOverToBag() => Fate.Awaited = FighterFate.End.ToBag;
    public void SetDieOverToBag() => Fate.Awaited = FighterFate.End.DieToBag;
    public void PlayDie() => Fate.Die();
    public void PlayFly(bool delay, NormalCallback? cb) => Fate.Fly(delay, cb);

    /// <summary>Only who is in the air; the dead stay where they lie.</summary>
    public bool isDieFlying() => Fate.IsFlying && m_Role.roleAttr.hp < 1;

    /// <summary>Whoever was struck down goes back to his place before he falls, and may come there after the attacker; or his number
    /// is still to be seen.</summary>
    public bool IsAboutToFall => (!IsMoveBack() || Fate.Awaited != FighterFate.End.None) && m_Role.roleAttr.hp < 1 && !Fate.IsDown;

    public void checkDie()
    {
        // Below 1 is dead: hit points of 0 lead to Die, while 1 leaves the fighter as he is.
        if (m_Role.roleAttr.hp < 1)
            Fate.Die();
    }

    // Effects and icons
    public void SetSelfEffect(
        int effectId, BattleEffectType type, Vector3 offset, SelfEffectBattleRoleCallBack? scb, BattleMonsterCallCallback? mcb,
        bool isOverDelete, bool isRepeat, RoleImageType imageType) =>
        Effects.Show(effectId, type, offset, scb == null ? null : (_, _) => scb(null, Node), mcb, isOverDelete, isRepeat, imageType);
    /// <summary>
    /// What the effect itself reports is dropped; cb gets the attacker given here and this Node. A
    /// null cb is allowed, and the effect is shown all the same.
    /// </summary>
    public void PlaySelfEffect(Node? attacker, int effectId, BattleEffectType type, SelfEffectBattleRoleCallBack? cb, float size = 1) =>
        Effects.ShowAtFeet(effectId, type, (_, _) => cb?.Invoke(attacker, Node), size);
    /// <summary>
    /// The defender goes in the attacker's place, so cb receives him as its first argument.
    /// </summary>
    public void PlayReflex(Node? defender, SelfEffectBattleRoleCallBack? cb) =>
        PlaySelfEffect(defender, Reflection, BattleEffectType.FRONT, cb);
    public void PlayMiss() => Icon.Show("miss");
    public void PlayBlockImage() => Icon.ShowOfBlow(FighterIcon.Block);
    public void PlayGuard() => Icon.ShowOfBlow(FighterIcon.Guard);
    public void PlayCounterImage() => Icon.Show("fanji", gap: FighterIcon.OverNumber);
    public void PlayProtectImage() => Icon.Show("baohu");

    /// <summary>Hit marks repeat until the blow is over.</summary>
    public void FreeAttackEffect() => Effects.Remove(RoleImageType.ATTACKEFFECT);

    public void SetDamageEffect(string type, bool hideAll)
    {
        // hideAll goes before type: when it is set, the marks are removed and type is not looked
        // at. Otherwise only "crit" has an effect.
        if (hideAll)
            FreeAttackEffect();
        else if (type == "crit")
        {
            Effects.ShowCritical();
            TellCritical();
        }
    }

    /// <summary>The ground trembles with it.</summary>
    private void TellCritical()
    {
        // Reached from SetDamageEffect when a strike lands and from ShowDamageHeal when damage is
        // acted out. Only the first also calls Effects.ShowCritical, so that picture belongs there
        // and not here.
        Icon.ShowOfBlow(FighterIcon.Critical);
        Body.Strike(isCritical: true);
        EventManager.OnShuiJiZhenDong.BroadcastMessage(0.6f, 1.2f, 25);
    }

    public void RefreshShieldAbsorb(int value)
    {
        // A copy, or a value of -1, leaves both the record and the picture as they are.
        if (IsCopy || value == -1)
            return;
        // 250 is stored and shows the shield; 0 is stored too and takes the picture away.
        m_Role.shieldAbsorb = value;
        Effects.ShowShield(value > 0);
    }

    // States and the record
    public void SetActiveTrueCallBack() => ChangeLightEffect();
    public void DealBuff(List<BuffInfo> buffs) => States.Change(buffs);
    public void RefreshRoleBuffInfo(bool newTurn) => States.Refresh();
    public void ShowStateParticles() => States.ShowParticles();
    public void SubRoleBuffTurn(bool newTurn) => States.CountDown();
    /// <summary>
    /// Asked of Logic by place on the field, not of States.
    /// </summary>
    public bool CheckHasStatus(int type) => Logic.IsExistBuffStatus(m_RoleBattlePos, type);
    /// <summary>
    /// Keeps the record without applying it; the fighter changes when UpdateCacheRoleInfo calls
    /// News.Apply.
    /// </summary>
    public void CacheRoleInfo(BattleRoleInfo info) => News.Keep(info);
    public void UpdateCacheRoleInfo() => News.Apply();

    // Plate and bubbles
    public HUDBattleRoleScreen? roleScreen => Plate.Screen;
    public void ShowHp(bool show) => Plate.SetShown(show);
    public void ShowReady() => Plate.ShowReady();
    /// <summary>
    /// The plate may have no screen, in which case this call and showNameFlg do nothing and the
    /// wish is not remembered here.
    /// </summary>
    public void SetBattleCmdTip(bool show) => Plate.Screen?.SetCmdTip(show);
    public void showNameFlg(bool show) => Plate.Screen?.SetName(show);
    public void ShowTargetEffect(int effectId, int targetNum, int targetEx, bool onlySide) =>
        Plate.ShowTarget(targetNum, targetEx, onlySide);
    public void HideTargetEffect() => Plate.HideTarget();
    public bool IsTarget() => Plate.IsTarget;
    public void PlayBattleDTip(string text, float seconds) => Bubbles.Say(text, seconds);
    public void NewPlaySliceChat(long sliceChatId) => Bubbles.ShowPicture(sliceChatId);

    // Other steps
    public void PlayDialog(TextId languageId, BattleDialogCallback cb, string? text = null) => Acts.Talk(text ?? Text(languageId), cb);
    public void PlayEscape(Node? attacker, bool success, EscapeBattleRoleCallBack? cb) => Acts.Escape(success, cb);
    /// <summary>
    /// Returns the steps unstarted, so the caller must run them.
    /// </summary>
    public IEnumerator PlayNoNoShake(NoNoCallback cb, int count) => Acts.Refuse(cb, count);
    /// <summary>
    /// Starts its own steps, unlike PlayNoNoShake: Refuse is given a count of 2, and its callback
    /// goes on to an escape with success set, which then answers cb.
    /// </summary>
    public void PlayNoNoEscape(EscapeBattleRoleCallBack cb) => InBattle(Acts.Refuse(_ => Acts.Escape(true, cb), 2));
    public void PlayCapture(Node? target, BattleCaptureOverCallback cb) => Acts.Capture(target, cb);
    public void PlayCaptureTip(bool success) => Acts.TellCapture(success);
    public void PlayCallback(Node? owner, RoleCallPetBackCallback cb) => Acts.GoBackTo(owner, cb);
    public void PlayCallEffect(BattleMonsterCallCallback cb) => Acts.Appear(cb);
    public void PlayEquip(long itemId, RoleEquipCallback cb) => Acts.Equip(cb);
    public void PlayTrip(long defenderPos, bool result, TripOverCallback cb) => Acts.Trip(defenderPos, result, cb);

    /// <summary>Nothing waits for the name.</summary>
    public void PlaySkillName(string name, SkillNameBattleRoleCallBack? cb, long skillId = 0)
    {
        // An empty name shows nothing but still reaches the callback, so a skill without a name
        // does not hold up the turn. The name must not be null.
        if (name.Length > 0)
            Plate.ShowSkill(name, skillId, SkillNameSeconds);
        cb?.Invoke(Node);
    }

    public void PlaySkillFailHint(string text, SkillFailReasonCallBack? cb)
    {
        Bubbles.Say(text, FailureSeconds);
        // Called as soon as the text has been handed over, not after FailureSeconds.
        cb?.Invoke(Node);
    }

    /// <summary>
    /// Returns without waiting, and no handle is kept, so steps begun here cannot be stopped
    /// through this class.
    /// </summary>
    private static void InBattle(IEnumerator steps) => CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, steps);
}

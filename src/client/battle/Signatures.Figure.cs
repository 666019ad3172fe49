/*
 * Declares the surface of the battle figure and its helpers, so that code such as BattleHandler
 * and BattleSeqEvent compiles against it. The bodies are empty: void methods return at once,
 * coroutines end on their first step, and queries answer the default of their type. Callbacks
 * passed in are therefore not invoked, and a caller must not wait for one. The fields are real
 * shared state, which other battle code reads directly.
 */
namespace Client;

// The battle figure and what belongs to it, until they are built.
public enum PiaoXueType { None, Left, Right }
public partial class NewDamageShowInfo { public long roleValue, rideValue; public string color = "", rideColor = ""; public bool isHeal; }
public partial class BattleSelectEffectMgr : Component { public void setHit(bool flag) { } }
public partial class BattleMagicEffect : Component
{
    /// <summary>
    /// Returns without keeping or calling cb, so nothing may depend on the effect reporting its
    /// end.
    /// </summary>
    public void Init(long effectId, Node? attackGo, SelfEffectBattleRoleCallBack? cb, SkillDefine? skill, int targetSide, int defenseSide) { }
    public void DeleteMagicEffect() { }
}

public partial class BattleRolePoolMange
{
    /// <summary>
    /// Throws instead of returning null, so a caller stops here and not later on a missing figure.
    /// </summary>
    public RoleBattleEvent getRoleBattleGo(long position) => throw new NotSupportedException();
    public void hideBattleRoleGo() { }
}

public partial class BattleSeqEvent
{
    /// <summary>
    /// The yield break makes this an iterator: it can be started as a coroutine and is over at the
    /// first MoveNext.
    /// </summary>
    internal IEnumerator PlayRemotePhysicalEffect() { yield break; }
    /// <summary>
    /// Ends in the same way without handing a DamgeInfo to cb, so work placed in that callback does
    /// not run.
    /// </summary>
    internal IEnumerator PlayNewRemoteWaponEffect(long weaponType, Action<DamgeInfo> cb) { yield break; }
}

public partial class RoleBattleEvent
{
    /// <summary>
    /// Overrides the base class's image step with nothing; info is ignored.
    /// </summary>
    protected override void ShowImageImpl(RoleShowImageInfo info) { }

    /// <summary>
    /// The figure's battle place, and its key in BattleScene.m_roleInfos. ClickRoleBattle uses it
    /// to find the fighter and his side, so it must agree with the keys of that map.
    /// </summary>
    public long m_RoleBattlePos;
    /// <summary>
    /// Counted in map cells, not world units: BattleHandler.Under measures its distance to the
    /// result of WorldToMap and accepts up to 1. A figure at (4, 7) is thus hit from cell (4, 8),
    /// but not from (5, 8), which is about 1.41 away.
    /// </summary>
    public Vector3 m_curPos;
    /// <summary>
    /// A single figure with m_IsFlying set keeps BattleSeqEvent.isAllPlayFlyOver false, so the flag
    /// has to be cleared once the flight ends.
    /// </summary>
    public bool m_IsFlying, m_DieFlying, m_ShakeFlag;
    public MoveBackBattleRoleCallBack? m_MoveBackCallBack;
    /// <summary>
    /// Without an initial value these are null until something assigns them, although their type
    /// does not say so.
    /// </summary>
    public Node m_bloodEffect, m_RoleBattleUIGo, m_battleDamgeCanva;
    /// <summary>
    /// Starts as None, the enum's zero member.
    /// </summary>
    public PiaoXueType m_xueType;
    public Scheduler? m_selfhurtScheduler, PlayDodgeScheduler;
    /// <summary>
    /// Told by CheckRoleSelect whether the pointer is over this figure. That call goes through a
    /// null check, so a figure without one is passed over.
    /// </summary>
    public BattleSelectEffectMgr m_BattleSelectEffectMgr;

    public void Init(long pos, bool clone, bool isInitPos, int callBattlePos, long roleImageId) { }
    /// <summary>
    /// Finishes at once and leaves cb uncalled; whoever yields on it goes straight on.
    /// </summary>
    public IEnumerator EnterSceneByCon(BattleEnterSceneCallback cb) { yield break; }
    public void HideBattleRole() { }
    public void DeleteBattleRole() { }
    public void SetActiveTrueCallBack() { }
    public void ResetPos(Vector3 tile) { }

    public void CacheRoleInfo(BattleRoleInfo info) { }
    public void UpdateCacheRoleInfo() { }
    public void ChangeImage() { }
    public void FallHorse() { }
    public void ChangeAction(bool repeat) { }
    public void ChangeDir() { }
    public void FaceSelfPos() { }
    /// <summary>
    /// Takes cells, like m_curPos: OtherFaceToDefense passes the attacker's m_curPos unchanged.
    /// </summary>
    public void FaceToPos(Vector3 tile) { }
    public bool GetRoleMoveDir(Vector3 from, Vector3 to) => default;
    public void SetOrderLayer(int add, int x, int y) { }
    public void SetHighestOrderLayer1() { }

    /// <summary>
    /// Callers that move in a straight call leave out path and pathDuration, which then arrive as
    /// null and 0.
    /// </summary>
    public void MoveTo(
        float x, float y, float z, float speed, MoveBattleRoleCallBack? cb, Node? target, bool moveOverDelete, bool changeDir, bool changeAction,
        Vector3[]? path = null, float pathDuration = 0)
    { }
    public void MoveBack(MoveBackBattleRoleCallBack? cb, bool moveBackDie, float speed, bool faceSelf) { }
    public void MoveFall(float speed, bool changeAction, int tiles) { }
    public void PlayDodge(bool mainTarget) { }
    public void PlayEarthRound(MoveBattleRoleCallBack cb) { }
    public bool CheckBackPos() => default;

    public void PlayAttack(List<Node> defenders, AttackBattleRoleCallBack? cb, bool isCapture, bool protectRoleStatus, bool isRepeat, bool isDieFly, DamgeInfo? info) { }
    public void PlayStand(bool turn) { }
    public void PlayHurt(Node? attacker, bool defenseFlag, float callInterval, bool isBlock) { }
    public void OnlyPlayHurt(bool defenseFlag) { }
    public void PlayHurtBack(Node? attacker, HurtBackBattleRoleCallBack? cb, bool isNoBack, bool isFly, DamgeInfo? info, bool isDefense) { }
    public bool IsHurtBack() => default;
    public bool IsMoveBack() => default;
    public void SetProtectGo(Node? protector) { }
    public bool isProtectGo() => default;
    public void SetSelfEffect(int effectId, BattleEffectType type, Vector3 offset, SelfEffectBattleRoleCallBack? scb, BattleMonsterCallCallback? mcb, bool isOverDelete, bool isRepeat, RoleImageType imageType) { }
    public void PlaySelfEffect(Node? attacker, int effectId, BattleEffectType type, SelfEffectBattleRoleCallBack? cb) { }
    public void FreeAttackEffect() { }
    public void SetDamageEffect(string type, bool hideAll) { }
    public void PlayMiss() { }
    public void PlayBlockImage() { }
    public void PlayCounterImage() { }
    public void PlayProtectImage() { }
    public void SendRever(bool selfRever) { }
    /// <summary>
    /// Answers the zero value of ActionEnum, whatever was played before.
    /// </summary>
    public ActionEnum GetAction() => default;

    /// <summary>
    /// Neither cb nor reflexCb is invoked, and no hp is changed here.
    /// </summary>
    public void ShowDamageHeal(
        long damage, long heal, BattleDamage type, long rideDamage, long rideHeal, bool rideDie, bool crit, BuffDotHotCallBack? cb, bool showDamageAction,
        long protectDamage, List<long> protectFlags, int skillCombo, long mpRecover, long spRecover, bool shield, long reflexDamage, Node? attacker,
        BuffDotHotCallBack? reflexCb, long attackerRideReflexDamage, bool roleDie, bool attackNoFly, bool isRemoteAttack, bool isDefense, int spurt)
    { }
    /// <summary>
    /// Like the variant below, it ends on its first step without waiting for delay.
    /// </summary>
    public IEnumerator NewShowDamageHealImpl(List<NewDamageShowInfo> infos, long mpRecover, float delay) { yield break; }
    public IEnumerator ShowDamageHealImpl(List<System.Text.StringBuilder> texts, long mpRecover, long spRecover, float delay) { yield break; }
    public void RefreshShieldAbsorb(int value) { }
    public void SetOverDie() { }
    public void SetOverFly() { }
    public void SetOverReflexFly() { }
    public void SetOverToBag() { }
    public void SetDieOverToBag() { }
    public void checkDie() { }
    public void PlayDie() { }
    public void PlayFly(bool delay, NormalCallback? cb) { }
    public bool isDieFlying() => default;

    public void PlaySkillName(string name, SkillNameBattleRoleCallBack? cb) { }
    public void PlaySkillFailHint(string text, SkillFailReasonCallBack? cb) { }
    /// <summary>
    /// Without text the argument is null, leaving languageId as the only source of the words.
    /// </summary>
    public void PlayDialog(long languageId, BattleDialogCallback cb, string? text = null) { }
    public void PlayEscape(Node? attacker, bool success, EscapeBattleRoleCallBack? cb) { }
    public IEnumerator PlayNoNoShake(NoNoCallback cb, int count) { yield break; }
    public void PlayNoNoEscape(EscapeBattleRoleCallBack cb) { }
    public void PlayCapture(Node? target, BattleCaptureOverCallback cb) { }
    public void StopSpin() { }
    public void PlayCaptureTip(bool success) { }
    public void PlayCallback(Node? owner, RoleCallPetBackCallback cb) { }
    public void PlayCallEffect(BattleMonsterCallCallback cb) { }
    public void PlayEquip(long itemId, RoleEquipCallback cb) { }
    public void PlayReflex(Node? defender, SelfEffectBattleRoleCallBack? cb) { }
    public void PlayTrip(long defenderPos, bool result, TripOverCallback cb) { }

    public void DealBuff(List<BuffInfo> buffs) { }
    public void RefreshRoleBuffInfo(bool newTurn) { }
    public void SubRoleBuffTurn(bool newTurn) { }
    /// <summary>
    /// Answers false for every type, even after DealBuff was given buffs.
    /// </summary>
    public bool CheckHasStatus(int type) => default;
    public void ShowHp(bool show) { }
    public void SetBattleCmdTip(bool show) { }
    public void ShowTargetEffect(int effectId, int targetNum, int targetEx, bool onlySide) { }
    public void HideTargetEffect() { }
    /// <summary>
    /// Decides what a click means. CmdTargetRoleCallBack sends a command only if this is true; on
    /// false it returns false, and ClickRoleBattle goes on towards the fighter's window. NoteAim
    /// also remembers a point only for a target.
    /// </summary>
    public bool IsTarget() => default;
}

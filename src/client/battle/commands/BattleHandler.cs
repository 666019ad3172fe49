/*
 * Leads the player through the commands of a turn. BattleCmdBeginResponse notes whose commands are
 * entered and marks the first fighter, OnSelectBattleCmd and OnSelectSkillComplate note what is
 * chosen, and OnSendBattleCmdComplate hands over from the character to its pet. They run as event
 * listeners between Init and UnInit and share m_NowConTrolRid, m_CurBattleCmdType and
 * m_CurBattleRoleType. Sending and highlighting are left to BattleSeqEvent, whose instance Init
 * creates and UnInit destroys.
 */
namespace Client;

/// <summary>The pseudo skills of the skill lists.</summary>
public enum BattleCmdIcon { ESCAPE = 7000, ATTACK = 8000, DEFENSE = 9000 }

/// <summary>Takes the commands of the player: first for a character, then for its pet, and
/// perhaps for others of the player's roles in the battle.</summary>
public partial class BattleHandler : SingletonTemplate<BattleHandler>
{
    /// <summary>
    /// OnSelectBattleCmd uses the number of the button as an index into this table, so the order is
    /// a rule: button 0 gives STANDBY, 2 gives MAGIC and 7 gives ESCAPE.
    /// </summary>
    private static readonly BattleCmd[] _buttons =
        [BattleCmd.STANDBY, BattleCmd.ATTACK, BattleCmd.MAGIC, BattleCmd.CAPTURE, BattleCmd.ITEM, BattleCmd.DEFENSE,
            BattleCmd.CALL, BattleCmd.ESCAPE];

    /// <summary>
    /// Runs OnCheckRole from Init until UnInit stops it.
    /// </summary>
    private Scheduler? checkScheduler;

    public BattleCmd m_CurBattleCmdType;
    public RoleType m_CurBattleRoleType;

    /// <summary>The role whose commands are entered; 0 before the first turn.</summary>
    public long m_NowConTrolRid;

    /// <summary>
    /// The value is held by BattleSeqEvent, so it is lost when UnInit destroys that instance.
    /// </summary>
    public bool IsPlayOver { get => BattleSeqEvent.Instance.IsPlayOver; set => BattleSeqEvent.Instance.IsPlayOver = value; }

    public override void Init()
    {
        m_NowConTrolRid = 0;
        EventManager.OnEnterBattleSceneComplate.AddEventListener(OnEnterBattleSceneComplate);
        EventManager.OnSelectBattleCmd.AddEventListener(OnSelectBattleCmd);
        EventManager.OnSendBattleCmdComplate.AddEventListener(OnSendBattleCmdComplate);
        EventManager.OnSelectSkillComplate.AddEventListener(OnSelectSkillComplate);
        EventManager.BattleCmdBeginResponse.AddEventListener(BattleCmdBeginResponse);
        checkScheduler = Scheduler.Get(CoroutineMgr.Instance, -1, 0, OnCheckRole).StartScheduler();
        BattleSeqEvent.CreateInstance();
    }

    /// <summary>
    /// Mirrors Init step by step. A listener left registered would still be called after
    /// BattleSeqEvent is destroyed.
    /// </summary>
    public override void UnInit()
    {
        EventManager.OnEnterBattleSceneComplate.RemoveListener(OnEnterBattleSceneComplate);
        EventManager.OnSelectBattleCmd.RemoveListener(OnSelectBattleCmd);
        EventManager.OnSendBattleCmdComplate.RemoveListener(OnSendBattleCmdComplate);
        EventManager.OnSelectSkillComplate.RemoveListener(OnSelectSkillComplate);
        EventManager.BattleCmdBeginResponse.RemoveListener(BattleCmdBeginResponse);
        checkScheduler?.StopScheduler();
        BattleSeqEvent.DestroyInstance();
    }

    public void BattleCmdBeginResponse(MessageRouteArg arg)
    {
        m_NowConTrolRid = arg.rid;
        BattleScene.Instance.mode = BattleMode.CMD;
        // The character goes first when both may be commanded; the pet then follows through
        // OnSendBattleCmdComplate. If neither may, the role and the mode are still set, but no
        // fighter is marked.
        var first = arg.canSendRole ? RoleType.ROLE : arg.canSendPet ? RoleType.PET : RoleType.NONE;
        if (first != RoleType.NONE)
            Await(first, arg.rid);
    }

    /// <summary>Everybody stands in place (0), or one more fighter does.</summary>
    public void OnEnterBattleSceneComplate(long rid)
    {
        HideAllTargetEffect();
        var (scene, logic) = (BattleScene.Instance, Singleton<BattleLogic>.Instance);
        if (StateMachine.Instance.CurrentState is Battle && !scene.isWatchBattle && scene.mode == BattleMode.CMD)
        {
            // A quick player has given commands before all have come.
            var me = GetNowControlRid();
            // The character is next if it may be commanded and hasn't sent yet. Otherwise the pet
            // is taken as the current fighter, but it is marked only if it too may be commanded
            // and hasn't sent.
            var isRoleNext = logic.GetRoleCanSendCmd(logic.GetBattleNoByRid(me, RoleType.ROLE)) && !logic.CheckRoleSendCmd(me);
            m_CurBattleRoleType = isRoleNext ? RoleType.ROLE : RoleType.PET;
            if (isRoleNext || logic.GetRoleCanSendCmd(logic.GetBattleNoByRid(me, RoleType.PET)) && !logic.CheckPetSendCmd(me))
                ShowBattleCmdTip(m_CurBattleRoleType, me);
        }

        if (rid != 0)
            return;
        scene.initFinishFlag = true;
        CameraMgr.Instance.ResetCameraOrthographicSize(0, Role.realCurLoginRid, 0);
    }

    public void OnSelectBattleCmd(EBattleCmdType button)
    {
        // A number outside the table leaves the earlier choice as it was.
        if (button >= 0 && (int)button < _buttons.Length)
            m_CurBattleCmdType = _buttons[(int)button];
    }

    public void OnSelectSkillComplate(long skillId, RoleType roleType)
    {
        m_CurBattleRoleType = roleType;
        // 8000 gives ATTACK and 9000 gives DEFENSE; any other id gives MAGIC.
        m_CurBattleCmdType = (BattleCmdIcon)skillId switch
        {
            BattleCmdIcon.ATTACK => BattleCmd.ATTACK,
            BattleCmdIcon.DEFENSE => BattleCmd.DEFENSE,
            _ => BattleCmd.MAGIC,
        };
    }

    /// <summary>After the character comes its pet, unless it cannot be commanded: then it does what it did last.</summary>
    public void OnSendBattleCmdComplate(BattleCmd command, RoleType roleType)
    {
        // The role is read once, so that all steps below are about the same one even if a listener
        // changes m_NowConTrolRid.
        var (rid, logic) = (m_NowConTrolRid, Singleton<BattleLogic>.Instance);
        EventManager.OnSendBattleCmdComplateForUI.BroadcastMessage(rid, roleType);
        HideAllTargetEffect();
        EndTargetPrompt();
        // The pet is the last to be commanded, and NONE takes the mark off every fighter.
        if (roleType == RoleType.PET)
            ShowBattleCmdTip(RoleType.NONE, rid);
        // After an escape the pet gets no turn, because SendBattleCmdImpl itself sends a DEFENSE
        // for it.
        if (command == BattleCmd.ESCAPE || roleType != RoleType.ROLE || !logic.CheckPetLive(false, rid))
            return;

        HideRoleCommands();
        var pet = logic.GetPetBattleNo(rid);
        // A pet that can't be commanded, or whose owner has isAuto set, repeats its stored command
        // without asking. If none is stored, LastBattleCmd sends nothing.
        if (!logic.GetRoleCanSendCmd(pet) || MultiDataMgr<Role>.GetEx(rid).roleAttr.isAuto != 0)
        {
            LastBattleCmd(RoleType.PET, rid);
            return;
        }

        Await(RoleType.PET, rid);
        AskForPetSkill(BattleScene.Instance.m_roleInfos[pet].roleAttr.skills.OrEmpty(), rid);
    }

    /// <summary>Marks the fighter whose command is awaited.</summary>
    public void ShowBattleCmdTip(RoleType roleType, long rid)
    {
        // All marks go first, so at most one fighter is marked afterwards.
        foreach (var figure in Fighters)
            figure.SetBattleCmdTip(false);
        if (roleType is RoleType.ROLE or RoleType.PET)
            Of(Singleton<BattleLogic>.Instance.GetBattleNoByRid(rid, roleType))?.SetBattleCmdTip(true);
    }

    public void ShowBattleCmdTip(BattleCmd command, RoleType roleType, long rid) =>
        BattleSeqEvent.Instance.ShowBattleCmdTip(command, roleType, rid);

    public void SendBattleCmdImpl(RoleType roleType, BattleCmd command, int target, string arg, bool noShowNex, string argEx, bool noRecord,
        string changeCmd, long rid) =>
        BattleSeqEvent.Instance.SendBattleCmdImpl(roleType, command, target, arg, noShowNex, argEx, noRecord, changeCmd, rid);

    /// <summary>
    /// Sends what BattleSeqEvent stored at the last command. Both command and target must parse as
    /// numbers, so a role that has stored nothing yet sends nothing. A command that was ITEM, CALL
    /// or CAPTURE comes back as ATTACK, since that is how it was stored.
    /// </summary>
    public void LastBattleCmd(RoleType roleType, long rid)
    {
        var (command, target, arg, argEx) = BattleKeys.Of(roleType);
        if (int.TryParse(LocalStore.GetStringValue(command, rid), out var cmd)
            && int.TryParse(LocalStore.GetStringValue(target, rid), out var place))
            SendBattleCmdImpl(roleType, (BattleCmd)cmd, place, LocalStore.GetStringValue(arg, rid), false,
                LocalStore.GetStringValue(argEx, rid), false, "", rid);
    }

    public void HideAllTargetEffect() => BattleSeqEvent.Instance.HideAllTargetEffect();
    public void BattleSeqResponse() => BattleSeqEvent.Instance.BattleSeqResponse(null);
    /// <summary>
    /// Before the first turn m_NowConTrolRid is 0, and the role that is logged in stands in for it.
    /// </summary>
    public long GetNowControlRid() => m_NowConTrolRid > 0 ? m_NowConTrolRid : Role.realCurLoginRid;

    /// <summary>
    /// Evaluated anew at each use. Nodes that are gone, or that carry no RoleBattleEvent, are left
    /// out.
    /// </summary>
    private static IEnumerable<RoleBattleEvent> Fighters =>
        BattleScene.Instance.m_battleRoleGo.Values.Where(go => go.Alive())
            .Select(go => go.Get<RoleBattleEvent>()).OfType<RoleBattleEvent>();

    /// <summary>
    /// Null if nobody stands at the position or the node there is gone, so callers use it with a
    /// null check.
    /// </summary>
    private static RoleBattleEvent? Of(long position) =>
        BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(position) is { } go && go.Alive() ? go.Get<RoleBattleEvent>() : null;

    /// <summary>
    /// ATTACK is the command in force until the player picks another, so a choice made for the
    /// previous fighter doesn't carry over to this one.
    /// </summary>
    private void Await(RoleType fighter, long rid)
    {
        ShowBattleCmdTip(fighter, rid);
        (m_CurBattleCmdType, m_CurBattleRoleType) = (BattleCmd.ATTACK, fighter);
    }
}

/// <summary>Under which names the last command of a character, or of its pet, is kept on the device.</summary>
public static class BattleKeys
{
    /// <summary>
    /// Any type but PET gets the keys of the character. Writer and reader both take the keys from
    /// here, which keeps them in step.
    /// </summary>
    public static (string Command, string Target, string Arg, string ArgEx) Of(RoleType roleType) => roleType == RoleType.PET
        ? (LocalName.LastPetCmd, LocalName.LastPetCmdTarget, LocalName.LastPetCmdArg, LocalName.LastPetCmdArgEx)
        : (LocalName.LastRoleCmd, LocalName.LastRoleCmdTarget, LocalName.LastRoleCmdArg, LocalName.LastRoleCmdArgEx);
}

namespace Client;

/// <summary>Takes what the server says of battles. Only the current role's battle is shown; for
/// the other roles the client merely reports each turn as seen.</summary>
public partial class BattleLogic
{
    /// <summary>Battles since resources were last swept.</summary>
    public static int BattleCount;

    private readonly HashSet<long> _reported = [];
    private readonly PetLogic m_PetLogic = Singleton<PetLogic>.Instance;

    [Handles]
    public MessageRouteArg? OnBattleInitResponse(Battle_BattleInit.request told, long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid);
        if (!IsCurrent(rid) && MultiDataMgr<Role>.GetEx(Role.realCurLoginRid).roleAttr.fastBattleFlg)
            ClientSendProtocolMsg.SendBattleUnwatched(Role.realCurLoginRid, rid);
        if (!IsCurrent(rid) || !role.loginOk)
            return new();
        if (role.roleAttr.fastBattleFlg && told.battleScene?.isWatch != true)
        {
            Log.Info("快速战斗中");
            return new();
        }

        // Whatever is still shown would take the new battle along when it ends: one whose end was lost, or a recorded one.
        if (IsInBattle || StateMachine.Instance.CurrentState is WatchBattle)
            StateMachine.Instance.ChangeState<Gaming>();
        BattleScene.Instance.Init(told);
        StateMachine.Instance.ChangeState<Battle>();
        return new() { battleInit = true };
    }

    [Handles]
    public MessageRouteArg? OnBattleEndResponse(Battle_BattleEnd.request told, long rid)
    {
        if (!IsCurrent(rid))
            return null;
        // The beaten are told to rest, and their way would only lead them into the next fight.
        if (told.win == (long)EBattleEnd.Lose && Singleton<Role>.Instance.isNavigate)
        {
            Singleton<MainLogic>.Instance.CancleXunRoad();
            if (!IsInBattle)
                Singleton<MainLogic>.Instance.StandStill();
        }

        if (IsInBattle)
        {
            BattleScene.Instance.m_win = told.win;
            if (BattleScene.Instance.m_win != (long)EBattleEnd.Escape)
                StateMachine.Instance.ChangeState<Gaming>();
            else
                CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, BattleSeqEvent.Instance.LeaveOnceFled());
        }

        return new() { battleEnd = true };
    }

    [Handles]
    public MessageRouteArg? OnBattleCmdBeginResponse(Battle_BattleCmdBegin.request begin, long rid)
    {
        var arg = new MessageRouteArg { rid = rid, canSendRole = begin.canRoleSend, canSendPet = begin.canPetSend };
        if (IsInBattle)
            AutoSendCmdSwitchRole(rid, begin.canRoleSend, begin.canPetSend);
        if (!IsCurrent(rid) && (begin.canRoleSend || begin.canPetSend))
            ClientSendProtocolMsg.SendBattleUnwatched(Role.realCurLoginRid, rid);
        if (!IsShown(rid))
            return null;
        (BattleScene.Instance.m_cmdTimeOut, BattleScene.Instance.m_turn) = (begin.cmdTimeOut, begin.turn);
        EventManager.BattleCmdBeginResponse.BroadcastMessage(arg);
        return arg;
    }

    [Handles]
    public MessageRouteArg? OnBattleCmdSeqResponse(Battle_BattleCmdSeq.request turn, long rid)
    {
        ForgetReport(rid);
        if (!IsShown(rid))
        {
            DelaySendPlayOver(rid, turn.battleScene?.turn ?? 0);
            return null;
        }

        var scene = BattleScene.Instance;
        if (turn.battleSeq != null)
        {
            scene.m_BattleAttackSeq.Clear();
            BattleSeqDispatch.Instance.Dispatch(turn.battleSeq);
        }

        scene.m_afterTurn = turn.battleScene;
        if (turn.battleScene is { } state)
        {
            if (state.HasBattleIndex)
                scene.m_battleIndex = state.battleIndex;
            if (state.HasCmdTimeOut)
                scene.m_cmdTimeOut = state.cmdTimeOut;
            if (state.HasTurn)
            {
                scene.m_turn = state.turn;
                Log.Info("BattleScene.Instance.m_turn:" + state.turn);
            }
        }

        if (turn.HasPlayTimeOut)
            scene.m_PlayTimeOut = turn.playTimeOut;
        return new() { rid = rid };
    }

    [Handles]
    public MessageRouteArg? OnBattleWatchInterruptRequest(Battle_BattleWatchInterrupt.request told, long rid) =>
        IsCurrent(rid) ? new() : null;

    [Handles]
    public MessageRouteArg? OnBattleWatchCountRequest(Battle_BattleWatchCount.request told, long rid)
    {
        if (IsCurrent(rid))
            BattleScene.Instance.watchCount = told.watchCount;
        return null;
    }

    [Handles]
    public MessageRouteArg? BattleServerCloseRequest(Battle_ServerClose.request told, long rid)
    {
        if (IsCurrent(rid) && IsInBattle)
            StateMachine.Instance.ChangeState<Gaming>();
        return null;
    }

    /// <summary>Notes who may give commands, for all of the player's roles in the battle.</summary>
    public void AutoSendCmdSwitchRole(long rid, bool roleMay, bool petMay)
    {
        var may = BattleScene.Instance.m_canSendCmdList;
        may[GetBattleNoByRid(rid, RoleType.ROLE)] = roleMay;
        may[GetBattleNoByRid(rid, RoleType.PET)] = petMay;
    }

    /// <summary>Nobody sees the turn of another of the player's roles: the server hears that it is over after a while.</summary>
    public void DelaySendPlayOver(long rid, long turn)
    {
        if (MultiDataMgr<Role>.GetEx(rid).roleAttr.fastBattleFlg)
        {
            SendOver(rid);
            return;
        }

        BattleScene.Instance.m_sendPlayOverSc[rid] = Scheduler.DaleyScheduler(Common.m_Configs.GetConfig().autoPlayOverTimeout, () =>
        {
            Log.Remark("SendBattleBattlePlayOver:" + rid);
            _reported.Add(rid);
            SendOver(rid);
        });
    }

    /// <summary>A turn has been shown. Another role in the same battle may have been reported already, or be about to.</summary>
    public void ReportShown(long rid)
    {
        if (ForgetReport(rid))
            return;
        Log.Info($"SendBattleBattlePlayOver:{rid} turn:{BattleScene.Instance.m_turn}");
        ClientSendProtocolMsg.SendBattleBattlePlayOver(rid);
    }

    /// <summary>Whether the role has been reported already. If not, it no longer will be by itself.</summary>
    private bool ForgetReport(long rid)
    {
        if (BattleScene.Instance.m_sendPlayOverSc.Remove(rid, out var timer))
            timer.StopScheduler();
        return _reported.Remove(rid);
    }

    private static bool IsInBattle => StateMachine.Instance.CurrentState is Battle;
    /// <summary>A battle that is fought fast shows nothing, and must leave nothing for the next one.</summary>
    private static bool IsShown(long rid) => IsCurrent(rid) && IsInBattle;
    private static bool IsCurrent(long rid) => rid == Role.realCurLoginRid;

    private static void SendOver(long rid)
    {
        ClientSendProtocolMsg.SendBattleBattlePlayOver(rid);
        ClientSendProtocolMsg.SendBattleBattleEscapeOver(rid);
    }
}

namespace Client;

public enum BattleMode { INIT = 1, PLAY, CMD, END }
public enum BattleReady { YES = 1, NO }

public static class BattleNum
{
    public const int MAX = 40, SIDE_MAX = 20;
}

/// <summary>The battle in progress, as the current role sees it: places 0 to 19 lie on the down side, 20 to 39 on the up side.</summary>
public partial class BattleScene
{
    public BattleMode mode;
    public bool initFlag;
    public long m_battleIndex, m_cmdTimeOut, m_turn, m_win;
    public readonly List<long> m_items = [];
    public long m_exp;
    public bool m_isEnd;
    public long m_PlayTimeOut;

    /// <summary>The steps of the turn that are still to be played.</summary>
    public readonly Queue<AttackSeqInfo> m_BattleAttackSeq = [];

    /// <summary>Damage and heals over time, shown after the last step.</summary>
    public readonly List<DotHotInfo> m_DotHotList = [];

    public bool m_groupPhysicalOnce, isWatchBattle, isWatchVideo;
    public long watchCount;

    public readonly OrderedDictionary<long, Role> m_roleInfos = [];
    public readonly Dictionary<long, bool> m_canSendCmdList = [];

    /// <summary>The first record of each place, for those who are called in later.</summary>
    public readonly Dictionary<long, BattleRoleInfo> m_callBattleRoleInfos = [];

    public BattleField m_battleField;
    public int m_battleFieldTurn;
    public long m_battleFieldPower;
    public BattleBorder m_upborderType, m_downborderType;
    public int m_upborderTurn, m_upborderPower, m_downborderTurn, m_downborderPower;
    public BattleSceneInfo? m_afterTurn;
    public bool m_banAuto;
    public Vector3 m_OffsetPos;
    public int m_battleMap;
    public readonly OrderedDictionary<long, Node> m_battleRoleGo = [];
    public long battleType;

    /// <summary>Everybody has walked in.</summary>
    public bool initFinishFlag;

    public readonly Dictionary<long, Scheduler> m_sendPlayOverSc = [];

    public void Init(Battle_BattleInit.request req)
    {
        Forget();
        SetBattleSceneData(req);
        Singleton<BattleLogic>.Instance.SetNowPos(this);
    }

    public void Reset()
    {
        SendPlayOver();
        Forget();
        m_battleField = BattleField.NONE;
        m_battleIndex = 0;
        m_turn = 1;
        isWatchBattle = false;
        m_isEnd = true;
        initFlag = false;
        BattleRolePoolMange.Instance.hideBattleRoleGo();
        CleaSsendPlayOverSc();
    }

    private void Forget()
    {
        m_canSendCmdList.Clear();
        m_battleRoleGo.Clear();
        m_roleInfos.Clear();
        m_callBattleRoleInfos.Clear();
        m_BattleAttackSeq.Clear();
        m_afterTurn = null;
        m_DotHotList.Clear();
    }

    public override void UnInit()
    {
        Reset();
    }

    private void SetBattleSceneData(Battle_BattleInit.request req)
    {
        if (req.battleScene is not { } scene)
            return;

        m_battleIndex = scene.battleIndex;
        m_cmdTimeOut = scene.cmdTimeOut;
        m_PlayTimeOut = scene.playTimeOut;
        m_turn = scene.turn;
        ShowCovers(scene);
        mode = (BattleMode)scene.mode;
        isWatchBattle = scene.isWatch;
        battleType = scene.battleType;
        (m_banAuto, m_battleMap) = (scene.banAuto, (int)scene.battleMap);
        (m_isEnd, initFlag) = (false, true);
        Log.Info("req.battleScene.battleMap:" + scene.battleMap);
    }

    private void ShowCovers(BattleSceneInfo scene)
    {
        m_battleField = (BattleField)scene.battleField;
        m_battleFieldTurn = (int)scene.battleFieldTurn;
        m_battleFieldPower = scene.battleFieldPower;
        m_upborderType = (BattleBorder)scene.upborderType;
        m_upborderTurn = (int)scene.upborderTurn;
        m_upborderPower = (int)scene.upborderPower;
        m_downborderType = (BattleBorder)scene.downborderType;
        m_downborderTurn = (int)scene.downborderTurn;
        m_downborderPower = (int)scene.downborderPower;
    }

    /// <summary>Turns in which nobody could act have no step to tell what is left of fields and barriers.</summary>
    public void EndTurn()
    {
        if (m_afterTurn is not { HasBattleField: true } scene)
            return;
        ShowCovers(scene);
        EventManager.RefreshBattleField.BroadcastMessage(null!);
    }

    /// <summary>The server waits for every role that it believes to be in a battle.</summary>
    private void SendPlayOver()
    {
        foreach (var rid in Role.hadLoginRid.Keys.Where(MultiDataMgr<Role>.IsContains).ToList())
        {
            if (MultiDataMgr<Role>.GetEx(rid).roleAttr.status != (long)RoleStatus.BATTLE)
                continue;
            ClientSendProtocolMsg.SendBattleBattlePlayOver(rid);
            ClientSendProtocolMsg.SendBattleBattleEscapeOver(rid);
        }
    }

    private void CleaSsendPlayOverSc()
    {
        foreach (var timer in m_sendPlayOverSc.Values)
            timer?.StopScheduler();
        m_sendPlayOverSc.Clear();
    }
}

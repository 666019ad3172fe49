namespace Client;

/// <summary>The figures on the map, and the way from one map to the next.</summary>
public partial class MainLogic
{
    private const float ReleaseAfter = 5, UncoverAfter = 1, LookAgainAfter = 0.2f, LongestWait = 8;

    public readonly MapLogic m_MapLogic = Singleton<MapLogic>.Instance;
    public RoleNormalEvent? m_MainRoleScript;
    public Node? m_MainRoleGo;

    /// <summary>How the player has left the map in the corner. The main screen goes at each battle, and comes back so.</summary>
    public bool IsMapUnfolded, IsMapLarge;

    private readonly GoManager m_GoManager = Common.m_GoManager;
    private Routine? m_createMapCoroutine;

    public bool isOpenMiniMap => IsMapUnfolded || IsMapLarge;
    public Dictionary<long, Node> m_OtherRoleGoMaps => AOIHandler.Instance.m_OtherRoleGoMaps;
    public Dictionary<long, RoleNormalEvent> m_OtherRoleScriptMaps => AOIHandler.Instance.m_OtherRoleScriptMaps;

    private static Role Me => Singleton<Role>.Instance;
    private RoleNormalEvent? Figure => m_MainRoleScript.Alive() && m_MainRoleScript.m_IsInit ? m_MainRoleScript : null;

    /// <summary>Starts the change to the map that the role's record names.</summary>
    public void SceneTransfer(bool cleanSameMapRoleObj)
    {
        var role = Me;
        if (!role.isMainRole || !role.roleAttr.isWarp && !cleanSameMapRoleObj)
            return;

        UITool.CloseMapTransfer();
        m_MainRoleGo?.StopTween();
        if (m_createMapCoroutine != null)
            CoroutineMgr.Instance.StopCoroutine(EWorkType.Geming, m_createMapCoroutine);
        CameraMgr.Instance.StopExcessive();
        m_createMapCoroutine = CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, m_MapLogic.MapCreate(cleanSameMapRoleObj));
        role.Arrive(m_createMapCoroutine);
    }

    /// <summary>A battle in the middle of the change is fought on the new map.</summary>
    public void EndTransfer()
    {
        CameraMgr.Instance.StopExcessive();
        if (m_createMapCoroutine is not { Running: true } change)
            return;
        CoroutineMgr.Instance.StopCoroutine(EWorkType.Geming, change);
        if (m_MapLogic.ReadMapInfo(0, 0, 0))
            OnDrawMainMapOKHandle(false);
    }

    /// <summary>
    /// Takes away what covered the screen until the role was there, unless it has been left again. Slow disks take longer, and whoever
    /// starts the game for the first time may wait for his figure, which is only being drawn.
    /// </summary>
    public void Uncover() => Uncover(LongestWait);

    private void Uncover(float patience)
    {
        if (!m_MainRoleGo.Alive())
            return;
        if (patience > 0 && (App.IsReading || RoleCharImageMgr.Instance.IsOpening(Me.roleAttr.imageId)))
            Scheduler.DaleyScheduler(LookAgainAfter, () => Uncover(patience - LookAgainAfter));
        else
            CloseLoading();
    }

    /// <summary>The new map is drawn: puts everybody on it.</summary>
    public void OnDrawMainMapOKHandle(bool cleanSameMapRoleObj)
    {
        Log.Info("OnDrawMainMapOKHandle");
        var others = AOIHandler.Instance;
        others.ClearAllOtherRoles(cleanSameMapRoleObj, false);
        var role = Me;
        others.ShowOthers(true);
        GameMusicMgr.Instance.PlayMapBGM(true, -1);
        Singleton<RoleLogic>.Instance.ShowStaticNpc();

        role.Settle();
        Scheduler.DaleyScheduler(UncoverAfter, Uncover);
        Scheduler.DaleyScheduler(ReleaseAfter, () =>
        {
            m_GoManager.Release();
            PoolManager.Instance.ClearGoPool();
            Bundle.FreeUnused(atOnce: false);
        });

        if (Figure is not { } figure)
            return;
        StandStill();
        Singleton<RoleLogic>.Instance.ShowStaticNpc();
        figure.RefreshRole(false);
        figure.resetInitPosFlg(false);
    }

    public bool MainRoleMove(Vector3 pos) => Figure?.ChangePos(pos) == true;
    /// <summary>On the cell that the record names. The server hears of it, for it may be leading the role on.</summary>
    public void StandStill() => Figure?.CancleMove(false, true);
    public void CancleXunRoad() => Figure?.CanCleNavigate(false);
    public void CheckNavigate() => GoNavigateDelay();

    /// <summary>Fights that the role was looking for would hold up its journeys, and break off its talks.</summary>
    public static void RestFromFights()
    {
        if (Singleton<Role>.Instance.roleAttr.autoEncountFlag)
            ClientSendProtocolMsg.SendRoleUnLoopBattle(0);
    }

    /// <summary>A journey that a battle has held up goes on once the server lets the role walk again, and the player has looked at what
    /// he has won: the next battle would take it away.</summary>
    public void GoNavigateDelay()
    {
        var me = Singleton<Role>.Instance;
        if (IsHeldUp(me))
            CallWaiter.CallBackByConditios(() => CameraMgr.Instance.IsMapNear && !UITool.IsGainShown, () =>
            {
                if (IsHeldUp(me))
                    RoleNavigate.Instance.GoNavigate();
            });
    }

    private bool IsHeldUp(Role role) =>
        Figure?.m_Role == role && role is { isNavigate: true, roleAttr.status: (long)RoleStatus.NORMAL };

    public void RefreshMainRole() => Figure?.RefreshRole(true);

    public void SetAllRoleActive(bool flag)
    {
        m_MainRoleGo.SetActiveEx(flag);
        foreach (var other in m_OtherRoleGoMaps.Values)
            other.SetActiveEx(flag);
    }

    public void Clear()
    {
        if (m_MainRoleGo.Alive())
        {
            m_MainRoleScript?.UnLoad();
            m_MainRoleScript?.Journey.Forget();
            m_GoManager.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, m_MainRoleGo);
        }

        m_MainRoleGo = null;
        CoroutineMgr.Instance.StopCoroutine(EWorkType.Geming, m_createMapCoroutine);
        CameraMgr.Instance.StopExcessive();
        foreach (var (rid, go) in m_OtherRoleGoMaps)
        {
            m_OtherRoleScriptMaps.GetValueOrDefault(rid)?.UnLoad();
            if (go.Alive())
                m_GoManager.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, go);
        }

        m_OtherRoleGoMaps.Clear();
        m_OtherRoleScriptMaps.Clear();
    }

    /// <summary>Shows strangers again once the player no longer hides them.</summary>
    public void ClientRestoreRoleImage()
    {
        if (LocalStore.GetIntValue(LocalName.ClientHideRole) != 0)
            return;
        foreach (var other in m_OtherRoleScriptMaps.Values.Where(o => o.m_Role.roleAttr.roleType == (long)RoleType.ROLE).ToList())
            other.Init(other.m_Role);
    }

    public void MoveCamera(Node followTrans) => CameraFollow.m_FollowGo = followTrans;
}

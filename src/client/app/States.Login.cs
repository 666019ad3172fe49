namespace Client;

/// <summary>The account, server and role screens.</summary>
public partial class Login() : GameState(EStateConst.Login)
{
    public override void OnEnter(StateEvent? data)
    {
        Log.Info("Login OnEnter");
        LocalStore.FillMissing();
        Common.m_ThreadStopFlag = false;
        SceneSwitchMgr.Instance.SwitchLogin();
        Common.InitConfigsData(shipped: false);
        Singleton<ItemLogic>.Instance.Init();
        DataManager.Instance.InitLevelMap();
        UIAtlasManager.CreateInstance();
        ItemAtlasManager.CreateInstance();
        NpcAtlasManager.CreateInstance();
        MapAtlasManager.CreateInstance();
        Common.Init = true;
        NetDataManager.Instance.OnLogin();
        TaskLoader.DestroyInstance();
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Waiter, Prepare());
    }

    private static bool IsHere => StateMachine.Instance.CurrentState is Login;

    /// <summary>Makes ready what the game will draw, a piece in each frame, while the player logs in. The window for that comes
    /// first.</summary>
    private static IEnumerator Prepare()
    {
        while (IsHere && GameUIManager.Instance.GetUI<NewLoginScreen>() is not { ctrl.Node.LocalPosition.Z: 0 })
            yield return null;
        do
            yield return null;
        while (IsHere && (App.IsPictureKept || App.MakeReady()));
    }
}

public class OldLogin() : GameState(EStateConst.Login);

public class CreateNewRole() : GameState(EStateConst.CreateNewRole)
{
    public override void OnEnter(StateEvent? data)
    {
        UIRegister.Instance.CloseUI([EUIType.Game, EUIType.Battle, EUIType.Resident]);
        GameUIManager.Instance.OpenUI<UICreateRoleScreen>();
    }
}

/// <summary>A role's connection stands: log it in and put its figure on the map.</summary>
public partial class LoginGame() : GameState(EStateConst.LoginGame)
{
    private readonly MapLogic m_MapLogic = Singleton<MapLogic>.Instance;
    private readonly GoManager m_GoManager = Common.m_GoManager;
    private readonly MainLogic mainLogic = Singleton<MainLogic>.Instance;

    public override void OnEnter(StateEvent? data)
    {
        Log.Info("LoginGame OnEnter");
        MessageRoute.Reg(typeof(Role_RoleInfo.request), RoleInfoResponse);
        EventManager.OnRoleLoginOk.AddEventListener(OnRoleLoginOk);

        var rid = Role.realCurLoginRid;
        if (!Role.hadLoginRid.ContainsKey(rid))
        {
            LoginRole();
            return;
        }

        // It may be coming in again over a new line just now. Until that is done, nothing of what the server tells is news.
        ClientSendProtocolMsg.SendSystemHeart(rid);
        RoleLoginResponse(new() { isMainRole = true, rid = rid });
    }

    public override void OnExit(StateEvent? data)
    {
        MessageRoute.UnReg(typeof(Role_RoleInfo.request), RoleInfoResponse);
        EventManager.OnRoleLoginOk.RemoveListener(OnRoleLoginOk);
    }

    public void LoginRole()
    {
        var role = Singleton<Role>.Instance;
        role.logoutFlag = false;
        if (role.roleAttr.rid < 1)
            role.roleAttr.rid = Role.realCurLoginRid;
        ClientSendProtocolMsg.SendRoleLogin(Role.realCurLoginRid);
        Singleton<RoleLogic>.Instance.OnRoleLogin();
    }

    /// <summary>Marks a role as logged in and starts its heartbeat. The message may come in any state, so its handler calls this.</summary>
    public static void RoleLoginCompleteResponse(MessageRouteArg arg)
    {
        Role.hadLoginRid[arg.rid] = true;
        MultiDataMgr<Role>.GetEx(arg.rid).loginOk = true;
        AOIHandler.Instance.SeeAgain(arg.rid);
        ClientSendProtocolMsg.SendSystemHeart(arg.rid);
        HeartEvent.CreateInstance();
        if (!Role.IsOnWay)
            HeartEvent.Instance.Hasten(arg.rid);
    }

    public void RoleLoginResponse(MessageRouteArg arg)
    {
        Log.Info("logingames RoleLoginResponse");
        OnRoleLoginOk(arg.rid);
    }

    public void OnRoleLoginOk(long rid)
    {
        if (rid != Role.realCurLoginRid || Singleton<Role>.Instance.roleAttr.nowPos == null)
            return;

        if (!mainLogic.m_MainRoleGo.Alive())
        {
            m_MapLogic.InitMapInfo(0, 0, 0);
            CreateMainRole();
        }

        StateMachine.Instance.ChangeState<Gaming>();
    }

    public void RoleInfoResponse(MessageRouteArg arg) { }

    public void CreateMainRole()
    {
        if (m_GoManager.PopGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, m_GoManager.PopRoleCallback, "Role") is not { } go)
            return;
        mainLogic.m_MainRoleGo = go;
        mainLogic.m_MainRoleScript = go.Get<RoleNormalEvent>();
        mainLogic.m_MainRoleScript?.Init(Singleton<Role>.Instance);
        go.SetParent(GameObjectMgr.RoleGoRoot);
        GameMusicMgr.Instance.PlayMapBGM(true, -1);
    }
}

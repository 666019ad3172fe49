/*
 * Logs roles out as soon as one of its two states is entered. Both close the same groups of
 * windows and open a loading window; LoginOut then runs LoginOutAll at once, while NewLoginOut
 * picks between that and LoginOutSingle by the data it is given. The two routines clear the
 * figures, bundles, message routes and threads, and share Leave, which marks the current role as
 * gone. Role.realCurLoginRid says whom this concerns, so the steps that read it stand before the
 * line that sets it to 0.
 */
namespace Client;

/// <summary>What both ways of logging out share.</summary>
public abstract class LogoutState() : GameState(EStateConst.LoginOut)
{
    protected static readonly EUIType[] Closed = [EUIType.Game, EUIType.Battle, EUIType.Resident];

    protected static void OpenLoading(TextId text) => GameUIManager.Instance.OpenUI<UILoadingScreen>(new UILoadingScreenParam(Text(text)));

    protected static void LoginOutAll()
    {
        AccountNetManager.Instance.ClearAllLoginRoling();
        // Without a role this is the phone number that the login fills in.
        if (Role.realCurLoginRid > 0)
            LocalStore.SetStringValue(LocalName.LastAccount, Role.account);
        LocalStore.SetIntValue(LocalName.LastLoginType, LocalName.InvalidInt);
        Leave();
        Singleton<MainLogic>.Instance.Clear();
        Singleton<MapLogic>.Instance.Clear();
        Common.m_GoManager.Release();
        Common.m_AssetBundleMgr.Clear();
        BattleScene.Instance.m_battleRoleGo.Clear();
        MapAtlasManager.DestroyInstance();
        MessageRoute.Clean();
        GameMainHandler.DestroyInstance();
        AOIHandler.DestroyInstance();
        // Needs the id that is set to 0 a little further down; after that, listeners would be told
        // of role 0.
        EventManager.OnRoleLogout.BroadcastMessage(Role.realCurLoginRid);
        Common.m_ThreadPoolMgr.ExitAllThread();
        // LoginGame sends a login request only for a role it doesn't find in this table, so an
        // entry left here would make it skip the request.
        Role.hadLoginRid.Clear();
        Role.realCurLoginRid = 0;
        SceneSwitchMgr.Instance.SwitchLogin();
        HeartEvent.DestroyInstance();
        RoleCharImageMgr.DestroyInstance();
    }

    protected static void Leave()
    {
        var role = Singleton<Role>.Instance;
        role.logoutFlag = true;
        // Without a position LoginGame.OnRoleLoginOk returns early, so the map isn't entered until
        // a new one has been set.
        role.roleAttr.nowPos = null!;
    }
}

/// <summary>Logs every role out and goes back to the login.</summary>
public partial class LoginOut : LogoutState
{
    public override void OnEnter(StateEvent? data)
    {
        Log.Info("LoginOut OnEnter");
        UIRegister.Instance.CloseUI(Closed);
        OpenLoading(TextId.LoggingAllOut);
        DownloadManager.Instance.Release();
        LoginOutAll();
        NetDataManager.Instance.recyleAllChatData();
    }
}

/// <summary>Logs out every role, or only the one that is shown.</summary>
public partial class NewLoginOut : LogoutState
{
    public override void OnEnter(StateEvent? data)
    {
        Log.Info("LoginOut OnEnter");
        UIRegister.Instance.CloseUI(Closed);
        // Only an explicit false logs out a single role: null or data of another type takes the
        // other branch and logs out all.
        if (data is LoginOutParam { isLoginOutAll: false })
        {
            OpenLoading(TextId.LoggingRoleOut);
            Scheduler.DaleyScheduler(1, () =>
            {
                LoginOutSingle();
                GameUIManager.Instance.CloseUI<UILoadingScreen>();
                NetDataManager.Instance.OnLogin();
                GameUIManager.Instance.OpenUI<UISelectRoleScreen>();
            });
        }
        else
        {
            OpenLoading(TextId.LoggingAllOut);
            LoginOutAll();
            NetDataManager.Instance.recyleAllChatData();
        }
    }

    /// <summary>The player goes on with another of his roles, or with this one: what he has read and begun to write stays. Whoever
    /// takes another account logs out all.</summary>
    private static void LoginOutSingle()
    {
        // False sorts before true, so the current role is renewed last: of 7, 9 and 12 with 9
        // current, the order is 7, 12, 9.
        foreach (var rid in Role.hadLoginRid.Keys.OrderBy(rid => rid == Role.realCurLoginRid))
            Singleton<LoginLogic>.Instance.Renew(MultiDataMgr<Role>.GetEx(rid).roleAttr);
        Leave();
        Singleton<MainLogic>.Instance.Clear();
        Common.m_GoManager.Release();
        Common.m_AssetBundleMgr.Clear();
        BattleSeqEvent.DestroyInstance();
        BattleScene.Instance.m_battleRoleGo.Clear();
        Common.m_ThreadPoolMgr.ExitThreadAndDelSocket();
        // Must run while the id is still set. The other roles keep their entries, so LoginGame
        // takes them as logged in and doesn't ask again.
        Role.hadLoginRid.Remove(Role.realCurLoginRid);
        EventManager.OnRoleLogout.BroadcastMessage(Role.realCurLoginRid);
        Role.realCurLoginRid = 0;
        MessageRoute.Clean();
        GameMainHandler.DestroyInstance();
        Singleton<MapLogic>.Instance.Clear();
        RoleCharImageMgr.DestroyInstance();
    }
}

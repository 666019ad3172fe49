/*
 * Covers the change with a loading screen, stops what the former role was doing and brings up
 * another role of the account. OnEnter hands the event to loginGame, which splits in two: a role
 * listed in Role.hadLoginRid is shown at once through UpdateSwitchRole and SceneSwitchMgr, while
 * another one is first logged in by a request to the server. UpdateSwitchRoleUI is static and
 * works apart from that path, on the messages held in the current role's missed list.
 */
namespace Client;

/// <summary>Another of the account's roles becomes the one that is shown.</summary>
public partial class SwitchRole() : GameState(EStateConst.SwitchRole)
{
    private readonly MapLogic m_MapLogic = Singleton<MapLogic>.Instance;
    private readonly GoManager m_GoManager = Common.m_GoManager;
    private readonly MainLogic mainLogic = Singleton<MainLogic>.Instance;
    private SwitchRoleData param = null!;

    public override void OnEnter(StateEvent? data)
    {
        // The event must be a SwitchRoleData. Another type throws here; null passes the cast and
        // throws only where loginRid is read, after the screens have been closed and the game
        // released.
        param = (SwitchRoleData)data!;
        Log.Info("SwitchRole OnEnter");
        SceneSwitchMgr.CloseEveryScreen();
        loginGame(param);
    }

    public void loginGame(SwitchRoleData param)
    {
        Log.Info("loginGame!!!!");
        GameUIManager.Instance.OpenUI<UILoadingScreen>(new UILoadingScreenParam(Text(TextId.SwitchingRole)));
        ReleaseGame();
        // Both messages name the role being left, so they have to go out before either branch
        // below overwrites Role.realCurLoginRid.
        if (Singleton<Role>.Instance.roleAttr.status == 1)
        {
            ClientSendProtocolMsg.SendBattleBattlePlayOver(Role.realCurLoginRid);
            ClientSendProtocolMsg.SendBattleUnwatched(param.loginRid, Role.realCurLoginRid);
        }

        if (Role.hadLoginRid.ContainsKey(param.loginRid))
        {
            UpdateSwitchRole(param.loginRid);
            SceneSwitchMgr.Instance.SwitchGame();
        }
        else
        {
            Role.realCurLoginRid = param.loginRid;
            AccountNetManager.Instance.SendRoleLoginGame(param.loginRid);
        }
    }

    public void ReleaseGame()
    {
        // Nobody would see where it goes.
        if (!Singleton<Role>.Instance.isTransfering)
            mainLogic.m_MainRoleScript?.CancleMove(false, true);
        m_MapLogic.Clear();
        mainLogic.Clear();
        CoroutineMgr.Instance.ClearCoroutines(EWorkType.Geming);
        Common.m_AssetBundleMgr.m_DownLoadCharFlag.Clear();
        Common.m_AssetBundleMgr.MandatoryFreeCharAssetBundle();
    }

    public void UpdateSwitchRole(long rid)
    {
        // Fetched by rid, because Role.realCurLoginRid still names the former role until the end
        // of the clean-up.
        var role = MultiDataMgr<Role>.GetEx(rid);
        AOIHandler.Instance.SeeOwnRoles(rid);
        // Drops logged-in roles that the new one doesn't list in otherRoles. With 1, 2 and 3
        // logged in, rid 2 and otherRoles holding 3, only 1 loses its script and object. ToList
        // takes the ids before the loop body runs.
        foreach (var other in Role.hadLoginRid.Keys.Where(k => k != rid && !role.otherRoles.ContainsKey(k)).ToList())
        {
            if (mainLogic.m_OtherRoleScriptMaps.Remove(other, out var script))
                script.UnLoad();
            if (mainLogic.m_OtherRoleGoMaps.Remove(other, out var go))
                m_GoManager.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, go);
        }

        Role.realCurLoginRid = rid;

        // The server may have led it on, and leads it back, or says where it is.
        if (role.roleAttr.nowPos is { } now)
            ClientSendProtocolMsg.SendRoleWalk(role.roleAttr.map, [new() { x = now.x, y = now.y }], role.roleAttr.dir, rid);
    }

    /// <summary>Tells what came while the role wasn't shown. A change of scene would take questions away again.</summary>
    public static void UpdateSwitchRoleUI()
    {
        var role = Singleton<Role>.Instance;
        // Returning here leaves the missed list untouched, so a later call can still deliver it.
        if (role.missed.Count == 0 || role.isTransfering || GameUIManager.Instance.IsHasUI<UILoadingScreen>())
            return;
        // Copied and cleared before delivery, so that a message added while these are handled
        // waits for the next call and doesn't disturb the loop.
        List<Missed> told = [.. role.missed];
        role.missed.Clear();
        foreach (var (message, at) in told)
        {
            Role.SaidAt = at;
            // A message about a leader who has moved on is not dispatched: a role that is AFK gets
            // a tip with the leader's name instead, and for other team states it is dropped.
            if (LeaderGoneOn(message, role) is not { } leader)
                MessageDispatch.Take(message, Role.realCurLoginRid);
            else if (role.roleAttr.teamStatus == (long)TeamStatus.AFK)
                Tip(TextId.NotWithLeader, Role.NameOf(leader));
        }

        Role.SaidAt = null;
        HeartEvent.Instance.Hasten(Role.realCurLoginRid);
    }

    /// <summary>Who isn't where the message says: the player has led him on, or here, before he turned to this role.</summary>
    private static long? LeaderGoneOn(SprotoTypeBase message, Role role) =>
        message is Other_SystemTip.request { lanID: (long)TextId.LeaderIsFarAway, paraList: [_, var place, ..] }
        && role.roleAttr.teamRids is [var leader, ..] && Role.hadLoginRid.ContainsKey(leader)
        && DataManager.Instance.GetMapName((int)MultiDataMgr<Role>.GetEx(leader).roleAttr.map) != LanguageUtil.InOwnScript(place)
            ? leader : null;
}

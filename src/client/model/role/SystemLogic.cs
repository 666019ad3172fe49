namespace Client;

/// <summary>The heartbeat, kicks and other matters between the client and the gateway.</summary>
public partial class SystemLogic
{
    private const long ToTip = 10;

    /// <summary>The server's time from which the player may be told of changed files; 0: the next heartbeat sets it.</summary>
    public static long MD5TipTime;

    public SystemLogic() => Setup.AtClear(() => MD5TipTime = 0);

    /// <summary>Only the current role's heart moves the clock.</summary>
    [Handles]
    public MessageRouteArg? OnSystemHeartResponse(System_Heart.response beat, long rid)
    {
        MultiDataMgr<Role>.GetEx(rid).BeatAt = Clock.Now;
        if (rid != Role.realCurLoginRid)
            return null;

        Role.serverTime = beat.serverTime;
        if (MD5TipTime == 0)
            MD5TipTime = beat.serverTime + ToTip;
        TimeUtil.Instance.UpdateServerTime(beat.serverTime);
        Singleton<Role>.Instance.netDelay = (long)((float)Clock.Now * 1000f) - beat.clientTime;
        MessageDispatch.requestTime = Role.serverTime;
        MessageDispatch.responseTime = Role.serverTime;
        MessageDispatch.isResponse = true;

        if (beat.MD5Version > 0 && beat.MD5Version != Common.m_Configs.GetConfig().MD5Version && beat.serverTime >= MD5TipTime)
        {
            MD5TipTime = 0;
            Tip(TextId.GameDataChanged);
        }

        return null;
    }

    /// <summary>The server has closed the account's connections; there is only the way back to the login.</summary>
    [Handles]
    public MessageRouteArg? OnSystemKickConnectResponse(System_KickConnect.request message, long rid)
    {
        var reason = message.reason;
        if (reason <= 0)
            return null;

        TextId? text = reason switch
        {
            1 => TextId.MaintenanceSoon,
            2 => TextId.LoggedInElsewhere,
            3 => TextId.KickedByKeeper,
            4 => TextId.TooManyRolesOfNetwork,
            5 => TextId.RoleWentIdle,
            6 => TextId.RoleDeleted,
            _ => null,
        };
        if (text is { } told)
        {
            Common.m_ThreadPoolMgr.ExitAllRoleThread();
            NetHepler.AskToLeave(Text(told), OnKickCallback);
        }

        EventManager.OnSystemKickConnect.BroadcastMessage();
        return null;
    }

    public void OnKickCallback(EResult result)
    {
        EventManager.OnREPLACE.BroadcastMessage();
        StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
    }

    [Handles]
    public MessageRouteArg? OnLoginAuthResponse(System_LoginAuth.response answer, long rid) =>
        new() { loginType = answer.loginType, nickName = answer.nickName, openId = answer.openId };

    [Handles]
    public MessageRouteArg? OnDeleteRoleResponse(System_DeleteRole.response answer, long rid) =>
        new() { rid = answer.rid, gameNode = answer.gameNode, errorNo = answer.errorNo };
}

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class Common
{
    /// <summary>Sends a request over a role's connection, the current role's unless one is given. No answer is waited for.</summary>
    public static void SendProtocolMsg<T>(T req, bool session = false, SocketDriver? driver = null, bool send = false)
        where T : SprotoTypeBase
    {
        driver ??= m_ThreadPoolMgr.GetGameSocketDriver(0);
        driver.SendMessage(driver.Serializerobject(req, session), ProtocolTypeEnum.SPROTOMSG, send);
    }
}

public static partial class EventManager
{
    public static readonly FEvent<bool, E_ConnectState> OnLoginAccountResult = new();
    public static readonly FEvent<E_ConnectState> OnResponseBaseConnect = new();
    public static readonly FEvent<MessageRouteArg> OnRefreshMainRoleItemInfo = new();
    public static readonly FEvent<MessageRouteArg> showControlWin = new();
}

public static partial class MessageRoute
{
    public static void ToString1()
    {
        foreach (var (type, callbacks) in regDic)
            Log.Info($"{type} count : {callbacks.Count}");
    }
}

namespace Client;

public static partial class Common
{
    public static ThreadPoolMgr m_ThreadPoolMgr => Singleton<ThreadPoolMgr>.Instance;

    /// <summary>Sends a request over a role's connection, the current role's unless one is given. No answer is waited for.</summary>
    public static void SendProtocolMsg<T>(T req, bool session = false, SocketDriver? driver = null, bool send = false)
        where T : SprotoTypeBase
    {
        driver ??= m_ThreadPoolMgr.GetGameSocketDriver(0);
        driver.SendMessage(driver.Serializerobject(req, session), ProtocolTypeEnum.SPROTOMSG, send);
    }
}

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class Common
{
    /// <summary>For the current role, without a count of what is still to be answered.</summary>
    public static void SendProtocolMsg(SprotoTypeBase req, bool session, SocketDriver? socketDriver = null, bool send = false)
    {
        socketDriver ??= m_ThreadPoolMgr.GetGameSocketDriver(0);
        socketDriver.SendMessage(socketDriver.Serializerobject(req, session), ProtocolTypeEnum.SPROTOMSG, send);
    }
}

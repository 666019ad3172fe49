/*
 * Declares the calls and fields through which other code reaches the connections, the message
 * routing and the account login. The methods are extern and have no bodies, so this describes
 * shapes for callers to compile against and does no work itself.
 */
namespace Client;

// What other rooms call of this one, until it is built.
public partial class ThreadPoolMgr
{
    public extern SocketDriver GetGameSocketDriver(long rid);
    /// <summary>
    /// Looked up by role id. NetHepler also compares the returned dictionary by reference to see
    /// whether somebody has connected since, so it matters which instance comes back.
    /// </summary>
    public extern Dictionary<long, SocketDriver> GetAllGameSocketDriver();
    public extern void ExitAllThread();
    public extern void ExitThreadAndDelSocket();
}
public partial class SocketDriver
{
    public E_ConnectState connectState;
    public List<SendStruct> m_SendList = [];
    public List<byte[]> m_RecvList = [];
    public extern byte[] Serializerobject<T>(T request, bool session) where T : SprotoTypeBase;
    /// <summary>
    /// With send the bytes are written at once on the caller's thread, otherwise they are queued
    /// for the socket thread.
    /// </summary>
    public extern void SendMessage(byte[] bytes, ProtocolTypeEnum type, bool send);
}
public partial class SendStruct { public byte[] msg; }

public partial class NetHepler { public static extern bool IsThroughedSproto(List<string> types); }

public static partial class ClientSendProtocolMsg
{
    public static extern void SendGetRoleDetail(long rid);
    public static extern void SendItemBreak(long itemIndex, int num, long rid);
    public static extern void SendForgetPetSkill(long petIndex, long skillPos, long rid);
    public static extern void SendGetPetDepotByPage(long page, long rid, bool isAll);
    public static extern void SendGetNewPetDepotInfo(long page, bool isPublic, long rid, bool isAll);
}

/// <summary>
/// SPROTOMSG is wrapped in an encrypted gate envelope when written, RAWMSG goes out as it is.
/// </summary>
public enum ProtocolTypeEnum { RAWMSG, SPROTOMSG }

public static partial class MessageRoute { public static extern void Clean(); }

public partial class MessageRouteArg
{
    public long rid, notifyType, notifyOperate, sliceChatId;
    public bool isMainRole, result;
    public CommonNotifyArg? notifyArg;
    public List<RoleAttr>? teamInfos;
    public RoleAttr? roleInfo;
}

public partial class AccountNetManager
{
    public extern void SendRoleLoginGame(long rid);
    public extern void ClearAllLoginRoling();
}

namespace Client;

// What other rooms call of this one, until it is built.
public partial class ThreadPoolMgr
{
    public extern SocketDriver GetGameSocketDriver(long rid);
    public extern Dictionary<long, SocketDriver> GetAllGameSocketDriver();
    public extern void ExitAllThread();
    public extern void ExitThreadAndDelSocket();
}
public partial class SocketDriver
{
    public E_ConnectState connectState;
    public List<SendStruct> m_SendList = [];
    public List<byte[]> m_RecvList = [];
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

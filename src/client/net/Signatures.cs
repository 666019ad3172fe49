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

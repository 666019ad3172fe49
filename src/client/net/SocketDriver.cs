using System.Net.Sockets;
using System.Threading;

namespace Client;

public enum E_ConnectState { ConnectNone, ConnectFail, PacketGame, DisconnectGame, ReConnectGameFail, ReConnectAutoFail }

public enum ProtocolTypeEnum { RAWMSG, SPROTOMSG }

/// <summary>
/// The game connection of one role. The main thread fills <see cref="m_SendList"/> and drains <see cref="m_RecvList"/>,
/// the role's socket thread does the rest.
/// </summary>
public sealed partial class SocketDriver
{
    public const int PACKET_PLACEHOLDER = Frame.Header;
    public const int MaxConnectCount = 100;

    /// <summary>Attempts to reconnect since the last that succeeded, those of all roles together.</summary>
    public static long s_DisConnectCount;

    private static readonly Lock m_SprotoMutex = new();

    private readonly GameScoket m_socket = new();
    private readonly Lock _state = new(), sendMutex = new(), recvMutex = new();
    private readonly AutoResetEvent _work = new(false);
    private volatile FrameBuffer m_socketBuffer = new();
    private long m_SprotoSession;
    private string m_Ip = "";
    private int m_Port;
    private long _heardAt;

    public readonly List<SendStruct> m_SendList = [];
    public readonly List<byte[]> m_RecvList = [];
    public readonly RpcEnd m_ClientSproto = new();
    public readonly OpenRequests Open = new();
    public byte[] des_key = new byte[8];
    public long rid;
    public volatile E_ConnectState connectState;
    public volatile bool m_ExitThread;

    /// <summary>In milliseconds, while an answer is awaited. There is one to every heartbeat.</summary>
    public int LongestSilence { get; set; } = 20000;

    /// <summary>The handshake, run once a connect has ended either way.</summary>
    public Action<SocketDriver, bool, ConnectCallBack>? baseProtol;

    public delegate void ConnectCallBack(bool result);

    public readonly record struct SendStruct(ProtocolTypeEnum type, byte[] msg);

    /// <summary>Changes with every <see cref="Init"/>: whoever began something before it has come too late.</summary>
    public int Attempt => m_socket.Attempt;

    public GameScoket Socket => m_socket;

    public void SendMessage(byte[] msg, ProtocolTypeEnum type, bool send)
    {
        if (connectState is E_ConnectState.ConnectNone or E_ConnectState.DisconnectGame)
        {
            Open.EndAll();
            return;
        }

        if (send)
        {
            if (Write(new(type, msg), isSession: false) < 1)
                ConnectException();
            return;
        }

        lock (sendMutex)
            m_SendList.Add(new(type, msg));
        _work.Set();
    }

    public void Init(bool resetSession)
    {
        lock (_state)
        {
            m_socket.ReSetSocket(resetSession);
            m_socketBuffer = new();
            connectState = E_ConnectState.ConnectNone;
            Open.EndAll();
        }

        DropQueues();
        _work.Set();
    }

    /// <summary>For news of a socket: false, and nothing changes, when it comes after a reset or a logout.</summary>
    public bool Become(E_ConnectState state, int attempt)
    {
        lock (_state)
        {
            if (attempt != Attempt || m_ExitThread)
                return false;
            _heardAt = Environment.TickCount64;
            connectState = state;
            if (state != E_ConnectState.PacketGame)
                Open.EndAll();
            _work.Set();
            return true;
        }
    }

    public void ConnectAsync(string ip, int port, ConnectCallBack callback)
    {
        (m_Ip, m_Port) = (ip, port);
        m_socket.TcpConnectAsync(ip, port, error =>
        {
            Log.Info("baseProtol:" + error);
            baseProtol?.Invoke(this, error == SocketError.Success, callback);
        });
    }

    /// <summary>The oldest packet; none also while the socket thread is at the queue.</summary>
    public byte[]? GetMessage()
    {
        if (!recvMutex.TryEnter(1))
            return null;
        try
        {
            if (m_RecvList.Count == 0)
                return null;
            var first = m_RecvList[0];
            m_RecvList.RemoveAt(0);
            return first;
        }
        finally
        {
            recvMutex.Exit();
        }
    }

    /// <summary>A request with a session takes the connection's next number, and an answer is expected for it.</summary>
    public byte[] Serializerobject(SprotoTypeBase obj, bool session)
    {
        lock (m_SprotoMutex)
        {
            if (session && obj is not GateMessage.request)
                Open.Add(m_SprotoSession, obj);
            return m_ClientSproto.Encode(obj, session ? m_SprotoSession++ : null);
        }
    }

    public int SprotoBufferSend(byte[] network_message)
    {
        var envelope = new GateMessage.request { content = [new() { networkMessage = network_message }] };
        return m_socket.TcpSend(Crypt.desencode(des_key, Serializerobject(envelope, session: true)), isSession: true);
    }

    public void ConnectException() => ConnectException(m_socket.Attempt);

    public override string ToString() => $"obj:{GetHashCode()} ip:{m_Ip} port:{m_Port} status:{connectState}";

    private void ConnectException(int attempt)
    {
        if (connectState != E_ConnectState.PacketGame || !Become(E_ConnectState.DisconnectGame, attempt))
            return;
        EventManager.OnNetException.BroadcastMessage(E_ConnectState.DisconnectGame, "");
    }

    private int Write(SendStruct message, bool isSession) => message.type switch
    {
        ProtocolTypeEnum.SPROTOMSG => SprotoBufferSend(message.msg),
        _ => m_socket.TcpSend(message.msg, isSession),
    };

    private void DropQueues()
    {
        lock (recvMutex)
            m_RecvList.Clear();
        lock (sendMutex)
            m_SendList.Clear();
    }
}

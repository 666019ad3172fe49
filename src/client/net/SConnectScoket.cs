/*
 * Connects, optionally agrees on a key, sends one request in a gate envelope and polls for the
 * answer until a result, a lost line or the end of the polls. NewConnect drives this through
 * ConnectSucessHandle, closes the socket and then reports to both callbacks. The key, the frame
 * buffer and the session counter belong to the instance, and the key must be agreed before
 * anything is encrypted.
 */
using System.Net.Sockets;
using System.Text;

namespace Client;

/// <summary>A connection for one request to the account server and its one answer, on a thread of its own.</summary>
public sealed class SConnectScoket(string ip, int port, bool needEncryp)
{
    /// <summary>Together they last for half a minute. The player can't ask again before that.</summary>
    private const int MaxPolls = 300, PollPause = 100;

    private const int KeyLineLength = 64;

    private readonly GameScoket m_socket = new();
    private readonly RpcEnd m_ClientSproto = new();
    private readonly FrameBuffer m_socketBuffer = new();
    /// <summary>
    /// GetDesKey replaces it before the first encrypted send; without needEncryp it is not used.
    /// </summary>
    private byte[] des_key = new byte[8];
    /// <summary>
    /// The request is encoded before its envelope, so the first request takes 0 and the envelope
    /// around it 1.
    /// </summary>
    private long m_SprotoSession;

    /// <summary>Both callbacks are called once, in this order, on the connection's thread.</summary>
    public void NewConnect<T, R>(T obj, Action<bool, R?> callback, Action<ErrorMessage?> errorEvent)
        where T : SprotoTypeBase where R : SprotoTypeBase =>
        m_socket.TcpConnectAsync(ip, port, connected =>
        {
            // Stays null after a failed connect, an exception or a timeout; the callbacks then get
            // false with null, and null.
            SprotoTypeBase? result = null;
            try
            {
                if (connected == SocketError.Success)
                    result = ConnectSucessHandle(obj);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }

            // Closed before the callbacks run, so they can't use this connection any more.
            ShutdownConnect();
            if (result is R)
                Log.Info("成功 ConnectSucessHandle");
            callback(result is R, result as R);
            errorEvent(result as ErrorMessage);
        });

    public void ShutdownConnect()
    {
        Log.Info("ShutdownConnect");
        m_socket.ReSetSocket();
    }

    private SprotoTypeBase? ConnectSucessHandle(SprotoTypeBase request)
    {
        // The key comes first because the envelope is encrypted with it; if that fails, nothing is
        // sent.
        if ((needEncryp && !GetDesKey()) || SprotoBufferSend(Serializerobject(request)) <= 0)
            return null;

        for (var poll = 0; poll < MaxPolls; poll++)
        {
            // Asked before reading: a server may answer and close at once.
            var open = m_socket.CheckSocketConnected();
            var count = m_socket.TcpRecv(out var bytes);
            // A negative count appends nothing, yet frames that are already complete are still
            // read below before the loss ends the loop.
            m_socketBuffer.Append(bytes.AsSpan(0, Math.Max(0, count)));
            // One read may bring several frames or a part of one; the part waits in the buffer for
            // the next poll.
            while (m_socketBuffer.Take() is { } frame)
            {
                // A frame without content gives null and is passed over.
                if (SprotoRpcResponse(needEncryp ? Crypt.desdecode(des_key, frame) : frame) is { } result)
                    return result;
            }

            if (!open || count < 0)
                return null;
            m_socket.Wait(PollPause);
        }

        return null;
    }

    /// <summary>
    /// The server speaks first: its line is read before our own value is sent.
    /// </summary>
    private bool GetDesKey()
    {
        var line = new byte[KeyLineLength];
        if (m_socket.TcpRecvLine(line) is not (> 0 and var length))
            return false;
        // Zero characters around the text are cut off, as Base64 decoding would throw on them.
        // Such an exception ends in NewConnect as a failed request.
        var theirs = Convert.FromBase64String(Encoding.UTF8.GetString(line, 0, length).Trim('\0'));
        var own = Crypt.randomkey();
        var sent = Encoding.ASCII.GetBytes(Convert.ToBase64String(Crypt.dhexchange(own)!));
        if (m_socket.TcpSendLine(sent) != sent.Length)
            return false;
        des_key = Crypt.dhsecret(theirs, own);
        return true;
    }

    private byte[] Serializerobject(SprotoTypeBase request) => m_ClientSproto.Encode(request, m_SprotoSession++);

    private int SprotoBufferSend(byte[] message)
    {
        var envelope = Serializerobject(new GateMessage.request { content = [new() { networkMessage = message }] });
        return m_socket.TcpSend(needEncryp ? Crypt.desencode(des_key, envelope) : envelope, isSession: true);
    }

    /// <summary>
    /// Unpacks twice: the envelope, which may come as a request or a response, then the message in
    /// its first entry. An entry with an error gives that error instead, and further entries are
    /// ignored.
    /// </summary>
    private SprotoTypeBase? SprotoRpcResponse(byte[] body)
    {
        var content = m_ClientSproto.Decode(body).Message switch
        {
            GateMessage.request pushed => pushed.content,
            GateMessage.response answer => answer.content,
            _ => null,
        };
        return content is not [var first, ..] ? null : first.HasError ? first.error : m_ClientSproto.Decode(first.networkMessage).Message;
    }
}

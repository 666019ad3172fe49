/*
 * Runs one TCP connection through its life: TcpConnectAsync opens it on a separate thread, the
 * line methods exchange text ended by a line feed, TcpSend and TcpRecv carry the game's data, and
 * ReSetSocket closes it. They share m_socket, which is null before a connect and after a reset.
 * Attempt ties a connect to the state it began in: a reset raises it, and an older connect then
 * gives up its own socket. Since a reset can dispose the socket under a running call,
 * ObjectDisposedException is handled like a network failure.
 */
using System.Net;
using System.Net.Sockets;
using System.Threading;

namespace Client;

/// <summary>The socket of one game connection. Failures are values: 0 written, -1 read, an error code for a connect.</summary>
public sealed class GameScoket
{
    /// <summary>In milliseconds. Also a slow line has to get through.</summary>
    private const int ConnectTimeout = 20000, Patience = 5000, PatienceInGame = 2000;

    /// <summary>
    /// _gate guards the change of m_socket together with Attempt; _write keeps frames whole and in
    /// the order of their numbers. A reset doesn't take _write, so it can break off a write that
    /// blocks.
    /// </summary>
    private readonly Lock _gate = new(), _write = new();
    private Socket? m_socket, _listening;
    private int m_sessionId;

    /// <summary>Changes with every reset, so that late news of an earlier socket can be told apart.</summary>
    public int Attempt { get; private set; }

    /// <summary>A thread of its own for each connect: the handshake blocks it, and twenty roles may log in at once.</summary>
    public bool TcpConnectAsync(string ip, int port, Action<SocketError> handler)
    {
        // Read before the thread starts, so that a reset in between already makes this connect
        // outdated.
        var attempt = Attempt;
        new Thread(() =>
        {
            try
            {
                handler(Connect(ip, port, attempt));
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        })
        { IsBackground = true, Name = "connect" }.Start();
        // Says only that the thread was started; the outcome goes to the handler, on that thread.
        return true;
    }

    public int TcpSend(byte[]? buffer, bool isSession)
    {
        lock (_write)
        {
            if (buffer == null || m_socket is not { Connected: true } socket)
                return 0;

            // Every packed message counts, but a number is sent only from 2 on and only with
            // isSession. After a session reset the first message is number 1 and goes without it,
            // the second can carry 2.
            var number = m_sessionId + 1;
            if (Frame.Pack(buffer, isSession && number >= 2 ? number : null) is not { } frame)
            {
                Log.Error($"A message of {buffer.Length} bytes is too long to be sent");
                return buffer.Length;
            }

            // Set before the write, so a failed write uses up its number too, while a message that
            // is too long doesn't.
            m_sessionId = number;
            return Write(socket, frame, PatienceInGame);
        }
    }

    /// <summary>Everything that has arrived, without waiting.</summary>
    public int TcpRecv(out byte[] buf)
    {
        buf = [];
        try
        {
            // Asking for Available first keeps Receive from blocking. A 0 means no data or no
            // socket; a peer that has closed shows only in CheckSocketConnected.
            if (m_socket is not { Available: > 0 and var count } socket)
                return 0;
            buf = new byte[count];
            return socket.Receive(buf);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            Log.Warning($"receive: {e.Message}");
            return -1;
        }
    }

    /// <summary>
    /// Leaves the line feed out of the count: 10 bytes go out as 11 and give 10. A failed write
    /// would give -1 and is raised to 0.
    /// </summary>
    public int TcpSendLine(byte[]? buffer) =>
        buffer == null || m_socket is not { Connected: true } socket ? 0
            : Math.Max(0, Write(socket, [.. buffer, (byte)'\n'], Patience) - 1);

    /// <summary>Answers with the place of the line feed, 0 on a failure. Byte by byte: what follows the line is the first frame.</summary>
    public int TcpRecvLine(byte[] buffer)
    {
        if (m_socket is not { Connected: true } socket)
            return 0;
        try
        {
            // One deadline covers the whole line; a fixed timeout for each byte would let a slow
            // peer stretch it without end. The timeout is at least 1 because 0 would mean waiting
            // forever.
            var until = Environment.TickCount64 + Patience;
            for (var length = 0; length < buffer.Length; length++)
            {
                socket.ReceiveTimeout = (int)Math.Max(1, until - Environment.TickCount64);
                if (socket.Receive(buffer, length, 1, SocketFlags.None) == 0)
                    return 0;
                if (buffer[length] == '\n')
                    return length;
            }

            Log.Warning($"receive: no line end within {buffer.Length} bytes");
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            Log.Warning($"receive: {e.Message}");
        }

        return 0;
    }

    /// <summary>Waits until something arrives, the peer closes or the time is over.</summary>
    public void Wait(int milliseconds)
    {
        try
        {
            // Poll counts in microseconds, so 20 milliseconds become 20000. Without a usable
            // socket the method sleeps instead, which keeps a calling loop from spinning.
            if (m_socket is { } socket)
                socket.Poll(1000 * milliseconds, SelectMode.SelectRead);
            else
                Thread.Sleep(milliseconds);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            Thread.Sleep(milliseconds);
        }
    }

    /// <summary>Sets the event once something arrives or the peer closes. Twenty roles that poll instead take a tenth of a core.</summary>
    public bool SetWhenReadable(EventWaitHandle heard)
    {
        var socket = m_socket;
        // One pending read per socket is enough, so a second call while it waits just answers
        // true.
        if (socket == null || ReferenceEquals(_listening, socket))
            return socket != null;
        try
        {
            // Marked before the read starts; if it completed at once, a later mark would never be
            // cleared. The empty buffer lets the read finish when data is there without taking any
            // of it.
            _listening = socket;
            socket.ReceiveAsync(Memory<byte>.Empty, SocketFlags.None).AsTask().ContinueWith(received =>
            {
                // Reading the exception marks it as observed. The exchange then clears the mark
                // only if it still belongs to this socket, not to one that has since replaced it.
                _ = received.Exception;
                Interlocked.CompareExchange(ref _listening, null, socket);
                heard.Set();
            }, System.Threading.Tasks.TaskScheduler.Default);
            return true;
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            return false;
        }
    }

    public bool CheckSocketConnected()
    {
        try
        {
            // A peer that has closed leaves the socket "connected", readable and empty.
            return m_socket is { Connected: true } socket && !(socket.Poll(0, SelectMode.SelectRead) && socket.Available == 0);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            return false;
        }
    }

    public void ReSetSocket(bool resetSession = false)
    {
        lock (_gate)
        {
            // Raised under the same lock in which a connect compares it. That connect either sees
            // the new number or has already stored its socket, which Drop then closes.
            Attempt++;
            Drop();
            if (resetSession)
                m_sessionId = 0;
        }
    }

    private SocketError Connect(string ip, int port, int attempt)
    {
        var error = SocketError.HostNotFound;
        try
        {
            foreach (var address in Dns.GetHostAddresses(ip))
            {
                error = Connect(new IPEndPoint(address, port), attempt);
                // Another address is tried after an error such as a refusal, but not after a
                // timeout, as each further one could cost 20 seconds more.
                if (error is SocketError.Success or SocketError.TimedOut or SocketError.OperationAborted)
                    break;
            }
        }
        catch (Exception e) when (e is SocketException or ArgumentException)
        {
            Log.Warning($"connect: {e.Message}");
            error = SocketError.NotSocket;
        }

        return error;
    }

    private SocketError Connect(IPEndPoint target, int attempt)
    {
        var socket = new Socket(target.AddressFamily, SocketType.Stream,
            ProtocolType.Tcp)
        { SendTimeout = Patience, ReceiveTimeout = Patience, NoDelay = true };
        lock (_gate)
        {
            if (attempt != Attempt)
            {
                socket.Dispose();
                return SocketError.OperationAborted;
            }

            // Stored before the handshake, so that a reset can dispose the socket and end the
            // wait.
            m_socket = socket;
        }

        try
        {
            using var limit = new CancellationTokenSource(ConnectTimeout);
            socket.ConnectAsync(target, limit.Token).AsTask().GetAwaiter().GetResult();
            return SocketError.Success;
        }
        catch (Exception e) when (e is SocketException or OperationCanceledException or ObjectDisposedException)
        {
            Log.Warning($"connect: {e.Message}");
            lock (_gate)
            {
                // After a reset m_socket may belong to a later attempt, which must not be closed
                // from here.
                if (attempt == Attempt)
                    Drop();
            }

            return e switch
            {
                SocketException s => s.SocketErrorCode,
                OperationCanceledException => SocketError.TimedOut,
                _ => SocketError.OperationAborted,
            };
        }
    }

    private static int Write(Socket socket, byte[] bytes, int timeout)
    {
        try
        {
            socket.SendTimeout = timeout;
            return socket.Send(bytes);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            return 0;
        }
    }

    /// <summary>
    /// Callers hold _gate. The field is cleared first, so that new calls find no socket while this
    /// one is being closed.
    /// </summary>
    private void Drop()
    {
        var socket = m_socket;
        m_socket = null;
        try
        {
            if (socket is { Connected: true })
                socket.Shutdown(SocketShutdown.Both);
        }
        catch (SocketException)
        {
            // The peer was faster; closing is all that is left to do.
        }

        socket?.Dispose();
    }
}

using System.Threading;

namespace Client;

public sealed partial class SocketDriver
{
    private const int Pause = 10, ReconnectPause = 2000, LongestWait = 1000;

    public void ThreadStart()
    {
        while (!Common.m_ThreadStopFlag && !m_ExitThread)
        {
            try
            {
                Pass();
            }
            catch (Exception e)
            {
                Log.Exception(e);
                Thread.Sleep(Pause);
            }
        }
    }

    /// <summary>At most one frame that has arrived; none while a part of it is missing.</summary>
    public byte[]? CheckPacketComplte()
    {
        var (buffer, attempt) = (m_socketBuffer, m_socket.Attempt);
        var count = m_socket.TcpRecv(out var bytes);
        if (count < 0)
        {
            Lose(attempt);
            return null;
        }

        if (count > 0)
            _heardAt = Environment.TickCount64;
        buffer.Append(bytes.AsSpan(0, count));
        return Take(buffer);
    }

    private void Pass()
    {
        switch (connectState)
        {
            case E_ConnectState.ConnectNone:
                _work.WaitOne(LongestWait);
                break;
            case E_ConnectState.PacketGame:
                Exchange();
                break;
            case E_ConnectState.ReConnectAutoFail:
                m_ExitThread = true;
                Common.m_ThreadPoolMgr.ExitThreadAndDelSocket(rid);
                break;
            default:
                ReConnectImpl();
                Thread.Sleep(ReconnectPause);
                break;
        }
    }

    private void Exchange()
    {
        var attempt = m_socket.Attempt;
        if (!m_socket.CheckSocketConnected() || HasGoneSilent())
        {
            Lose(attempt);
            return;
        }

        if (!SendQueue(attempt))
            return;

        if (attempt != m_socket.Attempt)
            return;
        if (connectState != E_ConnectState.PacketGame)
            DropQueues();
        else if (CheckPacketComplte() is { } body)
            Keep(body, attempt);
        else if (!m_socketBuffer.HasFrame && m_socket.SetWhenReadable(_work))
            _work.WaitOne(LongestWait);
    }

    /// <summary>Systems may believe in a dead line for a quarter of an hour. Only those who have asked can tell.</summary>
    private bool HasGoneSilent()
    {
        if (!Open.IsAny || HasReceived())
            _heardAt = Environment.TickCount64;
        return Environment.TickCount64 - _heardAt > LongestSilence;
    }

    private bool SendQueue(int attempt)
    {
        SendStruct[] queue;
        lock (sendMutex)
        {
            queue = [.. m_SendList];
            m_SendList.Clear();
        }

        foreach (var message in queue)
        {
            if (Write(message, isSession: true) <= 0)
            {
                Lose(attempt);
                return false;
            }
        }

        return true;
    }

    /// <summary>What came before the loss is handled first: a server that kicks a role says so and closes.</summary>
    private void Lose(int attempt)
    {
        while (attempt == m_socket.Attempt && Take(m_socketBuffer) is { } body)
            Keep(body, attempt);
        for (var wait = 0; wait < 1000 && attempt == m_socket.Attempt && HasReceived() && !m_ExitThread; wait += Pause)
            Thread.Sleep(Pause);
        ConnectException(attempt);
    }

    private bool HasReceived()
    {
        lock (recvMutex)
            return m_RecvList.Count > 0;
    }

    private void Keep(byte[] body, int attempt)
    {
        lock (recvMutex)
        {
            if (body.Length > 0 && attempt == m_socket.Attempt)
                m_RecvList.Add(body);
        }
    }

    /// <summary>In the game a frame ends in four bytes that say nothing; one without even those is dropped.</summary>
    private byte[]? Take(FrameBuffer buffer) => buffer.Take() switch
    {
        null => null,
        var frame when connectState != E_ConnectState.PacketGame => frame,
        { Length: < 4 } => [],
        var frame => Crypt.desdecode(des_key, frame.AsSpan(0, frame.Length - 4)),
    };

    private void ReConnectImpl()
    {
        Log.Info("ReConnectImpl 重连游戏");
        // All of a player's roles lose their lines together, and none shall be given up the sooner for it.
        if (Interlocked.Read(ref s_DisConnectCount) > MaxConnectCount * Math.Max(1, Common.m_ThreadPoolMgr.GetAllGameSocketDriver().Count))
        {
            connectState = E_ConnectState.ReConnectAutoFail;
            EventManager.OnNetException.BroadcastMessage(E_ConnectState.ReConnectAutoFail, "");
            return;
        }

        if (connectState == E_ConnectState.ReConnectGameFail)
            connectState = E_ConnectState.DisconnectGame;
        if (connectState != E_ConnectState.DisconnectGame)
            return;

        Log.Info("DisconnectGame");
        TaskQueue.Instance.PushTask(new MainThreadTask(() =>
        {
            // The player may have logged out meanwhile. And after a long frame this comes twice.
            if (!m_ExitThread && connectState == E_ConnectState.DisconnectGame)
                LogInAgain();
        }));
    }

    private partial void LogInAgain();
}

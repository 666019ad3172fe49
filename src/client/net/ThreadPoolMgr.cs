using System.Threading;

namespace Client;

/// <summary>Connection and socket thread of every role. The tables are replaced,
/// never changed, so that any thread may enumerate them.</summary>
public sealed partial class ThreadPoolMgr
{
    private readonly Lock _gate = new();
    private volatile Dictionary<long, SocketDriver> m_GameSocketDrivers = [];
    private volatile Dictionary<long, Thread> m_GameMessageThreads = [];

    public ThreadPoolMgr() => Setup.AtClear(() =>
    {
        ExitAllRoleThread();
        Common.m_ThreadStopFlag = false;
        Role.hadLoginRid.Clear();
        Role.realCurLoginRid = 0;
    });

    public SocketDriver GetGameSocketDriver(long thisRid)
    {
        var rid = Current(thisRid);
        if (m_GameSocketDrivers.TryGetValue(rid, out var known))
            return known;
        lock (_gate)
        {
            if (!m_GameSocketDrivers.TryGetValue(rid, out var driver))
                m_GameSocketDrivers = new(m_GameSocketDrivers) { [rid] = driver = new() { rid = rid } };
            return driver;
        }
    }

    public Thread GetGameMessageThread(long thisRid)
    {
        var rid = Current(thisRid);
        lock (_gate)
        {
            if (m_GameMessageThreads.TryGetValue(rid, out var thread))
                return thread;
            thread = new(GetGameSocketDriver(rid).ThreadStart) { IsBackground = true, Name = $"role {rid}" };
            m_GameMessageThreads = new(m_GameMessageThreads) { [rid] = thread };
            thread.Start();
            return thread;
        }
    }

    /// <summary>False if its role has been logged out while it connected.</summary>
    public bool Serve(SocketDriver driver)
    {
        lock (_gate)
        {
            if (m_GameSocketDrivers.GetValueOrDefault(driver.rid) != driver)
                return false;
            GetGameMessageThread(driver.rid);
            return true;
        }
    }

    public Dictionary<long, SocketDriver> GetAllGameSocketDriver() => m_GameSocketDrivers;

    /// <summary>Whether a role has asked something, by the message's name, and is still to be told.</summary>
    public bool IsAwaited(long rid, string message) =>
        m_GameSocketDrivers.TryGetValue(Current(rid), out var line) && line.Open.Has(message);

    /// <summary>Whether a role has been in the game and has no line just now: what it says reaches nobody.</summary>
    public bool IsLost(long rid) => m_GameSocketDrivers.TryGetValue(Current(rid), out var line) && line.connectState switch
    {
        E_ConnectState.DisconnectGame or E_ConnectState.ReConnectGameFail => true,
        E_ConnectState.ConnectNone => m_GameMessageThreads.ContainsKey(line.rid),
        _ => false,
    };

    public void ExitThreadAndDelSocket() => ExitThreadAndDelSocket(Role.realCurLoginRid);

    public void ExitThreadAndDelSocket(long key)
    {
        lock (_gate)
        {
            if (!m_GameSocketDrivers.TryGetValue(key, out var driver))
                return;
            Stop(driver);
            m_GameSocketDrivers = new(m_GameSocketDrivers.Where(entry => entry.Key != key));
            m_GameMessageThreads = new(m_GameMessageThreads.Where(entry => entry.Key != key));
        }
    }

    public void ExitAllRoleThread()
    {
        lock (_gate)
        {
            foreach (var driver in m_GameSocketDrivers.Values)
                Stop(driver);
            m_GameSocketDrivers = [];
            m_GameMessageThreads = [];
        }

        // Whoever logs in anew after a long loss would otherwise be given up at the next short one.
        Interlocked.Exchange(ref SocketDriver.s_DisConnectCount, 0);
    }

    public void ExitAllThread()
    {
        Common.m_ThreadStopFlag = true;
        ExitAllRoleThread();
        ForgetRoles();
    }

    private static partial void ForgetRoles();

    private static long Current(long rid) => rid > 0 ? rid : Role.realCurLoginRid;

    private static void Stop(SocketDriver driver)
    {
        driver.m_ExitThread = true;
        driver.Init(resetSession: true);
    }
}

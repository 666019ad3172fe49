/*
 * Runs the real client network code against a server on loopback sockets, both in one process. The
 * constructor starts the app on the login scene, opens the server over World, points the client's
 * configuration at the server's ports and registers the account that Role holds. A test then makes
 * a role with NewRole and brings it in with Login. World is shared with the running server, so
 * NewRole and Heard take its lock. Client callbacks need the task queue, which moves only while a
 * test calls Until or Frame.
 */
using Server;

namespace Tests;

/// <summary>The client's network without its windows, and a server behind real sockets.</summary>
public sealed class Online : IDisposable
{
    private readonly Folder _folder = new();

    public readonly World World = Worlds.Running();
    public List<string> Logged => _folder.Lines;

    public Online(int gamePort = 0)
    {
        Setup.Register();
        App.Start(new TestBackend(), SceneSwitchMgr.LoginScene);
        Server = Doors.Open(World, _folder[""]);
        // A port other than 0 sends only the game connection elsewhere; the HTTP and account ports
        // remain the server's.
        Connect(gamePort != 0 ? gamePort : Server.GamePort);
        MessageDispatch.CreateInstance();
        NetHepler.CreateInstance();
        Role.account = "ann";
        Role.password = "secret & more";
        Role.pcId = "device";
        Role.pcIp = "127.0.0.1";
        Role.gameServerNode = Accounts.Node;
        World.Accounts.Register(Role.account, Role.password);
    }

    public LoopbackServer Server { get; private set; }

    /// <summary>A file that the server offers.</summary>
    public string Served(string name) => _folder[name];

    public ThreadPoolMgr Connections => Common.m_ThreadPoolMgr;

    /// <summary>A new role of an account, the client's own if none is named.</summary>
    public long NewRole(string name, string? account = null, string? password = null)
    {
        lock (World)
            return World.Accounts.CreateRole(World.Accounts.Find(account ?? Role.account, password ?? Role.password)!,
                new() { name = name, imageId = 100000 }).Rid;
    }

    /// <summary>Through the gateway, until the server has completed the login.</summary>
    public SocketDriver Login(long rid)
    {
        // Null means no answer yet, so the wait also ends on a refusal, which the assertion then
        // reports.
        bool? connected = null;
        AccountNetManager.Instance.SendRoleLoginGame(rid, ok => connected = ok);
        Until(() => connected != null);
        Assert.True(connected);
        // Only the first login sets this; a further role leaves it as it is.
        if (Role.realCurLoginRid == 0)
            Role.realCurLoginRid = rid;
        ClientSendProtocolMsg.SendRoleLogin(rid);
        Until(() => World.Players[rid].Online);
        return Connections.GetGameSocketDriver(rid);
    }

    /// <summary>What has arrived from a role so far.</summary>
    public List<Q> Heard<Q>(long rid) where Q : SprotoTypeBase
    {
        // The spread copies the matches under the lock, so the caller can go through the list
        // after it is released.
        lock (World)
            return [.. World.Players[rid].Requests.OfType<Q>()];
    }

    public void Until(Func<bool> done) => Frames.Until(done, () => Logged, TaskQueue.Instance.Dispatch);

    public void Frame()
    {
        TaskQueue.Instance.Dispatch();
        App.Step(1 / 60.0);
    }

    public void StopServer() => Server.Dispose();

    /// <summary>
    /// The old server's ports are read before the property is replaced, so the client's
    /// configuration still fits. Call StopServer first, or those ports are still taken.
    /// </summary>
    public void StartServer() => Server = new(World, _folder[""], Server.HttpPort, Server.GamePort, Server.AccountPort);

    public void Dispose()
    {
        // The client's connection threads end before the server closes, and the folder goes last
        // because both the log lines and the server use it.
        Connections.ExitAllThread();
        Server.Dispose();
        App.Quit();
        Setup.Clear();
        Common.m_Configs = new();
        _folder.Dispose();
    }

    private void Connect(int gamePort)
    {
        Common.m_Configs = new();
        Common.m_Configs.NetRoad.Add(new()
        {
            ID = 0,
            ipInfo = new() { ip = "127.0.0.1", netPort = Server.HttpPort, gamePort = gamePort, accountPort = Server.AccountPort },
        });
        Common.m_Configs.Index();
    }
}

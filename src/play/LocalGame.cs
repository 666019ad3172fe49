using Client;
using Engine;
using Server;

namespace Play;

/// <summary>
/// The client and the world of its server in one process, without sockets: so tests, tools and benchmarks run the game.
/// The tables lie in <see cref="Common.m_Configs"/> before it starts.
/// </summary>
public sealed class LocalGame
{
    public readonly World World;

    /// <summary>What the world answers waits as long as this holds.</summary>
    public bool IsAnswerLate;

    /// <summary>Seconds that each answer takes.</summary>
    public double AnswersAfter;

    private readonly Queue<(double Due, SocketDriver Line, byte[] Packet)> _onTheWay = new();

    public LocalGame(Backend backend, World world, bool hasFonts = true)
    {
        World = world;
        Begin(backend, hasFonts);
        Role.realCurLoginRid = 1;
        Role.pcId = "device";
        Role.pcIp = "127.0.0.1";
        Connect(1);
    }

    /// <summary>The client as it is once everything is loaded, before anybody logs in.</summary>
    public static void Begin(Backend backend, bool hasFonts = true)
    {
        Client.Setup.Register();
        App.Start(backend, SceneSwitchMgr.GameScene);
        GameFrame.CreateInstance();
        LocalStore.SetStringValue(LocalName.Language, "tcn");
        Preload.InitAssetBundle();
        Preload.InitGame();
        if (hasFonts)
            AssetsBundleManager.Instance.LoadFontAssetBundle();
        CameraMgr.Instance.LoadSceenCallBack(SceneSwitchMgr.GameScene);
        Singleton<ItemLogic>.Instance.Init();
        MessageDispatch.CreateInstance();
    }

    /// <summary>Role 1 goes into the game; some frames later it stands there.</summary>
    public static void Enter() => StateMachine.Instance.ChangeState<LoginGame>();

    /// <summary>Another role of the same player comes in and is shown. The first one stays.</summary>
    public static void Enter(long rid)
    {
        Connect(rid);
        SceneSwitchMgr.CloseEveryScreen();
        Singleton<MapLogic>.Instance.Clear();
        Singleton<MainLogic>.Instance.Clear();
        Role.realCurLoginRid = rid;
        Enter();
    }

    public static void Connect(long rid)
    {
        ReachNobody();
        Singleton<ThreadPoolMgr>.Instance.GetGameSocketDriver(rid).connectState = E_ConnectState.PacketGame;
    }

    /// <summary>The line of the tables may lead to a game that runs beside this one, and has recordings and accounts of its own.</summary>
    public static void ReachNobody()
    {
        const int unused = 1;
        NetDataManager.Road ??= new() { ip = "127.0.0.1", netPort = unused, gamePort = unused, accountPort = unused, downPort = unused };
    }

    public void Step(double seconds)
    {
        World.Pass(seconds);
        Carry(World, IsAnswerLate || AnswersAfter > 0);
        if (AnswersAfter > 0 && !IsAnswerLate)
            Delay();
        App.Step(seconds);
    }

    private void Delay()
    {
        foreach (var (rid, line) in Singleton<ThreadPoolMgr>.Instance.GetAllGameSocketDriver())
            while (World.Players[rid].Packets.TryDequeue(out var packet))
                _onTheWay.Enqueue((Clock.Now + AnswersAfter, line, packet));
        while (_onTheWay.TryPeek(out var first) && first.Due <= Clock.Now)
        {
            _onTheWay.Dequeue();
            first.Line.m_RecvList.Add(first.Packet);
        }
    }

    /// <summary>By the real clock; false once the window is closed.</summary>
    public bool Step()
    {
        World.Pass(Clock.RealDelta);
        Carry(World);
        return App.Step();
    }

    /// <summary>Brings to the world what the roles have sent, and back what it answers.</summary>
    public static void Carry(World world, bool isAnswerLate = false)
    {
        foreach (var (rid, driver) in Singleton<ThreadPoolMgr>.Instance.GetAllGameSocketDriver())
        {
            driver.m_SendList.ForEach(sent => world.Receive(rid, sent.msg));
            driver.m_SendList.Clear();
            while (!isAnswerLate && world.Players[rid].Packets.TryDequeue(out var packet))
                driver.m_RecvList.Add(packet);
        }
    }
}

using System.Diagnostics;
using System.Globalization;
using System.Net.Sockets;
using Client;
using Content;
using Engine;
using Server;

namespace Play;

/// <summary>Client, server and sample world together on this machine. A second client joins the server of the first.</summary>
internal static class Game
{
    public const string Help = """
        ./play                          opens the game; a second one joins the same server
          --alone                       with a server and a user folder of its own, on free ports
          --enter [--open SCREEN]       goes onto the map at once, with a role of its own on a server of its own, and opens a window there
          --shot FILE [--after SECONDS] saves a picture after some seconds, with --enter counted from the first sight of the map, and ends
          --tour DIR                    plays from the registration to the logout by itself, with a picture at each station
          --edition qe                  starts in another edition, with its own windows (dlm, qe, aoqv); goes with all others here
          --small                       makes only the pictures that tests need
          --install SERVER KEY          replaces the whole game by the one that a server offers, if KEY (a PEM file) has signed it
          --until-login                 ends as soon as the login stands, and tells how long that took
          --tool SCREEN [--shot FILE]   opens one window with sample data; --click NAME,NAME comes before the picture
          --tool TOOL [--shot FILE]     opens a tool for the makers of the game: GMGUI, UITransfer, UITestRole, SpriteFxEditor, BattleTest, ChatTest; --click takes what stands on buttons, and NAME=TEXT types
          --tool SpriteFxHelper --fx ID shows an effect of the editor on the role in the town
          --sheet FILE                  draws all windows on one sheet, or each into a file of its own if FILE is a folder
        """;

    private const double LongestStart = 60;

    public static int Run(string[] args)
    {
        var bundles = Path.Combine(Device.ProgramFolder, "AssetBundles");
        var isSmall = args.Contains("--small");
        if (isSmall)
            ContentBuild.Run(Source.Content, bundles, Console.WriteLine, ContentSet.Small);
        using var painter = isSmall ? null : Painter.Begin(bundles);
        if (!args.Any(arg => arg is "--alone" or "--enter" or "--tour"))
            return Run(args, isAlone: false);

        var folder = Device.UserFolder = Directory.CreateTempSubdirectory("quorvane-alone").FullName;
        try
        {
            return Run(args, isAlone: true);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static int Run(string[] args, bool isAlone)
    {
        BringTrails();
        var isInstaller = Option(args, "--install") != null;
        Setup.Register();
        var reading = Task.Run(() =>                                       // while the window opens
        {
            AssetsBundleManager.Instance.LoadFontAssetBundle();
            AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, isInstaller ? nameof(UIPcUpdate) : nameof(UIUpdate));
        });
        var serving = Task.Run(() => isInstaller ? default : Serve(isAlone));
        var window = new WindowBackend("Quorvane Arena", Size(args));
        if (!args.Any(arg => arg is "--shot" or "--tour"))
            window.FitScreen();
        reading.GetAwaiter().GetResult();
        var (running, kept) = serving.GetAwaiter().GetResult();
        using var archive = kept;                                          // the last to close, with all that the server has promised
        using var server = running;
        if (isInstaller)
            (UIUpdate.mainDomain, UIPcUpdate.PublisherKey) = (Option(args, "--install")!,
                File.ReadAllText(args[Array.IndexOf(args, "--install") + 2]));
        App.Start(window, isInstaller ? SceneSwitchMgr.InstallScene : SceneSwitchMgr.StartScene);
        if (Option(args, "--tour") is { } tour)
            return new Tour(window, tour).Run();

        var isEntering = args.Contains("--enter");
        if (isEntering)
            CoroutineMgr.Instance.Run(Enter(server!.World, Option(args, "--open")));
        if (Option(args, "--shot") is { } shot)
            CoroutineMgr.Instance.Run(Picture(shot, double.Parse(Option(args, "--after") ?? "10", CultureInfo.InvariantCulture),
                isEntering));
        if (args.Contains("--until-login"))
            EndAtLogin();
        while (App.Step())
        {
            // Until the window is closed.
        }

        return 0;
    }

    /// <summary>The client takes trails only from among its updates.</summary>
    public static void BringTrails()
    {
        try
        {
            foreach (var trail in Directory.EnumerateFiles(Path.Combine(Device.ProgramFolder, "AssetBundles"), "particletrail_*"))
            {
                var target = Common.GetAssetBundleUpdatePath(Path.GetFileName(trail));
                Directory.CreateDirectory(Path.GetDirectoryName(target)!);
                File.Copy(trail, target, overwrite: true);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"There will be no trails behind walkers: {e.Message}");
        }
    }

    public static (int, int)? Size(string[] args) =>
        Option(args, "--size")?.Split('x') is [var width, var height]
            ? (int.Parse(width, CultureInfo.InvariantCulture), int.Parse(height, CultureInfo.InvariantCulture)) : null;

    public static string? Option(string[] args, string name) =>
        Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

    private static (LoopbackServer?, Archive?) Serve(bool isAlone)
    {
        Common.InitConfigsData(shipped: true);
        var road = NetDataManager.Instance.GetGameIpInfo() ?? throw new InvalidDataException("The table NetRoad names no server.");
        var updates = Path.Combine(Source.Build, "update");
        UpdateFolder.List(updates, Device.Version);

        var world = new World { Tables = Common.m_Configs, MapFile = Maps().GetValueOrDefault };
        LoopbackServer? server = null;
        Archive? archive = null;
        try
        {
            // The ports tell whether this is the only server. Whoever asks already waits until all accounts are there.
            lock (world)
            {
                server = isAlone ? new(world, updates) : new(world, updates, road.netPort, road.gamePort, road.accountPort);
                archive = new(world, Path.Combine(Device.UserFolder, "server", "world.db"));
            }

            NetDataManager.Road = new()
            {
                ip = road.ip,
                netPort = server.HttpPort,
                gamePort = server.GamePort,
                accountPort = server.AccountPort,
                downPort = server.HttpPort,
            };
        }
        catch (SocketException)
        {
            Console.WriteLine("The game's ports are in use: joining the server that runs.");
        }

        UIUpdate.mainDomain = $"http://{road.ip}:{server?.HttpPort ?? road.netPort}/";
        NetDataManager.Instance.accountServerPort = server?.AccountPort ?? road.accountPort;
        return (server, archive);
    }

    public static Dictionary<long, byte[]> Maps()
    {
        var bundle = Bundle.Open(Common.GetAssetBundlePath("mapdata.assetbundle"), AssetBundleMgr.offsetValue);
        var maps = bundle?.LoadAll<TextAsset>()
            .ToDictionary(file => long.Parse(Path.GetFileNameWithoutExtension(file.Name)), file => file.Bytes);
        bundle?.Close(dropLoaded: true);
        return maps ?? [];
    }

    private static System.Collections.IEnumerator Enter(World world, string? screen)
    {
        // A window that is still being opened would come up over the map.
        while (!IsAtLogin)
            yield return null;
        (Role.account, Role.password, Role.gameServerNode, Role.pcIp) = ("guest", Guid.NewGuid().ToString("N"), Accounts.Node, "127.0.0.1");
        long rid;
        lock (world)
        {
            world.Accounts.Register(Role.account, Role.password);
            rid = world.Accounts.CreateRole(world.Accounts.Find(Role.account, Role.password)!,
                new() { name = "旅人", imageId = 100000, headId = 100000 }).Rid;
        }

        Role.realCurLoginRid = rid;
        AccountNetManager.Instance.SendRoleLoginGame(rid);
        while (screen != null && StateMachine.Instance.CurrentState is not Gaming)
            yield return null;
        yield return Wait.Seconds(2);
        WindowSheet.MakeArguments();
        if (WindowSheet.Screens.FirstOrDefault(s => s.Name == screen || s.Name == screen + "Screen") is { } window)
            GameUIManager.Instance.OpenUI(window, Samples.ParameterOf(window), true);
    }

    private static bool IsAtLogin =>
        GameUIManager.Instance.GetUI<NewLoginScreen>() != null && !GameUIManager.Instance.IsLoading(typeof(NewLoginScreen));

    /// <summary>The title and the bar take their time by design, so that is told apart.</summary>
    private static void EndAtLogin()
    {
        const int loading = 4;                                             // frames, before the bar begins to move
        var (pauses, preloaded) = (TimeSpan.Zero, 0);
        while (!IsAtLogin)
        {
            var watch = Stopwatch.StartNew();
            App.Step();
            preloaded = StateMachine.Instance.CurrentState is Preload ? preloaded + 1 : 0;
            if (StateMachine.Instance.CurrentState is Splash || preloaded > loading)
                pauses += watch.Elapsed;
        }

        var age = DateTime.Now - Process.GetCurrentProcess().StartTime;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"login after {(age - pauses).TotalSeconds:0.00} s, besides {pauses.TotalSeconds:0.00} s of pauses"));
        App.Quit();
    }

    /// <summary>Whatever goes wrong, there is a picture of it, and an end.</summary>
    private static System.Collections.IEnumerator Picture(string file, double after, bool ofMap)
    {
        try
        {
            for (var latest = Clock.Now + LongestStart; ofMap && !Tour.IsOnMap && Clock.Now < latest;)
                yield return null;
            if (ofMap && !Tour.IsOnMap)
                Console.Error.WriteLine($"The map has not come within {LongestStart} seconds; the picture shows what is there.");
            for (var end = Clock.Now + after; Clock.Now < end;)
                yield return null;
            yield return Wait.EndOfFrame;
            File.WriteAllBytes(file, Bitmap.Screen().ToPng());
        }
        finally
        {
            App.Quit();
        }
    }
}

using System.CommandLine;
using System.Diagnostics;
using System.Globalization;
using Client;
using Engine;
using Server;
using SprotoType;

namespace Play;

/// <summary>Client, server and sample world together on this machine. A second client joins the server of the first.</summary>
internal static class Game
{
    private const double LongestStart = 60;

    /// <summary>Of frames in a second, until the player's own settings are read.</summary>
    private const int UsualRate = 100;

    /// <summary>Bytes. Once they are used up, garbage is collected as usual.</summary>
    private const long AllocatedAtStart = 64 << 20;

    private const string MapsBundle = "mapdata.assetbundle";

    public static int Run(ParseResult asked)
    {
        GC.TryStartNoGCRegion(AllocatedAtStart);                           // each collection would hold up all who get the game ready
        WindowBackend.Prepare();
        using var painter = Sources.Own.Begin(asked);
        if (!asked.Has(Options.Alone, Options.Enter, Options.Tour))
        {
            // The world stays where it is, whoever comes first.
            var world = WorldFile;
            string[] folders = [Device.UserFolder, Device.KeyFolder];
            Array.ForEach(folders, Private.Keep);
            if (asked.GetValue(Options.User) is { } name)
                Device.UserFolder = FolderOf(name);
            if (Sources.Own.Folder == null && !asked.Has(Options.Shot, Options.UntilLogin))
                Journal.Begin(Device.UserFolder, $"{DateTime.Now:yyyy-MM-dd HH:mm} Quorvane Arena {Device.Version}, {Device.Os}");
            var result = Run(asked, isAlone: false, world);
            Array.ForEach(folders, Private.Keep);                          // with what has been fetched meanwhile
            return result;
        }

        var folder = Device.UserFolder = Directory.CreateTempSubdirectory("quorvane-alone").FullName;
        try
        {
            return Run(asked, isAlone: true, WorldFile);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static string WorldFile => Path.Combine(Device.UserFolder, "server", "world.db");

    /// <summary>That of a second player. The name may be a path to where others have their files, too: only a new folder is
    /// closed.</summary>
    internal static string FolderOf(string player)
    {
        var folder = Path.Combine(Device.UserFolder, "players", player);
        if (!Directory.Exists(folder))
            Private.Keep(folder);
        return folder;
    }

    private static int Run(ParseResult asked, bool isAlone, string world)
    {
        var isInstaller = asked.Has(Options.Install);
        Setup.Register();
        if (!isInstaller && BundleCopies.Damaged() is { } bundle)
            return Regret(bundle, asked);
        var reading = Task.Run(() =>                                       // while the window opens
        {
            AssetsBundleManager.Instance.LoadFontAssetBundle();
            AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, isInstaller ? nameof(UIPcUpdate) : nameof(UIUpdate));
        });
        _ = Task.Run(() => Network.Reach);                                 // takes longer than a frame when it is first asked
        // What the server offers as an update it goes by itself.
        var updates = Path.Combine(Sources.Own.Folder is { } sources ? Path.Combine(sources, "build") : Device.UserFolder, "update");
        var tables = isInstaller ? Task.CompletedTask : Task.Run(() => ReadTables(updates));
        var serving = Task.Run(() => isInstaller ? null : Serve(isAlone, world, updates, tables));
        var window = new WindowBackend("Quorvane Arena", asked.GetValue(Options.Size), fits: !asked.Has(Options.Shot, Options.Tour));
        reading.GetAwaiter().GetResult();
        // The host stays for those who still play on its server, also when the terminal goes.
        using var terminal = isAlone ? null : Terminal.Outlive(() => App.Post(App.Quit));
        tables.GetAwaiter().GetResult();
        if (asked.GetValue(Options.Install) is [var domain, var key])
            (UIUpdate.mainDomain, UIPcUpdate.PublisherKey) = (domain.TrimEnd('/') + '/', File.ReadAllText(key));
        UIUpdate.Serving = serving;
        App.Start(window, isInstaller ? SceneSwitchMgr.InstallScene : SceneSwitchMgr.StartScene);
        App.FrameRate = UsualRate;
        var isOpen = true;
        while (isOpen && !serving.IsCompleted)
            isOpen = App.Step();                                           // there is a picture while the server starts
        using var host = serving.GetAwaiter().GetResult();
        if (!isOpen)
            return 0;
        if (asked.GetValue(Options.Tour) is { } tour)
            return new Tour(window, tour).Run();

        var isEntering = asked.GetValue(Options.Enter);
        if (isEntering)
            CoroutineMgr.Instance.Run(Enter(host!.Server!.World, asked.GetValue(Options.Open), asked.GetValue(Options.At)));
        if (asked.GetValue(Options.Shot) is { } shot)
            CoroutineMgr.Instance.Run(Picture(shot, asked.GetValue(Options.After) ?? 10, isEntering,
                asked.Has(Options.Times) ? asked.GetValue(Options.Times) : 1, asked.GetValue(Options.Every)));
        if (asked.GetValue(Options.UntilLogin))
            EndAtLogin();
        if (host?.Server != null && !isAlone)
            Task.Run(() =>
            {
                Shipped.RemoveOlder();
                UIPcUpdate.ClearUp();
            });
        while (App.Step())
        {
            // Until the window is closed.
        }

        return 0;
    }

    /// <summary>The game has to be unpacked again. Its texts and windows may be what is missing, and its fonts too: the title
    /// says it as well.</summary>
    private static int Regret(string bundle, ParseResult asked)
    {
        const string why = "遊戲的檔案不完整，請重新解壓縮整個遊戲。", simplified = "游戏的文件不完整，请重新解压整个游戏。";
        Console.Error.WriteLine($"{bundle} is damaged. Unpack the game anew.");
        AssetsBundleManager.Instance.LoadFontAssetBundle();
        App.Start(new WindowBackend(why, asked.GetValue(Options.Size)), SceneSwitchMgr.LoginScene);
        var label = new Node("Regret", Scenes.Find("MainCamera/UIRoot/MainCanvas")).Add<Label>();
        label.Node.Layer = label.Node.Parent!.Layer;
        label.Node.Box!.Fill();
        (label.Across, label.Text) = (Align.Middle, $"{why}\n{simplified}\n\n{bundle}");
        if (asked.GetValue(Options.Shot) is { } shot)
            CoroutineMgr.Instance.Run(Picture(shot, asked.GetValue(Options.After) ?? 1, ofMap: false));
        while (App.Step())
        {
            // Until the window is closed.
        }

        return 1;
    }

    private static void ReadTables(string updates)
    {
        if (!Common.ReadTables(Newer(updates, Common.TablesBundle)) && !Common.InitConfigsData(shipped: true) && !Sources.Own.RenewTables())
            throw new InvalidDataException("The game's tables can't be read. Unpack the game anew.");
        Sources.Own.Check();
    }

    private static string Newer(string updates, string bundle) => BundleCopies.Newer(bundle, UpdateFolder.PathOf(updates, bundle));

    private static Host Serve(bool isAlone, string worldFile, string updates, Task tables)
    {
        var world = new World { MapFile = Maps(Newer(updates, MapsBundle)).GetValueOrDefault };
        tables.GetAwaiter().GetResult();
        world.Tables = Common.m_Configs;
        // Whichever line is chosen, this server can be chosen again, and the updates are its own.
        var road = Common.m_Configs.NetRoad.Select(line => line.ipInfo)
            .FirstOrDefault(info => Uri.TryCreate($"http://{info.ip}", UriKind.Absolute, out var address) && address.IsLoopback)
            ?? throw new InvalidDataException("The table NetRoad names no server on this machine.");

        var host = new Host(world, worldFile, updates, isAlone ? null : road);
        if (isAlone)
            NetDataManager.Road = Host.RoadTo(road.ip, host.Server!.At);
        return host;
    }

    public static Dictionary<long, byte[]> Maps(string? file = null)
    {
        var bundle = Bundle.Open(file ?? Common.GetAssetBundlePath(MapsBundle), AssetBundleMgr.offsetValue);
        var maps = bundle?.LoadAll<TextAsset>()
            .ToDictionary(file => long.Parse(Path.GetFileNameWithoutExtension(file.Name)), file => file.Bytes);
        bundle?.Close(dropLoaded: true);
        return maps ?? [];
    }

    private static System.Collections.IEnumerator Enter(World world, string? screen, (long Map, int X, int Y)? place)
    {
        // A window that is still being opened would come up over the map, and the login's scene ends all loading once it is there.
        while (!IsAtLogin || Scenes.Active != SceneSwitchMgr.LoginScene)
            yield return null;
        yield return null;
        EnterAnew(world, "guest", "旅人", role =>
        {
            if (place is not { } at)
                return;
            if (world.GroundOf(at.Map)?.Holds(at.X, at.Y) != true)
            {
                Console.Error.WriteLine($"No map has the place {at.Map},{at.X},{at.Y}: the role stands where newcomers do.");
                return;
            }

            role.map = at.Map;
            role.nowPos = new() { x = at.X, y = at.Y };
            role.targetPos = new() { x = at.X, y = at.Y };
        });
        if (screen == null)
            yield break;
        while (StateMachine.Instance.CurrentState is not Gaming)
            yield return null;
        yield return Wait.Seconds(2);
        WindowSheet.MakeArguments();
        if (ScreenNames.Find(screen) is { } window)
            GameUIManager.Instance.OpenUI(window, Samples.ParameterOf(window), true);
    }

    /// <summary>With a new account and a new role, which is made ready before it comes in.</summary>
    public static void EnterAnew(World world, string account, string name, Action<RoleAttr>? prepare = null)
    {
        Role.account = account;
        Role.password = Guid.NewGuid().ToString("N");
        Role.gameServerNode = Accounts.Node;
        Role.pcIp = "127.0.0.1";
        lock (world)
        {
            world.Accounts.Register(Role.account, Role.password);
            var rid = world.Accounts.CreateRole(world.Accounts.Find(Role.account, Role.password)!,
                new() { name = name, imageId = 100000, headId = 100000, earth = 50, water = 50 }).Rid;
            prepare?.Invoke(world.Players[rid].Role);
            Role.realCurLoginRid = rid;
        }

        // The account logs in as well: whoever leaves the town later finds his roles.
        AccountNetManager.Instance.SendAccountLogin((_, answer) =>
        {
            Singleton<LoginLogic>.Instance.UpdateAreaList(answer.areaList ?? []);
            AccountNetManager.Instance.SendRoleLoginGame(Role.realCurLoginRid);
        }, isVisitorLogin: false);
    }

    /// <summary>It comes into view with all its pictures.</summary>
    private static bool IsAtLogin => GameUIManager.Instance.GetUI<NewLoginScreen>() is { ctrl.Node.LocalPosition.Z: 0 };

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

    /// <summary>Whatever goes wrong, there is a picture of it, and an end. Further ones have their numbers in their names.</summary>
    private static System.Collections.IEnumerator Picture(string file, double after, bool ofMap, int times = 1, double every = 0)
    {
        try
        {
            for (var latest = Clock.Now + LongestStart; ofMap && !Tour.IsOnMap && Clock.Now < latest;)
                yield return null;
            if (ofMap && !Tour.IsOnMap)
                Console.Error.WriteLine($"The map has not come within {LongestStart} seconds; the picture shows what is there.");
            var next = Clock.Now + after;
            for (var i = 1; i <= times; i++, next += every)
            {
                while (Clock.Now < next)
                    yield return null;
                do
                    yield return Wait.EndOfFrame;
                while (App.IsPictureKept);
                File.WriteAllBytes(i == 1 ? file : Path.ChangeExtension(file, null) + $"-{i}.png", Bitmap.Screen().ToPng());
            }
        }
        finally
        {
            App.Quit();
        }
    }
}

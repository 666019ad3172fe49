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
          --shot FILE [--after SECONDS] saves a picture after some seconds, and ends
          --install SERVER KEY          replaces the whole game by the one that a server offers, if KEY (a PEM file) has signed it
          --tool SCREEN [--shot FILE]   opens one window with sample data
          --sheet FILE                  draws all windows on one sheet
        """;

    public static int Run(string[] args)
    {
        ContentBuild.Run(Source.Content, Path.Combine(Device.ProgramFolder, "AssetBundles"), Console.WriteLine);
        var isAlone = args.Contains("--alone");
        if (isAlone)
            Device.UserFolder = Directory.CreateTempSubdirectory("quorvane-alone").FullName;

        var isInstaller = Option(args, "--install") != null;
        using var server = isInstaller ? null : Serve(isAlone);
        if (isInstaller)
            (UIUpdate.mainDomain, UIPcUpdate.PublisherKey) = (Option(args, "--install")!, File.ReadAllText(args[Array.IndexOf(args, "--install") + 2]));
        Setup.Register();
        App.Start(new WindowBackend("Quorvane Arena"), isInstaller ? SceneSwitchMgr.InstallScene : SceneSwitchMgr.StartScene);
        var shot = Option(args, "--shot");
        var end = shot == null ? double.PositiveInfinity : Clock.Now + double.Parse(Option(args, "--after") ?? "10");
        while (App.Step())
        {
            if (Clock.Now < end)
                continue;
            end = double.PositiveInfinity;
            CoroutineMgr.Instance.Run(Picture(shot!));
        }

        return 0;
    }

    public static string? Option(string[] args, string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

    private static LoopbackServer? Serve(bool isAlone)
    {
        Common.InitConfigsData(shipped: true);
        var road = NetDataManager.Instance.GetGameIpInfo() ?? throw new InvalidDataException("The table NetRoad names no server.");
        var updates = Path.Combine(Source.Build, "update");
        UpdateFolder.List(updates, Device.Version);

        LoopbackServer? server = null;
        try
        {
            server = isAlone ? new(new World(), updates) : new(new World(), updates, road.netPort, road.gamePort, road.accountPort);
            NetDataManager.Road = new() { ip = road.ip, netPort = server.HttpPort, gamePort = server.GamePort, accountPort = server.AccountPort, downPort = server.HttpPort };
        }
        catch (SocketException)
        {
            Console.WriteLine("The game's ports are in use: joining the server that runs.");
        }

        UIUpdate.mainDomain = $"http://{road.ip}:{server?.HttpPort ?? road.netPort}/";
        NetDataManager.Instance.accountServerPort = server?.AccountPort ?? road.accountPort;
        return server;
    }

    private static System.Collections.IEnumerator Picture(string file)
    {
        yield return Wait.EndOfFrame;
        File.WriteAllBytes(file, Bitmap.Screen().ToPng());
        App.Quit();
    }
}

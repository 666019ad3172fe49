/*
 * Runs client and server in one process, joined by loopback sockets, and steers the client by
 * clicks and keys on a test window. The constructor ships the tables, opens the server, starts the
 * client and waits for the login window; after that tests find nodes with Seen, act with Click and
 * Type, and wait with Hears and Until, which step the frames. Dispose stops the worker threads,
 * the server and the client before it restores the shared settings and deletes the folder.
 */
using Server;

namespace Tests;

/// <summary>The whole client from its start, played through its windows, and a server behind real sockets.</summary>
public sealed class Newcomer : IDisposable
{
    private readonly Folder _folder = new();
    private readonly string _before = Device.ProgramFolder;
    private readonly TestBackend _window = new();

    public readonly World World = Worlds.Running();

    public Newcomer()
    {
        SampleWorld.Ship();
        (World.Tables, World.MapFile) = (Common.m_Configs, SampleWorld.Map);
        Server = Doors.Open(World);
        Setup.Register();
        App.Start(_window, SceneSwitchMgr.StartScene);
        // Leads the client to the ports that Doors picked, before Until below steps the frames up
        // to the login.
        NetDataManager.Road =
            new() { ip = "127.0.0.1", netPort = Server.HttpPort, gamePort = Server.GamePort, accountPort = Server.AccountPort };
        Until("the login", () => GameUIManager.Instance.GetUI<NewLoginScreen>() != null);
    }

    public LoopbackServer Server { get; private set; }

    public void StopServer() => Server.Dispose();
    /// <summary>
    /// Takes the ports of the stopped server again, as Road still names them; StopServer must come
    /// first.
    /// </summary>
    public void StartServer() => Server = new(World, null, Server.HttpPort, Server.GamePort, Server.AccountPort);

    public void Click(string path) => Click(path, () => Seen(path));

    public void ClickText(string window, string text) =>
        Click(text, () => Seen(window)?.AllDown<Label>(hidden: false).Find(label => label.Text == text)?.Node);

    private void Click(string awaited, Func<Node?> find)
    {
        Node? found = null;
        // A window that still grows would slip away under the finger.
        Until(awaited, () => (found = find()) != null
            && GameUIManager.Instance.uiRoot.Children.All(window => window.LocalScale == Vector3.One)
            && (Hand.Reaches(found) || Hand.Reaches(found.Parent!)));
        _window.Click(found!);
        Frames(3);
    }

    public void Type(string path, string text)
    {
        Click(path);
        _window.Tap(Key.Control, Key.A);
        _window.Tap(Key.Back);
        Frames(3);
        _window.Type(text);
        Frames(2);
    }

    /// <summary>Each tip counts once.</summary>
    public void Hears(TextId text)
    {
        var line = Text(text);
        // Lines hands out the list itself, so the removal lasts, and waiting for the same tip
        // again needs a new line.
        Until(line, () => _folder.Lines.RemoveAll(l => l.Contains(line)) > 0);
    }

    /// <summary>
    /// What was awaited goes last, since the failure message shows only the last 12 lines.
    /// </summary>
    public void Until(string awaited, Func<bool> done) =>
        Tests.Frames.Until(done, () => [.. _folder.Lines.Where(line => !line.Contains("SetInt")), $"awaited: {awaited}"]);

    public void Dispose()
    {
        Common.m_ThreadPoolMgr.ExitAllThread();
        Server.Dispose();
        App.Quit();
        Setup.Clear();
        NetDataManager.Road = null;
        Device.ProgramFolder = _before;
        _folder.Dispose();
    }

    public static Node? Seen(string path) => path.Split('/').Aggregate((Node?)GameUIManager.Instance.uiRoot, Below);

    private static Node? Below(Node? node, string name)
    {
        var shown = node?.Children.Where(c => c.ActiveInTree).ToList() ?? [];
        // Direct children go before deeper ones, and hidden nodes are passed over with all below
        // them. A path may thus leave out levels: A/B finds a visible B at any depth below A.
        return shown.Find(c => c.Name == name) ?? shown.Select(c => Below(c, name)).FirstOrDefault(n => n != null);
    }

    private static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            App.Step(1 / 60.0);
    }
}

/*
 * Runs one maker's tool inside a live client. Run prepares the content, folders and tables, then
 * the constructor brings up either the town, with a loopback server in the same process, or a
 * scene built by name. After that Watch steps the client until it ends, or Picture works through
 * the clicks and saves an image. Everything moves only through App.Step, so whatever needs loading
 * time has to keep stepping.
 */
using System.CommandLine;
using System.Globalization;
using Client;
using Content;
using Engine;
using Server;
using SprotoType;

namespace Play;

/// <summary>
/// The tools of those who make the game. Some lie over the town, with a server that takes their commands; others have a scene of their own.
/// "--shot FILE" saves a picture, "--click NAME,TEXT" after some clicks on widgets, by their names or by
/// what stands on them; "NAME=TEXT" types, and "NAME#2" is the second of a name.
/// The key F12 opens the console again.
/// </summary>
internal sealed class MakersTool
{
    private const double Frame = 1 / 30.0;
    /// <summary>
    /// Counted in frames: at steps of 1/30 these 45 come to 1.5.
    /// </summary>
    private const int Settle = 45;

    /// <summary>
    /// Keys are compared with names from which NameOf has cut "Screen". The actions run after
    /// Enter, when the town already stands.
    /// </summary>
    private static readonly Dictionary<string, Action<ParseResult>> _inTown = new()
    {
        [nameof(GMGUI)] = _ => GMGUI.CreateInstance(),
        [UIConst.UITestRole] = _ => GameUIManager.Instance.OpenUI<UITestRoleScreen>(new UITestRoleScreenParameter(null), isAsycLoad: true),
        [UIConst.UITransfer] = _ => GameUIManager.Instance.OpenUI<UITransferScreen>(isAsycLoad: true),
        [nameof(SpriteFxHelper)] = ShowEffect,
    };

    private static readonly string[] _scenes = [nameof(SpriteFxEditor), nameof(BattleTest), nameof(ChatTest), nameof(MapEditEvent)];

    private readonly WindowBackend _window;
    /// <summary>
    /// Null for the tools with a scene of their own, as only Enter makes a server.
    /// </summary>
    private readonly LoopbackServer? _server;

    private MakersTool(string name, ParseResult asked)
    {
        var hasUser = !asked.Has(Options.Shot);
        _window = new("Quorvane Arena", asked.GetValue(Options.Size), fits: hasUser) { HasUser = hasUser };
        if (_inTown.TryGetValue(name, out var open))
        {
            // Enter returns only once the town has settled, so the tool opens over a running game.
            _server = Enter(name == UIConst.UITestRole);
            open(asked);
            return;
        }

        Client.Setup.Register();
        App.Start(_window, SceneSwitchMgr.LoginScene);
        AssetsBundleManager.Instance.LoadFontAssetBundle();
        GameFrame.CreateInstance();
        LocalStore.SetStringValue(LocalName.Language, "tcn");
        Client.Setup.BuildWindow(name);
    }

    /// <summary>
    /// Only the first and last tests can fail; "is var name" just names the result. On false,
    /// SourcesHere hands the request to WindowTool.
    /// </summary>
    public static bool IsAsked(ParseResult asked) =>
        asked.GetValue(Options.Tool) is { } tool && NameOf(tool) is var name && (_inTown.ContainsKey(name) || _scenes.Contains(name));

    public static int Run(ParseResult asked)
    {
        // The content is made before InitConfigsData reads the shipped tables, so the tool sees
        // the present sources.
        Sources.Own.Make();
        // A new folder for each run keeps what earlier runs stored out of this one.
        Device.UserFolder = Directory.CreateTempSubdirectory("quorvane-makers").FullName;
        Device.ToolFolder = Source.Content;
        Common.InitConfigsData(shipped: true);
        var tool = new MakersTool(NameOf(asked.GetValue(Options.Tool)!), asked);
        if (asked.GetValue(Options.Shot) is { } shot)
            tool.Picture(shot, asked.GetValue(Options.Click)?.Split(',') ?? []);
        else
            tool.Watch();
        App.Quit();
        tool._server?.Dispose();
        return 0;
    }

    /// <summary>
    /// "UITestRoleScreen" and "UITestRole" both give "UITestRole", so either can be asked for.
    /// </summary>
    private static string NameOf(string tool) => tool.Replace("Screen", "");

    private static void ShowEffect(ParseResult asked)
    {
        var id = asked.GetValue(Options.Effect);
        if (!SpriteFxHelper.Instance.AddSpriteFx(Singleton<MainLogic>.Instance.m_MainRoleScript, id))
            Console.Error.WriteLine($"There is no effect {id} for this figure.");
    }

    private void Watch()
    {
        while (App.Step())
        {
            if (GMManager.InstanceExsit() && Keys.Down(Key.F12))
                GMGUI.CreateInstance();
        }
    }

    private void Picture(string file, string[] clicks)
    {
        Settled();
        foreach (var wanted in clicks)
        {
            // Exactly one "=" means typing; anything else is looked up whole as a widget to click.
            if (wanted.Split('=') is [var name, var text])
                Find<TextField>(name).Text = text;
            else
                ((IPointerClick)Find<IPointerClick>(wanted)).PointerClick(new());
            // What a click opens needs frames to appear before the next entry can find it.
            Settled();
        }

        // The namespace is written out because the bare name means this method here.
        Play.Picture.Save(file, () => App.Step(Frame));
    }

    /// <summary>Into the town, or among the figures that wear wings.</summary>
    private LoopbackServer Enter(bool amongFigures)
    {
        var world = new World { Tables = Common.m_Configs, MapFile = Game.Maps().GetValueOrDefault };
        world.Makers.Accounts.Add("maker");
        var server = new LoopbackServer(world);
        LocalGame.Begin(_window);
        // The client's address is led to the loopback server before EnterAnew.
        NetDataManager.Road = Host.RoadTo(NetDataManager.Instance.GetGameIpInfo()!.ip, server.At);
        GMManager.CreateInstance();
        Game.EnterAnew(world, "maker", "晨星旅人", amongFigures ? AmongFigures : null);
        // Only frames in the state Gaming count, so loading may take any number of frames and 45
        // more still follow.
        for (var settled = 0; settled < Settle; settled += StateMachine.Instance.CurrentState is Gaming ? 1 : 0)
            App.Step();
        return server;
    }

    private static void AmongFigures(RoleAttr role)
    {
        role.map = WingTool.TestMap;
        role.nowPos = new() { x = 54, y = 72 };
        role.targetPos = new() { x = 54, y = 72 };
    }

    private void Settled()
    {
        // "&&" binds before "||": at least 45 frames pass, and up to 450 while pictures are being
        // decoded.
        for (var i = 0; i < Settle || Bundle.IsDecoding && i < Settle * 10; i++)
            App.Step(Frame);
    }

    private static T Find<T>(string wanted) where T : class
    {
        // "OK#2" gives ("OK", 2), and plain "OK" gives ("OK", 1).
        var (name, number) = wanted.Split('#') is [var first, var which]
            ? (first, int.Parse(which, CultureInfo.InvariantCulture)) : (wanted, 1);
        // A label counts only for the widget that Up finds from it, so a widget further out does
        // not match as well. Number 0 asks for index -1, which finds nothing and throws like a
        // missing name.
        return Scenes.All<T>().Where(found => found is Component { Node: { ActiveInTree: true } node }
            && (node.Name == name || node.AllDown<Label>(hidden: false).Exists(label => label.Text == name && label.Node.Up<T>() == found)))
                .ElementAtOrDefault(number - 1)
            ?? throw new InvalidOperationException($"There is no {wanted} to use.");
    }
}

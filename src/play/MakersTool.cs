/*
 * Shows a maker's tool over the running town, with the client and the server's world in one
 * process. IsAsked tells whether the arguments name a tool from the table; Run looks the name up
 * without asking again, so it must follow a yes. Run enters the town, opens the tool, then either
 * clicks and saves a picture, stepping by a fixed frame, or steps by the real clock until the
 * window is closed.
 */
using Client;
using Content;
using Engine;
using Server;

namespace Play;

/// <summary>
/// The tools of those who make the game. Some lie over the town, with a server that takes their commands; others have a scene of their own.
/// "--shot FILE" saves a picture, "--click NAME,TEXT" after some clicks on widgets, by their names or by what stands on them.
/// The key F12 opens the console again.
/// </summary>
internal static class MakersTool
{
    private const double Frame = 1 / 30.0;
    private const int Settle = 45;

    private static readonly Dictionary<string, Action> s_inTown = new()
    {
        [nameof(GMGUI)] = GMGUI.CreateInstance,
        [UIConst.UITransfer] = () => GameUIManager.Instance.OpenUI<UITransferScreen>(isAsycLoad: true),
    };

    /// <summary>
    /// The ending is cut so that GMGUI and GMGUIScreen name the same tool. Run has to cut it the
    /// same way, or its lookup fails.
    /// </summary>
    public static bool IsAsked(string[] args) => Game.Option(args, "--tool") is { } name && s_inTown.ContainsKey(name.Replace("Screen", ""));

    public static int Run(string[] args)
    {
        var name = Game.Option(args, "--tool")!.Replace("Screen", "");
        ContentBuild.Run(Source.Content, Path.Combine(Device.ProgramFolder, "AssetBundles"), Console.WriteLine);
        Device.UserFolder = Directory.CreateTempSubdirectory("quorvane-makers").FullName;
        var window = new WindowBackend("Quorvane Arena");
        var game = GoToTown(window);
        s_inTown[name]();
        if (Game.Option(args, "--shot") is { } shot)
        {
            Settled(game);
            foreach (var wanted in Game.Option(args, "--click")?.Split(',') ?? [])
            {
                Click(wanted);
                // A click may open what the next one looks for, so each gets its frames first.
                Settled(game);
            }

            Picture.Save(shot, () => game.Step(Frame));
        }
        else
        {
            window.FitScreen();
            while (game.Step())
            {
                if (name == nameof(GMGUI) && Keys.Down(Key.F12))
                    GMGUI.CreateInstance();
            }
        }

        App.Quit();
        return 0;
    }

    private static LocalGame GoToTown(WindowBackend window)
    {
        Game.BringTrails();
        Common.InitConfigsData(shipped: true);
        var world = new World { Tables = Common.m_Configs, MapFile = Game.Maps().GetValueOrDefault, Wild = { IsOn = false } };
        var role = world.Players[1].Role;
        (role.name, role.imageId, role.headId) = ("晨星旅人", 100000, 1);
        world.Accounts.Add(new() { Name = "maker", Roles = [1] });
        world.Makers.Accounts.Add("maker");
        var game = new LocalGame(window, world);
        GMManager.CreateInstance();
        LocalGame.Enter();
        while (StateMachine.Instance.CurrentState is not Gaming)
            game.Step(Frame);
        Settled(game);
        return game;
    }

    /// <summary>
    /// Steps at least 45 frames, 1.5 seconds of game time, and goes on while a bundle is being
    /// decoded, up to 450 frames or 15 seconds.
    /// </summary>
    private static void Settled(LocalGame game)
    {
        for (var i = 0; i < Settle || Bundle.IsDecoding && i < Settle * 10; i++)
            game.Step(Frame);
    }

    /// <summary>
    /// Of several matches the last wins. A text has to equal a whole label beneath the widget. The
    /// handler is called directly, so nothing that lies over the widget stops the click.
    /// </summary>
    private static void Click(string wanted)
    {
        var widget = Scenes.All<Component>().LastOrDefault(c => c is IPointerClick && c.Node.ActiveInTree && (c.Node.Name == wanted || c.Node.AllDown<Label>(hidden: false).Exists(label => label.Text == wanted)))
            ?? throw new InvalidOperationException($"There is no {wanted} to click.");
        ((IPointerClick)widget).PointerClick(new());
    }
}

/*
 * Opens client windows on sample data, to watch them or to save pictures, and tells by its exit
 * code whether they opened cleanly. Run picks the screens, Start sets up the client and a World in
 * the same process, and Watch or Picture does the work. All waiting goes through Step, which lets
 * the World answer before the client runs a frame. The static fields belong to a single run: Start
 * must fill _window and _world before anything steps, and _faults gathers problems until Run
 * prints them.
 */
using System.CommandLine;
using Client;
using Content;
using Data;
using Engine;
using Server;

namespace Play;

/// <summary>
/// Opens single windows with sample data: "--tool SCREEN" shows one and reads its layout again whenever the file changes,
/// "--shot FILE" saves its picture instead, "--click NAME,NAME" after some clicks, "--sheet
/// FILE" one picture of all windows, "--sheet FOLDER" a picture of each.
/// </summary>
internal static class WindowTool
{
    private const int Columns = 6, Frames = 45;
    /// <summary>
    /// Small shrinks each side to a quarter, so a pixel of the sheet stands for 4 by 4.
    /// LongestOpening is in seconds and limits the waiting for busy work.
    /// </summary>
    private const float Small = 0.25f, LongestOpening = 30;

    private static readonly List<string> _faults = [];
    private static World _world = null!;
    private static WindowBackend _window = null!;
    private static BundlePainter? _painter;

    public static int Run(ParseResult asked)
    {
        var wanted = asked.GetValue(Options.Tool);
        // No name means all screens. The order is that of WindowSheet.Screens and not that of the
        // request, which decides what screens[0] is below.
        var screens = WindowSheet.Screens.Where(s => wanted == null || wanted.Split(',').Any(name => ScreenNames.Find(name) == s)).ToList();
        if (screens.Count == 0)
        {
            Console.Error.WriteLine(ScreenNames.Missing(wanted!));
            return 1;
        }

        // The field lets IsBusy ask the same painter that is disposed when Run returns.
        using var painter = _painter = BundlePainter.Begin();
        Start(asked);
        // Added after Start, so what is logged during the setup does not count as a fault.
        Log.Written.Add(Note);
        if (asked.GetValue(Options.Shot) is { } shot)
        {
            var picture = Picture(screens[0], asked.GetValue(Options.Click)?.Split(','), asked.GetValue(Options.Over));
            File.WriteAllBytes(shot, picture.ToPng());
        }
        else if (asked.GetValue(Options.Sheet) is { } folder && (Directory.Exists(folder) || !Path.HasExtension(folder)))
        {
            Directory.CreateDirectory(folder);
            screens.ForEach(screen => File.WriteAllBytes(Path.Combine(folder, screen.Name + ".png"), Picture(screen).ToPng()));
        }
        else if (asked.GetValue(Options.Sheet) is { } sheet)
            File.WriteAllBytes(sheet, Sheet(screens).ToPng());
        else
        {
            Watch(screens[0]);
            _faults.Clear();                                              // whoever works on a layout has seen and mended them
        }

        App.Quit();
        _faults.ForEach(Console.Error.WriteLine);
        return _faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Windows that people of the world would open if there were any by that name.</summary>
    public static IEnumerable<string> Misspelt(Configs tables) =>
        tables.Npc.Select(npc => (Place: $"Npc {npc.ID}", Window: npc.openUIName))
            .Concat(tables.NpcScript.Select(line => (Place: $"NpcScript {line.ID}", Window: line.script?.func ?? "")))
            .Where(row => row.Window.StartsWith("UI", StringComparison.Ordinal) && GameUIManager.WindowOf(row.Window) == null)
            .Select(row => $"{row.Place}: {ScreenNames.Missing(row.Window)}");

    /// <summary>A window that stumbles while it opens is half there, and the client goes on.</summary>
    private static void Note((string Text, string Trace, LogType Type) line)
    {
        // Keeps the message up to the first line of the stack trace, which starts with "   at ".
        if (line.Type == LogType.Exception || line.Text.StartsWith("open ui error", StringComparison.Ordinal))
            _faults.Add(string.Join('\n', line.Text.Split('\n').TakeWhile(part => !part.StartsWith("   at ", StringComparison.Ordinal))));
    }

    private static void Start(ParseResult asked)
    {
        Device.UserFolder = Directory.CreateTempSubdirectory("quorvane-tool").FullName;
        var source = Source.Content;
        Setup.Register();
        // Layouts come straight from the sources, so Watch notices an edit without a build.
        UITemplates.Folder = Path.Combine(source, "layouts");
        Common.m_Configs = Configs.Read(TableText.Build(Path.Combine(source, "tables")).Bytes);
        Edition.ChooseIn(Common.m_Configs);
        _window = new("Quorvane Arena", asked.GetValue(Options.Size));
        App.Start(_window, SceneSwitchMgr.LoginScene);
        LocalStore.SetStringValue(LocalName.Language, "tcn");
        AssetsBundleManager.Instance.LoadFontAssetBundle();
        GameUIManager.CreateInstance();
        WindowSheet.MakeRole();
        MessageDispatch.CreateInstance();
        LocalGame.Connect(1);
        _world = new() { Tables = Common.m_Configs, MostPerSecond = int.MaxValue };   // windows open faster than anybody could ask
        _world.Players[1].Online = true;
        // The server's player takes over name and level from the client's role, so that both sides
        // tell the same.
        var (known, shown) = (_world.Players[1].Role, Singleton<Role>.Instance.roleAttr);
        known.name = shown.name;
        known.level = shown.level;
        _world.Families.Enrol(_world.Players[1], 1, SprotoType.GuildJob.LEADER);
    }

    /// <summary>A frame, with what the server answers to the windows.</summary>
    private static bool Step()
    {
        LocalGame.Carry(_world);
        return App.Step();
    }

    private static void Watch(Type screen)
    {
        DateTime shown = default;
        while (Step())
        {
            // The newest time over all layouts is compared, so a change to any of them opens the
            // window again. The default of shown differs from it, which opens the window the first
            // time.
            var changed = Directory.EnumerateFiles(UITemplates.Folder!, "*.ui").Max(File.GetLastWriteTimeUtc);
            if (changed == shown)
                continue;
            shown = changed;
            WindowSheet.Open(screen);
        }
    }

    private static Bitmap Picture(Type screen, string[]? clicks = null, string? over = null)
    {
        WindowSheet.Open(screen);
        // A busy machine takes long to read the window and its pictures, and a first start to paint them, however many frames pass.
        for (var end = Clock.Now + LongestOpening; (GameUIManager.Instance.IsLoading(screen) || IsBusy) && Clock.Now < end;)
            Step();
        // A window that is missing when the time is up becomes a fault, but its picture is still
        // taken.
        if (GameUIManager.Instance.GetUI(screen) == null)
            _faults.Add(screen.Name + " has not opened.");
        WindowSheet.Happen(screen);
        // Some windows show their content late, so at least that many seconds pass on top of the
        // usual frames.
        Settle(WindowSheet.SecondsUntilSeen(screen));
        foreach (var name in clicks ?? [])
        {
            ((IPointerClick)Find(name)).PointerClick(new());
            Settle();
        }

        if (over != null)
        {
            _window.Hand = new();
            // Pointing asks for a widget the hand can reach, while a click goes to its handler
            // directly and needs only an active one.
            _window.Hand.Point(Find(over, isReached: true).Node);
            Settle();
        }

        // The coroutine hands over the picture through the callback, and the single Step has to
        // bring it; otherwise taken is still null and this throws.
        Bitmap? taken = null;
        CoroutineMgr.Instance.Run(UITool.ScreenShotTex(texture => taken = texture.Read()));
        Step();
        return taken ?? throw new InvalidOperationException($"{screen.Name} could not be pictured.");
    }

    /// <summary>
    /// Several widgets may share a name; the last one in the order of AllDown wins.
    /// </summary>
    private static Component Find(string name, bool isReached = false) =>
        GameUIManager.Instance.uiRoot.AllDown<IPointerClick>(hidden: false).OfType<Component>()
            .LastOrDefault(c => c.Node.Name == name && c.Node.ActiveInTree && (!isReached || Hand.Reaches(c.Node)))
            ?? throw new InvalidOperationException($"There is no {name} to click.");

    private static bool IsBusy => Bundle.IsDecoding || _painter is { IsAwaited: true };

    private static void Settle(float atLeast = 0)
    {
        var (seen, end) = (Clock.Now + atLeast, Clock.Now + LongestOpening);
        // Goes on until 45 frames and atLeast seconds have both passed, and longer while busy, but
        // being busy holds it for no more than 30 seconds.
        for (var i = 0; i < Frames || Clock.Now < seen || (IsBusy && Clock.Now < end); i++)
            Step();
    }

    private static Bitmap Sheet(List<Type> screens)
    {
        Bitmap? sheet = null;
        for (var i = 0; i < screens.Count; i++)
        {
            var picture = Picture(screens[i]);
            var (width, height) = ((int)(picture.Width * Small), (int)(picture.Height * Small));
            // The first picture sets the size of the sheet. Rows are rounded up: 13 screens give
            // (13 + 5) / 6 = 3.
            sheet ??= new(width * Columns, height * ((screens.Count + Columns - 1) / Columns));
            // Rows fill from the top while y counts from the bottom. With 3 rows of height 100,
            // screen 7 lands in column 1 with its bottom at 300 - 200 = 100.
            var (left, bottom) = (i % Columns * width, sheet.Height - (i / Columns + 1) * height);
            for (var y = 0; y < height; y++)
            {
                for (var x = 0; x < width; x++)
                    sheet[left + x, bottom + y] = Mean(picture, (int)(x / Small), (int)(y / Small), (int)(1 / Small));
            }
        }

        // Not null, because Run returns early when no screen is found.
        return sheet!;
    }

    private static Color Mean(Bitmap picture, int left, int bottom, int side)
    {
        var (r, g, b) = (0f, 0f, 0f);
        for (var i = 0; i < side * side; i++)
        {
            // Walks the square row by row: with side 4, i = 5 is one right and one up. Places
            // beyond the edge repeat the last pixel, so the divisor stays side * side.
            var color = picture[Math.Min(left + i % side, picture.Width - 1), Math.Min(bottom + i / side, picture.Height - 1)];
            r += color.R;
            g += color.G;
            b += color.B;
        }

        return new(r / (side * side), g / (side * side), b / (side * side));
    }
}

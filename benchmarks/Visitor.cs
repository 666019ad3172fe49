/*
 * Drives the real client against a world in the same process and collects what goes wrong in a set
 * of faults. Measure starts a game with Begin and works through a queue of windows, breadth first:
 * Explore opens one, presses its widgets, and returns the windows that this led to, which are
 * queued if they are new. Press judges a single click by what changes on the screen, by errors
 * told to the player and by the requests that reached the server; Compare then holds the client's
 * data against the server's. When a press has led out of the town, End and Begin replace the whole
 * game, while faults, known windows and the queue live on.
 */
using System.Text.RegularExpressions;
using Client;
using Engine;
using Play;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>Goes from the main screen and the people of the town through all windows that they lead to, each as it opens there, with a role
/// that is unusual in one way, presses everything and says yes to every question. No press fails or is refused without a word,
/// and afterwards the client knows what the server holds. The number on the command line chooses the way.</summary>
public sealed partial class Visitor : IBenchmark
{
    private const double Frame = 1 / 30.0;

    /// <summary>How many frames an answer may take, with a look after each part.</summary>
    private static readonly int[] _patience = [4, 8, 20];

    /// <summary>
    /// Faults are a set, so the same text counts once however often it occurs. The lasting windows
    /// are those open right after the first start, by type name; they are not closed between
    /// visits.
    /// </summary>
    private readonly HashSet<string> _faults = [], _lasting = [];
    private readonly Situation _situation = Situation.All[Program.Seed % Situation.All.Length];
    private Table _table = null!;
    /// <summary>
    /// Errors logged since the last press began; Press sets it back to 0 and takes any as an
    /// answer.
    /// </summary>
    private int _told;

    /// <summary>A game, and who plays there.</summary>
    private sealed record Table(LocalGame Game, TestBackend Window, World World, Player Me, Player Friend, string Folder);

    /// <summary>
    /// Window and Kind alone decide whether a visit is new; the same window with another parameter
    /// is not queued again unless its Kind differs.
    /// </summary>
    private sealed record Visit(Type Window, ScreenParameter? Parameter, string Kind);

    private static GameUIManager Windows => GameUIManager.Instance;
    /// <summary>
    /// A copy, so that windows can be closed while somebody goes through it.
    /// </summary>
    private static List<ScreenBase> Opened => [.. Windows.uiContainer.Values.Where(window => !window.isClosing)];
    /// <summary>
    /// Presses make sense only while this holds. A fight, a lost connection or a change of role
    /// ends it, and Measure then starts a new game.
    /// </summary>
    private bool IsAtHome => StateMachine.Instance.CurrentState is Gaming && _table.Me is { Fight: null, Online: true }
        && Role.realCurLoginRid == _table.Me.Role.rid;

    public IEnumerable<Figure> Measure()
    {
        Begin();
        var known = new HashSet<(Type, string)>();
        var ahead = new Queue<Visit>();
        Note(Opened.Select(VisitTo));
        // This must come before AskPeople, which closes every game window that is not known as
        // lasting.
        _lasting.UnionWith(Opened.Select(window => window.GetType().Name));
        Note(AskPeople());
        for (var i = 0; i < Program.Times && ahead.TryDequeue(out var visit); i++)
        {
            Note(Explore(visit));
            if (IsAtHome)
                continue;
            End();
            Begin();
        }

        End();
        foreach (var fault in _faults.Order())
            Console.WriteLine($"  {fault}");
        // The count of windows includes those found but left in the queue when Program.Times ran
        // out.
        yield return new($"{known.Count} windows, {_situation.Name}: wrong presses", _faults.Count, 0, "");

        void Note(IEnumerable<Visit> found)
        {
            // Add both tests and records, so a window found twice in one go is queued once.
            foreach (var visit in found.Where(visit => known.Add((visit.Window, visit.Kind))).ToList())
                ahead.Enqueue(visit);
        }
    }

    private void Begin()
    {
        // Each game gets its own empty user folder, so nothing stored by an earlier one carries
        // over; End deletes it.
        var folder = Device.UserFolder = Directory.CreateTempSubdirectory("quorvane-bench").FullName;
        TownStage.Ship();
        var maps = Common.m_Configs.MapName.ToDictionary(map => (long)map.ID, map => Interruptions.Map(map.ID));
        // Press needs the kept requests to see what a click asked for. The world's time is taken
        // from the client's clock, so both move on together in Pass.
        var world = new World(seed: 1)
        {
            Tables = Common.m_Configs,
            MapFile = maps.GetValueOrDefault,
            Wild = { IsOn = false },
            KeepsRequests = true,
            MostPerSecond = int.MaxValue,
            Now = () => Interrupter.Noon + (long)Clock.Now,
        };
        var window = new TestBackend();
        var game = new LocalGame(window, world, hasFonts: false);
        LocalStore.SetStringValue(LocalName.Language, _situation.Script);
        Singleton<ItemLogic>.Instance.Init();
        world.Accounts.Add(new() { Name = "ann", Roles = [1, 2] });
        world.Players[1].Role.imageId = 100000;
        world.Create(new() { rid = 2, name = "二", imageId = 100005, headId = 2 });
        var friend = world.Create(new() { rid = 3, name = "三", imageId = 100030, headId = 3 });
        world.Accounts.Add(new() { Name = "bob", Roles = [3] });
        friend.Online = true;
        _table = new(game, window, world, world.Players[_situation.IsSecondRole ? 2 : 1], friend, folder);
        // Listening begins before the role enters, so that exceptions on the way in are counted
        // too.
        Log.Written.Add(Hear);
        LocalGame.Enter();
        Pass(5);
        // The second role comes in after the first has played, so whatever the client kept of the
        // first one shows up as a difference.
        if (_situation.IsSecondRole)
        {
            LocalGame.Enter(rid: 2);
            Pass(5);
        }

        _situation.Make(world, _table.Me, friend);
        Pass(2);
    }

    private void End()
    {
        // Stops listening first, so that nothing logged while the game shuts down counts as a
        // fault.
        Log.Written.Remove(Hear);
        App.Quit();
        Client.Setup.Clear();
        Common.m_Configs = new();
        Directory.Delete(_table.Folder, recursive: true);
    }

    /// <summary>And lets the news of it go, which lies over everything.</summary>
    private void LoseLine()
    {
        // The server side leaves first and its waiting packets are dropped; then the client's
        // driver is told of the break, reset, connected again and entered with the same role.
        var (me, line) = (_table.Me, Common.m_ThreadPoolMgr.GetGameSocketDriver(_table.Me.Role.rid));
        me.Leave();
        me.Packets.Clear();
        line.ConnectException();
        line.Init(resetSession: true);
        LocalGame.Connect(me.Role.rid);
        AccountNetManager.Reenter(me.Role.rid);
        Pass(3);
    }

    /// <summary>What a player is told is written there as well.</summary>
    private void Hear((string Text, string Trace, LogType Type) line)
    {
        _told += line.Type == LogType.Error ? 1 : 0;
        // Only the first line is kept, so that differing stack traces don't make several faults of
        // one.
        if (line.Type == LogType.Exception || line.Text.StartsWith("open ui error", StringComparison.Ordinal))
            _faults.Add(line.Text.Split('\n')[0]);
    }

    private void Pass(double seconds)
    {
        // Runs whole frames until the clock gets there: 0.8 seconds are about 24 steps of a 30th.
        for (var end = Clock.Now + seconds; Clock.Now < end;)
            _table.Game.Step(Frame);
        _table.Friend.Packets.Clear();
    }

    /// <summary>A window may offer other things, depending on what it is about.</summary>
    private static Visit VisitTo(ScreenBase window) => new(window.GetType(), window.param,
        window is UIItemDetailsScreen or UINPCDialogScreen
            ? string.Join(' ', window.ctrl.Node.AllDown<ButtonBase>(hidden: false).Select(button => button.Node.Name).Order()) : "");

    private List<Visit> AskPeople()
    {
        var found = new List<Visit>();
        // The list is copied because the people around may change while time passes. Other players
        // have no row among the NPCs and drop out.
        foreach (var someone in Singleton<Role>.Instance.otherRoles.Values.Select(other => other.roleAttr)
            .Where(other => Common.m_Configs.GetNpcByID(other.rid) != null).ToList())
        {
            UITool.OpenNpc(someone);
            Pass(0.6);
            found.AddRange(CloseAllBut(null));
        }

        return found;
    }

    /// <summary>Answers with what has closed, but for what merely says, asks or shows something.</summary>
    private List<Visit> CloseAllBut(Type? visited)
    {
        List<ScreenBase> others = [.. Opened.Where(window => window.GetType() != visited && !_lasting.Contains(window.GetType().Name)
            && window is { ctrl.uIType: EUIType.Game or EUIType.System } and not UICurrencyScreen)];
        // Game windows become visits, system ones are merely closed. The visits are made before
        // the closing, since VisitTo reads the buttons still shown.
        List<Visit> found = [.. others.Where(window => window.ctrl.uIType == EUIType.Game).Select(VisitTo)];
        others.ForEach(Windows.CloseUI);
        return found;
    }

    private bool Opens(Visit visit)
    {
        // A window already open with the same parameter is kept, and a lasting one with any
        // parameter; everything else is closed and opened afresh.
        if (Windows.GetUI(visit.Window) is { isClosing: false } open
            && (open.param == visit.Parameter || _lasting.Contains(visit.Window.Name)))
            return true;
        Windows.CloseUI(visit.Window.Name);
        Windows.OpenUI(visit.Window, visit.Parameter, true);
        Pass(0.8);
        return Windows.GetUI(visit.Window) != null;
    }

    private List<Visit> Explore(Visit visit)
    {
        var found = new List<Visit>();
        // Earlier visits may have used up or changed what makes the role unusual, so it is made so
        // again.
        _situation.Make(_table.World, _table.Me, _table.Friend);
        found.AddRange(CloseAllBut(visit.Window));
        if (_situation.LosesLine && Opens(visit))
            LoseLine();
        // Shared by all pages, so a widget that stays visible under several tabs is pressed once.
        var pressed = new HashSet<string>();
        PressAll(null);
        // Tabs are remembered by their text, not as objects, because a press may close the window
        // and the next round opens a new one.
        foreach (var tab in TabsOf(visit).ConvertAll(tab => $"{tab.Node}"))
            PressAll(tab);

        // Away from the town there is nothing to compare; Measure throws this game away.
        if (!IsAtHome)
            return found;
        Compare(visit.Window.Name);
        if (!_lasting.Contains(visit.Window.Name))
            Windows.CloseUI(visit.Window.Name);
        return found;

        void PressAll(string? page)
        {
            // The widgets are fetched anew for each index, as the last press may have closed or
            // rebuilt the window; Turns first brings back window and page.
            for (var i = 0; IsAtHome && Turns(visit, page) && WidgetsOf(visit).ElementAtOrDefault(i) is Component widget; i++)
            {
                // Rows cellClone0 and cellClone1 are pressed, cellClone2 and later are not. Add
                // stands last, so a widget out of reach is not marked and can still be pressed on
                // another page.
                if (LaterRow().IsMatch($"{widget.Node}") || !Hand.Reaches(widget.Node) || !pressed.Add($"{widget.Node}"))
                    continue;
                var name = $"{visit.Window.Name}: {widget.Node.Parent?.Name}/{widget.Node.Name}";
                Press(widget, name);
                // Takes whichever of the two buttons is visible, yes before the single one.
                if (IsAtHome && Windows.GetUI<UIConfirmMsgBoxScreen>() is { isClosing: false, ctrl: UIConfirmMsgBoxCtrl question }
                    && Array.Find([question.mBtnYes, question.mBtn], button => button.Node.ActiveInTree) is { } yes)
                    Press(yes, $"{name}, then yes,");
                if (IsAtHome)
                    found.AddRange(CloseAllBut(visit.Window));
            }
        }
    }

    /// <summary>
    /// Toggles inside a ReuseLayout are rows of a list, not tabs.
    /// </summary>
    private static List<Toggle> TabsOf(Visit visit) =>
        [.. WidgetsOf(visit).OfType<Toggle>().Where(tab => tab.Node.Up<ReuseLayout>() == null)];

    /// <summary>The window lies open with the page behind a tab, or with any.</summary>
    private bool Turns(Visit visit, string? page)
    {
        if (!Opens(visit))
            return false;
        // With null for the page no tab matches, and the window stays on the page that it shows.
        if (TabsOf(visit).Find(tab => $"{tab.Node}" == page) is { IsOn: false } closed)
        {
            _table.Window.Click(closed.Node);
            Pass(0.4);
        }

        return true;
    }

    private static List<IPointerClick> WidgetsOf(Visit visit) =>
        Windows.GetUI(visit.Window)?.ctrl.Node.AllDown<IPointerClick>(hidden: false) ?? [];

    /// <summary>What the server has been asked for, it does, or somebody says why not.</summary>
    private void Press(Component widget, string name)
    {
        var (me, before) = (_table.Me, Seen());
        me.Requests.Clear();
        _told = 0;
        _table.Window.Click(widget.Node);
        // Looks after 4, 12 and 32 frames in all and stops at the first sign of an answer.
        var isAnswered = Array.Exists(_patience, frames =>
        {
            Pass(frames * Frame);
            return _told > 0 || !before.SetEquals(Seen());
        });
        // An answered press gets time to settle. A silent one is a fault only if it sent a deed;
        // the name of the message is that of the class around the request.
        if (isAnswered)
            Pass(0.4);
        else if (me.Requests.Select(request => request.GetType().DeclaringType!.Name).FirstOrDefault(IsDeed) is { } deed)
            _faults.Add($"{name} asks for {deed}, and nothing comes of it");
    }

    /// <summary>On the main screen something always changes.</summary>
    private HashSet<string> Seen() => [.. Windows.uiContainer.Keys,
        .. Opened.Where(window => !_lasting.Contains(window.GetType().Name)).SelectMany(Reopening.Seen)];

    /// <summary>
    /// Reading, the heartbeat and walking may go by without anything to see, so silence after them
    /// proves nothing.
    /// </summary>
    private static bool IsDeed(string message) =>
        !message.Contains("_Get") && message is not (nameof(System_Heart) or nameof(Role_RoleWalk));

    private void Compare(string after)
    {
        // Gives the server's last changes time to arrive before the two sides are compared.
        Pass(0.3);
        var (shown, held) = (Singleton<Role>.Instance, _table.Me);
        if (Sum(shown.roleAttr, shown.itemInfos.Values, shown.petInfos.Values) is var known
            && Sum(held.Role, held.Items.Values, held.Pets.Values) is var real && known != real)
            _faults.Add($"After {after} the client knows {known}, the server {real}");
    }

    /// <summary>
    /// Sorted by index, since the two sides may hold the same things in different order. Three
    /// pieces of item 2031 at index 5 read 5:2031×3; a field that is not listed here is not
    /// compared.
    /// </summary>
    private static string Sum(RoleAttr role, IEnumerable<ItemInfo> items, IEnumerable<PetInfo> pets) => string.Join(' ',
        [$"{role.level}/{role.exp} {role.hp}/{role.mp} {role.gold} {role.denar} {role.stone} {role.lockDenar} {role.potentialPoint}",
            .. items.OrderBy(item => item.itemIndex).Select(item => $"{item.itemIndex}:{item.itemId}×{item.overlay}"),
            .. pets.OrderBy(pet => pet.petIndex)
                .Select(pet => $"{pet.petIndex}:{pet.petId}/{pet.level}/{pet.status}/{pet.hp}/{pet.petLock}")]);

    /// <summary>What two rows of a list do, the others do as well.</summary>
    [GeneratedRegex(@"cellClone([2-9]|\d\d)")]
    private static partial Regex LaterRow();
}

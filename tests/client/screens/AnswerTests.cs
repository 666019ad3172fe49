using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>Whatever can be pressed does something that a player sees, and what he reads is whole.</summary>
public sealed partial class AnswerTests : IDisposable
{
    private const long Oaks = 9, ClosedMap = 1005;
    private const double SecondsOfTip = 3;

    /// <summary>How many frames an answer may take, with a look after each part.</summary>
    private static readonly int[] _patience = [4, 6, 14];

    /// <summary>What only has an answer for a fight, a pet or a question that isn't there, or finds nothing new.</summary>
    private static readonly string[] _unasked =
    [
        "UIMeleeTimeScreen: frame/btnClose", "UINeedConfirmMsgBoxScreen: row/btnOk", "UINewTeamScreen: pages/btnShuax",
        "UIFamilyPanelScreen: baseCtrl/btnSort", "UIXuanShangScreen: guangChangCtrl/btnSX", "UIRoleShowScreen: valueStamina/input",
        "UIPetPanelScreen: Item/btn", "UIPeakGroupInfoScreen: UIPeakGroupInfo/btn16jin8", "UISacrificePetScreen: UISacrificePet/putIn",
    ];

    /// <summary>Parts of a button's size from its middle.</summary>
    private static readonly Vector2[] _edges = [new(-0.4f, 0), new(0.4f, 0), new(0, -0.4f), new(0, 0.4f)];

    /// <summary>Figures and rows that have buttons of their own.</summary>
    private static readonly string[] _covered = ["UINewMailScreen: mailItemXTCtrl/btn", "UIPetPanelScreen: raw/button"];

    private readonly HashSet<string> _faults = [], _restless = [], _pressed = [];
    private Rig _game = new();
    private Presser _presser;

    public AnswerTests() => _presser = new(_game);

    private Player Me => _game.Player;
    private static Configs Tables => Common.m_Configs;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(nameof(HaveNothing), "tcn")]
    [InlineData(nameof(Lead), "tcn")]
    [InlineData(nameof(Follow), "scn")]
    [InlineData(nameof(Lead), "tcn", "_qe")]
    [InlineData(nameof(Lead), "tcn", "_dlm")]
    [InlineData(nameof(Lead), "tcn", "_aoqv")]
    public void EveryButtonAnswers(string state, string script, string edition = "")
    {
        _game.Dispose();
        using var played = new OtherEdition(edition);
        Renew();
        Begin(state, script);
        var foreign = Lines(isSimplified: script != "scn").Except(Lines(isSimplified: script == "scn")).ToHashSet();
        foreach (var screen in Presser.WindowsOfTheGame.Where(played.Has))
        {
            if (!_presser.Opens(screen))
                continue;
            Rest();
            FindCovered(screen);
            _presser.PressAll(screen, widget =>
            {
                Press(screen, widget);
                Read(screen, foreign);
            });
            if (state == nameof(Lead))
                PressOnEachPage(screen);
            if (StateMachine.Instance.CurrentState is Gaming && Me.Fight == null)
                continue;

            // That way led out of the town.
            _game.Dispose();
            Renew();
            Begin(state, script);
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    private void Renew()
    {
        _game = new();
        _presser = new(_game);
    }

    private void Begin(string state, string script)
    {
        WindowSheet.MakeArguments();
        LocalStore.SetStringValue(LocalName.Language, script);
        Singleton<ItemLogic>.Instance.Init();
        var friend = _game.World.Create(new() { name = "月見草", imageId = 100000, headId = 1 });
        friend.Online = true;
        switch (state)
        {
            case nameof(Lead): Lead(friend); break;
            case nameof(Follow): Follow(friend); break;
            default: HaveNothing(); break;
        }

        _game.Frames(60);
    }

    private static void HaveNothing() { }

    /// <summary>Rich, with pets, at the head of a team and of a family.</summary>
    private void Lead(Player friend)
    {
        _presser.Own();
        _game.World.Levels.Set(Me, 60);
        foreach (var kind in new[] { 1001, 1002, 1003, 1008 })
            _game.World.Pets.Give(Me, Tables.GetMonsterByID(kind)!, 30);
        _game.World.Teams.Form([Me, friend]);
        Enrol(Me, friend);
    }

    /// <summary>Without pets or room in the bag, behind a leader, on a map that no journey leads out of.</summary>
    private void Follow(Player friend)
    {
        _presser.Own();
        Me.Role.bagNum = Me.Items.Count;
        Me.Send(new Role_RoleInfo.request { roleAttr = Me.Role });
        _game.World.Walking.Travel(Me, ClosedMap, 10, 10);
        _game.Frames(60);
        _game.World.Teams.Form([friend, Me]);
        Enrol(friend, Me);
    }

    private void Enrol(Player head, Player member)
    {
        _game.World.Families.All[Oaks] = new() { Id = Oaks, Name = "橡樹" };
        _game.World.Families.Enrol(head, Oaks, GuildJob.LEADER);
        _game.World.Families.Enrol(member, Oaks);
    }

    /// <summary>What changes by itself is no answer; that a window comes always is one.</summary>
    private void Rest()
    {
        _restless.Clear();
        _game.Frames(30, seconds: 1 / 30.0);                             // some panels come from the side
        var seen = Seen();
        for (var i = 0; i < 3; i++)
        {
            _game.Frames(8);
            var now = Seen();
            _restless.UnionWith(Apart(seen, now).Where(change => change.Contains('=', StringComparison.Ordinal)).Select(NameOf));
            seen = now;
        }
    }

    /// <summary>Buttons that the tab pressed last has hidden, before they were pressed themselves.</summary>
    private void PressOnEachPage(Type screen)
    {
        for (var page = 0; StateMachine.Instance.CurrentState is Gaming && Me.Fight == null; page++)
        {
            if (All<Tab>().Count < 2 || !_presser.Opens(screen) || All<Tab>().ElementAtOrDefault(page) is not { } tab)
                return;
            _game.Window.Click(tab.Node);
            Rest();
            FindCovered(screen);
            foreach (var button in All<ButtonBase>().Where(button => !_pressed.Contains(PlaceOf(screen, button))))
            {
                if (!button.Alive())
                    continue;
                Press(screen, button);
                CloseOthers(screen);
            }
        }

        List<T> All<T>() where T : Component => Windows.GetUI(screen)?.ctrl.Node.AllDown<T>(hidden: false) ?? [];
    }

    /// <summary>Whoever presses the edge of a button means it, and nothing that lies over it.</summary>
    private void FindCovered(Type screen)
    {
        var widgets = Windows.GetUI(screen)?.ctrl.Node.AllDown<IPointerClick>(hidden: false) ?? [];
        _faults.UnionWith(widgets.Cast<Component>()
            .Where(widget => widget is ButtonBase or Toggle && widget.Node.Up<ScrollView>() == null
                && Hand.Reaches(widget.Node) && _edges.Any(edge => !Hand.Reaches(widget.Node, edge)))
            .Select(widget => PlaceOf(screen, widget)).Except(_covered).Select(place => $"{place} is covered in part"));
    }

    private static string PlaceOf(Type screen, Component widget) => $"{screen.Name}: {widget.Node.Parent?.Name}/{widget.Node.Name}";

    private static void CloseOthers(Type screen)
    {
        foreach (var other in Windows.uiContainer.Values.Where(open => open.GetType() != screen).ToList())
            Windows.CloseUI(other);
    }

    private void Press(Type screen, Component widget)
    {
        if (MayBePressed(widget))
            _pressed.Add(PlaceOf(screen, widget));
        if (LaterRow().IsMatch($"{widget.Node}") || IsEmptyPlace(widget.Node) || !MayBePressed(widget) || Answers(widget)
            || Windows.GetUI(screen)?.ctrl.Node is not { } window)
            return;
        // What is chosen already, or as low as it gets, answers once something else has been pressed.
        var name = PlaceOf(screen, widget);
        foreach (var other in window.AllDown<IPointerClick>(hidden: false).Cast<Component>()
            .Where(other => other != widget && other is not ButtonCloseBase
                && (other.Node.Parent == widget.Node.Parent || other.Node.Name == widget.Node.Name)).Take(3).ToList())
        {
            if (other.Alive() && MayBePressed(other))
                Answers(other);
            CloseOthers(screen);
            _game.Frames(1, seconds: SecondsOfTip);                      // the same refusal may still be read
            if (!widget.Alive() || !MayBePressed(widget) || Answers(widget))
                return;
        }

        if (!Quiet().IsMatch(name) && !_unasked.Contains(name) && !IsOnlyRow(widget.Node))
            _faults.Add(name);
    }

    /// <summary>A place in a bag or a list where nothing lies.</summary>
    private static bool IsEmptyPlace(Node node) =>
        node.Up<ReuseLayout>() != null && !node.Parent!.AllDown<Label>(hidden: false).Exists(label => label.Text.Length > 0);

    /// <summary>Where there is nothing else to choose, the window has chosen it by itself.</summary>
    private static bool IsOnlyRow(Node node) => node.Up<ReuseLayout>() is { cellCount: 1 };

    /// <summary>Of a text only its links answer.</summary>
    private static bool MayBePressed(Component widget) => widget.Node.ActiveInTree && Hand.Reaches(widget.Node)
        && widget is not (Toggle { IsOn: true } or Toggle { Interactable: false } or Button { Interactable: false } or RichTextEvent);

    private bool Answers(Component widget)
    {
        var (before, pages) = (Seen(), _game.Window.Opened.Count);
        _game.Window.Click(widget.Node);
        return Array.Exists(_patience, frames =>
        {
            _game.Frames(frames);
            return _game.Window.Opened.Count > pages || Apart(before, Seen()).Any(change => !_restless.Contains(NameOf(change)));
        });
    }

    private void Read(Type screen, HashSet<string> foreign)
    {
        foreach (var text in Windows.uiRoot.AllDown<Label>(hidden: false).Select(label => LanguageUtil.InOwnScript(label.Text).Trim()))
        {
            if (Holes().IsMatch(text) || foreign.Contains(text))
                _faults.Add($"{screen.Name} says {text}");
        }
    }

    private static IEnumerable<string> Lines(bool isSimplified) =>
        Tables.NewLanguagePublic.Select(line => isSimplified ? line.StrCn : line.StrTn);

    private static IEnumerable<string> Apart(HashSet<string> one, HashSet<string> other) => one.Except(other).Concat(other.Except(one));
    private static string NameOf(string seen) => seen.Split('=')[0];

    private static HashSet<string> Seen() =>
    [
        $"{StateMachine.Instance.CurrentState} {Singleton<MapLogic>.Instance.m_LastMap} {Singleton<Role>.Instance.isTransfering}",
        .. Windows.uiContainer.Keys,
        .. Windows.uiRoot.AllDown<Component>(hidden: false).Select(part => part switch
        {
            Label label => $"{part.Node.Name} says={label.Text} {label.Color} {part.Node.Position}",
            // It clears away behind whatever was closed last.
            Image { Node.Name: "Veil" } => null,
            Image { Enabled: true } image => $"{part.Node.Name} shows={image.Sprite?.Name} {image.Color} {part.Node.Position}",
            Toggle toggle => $"{part.Node.Name} is on={toggle.IsOn}",
            _ => null,
        }).OfType<string>().CountBy(text => text).Select(text => $"{text.Key} × {text.Value}"),
    ];

    /// <summary>The ends of numbers and pages, the only row of a list, figures that turn round, pictures of what the window is about,
    /// effects that end by themselves, and fights that the web has yet to bring.</summary>
    [GeneratedRegex(@"btn(Left|Right|Sub|Add|ChageRole|Open)$|cellClone\d+/btn$|raw(Image)?/|commonEquips/|petCtrl/btnBg$|/Mask$")]
    private static partial Regex Quiet();

    /// <summary>What two rows of a list do, the others do as well.</summary>
    [GeneratedRegex(@"cellClone([2-9]|\d\d)")]
    private static partial Regex LaterRow();

    [GeneratedRegex(@"\{\d|「」|“”|《》|（）|not found|null|NaN")]
    private static partial Regex Holes();
}

using Server;

namespace Tests;

/// <summary>
/// Presses everything in windows while what they offer is odd in one way after another. What the server refuses then, and not while it
/// is as usual, has been promised.
/// </summary>
public sealed class Chooser : IDisposable
{
    private const long Friend = 60;
    private const int Opening = 30;

    /// <summary>A name is typed as it was, a role carried to where its task is, and an exchange may have been refused.</summary>
    private static readonly string[] _same =
        [nameof(Pet_ChangePetName), nameof(WarOrder_HandleWarOrderTask), nameof(Item_NewExchangeItem)];

    public readonly Rig Game = new();
    public readonly Presser Presser;
    public readonly Afterwards Afterwards;
    private readonly Player _friend;
    private readonly Scope _now = new();
    private readonly List<string> _told = [], _refused = [];
    private readonly HashSet<string> _usual = [], _idle = [], _busy = [], _visible = [], _unseen = [];
    private readonly Dictionary<string, HashSet<string>> _faults = [];
    private readonly int _least;
    private (string Name, Action Make) _state;
    private Func<string> _seen = () => "";
    private string _made = "", _list = "";
    private bool _isUsual, _isExplained;

    /// <param name="least">In so many windows something must be done while all is as usual.</param>
    /// <param name="fine">What is also said to those whose wish is done.</param>
    public Chooser(int least, params TextId[] fine)
    {
        _least = least;
        (Presser, Afterwards) = (new(Game), new(Game));
        _now.Answer<Other_SystemTip.request>(tip =>
        {
            _isExplained = true;
            var text = (TextId)tip.lanID;
            if (!fine.Contains(text) && !$"{text}".StartsWith("AskedFor", StringComparison.Ordinal))
                _told.Add($"{text}");
        });
        _now.On(EventManager.OnRefused, answer => _refused.Add(answer.GetType().DeclaringType!.Name));
        WindowSheet.MakeArguments();
        _friend = Game.World.Create(new() { rid = Friend, name = "Ann", imageId = 100000, headId = 1 });
        _friend.Online = true;
        Game.World.Friends.Befriend(Game.Player.Role.rid, Friend, isTold: false);
        Samples.Of(() => new UIMailEnclosureScreenParameter { rid = Friend });
        Samples.Of(() =>
        {
            if (Game.Player.Trade == null)
                Trade.Begin(Game.Player, _friend);
            return new UITradingScreenParam(Friend, _friend.Role.name);
        });
    }

    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose()
    {
        _now.End();
        Game.Dispose();
    }

    /// <summary>
    /// The first state is the usual one. Each is made anew when what is seen of it has changed. What a deed changes is to be seen in its
    /// window, and what it leaves to the player as it is, such as a thing laid down, at least somewhere else.
    /// </summary>
    public void Try(IEnumerable<(string Name, Action Make)> states, Func<string> seen, Action press)
    {
        _seen = seen;
        foreach (var (i, state) in states.Index())
        {
            (_state, _isUsual) = (state, i == 0);
            Make();
            press();
            if (i > 0)
                continue;
            Assert.True(_busy.Count >= _least, $"Only {string.Join(' ', _busy)} do anything.");
            _usual.UnionWith(_faults.Keys);
            _faults.Clear();
        }

        Windows.CloseAllUI();
        List<string> faults =
        [
            .. _faults.Select(fault => $"{fault.Key}: {string.Join(' ', fault.Value)}"), .. Afterwards.Faults, .. _unseen.Except(_visible),
        ];
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    public void PressAll(Type screen)
    {
        if (!_isUsual && _idle.Contains(screen.Name) && !_busy.Contains(screen.Name))
            return;
        if (!Presser.Opens(screen))
        {
            // What has expired may go just then, and its window with it.
            Make();
            Assert.True(Presser.Opens(screen), $"{screen.Name} doesn't open.");
        }

        Presser.PressAll(screen, widget => Press(screen.Name, null, widget));
        Presser.PressWithChosen(screen, (row, button) => Press(screen.Name, row, button));
        if (_isUsual)
            _idle.Add(screen.Name);
    }

    /// <summary>Where that leads to a choice, each one on offer is taken in turn.</summary>
    public void Press(string where, Action press)
    {
        for (var row = 0; ; row++)
        {
            var asked = Game.Player.Requests.Count;
            _told.Clear();
            _refused.Clear();
            _isExplained = false;
            var (before, page, owned) = (_isUsual ? Look(where) : null, PageOf(where), Owned());
            press();
            var (rows, take) = Choice();
            if (row < rows.Count)
            {
                Game.Window.Click(rows[row].Node);
                PressThrough(take!);
            }

            var requests = Deeds(asked).ToList();
            if (requests.Count > 0)
            {
                foreach (var text in _told)
                    Note($"{where}, {requests[^1].GetType().DeclaringType!.Name}: {text}");
                foreach (var answer in _refused.Where(_ => !_isExplained))
                    Note($"{where}, {answer}: refused without a word");
                var deed = requests.FindLast(IsDeed);
                var name = deed?.GetType().DeclaringType!.Name;
                if (before != null && deed != null && !_isExplained && _refused.Count == 0 && !_same.Contains(name)
                    && owned == Owned() && _seen() == _made)
                {
                    (LooksAs(before, where) ? _unseen : _visible)
                        .Add($"{where} {page} looks after {name} {Convert.ToHexString(deed.encode())} as before");
                }

                if (_seen() != _made)
                {
                    if (_isUsual && deed != null)
                        Afterwards.Look(Window(where), $"{name} {_list}");
                    Make();
                }
            }

            if (row + 1 >= rows.Count)
                return;
            foreach (var window in Windows.uiContainer.Values.Where(window => Rows(window) != null).ToList())
                Windows.CloseUI(window);
        }
    }

    private static ScreenBase? Window(string name) => Windows.uiContainer.Values.FirstOrDefault(open => open.GetType().Name == name);

    /// <summary>What lies where in a window, whether it is chosen or not.</summary>
    private static HashSet<string> Look(string name) =>
    [
        .. (Window(name)?.ctrl.Node.AllDown<Component>(hidden: false) ?? []).Select(part => part switch
        {
            Label label => label.Text,
            Image { Enabled: true, Sprite.Name: var picture } when char.IsAsciiDigit(picture[0]) => picture,
            _ => null,
        } is { Length: > 0 } seen ? $"{part.Node.Up<ReuseLayout>()?.GetHashCode()} {seen}" : "").CountBy(seen => seen).Select(seen => $"{seen}"),
    ];

    private bool LooksAs(HashSet<string> before, string name)
    {
        if (!before.SetEquals(Look(name)))
            return false;
        Game.Frames(Opening);                                              // rows come one after another
        return before.SetEquals(Look(name));
    }

    private (long Pets, long Things, long Money) Owned()
    {
        var me = Game.Player;
        return (me.Pets.Keys.Sum(), me.Items.Values.Sum(item => item.overlay), me.Role.gold + me.Role.denar + me.Role.stone);
    }

    private static string PageOf(string name) => string.Join(' ', (Window(name)?.ctrl.Node.AllDown<Toggle>(hidden: false) ?? [])
        .Where(tab => tab.IsOn && tab.Node.Up<ReuseLayout>() == null).Select(tab => tab.Node.Name));

    /// <summary>Grey says no beforehand. What does nothing while all is as usual is left alone afterwards, but for tabs.</summary>
    private void Press(string where, Component? row, Component widget)
    {
        var way = $"{where} {PathOf(row)} {PathOf(widget)}";
        if (widget.Node.Get<UIGrey>()?.isHui == true || widget is ButtonBase && _idle.Contains(way))
            return;
        var asked = Game.Player.Requests.Count;
        _list = PathOf(row?.Node.Up<ReuseLayout>());
        Press(where, () =>
        {
            if (row != null)
                PressThrough(row);
            PressThrough(widget);
        });
        if (!_isUsual)
            return;
        if (Deeds(asked).Any(IsDeed))
            _busy.Add(where);
        else
            _idle.Add(way);
    }

    /// <summary>And the golden button of whatever opens.</summary>
    private void PressThrough(Component widget)
    {
        const int most = 3;
        var before = Windows.uiContainer.Values.ToList();
        Presser.Press(widget);
        for (var i = 0; i < most && Windows.uiContainer.Values.Except(before).LastOrDefault() is { } box && Rows(box) == null; i++)
        {
            before.Add(box);
            for (var frame = 0; frame < Opening && box.ctrl is { Node.LocalScale: var size } && size != Vector3.One; frame++)
                Game.Frames(1);
            Pointer.Expect();                                              // he has read it
            if (box.ctrl != null && box.OnEnter())
                Game.Frames(3);
        }
    }

    private IEnumerable<SprotoTypeBase> Deeds(int asked) =>
        Game.Player.Requests.Skip(asked).Where(request => request is not (System_Heart.request or Role_RoleWalk.request));

    /// <summary>By its name: most others only want to know something.</summary>
    private static bool IsDeed(SprotoTypeBase request) => request.GetType().DeclaringType!.Name is var name
        && (!name.Contains("Get") || name.Contains("From")) && !name.Contains("List") && !name.EndsWith("Info");

    private static string PathOf(Component? widget)
    {
        var names = new List<string>();
        for (var node = widget?.Node; node != null; node = node.Parent)
            names.Add(node.Name);
        return string.Join('/', names);
    }

    private void Make()
    {
        _state.Make();
        _made = _seen();
    }

    private void Note(string fault)
    {
        if (!_usual.Contains(fault))
            (_faults.TryGetValue(fault, out var states) ? states : _faults[fault] = []).Add(_state.Name);
    }

    private (List<Component> Rows, ButtonBase? Take) Choice()
    {
        if (Windows.uiContainer.Values.FirstOrDefault(window => Rows(window) != null) is not { } choice)
            return ([], null);
        Game.Until(() => choice.isClosing || choice.ctrl.Node.LocalScale == Vector3.One ? choice : null);
        if (choice.isClosing)                                              // with the window of a pet that has just gone
            return ([], null);
        return (Rows(choice)!, choice.ctrl is UISelectPetMsgBoxCtrl pets ? pets.btnSelect : ((SelecterCtrl)choice.ctrl).btnOk);
    }

    /// <summary>What a window offers that is there only to choose; none for any other window.</summary>
    private static List<Component>? Rows(ScreenBase window) => window.ctrl switch
    {
        UISelectPetMsgBoxCtrl pets => [.. pets.Node.AllDown<UISelectPetMsgBoxItemCtrl>(hidden: false).Select(row => row.togClick)],
        SelecterCtrl things => [.. things.Node.AllDown<UISameItemSelecterItemCtrl>(hidden: false).Select(row => row.btn)],
        _ => null,
    };
}

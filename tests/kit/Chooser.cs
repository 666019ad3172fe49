using Server;

namespace Tests;

/// <summary>
/// Presses everything in windows while what they offer is odd in one way after another. What the server refuses then, and not while it
/// is as usual, has been promised.
/// </summary>
public sealed class Chooser : IDisposable
{
    public readonly Rig Game = new();
    public readonly Presser Presser;
    private readonly Scope _now = new();
    private readonly List<string> _told = [], _refused = [];
    private readonly HashSet<string> _usual = [];
    private readonly Dictionary<string, HashSet<string>> _faults = [];
    private (string Name, Action Make) _state;
    private Func<string> _seen = () => "";
    private string _made = "";

    /// <param name="fine">What is also said to those whose wish is done.</param>
    public Chooser(params TextId[] fine)
    {
        Presser = new(Game);
        _now.Answer<Other_SystemTip.request>(tip =>
        {
            if (!fine.Contains((TextId)tip.lanID))
                _told.Add($"{(TextId)tip.lanID}");
        });
        _now.On(EventManager.OnRefused, answer => _refused.Add(answer.GetType().DeclaringType!.Name));
        WindowSheet.MakeArguments();
    }

    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose()
    {
        _now.End();
        Game.Dispose();
    }

    /// <summary>The first state is the usual one. Each is made anew when what is seen of it has changed.</summary>
    public void Try(IEnumerable<(string Name, Action Make)> states, Func<string> seen, Action press)
    {
        _seen = seen;
        foreach (var (i, state) in states.Index())
        {
            _state = state;
            Make();
            press();
            if (i > 0)
                continue;
            _usual.UnionWith(_faults.Keys);
            _faults.Clear();
        }

        Windows.CloseAllUI();
        Assert.True(_faults.Count == 0, string.Join('\n', _faults.Select(fault => $"{fault.Key}: {string.Join(' ', fault.Value)}")));
    }

    public void PressAll(Type screen)
    {
        Assert.True(Presser.Opens(screen), $"{screen.Name} doesn't open.");
        Presser.PressAll(screen, widget => Press(screen.Name, () => Presser.Press(widget)));
        Presser.PressWithChosen(screen, (row, button) => Press(screen.Name, () =>
        {
            Game.Window.Click(row.Node);
            Game.Frames(1);
            Presser.Press(button);
        }));
    }

    /// <summary>Where that leads to a choice, each one on offer is taken in turn.</summary>
    public void Press(string where, Action press)
    {
        for (var row = 0; ; row++)
        {
            var asked = Game.Player.Requests.Count;
            _told.Clear();
            _refused.Clear();
            press();
            var (rows, take) = Choice();
            if (row < rows.Count)
            {
                Game.Window.Click(rows[row].Node);
                Presser.Press(take!);
            }

            var requests = Game.Player.Requests.Skip(asked)
                .Where(request => request is not (System_Heart.request or Role_RoleWalk.request)).ToList();
            if (requests.Count > 0)
            {
                foreach (var text in _told)
                    Note($"{where}, {requests[^1].GetType().DeclaringType!.Name}: {text}");
                foreach (var answer in _refused.Where(_ => _told.Count == 0))
                    Note($"{where}, {answer}: refused without a word");
                if (_seen() != _made)
                    Make();
            }

            if (row + 1 >= rows.Count)
                return;
            foreach (var window in Windows.uiContainer.Values.Where(window => Rows(window) != null).ToList())
                Windows.CloseUI(window);
        }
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
        Game.Until(() => choice.ctrl.Node.LocalScale == Vector3.One ? choice : null);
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

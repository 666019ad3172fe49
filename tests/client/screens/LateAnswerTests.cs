/*
 * Holds back the server's answer to a button, chooses another row meanwhile, and checks that the
 * answer then leaves the new choice alone. Presser goes through the windows and hands Press a row
 * with a button; Press compares what Said and Look read before and after the answer arrives.
 * Faults are gathered over the whole run and asserted once at the end, together with the buttons
 * that really asked something.
 */
using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>An answer that takes its time finds something else chosen, and leaves it as it is.</summary>
public sealed partial class LateAnswerTests : IDisposable
{
    private readonly Rig _game = new();
    private readonly Presser _presser;
    private readonly HashSet<string> _faults = [], _pressed = [];

    public LateAnswerTests() => _presser = new(_game);

    private Player Me => _game.Player;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void LeaveWhatWasChosenSince()
    {
        _presser.Settle();
        foreach (var screen in Presser.WindowsOfTheGame)
        {
            if (_presser.Opens(screen))
                _presser.PressWithChosen(screen, (row, button) => Press(screen, row, button));
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults) + "\n\nPressed: " + string.Join('\n', _pressed));
    }

    private void Press(Type screen, Component row, Component button)
    {
        // With no second row there is nothing to choose while the answer is out.
        if (Others(row).Count == 0)
            return;
        _game.Window.Click(row.Node);
        _game.Frames(6);
        if (!button.Alive() || !button.Node.ActiveInTree)
            return;
        // Both are noted before the button is pressed: the text tells later what the new choice
        // added, the count which requests are new.
        var (first, asked) = (Said(screen), Me.Requests.Count);
        _game.IsAnswerLate = true;
        _presser.Press(button);
        // Keeps the new requests that have an answer at all, without the heartbeat, which goes out
        // whatever is pressed.
        List<string> answered = [.. Me.Requests.Skip(asked).Select(request => Protocol.Instance[request.MessageTag])
            .Where(message => message.NewResponse != null).Select(message => message.Name).Except([nameof(System_Heart)])];
        if (answered.Count > 0 && Windows.GetUI(screen) != null && row.Alive())
        {
            var name = $"{screen.Name}: {button.Node.Parent?.Name}/{button.Node.Name} of {row.Node.Up<ReuseLayout>()!.Node.Name}";
            _pressed.Add($"{name} asks {string.Join(' ', answered)}");
            List<string> chosen = [];
            var (marked, list) = ((Text: "", Look: ""), row.Node.Up<ReuseLayout>()!);
            // Tries up to three rows and stops at the first that brings text not shown before. If
            // the label txtName goes from "Fox" to "Bear", chosen holds "txtName=Bear", which must
            // outlast the answer.
            foreach (var other in Others(row).TakeWhile(_ => chosen.Count == 0))
            {
                _game.Window.Click(other.Node);
                _game.Frames(6);
                chosen = [.. Said(screen).Except(first)];
                marked = Look(other.Node);
            }

            _game.IsAnswerLate = false;
            _game.Frames(20);
            // One fault at most is noted, the gravest first: the window closed, the new choice's
            // text gone, or its row with other pictures. A row whose text is no longer in the list
            // isn't held against the answer.
            if (Windows.GetUI(screen) == null)
                _faults.Add($"{name} closes the window");
            else if (chosen.Except(Said(screen)).ToList() is { Count: > 0 } gone)
                _faults.Add($"{name} takes away {string.Join(", ", gone)}");
            else if (list.Alive() && !string.IsNullOrEmpty(marked.Text) && list.Node.AllDown<IPointerClick>(hidden: false)
                .Select(place => Look(((Component)place).Node)).Where(place => place.Text == marked.Text).ToHashSet() is { Count: > 0 } left
                && !left.Contains(marked))
                _faults.Add($"{name} changes {marked} to {left.First()}");
        }

        // Also reached when nothing was asked, so the delay never carries over to the next button.
        _game.IsAnswerLate = false;
        _game.Frames(6);
    }

    /// <summary>The same place in other rows.</summary>
    private static List<Component> Others(Component row) => [.. row.Node.Up<ReuseLayout>()!.Node.AllDown<IPointerClick>(hidden: false)
        .Cast<Component>().Where(place => place != row && place.Node.Name == row.Node.Name).Take(3)];

    /// <summary>What a row says, and the pictures in it, among which may be a mark.</summary>
    private static (string Text, string Look) Look(Node place)
    {
        var row = place;
        // Climbs from the clicked place to its whole row; outside a cell it ends at the topmost
        // node.
        while (row.Parent is { } above && !row.Name.StartsWith("cellClone", StringComparison.Ordinal))
            row = above;
        return (string.Join('|', row.AllDown<Label>(hidden: false).Select(label => label.Text)),
            string.Join('|', row.AllDown<Image>(hidden: false).Where(image => image.Enabled).Select(image => image.Node.Name)));
    }

    /// <summary>What the window shows beside its lists. How many pages there are comes only with the answer.</summary>
    private static HashSet<string> Said(Type screen) => [.. (Windows.GetUI(screen)?.ctrl.Node.AllDown<Label>(hidden: false) ?? [])
        .Where(label => label.Text.Length > 0 && label.Node.Up<ReuseLayout>() == null)
        .Select(label => $"{label.Node.Name}={Pages().Replace(label.Text, "/")}")];

    /// <summary>
    /// Matches the total only behind a leading number: "1/5" and "1/0" both become "1/", while
    /// "2/5" stays different.
    /// </summary>
    [GeneratedRegex(@"(?<=^\d+)/\d+$")]
    private static partial Regex Pages();
}

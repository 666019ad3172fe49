/*
 * Opens windows that show an owned/needed count, presses their widgets, and compares what was
 * shown with what the server then took or refused. The single test picks the windows while all
 * things are free, then runs every window through every Belonging state. For each widget, Press
 * takes a snapshot of labels, things and log, presses, and judges the difference. Mismatches
 * gather in _faults and _afterwards and are asserted only at the end, so one run reports them
 * together.
 */
using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>Windows that show how much of a thing there is and how much is needed, against what the server then does.</summary>
public sealed partial class PromiseTests : IDisposable
{
    private enum Belonging { Free, Locked, Bound, Worn, Expired }

    /// <summary>What is said to whoever hasn't enough.</summary>
    private static readonly TextId[] _refusals =
    [
        TextId.ItemsMissing, TextId.UnlockItemFirst, TextId.MaterialsLacking, TextId.TooFewItems, TextId.TicketNeeded,
        TextId.TooFewTickets, TextId.MaterialMissing, TextId.TaskItemsMissing, TextId.ItemIsLocked,
    ];

    private readonly Rig _game = new();
    private readonly Presser _presser;
    private readonly Afterwards _afterwards;
    private readonly List<string> _faults = [];

    public PromiseTests() => (_presser, _afterwards) = (new(_game), new(_game));

    private Player Me => _game.Player;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>Everything in them is pressed while all things of the role are free, locked, bound, worn and expired.</summary>
    [Fact]
    public void WindowsPromiseWhatTheServerTakes()
    {
        foreach (var kind in new[] { 1001, 1002, 1003, 1008 })
            _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(kind)!, 30);
        Own(Belonging.Free);
        WindowSheet.MakeArguments();
        // ToList finishes the choice before any pressing starts; a lazy query would open windows
        // in between the presses and judge them under whatever state was then set.
        var screens = WindowSheet.Screens.Where(screen => _presser.Opens(screen) && Promises().Count > 0).ToList();
        Assert.True(screens.Count > 15, $"Only {screens.Count} windows show what is needed.");
        foreach (var screen in screens)
        {
            foreach (var state in Enum.GetValues<Belonging>())
                PressAll(state, screen);
        }

        Windows.CloseAllUI();
        Assert.True(_faults.Count + _afterwards.Faults.Count == 0, string.Join('\n', _faults.Distinct().Concat(_afterwards.Faults)));
    }

    private void PressAll(Belonging state, Type screen)
    {
        // The state is set before the window opens, so its labels are drawn from things already in
        // that state.
        Own(state);
        Assert.True(_presser.Opens(screen), $"{screen.Name} doesn't open.");
        _presser.PressAll(screen, widget => Press(state, screen, widget));
    }

    private void Press(Belonging state, Type screen, Component widget)
    {
        // The log's length marks where this press begins, so refusals from earlier presses aren't
        // counted again.
        var (promised, before, said) = (Promises(), Owned(), _game.Log.Count);
        _presser.Press(widget);
        // Find gives 0 when no refusal was logged, which is what the check below relies on.
        var refusal = Array.Find(_refusals, text => _game.Log.Skip(said).Any(line => IsSaid(text, line)));
        var lost = Owned().Where(item => item.Value < before.GetValueOrDefault(item.Key)).Select(item => item.Key).ToList();
        if (lost.Count > 0)
        {
            // Looks before Own changes the things again, while the window still stands as the
            // press left it.
            _afterwards.Look(Windows.GetUI(screen), widget.Node.Name);
            Own(state);
        }

        var where = $"{state} {screen.Name}/{widget.Node.Name}";
        // TrueForAll is true of an empty list, hence the Count check. With 5/5 and 2/4 shown,
        // neither this check nor the last one applies.
        if (promised.Count > 0 && promised.TrueForAll(part => part.Enough) && refusal != 0)
            _faults.Add($"{where}: shows {string.Join(' ', promised)}, then {refusal}");
        if (lost.Count > 0 && state is not (Belonging.Free or Belonging.Bound))
            _faults.Add($"{where}: took {string.Join(' ', lost)}");
        if (lost.Count > 0 && promised.Count > 0 && promised.TrueForAll(part => !part.Enough))
            _faults.Add($"{where}: shows {string.Join(' ', promised)}, and took {string.Join(' ', lost)}");
    }

    /// <summary>Whatever things and numbers it names.</summary>
    private static bool IsSaid(TextId text, string line) =>
        Regex.IsMatch(line, Regex.Replace(Regex.Escape(Text(text)), @"\\{\d}", ".+"));

    /// <summary>
    /// Adds up stacks of one kind: stacks of 3 and 4 count as 7, so moving things between stacks
    /// isn't a loss.
    /// </summary>
    private Dictionary<long, long> Owned() =>
        Me.Items.Values.GroupBy(item => item.itemId).ToDictionary(kind => kind.Key, kind => kind.Sum(item => item.overlay));

    /// <summary>Some colour the label instead of its text.</summary>
    private static List<(bool Enough, string Text)> Promises() =>
        [.. Windows.uiRoot.AllDown<Label>(hidden: false).Where(label => label.Node.Name == "txtNum" || label.Text.StartsWith('<'))
            .Select(label => OwnedOfNeeded().Match(label.Text)).Where(match => match.Success)
            .Select(match => (int.Parse(match.Groups[1].Value) >= int.Parse(match.Groups[2].Value), match.Groups[0].Value))];

    /// <summary>
    /// Finds 3 and 5 in both "3/5" and "&lt;color=#ff0000&gt;3&lt;/color&gt;/5". Only the start is
    /// anchored, so text may follow the second number.
    /// </summary>
    [GeneratedRegex(@"^(?:<color=#\w+>)?(\d+)(?:</color>)?/(\d+)")]
    private static partial Regex OwnedOfNeeded();

    /// <summary>
    /// Writes all four fields each time, so nothing of the previous state lingers.
    /// </summary>
    private void Own(Belonging state) => _presser.Own(item =>
    {
        item.itemLock = state == Belonging.Locked;
        item.bind = state == Belonging.Bound ? 1 : 0;
        item.itemStorge = (long)(state == Belonging.Worn ? ItemStorge.WEAPON : ItemStorge.BAG);
        item.limitTime = state == Belonging.Expired ? _game.World.Now() - 60 : 0;               // the clock of the client may be behind
    });
}

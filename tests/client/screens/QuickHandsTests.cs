/*
 * Presses each window's buttons several times at one spot and then once, and compares which
 * windows stand open afterwards. SeveralClicksInOnePlaceOpenAsOne goes through the buttons by
 * index and draws a rhythm for each from dice with a fixed seed. Compare runs Press twice, each
 * time from a newly opened window, and returns null to end the window's turn, an empty text for no
 * finding, or the difference. A difference is reported only if a second comparison with the same
 * rhythm finds one again.
 */
namespace Tests;

/// <summary>Presses the buttons of all windows again and again in one place, in any rhythm and with answers that take any time, and then
/// once: whatever one click opens is open after several, with nothing over it.</summary>
public sealed class QuickHandsTests : IDisposable
{
    private const int Most = 8, Least = 60;
    private const double Quickest = 0.1, Slowest = 0.7, Latest = 0.6;

    private readonly Rig _game = new();
    private readonly Presser _presser;
    private readonly Random _dice = new(7);

    public QuickHandsTests() => _presser = new(_game);

    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void SeveralClicksInOnePlaceOpenAsOne()
    {
        var (faults, opened) = (new List<string>(), 0);
        _presser.Settle();
        foreach (var screen in Presser.WindowsOfTheGame)
            for (var i = 0; i < Most; i++)
            {
                var (rhythm, times) = (new Rhythm(Between(Quickest, Slowest), _dice.Next(2, 6), Between(0, Latest)), _dice.Next(2, 6));
                if (Compare(screen, i, times, rhythm, ref opened) is not { } fault)
                    break;
                // The world goes on meanwhile: a battle that ends takes a click, too.
                if (fault.Length > 0 && Compare(screen, i, times, rhythm, ref opened) is { Length: > 0 } again)
                    faults.Add(again);
            }

        Assert.True(opened >= Least, $"Only {opened} open anything.");
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>What several clicks do otherwise than one; nothing if there is no such button.</summary>
    private string? Compare(Type screen, int index, int times, Rhythm rhythm, ref int opened)
    {
        if (Press(screen, index, times, rhythm) is not { } several || Press(screen, index, 1, rhythm) is not { } one)
            return null;
        // The two runs can only be compared if they pressed the same button, cost the same and
        // left the window itself open; otherwise the result is empty, which is no fault.
        if (one.Button != several.Button || one.Paid != several.Paid
            || !one.Open.Contains(screen.Name) || !several.Open.Contains(screen.Name))
            return "";
        opened += one.Open.Except([screen.Name]).Any() ? 1 : 0;
        return one.Open.SetEquals(several.Open) ? ""
            : $"{screen.Name} {one.Button} {rhythm}: {string.Join(' ', several.Open)}, not {string.Join(' ', one.Open)}";
    }

    private sealed record Rhythm(double Seconds, int Hold, double Late);

    private double Between(double least, double most) => least + _dice.NextDouble() * (most - least);

    private (string Button, HashSet<string> Open, long Paid)? Press(Type screen, int index, int times, Rhythm rhythm)
    {
        _presser.Own();
        if (!_presser.Opens(screen) || Buttons(screen).ElementAtOrDefault(index) is not { } button)
            return null;
        _game.Frames(30);
        // The place is taken once, before the first press, so later presses land on whatever lies
        // there by then.
        var (name, at, owned) = (button.Node.Name, Hand.MiddleOf(button.Node), Owned);
        _game.AnswersAfter = rhythm.Late;
        for (var press = 0; press < times; press++)
        {
            _game.Window.Press(at);
            _game.Frames(rhythm.Hold);
            _game.Window.Release();
            // Hold is at most 5 and the shortest rhythm of 0.1 seconds gives 6 frames, so at least
            // one frame is left between release and next press.
            _game.Frames((int)(rhythm.Seconds * 60) - rhythm.Hold);
        }

        // Outlasts the latest answer: 0.6 seconds are 36 frames.
        _game.Frames(90);
        _game.AnswersAfter = 0;
        return (name, [.. Windows.uiContainer.Values.Where(window => window.ctrl.enableMask).Select(window => window.GetType().Name)],
            owned - Owned);
    }

    private long Owned => _game.Player.Role is var role ? role.gold + role.denar + role.stone : 0;

    private static IEnumerable<ButtonBase> Buttons(Type screen) => Windows.GetUI(screen)!.ctrl.Node.AllDown<ButtonBase>(hidden: false)
        .Where(button => button is not ButtonCloseBase && Hand.Reaches(button.Node) && button.Node.Up<ReuseLayout>() == null);
}

/*
 * Presses each switch or stepper twice while answers are 0.7 seconds late, and watches whether the
 * answer to the first press undoes the second. Look describes the texts and images of a window,
 * and PressTwice compares such looks from before, after the first press, after the second, and
 * while the answers come in. Tabs are pressed only to bring up their pages. The test also fails if
 * too few widgets turn out to be switches.
 */
namespace Tests;

/// <summary>Switches and steppers show at once what a press has made of them.</summary>
public sealed class SwitchTests
{
    private const double Late = 0.7;

    /// <summary>An answer only knows of the presses before it was asked for.</summary>
    [Fact]
    public void NoLateAnswerUndoesWhatHasBeenPressedSince()
    {
        var (pressed, switches, faults) = (new HashSet<string>(), new SortedSet<string>(), new SortedSet<string>());
        var game = new Rig();
        var presser = new Presser(game);
        presser.Settle();
        foreach (var screen in Presser.WindowsOfTheGame.Concat([typeof(UISettingScreen), typeof(UIModifierScreen)]))
        {
            // Some press has led into a fight or out of the game; the remaining windows need a new
            // game, and the presser one that belongs to it.
            if (StateMachine.Instance.CurrentState is not Gaming || game.Player.Fight != null)
            {
                game.Dispose();
                presser = new(game = new());
                presser.Settle();
            }

            // Opens the window anew for each page. With three tabs, pages 0 to 2 press one each
            // and page 3 ends the loop; without tabs, page 0 is still tried and page 1 ends it.
            for (var page = 0; presser.Opens(screen); page++)
            {
                if (All<Toggle>(screen).Where(IsTab).ElementAtOrDefault(page) is { } tab)
                    presser.Press(tab);
                else if (page > 0)
                    break;
                presser.PressAll(screen, widget =>
                {
                    var name = $"{screen.Name}: {widget.Node.Parent?.Name}/{widget.Node.Name}";
                    // Each widget is tried once by its name, even if it shows on several pages.
                    if (!IsTab(widget) && pressed.Add(name))
                        PressTwice(screen, widget, name);
                });
            }
        }

        game.Dispose();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.True(switches.Count > 40, string.Join('\n', switches));

        void PressTwice(Type screen, Component widget, string name)
        {
            // Lets earlier answers and movements run out, so that the look before is at rest.
            game.Frames(60);
            game.AnswersAfter = Late;
            var (before, asked) = (Look(screen), game.Player.Requests.Count);
            var first = Press();
            // Parts that weren't there before take their first look as the default and so don't
            // count as changed.
            var changed = first.Keys.Where(part => before.GetValueOrDefault(part, first[part]) != first[part]).ToList();
            if (changed.Count > 0 && Asked().Any() && widget.Node.ActiveInTree)
            {
                switches.Add(name);
                // With the 4 frames in Press, the second press comes 28 frames after the first,
                // well before the answer at 0.7 seconds, which is 42 frames.
                game.Frames(24);
                var shown = Press();
                // An image that is back to its look from before, with only the first request sent,
                // means that the server was never told of the second press.
                if (Asked().Count() == 1 && changed.Exists(part => part.Kind == "image" && shown.GetValueOrDefault(part) == before[part]))
                    faults.Add($"{name} is turned back without a word to the server");
                // Watches for 100 frames, long enough for the late answers to both presses. A part
                // that looks as after the first press, though the second had changed it, has been
                // turned back.
                for (var i = 0; i < 20; i++)
                {
                    game.Frames(5);
                    var now = Look(screen);
                    faults.UnionWith(changed.Where(part => IsLikeFirst(now, part) && !IsLikeFirst(shown, part))
                        .Select(part => $"{name} turns {part.Node.Name} back to {first[part]}"));
                }
            }

            game.AnswersAfter = 0;

            bool IsLikeFirst(Dictionary<(Node, string), string> look, (Node, string) part) => look.GetValueOrDefault(part) == first[part];

            // Evaluated anew at each use, so it covers everything asked since before the first
            // press.
            IEnumerable<SprotoTypeBase> Asked() => game.Player.Requests.Skip(asked).Where(request => request is not System_Heart.request);

            Dictionary<(Node Node, string Kind), string> Press()
            {
                game.Window.Click(widget.Node);
                game.Frames(4);
                return Look(screen);
            }
        }
    }

    private static bool IsTab(Component widget) => widget is Toggle { Group: not null };

    private static List<T> All<T>(Type screen, bool hidden = false) where T : class =>
        GameUIManager.Instance.GetUI(screen)?.ctrl.Node.AllDown<T>(hidden) ?? [];

    /// <summary>Marks come and go, numbers and words change.</summary>
    private static Dictionary<(Node Node, string Kind), string> Look(Type screen)
    {
        var look = All<Label>(screen).ToDictionary(label => (label.Node, "text"), label => label.Text);
        // Hidden images are listed too, so that a mark that vanishes shows as a change and not as
        // a missing part.
        foreach (var image in All<Image>(screen, hidden: true))
            look[(image.Node, "image")] = image.Node.ActiveInTree && image.Enabled ? $"shown {image.Sprite?.Name}" : "hidden";
        return look;
    }
}

/*
 * Drives panels as a user would, through presses, keys and typed text given to a window made for
 * tests. A panel draws itself anew from its own fields: each pen call takes the present value and
 * returns the one to keep, so input shows up as a changed return value in a later step. The first
 * test fills in and closes a Form that lies over an ordinary button. The second checks a question
 * that blocks its caller, so its window, Presser, has to press the button from within Poll.
 */
namespace Tests;

public class EnginePanelTests
{
    [Fact]
    public void APanelTakesPressesAndTextUntilItCloses()
    {
        var window = Frames.Start();
        var camera = new Node("camera").Add<Camera>();
        camera.Mask = 1;
        var canvas = new Node("canvas").Add<Canvas>();
        canvas.Camera = camera;
        // A button under the panel, large enough to lie beneath the press at (1300, 20). It counts
        // what gets through to it.
        var below = new Node("below", canvas.Node);
        below.Box!.SizeDelta = new(1366, 768);
        below.Add<Image>();
        var reached = 0;
        below.Add<Button>().Clicked.Add(() => reached++);

        var panel = new Node("panel").Add<Form>();
        App.Step();
        App.Step();
        window.Click(Find("field", 0));
        App.Step();
        App.Step();
        window.Type("5 號");
        App.Step();
        window.Click(Find("check", 0));
        App.Step();
        App.Step();
        window.Click(Find("button", 0));
        // Escape arrives together with the press on OK. It must not close the panel, which is
        // still used below, and must not stay held.
        window.Tap(Key.Escape);
        App.Step();
        Assert.False(Keys.Held(Key.Escape));
        App.Step();
        App.Step();
        // The last entry is the second field's own text. If the fields shared their state, the
        // typed "5 號" would turn up there again.
        Assert.Equal(["5 號", "True", "other"], panel.Heard);

        // Nothing of the form is at this place, but pen.Cover catches the press. The same press
        // reaches the button once the panel is closed.
        window.Press(new(1300, 20));
        window.Release();
        App.Step();
        App.Step();
        Assert.Equal(0, reached);

        window.Click(Find("button", 1));
        App.Step();
        App.Step();
        window.Press(new(1300, 20));
        window.Release();
        App.Step();
        App.Step();
        Assert.Equal(1, reached);
        Assert.Empty(Scenes.All<Panel>());
        App.Quit();
    }

    [Theory]
    [InlineData("OK", true)]
    [InlineData("Cancel", false)]
    public void AQuestionAnswersInTheSameCall(string button, bool answer)
    {
        var window = new Presser(button);
        Scenes.Define(93, () => { });
        App.Start(window, 93);
        var frames = 0;
        new Node("game").Add<Count>().Frame = () => frames++;

        // The call returns with the answer, so whatever runs the question runs inside it. The
        // count of 0 below shows that the game's components get no frame meanwhile.
        Assert.Equal(answer, Question.Ask("已經有此特效\n是否進行覆蓋?", "警告", withCancel: true));

        Assert.Equal(0, frames);
        App.Step();
        // Each Show moves the clock on by a whole second. If the time spent on the question were
        // charged to the next frame, the delta would be 1 or more.
        Assert.InRange(Clock.RealDelta, 0, 0.5f);
        Assert.Null(Scenes.Find("警告 (panel)"));
        App.Quit();
    }

    private sealed class Count : Component
    {
        public Action? Frame;
        protected override void OnFrame() => Frame?.Invoke();
    }

    /// <summary>A window in front of which somebody presses a button as soon as it is there.</summary>
    private sealed class Presser(string button) : Backend
    {
        private double _now;

        public override double Now => _now;

        public override void Show() => _now += 1;

        public override void Poll(InputState into)
        {
            // As long as no such label exists nothing is pressed, and the next Poll looks again.
            // The label's place is turned into screen coordinates by the camera of its own canvas.
            if (Scenes.Find("警告 (panel)")?.AllDown<Label>().Find(l => l.Text == button) is { } label)
                into.Touches.Add(new(0, TouchPhase.Ended, label.Node.Up<Canvas>()!.Camera!.ToScreen(label.Node.Position)));
        }
    }

    /// <summary>
    /// Images are counted before labels, so a number refers to the images of that name first and
    /// reaches labels after them.
    /// </summary>
    private static Node Find(string kind, int number) => Scenes.Find("panel (panel)")!.AllDown<Image>().Select(i => i.Node)
        .Concat(Scenes.Find("panel (panel)")!.AllDown<Label>().Select(l => l.Node)).Where(n => n.Name == kind).ElementAt(number);

    private sealed class Form : Panel
    {
        public readonly List<string> Heard = [];

        /// <summary>
        /// These objects tell the pen which field is which. Both fields stand at the same place in
        /// the row, so their place alone couldn't.
        /// </summary>
        private readonly object _first = new(), _second = new();
        private string _text = "0", _other = "other";
        private bool _on, _next;

        protected override void Draw(PanelPen pen)
        {
            pen.Cover();
            using (pen.Row(300))
            {
                pen.Text("number", 100);
                if (_next)
                    _other = pen.Field(_second, _other, 100);
                else
                    _text = pen.Field(_first, _text, 100);
            }
            _on = pen.Check("on", _on, 200);
            // True in the first drawing after OK, which has added two entries. Adding the third
            // makes it false again, so the text is noted once.
            if (_next && Heard.Count == 2)
                Heard.Add(_other);
            if (pen.Button("OK", 100, 30))
            {
                Heard.AddRange([_text, _on.ToString()]);
                _next = true;
            }
            if (pen.Button("close"))
                Node.Destroy();
        }
    }
}

/*
 * Checks the interface on a test Sheet: canvas scaling, box and group layout, hit testing, pointer
 * events and the quads that images draw. Tests build nodes on the sheet, act through its window
 * and run frames, since input and drawing take effect there. Results come from boxes, from Pointer
 * or from the window's drawn quads. Positions count from the middle of the parent, and
 * Sheet.Middle is the same point for the pointer. Several tests concern repeated presses, where
 * Pointer.DoOnce marks a click whose effect must not happen twice.
 */
namespace Tests;

public sealed class EngineInterfaceTests
{
    /// <summary>
    /// Writes down the pointer events that reach its node in order of arrival, so a test can
    /// compare them as one string.
    /// </summary>
    private sealed class Ear : Component, IPointerPress, IPointerClick, IPointerDrag, IPointerHover
    {
        public readonly List<string> Heard = [];

        public void PointerDown(PointerEvent e) => Heard.Add("down");
        public void PointerUp(PointerEvent e) => Heard.Add("up");
        public void PointerClick(PointerEvent e) => Heard.Add("click");
        public void DragBegin(PointerEvent e) => Heard.Add("begin");
        public void Drag(PointerEvent e) => Heard.Add("drag");
        public void DragEnd(PointerEvent e) => Heard.Add("end");
        public void PointerEnter(PointerEvent e) => Heard.Add("enter");
        public void PointerExit(PointerEvent e) => Heard.Add("exit");
    }

    /// <summary>
    /// The factor is the smaller of width / 1366 and height / 768, and the canvas is the window
    /// divided by it. For 1920x800 these are 1.4056 and 1.0417, so the canvas is 1920 / 1.0417 =
    /// 1843.2 wide and 768 high.
    /// </summary>
    [Theory]
    [InlineData(1366, 768, 1366, 768, 1)]
    [InlineData(2732, 1536, 1366, 768, 2)]
    [InlineData(1000, 1000, 1366, 1366, 0.732f)]
    [InlineData(1920, 800, 1843.2f, 768, 1.0417f)]
    public void ACanvasIsNeverSmallerThanItsReference(int width, int height, float wide, float high, float factor)
    {
        using var sheet = new Sheet();
        var resized = 0;
        sheet.Root.Get<Canvas>()!.Resized.Add(() => resized++);
        (sheet.Window.Width, sheet.Window.Height) = (width, height);
        sheet.Frames(2);
        var canvas = sheet.Root.Get<Canvas>()!;
        canvas.Camera!.Size = sheet.Root.Box!.Rect.Height / 200;
        Assert.Equal((wide, high, factor), (sheet.Root.Box.Rect.Width, sheet.Root.Box.Rect.Height, canvas.Factor), Near);
        // The sheet starts at 1366x768, so only that case brings no event. At 2732x1536 the canvas
        // size stays the same and the event still comes, as the factor has changed.
        Assert.Equal(width == 1366 ? 0 : 1, resized);

        // With the window's own size as reference the factor is 1 and canvas and window agree.
        canvas.Reference = new(width, height);
        sheet.Frames(2);
        Assert.Equal((width, height), (sheet.Root.Box.Rect.Width, sheet.Root.Box.Rect.Height));
    }

    /// <summary>
    /// The expected factors are rounded to a few decimals, so exact equality would fail.
    /// </summary>
    private static bool Near((float, float, float) a, (float, float, float) b) =>
        Math.Abs(a.Item1 - b.Item1) < 0.1f && Math.Abs(a.Item2 - b.Item2) < 0.1f && Math.Abs(a.Item3 - b.Item3) < 0.001f;

    [Fact]
    public void ABoxFollowsItsParentAndKeepsWhatWasNotSet()
    {
        using var sheet = new Sheet();
        var parent = sheet.Add<Image>("parent", 100, 50, 200, 100).Node.Box!;
        var child = sheet.Add<Image>("child", 0, 0, 0, 0, sheet.Root.Find("parent")).Node.Box!;
        (child.AnchorMin, child.AnchorMax) = (Vector2.Zero, Vector2.One);
        (child.OffsetMin, child.OffsetMax) = (new(10, 20), new(-30, -5));
        // The anchors span the parent, so the offsets are margins: 200 - 10 - 30 = 160 wide and
        // 100 - 20 - 5 = 75 high, laid around the middle pivot.
        Assert.Equal(new(-80, -37.5f, 160, 75), child.Rect);
        // Corners are in world units of 100 to one. The parent covers 0 to 200 across, so the
        // child runs from 10 to 170, which is 0.1 to 1.7.
        Assert.Equal((new Vector2(0.1f, 0.2f), new Vector2(1.7f, 0.95f)),
            (Round(child.Corners.LowerLeft), Round(child.Corners.UpperRight)));

        // The margins stay and the width follows: 300 - 10 - 30 = 260.
        parent.SizeDelta = new(300, 100);
        Assert.Equal(260, child.Rect.Width);
        child.Pivot = new(0, 1);
        // A new pivot keeps Position and size, so the box itself moves. The position is still the
        // middle of the offsets, (10 - 30) / 2 = -10 and (20 - 5) / 2 = 7.5.
        Assert.Equal((new Vector2(-10, 7.5f), new Rect(0, -75, 260, 75)), (child.Position, child.Rect));
    }

    private static Vector2 Round(Vector2 v) => new(MathF.Round(v.X, 3), MathF.Round(v.Y, 3));

    [Fact]
    public void GroupsLeaveOutWhatIsHiddenAndSizesAreReadyWhenRead()
    {
        using var sheet = new Sheet();
        var column = sheet.Add<Column>("column", 0, 0, 100, 10);
        (column.Gap, column.Margin) = (5, new(1, 2, 3, 4));
        column.Node.Add<FitSize>();
        var rows = Enumerable.Range(1, 4).Select(i => sheet.Add<Image>($"row{i}", 0, 0, 50, i * 10, column.Node).Node).ToList();
        // Margins of 2 and 4, rows of 10 + 20 + 30 + 40, and three gaps of 5. No frame has run, so
        // reading the box has to settle the layout first.
        Assert.Equal(2 + 4 + 100 + 15, column.Node.Box!.Rect.Height);
        rows[1].Active = false;
        rows[2].Destroy();
        // Rows of 10 and 40 remain with one gap. A hidden or destroyed row takes its gap with it.
        Assert.Equal(2 + 4 + 50 + 5, column.Node.Box.Rect.Height);
        // From middle to middle: half of the first row is 5, the gap 5, half of the last row 20.
        Assert.Equal(rows[0].LocalPosition.Y - 5 - 5 - 20, rows[3].LocalPosition.Y);

        var text = sheet.Add<Label>("text", 0, 0, 50, 0, column.Node);
        text.Node.Add<FitSize>();
        text.Text = "一二三四";
        // The text wraps into two lines of 23.68 and brings a second gap, hence 10.
        Assert.Equal(2 + 4 + 50 + 10 + 2 * 23.68f, column.Node.Box.Rect.Height, 3);
        column.Gap = 0;                                                    // a plain field counts from the next drawing on
        sheet.Frames();
        Assert.Equal(2 + 4 + 50 + 2 * 23.68f, column.Node.Box.Rect.Height, 3);
    }

    [Fact]
    public void AGridPutsCellsInLinesFromTheTopLeft()
    {
        using var sheet = new Sheet();
        var grid = sheet.Add<Grid>("grid", 0, 0, 330, 300);
        (grid.Cell, grid.Gap) = (new(100, 40), 10);
        var cells = Enumerable.Range(0, 5).Select(i => sheet.Add<Image>($"c{i}", 0, 0, 7, 7, grid.Node).Node).ToList();
        Layout.Settle(grid.Node);
        // Three cells and two gaps take 320 of the 330, so a fourth cell starts a new line. The
        // first middle is at -165 + 50 = -115 and 150 - 20 = 130; steps are 110 across and 50
        // down.
        Assert.Equal([new(-115, 130), new(-5, 130), new(105, 130), new(-115, 80), new(-5, 80)],
            cells.Select(c => new Vector2(c.LocalPosition.X, c.LocalPosition.Y)));
        grid.Columns = 2;
        sheet.Frames();
        // With two columns the third cell begins the second line and moves from 105 to the left
        // edge.
        Assert.Equal(-115, cells[2].LocalPosition.X);
    }

    /// <summary>
    /// NaN and infinity can come out of a layout calculation. They must neither reach the drawn
    /// quads nor catch the pointer.
    /// </summary>
    [Theory]
    [InlineData(float.NaN, 10)]
    [InlineData(float.PositiveInfinity, 10)]
    [InlineData(-5, 10)]
    [InlineData(0, 10)]
    public void ImpossibleSizesDrawNothingAndAreNeverHit(float width, float height)
    {
        using var sheet = new Sheet();
        sheet.Add<Image>("image", 0, 0, width, height);
        sheet.Frames();
        Assert.Empty(sheet.Window.Drawn);
        Assert.Empty(Pointer.Hits(Sheet.Middle));
    }

    [Fact]
    public void TheFrontMostNodeInsideItsClipsIsHit()
    {
        using var sheet = new Sheet();
        sheet.Add<Image>("back", 0, 0, 400, 400);
        var view = sheet.Add<ClipArea>("view", 0, 0, 100, 100).Node;
        var front = sheet.Add<Image>("front", 40, 0, 100, 100, view);
        front.Color = default;
        // The view covers -50 to 50 and the front image -10 to 90, so 20 lies in both. The front
        // image is transparent and is hit all the same, and the list starts with the front-most.
        Assert.Equal(["front", "back"], Pointer.Hits(Sheet.Middle + new Vector2(20, 0)).Select(n => n.Name));
        // The front image reaches to 60 but its clip ends at 50, so only the back is left.
        Assert.Equal(["back"], Pointer.Hits(Sheet.Middle + new Vector2(60, 0)).Select(n => n.Name));
        front.Node.LocalPosition = new(40, 0, -10000);
        Assert.Equal(["back"], Pointer.Hits(Sheet.Middle + new Vector2(20, 0)).Select(n => n.Name));
        front.Node.LocalPosition = new(40, 0, 0);
        front.Node.LocalScale = new(0, 1, 1);
        // Squeezed to no width, the node cannot be hit even at its own middle.
        Assert.Equal(["back"], Pointer.Hits(Sheet.Middle + new Vector2(40, 0)).Select(n => n.Name));
        // Drawing a node with a scale of zero must not throw.
        sheet.Frames();
    }

    [Fact]
    public void AClickGoesToTheNearestHandlerAndADragEndsIt()
    {
        using var sheet = new Sheet();
        var outer = sheet.Add<Image>("outer", 0, 0, 300, 300).Node.Add<Ear>();
        var inner = sheet.Add<Image>("inner", 0, 0, 100, 100, outer.Node).Node.Add<Button>();
        var clicks = 0;
        inner.Clicked.Add(() => clicks++);
        sheet.Window.Click(inner.Node);
        sheet.Frames(2);
        // The button takes the press and the click, so the node around it hears only that the
        // pointer entered.
        Assert.Equal((1, "enter"), (clicks, string.Join(' ', outer.Heard)));

        // The earlier "enter" would otherwise stand in front of the drag events.
        outer.Heard.Clear();
        sheet.Window.Press(Sheet.Middle);
        sheet.Window.Drag(Sheet.Middle + new Vector2(5, 0));
        sheet.Window.Drag(Sheet.Middle + new Vector2(30, 0));
        sheet.Window.Release();
        sheet.Frames(4);
        // The button does not handle drags, so the drag goes to its parent. The count stays at 1
        // because the press that became a drag is no click.
        Assert.Equal((1, "begin drag end"), (clicks, string.Join(' ', outer.Heard)));
    }

    /// <summary>What a second press in the same place does after so many seconds, once the first has brought something.</summary>
    [Theory]
    [InlineData("nothing", 0.1, 2)]
    [InlineData("another number", 0.1, 2)]
    [InlineData("something that is done once", 0.1, 1)]
    [InlineData("something that is done once", 0.35, 1)]
    [InlineData("something that is done once", 0.4, 2)]
    [InlineData("another row", 0.35, 1)]
    [InlineData("another row", 0.45, 2)]
    [InlineData("other words", 0.35, 1)]
    [InlineData("other words", 0.45, 2)]
    [InlineData("another button", 0.35, 1)]
    [InlineData("another button", 0.45, 2)]
    [InlineData("the ground", 0.1, 1)]
    public void ASecondPressBelongsToTheFirstUntilItsResultCanHaveBeenSeen(string brought, double seconds, int heard)
    {
        // The button sits in a row of a scroll list, since the row's subject and the button's
        // words are part of what a second press is compared with. "Buy 1" to "Buy 2" changes only
        // a number and lets the second press through at once, while "Sell 1" or the row "Bob"
        // holds it back at 0.35 and no longer at 0.45.
        using var sheet = new Sheet();
        var list = sheet.Add<Image>("list", 0, 0, 300, 300).Node.Add<ScrollView>();
        list.Content = sheet.Add<Image>("content", 0, 0, 300, 300, list.Node).Node;
        var row = sheet.Add<Label>("row", 0, 0, 300, 100, list.Content);
        var (button, clicks) = (sheet.Add<Image>("button", 0, 0, 100, 100, row.Node).Node.Add<Button>(), 0);
        var words = sheet.Add<Label>("words", 0, 0, 80, 30, button.Node);
        (row.Node.Subject, words.Text) = ("Ann", "Buy 1");
        button.Clicked.Add(() =>
        {
            clicks++;
            // The new button adds to the same count, so a second press that lands on it too early
            // would show as 2.
            if (brought == "another button")
                sheet.Add<Image>("over", 0, 0, 300, 300).Node.Add<Button>().Clicked.Add(() => clicks++);
            // Once the button is hidden, the second press falls on the list below and reaches no
            // click handler.
            button.Node.Active = brought != "the ground";
            words.Text = brought == "other words" ? "Sell 1"
                : brought == "another number" ? "Buy 2" : words.Text;
            row.Node.Subject = brought == "another row" ? "Bob" : "Ann";
            if (brought.Contains("once", StringComparison.Ordinal))
                Pointer.DoOnce();
        });
        Press(sheet);
        sheet.Frames();
        App.Step(seconds - 0.06);                                          // a press and two frames take that long
        Press(sheet);
        Assert.Equal(heard, clicks);
    }

    /// <summary>
    /// One whole tap, with a frame to handle it and another to let it end. The check in between
    /// makes a tap that misses the interface fail here instead of passing as an ignored click.
    /// </summary>
    private static void Press(Sheet sheet, float x = 0)
    {
        sheet.Window.Press(Sheet.Middle + new Vector2(x, 0));
        sheet.Window.Release();
        sheet.Frames();
        Assert.True(Pointer.OverInterface(0));
        sheet.Frames();
    }

    /// <summary>One letter is emptied after another by the same button, as fast as the answers come. A hand that drums in one place means
    /// it once, however long.</summary>
    [Theory]
    [InlineData(2, 0, 200, 0)]
    [InlineData(1, 0, 0, 0, 0, 0, 0)]
    public void WhoHasChosenSomethingElseSinceMeansTheSameButtonAnew(int heard, params int[] places)
    {
        using var sheet = new Sheet();
        var clicks = 0;
        var take = sheet.Add<Image>("take", 0, 0, 100, 100).Node.Add<Button>();
        sheet.Add<Image>("next", 200, 0, 100, 100).Node.Add<Button>();
        take.Clicked.Add(() =>
        {
            clicks++;
            Pointer.DoOnce();
        });
        // In the first case the press at 200 falls on the other button, so returning to 0 counts
        // as a new choice and gives 2. Six presses at 0 alone give 1.
        foreach (var x in places)
        {
            Press(sheet, x);
            sheet.Frames(8);
        }

        Assert.Equal(heard, clicks);
    }

    /// <summary>On one button they mean it once, on two each means its own.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(200, 2)]
    public void TwoFingersThatOverlapAreAsTwoClicks(float apart, int heard)
    {
        using var sheet = new Sheet();
        var clicks = 0;
        foreach (var x in new[] { 0, 200 })
            sheet.Add<Image>($"{x}", x, 0, 100, 100).Node.Add<Button>().Clicked.Add(() =>
            {
                clicks++;
                Pointer.DoOnce();
            });
        var (one, two) = (Sheet.Middle, Sheet.Middle + new Vector2(apart, 0));
        // The second finger comes down and lifts while the first still rests, so their presses
        // overlap. With a distance of 0 both are on the button at 0, with 200 each has its own.
        foreach (var touches in new Touch[][]
        {
            [new(0, TouchPhase.Began, one)], [new(0, TouchPhase.Still, one), new(1, TouchPhase.Began, two)],
            [new(0, TouchPhase.Still, one), new(1, TouchPhase.Ended, two)], [new(0, TouchPhase.Ended, one)],
        })
        {
            sheet.Window.Hand.Touch(touches);
            sheet.Frames();
        }

        Assert.Equal(heard, clicks);
    }

    /// <summary>
    /// The node is gone as soon as it is pressed, yet for that frame the pointer still counts as
    /// over the interface, so the tap does not also reach what lies behind. One frame later it no
    /// longer does.
    /// </summary>
    [Fact]
    public void WhatClosesItselfOnThePressStillCoversTheTap()
    {
        using var sheet = new Sheet();
        var over = new List<bool>();
        var mask = sheet.Add<Image>("mask", 0, 0, 300, 300).Node;
        mask.Add<Closer>();
        sheet.Window.Press(Sheet.Middle);
        sheet.Frames();
        over.Add(Pointer.OverInterface(0));
        sheet.Frames();
        over.Add(Pointer.OverInterface(0));
        Assert.Equal([true, false], over);
    }

    private sealed class Closer : Component, IPointerPress
    {
        public void PointerDown(PointerEvent e) => Node.Active = false;
        public void PointerUp(PointerEvent e) { }
    }

    [Fact]
    public void AnImageStretchesItsMiddleOnly()
    {
        using var sheet = new Sheet();
        var image = sheet.Add<Image>("image", 0, 0, 100, 60);
        (image.Sprite, image.Mode) = (new("frame", new(30, 30), new(0, 0, 30, 30), new(0, 1), new(10, 10, 10, 10)), ImageMode.Sliced);
        sheet.Frames();
        // Borders of 10 keep their width and the middle takes 100 - 10 - 10 = 80, in each of three
        // rows.
        Assert.Equal([10, 80, 10, 10, 80, 10, 10, 80, 10], sheet.Window.Drawn.Select(q => (int)MathF.Round(q.C.At.X - q.A.At.X)));

        (image.Mode, image.Fill) = (ImageMode.FillX, 0.25f);
        sheet.Frames();
        // A quarter of 100 is 25, measured over the outer edges because the fill may consist of
        // several quads.
        Assert.Equal(25, sheet.Window.Drawn.Max(q => q.C.At.X) - sheet.Window.Drawn.Min(q => q.A.At.X), 2);
        image.Fill = float.NaN;
        sheet.Frames();
        Assert.Empty(sheet.Window.Drawn);
    }

    /// <summary>Else the last line of its frame would fall between two pixels.</summary>
    [Theory]
    [InlineData(0, 57, 57)]
    [InlineData(0.3f, 56, 56)]
    [InlineData(0, 0.2f, 1)]
    public void AnImageCoversWholePixels(float at, float size, int shown)
    {
        using var sheet = new Sheet();
        sheet.Add<Image>("image", at, at, size, size);
        sheet.Frames();
        var quad = Assert.Single(sheet.Window.Drawn);
        Assert.Equal((quad.A.At.X, quad.A.At.Y), (MathF.Round(quad.A.At.X), MathF.Round(quad.A.At.Y)));
        Assert.Equal(new Vector2(shown), quad.C.At - quad.A.At);
    }

    [Theory]
    [InlineData(ImageMode.Sliced, 50, 100)]
    [InlineData(ImageMode.Simple, 50, 100)]
    [InlineData(ImageMode.Cover, 100, 100)]
    public void APictureKeepsItsProportions(ImageMode mode, int wide, int high)
    {
        using var sheet = new Sheet();
        var image = sheet.Add<Image>("image", 0, 0, 100, 100);
        (image.Sprite, image.Mode) = (new("figure", new(20, 40), new(0, 0, 20, 40), new(0, 1)), mode);
        sheet.Frames();
        var quad = Assert.Single(sheet.Window.Drawn);
        Assert.Equal((wide, high), (quad.C.At.X - quad.A.At.X, quad.C.At.Y - quad.A.At.Y));
        // The part of the 20x40 sprite that is shown, in its own pixels. Cover fills 100x100 with
        // a 20x20 piece; the other modes show the whole at 2.5 times its size, 50x100. Either way
        // both directions are scaled alike.
        var shown = (quad.C.Uv - quad.A.Uv) * new Vector2(20, 40);
        Assert.Equal(1, shown.X / wide / (shown.Y / high), 3);
    }
}

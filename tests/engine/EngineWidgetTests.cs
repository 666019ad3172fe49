/*
 * Drives the widgets as a user would, with pointer, keys, clipboard and input method all played by
 * the sheet's test window. Input is only handed in at first; the widgets answer it when Frames
 * runs, so checks come after that call. Setting a property from code mostly acts at once, and
 * several tests rely on this difference. Scroll and Field build the nodes that a scroll view and a
 * text field need, and each test disposes of its own sheet.
 */
namespace Tests;

public sealed class EngineWidgetTests
{
    [Fact]
    public void AGroupReportsOffBeforeOn()
    {
        using var sheet = new Sheet();
        var (said, group) = (new List<string>(), sheet.Add<ToggleGroup>("group", 0, 0, 10, 10));
        // The toggles are 80 wide and stand 100 apart, so a click hits just one.
        var toggles = Enumerable.Range(0, 3).Select(i => sheet.Add<Image>($"t{i}", i * 100 - 100, 0, 80, 80).Node.Add<Toggle>()).ToList();
        foreach (var toggle in toggles)
        {
            toggle.Group = group;
            toggle.Changed.Add(on => said.Add($"{toggle.Node.Name} {on}"));
        }
        toggles[0].IsOn = true;
        toggles[0].Node.Active = false;                                    // membership works on hidden pages
        sheet.Window.Click(toggles[2].Node);
        sheet.Frames(2);
        sheet.Window.Click(toggles[2].Node);                               // a click can't switch the lit one off
        sheet.Frames(2);
        // The old toggle says that it is off before the new one says that it is on, so a listener
        // never sees two lit.
        Assert.Equal(["t0 True", "t0 False", "t2 True"], said);

        said.Clear();
        // With always, even an unchanged value is reported, while setting IsOn to the same value
        // is silent. Code may switch the lit one off, which a click may not.
        toggles[2].Set(true, always: true);
        toggles[2].IsOn = true;
        toggles[2].IsOn = false;
        Assert.Equal(["t2 True", "t2 False"], said);
    }

    [Fact]
    public void ASliderKeepsItsBoundsAndFollowsThePointer()
    {
        using var sheet = new Sheet();
        var slider = sheet.Add<Image>("slider", 0, 0, 200, 20).Node.Add<Slider>();
        // The upper bound is 1 until Max is set, so 5 is cut to 1.
        slider.Value = 5;
        Assert.Equal(1, slider.Value);
        (slider.Max, slider.Whole) = (10, true);
        // The slider reaches from -100 to 100 about the middle. A press 64 from its left end is
        // 0.32 of the way, 3.2 out of 10, and Whole makes it 3.
        sheet.Window.Press(Sheet.Middle + new Vector2(-100 + 64, 0));
        sheet.Frames();
        Assert.Equal(3, slider.Value);
        sheet.Window.Drag(Sheet.Middle + new Vector2(500, 0));
        sheet.Frames();
        Assert.Equal(10, slider.Value);
    }

    /// <summary>
    /// Hangs the content by its top left corner, so that content.Position.Y is how far the list has
    /// been scrolled down: 0 at the top, content height less view height at the bottom.
    /// View.Position.Y runs the other way, from 1 at the top to 0 at the bottom.
    /// </summary>
    private static (ScrollView View, Box Content) Scroll(Sheet sheet, float height)
    {
        var view = sheet.Add<Image>("view", 0, 0, 100, 100).Node.Add<ScrollView>();
        var content = sheet.Add<Image>("content", 0, 0, 100, height, view.Node).Node;
        content.Box!.AnchorMin = new(0, 1);
        content.Box.AnchorMax = new(0, 1);
        content.Box.Pivot = new(0, 1);
        view.Content = content;
        sheet.Frames();
        return (view, content.Box);
    }

    [Fact]
    public void AScrollBarIsDraggedByItsThumb()
    {
        using var sheet = new Sheet();
        var (view, _) = Scroll(sheet, 400);
        view.Bar = sheet.Add<Image>("bar", 60, 0, 10, 100).Node.Add<ScrollBar>();
        sheet.Frames();
        // A view of 100 on 400 gives a thumb a quarter of the bar long, lying 25 to 50 above the
        // middle, so 30 hits it. It has 75 to travel, which makes a drag of 37.5 one half. The
        // press alone must not move the view.
        var thumb = Sheet.Middle + new Vector2(60, 30);
        sheet.Window.Press(thumb);
        sheet.Frames();
        Assert.Equal(1, view.Position.Y);
        sheet.Window.Drag(thumb + new Vector2(0, -37.5f));
        sheet.Frames();
        Assert.Equal(0.5f, view.Position.Y, 0.01f);
    }

    [Fact]
    public void AScrollViewTellsOfMovesBeforeTheNextDrawing()
    {
        using var sheet = new Sheet();
        var (view, content) = Scroll(sheet, 60);
        var heard = new List<Vector2>();
        view.Moved.Add(heard.Add);
        Assert.Equal(default, view.Position);                              // what fits counts as the bottom

        content.SizeDelta = new(100, 300);
        Assert.Equal(1, view.Position.Y);
        view.Position = Vector2.Zero;
        // The content moves at once, to 300 - 100 = 200, but listeners are told only in the next
        // frame.
        Assert.Equal((200f, 0), (content.Position.Y, heard.Count));
        sheet.Frames();
        Assert.Equal([default], heard);

        content.SizeDelta = new(100, 150);                                 // the view is never left half empty
        sheet.Frames();
        // With 150 of content only 50 can be scrolled, so the view is pulled back from 200 to 50
        // and tells of that as well.
        Assert.Equal((50f, 2), (content.Position.Y, heard.Count));
    }

    [Fact]
    public void ADragOnARowMovesTheListAndItGlidesOn()
    {
        using var sheet = new Sheet();
        var (view, content) = Scroll(sheet, 5000);
        var clicks = 0;
        // The button is as large as the content, so the press falls on a button. The drag must
        // still reach the list around it, and the release must not count as a click.
        sheet.Add<Image>("row", 0, 0, 100, 5000, content.Rect.Height > 0 ? view.Content : null).Node
            .Add<Button>().Clicked.Add(() => clicks++);
        sheet.Window.Press(Sheet.Middle);
        for (var i = 1; i <= 5; i++)
            sheet.Window.Drag(Sheet.Middle + new Vector2(0, i * 20));
        sheet.Window.Release();
        // The drags are handed in together and need several frames to be worked off. The range is
        // wide because the list may already be gliding after the 100 it was dragged.
        sheet.Frames(7);
        var left = content.Position.Y;
        Assert.InRange(left, 80, 200);
        sheet.Frames(30);
        Assert.True(content.Position.Y > left + 50, "no inertia");
        Assert.Equal(0, clicks);
    }

    /// <summary>
    /// Gives a focusable field with a label as its child. The label doesn't wrap, so long text runs
    /// out of the box sideways and has to be scrolled.
    /// </summary>
    private static TextField Field(Sheet sheet)
    {
        var field = sheet.Add<Image>("field", 0, 0, 200, 30).Node.Add<TextField>();
        field.Label = sheet.Add<Label>("label", 0, 0, 200, 30, field.Node);
        field.Label.Wrap = false;
        return field;
    }

    [Fact]
    public void AFieldReportsChangesAndTheEndOfEdits()
    {
        using var sheet = new Sheet();
        var (field, said) = (Field(sheet), new List<string>());
        field.Changed.Add(t => said.Add("changed " + t));
        field.EditEnded.Add(t => said.Add("ended " + t));
        var other = sheet.Add<Image>("other", 0, 100, 50, 50).Node.Add<Button>();
        other.Clicked.Add(() => said.Add("click"));

        field.Text = "一";
        // The same text again is no change and isn't reported.
        field.Text = "一";
        sheet.Window.Click(field.Node);
        sheet.Frames(2);
        sheet.Window.Type("你好");
        sheet.Frames();
        sheet.Window.Click(other.Node);
        sheet.Frames(2);
        // The edit ends before the click that ended it is heard, so a button's handler already
        // finds the finished text.
        Assert.Equal(["changed 一", "changed 一你好", "ended 一你好", "click"], said);

        field.Focused = true;
        said.Clear();
        sheet.Window.Tap(Key.Escape);
        sheet.Frames();
        // The field uses up Escape, so nothing behind it sees the key in the same frame.
        Assert.Equal((false, false), (field.Focused, Keys.Down(Key.Escape)));
        field.Focused = true;
        field.Focused = false;
        Assert.Equal(["ended 一你好"], said);
    }

    /// <summary>
    /// With MarksAll a click selects the whole text. Typing then replaces it and Escape brings the
    /// old text back; without it the sign is appended and Escape leaves it there.
    /// </summary>
    [Theory]
    [InlineData(false, "50%8")]
    [InlineData(true, "8")]
    public void ANumberIsTypedAnew(bool marksAll, string typed)
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        (field.Text, field.MarksAll) = ("50%", marksAll);
        sheet.Window.Click(field.Node);
        sheet.Frames(2);
        sheet.Window.Type("8");
        sheet.Frames();
        Assert.Equal(typed, field.Text);
        sheet.Window.Tap(Key.Escape);
        sheet.Frames();
        Assert.Equal(marksAll ? "50%" : typed, field.Text);
    }

    [Fact]
    public void FormsAreFilledInByKeysAlone()
    {
        using var sheet = new Sheet();
        var (first, last, said) = (Field(sheet), Field(sheet), new List<string>());
        last.Submitted.Add(said.Add);
        // Both fields were built in the same place, so one is moved away.
        last.Node.Box!.Position = new(0, 100);
        first.Focused = true;
        foreach (var text in new[] { "ann", "secret" })
        {
            sheet.Window.Type(text);
            sheet.Frames();
            sheet.Window.Tap(Key.Tab);
            sheet.Frames(2);
        }

        // Two tabs lead from the first field to the last and round to the first again; Shift and
        // Tab go round the other way.
        Assert.True(first.Focused);
        sheet.Window.Tap(Key.Shift, Key.Tab);
        sheet.Frames(2);
        // What stood there is chosen, so it is written anew at once.
        sheet.Window.Type("hidden");
        sheet.Window.Tap(Key.Enter);
        sheet.Frames();
        Assert.Equal(("ann", "hidden", false), (first.Text, Assert.Single(said), last.Focused));
    }

    /// <summary>
    /// One step is what the reader sees as one sign. A surrogate pair goes as a whole, and markup
    /// goes together with the last sign inside it but stays while it still holds another. An empty
    /// text stays empty.
    /// </summary>
    [Theory]
    [InlineData("ab", "a")]
    [InlineData("a\ud83d\ude00", "a")]
    [InlineData("a<link=\"x\"><color=red>【名】</color></link>", "a")]        // or half a link is sent
    [InlineData("a<color=#FF000000>,</color>", "a")]
    [InlineData("<color=red>ab</color>", "<color=red>a</color>")]
    [InlineData("", "")]
    public void BackspaceTakesAWholeStep(string before, string after)
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        field.Text = before;
        field.Focused = true;
        sheet.Window.Tap(Key.Back);
        sheet.Frames();
        Assert.Equal(after, field.Text);
    }

    [Fact]
    public void AMarkInPlainTextIsSeenAndTakenBackSignBySign()
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        field.Kind = FieldKind.Plain;
        field.Focused = true;
        sheet.Window.Type("名<size=90>");
        sheet.Frames();
        // In plain text a mark is no markup: one sign and the nine of <size=90> make 10, and
        // Backspace takes just the bracket.
        Assert.Equal(10, field.Label!.SignCount);
        sheet.Window.Tap(Key.Back);
        sheet.Frames();
        Assert.Equal("名<size=90", field.Text);
    }

    /// <summary>
    /// Whole keeps digits and a leading minus and turns wide digits into plain ones. A limit of 0
    /// means none. A pair that would pass the limit is left out whole, not halved. A line break
    /// becomes one space, or one \n where Lines is set, and other control characters are dropped.
    /// </summary>
    [Theory]
    [InlineData(FieldKind.Whole, 0, false, "-1a2-3\n", "-123")]
    [InlineData(FieldKind.Whole, 3, false, "０9１2", "091")]
    [InlineData(FieldKind.Any, 3, false, "abcdef", "abc")]
    [InlineData(FieldKind.Any, 2, false, "a\ud83d\ude00", "a")]
    [InlineData(FieldKind.Any, 0, false, "a\r\nb\u0001", "a b")]
    [InlineData(FieldKind.Any, 0, true, "a\r\nb", "a\nb")]
    public void PastedTextFitsTheField(FieldKind kind, int limit, bool lines, string pasted, string text)
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        field.Kind = kind;
        field.Limit = limit;
        field.Lines = lines;
        field.Focused = true;
        sheet.Window.Clipboard = pasted;
        sheet.Window.Tap(Key.Control, Key.V);
        sheet.Frames();
        Assert.Equal(text, field.Text);
    }

    [Fact]
    public void WhatAnInputMethodIsMakingIsShownInTheFieldAndNotYetItsText()
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        (field.Text, field.Focused) = ("你嗎", true);
        // Focusing puts the caret at the end, so one step left puts it between the two signs,
        // where the unfinished text must appear.
        sheet.Window.Tap(Key.Left);
        sheet.Window.Hand.Composed = "hao";
        sheet.Frames(2);
        Assert.Equal(("你嗎", "你hao嗎"), (field.Text, field.Label!.Text));

        sheet.Window.Hand.Composed = "";
        sheet.Window.Type("好");
        sheet.Frames();
        Assert.Equal(("你好嗎", "你好嗎"), (field.Text, field.Label.Text));
    }

    [Theory]
    [InlineData("", "", false)]
    [InlineData("好", "", true)]
    [InlineData("", "好", true)]
    public void WhoHasTypedMayPressTheButtonByKeyThatHasOnlyJustCome(string typed, string written, bool isPressed)
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        sheet.Frames(60);
        var button = sheet.Add<Image>("button", 0, 100, 60, 30).Node.Add<Button>();
        // The button counts as having only just come, and such a button normally refuses the
        // click. Text typed or written by an input method in the meantime lifts that.
        button.Node.Opened = Clock.Now;
        field.Focused = true;
        sheet.Window.Type(typed);
        sheet.Window.Hand.Written = written;
        sheet.Frames(2);
        Assert.Equal(isPressed, Pointer.Click(button.Node));
    }

    [Fact]
    public void WhatIsBeingMadeStaysInTheFieldThatAPressLeaves()
    {
        using var sheet = new Sheet();
        var (field, next) = (Field(sheet), Field(sheet));
        next.Node.Box!.Position = new(0, 100);
        field.Focused = true;
        sheet.Window.Hand.Composed = "你好";
        sheet.Frames();
        sheet.Window.Click(next.Node);
        sheet.Frames(3);
        // The unfinished text is kept by the field being left and must not move along with the
        // focus.
        Assert.Equal(("你好", "", true), (field.Text, next.Label!.Text, next.Focused));
    }

    [Fact]
    public void TheWheelShowsLinesThatAFieldHasNoRoomFor()
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        field.Lines = true;
        field.Text = string.Join('\n', Enumerable.Range(1, 40));
        field.Focused = true;
        sheet.Frames(2);
        // The caret stands after the last of the 40 lines, so the label begins scrolled to its
        // end. The wheel takes it away from the caret, and typing brings the caret back into view.
        var last = field.Label!.Node.Box!.Position.Y;
        sheet.Window.Hand.Roll(Sheet.Middle, 100);
        sheet.Frames(2);
        var first = field.Label.Node.Box.Position.Y;
        Assert.True(first < last);
        sheet.Window.Type("x");
        sheet.Frames(2);
        Assert.Equal(last, field.Label.Node.Box.Position.Y, 1f);
    }

    [Fact]
    public void ADoubleClickSelectsTheLine()
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        field.Text = "一二三";
        // Both clicks are handed in before any frame runs, so their order and number must survive
        // until they are worked off.
        for (var i = 0; i < 2; i++)
        {
            sheet.Window.Press(Sheet.Middle);
            sheet.Window.Release();
        }

        sheet.Frames(5);
        sheet.Window.Type("四");
        sheet.Frames();
        Assert.Equal("四", field.Text);
        // Write puts text in at the caret, which stands behind what was just typed.
        field.Write("五");
        Assert.Equal("四五", field.Text);
    }

    [Fact]
    public void SelectedTextIsCopiedAndReplaced()
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        (field.Text, field.Focused) = ("一二三四", true);
        sheet.Window.Tap(Key.Shift, Key.Left);
        sheet.Window.Tap(Key.Shift, Key.Left);
        sheet.Window.Tap(Key.Control, Key.C);
        sheet.Frames(4);
        sheet.Window.Type("五");
        sheet.Frames();
        Assert.Equal(("一二五", "三四"), (field.Text, sheet.Window.Clipboard));

        sheet.Window.Tap(Key.Shift, Key.Left);
        sheet.Frames();
        sheet.Window.Type("五");                                           // the same sign anew
        sheet.Frames();
        sheet.Window.Type("六");
        sheet.Frames();
        // Typing a sign over an identical one leaves the text equal but must still end the
        // selection. Otherwise the next sign would replace it and give 一二六.
        Assert.Equal("一二五六", field.Text);
    }

    [Fact]
    public void CaretAndSelectionAreDrawnAndStayInView()
    {
        using var sheet = new Sheet();
        var field = Field(sheet);
        field.Text = "一二三四五六七八九十一二三四五";                       // 300 wide in a box of 200
        field.Focused = true;
        sheet.Frames();
        var caret = sheet.Window.Drawn[^1];
        // The caret is drawn last and the selection just before it, hence the indices from the
        // end. The caret has to lie within ten of the right edge here, and of the left edge after
        // Home.
        Assert.InRange(caret.A.At.X, Sheet.Middle.X + 90, Sheet.Middle.X + 100);
        sheet.Window.Tap(Key.Shift, Key.Left);
        sheet.Frames();
        Assert.Equal(20, sheet.Window.Drawn[^2].C.At.X - sheet.Window.Drawn[^2].A.At.X, 2);
        sheet.Window.Tap(Key.Home);
        sheet.Frames();
        Assert.InRange(sheet.Window.Drawn[^1].A.At.X, Sheet.Middle.X - 100, Sheet.Middle.X - 90);
    }

    [Fact]
    public void ADropDownReportsEveryPick()
    {
        using var sheet = new Sheet();
        var menu = sheet.Add<Image>("menu", 0, 0, 120, 30).Node.Add<DropDown>();
        var picks = new List<int>();
        menu.Picked.Add(picks.Add);
        // Refill chooses an entry without reporting it. Picking that same entry afterwards is
        // reported each time, and the pick overwrites the caption set by hand.
        menu.Refill(["甲", "乙", "丙"], 1);
        menu.Caption = "請選擇";
        for (var i = 0; i < 2; i++)
        {
            sheet.Window.Click(menu.Node);
            sheet.Frames(2);
            sheet.Window.Click(sheet.Root.Find("Options/Viewport/Content/乙")!);
            sheet.Frames(2);
        }
        Assert.Equal([1, 1], picks);
        Assert.Equal("乙", menu.Caption);
        // The open list is a node under the root and is gone once something has been picked.
        Assert.Null(sheet.Root.Find("Options"));
    }
}

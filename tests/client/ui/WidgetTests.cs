/*
 * Tests the widgets and common windows of the client by playing the user: pointer, keys and typed
 * text go in through stage.Window, time passes through Frames and Seconds, and the results are
 * read from the controls. Single widgets stand on Board, a small screen built from layout text
 * that Boards extends line by line; the tests of tips, questions, number pads and lists open the
 * client's own windows on a plain Stage. Input and layout take effect as frames pass, so the order
 * of press, frames, release and check matters. Coordinates are measured from the middle of the
 * screen at 683,384, with Y growing upwards.
 */
namespace Tests;

public class WidgetTests
{
    /// <summary>
    /// The fields carry the names that the layout gives its widgets. Only btn is on every board;
    /// the optional ones are there when a test adds their lines.
    /// </summary>
    public class BoardCtrl : UICtrlBase
    {
        public ButtonBase btn;
        [Optional] public ValueAddSub stepper;
        [Optional] public Tab tab;
        [Optional] public CommonDropDown drop;
        [Optional] public TextField line;
    }
    public class Board() : Screen<BoardCtrl>("Board")
    {
        public int Clicks;
        /// <summary>
        /// Counts from the moment the screen opens, so handlers that a test adds later run in
        /// addition to the count.
        /// </summary>
        protected override void Open() => Now.On(m_Ctrl.btn.Clicked, () => Clicks++);
        public BoardCtrl Widgets => m_Ctrl;
    }

    /// <summary>
    /// The adding button is 44 wide at the right edge of a box 250 wide, so its middle is 125 - 22
    /// = 103 right of the centre. A test below presses it by that number.
    /// </summary>
    private const string Stepper =
        "\n  ValueAddSub stepper 250x48 0,100 max=10\n    button btnSub 44x44 0,0 l\n    text txtNum 100x40\n    button btnAdd 44x44 0,0 r";

    static WidgetTests() => Layouts.Scope(typeof(BoardCtrl));

    /// <summary>By then a window has been seen, and takes the enter key.</summary>
    private const double Reading = 0.7;

    /// <summary>
    /// The extra text is put straight behind the button's line, so it must begin with a line break
    /// and the indentation of a child.
    /// </summary>
    private static Stage Boards(string more = "") => new(("Board", "BoardCtrl\n  button btn 100x50" + more));

    /// <summary>
    /// A held button clicks once unless m_PressClick is set, and even then 0.4 seconds are too
    /// short to start repeating. After 1.5 seconds about 51 clicks have come; the check allows two
    /// more or less.
    /// </summary>
    [Theory]
    [InlineData(false, 0.2, 1)]
    [InlineData(false, 2.0, 1)]
    [InlineData(true, 0.4, 1)]
    [InlineData(true, 1.5, 51)]
    public void AHeldButtonClicksOnceOrAgainAndAgain(bool repeats, double seconds, int clicks)
    {
        using var stage = Boards();
        var board = stage.Open<Board>();
        board.Widgets.btn.m_PressClick = repeats;
        stage.Window.Press(new(683, 384));
        stage.Seconds(seconds);
        // The button stays shrunk for as long as it is held, also while it repeats, and is back at
        // full size within two frames of the release.
        Assert.Equal(0.95f, board.Widgets.btn.Node.LocalScale.X);
        stage.Window.Release();
        stage.Frames(2);
        Assert.Equal(1, board.Widgets.btn.Node.LocalScale.X);
        Assert.InRange(board.Clicks, clicks - 2, clicks + 2);
    }

    /// <summary>It is a little smaller while it is held.</summary>
    [Fact]
    public void AButtonHearsClicksOnItsRim()
    {
        using var stage = Boards();
        var board = stage.Open<Board>();
        // The button reaches 50 to each side and 25 up. Shrunk to 0.95 it reaches only 47.5 and
        // 23.75, so points at 49 and 24.5 lie outside it once it is held. The release there must
        // still count as a click.
        foreach (var at in new Vector2[] { new(634, 384), new(732, 384), new(683, 408.5f) })
        {
            stage.Window.Press(at);
            stage.Frames(2);
            stage.Window.Release();
            stage.Seconds(0.5);
        }

        Assert.Equal(3, board.Clicks);
    }

    [Fact]
    public void AClickMeansNothingThatTheWindowDoesNotShowYet()
    {
        using var stage = Boards();
        stage.Seconds(1);
        App.KeepPicture();
        // Opened directly and clicked before any frame has passed, so the player can't have seen
        // the window yet. The same click counts a second later.
        stage.Windows.OpenUI<Board>();
        var board = stage.Windows.GetUI<Board>()!;
        Click();
        Assert.Equal(0, board.Clicks);
        stage.Seconds(1);
        Click();
        Assert.Equal(1, board.Clicks);

        void Click()
        {
            // Press and release come within one frame; the frames after them let the click be
            // handled.
            stage.Window.Press(new(683, 384));
            stage.Window.Release();
            stage.Frames(3);
        }
    }

    /// <summary>A line of the chat that moves on under the pointer keeps its own colours.</summary>
    [Fact]
    public void ALinkGivesItsColourBackToItsOwnTextOnly()
    {
        using var stage = Boards("\n  text ~line 300x30 0,100\n    + RichTextEvent");
        var line = stage.Open<Board>().Widgets.Node.Find("line")!;
        var (label, link) = (line.Get<Label>()!, line.Get<RichTextEvent>()!);
        label.Text = "<link=\"a\"><color=#00FF00>甲乙丙丁</color></link>";
        stage.Frames(1);
        // Looks for a point on the link instead of computing one, because the place of the letters
        // depends on the font. Y is 384 + 100, the height of the line.
        var over = Enumerable.Range(500, 400).Select(x => new Vector2(x, 484)).First(at => label.LinkAt(at) == 0);
        // The link's own colour is read before the pointer comes, as the hover paints over it.
        Color green = label[0].Corners[0], red = new Color(1, 0, 0).Beside(label.Color);
        link.PointerEnter(new() { Position = over });
        Assert.Equal(red, label[0].Corners[0]);
        link.PointerExit(new() { Position = over });
        Assert.Equal(green, label[0].Corners[0]);

        link.PointerEnter(new() { Position = over });
        // The text changes between enter and exit. The colour remembered for the old letters must
        // not be painted on the new ones, which have neither a link nor a colour of their own.
        label.Text = "戊己庚辛";
        link.PointerExit(new() { Position = over });
        Assert.DoesNotContain(label[0].Corners[0], new[] { green, red });
    }

    [Fact]
    public void ThePointerLightsWhicheverLinkOfALineItIsOver()
    {
        using var stage = Boards("\n  text ~line 300x30 0,100\n    + RichTextEvent");
        var label = stage.Open<Board>().Widgets.Node.Find("line")!.Get<Label>()!;
        (label.HitTarget, label.Text) = (true, "<link=\"a\">甲乙</link>丙丁<link=\"b\">戊己</link>");
        stage.Frames(1);
        var red = new Color(1, 0, 0).Beside(label.Color);
        // Goes from one link straight to the other, then to a spot without a link (-1), then back.
        // At each stop only the link under the pointer may be red, so leaving has to restore the
        // old one even within the same label.
        foreach (var link in new[] { 0, 1, -1, 0 })
        {
            stage.Window.Hand.Roll(Enumerable.Range(533, 300).Select(x => new Vector2(x, 484)).Last(at => label.LinkAt(at) == link), 0);
            stage.Frames(2);
            Assert.Equal((link == 0, link == 1), (label[0].Corners[0] == red, label[4].Corners[0] == red));
        }
    }

    [Fact]
    public void WhatCanBeDraggedStaysInSight()
    {
        using var stage = Boards("\n  image ~part 200x100 0,100\n    + Movable");
        var part = stage.Open<Board>().Widgets.Node.Find("part")!;
        stage.Window.Press(new(683, 484));
        stage.Frames(1);
        stage.Window.Drag(new(783, 534));
        stage.Frames(1);
        // The drag went 100 right and 50 up from the place of the press, and the part follows from
        // 0,100 by just that.
        Assert.Equal(new Vector2(100, 150), part.Box!.Position);
        // This is far beyond the screen's right edge, so the part must stop with its own right
        // edge on that of the canvas.
        stage.Window.Drag(new(2000, 534));
        stage.Frames(1);
        Assert.Equal(part.Up<Canvas>()!.Node.Box!.Corners.UpperRight.X, part.Box.Corners.UpperRight.X, 0.01);
    }

    [Fact]
    public void AStickPointsNowhereWhileTheFingerOnlyRestsOnIt()
    {
        using var stage = Boards("\n  image ~stick 100x100 0,100\n    + Joystick");
        var stick = stage.Open<Board>().Widgets.Node.Find("stick")!.Get<Joystick>()!;
        var told = new List<string>();
        stick.Started.Add(() => told.Add("starts"));
        stick.Moved.Add(way => told.Add($"{way.X:F1} {way.Y:F1}"));

        // The finger lands 4 left of the middle, too little to count as a direction, and resting
        // there for some frames must tell nothing.
        stage.Window.Press(new(679, 484));
        stage.Frames(5);
        Assert.Empty(told);
        stage.Window.Drag(new(683, 524));
        stage.Frames(1);
        stage.Window.Drag(new(686, 481));
        stage.Frames(1);
        // The direction is measured from the middle of the stick, not from where the finger
        // landed: 40 up of a radius of 50 gives 0.8, and X is 0.0 although the press was 4 aside.
        // The last drag ends 3 from the middle on both axes and adds no entry.
        Assert.Equal(["starts", "0.0 0.8"], told);
    }

    [Fact]
    public void AnOpenListClosesWhenThePlayerPressesElsewhere()
    {
        // The drop-down's layout is read from the content folder of the sources, so changes to
        // that layout are tested here too.
        using var stage = new Stage(
            ("Board", "BoardCtrl\n  button btn 100x50\n  use CommonDropDown drop 180x38 0,-100\n  input line 200x40 0,100"),
            ("CommonDropDown", File.ReadAllText(Path.Combine(Stage.Source, "content", "layouts", "CommonDropDown.ui"))));
        var board = stage.Open<Board>();
        var drop = board.Widgets.drop;
        drop.Use<CommonDropDownScreen>(new CommonDropDownScreenParam(["a", "b"], 0, false, "letters"));
        stage.Click(drop.btn);
        Assert.True(drop.scrollRect.Node.Active);
        // The last child is the entry "b". Choosing it both shows its text and closes the list.
        stage.Click(drop.content.Children[^1].Get<CommonDropDownItemCtrl>()!.btn);
        Assert.Equal(("b", false), (drop.txtContent.Text, drop.scrollRect.Node.Active));
        stage.Click(drop.btn);
        stage.Click(board.Widgets.btn);
        // The press elsewhere isn't used up by closing the list: the button still gets its click,
        // and the text field below still gets the focus.
        Assert.Equal((1, false), (board.Clicks, drop.scrollRect.Node.Active));
        stage.Click(drop.btn);
        stage.Click(board.Widgets.line);
        Assert.Equal((true, false), (board.Widgets.line.Focused, drop.scrollRect.Node.Active));
    }

    [Fact]
    public void ALockEndsTheRepeatedClicks()
    {
        using var stage = Boards();
        var board = stage.Open<Board>();
        var button = board.Widgets.btn;
        button.m_PressClick = true;
        // The lock is set by the first click itself, while the button is still held. Without it, a
        // second of holding would bring many more clicks.
        button.Clicked.Add(() => button.SetInterval(3));
        stage.Window.Press(new(683, 384));
        stage.Seconds(1);
        Assert.Equal(1, board.Clicks);
        stage.Window.Release();
        stage.Click(button);
        Assert.Equal(1, board.Clicks);
        // One second of holding and these two exceed the lock of 3, so the next click counts
        // again.
        stage.Seconds(2);
        stage.Click(button);
        Assert.Equal(2, board.Clicks);
    }

    [Fact]
    public void AStepperStaysWithinItsBoundsAndCountsWhileHeld()
    {
        using var stage = Boards(Stepper);
        var stepper = stage.Open<Board>().Widgets.stepper;
        var heard = new List<int>();
        stepper.onValueChange.Add(heard.Add);
        stage.Click(stepper.btnSub);
        stage.Click(stepper.btnAdd);
        // Subtracting ends at 0 and adding then gives 1, and both are reported to the listener.
        Assert.Equal([0, 1], heard);

        stage.Window.Press(new(683 + 103, 384 + 100));
        // Long enough to run from 1 to the maximum of 10 and go on holding there; the number must
        // stop, and the text must agree with it.
        stage.Seconds(3);
        stage.Window.Release();
        stage.Frames(2);
        Assert.Equal((10, "10"), (stepper.Num, stepper.txtNum.Text));
    }

    [Fact]
    public void AStepperIsGreyWhereAStackEnds()
    {
        using var stage = new Stage();
        var box = stage.Open<UIItemBreakUpMsgBoxScreen>(new UIItemBreakUpMsgBoxScreenParam(0, 7, 30));
        var stepper = ((UIItemBreakUpMsgBoxCtrl)box.ctrl).addSub;
        // The number goes from 1 to 30, the size of the stack. At either end only the button that
        // can't go further is grey, at 2 neither is.
        foreach (var (number, isLeast, isMost) in new[] { (1, true, false), (2, false, false), (30, false, true) })
        {
            stepper.Num = number;
            stage.Frames(2);
            Assert.Equal((isLeast, isMost), (IsGrey(stepper.btnSub), IsGrey(stepper.btnAdd)));
        }

        // A button without the UIGrey component counts as not grey.
        static bool IsGrey(ButtonBase button) => button.Node.Get<UIGrey>() is { isHui: true };
    }

    [Fact]
    public void OnlyTheStepperThatAskedHearsTheKeypad()
    {
        using var stage = new Stage();
        var box = stage.Open<UIItemBreakUpMsgBoxScreen>(new UIItemBreakUpMsgBoxScreenParam(0, 7, 30));
        var other = 0L;
        // Listens to the general event for typed numbers. It must stay at 0, because the keypad's
        // answers belong to the stepper that opened it.
        EventManager.OnInputNumber.AddEventListener(n => other = n);
        var stepper = ((UIItemBreakUpMsgBoxCtrl)box.ctrl).addSub;
        stage.Click(stepper.input!);
        var keypad = (UIInputNumberPopupCtrl)stage.Until(typeof(UIInputNumberPopupScreen)).ctrl;
        Assert.Equal("1", keypad.txtNum.Text);
        // The stepper takes the typed number held within 1 to 30, while the keypad keeps the
        // digits as typed: "0" gives 1, "025" gives 25, "0255" gives 30. Taking a digit away goes
        // back to "025" and 25, which works only because the text itself was never cut to the
        // limit.
        foreach (var (key, taken, typed) in new[]
        {
            (keypad.btnList[0], 1, "0"), (keypad.btnList[2], 2, "02"), (keypad.btnList[5], 25, "025"), (keypad.btnList[5], 30, "0255"),
            (keypad.btnEsc, 25, "025"), (keypad.btnEsc, 2, "02"), (keypad.btnList[4], 24, "024"),
        })
        {
            stage.Click(key);
            Assert.Equal((taken, typed), (stepper.Num, keypad.txtNum.Text));
        }

        Assert.Equal(0, other);
    }

    /// <summary>
    /// Ten cells in two columns serve any amount. With 6 entries four cells stay hidden. Lines are
    /// 50 + 10 apart, so a move of 130 passes two of them, and 40 entries then start at 4. With 11
    /// there is one more line to come, so a single pair of cells moves on and only entry 10 is left
    /// for it.
    /// </summary>
    [Theory]
    [InlineData(6, "0 1 2 3 4 5", "0 1 2 3 4 5")]
    [InlineData(40, "0 1 2 3 4 5 6 7 8 9", "4 5 6 7 8 9 10 11 12 13")]
    [InlineData(11, "0 1 2 3 4 5 6 7 8 9", "2 3 4 5 6 7 8 9 10")]
    public void AGridGoesRoundWithFewCells(int amount, string first, string scrolled)
    {
        var cells = string.Concat(Enumerable.Range(0, 10).Select(i => $"\n      text ~cell{i} 100x50"));
        using var stage =
            Boards($"\n  scroll ~view 210x210 0,-150\n    + Grid Columns=2 Cell=100,50 Gaps=10,10\n    + FitSize{cells.Replace("      text", "    text")}");
        var grid = stage.Open<Board>().ctrl.Node.Down<ScrollView>()!.Content!.Add<InfinityGrid>();
        grid.minAmount = 10;
        grid.updateChildrenCallback = (index, cell) => cell.Get<Label>()!.Text = index.ToString();
        grid.SetAmount(amount);
        stage.Frames(3);
        Assert.Equal(first, Shown());

        // Moves 26 * 5 = 130 in small steps with a frame after each, as a drag would, so that the
        // grid can pass its cells on line by line.
        for (var i = 0; i < 26; i++)
        {
            grid.Node.Box!.Position += new Vector2(0, 5);
            stage.Frames(1);
        }

        Assert.Equal(scrolled, Shown());
        string Shown() => string.Join(' ', grid.Node.Children.Where(c => c.Active).Select(c => c.Get<Label>()!.Text));
    }

    [Fact]
    public void TipsStandNewestFirstAndGoOneByOne()
    {
        using var stage = new Stage();
        for (var i = 0; i < 3; i++)
            UITool.ShowRollTipMsgBox($"tip {i}", false);
        var box = stage.Until(typeof(UIRollTipMsgBoxScreen));
        Assert.Equal("tip 2,tip 1,tip 0", Shown());

        stage.Seconds(1);
        for (var i = 3; i < 12; i++)
            UITool.ShowRollTipMsgBox($"tip {i}", false);
        // Twelve tips have been shown but ten stand at most, so the two oldest, 0 and 1, have made
        // way.
        Assert.Equal("tip 11,tip 10,tip 9,tip 8,tip 7,tip 6,tip 5,tip 4,tip 3,tip 2", Shown());
        // Tip 2 is now 2.1 seconds old and gone, while tips 3 and up are 1.1 seconds old and still
        // stand. One second later they have gone as well.
        stage.Seconds(1.1);
        Assert.EndsWith("tip 4,tip 3", Shown());
        stage.Seconds(1);
        Assert.Equal("", Shown());

        string Shown() => string.Join(',', box.ctrl.Node.AllDown<Label>(hidden: false).Select(l => l.Text));
    }

    /// <summary>Titles, tabs and buttons can still be read.</summary>
    [Theory]
    [InlineData(typeof(UIBagPanelScreen))]
    [InlineData(typeof(UIPetPanelScreen))]
    [InlineData(typeof(UISettingScreen))]
    [InlineData(typeof(UIConfirmMsgBoxScreen))]
    public void ATipCoversNoWords(Type window)
    {
        using var stage = new Stage();
        WindowSheet.Open(window);
        // Collected before the tip appears, so that its own label isn't among them. Texts inside a
        // scroll view and those not centred are left out.
        var words = stage.Until(window).ctrl.Node.AllDown<Label>(hidden: false)
            .Where(label => label.Text.Length > 0 && label.Across == Align.Middle && label.Node.Up<ScrollView>() == null).ToList();
        UITool.ShowRollTipMsgBox("tip", false);
        var (low, high) = ((UIRollTipMsgBoxCtrl)stage.Until(typeof(UIRollTipMsgBoxScreen)).ctrl).imgs[0].Node.Box!.Corners;
        // Assert.All passes on an empty list, so without this a window with no matching words
        // would prove nothing.
        Assert.NotEmpty(words);
        Assert.All(words, label =>
        {
            var (from, to) = label.Node.Box!.Corners;
            // Only the middle of a word has to stay free; the plate may touch the rest of its box.
            Assert.False(new Rect(low.X, low.Y, high.X - low.X, high.Y - low.Y).Contains((from + to) / 2), label.Text);
        });
    }

    /// <summary>Also where the first of them stands at the lower edge, below a window.</summary>
    [Theory]
    [InlineData(typeof(UICreateFamilyScreen))]
    [InlineData(typeof(UIBagPanelScreen))]
    [InlineData(typeof(UIConfirmMsgBoxScreen))]
    public void TipsThatFollowEachOtherStayInView(Type window)
    {
        using var stage = new Stage();
        WindowSheet.Open(window);
        stage.Until(window);
        // Checked after every tip and not just at the end, since a new one can move those that
        // already stand.
        for (var i = 0; i < 6; i++)
        {
            UITool.ShowRollTipMsgBox($"tip {i}", false);
            var box = (UIRollTipMsgBoxCtrl)stage.Until(typeof(UIRollTipMsgBoxScreen)).ctrl;
            stage.Frames(2);
            var (low, high) = box.Node.Box!.Corners;
            Assert.All(box.imgs.Where(plate => plate.Node.ActiveInTree), plate =>
            {
                var (from, to) = plate.Node.Box!.Corners;
                // The lower edge must be inside the box and the upper edge, checked next, too. The
                // 0.01 allows for float rounding only.
                Assert.InRange(from.Y, low.Y - 0.01f, to.Y);
                Assert.InRange(to.Y, from.Y, high.Y + 0.01f);
            });
        }
    }

    /// <summary>What a window darkens isn't read: a tip doesn't go aside for it.</summary>
    [Fact]
    public void ATipGivesWayOnlyToWhatIsRead()
    {
        using var stage = new Stage();
        // The place is first taken with the question alone. With a full window behind the same
        // question it must be exactly the same.
        var alone = PlaceOfTip();
        WindowSheet.Open(typeof(UIPetPanelScreen));
        stage.Until(typeof(UIPetPanelScreen));
        Assert.Equal(alone, PlaceOfTip());

        Vector3 PlaceOfTip()
        {
            stage.Open<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam("question", null, isCanClose: true));
            UITool.ShowRollTipMsgBox("tip", false);
            return ((UIRollTipMsgBoxCtrl)stage.Until(typeof(UIRollTipMsgBoxScreen)).ctrl).imgs[0].Node.Position;
        }
    }

    [Fact]
    public void ALongTipStandsUntilItCanBeRead()
    {
        using var stage = new Stage();
        UITool.ShowRollTipMsgBox(new string('長', 35), false);
        UITool.ShowRollTipMsgBox("短", false);
        var box = stage.Until(typeof(UIRollTipMsgBoxScreen));
        // By now the short tip has gone and the one of 35 characters stands alone. It has gone too
        // after 5.5 seconds, so the time grows with the length but still ends.
        stage.Seconds(3);
        Assert.Equal(35, Assert.Single(box.ctrl.Node.AllDown<Label>(hidden: false)).Text.Length);
        stage.Seconds(2.5);
        Assert.Empty(box.ctrl.Node.AllDown<Label>(hidden: false));
    }

    [Fact]
    public void ATipThatADoubleClickRepeatsStandsOnce()
    {
        using var stage = new Stage();
        Say();
        Say();
        var box = stage.Until(typeof(UIRollTipMsgBoxScreen));
        Say();
        // Three calls in quick succession leave one tip. A second later the same text counts as
        // news and gets a tip of its own, while the first still stands.
        Assert.Equal(1, Shown());
        stage.Seconds(1);
        Say();
        Assert.Equal(2, Shown());

        void Say() => UITool.ShowRollTipMsgBox("no", false);
        int Shown() => box.ctrl.Node.AllDown<Label>(hidden: false).Count;
    }

    [Fact]
    public void AHeldButtonDoesNotFillTheChatWithItsTip()
    {
        using var stage = new Stage();
        UITool.ShowRollTipMsgBox("welcome", false);
        stage.Until(typeof(UIRollTipMsgBoxScreen));
        // Twenty calls in twenty frames, as from a button that is held. The tip is repeated each
        // time, but the chat may take its line only once.
        for (var i = 0; i < 20; i++)
        {
            UITool.ShowRollTipMsgBox("full", true);
            stage.Frames(1);
        }

        Assert.Single(NetDataManager.Instance.m_ChatList, line => line.msg == "full");
    }

    [Theory]
    [InlineData(40)]
    [InlineData(200)]
    public void APlateHoldsALongTipAndStaysInView(int length)
    {
        using var stage = new Stage();
        UITool.ShowRollTipMsgBox(new string('長', length), false);
        var plate = ((UIRollTipMsgBoxCtrl)stage.Until(typeof(UIRollTipMsgBoxScreen)).ctrl).imgs[0].Node;
        stage.Frames(2);
        var text = plate.Down<Label>()!.Laid;
        // The text has to fill at least 600 before it wraps, must fit its plate both ways, and the
        // plate may not exceed 1100, which leaves a margin on a screen 1366 wide.
        Assert.InRange(text.Width, 600, plate.Box!.Rect.Width);
        Assert.InRange(text.Height, 1, plate.Box.Rect.Height);
        Assert.InRange(plate.Box.Rect.Width, 0, 1100);
    }

    [Fact]
    public void ABoxGrowsWithItsQuestionAndShrinksAgain()
    {
        using var stage = new Stage();
        var (least, much) = (HeightFor(5), HeightFor(400));
        Assert.True(least < much);
        // Opened a third time with the short text, the box must not keep the height that the long
        // one needed.
        Assert.Equal(least, HeightFor(5));

        float HeightFor(int length)
        {
            var box = (UIConfirmMsgBoxCtrl)stage.Open<UIConfirmMsgBoxScreen>(
                new UIConfirmMsgBoxScreenParam(new string('長', length), null, isCanClose: true)).ctrl;
            stage.Frames(2);
            Assert.InRange(box.mTxtContent.Laid.Height, 1, box.mTxtContent.Node.Box!.Rect.Height);
            // Has to be read before the click, which closes the box.
            var height = box.Node.Box!.Rect.Height;
            stage.Click(box.mBtn);
            return height;
        }
    }

    /// <summary>
    /// The answer null stands for the callback of closing. The list must hold exactly one entry, so
    /// a button that both answered and reported closing would fail. Deleting is answered with Yes.
    /// </summary>
    [Theory]
    [InlineData(EBoxStyle.Yes, false, "mBtn", EResult.Yes)]
    [InlineData(EBoxStyle.YesNo, true, "mBtnYes", EResult.Yes)]
    [InlineData(EBoxStyle.YesNo, true, "mBtnNo", EResult.No)]
    [InlineData(EBoxStyle.DelNo, true, "mDel", EResult.Yes)]
    [InlineData(EBoxStyle.DelNo, true, "mBtnClose", null)]
    public void AQuestionIsAnsweredOnce(EBoxStyle style, bool closes, string button, EResult? answer)
    {
        using var stage = new Stage();
        var answers = new List<EResult?>();
        var box = stage.Open<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam("?", r => answers.Add(r),
            () => answers.Add(null), style, closes));
        // The button comes by name from the test data, so the name must match a public field of
        // the box.
        stage.Click((Component)box.ctrl.GetType().GetField(button)!.GetValue(box.ctrl)!);
        Assert.Equal([answer], answers);
        Assert.False(stage.Windows.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    /// <summary>
    /// Enter says yes to a plain question but does nothing where the style deletes. An empty
    /// expectation therefore also means that the box is still open. Answers are appended, so a key
    /// that answered twice would show.
    /// </summary>
    [Theory]
    [InlineData(EBoxStyle.YesNo, Key.Enter, "Yes")]
    [InlineData(EBoxStyle.YesNo, Key.Escape, "closed")]
    [InlineData(EBoxStyle.Yes, Key.Enter, "Yes")]
    [InlineData(EBoxStyle.DelNo, Key.Enter, "")]
    [InlineData(EBoxStyle.Del, Key.Enter, "")]
    public void KeysAnswerAQuestionButDeleteNothing(EBoxStyle style, Key key, string expected)
    {
        using var stage = new Stage();
        var answer = "";
        stage.Open<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam("?", r => answer += r,
            () => answer += "closed", style, isCanClose: true));
        stage.Seconds(Reading);
        stage.Window.Tap(key);
        stage.Frames(2);
        Assert.Equal((expected, expected == ""), (answer, stage.Windows.IsHasUI<UIConfirmMsgBoxScreen>()));
    }

    /// <summary>It comes while he clicks, types or closes something else.</summary>
    [Fact]
    public void NobodyAnswersAnotherPlayerUnawares()
    {
        using var stage = new Stage();
        var answers = new List<bool>();
        AskFor("Ann", TextId.AskToTrade, Role.realCurLoginRid, answers.Add);
        var box = (UIConfirmMsgBoxCtrl)stage.Until(typeof(UIConfirmMsgBoxScreen)).ctrl;
        // Arrives as one more click of a series that began before the question came, so it must
        // not count, and neither may the Escape right behind it.
        stage.Window.ClickAgain(box.mBtnYes.Node);
        stage.Frames(3);
        stage.Window.Tap(Key.Escape);
        stage.Seconds(Reading);
        // Even after the time needed to read, Enter doesn't answer another player; only a
        // deliberate click on the button does.
        stage.Window.Tap(Key.Enter);
        stage.Frames(2);
        Assert.Empty(answers);
        stage.Click(box.mBtnYes);
        Assert.Equal([true], answers);
    }

    /// <summary>As after a click, it asks nothing any more once the window is gone.</summary>
    [Fact]
    public void AQuestionRaisedByEnterClosesWithItsWindow()
    {
        using var stage = new Stage();
        var window = stage.Open<UIFastTeamScreen>();
        var main = ((UIFastTeamCtrl)window.ctrl).btnCreate;
        // The button's own action is replaced by a question, so the test depends only on Enter
        // pressing the main button.
        main.Clicked.Clear();
        main.Clicked.Add(() => Ask("?", () => { }));
        stage.Seconds(Reading);
        stage.Window.Tap(Key.Enter);
        stage.Until(typeof(UIConfirmMsgBoxScreen));
        stage.Windows.CloseUI(window);
        stage.Frames(2);
        Assert.False(stage.Windows.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    /// <summary>A battle may close the window between two questions of its own, or behind that of another player.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALaterQuestionClosesWithItsWindowToo(bool isOther)
    {
        using var stage = new Stage();
        var window = stage.Open<UIFastTeamScreen>();
        var main = ((UIFastTeamCtrl)window.ctrl).btnCreate;
        main.Clicked.Clear();
        // The later question is asked from the answer to the first, when the click on the window's
        // button is long over. It must still belong to that window.
        main.Clicked.Add(() => Ask("first", () => Ask("later", () => { })));
        if (isOther)
            Ask("other", () => { });
        stage.Click(main);
        // With another question already in front, the window closes while its own is still
        // waiting. Once the other is answered, the waiting one must not appear.
        if (isOther)
            stage.Windows.CloseUI(window);
        stage.Click(((UIConfirmMsgBoxCtrl)stage.Until(typeof(UIConfirmMsgBoxScreen)).ctrl).mBtnYes);
        if (!isOther)
        {
            stage.Until(typeof(UIConfirmMsgBoxScreen));
            stage.Windows.CloseUI(window);
        }

        // Gives a question that wrongly waits in line the time to show itself.
        stage.Frames(5);
        Assert.False(stage.Windows.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void EscapeClosesAnOpenListBeforeItsWindow()
    {
        using var stage = new Stage();
        var window = (UINewspaperCtrl)stage.Open<UINewspaperScreen>().ctrl;
        stage.Click(window.btnManor);
        Assert.True(window.panle.ActiveInTree);
        Escape();
        // The first Escape takes back only what was opened last and leaves the window; the second
        // finds nothing open in it and closes it.
        Assert.Equal((false, true), (window.panle.Active, stage.Windows.IsHasUI<UINewspaperScreen>()));
        Escape();
        Assert.False(stage.Windows.IsHasUI<UINewspaperScreen>());

        void Escape()
        {
            stage.Window.Tap(Key.Escape);
            stage.Frames(2);
        }
    }

    /// <summary>Also from a field that has no use for the key itself.</summary>
    [Fact]
    public void EnterDoesWhatTheMainButtonSays()
    {
        using var stage = new Stage();
        stage.Open<UIGetMultItemScreen>(new UIGetMultItemScreenParam([new() { itemId = 2001, itemNum = 1 }]));
        stage.Window.Tap(Key.Enter);                                        // for what was there before
        stage.Seconds(Reading);
        Assert.True(stage.Windows.IsHasUI<UIGetMultItemScreen>());
        stage.Window.Tap(Key.Enter);
        stage.Frames(2);
        Assert.False(stage.Windows.IsHasUI<UIGetMultItemScreen>());

        var login = (NewLoginCtrl)stage.Open<NewLoginScreen>().ctrl;
        var pressed = 0;
        // The real login is taken away and a counter put in its place. Enter must reach it once
        // without a focused field and once from the account field, hence 2.
        login.btnLogin.Clicked.Clear();
        login.btnLogin.Clicked.Add(() => pressed++);
        stage.Seconds(Reading);
        stage.Window.Tap(Key.Enter);
        stage.Frames(2);
        login.inputAccount.Focused = true;
        stage.Window.Tap(Key.Enter);
        stage.Frames(2);
        Assert.Equal(2, pressed);
    }

    [Theory]
    [InlineData(typeof(UIDelSkillScreen), "")]                              // it forgets for good
    [InlineData(typeof(UIFastTeamScreen), "btnCreate")]
    [InlineData(typeof(UITeamMenuScreen), "")]                              // its only one leaves the team
    [InlineData(typeof(UIRongHeScreen), "")]                                // it gives pets away
    [InlineData(typeof(UINpcCommonStoreScreen), "")]                        // it takes money without a question
    public void EnterPressesTheGoldenButton(Type screen, string expected)
    {
        using var stage = new Stage();
        // Prepares what the sample parameters are made from, so it comes before ParameterOf.
        WindowSheet.MakeArguments();
        stage.Windows.OpenUI(screen, Samples.ParameterOf(screen), true);
        var pressed = "";
        foreach (var button in stage.Until(screen).ctrl.Node.AllDown<ButtonBase>(hidden: false))
        {
            // With its own handlers gone, a button only writes its name. Nothing is really done,
            // and an unexpected or second press shows in the text.
            button.Clicked.Clear();
            button.Clicked.Add(() => pressed += button.Node.Name);
        }

        stage.Seconds(Reading);
        stage.Window.Tap(Key.Enter);
        stage.Frames(2);
        Assert.Equal(expected, pressed);
    }

    [Theory]
    [InlineData(typeof(UIInputMsgBoxScreen))]
    [InlineData(typeof(UIConfirmMsgNewBoxScreen))]
    [InlineData(typeof(UICDKEYScreen))]
    [InlineData(typeof(UIFamilyManifestoScreen))]
    [InlineData(typeof(UIPayCNScreen))]
    public void WhatIsOpenedToTypeTakesTheKeysAtOnce(Type screen)
    {
        using var stage = new Stage();
        WindowSheet.MakeArguments();
        stage.Windows.OpenUI(screen, Samples.ParameterOf(screen), true);
        // Single demands that the window shows exactly one text field, or it would be unclear
        // which should have the focus.
        var field = stage.Until(screen).ctrl.Node.AllDown<TextField>(hidden: false).Single();
        stage.Frames(2);
        // The hint must be visible exactly when the field is empty. For a field without a hint the
        // fallback repeats the expected value, so only the focus is tested.
        Assert.Equal((true, field.Text.Length == 0), (field.Focused, field.Hint?.Enabled ?? field.Text.Length == 0));
        // The focused field doesn't keep Escape for itself: one press closes the window.
        stage.Window.Tap(Key.Escape);
        stage.Frames(2);
        Assert.False(stage.Windows.IsHasUI(screen));
    }

    [Theory]
    [InlineData(false, 402)]
    [InlineData(true, 2)]                                                    // its only way back is to begin anew
    public void ATypedNumberReachesThePad(bool isHelpers, long expected)
    {
        using var stage = new Stage();
        long number = -1;
        void Hear(long typed) => number = typed;
        if (isHelpers)
            stage.Open<UIJiSuanQiScreen>(new UIJiSuanQiScreenParameter(999, 0, null, Hear));
        else
            stage.Open<UIInputNumberPopupScreen>(new UIInputNumberPopupParameter(true) { typed = Hear });
        // On the popup Back removes one digit: 4, 40, 407, 40, 402. On the helpers' pad it clears
        // everything, which leaves only the 2. Enter then closes either one.
        foreach (var key in new[] { Key.D4, Key.D0, Key.D7, Key.Back, Key.D2, Key.Enter })
        {
            stage.Window.Tap(key);
            stage.Frames(2);
        }

        Assert.Equal((expected, false, false),
            (number, stage.Windows.IsHasUI<UIInputNumberPopupScreen>(), stage.Windows.IsHasUI<UIJiSuanQiScreen>()));
    }

    [Fact]
    public void TheOnlyNumberOfAWindowIsTypedWithoutThePad()
    {
        using var stage = new Stage();
        var (number, shown) = (0, "");
        var box = (UITradingInputCtrl)stage.Open<UITradingInputScreen>(new UITradingInputScreenParam(
            new ItemInfo { itemId = 2002, itemIndex = 1, overlay = 30 }, chosen => number = chosen, isNoZero: true)).ctrl;
        foreach (var key in new[] { Key.D2, Key.D5, Key.Back, Key.D7, Key.D7, Key.D8, Key.None, Key.D8, Key.Back, Key.D4 })
        {
            if (key == Key.None)
            {
                stage.Seconds(1.1);                                        // he means another number now
                continue;
            }

            stage.Window.Tap(key);
            stage.Frames(2);
            shown += $"{box.inputNum.Text} ";
        }

        // The stack of 30 is the limit, so 277 becomes 30. After the pause 8 starts a new number
        // instead of adding to the old one. Back then empties it, which shows the least allowed,
        // 1, and the 4 replaces that 1 rather than making 14.
        Assert.Equal("2 25 2 27 30 30 8 1 4 ", shown);
        // A click on the adding button ends the typing, so the 6 stands alone and isn't put behind
        // the digits before it.
        stage.Click(box.add);
        stage.Window.Tap(Key.D6);
        stage.Frames(2);
        stage.Window.Tap(Key.Enter);
        stage.Frames(2);
        Assert.Equal((6, false), (number, stage.Windows.IsHasUI<UIInputNumberPopupScreen>()));
    }

    [Fact]
    public void ThePadShowsWhatIsTyped()
    {
        using var stage = new Stage();
        var (told, shown) = (new List<long>(), new List<string>());
        var pad = (UIInputNumberPopupCtrl)stage.Open<UIInputNumberPopupScreen>(new UIInputNumberPopupParameter(true)
        { number = () => 1250, typed = told.Add }).ctrl;
        // The first entry is no key and only shows the number offered, 1250. The first digit
        // replaces it instead of following it.
        foreach (var key in new[] { Key.None, Key.D0, Key.D0, Key.D7, Key.Back, Key.Back, Key.Back, Key.Back })
        {
            if (key != Key.None)
                stage.Window.Tap(key);
            stage.Frames(2);
            shown.Add(pad.txtNum.Text);
        }

        Assert.Equal(["1250", "0", "00", "007", "00", "0", "0", "0"], shown);
        // Seven keys give six reports, since a Back that finds nothing left to remove tells
        // nothing. The number is reported as a value, so "00" is told as 0.
        Assert.Equal([0, 0, 7, 0, 0, 0], told);
    }

    [Fact]
    public void DigitsOfOneFrameKeepTheirOrder()
    {
        using var stage = new Stage();
        long number = 0;
        stage.Open<UIInputNumberPopupScreen>(new UIInputNumberPopupParameter(true) { typed = typed => number = typed });
        // All four keys fall into one frame. Taken in order they give 7, 74, 7, 72; digits first
        // and Back last would give 74.
        stage.Window.Tap(Key.D7, Key.D4, Key.Back, Key.D2);
        stage.Frames(2);
        Assert.Equal(72, number);
    }

    [Fact]
    public void TypedChineseReachesWhoAsked()
    {
        using var stage = new Stage();
        string? typed = null;
        var box = (UIInputMsgBoxCtrl)stage.Open<UIInputMsgBoxScreen>(new UIInputMsgBoxScreenParam("改名", "",
            text => typed = text, null, "", "")).ctrl;
        stage.Click(box.m_Input);
        // The text comes in two pieces, as from an input method, and the second must be added to
        // the first.
        stage.Window.Type("晨星");
        stage.Window.Type("旅人");
        stage.Frames(3);
        Assert.Equal("晨星旅人", box.m_Input.Label!.Text);
        stage.Click(box.btnOk);
        Assert.Equal("晨星旅人", typed);
    }

    [Fact]
    public void RedDotsShineWhileSomethingBelowIsNew()
    {
        using var stage = new Stage();
        var dots = RedPointManager.Instance;
        var told = new List<bool>();
        dots.CreateRedPoint("Mail", told.Add);
        foreach (var page in new[] { "1", "2" })
            dots.CreateRedPoint("Mail", page, new RedPoint(null));
        dots.OnAdd("Mail/1");
        dots.OnAdd("Mail/1");
        dots.OnAdd("Mail/2");
        // A page counts its own additions, so Mail/1 has 2. The parent counts the pages that
        // shine, not the sum, so Mail has 2 and not 3.
        Assert.Equal((2, 2), (dots.GetRedPoint("Mail/1")!.pointNum, dots.GetRedPoint("Mail")!.pointNum));
        dots.OnRemoveAll("Mail/1");
        // Clearing a page that is already dark must not lower the parent again, or Mail would fall
        // to 0 while Mail/2 still shines.
        dots.OnRemoveAll("Mail/1");
        Assert.Equal(1, dots.GetRedPoint("Mail")!.pointNum);
        dots.OnRemove("Mail/2");
        // The parent tells true for each page that lights up, nothing for a repeated addition or
        // while one page is left, and false when the last goes dark.
        Assert.Equal([true, true, false], told);
        Assert.Null(dots.GetRedPoint("Mail/"));
    }

    [Fact]
    public void FixedTextsFollowTheLanguageUntilOthersAreWritten()
    {
        using var stage = Boards("\n  text .  100x40 CnText=语言 TnText=語言\n  text . 100x40 CnText=语言 TnText=語言");
        List<Label> labels = [.. stage.Open<Board>().Widgets.Node.AllDown<Label>()];
        // A text set by code is no longer the fixed one of the layout, so the change of language
        // must leave it alone.
        labels[1].Text = "7";
        // The language is stored before the event goes out, so that whoever hears it finds the new
        // one.
        LocalStore.SetStringValue(LocalName.Language, "scn");
        EventManager.OnChangeLanguage.BroadcastMessage();
        Assert.Equal(["语言", "7"], labels.Select(l => l.Text));
    }

    [Fact]
    public void ACurrencyInTheCellOfAnItemHasNoDetails()
    {
        using var stage = Boards("\n  UICommonItemCtrl ~cell 80x80 200,0\n    button btnBg fill\n      image imgIcon fill nohit");
        var cell = stage.Open<Board>().Widgets.Node.AllDown<UICommonItemCtrl>().First();
        var item = cell.Use<UICommonItemScreen>();
        // Fills the cell with a real item first. The reward that follows must reset id and index
        // to 0 and -1, or a click would still open the details of that item.
        item.UpdateItemById(Common.m_Configs.Item[0].ID, 1, 5);
        item.UpdateItemByReward(new rechargeReward { currencyType = 2, currencyValue = 10 });
        Assert.Equal((0, -1), (item.itemId, item.itemIndex));
        item.UpdateItemByType(2, 10);
        item.OnClickItem();
        // The click on a currency answers with a tip instead.
        Assert.True(stage.Windows.IsHasUI<UIRollTipMsgBoxScreen>());
    }

    /// <summary>Letters may still come; an answer that has got lost keeps nobody waiting for ever.</summary>
    [Theory]
    [InlineData(E_ConnectState.PacketGame)]
    [InlineData(E_ConnectState.DisconnectGame)]
    public void NothingIsCalledMissingThatTheServerMayStillList(E_ConnectState line)
    {
        using var stage = new Stage();
        Common.m_ThreadPoolMgr.GetGameSocketDriver(1).connectState = line;
        var sign = stage.Open<UIMailScreen>().ctrl.Node.Down<EmptyNote>()!;
        var note = sign.Node.Get<Label>()!;
        stage.Seconds(5);
        Assert.False(note.Enabled);
        // An empty list is called empty only after a long wait: not yet at 5 seconds, but surely
        // by 21, whichever of the two states the connection is in.
        stage.Seconds(16);
        Assert.True(note.Enabled);
        // Another tab has been chosen, and its rows are asked for.
        sign.list!.Rebuild();
        stage.Frames(1);
        Assert.False(note.Enabled);
    }

    /// <summary>The rows come some frames after their window.</summary>
    [Fact]
    public void NoListIsCalledEmptyWhileItsWindowOpens()
    {
        using var stage = new Stage();
        stage.Windows.OpenUI<UIBuJiScreen>(null, true);
        // Looks after every single frame, because a note that flashes up only until the rows
        // arrive would be missed by a check at the end.
        for (var frame = 0; frame < 30; frame++)
        {
            stage.Frames(1);
            Assert.DoesNotContain(stage.Windows.uiRoot.AllDown<EmptyNote>(hidden: false),
                sign => sign.Node.Get<Label>() is { Enabled: true });
        }

        // Without the window there would be no notes at all, and the loop would have passed for
        // the wrong reason.
        Assert.True(stage.Windows.IsHasUI<UIBuJiScreen>());
    }

    [Fact]
    public void NoListWaitsForWhatNobodyAnswers()
    {
        using var stage = new Stage();
        var line = Common.m_ThreadPoolMgr.GetGameSocketDriver(1);
        line.connectState = E_ConnectState.PacketGame;
        ClientSendProtocolMsg.SendTradeSure(true, 1);
        // Has to be checked before the second message goes out, since that one does wait for an
        // answer and leaves an entry open.
        Assert.False(line.Open.IsAny);
        ClientSendProtocolMsg.SendTradeUploadThing(1, 1, 1, 1);
        Assert.True(line.Open.IsAny);
    }

    /// <summary>
    /// Ids that can't be read as a link have to give null rather than an exception, whatever stage
    /// of the reading they fail at.
    /// </summary>
    [Theory]
    [InlineData("not base64")]
    [InlineData("e30=x")]
    [InlineData("bnVsbA==")]
    [InlineData("WzEsMl0=")]
    public void ADamagedLinkStandsForNothing(string id) => Assert.Null(RichTextUtils.PareLinkID(id));

    [Fact]
    public void ALinkReadsBackAsItWasWritten()
    {
        // Uses the largest id, a negative index and a name with quotes and Chinese letters, which
        // are the values most easily lost on the way.
        var text = RichTextUtils.RichTextLinkData(new(long.MaxValue, RichTextLinkSet.RoleLink, -1, 42, "晨星 \"旅人\""));
        Assert.Contains("<color=#FCFF00>【晨星 \"旅人\"】</color>", text);
        // Takes what stands between the first two quotes as the id. It comes out whole only if the
        // written id holds no quote itself, although the name does.
        var link = RichTextUtils.PareLinkID(text.Split('"')[1])!;
        Assert.Equal((long.MaxValue, 3, -1, 42L, "晨星 \"旅人\""), (link.rid, link.type, link.index, link.id, link.name));
    }

    /// <summary>
    /// Names are case-sensitive, and an unknown name or null gives white. Six plain digits are read
    /// as hex, so 33 is 51. Names with an underscore are not: hex 51 would be 81, yet 82 is
    /// expected.
    /// </summary>
    [Theory]
    [InlineData("lime", 129, 4, 126)]
    [InlineData("Lime", 255, 255, 255)]
    [InlineData("FF3333", 255, 51, 51)]
    [InlineData("_51FF51", 82, 255, 82)]
    [InlineData("_3EA6FF", 61, 165, 255)]
    [InlineData(null, 255, 255, 255)]
    public void InksHaveNames(string? name, int r, int g, int b)
    {
        var ink = ColorConst.Get(name);
        // The parts of a colour are fractions of 1, so they are rounded to the nearest whole step;
        // cutting off could end one too low.
        Assert.Equal((r, g, b), ((int)MathF.Round(ink.R * 255), (int)MathF.Round(ink.G * 255), (int)MathF.Round(ink.B * 255)));
    }
}

/*
 * Tests a scrolling list that gives cells only to the rows in view, both flat (ReuseLayout) and
 * with groups that unfold (FoldReuseLayout). A test builds a Stage from layout text, opens a
 * screen whose Open does nothing, and fills the list itself, either through Rows, which binds
 * values to Row cells by key, or by setting counts and cell types directly. Much of the work is
 * done as frames pass, so tests step the stage before they read the visible texts. With the
 * default options a row takes 20 and a gap of 5 in a view of 100, and many expected rows and
 * offsets follow from that step of 25.
 */
namespace Tests;

public class ReuseLayoutTests
{
    public class RowCtrl : UISubCtrlBase { public Label text; }
    public class ListCtrl : UICtrlBase { public ReuseLayout list; }
    public class FoldCtrl : UICtrlBase { public FoldReuseLayout list; }

    public class Row : Cell<RowCtrl, int>
    {
        protected override void Fill() => m_Ctrl.text.Text = Row.ToString();
        /// <summary>
        /// Red is the trace of a chosen row. Tests look for R == 1, so the colour of the others
        /// must keep R below that.
        /// </summary>
        public override void Mark(bool chosen) => m_Ctrl.text.Color = chosen ? new(1, 0, 0) : new(0, 0, 0);
        public void Click() => Pick();
    }

    public class ListScreen() : Screen<ListCtrl>("List") { protected override void Open() { } }
    public class FoldScreen() : Screen<FoldCtrl>("Fold") { protected override void Open() { } }

    static ReuseLayoutTests() => Layouts.Scope(typeof(RowCtrl));

    private static Stage Lists(string options = "cellSize=100,20 space=5") => new(
        ("List", $"ListCtrl\n  list list 300x100 {options}\n    RowCtrl cell\n      text text fill"),
        ("Fold",
            "FoldCtrl\n  foldlist list 300x300 cellSize=300,60 CellAndSubCellSpace=10 subCellSize=300,40 subCellSpace=5\n    RowCtrl cell\n      text text fill\n    RowCtrl subCell\n      text text fill"));

    /// <summary>
    /// Y falls on the way down, so sorting by its negative reads from the top. The order in the
    /// tree would not do, since a reused cell may stand anywhere.
    /// </summary>
    private static string Texts(ReuseLayout list) =>
        string.Join(' ', list.Node.AllDown<RowCtrl>(hidden: false).OrderBy(c => -c.Node.Box!.Position.Y).Select(c => c.text.Text));

    [Fact]
    public void OnlyRowsInViewHaveCells()
    {
        using var stage = Lists();
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        var rows = new Rows<int>(new(), list, typeof(Row), key: r => r);
        rows.Show([.. Enumerable.Range(0, 10_000)]);
        stage.Frames(2);
        Assert.Equal("0 1 2 3", Texts(list));
        // The last row has no gap below it: 10,000 * 25 - 5 = 249,995.
        Assert.Equal(10_000 * 25 - 5, list.contentSize.Y);

        // Position 1 is the top and 0 the bottom. Small steps make cells pass from row to row; the
        // float sum need not end on exactly 0, so the end is set explicitly afterwards.
        for (var at = 1f; at >= 0; at -= 0.01f)
        {
            list.scrollRect!.Position = new(0, at);
            stage.Frames(1);
        }

        list.scrollRect!.Position = default;
        stage.Frames(2);
        Assert.Equal("9996 9997 9998 9999", Texts(list));
        // Four cells are in view, so at most two spare ones may be left after scrolling through
        // 10,000 rows.
        Assert.InRange(list.childList.Count + list.recycleList.Count, 4, 6);
    }

    /// <summary>A window that is opened again waits for an answer, while its list is still as long as before.</summary>
    [Fact]
    public void AListIsFilledAgainBeforeItsNewRowsHaveCome()
    {
        using var stage = Lists();
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        new Rows<int>(new(), list, typeof(Row), key: r => r).Show([1, 2, 3]);
        // This second Rows has nothing to show yet, while the list still counts three. Filling
        // must raise no fault, and the later Show must be visible without another frame.
        var rows = new Rows<int>(new(), list, typeof(Row), key: r => r);
        list.FillAgain();
        stage.Frames(1);
        Assert.Empty(stage.Faults);
        rows.Show([4, 5]);
        Assert.Equal("4 5", Texts(list));
    }

    /// <summary>Somebody else would be answered by a tap on the first row.</summary>
    [Fact]
    public void WhoeverComesNewWaitsBehindThoseInView()
    {
        using var stage = Lists();
        var rows = new Rows<int>(new(), ((ListCtrl)stage.Open<ListScreen>().ctrl).list, typeof(Row), key: r => r);
        rows.Show([3, 1, 2]);
        // Rows already shown keep their old order (3, 2), 1 is dropped, and newcomers follow in
        // the order given (5, 4).
        Assert.Equal([3, 2, 5, 4], rows.InPlace([5, 4, 2, 3]));
    }

    /// <summary>
    /// The view is 300x100. Rows of 20 + 5 end at 95, just before the edge, so nothing hints at
    /// more and a bar is needed. With 60 + 5 the second row is cut at 35 of 60, which is hint
    /// enough. With 32 + 4 the third row ends at 104 and lacks only 4, so it still looks whole.
    /// Sideways, three cells of 95 + 5 end at 295.
    /// </summary>
    [Theory]
    [InlineData("cellSize=100,20 space=5", true)]
    [InlineData("cellSize=100,60 space=5", false)]
    [InlineData("cellSize=100,32 space=4", true)]
    [InlineData("cellSize=95,100 space=5 dir=Horizontal", true)]
    public void AListThatLooksWholeHasABarWhereItGoesOn(string options, bool bar)
    {
        using var stage = Lists(options);
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        new Rows<int>(new(), list, typeof(Row), key: r => r).Show([.. Enumerable.Range(0, 9)]);
        stage.Frames(2);
        Assert.Equal(bar, BarIsSeen());
        list.cellCount = 1;
        stage.Frames(2);
        Assert.False(BarIsSeen());

        bool BarIsSeen() => list.scrollRect!.Bar?.Node.Get<Image>() is { Enabled: true };
    }

    /// <summary>Closed, half a row is seen below; the unfolded group ends with the view.</summary>
    [Fact]
    public void AnUnfoldedGroupDoesNotHideThatOthersFollow()
    {
        using var stage = new Stage(("Fold",
            "FoldCtrl\n  foldlist list 300x100 cellSize=300,40 subCellSize=300,20\n    RowCtrl cell\n      text text fill\n    RowCtrl subCell\n      text text fill"));
        var list = ((FoldCtrl)stage.Open<FoldScreen>().ctrl).list;
        (list.cellScreenBase, list.subCellScreenBase) = (typeof(Row), typeof(Row));
        (list.cellCount, list.subCellCount) = (2, [3, 3]);
        list.Rebuild();
        // The open group takes 40 + 3 * 20 = 100, the whole view, so the second group lies below
        // it unseen.
        list.ChangeCell(0);
        stage.Frames(2);
        Assert.True(list.scrollRect!.Bar?.Node.Get<Image>() is { Enabled: true });
    }

    [Fact]
    public void AListThatLiesDownMovesSideways()
    {
        using var stage = Lists("cellSize=90,100 space=5 dir=Horizontal");
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        new Rows<int>(new(), list, typeof(Row), key: r => r).Show([.. Enumerable.Range(0, 9)]);
        stage.Frames(2);
        list.scrollRect!.Position = new(1, 0);
        stage.Frames(2);
        // Nine cells are 9 * 95 - 5 = 850 wide, so the end shows 550 to 850. Row 5 spans 475 to
        // 565 and is still partly in view.
        Assert.Equal([5, 6, 7, 8], list.childList.Keys.Order());
    }

    [Fact]
    public void TheChoiceStaysWithItsRowWhileCellsMoveOn()
    {
        using var stage = Lists();
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        var rows = new Rows<int>(new(), list, typeof(Row), key: r => r);
        var picked = new List<int>();
        rows.Picked += (row, _) => picked.Add(row);
        rows.Show([.. Enumerable.Range(0, 100)]);
        stage.Frames(2);
        Pick(list, 2);
        list.scrollRect!.Position = new(0, 0.5f);
        stage.Frames(2);
        Assert.DoesNotContain(list.Node.AllDown<RowCtrl>(hidden: false), c => c.text.Color.R == 1);

        // A second choice replaces the first, so back at the top row 2 must no longer be red.
        // Index and value are equal here, as the rows are 0 to 99.
        Pick(list, list.childList.Keys.Min());
        list.scrollRect.Position = new(0, 1);
        stage.Frames(2);
        Assert.DoesNotContain(list.Node.AllDown<RowCtrl>(hidden: false), c => c.text.Color.R == 1);
        Assert.Equal([2, rows.Chosen.Single()], picked);
    }

    /// <summary>
    /// Moving the content by 75 passes three rows and leaves 3 to 6 in view. Two rows added above
    /// put row 3 at index 5, so the list has to scroll on by 50 to hold it in place. When 5 rises
    /// to the top the offset stays: 6 keeps its place, and 2, 3 and 4 each stand one lower.
    /// </summary>
    [Theory]
    [InlineData("others come above", "3 4 5 6", 100, 101, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9)]
    [InlineData("one above goes", "3 4 5 6", 0, 2, 3, 4, 5, 6, 7, 8, 9)]
    [InlineData("others come below", "3 4 5 6", 0, 1, 2, 3, 4, 5, 6, 7, 100, 8, 9)]
    [InlineData("one in view goes", "3 5 6 7", 0, 1, 2, 3, 5, 6, 7, 8, 9)]
    [InlineData("one in view rises", "2 3 4 6", 5, 0, 1, 2, 3, 4, 6, 7, 8, 9)]
    public void WhatIsReadStaysInPlaceWhile(string happens, string seen, params int[] now)
    {
        using var stage = Lists();
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        var rows = new Rows<int>(new(), list, typeof(Row), key: r => r);
        rows.Show([.. Enumerable.Range(0, 10)]);
        stage.Frames(2);
        list.scrollRect!.MoveContent(new(0, 75));
        stage.Frames(2);
        Assert.Equal("3 4 5 6", Texts(list));
        rows.Show(now, stay: true);
        stage.Frames(2);
        Assert.True(seen == Texts(list), $"{happens}: {Texts(list)}");
    }

    /// <summary>A page that opens again has rows of its own on the list that it left scrolled.</summary>
    [Fact]
    public void WhatIsReadStaysInPlaceWhenAPageBeginsAnew()
    {
        using var stage = Lists();
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        Show();
        list.scrollRect!.MoveContent(new(0, 75));
        stage.Frames(2);
        // The new Rows object has shown nothing before, so the place can only come from the list
        // itself.
        Show();
        Assert.Equal("3 4 5 6", Texts(list));

        void Show()
        {
            new Rows<int>(new(), list, typeof(Row), key: r => r).Show([.. Enumerable.Range(0, 20)], stay: true);
            stage.Frames(2);
        }
    }

    [Fact]
    public void FewerRowsTakeTheirCellsBackWithoutBeingAsked()
    {
        using var stage = Lists();
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        new Rows<int>(new(), list, typeof(Row), key: r => r).Show([7, 8, 9]);
        stage.Frames(2);
        list.cellCount = 1;
        stage.Frames(1);
        Assert.Equal("7", Texts(list));
    }

    /// <summary>
    /// Row 4 of three columns is 1 * 3 + 1: second line, second column, at 105 and -25. Lying down
    /// with two lines, row 3 is 1 * 2 + 1 and lands on the same spot.
    /// </summary>
    [Theory]
    [InlineData("cellSize=100,20 space=5 ColOrRowCount=3", 4, 105, -25)]
    [InlineData("cellSize=100,20 space=5 ColOrRowCount=2 dir=Horizontal", 3, 105, -25)]
    public void RowsStandInColumns(string options, int row, float x, float y)
    {
        using var stage = Lists(options);
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        new Rows<int>(new(), list, typeof(Row), key: r => r).Show([.. Enumerable.Range(0, 10)]);
        stage.Frames(2);
        Assert.Equal(new Vector2(x, y), list.childList[row].Node.Box!.Position);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(60)]
    [InlineData(99)]
    public void ARowIsBroughtIntoViewAndSelected(int row)
    {
        using var stage = Lists();
        var list = ((ListCtrl)stage.Open<ListScreen>().ctrl).list;
        var rows = new Rows<int>(new(), list, typeof(Row), key: r => r);
        rows.Show([.. Enumerable.Range(0, 100)]);
        stage.Frames(2);
        // SelectCell is a coroutine that needs frames to run. Rows 60 and 99 have no cell yet, so
        // they must be scrolled into view before they can be chosen.
        CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, list.SelectCell(row, true));
        stage.Frames(4);
        Assert.Equal([row], rows.Chosen);
    }

    [Fact]
    public void AnOpenGroupPushesTheOthersDown()
    {
        using var stage = Lists();
        var list = ((FoldCtrl)stage.Open<FoldScreen>().ctrl).list;
        list.cellScreenBase = typeof(Row);
        list.subCellScreenBase = typeof(Row);
        list.cellCount = 3;
        list.subCellCount = [3, 0, 2];
        list.onUpdateCell = (c, group) => ((RowCtrl)c.ctrl!).text.Text = $"{group}";
        list.onUpdateSubCell = (c, group, i) => ((RowCtrl)c.ctrl!).text.Text = $"{group}{i}";
        list.Rebuild();
        var closed = list.contentSize.Y;

        list.ChangeCell(0);
        Assert.Equal("0 00 01 02 1 2", Texts(list));
        // Opening adds a gap of 10, three rows of 40 and two gaps of 5, which is 140. The first of
        // them starts at 60 + 10 = 70, the next ones 45 further on.
        Assert.Equal(closed + 140, list.contentSize.Y);
        Assert.Equal([-70f, -115f, -160f], Enumerable.Range(0, 3).Select(i => list.useCtrlList[$"0_{i}"].Node.Box!.Position.Y));

        // With false, a rebuild leaves the open group open.
        list.Rebuild(false);
        Assert.Equal(closed + 140, list.contentSize.Y);
        list.ChangeCell(2);
        stage.Frames(2);
        Assert.EndsWith("2 20 21", Texts(list), StringComparison.Ordinal);
        list.ChangeCell(2);
        list.ChangeCell(0);
        // Group 1 has no rows of its own, so opening it must change neither texts nor height.
        list.ChangeCell(1);
        Assert.Equal("0 1 2", Texts(list));
        Assert.Equal(closed, list.contentSize.Y);
    }

    /// <summary>
    /// Works only for a row that has a cell at the moment; scroll to it first.
    /// </summary>
    private static void Pick(ReuseLayout list, int row) => ((Row)list.childList[row].screenBase!).Click();
}

/*
 * Tests windows with tabs on a small frame made just for this, with its own layout text, two pages
 * and a list. Frame gives each tab and its page to Pages and then turns on the first tab; a page
 * object is made when its tab is first chosen. A counts what it hears and B fills a stepper and
 * three rows, so the tests can see what was opened and how often.
 */
namespace Tests;

public class PagesTests
{
    /// <summary>
    /// Names of fields and classes here come back in Layout below, so both have to be renamed
    /// together.
    /// </summary>
    public class FrameCtrl : UICtrlBase { public Tab tabA, tabB; public ACtrl pageA; public BCtrl pageB; }
    public class ACtrl : UISubCtrlBase { public ButtonBase btn; }
    public class BCtrl : UISubCtrlBase { public ValueAddSub stepper; public ReuseLayout list; }
    public class PageRowCtrl : UISubCtrlBase { public Label text; }

    public class A : Page<ACtrl>
    {
        /// <summary>
        /// One sum for the broadcast and the button, so a subscription that is left over from an
        /// earlier opening shows as a number too high.
        /// </summary>
        public int Heard;

        protected override void Open()
        {
            Now.On(EventManager.OnInputNumber, _ => Heard++);
            Now.On(m_Ctrl.btn.Clicked, () => Heard++);
        }
    }

    public class B : Page<BCtrl>
    {
        protected override void Open()
        {
            m_Ctrl.stepper.Num = 7;
            // Each number is its own key, so the three values have to differ.
            new Rows<int>(Now, m_Ctrl.list, typeof(Row), key: r => r).Show([1, 2, 3]);
        }
    }

    public class Row : Cell<PageRowCtrl, int>
    {
        protected override void Fill() => m_Ctrl.text.Text = Row.ToString();
    }

    public class Frame() : Screen<FrameCtrl>("Frame")
    {
        public FrameCtrl Widgets => m_Ctrl;

        protected override void Open()
        {
            var pages = new Pages(this, Now);
            pages.Add<A>(m_Ctrl.tabA.toggle, m_Ctrl.pageA);
            pages.Add<B>(m_Ctrl.tabB.toggle, m_Ctrl.pageB);
            // Chosen last, when both pages are already known to Pages; this is what opens page A.
            m_Ctrl.tabA.isOn = true;
        }
    }

    /// <summary>
    /// Both toggles are in one group, so choosing one releases the other. The list is 200 high with
    /// cells of 40, which gives room for five, so all three rows get a cell.
    /// </summary>
    private const string Layout = """
        FrameCtrl
          node ~group 10x10
            + ToggleGroup
          toggle tabA 80x40 -100,200 Group:group
            + Tab active.textColor=C12 unActive.textColor=C1
            text txtContent fill
          toggle tabB 80x40 100,200 Group:group
            + Tab active.textColor=C12 unActive.textColor=C1
            text txtContent fill
          ACtrl pageA 400x300
            button btn 100x50
          BCtrl pageB 400x300
            ValueAddSub stepper 250x48 0,100
              button btnSub 44x44 0,0 l
              text txtNum 100x40
              button btnAdd 44x44 0,0 r
            list list 300x200 cellSize=300,40
              PageRowCtrl cell
                text text fill
        """;

    static PagesTests() => Layouts.Scope(typeof(FrameCtrl));

    [Fact]
    public void APageIsMadeWhenItsTabIsFirstChosenAndKeepsWhatItWasGivenWhileHidden()
    {
        using var stage = new Stage(("Frame", Layout));
        var frame = stage.Open<Frame>();
        Assert.Equal((true, false), (frame.Widgets.pageA.Node.Active, frame.Widgets.pageB.Node.Active));
        // Only A exists so far; page B has its widgets but no page object yet.
        Assert.Equal([typeof(A)], frame.subScreenList.Select(s => s.GetType()));
        Assert.Equal((RichTextConfig.ToColor(ETextColor.C12), RichTextConfig.ToColor(ETextColor.C1)),
            (frame.Widgets.tabA.txtContent.Color, frame.Widgets.tabB.txtContent.Color));

        stage.Click(frame.Widgets.tabB.toggle);
        Assert.Equal((false, true), (frame.Widgets.pageA.Node.Active, frame.Widgets.pageB.Node.Active));
        Assert.Equal("7", frame.Widgets.pageB.stepper.txtNum.Text);
        Assert.Equal(3, frame.Widgets.pageB.list.childList.Count);
    }

    [Fact]
    public void OpeningTheWindowAgainLeavesNoPageHearingTwice()
    {
        using var stage = new Stage(("Frame", Layout));
        // Three openings here and one below are four in all. One broadcast and one click must
        // still give 2, and the frame must still have a single page.
        for (var i = 0; i < 3; i++)
            stage.Open<Frame>();
        var frame = stage.Open<Frame>();
        EventManager.OnInputNumber.BroadcastMessage(1);
        stage.Click(frame.Widgets.pageA.btn);
        Assert.Equal(2, frame.GetSubScreen<A>()!.Heard);
        Assert.Single(frame.subScreenList);
    }
}

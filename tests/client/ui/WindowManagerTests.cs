/*
 * Drives the client's window manager through a Stage whose window templates are short texts, and
 * checks what a player would see. Each test builds a stage with the templates for windows A to D,
 * opens and closes windows through `stage.Open` or `stage.Windows`, and compares the string from
 * `Shown`, which lists the active windows from bottom to top. The small screen classes only give a
 * template a type and count their calls. Loading in the background needs frames to pass, so such
 * tests step the stage before they look.
 */
namespace Tests;

public class WindowManagerTests
{
    public abstract class Plain(string name) : Screen<UICtrlBase>(name)
    {
        /// <summary>
        /// Counted per instance, so a test has to keep the window that `Open` returned in order to
        /// read them.
        /// </summary>
        public int Opened, Hidden;
        protected override void Open() => Opened++;
        public override void OnHide() => Hidden++;
    }

    public class A() : Plain("A");
    public class B() : Plain("B");
    public class C() : Plain("C");
    public class D() : Plain("D");
    public class Broken() : Plain("Broken");

    /// <summary>
    /// It bears the name "A" and so shares the template of `A`, but as a type of its own it can be
    /// asked for separately.
    /// </summary>
    [OneByOne]
    public class Asking() : Plain("A");

    /// <summary>
    /// The text is joined to the first template line, so plain words become attributes of the
    /// window itself, while a text that starts with a line break leaves that line bare and adds a
    /// child beneath it.
    /// </summary>
    private static Stage Windows(string a = "", string b = "", string c = "", string d = "") =>
        new(("A", "UICtrlBase " + a), ("B", "UICtrlBase " + b), ("C", "UICtrlBase " + c), ("D", "UICtrlBase " + d));

    /// <summary>
    /// Follows the order of the children, where a later one lies higher. A hidden window and a
    /// closed one both drop out, so this string alone can't tell them apart.
    /// </summary>
    private static string Shown(Stage stage) => string.Concat(stage.Windows.uiRoot.Children.Where(w => w.Active).Select(w => w.Name));

    [Fact]
    public void TheWindowOpenedLastLiesOnTopOfItsBand()
    {
        using var stage = Windows(c: "priority=Warning");
        stage.Open<A>();
        stage.Open<B>();
        stage.Open<C>();
        Assert.Equal("ABC", Shown(stage));

        // A is open already, so opening it again only raises it: over B, which shares its band,
        // but not over C, whose Warning band lies higher.
        stage.Open<A>();
        Assert.Equal("BAC", Shown(stage));

        stage.Windows.CloseUI<B>();
        stage.Open<D>();
        Assert.Equal("ADC", Shown(stage));
        Assert.IsType<C>(stage.Windows.GetTopUI());
    }

    /// <summary>A letter shows a pet's page in the handbook, whose button asks a question.</summary>
    [Fact]
    public void WhatIsOpenedInAWindowLiesOverItHoweverManyLedThere()
    {
        // A is given another band than B and C, so bands alone could not put each newcomer on top
        // all the way round from A to B to C and back to A.
        using var stage = Windows(a: Opening("HeightLevel"), b: Opening("MidLevel"), c: Opening("MidLevel"));
        Leads<B>(stage.Open<A>());
        Leads<C>(stage.Until(typeof(B)));
        Leads<A>(stage.Until(typeof(C)));
        Assert.Equal("BCA", Shown(stage));

        static string Opening(string band) => $"priority={band} enableMask\n  button ~next 100x100";

        void Leads<S>(ScreenBase from) where S : ScreenBase
        {
            // The window is opened from within the click on a button of `from`, not from the test
            // body, because being opened inside another window is the case under test. The two
            // frames let it arrive before the top is read.
            var next = from.ctrl.Node.Find("next")!.Get<Button>()!;
            next.Clicked.Add(() => stage.Windows.OpenUI<S>());
            stage.Click(next);
            stage.Frames(2);
            Assert.IsType<S>(stage.Windows.GetTopUI());
        }
    }

    /// <summary>Or the screen would flash between two questions.</summary>
    [Fact]
    public void WhatLiesBehindStaysDarkFromOneWindowToTheNext()
    {
        using var stage = Windows(a: "enableMask maskCol=140c1896", b: "enableMask maskCol=140c1896");
        stage.Windows.OpenUI<A>();
        stage.Frames(30);
        stage.Windows.CloseUI<A>();
        // Loading in the background leaves a gap in which A is gone and B is not there yet; that
        // gap is where the screen could turn bright.
        stage.Windows.OpenUI<B>(isAsycLoad: true);
        var darkness = new List<float>();
        for (var i = 0; i < 30; i++)
        {
            stage.Frames(1);
            // The alphas are summed, so both mistakes show: with 0x96 / 255, about 0.59, a gap
            // gives 0 and two masks at once give about 1.18.
            var masks = stage.Windows.uiRoot.AllDown<Image>(hidden: false).Where(image => image.Node.Name is "Mask" or "Veil");
            darkness.Add(masks.Sum(mask => mask.Color.A));
        }

        Assert.All(darkness, dark => Assert.Equal(0x96 / 255f, dark, 0.01f));

        // C has no mask of its own. After B closes, whatever darkness lingers must not count as
        // the top window, and after C closes nothing at all may stay under the root.
        stage.Open<C>();
        stage.Open<B>();
        stage.Windows.CloseUI<B>();
        stage.Frames(1);
        Assert.IsType<C>(stage.Windows.GetTopUI());
        stage.Windows.CloseUI<C>();
        stage.Frames(30);
        Assert.Empty(stage.Windows.uiRoot.Children);
    }

    /// <summary>Also while the game stands still; menus stand where they belong from the beginning.</summary>
    [Theory]
    [InlineData("maskCol=140c1896", true)]
    [InlineData("maskCol=00000000", false)]
    public void AWindowOverADarkMaskPopsInAndItsMaskCoversAllFromTheStart(string mask, bool pops)
    {
        using var stage = Windows(a: "enableMask " + mask, b: "\n  button ~opener 100x100 300,0");
        var opener = stage.Open<B>().ctrl.Node.Find("opener")!.Get<Button>()!;
        // With the game's clock at a standstill, the pop below can only end if it runs on another
        // time.
        Clock.Scale = 0;
        var (ended, covered) = (0, 0f);
        EventManager.OnPopWindowAnimationComplate.AddEventListener(_ => ended++);
        // The first measurement is taken inside the click, before another frame can pass, so a
        // mask that reaches full size only a frame later would be caught.
        opener.Clicked.Add(() =>
        {
            stage.Windows.OpenUI<A>();
            covered = Covered();
        });
        stage.Click(opener);
        var window = stage.Windows.GetUI<A>()!;
        Assert.Equal(pops, window.ctrl.Node.LocalScale.X < 0.5f);
        Assert.Equal((1366, 1366), (MathF.Round(covered), MathF.Round(Covered())));

        // What comes as the second half of a double click.
        stage.Click(window.maskObj!.Get<Button>()!);
        // While the window still pops in, a tap on its mask is ignored; a window that doesn't pop
        // closes at the first tap.
        Assert.Equal(!pops, window.isClosing);
        if (!pops)
            return;

        // Once the pop is over, the scale is exactly one, the end has been announced once, and the
        // same tap now closes the window.
        stage.Seconds(0.3);
        Assert.Equal((Vector3.One, 1), (window.ctrl.Node.LocalScale, ended));
        stage.Click(window.maskObj.Get<Button>()!);
        Assert.True(window.isClosing);

        // The window's scale also shrinks its mask, so the width is multiplied by it: at a scale
        // of 0.5 the mask must be 2732 wide to cover 1366. Without a window the result is 0, which
        // fails the comparison.
        float Covered() => stage.Windows.GetUI<A>() is { } open ? open.maskObj!.Box!.Rect.Width * open.ctrl.Node.LocalScale.X : 0;
    }

    [Theory]
    [InlineData("HideAllScreen", "D")]
    [InlineData("HideScreen", "CD")]
    [InlineData("HideResident", "ACD")]
    [InlineData("HideUnResident", "BD")]
    [InlineData("None", "ABCD")]
    public void AWindowHidesOthersWhileItIsOpen(string mode, string shown)
    {
        // One window stands in each band, so every mode leaves its own set: HideScreen spares the
        // Warning window C, HideResident takes only B, and HideUnResident spares only B besides D
        // itself. The letters are sorted while D is open, as only the set matters there.
        using var stage =
            Windows(a: "priority=Normal", b: "priority=Resident", c: "priority=Warning", d: $"priority=MidLevel hideScreen={mode}");
        stage.Open<A>();
        stage.Open<B>();
        stage.Open<C>();
        stage.Open<D>();
        Assert.Equal(shown, string.Concat(Shown(stage).Order()));

        // What comes up beneath it waits as well.
        stage.Windows.CloseUI<B>();
        // B is opened anew while D is already up, so the rule has to be applied to newcomers and
        // not just once when D opens.
        stage.Open<B>();
        Assert.Equal(shown, string.Concat(Shown(stage).Order()));

        stage.Windows.CloseUI<D>();
        Assert.Equal("ABC", Shown(stage));
    }

    [Fact]
    public void WhatTwoWindowsHideComesBackWhenBothHaveClosed()
    {
        using var stage = Windows(b: "hideScreen=HideAllScreen", c: "hideScreen=HideAllScreen", d: "alwaysShow");
        var a = stage.Open<A>();
        stage.Open<D>();
        stage.Open<B>();
        stage.Open<C>();
        // B still hides A after C has gone. A was hidden by two windows in turn, yet its `OnHide`
        // may run only once; D stays in view throughout because of alwaysShow.
        stage.Windows.CloseUI<C>();
        Assert.Equal("DB", Shown(stage));
        Assert.Equal(1, a.Hidden);

        stage.Windows.CloseUI<B>();
        Assert.Equal("AD", Shown(stage));
    }

    [Theory]
    [InlineData("HideAllScreen")]
    [InlineData("HideUnResident")]
    public void WhatIsOpenedOverAWindowThatHidesOthersStays(string mode)
    {
        using var stage = Windows(b: $"hideScreen={mode}", c: $"hideScreen={mode}");
        stage.Open<A>();
        stage.Open<B>();
        stage.Open<D>();
        // A lies hidden under B when it is closed, and that must not disturb B or the D opened
        // over it.
        stage.Windows.CloseUI<A>();
        Assert.Equal("BD", Shown(stage));

        // C now hides B and D, while A, opened over C, is visible. Closing A must not bring back
        // what C still hides.
        stage.Open<C>();
        stage.Open<A>();
        stage.Windows.CloseUI<A>();
        Assert.Equal("C", Shown(stage));
    }

    [Fact]
    public void EscapeDoesWhatATapBesideTheTopWindowDoes()
    {
        using var stage = Windows(a: "enableMask", b: "enableMask");
        stage.Open<A>();
        stage.Open<B>();
        stage.Open<C>();
        // C lies on top but has no mask, so a tap beside it would reach the mask of B. Escape
        // therefore closes B, then A, and the third press finds no masked window left and leaves C
        // alone.
        Escape(stage);
        Assert.Equal("AC", Shown(stage));
        Escape(stage);
        Escape(stage);
        Assert.Equal("C", Shown(stage));
    }

    [Fact]
    public void RequestsThatMustNotBeLostWaitForEachOther()
    {
        using var stage = Windows();
        // Each request carries its own parameter, by which the answers can be matched to the order
        // of asking.
        var asked = Enumerable.Range(0, 3).Select(_ => new ScreenParameter()).ToList();
        asked.ForEach(p => stage.Windows.OpenUI<Asking>(p, true));
        var heard = new List<ScreenParameter>();
        for (var i = 0; i < 3; i++)
        {
            var box = (Asking)stage.Until(typeof(Asking));
            heard.Add(box.param!);
            // Closing one box makes room for the next request; without it the next turn would meet
            // the same box again.
            box.CloseSelf();
        }

        stage.Frames(3);
        Assert.Equal(asked, heard);
        Assert.False(stage.Windows.IsHasUI<Asking>());

        asked.ForEach(p => stage.Windows.OpenUI<Asking>(p, true));
        // Closing everything must also drop the requests that still wait, or the next one would
        // appear within the following frames.
        stage.Windows.CloseAllUI();
        stage.Frames(3);
        Assert.False(stage.Windows.IsHasUI<Asking>());
    }

    [Fact]
    public void ADoubleClickAsksOnce()
    {
        using var stage = Windows(b: "\n  button ~ask 100x100");
        var ask = stage.Open<B>().ctrl.Node.Down<Button>()!;
        ask.Clicked.Add(() => stage.Windows.OpenUI<Asking>(null, true));
        // Both clicks ask with a null parameter, and a single `CloseSelf` has to be enough, so the
        // second request may not queue. The second round shows that asking works again once the
        // first box has closed.
        for (var i = 0; i < 2; i++)
        {
            stage.Click(ask);
            stage.Click(ask);
            stage.Until(typeof(Asking)).CloseSelf();
            stage.Frames(3);
            Assert.False(stage.Windows.IsHasUI<Asking>());
        }
    }

    [Fact]
    public void ATemplateThatIsMissingOrDamagedKeepsNothingLocked()
    {
        using var stage = new Stage(("Broken", "Nonsense"));
        // The second round matters most: had the first failure left the window marked as loading,
        // the new request would be swallowed and no new fault would appear in the cleared list.
        for (var i = 0; i < 2; i++)
        {
            stage.Faults.Clear();
            stage.Windows.OpenUI<Broken>(null, true);
            stage.Frames(5);
            Assert.False(stage.Windows.IsHasUI<Broken>());
            Assert.NotEmpty(stage.Faults);
        }
    }

    [Fact]
    public void AWindowClosedWhileItLoadsNeverAppears()
    {
        using var stage = Windows();
        stage.Windows.OpenUI<A>(null, true);
        Assert.True(stage.Windows.IsLoading(typeof(A)));
        stage.Windows.CloseUI<A>();
        stage.Frames(5);
        Assert.Equal("", Shown(stage));
        // The cancelled load must not stand in the way of a later opening, which runs `Open` once.
        Assert.Equal(1, stage.Open<A>().Opened);
    }

    /// <summary>A player taps for his bag just as a battle begins.</summary>
    [Fact]
    public void AWindowWhoseGroupIsClosedWhileItLoadsNeverAppears()
    {
        using var stage = Windows(a: "uIType=Game", b: "uIType=Resident");
        stage.Windows.OpenUI<A>(null, true);
        stage.Windows.OpenUI<B>(null, true);
        // Only the Game group is closed while both windows load, so B must still arrive.
        UIRegister.Instance.CloseUI(EUIType.Game);
        stage.Frames(5);
        Assert.Equal("B", Shown(stage));
        Assert.Equal(1, stage.Open<A>().Opened);
    }

    private static void Escape(Stage stage)
    {
        stage.Window.Tap(Key.Escape);
        stage.Frames(2);
    }
}

/*
 * Checks that windows open, lay out and close properly, mostly by going through lists of screens
 * or layout files rather than testing one window. Most tests build a Stage, bring a window up
 * through Open, look through its node tree, and collect faults in a list that is asserted empty at
 * the end, so one run names them together. Use does the full click-through of a window and
 * compares counts taken before and after. InkOf and Overlap turn labels into rectangles of the
 * canvas for the test of texts. Each Stage or Rig is disposed by the test that made it, and
 * windows that share a stage are closed between rounds.
 */
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>What holds for every window there is.</summary>
public partial class WindowTests
{
    /// <summary>
    /// Twenty-one letters. EveryTextHasRoom gives it to the pets and also puts it in place of the
    /// sample names, then finds affected labels by searching for it, so it must not occur in
    /// ordinary text.
    /// </summary>
    private const string LongestName = "MaximilianWagnerBergs";

    /// <summary>How much wider they are than tests, which have no typefaces, take them for.</summary>
    private const float RealSigns = 1.05f;

    /// <summary>In units of the canvas: two pixels.</summary>
    private const float Touch = 0.02f;

    /// <summary>As when a battle ends while the main screen that it has closed was still being read.</summary>
    [Fact]
    public void AWindowThatIsAskedForWhileItIsReadComesAsItIsAndNotAsADraft()
    {
        using var rig = new Rig();
        var windows = GameUIManager.Instance;
        windows.OpenUI<UISettingScreen>(new UISettingScreenParam(ESettingMode.Other), isAsycLoad: true);
        // One frame lets the load begin without finishing. The assertion below proves that it is
        // still under way, since otherwise the close and second opening would not meet a pending
        // load.
        rig.Frames(1);
        Assert.True(AssetsBundleManager.Instance.IsPrefabComing(EAssetsType.NewUI, UIConst.UISetting));
        windows.CloseUI<UISettingScreen>();
        windows.OpenUI<UISettingScreen>(new UISettingScreenParam(ESettingMode.Other));

        // The finished window carries SpriteRows, which is what tells it from a draft here. Until
        // gives the second opening the frames it needs.
        Assert.NotNull(rig.Until(windows.GetUI<UISettingScreen>).ctrl.Node.Get<SpriteRows>());
        Assert.DoesNotContain(rig.Log, line => line.Contains("open ui error"));
    }

    /// <summary>Each opens, opens again, has everything in it clicked, and closes without leaving anything behind.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("_qe")]
    [InlineData("_dlm")]
    [InlineData("_aoqv")]
    public void EveryWindowCanBeUsedAndClosed(string edition)
    {
        var faults = new List<string>();
        List<Type> screens;
        // This stage only supplies the list of screens and is gone before the loop, in which each
        // screen gets a stage of its own. What one window leaves behind thus can't spoil the next
        // one's counts.
        using (var stage = Stage.In(edition))
            screens = stage.Screens;
        foreach (var screen in screens)
        {
            try
            {
                using var stage = Stage.In(edition);
                Use(stage, screen);
                // A click may ask for a window that is still to be built.
                faults.AddRange(stage.Faults.Where(f => !f.Contains("no layout template")).Select(f => $"{screen.Name}: {f}"));
            }
            catch (Exception e)
            {
                // Failed assertions in Use arrive here as exceptions too, so a window that breaks
                // is noted and the rest are still tried.
                faults.Add($"{screen.Name}: {e}");
            }
        }

        Assert.True(faults.Count == 0, $"{faults.Count} faults\n" + string.Join("\n\n", faults));
    }

    /// <summary>A file for each, with all that its controller needs.</summary>
    [Fact]
    public void EveryLayoutBinds()
    {
        using var stage = new Stage();
        var faults = new List<string>();
        var files = Directory.GetFiles(UITemplates.Folder!, "*.ui").Order().ToList();
        // Shared parts are read with the windows that use them.
        var parts = files.SelectMany(f => Regex.Matches(File.ReadAllText(f), @"\buse +(\w+)")).Select(m => m.Groups[1].Value).ToHashSet();
        // A layout named after "use" in some other file is not read by itself, because it may lack
        // what the window around it provides. With "use Foo" in one file, Foo.ui is skipped here.
        foreach (var file in files.Where(f => !parts.Contains(Path.GetFileNameWithoutExtension(f))))
        {
            try
            {
                var window =
                    Layouts.Read(Path.GetFileName(file), File.ReadAllText(file), name => File.ReadAllText(UITemplates.PathOf(name)));
                // Binding can succeed while a sprite slot is still unfilled, so the slots are
                // asked for separately.
                foreach (var owner in window.AllDown<SpriteRows>())
                    faults.AddRange(SpriteSlots.Missing(owner.Node).Select(slot => $"{Path.GetFileName(file)}: {slot}"));
                // Reports scroll views whose content has no LayoutGroup but holds a direct child
                // that sizes itself by FitSize. Nothing would then stretch the content as that
                // child grows. Children with a UISubCtrlBase are exempt.
                faults.AddRange(window.AllDown<ScrollView>().Where(view => view.Content is { } content && content.Get<LayoutGroup>() == null
                    && content.Children.Any(part => part.Get<FitSize>() != null && part.Get<UISubCtrlBase>() == null))
                    .Select(view => $"{Path.GetFileName(file)}: {view.Node.Name} doesn't reach the end of what grows in it"));
            }
            catch (LayoutErrors e)
            {
                // One exception carries several errors, a line for each. Splitting at the line
                // feed keeps them as separate faults.
                faults.AddRange(e.Message.Split((char)10));
            }
        }

        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>Roles and pets may have names of twenty-one letters, which are set smaller where they would run over something. No text
    /// lies over another, either.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("_qe")]
    [InlineData("_dlm")]
    [InlineData("_aoqv")]
    public void EveryTextHasRoom(string edition)
    {
        using var stage = Stage.In(edition);
        // The names must be long before the first window opens, because the windows take them from
        // the role when they fill their labels.
        foreach (var pet in Singleton<Role>.Instance.petInfos.Values)
            pet.name = LongestName;
        // The same label is read again after each tab, so a set keeps a repeated fault from being
        // listed twice, and sorting keeps the report in a steady order.
        var faults = new SortedSet<string>();
        foreach (var screen in stage.Screens.Where(screen => !screen.Name.StartsWith("UITest", StringComparison.Ordinal)))
        {
            Open(stage, screen);
            Read(screen);
            // The tabs that are off are listed once, before the first click. Clicking changes
            // IsOn, so a query evaluated along the way would shift under the loop.
            foreach (var tab in stage.Until(screen).ctrl.Node.AllDown<Toggle>(hidden: false).Where(tab => !tab.IsOn).ToList())
            {
                stage.Click(tab);
                Read(screen);
            }

            stage.Windows.CloseAllUI();
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Read(Type screen)
        {
            // A line of the chat leaves room for its channel.
            var texts = stage.Until(screen).ctrl.Node.AllDown<Label>(hidden: false)
                .Where(label => label.Enabled && label.Text.Trim().Length > 0 && !label.Text.StartsWith("<size=10><nobr>"))
                .Select(label => (Label: label, Ink: InkOf(label))).Where(text => text.Ink.Width > 0 && text.Ink.Height > 0).ToList();
            // Starting after i compares each pair once and no label with itself. Both width and
            // height of the common area must exceed Touch, so texts that merely meet at an edge
            // pass.
            foreach (var (i, (label, ink)) in texts.Index())
                faults.UnionWith(texts.Skip(i + 1).Where(other => Overlap(ink, other.Ink) is { Width: > Touch, Height: > Touch })
                    .Select(other => $"{screen.Name}: {label.Text} lies over {other.Label.Text}"));

            // What is typed scrolls in its field; that of a new role begins with a name drawn by chance.
            foreach (var label in stage.Windows.uiRoot.AllDown<Label>(hidden: false)
                .Where(label => !label.Wrap && !label.Shrinks && label.Node.Parent?.Get<TextField>() == null))
            {
                var text = Names().Replace(label.Text, LongestName);
                // A label passes on if it holds a sample name, now replaced, or a pet's name that
                // was long from the start. One with FitSize grows with its text and can't run over
                // its own box.
                if (!text.Contains(LongestName) || label.Node.Get<FitSize>() != null)
                    continue;
                label.Text = text;
                // Laid is read after the new text is set, so it measures the long name. With a box
                // 100 wide, a text of 96 is a fault, as 96 * 1.05 = 100.8, while one of 95 passes
                // with 99.75.
                if (label.Laid.Width * RealSigns > label.Node.Box!.Rect.Width)
                    faults.Add($"{screen.Name}: {label.Node.Parent?.Name}/{label.Node.Name}, {text}");
            }
        }
    }

    /// <summary>Whoever is used to it from one question may press without reading in the next.</summary>
    [Fact]
    public void TheButtonOnTheLeftAgrees()
    {
        using var stage = new Stage();
        string[] agreeing = ["確定", "同意", "接受", "全部接受", "完成", "領取", "看牌"], refusing = ["取消", "拒絕", "婉拒", "全部婉拒", "不要"];
        var (pairs, faults) = (0, new List<string>());
        foreach (var screen in WindowSheet.Screens)
        {
            Open(stage, screen);
            // A button is known by the first label beneath it and placed by its lower left corner.
            // Without a label its text is null, which matches neither list.
            var buttons = stage.Until(screen).ctrl.Node.AllDown<ButtonBase>()
                .Select(button => (button.Node.Parent, Text: button.Node.AllDown<Label>().FirstOrDefault()?.Text,
                    From: button.Node.Box!.Corners.LowerLeft))
                .ToList();
            foreach (var yes in buttons.Where(button => agreeing.Contains(button.Text)))
            {
                // Two buttons are a pair if they share a parent and stand on the same line, their
                // lower edges less than Touch apart. Buttons stacked above each other have no left
                // and right to check.
                foreach (var no in buttons.Where(no =>
                    no.Parent == yes.Parent && refusing.Contains(no.Text) && Math.Abs(no.From.Y - yes.From.Y) < Touch))
                {
                    pairs++;
                    if (no.From.X < yes.From.X)
                        faults.Add($"{screen.Name}: {no.Text}, {yes.Text}");
                }
            }

            stage.Windows.CloseAllUI();
        }

        // The lower limit on pairs keeps the test from passing when the labels are reworded or the
        // search finds nothing. Change the two word lists along with the texts on the buttons.
        Assert.True(pairs > 20 && faults.Count == 0, $"{pairs} pairs\n" + string.Join('\n', faults));
    }

    /// <summary>What is seen of a text, in units of the canvas.</summary>
    private static Rect InkOf(Label label)
    {
        const float high = 0.8f;                                           // signs leave room above and below
        var (box, size) = (label.Node.Box!.Rect, label.Laid);
        var (low, top) = label.Node.Box.Corners;
        // Box.Rect and Laid are in the node's own units, the corners in those of the canvas. Their
        // quotient converts the size of the text, including any scaling by parents.
        var scale = (top - low) / new Vector2(box.Width, box.Height);
        var (width, height) = (size.Width * scale.X, size.Height * scale.Y * high);
        // The free space beside the text is shared out by alignment. In a box from x = 1 to 3, a
        // text 0.5 wide starts at 1 for Start, 1.75 for Middle and 2.5 for the end. Y grows
        // upwards, so Down is reversed and Start lies at the top.
        var ink = new Rect(low.X + Part(label.Across) * (top.X - low.X - width), low.Y + (1 - Part(label.Down)) * (top.Y - low.Y - height),
            width, height);
        for (var node = label.Node.Parent; node != null; node = node.Parent)
        {
            if (node.Get<ClipArea>() == null)
                continue;
            var (from, to) = node.Box!.Corners;
            // Every clipping ancestor cuts the rectangle further. A text scrolled wholly out of
            // view ends with a width or height of zero or less, which the caller filters out.
            ink = Overlap(ink, new(from.X, from.Y, to.X - from.X, to.Y - from.Y));
        }

        return ink;

        static float Part(Align align) => align switch { Align.Start => 0, Align.Middle => 0.5f, _ => 1 };
    }

    /// <summary>
    /// Rectangles that don't meet give a negative width or height instead of an empty result. With
    /// a from 0 to 2 and b from 3 to 4, x is 3 and the width 2 - 3 = -1. Callers must therefore
    /// test both sizes.
    /// </summary>
    private static Rect Overlap(Rect a, Rect b)
    {
        var (x, y) = (Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        return new(x, y, Math.Min(a.X + a.Width, b.X + b.Width) - x, Math.Min(a.Y + a.Height, b.Y + b.Height) - y);
    }

    /// <summary>Every sprite that a window's layout names has an image to go to.</summary>
    [Fact]
    public void EverySpriteHasItsImage()
    {
        using var stage = new Stage();
        var faults = new List<string>();
        foreach (var screen in WindowSheet.Screens)
        {
            var template = UITemplates.Load(Samples.Screen(screen));
            // Comparing with true catches three cases at once: no template, a template without a
            // controller, and a controller of the wrong type. A missing template then has no
            // sprites to go through.
            if (template?.Get<UICtrlBase>()?.GetType().IsAssignableTo(UITemplates.ControllerOf(screen)) != true)
                faults.Add($"{screen.Name}: no template with its controller");
            foreach (var owner in template?.AllDown<SpriteRows>() ?? [])
                faults.AddRange(SpriteSlots.Missing(owner.Node).Select(slot => $"{screen.Name}: {slot}"));
        }

        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>
    /// Opens windows whose contents come from the server and looks at them without running further
    /// frames here, so that what a window shows at first is what counts.
    /// </summary>
    [Fact]
    public void NothingIsCalledEmptyOrTakenBeforeTheServerHasAnswered()
    {
        using var stage = new Stage();
        var notices = (UIMessageCtrl)stage.Open<UIMessageScreen>(new UIMessageScreenParameter([])).ctrl;
        var blocked = (UIGoodFriendBlacklistCtrl)stage.Open<UIGoodFriendBlacklistScreen>().ctrl;
        var released = (UIHuiShouPetCtrl)stage.Open<UIHuiShouPetScreen>().ctrl;
        var pets = (UIPetPanelCtrl)stage.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.HuiShou, -1)).ctrl;
        // The signs are checked by their own Active flag. Without this, a sign could be off merely
        // because its page isn't the one in use, and the test would prove nothing.
        Assert.True(pets.huiShouCtrl!.Node.ActiveInTree);
        var drawn = (UIXiSuiRZCtrl)Sample<UIXiSuiRZScreen>();
        var parcels = (UIGetMailFujianCtrl)Sample<UIGetMailFujianScreen>();
        var letters = (UIChatLogCtrl)stage.Open<UIChatLogScreen>(new UIChatLogScreenParameter(2, "", "", [])).ctrl;
        var invited = (UITeamInvitaCtrl)Sample<UITeamInvitaScreen>();
        var signIn = (UINewMeiRiQianDaoCtrl)Sample<UINewMeiRiQianDaoScreen>();
        var payments = (UINewStonePayCtrl)Sample<UINewStonePayScreen>();
        // The sign of this page matters only while the page is shown, so its tab is switched on
        // first.
        payments.togbaoJ!.NewIsOn = true;
        Assert.True(payments.baoji.Node.ActiveInTree);
        Node[] signs =
        [
            notices.noInfo, blocked.noInfo, released.empty, pets.huiShouCtrl.empty, drawn.none, parcels.noInfo, letters.noInfo,
            invited.goEmpty, payments.baoji.noInfo, signIn.togBox1.imgOk.Node, signIn.imgBox1.Node,
        ];
        Assert.DoesNotContain(true, signs.Select(sign => sign.Active));

        UICtrlBase Sample<S>() where S : ScreenBase => stage.Open<S>(Samples.ParameterOf(typeof(S))).ctrl;
    }

    /// <summary>
    /// Counts listeners, nodes and tasks, puts the window through its paces and expects the counts
    /// back. The frame beforehand lets the fresh stage settle, or its own start would be taken for
    /// something the window left.
    /// </summary>
    private static void Use(Stage stage, Type screen)
    {
        var windows = stage.Windows;
        stage.Frames(1);
        var (listeners, nodes, tasks) = (Stage.Listeners, windows.uiRoot.Children.Count, Stage.Tasks);
        Open(stage, screen);
        Open(stage, screen);
        // The widgets are looked up anew on each round, because a click may add, hide or rebuild
        // them. The index moves on regardless, and a place that has become empty is skipped.
        for (var i = 0; i < stage.Until(screen).ctrl.Node.AllDown<IPointerClick>(hidden: false).Count; i++)
        {
            if (stage.Until(screen).ctrl.Node.AllDown<IPointerClick>(hidden: false).ElementAtOrDefault(i) is Component widget)
                stage.Click(widget);
            // Windows opened by the click are closed before the next one, so they don't pile up.
            // The copy by ToList is needed because closing changes the container being walked.
            foreach (var other in windows.uiContainer.Values.Where(s => s.GetType() != screen).ToList())
                windows.CloseUI(other);
            if (!windows.IsHasUI(screen))
                Open(stage, screen);
        }

        // The screen is kept in a variable because its list of sub-screens is checked after it has
        // been closed.
        var open = stage.Until(screen);
        windows.CloseUI(open);
        stage.Frames(2);
        windows.CloseAllUI();
        stage.Seconds(3);
        // A click may have asked a server that is not there.
        Frames.Until(() => Stage.Tasks <= tasks, () => stage.Faults);

        // An answer that came late may have opened a message.
        windows.CloseAllUI();
        stage.Frames(2);
        // Listeners and nodes must match the start exactly, and the closed screen must hold no
        // sub-screens. This comes after the waiting and the second CloseAllUI, so late answers
        // don't count against the window.
        Assert.Equal(listeners, Stage.Listeners);
        Assert.Equal((nodes, tasks, 0), (windows.uiRoot.Children.Count, Stage.Tasks, open.subScreenList.Count));
    }

    /// <summary>
    /// Waits until the window is there and then runs five more frames, so that callers measure or
    /// click a window that has been filled and laid out.
    /// </summary>
    private static void Open(Stage stage, Type screen)
    {
        stage.Windows.OpenUI(screen, Samples.ParameterOf(screen), true);
        stage.Until(screen);
        stage.Frames(5);
    }

    /// <summary>Those of the people in the sample data.</summary>
    [GeneratedRegex("晨星旅人|流光|小夏|月見草|青禾|小米粒|烈焰小龍")]
    private static partial Regex Names();
}

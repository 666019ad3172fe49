/*
 * Fills a window with typed or chosen input and compares its visible text before and after
 * something gets in the way. Filled supplies each case as the window to read, a way to open it, a
 * way to fill it and the presses that send it off. One test loses the line, then has the server
 * refuse, then lets the request through; another closes the window from outside and then by its
 * own button. The last checks that Reopening isn't misled by input left over. Prepare has to run
 * before a case is opened, since several look up its items in the client's Role.
 */
using Benchmarks;
using Server;

namespace Tests;

/// <summary>What has been typed and chosen stays in its window until the server has done what was asked.</summary>
public sealed class KeptInputTests : IDisposable
{
    private const long Bread = 2001, FireGem = 19627, EmptyBook = 2018, WishEgg = 2026;
    private const string Name = "小火", Yes = "UIConfirmMsgBox/mBtnYes";

    /// <summary>Nothing stands against them.</summary>
    private static readonly string[] _settings = [UIConst.UIZiDongJiaDian, UIConst.UIZhuanHuanZhanCong, UIConst.UIZhiHuiDou];

    private readonly Rig _game = new();

    private Player Me => _game.Player;
    private static Role Role => Singleton<Role>.Instance;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>A window, how it is opened and filled, and what is pressed in it then.</summary>
    public static readonly TheoryData<string, Action<Rig>, Action<Rig>, string[]> Filled = new()
    {
        { UIConst.UIInputMsgBox, game => OpenBox<UIPetPanelScreen>(game, "btnName"), Rename, ["UIInputMsgBox/btnOk"] },
        { UIConst.UIInputMsgBox, game => OpenBox<UIRoleShowScreen>(game, "btnChangeName"), Rename,
            ["UIInputMsgBox/btnOk", "UIConfirmMsgBox/mBtn"] },
        {
            UIConst.UIMailEnclosure,
            game => game.Open<UIMailEnclosureScreen>(new UIMailEnclosureScreenParameter { rid = 900_010_101, text = Name }),
            game => Press(game, "reusePet/cellClone1/btn", "UIMailEnclosure/btnPut", "reuseBag/cellClone0/btn", "UIMailEnclosure/btnPut"),
            ["UIMailEnclosure/btn", Yes]
        },
        {
            UIConst.UIBourse, game =>
            {
                game.Open<UIBourseScreen>(new UIBourseScreenParameter(false));
                // Choosing the page belongs to opening, not filling: the second test opens the
                // window again and compares at once, so it has to land on the same page by itself.
                Press(game, "tog2");
            },
            game => Press(game, "bourseAddedCtrl/cellClone0/btn", "bourseAddedCtrl/add", "bourseAddedCtrl/addsell"),
            ["bourseAddedCtrl/btnSell", Yes]
        },
        {
            UIConst.UIBourse, game =>
            {
                game.Open<UIBourseScreen>(new UIBourseScreenParameter(false));
                // The same window on its page for pets, which has its own controls and button.
                Press(game, "tog2", "togPet");
            },
            game => Press(game, "bagLayout/cellClone1/btn", "bourseAddedPetCtrl/add"),
            ["bourseAddedPetCtrl/btnSell", Yes]
        },
        {
            UIConst.UISwapSpiritStone,
            game => game.Open<UISwapSpiritStoneScreen>(),
            _ => ((UISwapSpiritStoneCtrl)Windows.GetUI<UISwapSpiritStoneScreen>()!.ctrl).stoneItemCtrls[2].valueAdd.Num = 2,
            ["btnExchange"]
        },
        {
            UIConst.UIExtractSkills,
            game => game.Open<UIExtractSkillsScreen>(new UIExtractSkillsScreenParam(
                (int)Role.itemInfos.Values.Single(item => item.itemId == EmptyBook).itemIndex, Role)),
            game => Press(game, "UIExtractSkills/scrollRect/btnHead"),
            ["UIExtractSkills/btnOk", Yes]
        },
        {
            UIConst.UIZiDongJiaDian,
            game => game.Open<UIZiDongJiaDianScreen>(new UIZiDongJiaDianScreenParameter(null, Role)),
            game => Press(game, "UIZiDongJiaDian/cellClone0/btn", "UIZiDongJiaDian/btnDown"),
            ["UIZiDongJiaDian/btnOK"]
        },
        {
            UIConst.UIZhuanHuanZhanCong,
            game => game.Open<UIZhuanHuanZhanCongScreen>(new UIZhuanHuanZhanCongScreenParameter(Role, null,
                levels => ClientSendProtocolMsg.SendNomalSettingHandlePet(-1, -1, null, levels, 0))),
            game => game.Find("txtZhuanHuan").Get<TextField>()!.EditEnded.Raise("50"),
            ["UIZhuanHuanZhanCong/btnOk"]
        },
        {
            UIConst.UIZhiHuiDou,
            game => game.Open<UIZhiHuiDouScreen>(new UIZhiHuiDouScreenParameter(Role, null,
                food => ClientSendProtocolMsg.SendNomalSettingEatExpItem(null, food, 0))),
            game => Press(game, "UIZhiHuiDou/cellClone1/btn"),
            ["UIZhiHuiDou/btnOk"]
        },
        {
            UIConst.UICustomMM,
            game => game.Open<UICustomMMScreen>(new UICustomMMScreenParameter(
                (int)Role.itemInfos.Values.Single(item => item.itemId == WishEgg).itemIndex, Role)),
            game => Press(game, "mMItemCtrl1/subtract", "mMItemCtrl3/subtract", "mMItemCtrl3/subtract"),
            ["UICustomMM/btnOk"]
        },
        {
            UIConst.UIFaBuXuanShang, game =>
            {
                game.Open<UIXuanShangScreen>(new UIXuanShangScreenParameter(1));
                // The window under test is reached through another one, so the name in the first
                // column is the one this button brings up, not the screen opened above.
                Press(game, "shangMyCtrl/btnFabu");
            },
            game => Press(game, "UIFaBuXuanShang/reuseLayout/cellClone1/txtName", "UIFaBuXuanShang/tog4", "btnJiaGeRight",
                "rightCtrl/reuseLayout/cellClone2/btn"),
            ["rightCtrl/btnFB", Yes]
        },
    };

    [Theory]
    [MemberData(nameof(Filled))]
    public void StaysUntilItIsDone(string window, Action<Rig> open, Action<Rig> fill, string[] pressed)
    {
        Prepare();
        open(_game);
        fill(_game);
        _game.Frames(10);
        // Taken after ten frames, so that the window has settled and later differences come from
        // the presses alone.
        var filled = Read(window);
        // A window that didn't open reads as an empty text, and two empty texts would pass the
        // comparisons below.
        Assert.NotEmpty(filled);

        // The request can't be done without the line, so the window must still read as it was
        // filled.
        _game.LoseTheLine(() => Press(_game, pressed));
        Assert.Equal(filled, Read(window));

        // Settings cost neither goods nor money, so taking those away wouldn't make the server
        // refuse them.
        if (!_settings.Contains(window))
            Refuse();
        Press(_game, pressed);
        _game.Frames(10);
        // A closed window reads as empty text, so closing and clearing both count as done.
        Assert.NotEqual(filled, Read(window));

        // For the server the role has nothing left to do it with.
        void Refuse()
        {
            // ToList copies the entries before the dictionaries are cleared; without the copies
            // nothing could be put back, and the last press of the test would be refused too.
            var (items, pets, diamonds, stones) = (Me.Items.ToList(), Me.Pets.ToList(), Me.Role.denar, Me.Role.stone);
            Me.Items.Clear();
            Me.Pets.Clear();
            (Me.Role.denar, Me.Role.stone) = (0, 0);
            Press(_game, pressed);
            _game.Frames(5);
            // Checked before the goods return, while the refusal is the only answer the window has
            // had.
            Assert.Equal(filled, Read(window));
            items.ForEach(item => Me.Items.Add(item.Key, item.Value));
            pets.ForEach(pet => Me.Pets.Add(pet.Key, pet.Value));
            (Me.Role.denar, Me.Role.stone) = (diamonds, stones);
        }
    }

    [Theory]
    [MemberData(nameof(Filled))]
    public void OutlastsABattleButNotTheCross(string window, Action<Rig> open, Action<Rig> fill, string[] pressed)
    {
        if (window == UIConst.UIExtractSkills)                              // a single tap
            return;
        Prepare();
        open(_game);
        _game.Frames(10);
        var empty = Look();
        fill(_game);
        _game.Frames(10);
        var filled = Look();
        // If filling changed nothing that Look can see, the two comparisons below would hold
        // whatever the window remembered.
        Assert.True(empty != filled, string.Join(' ', pressed));

        // Closes the windows of this type without a press on their cross, so what was begun should
        // be there on reopening.
        UIRegister.Instance.CloseUI(EUIType.Game);
        _game.Frames(3);
        open(_game);
        _game.Frames(10);
        Assert.Equal(filled, Look());

        // Here the player closes the window, which gives up the input: the next opening must look
        // as it did before filling.
        _game.Click($"{window}/btnClose");
        _game.Frames(3);
        open(_game);
        _game.Frames(10);
        Assert.Equal(empty, Look());

        // Rows may come in another order, and which of them is marked needn't be remembered.
        string Look() => string.Join('|', [.. Read(window).Split('|').Order(StringComparer.Ordinal), .. Windows.uiRoot.Children
            .Where(root => root.Name == window).SelectMany(root => root.AllDown<Image>(hidden: false))
            .Select(image => image.Node.Name).Where(name => name != "imgSelect").Order(StringComparer.Ordinal)]);
    }

    /// <summary>The benchmarks compare windows in which the player may have begun something long before.</summary>
    [Fact]
    public void IsNoFaultOfAWindowThatIsOpenedAnew()
    {
        Prepare();
        var egg = new UICustomMMScreenParameter((int)Role.itemInfos.Values.Single(item => item.itemId == WishEgg).itemIndex, Role);
        _game.Open<UICustomMMScreen>(egg);
        // Leaves a changed amount behind, which the window would show again if Reopening didn't
        // allow for it.
        Press(_game, "mMItemCtrl1/subtract");
        UIRegister.Instance.CloseUI(EUIType.Game);
        Pass(1);

        Reopening.Open(typeof(UICustomMMScreen), egg, Pass);
        // Null means that Compare found nothing to report.
        Assert.Null(Reopening.Compare(Windows.GetUI<UICustomMMScreen>()!, Pass));

        // Turns seconds into frames of a tenth each, rounded up so that no less time passes than
        // asked: 1 gives 10 frames, 0.25 gives 3.
        void Pass(double seconds) => _game.Frames((int)Math.Ceiling(10 * seconds), 0.1);
    }

    private void Prepare()
    {
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 5000), (ECurrecyType.Diamond, 5000));
        // The test between the ids 2018 and 2026 holds for EmptyBook and WishEgg, which come
        // singly because Filled finds them with Single, and that throws on a second entry. Bread
        // and FireGem come in fives, to leave amounts to choose from.
        foreach (var thing in new[] { Bread, FireGem, EmptyBook, WishEgg })
            _game.World.Bag.Give(Me, thing, thing >= EmptyBook && thing <= WishEgg ? 1 : 5);
        foreach (var kind in new[] { 1001, 1003 })
            _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(kind)!, 30);
        _game.Frames(10);
    }

    /// <summary>
    /// Joins the visible labels in tree order, so a changed text, a missing row or another order
    /// all make a difference; Look sorts them where order shouldn't count.
    /// </summary>
    private static string Read(string window) => string.Join('|', Windows.uiRoot.Children
        .Where(root => root.Name == window && root.ActiveInTree)
        .SelectMany(root => root.AllDown<Label>(hidden: false)).Select(label => label.Text));

    /// <summary>
    /// Clicks in the given order and runs no frames of its own, so a path into a confirmation has
    /// to follow the button that raises it.
    /// </summary>
    private static void Press(Rig game, params string[] paths)
    {
        foreach (var path in paths)
            game.Click(path);
    }

    /// <summary>
    /// Builds the path from the opened window's own node name, so that a button of the same name in
    /// another window isn't meant.
    /// </summary>
    private static void OpenBox<S>(Rig game, string button) where S : ScreenBase =>
        game.Click($"{game.Open<S>().ctrl.Node.Name}/{button}");

    private static void Rename(Rig game) => game.Find("UIInputMsgBox/m_Input").Get<TextField>()!.Text = Name;
}

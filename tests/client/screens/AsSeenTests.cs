/*
 * Plays the client against a server whose world the tests can reach directly, and checks what is
 * paid, kept or shown when something changes under the player's hand. Gain and Own first stock the
 * player, then a window is opened and pressed through the rig. BeforeTheAnswerTo holds answers
 * back, so that a second action falls between a request and its reply. Me is the server's record
 * of the player and Role the client's, and a change in one reaches the other only while frames
 * run.
 */
using Server;

namespace Tests;

/// <summary>What is paid, kept or taken is what the player saw, also when an answer comes between his looking and his press.</summary>
public sealed class AsSeenTests : IDisposable
{
    /// <summary>
    /// Kinds of things, not places in the bag: one piece is found by its itemId but shown by its
    /// itemIndex.
    /// </summary>
    private const long Coal = 3002, Luck = 3015, Stone = 3016, Hat = 1106, NewHat = 1206, SilverHat = 1306;

    private readonly Rig _game = new();

    private Player Me => _game.Player;
    private static Role Role => Singleton<Role>.Instance;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The server chooses the index, so the new pet is the key that wasn't there before. What comes
    /// back is the client's record, awaited until it exists; the server's lies in Me.Pets under the
    /// same index.
    /// </summary>
    private PetInfo Own(long kind, long level = 10)
    {
        var before = Me.Pets.Keys.ToHashSet();
        _game.World.Pets.Give(Me, _game.World.Tables.GetMonsterByID(kind)!, level);
        var index = Me.Pets.Keys.First(key => !before.Contains(key));
        return _game.Until(() => Role.petInfos.GetValueOrDefault(index));
    }

    /// <summary>
    /// Called without things it still fills the purse, which is all that buying a place for a skill
    /// needs.
    /// </summary>
    private void Gain(params (long Id, int Number)[] things)
    {
        _game.World.Bag.Earn(Me, (ECurrecyType.Stone, 100_000), (ECurrecyType.Diamond, 100_000));
        foreach (var (id, number) in things)
            _game.World.Bag.Give(Me, id, number);
        _game.Frames(3);
    }

    private string Question() => _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text;

    /// <summary>It comes two seconds late.</summary>
    private void BeforeTheAnswerTo(Action asked, Action meanwhile)
    {
        // Twenty frames of a tenth of a second make the two seconds. The second action must run
        // before answers are let through again, and the last ten frames let the held one arrive,
        // so that checks after this call see the outcome of both.
        _game.IsAnswerLate = true;
        asked();
        _game.Frames(20, 0.1);
        meanwhile();
        _game.IsAnswerLate = false;
        _game.Frames(10);
    }

    [Fact]
    public void KeepsNoOtherResultOfAReheatingThanTheChosenOne()
    {
        var pet = Own(1003);
        Gain((Coal, 20));
        _game.Open<UIHuiLuScreen>(new UIHuiLuScreenParameter(pet, Role));
        Heat();
        _game.Until(() => Results().Count > 0 ? pet : null);
        // Read on the server before the second heating, because the press on a result of the first
        // one, made while the second is under way, must not change it.
        var before = Me.Pets[pet.petIndex].Growth;
        BeforeTheAnswerTo(Heat, () => _game.Window.Click(Results()[0].btn.Node));
        Assert.Equal(before, Me.Pets[pet.petIndex].Growth);
        Assert.Single(Me.Pets[pet.petIndex].reHeatingSave!);

        void Heat()
        {
            _game.Click("leftCtrl/btn");
            _game.Click("UIConfirmMsgBox/mBtnYes");
        }

        List<UIHuiLuRightItemCtrl> Results() => _game.Find("rightCtrl").AllDown<UIHuiLuRightItemCtrl>(hidden: false);
    }

    /// <summary>Each place costs more than the one before.</summary>
    [Fact]
    public void AQuestionNamesThePriceThatIsPaid()
    {
        var pet = Own(1003);
        Gain();
        _game.Open<UIPetPanelScreen>();
        // The first extra place costs prices[0], the second prices[1]. While the first purchase is
        // unanswered, the question still names prices[0].
        var prices = Common.m_Configs.GetConfig().extraCanLearnSkillNum;
        BeforeTheAnswerTo(() =>
        {
            AskForPlace();
            _game.Click("UIConfirmMsgBox/mBtnYes");
        }, () =>
        {
            AskForPlace();
            Assert.Contains($"{prices[0].currencyValue}", Question(), StringComparison.Ordinal);
        });
        // Nobody has asked again since: the box that was open when the answer came must have moved
        // on to the second price by itself.
        Assert.Contains($"{prices[1].currencyValue}", Question(), StringComparison.Ordinal);

        void AskForPlace()
        {
            _game.Window.Click(_game.Find("UIPetPanel").AllDown<UIPetSkillItemCtrl>(hidden: false)
                .First(cell => cell.btnLock.Node.ActiveInTree).btnLock.Node);
            _game.Frames(2);
        }
    }

    [Fact]
    public void AYesThatComesWithAnotherPriceDoesNotCount()
    {
        // The lambdas capture both variables, so setting price later changes what the open box
        // reads as well as what a Yes would pay.
        var (price, paid) = (300, 0);
        Ask(() => $"{price}", () => true, () => paid = price);
        _game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>);
        var box = (UIConfirmMsgBoxCtrl)Windows.GetUI<UIConfirmMsgBoxScreen>()!.ctrl;
        var size = box.Node.Box!.SizeDelta;
        price = 600;
        _game.Window.Click(box.mBtnYes.Node);
        _game.Frames(2);
        // The first Yes was meant for 300 while 600 was due, so it only renews the text: nothing
        // is paid and the box keeps its size. The second Yes, with 600 on view, pays 600.
        Assert.Equal(("600", 0, size), (Question(), paid, box.Node.Box.SizeDelta));
        _game.Click("UIConfirmMsgBox/mBtnYes");
        Assert.Equal(600, paid);
    }

    [Fact]
    public void EachStepTellsOfThePieceThatWasStrengthened()
    {
        Gain((Hat, 1), (NewHat, 1), (Stone, 9));
        var pieces = new[] { Hat, NewHat }.Select(kind => Role.itemInfos.Values.First(item => item.itemId == kind)).ToList();
        var page = ((UIItemQianghuaCtrl)_game.Open<UIItemQianghuaScreen>().ctrl).equipCtrl;
        _game.Frames(40);
        BeforeTheAnswerTo(() => Strengthen(pieces[0]), () =>
        {
            // The second one is refused, which nothing is told of here.
            Me.Role.stone = 0;
            Strengthen(pieces[1]);
        });
        // By now the page shows the second hat, so a result that took its piece from the page
        // would name NewHat.
        Assert.Equal(Hat, (_game.Until(Windows.GetUI<UIItemQianghuaJieGuoScreen>).param as UIItemQianghuaJieGuoParameter)?.itemId);

        void Strengthen(ItemInfo piece)
        {
            ((UIItemQianghuaEquipScreen)page.screenBase!).ShowItem(piece.itemIndex);
            _game.Click("equipCtrl/btn");
        }
    }

    [Fact]
    public void ARefineryCountsTheStonesThatAreLeft()
    {
        Gain((NewHat, 2), (Luck, 3));
        var forge = (UIItemCombinCtrl)_game.Open<UIItemCombinScreen>(new UIItemCombinScreenParameter(EUIItemCombinType.Equip)).ctrl;
        forge.leftCtrl.togRefining.isOn = true;
        EventManager.OnItemCombinSelect.BroadcastMessage(SilverHat, EUIItemCombinMode.Refining);
        _game.Frames(5);
        _game.Click("btnPutIn");
        _game.Click("itemCtrl3/btn");
        _game.Click("btnOk");
        Assert.Equal("90%", forge.rightCtrl.rightItemRefineryCtrl.success.Text);
        // Taken on the server, without a touch on the window. Two of three stones gone lower the
        // chance by twenty points, from 90% to 70%.
        _game.World.Bag.Take(Me, Luck, 2);
        _game.Frames(5);
        Assert.Equal("70%", forge.rightCtrl.rightItemRefineryCtrl.success.Text);
    }

    [Fact]
    public void AParcelOutlastsTheWordThatAnEarlierLetterHasGone()
    {
        _game.World.Create(new() { rid = 77, name = "Ben", imageId = 100000, headId = 1 });
        _game.World.Friends.Befriend(1, 77, isTold: false);
        Gain((1101, 3));
        _game.Open<UINewMailScreen>();
        _game.Click("reuseLayout/btn");
        // The letter goes out past the window's own buttons and carries nothing, so its answer
        // concerns none of what is being packed meanwhile.
        BeforeTheAnswerTo(() => ClientSendProtocolMsg.SendNewEmailMsg(77, "hi", [], [], [], 0), () =>
        {
            _game.Click("HaoYouCtrl/btnFuJian");
            _game.Click("reuseBag/cellClone0/btn");
            _game.Click("UIMailEnclosure/btnPut");
        });
        // The parcel was packed before the letter's answer came and is sent after it. Its window
        // closing upon the Yes is the sign that it was still whole.
        _game.Click("UIMailEnclosure/btn");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Frames(10);
        Assert.False(Windows.IsHasUI<UIMailEnclosureScreen>());
    }
}

/*
 * Plays through the windows for making, refining, strengthening and offering up, with the client
 * and the server's world in one Rig. Gain puts things into the player's bag on the server and lets
 * frames pass, after which the client's Role, read as Me, lists them under the same index. Open
 * brings up the forge on one of its tabs and returns its right-hand side, where a test chooses
 * things by clicks or by broadcast events. Until then waits for the answer, and the asserts
 * compare what is owned with what the windows show. Two tests check the arithmetic of the tables
 * without a window.
 */
namespace Tests;

/// <summary>Making, refining and offering up, from the forge's buttons to what the server takes and gives.</summary>
public sealed class ForgeTests : IDisposable
{
    /// <summary>
    /// Recipe 106 turns a Hat, with Ore and a Crystal, into a NewHat, and refining turns two
    /// NewHats into a SilverHat. Luck raises the chance of refining.
    /// </summary>
    private const long Hat = 1106, NewHat = 1206, Ore = 3012, Crystal = 3013, Luck = 3015, SilverHat = 1306;

    /// <summary>
    /// xUnit creates the class anew for each test, so each starts with a Rig of its own, which
    /// Dispose ends.
    /// </summary>
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    private static Role Me => Singleton<Role>.Instance;
    /// <summary>
    /// Counts on the client's side, so waiting for this number means waiting until the server's
    /// answer has arrived there.
    /// </summary>
    private static long Owned(long item) => Singleton<ItemLogic>.Instance.GetItemCount(item, 0);

    /// <summary>
    /// Gives on the server and then runs three frames, because tests look the things up in Me
    /// straight afterwards. It may be called again while a window is open, which then has to follow
    /// the change.
    /// </summary>
    private void Gain(params (long Id, int Number)[] things)
    {
        // Each call adds another 10,000, so a test that checks the exact balance calls Gain just
        // once.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 10_000));
        foreach (var (id, number) in things)
            _game.World.Bag.Give(_game.Player, id, number);
        _game.Frames(3);
    }

    /// <summary>
    /// Opens the forge, switches to the tab of the mode and only then chooses the recipe. Modes
    /// without an arm of their own land on the tab for making. The frames at the end let the page
    /// build its cells before a test looks for them.
    /// </summary>
    private UIItemCombinRightCtrl Open(EUIItemCombinMode mode, long recipe = 0)
    {
        var forge = (UIItemCombinCtrl)_game.Open<UIItemCombinScreen>(new UIItemCombinScreenParameter(EUIItemCombinType.Equip)).ctrl;
        (mode switch
        {
            EUIItemCombinMode.Refining => forge.leftCtrl.togRefining,
            EUIItemCombinMode.Pet => forge.leftCtrl.togPet,
            EUIItemCombinMode.Item => forge.leftCtrl.togItem,
            _ => forge.leftCtrl.togCombin,
        }).isOn = true;
        // With recipe 0 no message is sent and the window keeps its own first choice, which the
        // tests on the opening set and on the gems depend on.
        if (recipe > 0)
            EventManager.OnItemCombinSelect.BroadcastMessage(recipe, mode);
        _game.Frames(5);
        return forge.rightCtrl;
    }

    /// <summary>
    /// Two equal hats are held and the second is chosen, so taking simply the first one found would
    /// fail. The recipe uses up all five Ore and the one Crystal.
    /// </summary>
    [Fact]
    public void MakesAPieceOutOfTheOneThatIsChosen()
    {
        const long recipe = 106;
        Gain((Hat, 2), (Ore, 5), (Crystal, 1));
        var hats = Me.itemInfos.Values.Where(item => item.itemId == Hat).ToList();
        var page = Open(EUIItemCombinMode.Combin, recipe);
        // ToList reads the holes now, while the preview stands. Evaluated later, the query would
        // look at the page after the making.
        var holes = page.itemRightInfoCtrl.gemCtrl.gem.Where(hole => hole.Active).Select(hole => !hole.Children[0].Active).ToList();
        EventManager.OnSelectItemInfo.BroadcastMessage(hats[1], 0);
        _game.Click("itemRightInfoCtrl/btn");
        _game.Until(() => Owned(NewHat) == 1 ? "made" : null);

        // The index tells the two hats apart, which the item id can't: the one left over must be
        // the one that wasn't chosen.
        Assert.Equal((hats[0].itemIndex, 0, 0),
            (Me.itemInfos.Values.Single(item => item.itemId == Hat).itemIndex, Owned(Ore), Owned(Crystal)));
        _game.Until(GameUIManager.Instance.GetUI<UIItemCombinEffectScreen>);
        // The preview must keep its word: as many open holes as it showed are in the finished
        // piece, here exactly one.
        Assert.Equal(holes.Count(isOpen => isOpen), Me.itemInfos.Values.Single(item => item.itemId == NewHat).inslayNum);
        Assert.Equal([true], holes);
    }

    [Fact]
    public void ShowsARecipeOfAGroupThatWasUnfoldedBelowTheFirst()
    {
        const long fists = 1501;
        var page = Open(EUIItemCombinMode.Combin);
        var groups = ((UIItemCombinCtrl)GameUIManager.Instance.GetUI<UIItemCombinScreen>()!.ctrl).leftCtrl.reuseLayout;
        // Unfolds the group with index 2. Its cells are named by group and entry, so 2_0 is the
        // first recipe in it, and it exists only once the group is open.
        groups.ChangeCell(2);
        _game.Click("2_0/btn");
        Assert.Equal(DataManager.Instance.GetItemNameById(fists), page.itemRightInfoCtrl.txtName.Text);
    }

    /// <summary>
    /// The tab for gems lies within the page for making. Leaving that page for refining and coming
    /// back must keep the tab instead of falling back to equipment.
    /// </summary>
    [Fact]
    public void WhoLooksAtRefiningIsBackAtHisGemsAfterwards()
    {
        const long gem = 3101;
        var page = Open(EUIItemCombinMode.Combin);
        _game.Click("tabGem");
        _game.Click("togRefining");
        _game.Click("togCombin");
        Assert.Equal(DataManager.Instance.GetItemNameById(gem), page.itemRightInfoCtrl.txtName.Text);
    }

    [Fact]
    public void OpensOnTheSetForTheRolesLevelAndThenWhereItWasLeft()
    {
        const long silverFists = 1301, silverAxe = 1302;
        // The level has to be set before the window opens, since the opening picks the set by it:
        // at 34 that is the silver one, starting with the fists.
        Me.roleAttr.level = 34;
        Assert.Equal(DataManager.Instance.GetItemNameById(silverFists), Open(EUIItemCombinMode.Combin).itemRightInfoCtrl.txtName.Text);
        // Entry 1 of group 4 is the axe, next to the fists. After closing and opening again the
        // axe must be shown, so the last choice goes before the level, which is still 34.
        _game.Click("4_1/btn");
        GameUIManager.Instance.CloseUI<UIItemCombinScreen>();
        _game.Frames(5);
        Assert.Equal(DataManager.Instance.GetItemNameById(silverAxe), Open(EUIItemCombinMode.Combin).itemRightInfoCtrl.txtName.Text);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void SaysWhatIsMissingWhereNoPetCanBeOfferedUp(int reheats, bool isSaid)
    {
        const long coal = 3002;
        // The number is set on the server's pet and below on the client's, so the result doesn't
        // depend on which of the two was sent. One reheat in the test data stands for a
        // reheatTimes of 4.
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1001)!, 5)!.reheatTimes = reheats * 4;
        var pet = _game.Until(() => Me.petInfos.Values.SingleOrDefault());
        pet.reheatTimes = reheats * 4;
        var note = Open(EUIItemCombinMode.Pet).rightRightPetCtrl.txtNone;
        EventManager.OnClickSacrificeItem.BroadcastMessage(null, Common.m_Configs.KillPet.Single(recipe => recipe.ID == coal), null);
        _game.Frames(10);
        // The text is compared in both cases, even where the note is hidden; only its visibility
        // changes with the pet.
        Assert.Equal((isSaid, Text(TextId.NoReheatedPetHere)), (note.Node.ActiveInTree, note.Text));
    }

    /// <summary>
    /// Checks both directions: a change of the bag that has nothing to do with the piece keeps the
    /// choice, and the loss of the piece clears it.
    /// </summary>
    [Fact]
    public void TakesAChosenPieceOutOfTheRecipeOnceItIsGone()
    {
        const long recipe = 106;
        Gain((Hat, 2));
        var places = Open(EUIItemCombinMode.Combin, recipe).rightItemInfoCtrlCtrl.reuseLayout.subScreenList;
        var chosen = Me.itemInfos.Values.Last(item => item.itemId == Hat);
        EventManager.OnSelectItemInfo.BroadcastMessage(chosen, 0);
        // The Ore is given just to make the bag change. Without this step, a place that forgets
        // its choice at each change would pass the test too.
        _game.World.Bag.Give(_game.Player, Ore, 1);
        _game.Frames(3);
        Assert.Equal(chosen, places.OfType<UIItemCombinRightItemScreen>().First().Row.Chosen);
        // Client and server use the same itemIndex, so this takes exactly the chosen hat and not
        // the other one of the same kind.
        _game.World.Bag.Take(_game.Player, _game.Player.Items[chosen.itemIndex], 1);
        _game.Frames(3);
        Assert.Null(places.OfType<UIItemCombinRightItemScreen>().First().Row.Chosen);
    }

    /// <summary>
    /// Three pets fit both places. Once the first is set into place 0, the list for place 1 must
    /// offer 3 − 1 = 2.
    /// </summary>
    [Fact]
    public void APetChosenForOnePlaceIsNotOfferedForTheNext()
    {
        const long ofTwoPets = 141;
        for (var i = 0; i < 3; i++)
            _game.World.Pets.GiveFree(_game.Player, 1001, 5);
        _game.Until(() => Me.petInfos.Count == 3 ? "all" : null);
        Open(EUIItemCombinMode.Combin, ofTwoPets);
        EventManager.OnSelectItemInfo.BroadcastMessage(Me.petInfos.Values.First(), 0);
        _game.Click("rightItemInfoCtrlCtrl/cellClone1/btn");
        var choice = _game.Until(GameUIManager.Instance.GetUI<UISameItemSelecterScreen>);
        Assert.Equal(2, ((SelecterCtrl)choice.ctrl).reuseLayout.cellCount);
    }

    [Fact]
    public void TheOnlyPetIsMissingForTheNextPlaceOnceItIsChosen()
    {
        const long ofTwoPets = 141;
        _game.World.Pets.GiveFree(_game.Player, 1001, 5);
        var pet = _game.Until(() => Me.petInfos.Values.SingleOrDefault());
        Open(EUIItemCombinMode.Combin, ofTwoPets);
        var next = _game.Find("rightItemInfoCtrlCtrl/cellClone1").Get<UIItemCombinRightItemCtrl>()!;
        // As long as nothing is chosen, the one pet could go into either place, so the second
        // still invites a choice.
        Assert.True(next.imgAdd.Node.Active);
        EventManager.OnSelectItemInfo.BroadcastMessage(pet, 0);
        _game.Frames(3);
        Assert.False(next.imgAdd.Node.Active);
        // The count leaves out the pet in the first place: 0 of 1, although the player still owns
        // it.
        Assert.EndsWith(">0</color>/1", next.txtNum.Text, StringComparison.Ordinal);
    }

    /// <summary>
    /// One of two pets is in its place when the button is pressed. The client must refuse by
    /// itself, before it asks whether the pet may be taken.
    /// </summary>
    [Fact]
    public void NamesThePetThatIsMissingBeforeAnotherIsGiven()
    {
        const long ofTwoPets = 141;
        _game.World.Pets.GiveFree(_game.Player, 1001, 5);
        var pet = _game.Until(() => Me.petInfos.Values.SingleOrDefault());
        Open(EUIItemCombinMode.Combin, ofTwoPets);
        EventManager.OnSelectItemInfo.BroadcastMessage(pet, 0);
        _game.Click("itemRightInfoCtrl/btn");
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
        // The message names the whole need of the recipe, two, and not the one pet that is still
        // lacking.
        Assert.Contains($"{DataManager.Instance.GetPetNameById(1001)} × 2", NetDataManager.Instance.m_ChatList[^1].msg);
    }

    [Fact]
    public void OffersPetsThatCantBeGivenLast()
    {
        const long ofTwoPets = 141;
        for (var i = 0; i < 3; i++)
            _game.World.Pets.GiveFree(_game.Player, 1001, 5);
        // Locks the pet that comes first in the client's list, so that its place at the end can
        // only come from sorting and not from the order in which the pets arrived.
        var locked = _game.Until(() => Me.petInfos.Count == 3 ? Me.petInfos.Values.First() : null);
        locked.petLock = 1;
        Open(EUIItemCombinMode.Combin, ofTwoPets);
        _game.Click("rightItemInfoCtrlCtrl/cellClone0/btn");
        var choice = _game.Until(GameUIManager.Instance.GetUI<UISameItemSelecterScreen>);
        // The cell with the highest index is the last one offered, whatever the order in which the
        // list keeps its cells.
        Assert.Equal(locked, ((SelecterCtrl)choice.ctrl).reuseLayout.subScreenList.OfType<UISameItemSelecterItemScreen>()
            .MaxBy(cell => cell.Index)!.Row);
    }

    /// <summary>
    /// The press on the button only raises a question that names trans and level of the pet, 0 and
    /// 7. The pet must still be there on the server at that point and leaves it only after the yes.
    /// </summary>
    [Fact]
    public void TakesAPetOnlyOnceItsOwnerHasAgreed()
    {
        const long recipe = 142, wood = 3011, made = 3002;
        Gain((wood, 5));
        _game.World.Pets.GiveFree(_game.Player, 1002, 7);
        var pet = _game.Until(() => Me.petInfos.Values.SingleOrDefault());
        Open(EUIItemCombinMode.Combin, recipe);
        EventManager.OnSelectItemInfo.BroadcastMessage(pet, 0);
        _game.Click("itemRightInfoCtrl/btn");
        Assert.Contains("（0 轉 7 級）", _game.Find("mTxtContent").Get<Label>()!.Text, StringComparison.Ordinal);
        Assert.Single(_game.Player.Pets);
        _game.Click("mBtnYes");
        _game.Until(() => Owned(made) == 1 ? "made" : null);
        Assert.Empty(_game.Player.Pets);
    }

    /// <summary>
    /// Goes through a whole refining: two pieces give 60%, Luck lifts that to 100%, and the
    /// question, the yes and the result follow. Certainty matters here, because at 60% the wait for
    /// the SilverHat could fail by chance.
    /// </summary>
    [Fact]
    public void RefinesTwoPieces()
    {
        Gain((NewHat, 2), (Luck, 9));
        var page = Open(EUIItemCombinMode.Refining, SilverHat).rightItemRefineryCtrl;
        _game.Click("btnPutIn");
        // Its first list holds the hat, of which only the second is left for the second place.
        Assert.Equal("60%", page.success.Text);
        _game.Click("itemCtrl3/btn");
        _game.Click("btnOk");
        Assert.Equal("100%", page.success.Text);
        // First and Last are two different hats, as two are held. One gets a level and the other a
        // hole, so each has something to lose and the question has to name both, with +3 only at
        // the first.
        var (strengthened, drilled) = (Me.itemInfos.Values.First(item => item.itemId == NewHat),
            Me.itemInfos.Values.Last(item => item.itemId == NewHat));
        strengthened.itemUpLevel = 3;
        drilled.inslayNum++;
        _game.Click("btnSynthesis");
        var question = (UIConfirmMsgBoxCtrl)_game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>).ctrl;
        var name = DataManager.Instance.GetItemNameById(NewHat);
        Assert.Contains($"{name} +3、{name} ", question.mTxtContent.Text);
        _game.Click("mBtnYes");
        _game.Until(() => Owned(SilverHat) == 1 ? "made" : null);
        // All nine were offered, but four bring certainty.
        Assert.Equal((0, 5), (Owned(NewHat), Owned(Luck)));
        _game.Until(GameUIManager.Instance.GetUI<UIItemCombinEffectScreen>);
        // After the result the place is empty, while the chance still reads 100%.
        Assert.Equal(("100%", false), (page.success.Text, page.itemCtrl1.icon.Node.Active));
    }

    /// <summary>A failure may cost a level only where the table says so.</summary>
    [Theory]
    [InlineData(60, 50, 5, 20)]
    [InlineData(60, 50, 4, 0)]
    public void ChanceOfLoss(int rate, int share, int downLevel, int lost)
    {
        // Success in 60 of 100 leaves 40 failures, and half of them cost a level: 40 × 50 / 100 =
        // 20. In the second case the table lists a drop for level 4 only, so a failure at level 5
        // costs nothing.
        var steps = new ItemUpDefine { delInfo = [new() { upLevel = 5, rate = share }], downLevelInfo = [new() { upLevel = downLevel }] };
        Assert.Equal(lost, steps.LossChance(new() { upLevel = 5, rate = rate }));
    }

    /// <summary>
    /// Follows one piece through three situations on the same open window: quick repeated presses,
    /// a refusal by the server, and an answer that gets lost. Each part needs the state that the
    /// one before has left.
    /// </summary>
    [Fact]
    public void StrengthensThePieceShown()
    {
        const long stone = 3016;
        Gain((Hat, 1), (stone, 3));
        var hat = Me.itemInfos.Values.First(item => item.itemId == Hat);
        var page = ((UIItemQianghuaCtrl)_game.Open<UIItemQianghuaScreen>().ctrl).equipCtrl;
        _game.Frames(3);
        ((UIItemQianghuaEquipScreen)page.screenBase!).ShowItem(hat.itemIndex);
        _game.Frames(2);
        // Three presses must count as one. There are stones for three steps, so only the window's
        // own guard keeps the level at 1 and the stones at 3 − 1 = 2.
        for (var press = 0; press < 3; press++)
        {
            _game.Window.ClickAgain(page.btn.Node);
            _game.Frames(3);                                               // by the third the answer has come, its window not yet
        }

        _game.Until(() => hat.itemUpLevel == 1 ? "done" : null);
        _game.Frames(3);
        Assert.Equal((2, "+1", "+2"), (Owned(stone), page.txtNowQiangHua.Text, page.txtNextQiangHua.Text));
        Assert.Equal([4, 1, 1, 1], hat.itemUpPvPAttr!);

        _game.Until(GameUIManager.Instance.GetUI<UIItemQianghuaJieGuoScreen>);
        Assert.Equal("+0 → +1", _game.Find("UIItemQianghuaJieGuo/txtLevel").Get<Label>()!.Text);
        // Closes the result by hand, or the check after the refused press would find this old
        // window instead of none.
        GameUIManager.Instance.CloseUI<UIItemQianghuaJieGuoScreen>();

        // The server knows that the money is gone.
        _game.Player.Role.stone = 0;
        _game.Frames(40);
        _game.Click("equipCtrl/btn");
        _game.Frames(10);
        // No result window and an unchanged level together show that the server refused and the
        // client didn't run ahead of it.
        Assert.Null(GameUIManager.Instance.GetUI<UIItemQianghuaJieGuoScreen>());
        Assert.Equal(1, hat.itemUpLevel);

        // That refusal doesn't keep the player from another try, whose answer comes even after the line has broken.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 100_000));
        _game.World.Bag.Give(_game.Player, stone, 20);
        _game.Frames(40);
        // The order matters: the press goes out and its answer is lost, then the line breaks. The
        // result must still appear without the button being pressed again.
        _game.LoseTheAnswer("equipCtrl/btn");
        _game.LoseTheLine();
        _game.Until(GameUIManager.Instance.GetUI<UIItemQianghuaJieGuoScreen>);
    }

    /// <summary>
    /// Gain also brings money, so the material is the only thing lacking, and the message must name
    /// it with the amount needed.
    /// </summary>
    [Fact]
    public void NamesTheMaterialThatIsMissing()
    {
        Gain((Hat, 1));
        var page = ((UIItemQianghuaCtrl)_game.Open<UIItemQianghuaScreen>().ctrl).equipCtrl;
        ((UIItemQianghuaEquipScreen)page.screenBase!).ShowItem(Me.itemInfos.Values.First(item => item.itemId == Hat).itemIndex);
        page.btn.Clicked.Raise();
        Assert.Contains(_game.Log, line => line.Contains("需要 強化石 × 1。"));
    }

    [Fact]
    public void TheBookOpensAtThePieceShown()
    {
        Gain((Hat, 1), (NewHat, 1));
        var window = (UIItemQianghuaCtrl)_game.Open<UIItemQianghuaScreen>().ctrl;
        // The second round goes back to the first tab and shows another piece. A book that only
        // finds its place on the first opening would still have the Hat selected.
        foreach (var kind in new[] { Hat, NewHat })
        {
            window.tog1.IsOn = true;
            ((UIItemQianghuaEquipScreen)window.equipCtrl.screenBase!).ShowItem(
                Me.itemInfos.Values.Single(item => item.itemId == kind).itemIndex);
            window.tog2.IsOn = true;
            _game.Frames(10);
            // Assert.Single with a condition demands exactly one selected cell and returns it, so
            // a selection left over from the round before would fail as well.
            Assert.Equal(kind, Assert.Single(window.JianCtrl.reuseEquip.subScreenList.OfType<UIItemQianghuaTuJianEquipScreen>(),
                cell => (cell.ctrl as UIItemQianghuaTuJianEquipCtrl)?.imgSelect.GetActiveEx() == true).Row.ID);
        }
    }

    /// <summary>Things come and go while somebody thinks about the next step.</summary>
    [Theory]
    [InlineData(9, true)]
    [InlineData(0, false)]
    public void LuckStaysAsThePlayerHasChosen(int more, bool isOnAtFirst)
    {
        // Takes the first step in the tables that asks for a further item, instead of fixed ids,
        // so the test stays valid when the values change.
        var (kind, step) = Common.m_Configs.ItemUp.SelectMany(row => row.delInfo.Select(step => (row.ID, step)))
            .First(at => at.step.needItemId > 0);
        // The player holds what the step needs plus some more. With nine more luck starts switched
        // on, with exactly the needed number it starts off.
        Gain((kind, 1), ((long)step.needItemId, more + (int)step.needItemNum));
        var piece = Me.itemInfos.Values.First(item => item.itemId == kind);
        // One level below the step, so that it is the next one to be shown.
        piece.itemUpLevel = step.upLevel - 1;
        var page = ((UIItemQianghuaCtrl)_game.Open<UIItemQianghuaScreen>().ctrl).equipCtrl;
        _game.Frames(3);
        var isLucky = page.btnXingYun.Node.Children[0];
        Show();
        Assert.Equal(isOnAtFirst, isLucky.Active);
        // The click reverses the state, and showing the piece again must not set it back to what
        // the stock suggests. The third chance reads 0% just where luck is on after the click.
        _game.Click("equipCtrl/btnXingYun");
        Show();
        Assert.Equal((!isOnAtFirst, isOnAtFirst), (isLucky.Active, page.txtGai[2].Text != "0%"));

        void Show() => ((UIItemQianghuaEquipScreen)page.screenBase!).ShowItem(piece.itemIndex);
    }

    /// <summary>
    /// Fills the three slots in turn, adds Luck and makes the silver chest. One Ore of three is
    /// used, and all five pieces of Luck.
    /// </summary>
    [Fact]
    public void MakesNewThingsOutOfChosenOnes()
    {
        const long alchemist = 7009, ore = 3012, wool = 3014, chest = 2012, silver = 2013;
        Gain((ore, 3), (Crystal, 1), (wool, 1), (chest, 1), (Luck, 5));
        var window = (UICaiLiaoHeChengCtrl)_game.Open<UICaiLiaoHeChengScreen>(new UICaiLiaoHeChengScreenParameter(alchemist)).ctrl;
        _game.Frames(5);
        foreach (var (slot, thing) in new[] { ore, Crystal, wool }.Index())
        {
            // Slots are found by their Kind, and cells without a ctrl are skipped, since there
            // would be no button to click.
            var cell = window.desReuseLayout.subScreenList.OfType<UICaiLiaoHeChengPetItemScreen>()
                .First(c => c.ctrl != null && c.Row.Kind == slot);
            _game.Window.Click(((UICaiLiaoHeChengPetItemCtrl)cell.ctrl!).btn.Node);
            var choice = (UISelectItemMsgBoxScreenParameter)_game.Until(GameUIManager.Instance.GetUI<UISelectItemMsgBoxScreen>).param!;
            // Calls the callback of the selection window directly instead of clicking in it, which
            // is why the window must be closed by hand on the next line.
            choice.cb!((int)Me.itemInfos.Values.First(item => item.itemId == thing).itemIndex);
            GameUIManager.Instance.CloseUI<UISelectItemMsgBoxScreen>();
            _game.Frames(3);
        }

        EventManager.OnCGL.BroadcastMessage(5);
        _game.Click("btnCombin");
        _game.Until(() => Owned(silver) == 1 ? "made" : null);
        // The old chest was never put into a slot by the test, yet it is gone too: the making
        // takes it along with the rest.
        Assert.Equal((2, 0, 0, 0), (Owned(ore), Owned(Crystal), Owned(chest), Owned(Luck)));
    }

    /// <summary>Whoever has chosen wrongly hears why and chooses again. What he wears isn't offered, and he is told so.</summary>
    [Fact]
    public void AChoiceGoesOnUntilSomethingFits()
    {
        const long alchemist = 7009, ring = 1209, silverRing = 1309;
        Gain((ring, 1));
        _game.Open<UICaiLiaoHeChengScreen>(new UICaiLiaoHeChengScreenParameter(alchemist));
        EventManager.OnCaiLiaoHec.BroadcastMessage(Common.m_Configs.GetItemMakeForNewByID((int)silverRing)!);
        _game.Frames(3);
        var held = Me.itemInfos.Values.Single();
        // One below the 13 that the recipe asks for, so the first attempt is refused and the
        // refusal names the number.
        held.physicalAttackFix = 12;
        _game.Click("desReuseLayout/cellClone0/btn");
        _game.Click("UISelectItemMsgBox/cellClone0/btn");
        _game.Click("UISelectItemMsgBox/btnOk");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.AttackMustReach, 13)));
        held.physicalAttackFix = 13;
        // The window has stayed open with the ring still chosen, so the same button is enough once
        // the value fits.
        _game.Click("UISelectItemMsgBox/btnOk");
        Assert.Equal("1/1", _game.Find("desReuseLayout/cellClone0/txtNum").Get<Label>()!.Text);

        _game.Player.Role.level = 18;
        ClientSendProtocolMsg.SendItemEquipOn(held.itemIndex, 0);
        // Wearing is decided by the server. Only when the ring has left the bag on the client's
        // side may the place that held it count 0 of 1.
        _game.Until(() => held.itemStorge != (long)ItemStorge.BAG ? "worn" : null);
        Assert.Equal("0/1", _game.Find("desReuseLayout/cellClone0/txtNum").Get<Label>()!.Text);
        _game.Click("desReuseLayout/cellClone0/btn");
        Assert.Equal(Text(TextId.FittingIsWorn), _game.Find("UISelectItemMsgBox/hint").Get<Label>()!.Text);
    }

    /// <summary>
    /// Two ways to the same chest. The first button uses up the five wood and no money; the other
    /// leaves the wood, asks once more and takes 300 stones, so 10,000 − 300 = 9,700 remain.
    /// </summary>
    [Theory]
    [InlineData("btnSynthesis", 0, 10_000)]
    [InlineData("btnkey", 5, 9700)]
    public void MakesByTheBook(string button, int woodLeft, long stoneLeft)
    {
        const long chest = 2012, wood = 3011, wool = 3014;
        Gain((wood, 5), (wool, 2));
        _game.Open<UITipsItemSynthesisScreen>(new UITipsItemSynthesisScreenParameter((int)chest, true, MultiDataMgr<Role>.Get(), 0));
        _game.Click(button);
        if (button == "btnkey")
            _game.Click("mBtn");
        _game.Until(() => Owned(chest) == 1 ? "made" : null);
        Assert.Equal((woodLeft, stoneLeft), (Owned(wood), Me.roleAttr.stone));
    }

    /// <summary>
    /// The materials would do for two chests, as one takes five of the ten wood. So a second chest
    /// wouldn't fail for want of wood, and the count of one proves that the second click was
    /// dropped.
    /// </summary>
    [Fact]
    public void ADoubleClickMakesOne()
    {
        const long chest = 2012, wood = 3011, wool = 3014;
        Gain((wood, 10), (wool, 4));
        _game.Open<UITipsItemSynthesisScreen>(new UITipsItemSynthesisScreenParameter((int)chest, true, Me, 0));
        // The button is looked up once before the loop, and clicks fall on steps 0 and 3, a
        // twentieth of a second apart.
        for (var (button, i) = (_game.Find("btnSynthesis"), 0); i < 6; i++)
        {
            // The server hears of both before it answers.
            if (i % 3 == 0)
                _game.Window.Click(button);
            App.Step(1 / 60.0);
        }

        _game.Until(() => GameUIManager.Instance.IsHasUI<UITipsItemSynthesisScreen>() ? null : "made");
        // More frames after the window has closed give a second chest the time to arrive, if one
        // was made.
        _game.Frames(10);
        Assert.Equal(1, Owned(chest));
    }

    /// <summary>What only the forge makes isn't said to be bought or found alone.</summary>
    [Theory]
    [InlineData(3001, TextId.MadeAtForge)]
    [InlineData(1301, TextId.MadeAtForge)]
    [InlineData(3012, TextId.BoughtNotMade)]
    [InlineData(3013, TextId.FoundNotMade)]
    public void ThingsWithoutARecipeTellWhereTheyComeFrom(int thing, TextId text)
    {
        _game.Open<UITipsItemSynthesisScreen>(new UITipsItemSynthesisScreenParameter(thing, true, Me, 0));
        // Only the part before the first placeholder is compared, because the rest is filled in
        // with values that differ from thing to thing.
        Assert.StartsWith(Text(text).Split('{')[0], _game.Find("UITipsItemSynthesis/noRecipe").Get<Label>()!.Text);
    }

    /// <summary>Nothing new goes into a full bag.</summary>
    [Fact]
    public void ARecipeStaysUntilTheThingIsMade()
    {
        const long chest = 2012, wood = 3011, wool = 3014;
        // One more of each than is used, so a remainder keeps both places occupied. With exact
        // amounts the making would free places and the bag would no longer be full.
        Gain((wood, 6), (wool, 3));
        _game.Open<UITipsItemSynthesisScreen>(new UITipsItemSynthesisScreenParameter((int)chest, true, Me, 0));
        foreach (var places in new[] { 2, 3 })
        {
            // Wood and wool fill two places. With 2 nothing is made and the window stays; with 3
            // the chest fits, so one is owned and the window closes.
            _game.Player.Role.bagNum = places;
            _game.Click("btnSynthesis");
            _game.Frames(10);
            Assert.Equal((places - 2, places == 2), (Owned(chest), GameUIManager.Instance.IsHasUI<UITipsItemSynthesisScreen>()));
        }
    }

    /// <summary>What is promised in a trade can't be refined.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void OffersOnlyWhatIsFree(int promised, int listed)
    {
        Gain((NewHat, 1));
        // The only piece is marked on the client, where the list is built. With one of one
        // promised none is free, and the list stays empty.
        Me.itemInfos.Values.Single(item => item.itemId == NewHat).transCount = promised;
        var choice = _game.Open<UIRefinerySelecterScreen>(new UIRefinerySelecterScreenParam(EUISameItemSelecterScreenMode.Equip,
            [NewHat, Hat], 2, Me));
        Assert.Equal(listed, ((UIRefinerySelecterCtrl)choice.ctrl).reuseLayout.cellCount);
    }

    /// <summary>Unless nothing else fits there.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 1)]
    [InlineData(3, 2)]
    public void APieceInOnePlaceIsNotOfferedForTheOther(int held, int listed)
    {
        Gain((NewHat, held));
        var page = Open(EUIItemCombinMode.Refining, SilverHat).rightItemRefineryCtrl;
        var placed = Me.itemInfos.Values.First(item => item.itemId == NewHat);
        // The first hat goes into place 2, and then the list for the other place is opened. With
        // three held the list has two, with two it has one.
        EventManager.OnSelectItemInfo.BroadcastMessage(placed, 2);
        _game.Window.Click(page.itemCtrl1.btn.Node);
        var choice = _game.Until(GameUIManager.Instance.GetUI<UIRefinerySelecterScreen>);
        var offered = ((SelecterCtrl)choice.ctrl).reuseLayout;
        Assert.Equal(listed, offered.cellCount);
        // With a single hat the placed one is listed after all, or the list would be empty; with
        // more it must be missing.
        Assert.Equal(held == 1, offered.subScreenList.OfType<UIRefinerySelecterItemScreen>().Any(cell => cell.Row == placed));
    }

    /// <summary>
    /// One of the two hats has a level. The label of the plain one must be hidden, so exactly one
    /// text is left, not a second with +0.
    /// </summary>
    [Fact]
    public void WhoChoosesWhatToGiveSeesWhatIsStrengthened()
    {
        Gain((NewHat, 2));
        Me.itemInfos.Values.First(item => item.itemId == NewHat).itemUpLevel = 3;
        var choice = _game.Open<UIRefinerySelecterScreen>(new UIRefinerySelecterScreenParam(EUISameItemSelecterScreenMode.Equip,
            [NewHat], 2, Me));
        _game.Frames(5);
        Assert.Equal(["+3"], choice.ctrl!.Node.AllDown<UIRefinerySelecterItemCtrl>(hidden: false).Select(cell => cell.txtQianghua)
            .Where(level => level.GetActiveEx()).Select(level => level.Text));
    }

    /// <summary>Pets that fit neither species, nor score, nor class are worth nothing; species decide before classes.</summary>
    [Theory]
    [InlineData(1, 1200, 0, 3)]
    [InlineData(1, 1600, 0, 5)]
    [InlineData(1, 900, 7, 0)]
    [InlineData(2, 9000, 7, 0)]
    public void UnitsOfAPet(long species, long score, int petClass, int units)
    {
        // For species 1 a score of 1200 reaches only the first entry and gives 3, while 1600
        // reaches the second and gives 5. At 900 class 7 would bring 9, but the result is 0.
        // Species 2 isn't listed and gets 0 as well, so class doesn't count once a recipe names
        // species.
        var recipe = new KillPetDefine
        {
            killInfo = [new() { petId = 1, point = 1000, targetNum = 3 }, new() { petId = 1, point = 1500, targetNum = 5 }],
            killForAllInfo = [new() { star = 7, point = 1, targetNum = 9 }],
            reheatForAllInfo = [],
        };
        Assert.Equal(units, recipe.Units(species, score, petClass, _ => 0));
    }

    /// <summary>Whatever a recipe asks for, its card says how to come by it.</summary>
    [Fact]
    public void CardsOfMaterialsSayWhereTheyComeFrom()
    {
        const long fragment = 3004, medal = 3017;                          // their descriptions tell
        // Gathers the ids from all exchange recipes. Entries without a positive id name no item
        // and are left out, and Distinct checks each item just once.
        var needed = Common.m_Configs.ExchangeItem.SelectMany(recipe => recipe.requireInfos).Select(need => (long)need.itemId)
            .Where(id => id > 0).Distinct().ToList();
        Assert.DoesNotContain(needed, id => DataManager.Instance.GetSource(id) == "" && id is not (fragment or medal));
        // One example for each of three cards, since each is a window of its own that has to show
        // the source.
        foreach (var (card, id) in new[] { ("UIItemEquip", 1301L), ("UIItemDetails", Crystal), ("UIItemGem", 3201L) })
        {
            UITool.OpenUIItemDetailsScreen(id, null, EUIItemMode.Look, 0);
            var texts = _game.Until(() => _game.Find(card))!.AllDown<Label>(hidden: false);
            _game.Frames(3);
            Assert.Contains(texts, text => text.Text.Contains(DataManager.Instance.GetSource(id)));
        }
    }

    [Fact]
    public void SaysWhenNothingInTheBagIsTaken()
    {
        Gain((Hat, 1));
        var picker = Open(EUIItemCombinMode.Item).rightRightItemPetItemCtrl;
        // Looks for a recipe that doesn't take a Hat, the only thing in the bag, so the note must
        // appear.
        var recipe = Common.m_Configs.KillItem.Find(row => !row.killInfo.Exists(given => given.itemId == Hat))!;
        EventManager.OnClickSacrificeItem.BroadcastMessage(recipe, null, null);
        _game.Frames(3);
        Assert.True(picker.txtNone.GetActiveEx());
        // Now something that the recipe takes comes into the bag while the page is open. The note
        // must vanish without the recipe being chosen again.
        Gain((recipe.killInfo[0].itemId, 1));
        Assert.False(picker.txtNone.GetActiveEx());
    }

    /// <summary>
    /// Offers up for Crystals, first plain material, which goes at the press of the button, then
    /// equipment, which needs a yes. Luck stays in the bag throughout, as the recipe doesn't take
    /// it.
    /// </summary>
    [Fact]
    public void OffersThingsUp()
    {
        Gain((Luck, 1), (Ore, 7));
        var picker = Open(EUIItemCombinMode.Item).rightRightItemPetItemCtrl;
        var crystal = Common.m_Configs.KillItem.Find(row => row.ID == Crystal);
        EventManager.OnClickSacrificeItem.BroadcastMessage(crystal, null, null);
        _game.Frames(3);
        // Luck was given first, but the recipe takes only Ore, so Ore must stand at the top of the
        // list.
        Assert.Equal(Ore, picker.reuseLayout.subScreenList.OfType<UIItemCombinRightRightItemPetItemScreen>().First(cell => cell.Index == 0)
            .Row.Held?.itemId);
        // A thing that the recipe doesn't take can't be chosen.
        EventManager.OnClickItemCombin.BroadcastMessage(Me.itemInfos.Values.First(item => item.itemId == Ore), 5);
        // Each Ore brings one Crystal: five make five, and 7 − 5 = 2 stay in the bag.
        _game.Click("sacrifice");
        _game.Until(() => Owned(Crystal) == 5 ? "given" : null);
        Assert.Equal((2, 1), (Owned(Ore), Owned(Luck)));

        // Equipment has values of its own, so one press doesn't give it away.
        Gain((Hat, 1));
        EventManager.OnClickItemCombin.BroadcastMessage(Me.itemInfos.Values.Single(item => item.itemId == Hat), 1);
        _game.Click("sacrifice");
        // Without a yes nothing may happen, so ten frames pass before the Hat is counted. After
        // the yes it adds one Crystal to the five.
        _game.Frames(10);
        Assert.Equal(1, Owned(Hat));
        _game.Click("mBtnYes");
        _game.Until(() => Owned(Crystal) == 6 ? "given" : null);
        Assert.Equal(0, Owned(Hat));
    }

    /// <summary>The answer takes its time, and the player is quick.</summary>
    [Fact]
    public void WhatIsPutInAfterAnOfferingStaysAlone()
    {
        Gain((Ore, 7), (Hat, 1));
        var places = Open(EUIItemCombinMode.Item).rightDownitemPetCtrl;
        EventManager.OnClickSacrificeItem.BroadcastMessage(Common.m_Configs.KillItem.Find(row => row.ID == Crystal), null, null);
        EventManager.OnClickItemCombin.BroadcastMessage(Me.itemInfos.Values.First(item => item.itemId == Ore), 2);
        // While answers are held back, the offering of two Ore is under way and the Hat is put in.
        // When the answer comes, it must clear the Ore alone.
        _game.IsAnswerLate = true;
        _game.Click("sacrifice");
        EventManager.OnClickItemCombin.BroadcastMessage(Me.itemInfos.Values.First(item => item.itemId == Hat), 1);
        _game.IsAnswerLate = false;
        _game.Until(() => Owned(Crystal) == 2 ? "given" : null);
        _game.Frames(5);
        // The Hat is worth one Crystal. A 3 would mean that the Ore still counts, a 0 that the
        // answer has swept the Hat away as well.
        Assert.Equal("1", places.goodsNum.Text);
    }

    [Fact]
    public void WhatIsPutInAfterAPetWasOfferedStaysAlone()
    {
        foreach (var _ in Enumerable.Range(0, 2))
        {
            _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1002)!, 5);
            (_game.Player.Pets.Values.Last().score, _game.Player.Pets.Values.Last().status) = (350, (long)PetStatus.REST);
        }

        // Score and status were changed directly on the server's pets, so they have to be sent
        // before the client can value them.
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        _game.Frames(3);
        var (given, next) = (Me.petInfos.Values.First(), Me.petInfos.Values.Last());
        var places = Open(EUIItemCombinMode.Pet).rightDownitemPetCtrl;
        EventManager.OnClickRightPetItem.BroadcastMessage(given, true, null, 0);
        _game.Click("sacrifice");
        // Held back only now, after the question is up, so that just the answer to the yes is
        // late.
        _game.IsAnswerLate = true;
        _game.Click("mBtnYes");
        EventManager.OnClickRightPetItem.BroadcastMessage(next, true, null, 0);
        // Both pets still count, at three each for a score of 350. Once the answer has come, the
        // given one drops out and 3 remain.
        Assert.Equal("6", places.goodsNum.Text);
        _game.IsAnswerLate = false;
        _game.Frames(10);
        Assert.Equal("3", places.goodsNum.Text);
    }

    [Fact]
    public void WhatHasBeenRefinedLeavesItsPlace()
    {
        Gain((NewHat, 3), (Luck, 4));
        var page = Open(EUIItemCombinMode.Refining, SilverHat).rightItemRefineryCtrl;
        var hats = Me.itemInfos.Values.Where(item => item.itemId == NewHat).ToList();
        EventManager.OnSelectItemInfo.BroadcastMessage(hats[0], 1);
        EventManager.OnSelectItemInfo.BroadcastMessage(hats[1], 2);
        _game.IsAnswerLate = true;
        // Plain hats bring up no question, so this press already sends the request.
        _game.Click("btnSynthesis");
        EventManager.OnSelectItemInfo.BroadcastMessage(hats[2], 1);
        _game.IsAnswerLate = false;
        _game.Frames(10);
        // The third hat stands in place 1, but place 2 has been emptied by the answer, and one
        // piece alone has no chance.
        Assert.Equal("0%", page.success.Text);
        Gain((NewHat, 1));
        EventManager.OnSelectItemInfo.BroadcastMessage(Me.itemInfos.Values.Last(item => item.itemId == NewHat && item != hats[2]), 2);
        // Filling place 2 alone brings back 60%, which shows that the third hat was still in place
        // 1 and wasn't swept out with the other two.
        Assert.Equal("60%", page.success.Text);
    }

    /// <summary>Score, lock and the number that the pet brings.</summary>
    [Theory]
    [InlineData(150, 0, 1)]
    [InlineData(350, 0, 3)]
    [InlineData(350, 1, 0)]
    public void OffersPetsUp(int score, int isLocked, int gained)
    {
        const long stardust = 3001, kind = 1002;
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(kind)!, 5);
        var pet = _game.Player.Pets.Values.Last();
        pet.score = score;
        pet.petLock = isLocked;
        pet.status = (long)PetStatus.REST;
        // The values above were set on the server's pet only, so they are sent before the page is
        // opened.
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        _game.Frames(3);
        var page = Open(EUIItemCombinMode.Pet);
        EventManager.OnClickRightPetItem.BroadcastMessage(Me.petInfos[pet.petIndex], true, null, 0);
        _game.Frames(2);
        // The number shown follows the score alone: a locked pet with 350 is still displayed as 3,
        // though it can't be given.
        Assert.Equal($"{(score >= 300 ? 3 : 1)}", page.rightDownitemPetCtrl.goodsNum.Text);
        _game.Click("sacrifice");
        // For a locked pet no question is answered. The press must have no effect, so the pet
        // stays and nothing is gained.
        if (isLocked == 0)
            _game.Click("mBtnYes");
        _game.Frames(10);
        Assert.Equal((gained, isLocked == 1), (Owned(stardust), Me.petInfos.ContainsKey(pet.petIndex)));
    }

    /// <summary>
    /// The window holds a pet that the server then takes away. It must close by itself, since what
    /// it asks about no longer exists.
    /// </summary>
    [Fact]
    public void APetThatHasGoneIsNotOfferedUp()
    {
        var pet = _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1002)!, 5);
        var shown = _game.Until(() => Me.petInfos.Values.SingleOrDefault());
        _game.Open<UISacrificePetScreen>(new UISacrificePetScreenParameter(shown, null, 0));
        _game.World.Pets.Lose(_game.Player, pet);
        _game.Frames(10);
        Assert.False(GameUIManager.Instance.IsHasUI<UISacrificePetScreen>());
    }

    /// <summary>Chosen on the second page of the depot, by clicks alone.</summary>
    [Fact]
    public void OffersUpPetsOfTheDepot()
    {
        const long stardust = 3001, kind = 1002;
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(kind)!, 5);
        var pet = _game.Player.Pets.Values.Last();
        (pet.score, pet.status) = (350, (long)PetStatus.REST);
        _game.Player.Role.petDepotPlace = 2;
        // The second depot page has to be known on both sides: the line above sets it for the
        // server, this message for the client. After that the pet can be stored there.
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, petDepotPlace = 2 } });
        ClientSendProtocolMsg.SendSavePetToNewDepot(pet.petIndex, 2, false, 1);
        _game.Frames(5);
        var depot = _game.World.Depots.Of(_game.Player, isPublic: false).Pets;
        // Makes sure that the pet has arrived in the depot, or the later check for an empty depot
        // would prove nothing.
        Assert.Single(depot);

        var page = Open(EUIItemCombinMode.Pet).rightRightPetCtrl;
        _game.Frames(5);
        EventManager.OnClickDropDownItem.BroadcastMessage("", 1, false, "sacrifice");
        _game.Frames(5);
        // This is a query and not a list: it runs again at each use, so the last assert sees the
        // cells as they are after the offering.
        var stored = page.reuseLayout.subScreenList.OfType<UIItemCombinRightPetRightItemScreen>();
        _game.Window.Click(((UIItemCombinRightPetRightItemCtrl)stored.Single(cell => cell.Row.Pet != null).ctrl!).btn.Node);
        _game.Click("putIn");
        _game.Click("sacrifice");
        _game.Click("mBtnYes");
        _game.Frames(10);
        // The pet with a score of 350 brings 3, just as from the bag, and the server's depot is
        // empty.
        Assert.Equal((3, 0), (Owned(stardust), depot.Count));
        Assert.DoesNotContain(stored, cell => cell.Row.Pet != null);
    }
}

/*
 * Plays buying, exchanging, crafting, learning and quiz answers through the client's windows, with
 * a server's world behind them in the same rig. Rich and Raise change that world, Visit puts the
 * player beside a person and opens the window, and Choose picks a row. The tests then click and
 * compare the client's state (Me, Owned) with what the server received or kept (_game.Sent,
 * _game.Player). A change on one side shows on the other after some frames, so keep the order:
 * give, open, act, let frames run, assert.
 */
namespace Tests;

/// <summary>Buying, swapping, making and learning from people of the sample world,
/// from the button to what the server takes and gives.</summary>
public sealed class NpcShopTests : IDisposable
{
    private const long Grocer = 7002, Teacher = 7007, OldLady = 7008, Breeder = 7013;

    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    private static Role Me => Singleton<Role>.Instance;
    private static long Owned(long item) => Singleton<ItemLogic>.Instance.GetItemCount(item, 0);

    /// <summary>
    /// Stone and things are given on the server, on top of what is there: 99 and then 101 make 200.
    /// The three frames bring them to the client, so that a window opened next already counts them.
    /// </summary>
    private void Rich(long stone, params (long Id, int Number)[] things)
    {
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, stone));
        foreach (var (id, number) in things)
            _game.World.Bag.Give(_game.Player, id, number);
        _game.Frames(3);
    }

    /// <summary>
    /// Returns the server's pet; the client's copy is found in Me.petInfos by its petIndex. Last()
    /// is the newest only while no pet has been removed, since a dictionary may fill the gap. Score
    /// and status are written directly, so the pets are sent by hand.
    /// </summary>
    private PetInfo Raise(long kind, long level, long score)
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(kind)!, level);
        var pet = _game.Player.Pets.Values.Last();
        (pet.score, pet.status) = (score, (long)PetStatus.REST);
        _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        _game.Frames(3);
        return pet;
    }

    /// <summary>
    /// Moves the player on the server only, one step beside the coordinates in the person's row;
    /// the map is left as it is.
    /// </summary>
    private void GoTo(long npc)
    {
        var row = Common.m_Configs.GetNpcByID(npc)!;
        (_game.Player.Role.nowPos.x, _game.Player.Role.nowPos.y) = (row.x, row.y + 1);
    }

    private S Visit<S>(long npc, ScreenParameter p) where S : ScreenBase
    {
        GoTo(npc);
        var screen = _game.Open<S>(p);
        _game.Frames(5);
        return screen;
    }

    /// <summary>Chooses a row of a list as by a click, wherever it is.</summary>
    private void Choose(ReuseLayout list, int row)
    {
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, list.SelectCell(row, true));
        _game.Frames(5);
    }

    /// <summary>What the exchange takes anyway can't bring luck as well.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void APieceCountsOnlyOnce(int more, bool isIn)
    {
        var offer = Common.m_Configs.GetNpcByID(OldLady)!.composeArg.OrEmpty().Select(id => Common.m_Configs.GetExchangeItemByID(id)!)
            .First(offer => offer.petRateInfo.Exists(luck => offer.requireInfos.Exists(need => need.itemId == luck.itemId)));
        var luck = offer.petRateInfo.Find(luck => offer.requireInfos.Exists(need => need.itemId == luck.itemId))!;
        var needed = offer.requireInfos.Where(need => need.itemId == luck.itemId).Sum(need => need.itemNum);
        // One piece short of serving both uses, or just enough. If the exchange takes 10 and the
        // luck 3, the bag gets 12 or 13, and with 12 the luck must be refused although 3 pieces
        // lie there.
        Rich(1000, (luck.itemId, needed + luck.itemNum - 1 + more));
        var shop = (UIDuiHuanCtrl)Visit<UIDuiHuanScreen>(OldLady, new UIDuiHuanScreenParam(OldLady)).ctrl;
        Choose(shop.itemReuseLayout, Common.m_Configs.GetNpcByID(OldLady)!.composeArg.IndexOf(offer.ID));
        var slot = shop.transItem.AllDown<UIDuiHuanCGCtrl>(hidden: false)[offer.petRateInfo.IndexOf(luck)];
        _game.Window.Click(slot.btn.Node);
        _game.Click("UIDuiHuanFangRu/btnOk");

        Assert.Equal(isIn, ((UIDuiHuanCGScreen)slot.screenBase!).ok);
    }

    [Fact]
    public void AFullBagIsCalledFull()
    {
        static bool IsSingle(npcArgs good) => Common.m_Configs.GetItemByID(good.itemId) is { overlay: 0 };
        Rich(100_000);
        var smith = Common.m_Configs.Npc.Find(npc => npc.npcArgs.OrEmpty().Exists(IsSingle))!;
        var shop = (UINpcCommonStoreCtrl)Visit<UINpcCommonStoreScreen>(smith.ID, new UINpcCommonStoreScreenParam(smith.ID)).ctrl;
        // Only the client's bag is made full, with as many places as it has entries, so the
        // refusal is the window's. The 100000 stone keep the price from being the reason.
        Me.roleAttr.bagNum = Me.itemInfos.Count;
        var single = smith.npcArgs.FindIndex(IsSingle);
        EventManager.OnSelectNpcItem.BroadcastMessage(smith.npcArgs[single], single);
        _game.Window.Click(shop.rightCtrl.btnBuy.Node);
        _game.Frames(3);

        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.BagIsFull)));

        // One more place lets in just one piece of a good that doesn't stack. The field is written
        // directly, so the currency event is what makes the page count again.
        Me.roleAttr.bagNum++;
        EventManager.OnCurrencyChange.BroadcastMessage(Role.realCurLoginRid);
        _game.Frames(3);
        Assert.Equal(1, shop.rightCtrl.addSub.Num);
    }

    [Theory]
    [InlineData(100200001, 2031, 0, 2)]
    [InlineData(100200001, 2031, 1, 1)]
    [InlineData(100800001, 3014, 1, 1)]
    public void BeginsWithWhatATaskAsksFor(long story, long thing, int held, int offered)
    {
        // Held and offered make 2 in each row of data: the page offers what is still missing, not
        // the whole amount. Repeat with 0 adds no entry at all, rather than a gift of 0 pieces.
        Rich(0, [(3011, 1), .. Enumerable.Repeat((thing, 1), held)]);
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = new() { [story] = new() { taskId = story, taskStatus = 1 } } });
        _game.Frames(5);
        var shop = Visit<UINpcCommonStoreScreen>(Grocer, new UINpcCommonStoreScreenParam(Grocer));
        var page = ((UINpcCommonStoreCtrl)shop.ctrl).rightCtrl;

        Assert.Equal((DataManager.Instance.GetItemNameById(thing), offered), (Texts.Clean(page.txtName.Text), page.addSub.Num));
    }

    [Fact]
    public void SellsTheGoodThatIsShown()
    {
        Rich(1000);
        var shop = Visit<UINpcCommonStoreScreen>(Grocer, new UINpcCommonStoreScreenParam(Grocer));
        var (goods, page) = (Common.m_Configs.GetNpcByID(Grocer)!.npcArgs, ((UINpcCommonStoreCtrl)shop.ctrl).rightCtrl);
        Assert.Equal("1", page.addSub.txtNum.Text);

        var last = goods.FindLastIndex(good => good.currency == currencyType.stone);
        Choose(((UINpcCommonStoreCtrl)shop.ctrl).reuseLayout, last);
        _game.Click("rightCtrl/btnAdd");
        Assert.Equal($"{2 * goods[last].price}", page.txtCost.Text);

        _game.Click("rightCtrl/btnBuy");
        _game.Click("mBtnYes");
        _game.Until(() => Owned(goods[last].itemId) == 2 ? "bought" : null);
        // The request counts goods from 1 and the list from 0, hence last + 1. Two pieces are paid
        // for, as btnAdd raised the number from 1 to 2.
        Assert.Equal((1000 - 2 * goods[last].price, last + 1L),
            (Me.roleAttr.stone, _game.Sent<Npc_NpcInteract.request>().npcArg.itemShopIndex));

        // The next purchase begins like the first.
        Assert.Equal("1", page.addSub.txtNum.Text);
    }

    [Theory]
    [InlineData(5000, 999)]
    [InlineData(0, 1)]
    public void KeepsTypedNumbersWithinBounds(long typed, int taken)
    {
        // No stone is given here, so 999 and 1 are bounds of the field itself and not what the
        // player can pay.
        var shop = Visit<UINpcCommonStoreScreen>(Grocer, new UINpcCommonStoreScreenParam(Grocer));
        _game.Click("rightCtrl/btn");
        ((UIInputNumberPopupParameter)_game.Until(() => GameUIManager.Instance.GetUI<UIInputNumberPopupScreen>()).param!).typed!(typed);
        Assert.Equal(taken, ((UINpcCommonStoreCtrl)shop.ctrl).rightCtrl.addSub.Num);
    }

    [Fact]
    public void NobodyAsksForNothingOnTheKeyboard()
    {
        var shop = Visit<UINpcCommonStoreScreen>(Grocer, new UINpcCommonStoreScreenParam(Grocer));
        // The keys build on each other. Back removes the 7 and leaves 1, and the 0 after it must
        // not turn that 1 into 10.
        foreach (var (key, taken) in new[] { (Key.D7, 7), (Key.Back, 1), (Key.D0, 1) })
        {
            _game.Window.Tap(key);
            _game.Frames(5);
            Assert.Equal(taken, ((UINpcCommonStoreCtrl)shop.ctrl).rightCtrl.addSub.Num);
        }
    }

    [Theory]
    [InlineData(1104, "18~22")]
    [InlineData(2001, null)]
    public void AnEditionListsWhatAGoodDoes(int item, string? value)
    {
        var template = AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, "UINpcCommonStore_qe")!;
        var edition = Node.Copy(template, GameUIManager.Instance.uiRoot).Get<UINpcCommonStore_qe>()!;
        // Another good is shown first, so that lines left over from it would turn up in the list
        // below. 2001 has no values: no line may stay, and Trans1 is hidden.
        EventManager.OnSelectNpcItem.BroadcastMessage(new npcArgs { itemId = 1101 }, 0);
        EventManager.OnSelectNpcItem.BroadcastMessage(new npcArgs { itemId = item }, 1);
        _game.Frames(1);

        var lines = edition.trans.Children.Where(line => line.Active).Select(line => line.Children[1].Get<Label>()!.Text).ToList();
        Assert.Equal(value == null ? [] : [value], lines);
        Assert.Equal((DataManager.Instance.GetItemNameById(item), DataManager.Instance.GetItemDescriptionById(item)),
            (edition.txtName.Text, edition.txtInfo.Text));
        Assert.Equal((value != null, true), (edition.Trans1.Active, edition.Trans2.Active));
    }

    /// <summary>A client may ask for whatever it likes.</summary>
    [Theory]
    [InlineData(Grocer, 1, -5)]
    [InlineData(Grocer, 1, 999)]
    [InlineData(Grocer, 0, 1)]
    [InlineData(Grocer, 99, 1)]
    [InlineData(Breeder, 1, 1)]
    public void SellsNothingThatIsNotPaidFor(long npc, long index, long number)
    {
        Rich(100);
        GoTo(npc);
        // Goes past the window, so the server alone has to refuse. Places in the shop count from
        // 1, so 0 lies outside; a number of -5 must not pay the buyer, and 999 pieces can't be had
        // for 100 stone.
        ClientSendProtocolMsg.SendNpcInteract(npc, 300000, index, number, 0);
        _game.Frames(5);
        Assert.Equal((100L, 0), (_game.Player.Role.stone, _game.Player.Items.Count));
    }

    [Fact]
    public void TakesEachPetOnceAndMoneyForWhatItLacks()
    {
        const int wanted = 5;
        var (weak, locked) = (Raise(1001, 30, 250), Raise(1001, 30, 400));
        locked.petLock = 1;
        Rich(99);
        var window = Visit<UIDuiHuanScreen>(OldLady, new UIDuiHuanScreenParam(OldLady));
        var ctrl = (UIDuiHuanCtrl)window.ctrl;
        Choose(ctrl.itemReuseLayout, wanted - 1);
        _game.Click("btnCombin");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.SubmitPetFirst)));

        // The locked pet is offered first and must be passed over, so the weak one is what goes.
        // What it lacks is made good with 100 stone, and the player has 99.
        EventManager.OnSelectItemInfo.BroadcastMessage(Me.petInfos[locked.petIndex], 0);
        EventManager.OnSelectItemInfo.BroadcastMessage(Me.petInfos[weak.petIndex], 0);
        _game.Frames(40);
        Assert.Contains("100", ctrl.txtBuFen.Text);
        _game.Click("btnCombin");
        Assert.Contains(_game.Log, line => line.Contains("需要 <sprite name=stone>100。" + Text(TextId.StonesAreWon)));

        // 99 + 101 = 200, so 100 are left at the end. The 40 frames set the next press apart from
        // the last one, so that it isn't taken for a double click.
        Rich(101);
        _game.Frames(40);
        _game.Click("btnCombin");
        Assert.Contains("30", _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text);
        Assert.Contains(weak.petIndex, _game.Player.Pets.Keys);
        _game.Click("mBtnYes");
        _game.Until(() => Owned(3001) == 1 ? "done" : null);
        Assert.Equal((locked.petIndex, 100L), (_game.Player.Pets.Keys.Single(), Me.roleAttr.stone));
        Assert.Equal("", ctrl.txtBuFen.Text);
    }

    [Fact]
    public void BoostersRaiseTheChanceAndAreUsedUp()
    {
        const int ring = 3, clover = 3015, stardust = 3001;
        Raise(1018, 20, 150);
        Rich(0, (clover, 1), (stardust, 13));
        var ctrl = (UIDuiHuanCtrl)Visit<UIDuiHuanScreen>(OldLady, new UIDuiHuanScreenParam(OldLady)).ctrl;
        Choose(ctrl.itemReuseLayout, ring - 1);
        Assert.Equal(Text(TextId.ChanceOfSuccess, 50), ctrl.txtCg.Text);
        // ToList fixes the slots before the clicks, which may change the children. The chance goes
        // from 50 to 80: 20 for the clover, as the next test shows with its 70, and 10 for the
        // stardust.
        foreach (var slot in ctrl.transItem.Children.Where(c => c.Active).ToList())
        {
            _game.Window.Click(slot.Get<UIDuiHuanCGCtrl>()!.btn.Node);
            _game.Until(() => GameUIManager.Instance.GetUI<UIDuiHuanFangRuScreen>());
            _game.Click("UIDuiHuanFangRu/btnOk");
        }

        Assert.Equal(Text(TextId.ChanceOfSuccess, 80), ctrl.txtCg.Text);
        EventManager.OnSelectItemInfo.BroadcastMessage(Me.petInfos.Values.First(), 1);
        _game.Click("btnCombin");
        _game.Click("mBtnYes");
        // At a chance of 80 the exchange may fail, so the test waits only for what is gone either
        // way and doesn't look for the ring.
        _game.Until(() => Owned(clover) == 0 && Me.petInfos.Count == 0 ? "over" : null);
    }

    /// <summary>Another client of the player may have taken it, or he himself in a window over this one.</summary>
    [Fact]
    public void WhatHasGoneIsNoLongerPutIntoAnExchange()
    {
        const int ring = 3, clover = 3015;
        var pet = Raise(1018, 20, 0);
        Rich(0, (clover, 1));
        var ctrl = (UIDuiHuanCtrl)Visit<UIDuiHuanScreen>(OldLady, new UIDuiHuanScreenParam(OldLady)).ctrl;
        Choose(ctrl.itemReuseLayout, ring - 1);
        _game.Window.Click(ctrl.transItem.Children.First(c => c.Active).Get<UIDuiHuanCGCtrl>()!.btn.Node);
        _game.Click("UIDuiHuanFangRu/btnOk");
        EventManager.OnSelectItemInfo.BroadcastMessage(Me.petInfos[pet.petIndex], 1);
        _game.Frames(3);
        Assert.Equal((Text(TextId.ChanceOfSuccess, 70), 1), (ctrl.txtCg.Text, PutIn()));

        // Both things go on the server while the window is open. The window has to drop them by
        // itself: the chance falls from 70 back to 50 and no cell stays ticked.
        _game.World.Pets.Release(_game.Player, _game.Player.Pets[pet.petIndex]);
        _game.World.Bag.Take(_game.Player, _game.Player.Items.Values.Single(), 1);
        _game.Frames(5);
        Assert.Equal((Text(TextId.ChanceOfSuccess, 50), 0), (ctrl.txtCg.Text, PutIn()));

        int PutIn() => ctrl.desReuseLayout.Node.AllDown<UIDuiHuanPetItemCtrl>(hidden: false).Count(cell => cell.imgGou.Node.Active);
    }

    [Fact]
    public void MakesThingsOutOfMaterials()
    {
        Rich(60, (3012, 3), (3011, 4));
        Visit<UINPCCommonCombinScreen>(Breeder, new UINPCCommonCombinScreenParam(Breeder));
        var list = ((UINPCCommonCombinCtr)GameUIManager.Instance.GetUI<UINPCCommonCombinScreen>()!.ctrl).itemReuseLayout;
        Choose(list, 3);
        _game.Click("btnCombin");
        // Four tickets where five are needed. With the fifth the refusal moves on to the stone,
        // and neither press sends a request, because the client checks first.
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.TicketNeeded, DataManager.Instance.GetItemNameById(3011), 5)));
        Rich(0, (3011, 1));
        _game.Frames(40);
        _game.Click("btnCombin");
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.MaterialMissing) + "：需要 <sprite name=stone>"));
        Assert.Empty(_game.Player.Requests.OfType<Item_Compose.request>());

        Choose(list, 1);
        // Now there is enough for two: 110 stone and six of 3012, at 50 and three apiece. A second
        // making would leave 10 and 0 instead of 60 and 3.
        Rich(50, (3012, 3));
        _game.Frames(40);
        // The first is made before the second half of a double click.
        _game.Click("btnCombin");
        _game.Frames(3);
        _game.Window.ClickAgain(_game.Find("btnCombin"));
        _game.Until(() => Owned(3016) == 1 ? "made" : null);
        Assert.Equal((60L, 3L, 5L), (Me.roleAttr.stone, Owned(3012), Owned(3011)));
    }

    [Fact]
    public void TeachesAPetOnceForItsPrice()
    {
        var pet = Raise(1002, 5, 0);
        Rich(1200);
        Visit<UIPetSkillStoreScreen>(Teacher, new UIPetSkillStoreScreenParam(Teacher));
        // 1200 would pay for two lessons at 500, so the 700 left show that the second try wasn't
        // refused for want of money. By then the pet has the skill and no question comes, hence
        // mBtnYes in the first round only.
        for (var i = 0; i < 2; i++)
        {
            _game.Click("btnLearn");
            _game.Until(() => GameUIManager.Instance.GetUI<UISelectPetMsgBoxScreen>());
            _game.Click("UISelectPetMsgBox/togClick");
            _game.Click("btnSelect");
            if (i == 0)
                _game.Click("mBtnYes");
            _game.Frames(10);
        }

        Assert.Equal(700, Me.roleAttr.stone);
        Assert.Contains(Me.petInfos[pet.petIndex].skills!, skill => skill.skillId == 10);
        Assert.Single(GameUIManager.Instance.uiRoot.AllDown<Label>(hidden: false),
            label => label.Text == LanguageUtil.InOwnScript(
                Text(TextId.LearntSkill, pet.name, DataManager.Instance.GetSkillName(10, 1), "skill_10")));
    }

    [Fact]
    public void SendsTheAnswerAndNotItsLetter()
    {
        var question = Common.m_Configs.GetAnswerByID(4)!;
        Visit<UINPCAnswerScreen>(7010, new UINPCAnswerScreenParameter(4, 7010, new() { scriptId = 3098 }));
        _game.Click("UINPCAnswer/btn");
        Assert.Empty(_game.Player.Requests.OfType<Npc_NpcInteract.request>());

        var window = (UINPCAnswerCtrl)GameUIManager.Instance.GetUI<UINPCAnswerScreen>()!.ctrl;
        // Found by the answer it stands for and not by its place on the screen, which need not
        // follow the table. What the request carries is that answer's img.
        var right = window.parent.Children.Select(c => c.Get<UINPCAnswerItemCtrl>())
            .First(c => (c?.screenBase as UINPCAnswerItemScreen)?.info == question.answerInfo[0])!;
        _game.Window.Click(right.tog.Node);
        _game.Frames(2);
        _game.Click("UINPCAnswer/btn");
        Assert.Equal((question.answerInfo[0].img, 4L),
            (_game.Sent<Npc_NpcInteract.request>().npcArg.result, _game.Sent<Npc_NpcInteract.request>().npcArg.answerId));
        _game.Until(() => Me.roleAttr.stone > 0 ? "rewarded" : null);
    }
}

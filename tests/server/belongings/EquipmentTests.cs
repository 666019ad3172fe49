/*
 * Plays the client's windows for things against a real server, both held by the Rig. A click or a
 * client message goes to the server, and the tests wait with Until or let some frames pass until
 * the client has heard the result. Things exist twice: the ItemInfo that Gain returns belongs to
 * the client, while _game.Player.Items holds the server's, so it matters which of them a test
 * writes to. Some rules are tested on the server alone, without a window.
 */
namespace Tests;

/// <summary>The windows about one thing, from the button to what the server does.</summary>
public sealed class EquipmentTests : IDisposable
{
    private const long Armour = 1307, Gem = 3103, Honey = 2002;

    private readonly Rig _game = new();

    /// <summary>
    /// xUnit calls this after each case, so each one starts with a game of its own.
    /// </summary>
    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The client's view of the role. _game.Player.Role is the server's, and tests that raise the
    /// level by hand have to set both.
    /// </summary>
    private static Role Me => Singleton<Role>.Instance;

    /// <summary>
    /// Gives on the server and waits until the client knows of it. What comes back is the client's
    /// copy, which later messages keep up to date.
    /// </summary>
    private ItemInfo Gain(long id, int number = 1)
    {
        _game.World.Bag.Give(_game.Player, id, number);
        return _game.Until(() => Me.itemInfos.Values.LastOrDefault(item => item.itemId == id));
    }

    private void Show(ItemInfo item, EUIItemMode mode) => UITool.OpenUIItemDetailsScreen(item.itemId, item, mode, 0);

    [Theory]
    [InlineData("", new long[] { 5, 6, 7 })]
    [InlineData("1", new long[] { 6, 7 })]
    public void AFailureMayCostALevelUnlessLuckIsPaidFor(string luck, long[] reached)
    {
        const long club = 1101;
        var (me, bag) = (_game.Player, _game.World.Bag);
        var steps = Common.m_Configs.GetItemUpByID(club)!;
        bag.Earn(me, (ECurrecyType.Stone, 10_000_000));
        bag.Give(me, club, 1);
        // A sorted set keeps each level once and in rising order, which is how the expected ones
        // are listed.
        var (piece, levels) = (me.Items.Values.Single(item => item.itemId == club), new SortedSet<long>());
        for (var i = 0; i < 100; i++)
        {
            // Each attempt starts from 6 again: success gives 7, a plain failure leaves 6, and a
            // costly one gives 5.
            piece.itemUpLevel = 6;
            // Fills both materials up to ten before each attempt, the one for the step and the one
            // that prevents the loss. Where 8 are left, 2 are added, so no attempt fails for want
            // of them.
            foreach (var thing in new long[] { steps.upNeedInfo[6].needItemId, steps.delInfo.Find(loss => loss.upLevel == 7)!.needItemId })
                bag.Give(me, thing, 10 - Server.Bag.CountOf(me, thing));
            Assert.Single(_game.World.Equipment.StrengthenItem(me, new() { itemIndex = piece.itemIndex, action = 1, extra = luck }));
            levels.Add(piece.itemUpLevel);
        }

        // A hundred attempts are meant to show each possible outcome. With luck paid for, 5 may
        // not turn up even once.
        Assert.Equal(reached, levels);
    }

    [Fact]
    public void GemsGoIntoAPieceAndOutAgain()
    {
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 5000));
        var (piece, gem) = (Gain(Armour), Gain(Gem));
        // The values of a piece vary within bounds, so there is no single number to expect.
        Assert.InRange(piece.physicalDefenseFix, 90, 112);
        Show(piece, EUIItemMode.Useable);
        _game.Click("leftCtrl/togGem");
        _game.Click("rightRightCtrl/btnInstall");
        _game.Until(() => piece.inslaySave.OrEmpty().Find(held => held.itemId == Gem));
        // The gem has moved into the piece and may no longer be in the bag.
        Assert.DoesNotContain(gem.itemIndex, Me.itemInfos.Keys);

        // The window shows itself anew, now with the gem in the hole.
        _game.Frames(5);
        _game.Click("leftCtrl/togGem");
        _game.Click("rightRightCtrl/btnDisboard");
        _game.Click("mBtnYes");
        // Until waits for something other than null, so a word stands in for "yes" here.
        _game.Until(() => piece.inslaySave.OrEmpty().Count == 0 ? "out" : null);
        // The gem is back, and setting it in and taking it out have left 3000 of the 5000.
        Assert.Equal((1, 3000), (Me.itemInfos.Values.Count(item => item.itemId == Gem), Me.roleAttr.stone));
    }

    [Fact]
    public void ATapOnAClosedHoleOpensItWithTheToolForIt()
    {
        const long tool = 3105;
        var piece = Gain(Armour);
        var open = piece.inslayNum;
        Show(piece, EUIItemMode.Useable);
        // Without the tool, the tap only tells where to get one. It may not ask for a confirmation
        // that could lead nowhere.
        TapLast();
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.TicketAndItsSource, DataManager.Instance.GetItemNameById(tool), 1,
            DataManager.Instance.GetSource(tool))));
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());

        _game.World.Bag.Give(_game.Player, tool, 30);
        // An attempt to open a hole may fail, so it is repeated until one more is open. There are
        // as many tools as attempts.
        for (var i = 0; i < 30 && piece.inslayNum == open; i++)
        {
            TapLast();
            _game.Click("UIConfirmMsgBox/mBtn");
            _game.Frames(5);
        }

        Assert.Equal(open + 1, piece.inslayNum);
        Assert.Equal(open + 1, Holes().Count(hole => hole.imgAdd.GetActiveEx()));

        // Looked up anew each time, since the window builds its holes again after a change.
        List<UIItemEquipGemCtrl> Holes() => ((UIItemEquipCtrl)_game.Until(GameUIManager.Instance.GetUI<UIItemEquipScreen>).ctrl).leftCtrl
            .Node.AllDown<UIItemEquipGemCtrl>(hidden: false);

        void TapLast()
        {
            // Frames before the click let the window finish its holes, those after it let the
            // click take effect.
            _game.Frames(3);
            _game.Window.Click(Holes()[^1].togGem.Node);
            _game.Frames(3);
        }
    }

    [Fact]
    public void ALevelThatIsReachedMeanwhileIsNoLongerMissing()
    {
        Show(Gain(Armour), EUIItemMode.Useable);
        var window = (UIItemEquipCtrl)_game.Until(GameUIManager.Instance.GetUI<UIItemEquipScreen>).ctrl;
        // A level that is too low is shown in colour, so the tag tells whether the window still
        // finds it missing.
        Assert.Contains("<color", window.leftCtrl.txtType.Text, StringComparison.Ordinal);
        // Raised while the window is open. It has to notice this by itself, as nobody opens it
        // again.
        _game.World.Levels.Set(_game.Player, 100);
        _game.Frames(5);
        Assert.DoesNotContain("<color", window.leftCtrl.txtType.Text, StringComparison.Ordinal);
    }

    /// <summary>Also where an old set is broken up for it, and whatever he holds.</summary>
    [Fact]
    public void WhoAlwaysWearsTheNewestThatIsSoldOnlyGetsStronger()
    {
        var (me, world) = (_game.Player, _game.World);
        world.Levels.Set(me, 150);
        // What the traders sell, each kind once, limited to what can be worn. Sorting by level
        // makes the loop below put the pieces on in the order in which a player would come by
        // them.
        var sold = world.Tables.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Select(good => world.Tables.GetItemByID(good.itemId))
            .OfType<ItemDefine>().Distinct().Where(kind => PlaceOf(kind) >= ItemStorge.WEAPON).OrderBy(kind => kind.level).ToList();
        // One round for each type of weapon, since a change between types could lower a value
        // without anything being wrong.
        foreach (var weapon in sold.Where(kind => PlaceOf(kind) == ItemStorge.WEAPON).Select(kind => kind.type).Distinct())
        {
            me.Items.Clear();
            var before = new long[4];
            foreach (var kind in sold.Where(kind => PlaceOf(kind) != ItemStorge.WEAPON || kind.type == weapon))
            {
                world.Bag.Give(me, kind.ID, 1);
                Assert.True(world.Bag.Wear(me, me.Items.Values.Single(item => item.itemId == kind.ID).itemIndex));
                // The piece that was replaced is back in the bag. It is removed so that the bag
                // doesn't fill up over the round.
                if (me.Items.Values.FirstOrDefault(item => item.itemStorge == (long)ItemStorge.BAG) is { } old)
                    me.Items.Remove(old.itemIndex);
                long[] now = [me.Role.hpMax, me.Role.physicalAttack, me.Role.physicalDefense, me.Role.agile];
                // None of the four values may fall, not even when another rises. The first piece
                // is compared with zeros.
                Assert.True(now.Zip(before).All(value => value.First >= value.Second),
                    $"{kind.nameTn}: {string.Join(' ', before)} → {string.Join(' ', now)}");
                before = now;
            }
        }

        static ItemStorge PlaceOf(ItemDefine kind) => ((ItemType)kind.type).Place();
    }

    /// <summary>Also where a mount that he may ride from now on adds some life.</summary>
    [Fact]
    public void WhoRisesIsAsFreshAsCanBe()
    {
        // life is a number from before, whereas me is the role itself and shows the new values
        // after the rise.
        var (life, me) = (_game.Player.Role.hpMax, _game.Player.Role);
        _game.World.Levels.Set(_game.Player, 45);
        // Life has grown, and both life and mana are filled up to their new limits.
        Assert.Equal((true, me.hpMax, me.mpMax), (me.hpMax > life, me.hp, me.mp));
    }

    /// <summary>Each has its own values.</summary>
    [Fact]
    public void OfTwoEqualGemsTheChosenOneComesOut()
    {
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 5000));
        var piece = Gain(Armour);
        _game.World.Bag.Give(_game.Player, Gem, 2);
        var gems = _game.Player.Items.Values.Where(item => item.itemId == Gem).Select(item => item.itemIndex).ToList();
        // Opens two holes on the server directly, which spares the test the tool and its chance.
        _game.Player.Items[piece.itemIndex].inslayNum = 2;
        // Set in the order of the list, so gems[0] sits in the first hole and gems[1] in the
        // second.
        foreach (var gem in gems)
            Assert.True(_game.World.Equipment.SetGem(_game.Player, piece.itemIndex, gem, out _));
        _game.Until(() => piece.inslaySave is [_, _] ? piece : null);
        Show(piece, EUIItemMode.Useable);
        var window = (UIItemEquipCtrl)_game.Until(GameUIManager.Instance.GetUI<UIItemEquipScreen>).ctrl;
        _game.Frames(3);
        // Chooses the second hole. Going by the kind of gem alone could take out the first
        // instead.
        _game.Window.Click(window.leftCtrl.Node.AllDown<UIItemEquipGemCtrl>(hidden: false)[1].togGem.Node);
        _game.Frames(3);
        _game.Click("rightRightCtrl/btnDisboard");
        _game.Click("mBtnYes");
        _game.Until(() => piece.inslaySave is [_] ? piece : null);
        // The first one is left, so it was the chosen second that came out.
        Assert.Equal(gems[0], piece.inslaySave![0].itemIndex);
    }

    /// <summary>One in a depot, or somebody else's, may have the very number of an own one.</summary>
    [Theory]
    [InlineData(EUIItemMode.Look)]
    [InlineData(EUIItemMode.TakeOut)]
    public void OnlyAPieceAtHandIsLockedAndTakesGems(EUIItemMode mode)
    {
        var own = Gain(Armour);
        Gain(Gem);
        var inlaid = new ItemInfo { itemId = Gem, itemIndex = 1, overlay = 1 };
        // A copy with the same itemIndex as the own piece, but with two holes and one gem. If the
        // window went by the number alone, it would treat it as the player's own.
        Show(new ItemInfo(own.encode()) { inslayNum = 2, inslaySave = [inlaid] }, mode);
        var window = (UIItemEquipCtrl)_game.Until(GameUIManager.Instance.GetUI<UIItemEquipScreen>).ctrl;
        _game.Frames(3);
        var holes = window.leftCtrl.Node.AllDown<UIItemEquipGemCtrl>(hidden: false);
        _game.Window.Click(holes[1].togGem.Node);
        _game.Frames(3);
        // The empty hole may not offer gems from the bag, although a fitting one lies there, and
        // the piece shows no lock.
        Assert.False(window.rightCtrl.GetActiveEx() || window.leftCtrl.togLock.GetActiveEx());
        _game.Window.Click(holes[0].togGem.Node);
        _game.Frames(3);
        var gem = window.rightRightCtrl;
        // The gem in the filled hole can be looked at, but there is no button to set it, take it
        // out or lock it.
        Assert.Equal((true, false, false, false),
            (gem.GetActiveEx(), gem.btnInstall.GetActiveEx(), gem.btnDisboard.GetActiveEx(), gem.togLock.GetActiveEx()));
    }

    /// <summary>The first function of each is its own.</summary>
    [Theory]
    [InlineData(Gem)]
    [InlineData(3105)]
    public void WhatIsForHolesAsksForAPieceWithSome(long kind)
    {
        // A weapon that takes no gems. Together with the honey it makes sure that the choice
        // leaves out both things without holes and things that aren't worn.
        const long plain = 1101;
        var (piece, thing) = (Gain(Armour), Gain(kind));
        Gain(Honey);
        Gain(plain);
        _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        _game.Frames(10);
        // Sends what a click on the first button would send, with the first function from the
        // thing's own row.
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(kind, Common.m_Configs.GetItemByID(kind)!.scripts[0], thing.itemIndex, 1);
        var offered = _game.Until(GameUIManager.Instance.GetUI<UISelectItemMsgBoxScreen>).ctrl!.Node
            .AllDown<UISelectItemMsgBoxItemCtrl>(hidden: false).Select(cell => ((UISelectItemMsgBoxItemScreen)cell.screenBase!).Row);
        // Exactly one thing is offered, and it is the very object the client holds.
        Assert.Same(piece, Assert.Single(offered));
    }

    /// <summary>Nobody has to take off what he wants to set a gem into.</summary>
    [Fact]
    public void AGemGoesIntoWhatIsWorn()
    {
        // Needed on both sides: the armour can't be put on below its level.
        _game.Player.Role.level = Me.roleAttr.level = 40;
        var (piece, gem) = (Gain(Armour), Gain(Gem));
        ClientSendProtocolMsg.SendItemEquipOn(piece.itemIndex, 0);
        // Place 0 is the bag, so anything above it means that the piece is worn.
        _game.Until(() => piece.itemStorge > 0 ? piece : null);
        _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        _game.Frames(10);
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(Gem, 1067, gem.itemIndex, 1);
        _game.Until(GameUIManager.Instance.GetUI<UISelectItemMsgBoxScreen>);
        // The worn piece is the only one with holes, so the choice can be confirmed without
        // picking from a list.
        _game.Click("UISelectItemMsgBox/btnOk");
        _game.Click("UIConfirmMsgBox/mBtn");
        _game.Until(() => piece.inslaySave.OrEmpty().Find(held => held.itemId == Gem));
    }

    /// <summary>The choice stays open until something is chosen that the server takes.</summary>
    [Theory]
    [InlineData(1067, Gem)]
    [InlineData(1068, 3105)]
    public void NothingIsSetIntoAPieceThatTakesNoMore(long function, long tool)
    {
        var piece = Gain(Armour);
        var used = Gain(tool);
        var full = Common.m_Configs.GetItemByID(Armour)!.maxInslay.Count;
        // Opens and fills as many holes as this kind can have, but only in the client's copy. The
        // server's piece stays as it was.
        piece.inslayNum = full;
        piece.inslaySave = [.. Enumerable.Repeat(new ItemInfo { itemId = Gem }, full)];
        _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        _game.Frames(10);
        EventManager.OnClickItemDetailsFunc.BroadcastMessage(tool, function, used.itemIndex, 1);
        var choice = (SelecterCtrl)_game.Until(GameUIManager.Instance.GetUI<UISelectItemMsgBoxScreen>).ctrl;
        _game.Window.Click(choice.Node.AllDown<UISelectItemMsgBoxItemCtrl>(hidden: false).Single().btn.Node);
        _game.Window.Click(choice.btnOk.Node);
        _game.Frames(5);
        // The choice is still there for another pick, and no confirmation has come up for one that
        // can't work.
        Assert.NotNull(GameUIManager.Instance.GetUI<UISelectItemMsgBoxScreen>());
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void WornPiecesStrengthenTheirRole()
    {
        _game.Player.Role.level = Me.roleAttr.level = 40;
        var piece = Gain(Armour);
        _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        Show(piece, EUIItemMode.Useable);
        // The same button puts the piece on here and takes it off below, depending on the mode in
        // which the window was opened.
        _game.Click("bottomCtrl/btnLeft");
        _game.Until(() => piece.itemStorge == (long)ItemStorge.ARMOR ? piece : null);
        _game.Frames(3);
        var worn = Me.roleAttr.physicalDefense;
        Show(piece, EUIItemMode.Used);
        _game.Click("bottomCtrl/btnLeft");
        _game.Until(() => piece.itemStorge == (long)ItemStorge.BAG ? piece : null);
        _game.Frames(3);
        // Taking it off lowers the defence by just what the piece itself gives. Comparing worn
        // with not worn leaves out whatever the role has of its own.
        Assert.Equal(piece.physicalDefenseFix, worn - Me.roleAttr.physicalDefense);
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(5, 1)]
    [InlineData(10, 2)]
    public void AStrengthenedWeaponMakesItsRoleShine(int level, int light)
    {
        const long axe = 1102;
        var piece = Gain(axe);
        // Set on the server before the piece is put on, because the light is worked out there and
        // then reaches the client with the role.
        _game.Player.Items[piece.itemIndex].itemUpLevel = level;
        ClientSendProtocolMsg.SendItemEquipOn(piece.itemIndex, 0);
        _game.Until(() => piece.itemStorge > 0 ? piece : null);
        _game.Frames(3);
        Assert.Equal(light, Me.roleAttr.lightEffectId);
    }

    [Fact]
    public void TwoPiecesOfASuitGiveLife()
    {
        const long hat = 1306;
        _game.Player.Role.level = 40;
        var life = Me.roleAttr.hpMax;
        // Both pieces are in the bag before the first is put on.
        foreach (var piece in new[] { Gain(Armour), Gain(hat) })
        {
            // In the second round one piece is already worn, so this also shows that half a suit
            // gives nothing.
            Assert.Equal(life, Me.roleAttr.hpMax);
            ClientSendProtocolMsg.SendItemEquipOn(piece.itemIndex, 0);
            _game.Until(() => piece.itemStorge > 0 ? piece : null);
            _game.Frames(3);
        }

        Assert.Equal(life + 200, Me.roleAttr.hpMax);
    }

    /// <summary>A bow shoots, and only as long as it is worn.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatAPieceCanDoIsOfferedInBattle(bool isWorn)
    {
        const long bow = 1105, shot = 24;
        var piece = Gain(bow);
        if (isWorn)
            ClientSendProtocolMsg.SendItemEquipOn(piece.itemIndex, 0);
        _game.Frames(5);
        _game.World.Wild.Start(_game.Player, [_game.World.Tables.Monster[0]]);
        // Finds the own role among the fighters by type and number, as pets and monsters stand
        // there as well.
        var me = _game.Until(() =>
            BattleScene.Instance.m_roleInfos.Values.FirstOrDefault(fighter => fighter.roleAttr is { roleType: (long)RoleType.ROLE } attr
                && attr.rid == Role.realCurLoginRid));
        Assert.Equal(isWorn, me.roleAttr.skills!.Exists(skill => skill.skillId == shot));
        var place = BattleScene.Instance.m_roleInfos.First(fighter => fighter.Value == me).Key;
        // The figure is loaded after the fighter is known, so it is waited for before the client
        // is asked about launching.
        _game.Until(() => BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(place));
        Assert.Equal(isWorn, NetDataManager.Instance.IsSkillCanLaunch(shot, 1, Role.realCurLoginRid, place, RoleType.ROLE));

        // An arrow flies to its end like a blow.
        _game.Until(() => BattleScene.Instance.initFinishFlag ? me : null);
        // The client has to report the end of the turn by itself. 1000 frames of 0.1 seconds give
        // it 100 seconds, and a flight that never ends fails below instead of hanging.
        for (var i = 0; i < 1000 && !_game.Player.Requests.OfType<Battle_BattlePlayOver.request>().Any(); i++)
            _game.Frames(1, 0.1);
        Assert.Single(_game.Player.Requests.OfType<Battle_BattlePlayOver.request>());
        // The log names the shot only where the bow is worn, which shows that the longer way was
        // really taken.
        Assert.Equal(isWorn, _game.Log.Exists(line => line.Contains("isRemoteWapon", StringComparison.Ordinal)));
    }

    /// <summary>
    /// Each entry pairs the expected text with a function that prepares the player and builds the
    /// request, because the indices of things are known only once he has them.
    /// </summary>
    public static TheoryData<TextId, Func<Server.Player, SprotoTypeBase>> Refused => new()
    {
        { TextId.WearingNeedsLevel, me => new ItemHandle_itemEquipOn.request { itemIndex = Given(me, 1201) } },
        { TextId.TakesNoGems, me => new Item_InslayGem.request { itemIndex = Given(me, 1101), gemItemIndex = Given(me, Gem) } },
        { TextId.PutMaterialsInFirst, _ => new ItemHandle_NewItemForNewHandle.request { targetId = 2013 } },
        { TextId.TicketNeeded, _ => new Item_ItemBook.request { ID = 11 } },
        { TextId.BagIsFull, WinWithoutRoom },
    };

    /// <summary>
    /// Functions can't be serialized, so the cases are listed when the test runs and not when it is
    /// discovered.
    /// </summary>
    [Theory, MemberData(nameof(Refused), DisableDiscoveryEnumeration = true)]
    public void NothingIsRefusedWithoutAWord(TextId why, Func<Server.Player, SprotoTypeBase> ask)
    {
        var other = _game.World.Create(new() { name = "Other" });
        other.Online = true;
        var request = ask(other);
        // Preparing the player may have sent him messages already. Clearing them after the request
        // is built leaves only what the request itself brings.
        other.Packets.Clear();
        _game.World.Receive(other, request, null);
        // One message and no other: neither silence nor a second text would pass.
        Assert.Equal([(long)why], RuleTests.Heard<Other_SystemTip.request>(other).Select(said => said.lanID));
    }

    private static long Given(Server.Player player, long id)
    {
        player.World.Bag.Give(player, id, 1);
        // The last of its kind is the one just given.
        return player.Items.Values.Last(item => item.itemId == id).itemIndex;
    }

    /// <summary>
    /// A bag of no places and a prize that waits to be fetched, so that room is the only thing
    /// missing.
    /// </summary>
    private static Lottery_LotteryDepotGet.request WinWithoutRoom(Server.Player player)
    {
        (player.Role.bagNum, player.Won[Honey]) = (0, new() { itemId = Honey, itemNum = 1 });
        return new() { itemId = Honey, itemNum = 1 };
    }

    /// <summary>The lock follows the server, not the click.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LocksFollowTheServer(bool isAllowed)
    {
        var honey = Gain(Honey);
        // Takes the place of the server's own answer with one that refuses. The lock then has to
        // stay open although it was clicked.
        if (!isAllowed)
            _game.World.On<Item_ItemLock.request>((_, q) => [new Item_ItemLock.response { isOK = false, itemIndex = q.itemIndex }]);
        Show(honey, EUIItemMode.Useable);
        _game.Click("togLock");
        _game.Frames(5);
        Assert.Equal(isAllowed, _game.Find("togLock").Get<ToggleBase>()!.IsOn);
        // Exactly one of the two pictures may be visible, and it has to agree with the state
        // above.
        Assert.Equal([isAllowed ? "showImgs" : "hideImgs"],
            _game.Find("togLock").Children.Where(padlock => padlock.Active).Select(padlock => padlock.Name));
    }

    /// <summary>A date, a countdown in the last minute, and the end of both.</summary>
    [Theory]
    [InlineData(3000, "到期時間：")]
    [InlineData(30, "30 秒後到期")]
    [InlineData(-5, "已過期")]
    public void TellsHowLongAThingLasts(int left, string told)
    {
        var honey = Gain(Honey);
        // Counted from the client's own clock and set in its copy only, since the text is worked
        // out there.
        honey.limitTime = TimeUtil.Instance.UnifiedStandardTimeSeconds + left;
        Show(honey, EUIItemMode.Useable);
        Assert.StartsWith(told, _game.Find("tip/txtTime").Get<Label>()!.Text);
        // Only the countdown changes with the seconds. The date and the note about the end are
        // done here.
        if (left != 30)
            return;
        // 30 frames of 0.1 seconds are three seconds, so about 27 of the 30 are left. One more or
        // less is allowed for rounding.
        _game.Frames(30, 0.1);
        Assert.Matches("^2[678] 秒後到期", _game.Find("tip/txtTime").Get<Label>()!.Text);
    }

    /// <summary>A click on the first button, or on an entry of the menu behind the second.</summary>
    [Theory]
    [InlineData(EUIItemMode.Useable, 3, -1, 1003)]
    [InlineData(EUIItemMode.Useable, 3, 0, 1065)]
    [InlineData(EUIItemMode.Useable, 3, 2, 1028)]
    [InlineData(EUIItemMode.Used, 3, -1, 1006)]
    [InlineData(EUIItemMode.Deposit, 3, -1, 1029)]
    [InlineData(EUIItemMode.TakeOut, 1, -1, 1030)]
    public void OffersWhatSuitsThePlace(EUIItemMode mode, int number, int entry, long function)
    {
        List<long> chosen = [];
        // Listens on the event that the buttons raise, so the function is known whatever the
        // server makes of it.
        EventManager.OnClickItemDetailsFunc.AddEventListener((_, id, _, _) => chosen.Add(id));
        Show(Gain(Honey, number), mode);
        // -1 stands for the first button, anything else for the position in the menu, counted from
        // 0.
        if (entry < 0)
            _game.Click("btnLeft");
        else
        {
            _game.Click("bottomCtrl/btnShow");
            _game.Window.Click(_game.Find("bottomCtrl/content").Children[entry]);
            _game.Frames(3);
        }

        // One click raises one function, and the window closes with it.
        Assert.Equal([function], chosen);
        Assert.False(GameUIManager.Instance.IsHasUI(nameof(UIItemDetailsScreen)));
    }
}

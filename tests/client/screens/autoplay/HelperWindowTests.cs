/*
 * Plays the client's helper window, and a few windows that belong to it, against a server world
 * held in the same Rig. A test puts pets, purses or battles into the world, opens a window,
 * presses nodes found by their names, lets frames pass so that messages can travel, and then looks
 * at what arrived or what is shown. _game.Player is the server's view of the player, while
 * Singleton<Role>.Instance is the client's, and the two agree only after enough frames. Where a
 * click would be roundabout, the event or message behind it is sent directly.
 */
namespace Tests;

/// <summary>What the helper's pages send for what the player types and presses.</summary>
public sealed class HelperWindowTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for every test and every row of a theory, so each
    /// one starts with its own world, and Dispose takes it down again.
    /// </summary>
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// A row holds a field, the typed text and the one change expected; null means that nothing is
    /// sent. In txtJLRenWu "150%" is read as 150 and cut to 99, whereas txtRWRenWu goes up to 1000
    /// and refuses "50%" altogether. Negative numbers become 0. In txtXue 1000 goes out as it is
    /// and 1001 goes out as 999.
    /// </summary>
    [Theory]
    [InlineData("txtJLRenWu", "150%", "hpRoleHpRolePer 99")]
    [InlineData("txtJLRenWu", "-5", "hpRoleHpRolePer 0")]
    [InlineData("txtJLRenWu", "abc", null)]
    [InlineData("buMoCtrl/txtRWRenWu", "5000", "mpRoleMpRolePer 1000")]
    [InlineData("buMoCtrl/txtRWRenWu", "-3", "mpRoleMpRolePer 0")]
    [InlineData("buMoCtrl/txtRWRenWu", "50%", null)]
    [InlineData("txtXue", "1000", "hp 1000")]
    [InlineData("txtXue", "1001", "hp 999")]
    public void NumbersAreKeptWithinTheirLimits(string field, string typed, string? sent)
    {
        Open();
        // txtXue stands on the page behind tog3, which has to be turned to before the field is
        // looked up.
        if (field == "txtXue")
            _game.Click("rightAtcCtrl/tog3");
        // Counted after the window and its page are open, so that requests sent by opening them
        // aren't taken for an answer to the typing.
        var (before, box) = (Sent().Count, _game.Find(field).Get<TextField>()!);
        var shown = box.Text;
        box.Text = typed;
        // Setting Text only changes what is shown; this event is what tells the window that the
        // player has finished typing.
        box.EditEnded.Raise(typed);
        _game.Frames(3);
        if (sent == null)
            Assert.Equal(shown, box.Text);
        // Compares the whole rest of the list, so a second message would fail as well. Sent lists
        // the properties whose matching Has property is true, so "hp 999" also proves that no
        // other field went along.
        Assert.Equal(sent == null ? [] : [sent], Sent().Skip(before));
    }

    /// <summary>
    /// A net costs 500 stone and 5 denar. The first tap turns 10,000 and 9 into 9,500 and 4; the
    /// second finds 4 where 5 are needed and must change nothing.
    /// </summary>
    [Fact]
    public void ATapBuysANet()
    {
        const long net = 70653;
        (_game.Player.Role.stone, _game.Player.Role.denar) = (10_000, 9);
        // The purses were written straight into the server's role. This call names no amounts, and
        // the 9,500 left at the end shows that it adds nothing to them.
        _game.World.Bag.Earn(_game.Player);
        Open();
        _game.Click("rightAtcCtrl/tog3");
        Assert.EndsWith("500、<sprite name=denar>5", _game.Find("txtPrice").Get<Label>()!.Text);
        for (var i = 0; i < 2; i++)                                        // there are diamonds for one
        {
            _game.Click("btnAddGuantou");
            // Gives the first purchase time to be answered, so that the second tap is judged by
            // the 4 denar that are left.
            _game.Frames(60);
        }

        Assert.Equal((1, 9500, 4),
            (_game.Player.Belongings.CountOf(net, Aim.Use), _game.Player.Role.stone, _game.Player.Role.denar));
    }

    /// <summary>
    /// The offered list must follow a change of fighter while the window stays open. Attack and
    /// defence head both lists; the two skills after them tell the pets apart.
    /// </summary>
    [Fact]
    public void ThePetsCommandsAreThoseOfTheOneThatFightsNow()
    {
        // The order matters: the second pet given gets petIndex 2, which the message below names.
        foreach (var kind in new[] { 1001, 1003 })
            _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(kind)!, 5);
        _game.Frames(5);
        Open();
        Assert.Equal(["攻擊", "防禦", "火球術", "連斬"], Offered());
        // Handed to the server as if the client had sent it, so that the change doesn't come from
        // the helper window itself.
        _game.World.Receive(_game.Player, new Pet_PetChangeStatus.request { petIndex = 2, status = (long)PetStatus.BATTLE }, null);
        _game.Frames(10);
        Assert.Equal(["攻擊", "防禦", "風刃", "治癒術"], Offered());
    }

    /// <summary>Blows are for enemies; nobody revives one, nor himself.</summary>
    [Theory]
    [InlineData("shouciDuixiang", true, false)]
    [InlineData("btnDuiXiangJL", false, true)]
    public void ACommandIsOfferedForThoseItSuits(string button, bool isForEnemies, bool isForFriends)
    {
        Open();
        _game.Click(button);
        // Until lets frames pass until the function returns something other than null, and hands
        // that back. It is needed because the picker isn't there at once after the click.
        var picker = (UIModifierduixiangCtrl)_game.Until(GameUIManager.Instance.GetUI<UIModifierduixiangScreen>).ctrl!;
        // btnMR is expected for both commands and btnZJ for neither. btnDR goes with the enemies,
        // btnZC and btnRY go together with the friends.
        Assert.Equal((true, isForEnemies, false, isForFriends, isForFriends), (picker.btnMR.GetActiveEx(), picker.btnDR.GetActiveEx(),
            picker.btnZJ.GetActiveEx(), picker.btnZC.GetActiveEx(), picker.btnRY.GetActiveEx()));
    }

    /// <summary>
    /// The label may change only when the server has taken the command. A window that showed the
    /// pick at once would display something that isn't in force.
    /// </summary>
    [Fact]
    public void ACommandPickedWithoutALineIsNotShownAsTheOneThatCounts()
    {
        Open();
        string Shown() => _game.Find("renWuCtrl/dropDownShouci/txtContent").Get<Label>()!.Text;
        var counts = Shown();
        // The pick is made while the connection is down, so no setting comes back for it.
        _game.LoseTheLine(() => EventManager.OnClickDropDownItem.BroadcastMessage("逃跑", 2, false, "dropDownShouci"));
        // These frames give a wrongly kept choice time to show itself once the line is back.
        _game.Frames(10);
        Assert.Equal(counts, Shown());
    }

    /// <summary>
    /// The first press needs a pet, the second must work without one; otherwise a rule switched on
    /// earlier could no longer be cleared.
    /// </summary>
    [Fact]
    public void ARuleOfAPetThatHasGoneCanBeSwitchedOff()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1003)!, 5);
        _game.Frames(5);
        Open();
        _game.Click("buXueCtrl/btnCongWu");
        _game.Frames(5);
        Assert.True(_game.Player.Role.battleSetting!.hpPetCmdFlg);
        // The player's single pet is sent to rest, so none is fighting when the switch is pressed
        // again.
        _game.World.Receive(_game.Player, new Pet_PetChangeStatus.request { petIndex = 1, status = (long)PetStatus.REST }, null);
        _game.Frames(10);
        _game.Click("buXueCtrl/btnCongWu");
        _game.Frames(5);
        Assert.False(_game.Player.Role.battleSetting!.hpPetCmdFlg);
    }

    [Fact]
    public void TheLanguageThatIsSpokenCanBePickedAgain()
    {
        Open();
        // Picks the entry of the language in use, 1 for the traditional script and 0 otherwise. As
        // nothing changes, the window has to stay open.
        EventManager.OnClickDropDownItem.BroadcastMessage("", LanguageUtil.IsTraditional ? 1 : 0, false, "dropDownYuYan");
        _game.Frames(5);
        Assert.True(GameUIManager.Instance.IsHasUI<UIModifierScreen>());
    }

    /// <summary>They stand around the role in front.</summary>
    [Fact]
    public void StrangersCanBeHiddenWhileTheChosenRoleFightsElsewhere()
    {
        // A second role is made by hand: the server creates its attributes, already in battle, and
        // the client gets them under number 2.
        var fighter = MultiDataMgr<Role>.GetEx(2);
        fighter.roleAttr = _game.World.Create(new() { rid = 2, name = "Ann", status = (long)RoleStatus.BATTLE }).Role;
        Open();
        // Makes the fighting role the one the window works for. The role in front isn't fighting,
        // so the button for hiding others must still take effect.
        EventManager.OnWaiGuaRole.BroadcastMessage(fighter);
        _game.Click("HideCtrl/btnPlayer");
        Assert.Equal(1, LocalStore.GetIntValue(LocalName.ClientHideRole));
    }

    [Theory]
    [InlineData("rightAtcCtrl/tog1", "buXueCtrl/btnWuPing", TextId.LimitNotSet)]
    [InlineData("rightAtcCtrl/tog2", "btnZhuanHuan", TextId.FighterLevelsNotSet)]
    [InlineData("rightAtcCtrl/tog3", "btnDiuqi", TextId.WeaknessNotSet)]
    public void ARuleWithoutALimitSaysThatItDoesNothing(string page, string rule, TextId said)
    {
        Open();
        _game.Click(page);
        _game.Click(rule);
        // The wait is the check itself: it is over when a tip with exactly this text appears. The
        // limits of a new player are unset, so pressing the rule is enough.
        _game.Until(() => _game.Find("UIRollTipMsgBox").AllDown<Label>().FirstOrDefault(tip => tip.Text == Text(said)));
    }

    /// <summary>The press on the switch is what ends the typing, and the server answers later.</summary>
    [Fact]
    public void ALimitThatHasJustBeenTypedCounts()
    {
        Open();
        var field = _game.Find("buXueCtrl/txtWPRenWu").Get<TextField>()!;
        field.Text = "80";
        field.EditEnded.Raise("80");
        // Raised directly, with no frame after the typing, so the server can't have answered yet.
        // The switch must go by the 80 just typed and not by the older setting.
        _game.Find("buXueCtrl/btnWuPing").Get<ButtonBase>()!.Clicked.Raise();
        _game.Frames(10);
        Assert.Equal((true, 80), (_game.Player.Role.battleSetting!.hpItemCmdFlg, _game.Player.Role.battleSetting.hpItemHpRolePer));
        // The tip would appear if the press were judged by the limit that the server had confirmed
        // before.
        Assert.DoesNotContain(_game.Log, line => line.Contains(Text(TextId.LimitNotSet), StringComparison.Ordinal));
    }

    [Fact]
    public void AShortListStandsAtItsField()
    {
        Open();
        _game.Click("dropDownJL/btn");
        var list = (UIXiaLaCtrl)_game.Until(GameUIManager.Instance.GetUI<UIXiaLaScreen>).ctrl!;
        _game.Frames(3);
        // With a single entry the visible part must shrink to the height of that entry instead of
        // keeping the size for long lists.
        var entry = Assert.Single(list.content1.AllDown<CommonDropDownNewItemCtrl>(hidden: false));
        Assert.Equal(entry.Node.Box!.Rect.Height, list.scrollRect1.Node.Box!.Rect.Height);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(9)]
    [InlineData(19)]
    public void ALongListOpensAtWhatIsChosen(int chosen)
    {
        // The rows choose the first, a middle and the last of twenty entries. The list is opened
        // on a bare node, so nothing from the helper window takes part.
        var window = _game.Open<UIXiaLaScreen>(new UIXiaLaParam(new Node("field"), [.. Enumerable.Range(0, 20).Select(i => $"{i}")], true,
            chosen, XiaLaType.ChangDu1, ""));
        _game.Frames(3);
        var entries = ((UIXiaLaCtrl)window.ctrl!).content.AllDown<CommonDropDownNewItemCtrl>(hidden: false);
        // All twenty entries must exist, also those out of view, and the chosen one must lie where
        // a hand can press it.
        Assert.Equal((20, true), (entries.Count, Hand.Reaches(entries[chosen].Node)));
    }

    /// <summary>Nobody commands in battles that he doesn't see.</summary>
    [Fact]
    public void FastBattlesAndCommandsExcludeEachOther()
    {
        Open();
        var marks = _game.Find("leftCtrl/AtcCtrl").Get<UIModifierLeftAtcCtrl>()!;
        // The marks move as a pair. Fast battles switch on the mark of btnZD as well, and pressing
        // btnZD to give commands oneself takes both away.
        foreach (var (button, isOn) in new[] { ("btnFast", true), ("btnZD", false) })
        {
            _game.Click(button);
            _game.Frames(5);
            Assert.Equal((isOn, isOn), (marks.imgFast.GetActiveEx(), marks.imgZD.GetActiveEx()));
        }
    }

    /// <summary>Other roles can be told what to do while this one fights.</summary>
    [Fact]
    public void StaysOpenWhenABattleBeginsAndEnds()
    {
        Open();
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.GetMonsterByID(1001)!]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        _game.Frames(10);
        // Pressed once in battle and once after it, the same button turns isAuto from 0 to 1 and
        // back, which shows that the window still works in both states.
        _game.Click("btnZD");
        Assert.Equal(1, _game.Player.Role.isAuto);
        _game.Player.Fight!.BreakOff();
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        _game.Frames(10);
        _game.Click("btnZD");
        Assert.Equal(0, _game.Player.Role.isAuto);
        // The main screen has come back beneath it, and its purses wait.
        Assert.False(GameUIManager.Instance.IsHasUI<UICurrencyScreen>());
        GameUIManager.Instance.CloseUI<UIModifierScreen>();
        _game.Until(GameUIManager.Instance.GetUI<UICurrencyScreen>);
    }

    /// <summary>
    /// The choice starts at level 30. Empty text gives 0, "3" is raised to 6, one above the pet's
    /// own level of 5, and "500" is cut to 140.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("3", 6)]
    [InlineData("500", 140)]
    public void APetMakesRoomAtALevelThatItCanReach(string typed, long level)
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5);
        _game.Frames(5);
        // Stays empty until the window calls back on btnOk, so a missing call can't pass for a
        // result.
        Dictionary<long, long> chosen = [];
        var window = _game.Open<UIZhuanHuanZhanCongScreen>(new UIZhuanHuanZhanCongScreenParameter(Singleton<Role>.Instance,
            new() { [1] = new() { petIndex = 1, level = 30 } },
            levels => chosen = levels.ToDictionary(pet => pet.Key, pet => pet.Value.level)));
        // Only the event carries the text; the field itself isn't changed, so the window must use
        // what it is handed.
        _game.Find("txtZhuanHuan").Get<TextField>()!.EditEnded.Raise(typed);
        _game.Click("UIZhuanHuanZhanCong/btnOk");
        Assert.Equal(new() { [1] = level }, chosen);
    }

    [Fact]
    public void PetsFurtherBehindAreRaisedAndSentOnWatch()
    {
        // Five foxes come first, which gives the pet that eats stones petIndex 6.
        const int fox = 1001, eatsStones = 1025, behind = 6;
        foreach (var kind in Enumerable.Repeat(fox, behind - 1).Append(eatsStones))
            _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(kind)!, 5);
        _game.Frames(5);
        Dictionary<long, long> chosen = [];
        _game.Open<UIZhuanHuanZhanCongScreen>(new UIZhuanHuanZhanCongScreenParameter(Singleton<Role>.Instance,
            new() { [behind] = new() { petIndex = behind, level = 30 } },
            levels => chosen = levels.ToDictionary(pet => pet.Key, pet => pet.Value.level)));
        _game.Click("UIZhuanHuanZhanCong/btnOk");
        // Nothing was typed, so the level of 30 that was passed in must come back under index 6.
        Assert.Equal(30, chosen[behind]);
        GameUIManager.Instance.CloseUI<UIZhuanHuanZhanCongScreen>();

        Open();
        _game.Click("rightCtrl/tog4");
        _game.Click("rightBianJieCtrl/tog2");
        // The page lists those fit for the watch. The sixth pet stands in its first row, because
        // the foxes before it don't belong there.
        Assert.Equal(DataManager.Instance.GetPetNameById(eatsStones),
            _game.Find("kanFJCtrl").Get<UIModifierRightBianJieTeSeKanFJCtrl>()!.txtName[0].Text);
    }

    [Fact]
    public void PetsOfTheFirstMeadowCanBeCaughtByThemselvesAsWell()
    {
        const int firstMeadow = 102;
        Open();
        _game.Click("rightAtcCtrl/tog3");
        Assert.NotEmpty(_game.Find("txtHome").Get<Label>()!.Text);
        _game.Click("dropDownXiao/btn");
        var offered = _game.Until(GameUIManager.Instance.GetUI<UIXiaLaScreen>).ctrl.Node.AllDown<Label>(hidden: false)
            .Select(label => label.Text).ToList();
        // Goes through the homes on that map and wants the name of each kind among the labels of
        // the open list.
        Assert.All(Common.m_Configs.Homes.Where(home => home.Area.mapId == firstMeadow),
            home => Assert.Contains(DataManager.Instance.GetPetNameById(home.Kind), offered));
    }

    [Fact]
    public void AWatchIsPaidAsChosenOnceThePlayerAgreesAlsoWhenAPetHasCome()
    {
        const int eatsStones = 1025;
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Medal, 30));
        Open();
        _game.Click("rightCtrl/tog4");
        _game.Click("rightBianJieCtrl/tog2");
        // Picks the third price before there are any pets. The pets that arrive afterwards make
        // the page change, and the choice must survive that.
        EventManager.OnClickDropDownItem.BroadcastMessage("", 2, false, "dropDownMM1");
        foreach (var level in new[] { 10, 5 })
            _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(eatsStones)!, level);
        var pet = _game.Player.Pets[1];
        pet.levelUpLimit = [pet.level];
        // The limit was changed on the server's pet alone; the client learns of it by this
        // message.
        Server.Pets.Tell(_game.Player, pet);
        _game.Frames(5);
        _game.Click("kanFJCtrl/btn");
        // The first press may only ask. The request goes out after the yes, since it costs the
        // player something.
        Assert.Empty(_game.Player.Requests.OfType<NewPet_OneKeyMMWatch.request>());
        _game.Click("UIConfirmMsgBox/mBtnYes");
        var sent = _game.Sent<NewPet_OneKeyMMWatch.request>();
        // Positions in the list count from 0 and costIndex from 1, so the picked 2 is sent as 3.
        Assert.Equal((1, 3), (sent.petIndex, sent.costIndex));
    }

    [Fact]
    public void APetThatLeavesIsNoLongerTheOneToFight()
    {
        foreach (var kind in new[] { 1001, 1003 })
            _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(kind)!, 5);
        var pet = _game.Player.Pets[2];
        // Names the second pet as the one to fight by its uniqueIndex. The -1 and the nulls leave
        // the other settings as they are.
        ClientSendProtocolMsg.SendNomalSettingHandlePet(pet.uniqueIndex, -1, null, null, _game.Player.Role.rid);
        _game.Frames(5);
        Open();
        _game.Click("rightAtcCtrl/tog2");
        _game.Frames(3);
        var page = _game.Find("yibanCtrl/shiCtrl").Get<UIModifierRightAtcYiBanPingShiCtrl>()!;
        Assert.True(page.imgZhanCong.GetActiveEx());
        _game.World.Pets.Release(_game.Player, pet);
        _game.Frames(5);
        // The same page is still open, so the mark has to vanish because of the release and not
        // because the page is built anew.
        Assert.False(page.imgZhanCong.GetActiveEx());
    }

    /// <summary>The server refuses what carries nobody.</summary>
    [Fact]
    public void OffersOnlyPetsToRideThatCarryTheRole()
    {
        var kinds = Common.m_Configs.Monster.Take(30).ToList();
        kinds.Take(Belongings.MostPets).ToList().ForEach(kind => _game.World.Pets.Give(_game.Player, kind, 1));
        _game.Frames(5);
        // The expected number comes from the server's own rule, where 0 means that the pet can't
        // carry the role.
        var fit = _game.Player.Pets.Values.Count(pet => _game.Player.Belongings.MountFor(pet) != 0);
        // At least one pet must fit and at least one must not; otherwise the comparison below
        // would hold for an unfiltered list too.
        Assert.InRange(fit, 1, _game.Player.Pets.Count - 1);
        Open();
        _game.Click("rightAtcCtrl/tog2");
        _game.Frames(3);
        _game.Click("yibanCtrl/shiCtrl/dropDownQiCong/btn");
        _game.Frames(5);
        Assert.Equal(fit, _game.Until(GameUIManager.Instance.GetUI<UIXiaLaScreen>).ctrl!.Node
            .AllDown<CommonDropDownNewItemCtrl>(hidden: false).Count);
    }

    /// <summary>The one that was picked stays so while another grows.</summary>
    [Fact]
    public void PetsOfAKindAreToldApartByTheirLevels()
    {
        foreach (var level in new[] { 5, 9 })
            _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, level);
        Open();
        _game.Click("rightAtcCtrl/tog2");
        _game.Frames(3);
        var label = _game.Find("yibanCtrl/shiCtrl").Get<UIModifierRightAtcYiBanPingShiCtrl>()!.dropDownZhanCong.txtContent;
        Assert.EndsWith(Text(TextId.FullLevel, 0, 5), label.Text);
        // Moves the choice from the pet of level 5 to the one of level 9, which is second in the
        // list.
        EventManager.OnClickDropDownItem.BroadcastMessage("", 1, false, "dropDownSDZhanCong");
        // The other pet grows first, from 5 to 6, then the chosen one from 9 to 10. A label that
        // fell back to the first pet would end with 6.
        foreach (var pet in _game.Player.Pets.Values)
        {
            pet.level++;
            Server.Pets.Tell(_game.Player, pet);
            _game.Frames(3);
        }

        Assert.EndsWith(Text(TextId.FullLevel, 0, 10), label.Text);
    }

    /// <summary>What isn't asked for stays as it is, and so would what is asked to be nothing.</summary>
    [Fact]
    public void WhatWasChosenCanBeTakenBack()
    {
        var rid = _game.Player.Role.rid;
        // The first round sets a food and a share, the second takes both back. An empty list and 0
        // are real values here, unlike null and -1, which mean that a setting isn't touched.
        foreach (var (food, share) in new (List<long>, long)[] { ([2001], 40), ([], 0) })
        {
            ClientSendProtocolMsg.SendNomalSettingEatExpItem(null, food, rid);
            ClientSendProtocolMsg.SendNomalSettingHandleHeal(null, 0, 0, share, -1, null, -1, null, -1, rid);
            ClientSendProtocolMsg.SendFastBattleWPSettingHpChange(null, -1, share, -1, rid);
            _game.Frames(10);
            var (rest, fight) = (Singleton<Role>.Instance.roleAttr.wgNomalSetting!, Singleton<Role>.Instance.roleAttr.battleSetting!);
            Assert.Equal((share, share), (rest.autoRoleSkillHealRolePer, fight.hpItemHpPetPer));
            // No list and an empty one both mean that no food is chosen.
            Assert.Equal(food, rest.eatTypeList ?? []);
        }
    }

    [Fact]
    public void AScriptIsPlayedOnlyWhenItsNumbersCanBeRead()
    {
        var box = (UIWaiGua)_game.Open<UIWaiGuaScreen>().ctrl;
        // The x isn't a number, so the script isn't started and the window stays open for
        // correction.
        box.input.Text = "Buy:3,x,1";
        _game.Click("UIWaiGua/btn");
        Assert.True(GameUIManager.Instance.IsHasUI<UIWaiGuaScreen>());

        // "buy" in small letters and a MoveTo with one number send nothing and don't hold up the
        // rest. Both kinds of line ending are read, and so are full-width colons and commas.
        box.input.Text = "buy:3,0,9\nBuy:3,0,2\r\nMoveTo:1\nBuy：3，1，4";
        _game.Click("UIWaiGua/btn");
        Assert.False(GameUIManager.Instance.IsHasUI<UIWaiGuaScreen>());
        var goods = DataManager.Instance.GetShopMallByGroup(3);
        // The numbers of Buy are group, position from 0 and amount: 3,0,2 asks for two of the
        // first thing in group 3, and 3,1,4 for four of the second.
        Assert.Equal([(goods[0].ID, 2), (goods[1].ID, 4)],
            _game.Player.Requests.OfType<ShopMall_BuyShopMallItem.request>().Select(q => (q.shopMallId, q.itemNum)));

        // Whoever goes the same way again needn't write it anew.
        Assert.Equal(box.input.Text, ((UIWaiGua)_game.Open<UIWaiGuaScreen>().ctrl).input.Text);
    }

    /// <summary>The switches beside the plan send the same message.</summary>
    [Fact]
    public void ThePlanStaysOpenUntilItIsTaken()
    {
        var role = Singleton<Role>.Instance;
        _game.Open<UIZiDongJiaDianScreen>(new UIZiDongJiaDianScreenParameter(null, role));
        // The answer to this looks like the answer to the window's own button, so an answer alone
        // must not close it.
        ClientSendProtocolMsg.SendAutoRolePointSet(null, -1, true, role.roleAttr.rid);
        _game.Frames(5);
        Assert.True(GameUIManager.Instance.IsHasUI<UIZiDongJiaDianScreen>());
        _game.Click("UIZiDongJiaDian/btnOK");
        Assert.False(GameUIManager.Instance.IsHasUI<UIZiDongJiaDianScreen>());
    }

    [Fact]
    public void AnEmptyLogOffersNoOtherPageAndNothingToClear()
    {
        Open();
        _game.Click("rightAtcCtrl/tog3");
        _game.Frames(5);
        var log = _game.Find("zhuoChongZuoChongCtrl").Get<UIModifierRightAtcZhuoChongZuoChongCtrl>()!;
        // The buttons for turning pages stay visible but can't be pressed, while the one for
        // clearing is hidden.
        Assert.Equal((false, false, false), (log.btnJian.Interactable, log.btnAdd.Interactable, log.btnDel.GetActiveEx()));
    }

    [Theory]
    [InlineData("MoveTo:0,0")]
    [InlineData("MoveTo:9999,3")]
    [InlineData("Transfer:99,0")]
    public void AScriptTellsWhereItStops(string step)
    {
        ((UIWaiGua)_game.Open<UIWaiGuaScreen>().ctrl).input.Text = "MoveTo:12,12\n" + step;
        _game.Click("UIWaiGua/btn");
        _game.Until(() => _game.Find("UIRollTipMsgBox").AllDown<Label>().FirstOrDefault(tip => tip.Text == Text(TextId.RouteStops, 2)));
        Assert.False(WaiGuaJiaoBen.Instance.IsRunning);
    }

    /// <summary>What was left to buy isn't bought when he happens to come by later.</summary>
    [Theory]
    [InlineData(101, 8, 14)]
    [InlineData(102, 6, 6)]
    public void AScriptEndsWhenThePlayerGoesElsewhere(long map, long x, long y)
    {
        ((UIWaiGua)_game.Open<UIWaiGuaScreen>().ctrl).input.Text = "MoveTo:24,25\nBuy:3,0,1";
        _game.Click("UIWaiGua/btn");
        // Enough to set out, but not to reach 24,25, so the script is still at its first line when
        // the player turns away.
        _game.Frames(5);
        if (map == Singleton<Role>.Instance.roleAttr.map)
            Singleton<MainLogic>.Instance.MainRoleMove(new(x, y, 0));
        else
            _game.World.Walking.Travel(_game.Player, map, x, y);
        _game.Until(() => _game.Find("UIRollTipMsgBox").AllDown<Label>().FirstOrDefault(tip => tip.Text == Text(TextId.RouteWasLeft, 1)));
        Assert.False(WaiGuaJiaoBen.Instance.IsRunning);
    }

    [Fact]
    public void AScriptWaitsWhileTheLineIsLost()
    {
        ((UIWaiGua)_game.Open<UIWaiGuaScreen>().ctrl).input.Text = "MoveTo:12,12\nBuy:3,0,1";
        _game.Click("UIWaiGua/btn");
        // The line is gone for 120 frames in the middle of the walk, and the script must neither
        // give up nor skip a step.
        _game.LoseTheLine(() => _game.Frames(120, 0.05));
        _game.Until(() => _game.Player.Requests.OfType<ShopMall_BuyShopMallItem.request>().FirstOrDefault());
        // When the purchase arrives the player must have reached 12,12, which proves that the
        // steps kept their order.
        Assert.Equal((12, 12), _game.Player.Walk.At);
    }

    [Fact]
    public void ALineThatWasAddedMakesRoomForTheNext()
    {
        Open();
        _game.Click("rightCtrl/tog4");
        var box = _game.Find("txtHua").Get<TextField>()!;
        box.Text = "組隊！";
        _game.Click("btnTianjia");
        _game.Frames(10);
        // The field is emptied for the next line, and the new one is shown with its number in
        // front.
        Assert.Equal(("", "1.組隊！"), (box.Text, _game.Find("huaCtrl/cellClone0/txt").Get<Label>()!.Text));
    }

    /// <summary>
    /// Reads the command list as a player sees it: opens it, takes the visible labels in their
    /// order and closes it again, so that it can be called twice in a test.
    /// </summary>
    private List<string> Offered()
    {
        _game.Click("chongWuCtrl/dropDownShouci/btn");
        var list = _game.Until(GameUIManager.Instance.GetUI<UIXiaLaScreen>);
        _game.Frames(3);
        List<string> names = [.. list.ctrl.Node.AllDown<Label>(hidden: false).Select(label => label.Text)];
        GameUIManager.Instance.CloseUI<UIXiaLaScreen>();
        return names;
    }

    /// <summary>
    /// The frames after opening let the pages fill before a test looks for their nodes.
    /// </summary>
    private void Open()
    {
        _game.Open<UIModifierScreen>();
        _game.Frames(10);
    }

    /// <summary>The fields of each change that was sent.</summary>
    private List<string> Sent() =>
    [
        .. _game.Player.Requests.Where(q =>
            q is WaiGua_FastBattleSettingHpChange.request or WaiGua_FastBattleSettingMpSkillChange.request
                or WaiGua_CatchPetSetting.request)
            .Select(q =>
                string.Join(", ",
                    q.GetType().GetProperties()
                        .Where(p => p.CanWrite
                            && q.GetType().GetProperty("Has" + char.ToUpperInvariant(p.Name[0]) + p.Name[1..])?.GetValue(q) is true)
                                .Select(p => $"{p.Name} {p.GetValue(q)}"))),
    ];
}

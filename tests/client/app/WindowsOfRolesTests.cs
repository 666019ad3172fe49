/*
 * Plays with two roles of one player, plus Ann as a stranger, and checks that windows show, change
 * and send for the right one of them. The constructor builds the common world, and each test then
 * opens windows through the Rig, clicks, lets some frames pass and compares the labels with the
 * server's own Player objects. Roles are switched either by a click in the window or by
 * broadcasting OnMessageHead, which stands for choosing a head. Since client and server only meet
 * while frames run, the waits between a click and its check are part of each test.
 */
using Play;
using Server;

namespace Tests;

/// <summary>Two roles of one player and somebody else: windows show whose they are, and hear what is meant for them.</summary>
public sealed class WindowsOfRolesTests : IDisposable
{
    /// <summary>
    /// First and Second are the player's own roles and Ann is somebody else. Oak and Crystal are
    /// goods for the market, and Stone is the currency in which Oak is offered.
    /// </summary>
    private const long First = 1, Second = 2, Ann = 3, Oak = 3011, Crystal = 3013, Stone = 3;

    private readonly Rig _game = new();
    private readonly Player _me, _ann;

    public WindowsOfRolesTests()
    {
        // Switched off before the frames below run; tests that need a fight start it themselves.
        _game.World.Wild.IsOn = false;
        _ann = _game.World.Create(new() { rid = Ann, name = "Ann", imageId = 100005, headId = 1 });
        _ann.Online = true;
        _me = _game.Join(Second, "二");
        _game.Frames(10);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Friends and letters go by this id, while invitations and blocking go by the role's rid; the
    /// two must not be mixed.
    /// </summary>
    private long Uid => _game.World.Friends.UidOf(_me);
    private static UICtrlBase Window<S>() where S : ScreenBase => GameUIManager.Instance.GetUI<S>()!.ctrl;
    private string Read(string label) => _game.Find(label).Get<Label>()!.Text;

    [Theory]
    [InlineData("btnZS", "imgZS")]
    [InlineData("btnBuy", "imgBuy")]
    [InlineData("btnPK", "imgPK")]
    public void TheHelpersSwitchesAreThoseOfTheChosenRole(string button, string mark)
    {
        _game.Open<UIModifierScreen>();
        var window = Window<UIModifierScreen>().Node;
        // Searches hidden nodes too, since the mark is inactive when the switch is off and would
        // otherwise not be found.
        bool IsOn() => window.AllDown<Image>(hidden: true).Single(image => image.Node.Name == mark).GetActiveEx();
        (long, bool, bool) Kept(long rid) => _game.World.Players[rid].Role is var role
            ? (role.hideMode, role.tradeInviteFlag, role.pvpInviteFlag) : default;
        _game.Click("UIModifier/cellClone0/btn");
        _game.Frames(5);
        // Both roles are noted before the click: the first must change, and the second must stay
        // as it was.
        var (before, other) = (Kept(First), Kept(Second));
        var wasOn = IsOn();
        window.AllDown<ButtonBase>(hidden: false).Single(b => b.Node.Name == button).Clicked.Raise();
        _game.Frames(5);
        Assert.NotEqual(before, Kept(First));
        Assert.Equal(other, Kept(Second));
        Assert.NotEqual(wasOn, IsOn());
        _game.Click("UIModifier/cellClone1/btn");
        _game.Frames(5);
        // The second role's mark must look as the first one's did before the click. This relies on
        // both roles starting with the same setting.
        Assert.Equal(wasOn, IsOn());
    }

    [Fact]
    public void WhoSortsTheLinesOfOneRoleCanUseThoseOfAnother()
    {
        // The first role needs two lines to have something to sort; the second has one, whose
        // delete button is looked for at the end.
        foreach (var (rid, line) in new[] { (First, "一"), (First, "二"), (Second, "三") })
            _game.World.Receive(_game.World.Players[rid],
                new WaiGua_AddAutoTalkToWorldInfo.request { autoTalkInfo = new() { str = line, color = 1, flg = true } }, null);
        _game.Open<UIModifierScreen>();
        _game.Click("UIModifier/cellClone0/btn");
        _game.Click("rightCtrl/tog4");
        _game.Frames(10);
        _game.Click("huaCtrl/btnPaiXu");
        _game.Frames(5);
        bool CanDelete() => _game.Find("huaCtrl/cellClone0").AllDown<ButtonBase>(hidden: false).Any(button => button.Node.Name == "btnDel");
        // Sorting hides the delete buttons. Without this check the last one would also pass if
        // sorting had never begun.
        Assert.False(CanDelete());
        _game.Click("UIModifier/cellClone1/btn");
        _game.Frames(10);
        // Choosing the other role must end the sorting, or its line would still lack the button.
        Assert.True(CanDelete());
    }

    /// <summary>Nobody befriends or blocks himself, nor befriends whom he has blocked.</summary>
    [Theory]
    [InlineData(First, false, false, false)]
    [InlineData(Ann, false, true, true)]
    [InlineData(Ann, true, false, true)]
    public void ACardOffersOnlyWhatIsPossibleWithItsOwner(long owner, bool isBlocked, bool befriend, bool block)
    {
        // Sent before the card opens, with frames in between, so that the card is built with the
        // block already known. A blocked Ann loses the friend button but keeps the one for the
        // blacklist.
        if (isBlocked)
            ClientSendProtocolMsg.SendNewBlackListManage(owner, 1, Second);
        _game.Frames(5);
        var card = (UIRoleInfoCtrl)_game.Open<UIRoleInfoScreen>(
            new UIRoleInfoScreenParam(_game.World.Players[owner].Role, default, true)).ctrl;
        _game.Frames(5);
        Assert.Equal((befriend, block), (card.btnFriend.GetActiveEx(), card.btnBlacklist.GetActiveEx()));
    }

    [Fact]
    public void ThePursesAreThoseOfTheShownRoleAgainAfterALookAtAnother()
    {
        // The amounts differ, so a purse left on the first role can't pass for that of the second.
        _game.World.Bag.Earn(_game.World.Players[First], (ECurrecyType.Stone, 111));
        _game.World.Bag.Earn(_me, (ECurrecyType.Stone, 222));
        _game.Frames(5);
        var own = Read("UICurrency/txtNum");
        _game.Open<UIMailScreen>();
        // The heads are subscreens of another window than the mail, so they are looked up there
        // and told apart by rid.
        var other = _game.Until(GameUIManager.Instance.GetUI<UIWuKaiScreen>).GetSubScreens<UIMessageHeadScreen>()
            .Single(head => head.rid == First);
        _game.Window.Click(other.ctrl!.Node.Down<ToggleBase>()!.Node);
        _game.Frames(5);
        // Closing the window must bring the purse back without another choice of head.
        GameUIManager.Instance.CloseUI<UIMailScreen>();
        _game.Frames(10);
        Assert.Equal(own, Read("UICurrency/txtNum"));
    }

    [Fact]
    public void ThePetsOfTheRoleInTheWindowAreToldOf()
    {
        var (first, kind) = (_game.World.Players[First], Common.m_Configs.GetMonsterByID(1008)!);
        // The same events pass unmentioned before the window opens, which shows that the window
        // for the first role makes the difference.
        Assert.Equal((false, false), Told());
        _game.Open<UIRemoteSweepingScreen>(new UIRemoteSweepingScreenParameter(MultiDataMgr<Role>.GetEx(First)));
        Assert.Equal((true, true), Told());

        (bool Gain, bool Experience) Told()
        {
            var pet = _game.World.Pets.Give(first, kind, 1);
            var isGainTold = IsNamed();
            // Comes after the gain has been looked for, so that the two messages, which both name
            // the pet, can't be taken for one another.
            _game.World.Levels.Teach(first, pet, 7);
            return (isGainTold, IsNamed());
        }

        bool IsNamed()
        {
            // Cleared each time, so that only lines of the next 30 frames count.
            _game.Log.Clear();
            _game.Frames(30);
            return _game.Log.Exists(line => line.Contains(DataManager.Instance.GetPetNameById(kind.ID), StringComparison.Ordinal));
        }
    }

    /// <summary>What the player buys there lands in the bag of the role that the shop serves.</summary>
    [Fact]
    public void TheShopServesTheRoleThatLacksSomething()
    {
        var first = MultiDataMgr<Role>.GetEx(First);
        first.roleAttr.speed = 1;
        _game.Open<UIRoleShowScreen>(new UIRoleShowScreenParam(ERoleInfoMode.newBase) { Shown = first });
        _game.Click("baseQLDCtrl/btnResetAttr");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        // The shop is opened by the confirmation and not by the test, so the role must have been
        // handed on from the window before it.
        Assert.Equal(First, _game.Until(GameUIManager.Instance.GetUI<UIStoreScreen>).ShownRid);
    }

    /// <summary>And is then bought for the role that is shown.</summary>
    [Fact]
    public void ALookThatIsPickedStaysWhenAnotherRoleIsShown()
    {
        _game.Open<UIRoleShowScreen>(new UIRoleShowScreenParam(ERoleInfoMode.Change) { Shown = MultiDataMgr<Role>.GetEx(First) });
        string[] Picked() => [Read("roleMenu/txtContent"), Read("colorMenu/txtContent"), Read("changeCtrl/txtContent")];
        var begun = Picked();
        _game.Click("roleMenu/btnLeft");
        _game.Click("colorMenu/btnRight");
        _game.Click("togMedal");
        var picked = Picked();
        // Each of the three texts must have moved from its start, or staying the same after the
        // switch would prove nothing.
        Assert.All(begun.Zip(picked), texts => Assert.NotEqual(texts.First, texts.Second));
        // Turns the window from the first role to the second, which must leave the three choices
        // alone but change who pays and wears them.
        EventManager.OnMessageHead.BroadcastMessage(Second, null!, HeadType.role);
        _game.Frames(3);
        Assert.Equal(picked, Picked());
        // Sets the money on the server and then tells the client, so that both sides agree that
        // the second role can pay.
        _me.Role.lockDenar = 1_000_000;
        _me.TellSelf(new() { lockDenar = 1_000_000 });
        _game.Frames(5);
        _game.Click("changeCtrl/btnOk");
        _game.Click("UIConfirmMsgBox/mBtnYes");
        // One step left from the first role comes round to the last row, and one step right from
        // colour 0 gives entry 1, hence [^1][1].
        Assert.Equal(Characters.Images[^1][1], _me.Role.rawImageId);
    }

    [Fact]
    public void WhoeverWasChosenOnAnotherPageIsNotInvited()
    {
        _game.World.Friends.Befriend(Uid, _game.World.Friends.UidOf(_ann));
        _game.Open<UITeamInvitaScreen>(new UITeamInvitaScreenParam(ETeamInvitaMode.Friend, []));
        _game.Click("UITeamInvita/cellClone0/togBg");
        _game.Click("UITeamInvita/tabFamly");
        _game.Click("UITeamInvita/btnInvita");
        // Ann was ticked on the friends' page, but the invitation is pressed on another one, so no
        // request may reach the server.
        Assert.Empty(_me.Requests.OfType<Team_TeamInvite.request>());
        _game.Click("UITeamInvita/tabFriend");
        _game.Click("UITeamInvita/cellClone0/togBg");
        // Read before the invitation is pressed, so the check doesn't depend on what the click
        // does to the choice.
        var chosen = GameUIManager.Instance.GetUI<UITeamInvitaScreen>()!.selectRid;
        _game.Click("UITeamInvita/btnInvita");
        Assert.Equal(chosen, _game.Sent<Team_TeamInvite.request>().memberRid);
    }

    [Fact]
    public void WhoeverIsStillFightingCanBeInvitedAgain()
    {
        _ann.Role.map = 102;
        _game.World.Friends.Befriend(Uid, _game.World.Friends.UidOf(_ann));
        // Ann's fight goes on during both invitations.
        _game.World.Wild.Start(_ann, [Common.m_Configs.Monster[0]]);
        _game.Open<UITeamInvitaScreen>(new UITeamInvitaScreenParam(ETeamInvitaMode.Friend, []));
        // The second round ticks the same row again: the first invitation must not leave her
        // locked out of the list.
        for (var i = 0; i < 2; i++)
        {
            // The first is a neighbour, who befriends everybody.
            _game.Click("UITeamInvita/cellClone1/togBg");
            _game.Click("UITeamInvita/btnInvita");
            _game.Frames(10);
        }

        // Compares the whole list, so a lost or doubled request fails as well.
        Assert.Equal([Ann, Ann], _me.Requests.OfType<Team_TeamInvite.request>().Select(q => q.memberRid));
    }

    [Fact]
    public void TheMailboxStaysOnItsPageAndCountsWhatIsUnread()
    {
        void Write() => _game.World.News.Mail(_me, TextId.WhileYouWereAway, TextId.ChooseRoleFirst);
        // Adds up the points of all pages below Mail, since unread letters are counted per page.
        int Dots() => RedPointManager.Instance.GetRedPoint("Mail")!.childPoint.Values.Sum(page => page.pointNum);
        // Twelve letters are enough to give the mailbox a second page to turn to.
        for (var i = 0; i < 12; i++)
            Write();
        _game.Open<UIMailScreen>();
        _game.Click("UIMail/right");
        // Arrives while page 2 is open; the refresh must not throw the reader back to page 1.
        Write();
        _game.Frames(10);
        Assert.StartsWith("2/", Read("UIMail/page"));
        Assert.Equal(_me.Mails.Count(mail => !mail.emailReadFlag), Dots());
        _game.Click("UIMail/reuseLayout/cellClone0/btn");
        _game.Frames(5);
        // Opening a letter reads it, so the unread letters are counted anew on the server here
        // instead of reusing the earlier number.
        Assert.Equal(_me.Mails.Count(mail => !mail.emailReadFlag), Dots());
    }

    [Fact]
    public void ANewLetterToTheChosenRoleIsShownAtOnce()
    {
        var other = _game.World.Players[First];
        _game.Open<UIMailScreen>();
        var head = _game.Until(GameUIManager.Instance.GetUI<UIWuKaiScreen>).GetSubScreens<UIMessageHeadScreen>()
            .Single(head => head.rid == First);
        _game.Window.Click(head.ctrl!.Node.Down<ToggleBase>()!.Node);
        _game.Frames(5);
        var before = other.Mails.Count;
        var list = ((UIMailCtrl)Window<UIMailScreen>()).reuseLayout;
        // Makes sure that the list already shows the first role's letters, so that the growth by
        // one below belongs to that role.
        Assert.Equal(before, list.cellCount);
        _game.World.News.Mail(other, TextId.WhileYouWereAway, TextId.ChooseRoleFirst);
        _game.Frames(10);
        Assert.Equal(before + 1, list.cellCount);
    }

    [Fact]
    public void TheBagOfAnotherRoleBeginsAtItsTop()
    {
        _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        var bag = ((UIBagPanelCtrl)Window<UIBagPanelScreen>()).boxCtrl.reuseLayout.scrollRect!;
        // Half way down: 1 is the top, so a position left over from the previous bag would be seen
        // as 0.5.
        bag.Position = new(0, 0.5f);
        _game.Frames(5);
        EventManager.OnMessageHead.BroadcastMessage(First, null!, HeadType.bag);
        _game.Frames(5);
        Assert.Equal(1, bag.Position.Y, 0.01);
    }

    [Theory]
    [InlineData(First)]
    [InlineData(Second)]
    public void APetCaughtIntoTheShownDepotAppearsThere(long catcher)
    {
        const int fox = 1001;
        var player = _game.World.Players[catcher];
        // The catcher is set to keep this kind and to put it straight into the depot, which is the
        // page that the window shows.
        player.Role.catchPetSetting = new() { catchPetSettingFlg = true, petId = fox, autoSaveDepot = true };
        _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Warehouse, -1));
        EventManager.OnMessageHead.BroadcastMessage(catcher, null!, HeadType.pet);
        _game.Frames(10);
        // Empty cells stay in the tree, so only those whose button is active count as a pet.
        int Seen() => Window<UIPetPanelScreen>().Node.AllDown<UIPetRespotiItemCtrl>(hidden: false)
            .Count(cell => cell.btn.GetActiveEx());
        Assert.Equal(0, Seen());
        // Brings the pet while the depot is already open; nothing reopens or turns the window
        // before the second count.
        _game.World.Catching.Bring(player, Common.m_Configs.GetMonsterByID(fox)!, 5);
        _game.Frames(10);
        Assert.Equal(1, Seen());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void LettersLeaveAMarkOnTheirPageWhicheverIsShown(int page)
    {
        _game.Open<UINewMailScreen>(new UINewMailScreenParameter(page, 0));
        var window = (UINewMailCtrl)Window<UINewMailScreen>();
        // Confirms that the parameter opened the wanted page, so that the two cases really differ.
        Assert.Equal((page == 1, page == 2), (window.fObj.Active, window.sObj.Active));
        // The chat is created with the role's rid, but the message in it is addressed to the Uid.
        _game.World.Receive(_ann, new StrangerEmail_CreateStangerChat.request { toRid = Second }, null);
        _game.World.Receive(_ann, new StrangerEmail_SendStrangerEmailMsg.request { toRid = Uid, msg = "?" }, null);
        _game.Until(() => window.MoShengRPoint.Active ? window : null);
        // Only after the stranger's letter has left its mark do the two become friends; the next
        // letter then has to mark the friends' page.
        _game.World.Friends.Befriend(Uid, _game.World.Friends.UidOf(_ann));
        _game.Frames(5);
        _game.World.Receive(_ann, new NewEmail_SendNewEmailMsg.request { toRid = Uid, msg = "!" }, null);
        _game.Until(() => window.HaoYouPoint.Active ? window : null);
    }

    [Fact]
    public void TheKindsInTheMarketAreThoseOfTheChosenCurrency()
    {
        // One kind of goods per currency, so that the lists of categories differ from each other.
        _game.World.Put(Oak, 3, 500, Stone);
        _game.World.Put(Crystal, 3, 500, 1);
        _game.Open<UIBourseScreen>(new UIBourseScreenParameter(false));
        var page = ((UIBourseCtrl)Window<UIBourseScreen>()).bourseBuyCtrl;
        string Kinds() => string.Join(' ', page.bourseRightCtrl.bourseCategoryCtrl.Node.AllDown<Label>(hidden: false).Select(l => l.Text));
        void Choose(ToggleBase currency)
        {
            currency.NewIsOn = true;
            _game.Frames(10);
        }

        Choose(page.toggle5);
        var expected = Kinds();
        Choose(page.toggle1);
        // Shows that the list does depend on the currency, without which the final comparison
        // would be empty.
        Assert.NotEqual(expected, Kinds());
        EventManager.OnClickBourseCategoryItem.BroadcastMessage((int)Oak);
        // The list of goods has to be there before the currency changes, because the change is
        // meant to happen while the categories are out of sight.
        _game.Find("bourseGoodsCtrl/cellClone0");
        Choose(page.toggle5);
        _game.Click("btnFanhui");
        _game.Frames(10);
        // Going back must show the categories of the currency chosen last, not those that were
        // left behind under toggle1.
        Assert.Equal(expected, Kinds());
    }

    [Fact]
    public void WhoeverIsHealedShowsIt()
    {
        const long healing = 31;
        _game.World.Teams.Form([_me, _ann]);
        _game.World.Pets.Give(_me, Common.m_Configs.GetMonsterByID(1001)!, 10);
        var pet = _me.Pets.Values.First();
        (_ann.Role.hp, pet.hp) = (5, 7);
        (_me.Role.hp, _me.Role.mp) = (6, 500);
        _me.Role.skills = [new() { skillId = healing, skillLevel = 1 }];
        // The values above were set on the server's objects only; this passes the role's life,
        // mana and skill on to the client before the window opens.
        _me.Send(new Role_RoleInfo.request { roleAttr = _me.Role });
        _game.Frames(5);
        _game.Open<UIBuJiScreen>(new UIBuJiScreenParameter(healing, 1, MultiDataMgr<Role>.GetEx(Second), 1));
        // The life is kept as a function, as it must be read from the server both before and after
        // the click.
        foreach (var (cell, life) in new (string, Func<long>)[]
        {
            ("reuseRole/cellClone0", () => _me.Role.hp), ("reuseRole/cellClone1", () => _ann.Role.hp), ("reusePet/cellClone0", () => pet.hp),
        })
        {
            var before = life();
            _game.Click($"UIBuJi/{cell}/btn");
            _game.Frames(3);
            Assert.True(life() > before, cell);
            // The label must begin with the server's new life, so a heal that works but isn't
            // drawn fails here.
            Assert.StartsWith($"{life()}/", Read($"UIBuJi/{cell}/txtHp"));
        }
    }

    [Fact]
    public void TheAlbumKeepsItsNameWhenANewOneIsRefused()
    {
        _game.Open<UIShouJiScreen>();
        var pages = Window<UIShouJiScreen>().Node.AllDown<ToggleBase>(hidden: false);
        var name = Window<UIShouJiScreen>().Node.AllDown<TextField>().Single(field => field.Node.Name == "inputField");
        // Turns page after page until the name field is visible. If no page shows it, the index
        // runs past the end and the test fails.
        for (var i = 0; !name.Node.ActiveInTree; i++)
        {
            pages[i].NewIsOn = true;
            _game.Frames(5);
        }

        // The first name is accepted and the second, 80 signs long, refused; after both the field
        // must read the first.
        foreach (var typed in new[] { "我的寵物", new string('長', 80) })
        {
            name.EditEnded.Raise(name.Text = typed);
            _game.Frames(5);
            Assert.Equal("我的寵物", name.Text);
        }

        // The edit is made inside LoseTheLine, and the server must have the new name afterwards
        // all the same.
        _game.LoseTheLine(() => name.EditEnded.Raise(name.Text = "我的相簿"));
        Assert.Equal("我的相簿", _me.AlbumName);
    }

    [Fact]
    public void AnAlbumNamesItsRoleUntilThePlayerHasANameOfHisOwn()
    {
        var accounts = _game.World.Accounts;
        accounts.Register("crystal", "pass word");
        var account = accounts.Find("crystal")!;
        accounts.CreateRole(account, new() { name = "晨星", imageId = 100005 });
        // Enters with the second role of the account, so that showing the name of the first one
        // would be noticed.
        LocalGame.Enter(accounts.CreateRole(account, new() { name = "秋月", imageId = 100005 }).Rid);
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        // An empty name falls back to that of the role, 秋月, while a chosen one, 信友, takes its
        // place.
        foreach (var (chosen, shown) in new[] { ("", "秋月"), ("信友", "信友") })
        {
            _game.World.Friends.PostOf(account.Uid).Name = chosen;
            _game.Open<UIShouJiScreen>();
            _game.Frames(5);
            Assert.Equal(shown, ((UIShouJiCtrl)Window<UIShouJiScreen>()).ShouJiMyCtrl.txtName.Text);
            // Closed so that the next round opens the window anew and reads the changed name.
            GameUIManager.Instance.CloseUI<UIShouJiScreen>();
        }
    }

    [Fact]
    public void ALoneLogoutShowsTheRolesAsTheyAreNow()
    {
        // This list gives the first role the later login and holds no levels, so neither the
        // chosen role nor the level expected below can come from it.
        Singleton<LoginLogic>.Instance.m_areaList.m_areaList =
            [new() { m_serverList = [new() { m_roleList = [new() { m_rid = First, m_lastLoginTime = 9 }, new() { m_rid = Second }] }] }];
        // Changed only in the live role, after the list was made; the selection must show this 77.
        MultiDataMgr<Role>.GetEx(Second).roleAttr.level = 77;
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(false));
        _game.Until(GameUIManager.Instance.GetUI<UISelectRoleScreen>);
        Assert.Equal(StringUtil.GetRoleLevel(new() { level = 77 }), Read("UISelectRole/cellClone1/txtLevel"));
        Assert.True(_game.Find("UISelectRole/cellClone1/imgChosen").ActiveInTree);
    }

    [Fact]
    public void TheRoleLookedAtLastIsChosenWhoeverLoggedInLast()
    {
        // By login time the first role would win, 9 against the default, yet the mark is expected
        // on the second cell, here without any logout.
        Singleton<LoginLogic>.Instance.m_areaList.m_areaList =
            [new() { m_serverList = [new() { m_roleList = [new() { m_rid = First, m_lastLoginTime = 9 }, new() { m_rid = Second }] }] }];
        _game.Open<UISelectRoleScreen>();
        Assert.True(_game.Find("UISelectRole/cellClone1/imgChosen").ActiveInTree);
    }
}

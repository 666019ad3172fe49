/*
 * Runs the client's windows and the server's world together in one rig and compares what the two
 * make of the same action. A test first prepares the server's role through Role and hands the
 * client the same values with Tell. Then it opens a window, clicks nodes by their path and lets
 * frames pass so that requests and answers can travel. At the end it reads the server's Role, the
 * client's copy of the role or the text of a label. Server and client keep separate copies, so a
 * value set on one side is unknown to the other until a message carries it over.
 */
namespace Tests;

/// <summary>The character window and the wardrobe, and what the server makes of them.</summary>
public sealed class CharacterTests : IDisposable
{
    /// <summary>
    /// Hunter and Knight are worn as bodies and turn up in imageId, while CloudSheep is worn as a
    /// skin too but turns up in ridePetImage.
    /// </summary>
    private const long Hunter = 100055, Knight = 100060, CloudSheep = 103001;

    /// <summary>
    /// xUnit makes a new instance of the class for each case, so each gets a rig of its own, and
    /// Dispose ends it after the case.
    /// </summary>
    private readonly Rig _game = new();

    /// <summary>
    /// The server's copy of the role. Writing to it sends nothing, so the client goes on showing
    /// the old value until Tell or an answer of the server brings the new one.
    /// </summary>
    private RoleAttr Role => _game.Player.Role;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void PointsGoWhereThePlayerPutsThemAndNoFurther()
    {
        // The server's copy and the client's are given the same numbers, because the window counts
        // with the one and btnOk is judged by the other.
        Role.strength = 10;
        Role.speed = 5;
        Role.potentialPoint = 3;
        Tell(new() { strength = 10, speed = 5, potentialPoint = 3 });
        var attack = Role.physicalAttack;
        Open(ERoleInfoMode.newBase);
        // Five presses meet three points: the last two must do nothing, and the remainder stops at
        // 0.
        for (var i = 0; i < 5; i++)
            _game.Click("baseQLDCtrl/valueStrength/btnAdd");
        Assert.Equal("0", Shown("baseQLDCtrl/txtRemaining"));
        // Neither money that comes in meanwhile nor a level takes anything back.
        Tell(new() { stone = 5 });
        Assert.Equal("0", Shown("baseQLDCtrl/txtRemaining"));
        // The chained assignment sets the server's role and the message at once. Three of the five
        // points are already placed in the open window, so 5 - 3 = 2 remain to be shown.
        Tell(new() { potentialPoint = Role.potentialPoint = 5 });
        Assert.Equal("2", Shown("baseQLDCtrl/txtRemaining"));
        _game.Click("baseQLDCtrl/btnOk");
        _game.Frames(5);
        // The three placed points reach the server with btnOk: strength 10 + 3 = 13, speed
        // untouched, 5 - 3 = 2 left over.
        Assert.Equal((13, 5, 2), (Role.strength, Role.speed, Role.potentialPoint));
        // Attack is derived from strength, so it shows that the server has worked out the role's
        // values anew and not just stored the points.
        Assert.True(Role.physicalAttack > attack);
    }

    [Fact]
    public void TheAdviceSpendsEveryPoint()
    {
        (Role.speed, Role.potentialPoint) = (98, 8);
        // Eight points are to be spread. Speed takes 2 to get from 98 to 100, and the other 6 go
        // out as 3, 2 and 1, which leaves 0.
        Tell(new() { speed = 98, potentialPoint = 8 });
        Open(ERoleInfoMode.newBase);
        // The advice merely fills in the window; the server hears of it when btnOk is pressed.
        _game.Click("baseQLDCtrl/btnTJ");
        _game.Click("baseQLDCtrl/btnOk");
        _game.Frames(5);
        Assert.Equal((100, 3, 2, 1, 0), (Role.speed, Role.vitality, Role.strength, Role.stamina, Role.potentialPoint));
    }

    [Fact]
    public void SkillsOfWornThingsAreListedAsLongAsTheyAreWorn()
    {
        const long bow = 1105, aimedShot = 24;
        _game.World.Bag.Give(_game.Player, bow, 1);
        Open(ERoleInfoMode.Skill);
        Assert.DoesNotContain(NameOf(aimedShot), Listed());
        // Wear wants the place of the item in the bag, not its kind, so the bow is looked up by
        // itemId first. It is put on at the server while the window stays open, so the list has to
        // renew itself.
        Assert.True(_game.World.Bag.Wear(_game.Player, _game.Player.Items.Values.Single(item => item.itemId == bow).itemIndex));
        _game.Frames(5);
        Assert.Contains(NameOf(aimedShot), Listed());

        // Rows that are hidden are left out, since a hidden row may still carry the name of a
        // skill it showed before.
        List<string> Listed() =>
            [.. _game.Find("skillCtrl").AllDown<UIRoleShowSkillItemCtrl>(hidden: false).Select(row => row.txtName.Text)];
        static string NameOf(long skill) => DataManager.Instance.GetSkillName(UICommonSkillScreen.BattleRow(skill, 1)!);
    }

    [Fact]
    public void ANameMayBeWrittenInAnotherWayByItsOwner()
    {
        // The money is there so that a refusal could not come from an empty purse.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Diamond, 1000));
        foreach (var name in new[] { "小星星", "小 星星" })
        {
            // The request goes straight into the server without the client. At the second round
            // the role already bears 小星星 and asks for the same name with a space in it, so its own
            // name must not stand in its way.
            _game.World.Receive(_game.Player, new Role_NewChangeRoleName.request { newName = name }, null);
            Assert.Equal(name, Role.name);
        }
    }

    /// <summary>Nobody is sent to buy what he couldn't use, and whoever is finds it there.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void OnlyPointsThatWereSpentAreTakenBack(long speed, bool isAsked)
    {
        // Within the initializer the first speed is a member of the message and the last one is
        // the parameter; the server's role gets the value in passing.
        Tell(new() { speed = Role.speed = speed });
        Open(ERoleInfoMode.newBase);
        _game.Click("baseQLDCtrl/btnResetAttr");
        _game.Frames(5);
        // With a speed of 0 no point was spent and no question comes up. One spent point is enough
        // for the question, and its answer leads on to the shop.
        Assert.Equal(isAsked, GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
        if (!isAsked)
            return;
        _game.Click("mBtnYes");
        _game.Frames(20);
        // The title of the shop is the name of the item it has opened on, so this proves that the
        // right item was picked and not merely that a shop is there.
        Assert.Equal(Common.m_Configs.GetItemByID(70584)!.nameTn, _game.Find("UIStore/txtTitle").Get<Label>()!.Text);
    }

    [Fact]
    public void NobodyRisesBeyondTheHighestLevel()
    {
        var highest = _game.World.Tables.HighestLevel;
        // One level below the top, so that the experience that follows has one level to fill and a
        // large rest that has nowhere to go.
        _game.World.Levels.Set(_game.Player, highest - 1);
        _game.World.Levels.Learn(_game.Player, 10_000_000, []);
        Open(ERoleInfoMode.newBase);

        // The rest is dropped and not kept: experience stands at 0 on the highest level, and the
        // window writes Max in place of numbers.
        Assert.Equal((highest, 0), (Role.level, Role.exp));
        Assert.Equal("Max", Shown("UINewRole/txtExp"));
    }

    [Fact]
    public void AnotherRoleBringsItsOwnValues()
    {
        // The first role has 3 points, the second will have 7, so that a remainder carried over
        // from one to the other would be noticed.
        Tell(new() { potentialPoint = Role.potentialPoint = 3 });
        // The client is handed the very object the server holds for role 2 and is told that this
        // role is logged in, so no message is needed to fill it.
        var other = _game.World.Create(new()
        {
            rid = 2,
            name = "月見草",
            headId = 2,
            imageId = 100060,
            potentialPoint = 7,
            strength = 40,
        }).Role;
        (Client.Role.hadLoginRid[2], MultiDataMgr<Client.Role>.GetEx(2).roleAttr) = (true, other);
        Open(ERoleInfoMode.newBase);
        // This point is placed but not confirmed. It belongs to the first role, so after the
        // change of role the window must show 7 and 40, not 6 or 41.
        _game.Click("baseQLDCtrl/valueStrength/btnAdd");
        // Until tries again until it gets something other than null. The head of the second role
        // appears some time after the window, and its toggle is what switches the roles.
        _game.Window.Click(_game.Until(() =>
            GameUIManager.Instance.GetUI<UIWuKaiScreen>()?.GetSubScreens<UIMessageHeadScreen>()
                .FirstOrDefault(head => head.rid == 2)).ctrl!.Node.Down<ToggleBase>()!.Node);
        _game.Frames(5);
        Assert.Equal(("月見草", "7", "40"),
            (Shown("leftCtrl/txtName"), Shown("baseQLDCtrl/txtRemaining"), Shown("baseQLDCtrl/valueStrength/txtNum")));
    }

    [Fact]
    public void TheHeadBesideTheWindowFollowsItsRole()
    {
        Open(ERoleInfoMode.newBase);
        // The head is fetched before the name changes, and the same one is read afterwards, so it
        // has to follow the news without being opened again.
        var head = _game.Until(() => GameUIManager.Instance.GetUI<UIWuKaiScreen>()?.GetSubScreens<UIMessageHeadScreen>().FirstOrDefault());
        Tell(new() { name = "月見草" });
        Assert.Equal("月見草", head.ctrl!.Node.Down<UICommonHeadCtrl>()!.txtName.Text);
    }

    /// <summary>Earth and fire shut each other out.</summary>
    [Theory]
    [InlineData("fireAttr", false, 100, 0)]
    [InlineData("windAttr", true, 90, 10)]
    public void AnElementMovesToOneThatGoesWithTheRest(string to, bool isMoved, int earth, int wind)
    {
        // The role starts with everything in earth. One press moves 10, so a move to wind ends at
        // 90 and 10, while fire takes nothing beside earth and the role stays at 100 and 0.
        Role.earth = 100;
        Role.water = 0;
        Role.fire = 0;
        Role.wind = 0;
        Role.gold = 1_000_000;
        Tell(new()
        {
            earth = 100,
            water = 0,
            fire = 0,
            wind = 0,
            gold = Role.gold,
            denar = Role.denar = 100_000,
            lockDenar = Role.lockDenar = 100_000,
        });
        _game.Open<UIResetElementScreen>(new UIResetElementScreenParameter(Singleton<Client.Role>.Instance));
        // Nothing to give yet, and nothing to take from fire.
        Assert.False(_game.Find("earthAttr/btnAdd").Get<ButtonBase>()!.Interactable);
        Assert.False(_game.Find("fireAttr/btnSub").Get<ButtonBase>()!.Interactable);
        // This takes 10 from earth and makes them free to be given to another element.
        _game.Click("earthAttr/btnSub");
        // Money that comes in meanwhile takes nothing back.
        Tell(new() { stone = 5 });
        _game.Click($"{to}/btnAdd");
        _game.Click("btnOk");
        // The question about the price comes up when there is a change to pay for. In the case of
        // fire nothing was moved, so there is no box to answer.
        if (isMoved)
            _game.Click("mBtnYes");
        _game.Frames(5);
        Assert.Equal((earth, 0, 0, wind), (Role.earth, Role.water, Role.fire, Role.wind));
    }

    [Fact]
    public void WhereNoPriceIsNamedElementsAreMovedForDiamonds()
    {
        var config = Common.m_Configs.GetConfig();
        // The configuration is shared with whatever else runs in the process, so the prices are
        // kept here and put back in the finally block, even if an assertion fails.
        var prices = config.resetSxCost;
        config.resetSxCost = [];
        try
        {
            Role.earth = 100;
            Role.water = 0;
            Role.fire = 0;
            Role.wind = 0;
            _game.World.Bag.Earn(_game.Player, (ECurrecyType.Diamond, 1000));
            // Read after the 1000 diamonds came in, so that the difference at the end is exactly
            // the price.
            var owned = Role.Owned(ECurrecyType.Diamond);
            _game.World.Receive(_game.Player,
                new Role_changeRoleAttribute.request { currency = (long)ECurrecyType.Diamond, earth = 90, wind = 10 }, null);
            // With an empty list of prices the server itself falls back on 1000 diamonds for
            // moving these 10 points.
            Assert.Equal((90, 10, owned - 1000), (Role.earth, Role.wind, Role.Owned(ECurrecyType.Diamond)));
        }
        finally
        {
            config.resetSxCost = prices;
        }
    }

    /// <summary>What is only tried can't be made into one.</summary>
    [Fact]
    public void APlanBringsBackThePointsItWasMadeOf()
    {
        Open(ERoleInfoMode.newBase);
        var free = _game.Until(() =>
            GameUIManager.Instance.uiRoot.AllDown<UIRoleShowAttrPlanCtrl>().FirstOrDefault(p => p.imgAdd.GetActiveEx())).imgAdd;
        // The place for a new plan is grey while the role has not yet got far enough, and it must
        // lose the grey as soon as the news below arrives, without reopening the window.
        Assert.True(free.Node.Get<UIGrey>()!.isHui);
        // These two values open the place for a plan. Strength 30, stamina 10 and one free point
        // are what the plan will be made from.
        Role.trans = 5;
        Role.level = 140;
        Role.strength = 30;
        Role.stamina = 10;
        Role.potentialPoint = 1;
        Tell(new() { trans = 5, level = 140, strength = 30, stamina = 10, potentialPoint = 1 });
        Assert.False(free.Node.Get<UIGrey>()!.isHui);
        // Strength now shows 31, but the point is only tried, so the press on the plan that
        // follows must send no request.
        _game.Click("valueStrength/btnAdd");
        _game.Click("planCtrls/btn");
        _game.Frames(5);
        Assert.Empty(_game.Player.Requests.OfType<Role_RolePointSave.request>());
        // Once the point is confirmed the role really has 31 and 10, and the next press on the
        // plan saves just that.
        _game.Click("baseQLDCtrl/btnOk");
        _game.Frames(5);
        _game.Click("planCtrls/btn");
        _game.Frames(5);
        (Role.strength, Role.stamina) = (0, 41);
        // The server's role was turned into 0 and 41 meanwhile, the same 41 points laid out
        // differently. The place is taken by now, so the press opens the window for using a plan
        // instead of saving one.
        _game.Click("planCtrls/btn");
        _game.Until(GameUIManager.Instance.GetUI<UIRoleAttrImportScreen>);
        _game.Click("btnUse");
        _game.Frames(5);
        Assert.Equal((31, 10), (Role.strength, Role.stamina));

        Role.potentialPoint = 1;
        Tell(new() { potentialPoint = 1 });
        // Another point is placed without confirming it, and then the plan is used over it.
        _game.Click("valueStrength/btnAdd");
        _game.Click("planCtrls/btn");
        _game.Until(GameUIManager.Instance.GetUI<UIRoleAttrImportScreen>);
        _game.Click("btnUse");
        _game.Frames(5);
        // A hidden btnOk means that nothing waits for confirmation: using the plan has dropped the
        // point that was only tried.
        Assert.False(GameUIManager.Instance.uiRoot.AllDown<UIRoleNewBaseQLDCtrl>().Single().btnOk.GetActiveEx());
    }

    /// <summary>A place that one can't pay for stays locked.</summary>
    [Fact]
    public void ARefusedPlanChangesNothing()
    {
        Role.trans = 5;
        Role.level = 140;
        Role.denar = 0;
        // The client is made to believe in a million while the server's role has nothing.
        // Otherwise the client could hold the request back, and the server's refusal would not be
        // put to the test.
        Tell(new() { trans = 5, level = 140, denar = 1_000_000 });
        Open(ERoleInfoMode.newBase);
        var place = _game.Until(() =>
            GameUIManager.Instance.uiRoot.AllDown<UIRoleShowAttrPlanCtrl>().FirstOrDefault(p => p.imgLock.GetActiveEx()));
        _game.Window.Click(place.btn.Node);
        _game.Click("mBtn");
        // The request has to be out before the lock is looked at, for a lock that nobody tried to
        // open would still be there as well.
        _game.Sent<Role_RolePointSave.request>();
        _game.Frames(5);
        Assert.True(place.imgLock.GetActiveEx());
    }

    [Fact]
    public void WhatIsOwnedIsWornAndGivesItsBonus()
    {
        Role.skinList = [new() { skinId = Hunter, skinTime = -1 }];
        Tell(new() { skinList = Role.skinList });
        // The role's own look and agility are noted before anything is put on, to compare with
        // when it is taken off again.
        var (own, agility) = (Role.imageId, Role.agile);
        _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        Choose(Hunter);
        // btnZX puts the chosen look on or off, btnJC its bonus. The two are independent: skinUse
        // and imageId follow the first, skinAttrIdList and agility the second.
        _game.Click("btnZX");
        _game.Click("btnJC");
        _game.Frames(5);
        Assert.Equal((Hunter, Hunter), (Role.skinUse, Role.imageId));
        Assert.Equal([Hunter], Role.skinAttrIdList);
        Assert.Equal(agility + 10, Role.agile);

        Choose(Knight);
        _game.Click("btnZX");
        // The Knight isn't owned, so btnZX asks a question instead of wearing it. Refusing must
        // leave the Hunter on.
        _game.Click("mBtnNo");
        Assert.Equal(Hunter, Role.skinUse);

        Choose(Hunter);
        // The Hunter is already worn, so the same button now takes it off: skinUse goes back to 0
        // and the role's own image returns.
        _game.Click("btnZX");
        _game.Frames(5);
        Assert.Equal((0, own), (Role.skinUse, Role.imageId));

        _game.Click("btnJC");
        _game.Frames(5);
        // The second press on btnJC withdraws the 10 points of agility. The client's list is
        // checked too, since the window reads from there.
        Assert.Equal(agility, Role.agile);
        Assert.DoesNotContain(Hunter, Singleton<Client.Role>.Instance.roleAttr.skinAttrIdList!);
    }

    [Fact]
    public void TheShopIsOfferedForALookThatNeitherTheRoleNorItsBagHas()
    {
        // The item that holds the Knight's look. The shop is expected to open on it, and later it
        // lies in the bag.
        const long armour = 4012;
        _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        Choose(Knight);
        _game.Click("btnZX");
        _game.Click("mBtnYes");
        Assert.Equal(DataManager.Instance.GetItemNameById(armour), _game.Find("UIStore/txtTitle").Get<Label>()!.Text);

        // The shop must be out of the way before the button of the wardrobe is pressed again.
        GameUIManager.Instance.CloseUI<UIStoreScreen>();
        _game.World.Bag.Give(_game.Player, armour, 1);
        _game.Frames(5);
        _game.Click("btnZX");
        _game.Frames(5);
        // With the item in the bag there is nothing to buy, so the same button that led to the
        // shop asks no question any more.
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
    }

    /// <summary>One skin takes the place of the other, also if it is a mount.</summary>
    [Fact]
    public void TheWardrobeShowsTheRoleAsOthersSeeItAndWouldSeeIt()
    {
        Role.skinList = [new() { skinId = Hunter, skinTime = -1 }, new() { skinId = CloudSheep, skinTime = -1 }];
        Tell(new() { skinList = Role.skinList });
        var own = Role.imageId;
        _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        Choose(Hunter);
        _game.Click("btnZX");
        _game.Click("tabGuanH");
        // The pair is body and mount. The Hunter is worn, so he stays on the figure when another
        // page is opened.
        Assert.Equal((Hunter, 0), Seen());
        _game.Click("tabPif");
        Choose(CloudSheep);
        // The sheep is merely tried, but it takes the place of the worn Hunter on the figure, so
        // the body falls back to the role's own.
        Assert.Equal((own, CloudSheep), Seen());
        Choose(Hunter);
        // The Hunter is still the worn one, so this press takes him off, and the figure ends with
        // neither skin nor mount.
        _game.Click("btnZX");
        _game.Frames(5);
        Assert.Equal((own, 0), Seen());

        (long, long) Seen() =>
            UIRoleAgenter.Instance.FindModule("wardrobe")!.camera.Node.Down<UIRoleNormalEvent>()!.m_Role.roleAttr is var looks
                ? (looks.imageId, looks.ridePetImage) : default;
    }

    [Fact]
    public void WhoeverHasTurnedIntoAnotherStandsInTheWardrobeAsSuch()
    {
        // Turning into another has to be paid for, so both sides are given the gold.
        Tell(new() { gold = Role.gold = 100_000 });
        _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        var before = Role.imageId;
        _game.Click("tabZhengR");
        _game.Click("rongCtrl/reuse/cellClone3");
        _game.Click("rongCtrl/btnOk");
        _game.Click("mBtnYes");
        _game.Frames(5);
        Assert.NotEqual(before, Role.imageId);

        // Nobody pays for it twice.
        _game.Click("rongCtrl/btnOk");
        _game.Frames(5);
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
        _game.Click("tabPif");
        // The page of skins must show the new body that the server has set, not the one the window
        // was opened with.
        Assert.Equal(Role.imageId, Shown("wardrobe"));

        // The next time his own look comes first, so that another colour is one press away.
        _game.Click("UINewzhuangban/btnClose");
        _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        _game.Click("tabZhengR");
        _game.Frames(5);
        // The page of characters has a stage of its own, wardrobeCharacter, so it is checked apart
        // from the stage above.
        Assert.Equal(Role.imageId, Shown("wardrobeCharacter"));

        // Within this test the local function hides the method of the same name: it takes the name
        // of a stage and gives the image on it, not the text of a label.
        static long Shown(string stage) =>
            UIRoleAgenter.Instance.FindModule(stage)!.camera.Node.Down<UIRoleNormalEvent>()!.m_Role.roleAttr.imageId;
    }

    [Theory]
    [InlineData("wardrobe", "tabQiQ", "zhengCtrl/reuse/cellClone0/btn", "tabPif")]
    [InlineData("roleShow", "tabRide", "rideCtrl/itemDetailReuseLayout/cellClone0/imgBg", "tabSkill")]
    public void AMountThatIsTriedStaysWithThePageOfTheMounts(string figure, string mounts, string mount, string other)
    {
        // Either figure belongs to a window of its own, and mount and tab are looked up in the
        // window opened here.
        if (figure == "wardrobe")
            _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        else
            Open(ERoleInfoMode.newBase);
        _game.Click(mounts);
        _game.Click(mount);
        // A mount is shown some time after the press. The condition is turned into an object or
        // null, because Until waits for something that isn't null.
        _game.Until(() => Ridden() > 0 ? _game : null);
        // Somebody in view does something.
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = _game.Player.Role.rid, exp = 1 } });
        _game.Frames(5);
        Assert.True(Ridden() > 0);
        _game.Click(other);
        // On another page the tried mount is gone and the figure stands on its feet again.
        Assert.Equal(0, Ridden());

        long Ridden() =>
            UIRoleAgenter.Instance.FindModule(figure)!.camera.Node.Down<UIRoleNormalEvent>()!.m_Role.roleAttr.ridePetImage;
    }

    [Fact]
    public void AMountIsMarkedAsLongAsTheRoleIsSeenOnIt()
    {
        Open(ERoleInfoMode.Ride);
        _game.Click("rideCtrl/itemDetailReuseLayout/cellClone0/imgBg");
        Assert.True(IsMarked());
        // The first list chooses the kind of mounts that the second one shows. Kind 1 doesn't
        // contain the tried mount, so no cell is marked; back at kind 0 the mark has to return.
        foreach (var kind in new[] { 1, 0 })
        {
            _game.Click($"rideCtrl/itemReuseLayout/cellClone{kind}/btn");
            Assert.Equal(kind == 0, IsMarked());
        }

        _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        GameUIManager.Instance.CloseUI<UINewzhuangbanScreen>();
        _game.Frames(5);
        // Visiting the wardrobe ends the trial of the mount, so the mark in the page behind it
        // must go as well.
        Assert.False(IsMarked());

        bool IsMarked() => _game.Find("rideCtrl").AllDown<UIRoleShowRideItemDetailCtrl>(hidden: false)
            .Any(cell => cell.select.GetActiveEx());
    }

    [Fact]
    public void TheWardrobeShowsTitlesAsLargeAsTheMap()
    {
        // The client alone draws the title, so the server's role isn't touched.
        Tell(new() { useTileId = 1 });
        _game.Open<UIRoleMakeupScreen>(
            new UIRoleMakeupScreenParam(EUIRoleShowDressMode.Appellation, Singleton<Client.Role>.Instance, null));
        _game.Frames(10);
        var figure = UIRoleAgenter.Instance.FindModule("makeup")!.camera.Node.Down<UIRoleNormalEvent>()!.Node;
        var title = figure.AllDown<SpriteView>().Single(view => view.Node.Name == "sprite").Node;
        // Scales multiply down the tree. The walk from the title up to the figure demands 1 at
        // each step, so that two wrong scales can't cancel each other out; the figure's own scale
        // is left out.
        for (var part = title; part != figure; part = part.Parent!)
            Assert.Equal(Vector3.One, part.LocalScale);
    }

    [Theory]
    [InlineData("togUse")]
    [InlineData("togAdd")]
    public void WhatIsTakenOffAgainBeforeTheAnswerIsOff(string name)
    {
        var role = _game.Player.Role;
        // One trail is owned but neither worn nor used for its bonus, so both states start as off.
        role.trailIds = [new() { id = Common.m_Configs.Trail.First(row => row.useful).ID, time = -1 }];
        Tell(new() { trailIds = role.trailIds });
        _game.Open<UIRoleMakeupScreen>(new UIRoleMakeupScreenParam(EUIRoleShowDressMode.Trail, Singleton<Client.Role>.Instance, null));
        _game.Frames(10);
        // The answers are held back so that the second press comes while the first is still
        // unanswered.
        _game.AnswersAfter = 0.5;
        var toggle = _game.Find($"UIRoleMakeup/{name}").Get<ToggleEx>()!;
        // A toggle that is off is pressed on its background; once on, it is pressed on the
        // checkmark. The second press must therefore find the toggle switched on already, without
        // waiting for the server.
        foreach (var button in new[] { toggle.background, toggle.checkmark })
        {
            _game.Window.Click(button.Node);
            _game.Frames(15);
        }

        _game.Frames(60);
        // Both trail values are checked in both cases, whichever toggle was used; a list that is
        // null counts as empty.
        Assert.Equal((false, 0L, 0), (toggle.IsOn, role.useTrailId, role.trailAttrIdList?.Count ?? 0));
        // Each press needs a request of its own. If the second were swallowed, the server would be
        // left with the trail switched on.
        Assert.Equal(2, _game.Player.Requests.OfType<NewRole_NewSwitchTrail.request>().Count());
    }

    [Fact]
    public void TheLastAttributeOfAnOutfitStandsFirst()
    {
        _game.Open<UIRoleMakeupScreen>(new UIRoleMakeupScreenParam(EUIRoleShowDressMode.Trail, Singleton<Client.Role>.Instance, null));
        _game.Frames(10);
        var bonus = Common.m_Configs.GetSkillAttrByID((int)Common.m_Configs.Trail.First(row => row.useful).attrId);
        // The page is expected to list the attributes in the reverse order of GetAttributes, so
        // the expected names are turned round here.
        List<string> names = [.. RoleLogic.GetAttributes(bonus).Select(line => Text(line.Name)).Reverse()];
        // With a single attribute every order would look right.
        Assert.True(names.Count > 1);
        // Each line reads name, colon, value, and the part before the colon is compared. Labels
        // that are not among the expected names are passed over, so headings don't disturb the
        // order.
        Assert.Equal(names, _game.Find("attrCtrl").AllDown<Label>(hidden: false).Select(line => line.Text.Split(':')[0])
            .Where(names.Contains));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALookThatWaitsInTheBagIsNotOfferedForSale(bool isInBag)
    {
        const int outfit = 4011;
        if (isInBag)
            _game.World.Bag.Give(_game.Player, outfit, 1);
        // The client has to hear of the item in the bag before the window composes its text.
        _game.Frames(5);
        _game.Open<UIRoleMakeupScreen>(
            new UIRoleMakeupScreenParam(EUIRoleShowDressMode.ChangeRide, Singleton<Client.Role>.Instance, null));
        _game.Frames(10);
        var told = _game.Find("UIRoleMakeup/txtTime").Get<Label>()!.Text;
        // Both cases begin by saying that the look isn't owned; they differ in the end, which
        // names either the item in the bag or the sale.
        Assert.StartsWith(Text(TextId.NotOwned), told);
        Assert.EndsWith(isInBag ? Text(TextId.LookIsInBag, DataManager.Instance.GetItemNameById(outfit)) : Text(TextId.NotOwnedButSold),
            told);
    }

    [Theory]
    [InlineData("tabPif", "piFuCtrl")]
    [InlineData("tabQiQ", "zhengCtrl")]
    public void APageOfTheWardrobeFoldsAwayAndBack(string tab, string page)
    {
        _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        _game.Click(tab);
        var panel = _game.Find($"{page}/transShou");
        var open = panel.LocalPosition.X;
        foreach (var isFolded in new[] { true, false })
        {
            _game.Click($"{page}/btnShou");
            _game.Frames(70);
            // A folded panel has moved to the right by its own width; an open one is back where it
            // began. The 70 frames let the slide finish, and half a unit is allowed for rounding.
            Assert.Equal(isFolded ? panel.Box!.Rect.Width : 0, panel.LocalPosition.X - open, 0.5f);
        }
        // The page is left right after the press, while the panel is still sliding. When the page
        // is opened again, the panel must be at its open place and not where it was caught.
        _game.Click($"{page}/btnShou");
        _game.Click("tabWings");
        _game.Click(tab);
        _game.Frames(70);
        Assert.Equal(open, panel.LocalPosition.X, 0.5f);
    }

    /// <summary>Also after it was closed on the way.</summary>
    [Fact]
    public void ThePanelOfTheWardrobeSlidesToItsPlaceWheneverItOpens()
    {
        Assert.Equal(Opened(70), Opened(70), 0.5f);
        // After one frame the panel is still more than 10 units to the right of its place. The
        // operands run from left to right, so Opened(70) closes the window in the middle of that
        // slide and must still reach its end.
        Assert.True(Opened(1) > Opened(70) + 10);

        float Opened(int frames)
        {
            GameUIManager.Instance.CloseUI<UINewzhuangbanScreen>();
            _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
            _game.Frames(frames);
            return _game.Find("UINewzhuangban/node/transShou").LocalPosition.X;
        }
    }

    [Theory]
    [InlineData("tabPif", "piFuCtrl")]
    [InlineData("tabQiQ", "zhengCtrl")]
    public void AFoldedWardrobeLeavesOnlyTheHandleThatBringsItBack(string tab, string page)
    {
        _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        _game.Click(tab);
        var list = _game.Find($"{page}/btnShou");
        foreach (var isFolded in new[] { true, false })
        {
            _game.Click("UINewzhuangban/btnShou");
            _game.Frames(70);
            // The handle of the page goes away together with the folded window and returns with
            // it; the window's own btnShou stays, or the second press would find nothing.
            Assert.Equal(!isFolded, list.Active);
        }
    }

    [Fact]
    public void WhoAsksForMountsThatCarryHimSeesNoOthers()
    {
        _game.Open<UINewzhuangbanScreen>(new UINewzhuangbanScreenParameter(Singleton<Client.Role>.Instance));
        _game.Click("tabQiQ");
        // A third cell must be there before the filter is used. Otherwise a list that held one
        // mount from the start would pass as well.
        _game.Find("zhengCtrl/reuse/cellClone2");
        _game.Click("zhengCtrl/togKe");
        _game.Frames(5);
        var mounts = _game.Find("zhengCtrl").AllDown<UIQiZhengItemCtrl>(hidden: false);
        Assert.Equal([DataManager.Instance.GetRideShowName(CloudSheep)], mounts.Select(mount => mount.txtName.Text));
    }

    /// <summary>The season card opens all mounts while it lasts.</summary>
    [Fact]
    public void AMountCarriesNobodyWhoseCardHasRunOut()
    {
        const long fox = 1001;
        // The client's attributes are fetched once and watched to the end, so the client must go
        // on writing into this same object, also after it has entered again.
        var (role, seen) = (_game.Player.Role, Singleton<Client.Role>.Instance.roleAttr);
        // While the card lasts, the fox can be ridden without having learned it.
        role.allRideTime = long.MaxValue;
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(fox)!, 1);
        ClientSendProtocolMsg.SendPetChangeStatus((long)PetStatus.RIDE, _game.Player.Pets.Keys.Last(), 1);
        _game.Until(() => seen.ridePetImage > 0 ? seen : null);
        role.allRideTime = 1;
        // A time of 1 lies long past. Nothing is sent about it; it is when the client enters again
        // that the mount and its speed must be gone.
        AccountNetManager.Reenter(1);
        _game.Until(() => seen is { ridePetImage: 0, walkSpeedUp: 0 } ? seen : null);
        // The server must also have taken the pet out of riding, not just stopped showing it.
        _game.Until(() => _game.Player.Pets.Values.All(pet => pet.status != (long)PetStatus.RIDE) ? seen : null);
    }

    /// <summary>The first family holds a manor, whose mount gives life to its members as well.</summary>
    [Fact]
    public void AFamilysMountStrengthensAsLongAsSomebodyBelongsToIt()
    {
        const long holder = 1, life = 100;
        var seen = Singleton<Client.Role>.Instance.roleAttr;
        var before = seen.hpMax;
        _game.World.Families.Enrol(_game.Player, holder);
        _game.Until(() => seen.hpMax == before + life ? seen : null);
        // Family 0 means belonging to none, and the 100 points of life have to go with the
        // membership.
        _game.World.Families.Enrol(_game.Player, 0);
        _game.Until(() => seen.hpMax == before ? seen : null);
    }

    /// <summary>A cloud sheep carries anybody; a fox only who has learned to ride one.</summary>
    [Theory]
    [InlineData(1015, 0, CloudSheep)]
    [InlineData(1001, 0, 0, TextId.RidingNotLearnt)]
    [InlineData(1001, 2, 103002)]
    [InlineData(1002, 0, 0, TextId.PetCarriesNobody)]
    public void PetsCarryTheirRole(long kind, int learned, long mount, TextId whyNot = 0)
    {
        Role.rideRule = [learned];
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(kind)!, 1);
        var pet = _game.Player.Pets.Keys.Last();
        Assert.Equal(whyNot, _game.Player.Belongings.WhyNotRide(_game.Player.Pets[pet]));
        // The request is sent even when the line above has given a reason against it, so that the
        // server's refusal is tested and not just its explanation.
        ClientSendProtocolMsg.SendPetChangeStatus((long)PetStatus.RIDE, pet, 1);
        _game.Frames(5);
        Assert.Equal(mount, Singleton<Client.Role>.Instance.roleAttr.ridePetImage);
        // Mount, speed and the status of the pet belong together: either the three are there or
        // none of them. A mount of 0 stands for walking.
        Assert.Equal(mount > 0, Singleton<Client.Role>.Instance.roleAttr.walkSpeedUp > 0);
        Assert.Equal(mount > 0, _game.Player.Pets[pet].status == (long)PetStatus.RIDE);
        ClientSendProtocolMsg.SendPetChangeStatus((long)PetStatus.REST, pet, 1);
        _game.Frames(5);
        Assert.Equal((0, 0), (Singleton<Client.Role>.Instance.roleAttr.ridePetImage, Singleton<Client.Role>.Instance.roleAttr.walkSpeedUp));

        ClientSendProtocolMsg.SendPetChangeStatus((long)PetStatus.RIDE, pet, 1);
        _game.Frames(5);
        // The pet is given away while it is being ridden, and the role must not be left sitting on
        // a pet it no longer has.
        _game.World.Pets.Lose(_game.Player, pet);
        _game.Frames(5);
        Assert.Equal(0, Singleton<Client.Role>.Instance.roleAttr.ridePetImage);
    }

    [Fact]
    public void WhoeverIsDressedAsARiderIsToldWhyTheMountDoesNotShow()
    {
        const long fox = 1001;
        (Role.rideRule, Role.skinUse) = ([2], CloudSheep);
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(fox)!, 1);
        var pet = _game.Player.Pets.Values.Last();
        ClientSendProtocolMsg.SendPetChangeStatus((long)PetStatus.RIDE, pet.petIndex, 1);
        _game.Frames(5);
        // Without the skin the fox would appear as 103002. The worn sheep goes before it, and the
        // message in the log explains this with the name of the pet.
        Assert.Equal(CloudSheep, Singleton<Client.Role>.Instance.roleAttr.ridePetImage);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.LookHidesMount, DataManager.Instance.GetPetNameById(fox))));
    }

    /// <summary>Also from one that the helper has chosen for him: he isn't put back on it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverPutsOnAnotherBodyGetsOffHisMount(bool isNew)
    {
        const long costume = 4011, putOn = 1052;
        (Role.rideRule, Role.skinList) = ([2], isNew ? [] : [new() { skinId = Hunter, skinTime = -1 }]);
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(1001)!, 1);
        var pet = _game.Player.Pets.Values.Last();
        // The helper is told which pet to ride by its uniqueIndex, while the client's requests use
        // petIndex.
        Role.wgNomalSetting = new() { ridePetIndex = pet.uniqueIndex };
        // This first call puts the role on the pet, which the next line makes sure of.
        _game.World.Resting.Care(_game.Player);
        Assert.Equal((long)PetStatus.RIDE, pet.status);
        _game.Frames(5);
        // The same body is reached in two ways: by using the costume from the bag, or by switching
        // to a skin that is already owned.
        if (isNew)
        {
            _game.World.Bag.Give(_game.Player, costume, 1);
            ClientSendProtocolMsg.SendItemUse(_game.Player.Items.Values.Single(item => item.itemId == costume).itemIndex,
                1, putOn, 0, null, false);
        }
        else
        {
            ClientSendProtocolMsg.SendRoleSwitchSkin(Hunter, ClientSendProtocolMsg.ERoleMakeupType.UseModel, 1);
        }

        _game.Frames(5);
        // The helper's setting still names the pet, so this second call is the one that could put
        // the role back on it.
        _game.World.Resting.Care(_game.Player);
        _game.Frames(5);
        var me = Singleton<Client.Role>.Instance;
        Assert.Equal((Hunter, 0, (long)PetStatus.REST),
            (me.roleAttr.imageId, me.roleAttr.ridePetImage, me.petInfos[pet.petIndex].status));
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.OnFootForLook, pet.name!)));
    }

    /// <summary>The page of mounts adds up what they give, and so much stronger is the role.</summary>
    [Fact]
    public void MountsGiveWhatTheirPageSays()
    {
        const long reins = 4002, learn = 1021;
        _game.World.Bag.Give(_game.Player, reins, 1);
        // Noted before the reins are used, so that the gain of 10 and 20 on the page can be
        // compared with the gain of the role itself.
        var (attack, agility) = (Role.physicalAttack, Role.agile);
        Open(ERoleInfoMode.Ride);
        Assert.Equal("0", Shown("rideCtrl/txtAtc"));
        ClientSendProtocolMsg.SendItemUse(_game.Player.Items.Values.Single(item => item.itemId == reins).itemIndex,
            1, learn, 0, null, false);
        _game.Frames(5);
        Assert.Equal(("10", "20"), (Shown("rideCtrl/txtAtc"), Shown("rideCtrl/txtAgi")));
        Assert.Equal((attack + 10, agility + 20), (Role.physicalAttack, Role.agile));
    }

    [Fact]
    public void MountsOfACardAreSeenToGoWhenItRunsOut()
    {
        // The client's clock is 0 until the server has told it the time, and an end reckoned from
        // 0 would lie in the past.
        _game.Until(() => Client.Role.serverTime > 0 ? _game : null);
        // The client alone is told of the card, so it has to notice the end by its own clock.
        Tell(new() { allRideTime = Client.Role.serverTime + 3 });
        Open(ERoleInfoMode.Ride);
        var (until, life) = (_game.Find("leftCtrl/txtRide"), Shown("rideCtrl/txtHp"));
        // 50 steps of 0.1 make 5, which is beyond the 3 that the card has left.
        _game.Frames(50, 0.1);
        Assert.False(until.Active);
        Assert.NotEqual(life, Shown("rideCtrl/txtHp"));
    }

    [Theory]
    [InlineData("新名字", 100_000, "新名字")]
    [InlineData("新名字", 0, "旅人")]
    public void ANameCostsMoney(string name, long money, string result)
    {
        Role.name = "旅人";
        Tell(new() { name = "旅人", denar = Role.denar = money });
        ClientSendProtocolMsg.SendChangeRoleName(name, 1);
        _game.Frames(5);
        // Without money the old name must stand on both sides; the client may not show a name that
        // the server has refused.
        Assert.Equal((result, result), (Role.name, Singleton<Client.Role>.Instance.roleAttr.name));
    }

    /// <summary>
    /// The cases fit a length counted in UTF-8 bytes: seven Chinese characters are 21 bytes and so
    /// are the 21 letters from a to u, while eight characters make 24. The bar is refused whatever
    /// the length.
    /// </summary>
    [Theory]
    [InlineData("一二三四五六七", true)]
    [InlineData("一二三四五六七八", false)]
    [InlineData("abcdefghijklmnopqrstu", true)]
    [InlineData("一|二", false)]
    public void ANameThatCannotBeHadIsRefusedBeforeItsPriceIsAsked(string name, bool isAsked)
    {
        // There is money enough, so a missing question is due to the name alone.
        Tell(new() { denar = Role.denar = 100_000 });
        _game.Open<UIRoleShowScreen>();
        _game.Click("btnChangeName");
        _game.Until(() => GameUIManager.Instance.GetUI<UIInputMsgBoxScreen>());
        _game.Find("UIInputMsgBox/m_Input").Get<TextField>()!.Text = name;
        _game.Click("UIInputMsgBox/btnOk");
        Assert.Equal(isAsked, GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void WhoeverIsCalledOtherwiseIsRankedUnderTheNewName()
    {
        var pet = _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1001)!, 5)!;
        // The pet is brought into the ranking while its owner still has his old name.
        ClientSendProtocolMsg.SendGetRank(pet.petIndex, 1, 0);
        _game.Frames(5);
        // The other test serves as a step here: it gives the money, changes the name and checks
        // it, so a change to it affects this test too.
        ANameCostsMoney("新名字", 100_000, "新名字");
        var ranked = RuleTests.Ask<NewRank_GetNewRankInfo.response>(_game.Player,
            new NewRank_GetNewRankInfo.request { imageId = pet.imageId });
        // Single also demands that there is one row for the role, so the old name can't have
        // stayed behind in a second one.
        Assert.Equal("新名字", Assert.Single(ranked.rankList!, row => row.rid == Role.rid).name);
    }

    /// <summary>A new life costs the levels and leaves points; there are five of them.</summary>
    [Theory]
    [InlineData(59, 0, 59, 0, 7)]
    [InlineData(60, 0, 1, 1, 60)]
    [InlineData(90, 4, 1, 5, 300)]
    [InlineData(140, 5, 140, 5, 7)]
    public void LifeCanBeginAgain(long level, long lives, long newLevel, long newLives, long points)
    {
        const long astrologer = 7034, line = 5303;
        var person = Common.m_Configs.GetNpcByID(astrologer)!;
        _game.World.Walking.Travel(_game.Player, person.map, person.x, person.y + 1);
        Role.level = level;
        Role.trans = lives;
        // The 7 points, the strength and the life are marks: refused cases must return them
        // untouched, and a new life must replace them.
        Role.potentialPoint = 7;
        Role.strength = 90;
        Role.hpMax = 900;
        ClientSendProtocolMsg.SendNpcInteract(astrologer, new() { scriptId = line }, 0);
        _game.Frames(10);
        // The points come from the lives and not from the level: the first life gives 60, the
        // fifth 5 × 60 = 300, even at level 90. The 7 from before are not added.
        Assert.Equal((newLevel, newLives, points), (Role.level, Role.trans, Role.potentialPoint));
        Assert.Equal(newLevel == 1 ? (0, 100) : (90, 900), (Role.strength, Role.hpMax));
        Assert.Equal(newLevel == 1, _game.Player.Items.Values.Any(item => item.itemId == 5005));
    }

    /// <summary>It can't be thrown away, and only one story asks for it.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(16, 0)]
    public void NewLivesBringTheTicketAsLongAsItIsWanted(long over, int tickets)
    {
        var (world, me) = (_game.World, _game.Player);
        var person = world.Tables.GetNpcByID(7034)!;
        world.Walking.Travel(me, person.map, person.x, person.y + 1);
        me.Role.finishTasks = [over];
        for (var life = 0; life < 2; life++)
        {
            // A new life starts at level 1, so the level has to be raised to 60 again before the
            // second one can be had.
            me.Role.level = 60;
            world.Receive(me, new Npc_NpcInteract.request { npcId = person.ID, npcArg = new() { scriptId = 5303 } }, null);
        }

        // Tickets may lie in one stack, so their number is summed from overlay. Two lives bring
        // one ticket, not two, and none once task 16 is finished.
        Assert.Equal((2, tickets), (me.Role.trans, me.Items.Values.Where(item => item.itemId == 5005).Sum(item => item.overlay)));
    }

    /// <summary>
    /// The path must lead to a node with a label, or the test ends here with an exception.
    /// </summary>
    private string Shown(string path) => Texts.Clean(_game.Find(path).Get<Label>()!.Text);

    private void Open(ERoleInfoMode mode)
    {
        // The ten frames give the page time to be built and filled before a test reads or clicks
        // in it.
        _game.Open<UIRoleShowScreen>(new UIRoleShowScreenParam(mode));
        _game.Frames(10);
    }

    private void Choose(long outfit)
    {
        // The cell is found by the outfit it holds and not by its position, so the order of the
        // list doesn't matter. Choosing puts the look on the figure; wearing it takes a press on
        // btnZX.
        _game.Window.Click(_game.Until(() =>
            GameUIManager.Instance.uiRoot.AllDown<UIPiFuItemCtrl>()
                .FirstOrDefault(cell => (cell.screenBase as UIPiFuItemScreen)?.Row.Outfit.Id == outfit)).btn.Node);
        _game.Frames(3);
    }

    private void Tell(RoleAttr news)
    {
        // The rid tells the client which role the news is about. Tests name just the values that
        // have changed, such as stone alone, and count on the others staying as they are.
        news.rid = Role.rid;
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = news });
        _game.Frames(5);
    }
}

/*
 * Plays the main map screen of the client against a server within the same test process. A test
 * acts through its Rig, either as the player does (clicks, keys, the stick) or by changing the
 * server's world directly, lets frames pass so that messages and windows come through, and then
 * compares client and server. Role.roleAttr is the role as the client knows it, while
 * _game.Player.Role is the server's own record, so a change to one reaches the other only by a
 * message. Client state sits in singletons and statics, which is why a test disposes of its rig
 * and puts back whatever static it has set.
 */
using System.Threading.Tasks;

namespace Tests;

/// <summary>What the player sees on the map, played against the server.</summary>
public sealed class MainScreenTests : IDisposable
{
    /// <summary>
    /// Map ids as the travel calls and the encounter table use them. The hunting tests take the
    /// first Encount row for Meadow, so they throw if that map has no area with wild pets.
    /// </summary>
    private const long Meadow = 102, MapleRoad = 104, Valley = 107;

    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so no rig is shared between two
    /// tests.
    /// </summary>
    private readonly Rig _game = new();

    /// <summary>
    /// Looked up at each use instead of being kept in a field, so it follows whatever instance is
    /// current.
    /// </summary>
    private static Role Role => Singleton<Role>.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The same bar object is read before, during and after the battle. The bar therefore has to
    /// outlive the change of state and only hide its rank and more buttons, while the home screen
    /// is closed and opened again.
    /// </summary>
    [Fact]
    public void ComesWithItsCompanionsAndGoesForBattles()
    {
        var bar = _game.Until(GameUIManager.Instance.GetUI<UIFunctionsScreen>).GetUiFunctionCtrl();
        _game.Until(GameUIManager.Instance.GetUI<TopModulePanelScreen>);
        _game.Until(GameUIManager.Instance.GetUI<UICurrencyScreen>);
        Assert.Equal((true, true, true), (bar.btnBag.Node.Active, bar.btnRank.Node.Active, bar.btnMore.Node.Active));

        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        // The state changes before the screens have necessarily followed, so ten frames pass
        // before their absence is checked.
        _game.Frames(10);
        Assert.Null(GameUIManager.Instance.GetUI<UIHomeScreen>());
        Assert.Equal((true, false, false), (bar.btnBag.Node.Active, bar.btnRank.Node.Active, bar.btnMore.Node.Active));

        // all at once, not frame by frame
        StateMachine.Instance.ChangeState<Gaming>();
        Assert.NotNull(GameUIManager.Instance.GetUI<UIHomeScreen>());
        Assert.NotNull(GameUIManager.Instance.GetUI<UICurrencyScreen>());
        Assert.True(bar.btnRank.Node.Active);
    }

    [Fact]
    public void WhatThePlayerHasFoldedIsSoAfterABattleToo()
    {
        var bar = _game.Until(GameUIManager.Instance.GetUI<UIFunctionsScreen>).GetUiFunctionCtrl();
        // These five clicks set up what is compared after the battle: the team tab chosen, the
        // task list folded, the function bar folded, the small map opened and the map switched to
        // its large form.
        _game.Click("UIHome/btnTeam");
        _game.Click("UIHome/taskPanelCtrl/btnShow");
        _game.Click("UIFunctions/btnShow");
        _game.Click("UIHome/btnSmallMap");
        _game.Click("mapPanelCtrl/btnSize");
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        _game.Frames(10);
        StateMachine.Instance.ChangeState<Gaming>();
        // The home screen is closed during a battle, so it has to be fetched again here. What was
        // folded must have been remembered outside that screen to be found in the new one.
        var home = (UIHomeCtrl)GameUIManager.Instance.GetUI<UIHomeScreen>()!.ctrl;
        var (tasks, map) = (home.taskPanelCtrl, home.mapPanelCtrl);
        Assert.Equal((false, false, true), (bar.funcTF.Active, tasks.detail.Active, tasks.btnTeam.IsOn));
        Assert.Equal((true, true), (map.smallMap.Active, CameraMgr.Instance.MiniCamera!.Node.Active));
        // The large map is looked at one frame later than the rest, and through ActiveInTree,
        // which also fails if a parent is hidden.
        _game.Frames(1);
        Assert.True(map.Node.Down<MapChangeEvent>()!.m_MiniMapGo.ActiveInTree);
    }

    [Fact]
    public void ABattleIsSeenOnceSomebodyRunsInAndTheMapWithItsCornerMap()
    {
        _game.Find("mapPanelCtrl/place");
        // Until waits for a result that isn't null, so a condition is written as null while it
        // doesn't hold and any object, here the rig, once it does.
        _game.Until(() => App.IsPictureKept ? null : _game);
        _game.Frames(5);
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        // The flag has to be up as soon as the battle state is there. When it falls again the
        // figures must already be moving, which the positions below show.
        Assert.True(App.IsPictureKept);
        _game.Until(() => App.IsPictureKept ? null : _game);
        // Collects the positions anew at each call. The lists are compared element by element, so
        // one moved figure is enough, while two empty lists would be equal and fail the test.
        List<Vector3> Places() => Scenes.All<RoleBattleEvent>().ConvertAll(figure => figure.Node.Position);
        var before = Places();
        _game.Frames(2);
        Assert.NotEqual(before, Places());

        StateMachine.Instance.ChangeState<Gaming>();
        Assert.True(((UIHomeCtrl)GameUIManager.Instance.GetUI<UIHomeScreen>()!.ctrl).mapPanelCtrl.place!.Node.Active);
    }

    [Fact]
    public void TheMapStaysInSightUntilTheBattlefieldIsPainted()
    {
        // The task source decides when the battlefield is finished, and one tile of the map stands
        // for the map as a whole.
        var (painted, tile) = (new TaskCompletionSource(), Singleton<MapLogic>.Instance.m_TileGameObject.Values.First().Values.First());
        // The maker is static and would outlast this test, hence the finally block: left in place,
        // it could keep later tests waiting for a task that nobody completes.
        Device.BundleMaker = new EngineBundleTests.Slow(painted.Task);
        try
        {
            _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
            _game.Until(() => StateMachine.Instance.CurrentState as Battle);
            // The battle state has begun but its picture is held up, so the old map must still be
            // there after thirty frames. Only painted.SetResult lets it go.
            _game.Frames(30);
            Assert.True(tile.Node.Active);
            painted.SetResult();
            Frames.Until(() => !tile.Node.Active);
        }
        finally
        {
            Device.BundleMaker = null;
        }
    }

    [Theory]
    [InlineData("UIFunctions/btnBag", "背包", typeof(UIBagPanelScreen))]
    [InlineData("Object/btnStore", "商城", typeof(UIStoreScreen))]
    public void OpensAWindowByTheWordsUnderItsButton(string button, string words, Type window)
    {
        // Searches the visible labels below the button for the exact words. The click then goes to
        // the label and not to the button, so it fails if a caption keeps clicks from the button
        // behind it.
        var caption = _game.Find(button).AllDown<Label>(hidden: false).Find(label => label.Text == words)!;
        _game.Window.Click(caption.Node);
        _game.Until(() => GameUIManager.Instance.GetUI(window));
        Assert.Equal(0, Role.roleAttr.status);
    }

    [Fact]
    public void TheCornerMapShowsWhereAJourneyHasLed()
    {
        var (camera, pictured, map) = (CameraMgr.Instance.MiniCamera!, default(Vector3), 0L);
        _game.Frames(100);
        // Notes where the camera stood and which map was loaded at the moment of each rendering.
        // The assertion thus speaks of the last picture drawn and not of a camera that has moved
        // since without drawing.
        camera.Rendered.Add(() => (pictured, map) = (camera.Node.Position, Singleton<MapLogic>.Instance.m_CurMapInfo!.mapId));
        _game.World.Walking.Travel(_game.Player, Meadow, 30, 28);
        _game.Frames(300);
        var here = Singleton<MapLogic>.Instance.MapToWorld(30, 28);
        // Only x and y are compared, as the camera's depth differs from that of the ground, and a
        // distance below one world unit counts as being there.
        Assert.Equal((Meadow, true), (map, Vector2.Distance(new(here.X, here.Y), new(pictured.X, pictured.Y)) < 1));
    }

    [Fact]
    public void AButtonLeadsToALargeMapWhereAStickWalksTheRoleAndBack()
    {
        var size = _game.Find("mapPanelCtrl/btnSize").Get<MapChangeEvent>()!;
        _game.Click("mapPanelCtrl/btnSize");
        // The large map and the border of the small one exclude each other. The mini camera runs
        // only while the large map is open, as the opposite values after the second click show.
        Assert.Equal((true, false, true), (size.m_MiniMapGo.Active, size.m_MapBorder.Active, CameraMgr.Instance.MiniCamera!.Node.Active));

        var from = Role.roleAttr.nowPos.x;
        // Single throws unless the large map holds exactly one stick.
        var stick = size.m_MiniMapGo.AllDown<JoystickEvent>().Single();
        PushToTheLeft(stick);
        Assert.True(Role.roleAttr.nowPos.x < from);

        _game.Click("mapPanelCtrl/btnSize");
        Assert.Equal((false, true, false), (size.m_MiniMapGo.Active, size.m_MapBorder.Active, CameraMgr.Instance.MiniCamera!.Node.Active));
    }

    /// <summary>
    /// Pushes the stick left for twenty frames and lets it go. The direction is given before the
    /// start, so the first step already has one, and the sixty frames afterwards give the last step
    /// time to end before a caller reads the position.
    /// </summary>
    private void PushToTheLeft(JoystickEvent stick)
    {
        stick.OnMove(-1, 0);
        stick.OnMoveStart();
        _game.Frames(20);
        stick.OnMoveEnd();
        _game.Frames(60);
    }

    [Fact]
    public void ATapStillWalksTheRoleAfterTheStickWasTurnedAndLetGo()
    {
        _game.Click("mapPanelCtrl/btnSize");
        var stick = Scenes.All<JoystickEvent>().Single();
        var from = Role.roleAttr.nowPos;
        PushToTheLeft(stick);
        Assert.NotEqual(from.x, Role.roleAttr.nowPos.x);

        // A direction without OnMoveStart, as from a stick that is no longer held. It points
        // right, where the target also lies, so a role led by the stick would run past the target
        // instead of stopping on it.
        stick.OnMove(1, 0);
        _game.Frames(5);
        Singleton<MainLogic>.Instance.MainRoleMove(new(from.x, from.y, 0));
        _game.Frames(120);
        Assert.Equal((from.x, from.y), (Role.roleAttr.nowPos.x, Role.roleAttr.nowPos.y));
    }

    /// <summary>A battle takes the map away and brings another stick, and a journey goes on at once.</summary>
    [Fact]
    public void AStickThatNobodyTouchesStopsNoWalk()
    {
        _game.Click("mapPanelCtrl/btnSize");
        var stick = Scenes.All<JoystickEvent>().Single();
        var from = Role.roleAttr.nowPos;
        PushToTheLeft(stick);

        // Closing and opening the screen brings a new stick. No frame passes before the walk
        // begins, so whatever that stick does in its first frames happens while the role is
        // walking and must not stop it.
        GameUIManager.Instance.CloseUI<UIHomeScreen>();
        GameUIManager.Instance.OpenUI<UIHomeScreen>();
        Assert.True(Singleton<MainLogic>.Instance.MainRoleMove(new(from.x, from.y, 0)));
        _game.Frames(120);
        Assert.Equal((from.x, from.y), (Role.roleAttr.nowPos.x, Role.roleAttr.nowPos.y));
    }

    [Fact]
    public void TheStickTurnsAWalkRoundThatATapHasBegun()
    {
        _game.Click("mapPanelCtrl/btnSize");
        var stick = Scenes.All<JoystickEvent>().Single();
        var from = Role.roleAttr.nowPos.x;
        // The walk leads six cells to the right and is still under way after twenty frames. Ending
        // left of the start therefore needs the stick to take over from it.
        Assert.True(Singleton<MainLogic>.Instance.MainRoleMove(new(from + 6, Role.roleAttr.nowPos.y, 0)));
        _game.Frames(20);
        stick.OnMove(-0.5f, -0.5f);
        stick.OnMoveStart();
        _game.Frames(100);
        Assert.True(Role.roleAttr.nowPos.x < from);
    }

    [Fact]
    public void TheStickLeadsAsFarAsTheNextWall()
    {
        _game.Click("mapPanelCtrl/btnSize");
        var stick = Scenes.All<JoystickEvent>().Single();
        var (x, y) = (Role.roleAttr.nowPos.x, Role.roleAttr.nowPos.y);
        // Puts a wall three cells to the left on the client's map. From x the role may enter x - 1
        // and x - 2 and has to stop there. The diagonal push of -0.5, -0.5 moves it along x alone,
        // so y stays the same.
        Singleton<MapLogic>.Instance.m_TilePoint![x - 3, y]!.IsWall = true;
        stick.OnMove(-0.5f, -0.5f);
        stick.OnMoveStart();
        _game.Frames(100);
        Assert.Equal((x - 2, y), (Role.roleAttr.nowPos.x, Role.roleAttr.nowPos.y));
    }

    /// <summary>A battle may begin as soon as a new map is there.</summary>
    [Fact]
    public void PursesOnTheirWayGoWithTheMainScreen()
    {
        _game.Until(GameUIManager.Instance.GetUI<UICurrencyScreen>);
        // The screen is closed first so that the next call really loads it again. That load is
        // still running when the home screen closes, and it must not bring the purses in
        // afterwards.
        GameUIManager.Instance.CloseUI<UICurrencyScreen>();
        GameUIManager.Instance.OpenUI<UICurrencyScreen>(new UICurrencyScreenParam(ECurrecyShowMode.All, 1), isAsycLoad: true);
        GameUIManager.Instance.CloseUI<UIHomeScreen>();
        _game.Frames(20);
        Assert.False(GameUIManager.Instance.IsHasUI<UICurrencyScreen>());
    }

    [Fact]
    public void ShowsWhatOneOwnsAlsoAfterAJourney()
    {
        _game.Until(GameUIManager.Instance.GetUI<UICurrencyScreen>);
        _game.World.Walking.Travel(_game.Player, Meadow, 9, 9);
        // Waits for the client's copy of the role to arrive on the new map; the string only serves
        // as something that isn't null.
        _game.Until(() => Role.roleAttr.map == Meadow ? "there" : null);
        // The second argument is the length of a frame in seconds, so this lets two seconds pass.
        _game.Frames(20, 0.1);
        Assert.NotNull(GameUIManager.Instance.GetUI<UICurrencyScreen>());
    }

    [Fact]
    public void OffersAFeatureAsSoonAsItsLevelIsReached()
    {
        _game.World.Levels.Set(_game.Player, 1);
        // The role gets its family before the first look, so between the two assertions nothing
        // but the level changes.
        _game.World.Families.Accept(_game.World.Families.All.Values.First(), _game.Player.Role.rid);
        _game.Frames(3);
        var bar = _game.Until(GameUIManager.Instance.GetUI<UIFunctionsScreen>).GetUiFunctionCtrl();
        var top = (TopModulePanelCtrl)_game.Until(GameUIManager.Instance.GetUI<TopModulePanelScreen>).ctrl;
        var places = Places();
        // Both buttons have to be hidden at level 1. With the or inside the negation, a single
        // visible one fails the test.
        Assert.False(bar.btnFamly.Node.Active || top.btnJys.Node.Active);
        _game.World.Levels.Set(_game.Player, 30);
        _game.Frames(3);
        Assert.True(bar.btnFamly.Node.Active && top.btnJys.Node.Active);
        // Whoever has learnt where the others are still finds them there.
        Assert.Equal(places, Places());

        // Positions of two buttons that are there at both levels. They must not shift when the new
        // ones appear beside them.
        Vector3[] Places() => [bar.btnBag.Node.Position, top.btnPay.Node.Position];
    }

    [Fact]
    public void ShowsPlayersInFrontOfWhoeverStandsOnTheirCellAndNamesWithTheirFamily()
    {
        var own = Singleton<MainLogic>.Instance.m_MainRoleScript!;
        // The other role stands on the very cell of the player's own role, so the position can't
        // decide which is drawn in front and the sorting order has to.
        var other = _game.World.Create(new()
        {
            rid = 31,
            name = "Ann",
            imageId = 100005,
            map = Role.roleAttr.map,
            nowPos = Role.roleAttr.nowPos,
            targetPos = Role.roleAttr.nowPos,
        });
        other.Online = true;
        other.Show(other.Role);
        // GetValueOrDefault gives null until the client has built the figure, which keeps Until
        // waiting.
        var figure = _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(31));
        _game.Frames(20);
        Assert.True(own.m_SortingGroup.SortOrder > figure.m_SortingGroup.SortOrder);
        Assert.Equal(["Ann", Role.roleAttr.name], Names());

        _game.World.Families.Enrol(other, 2);
        _game.Frames(3);
        Assert.Contains(LanguageUtil.InOwnScript(_game.World.Families.All[2].Name), Names()[0]);

        // Reads the name plates in the order of the canvas's children, so the player's own comes
        // last. The test is for the end of the name because the family's name joins the plate once
        // Ann is enrolled, and an exact match would then lose her.
        static List<string> Names() =>
            [.. RoleUIMgr.Instance.m_Canvas.Node.Children.Where(plate => plate.Name == "Name").Select(plate => plate.Down<Label>()!.Text)
                .Where(name => name.EndsWith("Ann", StringComparison.Ordinal) || name == Role.roleAttr.name)];
    }

    /// <summary>Each change of the role, also of its life, passes by the countdown;
    /// and a map that is left can't end the next visit.</summary>
    [Fact]
    public void CountsAVisitDownOnce()
    {
        var home = _game.Until(GameUIManager.Instance.GetUI<UIHomeScreen>).GetUiHomeCtrl();
        var map = Role.roleAttr.map;
        // Set on the client alone. With 62 seconds in all and one already counted, the clock
        // passes 00:01:00 within the first few frames.
        Role.roleAttr.mapTimeLimited = new() { [map] = new() { mapID = map, mapTimer = 62, enterTimer = 1 } };
        Tell();
        _game.Frames(5);
        var text = home.limitTimeObj.Find("txtTime")!.Get<Label>()!;
        Assert.Contains("00:01:00", text.Text);

        _game.Frames(130);
        // Tells of the role again in the middle of the count. A countdown that began anew with
        // each message would show 00:01:00 once more.
        Tell();
        _game.Frames(5);
        Assert.DoesNotContain("00:01:00", text.Text);

        GameUIManager.Instance.CloseUI<UIHomeScreen>();
        _game.Frames(20, 1);
        GameUIManager.Instance.OpenUI<UIHomeScreen>();
        home = _game.Until(GameUIManager.Instance.GetUI<UIHomeScreen>).GetUiHomeCtrl();
        _game.Frames(70);
        // Twenty frames of one second went by while the screen was closed, besides the few seconds
        // before and after, so some thirty seconds are left. A count that paused meanwhile would
        // still be in the fifties. The last digit is left open because it depends on the exact
        // frames.
        Assert.Contains("00:00:3", home.limitTimeObj.Find("txtTime")!.Get<Label>()!.Text);

        // Counts the walk requests so far. The 70 seconds below are longer than the time that was
        // left, so a countdown still running unseen would reach its end and could send the role
        // off.
        var steps = _game.Player.Requests.OfType<Role_RoleWalk.request>().Count();
        EventManager.OnMapDrawOk.BroadcastMessage(map + 1);
        Assert.False(home.limitTimeObj.Active);
        _game.Frames(70, 1);
        Assert.Equal(steps, _game.Player.Requests.OfType<Role_RoleWalk.request>().Count());

        static void Tell() => EventManager.OnRoleInfo.BroadcastMessage(Role.roleAttr.rid);
    }

    /// <summary>
    /// 3909 seconds are 1 hour, 5 minutes and 9 seconds. The last two rows stand on either side of
    /// the limit: 86399 is the last value written as a clock, and from 86400, a full day, days are
    /// counted and the figures lose their leading zeros.
    /// </summary>
    [Theory]
    [InlineData(0, "00:00:00")]
    [InlineData(3909, "01:05:09")]
    [InlineData(86399, "23:59:59")]
    [InlineData(86400, "1天:0時:0分:0秒")]
    public void WritesTimeLeft(long seconds, string text) => Assert.Equal(text, UIHomeScreen.secondFormat(seconds));

    [Fact]
    public void SeeksFightsOnlyWhereWildPetsLive()
    {
        // On the starting map the request does go out, but the server leaves the flag off and no
        // battle comes.
        _game.Click("btnBumpEnemy");
        _game.Sent<Role_LoopBattle.request>();
        _game.Frames(30);
        Assert.False(_game.Player.Role.autoEncountFlag);
        Assert.IsType<Gaming>(StateMachine.Instance.CurrentState);

        // Moves only the server's record to the corner of an area with wild pets. The server
        // decides by its own position, so the same request is granted this time.
        var area = _game.World.Tables.Encount.First(e => e.mapId == Meadow);
        (_game.Player.Role.map, _game.Player.Role.nowPos) = (Meadow, new() { x = area.beginX, y = area.beginY });
        ClientSendProtocolMsg.SendRoleLoopBattle(0);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        Assert.True(Role.roleAttr.autoEncountFlag);
    }

    /// <summary>Those who live nearest may still be too strong, or lie beyond a river.</summary>
    [Theory]
    [InlineData(MapleRoad, 15, 16, 10, 4)]
    [InlineData(MapleRoad, 8, 16, 1, 4)]
    [InlineData(MapleRoad, 8, 16, 10, 4)]
    [InlineData(MapleRoad, 8, 16, 14, 5)]
    [InlineData(Valley, 18, 7, 44, 10)]
    public void ComesToTheWildPetsNearby(long map, long x, long y, long level, long area)
    {
        // The nearest area isn't always the answer. From 8, 16 on MapleRoad a role of level 1 or
        // 10 is led to area 4, but one of level 14 to area 5.
        var (role, tables) = (_game.Player.Role, _game.World.Tables);
        _game.World.Walking.Travel(_game.Player, map, x, y);
        role.level = level;
        _game.Frames(30);
        _game.Click("btnBumpEnemy");
        _game.Frames(30);
        // Standing in no area gives 0, which no row expects. The flag must still be on, since the
        // walk to the area is part of the hunt and must not end it.
        Assert.Equal((area, true), (tables.AreaAt(role.map, role.nowPos.x, role.nowPos.y)?.ID ?? 0, role.autoEncountFlag));
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void SeeksNoLongerOnceOnTheWayOrInATalk(bool isJourney)
    {
        const long story = 100100001, mayor = 7001;
        // Set on the client only. It is the client that has to notice the journey or the talk and
        // send the request that ends the hunt.
        Role.roleAttr.autoEncountFlag = true;
        if (isJourney)
            RoleNavigate.Instance.TaskNavigate(story);
        else
            UITool.OpenNpc(new() { rid = mayor });

        _game.Sent<Role_UnLoopBattle.request>();
    }

    /// <summary>A battle that isn't shown takes nothing away.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WildPetsWaitUntilAWindowIsClosed(bool isFast)
    {
        var (area, me, bag) = (_game.World.Tables.Encount.First(e => e.mapId == Meadow), _game.Player, _game.Open<UIBagPanelScreen>());
        (me.Role.map, me.Role.nowPos) = (Meadow, new() { x = area.beginX, y = area.beginY });
        // The inner assignments change the server's record and hand the same values to the
        // message, so both sides agree.
        me.TellSelf(new() { fastBattleFlg = me.Role.fastBattleFlg = isFast, autoEncountFlag = me.Role.autoEncountFlag = true });
        _game.Frames(3);
        me.LastLogin = 0;
        _game.Frames(12, 1);
        // LastFight stays 0 until a fight has taken place. A fast battle shows nothing and is
        // fought behind the open bag, while an ordinary one has to wait.
        Assert.Equal(isFast, _game.World.Battles.LastFight > 0);
        if (isFast)
            return;
        GameUIManager.Instance.CloseUI(bag);
        _game.Frames(12, 1);
        Assert.NotNull(me.Fight);
    }

    /// <summary>Or whoever leaves a letter open would hardly fight all night.</summary>
    [Fact]
    public void AWindowThatOutlastsAFightHoldsOffNoOther()
    {
        var me = _game.Player;
        _game.Open<UIMailScreen>();
        Seek(me);
        // Strength and life are set high, and fighting is automatic, so that the fights pass
        // without a click and the role isn't beaten.
        me.Role.physicalAttack = 100_000;
        (me.Role.hp, me.Role.hpMax) = (50_000, 50_000);
        me.TellSelf(new() { isAuto = me.Role.isAuto = 1 });
        // 680 frames of a quarter second make 170 seconds, time for several fights. LastFight has
        // to get past 2 while the letter window stays open throughout.
        _game.Frames(4 * 170, 0.25);
        Assert.True(_game.World.Battles.LastFight > 2);
        Assert.True(GameUIManager.Instance.IsHasUI<UIMailScreen>());
    }

    /// <summary>Whenever the next heartbeat comes, and though what the server says takes its time.</summary>
    [Fact]
    public void TheNextFightWaitsUntilANewPetHasBeenSeen()
    {
        var me = _game.Player;
        var pet = _game.World.Pets.Give(me, Common.m_Configs.Monster[0], 1);
        Seek(me);
        // Delays the server's answers, so the client can't count on hearing of the new pet at the
        // very moment the fight ends.
        _game.AnswersAfter = 0.1;
        // Each round ends the fight twelve frames later than the one before, from 0 up to 288, so
        // that the end meets the heartbeat at different points.
        for (var moment = 0; moment < 25; moment++)
        {
            _game.Until(() => StateMachine.Instance.CurrentState as Battle);
            _game.Frames(12 * moment);
            var fight = me.Fight!;
            fight.Fighters.First(fighter => !fighter.IsBelow).Attr.hp--;
            // Presents the pet as the fight ends, which brings up the card just when the next
            // fight could begin.
            fight.Ended = _ => Server.Pets.Present(me, pet);
            fight.Decide();
            var card = _game.Until(GameUIManager.Instance.GetUI<UIGetPetScreen>);
            // Longer than the greatest shift of 288 frames. The card must then be the same object,
            // neither closed by a new fight nor replaced by a second card.
            _game.Frames(330);
            Assert.Same(card, GameUIManager.Instance.GetUI<UIGetPetScreen>());
            GameUIManager.Instance.CloseUI(card);
        }
    }

    [Fact]
    public void AFightOfTheLeaderWaitsForTheWindowOfAnotherRoleOfThePlayer()
    {
        var leader = _game.Player;
        // The player now has two roles in one team. The bag opened below has to hold back the
        // fight of the leader as well, and closing it has to let that fight begin.
        _game.World.Teams.Form([leader, _game.Join(2, "Bo")]);
        Seek(leader);
        _game.Frames(30);
        var bag = _game.Open<UIBagPanelScreen>();
        _game.Frames(12, 1);
        Assert.Null(leader.Fight);
        GameUIManager.Instance.CloseUI(bag);
        _game.Frames(12, 1);
        Assert.NotNull(leader.Fight);
    }

    /// <summary>
    /// Sets a role hunting in the first area of Meadow. It travels there properly, so the client
    /// changes its map too, and the flag is set on the server and told to the client in one step.
    /// The caller still has to let frames pass before a fight can come.
    /// </summary>
    private void Seek(Server.Player role)
    {
        var area = _game.World.Tables.Encount.First(e => e.mapId == Meadow);
        _game.World.Walking.Travel(role, Meadow, area.beginX, area.beginY);
        role.TellSelf(new() { autoEncountFlag = role.Role.autoEncountFlag = true });
        role.LastLogin = 0;
    }

    /// <summary>He may go wherever he wants meanwhile, and the hunt ends where he is led away from it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFightThatIsNotShownHoldsNobodyUp(bool isHunt)
    {
        const long story = 100100001;
        var me = _game.Player;
        Seek(me);
        me.TellSelf(new() { isAuto = me.Role.isAuto = 1, fastBattleFlg = me.Role.fastBattleFlg = true });
        _game.Frames(60);
        // Starts a fight directly, so that one is surely going on unseen when the journey begins.
        _game.World.Wild.Start(me, [Common.m_Configs.Monster[0]]);
        if (!isHunt)
            me.TellSelf(new() { autoEncountFlag = me.Role.autoEncountFlag = false });
        _game.Frames(15);
        // The journey leads back to the starting map. In the hunting case nothing else has cleared
        // the flag, so setting out has to do it; in the other case it is already off and only the
        // way must be free.
        RoleNavigate.Instance.TaskNavigate(story);
        _game.Until(() => me.Role.map == Server.World.StartMap ? me : null);
        Assert.False(me.Role.autoEncountFlag);
    }

    [Fact]
    public void SeeksNoLongerWhereNoWildPetsLive()
    {
        _game.Player.Role.autoEncountFlag = true;
        // Lets the server look after the hunting role at once. As no wild pets live on this map,
        // it has to end the hunt and tell the player so, naming the map.
        _game.World.Wild.Attend(_game.Player);
        _game.Frames(5);
        Assert.False(Role.roleAttr.autoEncountFlag);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.NoWildPetsHere, "微風草原")));
    }

    /// <summary>The fee is five in a hundred.</summary>
    [Theory]
    [InlineData(1050, 1000, 0, 1)]
    [InlineData(1049, 1000, 1049, 0)]
    [InlineData(50, 0, 50, 0)]
    public void WritesCheques(long owned, long amount, long left, int cheques)
    {
        // Earns the difference, so the role owns exactly the given sum whatever it began with. A
        // cheque over 1000 costs 1050 with its fee: 1050 leaves 0, while 1049 is one short and
        // stays untouched.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, owned - _game.Player.Role.stone));
        var window = _game.Open<UIChequeScreen>();
        window.SetSelect(2);
        _game.Click("UICheque/input");
        ((UIInputNumberPopupParameter)_game.Until(GameUIManager.Instance.GetUI<UIInputNumberPopupScreen>).param!).typed!(amount);
        GameUIManager.Instance.CloseUI<UIInputNumberPopupScreen>();
        _game.Click("exchange");
        _game.Frames(5);
        Assert.Equal(owned, _game.Player.Role.stone);                      // nothing goes without a question
        // The question is answered only where a cheque can be paid for; in the other rows nothing
        // is confirmed.
        if (cheques > 0)
            _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Frames(5);
        // Items that aren't cheques have a value of 0 and would match an amount of 0, hence the
        // second condition.
        Assert.Equal((left, cheques),
            (_game.Player.Role.stone, _game.Player.Items.Values.Count(i => i.checktValue == amount && amount > 0)));

        // Cashes the cheques in. The list is copied first because using an item may change the
        // collection being walked through. The face value comes back without the fee, so 1050 has
        // become 1000.
        foreach (var cheque in _game.Player.Items.Values.Where(i => i.checktValue > 0).ToList())
            _game.World.Receive(_game.Player, new Item_ItemUse.request { itemIndex = cheque.itemIndex, itemNum = 1, itemScriptId = 1082 },
                null);
        Assert.Equal(left + amount * cheques, _game.Player.Role.stone);
    }

    [Fact]
    public void TakesAGiftCodeOnce()
    {
        var code = _game.Open<UICDKEYScreen>();
        ((UICDKEYCtrl)code.ctrl).input.Text = "morningbell";
        _game.Click("exchange");
        _game.Frames(5);
        // Adds up the sizes of the stacks and not the number of items, as a second gift of the
        // same kind might only make a stack grow.
        var gifts = _game.Player.Items.Values.Sum(i => i.overlay);
        Assert.Equal(25, gifts);
        _game.Click("exchange");
        _game.Frames(5);
        Assert.Equal(gifts, _game.Player.Items.Values.Sum(i => i.overlay));
    }

    [Theory]
    [InlineData("btnOk", true)]
    [InlineData("btnNo", false)]
    public void ChangesAnAuraOnlyWhenItIsWanted(string button, bool isChanged)
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.Monster[0], 5);
        (_game.Player.Victories, _game.Player.LastLogin) = (99, 0);
        // The heartbeat is what makes the server look at the victories and offer an aura. The
        // tests below bring about their offers in the same way.
        _game.World.Receive(_game.Player, new System_Heart.request(), null);
        _game.Until(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>);
        _game.Frames(5);
        // Read before the click, since the window and its labels are gone afterwards.
        var offered = _game.Find("UIGuangHuanMes/txtNew").Get<Label>()!.Text;
        _game.Click(button);
        _game.Frames(5);
        Assert.Null(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>());
        var worn = _game.Player.Pets.Values.Single().petUseAruaId;
        Assert.Equal(isChanged ? offered : "", Singleton<PetLogic>.Instance.GetNameOfAura(worn));

        // The next offer takes longer to come.
        _game.Player.Victories = Server.PetCare.VictoriesForAura;
        // The same number of victories is enough for a first offer in the tests below. After one
        // offer it must not bring another.
        _game.World.Receive(_game.Player, new System_Heart.request(), null);
        _game.Frames(10);
        Assert.Null(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>());
    }

    /// <summary>As when it was let go and the answer was lost with the line.</summary>
    [Fact]
    public void AnOfferGoesWithThePetThatItWasMadeTo()
    {
        var pet = _game.World.Pets.Give(_game.Player, Common.m_Configs.Monster[0], 5);
        _game.World.Pets.Give(_game.Player, Common.m_Configs.Monster[0], 5);
        (_game.Player.Victories, _game.Player.LastLogin) = (99, 0);
        _game.World.Receive(_game.Player, new System_Heart.request(), null);
        _game.Until(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>);
        // The window stays for sixty frames while the pet is there, so its closing below can only
        // come from the loss of the pet.
        _game.Frames(60);
        Assert.True(GameUIManager.Instance.IsHasUI<UIGuangHuanMesScreen>());
        // The pet is removed while the line is down, so no message tells of it. The client has to
        // find out from what it learns on coming back.
        _game.LoseTheLine(() => _game.Player.Pets.Remove(pet.petIndex));
        _game.Frames(60);
        Assert.False(GameUIManager.Instance.IsHasUI<UIGuangHuanMesScreen>());
    }

    [Fact]
    public void OffersNoAuraOverAnotherWindow()
    {
        var pet = _game.World.Pets.Give(_game.Player, Common.m_Configs.Monster[0], 5);
        _game.Open<UIBagPanelScreen>();
        (_game.Player.Victories, _game.Player.LastLogin) = (Server.PetCare.VictoriesForAura, 0);
        _game.World.Receive(_game.Player, new System_Heart.request(), null);
        // The server has made its offer, but the client holds the window back as long as the bag
        // is open.
        _game.Frames(30);
        Assert.False(GameUIManager.Instance.IsHasUI<UIGuangHuanMesScreen>());

        // Then it shows what the pet wears by now.
        var aura = Common.m_Configs.Arua[^1].ID;
        // The pet gets another aura while the offer waits. The window must read the present one
        // when it opens and not what was worn when the offer was made.
        _game.World.Uses.DressPet(_game.Player, aura, pet);
        _game.Frames(5);
        _game.Click("UIBagPanel/btnClose");
        _game.Until(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>);
        _game.Frames(5);
        Assert.Equal(Singleton<PetLogic>.Instance.GetNameOfAura(aura), _game.Find("UIGuangHuanMes/txtNow").Get<Label>()!.Text);
    }

    [Fact]
    public void EscapeOnlyPutsAnAuraOff()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.Monster[0], 5);
        (_game.Player.Victories, _game.Player.LastLogin) = (Server.PetCare.VictoriesForAura, 0);
        _game.World.Receive(_game.Player, new System_Heart.request(), null);
        _game.Until(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>);
        _game.Frames(5);
        _game.Window.Tap(Key.Escape);
        // Escape closes the window without an answer, and it must not come back by itself while
        // nothing else happens.
        _game.Frames(30);
        Assert.Null(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>());

        // Opening and closing another window is what brings the unanswered offer back.
        var pets = _game.Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Pet, -1));
        _game.Frames(5);
        pets.CloseSelf();
        _game.Until(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>);
        // Asks the server for an offer again while the first is open. The count stays at 1, so the
        // same offer is still the one being answered.
        _game.World.PetCare.OfferAura(_game.Player);
        Assert.Equal(1, _game.Player.AurasOffered);
        _game.Frames(5);
        _game.Click("btnOk");
        _game.Frames(5);
        Assert.True(_game.Player.Pets.Values.Single().petUseAruaId > 0);
    }

    [Fact]
    public void AnAuraWaitsForItsAnswerUntilAllFightsAreOver()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.Monster[0], 5);
        (_game.Player.Victories, _game.Player.LastLogin) = (Server.PetCare.VictoriesForAura, 0);
        _game.World.Receive(_game.Player, new System_Heart.request(), null);
        _game.Until(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>);

        _game.World.Wild.Start(_game.Player, [Common.m_Configs.GetMonsterByID(1001)!]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        Assert.Null(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>());

        // Tells the client that the hunt goes on. The return to the map is then only a pause
        // between fights, and the offer has to stay away.
        Singleton<Role>.Instance.roleAttr.autoEncountFlag = true;
        // Lets the server's fight run on, ten at a time, until it is over; the loop needs no step
        // of its own.
        for (var fight = _game.Player.Fight!; !fight.IsOver;)
            fight.Pass(10);
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        _game.Frames(60);
        Assert.False(GameUIManager.Instance.IsHasUI<UIGuangHuanMesScreen>());

        // With the hunt over no further fight is to come, so the waiting offer appears without any
        // new message from the server.
        Singleton<Role>.Instance.roleAttr.autoEncountFlag = false;
        _game.Until(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>);
    }

    [Fact]
    public void GoodLuckOfOthersRunsAcrossTheScreen()
    {
        const long dragon = 1008;
        var lucky = _game.World.Create(new() { name = "Ben" });
        var banner = (UIBulletinCtrl)_game.Until(GameUIManager.Instance.GetUI<UIBulletinScreen>).ctrl;
        _game.Frames(5);
        _game.World.Catching.Bring(lucky, _game.World.Tables.GetMonsterByID(dragon)!, 5);
        _game.Until(() => banner.obj.Active ? "running" : null);
        Assert.Contains("Ben", banner.txt.Text);
        Assert.Contains(DataManager.Instance.GetPetNameById(dragon), banner.txt.Text);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TipsLeaveTheBannerFree(bool isBannerFirst)
    {
        var banner = (UIBulletinCtrl)_game.Until(GameUIManager.Instance.GetUI<UIBulletinScreen>).ctrl;
        _game.Frames(5);
        // Banner and tip are shown in both orders, because either one may have to make room for
        // the other.
        if (isBannerFirst)
            UITool.BulletinString("news");
        UITool.ShowRollTipMsgBox("tip", isSendToChat: false);
        var tips = (UIRollTipMsgBoxCtrl)_game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>).ctrl;
        if (!isBannerFirst)
            UITool.BulletinString("news");
        _game.Frames(2);
        Assert.True(tips.imgs[0].Node.ActiveInTree);
        var ((low, high), (from, to)) = (tips.imgs[0].Node.Box!.Corners, banner.obj.Box!.Corners);
        // The boxes must not overlap in height: the tip's upper edge lies below the banner or its
        // lower edge above it.
        Assert.True(high.Y < from.Y || low.Y > to.Y);
    }

    [Fact]
    public void RunsTextsThroughTheBannerOneByOne()
    {
        var banner = (UIBulletinCtrl)_game.Until(GameUIManager.Instance.GetUI<UIBulletinScreen>).ctrl;
        _game.Frames(5);
        UITool.BulletinString("1");
        UITool.BulletinString("2");
        // The second text has to wait and must not replace the first.
        Assert.Equal((true, "1"), (banner.obj.Active, banner.txt.Text));
        // 110 frames of 0.1 make 11 seconds. In that time the first text has run through and the
        // second is under way; after as long again the queue is empty and the banner hides.
        _game.Frames(110, 0.1);
        Assert.Equal((true, "2"), (banner.obj.Active, banner.txt.Text));
        _game.Frames(110, 0.1);
        Assert.False(banner.obj.Active);
    }

    [Theory]
    [InlineData(ECurrecyShowMode.All, 6)]
    [InlineData(ECurrecyShowMode.Noraml, 4)]
    [InlineData(ECurrecyShowMode.Famly, 3)]
    public void ShowsThePursesThatAWindowAsksFor(ECurrecyShowMode mode, int purses)
    {
        _game.Until(GameUIManager.Instance.GetUI<UICurrencyScreen>);
        _game.Frames(5);
        // The open bar is closed first, so that the one opened next takes its purses from the mode
        // given here.
        GameUIManager.Instance.CloseUI<UICurrencyScreen>();
        var bar = (UICurrencyCtrl)_game.Open<UICurrencyScreen>(new UICurrencyScreenParam(mode, 1)).ctrl;
        Assert.Equal(purses, bar.list.Count(purse => purse.Node.Active));

        // The bar is already open when the money comes, so this also shows that the number follows
        // the change and is written with commas.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 1234567 - _game.Player.Role.stone));
        _game.Frames(5);
        Assert.Equal("1,234,567", bar.list.Find(purse => purse.type == ECurrecyType.Stone)!.txtNum.Text);
    }

    [Fact]
    public void TheMarkOfAWarReportStaysUntilItIsRead()
    {
        // Fetches the bar anew at each call, because the screen is closed and opened again in
        // between and an old reference would show the former one.
        UIFunctionsCtrl Bar() => _game.Until(GameUIManager.Instance.GetUI<UIFunctionsScreen>).GetUiFunctionCtrl();
        Assert.False(Bar().zhanBao.Node.Active);
        _game.Player.Send(new Other_SendManorFightNewspaper.request { manorId = 1 });
        _game.Frames(5);
        GameUIManager.Instance.CloseUI<UIFunctionsScreen>();               // as another role is shown
        _game.Open<UIFunctionsScreen>();
        Assert.True(Bar().zhanBao.Node.Active);
        // Opening the newspaper and closing it counts as reading. The bar is then opened once more
        // to show that this is remembered just as the mark was.
        GameUIManager.Instance.CloseUI(_game.Open<UINewspaperScreen>());
        Assert.False(Bar().zhanBao.Node.Active);
        GameUIManager.Instance.CloseUI<UIFunctionsScreen>();
        _game.Open<UIFunctionsScreen>();
        Assert.False(Bar().zhanBao.Node.Active);
    }

    /// <summary>Other editions bring buttons of their own, beside which the common bar stays hidden.</summary>
    [Theory]
    [InlineData("UIFunctions_qe", true, true)]
    [InlineData("UIFunctions_dlm", false, false)]
    public void FitsTheBarToItsEdition(string name, bool hasRanks, bool hasSwitch)
    {
        // Reads a layout by its name. It is passed on as a function too, so that the reader can
        // fetch further layouts that this one refers to.
        string Text(string file) => File.ReadAllText(Path.Combine(Stage.Source, "content", "layouts", file + ".ui"));
        var bar = Node.Copy(Layouts.Read(name, Text(name), Text), GameUIManager.Instance.uiRoot).Get<FunctionsEdition>()!;
        _game.Frames(2);
        Assert.Equal((true, hasRanks, hasSwitch),
            (bar.btnBag.Node.ActiveInTree, bar.btnRank.Node.ActiveInTree, bar.btnSwitch.Node.ActiveInTree));
        // The common bar's script sits on the same node, but its own bag button must not be seen
        // beside that of the edition.
        Assert.False(bar.Node.Get<UIFunctionsCtrl>()!.btnBag.Node.ActiveInTree);
        bar.btnSetting.Clicked.Raise();
        _game.Until(GameUIManager.Instance.GetUI<UISettingScreen>);
        // The bar was put under the root by hand and not opened through the UI manager, so it is
        // removed by hand as well.
        bar.Node.Destroy();
    }
}

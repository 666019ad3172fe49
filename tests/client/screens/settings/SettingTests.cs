/*
 * Drives the settings window of a running client against a server world in the same process, and
 * compares what the window shows with what the local store or the server's role keeps. Each test
 * gets its own `Rig`; `Open` shows the window on one tab, and `Shown` reads the controller of the
 * window that is open. Some switches are kept in `LocalStore`, others in the player's role on the
 * server, so the asserts look in different places. What has to travel to the server and back needs
 * `Frames` or `Until` before it can be checked.
 */
namespace Tests;

public sealed class SettingTests : IDisposable
{
    private readonly Rig _game = new();

    /// <summary>
    /// Looked up at each use instead of being kept, so it follows a window that is closed and
    /// opened again, as on a change of language. The window must be open.
    /// </summary>
    private UISettingCtrl Shown => (UISettingCtrl)GameUIManager.Instance.GetUI<UISettingScreen>()!.ctrl;

    public void Dispose() => _game.Dispose();

    private void Open(ESettingMode tab) => _game.Open<UISettingScreen>(new UISettingScreenParam(tab));

    [Fact]
    public void ShowsWithoutChanging()
    {
        // 7 is not what a press writes (that is 1, see below), so a page that stored its switches
        // merely by showing them would be noticed.
        LocalStore.SetIntValue(LocalName.WeatherFlg, 7);
        Open(ESettingMode.Other);
        _game.Frames(5);
        Assert.DoesNotContain(_game.Player.Requests, q => q is Role_RoleModifyFlag.request);
        Assert.Equal(7, LocalStore.GetIntValue(LocalName.WeatherFlg));
        Assert.Equal((true, false), (Shown.otherCtrl.togInvitation.IsOn, Shown.otherCtrl.togWeather.IsOn));
        Assert.Null(Shown.soundCtrl.screenBase);

        _game.Click("togInvitation/checkmark");
        Assert.False(_game.Player.Role.teamInviteFlag);
        _game.Click("togWeather/label");
        Assert.Equal(1, LocalStore.GetIntValue(LocalName.WeatherFlg));
    }

    [Fact]
    public void WhatIsPressedWithoutALineTurnsBack()
    {
        Open(ESettingMode.Other);
        // The press is raised on the checkmark itself while the line is down. The server can't
        // have heard it, so the switch must agree with the server's flag again afterwards.
        _game.LoseTheLine(() => Shown.otherCtrl.togTrading.checkmark.Clicked.Raise());
        Assert.True(_game.Player.Role.tradeInviteFlag);
        Assert.True(Shown.otherCtrl.togTrading.IsOn);
    }

    [Fact]
    public void AppliesGraphicsAtOnce()
    {
        LocalStore.SetIntValue(LocalName.NowSpeed, 2);
        Open(ESettingMode.Graphics);
        Assert.Equal(60, App.FrameRate);
        _game.Click("togFPS30");
        Assert.Equal((30, 1), (App.FrameRate, LocalStore.GetIntValue(LocalName.NowSpeed)));

        // Taken before the slider moves, because the assert asks for growth and not for a certain
        // size.
        var size = CameraMgr.Instance.ObjCamera!.Size;
        Shown.graphicsCtrl.sliderMap.Value = 0.9f;
        Assert.Equal(0.9f, LocalStore.GetFloatValue(LocalName.Vision));
        Assert.True(CameraMgr.Instance.ObjCamera.Size > size);
    }

    /// <summary>
    /// Each row is the colour now, the arrow and the colour expected. The ring runs from 1 to 5,
    /// and 0 counts as the first colour: right leads from 0 to 2, left from 0 to 5.
    /// </summary>
    [Theory]
    [InlineData(0, "btnLeft", 5)]
    [InlineData(0, "btnRight", 2)]
    [InlineData(5, "btnRight", 1)]
    [InlineData(3, "btnLeft", 2)]
    public void GoesRoundTheColours(long now, string arrow, long next)
    {
        var role = Singleton<Role>.Instance.roleAttr;
        role.talkColor = now;
        Open(ESettingMode.Chat);
        _game.Click(arrow);
        _game.Until(() => role.talkColor == next ? role : null);
        // Colours count from 1 and the table from 0, so colour 5 is read from entry 4.
        Assert.Equal(ColorConst.Get(Common.m_Configs.GetConfig().chatColors[(int)next - 1]), Shown.chatCtrl.txtColor.Color);
    }

    [Fact]
    public void EachPressIsOneColourHoweverLateTheAnswers()
    {
        Open(ESettingMode.Chat);
        // With the answers held back, the client has to count on from its own last press. If it
        // waited for the server's colour, three quick presses would ask for 2 each time instead of
        // 2, 3 and 4.
        _game.AnswersAfter = 0.5;
        for (var i = 0; i < 3; i++)
        {
            _game.Window.Click(Shown.chatCtrl.btnRight.Node);
            _game.Frames(20);
        }

        _game.Frames(60);
        Assert.Equal([2L, 3, 4], _game.Player.Requests.OfType<NewRole_ChangeTalkColor.request>().Select(q => q.index));
    }

    [Fact]
    public void KeepsStrangersInSightWhileFighting()
    {
        Open(ESettingMode.Other);
        // While the role fights, the press is refused: the store keeps 0 and the switch goes back
        // to off. The same press works once the status is normal.
        Singleton<Role>.Instance.roleAttr.status = (long)RoleStatus.BATTLE;
        _game.Click("togShielding/background");
        Assert.Equal((0, false), (LocalStore.GetIntValue(LocalName.ClientHideRole), Shown.otherCtrl.togShielding.IsOn));
        Singleton<Role>.Instance.roleAttr.status = (long)RoleStatus.NORMAL;
        _game.Click("togShielding/background");
        Assert.Equal(1, LocalStore.GetIntValue(LocalName.ClientHideRole));
    }

    [Fact]
    public void HidesStrangersWithTheirNamesAndTrails()
    {
        // The figure must be on screen and carry its name already, or the missing name later would
        // prove nothing.
        var stranger = _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values
            .FirstOrDefault(other => other.m_Role.roleAttr.roleType == (long)RoleType.ROLE && !other.IsOverSceen() && IsNamed(other)));
        // Gives the stranger a trail, so that there is one to lose.
        stranger.m_Role.roleAttr.useTrailId = 1;
        stranger.RefreshRole(false);
        Assert.NotNull(stranger.Node.Get<TrailEffectController>());
        Open(ESettingMode.Other);
        _game.Click("togShielding/background");
        _game.Frames(3);
        // The trail id is still 1 at this refresh, so it is the hiding that keeps the trail away.
        stranger.RefreshRole(false);
        Assert.Equal((false, null), (IsNamed(stranger), stranger.Node.Get<TrailEffectController>()));
        _game.Click("togShielding/checkmark");
        // `Until` waits for something that isn't null, so a string stands for "yes" here.
        _game.Until(() => IsNamed(stranger) ? "seen again" : null);
        Assert.NotNull(stranger.Node.Get<TrailEffectController>());

        static bool IsNamed(RoleNormalEvent figure) => RoleUIMgr.Instance.m_Canvas.Node.AllDown<Label>()
            .Any(plate => plate.Text.EndsWith(StringUtil.TypedName(figure.m_Role.roleAttr.name), StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void ATapMeetsOnlyWhomThePlayerSees(int isHiding, bool isMet)
    {
        var stranger = _game.World.Create(new() { rid = 2, name = "Ann", imageId = 100005, headId = 1 });
        stranger.Online = true;
        // Brings the stranger to the very spot where the player stands, so that the client creates
        // a figure for it.
        _game.World.Walking.Travel(stranger, _game.Player.Role.map, _game.Player.Walk.At.X, _game.Player.Walk.At.Y);
        var figure = _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(2));
        LocalStore.SetIntValue(LocalName.ClientHideRole, isHiding);
        _game.Frames(10);
        var met = new List<Node>();
        EventManager.OnShowSelectRole.Register(near => met.AddRange(near.Keys));
        // Press and release have a frame between them, so that the window sees a tap. The world
        // position is turned into screen coordinates first.
        _game.Window.Press(CameraMgr.Instance.ObjCamera!.ToScreen(figure.Node.Position));
        _game.Frames(1);
        _game.Window.Release();
        _game.Frames(2);
        // Others may stand near and be met as well, so the check asks for this figure alone.
        Assert.Equal(isMet, met.Contains(figure.Node));
    }

    [Fact]
    public void KeepsVisitorsAwayWhoAreNotWelcome()
    {
        Open(ESettingMode.Other);
        foreach (var invitation in new[] { "togTeam", "togInvitation", "togPk", "togFamily", "togTrading" })
            _game.Click($"{invitation}/checkmark");
        // A whole hour passes in steps of a minute, which gives visitors many occasions to ask.
        // Friend requests may remain, as none of the five switches concerns them.
        for (var minute = 0; minute < 60; minute++)
            _game.World.Pass(60);
        Assert.All(_game.Player.Asked.Values, asked => Assert.Equal((long)Server.Notice.Friend, asked.type));
    }

    [Fact]
    public void EatsByItselfOnceThePlayerLikes()
    {
        const long rice = 2001;
        _game.World.Bag.Give(_game.Player, rice, 5);
        // Hungry and with rice in the bag, the role lacks nothing but the switch, so hp must stay
        // at 1.
        _game.Player.Role.hp = 1;
        _game.World.Pass(2);
        Assert.Equal(1, _game.Player.Role.hp);
        Open(ESettingMode.Other);
        _game.Click("togAutoEat/background");
        _game.World.Pass(2);
        Assert.True(_game.Player.Role.hp > 1);

        // Nobody eats who isn't hungry.
        _game.World.Bag.Give(_game.Player, rice, 5);
        (_game.Player.Role.hp, _game.Player.Role.hpMax) = (600, 1000);
        // 600 of 1000 is less than full, yet not low enough for a meal, so hp doesn't move.
        _game.World.Pass(2);
        Assert.Equal(600, _game.Player.Role.hp);
    }

    [Fact]
    public void SpeaksAnotherLanguageAtOnce()
    {
        var raised = 0;
        using var _ = new Heard(EventManager.OnChangeLanguage.Register(() => raised++));
        Open(ESettingMode.Other);
        _game.Click("togLanguage/checkmark");
        Assert.Equal(("scn", 1), (LocalStore.GetStringValue(LocalName.Language), raised));
        _game.Frames(30);                                                  // the page is back, to change more or take it back
        Assert.Equal(("设置", true, false), (Shown.txtTitle.Text, Shown.togOther.IsOn, Shown.otherCtrl.togLanguage.IsOn));
        // This name comes from the item logic and not from the window, so the new language must
        // have reached the game's data, too.
        Assert.Equal("药品", Singleton<ItemLogic>.Instance.GetItemTypeName(ItemType.DRUG));
    }

    /// <summary>With enemies sought automatically the next battle is never far.</summary>
    [Fact]
    public void WhatIsBeingWrittenOutlastsTheBeginningOfABattle()
    {
        _game.Open<UIGoodFriendScreen>();
        _game.Open<UIMailScreen>();
        _game.Open<UIRoleShowScreen>();
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        var windows = GameUIManager.Instance;
        // The battle closes the window of the role but leaves those where the player may be
        // typing.
        Assert.Equal((true, true, false),
            (windows.IsHasUI<UIGoodFriendScreen>(), windows.IsHasUI<UIMailScreen>(), windows.IsHasUI<UIRoleShowScreen>()));
        // A change of language does close the mail, unlike the battle.
        UISettingOtherScreen.Speak(isTraditional: false);
        Assert.False(windows.IsHasUI<UIMailScreen>());
    }

    [Fact]
    public void GoesOnWatchingInAnotherLanguage()
    {
        var other = _game.World.Create(new() { name = "bob", imageId = 100000, map = _game.Player.Role.map });
        other.Online = true;
        _game.World.Wild.Start(other, [Common.m_Configs.Monster[0]]);
        ClientSendProtocolMsg.SendBattleWatch(other.Role.rid, 0);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        // `Find` is the check itself: the button for ending the watch must be there, and again
        // after the language has changed.
        _game.Find("btnEndWatch");

        Open(ESettingMode.Other);
        _game.Click("togLanguage/checkmark");
        _game.Find("btnEndWatch");
    }

    [Fact]
    public void GoesBackToTheRecordPoint()
    {
        var role = Singleton<Role>.Instance;
        _game.World.Walking.Travel(_game.Player, 102, 8, 9);
        _game.Until(() => role.roleAttr.map == 102 ? role : null);
        role.isNavigate = true;
        Open(ESettingMode.None);
        _game.Click("btnTransferOrigon");
        // While the role is navigating, the press doesn't even send a request.
        Assert.Empty(_game.Player.Requests.OfType<Role_BackRecord.request>());

        (role.isNavigate, _game.Player.Role.status) = (false, (long)RoleStatus.BATTLE);
        _game.Click("btnTransferOrigon");
        _game.Frames(10);
        // The server's role is in battle now, so the press leads nowhere and the window stays
        // open.
        Assert.True(GameUIManager.Instance.IsHasUI<UISettingScreen>());

        _game.Player.Role.status = (long)RoleStatus.NORMAL;
        _game.Click("btnTransferOrigon");
        _game.Until(() => role.roleAttr.map == 101 && !GameUIManager.Instance.IsHasUI<UISettingScreen>() ? role : null);
    }

    [Fact]
    public void TheRoleStaysAndFightsOnWhenThePlayerLeaves()
    {
        var player = _game.Player;
        Open(ESettingMode.None);
        _game.Click("roleInfoCtrl/btnLX");
        // In the town there is nobody to fight.
        Assert.Contains(player.Role.name!, _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text);
        _game.Click("mBtnYes");
        Assert.True(player.Role.isAfk);
    }

    [Fact]
    public void HidesTheRoleOnlyWhenAsked()
    {
        // This edition is copied from its prefab and not opened as a screen, so the test sets its
        // layer and destroys it by itself.
        var template = AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, "UISetting_qe")!;
        var edition = Node.Copy(template, GameUIManager.Instance.uiRoot).Get<UISetting_qe>()!;
        edition.Node.SetLayer(ERenderLayer.UI);
        _game.Frames(2);
        int Asked() => _game.Player.Requests.OfType<NewRole_RealHideMode.request>().Count();

        _game.Click("togPB/background");
        _game.Frames(5);
        // A count of one after the click also proves that showing the switch had sent nothing.
        Assert.Equal((1, 1L, true), (Asked(), _game.Player.Role.hideMode, edition.togPB.IsOn));

        _game.Click("btnLX");
        _game.Click("mBtnNo");
        Assert.Empty(_game.Player.Requests.OfType<NewRole_RoleAfk.request>());
        edition.Node.Destroy();
    }

    /// <summary>
    /// Gives the listener back at the end of the test, even when an assert throws.
    /// </summary>
    private sealed class Heard(EventHelper listener) : IDisposable { public void Dispose() => listener.Resease(); }
}

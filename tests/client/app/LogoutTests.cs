/*
 * Checks how roles leave the game and what is left behind. Each test starts a Rig with a role in
 * the town and then changes the state machine to LoginOut or NewLoginOut, or brings about a cut
 * connection or a long pause that leads there. Frames must run before the results are read, as the
 * way to the Login state takes several of them. With NewLoginOut, the flag in LoginOutParam
 * decides between the current role alone and all roles.
 */
namespace Tests;

public class LogoutTests
{
    /// <summary>
    /// With a single role logged in, both values of the flag must end the same way: at the login,
    /// with no role, handler or figure left.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EveryRoleLeavesAndTheLoginComesBack(bool all)
    {
        using var game = new Rig();
        var heard = new List<long>();
        Role.account = "ann";
        EventManager.OnRoleLogout.AddEventListener(heard.Add);

        StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(all));
        Assert.Equal(LocalName.InvalidInt, LocalStore.GetIntValue(LocalName.LastLoginType));
        Assert.Equal("ann", LocalStore.GetStringValue(LocalName.LastAccount, 1));
        game.Until(() => StateMachine.Instance.CurrentState as Login);

        // Exactly one entry: the role must be reported as logged out, and not twice.
        Assert.Equal([1], heard);
        Assert.Equal((0, 0, SceneSwitchMgr.LoginScene), (Role.realCurLoginRid, Role.hadLoginRid.Count, Scenes.Active));
        Assert.False(GameMainHandler.InstanceExsit());
        Assert.Null(Singleton<MainLogic>.Instance.m_MainRoleGo);
    }

    [Fact]
    public void TheLoginIsSeenAlsoFromTheMiddleOfAMapChange()
    {
        using var game = new Rig();
        game.World.Walking.Travel(game.Player, 102, 20, 20);
        // Waits until the map change has begun to fade the windows, so that the logout falls into
        // the middle of it.
        game.Until(() => GameUIManager.Instance.uiCanvasGroup.Value < 1 ? game : null);
        StateMachine.Instance.ChangeState<LoginOut>();
        Tests.Frames.Until(() => GameUIManager.Instance.GetUI<NewLoginScreen>() != null, () => game.Log);
        // Sixty steps of a sixtieth make one second, in which the canvas must neither stay faded
        // nor fade again.
        for (var i = 0; i < 60; i++)
            App.Step(1 / 60.0);
        Assert.Equal(1, GameUIManager.Instance.uiCanvasGroup.Value);
    }

    /// <summary>
    /// A tip with the same flag enters the chat list in the town but not at the login, where the
    /// list must also have lost its old lines.
    /// </summary>
    [Fact]
    public void WhatTheLoginSaysIsNoTalkOfTheTown()
    {
        using var game = new Rig();
        UITool.ShowRollTipMsgBox("in the town", true);
        Assert.Contains(NetDataManager.Instance.m_ChatList, line => line.msg == "in the town");
        StateMachine.Instance.ChangeState<LoginOut>();
        game.Until(() => StateMachine.Instance.CurrentState as Login);
        UITool.ShowRollTipMsgBox("at the login", true);
        Assert.Empty(NetDataManager.Instance.m_ChatList);
    }

    /// <summary>
    /// One role is logged in, yet the flag alone decides: with false, the chat, the begun message
    /// and the begun letter must all survive.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatIsHeardAndBegunGoesWithTheLastRoleOnly(bool isLoginOutAll)
    {
        using var game = new Rig();
        UITool.ShowRollTipMsgBox("in the town", true);
        (NetDataManager.Instance.Begun, NetDataManager.Instance.BegunLetters[7]) = ("well,", "Dear Ann,");
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll));
        game.Frames(90);
        Assert.Equal(isLoginOutAll, NetDataManager.Instance.Begun.Length == 0);
        Assert.Equal(isLoginOutAll, NetDataManager.Instance.BegunLetters.Count == 0);
        Assert.Equal(isLoginOutAll, !NetDataManager.Instance.m_ChatList.Exists(line => line.msg == "in the town"));
    }

    [Fact]
    public void TheTownsMusicStaysInTheTown()
    {
        using var game = new Rig();
        // Both pieces are written as bundles first, so that the channel has a clip to load for the
        // town as well as for the login.
        foreach (var music in (string[])["bgm_1", "bgm_2"])
            Bundle.Write(Common.GetAssetBundleUpdatePath(music + ".assetbundle"), AssetBundleMgr.offsetValue,
                [(music + ".wav", EngineEffectTests.Beep(1))]);
        var channel = GameMusicMgr.Instance.Node.Get<AudioSource>()!;
        GameMusicMgr.Instance.PlayMapBGM(true, 2);
        Assert.Equal("bgm_2", channel.Clip?.Name);

        StateMachine.Instance.ChangeState<LoginOut>();
        Tests.Frames.Until(() => GameUIManager.Instance.GetUI<NewLoginScreen>() != null, () => game.Log);

        Assert.Equal(("bgm_1", true), (channel.Clip?.Name, channel.Playing));
    }

    /// <summary>
    /// Being sent away by the server and failing to reconnect must both offer a button that works
    /// above the loading window.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverIsCutOffCanLeaveEvenWhileTheGameLoads(bool isSentAway)
    {
        using var game = new Rig();
        game.Open<UILoadingScreen>();
        if (isSentAway)
            game.Player.Send(new System_KickConnect.request { reason = 2 });
        else
            EventManager.OnNetException.BroadcastMessage(E_ConnectState.ReConnectAutoFail, "");
        game.Click("UIConfirmMsgBox/mBtn");
        game.Until(() => StateMachine.Instance.CurrentState as Login);
    }

    /// <summary>
    /// The limit is on the length of one step, not on their sum: 59 leaves the game running, while
    /// a single step of 61 ends it.
    /// </summary>
    [Fact]
    public void ALongPauseLogsEveryRoleOut()
    {
        using var game = new Rig();
        App.Step(59);
        Assert.IsType<Gaming>(StateMachine.Instance.CurrentState);
        App.Step(61);
        Assert.IsType<LoginOut>(StateMachine.Instance.CurrentState);
    }

    [Fact]
    public void OneRoleAloneLeavesTheOthersIn()
    {
        using var game = new Rig();
        // A second role is entered by hand. After the first has left, it stays the only one, the
        // scene remains the game's, and no role is current.
        Role.hadLoginRid[2] = true;
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(false));
        game.Frames(90);
        Assert.Equal([2], Role.hadLoginRid.Keys);
        Assert.Equal((0, SceneSwitchMgr.GameScene), (Role.realCurLoginRid, Scenes.Active));
    }

    [Fact]
    public void TheAccountIsNoPhoneNumber()
    {
        using var game = new Rig();
        Role.account = "ann";
        // The single role leaves first and then all, so the account name passes through both ways
        // of logging out before the phone field is checked to be empty.
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(false));
        game.Frames(90);
        StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(true));
        game.Until(() => StateMachine.Instance.CurrentState as Login);
        game.Open<NewAccountLoginInfoScreen>();
        Assert.Equal("", game.Find("NewAccountLoginInfo/inputPhone").Get<TextField>()!.Text);
    }
}

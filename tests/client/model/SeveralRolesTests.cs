/*
 * Runs the client against a game world with roles 1 and 2 logged in together, role 2 being the one
 * shown and role 1 staying in the background. The constructor brings role 2 in beside the one the
 * Rig starts with. Each test then lets the world's players send messages, or changes the state of
 * the StateMachine, and runs some frames before it looks at the result, because the client takes
 * things up only as frames pass. Every test gets its own instance from xUnit, so its Rig is new
 * and is disposed after it.
 */
namespace Tests;

/// <summary>Two roles in the game at once, each on its own connection.</summary>
public sealed class SeveralRolesTests : IDisposable
{
    private readonly Rig _game = new();

    public SeveralRolesTests()
    {
        _game.World.Create(new() { rid = 2, name = "2", imageId = 100005, headId = 1 });
        // The connection and the chosen id have to be in place before the state changes, as
        // LoginGame enters the game with what it finds there.
        Singleton<ThreadPoolMgr>.Instance.GetGameSocketDriver(2).connectState = E_ConnectState.PacketGame;
        Role.realCurLoginRid = 2;
        StateMachine.Instance.ChangeState<LoginGame>();
        // The cast gives null until the state is Gaming, and so keeps Until waiting.
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        _game.Frames(5);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EachKeepsWhatItsConnectionBrings()
    {
        // Both get the same kinds of message with numbers made from their own id, so that anything
        // crossing over shows: role 2 must end with item 2 and 200 gold.
        foreach (var (rid, player) in _game.World.Players)
        {
            player.Send(new Item_ItemInfo.request { itemInfo = new() { [rid] = new() { itemIndex = rid, itemId = 2001, overlay = rid } } });
            player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = rid, gold = 100 * rid } });
            player.Send(new Chat_PushMsg.request { channelType = 4, msg = $"to {rid}", roleAttr = new() { rid = 9, name = "Ann" } });
        }

        _game.Frames(5);
        foreach (var rid in new long[] { 1, 2 })
        {
            var role = MultiDataMgr<Role>.GetEx(rid);
            Assert.Equal((rid, rid, 100 * rid, true),
                (role.roleAttr.rid, Assert.Single(role.itemInfos).Key, role.roleAttr.gold, role.loginOk));
        }

        // World chat is held once and not per role, so only the line sent to the shown role may be
        // in it.
        Assert.Equal(["to 2"], NetDataManager.Instance.m_ChatListData[ChannelType.WORLD].Select(line => line.msg));
    }

    [Fact]
    public void OnlyStrangersAreHidden()
    {
        var figures = Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps;
        // Three strangers: 31 without a team, 32 in team 7, which the shown role joins below, and
        // 33 in another one.
        foreach (var (rid, team) in new[] { (31, 0), (32, 7), (33, 8) })
        {
            var player = _game.World.Create(new() { rid = rid, name = $"{rid}", imageId = 100005, teamIndex = team });
            player.Online = true;
            player.Show(player.Role);
        }

        Singleton<Role>.Instance.roleAttr.teamIndex = 7;
        _game.Frames(20);
        _game.Player.Send(new Chat_PushMsg.request { channelType = 2, msg = "ours", roleAttr = new() { rid = 32 } });
        _game.Player.Send(new Chat_PushMsg.request { channelType = 2, msg = "theirs", roleAttr = new() { rid = 33 } });
        _game.Frames(2);
        // Team chat appears over a figure's head only if its sender is in the shown role's team,
        // so the line from 33 has no label.
        Assert.Equal(["ours"], Scenes.All<Label>().Select(label => label.Text).Where(text => text is "ours" or "theirs"));

        // The mode is sent to role 1 first, and must not hide anyone on the map of role 2.
        _game.World.Players[1].Send(new Role_HideMode.request { hideMode = 1 });
        _game.Frames(2);
        Assert.True(figures.ContainsKey(31));
        _game.Player.Send(new Role_HideMode.request { hideMode = 1 });
        _game.Frames(2);
        // What stays is the account's other role and the team mate. Ids from 100 up are left out
        // of the comparison.
        Assert.Equal([1, 32], figures.Keys.Where(rid => rid is < 100).Order());
        // Only the figure of 31 has gone; its record stays.
        Assert.True(Singleton<Role>.Instance.otherRoles.ContainsKey(31));

        Singleton<Role>.Instance.roleAttr.hideMode = 1;
        AOIHandler.Instance.ClearAllOtherRoles(sameMap: true, noClean: false);
        AOIHandler.Instance.ShowOthers(false);
        // After clearing, ShowOthers(false) leaves even the team mate 32 out, but not the
        // account's own role 1.
        Assert.Equal([1], figures.Keys.Where(rid => rid is < 100));
    }

    /// <summary>While roles come in, or after one has left, there is no bell to tap.</summary>
    [Fact]
    public void WhoAsksWhileNoMapIsShownIsNamedOnTheMap()
    {
        // Leaves the map without logging out the whole account, so role 1 can still receive
        // messages.
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
        _game.Frames(90);
        _game.World.Players[1].Send(new Other_SystemTip.request { lanID = (long)TextId.AskedForFriendship, paraList = ["Ann"] });
        _game.Frames(5);
        // On a map this request would be named at once; here it may not be told, and has to wait
        // in the role's missed list instead.
        Assert.DoesNotContain(_game.Log, line => line.Contains(Text(TextId.AskedForFriendship, "Ann"), StringComparison.Ordinal));
        Assert.Contains(MultiDataMgr<Role>.GetEx(1).missed,
            missed => missed.Message is Other_SystemTip.request { lanID: (long)TextId.AskedForFriendship });
    }

    /// <summary>The windows of the login are still open when the chosen role hears it.</summary>
    [Fact]
    public void WhatARoleHasWonMeanwhileIsToldOnTheMap()
    {
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
        _game.Frames(90);
        // Role 1 is already chosen while the list of roles is still open, so being the current
        // role isn't enough for the tip to be told.
        Role.realCurLoginRid = 1;
        Assert.NotNull(GameUIManager.Instance.GetUI<UISelectRoleScreen>());
        _game.World.Players[1].Send(new Other_SystemTip.request { lanID = (long)TextId.WonWhileAway, paraList = ["3", "70"] });
        _game.Frames(5);
        Assert.Contains(MultiDataMgr<Role>.GetEx(1).missed,
            missed => missed.Message is Other_SystemTip.request { lanID: (long)TextId.WonWhileAway });
    }

    /// <summary>Another role may still have been in the game: the list would go on saying so.</summary>
    [Fact]
    public void WhoeverIsLoggedOutAtTheListOfRolesLogsInAnew()
    {
        StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
        _game.Frames(90);
        // Makes sure that the full logout below really starts from the list of roles, since
        // otherwise its absence later would prove nothing.
        Assert.NotNull(GameUIManager.Instance.GetUI<UISelectRoleScreen>());
        StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
        _game.Frames(90);
        Assert.Null(GameUIManager.Instance.GetUI<UISelectRoleScreen>());
        Assert.NotNull(GameUIManager.Instance.GetUI<NewLoginScreen>());
    }
}

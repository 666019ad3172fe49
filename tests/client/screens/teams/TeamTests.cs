/*
 * Runs the game client and a simulated server side by side and checks how teams behave on both:
 * making and leaving them, following a leader, finding far teams, companions, invitations and the
 * task and team panel. A test acts on one of three sides: it clicks in windows, sends a request as
 * the player's client through ClientSendProtocolMsg, or changes _game.World directly and passes on
 * what another player sends. What one side does reaches the other as frames run, so Frames or
 * Until usually stands between an act and its check. The client's view is read from the
 * singletons, the server's from _game.Player and the other players made in the world.
 */
namespace Tests;

/// <summary>Teams as a player makes them in the windows, with people of the sample world.</summary>
public sealed class TeamTests : IDisposable
{
    /// <summary>
    /// The ID of a place in the transfer table, not of a map. The tests count on two waiting teams
    /// there, and joining the second leaves the player on map 101.
    /// </summary>
    private const int Meadow = 7;

    /// <summary>
    /// xUnit builds the test class anew for each case, theory rows included, so players and teams
    /// made in one case live in a rig that no other case uses.
    /// </summary>
    private readonly Rig _game = new();

    /// <summary>
    /// The player as the client knows him. The server's copy is _game.Player.Role, and the two
    /// agree once messages between them have been handled.
    /// </summary>
    private static Role Me => Singleton<Role>.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ATeamIsMadeAndDismissedInItsWindow()
    {
        _game.Open<UITeamScreen>();
        _game.Click("btnCreate");
        // No frames are asked for after the click, so the server's answer must already be in when
        // Click returns. The single entry is the player himself, who counts as a member of his own
        // team.
        Assert.Equal(((long)TeamStatus.LEADER, 1), (Me.roleAttr.teamStatus, Me.teamInfos!.Count));

        _game.Click("btnDimoss");
        // Without a team teamInfos may be null as well as empty, and OrEmpty lets both pass as no
        // members.
        Assert.Empty(Me.teamInfos.OrEmpty());
        Assert.True(_game.Find("btnCreate").ActiveInTree);
    }

    /// <summary>He waits in their team, but never leads it.</summary>
    [Fact]
    public void WhoeverDrivesATeamIsToldToGo()
    {
        var driver = _game.World.Create(new() { rid = 7032, name = "driver" });
        // The role type is what sets him apart from an ordinary member here, so it is in place
        // before he gets his seat and the client hears of him.
        driver.Role.roleType = (long)RoleType.NPC;
        _game.World.Teams.Seat(_game.Player, driver);
        _game.Click("UIHome/btnTeam");
        _game.Click("taskPanelCtrl/cellClone1/btn");
        // Compares the visible buttons by name and in order, so one button too many in the menu
        // fails the test just as a missing one does.
        Assert.Equal(["btnRemove", "btnGo"], _game.Find("UITeamMenu/root").Children.Where(c => c.Active).Select(c => c.Name));
        Assert.False(_game.Find("taskPanelCtrl/cellClone1").Get<TeamPanelItemCtrl>()!.ImgAfk.GetActiveEx());
    }

    /// <summary>Both sides lead a follower by themselves, and neither at the same pace.</summary>
    [Fact]
    public void WhoeverLeavesATeamOnItsWayStandsWhereHeIsSeen()
    {
        var ben = _game.World.Create(new() { rid = 77, name = "Ben", imageId = 100000 });
        ben.Online = true;
        _game.World.Walking.Travel(ben, ben.Role.map, ben.Role.nowPos.x, ben.Role.nowPos.y);
        // The first in the list leads, so Ben is the leader here and the player follows. Tests
        // that want the player to lead put him first.
        _game.World.Teams.Form([ben, _game.Player]);
        var figure = Singleton<MainLogic>.Instance.m_MainRoleScript!;
        // Until runs frames until its function gives something other than null, and hands that
        // back. Leaving before the figure has somebody to follow would not test a walk that is
        // broken off.
        _game.Until(() => figure.m_FollowRole);
        // Nine cells are more than Ben walks in the 20 frames below, so the player leaves while
        // both are still on their way.
        var way = _game.World.GroundOf(ben.Role.map)!.Way(ben.Walk.At, (ben.Walk.At.X + 9, ben.Walk.At.Y))!;
        _game.World.Receive(ben, new Role_RoleWalk.request
        {
            map = ben.Role.map,
            walkPath = way.ConvertAll(cell => new Role_RoleWalk.request.WalkPos { x = cell.X, y = cell.Y }),
        }, null);
        _game.Frames(20, 0.05);
        _game.World.Teams.Leave(_game.Player);
        _game.Frames(60, 0.05);
        // The casts drop the fraction of the drawn position, which leaves the cell to compare with
        // the server's. The check after it shows that he stopped short and did not walk on to the
        // end of Ben's way.
        Assert.Equal(((long)figure.m_curPos.X, (long)figure.m_curPos.Y), _game.Player.Walk.At);
        Assert.NotEqual(way[^1], _game.Player.Walk.At);
    }

    /// <summary>Whoever is on the leader's map already doesn't see it go dark and come back.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    [InlineData(6, false)]
    [InlineData(6, true)]
    [InlineData(20, false)]
    [InlineData(20, true)]
    public void WhoeverJoinsSomebodyOnHisMapComesOver(int steps, bool returns)
    {
        // The map info is kept as an object, because Assert.Same below compares references:
        // entering the map again with a newly made one would fail even if its ID were the same.
        var (figure, map) = (Singleton<MainLogic>.Instance.m_MainRoleScript!, Singleton<MapLogic>.Instance.m_CurMapInfo);
        var (own, ground) = (_game.Player.Walk.At, _game.World.GroundOf(Me.roleAttr.map)!);
        // Goes through a field of 60 by 60 cells column by column, so i = 125 is cell (2, 5). The
        // larger of the two offsets has to equal steps: with steps 6, a cell 6 across and 2 down
        // fits. It must also be open and reachable, and First throws if no cell is.
        var there = Enumerable.Range(0, 3600).Select(i => (X: (long)i / 60, Y: (long)i % 60)).First(cell =>
            Math.Max(Math.Abs(cell.X - own.X), Math.Abs(cell.Y - own.Y)) == steps && ground.IsOpen(cell.X, cell.Y)
                && ground.Way(own, cell) != null);
        var ben = _game.World.Create(new() { rid = 77, name = "Ben", imageId = 100000 });
        ben.Online = true;
        _game.World.Walking.Travel(ben, Me.roleAttr.map, there.X, there.Y);
        // Two ways into the same team: either the player has a seat from the start and later asks
        // to come back to it, or the team is formed only once Ben is already seen.
        if (returns)
            _game.World.Teams.Seat(ben, _game.Player);
        _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(77));
        _game.Frames(60);
        if (returns)
            ClientSendProtocolMsg.SendReturnTeam(0);
        else
            _game.World.Teams.Form([ben, _game.Player]);
        _game.Frames(400);
        Assert.Same(map, Singleton<MapLogic>.Instance.m_CurMapInfo);
        Assert.True(_game.Player.IsFollowing);
        // Up to 1.5 lets a diagonal neighbour pass, which is about 1.41 away, but not somebody two
        // cells off. The server's cell must match the drawn one exactly, and it must not be Ben's;
        // with steps 0 the player therefore has to move off the cell they shared.
        Assert.InRange(Vector2.Distance(figure.m_curPos, new(there.X, there.Y)), 0, 1.5f);
        Assert.Equal(new(_game.Player.Walk.At.X, _game.Player.Walk.At.Y), figure.m_curPos);
        Assert.NotEqual(ben.Walk.At, _game.Player.Walk.At);
    }

    [Fact]
    public void ATeamFullOfCompanionsStillHasRoomForFriends()
    {
        // The companions are asked for first, since the loop goes by the keys of partnerInfos.
        // ToList copies those keys, so answers that change the dictionary can't disturb the loop.
        ClientSendProtocolMsg.SendGetPartnerInfo(0);
        _game.Frames(5);
        foreach (var companion in Me.partnerInfos.Keys.ToList())
            ClientSendProtocolMsg.SendChangePartnerStatus(companion, true, 0);
        _game.Open<UITeamScreen>();
        _game.Click("btnCreate");
        // The five entries include the player himself. Companions fill the count, yet the button
        // to invite others must stay visible.
        Assert.Equal((5, true), (Me.teamInfos!.Count, _game.Find("btnInvite").ActiveInTree));
    }

    [Theory]
    [InlineData(typeof(UITeamScreen))]
    [InlineData(typeof(UINewTeamScreen))]
    public void TravellersWhoWaitSomewhereFollowThePlayer(Type window)
    {
        ScreenParameter find = window == typeof(UITeamScreen) ? new UITeamScreenParam(ETeamMode.Find) : new UINewTeamParam(ETeamMode.Find);
        GameUIManager.Instance.OpenUI(window, find, true);
        _game.Frames(20);
        // Selecting the place makes the window ask for its teams, while the request after it comes
        // from the test itself. Both are answered during the frames that follow.
        EventManager.OnSelectAddress.BroadcastMessage(Meadow);
        ClientSendProtocolMsg.SendTeamFarJoin(Meadow, 0);
        _game.Frames(5);
        var rows = GameUIManager.Instance.uiRoot.AllDown<UISubCtrlBase>(hidden: false)
            .Where(c => c is FindTeamItemCtrl or UINewFindTeamItemCtrl).ToList();
        Assert.Equal(2, rows.Count);

        // The last visible button in a row is the one that joins, and rows[1] is the second of the
        // two teams.
        _game.Window.Click(rows[1].Node.AllDown<ButtonBase>(hidden: false)[^1].Node);
        _game.Until(() => Me.roleAttr is { teamStatus: (long)TeamStatus.LEADER } leader ? leader : null);
        // The travellers hand the lead to whoever joins them: the player ends up as leader of
        // three, himself included.
        Assert.Equal((101, 3), (Me.roleAttr.map, Me.teamInfos!.Count));

        // teamInfos is keyed by the place in the team and not from zero, so under a leading player
        // key 2 is the first who came after him.
        var follower = Me.teamInfos[2].roleAttr;
        // Both requests go out before either is answered. The lead must stay with the player
        // although he offers it to a traveller, and the kick must still work, which takes the
        // count from 3 to 2.
        ClientSendProtocolMsg.SendTeamTransferLeader(follower.rid, 0);
        ClientSendProtocolMsg.SendTeamKick(follower.rid, 0);
        _game.Frames(5);
        Assert.Equal((2, (long)TeamStatus.LEADER), (Me.teamInfos!.Count, Me.roleAttr.teamStatus));
        Assert.DoesNotContain(Me.teamInfos.Values, member => member.roleAttr.rid == follower.rid);
    }

    [Theory]
    [InlineData(typeof(UITeamScreen))]
    [InlineData(typeof(UINewTeamScreen))]
    public void ATeamThatComesLaterIsSeenByWhoeverLooksForOne(Type window)
    {
        GameUIManager.Instance.OpenUI(window,
            window == typeof(UITeamScreen) ? new UITeamScreenParam(ETeamMode.Find) : new UINewTeamParam(ETeamMode.Find), true);
        _game.Find("findTeamCtrl");
        var (place, ann) = (UIFindTeamScreen.Places[0], _game.World.Create(new() { name = "Ann", headId = 1 }));
        EventManager.OnSelectAddress.BroadcastMessage(place);
        _game.Frames(20);
        // Ann has to stand at the point that belongs to the chosen place and let others join
        // before her team is formed, so that it counts as one to be found there.
        var at = Common.m_Configs.GetTransferByID(place)!.point!;
        ann.Online = true;
        ann.Role.teamJoinFlag = true;
        ann.Role.map = at.map;
        ann.Role.nowPos = new() { x = at.x, y = at.y };
        _game.World.Teams.Form([ann]);
        bool IsSeen() => _game.Find("findTeamCtrl").AllDown<Label>(hidden: false).Exists(label => label.Text == "Ann");
        // The list was filled before her team existed, so she is missing at first. Nobody selects
        // the place again: the window has to ask anew by itself while the twelve long frames pass.
        Assert.False(IsSeen());
        _game.Frames(12, 1);
        _game.Until(() => IsSeen() ? ann : null);
        // Ann was given a headId but no imageId, and the list must still carry a picture for her
        // team.
        Assert.All(Singleton<FarTeamInfo>.Instance.FarTeamInfoList.OrEmpty(), team => Assert.NotEqual(0, team.imageId));
    }

    [Fact]
    public void TeamsOfThePlaceBeforeAreNotShownAtTheNext()
    {
        _game.Open<UITeamScreen>(new UITeamScreenParam(ETeamMode.Find));
        var page = _game.Find("findTeamCtrl");
        // The next place is selected before a frame has run, so the answer for Meadow comes when
        // the page already stands at another place. It must not put rows there.
        ClientSendProtocolMsg.SendTeamFarJoin(Meadow, 0);
        EventManager.OnSelectAddress.BroadcastMessage(UIFindTeamScreen.Places[^1]);
        _game.Frames(10);
        Assert.Empty(page.AllDown<FindTeamItemCtrl>(hidden: false));
    }

    /// <summary>The row that is read isn't the one that lies there a moment later.</summary>
    [Fact]
    public void ATapIsNotForATeamThatHasOnlyJustComeThere()
    {
        _game.Open<UITeamScreen>(new UITeamScreenParam(ETeamMode.Find));
        var page = _game.Find("findTeamCtrl");
        EventManager.OnSelectAddress.BroadcastMessage(Meadow);
        ClientSendProtocolMsg.SendTeamFarJoin(Meadow, 0);
        List<FindTeamItemCtrl> Rows() => page.AllDown<FindTeamItemCtrl>(hidden: false);
        // The pattern matches exactly two rows and so waits for the complete list. Rows searches
        // the page again on each call, because the rows may be drawn anew.
        _game.Until(() => Rows() is [_, _] all ? all : null);
        var teams = Singleton<FarTeamInfo>.Instance.FarTeamInfoList!;
        // Gives the rows time to settle, so that the swap below is what makes the first row new to
        // the reader.
        _game.Frames(12, 0.2);

        // Takes the first team away and lets an empty answer redraw the page, so the first row now
        // shows what was the second team. A tap that follows at once was meant for the team that
        // is gone.
        Singleton<FarTeamInfo>.Instance.FarTeamInfoList = [teams[1]];
        EventManager.CreateSprotoEvent<Team_TeamFarJoin.response>().BroadcastMessage(new());
        _game.Window.ClickAgain(Rows()[0].btn.Node);
        _game.Frames(5);
        // The type of a request holds the rid of the team that is asked for. The request sent by
        // the test itself has none above zero, so a positive one could only come from the tap.
        Assert.DoesNotContain(_game.Player.Requests.OfType<Team_TeamFarJoin.request>(), asked => asked.type > 0);

        // Half a second more in frames of 0.1, after which the same row must take a tap, now for
        // the team it really shows.
        _game.Frames(5, 0.1);
        _game.Window.Click(Rows()[0].btn.Node);
        _game.Frames(5);
        Assert.Contains(_game.Player.Requests.OfType<Team_TeamFarJoin.request>(), asked => asked.type == teams[1].rid);
    }

    [Fact]
    public void TheTeamsOfAPlaceAreShownAlsoWhenTheLineWasLostMeanwhile()
    {
        _game.Open<UINewTeamScreen>(new UINewTeamParam(ETeamMode.Find));
        _game.Frames(20);
        // The place is selected while the line is down, so the window's request is what gets lost.
        // The rows are checked without further frames and must be there once LoseTheLine returns.
        _game.LoseTheLine(() => EventManager.OnSelectAddress.BroadcastMessage(Meadow));
        Assert.NotEmpty(GameUIManager.Instance.uiRoot.AllDown<UINewFindTeamItemCtrl>(hidden: false));
    }

    /// <summary>The server repeats it, and windows ask anew.</summary>
    [Fact]
    public void TheTeamsOfAPlaceAreShownAlsoWhenOnlyTheAnswerWasLost()
    {
        _game.Open<UINewTeamScreen>(new UINewTeamParam(ETeamMode.Find));
        _game.Frames(20);
        // Here the request gets through and its answer is dropped. Losing the line afterwards
        // makes the client connect again, and that has to bring the teams.
        _game.LoseTheAnswer(() => EventManager.OnSelectAddress.BroadcastMessage(Meadow));
        _game.LoseTheLine();
        Assert.NotEmpty(GameUIManager.Instance.uiRoot.AllDown<UINewFindTeamItemCtrl>(hidden: false));
    }

    [Fact]
    public void PlacesOfOneMapHaveTeamsOfTheirOwn()
    {
        var places = Common.m_Configs.Transfer.Where(place => place.farTeam).ToList();
        // Despite its name, mapId takes the ID of the place, and beginIndex counts from 1. Were
        // teams looked up by map, two places on one map would name the same leaders, and
        // Assert.Distinct would find the repeat in the joined lists.
        var leaders = places.ConvertAll(place => RuleTests.Ask<NewRole_GetFarTeam.response>(_game.Player,
            new NewRole_GetFarTeam.request { mapId = place.ID, beginIndex = 1, lastIndex = 10 })
                .teamsInfo!.ConvertAll(team => team.learderRid));
        Assert.All(leaders, Assert.NotEmpty);
        Assert.Distinct(leaders.SelectMany(some => some));
    }

    [Fact]
    public void CompanionsAndTravellersFightBesideTheRole()
    {
        _game.Open<UITeamScreen>(new UITeamScreenParam(ETeamMode.Friend));
        _game.Click("friendLayout/btn");
        _game.Click("btnFire");
        // Waits until the client itself knows that a companion is sent out, since the fight below
        // takes along whoever is marked so by then.
        _game.Until(() => Me.partnerInfos.Values.FirstOrDefault(p => p.isBattle));
        GameUIManager.Instance.CloseAllUI();

        _game.World.Wild.Start(_game.Player, [_game.World.Tables.Monster[0]]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        // One companion was sent, so exactly one fighter may be a partner. Fighters without a
        // roleAttr are passed over by the null check.
        Assert.Single(BattleScene.Instance.m_roleInfos.Values, f => f.roleAttr?.roleType == (long)RoleType.PARTNER);
    }

    [Fact]
    public void TheCompanionsBeginWithThoseWhoSupport()
    {
        _game.Open<UITeamScreen>(new UITeamScreenParam(ETeamMode.Friend));
        var page = _game.Find("friendLayout").Up<UIFriendCtrl>()!;
        int Shown() => page.friendLayout.Node.AllDown<FriendItemCtrl>(hidden: false).Count();
        // Counts the player's own companions of the given kinds by the configuration table, which
        // gives the expected number without relying on what the page shows.
        int Of(params PartnerType[] kinds) =>
            Me.partnerInfos.Keys.Count(id => kinds.Contains((PartnerType)Common.m_Configs.GetPartnerByID(id)!.partnerType));
        Assert.Equal(Of(PartnerType.ASSIST), Shown());

        // Switching on the attackers adds them to the supporters and does not replace them, hence
        // both kinds in the count.
        page.atkToggle.isOn = true;
        _game.Frames(2);
        Assert.Equal(Of(PartnerType.ASSIST, PartnerType.ATTACK), Shown());
    }

    [Fact]
    public void ACompanionIsNamedWhoIsOfAnotherKindThanThoseShown()
    {
        _game.Open<UITeamScreen>(new UITeamScreenParam(ETeamMode.Friend));
        var beside = _game.Find("txtBeside").Get<Label>()!;
        // Needs a companion who is an attacker, because the page opens with supporters and would
        // show one of those in its list instead of naming him in txtBeside.
        var fighter = Common.m_Configs.Partner.First(row =>
            row.partnerType == (int)PartnerType.ATTACK && Me.partnerInfos.ContainsKey(row.ID));
        Assert.Empty(beside.Text);
        ClientSendProtocolMsg.SendChangePartnerStatus(fighter.ID, true, 0);
        _game.Until(() => beside.Text.Contains(Text(fighter.name), StringComparison.Ordinal) ? beside : null);
    }

    /// <summary>They are his again once he leads, or goes his own way.</summary>
    [Fact]
    public void CompanionsOfWhoeverFollowsStayOutOfBattles()
    {
        var ann = _game.World.Create(new() { name = "Ann" });
        ann.Online = true;
        _game.Open<UITeamScreen>(new UITeamScreenParam(ETeamMode.Friend));
        _game.Click("friendLayout/btn");
        _game.Click("btnFire");
        // Looks the cell up on each call, so the check holds even if the list has been rebuilt in
        // between.
        bool IsOut() => _game.Find("friendLayout/cellClone0").Get<FriendItemCtrl>()!.imgTag.GetActiveEx();
        Assert.True(IsOut());

        _game.World.Teams.Form([ann, _game.Player]);
        _game.Frames(5);
        Assert.False(IsOut());
        // While Ann leads, a click must not send the companion out either. After leaving he is out
        // again without another click, so the player's earlier choice is kept through the time in
        // her team.
        _game.Click("btnFire");
        Assert.False(IsOut());

        ClientSendProtocolMsg.SendTeamLeave(0);
        _game.Frames(5);
        Assert.True(IsOut());
    }

    [Fact]
    public void NobodyAsksForAPlaceInATeamThatSomebodyElseLeads()
    {
        var ann = _game.World.Create(new() { name = "Ann" });
        ann.Online = true;
        _game.Player.Role.level = 20;                                      // beginners are asked for nothing
        _game.World.Teams.Form([ann, _game.Player]);
        // Sixty passes of 60 give the world an hour in which to ask for things.
        for (var minute = 0; minute < 60; minute++)
            _game.World.Pass(60);
        // Shows that he was asked for something at all; without it, the next check would also pass
        // in a world where nobody asks.
        Assert.NotEmpty(_game.Player.Asked);
        Assert.DoesNotContain(_game.Player.Asked.Values, asked => asked.type == (long)Server.Notice.Team);
    }

    [Fact]
    public void ThePanelOfOtherEditionsCountsWhatATaskAsksFor()
    {
        const long twoNets = 100200001;
        const int net = 2031;
        // One net is given where the task wants two, so the panel must show 1/2.
        _game.World.Bag.Give(_game.Player, net, 1);
        _game.Frames(5);
        Singleton<Role>.Instance.taskInfos.Clear();                        // the panel shows the first few
        Singleton<Role>.Instance.taskInfos[twoNets] = new() { taskId = twoNets, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        var template = AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, "UIHome_qe")!;
        var panel = Node.Copy(template, GameUIManager.Instance.uiRoot).Down<TaskTeamPanel>()!;
        _game.Frames(5);
        // The label's text holds markup, and the brackets are the ends of the tags around the
        // count. They keep a text such as 11/2 from matching.
        Assert.Contains(panel.reuseTask.Node.AllDown<Label>(hidden: false), label => label.Text.Contains(">1/2<"));
    }

    /// <summary>Whoever takes the panel out again while it still slides away keeps it. Put away, it is so after battles too.
    /// An arrow tells of the tasks below those in view.</summary>
    [Theory]
    [InlineData("UIHome_qe", 240)]
    [InlineData("UIHome_dlm", -240)]
    public void ThePanelOfOtherEditionsSlidesAwayAndBack(string edition, float away)
    {
        // The edition decides the side: away is the shift in X when the panel is put away, 240 to
        // the right or -240 to the left.
        var template = AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, edition)!;
        TaskTeamPanel Panel() => Node.Copy(template, GameUIManager.Instance.uiRoot).Down<TaskTeamPanel>()!;
        var panel = Panel();
        void Slide(int frames)
        {
            // Raises the button's event directly instead of clicking on the screen, then runs the
            // given number of frames. Twenty leave the panel in mid-slide, ninety are enough for
            // the whole way.
            panel.btnShouChu.Clicked.Raise();
            _game.Frames(frames);
        }

        _game.Frames(5);
        ClientSendProtocolMsg.SendTeamCreate(0);
        _game.Frames(5);
        Assert.Equal((1, false, 1), (panel.mode, panel.btnCreate.Node.Active, panel.teamInfos.Count));

        var arrow = panel.btnShouChu.Node.Children[^1];
        // Angles of the arrow. It points to where the panel would go next, so it starts out
        // towards the side of away and is turned round once the panel is there.
        var (left, right) = (180f, 0f);
        var home = panel.trans.LocalPosition.X;
        Assert.Equal(away < 0 ? left : right, arrow.LocalAngles.Z);
        // The second press comes while the panel is still moving away. It has to end exactly at
        // home with its content visible, not at some point between.
        Slide(20);
        Slide(90);
        Assert.Equal((home, true), (panel.trans.LocalPosition.X, panel.trans1.Active));
        Slide(90);
        Assert.Equal((home + away, false), (panel.trans.LocalPosition.X, panel.trans1.Active));
        Assert.Equal(away < 0 ? right : left, arrow.LocalAngles.Z);
        // Compares only the left and right edges with those of the root, as the panel moves
        // sideways. The button must stay in view or nobody could bring the panel back.
        var (low, high) = panel.btnShouChu.Node.Box!.Corners;
        var (from, to) = GameUIManager.Instance.uiRoot.Box!.Corners;
        Assert.True(low.X >= from.X && high.X <= to.X, "The button that calls it back is out of sight.");

        // The panel is destroyed and made again here. That it is put away, and which tab was
        // chosen, has to outlast the object itself: the new one starts at home + away and shows
        // the team once it slides back.
        panel.togTeam.NewIsOn = true;
        panel.Node.Destroy();
        panel = Panel();
        Assert.Equal((home + away, false, false), (panel.trans.LocalPosition.X, panel.trans1.Active, panel.TaskObj.Active));
        Slide(90);
        Assert.Equal((home, true, true), (panel.trans.LocalPosition.X, panel.trans1.Active, panel.TeamObj.Active));

        panel.togTask.NewIsOn = true;
        Assert.False(panel.down.ActiveInTree);
        // Five tasks are more than fit in view. The broadcast makes the panel take them in, since
        // writing to taskInfos tells nobody, and at the start of the list just the lower arrow may
        // show.
        foreach (var task in Common.m_Configs.Task.Take(5))
            Me.taskInfos[task.ID] = new() { taskId = task.ID };
        EventManager.OnMapDrawOk.BroadcastMessage(Me.roleAttr.map);
        _game.Frames(2);
        Assert.Equal((false, true), (panel.up.ActiveInTree, panel.down.ActiveInTree));

        GameUIManager.Instance.CloseUI<UIHomeScreen>();                    // its list would show the same first
        panel.reuseTask.scrollRect!.Position = new(0, 0.4f);
        _game.Frames(2);
        panel.Node.Destroy();
        panel = Panel();
        _game.Frames(5);
        // The position too is kept from one panel to the next; the 2 is the number of decimals
        // compared.
        Assert.Equal(0.4f, panel.reuseTask.scrollRect!.Position.Y, 2);

        const long beside = 800001;
        panel.Node.Destroy();
        // The task is added while no panel exists. The next one has to notice that a task is new
        // and go back to 0 instead of the kept 0.4.
        Me.taskInfos[beside] = new() { taskId = beside, taskStatus = (long)SprotoType.TaskStatus.ACCEPT, acceptTime = 1 };
        panel = Panel();
        _game.Frames(5);
        EventManager.OnMapDrawOk.BroadcastMessage(Me.roleAttr.map);
        _game.Frames(2);
        Assert.Equal(0, panel.reuseTask.scrollRect!.Position.Y, 2);
    }

    [Fact]
    public void PeopleOfTheTownSparWithThePlayer()
    {
        // Not everybody nearby will do: the server must know him as one of its travellers, who
        // takes up the fight without a person to answer for him.
        var someone = _game.Until(() =>
            Me.otherRoles.Values.FirstOrDefault(other => _game.World.People.TravellerOf(other.roleAttr.rid) != null));
        _game.Open<UIRoleInfoScreen>(new UIRoleInfoScreenParam(someone.roleAttr, default, true));
        _game.Click("btnPk");
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
    }

    [Fact]
    public void PeopleOfTheFamilyComeWhenInvited()
    {
        const int family = 2;
        _game.World.Families.Enrol(_game.Player, family);
        _game.Frames(3);
        _game.Open<UITeamInvitaScreen>(new UITeamInvitaScreenParam(ETeamInvitaMode.Famly, []));
        _game.Click("togBg");
        _game.Click("btnInvita");
        // Key 2 is the first place after the leader. A guest must have been brought to the
        // player's map by then, as a plain member.
        var guest = _game.Until(() => Me.teamInfos.OrEmpty().GetValueOrDefault(2)?.roleAttr);
        Assert.Equal((Me.roleAttr.map, (long)TeamStatus.MEMBER), (guest.map, guest.teamStatus));

        // They go where the leader goes.
        _game.World.Walking.Travel(_game.Player, 102, 20, 20);
        _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(guest.rid));
    }

    [Fact]
    public void PlayersOfTheFamilyCanBeInvited()
    {
        const int family = 2;
        var ben = _game.World.Create(new() { rid = 77, name = "Ben" });
        ben.Online = true;
        // The family's other members are cleared out, so Ben's name is not pushed out of view by
        // theirs. He is looked for among visible labels.
        _game.World.Families.All[family].Members.Clear();
        _game.World.Families.Enrol(ben, family);
        _game.World.Families.Enrol(_game.Player, family);
        _game.Frames(3);
        var window = _game.Open<UITeamInvitaScreen>(new UITeamInvitaScreenParam(ETeamInvitaMode.Famly, []));
        _game.Until(() => window.ctrl.Node.AllDown<Label>(hidden: false).Find(label => label.Text.Contains("Ben")));
    }

    /// <summary>His friends hear of his new level before the battle is over, and nothing after that.</summary>
    [Fact]
    public void FriendsCanBeInvitedOnceTheyHaveFought()
    {
        var ben = _game.World.Create(new() { rid = 77, name = "Ben" });
        ben.Online = true;
        _game.World.Friends.Befriend(_game.World.Friends.UidOf(_game.Player), _game.World.Friends.UidOf(ben));
        // The status is written straight into the role, without the ShowStatus that would announce
        // it. His friends thus hear of him through the new level, at a moment when he is fighting,
        // and must not go on taking him for busy.
        ben.Role.status = (long)RoleStatus.BATTLE;
        _game.World.Levels.Set(ben, 5);
        ben.Role.status = (long)RoleStatus.NORMAL;
        _game.Frames(3);
        var window = _game.Open<UITeamInvitaScreen>(new UITeamInvitaScreenParam(ETeamInvitaMode.Friend, []));
        _game.Until(() => window.ctrl.Node.AllDown<Label>(hidden: false).Find(label => label.Text.Contains("Ben")));
    }

    [Fact]
    public void WhoeverIsInvitedWithoutALineCanBeInvitedAgain()
    {
        var window = _game.Open<UITeamInvitaScreen>(new UITeamInvitaScreenParam(ETeamInvitaMode.Friend, []));
        _game.Click("togBg");
        var friend = window.selectRid;
        _game.LoseTheLine(() => _game.Click("btnInvita"));
        // The choice has to survive the lost request, since the button invites whoever is
        // selected.
        Assert.Equal(friend, window.selectRid);
    }

    [Fact]
    public void NobodyStandsInsideAnotherOnceATeamHasGathered()
    {
        // ToList makes Beside run once per rid. Left lazy, the query would create the players
        // again each time it is read. They start on the player's own cell, so they have to spread
        // out to pass.
        var (friends, main) = (new[] { 77L, 78, 79 }.Select(Beside).ToList(), Singleton<MainLogic>.Instance);
        _game.Frames(30);
        _game.World.Teams.Form([_game.Player, .. friends]);
        _game.Frames(200);
        Assert.Distinct(friends.Select(friend => main.m_OtherRoleScriptMaps[friend.Role.rid].m_curPos)
            .Append(main.m_MainRoleScript!.m_curPos));
    }

    [Fact]
    public void NobodyFollowsAMateWhoHasSteppedAside()
    {
        var (ben, cat) = (Beside(77), Beside(78));
        _game.World.Teams.Form([_game.Player, ben, cat]);
        _game.Frames(60);
        // The request is handed over as if Ben's own client had sent it, so he steps aside while
        // keeping his place between the player and 78.
        _game.World.Receive(ben, new Team_AfkTeam.request(), null);
        var main = Singleton<MainLogic>.Instance;
        var (x, y) = _game.Player.Walk.At;
        main.MainRoleMove(new(x + 6, y, 0));
        _game.Frames(200, 0.05);
        Assert.Equal((x + 6, y), _game.Player.Walk.At);
        // From 1 to 1.5 means right behind the leader, diagonally at most. Had 78 stayed behind
        // Ben or left a gap for him, the distance would be 2 or more.
        Assert.InRange(Vector2.Distance(main.m_OtherRoleScriptMaps[78].m_curPos, main.m_MainRoleScript!.m_curPos), 1, 1.5f);
    }

    [Fact]
    public void WhoeverIsCalledAwayAsHeLeavesATeamGoesThere()
    {
        var (ben, player, map) = (Beside(77), _game.Player, Singleton<MapLogic>.Instance.m_CurMapInfo);
        _game.World.Teams.Form([ben, player]);
        _game.Frames(60);
        var (x, y) = player.Walk.At;
        // Leaving, being set down five cells on and the news of it follow without a frame between,
        // so the client still has the end of its following to handle when it is called elsewhere.
        // The last word must win, and without loading the map again.
        _game.World.Teams.Leave(player);
        player.Walk.SetDown(new() { x = x + 5, y = y });
        player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = player.Role.rid, targetPos = player.Role.targetPos } });
        _game.Frames(200);
        Assert.Equal(new(x + 5, y), Singleton<MainLogic>.Instance.m_MainRoleScript!.m_curPos);
        Assert.Same(map, Singleton<MapLogic>.Instance.m_CurMapInfo);
    }

    /// <summary>Somebody else who stands where the player does, and is seen there.</summary>
    private Server.Player Beside(long rid)
    {
        var other = _game.World.Create(new() { rid = rid, name = $"{rid}", imageId = 100000 });
        other.Online = true;
        _game.World.Walking.Travel(other, Me.roleAttr.map, _game.Player.Walk.At.X, _game.Player.Walk.At.Y);
        // Waits until the client has drawn him, because callers look him up in
        // m_OtherRoleScriptMaps by rid, which throws for a missing key.
        _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(rid));
        return other;
    }

    /// <summary>Behind a leader on a mount, too.</summary>
    [Fact]
    public void AllFollowAtTheLeadersPace()
    {
        var friends = new[] { 77L, 78 }.Select(rid => _game.World.Create(new() { rid = rid, name = $"{rid}", imageId = 100000 })).ToList();
        friends.ForEach(friend => friend.Online = true);
        _game.World.Teams.Form([_game.Player, .. friends]);
        _game.World.Walking.Travel(_game.Player, 101, 10, 13);
        var main = Singleton<MainLogic>.Instance;
        var last = _game.Until(() => main.m_OtherRoleScriptMaps.GetValueOrDefault(78));
        _game.Frames(120);
        // The speed is set on the client's copy and on the server's, as each moves the figures by
        // its own; changing one alone would let them drift apart.
        Me.roleAttr.walkSpeedUp = _game.Player.Role.walkSpeedUp = 50;
        Assert.True(main.MainRoleMove(new(20, 13, 0)));
        _game.Until(() => _game.Player.Walk.At == (20, 13) ? main : null);
        // Measured between the nodes in the scene and not in cells, where a cell is 0.4 wide. The
        // last of the three may trail by that much when the leader arrives after ten cells.
        const double threeCells = 1.2;
        Assert.InRange(Vector3.Distance(last.Node.Position, main.m_MainRoleScript!.Node.Position), 0, threeCells);
    }

    [Fact]
    public void WhoHasLeftATeamNoLongerLeadsOthersIntoIt()
    {
        var friends = new[] { 77L, 78 }.Select(rid => _game.World.Create(new() { rid = rid, name = $"{rid}", imageId = 100000 })).ToList();
        // Sets both flags at once: they are online, and others may join their team.
        friends.ForEach(friend => friend.Online = friend.Role.teamJoinFlag = true);
        _game.World.Teams.Form(friends);
        foreach (var friend in friends)
            _game.World.Walking.Travel(friend, Me.roleAttr.map, 20, 20);
        var member = _game.Until(() => Me.otherRoles.ContainsKey(77) ? Me.otherRoles.GetValueOrDefault(78) : null);
        _game.Open<UIRoleInfoScreen>(new UIRoleInfoScreenParam(member.roleAttr, default, true));
        // The button is taken from the open card and kept, so the check below shows that this same
        // card changes when 78 leaves. A teamIndex of 0 means that he is in no team.
        var join = _game.Find("btnJion");

        _game.World.Receive(friends[1], new Team_TeamLeave.request(), null);
        _game.Until(() => member.roleAttr.teamIndex == 0 ? member : null);
        _game.Frames(5);
        Assert.False(join.Active);
    }

    [Fact]
    public void MembersSeeWhatEachOtherPutsOn()
    {
        var (ben, wing) = (_game.World.Create(new() { rid = 77, name = "Ben", imageId = 100000 }), _game.World.Tables.Wing[0].ID);
        ben.Online = true;
        _game.World.Teams.Form([_game.Player, ben]);
        _game.Open<UITeamScreen>();
        _game.Frames(90);
        // The wing is entered among those he owns before the request to put it on, which names it
        // by its ID.
        ben.Role.wingIds = [new() { wingId = wing }];
        _game.World.Receive(ben, new NewRole_NewSwitchWing.request { Id = wing, action = 1 }, null);
        _game.Frames(90);
        // Each picture of a role has its own camera, with the figure beneath it. One of them
        // wearing the wing is enough.
        Assert.Contains(UIRoleAgenter.Instance.moduleList.Values,
            picture => picture.camera.Node.Down<UIRoleNormalEvent>()!.m_UseWingId == wing);
    }

    [Fact]
    public void TheMenuAndTheCardOfAMemberFollowWhatHeDoes()
    {
        var ben = _game.World.Create(new() { rid = 77, name = "Ben", imageId = 100000 });
        ben.Online = true;
        _game.World.Walking.Travel(ben, Me.roleAttr.map, Me.roleAttr.nowPos.x, Me.roleAttr.nowPos.y);
        _game.World.Teams.Form([_game.Player, ben]);
        // Both windows get the very object the client keeps for Ben, and they stay open from here
        // on. What changes must reach them without their being opened again.
        var seen = _game.Until(() => Me.otherRoles.GetValueOrDefault(77)).roleAttr;
        var (menu, card) = (_game.Open<UITeamMenuScreen>(new UITeamMenuScreenParam(seen, default)).ctrl as UITeamMenuCtrl,
            _game.Open<UIRoleInfoScreen>(new UIRoleInfoScreenParam(seen, default, true)).ctrl as UIRoleInfoCtrl);
        Assert.True(menu!.btnTransfer.GetActiveEx());

        ben.Role.status = (long)RoleStatus.BATTLE;
        ben.ShowStatus();
        _game.World.Families.All[9] = new() { Id = 9, Name = "Oaks" };
        _game.World.Families.Enrol(ben, 9);
        _game.Frames(10);
        Assert.Equal((false, "Oaks"), (menu.btnTransfer.GetActiveEx(), card!.txtDetail.Text));

        // A long list is taken in over several frames.
        _game.Player.Send(new Role_RoleInfoList.request
        {
            roleAttr = [.. Enumerable.Range(900, 25).Select(rid => new RoleAttr { rid = rid }), new() { rid = 77, guildName = "Elms" }],
        });
        // Ben is the 26th entry, after the rids 900 to 924, so his new family name is not taken in
        // with the first of them.
        _game.Frames(10);
        Assert.Equal("Elms", card.txtDetail.Text);
    }

    [Fact]
    public void MembersSeeEachOthersWoundsAndPets()
    {
        var friend = _game.World.Create(new() { rid = 77, name = "Ben", hp = 90, hpMax = 100 });
        friend.Online = true;
        _game.World.Teams.Form([_game.Player, friend]);
        _game.Until(() => Me.teamInfos.OrEmpty().GetValueOrDefault(2));

        friend.Role.hp = 12;
        var pet = _game.World.Pets.Give(friend, _game.World.Tables.Monster[0], 1);
        // Until needs something that isn't null, and the word serves for that alone. The pet was
        // given before a frame had run, so its picture has to be there along with the wound.
        _game.Until(() => Me.teamInfos![2].roleAttr.hp == 12 ? "seen" : null);
        Assert.Equal(pet!.imageId, Me.teamInfos![2].roleAttr.battlePetImage);
    }

    /// <summary>Another player asks first, whether he wants to join or to be joined.</summary>
    [Theory]
    [InlineData(true, "btnAgree", 2)]
    [InlineData(true, "btnDisagree", 0)]
    [InlineData(false, "btnAgree", 2)]
    [InlineData(false, "btnDisagree", 1)]
    public void OtherPlayersAskFirst(bool invites, string answer, int members)
    {
        var other = _game.World.Create(new() { rid = 77, name = "Ben" });
        other.Online = true;
        _game.Player.Role.teamInviteFlag = _game.Player.Role.teamJoinFlag = true;
        // Somebody can ask to join only if there is a team, so the player makes one first. For an
        // invitation he stays without.
        if (!invites)
            ClientSendProtocolMsg.SendTeamCreate(0);
        _game.Frames(5);
        _game.World.Receive(other,
            invites ? new Team_TeamInvite.request { memberRid = 1 } : new Team_ApplyJoinTeam.request { targetRid = 1 }, null);
        _game.Frames(5);
        // Until the player has answered, nobody may have been given a place.
        Assert.Equal(0, other.Role.teamIndex);

        _game.Click("btnMessage");
        _game.Until(GameUIManager.Instance.GetUI<UIMessageScreen>);
        _game.Click("familyLayout/" + answer);
        _game.Frames(5);
        // Refusing an invitation leaves the player with no team, refusing a guest leaves him alone
        // in his own, and agreeing makes two in both cases. The other has a place exactly when
        // there are two.
        Assert.Equal(members, Me.teamInfos.OrEmpty().Count);
        Assert.Equal(members == 2, other.Role.teamIndex != 0);
        if (members == 0)
            return;

        // Only the head dissolves a team; the others leave it.
        GameUIManager.Instance.CloseUI<UIMessageScreen>();
        _game.Open<UITeamScreen>();
        Assert.Equal(Text(invites ? TextId.LeaveTeam : TextId.DissolveTeam), _game.Find("txtDimoss").Get<Label>()!.Text);
        _game.Click("btnDimoss");
        // The question comes up only when the player leads somebody besides himself. Leaving
        // another's team, or dissolving one in which he is alone, needs no second click.
        if (!invites && members > 1)
            _game.Click("UIConfirmMsgBox/mBtnYes");
        _game.Frames(5);
        Assert.Empty(Me.teamInfos.OrEmpty());
    }
}

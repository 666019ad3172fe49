/*
 * Plays out what becomes of a team of three when members leave, sleep, lose their line, log in
 * again, travel, trade or ask one another for something. Each test starts from the team that the
 * constructor forms with Ann as leader, sends requests through World.Receive and lets time go by
 * with Pass. What the players are told is read from their packets: Forget empties them before the
 * deed in question, and Read turns the rest into numbers. Tests that need maps, monsters or prices
 * first load the shipped sample data into the world.
 */
using Server;

namespace Tests;

/// <summary>What a team does when somebody goes, and what its members read of it.</summary>
public sealed class TeamRuleTests
{
    private readonly World _world = Worlds.New();
    private readonly Player _ann, _bob, _cat;

    /// <summary>
    /// The order handed to Form is the order of the team: Ann leads, then come Bob and Cat. Many
    /// tests rely on Bob being next in line.
    /// </summary>
    public TeamRuleTests()
    {
        (_ann, _bob) = (Enter("Ann"), Enter("Bob"));
        _cat = Enter("Cat");
        _world.Teams.Form([_ann, _bob, _cat]);
    }

    private Player Enter(string name)
    {
        var player = _world.Create(new() { name = name });
        player.Online = true;
        return player;
    }

    /// <summary>
    /// Time goes by in single seconds, not in one leap, so whatever the world does on a beat gets
    /// its turn each second. Zero does nothing.
    /// </summary>
    private void Pass(int seconds)
    {
        for (; seconds > 0; seconds--)
            _world.Pass(1);
    }

    /// <summary>
    /// Read looks at all packets still kept, so this has to come right before the deed whose news
    /// is to be checked.
    /// </summary>
    private static void Forget(params Player[] players) => Array.ForEach(players, player => player.Packets.Clear());

    /// <summary>
    /// The wish is named by the type and uniqueIndex it came with. The targetRid is the one who
    /// answers, not the one who asked.
    /// </summary>
    private void Agree(Player player, Other_GetRoleMessage.response.roleMessageInfo wish) =>
        _world.Receive(player, new Other_HandleRoleMessage.request
        {
            type = wish.type,
            uniqueIndex = wish.uniqueIndex,
            targetRid = player.Role.rid,
            result = true,
        }, null);

    /// <summary>Team news by their numbers, tips by their texts.</summary>
    private static List<long> Read(Player player) =>
    [
        .. RuleTests.Heard<Team_TeamNotify.request>(player).Select(news => news.notifyOperate),
        .. RuleTests.Heard<Other_SystemTip.request>(player).Select(tip => tip.lanID),
    ];

    /// <summary>
    /// Values of notifyOperate. Read puts them ahead of the ids of tips in one list, so the order
    /// in that list tells nothing about which kind came first.
    /// </summary>
    private const long Declined = 2, Dissolved = 5, LeadsOnceLeft = 6, Leads = 7, Joined = 8;

    /// <summary>
    /// Each row holds a name for the failure message, the leader's deed and the single piece of
    /// news that Cat must read.
    /// </summary>
    public static TheoryData<string, Action<World, Player>, long> WaysOfLeaders => new()
    {
        { "leaves", (world, ann) => world.Receive(ann, new Team_TeamLeave.request(), null), LeadsOnceLeft },
        { "joins the melee", (world, ann) =>
            {
                // The melee needs real maps and tables, and it has to be open before Ann can join.
                SampleWorld.Ship();
                (world.Tables, world.MapFile) = (Common.m_Configs, SampleWorld.Map);
                world.Melees.Open(600);
                world.Receive(ann, new NewRandomPkRec_JoinorLeaveRandomPk.request { action = 1 }, null);
            }, LeadsOnceLeft },
        { "sleeps", (world, ann) =>
            {
                // Time to be away is granted before she asks to sleep. A sleeper stays in the
                // team, hence Leads and not LeadsOnceLeft.
                ann.Role.offLineTime = 600;
                world.Receive(ann, new NewRole_RoleAfk.request(), null);
            }, Leads },
        { "is deleted", (world, ann) => world.Remove(ann.Role.rid), LeadsOnceLeft },
    };

    [Theory]
    [MemberData(nameof(WaysOfLeaders))]
    public void TheNextOneLeadsWhenTheLeader(string way, Action<World, Player> go, long news)
    {
        Forget(_bob, _cat);
        go(_world, _ann);
        // The pattern also fails for a team that is null or empty. Bob must be first, not merely a
        // member.
        Assert.True(_bob.Team is [var first, ..] && first == _bob && _bob.Team.Contains(_cat), way);
        Assert.Equal([news], Read(_cat));
        // Cat alone walks behind Bob, so a leader who stays in the team asleep is not drawn along.
        Assert.Equal([_cat], _bob.Followers);
    }

    /// <summary>Also where a house stands behind the leader.</summary>
    [Fact]
    public void WhoeverIsCalledStandsNextToTheOneAheadOfHim()
    {
        SampleWorld.Ship();
        var world = Worlds.New();
        (world.Tables, world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        var ground = world.GroundOf(World.StartMap)!;
        // Cells are counted column by column: with a height of 20, number 45 is X 2 and Y 5.
        var cells = Enumerable.Range(0, ground.Width * ground.Height).Select(i => (X: (long)i / ground.Height, Y: (long)i % ground.Height));
        // Looks for a spot where the nine cells around and including it are open but the one two
        // further in Y is closed. For i = 5 the offsets are 5 % 3 - 1 = 1 and 5 / 3 - 1 = 0, the
        // neighbour in X.
        var (x, y) = cells.First(cell => !ground.IsOpen(cell.X, cell.Y + 2)
            && Enumerable.Range(0, 9).All(i => ground.IsOpen(cell.X + i % 3 - 1, cell.Y + i / 3 - 1)));
        var players = new[] { "Ann", "Bob", "Cat", "Dan" }.Select(name => world.Create(new() { name = name })).ToList();
        players.ForEach(player => player.Online = true);
        // The leader has to stand there before the team forms, because forming calls the others to
        // him.
        world.Walking.Travel(players[0], World.StartMap, x, y);
        world.Teams.Form([.. players]);
        var team = players.ConvertAll(player => player.Walk.At);
        Assert.Distinct(team);
        // The larger of the two distances must be exactly 1, so a diagonal neighbour counts as
        // next: from (5, 5) to (6, 6) is 1.
        Assert.All(team.Zip(team.Skip(1)), pair => Assert.InRange(
            Math.Max(Math.Abs(pair.First.X - pair.Second.X), Math.Abs(pair.First.Y - pair.Second.Y)), 1, 1));
    }

    /// <summary>Nobody is told of a moment; then all know whom they wait for.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(10, true)]
    public void ATeamWaitsForALostLeader(int seconds, bool isMissed)
    {
        Forget(_bob, _cat);
        _ann.Leave();
        // Two seconds are short enough for the loss to go unmentioned, ten are long enough for it
        // to be told. Neither costs Ann the lead.
        Pass(seconds);
        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        Assert.Equal(isMissed ? [(long)TextId.MateLostLine, (long)TextId.CameBackToTeam] : [], Read(_cat));
        Assert.Equal([_bob, _cat], _ann.Followers);
        // The last team news counts: on her return Ann must be sent the whole team, herself
        // included.
        Assert.Equal(3, RuleTests.Heard<Team_TeamInfo.request>(_ann)[^1].teamMembers!.Count);
    }

    [Fact]
    public void WhoeverGoesHisOwnWayIsOnlyBackOnline()
    {
        // Being AFK before the line is lost decides the text: Cat reads that Bob is online, not
        // that he came back to the team, and he does not follow again.
        _bob.Role.teamStatus = (long)TeamStatus.AFK;
        Forget(_cat);
        _bob.Leave();
        Pass(10);
        _world.Receive(_bob, new Role_RoleLogin.request { loginRid = _bob.Role.rid }, null);
        Assert.Equal([(long)TextId.MateLostLine, (long)TextId.MateIsBackOnline], Read(_cat));
        Assert.Equal([_cat], _ann.Followers);
    }

    [Fact]
    public void AfterAWhileTheNextOneLeadsAndTheLostOneLearnsIt()
    {
        Forget(_bob, _cat);
        _ann.Leave();
        // Ten seconds leave the lead with Ann, forty do not: she loses her place altogether and
        // hears of it when she logs in.
        Pass(40);
        Assert.Equal([_cat], _bob.Followers);
        Assert.Equal([LeadsOnceLeft, (long)TextId.MateLostLine], Read(_cat));
        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        Assert.Contains((long)TextId.TeamWentOn, Read(_ann));
        Assert.Null(_ann.Team);
    }

    /// <summary>It is waited for, but nobody stands behind it, at the latest once he is awake.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AmongTheRolesOfOnePlayerAnotherLeadsInPlaceOfALostOne(bool areAsleep)
    {
        // One account for all three changes the outcome: after the wait Bob leads, but Ann keeps
        // her place in the team.
        _world.Accounts.Add(new() { Name = "ann", Roles = [_ann.Role.rid, _bob.Role.rid, _cat.Role.rid] });
        _bob.Role.isAfk = _cat.Role.isAfk = areAsleep;
        _ann.Leave();
        // While the others sleep, these seconds need not bring a new leader. Once awake they get
        // another 35, and by then Bob must lead. If they were awake from the start, nothing is
        // added.
        Pass(35);
        _bob.Role.isAfk = _cat.Role.isAfk = false;
        Pass(areAsleep ? 35 : 0);
        Assert.Equal([_cat], _bob.Followers);
        Assert.Contains(_ann, _bob.Team!);
    }

    /// <summary>Asleep they would be of no use where he goes. What they have done is still counted when he sleeps again.</summary>
    [Fact]
    public void OwnRolesSleepOnWhenTheirLeaderWakesUpAndFollowHimOnceTheyDo()
    {
        const int elsewhere = 102;
        Player[] all = [_ann, _bob, _cat];
        _world.Accounts.Add(new() { Name = "ann", Roles = [.. all.Select(role => role.Role.rid)] });
        Array.ForEach(all, role => role.Role.offLineTime = 6000);
        _world.Receive(_ann, new NewRole_RoleAfk.request(), null);
        // The whole account goes offline only after falling asleep, and the team has to survive
        // that with Ann in front.
        Array.ForEach(all, role => role.Leave());
        Assert.Equal([_bob, _cat], _ann.Followers);
        // Kept for the end of the test, where a second sleep must not have replaced it.
        var before = _bob.BeforeAway;

        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        Pass(5);
        // Bob is still asleep and stays where he was, though he is in the team. Cat's login alone
        // then brings her to the leader's map and behind her.
        _world.Walking.Travel(_ann, elsewhere, 5, 5);
        Assert.Equal((World.StartMap, false), (_bob.Role.map, _bob.IsFollowing));
        _world.Receive(_cat, new Role_RoleLogin.request { loginRid = _cat.Role.rid }, null);
        Assert.Equal((elsewhere, true), (_cat.Role.map, _cat.IsFollowing));

        // Closed while the others sleep on, the game leaves the team as it is.
        _ann.Leave();
        _cat.Leave();
        // Well beyond the 40 seconds after which a lost leader's team goes on without her
        // elsewhere. Here even the order has to stay.
        Pass(200);
        Assert.Equal([_ann, _bob, _cat], _ann.Team!);
        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        // Changes Bob's count after he fell asleep, so a record taken anew at Ann's second sleep
        // would differ from the first.
        _bob.Victories++;
        _world.Receive(_ann, new NewRole_RoleAfk.request(), null);
        Assert.Equal(before, _bob.BeforeAway);
    }

    /// <summary>He may be about to wake his leader, too.</summary>
    [Fact]
    public void WhoeverWakesUpIsNotLedIntoTheBattlesOfASleeper()
    {
        Player[] all = [_ann, _bob, _cat];
        _world.Accounts.Add(new() { Name = "ann", Roles = [.. all.Select(role => role.Role.rid)] });
        Array.ForEach(all, role => role.Role.offLineTime = 6000);
        _world.Receive(_ann, new NewRole_RoleAfk.request(), null);
        Array.ForEach(all, role => role.Leave());
        _world.Receive(_bob, new Role_RoleLogin.request { loginRid = _bob.Role.rid }, null);
        // Awake, Bob still counts as a follower, yet ThoseBeside leaves him out of Ann's battles.
        // The two lists differ on purpose of the rule and must not be merged.
        Assert.Equal([_bob, _cat], _ann.Followers);
        Assert.Equal([_cat], _world.Battles.ThoseBeside(_ann));
    }

    [Fact]
    public void WhoIsSentOutWhileAwayLearnsIt()
    {
        _cat.Leave();
        _world.Receive(_ann, new Team_TeamKick.request { kickRid = _cat.Role.rid }, null);
        // What was sent while she was away is thrown out, so the text can only come from the
        // login.
        Forget(_cat);
        _world.Receive(_cat, new Role_RoleLogin.request { loginRid = _cat.Role.rid }, null);
        Assert.Equal([(long)TextId.YouWereSentOutOfTeam], Read(_cat));
    }

    [Fact]
    public void BothLearnThatWhoStillFightsStaysBehind()
    {
        SampleWorld.Ship();
        (_world.Tables, _world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        // Bob gets a fight of his own, without the leader. When she then changes the map, he is
        // left behind and each of the two reads a different text.
        _world.Wild.Start(_bob, [_world.Tables.Monster[0]]);
        Forget(_ann, _bob);
        _world.Walking.Travel(_ann, 102, 14, 8);
        Assert.Equal([(long)TextId.MemberStillFights], Read(_ann));
        Assert.Equal([(long)TextId.LeaderWentOn], Read(_bob));
    }

    /// <summary>As when a player logs out all of his roles.</summary>
    [Fact]
    public void NoTeamGoesOnOfWhichAllHaveLeftTheGame()
    {
        foreach (var member in new[] { _ann, _bob, _cat })
            member.Leave();
        // The same forty seconds that hand the lead to Bob when he is there end the team when
        // nobody is left to take it.
        Pass(40);
        Forget(_ann);
        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        Assert.Contains((long)TextId.TeamDissolved, Read(_ann));
    }

    /// <summary>Whoever waited alone had no other team than the driver's.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoWaitedForACarriageWhenTheServerWentReadsThatItIsGone(bool hasMates)
    {
        const long driver = 7031;
        SampleWorld.Ship();
        _world.Tables = Common.m_Configs;
        // Alone, Ann has no team until she boards, and the driver then makes one with her.
        if (!hasMates)
            Teams.End(_ann.Team!);
        _world.Bag.Earn(_ann, (ECurrecyType.Stone, 60));
        // The result is run through to its end by ToList, so that all steps of boarding have been
        // taken before the check.
        new Rides(_world).Board(_ann, new(Common.m_Configs.GetNpcByID(driver)!, null!, null!)).ToList();
        // The driver sits in the team as its last member, with the id of the NPC as rid.
        Assert.Equal(driver, _ann.Team![^1].Role.rid);
        // Writing the world and reading it back stands in for a restart. The player is then looked
        // up anew by rid, as _ann belongs to the time before.
        _world.Read(_world.Write());
        var back = _world.Players[_ann.Role.rid];
        _world.Receive(back, new Role_RoleLogin.request { loginRid = back.Role.rid }, null);
        // Other texts at login don't matter here, but TeamDissolved must not appear beside
        // RideIsGone, with mates or without.
        Assert.Equal([(long)TextId.RideIsGone], Read(back).Where(text => text is (long)TextId.RideIsGone or (long)TextId.TeamDissolved));
    }

    /// <summary>Whose line was lost before anybody noticed has read nothing.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]                                                     // it may have set out before
    [InlineData(2, 0)]
    public void WhoStaysReadsAtTheNextLoginWhoHasLeft(int heartbeats, int times)
    {
        _world.Receive(_ann, new Team_TeamLeave.request(), null);
        // Each round lets a second pass and then has Bob's client give a sign of life. After two
        // of them the news counts as read, and the login doesn't repeat it.
        for (; heartbeats > 0; heartbeats--)
        {
            _world.Pass(1);
            _world.Receive(_bob, new System_Heart.request(), null);
        }

        Forget(_bob);
        _world.Receive(_bob, new Role_RoleLogin.request { loginRid = _bob.Role.rid }, null);
        Assert.Equal(times, Read(_bob).Count(news => news == LeadsOnceLeft));
    }

    [Theory]
    [InlineData(true, Joined)]
    [InlineData(false, Declined)]
    public void ALeaderReadsOneSentenceForAnAnswer(bool says, long news)
    {
        var guest = Enter("Dan");
        guest.Role.teamInviteFlag = true;
        // Two accounts make Ann and Dan roles of different players, so that his consent is a real
        // answer to her.
        foreach (var (role, account) in new[] { (_ann, "ann"), (guest, "dan") })
            _world.Accounts.Add(new() { Name = account, Roles = [role.Role.rid] });
        _world.Receive(_ann, new Team_TeamInvite.request { memberRid = guest.Role.rid }, null);
        Forget(_ann);
        _world.Receive(guest, new Team_InviteResponse.request { inviteRid = _ann.Role.rid, result = says }, null);
        // The whole list is compared, so a tip on top of the team news would fail the test.
        Assert.Equal([news], Read(_ann));
    }

    [Fact]
    public void WhoeverAsksLeadsInPlaceOfALostLeader()
    {
        // While Ann is there, asking does not make Cat the leader.
        _world.Receive(_cat, new Team_RequestLeader.request(), null);
        Assert.Same(_ann, _cat.Team![0]);
        _ann.Leave();
        // With Ann lost, the same request works at once. No time passes, so this is not the change
        // that comes after the long wait.
        _world.Receive(_cat, new Team_RequestLeader.request(), null);
        Assert.Same(_cat, _ann.Team![0]);
        _world.Receive(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid }, null);
        // Ann comes back as a follower and stands ahead of Bob.
        Assert.Equal([_ann, _bob], _cat.Followers);
    }

    /// <summary>A member who comes back stands where the others have gone meanwhile.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALostMemberFindsItsTeam(bool isLeaderLostToo)
    {
        const int elsewhere = 102;
        _bob.Leave();
        _world.Walking.Travel(_ann, elsewhere, 5, 5);
        // Whoever is offline is not carried along when the leader travels, so the way is made up
        // for at login.
        Assert.Equal(World.StartMap, _bob.Role.map);
        if (isLeaderLostToo)
            _ann.Leave();
        // The login must find the place even if Ann has just gone as well: no second has passed,
        // so she still leads.
        _world.Receive(_bob, new Role_RoleLogin.request { loginRid = _bob.Role.rid }, null);
        Assert.Equal((elsewhere, true), (_bob.Role.map, _bob.IsFollowing));
    }

    /// <summary>Others would see them on their way back, and walk behind them.</summary>
    [Fact]
    public void WhoeverWasLedAwayIsGoingNowhereElse()
    {
        var (x, y) = _ann.Walk.At;
        // The path begins one cell beside Ann and goes nine cells in X, which is more than two
        // seconds of walking.
        _world.Receive(_ann, new Role_RoleWalk.request
        {
            map = _ann.Role.map,
            walkPath = [.. Enumerable.Range(1, 9).Select(step => new Role_RoleWalk.request.WalkPos { x = x + step, y = y })],
        }, null);
        Pass(2);
        _ann.Leave();
        // Bob must have set out but not arrived, otherwise the check for his target would prove
        // nothing.
        Assert.InRange(_bob.Role.nowPos.x, x + 1, x + 8);
        // When the leader is lost, the target must be the cell he stands on, so that nobody sees
        // him walk on.
        Assert.Equal(_bob.Walk.At, (_bob.Role.targetPos.x, _bob.Role.targetPos.y));
    }

    /// <summary>His client stops while a team forms anew, and tells it when he has long been led on. Brought there once more, he would
    /// see the whole place vanish and come back.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void WhoeverFollowsIsNotBroughtAfterHisLeaderOnceMore(int steps, bool isBrought)
    {
        var (x, y) = _bob.Walk.At;
        Forget(_bob);
        // The client reports a path that starts five cells off. With one step it is only (x + 5),
        // with two it is (x + 5), (x + 6), and just the longer one makes the server bring him back
        // with isWarp.
        _world.Receive(_bob, new Role_RoleWalk.request
        {
            map = _bob.Role.map,
            walkPath = [.. Enumerable.Range(5, steps).Select(step => new Role_RoleWalk.request.WalkPos { x = x + step, y = y })],
        }, null);
        Assert.Equal(isBrought, RuleTests.Heard<Role_RoleInfo.request>(_bob).Any(told => told.roleAttr!.isWarp));
        // Whether told or not, Bob's place on the server does not follow the false path.
        Assert.Equal((x, y), _bob.Walk.At);
    }

    [Fact]
    public void ATeamOutlastsTheServer()
    {
        var next = Worlds.New();
        // The saved state goes into a second world. Its players are other objects, which is why
        // they are found by rid and compared by name.
        next.Read(_world.Write());
        foreach (var rid in new[] { _ann, _bob, _cat }.Select(player => player.Role.rid))
            next.Receive(next.Players[rid], new Role_RoleLogin.request { loginRid = rid }, null);
        Assert.Equal(["Bob", "Cat"], next.Players[_ann.Role.rid].Followers.Select(player => player.Role.name));
    }

    [Fact]
    public void AllLearnThatTheirTeamIsDissolved()
    {
        Forget(_ann, _bob, _cat);
        _world.Receive(_ann, new Team_TeamDismiss.request(), null);
        // One list for each player, and each must hold the one piece of news and nothing else.
        Assert.Equal([[Dissolved], [Dissolved], [Dissolved]], new[] { _ann, _bob, _cat }.Select(Read));
    }

    /// <summary>Who went off by himself reads what the way back costs before he pays it.</summary>
    [Fact]
    public void TheWayBackToTheTeamIsPricedFirst()
    {
        const int elsewhere = 102, fare = 60;
        SampleWorld.Ship();
        (_world.Tables, _world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        // Ann is far away before the two team up, and Bob then travels back by himself, which is
        // what makes his return cost something.
        _world.Walking.Travel(_ann, elsewhere, 6, 6);
        _world.Teams.Form([_ann, _bob]);
        _world.Walking.Travel(_bob, World.StartMap, 5, 5);
        _bob.Role.stone = 100;
        Forget(_bob);
        // The first request only tells him of the distance: map and stones stay as they are.
        _world.Receive(_bob, new Team_ReturnTeam.request(), null);
        Assert.Equal([(long)TextId.LeaderIsFarAway], Read(_bob));
        Assert.Equal((World.StartMap, 100), (_bob.Role.map, _bob.Role.stone));
        // The same request again counts as consent. He pays 60 of his 100 stones, has 40 left and
        // stands behind Ann.
        _world.Receive(_bob, new Team_ReturnTeam.request(), null);
        Assert.Equal(100 - fare, _bob.Role.stone);
        Assert.Equal((elsewhere, true), (_bob.Role.map, _bob.IsFollowing));

        _world.Walking.Travel(_bob, World.StartMap, 5, 5);
        // Forming the team anew while Bob is far off tells the leader, too.
        _world.Teams.Form([_ann, _bob]);
        Assert.Contains((long)TextId.MemberIsFarAway, Read(_ann));
    }

    /// <summary>With another player beside the team.</summary>
    private Player GoIntoTheWild()
    {
        SampleWorld.Ship();
        (_world.Tables, _world.MapFile) = (Common.m_Configs, SampleWorld.Map);
        var (area, dan) = (Common.m_Configs.Encount[0], Enter("Dan"));
        // Everybody is put straight onto the first cell of an encounter area, without travelling.
        // Dan stands there as well but is in no team.
        foreach (var player in _ann.Team!.Append(dan))
            (player.Role.map, player.Role.nowPos) = (area.mapId, World.Cell(area.beginX, area.beginY));
        // Attend is to start fights for Ann by itself, so the tests can tell waiting from never
        // hunting.
        _ann.Role.autoEncountFlag = true;
        return dan;
    }

    [Fact]
    public void WildPetsWaitUntilNobodyOfTheTeamTrades()
    {
        var dan = GoIntoTheWild();
        // The leader is tried first, then a member, since a trade of either has to hold up the
        // whole team. Attend must not end the trade, either.
        foreach (var trader in new[] { _ann, _bob })
        {
            Trade.Begin(trader, dan);
            _world.Wild.Attend(_ann);
            Assert.NotNull(trader.Trade);
            trader.Trade.BreakOff();
        }

        // With the trades over, the same call starts a fight, which shows that it was they that
        // held it up.
        _world.Wild.Attend(_ann);
        Assert.NotNull(_bob.Fight);
    }

    /// <summary>
    /// Each row is a pair: how a question is put and how it is turned down. Both get the world, the
    /// one who asks and the one who is asked, in this order.
    /// </summary>
    public static TheoryData<Action<World, Player, Player>, Action<World, Player, Player>> Questions => new()
    {
        { (_, by, asked) => Trade.Begin(by, asked), (_, _, asked) => asked.Trade!.BreakOff() },
        {
            (world, by, asked) => world.Receive(by, new RoleTrade_TradeRequest.request { targetRid = asked.Role.rid }, null),
            (world, by, asked) => world.Receive(asked, new RoleTrade_TradeResponse.request { targetRid = by.Role.rid }, null)
        },
        {
            (world, by, asked) => world.Receive(by, new Battle_BattleCreatePvP.request { targetRid = asked.Role.rid }, null),
            (world, by, asked) => world.Receive(asked, new Battle_DeclinePvP.request { targetRid = by.Role.rid }, null)
        },
        {
            (world, by, asked) => world.News.Notify(asked, Notice.Friend, by.Role),
            (world, by, asked) =>
            {
                // Handling a wish can take it out of Asked, so the loop goes over a copy. The
                // result is left unset, which has to count as no.
                foreach (var wish in asked.Asked.Values.ToList())
                {
                    world.Receive(asked, new Other_HandleRoleMessage.request
                        { type = wish.type, uniqueIndex = wish.uniqueIndex, targetRid = asked.Role.rid }, null);
                }

                world.Receive(asked, new Other_GetRoleMessage.request { type = (long)Notice.Friend, targetRid = asked.Role.rid }, null);
            }
        },
    };

    /// <summary>On foot, too; but nobody is kept from fighting for good.</summary>
    [Theory, MemberData(nameof(Questions))]
    public void WildPetsWaitForAnAnswerButNotForEver(Action<World, Player, Player> ask, Action<World, Player, Player> decline)
    {
        var dan = GoIntoTheWild();
        var here = (_ann.Role.nowPos.x, _ann.Role.nowPos.y);
        foreach (var asked in new[] { _ann, _bob })
        {
            ask(_world, dan, asked);
            _world.Wild.Attend(_ann);
            // A meeting may depend on chance, so one miss would say little. All 200 tries have to
            // miss while the question is open.
            Assert.DoesNotContain(Enumerable.Range(0, 200), _ => _world.Wild.Meets(_ann, here));
            decline(_world, dan, asked);
        }

        _world.Wild.Attend(_ann);
        Assert.NotNull(_ann.Fight);
        // The fight that the answered questions allowed has to end, or the loop below would not
        // run at all.
        _ann.Fight.BreakOff();

        // Dan asks again each second, so there is hardly a moment without an open question. A
        // fight must still begin within 400 seconds, and the loop stops as soon as it does.
        for (var second = 0; second < 400 && _ann.Fight == null; second++)
        {
            ask(_world, dan, _bob);
            _world.Wild.Attend(_ann);
            Pass(1);
        }

        Assert.NotNull(_ann.Fight);
    }

    [Fact]
    public void AWishThatCanWaitHoldsUpNoHunt()
    {
        // GoIntoTheWild runs first, as an argument, so the scene is set before the wish reaches
        // Ann.
        _world.News.Notify(_ann, Notice.Friend, GoIntoTheWild().Role);
        _world.Wild.Attend(_ann);
        // A fresh wish does hold the hunt for a moment. Ten seconds later it is still unanswered
        // and no longer does.
        Assert.Null(_ann.Fight);
        Pass(10);
        _world.Wild.Attend(_ann);
        Assert.NotNull(_ann.Fight);
    }

    /// <summary>Who hasn't been asked hasn't refused.</summary>
    [Fact]
    public void WhoCannotBeInvitedIsNotSaidToHaveRefused()
    {
        var dan = Enter("Dan");
        dan.Role.teamInviteFlag = false;
        List<long> Invite(Player guest)
        {
            Forget(_ann);
            _world.Receive(_ann, new Team_TeamInvite.request { memberRid = guest.Role.rid }, null);
            return Read(_ann);
        }

        Assert.Equal([(long)TextId.TakesNoRequests], Invite(dan));
        dan.Role.teamInviteFlag = true;
        // A team of one is enough to count as having a team, so no other player is needed.
        _world.Teams.Form([dan]);
        Assert.Equal([(long)TextId.HasATeam], Invite(dan));
    }

    [Fact]
    public void WhoHasInvitedCanBeAnsweredAfterHisBattle()
    {
        var dan = Enter("Dan");
        _world.Receive(_ann, new Team_TeamInvite.request { memberRid = dan.Role.rid }, null);
        var wish = dan.Asked.Values.Single();
        // The same wish is accepted twice. While Ann is in battle it leads nowhere but must not be
        // used up, so that the second try brings Dan in.
        foreach (var (status, isIn) in new[] { (RoleStatus.BATTLE, false), (RoleStatus.NORMAL, true) })
        {
            _ann.Role.status = (long)status;
            Agree(dan, wish);
            Assert.Equal(isIn, dan.Role.teamIndex != 0);
        }
    }

    [Fact]
    public void WhoeverLeadsNoMoreHearsThatHeCannotTakeAnybodyIn()
    {
        var dan = Enter("Dan");
        _world.Teams.Form([_ann, _bob]);
        _world.Receive(dan, new Team_ApplyJoinTeam.request { targetRid = _ann.Role.rid }, null);
        var wish = _ann.Asked.Values.Single();
        // The new order hands the lead to Bob while Dan's request to Ann is still open.
        _world.Teams.Form([_bob, _ann]);
        Forget(_ann);
        Forget(dan);
        Agree(_ann, wish);
        // Each side gets its own reason, and WhyNotInvite has to agree with them for the way
        // round, too.
        Assert.Equal([(long)TextId.OnlyTheTeamLeader], Read(_ann));
        Assert.Equal([(long)TextId.NotALeader], Read(dan));
        Assert.Equal(TextId.OnlyTheLeaderInvites, _ann.Role.WhyNotInvite(dan.Role));
    }

    [Fact]
    public void CompanionsFindNoPlaceInAFullTeam()
    {
        // Four players leave one of five places. The first companion takes it, the second is
        // turned away and Ann is told why.
        _world.Teams.Form([_ann, _bob, _cat, Enter("Dan")]);
        (_ann.Partners[1], _ann.Partners[2]) = (new() { partnerId = 1 }, new() { partnerId = 2 });
        foreach (var companion in _ann.Partners.Keys)
            _world.Receive(_ann, new Partner_ChangePartnerStatus.request { partnerId = companion, isBattle = true }, null);
        Assert.Equal([true, false], _ann.Partners.Values.Select(companion => companion.isBattle));
        Assert.Contains((long)TextId.TeamIsFull, Read(_ann));
    }

    [Theory]
    [InlineData(TeamStatus.MEMBER, false)]
    [InlineData(TeamStatus.AFK, true)]
    public void WhoeverGoesHisOwnWayTakesCompanionsAlong(TeamStatus status, bool takes)
    {
        // Five players fill the team, so a member has no room for a companion. Gone his own way,
        // Bob may take one although the team has not shrunk.
        _world.Teams.Form([_ann, _bob, _cat, Enter("Dan"), Enter("Eve")]);
        _bob.Role.teamStatus = (long)status;
        _bob.Partners[1] = new() { partnerId = 1 };
        _world.Receive(_bob, new Partner_ChangePartnerStatus.request { partnerId = 1, isBattle = true }, null);
        Assert.Equal(takes, _bob.Partners[1].isBattle);
    }

    [Fact]
    public void ACompanionRestsOnceAFriendHasTakenHisPlace()
    {
        // Three players and two companions make five. Dan would be the sixth, so the companion who
        // joined last has to rest.
        foreach (var companion in new[] { 1, 2 })
            _ann.Partners[companion] = new() { partnerId = companion, isBattle = true };
        Forget(_ann);
        Assert.True(_world.Teams.Seat(_ann, Enter("Dan")));
        Assert.Equal([true, false], _ann.Partners.Values.Select(companion => companion.isBattle));
        Assert.False(RuleTests.Heard<Partner_PartnerInfo.request>(_ann).Single().partnerInfo![2].isBattle);
        Assert.Contains((long)TextId.CompanionRests, Read(_ann));
    }

    /// <summary>
    /// The answer is built from the asker's rid and the asked player. A friend's wish needs the
    /// latter, because its index is known only once it lies in Asked. Where an answer has a result,
    /// it stays unset and must be taken as a refusal.
    /// </summary>
    public static TheoryData<string, Func<long, SprotoTypeBase>, Func<long, Player, SprotoTypeBase>> Requests => new()
    {
        { "a duel", whom => new Battle_BattleCreatePvP.request { targetRid = whom },
            (by, _) => new Battle_DeclinePvP.request { targetRid = by } },
        { "a trade", whom => new RoleTrade_TradeRequest.request { targetRid = whom },
            (by, _) => new RoleTrade_TradeResponse.request { targetRid = by } },
        { "a team", whom => new Team_TeamInvite.request { memberRid = whom },
            (by, _) => new Team_InviteResponse.request { inviteRid = by } },
        { "a friend", whom => new Friend_ApplyFriend.request { applyRid = whom },
            (_, asked) => new Other_HandleRoleMessage.request { targetRid = asked.Role.rid, uniqueIndex = asked.Asked.Keys.Single() } },
    };

    [Theory]
    [MemberData(nameof(Requests))]
    public void WhoeverAsksReadsThatTheOtherSaysNo(string what, Func<long, SprotoTypeBase> ask, Func<long, Player, SprotoTypeBase> decline)
    {
        var dan = Enter("Dan");
        _world.Receive(_ann, ask(dan.Role.rid), null);
        Forget(_ann);
        // The answer is built after the question has been received, as Asked would otherwise be
        // empty.
        _world.Receive(dan, decline(_ann.Role.rid, dan), null);
        Assert.True(Read(_ann).Count > 0, what);
    }

    /// <summary>On the line of the role that is shown: from another one it may come after the answer.</summary>
    [Fact]
    public void WhoeverAgreesForAnotherOfHisRolesReadsWhatIsInTheWay()
    {
        var (dan, eve) = (Enter("Dan"), Enter("Eve"));
        _world.Accounts.Register("dan", "secret");
        _world.Accounts.Find("dan")!.Roles.AddRange([dan.Role.rid, eve.Role.rid]);
        _world.Receive(_ann, new Team_TeamInvite.request { memberRid = eve.Role.rid }, null);
        // The invitation is made while there is room. Fay and Gus then bring the team from three
        // to five, so only Eve's answer meets a full team.
        Assert.True(_world.Teams.Seat(_ann, Enter("Fay")) && _world.Teams.Seat(_ann, Enter("Gus")));
        Forget(dan, eve);
        var question = eve.Asked.Keys.Single();
        // Dan's line carries the answer, with Eve's rid in it to say for whom. The reason must
        // come back on his line and not on hers.
        _world.Receive(dan, new Other_HandleRoleMessage.request { targetRid = eve.Role.rid, uniqueIndex = question, result = true }, null);
        Assert.Equal([(long)TextId.TeamIsFull], Read(dan));
        Assert.Empty(Read(eve));
    }

    [Fact]
    public void AnInvitationWaitsUntilWhoeverInvitesIsBack()
    {
        var dan = Enter("Dan");
        dan.Role.teamInviteFlag = true;
        _world.Receive(_ann, new Team_TeamInvite.request { memberRid = dan.Role.rid }, null);
        // Only the flag is changed. Ann does not go through Leave, so her team and her lead stay
        // untouched.
        _ann.Online = false;
        Forget(dan);
        Agree(dan, dan.Asked.Values.Single());
        Assert.Equal([(long)TextId.NotOnline], Read(dan));
        _ann.Online = true;
        // Single throws if the first try has used up the invitation, so this also checks that it
        // is still open.
        Agree(dan, dan.Asked.Values.Single());
        Assert.Equal(_ann.Team, dan.Team);
    }

    /// <summary>Two who want to trade get an answer each, however often they ask.</summary>
    [Fact]
    public void EachAskerHasOneOpenQuestion()
    {
        Forget(_cat);
        Forget(_ann);
        // Ann asks three times and Bob once in between. Cat gets one question from each, and Ann
        // reads that hers was sent and then twice that it is not answered yet.
        foreach (var asker in new[] { _ann, _bob, _ann, _ann })
            _world.Receive(asker, new RoleTrade_TradeRequest.request { targetRid = _cat.Role.rid }, null);
        Assert.Equal([_ann.Role.rid, _bob.Role.rid],
            RuleTests.Heard<RoleTrade_TradeRequestGet.request>(_cat).Select(question => question.requestRid));
        Assert.Equal([(long)TextId.RequestSent, (long)TextId.NotAnsweredYet, (long)TextId.NotAnsweredYet], Read(_ann));
        Forget(_cat);
        Forget(_bob);
        // Cat agrees to both in turn. The yes to Ann opens a trade, so the yes to Bob comes too
        // late: Cat is told to end hers first and Bob that she cannot trade.
        foreach (var asker in new[] { _ann, _bob })
            _world.Receive(_cat, new RoleTrade_TradeResponse.request { targetRid = asker.Role.rid, result = true }, null);
        Assert.NotNull(_ann.Trade);
        Assert.Equal(((long)TextId.EndTradeFirst, (long)TextId.PartnerCannotTrade), (Read(_cat).Single(), Read(_bob).Single()));
    }

    /// <summary>An invitation holds for the family that it was made for.</summary>
    [Fact]
    public void AnInvitationLeadsIntoTheFamilyOfThatDay()
    {
        _world.Families.Enrol(_ann, 1, GuildJob.LEADER);
        _world.Receive(_ann, new Guild_InviteGuild.request { inviteRid = _bob.Role.rid }, null);
        // The time is taken out before the clock is replaced. If the new function asked _world.Now
        // itself, it would call itself without end.
        var now = _world.Now();
        _world.Now = () => now + 60;
        _world.Receive(_ann, new NewGuild_NewGuildExitGuild.request(), null);
        // Ann is in a family again and of a rank in it, but it is number 2. Bob's yes belongs to
        // number 1, so he must end up in neither.
        _world.Families.Enrol(_ann, 2, GuildJob.ELDER);
        _world.Receive(_bob, new Guild_InviteGuildResponse.request { inviteRid = _ann.Role.rid, result = true }, null);
        Assert.Equal(0, _bob.Role.guildId);
    }
}

/*
 * Plays a client and a server's world in one process, comes between the two with lost lines, new
 * logins, battles or changes of map, and then compares what the client holds with what the world
 * holds. Most tests make a Rig: its World and Player are the server's side, while the singletons,
 * the state machine and the windows are the client's, and Frames and Until let time pass so that
 * messages arrive. Two short benchmark runs get their worlds from Play instead, and a few battle
 * tests use a world with two fighters and read the packets queued for them. The client's state is
 * static, so a test begins with its Rig and first waits until the arrival on the map is over
 * wherever that would disturb it.
 */
using Benchmarks;
using Server;

namespace Tests;

/// <summary>Whatever comes between the player and what he does: afterwards the client shows what the server has.</summary>
public sealed class ReturnTests
{
    /// <summary>
    /// A map id as the protocol carries it, hence a long. It has to stay a constant, because one
    /// test casts it inside a pattern to compare it with the client's int. Town + 1 is 102, the map
    /// that other tests travel to.
    /// </summary>
    private const long Town = 101;

    /// <summary>A short run of the benchmark of the same name.</summary>
    [Fact]
    public void EveryInterruptionIsGotOver() => Play(begin =>
    {
        // One player goes through all the interruptions, so each begins in whatever state the one
        // before has left. The fixed seed makes a failing round come again in the next run.
        var player = new Interrupter(new(), begin, seed: 3);
        // The text itself is what must be null: a fault turns into a message with the round and
        // the story, and the failed assertion prints it.
        for (var i = 0; i < 25; i++)
            Assert.Null(player.Interrupt() is { } fault ? $"{i}. {player.Story}: {fault}" : null);
    });

    /// <summary>Nor does anybody wait for him for long. Another short run.</summary>
    [Fact]
    public void WhoeverLosesHisLineInABattleReadsOnceWhatHasComeOfIt() => Play(begin =>
    {
        var player = new CutOff(new() { DrawsWhenAsked = true }, begin, seed: 3);
        for (var i = 0; i < 25; i++)
        {
            // Unlike Interrupt, this returns a list, and an empty one means that nothing went
            // wrong. Checking the count lets the message carry the round, the story and all the
            // faults, one to a line.
            var faults = player.Play();
            Assert.True(faults.Count == 0, $"{i}. {player.Story}: {string.Join('\n', faults)}");
        }
    });

    /// <summary>
    /// Hands over a factory and not a world, because the benchmark player decides when it needs
    /// one. Each call makes a new world with the same seed, while tables and maps are loaded once
    /// and shared by all of them.
    /// </summary>
    private static void Play(Action<Func<World>> play)
    {
        using var folder = new Folder();
        // Comes before the tables are read from the static Common.m_Configs, in the same order as
        // in TwoFighters.
        SampleWorld.Ship();
        var tables = Common.m_Configs;
        // The keys are made long so that GetValueOrDefault can serve directly as the world's
        // MapFile. An id without a map gives the default there and doesn't throw, but two maps
        // with one id would already throw here.
        var maps = tables.MapName.ToDictionary(map => (long)map.ID, map => SampleWorld.Map(map.ID));
        try
        {
            play(() => new(seed: 1) { Tables = tables, MapFile = maps.GetValueOrDefault });
        }
        finally
        {
            // Also runs when an assertion throws, since a client left running would reach into the
            // next test through its static state. The folder is disposed only after this, at the
            // end of the method.
            App.Quit();
            Setup.Clear();
        }
    }

    /// <summary>
    /// The client is brought into a battle, then the server is made to forget it, and the next
    /// login has to lead the client back to the map.
    /// </summary>
    [Fact]
    public void ARestartedServerLeadsOutOfABattleThatItDoesNotKnow()
    {
        using var game = new Rig();
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        game.Until(() => StateMachine.Instance.CurrentState as Battle);
        (game.Player.Fight, game.Player.Role.status) = (null, (long)RoleStatus.NORMAL);
        // The player's own fight and status were reset just before. With this list empty too,
        // nothing on the server speaks of the battle any more, while the client is still in the
        // middle of it.
        game.World.Battles.Fights.Clear();
        AccountNetManager.Reenter(1);
        game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        // The status and the ban on walking are separate fields, so a role could be NORMAL and
        // still be stuck. The pattern also fails if there is no role at all.
        Assert.True(Singleton<Role>.Instance is { forbidWalk: false, roleAttr.status: (long)RoleStatus.NORMAL });
    }

    /// <summary>It has forgotten that the role was to look for battles.</summary>
    [Fact]
    public void WhoeverLooksForNoBattlesAnyMoreIsOfferedToLook()
    {
        // The nested initialiser switches off the Wild of the world that the Rig has made; it
        // doesn't put a new world in its place.
        using var game = new Rig { World = { Wild = { IsOn = false } } };
        foreach (var message in Wild.Seeking(game.Player, true))
            game.Player.Send(message);
        // The search must show before the line goes. Otherwise the button at the end could simply
        // be the one that was there from the start.
        game.Until(() => game.Find("UIHome/btnBumpEnemy2"));
        // The flag changes on the server alone and no message tells of it, so the client can learn
        // of it only by coming in again.
        game.LoseTheLine(() => game.Player.Role.autoEncountFlag = false);
        Assert.NotNull(game.Until(() => game.Find("UIHome/btnBumpEnemy")));
    }

    /// <summary>The player has turned to another role and back meanwhile.</summary>
    [Fact]
    public void NothingIsNewToARoleThatIsShownWhileItComesInAgain()
    {
        using var game = new Rig();
        var kind = game.World.Tables.Monster[0];
        game.World.Pets.Give(game.Player, kind, 1);
        // The pet's first arrival may be announced, and that has to be over before the listener is
        // added. What is collected afterwards comes from the new login.
        game.Frames(60);
        var told = new List<string>();
        EventManager.OnGetChatMsg.AddEventListener(line => told.Add(line.msg ?? ""));
        AccountNetManager.Reenter(1);
        // No frame passes between the login and this change of state, so the role is shown while
        // its data are still on their way.
        StateMachine.Instance.ChangeState<LoginGame>();
        game.Frames(60);
        Assert.DoesNotContain(told, line => line.Contains(kind.nameTn, StringComparison.Ordinal));
        // The login sends the pet again, and it must take the place of the known one instead of
        // standing beside it.
        Assert.Single(Singleton<Role>.Instance.petInfos);
    }

    /// <summary>What he bought last was paid for, though the answer never came.</summary>
    [Fact]
    public void WhoeverComesBackHearsWhatTheServerDidMeanwhile()
    {
        const long honey = 2002;
        using var game = new Rig();
        var (kind, player) = (game.World.Tables.Monster[0], game.Player);
        // The sum must be known to the client before the loss that counts: 50 now, 20 after the
        // purchase, so the difference that is told is 30.
        player.Role.denar = 50;
        game.World.Pets.Give(player, kind, 1);
        game.World.Bag.Give(player, honey, 3);
        // The server has not taken it yet.
        var expired = game.World.Bag.Make(2018, 1).First();
        // One unit before now, so the thing has run out but still lies in the bag. It must not
        // turn up among the messages that are counted below.
        expired.limitTime = game.World.Now() - 1;
        game.World.Bag.Put(player, expired);
        // A first loss with nothing happening in it brings the client level with the server. The
        // listener is added only afterwards, so these first gifts are not counted.
        game.LoseTheLine();
        var told = new List<string>();
        EventManager.OnGetChatMsg.AddEventListener(line => told.Add(line.msg ?? ""));
        game.LoseTheLine(() =>
        {
            player.Role.denar -= 30;
            game.World.Bag.Give(player, honey, 2);
            game.World.Pets.Give(player, game.World.Tables.Monster[1], 1);
        });
        game.Frames(60);
        // Three changes make three lines: 30 denar less, two more honey and the second pet. A
        // fourth would mean that something old was told as new, a missing one that a change went
        // unnoticed.
        Assert.Equal(3, told.Count);
        Assert.Contains(told, line => line.Contains("30", StringComparison.Ordinal));
        Assert.Contains(told, line => line.Contains(game.World.Tables.Monster[1].nameTn, StringComparison.Ordinal));

        // What has been learnt shows in no sum.
        const long skill = 31, mount = 2;
        told.Clear();
        game.LoseTheLine(() =>
        {
            Pets.Learn(player, player.Pets.Values.First(), skill, 1);
            // The list may be null for a role without mounts, hence OrEmpty.
            player.Role.rideRule = [.. player.Role.rideRule.OrEmpty(), mount];
            // Throws away whatever is queued for the player, so that the client has to find the
            // skill and the mount by comparing what it knew with what the login brings.
            player.Packets.Clear();
        });
        game.Frames(60);
        Assert.Single(told, line => line.Contains(DataManager.Instance.GetSkillName(skill, 1), StringComparison.Ordinal));
        // The role keeps the rule of a mount, but its name is looked up by the ID of a row, so the
        // row is searched for by its rule first.
        var ride = DataManager.Instance.GetRideShowName(game.World.Tables.Ride.Find(row => row.rule == mount)!.ID);
        // Single with a condition also fails when the same line was told twice.
        Assert.Single(told, line => line.Contains(Text(TextId.GainedMount, ride)));

        // What is left of it is less than before.
        game.World.Levels.Learn(player, game.World.Levels.NextLevel(player.Role.level) - player.Role.exp - 1, []);
        game.Frames(60);
        told.Clear();
        // The role stood one point short of the next level. Were 100 needed, it would go from 99
        // by 2 to the new level with 1 left. The bare number has fallen from 99 to 1, and yet a
        // gain must be told.
        game.LoseTheLine(() => game.World.Levels.Learn(player, 2, []));
        game.Frames(60);
        Assert.Contains(LanguageUtil.InBothScripts(TextId.GainedLevel, 2), told);
    }

    /// <summary>Windows that are open hold on to what they show.</summary>
    [Fact]
    public void ARoleThatComesInAgainKeepsTheRecordsOfWhatItHas()
    {
        using var game = new Rig();
        game.World.Pets.Give(game.Player, game.World.Tables.Monster[0], 1);
        game.World.Bag.Give(game.Player, 2018, 1);
        var role = Singleton<Role>.Instance;
        // Until waits for something that is not null, which a value tuple could not signal, so a
        // Tuple object is made and taken apart again. From here on the test holds the client's own
        // records, as an open window would.
        var (pet, thing) = game.Until(() => role.petInfos.Count > 0 && role.itemInfos.Count > 0
            ? Tuple.Create(role.petInfos.Values.Single(), role.itemInfos.Values.Single()) : null);
        pet.petUseAruaId = 7;                                              // gone meanwhile
        // The level changes on the server only, and the value set just before on the client only.
        // The login must bring the first over and clear away the second, hence (9, 0) at the end.
        game.Player.Pets[pet.petIndex].level = 9;
        AccountNetManager.Reenter(1);
        game.Until(() => role.loginOk ? role : null);
        // Compares references, not contents. A new record with the right values would still leave
        // an open window holding the old one.
        Assert.Same(pet, role.petInfos.Values.Single());
        Assert.Same(thing, role.itemInfos.Values.Single());
        Assert.Equal((9, 0), (pet.level, pet.petUseAruaId));
    }

    /// <summary>The server has taken him from the list, and the line was lost before it could say so.</summary>
    [Fact]
    public void WhoeverIsForgivenIsHeardAgain()
    {
        using var game = new Rig();
        // This is the server's own collection and not a copy: what is added or cleared here is
        // what the next login reads.
        var blocked = game.World.Friends.PostOf(game.World.Friends.UidOf(game.Player)).Blocked;
        blocked.Add(game.World.Create(new() { name = "loud" }).Role.rid);
        game.LoseTheLine();
        // Shows that the block had reached the client. Without this, the empty list at the end
        // would prove nothing.
        Assert.Equal(blocked, Role.blackRid);
        game.LoseTheLine(blocked.Clear);
        Assert.Empty(Role.blackRid);
    }

    /// <summary>An answer that never comes holds nobody.</summary>
    [Fact]
    public void ALostRequestLeavesNothingSwitchedOn()
    {
        using var game = new Rig();
        var (role, line) = (Singleton<Role>.Instance, Common.m_ThreadPoolMgr.GetGameSocketDriver(1));
        // The arrival on the map sets the same flag. It has to be down first, or the check after
        // the request would hold for the wrong reason.
        game.Until(() => role.isTransfering ? null : role);
        ClientSendProtocolMsg.SendTaskRequestNavigate(1, Town, 5, 5, 0);
        Assert.True(role.isTransfering);
        // The loss is reported directly to the driver and no frame passes before the next check,
        // so the flag must fall within this very call.
        line.ConnectException();
        Assert.False(role.isTransfering);
    }

    /// <summary>
    /// The numbers are cells counted from where the role stands. It has to face that cell
    /// afterwards, on the server as well as in its figure, and still stand where it stood.
    /// </summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(-2, 0)]
    [InlineData(0, -2)]
    [InlineData(1, 1)]
    public void ARightClickTurnsTheRoleWithoutMovingIt(int x, int y)
    {
        using var game = new Rig();
        game.Frames(60);
        var (figure, from) = (Singleton<MainLogic>.Instance.m_MainRoleScript!, game.Player.Walk.At);
        var ground = Singleton<MapLogic>.Instance.MiddleOf(from.X + x, from.Y + y);
        var at = CameraMgr.Instance.TileCamera!.ToScreen(ground);
        // Brings the pointer to the cell and lets go. The tap of the right button below names no
        // place and so acts where the pointer is.
        game.Window.Drag(at);
        game.Window.Release();
        game.Window.Tap(Key.MouseRight);
        game.Frames(10);
        // The expected direction is computed by the client's own function, from the origin to the
        // offset, so it doesn't depend on where the role stands.
        Assert.Equal(Singleton<BattleLogic>.Instance.GetDirWithPos(default, new(x, y, 0), false), (DirEnum)game.Player.Role.dir);
        Assert.Equal((game.Player.Role.dir, from), (figure.m_Role.roleAttr.dir, game.Player.Walk.At));
    }

    /// <summary>And not onto the one beside it, which may be a wall.</summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(-2, 0)]
    [InlineData(0, -2)]
    [InlineData(1, 1)]
    public void AClickInTheMiddleOfACellLeadsOntoIt(int x, int y)
    {
        using var game = new Rig();
        game.Frames(60);
        var from = game.Player.Walk.At;
        // Goes the whole way from cell to world to screen, and the click has to find its way back
        // to the same cell. From (10, 10) with the offset (1, 1) only (11, 11) passes.
        game.Window.Press(CameraMgr.Instance.TileCamera!.ToScreen(Singleton<MapLogic>.Instance.MiddleOf(from.X + x, from.Y + y)));
        game.Window.Release();
        game.Frames(200);
        Assert.Equal((from.X + x, from.Y + y), game.Player.Walk.At);
    }

    /// <summary>He has been brought there long before, and has already set out again.</summary>
    [Fact]
    public void ALateAnswerToAJourneyHoldsNobody()
    {
        using var game = new Rig();
        game.Until(() => Singleton<Role>.Instance.isTransfering ? null : game);
        var (at, figure) = (game.Player.Walk.At, Singleton<MainLogic>.Instance.m_MainRoleScript!);
        Assert.True(Singleton<MainLogic>.Instance.MainRoleMove(new(at.X + 4, at.Y, 0)));
        // The answer is handed straight to the client's logic while the figure is walking, though
        // nothing was asked. It must neither stop the walk nor set the figure down somewhere else.
        Singleton<RoleLogic>.Instance.OnRequestDigNavigateResponse(new() { isOK = true }, 1);
        game.Frames(120);
        Assert.Equal((at.X + 4, at.Y), game.Player.Walk.At);
        // The figure's position is made of floats, so it is cast to whole cells before it is
        // compared with the server's.
        Assert.Equal(game.Player.Walk.At, ((long)figure.m_curPos.X, (long)figure.m_curPos.Y));
    }

    /// <summary>A lost battle has ended it elsewhere, say.</summary>
    [Fact]
    public void AJourneyGoesOnOnlyOnceTheMapStands()
    {
        using var game = new Rig();
        var me = Singleton<Role>.Instance;
        game.Until(() => me.isTransfering ? null : game);
        game.World.Walking.Travel(game.Player, Town, 15, 16);
        // Waits only for the new position and, unlike most tests here, not for isTransfering to
        // fall. So the journey is asked for while the map may still be changing, and it has to be
        // kept until the map stands.
        game.Until(() => me.roleAttr.nowPos is { x: 15, y: 16 } ? game : null);
        RoleNavigate.Instance.TaskNavigate(100100001);
        game.Frames(300);
        var figure = Singleton<MainLogic>.Instance.m_MainRoleScript!;
        // The last entry of a task's way is its goal.
        var goal = Common.m_Configs.GetTaskByID(100100001)!.taskNavigate[^1];
        Assert.Equal((goal.x, goal.y), game.Player.Walk.At);
        Assert.Equal(game.Player.Walk.At, ((long)figure.m_curPos.X, (long)figure.m_curPos.Y));
    }

    /// <summary>His figure has arrived meanwhile, but the server knows him where his line was lost.</summary>
    [Fact]
    public void AJourneyGoesOnFromWhereTheLineWasLost()
    {
        using var game = new Rig();
        var me = Singleton<Role>.Instance;
        game.World.Walking.Travel(game.Player, Town, 3, 3);
        // Here the map must stand as well, since the journey should begin normally and be cut off
        // only on its way.
        game.Until(() => me.roleAttr.nowPos is { x: 3, y: 3 } && !me.isTransfering ? game : null);
        var goal = Common.m_Configs.GetTaskByID(100100001)!.taskNavigate[^1];
        RoleNavigate.Instance.TaskNavigate(100100001);
        // The server has to have seen him leave (3, 3). Otherwise the line would be lost before
        // the walk had begun for it.
        game.Until(() => game.Player.Walk.At != (3, 3) ? game : null);
        game.LoseTheLine(() =>
        {
            // Takes him off the server while the figure walks on in the client. The two are now
            // apart: the figure reaches the goal, the server still has him where he left.
            game.Player.Leave();
            game.Until(() => me.roleAttr.nowPos is { } at && (at.x, at.y) == (goal.x, goal.y) ? game : null);
            game.Frames(30);
            // The talk must not open for the figure alone. It comes only after the new login, when
            // the server too has him at the goal.
            Assert.False(GameUIManager.Instance.IsHasUI<UINPCDialogScreen>());
        });
        game.Until(() => GameUIManager.Instance.IsHasUI<UINPCDialogScreen>() ? game : null);
        Assert.Equal((goal.x, goal.y), game.Player.Walk.At);
    }

    /// <summary>The player turns to it while its leader is under way, and both stop.</summary>
    [Fact]
    public void AFollowerThatWasLedOnUnseenWalksToWhereItIs()
    {
        using var game = new Rig();
        var (world, me) = (game.World, game.Player);
        game.Until(() => Singleton<Role>.Instance.isTransfering ? null : game);
        var leader = world.Create(new() { name = "leader" });
        world.Walking.Travel(leader, Town, me.Walk.At.X + 1, me.Walk.At.Y);
        world.Teams.Form([leader, me]);
        // The client has to know that it follows somebody before it can be led.
        game.Until(() => Singleton<Role>.Instance.roleAttr.teamStatus == (long)TeamStatus.MEMBER ? game : null);
        game.Frames(30);
        // Moves the follower on the server without a step that the client could show, so its
        // figure stands in the wrong cell from now on.
        me.Walk.SetDown(World.Cell(4, 3));
        var at = leader.Walk.At;
        // The leader's way consists of the cell where it already stands, so it goes nowhere. The
        // figure can't reach (4, 3) by walking after it, only by taking the place that the server
        // has for the follower.
        world.Receive(leader, new Role_RoleWalk.request { map = Town, walkPath = [new() { x = at.X, y = at.Y }] }, null);
        game.Until(() => Singleton<MainLogic>.Instance.m_MainRoleScript!.m_curPos == new Vector2(4, 3) ? game : null);
    }

    /// <summary>
    /// Walks along a row from x = 19 to x = 23 with portals between. They may take away only
    /// somebody whose way ends on them.
    /// </summary>
    [Fact]
    public void AWayLeadsPastThePortalsOnIt()
    {
        using var game = new Rig();
        game.World.Walking.Travel(game.Player, Town, 19, 11);
        game.Until(() => game.Player.Walk.At == (19, 11) && !Singleton<Role>.Instance.isTransfering ? game : null);
        game.Frames(70);
        Assert.True(Singleton<MainLogic>.Instance.MainRoleMove(new(23, 11, 0)));
        game.Until(() => game.Player.Walk.At == (23, 11) ? game : null);
        game.Frames(30);
        Assert.Equal(Town, game.Player.Role.map);
        // That he is still in the town would not be enough, because a request to warp might have
        // been sent and come to nothing. So what the server has received is searched too.
        Assert.Empty(game.Player.Requests.OfType<Role_RoleWarp.request>());
    }

    /// <summary>Meanwhile he stands where the server says, and afterwards he reaches what he set out for.</summary>
    [Theory]
    [InlineData(false, false, BattleCmd.ATTACK)]
    [InlineData(false, true, BattleCmd.ATTACK)]
    [InlineData(true, false, BattleCmd.ATTACK)]
    [InlineData(true, true, BattleCmd.ATTACK)]
    [InlineData(false, true, BattleCmd.ESCAPE)]
    [InlineData(true, true, BattleCmd.ESCAPE)]
    public void AWayGoesOnAfterABattle(bool isFast, bool isJourney, BattleCmd command)
    {
        const long task = 100100001;
        using var game = new Rig();
        var me = Singleton<Role>.Instance;
        // Strong enough to survive and win with ATTACK. The role acts by itself, so nobody has to
        // press anything during the battle.
        var strong = new RoleAttr
        {
            rid = 1,
            fastBattleFlg = isFast,
            isAuto = 1,
            autoCmd = (long)command,
            hp = 9000,
            hpMax = 9000,
            physicalAttack = 900,
        };
        // The server fights with its own record and the client goes by its copy, so both are given
        // the same values, here and in the tests below.
        game.Player.Role.Take(strong);
        game.Player.Send(new Role_RoleInfo.request { roleAttr = strong });
        game.Until(() => me.isTransfering ? null : game);
        var goal = Common.m_Configs.GetTaskByID(task)!.taskNavigate[^1];
        var to = isJourney ? (goal.x, goal.y) : (X: 17L, Y: 13L);
        // The goal is reached in two different ways: a journey follows the way of a task, the
        // other is a script with a single move to (17, 13). Each has to take up its walk again by
        // its own means.
        if (isJourney)
            RoleNavigate.Instance.TaskNavigate(task);
        else
            WaiGuaJiaoBen.Instance.SetData([new WaiGuaMoveTo((int)to.X, (int)to.Y)]);
        game.Frames(20);
        var from = game.Player.Walk.At;
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        game.Until(() => me.roleAttr.status == (long)RoleStatus.BATTLE ? game : null);
        // A battle that is shown gets a few frames to set the figure down. One that isn't shown
        // may soon be over, and the figure would be walking again, so it is compared at once.
        if (!isFast)
            game.Frames(10);
        var figure = Singleton<MainLogic>.Instance.m_MainRoleScript!;
        // Checks the cell that the figure believes to be in and the place where its node is drawn.
        // Both must match exactly, so a figure caught between two cells fails.
        Assert.Equal((new Vector2(from.X, from.Y), Singleton<MapLogic>.Instance.MapToWorld(from.X, from.Y)),
            (figure.m_curPos, figure.Node.Position));
        // At most 600 frames of 0.1 seconds each, which is a minute of game time. The loop may
        // also end without success, so the assertion after it decides.
        for (var i = 0; i < 600 && game.Player.Walk.At != to; i++)
            game.Frames(1, 0.1);
        Assert.Equal(to, game.Player.Walk.At);
    }

    /// <summary>The next battle on his way would take away the window that shows him.</summary>
    [Fact]
    public void AJourneyWaitsForALookAtANewPet()
    {
        using var game = new Rig { World = { Wild = { IsOn = false } } };
        var me = Singleton<Role>.Instance;
        game.Until(() => me.isTransfering ? null : game);
        var strong = new RoleAttr { rid = 1, isAuto = 1, autoCmd = (long)BattleCmd.ATTACK, hp = 9000, hpMax = 9000, physicalAttack = 900 };
        game.Player.Role.Take(strong);
        game.Player.Send(new Role_RoleInfo.request { roleAttr = strong });
        RoleNavigate.Instance.TaskNavigate(100100001);
        game.Frames(20);
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        var pet = game.World.Pets.Give(game.Player, game.World.Tables.Monster[0], 1);
        for (var i = 0; i < 600 && game.Player.Fight != null; i++)
            game.Frames(1, 0.1);
        // Sent only when the fight is over on the server, at the moment when the journey would go
        // on.
        game.Player.Send(Pets.Presented(pet));
        var window = game.Until(GameUIManager.Instance.GetUI<UIGetPetScreen>);
        var at = game.Player.Walk.At;
        game.Frames(120);
        Assert.Equal(at, game.Player.Walk.At);
        GameUIManager.Instance.CloseUI(window);
        // Turned round on purpose: null as long as he stands still. Closing the window has to set
        // him going again, or the wait above would only have shown that the journey was lost.
        game.Until(() => game.Player.Walk.At == at ? null : game);
    }

    /// <summary>A cave's last prize comes while the map is only on its way.</summary>
    [Fact]
    public void WhatABattleEndsWithCanBeReadOnTheMap()
    {
        using var game = new Rig();
        var strong = new RoleAttr { rid = 1, isAuto = 1, autoCmd = (long)BattleCmd.ATTACK, hp = 9000, hpMax = 9000, physicalAttack = 900 };
        game.Player.Role.Take(strong);
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        game.Until(() => StateMachine.Instance.CurrentState as Battle);
        // Catches the short time between the battle and the map. The tip is given within it and
        // would be used up unseen if its time ran from then.
        game.Until(() => CameraMgr.Instance.IsMapComing ? game : null);
        Tip(TextId.BagIsFull);
        game.Until(() => CameraMgr.Instance.IsMapComing ? null : game);
        // At 60 frames a second this is the full reading time less ten frames. For a text of 3
        // seconds, 170 frames after the map has come the tip must still be there.
        game.Frames((int)(60 * Reading.Seconds(Text(TextId.BagIsFull))) - 10);
        Assert.Contains(game.Find("UIRollTipMsgBox").AllDown<Label>(hidden: false), label => label.Text == Text(TextId.BagIsFull));
    }

    /// <summary>He has hardly any life left, and the next fight would cost him more stones.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AJourneyEndsWithADefeat(bool isFast)
    {
        using var game = new Rig { World = { Wild = { IsOn = false } } };
        var me = Singleton<Role>.Instance;
        game.Until(() => me.isTransfering ? null : game);
        // With 1 hp and a role that only defends itself, the battle ends in defeat.
        var weak = new RoleAttr { rid = 1, fastBattleFlg = isFast, isAuto = 1, autoCmd = (long)BattleCmd.DEFENSE, hp = 1 };
        game.Player.Role.Take(weak);
        game.Player.Send(new Role_RoleInfo.request { roleAttr = weak });
        RoleNavigate.Instance.TaskNavigate(100100001);
        game.Frames(20);
        // Makes sure that there is a journey to be ended. Without it the loop below would stop at
        // once and the test would pass for nothing.
        Assert.True(me.isNavigate);
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        for (var i = 0; i < 600 && me.isNavigate; i++)
            game.Frames(1, 0.1);
        game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        var at = game.Player.Walk.At;
        game.Frames(60);
        // A second after the return to the map he must neither have the mark of a traveller nor
        // have moved.
        Assert.Equal((false, at), (me.isNavigate, game.Player.Walk.At));
        Assert.Null(GameUIManager.Instance.GetUI<UINavigateScreen>());
    }

    /// <summary>Also one that begins with the last step of his way.</summary>
    [Fact]
    public void ATalkWaitsForTheEndOfABattle()
    {
        using var game = new Rig();
        var strong = new RoleAttr { rid = 1, isAuto = 1, autoCmd = (long)BattleCmd.ATTACK, hp = 9000, hpMax = 9000, physicalAttack = 900 };
        game.Player.Role.Take(strong);
        game.Player.Send(new Role_RoleInfo.request { roleAttr = strong });
        game.Until(() => Singleton<Role>.Instance.isTransfering ? null : game);
        RoleNavigate.Instance.TaskNavigate(100100001);
        var goal = Common.m_Configs.GetTaskByID(100100001)!.taskNavigate[^1];
        // Waits until the server has him at the goal and starts the battle before another frame
        // passes, so the talk at the end of the way and the battle fall together.
        game.Until(() => game.Player.Walk.At == (goal.x, goal.y) ? game : null);
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        game.Until(() => StateMachine.Instance.CurrentState as Battle);
        for (var i = 0; i < 600 && GameUIManager.Instance.GetUI<UINPCDialogScreen>() == null; i++)
            game.Frames(1, 0.1);
        Assert.NotNull(GameUIManager.Instance.GetUI<UINPCDialogScreen>());
    }

    /// <summary>A fight on the way to a treasure holds him up only.</summary>
    [Fact]
    public void ATreasureIsReachedAfterABattle()
    {
        using var game = new Rig();
        game.World.Wild.IsOn = false;
        var strong = new RoleAttr { rid = 1, fastBattleFlg = true, isAuto = 1, hp = 9000, hpMax = 9000, physicalAttack = 900 };
        game.Player.Role.Take(strong);
        game.Player.Send(new Role_RoleInfo.request { roleAttr = strong });
        game.Until(() => Singleton<Role>.Instance.isTransfering ? null : game);
        SetOutForTheMeadowsTreasure(game);
        // Goes on until he has left the town and has come to x = 25 or beyond on the next map. So
        // the fight meets him on the last part of the way, but before its end.
        for (var i = 0; i < 600 && (game.Player.Role.map == Town || game.Player.Walk.At.X < 25); i++)
            game.Frames(1, 0.1);
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        for (var i = 0; i < 600 && GameUIManager.Instance.GetUI<UINPCDialogScreen>() == null; i++)
            game.Frames(1, 0.1);
        Assert.NotNull(GameUIManager.Instance.GetUI<UINPCDialogScreen>());
        // The journey was taken up by walking; no request to be brought there has reached the
        // server.
        Assert.Empty(game.Player.Requests.OfType<Task_RequestNavigate.request>());
    }

    /// <summary>
    /// A way across two maps: the window that tells of the journey has to be there again after the
    /// change of map, and gone at the end.
    /// </summary>
    [Fact]
    public void AJourneyIsToldOnEachOfItsMaps()
    {
        using var game = new Rig { World = { Wild = { IsOn = false } } };
        var me = Singleton<Role>.Instance;
        game.Until(() => me.isTransfering ? null : game);
        SetOutForTheMeadowsTreasure(game);
        var (left, figure) = (me.roleAttr.map, Singleton<MainLogic>.Instance.m_MainRoleScript!);
        // Three things at once: another map than at the start, the change completed, and the
        // figure moving. Before that the window might be missing only because the map was still
        // loading.
        game.Until(() => me.roleAttr.map != left && !me.isTransfering && figure.m_isMoveing ? me : null);
        Assert.NotNull(GameUIManager.Instance.GetUI<UINavigateScreen>());
        game.Until(() => me.isNavigate ? null : me);
        Assert.Null(GameUIManager.Instance.GetUI<UINavigateScreen>());
    }

    /// <summary>He no longer reads that he is on his way, and may do again what travellers may not.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverIsTakenElsewhereHasGivenUpHisJourney(bool byLeader)
    {
        using var game = new Rig();
        var me = Singleton<Role>.Instance;
        game.Until(() => me.isTransfering ? null : game);
        var leader = game.World.Create(new() { rid = 2, name = "bo", imageId = 100005, headId = 1 });
        RoleNavigate.Instance.TaskNavigate(100100001);
        game.Frames(20);
        Assert.NotNull(GameUIManager.Instance.GetUI<UINavigateScreen>());
        // Two ways of being moved by somebody else: joining a team whose leader he follows, or
        // being sent to another map. Both must end the journey and tell him so with a tip.
        if (byLeader)
        {
            leader.Online = true;
            game.World.Teams.Form([leader, game.Player]);
        }
        else
            game.World.Walking.Travel(game.Player, 102, 20, 20);

        game.Frames(60);
        Assert.Null(GameUIManager.Instance.GetUI<UINavigateScreen>());
        Assert.False(me.isNavigate);
        Assert.NotNull(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>());
    }

    /// <summary>
    /// With fastBattleFlg the client stays on the map during the battle. What the messages of that
    /// battle leave in the shared BattleScene would otherwise be found there by the next one.
    /// </summary>
    [Fact]
    public void ABattleThatIsNotShownLeavesNothingForTheNext()
    {
        using var game = new Rig();
        var role = game.Player.Role;
        role.fastBattleFlg = true;
        role.hp = 9000;
        role.hpMax = 9000;
        role.physicalAttack = 900;
        // Carries the flag alone; the strength set above stays with the server, which does the
        // fighting.
        game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, fastBattleFlg = true } });
        game.Frames(3);
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        for (var i = 0; i < 600 && game.Player.Fight != null; i++)
            game.Frames(1, 0.1);
        game.Frames(3);
        Assert.IsType<Gaming>(StateMachine.Instance.CurrentState);
        var scene = BattleScene.Instance;
        // The index, the queue of attacks and both lists of fighters have to be empty after the
        // battle. One comparison shows all four numbers when it fails.
        Assert.Equal((0, 0, 0, 0),
            (scene.m_battleIndex, scene.m_BattleAttackSeq.Count, scene.m_roleInfos.Count, scene.m_callBattleRoleInfos.Count));
    }

    /// <summary>As somebody else looks on, it isn't over at once.</summary>
    [Fact]
    public void WhoeverCannotWalkForABattleThatIsNotShownIsTold()
    {
        using var game = new Rig();
        game.Frames(60);
        var friend = game.World.Create(new() { rid = 2, name = "bo", imageId = 100005, headId = 1 });
        friend.Online = true;
        game.Player.Role.fastBattleFlg = true;
        game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, fastBattleFlg = true } });
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        // Keeps the fight going long enough for the click below to fall into it.
        game.Player.Fight!.Watch(friend);
        game.Frames(5);
        var (map, from) = (Singleton<MapLogic>.Instance, game.Player.Walk.At);
        game.Window.Press(CameraMgr.Instance.TileCamera!.ToScreen(map.MiddleOf(from.X + 2, from.Y)));
        game.Window.Release();
        game.Frames(5);
        Assert.Contains(game.Log, line => line.Contains(Text(TextId.NotWhileInBattle), StringComparison.Ordinal));
    }

    /// <summary>
    /// A login sends the bag and the pets in full. They must be taken as what was already there and
    /// not be announced like new gifts.
    /// </summary>
    [Fact]
    public void WhatALoginBringsAgainIsNoGain()
    {
        using var game = new Rig();
        game.World.Bag.Give(game.Player, 3011, 5);
        game.World.Pets.Give(game.Player, game.World.Tables.Monster[0], 1);
        game.Frames(5);
        var said = NetDataManager.Instance.m_ChatList;
        // The gifts were announced the first time. Only this makes the silence after the login
        // worth anything.
        Assert.NotEmpty(said);
        said.Clear();
        game.Player.Leave();
        AccountNetManager.Reenter(1);
        // loginOk alone could come before the records, so the pet is waited for as well.
        game.Until(() => Singleton<Role>.Instance is { loginOk: true, petInfos.Count: 1 } role ? role : null);
        game.Frames(60);
        Assert.Empty(said.Select(line => line.msg));
    }

    /// <summary>What is chosen stays chosen. In the place of what is gone the next is chosen, whatever else is told meanwhile.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void AnOpenListAlwaysHasAChoice(int pets)
    {
        using var game = new Rig();
        // Each pet is of the same kind, so the cells can be told apart only by their names, which
        // count from cellClone0.
        PetInfo Give() => game.World.Pets.Give(game.Player, game.World.Tables.Monster[0], 1);
        for (var i = 0; i < pets; i++)
            Give();
        game.Frames(5);
        GameUIManager.Instance.OpenUI<UIExtractSkillsScreen>(new UIExtractSkillsScreenParam(1, Singleton<Role>.Instance));
        var window = GameUIManager.Instance.GetUI<UIExtractSkillsScreen>()!;
        // Reads the choice from what is drawn: the names of the visible cells whose mark is
        // active. None and more than one both show in the result.
        string[] Chosen() => [.. window.ctrl.Node.AllDown<UIExtractSkillsPetItemCtrl>(hidden: false)
            .Where(cell => cell.select.Node.ActiveInTree).Select(cell => cell.Node.Name)];

        // The first one comes before the list has made its first choice.
        for (var i = 0; i < 2; i++)
        {
            Give();
            game.Frames(30);
            // Holds after each of the two gifts. With no pets at first, the first one fills an
            // empty list and must be chosen; the second must not take the choice away.
            Assert.Equal(["cellClone0"], Chosen());
        }

        window.ctrl.Node.AllDown<UIExtractSkillsPetItemCtrl>(hidden: false).Find(cell => cell.Node.Name == "cellClone1")!
            .btn.Clicked.Raise();
        game.Player.Leave();
        AccountNetManager.Reenter(1);
        game.Frames(60);
        Assert.Equal(["cellClone1"], Chosen());

        // Removes the second pet in the order of the keys, the one that was chosen by the click.
        game.World.Pets.Lose(game.Player, game.Player.Pets.Keys.Order().ElementAt(1));
        // An unrelated message straight after the loss, which must not disturb the new choice.
        game.World.Bag.Earn(game.Player, (ECurrecyType.Stone, 1));
        game.Frames(30);
        // Starting from 0 pets, two were given and one lost, so one cell is left and cellClone0 is
        // chosen. Starting from 3, four of five remain, the next one moves up into cellClone1 and
        // is chosen there.
        Assert.Equal([$"cellClone{Math.Min(1, pets)}"], Chosen());
    }

    /// <summary>Its letters come as soon as the line stands again.</summary>
    [Fact]
    public void AWindowThatWasOpenedWithoutALineAsksAgain()
    {
        using var game = new Rig();
        var driver = Common.m_ThreadPoolMgr.GetGameSocketDriver(1);
        // Sets the state of the driver only, without the handling that belongs to a loss. The
        // window opens and asks for its letters, but nothing gets through.
        driver.connectState = E_ConnectState.DisconnectGame;
        var mail = game.Open<UIMailScreen>();
        game.Frames(60);
        bool HasPages() => mail.ctrl.Node.AllDown<Label>().Exists(label => label.Text == "1/1");
        Assert.False(HasPages());
        // The line must be usable again before the login, which is itself sent over it.
        driver.connectState = E_ConnectState.PacketGame;
        AccountNetManager.Reenter(1);
        game.Until(() => HasPages() ? mail : null);
    }

    /// <summary>What is asked without a line is lost, and every window asks anew.</summary>
    [Fact]
    public void ALostLineCostsNoPageAndNoWords()
    {
        using var game = new Rig();
        var line = Common.m_ThreadPoolMgr.GetGameSocketDriver(1);
        var window = (UIActivityCtrl)game.Open<UIActivityScreen>().ctrl;
        game.Frames(30);
        line.connectState = E_ConnectState.DisconnectGame;
        var input = new Node("input").Add<TextField>();
        input.Text = "早安";
        // Send has to report that it failed and leave the words in the field, so that they can be
        // sent later.
        Assert.False(new ChannelLine(new(), input).Send(Singleton<Role>.Instance, ChatMode.World, input.Text));
        Assert.Equal("早安", input.Text);
        game.Click("UIActivity/btnAccept");
        game.Until(GameUIManager.Instance.GetUI<UINetMsgScreen>);

        // Chosen while the line is down. The window asks anew after the login, and the answer must
        // not set this back.
        window.togQuestion.IsOn = true;
        line.connectState = E_ConnectState.PacketGame;
        AccountNetManager.Reenter(1);
        game.Frames(30);
        Assert.True(window.togQuestion.IsOn);
    }

    /// <summary>Whatever the server tells anew, and whatever was asked meanwhile.</summary>
    [Fact]
    public void WhatIsTypedAndChosenOutlastsALostLine()
    {
        // A floor against an empty success: if hardly any window opened, there would be no losses
        // either.
        const int leastTyped = 20;
        using var game = new Rig();
        var presser = new Presser(game);
        // The arguments that windows open with are made before the first one is opened.
        WindowSheet.MakeArguments();
        presser.Own();
        List<string> typed = [], lost = [];
        foreach (var screen in WindowSheet.Screens.Where(screen => !screen.Name.StartsWith("UITest", StringComparison.Ordinal)))
        {
            if (!presser.Opens(screen) || GameUIManager.Instance.GetUI(screen) is not { } window)
                continue;
            game.Frames(10);
            foreach (var field in window.ctrl.Node.AllDown<TextField>(hidden: false))
                field.Text = "7";
            // Of each group the last choice that can be reached is taken, as the first is often
            // the one that stands there anyway. A choice without a living group is left alone.
            foreach (var group in window.ctrl.Node.AllDown<Toggle>(hidden: false)
                .Where(choice => choice.Group.Alive() && Hand.Reaches(choice.Node)).GroupBy(choice => choice.Group))
                group.Last().IsOn = true;
            game.Frames(10);
            var before = Entered(window);
            // A window without fields and choices has nothing to lose, and the slow loss of the
            // line is spared.
            if (before.Count == 0)
                continue;
            game.LoseTheLine(() => ClientSendProtocolMsg.SendGetPetCollectList(1));
            typed.AddRange(before.Keys);
            // Compares name and value together, so a field that still exists but has changed its
            // content counts as lost too.
            if (!window.isClosing)                                         // some lose what they were about
                lost.AddRange(before.Except(Entered(window)).Select(entry => $"{screen.Name} {entry}"));
        }

        Assert.True(lost.Count == 0, string.Join('\n', lost));
        Assert.True(typed.Count >= leastTyped);

        static Dictionary<string, string> Entered(ScreenBase window)
        {
            var fields = window.ctrl.Node.AllDown<TextField>(hidden: false).Select(field => (field.Node.Name, field.Text));
            var choices = window.ctrl.Node.AllDown<Toggle>(hidden: false).Select(choice => (choice.Node.Name, $"{choice.IsOn}"));
            // Several fields may bear the same name, which ToDictionary would refuse, so each gets
            // its position in front, as in "0 input" and "1 input". A field that appears before
            // the others therefore shifts them, and they count as lost.
            return fields.Concat(choices).Select((entry, i) => ($"{i} {entry.Name}", entry.Item2)).ToDictionary();
        }
    }

    /// <summary>On the new map, without those who stand there, and with its own music.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(40)]
    public void ABattleMayBeginWhileTheMapChanges(int frames)
    {
        const int woods = 102;
        using var game = new Rig();
        game.World.Walking.Travel(game.Player, woods, 20, 20);
        game.Frames(frames);
        // Begins the battle at one of two moments, 5 or 40 frames after the journey began, so that
        // it meets the change of map at different stages.
        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        game.Until(() => StateMachine.Instance.CurrentState as Battle);
        game.Frames(150);
        var map = Singleton<MapLogic>.Instance;
        // The battle must not cut the change short: the new map has been read and the transfer is
        // marked as finished.
        Assert.Equal((woods, false), (map.m_LastMap, Singleton<Role>.Instance.isTransfering));
        Assert.DoesNotContain(AOIHandler.Instance.m_OtherRoleScriptMaps.Values, other => other.Node.ActiveInTree);
        Assert.DoesNotContain(map.m_BuildingGameObject.Values.SelectMany(column => column.Values), building => building.Node.ActiveInTree);
        Assert.Equal(1, GameUIManager.Instance.uiCanvasGroup.Value);
    }

    /// <summary>Whoever is still asked whether to update has nothing to log out of.</summary>
    [Fact]
    public void ALongPauseBeforeTheLoginChangesNothing()
    {
        using var game = new Rig();
        // Without a role that has logged in, the pause has nobody to log out. Below the same pause
        // is repeated with one entry, and only then does it lead to the login.
        Role.hadLoginRid.Clear();
        App.Paused.Raise(true);
        // Three frames of 30 seconds each make a pause of 90 seconds.
        game.Frames(3, 30);
        App.Paused.Raise(false);
        Assert.IsType<Gaming>(StateMachine.Instance.CurrentState);
        Role.hadLoginRid[1] = true;
        App.Paused.Raise(true);
        game.Frames(3, 30);
        App.Paused.Raise(false);
        Assert.IsType<LoginOut>(StateMachine.Instance.CurrentState);
        // The computer may have to be unlocked before anybody can read why.
        game.Until(() => StateMachine.Instance.CurrentState as Login);
        // The reason has to stay on the screen and not vanish like a passing tip.
        game.Frames(150);
        Assert.Equal(Text(TextId.PausedTooLong), game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text);
    }

    /// <summary>Of a battle that everybody has left before the first turn there is nothing to see.</summary>
    [Fact]
    public void AReplayTakesItsQuestionWithIt()
    {
        using var game = new Rig();
        var file = Path.GetTempFileName();
        // A recording without any turns, so the replay has nothing to show and asks a question
        // instead.
        File.WriteAllText(file, Convert.ToBase64String("{}"u8));
        StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(file, ""));
        game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
        // Asked while the replay's own question is open, so it has to wait. When the replay is
        // left, its question goes and this one must take its place.
        Ask("Another one?", () => { });
        StateMachine.Instance.ChangeState<Gaming>();
        game.Frames(5);
        Assert.Equal("Another one?", game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text);

        // Nor does it come later, when it had to wait for that one.
        StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(file, ""));
        game.Frames(5);
        StateMachine.Instance.ChangeState<Gaming>();
        // This time the order is reversed: "Another one?" is open and the replay's question was
        // waiting behind it. Once the first is answered, no box may follow.
        game.Click("UIConfirmMsgBox/mBtnNo");
        game.Frames(5);
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
        File.Delete(file);

        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        game.Player.Fight!.Abandon(game.Player);
        Assert.Empty(game.World.Recordings.All);
    }

    /// <summary>It lies on this machine. Nobody calls the player into a battle meanwhile.</summary>
    [Fact]
    public void AReplayOutlastsALostLine()
    {
        using var game = new Rig();
        var file = Path.GetTempFileName();
        // Two turns without content are enough for the replay to run.
        File.WriteAllText(file, Convert.ToBase64String("{\"seqList\":[{},{}]}"u8));
        StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(file, ""));
        game.Frames(8, 0.1);
        var replay = StateMachine.Instance.CurrentState;
        // While the line is down the server lets go of the player as well, so the login begins
        // anew for both sides.
        game.LoseTheLine(game.Player.Leave);
        // Must be the very same state object; a replay started over would be another one.
        Assert.Same(replay, StateMachine.Instance.CurrentState);
        // A login sets this status back, as WhatOnlyTheLastProgramShowedEndsWithTheNextLogin
        // shows. So the client has to tell the server again that it is watching.
        Assert.Equal((long)RoleStatus.WATCHV, game.Player.Role.status);
        StateMachine.Instance.ChangeState<Gaming>();
        game.Frames(3);
        Assert.Equal((long)RoleStatus.NORMAL, game.Player.Role.status);
        File.Delete(file);
    }

    /// <summary>A replay that stands still doesn't count down to its next turn either.</summary>
    [Fact]
    public void APausedReplayWaits()
    {
        using var game = new Rig();
        var file = Path.GetTempFileName();
        File.WriteAllText(file, Convert.ToBase64String("{\"seqList\":[{},{}]}"u8));
        StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(file, ""));
        game.Frames(8, 0.1);
        game.Click("UIBattleHome/btnPause");
        // Ten seconds pass in the pause, against 0.8 before and 0.3 after it. If they counted, the
        // clock would long have left the 2.
        game.Frames(10, 1);
        game.Click("UIBattleHome/btnPlay");
        game.Frames(3, 0.1);
        Assert.Equal("2", game.Find("UIBattleHome/timePart/txtTime").Get<Label>()!.Text);
        File.Delete(file);
    }

    /// <summary>He set out before he heard that he had been brought somewhere else.</summary>
    [Fact]
    public void AnOldWayLeadsNobodyBack()
    {
        using var game = new Rig();
        game.World.Walking.Travel(game.Player, Town, 19, 11);
        // The old way lies on the same map as the new place, so the map's id can't show that it is
        // out of date.
        var old = new Role_RoleWalk.request { map = Town, walkPath = [new() { x = 12, y = 13 }] };
        game.World.Receive(game.Player, old, null);
        // Lets five seconds pass on the server without a frame for the client, which therefore has
        // no part in the result.
        game.World.Pass(5);
        Assert.Equal((19, 11), game.Player.Walk.At);
    }

    /// <summary>He set out there before he heard that he had been brought.</summary>
    [Fact]
    public void WhoeverIsBroughtSomewhereStandsThereForTheServerToo()
    {
        using var game = new Rig();
        game.Until(() => Singleton<Role>.Instance.isTransfering ? null : game);
        game.World.Walking.Travel(game.Player, Town, 15, 16);
        // This way starts in the cell next to the new place, so its distance doesn't give it away
        // as an old one.
        var way = new Role_RoleWalk.request { map = Town, walkPath = [new() { x = 16, y = 16 }, new() { x = 17, y = 16 }] };
        game.World.Receive(game.Player, way, null);
        game.Frames(150);
        var at = Singleton<MainLogic>.Instance.m_MainRoleScript!.m_curPos;
        // Whether the way is followed or refused doesn't matter here, only that both sides agree
        // in the end.
        Assert.Equal(game.Player.Walk.At, ((long)at.X, (long)at.Y));
    }

    /// <summary>The server learns of some lost connections only by the next login.</summary>
    [Fact]
    public void WhatOnlyTheLastProgramShowedEndsWithTheNextLogin()
    {
        using var game = new Rig();
        game.Until(() => Singleton<Role>.Instance.isTransfering ? null : game);
        game.World.Receive(game.Player, new Role_RoleWalk.request { map = Town, walkPath = [new() { x = 12, y = 13 }] }, null);
        Assert.True(game.Player.Walk.IsUnderWay);
        game.World.Receive(game.Player, new Role_NomalHandle.request { type = 25, extra = (long)RoleStatus.WATCHV }, null);
        Assert.Equal((long)RoleStatus.WATCHV, game.Player.Role.status);
        // The player has not left before, so the server gets the login of somebody whom it still
        // takes to be present, walking and watching.
        AccountNetManager.Reenter(1);
        game.Frames(3);
        Assert.Equal(((long)RoleStatus.NORMAL, false), (game.Player.Role.status, game.Player.Walk.IsUnderWay));
    }

    /// <summary>At each moment of the change to the map before.</summary>
    [Fact]
    public void WhoeverIsCalledAwayWhileHisMapChangesArrivesAllTheSame()
    {
        using var game = new Rig();
        var (role, map) = (Singleton<Role>.Instance, Singleton<MapLogic>.Instance);
        // At 0.05 seconds a frame, the second call comes 0.55 to 0.8 seconds after the first, a
        // different step of the change each time. Each round ends in the town, where the next
        // begins.
        for (var frames = 11; frames < 17; frames++)
        {
            game.World.Walking.Travel(game.Player, Town + 1, 15, 15);
            game.Frames(frames, 0.05);
            game.World.Walking.Travel(game.Player, Town, 15, 16);
            // Gives the second journey time to reach the client, lest the wait below end on the
            // state before it.
            game.Frames(2, 0.05);
            game.Until(() => role.isTransfering ? null : role);
            Assert.True(map is { m_readMapOk: true, m_LastMap: (int)Town }, $"after {frames} frames");
        }
    }

    /// <summary>He was on his way elsewhere when the team was formed.</summary>
    [Fact]
    public void AMemberStandsBesideTheLeaderWhereTheServerHasIt()
    {
        using var game = new Rig();
        var leader = game.World.Create(new() { rid = 2, name = "Ann", imageId = 100005, headId = 1 });
        leader.Online = true;
        var (at, figure) = (game.Player.Walk.At, Singleton<MainLogic>.Instance.m_MainRoleScript!);
        // Sets the leader on the player's own cell, while the player is about to walk eight cells
        // away from it.
        game.World.Walking.Travel(leader, Town, at.X, at.Y);
        game.Until(() => Singleton<Role>.Instance.isTransfering ? null : game);
        Assert.True(Singleton<MainLogic>.Instance.MainRoleMove(new(at.X + 8, at.Y, 0)));
        game.Frames(5);
        game.World.Teams.Form([leader, game.Player]);
        game.Frames(300);
        // Forming the team must end his own walk on the server too, or he would go on away from
        // the leader.
        Assert.False(game.Player.Walk.IsUnderWay);
        Assert.Equal(game.Player.Walk.At, ((long)figure.m_curPos.X, (long)figure.m_curPos.Y));
    }

    /// <summary>His walk reaches the server after the team that he follows from then on.</summary>
    [Fact]
    public void WhoeverSetsOutAsHisTeamFormsIsBroughtBackToIt()
    {
        using var game = new Rig();
        var leader = game.World.Create(new() { rid = 2, name = "Ann", imageId = 100005, headId = 1 });
        leader.Online = true;
        var (at, figure) = (game.Player.Walk.At, Singleton<MainLogic>.Instance.m_MainRoleScript!);
        game.World.Walking.Travel(leader, Town, at.X + 1, at.Y);
        game.Until(() => Singleton<Role>.Instance.isTransfering ? null : game);
        Assert.True(Singleton<MainLogic>.Instance.MainRoleMove(new(at.X + 8, at.Y, 0)));
        // No frame lies between setting out and this, so the client's walk is still on its way
        // when the team is formed. In the test above five frames had passed.
        game.World.Teams.Form([leader, game.Player]);
        game.Frames(300);
        Assert.Equal(game.Player.Walk.At, ((long)figure.m_curPos.X, (long)figure.m_curPos.Y));
    }

    /// <summary>
    /// Both lists are filled first and then sent without entries. An empty list is news and has to
    /// be told apart from a field that was left unset.
    /// </summary>
    [Fact]
    public void AListThatHasBecomeEmptyIsEmptyForTheClientToo()
    {
        using var game = new Rig();
        // The test keeps this object throughout, so the client has to change it in place for the
        // waits below to end.
        var role = Singleton<Role>.Instance.roleAttr;
        game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, teamRids = [1, 2], skills = [new() { skillId = 31 }] } });
        game.Until(() => role.skills is [{ skillId: 31 }] ? role : null);
        game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, teamRids = [], skills = [] } });
        game.Until(() => role is { skills: [], teamRids: [] } ? role : null);
    }

    /// <summary>Each role goes on to where it was going itself.</summary>
    [Fact]
    public void JourneysBelongToTheirRoles()
    {
        using var game = new TwoRoles();
        // Stored for the role whose id is the current one. The same static fields then have to
        // give different answers as realCurLoginRid changes.
        RoleNavigate.SetNavigateData(isDig: true, 7, 3);
        Role.realCurLoginRid = TwoRoles.Other;
        RoleNavigate.SetNavigateData(isDig: false, 8, 0);
        Role.realCurLoginRid = TwoRoles.Shown;
        Assert.Equal((true, 7, 3), (RoleNavigate.m_isDig, RoleNavigate.m_id, RoleNavigate.m_itemIndex));
    }

    /// <summary>
    /// Ann ends the friendship, and the client of the other must lose her without asking. Both ways
    /// of ending it are tried: removing the friend and putting him on the black list.
    /// </summary>
    [Fact]
    public void AFriendshipEndsForBothAtOnce()
    {
        using var game = new Rig();
        var ann = game.World.Create(new() { rid = 2, name = "Ann", imageId = 100005, headId = 1 });
        ann.Online = true;
        var friends = Singleton<Friend>.Instance.m_FirendList;
        foreach (var end in new SprotoTypeBase[]
        {
            new Friend_DeleteFriend.request { deleteRid = 1 }, new NewEmail_NewBlackListManage.request { buid = 1, acion = 1 },
        })
        {
            game.World.Friends.Befriend(1, 2);
            // GetValueOrDefault gives null until she is in the list, which is just what Until
            // waits on. The friendship is made anew in each round, since the last one ended it.
            game.Until(() => friends.GetValueOrDefault(2));
            game.World.Receive(ann, end, null);
            game.Until(() => friends.ContainsKey(2) ? null : friends);
        }
    }

    /// <summary>Nobody will tell any more that he has seen the turn that was shown when the line was lost.</summary>
    [Fact]
    public void NobodyWaitsForWhatWasLostWithALine()
    {
        var (world, rivals) = TwoFighters();
        rivals.ForEach(rival => rival.Role.isAuto = 1);
        world.Battles.StartDuel(rivals[0], rivals[1]);
        world.Pass(2);
        world.Receive(rivals[0], new Battle_BattlePlayOver.request(), null);
        // Instead of saying that he has seen the turn, the second fighter logs in again. His
        // answer won't come any more, and the battle has to go on without it.
        world.Receive(rivals[1], new Role_RoleLogin.request { loginRid = 3 }, null);
        // Whatever was queued earlier is dropped, so the first beginning of a turn that is found
        // below is one that came after the loss.
        rivals[0].Packets.Clear();
        for (var second = 0; second < 6; second++)
            world.Pass(1);
        Assert.Equal(2, RuleTests.Heard<Battle_BattleCmdBegin.request>(rivals[0])[0].turn);
    }

    /// <summary>His role strikes by itself, and the turn begins as soon as the others have commanded.</summary>
    [Fact]
    public void NobodyWaitsForAMateWhoseProgramHasDied()
    {
        var (world, mates) = TwoFighters();
        world.Teams.Form(mates);
        world.Wild.Start(mates[0], [world.Tables.Monster[0]]);
        Assert.Same(mates[0].Fight, mates[1].Fight);
        // Only the first mate gives a command. The turn still waits for the second, who leaves
        // next.
        world.Receive(mates[0], new Battle_BattleRoleCmd.request { cmdType = (long)BattleCmd.DEFENSE, roleType = (long)RoleType.ROLE },
            null);
        mates[0].Packets.Clear();
        mates[1].Leave();
        world.Pass(2);
        var turn = Assert.Single(RuleTests.Heard<Battle_BattleCmdSeq.request>(mates[0]));
        // Looks for the step in which number 1 is among the attackers. If there is none, the
        // result is null and the comparison fails.
        Assert.Equal((long)BattleCmd.ATTACK, turn.battleSeq!.Find(step => step.attackNos!.Contains(1))?.skillInfo!.skillType);
    }

    /// <summary>
    /// The end of the battle is reported at once, but the tip about the lost duel is held back
    /// until the client says that the escape has been shown.
    /// </summary>
    [Fact]
    public void WhoeverRunsAwayFromADuelReadsThatItIsLost()
    {
        var (world, rivals) = TwoFighters();
        var coward = rivals[0].Role;
        // Enough life to last through many failed attempts, so that the duel ends by escape and
        // not by defeat.
        coward.hp = coward.hpMax = 1_000_000;
        (coward.isAuto, coward.autoCmd) = (1, (long)BattleCmd.ESCAPE);
        world.Battles.StartDuel(rivals[0], rivals[1]);
        // Up to an hour of game time in steps of a second. The loop stops as soon as the fight is
        // gone.
        for (var second = 0; second < 3600 && rivals[0].Fight != null; second++)
            world.Pass(1);
        Assert.Equal((long)EBattleEnd.Escape, Assert.Single(RuleTests.Heard<Battle_BattleEnd.request>(rivals[0])).win);
        // Not before his client has shown how he gets away.
        Assert.Empty(RuleTests.Heard<Other_SystemTip.request>(rivals[0]));
        world.Receive(rivals[0], new Battle_BattleEscapeOver.request(), null);
        Assert.Equal((long)TextId.DuelLost, Assert.Single(RuleTests.Heard<Other_SystemTip.request>(rivals[0])).lanID);
    }

    /// <summary>
    /// Gives the player a treasure map and starts the journey to its place. It returns with the
    /// journey only begun, and callers first wait until the arrival on the map is over.
    /// </summary>
    private static void SetOutForTheMeadowsTreasure(Rig game)
    {
        const int treasureMap = 2019, follows = 1080, meadows = 1;
        game.World.Bag.Give(game.Player, treasureMap, 1);
        var map = game.Until(() => Singleton<Role>.Instance.itemInfos.Values.FirstOrDefault(item => item.itemId == treasureMap));
        // The place is written into the client's record and the server's alike, so that both mean
        // the same treasure. The item must have arrived in the client before, hence the wait
        // above.
        map.digTreasure = game.Player.Items[map.itemIndex].digTreasure = meadows;
        RoleNavigate.Instance.ItemDigNavigate(follows, map.itemIndex);
    }

    /// <summary>
    /// A world without a client, with two fighters who are present and have 5000 hp. What they
    /// would be told is read from their packets.
    /// </summary>
    private static (World World, List<Player> Fighters) TwoFighters()
    {
        var world = Worlds.New();
        SampleWorld.Ship();
        world.Tables = Common.m_Configs;
        // The order counts: the second fighter has the rid 3, which a test uses to log him in
        // again.
        var fighters = new[] { 2L, 3 }.Select(rid => world.Create(new() { rid = rid, name = $"{rid}", imageId = 100000 })).ToList();
        fighters.ForEach(fighter =>
        {
            fighter.Online = true;
            fighter.Role.hp = 5000;
            fighter.Role.hpMax = 5000;
        });
        return (world, fighters);
    }
}

/*
 * Plays a party's descent into a cave from end to end, with a game client and a game world running
 * in one rig. A test usually lets Enter put the player before the door and press the button of the
 * window, then takes turns between NextFight, which lets world seconds pass until a floor's fight
 * begins, and FightToTheEnd, which lets them pass until it is over. After that it checks place,
 * bag, remaining time or messages. World time moves only as the tests pass it, so a fight has to
 * be waited for before its state is read or changed.
 */
using Server;

namespace Tests;

/// <summary>The cave that a party goes into by the window of its keeper.</summary>
public sealed class DungeonTests : IDisposable
{
    /// <summary>
    /// Cave is the id of a map, compared with a role's map and used as the key of its time limits.
    /// The other two are item ids, counted in the bag.
    /// </summary>
    private const long Cave = 103, SilverChest = 2013, Crystal = 3013;
    /// <summary>
    /// Floors holds for cave 1, which Enter takes by default. IceCave is an id in the table of
    /// dungeons, not of a map as Cave is; DoorAndHall turns it into maps.
    /// </summary>
    private const int Floors = 3, IceCave = 2;

    /// <summary>
    /// xUnit builds the class anew for each test and each row of data, so no world is carried from
    /// one to the next.
    /// </summary>
    private readonly Rig _game = new();

    private Player Me => _game.Player;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The third row lies on both bounds: level 20, and a party of three with the leader. The other
    /// two rows each miss one bound by one.
    /// </summary>
    [Theory]
    [InlineData(20, 1, false)]
    [InlineData(19, 2, false)]
    [InlineData(20, 2, true)]
    public void OnlyAsManyAndAsStrongAsTheWindowSaysGoIn(int level, int companions, bool mayEnter)
    {
        Enter(level, companions);
        _game.World.Pass(5);
        Assert.Equal(mayEnter, Me.Fight != null);
        _game.Frames(3);
        // A refusal leaves the window open, and going in closes it.
        Assert.Equal(!mayEnter, GameUIManager.Instance.IsHasUI<UIFuBenScreen>());
    }

    [Fact]
    public void APartyFightsFloorByFloorAndBringsHomeWhatEachGives()
    {
        Enter(level: 20, companions: 2);
        var stones = Me.Role.stone;
        HashSet<(long, long)> places = [];
        List<string> masters = [];
        // Ends when ten seconds bring no further fight, not after a fixed number of floors, so a
        // floor too many would show in the counts below.
        while (NextFight() is { } fight)
        {
            Assert.True(_game.World.GroundOf(Cave)!.IsOpen(Me.Role.nowPos.x, Me.Role.nowPos.y));
            // A set keeps equal places once, so three entries at the end mean that three different
            // cells were fought on.
            places.Add((Me.Role.nowPos.x, Me.Role.nowPos.y));
            masters.Add(fight.Above!.name);
            Me.Role.physicalAttack = 100_000;                              // each new level works it out anew
            FightToTheEnd();
        }

        Assert.Equal(Floors, places.Count);
        // IndexOf finds the first match, so index 2 says that this master leads the third fight
        // and neither of the two before it.
        Assert.Equal(Floors - 1, masters.IndexOf("水晶魔王"));
        // These are lower bounds: whatever the fights give beyond them does not matter.
        Assert.True(Me.Role.stone >= stones + 1600 && Bag.CountOf(Me, SilverChest) >= 1 && Bag.CountOf(Me, Crystal) >= 2);
        Assert.Equal((9, 10), (Me.Role.nowPos.x, Me.Role.nowPos.y));
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(Me), tip => tip.lanID == (long)TextId.CaveIsWon);

        // Once a day, and nobody goes down for nothing without knowing it.
        var chests = Bag.CountOf(Me, SilverChest);
        Enter(level: 20, companions: 2);
        // The first press of the button only brings the warning. The second press, on the same
        // window, takes the party in.
        Assert.Null(NextFight());
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.CaveHasNoMorePrizes)));
        _game.Click("UIFuBen/btn");
        Assert.NotNull(NextFight());
        while (NextFight() != null)
            FightToTheEnd();
        Assert.Equal(chests, Bag.CountOf(Me, SilverChest));
    }

    /// <summary>The floors may be left to the role, as far as its player wants that, but not the master.</summary>
    [Fact]
    public void WhoeverFightsFastSeesWhatHeHasGoneInto()
    {
        Me.Role.fastBattleFlg = true;
        Enter(level: 20, companions: 2);
        List<(long, bool)> seen = [];
        while (NextFight() != null)
        {
            Me.Role.physicalAttack = 100_000;
            // Noted while the fight still runs, since both settings may be different once the cave
            // is over.
            seen.Add((Me.Role.isAuto, Me.Role.fastBattleFlg));
            FightToTheEnd();
        }

        _game.World.Pass(1);
        // Floors one and two are fought by the role itself, with fast battle held back; on the
        // third, the master's, isAuto is 0 as well. The last pair is read outside and shows that
        // both settings have come back as they were.
        Assert.Equal([(1, false), (1, false), (0, false), (1, true)], seen.Append((Me.Role.isAuto, Me.Role.fastBattleFlg)));
    }

    [Fact]
    public void WhoeverLosesIsLedOutWithoutPrizes()
    {
        Enter(level: 20, companions: 2);
        // All this has to come after Enter, which sets attack and hp high and puts the companions
        // into battle. They are needed to be let in, and are taken out only now so that the leader
        // loses alone.
        Me.Role.physicalAttack = 0;
        Me.Role.hp = 1;
        Me.Role.hpMax = 1;
        Me.Role.physicalDefense = 0;
        foreach (var companion in Me.Partners.Values)
            companion.isBattle = false;
        Me.Pets.Clear();
        Assert.NotNull(NextFight());
        FightToTheEnd();
        Assert.Null(NextFight());
        Assert.Equal((9, 10, 0), (Me.Role.nowPos.x, Me.Role.nowPos.y, Bag.CountOf(Me, SilverChest)));
    }

    [Fact]
    public void TheFlightOfTheLeaderEndsIt()
    {
        Enter(level: 20, companions: 2);
        // Set after Enter, which would raise it to 100000 again. With so weak a blow the fight is
        // not won before the leader gets away.
        Me.Role.physicalAttack = 1;
        Me.Role.battleSetting = new() { isAutoEscape = true };
        Assert.NotNull(NextFight());
        FightToTheEnd();
        Assert.Null(NextFight());
        Assert.Equal((9, 10), (Me.Role.nowPos.x, Me.Role.nowPos.y));
        _game.Frames(5);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.LeaderFledFromCave, Me.Role.name!)));
    }

    [Fact]
    public void WhoeverFightsOnWithoutTheLeaderIsLedOutAsWell()
    {
        var friend = FleeFromFriend(level: 20, companions: 1);
        Assert.NotNull(friend.Fight);

        WinAndLeave(friend);
        Assert.Equal((9, 10), (friend.Role.nowPos.x, friend.Role.nowPos.y));
    }

    /// <summary>The first floor of this cave lies beside its way out, so that whoever fights on there still follows.</summary>
    [Fact]
    public void ALeaderWhoHasFledIsNotCalledBackForTheOthers()
    {
        const int cave = 4;
        var friend = FleeFromFriend(level: 70, companions: 2, cave);
        // Waits until the leader's time limit is gone, which shows that he is out of the cave. The
        // friend must still be fighting then, or the rest would prove nothing.
        for (var second = 0; second < 10 && Me.Role.mapTimeLimited!.Count > 0; second++)
            _game.World.Pass(1);
        Assert.NotNull(friend.Fight);

        // He is put on a cell of the test's own choosing. Were he led out once more when the
        // friend is done, he would no longer stand on it.
        Me.Walk.SetDown(World.Cell(10, 8));
        WinAndLeave(friend);
        Assert.Equal((10, 8), (Me.Role.nowPos.x, Me.Role.nowPos.y));
    }

    [Fact]
    public void ACaveClosesAfterItsTime()
    {
        Enter(level: 20, companions: 2);
        _game.Frames(5);
        var seen = Singleton<Role>.Instance.roleAttr;
        Assert.Equal(1200, seen.mapTimeLimited![Cave].mapTimer);

        Assert.NotNull(NextFight());
        FightToTheEnd();
        // The full 1200 seconds pass on top of those the fight took, so the time has surely run
        // out.
        _game.World.Pass(1200);
        _game.Frames(5);
        Assert.Equal((9, 10), (Me.Role.nowPos.x, Me.Role.nowPos.y));
        // The role object taken before is looked at again, so the client has to empty the very one
        // it showed the time in.
        Assert.Empty(seen.mapTimeLimited!);
        Assert.Null(NextFight());
    }

    [Fact]
    public void WhoeverDropsOutOfACaveSeesNoTimeRunAnyLonger()
    {
        var friend = Friend(level: 20);
        // Set on the cave's map by hand, as he joins only after the leader has gone in and so does
        // not come through the door.
        friend.Role.map = Cave;
        Enter(level: 20, companions: 2);
        _game.World.Teams.Form([Me, friend]);
        _game.World.Pass(1);
        // The 1200 seconds of the cave less the one just passed.
        Assert.Equal(1199, friend.Role.mapTimeLimited![Cave].mapTimer);
        _game.World.Teams.Leave(friend);
        _game.World.Pass(1);
        Assert.Empty(friend.Role.mapTimeLimited);

        _game.Frames(5);
        var seen = Singleton<Role>.Instance.roleAttr;
        Assert.NotEmpty(seen.mapTimeLimited!);
        // The role is moved out while its player is away, so the client still shows the old time.
        // Only logging in again can clear it, and Until is given null as long as any is left.
        Me.Leave();
        Me.Role.map = World.StartMap;
        _game.World.Pass(1);
        AccountNetManager.Reenter(1);
        _game.Until(() => seen.mapTimeLimited!.Count == 0 ? seen : null);
    }

    /// <summary>The floor on which he was is fought out without him.</summary>
    [Fact]
    public void WhoeverLosesTheLineGoesOnWhenHeIsBack()
    {
        Enter(level: 20, companions: 2);
        Assert.NotNull(NextFight());
        FightToTheEnd();
        Assert.NotNull(NextFight());
        Me.Leave();
        _game.World.Pass(60);
        // The minute was long enough for the second floor to end while he was away.
        Assert.Null(Me.Fight);

        Me.Online = true;
        _game.World.Pass(5);
        // Five seconds after his return nothing has begun yet; NextFight then grants ten more.
        Assert.Null(Me.Fight);
        Assert.NotNull(NextFight());
        // The cell is checked too, as a fight somewhere else would not show that the descent goes
        // on.
        Assert.Equal((34, 40), (Me.Role.nowPos.x, Me.Role.nowPos.y));
    }

    /// <summary>However long nobody was there.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(300)]
    public void TheFirstWhoIsBackWaitsForTheOthers(int seconds)
    {
        var friend = Friend(level: 20);
        _game.World.Teams.Form([Me, friend]);
        // One companion is enough here, because the friend makes the third of the party.
        Enter(level: 20, companions: 1);
        friend.Leave();
        Me.Leave();
        for (; seconds > 0; seconds--)
            _game.World.Pass(1);
        ComeBack(Me);
        // Ten seconds pass with only one of them back, and no floor may begin in that time.
        Assert.Null(NextFight());
        ComeBack(friend);
        Assert.NotNull(NextFight());
        Assert.Same(Me.Fight, friend.Fight);

        // Comes back by the login message instead of by setting Online, so that what the world
        // does at a login is run as well.
        void ComeBack(Player player) => _game.World.Receive(player, new Role_RoleLogin.request { loginRid = player.Role.rid }, null);
    }

    [Fact]
    public void WhoeverLeavesInTheLastBattleHasNothingToCatchUpWith()
    {
        var friend = Friend(level: 20);
        _game.World.Teams.Form([Me, friend]);
        Enter(level: 20, companions: 1);
        for (var floor = 0; floor < Floors; floor++)
        {
            Assert.NotNull(NextFight());
            // He leaves only after the last fight has begun, so he is in it to its end though no
            // longer in the team.
            if (floor == Floors - 1)
                _game.World.Teams.Leave(friend);
            FightToTheEnd();
        }

        Assert.Null(NextFight());
        var read = RuleTests.Heard<Other_SystemTip.request>(friend).ConvertAll(tip => (TextId)tip.lanID);
        Assert.Contains(TextId.CaveIsWon, read);
        Assert.DoesNotContain(TextId.CaveGoesOnWithoutYou, read);
    }

    /// <summary>With somebody who leads the rest of the way, also on the next server.</summary>
    [Fact]
    public void WhoeverLeadsLeadsTheDescentOn()
    {
        var friend = Friend(level: 20);
        _game.World.Teams.Form([Me, friend]);
        Enter(level: 20, companions: 2);
        Assert.NotNull(NextFight());
        FightToTheEnd();
        _game.World.Receive(Me, new Team_TransferLeader.request { newLeaderRid = friend.Role.rid }, null);
        // The first in the team is its leader.
        Assert.True(friend.Team![0] == friend);

        // The second world is read from what the first writes at this moment, before the loop lets
        // the first run on. Both therefore start from the same point of the descent and must reach
        // the same cell.
        var next = Worlds.New();
        (next.Tables, next.MapFile) = (_game.World.Tables, _game.World.MapFile);
        next.Read(_game.World.Write());
        next.Wild.IsOn = false;
        foreach (var world in new[] { _game.World, next })
        {
            // Looked up by id, because the second world has player objects of its own.
            var (heir, other) = (world.Players[friend.Role.rid], world.Players[Me.Role.rid]);
            (heir.Online, other.Online) = (true, true);
            for (var second = 0; second < 20 && heir.Fight == null; second++)
                world.Pass(1);
            Assert.NotNull(heir.Fight);
            Assert.Equal((28, 27), (heir.Role.nowPos.x, heir.Role.nowPos.y));
            Assert.NotEmpty(heir.Role.mapTimeLimited!);
        }
    }

    [Fact]
    public void WhoIsTooWeakForACaveIsNotBroughtInAfterwards()
    {
        var friend = Friend(level: 1);
        friend.Role.teamInviteFlag = true;
        Enter(level: 20, companions: 2);
        // The leader needs a team, if only of himself, into which he can invite.
        _game.World.Teams.Form([Me]);
        _game.World.Receive(Me, new Team_TeamInvite.request { memberRid = friend.Role.rid }, null);
        _game.World.Receive(friend, new Team_InviteResponse.request { inviteRid = Me.Role.rid, result = true }, null);
        _game.World.Receive(friend, new Team_ReturnTeam.request(), null);
        // He belongs to the team, yet has stayed on the map where he began.
        Assert.Equal((Me.Team, World.StartMap), (friend.Team, friend.Role.map));
        Assert.NotNull(NextFight());
        Assert.Null(friend.Fight);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(friend), tip => tip.lanID == (long)TextId.TooWeakForCave);
    }

    [Fact]
    public void WhoComesBackToATeamInACaveThatIsTooDangerousHearsWhyHeStandsAside()
    {
        var friend = Friend(level: 1);
        _game.World.Teams.Form([Me, friend]);
        friend.Leave();
        Enter(level: 20, companions: 2);
        // Emptied so that the tip found below can only have come with the login.
        friend.Packets.Clear();
        _game.World.Receive(friend, new Role_RoleLogin.request { loginRid = friend.Role.rid }, null);
        Assert.Equal((long)TeamStatus.AFK, friend.Role.teamStatus);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(friend), tip => tip.lanID == (long)TextId.TooWeakForCave);
    }

    /// <summary>It has a map of its own. What goes by the land goes on as before its door.</summary>
    [Fact]
    public void ACaveBelongsToTheLandBeforeItsDoor()
    {
        var world = _game.World;
        var (door, inside) = DoorAndHall(IceCave);

        var friend = Friend(level: 35);
        Enter(level: 35, companions: 2, IceCave);
        Assert.Equal(inside.mapID, Me.Role.map);
        // Nobody but keepers and the like may be near; an empty or missing list passes too.
        Assert.All(world.People.Around(Me).roleAttr.OrEmpty(), someone => Assert.Equal((long)RoleType.NPC, someone.roleType));
        // From the map where the friend starts, the way into the cave's map has a price. From the
        // map of the door it has none, as the cave counts as part of that land.
        Assert.NotNull(world.Walking.PriceOfWay(friend, inside.mapID));
        friend.Role.map = door.mapID;
        Assert.Null(world.Walking.PriceOfWay(friend, inside.mapID));
    }

    [Fact]
    public void WhoeverLeavesHisPartyInACaveComesOutAtItsDoor()
    {
        var (door, inside) = DoorAndHall(IceCave);
        var friend = Friend(level: 35);
        _game.World.Teams.Form([Me, friend]);
        // The friend counts as the third, so one companion will do.
        Enter(level: 35, companions: 1, IceCave);
        Assert.NotNull(NextFight());
        FightToTheEnd();
        Assert.Equal((inside.mapID, inside.mapID), (Me.Role.map, friend.Role.map));
        _game.World.Teams.Leave(friend);
        _game.World.Pass(1);
        Assert.Equal((door.mapID, (long)door.X, (long)door.Y), (friend.Role.map, friend.Role.nowPos.x, friend.Role.nowPos.y));
        // The leader stays inside: only the one who left is put before the door.
        Assert.Equal(inside.mapID, Me.Role.map);
    }

    [Fact]
    public void WhoeverWalksOutOfACaveIsNotCalledBack()
    {
        var (door, inside) = DoorAndHall(IceCave);
        Enter(level: 35, companions: 2, IceCave);
        // The way out is the row of the warp table that starts on the cave's map. He is set on its
        // first cell, and then asks for the warp with that same cell.
        var mouth = _game.World.Tables.MapWarp.Find(way => way.fMap == inside.mapID)!;
        Me.Walk.SetDown(World.Cell(mouth.fX, mouth.fY));
        _game.World.Receive(Me, new Role_RoleWarp.request { map = mouth.fMap, x = mouth.fX, y = mouth.fY }, null);
        Assert.Null(NextFight());
        Assert.Equal((door.mapID, (long)door.X, (long)door.Y), (Me.Role.map, Me.Role.nowPos.x, Me.Role.nowPos.y));
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(Me), tip => tip.lanID == (long)TextId.CaveIsLeft);
    }

    /// <summary>His party has gone by then.</summary>
    [Fact]
    public void WhoeverGoesFromACaveToAMeleeComesBackToItsDoor()
    {
        var (door, _) = DoorAndHall(IceCave);
        Enter(level: 35, companions: 2, IceCave);
        _game.World.Melees.Open(600);
        foreach (var action in new[] { 1, 2 })
        {
            Assert.True(RuleTests.Ask<RandomPkRec_JoinorLeaveRandomPk.response>(Me,
                new RandomPkRec_JoinorLeaveRandomPk.request { action = action }).isOK);
            _game.World.Pass(1);
        }

        Assert.Equal((door.mapID, (long)door.X, (long)door.Y), (Me.Role.map, Me.Role.nowPos.x, Me.Role.nowPos.y));
    }

    /// <summary>In older worlds he stands in the land before it, where its floors used to be.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverWasInACaveIsStillThereOnTheNextServer(bool isOlder)
    {
        var (door, inside) = DoorAndHall(IceCave);
        Enter(level: 35, companions: 2, IceCave);
        Assert.NotNull(NextFight());
        FightToTheEnd();
        // Stands for a world written when the floors still lay in the land before the door. The
        // position is changed before writing, so the next world has to bring him inside by itself.
        if (isOlder)
            (Me.Role.map, Me.Role.nowPos) = (door.mapID, World.Cell(30, 20));

        var next = Worlds.New();
        (next.Tables, next.MapFile) = (_game.World.Tables, _game.World.MapFile);
        next.Read(_game.World.Write());
        // He must lose this time, so he has no attack, and one hp as soon as the fight has begun.
        // The defeat is what leads him out to the door.
        var me = next.Players[Me.Role.rid];
        (me.Online, me.Role.physicalAttack) = (true, 0);
        for (var second = 0; second < 20 && me.Fight == null; second++)
            next.Pass(1);
        Assert.NotNull(me.Fight);
        Assert.Equal(inside.mapID, me.Role.map);
        (me.Role.hp, me.Role.hpMax) = (1, 1);
        // The limit only keeps the loop from running for ever; if it is reached, the check below
        // fails.
        for (var second = 0; second < 1000 && me.Role.map == inside.mapID; second++)
            next.Pass(1);
        Assert.Equal((door.mapID, (long)door.X, (long)door.Y), (me.Role.map, me.Role.nowPos.x, me.Role.nowPos.y));
    }

    /// <summary>
    /// The place for leaving is the door, on the land's map, and the one for entering is the hall,
    /// on the cave's. If the row or either place is missing both are null, and the test breaks
    /// where it first uses them.
    /// </summary>
    private (vec2map Door, vec2map Hall) DoorAndHall(int cave) =>
        _game.World.Tables.GetDungeoByID(cave) is { leavePosition: { } door, enterPosition: { } hall } ? (door, hall) : default;

    /// <summary>
    /// He is online and fights by himself, but is in no team until a test forms one.
    /// </summary>
    private Player Friend(int level)
    {
        var friend = _game.World.Create(new() { name = "bo", fastBattleFlg = true, isAuto = 1 });
        (friend.Online, friend.Role.level) = (true, level);
        return friend;
    }

    /// <summary>The leader of two runs from the first fight, in which the other stays.</summary>
    private Player FleeFromFriend(int level, int companions, int cave = 1)
    {
        // So much hp keeps the friend standing when the leader is gone. FightToTheEnd waits for
        // the leader's fight alone, so the friend's is still running when this returns.
        var friend = Friend(level);
        (friend.Role.hp, friend.Role.hpMax) = (1_000_000, 1_000_000);
        _game.World.Teams.Form([Me, friend]);
        Enter(level, companions, cave);
        Me.Role.physicalAttack = 1;
        Me.Role.battleSetting = new() { isAutoEscape = true };
        Assert.NotNull(NextFight());
        FightToTheEnd();
        return friend;
    }

    /// <summary>
    /// With the raised attack the friend wins what he is in. An empty list of time limits then
    /// shows that he is out of the cave; 300 seconds are allowed for it.
    /// </summary>
    private void WinAndLeave(Player friend)
    {
        friend.Role.physicalAttack = 100_000;
        for (var second = 0; second < 300 && friend.Role.mapTimeLimited!.Count > 0; second++)
            _game.World.Pass(1);
        Assert.Null(friend.Fight);
    }

    /// <summary>Before the keeper, with as many companions, by a role that fights by itself.</summary>
    private void Enter(int level, int companions, int cave = 1)
    {
        var door = _game.World.Tables.GetDungeoByID(cave)!.leavePosition!;
        _game.World.Walking.Travel(Me, door.mapID, (long)door.X, (long)door.Y);
        var role = Me.Role;
        role.level = level;
        role.isAuto = 1;
        role.physicalAttack = 100_000;
        role.hp = 1_000_000;
        role.hpMax = 1_000_000;
        // Takes the first rows of the table and stores them by id, so a second call replaces the
        // same companions and adds none. Two of them make a party of three.
        foreach (var row in _game.World.Tables.Partner.Take(companions))
            Me.Partners[row.ID] = new() { partnerId = row.ID, partnerLevel = 1, isBattle = true };
        _game.Frames(5);
        _game.Open<UIFuBenScreen>(new UIFuBenScreenParameter(cave));
        _game.Click("UIFuBen/btn");
        _game.Sent<Npc_NpcInteract.request>();
    }

    /// <summary>
    /// A fight already running is returned at once and costs no time, so asking twice skips
    /// nothing. Null means that ten seconds have passed without one, and those seconds are gone
    /// from the cave's time as well.
    /// </summary>
    private Fight? NextFight()
    {
        for (var second = 0; second < 10 && Me.Fight == null; second++)
            _game.World.Pass(1);
        return Me.Fight;
    }

    /// <summary>
    /// Passes single seconds until the leader is out of his fight, whether by victory, defeat or
    /// flight, and fails after 1000 instead of hanging. The message that the battle is over follows
    /// in each case, even when there was no fight to wait for.
    /// </summary>
    private void FightToTheEnd()
    {
        for (var second = 0; Me.Fight != null; second++)
        {
            Assert.True(second < 1000, "the battle has no end");
            _game.World.Pass(1);
        }

        _game.World.Receive(Me, new Battle_BattleEscapeOver.request(), null);
    }
}

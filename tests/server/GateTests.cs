/*
 * Sends requests to a small world as one of two players who are online, and checks which texts he
 * is told and what has changed. Ask is the usual way: it empties the player's packets, hands over
 * the request and returns the texts of the system tips that came back. Some tests put a rule of
 * their own in place with On, to record calls or to throw. Others set up teams and battles
 * directly and let time go on with Pass. xUnit makes a new instance for every case, so the world
 * and its two players aren't shared between tests.
 */
using Server;

namespace Tests;

/// <summary>What holds for every request, whoever sends it.</summary>
public sealed class GateTests
{
    private readonly World _world = Worlds.New();
    private readonly Player _one, _other;

    public GateTests() => (_one, _other) = (Enter("One"), Enter("Other"));

    /// <summary>
    /// No login is sent here, so the player is marked as online by hand.
    /// </summary>
    private Player Enter(string name)
    {
        var player = _world.Create(new() { name = name });
        player.Online = true;
        return player;
    }

    /// <summary>What the player reads.</summary>
    private List<TextId> Ask(SprotoTypeBase request)
    {
        // Without this, tips from earlier requests or from setting the scene would be read as the
        // answer to this one.
        _one.Packets.Clear();
        _world.Receive(_one, request, null);
        return [.. RuleTests.Heard<Other_SystemTip.request>(_one).Select(tip => (TextId)tip.lanID)];
    }

    /// <summary>
    /// Every row has a name, a step that sets the scene, the request, and the texts expected in
    /// return. No texts means that the request is carried out; the first row is the control for
    /// those that differ from it in one circumstance.
    /// </summary>
    public static TheoryData<string, Action<World, Player, Player>, SprotoTypeBase, TextId[]> Marks => new()
    {
        { "at peace", (_, _, _) => { }, new Pet_DropPet.request { petIndex = 1 }, [] },
        { "in a battle", (world, one, other) => world.Battles.StartDuel(one, other), new Pet_DropPet.request { petIndex = 1 },
            [TextId.ForbiddenInBattle] },
        { "what a pet wears, in a battle", (world, one, other) => world.Battles.StartDuel(one, other),
            new NewPet_DelPetNewZf.request { petIndex = 1, uniqueIndex = 1 }, [TextId.ForbiddenInBattle] },
        { "a pet of nobody", (_, _, _) => { }, new Pet_DropPet.request { petIndex = 7 }, [TextId.NoSuchPet] },
        { "a locked pet", (_, one, _) => one.Pets[1].petLock = 1, new Pet_DropPet.request { petIndex = 1 }, [TextId.PetIsLocked] },
        { "a pet that is to fight", (_, one, _) => one.Pets[1].status = (long)PetStatus.BATTLE,
            new Pet_DropPet.request { petIndex = 1 }, [TextId.OnlyRestingPets] },
        { "a thing of nobody", (_, _, _) => { }, new ItemHandle_itemEquipOn.request { itemIndex = 7 }, [TextId.NoSuchItem] },
        { "without a team", (_, _, _) => { }, new Team_TeamDismiss.request(), [TextId.YouHaveNoTeam] },
        { "as a member", (world, one, other) => world.Teams.Form([other, one]), new Team_TeamDismiss.request(),
            [TextId.OnlyTheTeamLeader] },
    };

    /// <summary>
    /// The rows hold delegates, which xUnit can't serialise, so they are listed when the test runs
    /// and not at discovery.
    /// </summary>
    [Theory, MemberData(nameof(Marks), DisableDiscoveryEnumeration = true)]
    public void ARuleIsAskedWhereItsMarkAllowsIt(string how, Action<World, Player, Player> begin, SprotoTypeBase request, TextId[] read)
    {
        // The pet must be there before begin runs, because some rows change it. It rests, so
        // nothing but the row's own circumstance stands in the way of dropping it.
        _one.Pets[1] = new() { petIndex = 1, status = (long)PetStatus.REST };
        begin(_world, _one, _other);
        Assert.Equal(read, Ask(request));
        // Reads as (read.Length == 0) == (pet 1 is gone): the pet has to go when nothing is said,
        // and has to stay when a refusal is read.
        Assert.True(read.Length == 0 == !_one.Pets.ContainsKey(1), how);
    }

    /// <summary>By the dice of the window for new roles.</summary>
    [Fact]
    public void NewcomersAreOfferedThousandsOfNamesThatAnybodyMayBear()
    {
        var world = Worlds.Shipped();
        var settings = world.Tables.GetConfig();
        foreach (var (first, last) in new[] { (settings.nameFirstTw, settings.nameLastTw), (settings.nameFirst, settings.nameLast) })
        {
            // Every beginning is joined to every end, so 100 of one and 80 of the other would give
            // 8000 names.
            List<string> names = [.. first.SelectMany(_ => last, (begin, end) => begin + end)];
            // Names that look the same count once. There can't be more of those than names, so the
            // lower bound is the one that tests something.
            Assert.InRange(names.Select(Spelling.Seen).Distinct().Count(), 5000, names.Count);
            Assert.DoesNotContain(names, name => !Spelling.IsRoleName(name) || !world.Names.IsFree(name, uid: 0));
        }
    }

    /// <summary>What it listed may have changed hands since.</summary>
    [Fact]
    public void ALostAnswerIsRepeatedAsItWasGiven()
    {
        var client = new RpcEnd();
        _one.SavedItems.Add(new() { itemId = 1101, overlay = 1 });
        Receive(new RoleTrade_GetTradeSaveList.request(), 1);
        // From here on a newly made list would be empty, so an item in the answer proves that the
        // old answer was sent. Emptying the packets next plays the loss of the first one.
        _one.SavedItems.Clear();
        _one.Packets.Clear();
        Receive(new Role_RoleLogin.request { loginRid = _one.Role.rid }, 2);
        Assert.Single(Assert.Single(RuleTests.Heard<RoleTrade_GetTradeSaveList.response>(_one, client)).itemSaveList!);

        // The client encodes the request under the session number the world gets, and Heard is
        // given the same client to read the responses with.
        void Receive(SprotoTypeBase request, long session)
        {
            client.Encode(request, session);
            _world.Receive(_one, request, session);
        }
    }

    [Fact]
    public void WhoAsksTooOftenWaitsForTheNextSecond()
    {
        _world.MostPerSecond = 3;
        var named = new List<long>();
        _world.On<Role_RoleDirChange.request>((_, q) =>
        {
            named.Add(q.dir);
            return [];
        });
        // Of nine requests the rule gets 0, 1 and 2; the other six are refused, yet the player is
        // told so once and not six times.
        Assert.Equal([TextId.TooManyRequests], Enumerable.Range(0, 9).SelectMany(dir => Ask(new Role_RoleDirChange.request { dir = dir })));
        _world.Pass(1);
        Assert.Empty(Ask(new Role_RoleDirChange.request { dir = 9 }));
        Assert.Equal([0, 1, 2, 9], named);
    }

    /// <summary>Money is nobody else's business, and things are seen once they have been shown.</summary>
    [Fact]
    public void OthersSeeWhatIsShownToThem()
    {
        (_other.Role.gold, _other.Items[3]) = (77, new() { itemIndex = 3, itemId = 2001, overlay = 1 });
        var card = RuleTests.Ask<Role_GetRoleDetail.response>(_one,
            new Role_GetRoleDetail.request { showRid = _other.Role.rid }).roleAttr!;
        _one.Packets.Clear();
        _world.Walking.Travel(_other, _one.Role.map, 3, 3);
        _world.Teams.Form([_one, _other]);
        // Gathers what the player was sent about the other one from three sources: lists of roles,
        // news of the team and the card asked for above.
        var seen = RuleTests.Heard<Role_RoleInfoList.request>(_one).SelectMany(told => told.roleAttr!).Append(card)
            .Concat(RuleTests.Heard<Team_TeamInfo.request>(_one).SelectMany(told => told.teamMembers!.Values)
                .Select(member => member.roleAttr!)).Where(role => role.rid == _other.Role.rid).ToList();
        // An empty list would pass the next check without proving anything, so there must be
        // several sightings, one of them with the name.
        Assert.True(seen.Count > 2 && seen.Exists(role => role.name == "Other"));
        // Asks whether gold is present at all, not how much, so even a 0 would fail.
        Assert.DoesNotContain(seen, role => role.HasGold);
        _world.Levels.Learn(_other, _world.Levels.NextLevel(1), []);
        Assert.Equal(2, RuleTests.Heard<Role_RoleInfoList.request>(_one).Last().roleAttr![0].level);

        // The link is JSON in Base64. It names both the place, 3, and the thing, 2001; the last
        // step of the test puts 2002 at the same place, and what was shown no longer fits.
        var link =
            Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes($$"""{"rid":{{_other.Role.rid}},"type":1,"id":2001,"index":3,"name":""}"""));
        Assert.False(IsShown());
        _world.Receive(_other, new Chat_SendMsg.request { type = (long)ChannelType.WORLD, msg = $"<link=\"{link}\">look</link>" }, null);
        Assert.True(IsShown());
        // Something else lies at its place.
        _other.Items[3] = new() { itemIndex = 3, itemId = 2002, overlay = 1 };
        Assert.False(IsShown());

        bool IsShown() =>
            RuleTests.Ask<NewRole_GetRoleItem.response>(_one,
                new NewRole_GetRoleItem.request { targetRid = _other.Role.rid, index = 3 }).isOK;
    }

    [Fact]
    public void ARuleThatFailsAnswersAndIsLogged()
    {
        var logged = new List<string>();
        _world.Stumbled = (where, _) => logged.Add(where);
        _world.On<Role_RoleDirChange.request>((_, _) => throw new InvalidOperationException());
        // The exception must not leave Receive: the player gets a text instead, and the log gets
        // the request's name without "request".
        Assert.Equal([TextId.ActionFailed], Ask(new Role_RoleDirChange.request()));
        Assert.Equal(["Role_RoleDirChange"], logged);
    }

    [Fact]
    public void ABattleThatFailsEndsForItsPlayersAlone()
    {
        _world.Stumbled = (_, _) => { };
        _world.Battles.StartDuel(_one, _other);
        // A skill that is null makes the battle throw once it gets to it. The duel has begun by
        // then, so the failure comes during Pass, and a hundred seconds leave time for it.
        _one.Role.skills = [null!];
        for (var i = 0; i < 100; i++)
            _world.Pass(1);
        Assert.Equal((0, (long)RoleStatus.NORMAL, (long)RoleStatus.NORMAL),
            (_world.Battles.Fights.Count, _one.Role.status, _other.Role.status));
    }

    /// <summary>Whoever has stepped aside goes his own way: neither a new leader nor a battle takes him along.</summary>
    [Fact]
    public void WhoHasSteppedAsideIsLeftInPeace()
    {
        const int elsewhere = 102;
        var third = Enter("Third");
        _world.Teams.Form([_one, _other, third]);
        _world.Receive(third, new Team_AfkTeam.request(), null);
        _world.Battles.StartDuel(_one, Enter("Rival"));
        // The leader's duel draws in the member who is with him, while the one who stepped aside
        // keeps status 0.
        Assert.Equal([1, 1, 0], new[] { _one, _other, third }.Select(player => player.Role.status));

        _world.Battles.Fights[0].BreakOff();
        _world.Walking.Travel(third, elsewhere, 3, 3);
        _world.Receive(_one, new Team_TransferLeader.request { newLeaderRid = _other.Role.rid }, null);
        Assert.Equal([(long)TeamStatus.MEMBER, (long)TeamStatus.LEADER, (long)TeamStatus.AFK],
            new[] { _one, _other, third }.Select(player => player.Role.teamStatus));
        // The third went to the other map by himself, and the change of leader hasn't fetched him
        // back.
        Assert.Equal((elsewhere, 3), (third.Role.map, third.Role.nowPos.x));
    }

    /// <summary>Two of a team try their strength, or one looks on somewhere, while their leader goes elsewhere.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyIsTakenOutOfABattleByHisLeader(bool fights)
    {
        const int elsewhere = 102;
        var third = Enter("Third");
        _world.Teams.Form([_one, _other, third]);
        // Either two members fight each other, or strangers fight and one member looks on. In the
        // second case the third member is free and has to follow the leader.
        _world.Battles.StartDuel(fights ? _other : Enter("Stranger"), fights ? third : Enter("Rival"));
        if (!fights)
            _world.Battles.Fights[0].Watch(_other);
        _world.Walking.Travel(_one, elsewhere, 3, 3);
        Assert.Equal((World.StartMap, (long)TeamStatus.AFK), (_other.Role.map, _other.Role.teamStatus));
        Assert.Equal(fights ? World.StartMap : elsewhere, third.Role.map);
        _world.Battles.Fights[0].BreakOff();
        // Once the battle is over he can rejoin by asking, which brings him to the leader's map.
        _world.Receive(_other, new Team_ReturnTeam.request(), null);
        Assert.Equal((elsewhere, (long)TeamStatus.MEMBER), (_other.Role.map, _other.Role.teamStatus));
    }

    [Fact]
    public void MembersWhoComeAndGoBringNoFame()
    {
        SampleWorld.Ship();
        _world.Tables = Common.m_Configs;
        // A family that takes everybody lets the request to join succeed at once, without
        // anybody's consent.
        var family = _world.Families.All.Values.First(family => family.TakesAll);
        var fame = family.Fame;
        for (var i = 0; i < 5; i++)
        {
            _world.Receive(_one, new NewGuild_NewGuildJoinGuild.request { guildId = family.Id }, null);
            // If joining failed, the fame would stay the same for the wrong reason.
            Assert.Equal(family.Id, _one.Role.guildId);
            _world.Receive(_one, new NewGuild_NewGuildExitGuild.request(), null);
        }

        Assert.Equal(fame, family.Fame);
    }
}

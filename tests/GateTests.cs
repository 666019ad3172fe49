/*
 * Checks what World.Receive does around the rule for a request: it refuses what the player's state
 * forbids, limits requests per second and catches failures. Each test has a fresh world with two
 * players online. Ask sends a request as the first of them and returns the notices he gets, and an
 * empty list means that nothing was refused.
 */
using Server;

namespace Tests;

/// <summary>What holds for every request, whoever sends it.</summary>
public sealed class GateTests
{
    private readonly World _world = Worlds.New();
    private readonly Player _one, _other;

    public GateTests() => (_one, _other) = (Enter("One"), Enter("Other"));

    private Player Enter(string name)
    {
        var player = _world.Create(new() { name = name });
        player.Online = true;
        return player;
    }

    /// <summary>What the player reads.</summary>
    private List<TextId> Ask(SprotoTypeBase request)
    {
        // Packets pile up from earlier requests, so they are cleared to leave only the answers to
        // this one.
        _one.Packets.Clear();
        _world.Receive(_one, request, null);
        return [.. RuleTests.Heard<Other_SystemTip.request>(_one).Select(tip => (TextId)tip.lanID)];
    }

    /// <summary>
    /// Each row has a name, a step that brings the state about, the request and the notices
    /// expected. The steps may use pet 1, which the test adds before it runs them. In the last row
    /// the other player comes first and so leads the team.
    /// </summary>
    public static TheoryData<string, Action<World, Player, Player>, SprotoTypeBase, TextId[]> Marks => new()
    {
        { "at peace", (_, _, _) => { }, new Pet_DropPet.request { petIndex = 1 }, [] },
        { "in a battle", (world, one, other) => world.Battles.StartDuel(one, other), new Pet_DropPet.request { petIndex = 1 },
            [TextId.ForbiddenInBattle] },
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
    /// The rows hold delegates, which can't be written down when tests are listed, so they are made
    /// only when the test runs.
    /// </summary>
    [Theory, MemberData(nameof(Marks), DisableDiscoveryEnumeration = true)]
    public void ARuleIsAskedWhereItsMarkAllowsIt(string how, Action<World, Player, Player> begin, SprotoTypeBase request, TextId[] read)
    {
        _one.Pets[1] = new() { petIndex = 1, status = (long)PetStatus.REST };
        begin(_world, _one, _other);
        Assert.Equal(read, Ask(request));
        // Reads as (no notice) == (pet gone): the pet must leave exactly when nothing was refused,
        // so a notice alone isn't enough.
        Assert.True(read.Length == 0 == !_one.Pets.ContainsKey(1), how);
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
        // Of nine requests in one second the rule gets 0, 1 and 2. The other six bring one notice
        // together, not one each.
        Assert.Equal([TextId.TooManyRequests], Enumerable.Range(0, 9).SelectMany(dir => Ask(new Role_RoleDirChange.request { dir = dir })));
        // A second passes and the count starts again, so 9 gets through.
        _world.Pass(1);
        Assert.Empty(Ask(new Role_RoleDirChange.request { dir = 9 }));
        Assert.Equal([0, 1, 2, 9], named);
    }

    [Fact]
    public void ARuleThatFailsAnswersAndIsLogged()
    {
        var logged = new List<string>();
        _world.Stumbled = (where, _) => logged.Add(where);
        // The exception must not leave Receive: the player reads that it failed, and Stumbled gets
        // the name of the request.
        _world.On<Role_RoleDirChange.request>((_, _) => throw new InvalidOperationException());
        Assert.Equal([TextId.ActionFailed], Ask(new Role_RoleDirChange.request()));
        Assert.Equal(["Role_RoleDirChange"], logged);
    }

    [Fact]
    public void ABattleThatFailsEndsForItsPlayersAlone()
    {
        _world.Stumbled = (_, _) => { };
        _world.Battles.StartDuel(_one, _other);
        // A null among the fighters makes the battle fail from within while time passes.
        _world.Battles.Fights[0].Add(null!);
        for (var i = 0; i < 100; i++)
            _world.Pass(1);
        // The broken battle is gone, and both players are free again instead of being held in it
        // for good.
        Assert.Equal((0, (long)RoleStatus.NORMAL, (long)RoleStatus.NORMAL),
            (_world.Battles.Fights.Count, _one.Role.status, _other.Role.status));
    }
}

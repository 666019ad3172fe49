/*
 * Lists the states in which a role can be put before its windows are looked at. Make works
 * directly on the server's world, for the player and a friend. Most entries go through With, which
 * furnishes the role, applies one change and sends the role's attributes. Furnish adds only what
 * is lacking, so it can run again on the same role. Script, IsSecondRole and LosesLine carry
 * conditions that Make doesn't bring about itself.
 */
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>A role to which something unusual has happened. It is made so again before each window.</summary>
internal sealed record Situation(string Name, Action<World, Player, Player> Make)
{
    private const long Oaks = 9;
    private const int Armour = 1307, Highest = 150;

    private static readonly long[] _things = [2001, 2002, 2014, 2016, 2017, 3001, 3002, 3101, Armour, 1201, 4001, 19625, 19629, 71863];

    public static readonly Situation[] All =
    [
        new("a role with a bit of everything", Furnish),
        new("the first minute", (_, _, _) => { }),
        new("the player's second role", Furnish) { IsSecondRole = true },
        new("a full bag", With((world, me, _) =>
        {
            // Ends only because each Armour takes a place of its own; with a thing that stacks,
            // Count would stop growing.
            while (me.Items.Count < me.Role.bagNum)
                world.Bag.Put(me, world.Bag.Make(Armour, 1).First());
        })),
        new("not a coin", With((_, me, _) => me.Role.denar = me.Role.gold = me.Role.stone = me.Role.lockDenar = 0)),
        new("behind a leader", With((world, me, friend) => Gather(world, friend, me))),
        new("at the head of a team", With((world, me, friend) => Gather(world, me, friend))),
        new("dead-tired", With((_, me, _) =>
        {
            (me.Role.hp, me.Role.mp) = (0, 0);
            ChangePets(me, pet => (pet.hp, pet.battleHp) = (0, 0));
        })),
        new("no pets", With((world, me, _) => me.Pets.Values.ToList().ForEach(pet => world.Pets.Release(me, pet)))),
        new("all pets locked", With((_, me, _) => ChangePets(me, pet => pet.petLock = 1))),
        new("the highest level", With((world, me, _) =>
        {
            if (me.Role.level < Highest)
                world.Levels.Set(me, Highest);
        })),
        new("the other script", Furnish) { Script = "scn" },
        new("a line just lost and found", Furnish) { LosesLine = true },
        new("pets for sale or in the collection", With((world, me, _) =>
        {
            // The first pet stays out of it. The keys are copied because the requests may take
            // pets out of the dictionary meanwhile.
            foreach (var pet in me.Pets.Keys.Skip(1).ToList())
            {
                world.Receive(me, new PetCollect_UploadPetCollect.request { petIndex = pet }, null);
                world.Receive(me, new Other_MyPetShopGoods.request
                {
                    action = 2, petIndex = pet, currency = (long)ECurrecyType.Stone, price = 100, canCallPrice = true,
                }, null);
            }
        })),
    ];

    public string Script { get; private init; } = "tcn";
    public bool IsSecondRole { get; private init; }

    /// <summary>Under each window that has opened.</summary>
    public bool LosesLine { get; private init; }

    private static Action<World, Player, Player> With(Action<World, Player, Player> change) => (world, me, friend) =>
    {
        // Must come before the change, or it would undo it: an emptied purse, for one, would be
        // filled again.
        Furnish(world, me, friend);
        change(world, me, friend);
        me.Send(new Role_RoleInfo.request { roleAttr = me.Role });
    };

    private static void Gather(World world, Player leader, Player follower)
    {
        // Does nothing if either is in a team already, so a repeated call leaves the team as it
        // is.
        if (leader.Team == null && follower.Team == null)
            world.Teams.Form([leader, follower]);
    }

    private static void ChangePets(Player me, Action<PetInfo> change)
    {
        // The change must not add or remove pets, as the dictionary is being walked; "no pets"
        // goes over a copy instead.
        foreach (var pet in me.Pets.Values)
        {
            change(pet);
            Pets.Tell(me, pet);
        }
    }

    private static void Furnish(World world, Player me, Player friend)
    {
        const int level = 60, money = 100_000;
        foreach (var player in new[] { me, friend }.Where(player => player.Role.level < level))
            world.Levels.Set(player, level);
        world.Friends.Befriend(me.Role.rid, friend.Role.rid, isTold: false);
        // Fills each purse up to 100,000: one with 30,000 earns 70,000, one with 120,000 earns 0.
        // The minus binds before the ??, so a null from Owned also earns 0.
        foreach (var kind in new[] { ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Stone, ECurrecyType.Medal })
            world.Bag.Earn(me, (kind, Math.Max(0, money - Rules.Purse.Owned(me.Role, kind) ?? 0)));
        foreach (var kind in _things.Where(kind => !me.Items.Values.Any(item => item.itemId == kind)))
            world.Bag.Give(me, kind, 5);
        // Goes by the number of pets, not their kinds: a role with any two gets the last three,
        // and one with five or more gets none.
        foreach (var kind in new[] { 1001, 1002, 1003, 1008, 1025 }.Skip(me.Pets.Count))
            world.Pets.Give(me, world.Tables.GetMonsterByID(kind)!, level / 2);
        // TryAdd succeeds only while no family has this id, so both are enrolled just when it is
        // founded.
        if (world.Families.All.TryAdd(Oaks, new() { Id = Oaks, Name = "橡樹" }))
        {
            world.Families.Enrol(me, Oaks, GuildJob.LEADER);
            world.Families.Enrol(friend, Oaks);
        }
    }
}

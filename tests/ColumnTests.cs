/*
 * Checks the limits that World takes from the shipped tables: levels of pets, sizes of piles and
 * the use of activity points. The constructor gives each test a fresh world with these tables and
 * a player whose bag has 20 places.
 */
using Server;

namespace Tests;

/// <summary>The server keeps to the columns from which the client tells players what holds.</summary>
public sealed class ColumnTests
{
    private readonly World _world = Worlds.New();
    private readonly Player _me;

    public ColumnTests()
    {
        SampleWorld.Ship();
        _world.Tables = Common.m_Configs;
        _me = _world.Players[1];
        _me.Role.bagNum = 20;
    }

    [Theory]
    [InlineData(0, 140)]
    [InlineData(2, 150)]
    public void PetsRiseAsFarAsTheirRebirthsAllow(long rebirths, long highest)
    {
        var pet = _world.Pets.Give(_me, _world.Tables!.GetMonsterByID(1003)!, 139);
        pet.trans = rebirths;
        // The huge sum passes every level, so the pet stops at its limit and keeps no experience
        // over.
        _world.Levels.Teach(_me, pet, long.MaxValue / 4);
        Assert.Equal((highest, 0), (pet.level, pet.exp));
    }

    /// <summary>
    /// Three pieces of 2019 take three places, while 100 of 2001 fill two piles.
    /// </summary>
    [Theory]
    [InlineData(2019, 3, 3)]
    [InlineData(71863, 500, 1)]
    [InlineData(2001, 100, 2)]
    public void PilesAreAsLargeAsTheTableSays(long thing, long number, int piles)
    {
        _world.Bag.Give(_me, thing, number);
        Assert.Equal(piles, _me.Items.Count);
    }

    [Fact]
    public void ActivityPointsPayAndAreWon()
    {
        // The refused 51 takes nothing: 50 - 20 + 5 = 35.
        _world.Days.SetActive(_me, 50);
        Assert.False(_world.Bag.Pay(_me, (ECurrecyType.Active, 51)));
        Assert.True(_world.Bag.Pay(_me, (ECurrecyType.Active, 20)));
        _world.Gifts.Give(_me, new Gift(Currency: (long)ECurrecyType.Active, Amount: 5));
        Assert.Equal(35, _me.Role.active.times);
    }
}

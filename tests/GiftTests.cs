/*
 * Checks the two ways in which the world hands out gifts: GiveAll refuses a whole list when one
 * part of it finds no room, while GiveOrSend turns what finds no room into a mail. The constructor
 * ships the sample tables before the world gets them and sets bagNum to 1, so that a second kind
 * of item finds no place; FillPets does the same for pets.
 */
using Server;

namespace Tests;

/// <summary>Nothing that a role is given gets lost, however much it carries.</summary>
public sealed class GiftTests : IDisposable
{
    private const int Places = 20;

    private readonly World _world = Worlds.New();
    private readonly Player _me;
    private readonly Folder _folder = new();

    public GiftTests()
    {
        SampleWorld.Ship();
        _world.Tables = Common.m_Configs;
        _me = _world.Players[1];
        _me.Role.bagNum = 1;
    }

    public void Dispose()
    {
        _folder.Dispose();
    }

    [Fact]
    public void ComesAllAtOnceOrNotAtAll()
    {
        FillPets();
        // The item alone would fit but the pet does not; in the next list the second item does
        // not.
        Assert.False(_world.Gifts.GiveAll(_me, [new(2001), new(Pet: 1001)]));
        Assert.False(_world.Gifts.GiveAll(_me, [new(2001), new(2002)]));
        Assert.Equal((0, Places), (_me.Items.Count, _me.Pets.Count));
        Assert.True(_world.Gifts.GiveAll(_me, [new(2001, 3), new(Currency: (long)ECurrecyType.Stone, Amount: 7)]));
        Assert.Equal((3, 7), (Bag.CountOf(_me, 2001), _me.Role.stone));
    }

    [Fact]
    public void WaitsInALetterWhereThereIsNoRoom()
    {
        FillPets();
        _world.Gifts.GiveOrSend(_me, new(2001, 2));
        _world.Gifts.GiveOrSend(_me, new(2002, 4));
        _world.Gifts.GiveOrSend(_me, new(Pet: 1001));
        Assert.Equal((2, Places), (Bag.CountOf(_me, 2001), _me.Pets.Count));
        // The letter written last stands first, and 2001 has none because it went into the bag.
        Assert.Equal([(0L, 1001L), (2002, 0)], _me.Mails.Select(mail => (mail.emailAttach![0].itemId, mail.emailAttach[0].petId)));
    }

    [Fact]
    public void BringsPetsAndExperienceOfSponsors()
    {
        Assert.True(_world.Gifts.GiveAll(_me, [new(Pet: 1001), new(VipExp: 300)]));
        Assert.Equal((1001, 2), (_me.Pets.Values.Single().petId, _me.Role.vip.level));
    }

    private void FillPets()
    {
        for (var i = 0; i < Places; i++)
            _world.Pets.Give(_me, _world.Tables!.Monster[0], 1);
    }
}

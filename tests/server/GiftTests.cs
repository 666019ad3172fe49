/*
 * Checks that what a role is given ends up in its bag, among its pets or in a letter, and that
 * none of it vanishes. The constructor builds a new world for each test and leaves the role one
 * place in its bag, so that room soon runs out. GiveAll answers whether everything fits and
 * otherwise gives nothing, while Give sends what has no room by letter. Tests that need a client's
 * request hand it to _world.Receive, then count bag, pets and mails together.
 */
using Server;

namespace Tests;

/// <summary>Nothing that a role is given gets lost, however much it carries.</summary>
public sealed class GiftTests : IDisposable
{
    /// <summary>
    /// FillPets gives this many pets, after which one more finds no room.
    /// </summary>
    private const int Places = 20;

    private readonly World _world = Worlds.Shipped();
    private readonly Player _me;
    private readonly Folder _folder = new();

    public GiftTests()
    {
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
        // The first thing of both lists would fit into the empty bag by itself. The count of 0
        // below shows that it isn't handed over when its companion, a pet or a second kind of
        // thing, has no place.
        Assert.False(_world.Gifts.GiveAll(_me, [new(2001), new(Pet: 1001)]));
        Assert.False(_world.Gifts.GiveAll(_me, [new(2001), new(2002)]));
        Assert.Equal((0, Places), (_me.Items.Count, _me.Pets.Count));
        // Three of one kind share the single place, and currency needs none, so both fit.
        Assert.True(_world.Gifts.GiveAll(_me, [new(2001, 3), new(Currency: (long)ECurrecyType.Stone, Amount: 7)]));
        Assert.Equal((3, 7), (Bag.CountOf(_me, 2001), _me.Role.stone));
    }

    [Fact]
    public void WaitsInALetterWhereThereIsNoRoom()
    {
        FillPets();
        _world.Gifts.Give(_me, new Gift(2001, 2));
        _world.Gifts.Give(_me, new Gift(2002, 4));
        _world.Gifts.Give(_me, new Gift(Pet: 1001));
        Assert.Equal((2, Places), (Bag.CountOf(_me, 2001), _me.Pets.Count));
        // The letter about the pet was sent last and stands first. A thing has petId 0 and a pet
        // has itemId 0.
        Assert.Equal([(0L, 1001L), (2002, 0)], _me.Mails.Select(mail => (mail.emailAttach![0].itemId, mail.emailAttach[0].petId)));
    }

    [Fact]
    public void ALetterGivesAsMuchAsFitsAndSaysHowManyPlacesLack()
    {
        const long book = 2024;
        _me.Online = true;
        _me.Role.bagNum = 2;
        _world.News.Keep(_me, [new() { itemId = book, itemNum = 5 }, new() { itemId = 2001, itemNum = 3 }]);
        var letter = _me.Mails[0];
        Fetch();
        // Books don't pile up, so two of the five fill both places and three stay in the letter
        // with the other gift.
        Assert.Equal((2, 3L), (_me.Items.Count, letter.emailAttach![0].itemNum));
        var told = RuleTests.Heard<Other_SystemTip.request>(_me).Last(tip => tip.lanID == (long)TextId.RestStaysInLetter);
        // Three books and one pile of 2001 lack four places.
        Assert.Equal(["4"], told.paraList!);

        // Six places are just enough for five books and one pile.
        _me.Role.bagNum += 4;
        Fetch();
        Assert.Equal((5, 3), (_me.Items.Values.Count(item => item.itemId == book), Bag.CountOf(_me, 2001)));
        Assert.All(letter.emailAttach!, gift => Assert.True(gift.attachFlag));

        void Fetch() => _world.Receive(_me, new Email_FetchAttach.request { emailIndex = letter.emailIndex }, null);
    }

    /// <summary>Whoever begins anew is given another one.</summary>
    [Fact]
    public void TheFirstPetStaysWithItsRole()
    {
        _me.Online = true;
        _world.Townsfolk.Welcome(_me);
        // The copy lets the loop go on if a request changes the list of mails.
        foreach (var letter in _me.Mails.ToList())
            _world.Receive(_me, new Email_FetchAttach.request { emailIndex = letter.emailIndex }, null);
        Assert.Equal(1, Assert.Single(_me.Pets.Values).bind);
    }

    /// <summary>Room is counted for all of it together, and a pile that is begun holds what fits.</summary>
    [Theory]
    [InlineData("2001x90", "2001x200", false)]                             // two more piles beside the one there is
    [InlineData("2001x90", "2001x108", true)]
    [InlineData("", "2001x1 2002x1", true)]
    [InlineData("", "2001x1 2002x1 2004x1", false)]
    [InlineData("2001x5", "2001x60 2001x60", true)]
    [InlineData("2001x5", "2001x60 2001x60 2002x1", false)]
    public void RoomIsCountedForAllOfItTogether(string had, string given, bool fits)
    {
        _me.Role.bagNum = 2;
        // "2001x90" becomes 90 of thing 2001, and an empty text becomes an empty list.
        List<Gift> Read(string text) => [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(part => part.Split('x')).Select(part => new Gift(long.Parse(part[0]), long.Parse(part[1])))];
        _world.Gifts.Give(_me, Read(had));
        // Two places hold 90 + 108 = 198 of one kind, but not 90 + 200 = 290.
        Assert.Equal(fits, _world.Gifts.GiveAll(_me, Read(given)));
        _world.Gifts.Give(_me, Read(given));
        // Where it fits, GiveAll has given it once before Give gives it again, hence twice: 90 + 2
        // * 108 = 306. Where it doesn't, only Give counts.
        var all = Read(had).Sum(gift => gift.Number) + (fits ? 2 : 1) * Read(given).Sum(gift => gift.Number);
        Assert.Equal(all, _me.Items.Values.Sum(item => item.overlay) + _me.Mails.Sum(mail => mail.emailAttach!.Sum(gift => gift.itemNum)));
        // Equal only if no two things share a place and none lies outside places 1 and 2.
        Assert.Equal(_me.Items.Count, _me.Items.Values.Select(item => item.itemPos).Where(place => place is 1 or 2).Distinct().Count());
    }

    /// <summary>Stored worlds hold things where no window shows them.</summary>
    [Fact]
    public void WhatLiesNowhereComesBackByLetter()
    {
        _world.Bag.Give(_me, 1307, 1);
        var (armour, pet) = (_me.Items.Values.Single(), _world.Pets.Give(_me, _world.Tables.Monster[0], 33));
        (armour.itemPos, armour.itemUpLevel) = (0, 4);
        _me.Pets.Remove(pet.petIndex);
        // Key and petIndex move together to 21, one beyond the places for pets.
        _me.Pets[pet.petIndex = 21] = pet;
        _world.Read(_world.Write());
        var me = _world.Players[1];
        _world.Receive(me, new Role_RoleLogin.request { loginRid = 1 }, null);
        Assert.Empty(me.Items);
        Assert.Empty(me.Pets);

        // Stored and read a second time, so that the enclosed things must survive it as well, with
        // their levels.
        _world.Read(_world.Write());
        me = _world.Players[1];
        _world.Receive(me, new Email_NewEmailInfo.request { extra = me.Mails.Single(mail => mail.emailAttach!.Count == 2).emailIndex },
            null);
        Assert.Equal((1L, 4L, 33L),
            (me.Items.Values.Single().itemPos, me.Items.Values.Single().itemUpLevel, me.Pets.Values.Single().level));
        Assert.Empty(me.Enclosed.Values.SelectMany(letter => letter.Items));
    }

    [Fact]
    public void BringsPetsAndExperienceOfSponsors()
    {
        Assert.True(_world.Gifts.GiveAll(_me, [new(Pet: 1001), new(VipExp: 1500)]));
        Assert.Equal((1001, 2), (_me.Pets.Values.Single().petId, _me.Role.vip.level));
    }

    private void FillPets()
    {
        for (var i = 0; i < Places; i++)
            _world.Pets.Give(_me, _world.Tables.Monster[0], 1);
    }
}

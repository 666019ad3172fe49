/*
 * Fills a player's bag to the last place and checks what becomes of things that then arrive by
 * trade, box, sale, gift or battle. FillUpWith leaves one pile under test and armour in the other
 * places, so a thing finds room only on that pile or in the place it gives up. The tests then act
 * by a request through RuleTests.Ask or on the world directly, and read the outcome from the bag,
 * the mails and the tips. xUnit builds the class anew for each case, so the constructor runs
 * before every one.
 */
using Server;

namespace Tests;

/// <summary>What finds room in a bag that is full.</summary>
public sealed class FullBagTests
{
    private const long Crystal = 3004, Shard = 3003, Chest = 2012, Bundle = 71255, Armour = 1307;

    private readonly World _world = Worlds.Shipped();
    private readonly Player _ann;

    public FullBagTests()
    {
        _ann = _world.Create(new() { name = "安", imageId = 100000, headId = 1 });
        _ann.Online = true;
    }

    private ItemInfo FillUpWith(long thing, int number)
    {
        _ann.Items.Clear();
        _world.Bag.Give(_ann, thing, number);
        // Ends because armour doesn't pile: each piece takes a place of its own.
        while (Server.Bag.FreePlace(_ann) > 0)
            _world.Bag.Put(_ann, new() { itemId = Armour, overlay = 1 });
        return _ann.Items.Values.Single(item => item.itemId == thing);
    }

    /// <summary>The last piece of a pile leaves its place to what comes for it.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void WhatIsOfferedUpMakesRoom(int held, bool isTaken)
    {
        // With 1 held, offering it empties the place and the crystal moves in: counts (1, 0). With
        // 2, one shard would stay and keep the place, so the trade is refused and both remain: (0,
        // 2).
        var shards = FillUpWith(Shard, held);
        Assert.Equal(isTaken, RuleTests.Ask<Other_KillItem.response>(_ann, new Other_KillItem.request
        {
            targetId = Crystal,
            itemIndexList = [new() { index = shards.itemIndex, count = 1 }],
        }).isOK);
        Assert.Equal((isTaken ? 1 : 0, isTaken ? 0 : held),
            (_ann.Belongings.CountOf(Crystal, Aim.Use), _ann.Belongings.CountOf(Shard, Aim.Use)));
        Assert.DoesNotContain(_ann.Mails, mail => mail.emailAttach?.Exists(gift => gift.itemId == Crystal) == true);
    }

    [Theory]
    [InlineData(Chest, true)]
    [InlineData(Bundle, false)]
    public void ABoxMakesRoomForOneThing(long box, bool isOpened)
    {
        var held = FillUpWith(box, 1);
        _ = RuleTests.Ask<Item_ItemUse.response>(_ann,
            new Item_ItemUse.request { itemIndex = held.itemIndex, itemNum = 1, itemScriptId = 1082 });
        Assert.Equal(isOpened ? 0 : 1, _ann.Belongings.CountOf(box, Aim.Use));
    }

    /// <summary>Some of what may come out is money, which needs no room.</summary>
    [Fact]
    public void AFullBagDoesntChooseWhatComesOutOfABox()
    {
        var held = FillUpWith(Chest, 2);
        // Opening one chest of two leaves the other in its place, so nothing is freed. Fifty
        // tries, because a check made only after the draw would let a chest open whenever money
        // came out.
        for (var i = 0; i < 50; i++)
            _ = RuleTests.Ask<Item_ItemUse.response>(_ann,
                new Item_ItemUse.request { itemIndex = held.itemIndex, itemNum = 1, itemScriptId = 1082 });
        Assert.Equal(2, held.overlay);
    }

    [Fact]
    public void APileTakesMoreOfTheSame()
    {
        var shards = FillUpWith(Shard, 4);
        var size = Common.m_Configs.SizeOfPile(Shard);
        Assert.Equal((size - 4, 0), (_ann.Belongings.RoomFor(Shard), _ann.Belongings.RoomFor(Armour)));
        // Sell adds to the player's pile: 4 + (size - 4) fills it, and one more finds neither pile
        // nor place.
        Assert.True(_world.Bag.Sell(_ann, Shard, size - 4));
        Assert.Equal(size, shards.overlay);
        Assert.False(_world.Bag.Sell(_ann, Shard, 1));
    }

    [Fact]
    public void WhatFindsNoRoomIsSaidToBeInTheMailbox()
    {
        FillUpWith(Shard, 1);
        _world.Gifts.Give(_ann, new Gift(Chest));
        Assert.Contains(_ann.Mails, mail => mail.emailAttach?.Exists(gift => gift.itemId == Chest) == true);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_ann), tip => tip.lanID == (long)TextId.GiftsAreInMailbox
            && tip.paraList is [var things] && things.EndsWith(" × 1"));
    }

    [Fact]
    public void TheGiftOfAManorWaitsForItsMembers()
    {
        var leader = _world.Create(new() { name = "Bob" });
        leader.Online = true;
        _world.Families.Enrol(_ann, 2);
        _world.Families.Enrol(leader, 2, GuildJob.LEADER);
        FillUpWith(Shard, 1);
        Assert.True(RuleTests.Ask<NewGuild_NewGuildManorGift.response>(leader,
            new NewGuild_NewGuildManorGift.request { manorId = 2, itemId = Chest }).isOK);
        Assert.Contains(_ann.Mails, mail => mail.emailAttach?.Exists(gift => gift.itemId == Chest) == true);
    }

    [Fact]
    public void WhatABattleBringsIsNamedWhereItFindsNoRoom()
    {
        FillUpWith(Shard, 1);
        (_ann.Role.map, _ann.Role.nowPos) = (102, new() { x = 10, y = 10 });
        var beaten = Fighter.Of(_world.Tables.Monster[0], 1, Wild.FirstPlace);
        // Any stops at the first battle that brings something. None of the 40 may, yet the tip
        // below needs at least one find among them.
        var isAnyBrought = Enumerable.Range(0, 40).Any(_ => _world.Battles.Reward(_ann, [beaten], []).battleItems != null);
        Assert.False(isAnyBrought);
        Assert.Contains(RuleTests.Heard<Other_SystemTip.request>(_ann), tip => tip.lanID == (long)TextId.FindLeftBehind);
    }
}

/*
 * Checks what happens to things, pets, bounties and goods while nobody collects them: they stay in
 * their letter, go back, fail with a notice or are settled late. Where time matters, a test puts a
 * lambda over its local now into _world.Now, so adding to that local moves the world's clock.
 * Moving it settles nothing by itself; the test then has to call Pass on Letters, Bounties or
 * Market. Results are read from the players' tips and mails and from the world's own lists.
 */
using Server;

namespace Tests;

// What waits for its owner, and what the owner hears of it.
public sealed partial class PossessionTests
{
    private List<TextId> Told(Player player) =>
        [.. RuleTests.Heard<Other_SystemTip.request>(player).Select(tip => (TextId)tip.lanID)];

    /// <summary>The room that lacks is named, wherever the thing or the pet comes from.</summary>
    [Theory]
    [InlineData(true, TextId.TooManyPets)]
    [InlineData(false, TextId.BagIsFull)]
    public void WhatFindsNoRoomSaysWhichRoomLacks(bool isPet, TextId lack)
    {
        // Uids, not role ids, are what friendships and letters are keyed by here.
        var (me, friend) = (_world.Friends.UidOf(_ann), _world.Friends.UidOf(_bob));
        _world.Friends.Befriend(me, friend);
        var pets = isPet ? new Dictionary<long, PetInfo> { [1] = PetMaker.Make(Common.m_Configs.GetMonsterByID(1001)!, 1) } : [];
        var items = isPet ? [] : new Dictionary<long, ItemInfo> { [1] = new() { itemId = Armour, overlay = 1 } };
        var letter = _world.Letters.Write(friend, me, "", items: items, pets: pets);
        // Encoding and decoding gives the gifts instances of their own, so the letter and the gift
        // mail never share one object.
        _world.Gifts.Keep(_ann, [.. items.Values.Select(item => new ItemInfo(item.encode()))],
            [.. pets.Values.Select(pet => new PetInfo(pet.encode()))]);
        // Only the room under test is filled: isPet doesn't change, so one of the two loops never
        // runs its body.
        while (_ann.Pets.Count < Pets.Most && isPet)
            _world.Pets.Give(_ann, Common.m_Configs.GetMonsterByID(1001)!, 1);
        while (Server.Bag.FreePlace(_ann) > 0 && !isPet)
            _world.Bag.Put(_ann, new() { itemId = Armour, overlay = 1 });

        // The two ways of fetching word a full bag differently: the mail answers
        // RestStaysInLetter, the friend's letter BagIsFull. A lack of room for pets is TooManyPets
        // in both.
        Assert.Equal(isPet ? lack : TextId.RestStaysInLetter, WhyNot(_ann, new Email_FetchAttach.request { emailIndex = _ann.LastMail }));
        Assert.Equal(lack, WhyNot(_ann, new NewEmail_GetNewFrendThings.request
        {
            fRid = friend,
            msgUniqueIndex = letter.Text.msgUniqueIndex,
            itemUniqueIndex = isPet ? 0 : 1,
            petUniqueIndex = isPet ? 1 : 0,
        }));
        // A refusal must not empty the letter, or the thing would be lost.
        Assert.True(letter.HasThings);
    }

    [Fact]
    public void WhatNobodyTakesOutOfALetterGoesBackToItsSender()
    {
        var now = _world.Now();
        _world.Now = () => now;
        _world.Friends.Befriend(_world.Friends.UidOf(_ann), _world.Friends.UidOf(_bob));
        _world.Bag.Give(_ann, Honey, 3);
        _ann.Role.stone = _ann.Role.denar = _ann.Role.gold = 10_000;
        Say(_ann, new NewEmail_SendNewEmailMsg.request
        {
            toRid = _world.Friends.UidOf(_bob),
            msg = "給你",
            itemIndexList = new() { [1] = new() { index = _ann.Items.Keys.Single(), num = 3 } },
        });
        // The first Pass comes after 29 days and must return nothing, the second after 29 + 2 = 31
        // days and must return the parcel. The limit therefore has to lie between them.
        now += 29 * 86400;
        _world.Letters.Pass(60);
        Assert.Empty(_ann.Mails);
        now += 2 * 86400;
        _world.Letters.Pass(60);
        var letter = Assert.Single(_ann.Mails);
        Assert.Equal((long)TextId.KeptSinceNobodyTookIt, letter.systemMsgInfo!.languageId);
        Say(_ann, new Email_FetchAttach.request { emailIndex = letter.emailIndex });
        Assert.Equal(3, Server.Bag.CountOf(_ann, Honey));
        // The sender has her three back, so the receiver's letter must have lost them, or they
        // would exist twice.
        Assert.DoesNotContain(_world.Letters.To(_world.Friends.UidOf(_bob)), other => other.HasThings);
    }

    /// <summary>Once, and by letter if nobody is there to hear it.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void WhoPublishedABountyHearsThatItFailed(bool givesUp, bool isThere)
    {
        var now = _world.Now();
        _world.Now = () => now;
        var bounty = new Bounty
        {
            State = BountyState.Taken,
            Taker = _bob.Role.rid,
            Info = new() { uniqueIndex = 7, rid = _ann.Role.rid, overDate = now + 3600 },
        };
        _world.Bounties.All.Add(bounty);
        _ann.Online = isThere;
        // Emptied so that the counts below cover only what this bounty causes.
        _ann.Packets.Clear();
        _bob.Packets.Clear();
        if (givesUp)
            _world.Receive(_bob, new NewRoleWTask_GiveUpMarketWtask.request { uniqueIndex = 7 }, null);
        // The clock stands exactly on overDate for the first Pass and a minute beyond it for the
        // second. Two passes are needed to show that the failure isn't announced again.
        now += 3600;
        _world.Bounties.Pass(1);
        now += 60;
        _world.Bounties.Pass(1);
        Assert.Equal(isThere ? 1 : 0, Told(_ann).Count(text => text == TextId.BountyFailedForYou));
        Assert.Equal(isThere ? 0 : 1, _ann.Mails.Count(mail => mail.systemMsgInfo!.languageId == (long)TextId.BountyFailedForYou));
        // Who gives up knows it already; only a taker whose time ran out is told.
        Assert.Equal(givesUp ? 0 : 1, Told(_bob).Count(text => text == TextId.BountyTookTooLong));
        Assert.Equal(bounty.Info.overDate, bounty.Info.ddDate);            // the records date it by its end
    }

    /// <summary>On one machine the server stands still from evening to evening.</summary>
    [Fact]
    public void PeopleDoAndBuyAlsoWhatWasOfferedWhileNobodyCouldCome()
    {
        var now = _world.Now();
        _world.Now = () => now;
        const long stones = (long)ECurrecyType.Stone;
        var bounty = new Bounty
        {
            Since = now,
            Info = new() { rid = _ann.Role.rid, finishTime = 30, selfDate = now + 1800, rewardCurrency = stones, taxReward = 1_000_000 },
        };
        _world.Bounties.All.Add(bounty);
        // One price that finds a buyer and one that doesn't, so the test also shows that lateness
        // alone sells nothing.
        foreach (var price in new[] { 1, int.MaxValue })
            _world.Market.Goods.Add(new()
            {
                Seller = _ann.Role.rid,
                Until = now + 3600,
                Currency = stones,
                Price = price,
                Item = new() { itemId = Honey, overlay = 1 },
            });

        // Three days go by in one leap, far past the goods' hour and the bounty's half hour
        // (selfDate). A single Pass must still let the cheap good be sold and the bounty be taken,
        // not merely expire.
        now += 3 * 86400;
        _world.Market.Pass(60);
        _world.Bounties.Pass(1);
        Assert.Equal([true, false], _world.Market.Goods.Where(good => good.Seller == _ann.Role.rid).Select(good => good.IsSold));
        Assert.Equal(BountyState.Taken, bounty.State);
        now += 86400;
        _world.Bounties.Pass(1);
        // Either ending will do; what counts is that the bounty doesn't stay taken.
        Assert.True(bounty.State is BountyState.Done or BountyState.GivenUp);
        Assert.DoesNotContain(TextId.NobodyTookBounty, Told(_ann));
    }
}

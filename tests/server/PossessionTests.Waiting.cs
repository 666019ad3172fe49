/*
 * Checks what becomes of wages, gifts, paid orders and offers that a role hasn't picked up yet. A
 * test replaces the world's clock, acts through Say, Ask or the world's own services, moves the
 * clock on where a new day is needed, and then reads Ann's letters or pets. World, roles and
 * helpers such as Pet and Draw are shared with the rest of the class; xUnit builds a new instance
 * for each case, so letters don't carry over.
 */
namespace Tests;

// What was paid for or won waits until it is fetched, or comes by itself.
public sealed partial class PossessionTests
{
    /// <summary>
    /// Counted in seconds: 86400 more is the same hour of the next day, with one change of day in
    /// between.
    /// </summary>
    private const long Midday = 1_800_000_000;

    [Fact]
    public void WagesThatNobodyHasFetchedComeWithTheNextDay()
    {
        var now = Midday;
        // The clock reads the variable itself, so each later addition to now moves the world's
        // time too.
        _world.Now = () => now;
        _world.Days.Begin(_ann);
        var settings = Common.m_Configs.GetConfig();
        long Diamonds(IEnumerable<cardReward> wage) =>
            wage.Where(part => part.currencyType == (int)ECurrecyType.Diamond).Sum(part => (long)part.currencyValue);
        long Sent() => _ann.Mails.Sum(mail => mail.emailAttach!
            .Where(gift => gift.currencyType == (long)ECurrecyType.Diamond).Sum(gift => gift.currencyNum));
        (_ann.Role.monthCardTime, _ann.Role.jiCardTime) = (now + 5 * 86400, now + 9 * 86400);
        _ann.ExtraGiftFor = _ann.Role.jiCardTime;
        // Ann fetches the season card's wage herself, so the next letter holds the month card's
        // alone.
        Say(_ann, new ReCharge_GetJiCardReward.request());
        now += 86400;
        _world.Days.Begin(_ann);
        Assert.Equal(Diamonds(settings.monthCard), Sent());

        // Whoever isn't there has no wage.
        now += 30 * 86400;
        // Both cards ran out meanwhile, 5 and 9 days after the start. Owed are the wages of the
        // last day she began, one of each card, and not those of the 30 days between.
        _world.Days.Begin(_ann);
        Assert.Equal(2 * Diamonds(settings.monthCard) + Diamonds(settings.jiCard), Sent());
        now += 86400;
        _world.Days.Begin(_ann);
        Assert.Equal(2 * Diamonds(settings.monthCard) + Diamonds(settings.jiCard), Sent());
    }

    /// <summary>Those who have never looked at the war order don't know of its wage.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void TheWageOfTheWarOrderComesWithTheNextDayToWhoeverKnowsIt(bool isKnown, int letters)
    {
        var now = Midday;
        _world.Now = () => now;
        _world.Days.Begin(_ann);
        if (isKnown)
            Say(_ann, new WarOrder_ReceiveWarOrderLevelGift.request { pcRid = _ann.Role.rid, levelID = 1 });
        now += 86400;
        _world.Days.Begin(_ann);
        Assert.Equal(letters, _ann.Mails.Count);
        Say(_ann, new WarOrder_ReceiveWarOrderDayWages.request { pcRid = _ann.Role.rid });
        now += 86400;
        _world.Days.Begin(_ann);
        Assert.Equal(letters, _ann.Mails.Count);
    }

    [Fact]
    public void WhatWasNotFetchedComesInOneLetterAndOnePileOfEach()
    {
        const long stone = (long)ECurrecyType.Stone;
        _world.Now = () => Midday;
        _world.Gifts.Send(_ann, new Server.Gift(2001, 3), new Server.Gift(Pet: 1001));
        _world.Gifts.Send(_ann, new Server.Gift(2001, 2), new Server.Gift(Pet: 1001), new Server.Gift(Currency: stone, Amount: 7));
        _world.Gifts.Send(_ann, new Server.Gift(2002), new Server.Gift(Currency: stone, Amount: 1));
        // Equal things add up where they first came: 3 + 2 of 2001, 7 + 1 stones. Pets don't pile
        // and stay two entries.
        Assert.Equal([(2001L, 5L, 0L, 0L), (0, 0, 1001, 0), (0, 0, 1001, 0), (0, 0, 0, 8), (2002, 1, 0, 0)],
            Assert.Single(_ann.Mails).emailAttach!.Select(gift => (gift.itemId, gift.itemNum, gift.petId, gift.currencyNum)));
        // A day later the first letter takes nothing more in, and a second one is opened.
        _world.Now = () => Midday + 86400;
        _world.Gifts.Send(_ann, new Server.Gift(2001));
        Assert.Equal(2, _ann.Mails.Count);
    }

    [Theory]
    [InlineData(false, 200, 1)]
    [InlineData(true, 0, 0)]
    public void WhoeverPaysAfterLeavingFindsALetter(bool isDeleted, long points, int letters)
    {
        var order = Ask<Other_RechargeCashUrl.response>(_ann, new Other_RechargeCashUrl.request { num = 200, payMode = 1 }).url;
        // She leaves between order and payment. A role that still exists gets its points and a
        // letter, a deleted one neither.
        _ann.Online = false;
        if (isDeleted)
            _world.Players.Remove(_ann.Role.rid);
        _world.Payments.Pay(order);
        Assert.Equal((points, letters), (_ann.Role.cashPoint, _ann.Mails.Count));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(90 * 86400 - 30)]                                          // the last one has just run out
    public void AnotherSeasonCardTakesNoExtraGiftAway(long later)
    {
        const int month = 1, season = 2;
        var now = Midday;
        _world.Now = () => now;
        foreach (var card in new[] { month, month, month, month, season })
            Buy(card);
        // In the second case the day begins 30 seconds before the season card's 90 days are over;
        // the purchase a minute later falls 30 seconds after.
        now += later;
        _world.Days.Begin(_ann);
        _ann.Mails.Clear();
        now += 60;
        Buy(season);
        Assert.Contains(Assert.Single(_ann.Mails).emailAttach!,
            gift => gift.itemId == Common.m_Configs.GetConfig().yearMonthCardExtra[0].itemId);
        Assert.Equal(1, Ask<NewRole_MonthJiCardExtraGift.response>(_ann, new NewRole_MonthJiCardExtraGift.request { type = 1 }).status);

        void Buy(int card) => _world.Payments.Simulate(_ann, Common.m_Configs.TradeReCharge
            .Find(offer => card == month ? offer.isMonthCard : offer.isJiCard)!.ID);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void TheNewcomersGiftComesOnceItsTimeIsOver(bool isEarned, int letters)
    {
        var now = Midday;
        _world.Now = () => now;
        _ann.Since = now;
        _world.Days.Begin(_ann);
        _ann.Role.finishTasks = isEarned ? [2035, 2036, 2037] : [];
        // The tasks done within the first 40 days decide. Then they count as done in both cases,
        // and one more day must bring neither a late gift nor a second one.
        foreach (var days in new[] { 40, 1 })
        {
            now += days * 86400;
            _world.Days.Begin(_ann);
            // Too late.
            _ann.Role.finishTasks = [2035, 2036, 2037];
        }

        Assert.Equal(letters, _ann.Mails.Count(mail => mail.emailAttach!.Exists(gift => gift.petId > 0)));
    }

    [Fact]
    public void DrawnValuesWaitWhileThePetGrows()
    {
        var pet = Pet(1025, 140);
        Draw(pet);
        _world.Growth.Raise(pet, 2);
        Assert.True(TakeDraw(pet));
    }

    /// <summary>Whoever fights until he leaves hasn't seen the offer yet.</summary>
    [Fact]
    public void AnOfferedAuraWaitsForTheNextLogin()
    {
        var pet = Pet(1001, 10);
        pet.status = (long)PetStatus.BATTLE;
        _world.PetCare.OfferAura(_ann);
        // Saves the world and reads it into another, so the offer must be in what Write stores.
        // The new world has its own objects, hence the lookups by rid and petIndex.
        var next = new Server.World { Tables = _world.Tables, Now = _world.Now };
        next.Read(_world.Write());
        var ann = next.Players[_ann.Role.rid];
        next.Receive(ann, new Role_RoleLogin.request { loginRid = ann.Role.rid }, null);
        var offer = Assert.Single(RuleTests.Heard<NewPet_SendRandAruaRequest.request>(ann));
        next.Receive(ann, new NewPet_HandleRandArua.request { petIndex = offer.petIndex }, 1);
        Assert.Equal(offer.newAruaId, ann.Pets[pet.petIndex].petUseAruaId);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void ReheatResultsWaitWhereAPetKeepsItsStars(long stars, bool areKept)
    {
        var pet = Pet(1001, 140);
        pet.trans = 1;
        Say(_ann, new Pet_SaveInfo.request { petIndex = pet.petIndex, type = 1 });
        if (stars > 1)
            _world.Growth.Raise(pet, stars);
        // Added after the state was saved at one star. Going back keeps these results if the pet
        // still has one star; from two stars it drops them.
        pet.reHeatingSave = [new() { vitArg = 20, atkArg = 20, defArg = 20, dexArg = 20 }];
        Say(_ann, new Pet_SaveInfo.request { petIndex = pet.petIndex, type = -1, extra = 1 });
        Assert.Equal(areKept, pet.reHeatingSave.Count > 0);
    }
}

/*
 * Checks that ordinary requests neither destroy, duplicate nor wrongly charge for what a role
 * owns: blessings, looks, locked piles, memories, parcels, rewards, ranking places and depot
 * pages. Most tests stock _ann, send one or more requests and then compare money, piles or pet
 * values with exact numbers. Blessed prepares pets for the tests on blessings and looks, and its
 * 12 points of life come back in their sums. Where a second or third try must be refused or cost
 * nothing, the order of the requests is part of the test.
 */
using Server;

namespace Tests;

// What roles own stays theirs in ordinary play.
public sealed partial class PossessionTests
{
    private const long Blessing = 3202;

    /// <summary>
    /// Gives a resting pet of level 50 with one blessing that adds 12 life, put on by the same
    /// request a player sends.
    /// </summary>
    private PetInfo Blessed(long kind)
    {
        var pet = Pet(kind, 50);
        pet.status = (long)PetStatus.REST;
        _world.Bag.Give(_ann, Blessing, 1);
        var stone = _ann.Items.Values.Last(item => item.itemId == Blessing);
        stone.hpMaxFix = 12;
        Assert.True(Ask<NewPet_UsePetNewZf.response>(_ann,
            new NewPet_UsePetNewZf.request { petIndex = pet.petIndex, itemIndex = stone.itemIndex }).isOK);
        return pet;
    }

    [Fact]
    public void BlessingsOutlastTheirPets()
    {
        var (first, second, third) = (Blessed(1025), Blessed(1025), Blessed(1025));
        // Read with the blessing still in it, so the dropped pet must end up at exactly 12 less.
        var life = third.hpMax;
        _world.Pets.Lose(_ann, first.petIndex);
        Say(_ann, new Pet_DropPet.request { petIndex = third.petIndex });
        // Losing and dropping are two ways to part with a pet, and each gives its blessing back,
        // which makes two in the bag. The second pet, which stays, keeps its own.
        Assert.Equal((2, 0, life - 12), (Bag.CountOf(_ann, Blessing), third.petNewZfSave!.Count, third.hpMax));
        Assert.Single(second.zfSave!);
    }

    /// <summary>What looks and blessings add is there again once new values are drawn,
    /// and no more goes with a look than came with it.</summary>
    [Fact]
    public void LooksOutlastDrawnValues()
    {
        var pet = Blessed(1025);
        PetMaker.Grow(pet, 140);
        // Picks a look that adds life; with any other the sum at the end would prove nothing.
        var looks = Common.m_Configs.PetSkinConfig.First(look => Common.m_Configs.GetMonsterAttrByID(look.skinAttrID)?.hpMax > 0);
        _world.PetCare.ChangeLooks(pet, [looks.ID]);
        Draw(pet);
        Assert.True(TakeDraw(pet));
        _world.PetCare.ChangeLooks(pet, []);
        // The latest draw plus the blessing's 12, with nothing left of the look. If the draw wiped
        // out the look's life and taking the look off subtracted it again, the pet would end up
        // lower.
        Assert.Equal(_ann.MarrowDraws[pet.rankNum][^1].hp + 12, pet.hpMax);
    }

    [Fact]
    public void NothingIsSpentOnAnEgg()
    {
        var egg = Pet(1001, 1);
        egg.isFusionEgg = true;
        _ann.Role.denar = 100_000;
        foreach (var request in new SprotoTypeBase[]
        {
            new Pet_newPetReHeating.request { petIndex = egg.petIndex, action = 3, fullReheatPayMode = 1 },
            new NewPet_NewPetOneKeyLevelUp.request { petIndex = egg.petIndex, level = 80 },
            new Pet_petUpStar.request { petIndex = egg.petIndex },
        })
            Say(_ann, request);
        // None of the three requests may cost denar or raise the level while the pet is an egg.
        Assert.Equal((100_000, 1), (_ann.Role.denar, egg.level));

        // A grown pet is made perfect once, and pays once.
        egg.isFusionEgg = false;
        for (var i = 0; i < 3; i++)
            Say(_ann, new Pet_newPetReHeating.request { petIndex = egg.petIndex, action = 3, fullReheatPayMode = 1 });
        // Three requests, one price: the egg spent nothing before, so the whole difference from
        // 100,000 is a single payment.
        Assert.Equal(100_000 - Common.m_Configs.GetConfig().fullAttrDenar[0], _ann.Role.denar);
    }

    [Fact]
    public void AWeakPetIsRebornWeakButAlive()
    {
        var pet = Pet(1001, 140);
        // Multiplied before dividing, since 6 / 10 on its own is 0 in whole numbers. Life isn't
        // lowered.
        pet.physicalAttack = pet.physicalAttack * 6 / 10;
        pet.physicalDefense = pet.physicalDefense * 6 / 10;
        pet.agile = pet.agile * 6 / 10;
        _world.Strays.Renew(pet);
        // The lower bound of 1 is the point: no value may fall to zero or below.
        Assert.All([pet.hpMax, pet.physicalAttack, pet.physicalDefense, pet.agile], value => Assert.InRange(value, 1, 150));
    }

    /// <summary>The chosen pile first, and never one that is locked.</summary>
    [Theory]
    [InlineData(5, 5, 5, "0 5")]
    [InlineData(3, 5, 5, "3 5")]
    public void LockedThingsAreNotHandedIn(long free, long locked, int asked, string left)
    {
        _world.Bag.Give(_ann, Honey, free + locked);
        var pile = _ann.Items.Values.Single();
        // Splits the free part off into a pile of its own, and only then is the rest locked. With
        // 3 and 5, a pile of 8 becomes an open one of 3 and a locked one of 5.
        Say(_ann, new Other_ItemBreak.request { itemIndex = pile.itemIndex, breakNum = free });
        var other = _ann.Items.Values.Last();
        pile.itemLock = true;
        var bill = new Bill(_world, _ann);
        bill.Add(new requireInfo { itemId = Honey, itemNum = asked });
        // With 3 free and 5 asked, the bill fails although 8 are in the bag, and it takes nothing:
        // "3 5" stays. With 5 free it empties the open pile and leaves "0 5".
        Assert.Equal(free >= asked, bill.Settle());
        Assert.Equal(left, $"{other.overlay} {pile.overlay}");
    }

    [Fact]
    public void WhatATaskNeedsStays()
    {
        var thing = Common.m_Configs.Item.Find(row => row.isNotDiscarded)!.ID;
        _world.Bag.Give(_ann, thing, 1);
        var index = _ann.Items.Keys.Single();
        // Three ways out of the bag are tried in turn: deleting, discarding by script and offering
        // for sale. The thing must survive them all.
        Say(_ann, new Item_batchDelItem.request { itemIndexList = [index] });
        Say(_ann, new Item_ItemUse.request { itemIndex = index, itemNum = 1, itemScriptId = (long)EItemScripts.Discarded });
        Say(_ann, new Other_MyItemShopGoods.request { action = 2, itemIndex = index, itemNum = 1, currency = 3, price = 100 });
        Assert.Single(_ann.Items);
    }

    [Fact]
    public void MemoriesHoldNothingThatCanLeaveThePet()
    {
        var pet = Pet(1001, 140);
        (pet.trans, _ann.Role.denar) = (1, 1000);
        // A taught skill is saved with the memory and then taken from the pet. Recalling the
        // memory must not bring it back, or it could be had twice.
        pet.skills = [new() { skillId = 10, skillLevel = 1, skillType = PetMaker.Taught }];
        Say(_ann, new Pet_SaveInfo.request { petIndex = pet.petIndex, type = 1 });
        pet.skills = [];
        Say(_ann, new Pet_SaveInfo.request { petIndex = pet.petIndex, type = -1, extra = 1 });
        Assert.Empty(pet.skills!);

        // What it has learned since stays, unless it was of another level then.
        foreach (var (level, left) in new[] { (140, 50_000), (141, 0) })
        {
            (pet.level, pet.exp) = (level, 50_000);
            // The memory is of level 140. Recalled at 140, the pet keeps its 50,000 experience;
            // recalled at 141, it returns to 140 with none.
            Say(_ann, new Pet_SaveInfo.request { petIndex = pet.petIndex, type = -1, extra = 1 });
            Assert.Equal((140, left), (pet.level, pet.exp));
        }

        // Nobody pays for the same memory in another place.
        var money = _ann.Role.denar;
        Assert.Equal(TextId.StateIsKept, WhyNot(_ann, new Pet_SaveInfo.request { petIndex = pet.petIndex, type = 2 }));
        Assert.Equal(money, _ann.Role.denar);
    }

    [Fact]
    public void ParcelsOfFormerFriendsArrive()
    {
        var (ann, bob) = (_world.Friends.UidOf(_ann), _world.Friends.UidOf(_bob));
        _world.Friends.Befriend(ann, bob);
        // Level 3 serves as a mark: the parcel must arrive as the very piece that was sent, not as
        // a plain one of its kind.
        _world.Letters.Write(ann, bob, "", items: new() { [1] = new() { itemId = Armour, overlay = 1, itemUpLevel = 3 } });
        Say(_ann, new NewEmail_DelFriendByProtocal.request { fuid = bob });
        // Bob only asks for his letters and fetches nothing, so this request must itself put the
        // parcel into his bag.
        Say(_bob, new Email_NewEmailInfo.request { extra = -1 });
        Assert.Equal(3, _bob.Items.Values.Single(item => item.itemId == Armour).itemUpLevel);
    }

    [Fact]
    public void ATaskDoneByOneselfNeedsNoReward()
    {
        long group = Common.m_Configs.WtaskMarketSet.Last().taskList[0];
        // The first step of the group: its ID is the group times StepsOfGroup, plus 1.
        _ann.Tasks[group * Tasks.StepsOfGroup + 1] = new() { taskId = group * Tasks.StepsOfGroup + 1, taskStatus = 1 };
        _ann.Role.stone = 100_000;
        var offer = new RoleTaskWTask_UploadWTRoleTaskToMarket.request { taskId = group * Tasks.StepsOfGroup + 1 };
        (offer.rewardCurrency, offer.realPrice) = ((long)ECurrecyType.Stone, 90_000);
        Assert.True(Ask<RoleTaskWTask_UploadWTRoleTaskToMarket.response>(_ann, offer).isOK);
        _world.Tasks.EndLine(_ann, group);
        // The 90,000 offered must be back once the line ends. The upper end is open, as the task
        // may bring something of its own.
        Assert.InRange(_ann.Role.stone, 100_000, long.MaxValue);
        Assert.DoesNotContain(_world.Errands.All, errand => errand.Info.rid == _ann.Role.rid);
    }

    [Fact]
    public void OnlyABetterPetTakesThePlaceInTheRanking()
    {
        var kind = Common.m_Configs.PetRankData[0].ID;
        var (strong, weak) = (Pet(kind, 90), Pet(kind, 10));
        bool Enter(PetInfo pet) =>
            Ask<NewRank_NewRankUploadPet.response>(_ann, new NewRank_NewRankUploadPet.request { petIndex = pet.petIndex }).isOK;
        Assert.True(Enter(weak));
        // Kept from before the better pet enters, to stand for a list somebody still has open.
        var listed = Ask<NewRank_GetNewRankInfo.response>(_ann, new NewRank_GetNewRankInfo.request { imageId = weak.imageId }).rankList!
            .Single(row => row.rid == _ann.Role.rid);
        // The tuple is evaluated from left to right: the strong pet replaces the weak one, which
        // then can't win the place back.
        Assert.Equal((true, false), (Enter(strong), Enter(weak)));

        // Others still see the list as it was.
        var seen = new Rank_GetRankDetailInfo.request
        {
            imageId = weak.imageId,
            showRid = listed.rid,
            showPetUniqueIndex = listed.uniqueIndex,
        };
        // The old list's index must still lead to an entry, now showing the strong pet.
        Assert.Equal(strong.level, Ask<Rank_GetRankDetailInfo.response>(_ann, seen).petInfo?.level);
    }

    [Fact]
    public void VipsExchangeOnTheirOwnTermsAsOftenAsTheyMay()
    {
        var offer = Common.m_Configs.ExchangeItem.Find(row => row.requireInfosVip.Exists(need => need.vip == 1))!;
        _ann.Role.vip = new() { level = 1 };
        // Nothing is sent yet: the requests go out when the assertion walks the sequence, and
        // walking it again would send them again.
        var results = Enumerable.Range(0, 2)
            .Select(_ => Ask<Item_NewExchangeItem.response>(_ann, new Item_NewExchangeItem.request { ID = offer.ID }).result);
        Assert.Equal([1, 3], results);
    }

    /// <summary>Several may be of the same thing.</summary>
    [Fact]
    public void AnExchangeTakesOnlyTheExtrasThatWerePutIn()
    {
        const long thing = 3001;
        // The row filled below belongs to the shared tables, so the change goes through Columns,
        // which is disposed at the end of the test even if an assertion fails.
        using var columns = new Columns();
        var offer = Common.m_Configs.ExchangeItem.Find(row => row.requireInfosVip.Exists(need => need.vip == 1))!;
        // Three extras of the same thing, 3, 1 and 1. Only one piece is put in, so 9 - 1 = 8 must
        // remain; matching by kind alone could take 3 or all 5.
        columns.Fill(offer, nameof(offer.petRateInfo),
            new[] { 3, 1, 1 }.Select(number => new requireInfo { itemId = thing, itemNum = number }).ToList());
        _ann.Role.vip = new() { level = 1 };
        _world.Bag.Give(_ann, thing, 9);
        Say(_ann, new Item_NewExchangeItem.request { ID = offer.ID, useAddRateInfo = [new() { itemId = thing, itemNum = 1 }] });
        Assert.Equal(8, Bag.CountOf(_ann, thing));
    }

    [Fact]
    public void PagesOfTheSharedDepotBelongToTheAccount()
    {
        _world.Accounts.Register("ann", "secret");
        var account = _world.Accounts.Find("ann", "secret")!;
        // Creates a role on the shared account, logs it in and gives it enough denar to open
        // pages.
        Player Begin(string name)
        {
            var player = _world.Players[_world.Accounts.CreateRole(account, new() { name = name }).Rid];
            Say(player, new Role_RoleLogin.request { loginRid = player.Role.rid });
            player.Role.denar = 100_000;
            return player;
        }

        long Open(Player player) =>
            Ask<Item_NewItemDepotUnlock.response>(player, new Item_NewItemDepotUnlock.request { isPublic = true }).allPage;
        var first = Begin("第一");
        // The requests run in the order written, so the count rises from 2 to 3.
        Assert.Equal([2, 3], [Open(first), Open(first)]);
        var second = Begin("第二");
        _world.Accounts.DeleteRole(account, first.Role.rid);
        // The second role has opened none itself, and the first is deleted. An answer of 4 shows
        // that the pages are counted on the account and outlive the role that paid.
        Assert.Equal(4, Open(second));
    }
}

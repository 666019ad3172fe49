using Server;

namespace Tests;

// What rules take and give, to the piece.
public sealed partial class RefusalTests
{
    /// <summary>Who has nothing gets nothing, and who is rich pays what it costs: what changes hands stands beside it.</summary>
    public static TheoryData<string, string, TextId, Func<RefusalTests, SprotoTypeBase>> Prices => new()
    {
        { "a good", "Stone -100, 2002 +1", TextId.CurrencyLacking, t => t.Buy(t._leader) },
        { "an offer to the town", "Stone -1000", TextId.CurrencyLacking,
            t => t.Wish(new NewRoleWTask_UploadWtaskMarket.request
                { uniqueIndex = 5, realPrice = 1000, rewardCurrency = (long)ECurrecyType.Stone, finishTime = 60 }) },
        { "the deposit of a bounty", "Stone -100", TextId.CurrencyLacking,
            t => new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = t.Publish(t._leader) } },
        { "an errand", "Stone -1000", TextId.CurrencyLacking,
            t => t.Once(t.Held(8, new RoleTaskWTask_UploadWTRoleTaskToMarket.request
                { taskId = 800001, realPrice = 1000, rewardCurrency = (long)ECurrecyType.Stone })) },
        { "an errand done for somebody", "OnLine -20, Stone +1000, Active +40, 2004 -10", TextId.CurrencyLacking,
            t => new RoleTaskWTask_finishWTRoleTaskToMarket.request { uniqueIndex = t.Errand(8) } },
        { "a new beginning of a task", "Stone -2000", TextId.CurrencyLacking,
            t => t.Held(8, new Task_NewTaskGiveUp.request { taskGroup = 8 }) },
        { "all entrusted tasks of a day", "Diamond -100, Stone +15000, Active +30, 2013 +10", TextId.CurrencyLacking,
            t => t.Once(new Role_RandTask.request { type = 3 }) },
        { "loyalty", "Diamond -20", TextId.None,
            t => new Pet_NewPetAllegiance.request { petIndex = t._pet.petIndex, action = 2 } },
        { "healing", "mana -14", TextId.ManaTooLowToHeal, t => t.Heal() },
        { "a place for a skill", "Diamond -300", TextId.CurrencyLacking,
            t => new NewPet_UnlockPetSkillPos.request { petIndex = t._pet.petIndex } },
        { "a lesson", "Diamond -1500", TextId.CurrencyLacking,
            t => new NewPet_NewPetOneKeyLevelUp.request { petIndex = t._pet.petIndex, level = 80 } },
        { "a star", "Stone -1000, 3001 -2", TextId.CurrencyLacking,
            t => t.Ready(new Pet_petUpStar.request { petIndex = t._pet.petIndex }) },
        { "all that a pet can have in it", "Diamond -100", TextId.CurrencyLacking,
            t => new Pet_newPetReHeating.request { petIndex = t._pet.petIndex, action = 3, fullReheatPayMode = 1 } },
        { "the same, with medals", "Medal -150", TextId.CurrencyLacking,
            t => new Pet_newPetReHeating.request { petIndex = t._pet.petIndex, action = 3, fullReheatPayMode = 2 } },
        { "new values", "Diamond -10, 3002 -1", TextId.TicketNeeded,
            t => new NewPet_petRandAttrCale.request { petIndex = t.Pet(t._me, 1025, 140).petIndex } },
        { "a state that a pet can return to", "Diamond -100", TextId.CurrencyLacking,
            t => t.Grown(new Pet_SaveInfo.request { type = 1 }) },
        { "somebody who keeps watch", "Stone -3000", TextId.CurrencyLacking,
            t => t.Waiting(new NewPet_OneKeyMMWatch.request { costIndex = 1 }) },
        { "taking a blessing off", "Diamond -50, 3202 +1", TextId.CurrencyLacking,
            t => t.Blessed(new NewPet_DelPetNewZf.request { petIndex = t._pet.petIndex, uniqueIndex = 1 }) },
        { "a pet out of the collection", "Stone -500, 1001 +1", TextId.CurrencyLacking,
            t => t.Collected(new PetCollect_CleanPetCollectInfo.request { petId = Fox }) },
        { "a series of the collection", "Stone -2000", TextId.CurrencyLacking,
            t => t.Collected(new PetCollect_CleanPetCollectInfo.request { petId = Fox, isAll = true }) },
        { "taking a gem out", "Stone -2000, 3101 +1", TextId.CurrencyLacking,
            t => t.Set(new Item_RemoveGem.request { gemPos = 1 }) },
        { "places in the bag", "Diamond -100", TextId.CurrencyLacking, _ => new Item_UnlockBag.request() },
        { "a page of the depot", "Diamond -200", TextId.None, _ => new Item_NewItemDepotUnlock.request() },
        { "a page for pets", "Diamond -300", TextId.None, _ => new Pet_NewPetDepotUnlock.request() },
        { "something of the mall", "Diamond -60, Active +10, 71863 +2", TextId.CurrencyLacking,
            _ => new ShopMall_BuyShopMallItem.request { shopMallId = Common.m_Configs.ShopMall[0].ID, itemNum = 2 } },
        { "a quick purchase", "Diamond -10, Stone -1000, 70653 +2", TextId.CurrencyLacking,
            _ => new Item_oneKeyBuyItem.request { itemId = Common.m_Configs.OneKeyBuy[0].ID, itemNum = 2 } },
        { "a new name", "Diamond -300", TextId.CurrencyLacking, _ => new Role_NewChangeRoleName.request { newName = "安安" } },
        { "a new name for letters", "Diamond -50", TextId.CurrencyLacking,
            t => t.Named("小安", new NewEmail_ChangeNewFriendRoleInfo.request { name = "安安", headId = 1 }) },
        { "new elements", "OnLine -1000", TextId.CurrencyLacking,
            _ => new Role_changeRoleAttribute.request { currency = (long)ECurrecyType.OnLine, water = 100 } },
        { "a cheque", "Stone -525, 2090 +1", TextId.CurrencyLacking,
            _ => new NewRole_MakeCheck.request { checktType = (long)ECurrecyType.Stone, checktValue = 500 } },
        { "a parcel", "Stone -500, 2002 -2", TextId.CurrencyLacking,
            t => t.Befriended(new NewEmail_SendNewEmailMsg.request
                { toRid = t._leader.Role.rid, itemIndexList = new() { [1] = new() { index = t._honey.itemIndex, num = 2 } } }) },
        { "a family's words", "Stone -1000", TextId.CurrencyLacking,
            t => t.As(GuildJob.LEADER, new NewGuild_NewGuildChangeDeclar.request { newDecla = "一起長大。" }) },
        { "a family's badge", "Diamond -100", TextId.CurrencyLacking,
            t => t.As(GuildJob.LEADER, new NewGuild_NewGuildChangeDiyIcon.request { newDiyIcon = t._world.Families.All[2].Badge }) },
        { "a task of the war order", "Diamond -50", TextId.CurrencyLacking,
            t => t.Order(new WarOrder_HandleWarOrderTask.request { nType = 5, nTaskIndex = 0 }) },
    };

    [Theory, MemberData(nameof(Prices), DisableDiscoveryEnumeration = true)]
    public void CostsWhatStandsInTheTables(string what, string change, TextId why, Func<RefusalTests, SprotoTypeBase> ask)
    {
        var request = ask(this);
        Refuses(what, why, request);
        Rich();
        Assert.Equal($"{what}: {change}", $"{what}: {ChangeBy(request)}");
    }

    /// <summary>What somebody is given or gets back, once.</summary>
    public static TheoryData<string, string, Func<RefusalTests, SprotoTypeBase>> Gains => new()
    {
        { "a friend's parcel", "2002 +1", t => t.Parcel() },
        { "a gift with the news", "2002 +1", t => t.Announcement() },
        { "a gift by letter", "2002 +1", t => t.Mail() },
        { "what was won", "2002 +1", t => t.Won(new Lottery_LotteryDepotGet.request { itemId = Honey, itemNum = 1 }) },
        { "what a trade left over", "2002 +3", t => t.Left(new RoleTrade_GetTradeSaveItemPet.request { type = 1, index = 1 }) },
        { "the price of a good", "Stone +98", t => t.Sold(t.TakeBack(t._me)) },
        { "a good that nobody wanted", "2002 +1", t => t.TakeBack(t._me) },
        { "the price of a bounty that nobody wanted", "Stone +100",
            t => new NewRoleWTask_RestoreMarketWtask.request { uniqueIndex = t.Publish(t._me) } },
        { "the price and the deposit of one that was given up", "Stone +200",
            t => t.GivenUp(new NewRoleWTask_GetGiveUpMarketWtask.request { uniqueIndex = t.Publish(t._me) }) },
        { "the price of an errand that nobody ran", "Stone +1000", t => t.Offered(8) },
        { "a cheque's money", "Stone +500, 2090 -1", t => t.Cheque(500) },
        { "a pet of the depot for the collection", "1001 -1", t => t.Stored(new PetCollect_UploadPetCollectFromDepot.request()) },
        { "a pet of the depot", "", t => t.Stored(new NewPet_GetPetFromNewDepot.request { page = 1 }) },
        { "a pet left in the meadow", "1001 +1", t => t.Found() },
        { "a look's remains", "3003 -2, 3004 +1",
            t => t.Dressed(new PetSkin_ExtractPetSkin.request { petID = t._pet.petIndex, skinIndex = 1 }) },
    };

    [Theory, MemberData(nameof(Gains), DisableDiscoveryEnumeration = true)]
    public void ComesOnce(string what, string change, Func<RefusalTests, SprotoTypeBase> ask)
    {
        var request = ask(this);
        Assert.Equal($"{what}: {change}", $"{what}: {ChangeBy(request)}");
        Assert.Equal($"{what} again: ", $"{what} again: {ChangeBy(request)}");
    }

    private string ChangeBy(SprotoTypeBase request)
    {
        var before = Owned();
        Ask(request);
        var after = Owned();
        return string.Join(", ", after.Keys.Union(before.Keys)
            .Select(one => (Name: one, By: after.GetValueOrDefault(one) - before.GetValueOrDefault(one)))
            .Where(one => one.By != 0).Select(one => $"{one.Name} {one.By:+#;-#}"));
    }

    /// <summary>Money by its name, things and pets by the numbers of their kinds, with those in the depot.</summary>
    private Dictionary<string, long> Owned()
    {
        var depot = _world.Depots.Of(_me, isPublic: false);
        return Enum.GetValues<ECurrecyType>().Distinct().Select(kind => ($"{kind}", _me.Role.Owned(kind) ?? 0))
            .Concat(_me.Items.Values.Concat(depot.Items.Values).GroupBy(item => item.itemId)
                .Select(kind => ($"{kind.Key}", kind.Sum(item => item.overlay))))
            .Concat(_me.Pets.Values.Concat(depot.Pets.Values).GroupBy(pet => pet.petId).Select(kind => ($"{kind.Key}", (long)kind.Count())))
            .Append(("mana", _me.Role.mp)).ToDictionary();
    }

    private SprotoTypeBase Blessed(SprotoTypeBase next)
    {
        _pet.petNewZfSave = new() { [1] = new() { itemId = 3202, uniqueIndex = 1, overlay = 1, hpMaxFix = 12 } };
        return next;
    }

    /// <summary>The first name costs nothing.</summary>
    private SprotoTypeBase Named(string name, SprotoTypeBase next)
    {
        Ask(new NewEmail_ChangeNewFriendRoleInfo.request { name = name, headId = 1 });
        return next;
    }

    /// <summary>A task of the day that others may do.</summary>
    private SprotoTypeBase Wish(SprotoTypeBase next)
    {
        _me.DayTasks[5] = new() { uniqueIndex = 5, overDate = Noon + 86400, needList = [new() { type = 1, id = Honey, num = 1 }] };
        return next;
    }

    private SprotoTypeBase Held(long group, SprotoTypeBase next)
    {
        var task = group * 100_000 + 1;
        _me.Tasks[task] = new() { taskId = task, taskStatus = (long)SprotoType.TaskStatus.ACCEPT, acceptTime = Noon };
        return next;
    }

    /// <summary>Somebody else's, for which nothing but gold is missing.</summary>
    private long Errand(long group)
    {
        _me.Role.finishTasks = [group];
        _world.Bag.Give(_me, 2004, 10);
        return _world.Errands.Offer(_leader.Role.rid, group * 100_000 + 1, ECurrecyType.Stone, 1000).Info.uniqueIndex;
    }

    private SprotoTypeBase Ready(SprotoTypeBase next)
    {
        _pet.petStarExp = 1_000_000;
        _world.Bag.Give(_me, 3001, 10);
        return next;
    }

    private Pet_SaveInfo.request Grown(Pet_SaveInfo.request next)
    {
        next.petIndex = _pet.petIndex;
        (_pet.level, _pet.trans) = (140, 1);
        return next;
    }

    private NewPet_OneKeyMMWatch.request Waiting(NewPet_OneKeyMMWatch.request next)
    {
        var pet = Pet(_me, 1025, 1);
        next.petIndex = pet.petIndex;
        (pet.level, pet.levelUpLimit) = (10, [10]);
        return next;
    }

    private SprotoTypeBase Collected(SprotoTypeBase next)
    {
        var series = Common.m_Configs.PetData.Find(row => row.collectInfo.Exists(entry => entry.petId == Fox))!;
        _me.Given[series.ID] = new() { [Fox] = new(_pet.encode()) };
        return next;
    }

    private Item_RemoveGem.request Set(Item_RemoveGem.request next)
    {
        var gem = Common.m_Configs.Item.Find(row => row.type == (int)ItemType.GEM)!;
        (next.itemIndex, _honey.inslaySave) = (_honey.itemIndex, [new() { itemId = gem.ID, overlay = 1 }]);
        return next;
    }

    private SprotoTypeBase Befriended(SprotoTypeBase next)
    {
        _world.Friends.Befriend(_me.Role.rid, _leader.Role.rid);
        return next;
    }

    /// <summary>The first request also begins the day and the tasks.</summary>
    private SprotoTypeBase Once(SprotoTypeBase next)
    {
        Ask(next);
        return next;
    }

    private NewEmail_GetNewSystemThingsList.response.SystemThingInfo News => _world.Friends.PostOf(_me.Role.rid).News[0];

    private NewEmail_GetNewFrendThings.request Parcel()
    {
        var letter = _world.Letters.Write(_leader.Role.rid, _me.Role.rid, "", items: new() { [1] = new() { itemId = Honey, overlay = 1 } });
        return new() { fRid = _leader.Role.rid, msgUniqueIndex = letter.Text.msgUniqueIndex, itemUniqueIndex = 1 };
    }

    private NewEmail_GetNewFrendThings.request Announcement()
    {
        _world.News.Announce(_world.Friends.PostOf(_me.Role.rid), TextId.KeptForYou, Honey, 1);
        return new() { msgUniqueIndex = News.msgUniqueIndex };
    }

    private Email_FetchAttach.request Mail()
    {
        _world.News.Mail(_me, default, default, new EmailAttach { itemId = Honey, itemNum = 1 });
        return new() { emailIndex = _me.Mails[0].emailIndex };
    }

    private SprotoTypeBase Left(SprotoTypeBase next)
    {
        _me.SavedItems.Add(new() { itemId = Honey, overlay = 3 });
        return next;
    }

    private SprotoTypeBase Sold(SprotoTypeBase next)
    {
        Good.IsSold = true;
        return next;
    }

    private SprotoTypeBase GivenUp(SprotoTypeBase next)
    {
        Bounty.State = BountyState.GivenUp;
        return next;
    }

    private RoleTaskWTask_downloadWTRoleTaskToMarket.request Offered(long group)
    {
        var errand = _world.Errands.Offer(_me.Role.rid, group * 100_000 + 1, ECurrecyType.Stone, 1000);
        return new() { taskId = errand.Info.taskId };
    }

    private Item_ItemUse.request Cheque(long amount)
    {
        const long cheque = 2090;
        _world.Bag.Put(_me, new() { itemId = cheque, overlay = 1, checktType = (long)ECurrecyType.Stone, checktValue = amount });
        return new()
        {
            itemIndex = _me.Items.Values.Single(item => item.itemId == cheque).itemIndex,
            itemNum = 1,
            itemScriptId = Common.m_Configs.GetItemByID(cheque)!.scripts[0],
        };
    }

    private SprotoTypeBase Stored(SprotoTypeBase next)
    {
        _pet.score = 1000;
        Ask(new NewPet_SavePetToNewDepot.request { petIndex = _pet.petIndex, page = 1 });
        var place = _world.Depots.Of(_me, isPublic: false).Pets.Keys.Single();
        if (next is PetCollect_UploadPetCollectFromDepot.request collected)
            collected.uniqueIndex = place;
        else if (next is NewPet_GetPetFromNewDepot.request fetched)
            fetched.uniqueIndex = place;
        return next;
    }

    private Npc_NpcInteract.request Found()
    {
        const long stray = 77;
        _world.Strays.All.Add(new() { rid = stray, headId = Fox, map = _me.Role.map, nowPos = _me.Role.nowPos });
        return new() { npcId = stray, npcArg = new() { isPetNpc = true } };
    }

    private SprotoTypeBase Dressed(PetSkin_ExtractPetSkin.request next)
    {
        _pet.petSkinArr = [next.skinIndex];
        _world.Bag.Give(_me, 3003, 4);
        return next;
    }
}

using Server;

namespace Tests;

// What rules take and give, to the piece.
public sealed partial class RefusalTests
{
    /// <summary>Who has nothing gets nothing, and who is rich pays what it costs: what changes hands stands beside it.</summary>
    public static TheoryData<string, string, TextId, Func<RefusalTests, SprotoTypeBase>> Prices => new()
    {
        { "a good", "Stone -100, 2002 +1", TextId.TooLittleMoney, t => t.Buy(t._leader) },
        { "an offer to the town", "Stone -1000", TextId.TooLittleMoney,
            t => t.Wish(new NewRoleWTask_UploadWtaskMarket.request
                { uniqueIndex = 5, realPrice = 1000, rewardCurrency = (long)ECurrecyType.Stone, finishTime = 60 }) },
        { "the deposit of a bounty", "Stone -100", TextId.TooLittleMoney,
            t => new NewRoleWTask_GetWtaskMarket.request { uniqueIndex = t.Publish(t._leader) } },
        { "an errand", "Stone -1000", TextId.TooLittleMoney,
            t => t.Once(t.Held(8, new RoleTaskWTask_UploadWTRoleTaskToMarket.request
                { taskId = 800001, realPrice = 1000, rewardCurrency = (long)ECurrecyType.Stone })) },
        { "an errand done for somebody", "OnLine -20, Stone +1000, Active +40, 3013 -5", TextId.TooLittleMoney,
            t => new RoleTaskWTask_finishWTRoleTaskToMarket.request { uniqueIndex = t.Errand(8) } },
        { "a new beginning of a task", "Stone -2000", TextId.TooLittleMoney,
            t => t.Held(8, new Task_NewTaskGiveUp.request { taskGroup = 8 }) },
        { "all entrusted tasks of a day", "Diamond -100, Stone +5000, Active +30, 2013 +10", TextId.TooLittleMoney,
            t => t.Once(new Role_RandTask.request { type = 3 }) },
        { "loyalty", "Diamond -20", TextId.None,
            t => new Pet_NewPetAllegiance.request { petIndex = t._pet.petIndex, action = 2 } },
        { "a place for a skill", "Diamond -300", TextId.TooLittleMoney,
            t => new NewPet_UnlockPetSkillPos.request { petIndex = t._pet.petIndex } },
        { "a lesson", "Diamond -1500", TextId.TooLittleMoney,
            t => new NewPet_NewPetOneKeyLevelUp.request { petIndex = t._pet.petIndex, level = 80 } },
        { "a star", "Stone -1000, 3001 -2", TextId.TooLittleMoney,
            t => t.Ready(new Pet_petUpStar.request { petIndex = t._pet.petIndex }) },
        { "all that a pet can have in it", "Diamond -100", TextId.TooLittleMoney,
            t => new Pet_newPetReHeating.request { petIndex = t._pet.petIndex, action = 3, fullReheatPayMode = 1 } },
        { "the same, with medals", "Medal -150", TextId.TooLittleMoney,
            t => new Pet_newPetReHeating.request { petIndex = t._pet.petIndex, action = 3, fullReheatPayMode = 2 } },
        { "new values", "Diamond -10, 3002 -1", TextId.ItemsMissing,
            t => new NewPet_petRandAttrCale.request { petIndex = t.Pet(t._me, 1025, 140).petIndex } },
        { "a state that a pet can return to", "Diamond -100", TextId.TooLittleMoney,
            t => t.Grown(new Pet_SaveInfo.request { type = 1 }) },
        { "somebody who keeps watch", "Stone -3000", TextId.TooLittleMoney,
            t => t.Waiting(new NewPet_OneKeyMMWatch.request { costIndex = 1 }) },
        { "taking a blessing off", "Diamond -50, 3202 +1", TextId.TooLittleMoney,
            t => t.Blessed(new NewPet_DelPetNewZf.request { petIndex = t._pet.petIndex, uniqueIndex = 1 }) },
        { "a pet out of the collection", "Stone -500, 1001 +1", TextId.TooLittleMoney,
            t => t.Collected(new PetCollect_CleanPetCollectInfo.request { petId = Fox }) },
        { "a series of the collection", "Stone -2000", TextId.TooLittleMoney,
            t => t.Collected(new PetCollect_CleanPetCollectInfo.request { petId = Fox, isAll = true }) },
        { "taking a gem out", "Stone -2000, 3101 +1", TextId.TooLittleMoney,
            t => t.Set(new Item_RemoveGem.request { gemPos = 1 }) },
        { "places in the bag", "Diamond -100", TextId.TooLittleMoney, _ => new Item_UnlockBag.request() },
        { "a page of the depot", "Diamond -200", TextId.None, _ => new Item_NewItemDepotUnlock.request() },
        { "a page for pets", "Diamond -300", TextId.None, _ => new Pet_NewPetDepotUnlock.request() },
        { "something of the mall", "Diamond -60, Active +10, 71863 +2", TextId.TooLittleMoney,
            _ => new ShopMall_BuyShopMallItem.request { shopMallId = Common.m_Configs!.ShopMall[0].ID, itemNum = 2 } },
        { "a quick purchase", "Diamond -10, Stone -1000, 70653 +2", TextId.TooLittleMoney,
            _ => new Item_oneKeyBuyItem.request { itemId = Common.m_Configs!.OneKeyBuy[0].ID, itemNum = 2 } },
        { "a new name", "Diamond -300", TextId.TooLittleMoney, _ => new Role_NewChangeRoleName.request { newName = "安安" } },
        { "a new name for letters", "Diamond -50", TextId.TooLittleMoney,
            t => t.Named("小安", new NewEmail_ChangeNewFriendRoleInfo.request { name = "安安", headId = 1 }) },
        { "new elements", "OnLine -1000", TextId.TooLittleMoney,
            _ => new Role_changeRoleAttribute.request { currency = (long)ECurrecyType.OnLine, water = 100 } },
        { "a cheque", "Stone -525, 2090 +1", TextId.TooLittleMoney,
            _ => new NewRole_MakeCheck.request { checktType = (long)ECurrecyType.Stone, checktValue = 500 } },
        { "a parcel", "Stone -500, 2002 -2", TextId.TooLittleMoney,
            t => t.Befriended(new NewEmail_SendNewEmailMsg.request
                { toRid = t._leader.Role.rid, itemIndexList = new() { [1] = new() { index = t._honey.itemIndex, num = 2 } } }) },
        { "a family's words", "Stone -1000", TextId.TooLittleMoney,
            t => t.As(GuildJob.LEADER, new NewGuild_NewGuildChangeDeclar.request { newDecla = "一起長大。" }) },
        { "a task of the war order", "Diamond -50", TextId.TooLittleMoney,
            t => t.Order(new WarOrder_HandleWarOrderTask.request { nType = 5, nTaskIndex = 0 }) },
    };

    [Theory, MemberData(nameof(Prices), DisableDiscoveryEnumeration = true)]
    public void CostsWhatStandsInTheTables(string what, string change, TextId why, Func<RefusalTests, SprotoTypeBase> ask)
    {
        var request = ask(this);
        Refuses(what, why, request);
        Rich();
        var before = Owned();
        Ask(request);
        var after = Owned();
        Assert.Equal(what + ": " + change, what + ": " + string.Join(", ", after.Keys.Union(before.Keys)
            .Select(one => (Name: one, By: after.GetValueOrDefault(one) - before.GetValueOrDefault(one)))
            .Where(one => one.By != 0).Select(one => $"{one.Name} {one.By:+#;-#}")));
    }

    /// <summary>Money by its name, things and pets by the numbers of their kinds.</summary>
    private Dictionary<string, long> Owned() =>
        Enum.GetValues<ECurrecyType>().Distinct().Select(kind => ($"{kind}", _me.Role.Owned(kind) ?? 0))
            .Concat(_me.Items.Values.GroupBy(item => item.itemId).Select(kind => ($"{kind.Key}", kind.Sum(item => item.overlay))))
            .Concat(_me.Pets.Values.GroupBy(pet => pet.petId).Select(kind => ($"{kind.Key}", (long)kind.Count())))
            .ToDictionary();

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
        _world.Bag.Give(_me, 3013, 5);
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
        var series = Common.m_Configs!.PetData.Find(row => row.collectInfo.Exists(entry => entry.petId == Fox))!;
        _me.Given[series.ID] = new() { [Fox] = new(_pet.encode()) };
        return next;
    }

    private Item_RemoveGem.request Set(Item_RemoveGem.request next)
    {
        var gem = Common.m_Configs!.Item.Find(row => row.type == (int)ItemType.GEM)!;
        (next.itemIndex, _honey.inslaySave) = (_honey.itemIndex, [new() { itemId = gem.ID, overlay = 1 }]);
        return next;
    }

    private SprotoTypeBase Befriended(SprotoTypeBase next)
    {
        _world.Friends.Befriend(_me.Role.rid, _leader.Role.rid);
        return next;
    }
}

namespace Server;

/// <summary>What people sell, swap, make and teach.</summary>
internal sealed class Shops(World world) : Topic(world)
{
    internal const int MostAtOnce = 999;
    private const int Sure = 1000, CheapUpTo = 300;

    /// <summary>How an exchange ended, as clients know it.</summary>
    private enum Deal { Failed, Done, NotMet, Lacking, NoRoom }

    [Word("itemShopSell")]
    internal IEnumerable<SprotoTypeBase> Sell(Player player, Talk talk)
    {
        var number = talk.Chosen.itemBuyCount;
        if (number is < 1 or > MostAtOnce
            || talk.Npc.npcArgs.OrEmpty().ElementAtOrDefault((int)talk.Chosen.itemShopIndex - 1) is not { itemId: > 0 } good)
            return [Tell(TextId.NotOpenYet)];
        if (!World.Bag.HasRoom(player, good.itemId, number))
            return [Tell(TextId.BagIsFull)];
        if (!World.Bag.Pay(player, ((ECurrecyType)good.currency, good.price * number)))
            return [Tell(TextId.TooLittleMoney)];
        World.Bag.Give(player, good.itemId, number);
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Exchange(Player player, Item_NewExchangeItem.request q)
    {
        yield return new Item_NewExchangeItem.response { ID = q.ID, result = (long)Swap(player, q) };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Compose(Player player, Item_Compose.request q)
    {
        yield return new Item_Compose.response { ID = q.ID, isOK = Make(player, q.ID) };
    }

    [Rule(Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Teach(Player player, Pet_NewPetStudySkill.request q)
    {
        const long full = 1, cannot = 2;
        var offer = Tables?.GetNpcByID(q.npcId, null)?.npcArgs.OrEmpty()
            .Find(o => o.skillId > 0 && o.skillId == q.skillId && o.skillLevel == q.skillLevel);
        var pet = player.Pets.GetValueOrDefault(q.petIndex);
        long fault = 0;
        if (offer == null || pet == null || offer.skillRequire >= 1 && offer.skillRequire != pet.imageId
            || pet.skills.OrEmpty().Exists(s => s.skillId == q.skillId && s.skillLevel >= q.skillLevel))
            fault = cannot;
        else if (!World.Pets.CanLearn(pet, q.skillId))
            fault = full;
        else if (!World.Bag.Pay(player, ((ECurrecyType)offer.skillCostType, offer.skillCost)))
        {
            yield return Tell(TextId.TooLittleMoney);
            yield break;
        }
        else
        {
            pet.skills = [.. pet.skills.OrEmpty().Where(s => s.skillId != q.skillId),
                new() { skillId = q.skillId, skillLevel = q.skillLevel, skillType = PetMaker.Taught }];
            pet.score = PetMaker.Score(pet);
            Pets.Tell(player, pet);
            Pets.TellLearnt(player, pet, q.skillId, q.skillLevel);
        }

        yield return new Pet_NewPetStudySkill.response { isOK = fault == 0, ErrorTip = fault };
    }

    /// <summary>Offers that somebody makes, and the recipes of the forge.</summary>
    private ExchangeItemDefine? OfferOf(long id) =>
        Tables?.Npc.Exists(npc => npc.composeArg.OrEmpty().Contains(id)) == true
            || Tables?.ExchangeItemManage.Exists(group => group.exchangeId.Contains((int)id)) == true
        || Tables?.PetData.Exists(group => group.MakeInfo.OrEmpty().Exists(made => made.scId == id)) == true
            ? Tables.GetExchangeItemByID(id, null) : null;

    private static List<requireInfo> NeedsOf(Player player, ExchangeItemDefine offer) => offer.NeedsFor(player.Role.vip?.level ?? 0,
        player.Role.exchangeVipLimit.OrEmpty().Find(used => used.id == offer.ID)?.count);

    /// <summary>Exchanges on the terms of a VIP level are counted.</summary>
    private static bool Settle(Player player, ExchangeItemDefine offer, Bill bill)
    {
        var (role, isForVip) = (player.Role, NeedsOf(player, offer) != offer.requireInfos);
        if (!bill.Settle())
            return false;
        if (!isForVip)
            return true;
        var counts = role.exchangeVipLimit ??= [];
        if (counts.Find(used => used.id == offer.ID) is { } count)
            count.count++;
        else
            counts.Add(new() { id = offer.ID, vip = role.vip!.level, count = 1 });
        player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = role.rid, exchangeVipLimit = counts } });
        return true;
    }

    private Deal Swap(Player player, Item_NewExchangeItem.request q)
    {
        if (OfferOf(q.ID) is not { } offer)
            return Deal.NotMet;
        if (!World.Bag.HasRoom(player, offer.targetId, 1))
            return Deal.NoRoom;

        var bill = new Bill(World, player, q.itemIndexList.OrEmpty().Select(chosen => chosen.itemIndex));
        var given = q.petIndexList.OrEmpty().Select(p => player.Pets.GetValueOrDefault(p.petIndex)).OfType<PetInfo>().ToList();
        foreach (var need in NeedsOf(player, offer))
        {
            if (need is { itemId: >= 1 } or { petId: < 1, petDna: < 1 })
            {
                bill.Add(need);
                continue;
            }

            var family = Tables?.GetMonsterDNAByID(need.petDna, null)?.petID;
            for (var i = 0; i < Math.Max(1, need.petNum); i++)
            {
                if (given.Find(pet => Bill.Fits(pet, need, family)) is not { } pet || !bill.Add(pet))
                    return Deal.NotMet;
                given.Remove(pet);
                if (pet.score >= need.petPoint)
                    continue;

                // What a pet lacks in points can be made up for with money.
                if (offer.petScoreInfo.Find(price => price.petId == need.petId) is not { } price)
                    return Deal.NotMet;
                bill.Add(price.currencyType, (need.petPoint - pet.score) * price.currencyValue);
            }
        }

        var boosters = offer.petRateInfo.FindAll(booster => q.useAddRateInfo.OrEmpty().Exists(used => used.itemId == booster.itemId));
        boosters.ForEach(bill.Add);
        if (!Settle(player, offer, bill))
            return Deal.Lacking;
        if (Dice.Next(Sure) < offer.rate + boosters.Sum(booster => booster.addRate))
        {
            World.Bag.Give(player, offer.targetId, 1);
            return Deal.Done;
        }

        offer.failItem.ForEach(left => World.Bag.Give(player, left.itemId, Math.Max(1, left.itemNum)));
        return Deal.Failed;
    }

    private bool Make(Player player, long id)
    {
        if (OfferOf(id) is not { } recipe || !World.Bag.HasRoom(player, recipe.targetId, 1))
            return false;
        var bill = new Bill(World, player);
        foreach (var need in NeedsOf(player, recipe))
        {
            if (need is { itemId: >= 1 } or { petId: < 1 })
                bill.Add(need);
            else if (player.Pets.Values.Where(pet => Bill.Fits(pet, need) && pet.score >= need.petPoint).ToList() is var pets
                && (pets.Count != Math.Max(1, need.petNum) || !pets.TrueForAll(bill.Add)))
                return false;
        }

        if (!Settle(player, recipe, bill))
            return false;
        World.Bag.Give(player, recipe.targetId, 1);
        return true;
    }

    /// <summary>What people sell by the pile for stones, with its price.</summary>
    internal List<(long Id, long Price)> CheapThings() =>
    [
        .. (Tables?.Npc ?? []).SelectMany(npc => npc.npcArgs.OrEmpty())
            .Where(good => good.itemId > 0 && (ECurrecyType)good.currency == ECurrecyType.Stone && good.price <= CheapUpTo
                && Tables!.GetItemByID(good.itemId, null)?.overlay > 0)
            .Select(good => ((long)good.itemId, (long)good.price)).DistinctBy(good => good.Item1),
    ];
}

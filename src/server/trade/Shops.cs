/*
 * Lets players buy from characters, exchange things and pets, make things by recipe and have pets
 * taught. Exchange and Compose share one path: OfferOf admits the offer, Swap or Make gathers its
 * price in a Bill, Settle charges it, and Try throws the dice for the result. Swap works with what
 * the player has chosen, Make with whatever fits. Since a Bill is charged as a whole in Settle,
 * leaving Swap or Make early costs the player nothing.
 */
namespace Server;

/// <summary>What people sell, swap, make and teach.</summary>
internal sealed class Shops(World world) : Topic(world)
{
    /// <summary>
    /// The most pieces of one good in a single purchase.
    /// </summary>
    internal const int MostAtOnce = 999;
    /// <summary>
    /// Chances are counted in thousandths, so a rate of 1000 can't fail.
    /// </summary>
    private const int Sure = 1000;

    /// <summary>Sponsors are roles, and so each has its own number of exchanges on better terms.</summary>
    internal static readonly Once ForSponsors = new("exchange for sponsors", Each.Role, Per.Ever);

    /// <summary>How an exchange ended, as clients know it.</summary>
    private enum Deal { Failed, Done, NotMet, Lacking, NoRoom }

    /// <summary>
    /// The client counts goods from 1, so index 3 means the third entry. An index outside the list
    /// yields null, which fails the pattern just as a good without an item does, and both get the
    /// same refusal as a number out of range.
    /// </summary>
    [Word("itemShopSell")]
    internal IEnumerable<SprotoTypeBase> Sell(Player player, Talk talk)
    {
        var number = talk.Chosen.itemBuyCount;
        if (number is < 1 or > MostAtOnce
            || talk.Npc.npcArgs.OrEmpty().ElementAtOrDefault((int)talk.Chosen.itemShopIndex - 1) is not { itemId: > 0 } good)
            return [Tell(TextId.NotOpenYet)];
        World.Bag.Sell(player, good.itemId, number, ((ECurrecyType)good.currency, good.price * number));
        return [];
    }

    /// <summary>
    /// The result is sent as the number of the Deal, from Failed as 0 to NoRoom as 4, so the order
    /// of that enum is part of what clients rely on.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Exchange(Player player, Item_NewExchangeItem.request q)
    {
        yield return new Item_NewExchangeItem.response { ID = q.ID, result = (long)Swap(player, q) };
    }

    /// <summary>
    /// The answer knows only yes or no, so the reason goes ahead of it as a text. Failed means that
    /// the dice were against the player and the materials are gone; with the other refusals nothing
    /// has been taken.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Compose(Player player, Item_Compose.request q)
    {
        var deal = Make(player, q.ID);
        if (deal != Deal.Done)
            yield return Tell(deal switch
            {
                Deal.Lacking => TextId.ItemsMissing,
                Deal.NoRoom => TextId.BagIsFull,
                Deal.Failed => TextId.MakingFailedMaterialsUsed,
                _ => TextId.ConditionsNotMet,
            });
        yield return new Item_Compose.response { ID = q.ID, isOK = deal == Deal.Done };
    }

    [Rule(Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> Teach(Player player, Pet_NewPetStudySkill.request q)
    {
        // Its lessons reach pets wherever they are, by their own window.
        const long full = 1, cannot = 2, academy = 2794;
        var (teacher, pet) = (Tables.GetNpcByID(q.npcId), player.Pets[q.petIndex]);
        // Skill and level must both match a lesson that this teacher has.
        var offer = teacher?.npcArgs.OrEmpty().Find(o => o.skillId > 0 && o.skillId == q.skillId && o.skillLevel == q.skillLevel);
        // A skillRequire below 1 admits any pet, otherwise it must equal the pet's imageId. A pet
        // that has the skill at the same or a higher level is refused: with level 3 it can't learn
        // level 3 again, but can learn 4.
        long fault = offer == null || offer.skillRequire >= 1 && offer.skillRequire != pet.imageId
            || pet.skills.OrEmpty().Exists(s => s.skillId == q.skillId && s.skillLevel >= q.skillLevel) ? cannot
            : !player.Belongings.CanLearn(pet, q.skillId) ? full : 0;
        var isThere = q.npcId == academy || teacher != null && World.Talks.IsNear(player, teacher.map, teacher.x, teacher.y);
        // Paying stands last, so money is taken when all else holds. A fault of 0 also means that
        // an offer was found, which makes reading its price possible.
        var isOK = fault == 0 && (isThere || Refuse(player, TextId.TooFarAway))
            && World.Bag.Pay(player, ((ECurrecyType)offer!.skillCostType, offer.skillCost));
        if (isOK)
            Pets.Learn(player, pet, q.skillId, q.skillLevel);

        // Being too far away or unable to pay leaves ErrorTip at 0, with isOK false.
        yield return new Pet_NewPetStudySkill.response { isOK = isOK, ErrorTip = fault };
    }

    /// <summary>Offers that somebody makes, and the recipes of the forge.</summary>
    private ExchangeItemDefine? OfferOf(long id) =>
        Tables.Npc.Exists(npc => npc.composeArg.OrEmpty().Contains(id)) == true
            || Tables.ExchangeItemManage.Exists(group => group.exchangeId.Contains((int)id)) == true
        || Tables.PetData.Exists(group => group.MakeInfo.OrEmpty().Exists(made => made.scId == id)) == true
            ? Tables.GetExchangeItemByID(id) : null;

    /// <summary>Tells a new role what the one before it has used up.</summary>
    internal void Remember(Player player) => player.Role.exchangeVipLimit ??= [.. World.Ledger.PartsOf(player, ForSponsors)
        .Select(offer => new RoleAttr.exchangeVipLimitInfo { id = offer, count = World.Ledger.Times(player, ForSponsors, offer) })];

    private Deal Settle(Player player, ExchangeItemDefine offer, Bill bill, int luck = 0)
    {
        // Compares the lists themselves, not their contents: another list than the offer's own
        // means better terms. It is asked before charging and counting, so that the answer fits
        // the terms on which the bill was made.
        var isForVip = player.Belongings.NeedsOf(offer) != offer.requireInfos;
        // The product is entered before charging, so that a full bag is noticed while nothing has
        // been paid. Try is what hands it over.
        bill.Gain(offer.targetId, 1);
        if (bill.Charge() is not 0 and var lack)
            return lack == TextId.BagIsFull ? Deal.NoRoom : Deal.Lacking;
        // Counted before the dice are thrown, so a failed try on better terms uses one up as well.
        if (isForVip)
            Count(player, offer);
        return Try(player, offer, luck);
    }

    /// <summary>An exchange on the terms of a VIP level.</summary>
    private void Count(Player player, ExchangeItemDefine offer)
    {
        // The ledger holds the lasting count, and the list on the role is what the client sees.
        // The level is written with the first use and stays as it was when later uses raise the
        // count.
        World.Ledger.Note(player, ForSponsors, offer.ID);
        var role = player.Role;
        var counts = role.exchangeVipLimit ??= [];
        if (counts.Find(used => used.id == offer.ID) is { } count)
            count.count++;
        else
            counts.Add(new() { id = offer.ID, vip = role.vip!.level, count = 1 });
        player.TellSelf(new() { exchangeVipLimit = counts });
    }

    /// <summary>
    /// Goes through the needs one by one, matching pets from those offered. Any need left open ends
    /// it before the bill is charged.
    /// </summary>
    private Deal Swap(Player player, Item_NewExchangeItem.request q)
    {
        if (OfferOf(q.ID) is not { } offer)
            return Deal.NotMet;
        var bill = new Bill(World, player, q.itemIndexList.OrEmpty().Select(chosen => chosen.itemIndex));
        // Indexes that lead to no pet of this player give null and are dropped by OfType.
        var given = q.petIndexList.OrEmpty().Select(p => player.Pets.GetValueOrDefault(p.petIndex)).OfType<PetInfo>().ToList();
        foreach (var need in player.Belongings.NeedsOf(offer))
        {
            if (IsNoPet(need))
            {
                bill.Add(need);
                continue;
            }

            // A petNum of 0 still asks for one pet.
            for (var i = 0; i < Math.Max(1, need.petNum); i++)
            {
                if (given.Find(pet => player.Belongings.WhyNot(pet, need) == 0) is not { } pet || !bill.Add(pet))
                    return Deal.NotMet;
                // A pet meets one need only, so it leaves the list before the next is looked for.
                given.Remove(pet);
                if (pet.score >= need.petPoint)
                    continue;

                // What a pet lacks in points can be made up for with money.
                if (offer.petScoreInfo.Find(price => price.petId == need.petId) is not { } price)
                    return Deal.NotMet;
                // Each missing point has its price: a need of 500, a score of 420 and a value of
                // 10 add 800 to the bill.
                bill.Add(price.currencyType, (need.petPoint - pet.score) * price.currencyValue);
            }
        }

        // An extra counts if both item and number equal those of a booster. Remove takes the
        // matched one out, so it can't serve a second booster, and extras without a match are
        // neither charged nor used.
        var extras = q.useAddRateInfo.OrEmpty().ConvertAll(extra => (extra.itemId, extra.itemNum));
        var boosters = offer.petRateInfo.FindAll(booster => extras.Remove((booster.itemId, booster.itemNum)));
        // Boosters are paid for through the same bill, and their rates together become the luck.
        boosters.ForEach(bill.Add);
        return Settle(player, offer, bill, boosters.Sum(booster => booster.addRate));
    }

    /// <summary>Not everything succeeds that has been paid for.</summary>
    private Deal Try(Player player, ExchangeItemDefine offer, int luck)
    {
        // Rate and luck are added: 800 and 150 succeed in 950 of 1000 cases, and from 1000 on it
        // can't fail.
        if (Dice.Next(Sure) < offer.rate + luck)
        {
            World.Bag.Give(player, offer.targetId, 1);
            return Deal.Done;
        }

        // The price has been paid by now, so a failure still leaves what the offer names for it,
        // at least one of each.
        offer.failItem.ForEach(left => World.Bag.Give(player, left.itemId, Math.Max(1, left.itemNum)));
        return Deal.Failed;
    }

    /// <summary>Takes whatever fits, as nothing was chosen.</summary>
    private Deal Make(Player player, long id)
    {
        if (OfferOf(id) is not { } recipe)
            return Deal.NotMet;
        // Made without chosen places, unlike the bill in Swap.
        var bill = new Bill(World, player);
        // The pets found must be exactly as many as needed, and the bill must accept each of them;
        // one too few ends it with nothing charged.
        foreach (var need in player.Belongings.NeedsOf(recipe))
        {
            if (IsNoPet(need))
                bill.Add(need);
            else if (player.Belongings.PetsFor(need) is var pets
                && (pets.Count != Math.Max(1, need.petNum) || !pets.TrueForAll(bill.Add)))
                return Deal.NotMet;
        }

        return Settle(player, recipe, bill);
    }

    /// <summary>
    /// Things come first: a need with an itemId is one for things even if it names a pet. Without
    /// an item it is one for pets as soon as petId, petImage or petDna is at least 1.
    /// </summary>
    private static bool IsNoPet(requireInfo need) => need is { itemId: >= 1 } or { petId: < 1, petImage: < 1, petDna: < 1 };
}

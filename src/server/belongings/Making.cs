/*
 * Turns pieces and pets that a role gives up, or money, into new things. Each request looks for a
 * reason to refuse, then takes the price, and only then gives the result; its last answer comes
 * whether or not it worked. Refine and Make roll after payment, so bad luck still costs the
 * materials, while offerings and the book involve no luck. Where a Bill is used, costs and the
 * expected gain are entered before Settle, and a separate Give hands out the thing itself.
 */
namespace Server;

/// <summary>New things out of things and pets that are given for them.</summary>
internal sealed class Making(World world) : Topic(world)
{
    /// <summary>
    /// Limits the entries of one offering, not the pieces: three piles of many pieces each are
    /// still three.
    /// </summary>
    private const int MostOffered = 3;

    [Rule(Needs.FreeItem, "itemIndexA", "itemIndexB")]
    internal IEnumerable<SprotoTypeBase> Refine(Player player, Other_NewItemMake.request q)
    {
        // The indexer throws on an unknown index, so this leans on the rule above, which names
        // both fields.
        var (first, second) = (player.Items[q.itemIndexA], player.Items[q.itemIndexB]);
        var recipe = Tables.GetNewItemMakeByID((int)q.targetId);
        // The first piece must be on the recipe's list, while the second is judged by its chance
        // without any stones. Stones therefore can't make a piece usable that has no chance of its
        // own.
        var fault = recipe == null || first == second || !recipe.aList.Contains(first.itemId) || !Fits(recipe, first)
            || !Fits(recipe, second) || recipe.Chance(second.itemId, 0) <= 0 ? TextId.ConditionsNotMet
            : q.stoneNum < 0 ? TextId.ItemsMissing
            : player.Belongings.WhyNot(recipe.luckStone?.itemId ?? 0, q.stoneNum, Aim.Use);
        var isOK = fault == 0
            ? World.Bag.Pay(player, [.. recipe!.needInfo.Select(cost => ((ECurrecyType)cost.currencyType, (long)cost.currencyValue))])
            : Refuse(player, fault);
        // The roll happens only after payment, and the stones raise the chance it is held against.
        var isDone = isOK && Dice.Next(Equipment.AllRates) < recipe!.Chance(second.itemId, q.stoneNum);
        // Stones and both pieces go once the money is paid, even if the roll failed.
        if (isOK)
        {
            World.Bag.Take(player, recipe!.luckStone?.itemId ?? 0, q.stoneNum);
            World.Bag.UseUp(player, first, 1);
            World.Bag.UseUp(player, second, 1);
        }

        if (isDone)
            World.Bag.Give(player, q.targetId, 1);
        yield return new Other_NewItemMake.response { isOK = isOK, targetId = q.targetId, success = isDone };
    }

    /// <summary>
    /// Lacking gives null when the piece meets all the demands of the recipe.
    /// </summary>
    private static bool Fits(NewItemMakeDefine recipe, ItemInfo item) =>
        recipe.Lacking(item.itemId, item.physicalAttackFix, item.physicalDefenseFix, item.agileFix, item.hpMaxFix, item.inslayNum) == null;

    [Rule]
    internal IEnumerable<SprotoTypeBase> OfferUp(Player player, Other_KillItem.request q)
    {
        var given = q.itemIndexList.OrEmpty();
        var items = given.Select(one => player.Items.GetValueOrDefault(one.index)).ToList();
        var recipe = Tables.GetKillItemByID(q.targetId);
        // Find gives 0 if no piece has a fault, which is the value for no objection.
        var fault = items.ConvertAll(item => player.Belongings.WhyNot(item, Aim.Use)).Find(why => why != 0);
        // A count below 1 or above what the pile holds yields 0 units, and MayOffer refuses any
        // offering with a 0 in it. An unknown recipe or a fault leaves the list empty, which is
        // refused as well.
        var units = recipe == null || fault != 0 ? []
            : items.Zip(given, (item, one) => one.count >= 1 && one.count <= item!.overlay ? recipe.Units(item.itemId, (int)one.count) : 0)
                .ToList();
        // Without the check for distinct indices, one pile could be named twice and counted twice.
        var isOK = MayOffer(player, fault, AreDistinct(given.Select(one => one.index)), units);
        if (isOK)
        {
            var bill = new Bill(World, player);
            foreach (var (item, one) in items.Zip(given))
                bill.Add(item!, one.count);
            // The gain only goes on the bill here; the thing comes from Give, after the bill is
            // settled.
            bill.Gain(q.targetId, units.Sum());
            isOK = bill.Settle();
        }

        if (isOK)
            World.Bag.Give(player, q.targetId, units.Sum());
        yield return new Other_KillItem.response { isOK = isOK, targetId = q.targetId };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> OfferUp(Player player, Other_KillPet.request q)
    {
        // Pets may come from the role itself or from its own depot, and each entry says which.
        var (given, stored) = (q.petIndexList.OrEmpty(), World.Depots.Of(player, isPublic: false).Pets);
        var pets = given.Select(one => (one.isFromDepot ? stored : player.Pets).GetValueOrDefault(one.index)).ToList();
        var recipe = Tables.GetKillPetByID(q.targetId);
        var fault = pets.ConvertAll(pet => player.Belongings.WhyNot(pet, Aim.Exchange)).Find(why => why != 0);
        var units = recipe == null || fault != 0 ? [] : pets.ConvertAll(pet => UnitsOf(recipe, pet!));
        // Index 3 in the depot and index 3 with the role are two pets, so the place is part of the
        // comparison. Room is looked at only once the offering itself passes, so the player hears
        // one refusal at most.
        var isOK = MayOffer(player, fault, AreDistinct(given.Select(one => (one.isFromDepot, one.index))), units)
            && (player.Belongings.HasRoom(q.targetId, units.Sum()) || Refuse(player, TextId.BagIsFull));
        if (isOK)
        {
            foreach (var (pet, one) in pets.Zip(given))
            {
                // A pet from the depot has to be taken out of there here; Lose is then called for
                // it just as for one the role had with it.
                if (one.isFromDepot)
                    stored.Remove(one.index);
                World.Pets.Lose(player, pet!);
            }

            World.Bag.Give(player, q.targetId, units.Sum());
        }

        yield return new Other_KillPet.response { isOK = isOK, targetId = q.targetId };
    }

    /// <summary>
    /// The recipe gets the recycled number as a function, since only it knows the share to ask for.
    /// </summary>
    private int UnitsOf(KillPetDefine recipe, PetInfo pet) =>
        recipe.Units(pet.petId, pet.score, Tables.PetClassOf(pet.petId, pet.petStar),
            share => Tables.RecycledNumber(pet.imageId, pet.reheatTimes, share));

    /// <summary>Everything that is given must bring something.</summary>
    private static bool MayOffer(Player player, TextId fault, bool areDistinct, List<int> units) =>
        fault != 0 ? Refuse(player, fault)
            : areDistinct && units.Count > 0 && units.TrueForAll(number => number > 0) || Refuse(player, TextId.ConditionsNotMet);

    /// <summary>
    /// Four entries fail even if they all differ. An empty list passes here, but MayOffer turns it
    /// down for having no units.
    /// </summary>
    private static bool AreDistinct<T>(IEnumerable<T> given) =>
        given.ToList() is { Count: <= MostOffered } all && all.Distinct().Count() == all.Count;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Make(Player player, ItemHandle_NewItemForNewHandle.request q)
    {
        // A recipe counts only if an NPC who opens this window lists its target; otherwise it
        // isn't looked up, and the player hears that it isn't open yet.
        var isOffered = Tables.Npc.Exists(npc => npc.openUIName == "UICaiLiaoHeChengScreen"
            && npc.composeArg.OrEmpty().Contains(q.targetId)) == true;
        var recipe = isOffered ? Tables.GetItemMakeForNewByID((int)q.targetId) : null;
        // Starts as a failure and is sent last on every path, after the message that gives the
        // reason.
        var answer = new ItemHandle_NewItemForNewHandle.response { isOK = false, targetId = q.targetId };
        if (recipe == null)
            yield return Tell(TextId.NotOpenYet);
        else if (Chosen(player, recipe, q, out var chosen) is not 0 and var fault)
            yield return Tell(fault);
        else if (q.useRateItemNum < 0 || q.useRateItemNum > 0 && recipe.addRate is not { itemId: > 0 })
            yield return Tell(TextId.ItemUselessNow);
        else
        {
            // Paying comes first, and the roll is skipped if it fails. With a rate of 40 and three
            // boosters of 10 each, rolls below 70 succeed; from 100 on it can't fail.
            answer.isOK = PayFor(player, recipe, chosen, (int)q.useRateItemNum);
            answer.isSuccess = answer.isOK
                && Dice.Next(Equipment.AllRates) < recipe.okRate + q.useRateItemNum * (recipe.addRate?.rate ?? 0);
            if (answer.isSuccess)
                World.Bag.Give(player, q.targetId, 1);
        }

        yield return answer;
    }

    /// <summary>Makes a thing by a recipe of the book, for its materials or for stone coins.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> MakeByBook(Player player, Item_ItemBook.request q)
    {
        const long forMoney = 999;
        // An unknown ID gives a null recipe and an empty price. That bill is never settled, since
        // the recipe is checked first below.
        var (recipe, bill) = (Tables.GetItemBookByID(q.ID), new Bill(World, player));
        if (q.extra == forMoney)
            bill.Add((currencyEnum)ECurrecyType.Stone, recipe?.okprice.currencyValue ?? 0);
        else
            recipe?.needItem.ForEach(need => bill.Add(new requireInfo
            {
                itemId = need.itemId,
                itemNum = need.itemNum,
                currencyType = (currencyEnum)need.currencyType,
                currencyValue = need.currencyValue,
            }));
        bill.Gain(recipe?.itemId ?? 0, 1);
        var isDone = recipe == null ? Refuse(player, TextId.NotOpenYet) : bill.Settle();
        if (isDone)
            World.Bag.Give(player, recipe!.itemId, 1);
        yield return new Item_ItemBook.response { success = isDone, itemId = recipe?.itemId ?? 0 };
    }

    /// <summary>One thing for each list of the recipe. Says why not, or 0.</summary>
    private static TextId Chosen(Player player, ItemMakeForNewDefine recipe, ItemHandle_NewItemForNewHandle.request q,
        out List<ItemInfo> chosen)
    {
        // Holds only part of the pieces when a fault is returned, so it may be used only after a
        // 0.
        chosen = [];
        foreach (var (fitting, index) in new[] { (recipe.aList, q.aItemIndex), (recipe.bList, q.bItemIndex), (recipe.cList, q.cItemIndex) })
        {
            // An empty list means the recipe has no need of this slot, and the index sent for it
            // is ignored.
            if (fitting.Count == 0)
                continue;
            var item = player.Items.GetValueOrDefault(index);
            // One piece can't fill two slots, even if it would fit both.
            if (item == null || chosen.Contains(item))
                return TextId.PutMaterialsInFirst;
            if (player.Belongings.WhyNot(item, Aim.Use) is not 0 and var fault)
                return fault;
            // Only the first entry with this item's ID is tried. If there is none, the comparison
            // with true fails too, and the piece is unfit.
            if (fitting.Find(f => f.itemId == item.itemId)?.IsMetBy(item.hpMaxFix, item.physicalAttackFix,
                item.physicalDefenseFix, item.agileFix) != true)
                return TextId.MaterialUnfit;
            chosen.Add(item);
        }

        return 0;
    }

    /// <summary>What has been chosen doesn't pay the costs as well.</summary>
    private bool PayFor(Player player, ItemMakeForNewDefine recipe, List<ItemInfo> chosen, int boosters)
    {
        var bill = new Bill(World, player);
        chosen.ForEach(piece => bill.Add(piece, 1));
        // Entered before the roll, so the bill is settled with the new thing in it even if the
        // making fails afterwards.
        bill.Gain(recipe.ID, 1);
        foreach (var cost in recipe.extraNeed)
            bill.Add(new requireInfo
            {
                itemId = cost.itemId,
                itemNum = cost.itemNum,
                currencyType = (currencyEnum)cost.currencyType,
                currencyValue = cost.currencyValue,
            });
        // Make has already refused boosters for a recipe that names no item for them, so addRate
        // can't be null here.
        if (boosters > 0)
            bill.Add(new requireInfo { itemId = recipe.addRate!.itemId, itemNum = boosters });
        return bill.Settle();
    }
}

/*
 * Makes new things, either out of up to three chosen ones with a chance of failure (MakeNew) or
 * from a book recipe that can't fail once paid for (MakeByBook). MakeNew has Chosen match the
 * picked things to the recipe's lists, then PayFor takes them with the extra costs, and only then
 * rolls the dice. Both look for room before paying. In the recipes' needs an itemId below 1 marks
 * a price in money instead of a thing.
 */
namespace Server;

// New things out of up to three that the player chooses.
public sealed partial class World
{
    internal static IEnumerable<SprotoTypeBase> MakeNew(Player player, ItemHandle_NewItemForNewHandle.request q)
    {
        var world = player.World;
        // The target must be among what some NPC with this screen composes; otherwise recipe stays
        // null and the answer is a plain failure.
        var isOffered = world.Tables?.Npc.Exists(npc => npc.openUIName == "UICaiLiaoHeChengScreen" && npc.composeArg.OrEmpty().Contains(q.targetId)) == true;
        var recipe = isOffered ? world.Tables!.GetItemMakeForNewByID((int)q.targetId, null) : null;
        var answer = new ItemHandle_NewItemForNewHandle.response { isOK = false, targetId = q.targetId };
        if (recipe != null && world.HasRoom(player, q.targetId, 1) && Chosen(player, recipe, q) is { } chosen)
        {
            // The number asked for is cut to what the player owns, and to 0 if the recipe has no
            // booster.
            var boosters = recipe.addRate is { itemId: > 0 } ? Math.Clamp(q.useRateItemNum, 0, CountOf(player, recipe.addRate.itemId)) : 0;
            answer.isOK = world.PayFor(player, recipe, chosen);
            // isOK says that the price was paid, isSuccess that the roll also succeeded. An okRate
            // of 3000 with 2 boosters of 500 wins on rolls below 4000. After a lost roll, the
            // things and boosters are gone all the same.
            answer.isSuccess = answer.isOK && world._dice.Next(AllRates) < recipe.okRate + boosters * (recipe.addRate?.rate ?? 0);
            if (answer.isOK && boosters > 0)
                world.Take(player, recipe.addRate!.itemId, boosters);
            if (answer.isSuccess)
                world.Give(player, q.targetId, 1);
        }

        yield return answer;
    }

    /// <summary>Makes a thing by a recipe of the book, for its materials or for stone coins.</summary>
    internal static IEnumerable<SprotoTypeBase> MakeByBook(Player player, Item_ItemBook.request q)
    {
        const long forMoney = 999;
        var world = player.World;
        var recipe = world.Tables?.GetItemBookByID(q.ID, null);
        // Payment stands last in either branch, so no money leaves while room or materials are
        // lacking.
        var isDone = recipe != null && world.HasRoom(player, recipe.itemId, 1) && (q.extra == forMoney
            ? world.Pay(player, (ECurrecyType.Stone, recipe.okprice.currencyValue))
            : recipe.needItem.TrueForAll(need => need.itemId < 1 || CountOf(player, need.itemId) >= need.itemNum)
                && world.Pay(player, [.. recipe.needItem.Where(need => need.itemId < 1).Select(need => ((ECurrecyType)need.currencyType, (long)need.currencyValue))]));
        // The materials were only counted above; they are taken once the money has been paid.
        // Paying with stone coins spares them.
        if (isDone && q.extra != forMoney)
            recipe!.needItem.FindAll(need => need.itemId >= 1).ForEach(need => world.Take(player, need.itemId, need.itemNum));
        if (isDone)
            world.Give(player, recipe!.itemId, 1);
        yield return new Item_ItemBook.response { success = isDone, itemId = recipe?.itemId ?? 0 };
    }

    /// <summary>One thing for each list of the recipe, or nothing at all.</summary>
    internal static List<ItemInfo>? Chosen(Player player, ItemMakeForNewDefine recipe, ItemHandle_NewItemForNewHandle.request q)
    {
        var chosen = new List<ItemInfo>();
        foreach (var (fitting, index) in new[] { (recipe.aList, q.aItemIndex), (recipe.bList, q.bItemIndex), (recipe.cList, q.cItemIndex) })
        {
            // An empty list asks for nothing. If all three are empty, the result is an empty list,
            // not null, and MakeNew goes on.
            if (fitting.Count == 0)
                continue;
            // The thing must be in the bag, unlocked, not picked for an earlier list, and meet the
            // condition set for its itemId. One miss rejects the whole choice.
            if (player.Items.GetValueOrDefault(index) is not { itemStorge: (long)ItemStorge.BAG, itemLock: false } item || chosen.Contains(item)
                || fitting.Find(f => f.itemId == item.itemId)?.IsMetBy(item.hpMaxFix, item.physicalAttackFix, item.physicalDefenseFix, item.agileFix) != true)
                return null;
            chosen.Add(item);
        }

        return chosen;
    }

    internal bool PayFor(Player player, ItemMakeForNewDefine recipe, List<ItemInfo> chosen)
    {
        var things = recipe.extraNeed.FindAll(need => need.itemId >= 1);
        // Chosen things can't also count as extra material: of 5 owned with 1 chosen, 4 remain to
        // meet the need. Pay comes after this check, and nothing is taken if either fails.
        if (!things.TrueForAll(need => CountOf(player, need.itemId) - chosen.Count(item => item.itemId == need.itemId) >= need.itemNum)
            || !Pay(player, [.. recipe.extraNeed.Where(need => need.itemId < 1).Select(need => ((ECurrecyType)need.currencyType, (long)need.currencyValue))]))
            return false;
        chosen.ForEach(item => Take(player, item, 1));
        things.ForEach(need => Take(player, need.itemId, need.itemNum));
        return true;
    }
}

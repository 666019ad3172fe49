namespace Server;

// New things out of up to three that the player chooses.
public sealed partial class World
{
    internal static IEnumerable<SprotoTypeBase> MakeNew(Player player, ItemHandle_NewItemForNewHandle.request q)
    {
        var world = player.World;
        var isOffered = world.Tables?.Npc.Exists(npc => npc.openUIName == "UICaiLiaoHeChengScreen" && npc.composeArg.OrEmpty().Contains(q.targetId)) == true;
        var recipe = isOffered ? world.Tables!.GetItemMakeForNewByID((int)q.targetId, null) : null;
        var answer = new ItemHandle_NewItemForNewHandle.response { isOK = false, targetId = q.targetId };
        if (recipe != null && world.HasRoom(player, q.targetId, 1) && Chosen(player, recipe, q) is { } chosen)
        {
            var boosters = recipe.addRate is { itemId: > 0 } ? Math.Clamp(q.useRateItemNum, 0, CountOf(player, recipe.addRate.itemId)) : 0;
            answer.isOK = world.PayFor(player, recipe, chosen);
            answer.isSuccess = answer.isOK && world._dice.Next(AllRates) < recipe.okRate + boosters * (recipe.addRate?.rate ?? 0);
            if (answer.isOK && boosters > 0)
                world.Take(player, recipe.addRate!.itemId, boosters);
            if (answer.isSuccess)
                world.Give(player, q.targetId, 1);
        }

        yield return answer;
    }

    /// <summary>One thing for each list of the recipe, or nothing at all.</summary>
    private static List<ItemInfo>? Chosen(Player player, ItemMakeForNewDefine recipe, ItemHandle_NewItemForNewHandle.request q)
    {
        var chosen = new List<ItemInfo>();
        foreach (var (fitting, index) in new[] { (recipe.aList, q.aItemIndex), (recipe.bList, q.bItemIndex), (recipe.cList, q.cItemIndex) })
        {
            if (fitting.Count == 0)
                continue;
            if (player.Items.GetValueOrDefault(index) is not { itemStorge: (long)ItemStorge.BAG, itemLock: false } item || chosen.Contains(item)
                || fitting.Find(f => f.itemId == item.itemId)?.IsMetBy(item.hpMaxFix, item.physicalAttackFix, item.physicalDefenseFix, item.agileFix) != true)
                return null;
            chosen.Add(item);
        }

        return chosen;
    }

    private bool PayFor(Player player, ItemMakeForNewDefine recipe, List<ItemInfo> chosen)
    {
        var things = recipe.extraNeed.FindAll(need => need.itemId >= 1);
        if (!things.TrueForAll(need => CountOf(player, need.itemId) - chosen.Count(item => item.itemId == need.itemId) >= need.itemNum)
            || !Pay(player, [.. recipe.extraNeed.Where(need => need.itemId < 1).Select(need => ((ECurrecyType)need.currencyType, (long)need.currencyValue))]))
            return false;
        chosen.ForEach(item => Take(player, item, 1));
        things.ForEach(need => Take(player, need.itemId, need.itemNum));
        return true;
    }
}

/*
 * Turns two items from a player's bag into a new one by a recipe: Refine checks the request and
 * takes the payment, rolls against the recipe's chance, and uses up both items and the stones
 * whether or not the roll succeeds.
 */
namespace Server;

// Equipment that is made out of other equipment.
public sealed partial class World
{
    internal static IEnumerable<SprotoTypeBase> Refine(Player player, Other_NewItemMake.request q)
    {
        var (world, first, second) = (player.World, player.Items.GetValueOrDefault(q.itemIndexA), player.Items.GetValueOrDefault(q.itemIndexB));
        var recipe = world.Tables?.GetNewItemMakeByID((int)q.targetId, null);
        // Pay stands last since it takes the money, so that a request refused before it costs
        // nothing. With no stones asked for, luckStone isn't read.
        var isOK = recipe != null && first != second && recipe.aList.Contains(first?.itemId ?? 0) && Fits(recipe, first) && Fits(recipe, second) && recipe.Chance(second!.itemId, 0) > 0
            && q.stoneNum >= 0 && (q.stoneNum == 0 || CountOf(player, recipe.luckStone.itemId) >= q.stoneNum)
            && world.Pay(player, [.. recipe.needInfo.Select(cost => ((ECurrecyType)cost.currencyType, (long)cost.currencyValue))]);
        // A refused request rolls no dice, and a roll equal to the chance already fails.
        var isDone = isOK && world._dice.Next(AllRates) < recipe!.Chance(second!.itemId, q.stoneNum);
        if (isOK)
        {
            world.Take(player, recipe!.luckStone?.itemId ?? 0, q.stoneNum);
            world.Take(player, first!, 1);
            world.Take(player, second!, 1);
        }

        if (isDone)
            world.Give(player, q.targetId, 1);
        yield return new Other_NewItemMake.response { isOK = isOK, targetId = q.targetId, success = isDone };
    }

    internal static bool Fits(NewItemMakeDefine recipe, ItemInfo? item) => item is { itemStorge: (long)ItemStorge.BAG, itemLock: false }
        && recipe.Lacking(item.itemId, item.physicalAttackFix, item.physicalDefenseFix, item.agileFix, item.hpMaxFix, item.inslayNum) == null;
}

/*
 * Writes a role's six resistances into labels. Show reads them from the role; where equipment is
 * to be hidden, TakeOffHidden first subtracts its part in place, and otherwise the bonus from
 * vitality is added to the text. The kinds, the values and the labels share one order.
 */
namespace Client;

/// <summary>What a role withstands besides blows. Some worlds keep the part of some equipment to themselves.</summary>
internal static class Resistances
{
    /// <summary>
    /// The index of a kind here is its index in values and labels, so all three must be reordered
    /// together.
    /// </summary>
    private static readonly GemAddType[] _kinds =
        [GemAddType.POSION, GemAddType.CHAOS, GemAddType.PARALYSIS, GemAddType.SLEEP, GemAddType.STONE, GemAddType.DRUNK];

    /// <summary>The labels stand for poison, chaos, paralysis, sleep, stone and drink.</summary>
    public static void Show(Role role, params Label[] labels)
    {
        var (attr, isHidden) = (role.roleAttr, DataManager.Instance.isHideRoleKx());
        long[] values = [attr.poisonResist, attr.chaosResist, attr.paralysisResist, attr.sleepResist, attr.stoneResist, attr.drunkResist];
        if (isHidden)
            TakeOffHidden(role, values);
        // At least six labels are needed. With value 20 and vitality 100 the bonus is 100 * 40 /
        // 627, shown as 6.38 beside the 20; in hidden mode only the plain number appears.
        for (var i = 0; i < values.Length; i++)
            labels[i].Text = isHidden ? $"{values[i]}" : WithBonus(values[i], attr.vitality);
    }

    /// <summary>Vitality strengthens all of them alike.</summary>
    public static string WithBonus(long value, long vitality) => $"{value}+<color=#fff008>({vitality * 40 / 627f:f2})</color>";

    private static void TakeOffHidden(Role role, long[] values)
    {
        var shown = Common.m_Configs.GetConfig().KxSeeItemTypeList;
        for (var place = ItemStorge.WEAPON; place <= ItemStorge.AMULET; place++)
        {
            // Passes over an empty place, an item without a configuration row, and the types whose
            // part may be seen.
            if (DataManager.Instance.GetBagNewItemData(place, role.roleAttr.rid).FirstOrDefault() is not { } item
                || Common.m_Configs.GetItemByID(item.itemId) is not { } row || shown.Contains(row.type))
                continue;
            foreach (var line in NetDataManager.Instance.GetItemAttributes(item, true))
            {
                // Other attributes give -1 and are skipped. SLEEP has index 3, so a line with fix
                // 5 turns a sleep value of 20 into 15.
                if (Array.IndexOf(_kinds, line.type) is >= 0 and var kind)
                    values[kind] -= line.fix;
            }
        }
    }
}

/*
 * Lists an item's attributes as lines to show: the ranges its kind may have, or the values that
 * one held item has. ItemAttributeSource.All ties each attribute to its columns, its held value
 * and its name. Both GetItemAttributes methods walk fixed arrays of types, look each type up in
 * All and leave out what is zero. ShowsResistances decides whether the resistances follow. A type
 * put into the arrays needs an entry in All, or the lookup throws.
 */
namespace Client;

/// <summary>One line of an item's attributes.</summary>
public class ItemAttribute
{
    /// <summary>
    /// Lines made from a row carry min and max, lines of a held item carry fix. Only the attack
    /// count of a held item has all three.
    /// </summary>
    public long max, min, fix, add;
    public string name = "";
    public GemAddType type;
}

/// <summary>Where an attribute stands: its range in the row of an item, its value in an item that somebody holds, and its name.</summary>
internal sealed record ItemAttributeSource(Func<ItemDefine, int> Min, Func<ItemDefine, int> Max, Func<ItemInfo, long>? Value, TextId Name)
{
    /// <summary>
    /// Hit and block have one column for both ends of the range and no held value. For them ValueOf
    /// takes the row's Max, or 0 without a row. A held value of 0 stays 0 and doesn't fall back.
    /// </summary>
    public static readonly Dictionary<GemAddType, ItemAttributeSource> All = new()
    {
        [GemAddType.HP] = new(r => r.hpMin, r => r.hpMax, i => i.hpMaxFix, TextId.Life),
        [GemAddType.MP] = new(r => r.mpMin, r => r.mpMax, i => i.mpMaxFix, TextId.Mana),
        [GemAddType.SP] = new(r => r.spMin, r => r.spMax, i => i.spMaxFix, TextId.Anger),
        [GemAddType.ATTACK] = new(r => r.physicalAttackMin, r => r.physicalAttackMax, i => i.physicalAttackFix, TextId.Attack),
        [GemAddType.DEFENSE] = new(r => r.physicalDefenseMin, r => r.physicalDefenseMax, i => i.physicalDefenseFix, TextId.Defence),
        [GemAddType.AGILE] = new(r => r.agileMin, r => r.agileMax, i => i.agileFix, TextId.Agility),
        [GemAddType.DODGE] = new(r => r.physicalDodgeMin, r => r.physicalDodgeMax, i => i.physicalDodgeFix, TextId.Dodge),
        [GemAddType.HIT] = new(r => r.physicalHitFix, r => r.physicalHitFix, null, TextId.Hit),
        [GemAddType.CRIT] = new(r => r.physicalCritMin, r => r.physicalCritMax, i => i.physicalCritFix, TextId.Critical),
        [GemAddType.BLOCK] = new(r => r.blockFix, r => r.blockFix, null, TextId.Block),
        [GemAddType.POSION] = new(r => r.poisonResistMin, r => r.poisonResistMax, i => i.poisonResistFix, TextId.PoisonResistance),
        [GemAddType.CHAOS] = new(r => r.chaosResistMin, r => r.chaosResistMax, i => i.chaosResistFix, TextId.ConfusionResistance),
        [GemAddType.PARALYSIS] =
            new(r => r.paralysisResistMin, r => r.paralysisResistMax, i => i.paralysisResistFix, TextId.ParalysisResistance),
        [GemAddType.SLEEP] = new(r => r.sleepResistMin, r => r.sleepResistMax, i => i.sleepResistFix, TextId.SleepResistance),
        [GemAddType.STONE] = new(r => r.stoneResistMin, r => r.stoneResistMax, i => i.stoneResistFix, TextId.StoneResistance),
        [GemAddType.DRUNK] = new(r => r.drunkResistMin, r => r.drunkResistMax, i => i.drunkResistFix, TextId.DrunkResistance),
        [GemAddType.DIZZINESS] =
            new(r => r.dizzinessResistMin, r => r.dizzinessResistMax, i => i.dizzinessResistFix, TextId.DizzyResistance),
        [GemAddType.BARRIER] = new(r => r.barrierResistMin, r => r.barrierResistMax, i => i.barrierResistFix, TextId.MagicResistance),
        [GemAddType.LUCK] = new(r => r.luckMin, r => r.luckMax, i => i.luckFix, TextId.Luck),
        [GemAddType.CHARM] = new(r => r.charmMin, r => r.charmMax, i => i.charmFix, TextId.Charm),
        [GemAddType.ATTACKCOUNT] = new(r => r.attackCountMin, r => r.attackCountMax, i => i.attackCountFix, TextId.AttackCount),
    };

    /// <summary>An item without a value of its own has that of its row.</summary>
    public long ValueOf(ItemInfo item) => Value?.Invoke(item) ?? (Common.m_Configs.GetItemByID(item.itemId) is { } row ? Max(row) : 0);
}

public partial class NetDataManager
{
    /// <summary>
    /// The order here is the order of the lines.
    /// </summary>
    private static readonly GemAddType[] _attributes =
    [
        GemAddType.HP, GemAddType.MP, GemAddType.ATTACKCOUNT, GemAddType.ATTACK, GemAddType.DEFENSE, GemAddType.AGILE,
        GemAddType.SP, GemAddType.LUCK, GemAddType.CHARM, GemAddType.DODGE, GemAddType.CRIT,
    ];

    private static readonly GemAddType[] _resistances =
        [GemAddType.POSION, GemAddType.PARALYSIS, GemAddType.SLEEP, GemAddType.STONE, GemAddType.DRUNK, GemAddType.CHAOS,
            GemAddType.DIZZINESS, GemAddType.BARRIER];

    /// <summary>
    /// Held items show the same resistances with the last two swapped. Static fields are set in the
    /// order they are written, so this must stay below _resistances, which it slices.
    /// </summary>
    private static readonly GemAddType[] _resistancesHeld = [.. _resistances[..6], GemAddType.BARRIER, GemAddType.DIZZINESS];

    /// <summary>What an item of this kind may have.</summary>
    public List<ItemAttribute> GetItemAttributes(ItemDefine row)
    {
        var lines = new List<ItemAttribute>();
        // Resistances come after the other attributes, if this kind shows them.
        foreach (var type in ShowsResistances(row) ? [.. _attributes, .. _resistances] : _attributes)
        {
            var source = ItemAttributeSource.All[type];
            // One end other than zero is enough: a range from 0 to 5 is listed.
            if (source.Min(row) != 0 || source.Max(row) != 0)
                lines.Add(new() { min = source.Min(row), max = source.Max(row), name = Text(source.Name), type = type });
        }

        return lines;
    }

    /// <summary>What this one has.</summary>
    public List<ItemAttribute> GetItemAttributes(ItemInfo item, bool allInfo)
    {
        // May be null for an unknown item. The held values are still listed then, while hit and
        // block style fallbacks give 0.
        var row = Common.m_Configs.GetItemByID(item.itemId);
        var lines = new List<ItemAttribute>();
        // allInfo shows the resistances whatever the settings say.
        foreach (var type in allInfo || ShowsResistances(row) ? [.. _attributes, .. _resistancesHeld] : _attributes)
        {
            var source = ItemAttributeSource.All[type];
            // Reads the value once, and both tests it and names it.
            if (source.ValueOf(item) is not 0 and var value)
                lines.Add(new() { fix = value, name = Text(source.Name), type = type });
        }

        // The attack count also gets its range, but only if its line exists, which needs a held
        // value other than 0.
        if (row != null && lines.Find(line => line.type == GemAddType.ATTACKCOUNT) is { } count)
            (count.min, count.max) = (row.attackCountMin, row.attackCountMax);
        return lines;
    }

    /// <summary>
    /// An empty list in the settings hides nothing. With only type 3 in it, items of type 3 show
    /// resistances, and other types or a missing row don't.
    /// </summary>
    private static bool ShowsResistances(ItemDefine? row) =>
        !DataManager.Instance.isHideRoleKx() || row != null && Settings!.KxSeeItemTypeList.Contains(row.type);
}

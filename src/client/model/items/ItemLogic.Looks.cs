/*
 * Gives items their names, marks, type names, colours and frames. Names come from DataManager,
 * while the looks come from tables by quality that Qualities builds. QualityOf turns any item into
 * a quality that those tables hold, so they can be indexed directly. Type names depend on the
 * language and exist only after Init, which must run again when the language changes.
 */
namespace Client;

// How items are called, coloured and framed.
public partial class ItemLogic
{
    public class ItemAttrDetail(string type, string name, string color)
    {
        public string type = type, name = name, color = color;
    }

    public readonly AssetBundleMgr m_AssetBundleMgr = Common.m_AssetBundleMgr;
    /// <summary>
    /// Empty until Init runs. Init gives the types below TASK the texts counted on from KindFist,
    /// so both must keep the same order.
    /// </summary>
    public Dictionary<ItemType, string> m_ItemTypeName = [];
    public readonly Dictionary<ItemQuality, string> m_ItemQualityName = Qualities.Marks();
    public readonly Dictionary<ItemQuality, string> m_ItemQualityHyperName =
        Qualities.Table("grey", "white", "green", "lightblue", "fuchsia", "orange", "red");
    public readonly Dictionary<ItemQuality, string> m_ItemQualityIcon = Qualities.Frames();

    /// <summary>Again whenever the language changes.</summary>
    public void Init() =>
        m_ItemTypeName = Enum.GetValues<ItemType>().TakeWhile(type => type < ItemType.TASK)
            .Select((type, i) => (type, Text(TextId.KindFist + i))).Concat(
            [
                (ItemType.TASK, Text(TextId.KindOfTask)), (ItemType.RECHARGEDIS, Text(TextId.KindCoupon)),
                (ItemType.PETEQUIP, Text(TextId.KindPetEquipment)), (ItemType.PETZFDI, Text(TextId.KindBlessing)),
                (ItemType.PETZFSHUI, Text(TextId.KindBlessing)), (ItemType.PETZFHUO, Text(TextId.KindBlessing)),
                (ItemType.PETZFFENG, Text(TextId.KindBlessing)),
            ]).ToDictionary();

    /// <summary>
    /// Frames has as many entries as m_ItemQualityName, which QualityOf checks against, so the key
    /// is found.
    /// </summary>
    public string GetItemQualityIcon(long itemId) => m_ItemQualityIcon[QualityOf(itemId)];
    public string GetItemName(long itemId) => Row(itemId) is { } row ? DataManager.Instance.GetItemNameById(row.ID) : "";

    /// <summary>What tells a thing from others of its kind, besides its level.</summary>
    public string GetMarks(ItemInfo thing)
    {
        // An item without gems may hold null here.
        var gems = thing.inslaySave.OrEmpty();
        string[] marks =
        [
            gems.Count == 0 ? "" : Text(TextId.HoldsGems, string.Join('、', gems.Select(gem => GetItemName(gem.itemId)))),
            thing.bind == 0 ? "" : Text(TextId.ThingIsBound),
            thing.itemLock ? Text(TextId.ThingIsLocked) : "",
        ];
        // Marks that don't apply are empty and must go before the join, or stray separators would
        // remain.
        return string.Join('、', marks.Where(mark => mark.Length > 0));
    }

    /// <summary>For questions about one thing that goes, with all that goes with it.</summary>
    public string GetFullName(ItemInfo thing) => DataManager.Instance.GetItemNameById(thing.itemId, thing.itemUpLevel)
        + LanguageUtil.InOwnScript(Common.m_Configs.ContentOf(thing))
        + (GetMarks(thing) is { Length: > 0 } marks ? $"（{marks}）" : "");

    /// <summary>For questions about things that go. Of many, those are named that one would miss most.</summary>
    public string GetNamesAndNumbers(IEnumerable<ItemInfo> things)
    {
        const int most = 4;
        // The same item at two levels makes two piles; each pile adds up the overlay of its
        // stacks.
        var piles = things.GroupBy(thing => (Id: thing.itemId, Level: thing.itemUpLevel), thing => thing.overlay).ToList();
        // Up to four piles keep the order they came in. Of more, the highest quality comes first,
        // and the level decides between equals.
        var named = piles.Count <= most ? piles
            : piles.OrderByDescending(pile => (QualityOf(pile.Key.Id), pile.Key.Level)).Take(most);
        // With six piles four are named, and the closing words get 6, the number of all piles, not
        // of those left out.
        return string.Join('、',
                named.Select(pile => $"{DataManager.Instance.GetItemNameById(pile.Key.Id, pile.Key.Level)} × {pile.Sum()}"))
            + (piles.Count > most ? $" {Text(TextId.AmongThings, piles.Count)}" : "");
    }

    /// <summary>
    /// A type without a name gives an empty text.
    /// </summary>
    public string GetItemTypeName(ItemType type) => m_ItemTypeName.GetValueOrDefault(type, "");

    private static ItemDefine? Row(long itemId) => Common.m_Configs.GetItemByID(itemId);
    /// <summary>
    /// A missing row or a quality outside the table counts as gray.
    /// </summary>
    private ItemQuality QualityOf(long itemId) =>
        Row(itemId) is { } row && m_ItemQualityName.ContainsKey((ItemQuality)row.quality) ? (ItemQuality)row.quality : ItemQuality.GRAY;
}

/// <summary>Tables with a text for each quality, from gray to red.</summary>
internal static class Qualities
{
    public static Dictionary<ItemQuality, string> Marks() =>
        Table("#[grey]", "#[white]", "#[green]", "#[tinyblue]", "#[fuchsia]", "#[orange]", "#[red]");
    /// <summary>
    /// Gray and white share a frame.
    /// </summary>
    public static Dictionary<ItemQuality, string> Frames() =>
        Table("itemWhite", "itemWhite", "itemGreen", "itemBlue", "itemPurple", "itemYellow", "itemRed");
    /// <summary>
    /// The position of a text is the number of its quality, so seven texts cover 0 to 6 and one put
    /// in between would shift all after it.
    /// </summary>
    public static Dictionary<ItemQuality, string> Table(params string[] texts) =>
        texts.Select((text, quality) => ((ItemQuality)quality, text)).ToDictionary();
}

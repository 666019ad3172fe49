/*
 * Builds the rich texts for names, levels, pet terms, equipment places and stall links, and holds
 * the patterns that typed text is tested against. Names given by players pass through TypedName
 * before they are coloured, whereas names from tables may go straight to GetItemColor. Most of the
 * words come from Text by TextId, so they follow that lookup and are not spelled out here.
 * PetTerms for a requirement builds on the longer overload and relies on its empty result when
 * nothing is asked.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Client;

/// <summary>The rich texts that screens show, and tests of what players type.</summary>
public partial class StringUtil
{
    public const int MinNameLenght = Spelling.LeastBytes, MaxNameLenght = Spelling.MostBytes;

    /// <summary>The 52 cards: suit, hyphen, rank.</summary>
    public static readonly List<string> pais = [.. "abcd".SelectMany(suit => Enumerable.Range(1, 13).Select(rank => $"{suit}-{rank}"))];

    /// <summary>A name that a player has given: its colours act, any other mark is part of the name.</summary>
    public static string TypedName(string? name) => Texts.Clean(name ?? "", "color", "so");

    /// <summary>What a player says may hold links and pictures besides.</summary>
    public static string TypedText(string? text) => Texts.Clean(text ?? "", "color", "link", "sprite");

    /// <summary>
    /// The name goes in as it is, marks included; GetPetColor cleans it first.
    /// </summary>
    public static string GetItemColor(string name, string color) => $"<color={color}>{name}</color>";
    public static string GetPetColor(string name, string color) => GetItemColor(TypedName(name), color);

    public static string GetLevel(long trans, long level) => Text(TextId.RebirthsAndLevel, trans, level);
    public static string GetRoleLevel(RoleAttr role) => GetLevel(role.trans, role.level);

    /// <summary>
    /// 5400 seconds give 1 hour and 30 minutes; seconds short of a minute are dropped.
    /// </summary>
    public static string Hours(long seconds) => LanguageUtil.InBothScripts(TextId.HoursAndMinutes, seconds / 3600, seconds % 3600 / 60);

    /// <summary>The points asked of a pet, and on the next line what else is besides its kind.</summary>
    public static string PetTerms(requireInfo need, TextId points) =>
        $"{Text(points, need.petPoint)}\n{PetTerms(need.petTrans, need.petLevel, 0)}".Trim();

    /// <summary>
    /// A term appears only if it asks for something: above 0, or for the level above 1, since level
    /// 1 excludes no pet.
    /// </summary>
    public static string PetTerms(int trans, int level, int points, int reheats = 0)
    {
        // Empty terms are filtered out before the join, or they would leave double blanks.
        var terms = string.Join(' ', new[]
        {
            trans > 0 ? Text(TextId.OfRebirths, trans) : "", level > 1 ? Text(TextId.OfLevel, level) : "",
            points > 0 ? Text(TextId.OfScore, points) : "", reheats > 0 ? Text(TextId.OfReheats, reheats) : "",
        }.Where(term => term.Length > 0));
        // After a closing digit a blank is added, so that the number doesn't run into the words
        // that AtLeast puts behind it.
        return terms.Length == 0 ? "" : Text(TextId.AtLeast, char.IsDigit(terms[^1]) ? terms + " " : terms);
    }

    /// <summary>
    /// Weeks run from 1 for Monday to 7 for Sunday. DayOfWeek has 0 for Sunday, which would give an
    /// empty text here.
    /// </summary>
    public static string SetWeek(int week) => week switch
    {
        1 => Text(TextId.Monday),
        2 => Text(TextId.Tuesday),
        3 => Text(TextId.Wednesday),
        4 => Text(TextId.Thursday),
        5 => Text(TextId.Friday),
        6 => Text(TextId.Saturday),
        7 => Text(TextId.Sunday),
        _ => "",
    };

    /// <summary>The name of the place an item is worn at.</summary>
    public static string GetEquip(long itemId)
    {
        var slot = DataManager.Instance.GetEquip(itemId);
        // Texts are found by counting on from the first of a range, so the slots and the TextId
        // members must stay in the same order. The first range adds the slot's own number, the
        // others the distance from their first slot.
        return slot switch
        {
            >= DataManager.EItemEquipType.FIST and <= DataManager.EItemEquipType.BOW => Text(TextId.KindFist + (int)slot),
            >= DataManager.EItemEquipType.HELM and <= DataManager.EItemEquipType.RING =>
                Text(TextId.KindHelmet + (slot - DataManager.EItemEquipType.HELM)),
            DataManager.EItemEquipType.EARRING => Text(TextId.KindEarring),
            DataManager.EItemEquipType.AMULET => Text(TextId.KindAmulet),
            >= DataManager.EItemEquipType.BELT and <= DataManager.EItemEquipType.GLOVE =>
                Text(TextId.KindBelt + (slot - DataManager.EItemEquipType.BELT)),
            _ => "",
        };
    }

    /// <summary>
    /// A pet without a row gives an empty name.
    /// </summary>
    public static string GetPetNameById(long petId) =>
        Common.m_Configs.GetMonsterByID(petId) is { } row ? DataManager.Instance.GetPetNameById(row.ID) : "";

    public static string RandomName()
    {
        var (row, isTaiwan) = (Common.m_Configs.GetConfig(), LanguageUtil.IsTraditional);
        // Both halves are drawn independently from lists of the same script.
        return Any(isTaiwan ? row.nameFirstTw : row.nameFirst) + Any(isTaiwan ? row.nameLastTw : row.nameLast);

        // An empty list has no index to draw, so it adds nothing.
        static string Any(List<string> names) => names.Count == 0 ? "" : names[Rng.Int(0, names.Count)];
    }

    /// <summary>A link in the chat to goods of a player's stall: 1 an item, 2 a pet.</summary>
    public static string GetShopBoothLink(long shoperRid, int type, long uniqueIndex, string goodsName, string color) =>
        type is 1 or 2 ? RichTextUtils.RichTextLinkData(new RichTextLinkSet(shoperRid, type + 3, -1, uniqueIndex, goodsName), color, false)
            : "";

    public static bool CheckNameTest(string name) => Spelling.IsRoleName(name);

    /// <summary>
    /// Undoes the firm blanks of changeBreakString. Each sign becomes one blank of its own; rows of
    /// blanks aren't shortened.
    /// </summary>
    public static string FilterContent(string content) => content.Replace(Spelling.FirmBlank, " ").Replace('\n', ' ').Replace('\t', ' ');

    public static string DecodeBase64(string result) => DecodeBase64(Encoding.UTF8, result);

    public static string DecodeBase64(Encoding encode, string result)
    {
        // Stands outside the try, so text that isn't Base64 throws a FormatException to the
        // caller. Only bytes that the encoding refuses bring back the input.
        var bytes = Convert.FromBase64String(result);
        try
        {
            return encode.GetString(bytes);
        }
        catch (DecoderFallbackException)
        {
            return result;
        }
    }

    /// <summary>
    /// \z stands for the very end, where $ would also let a closing line feed through. Each part
    /// may be missing, so an empty text matches.
    /// </summary>
    [GeneratedRegex(@"^[+-]?[0-9]*[.]?[0-9]*\z")]
    private static partial Regex Numeric();

    [GeneratedRegex(@"^[+-]?[0-9]*\z")]
    private static partial Regex Whole();

    /// <summary>
    /// Like Numeric, but without a sign.
    /// </summary>
    [GeneratedRegex(@"^[0-9]*[.]?[0-9]*\z")]
    private static partial Regex Unsigned();

    /// <summary>
    /// Has no anchors, so a number inside a longer text matches too.
    /// </summary>
    [GeneratedRegex("[0-9]{3}-[0-9]{8}|[0-9]{4}-[0-9]{7}")]
    private static partial Regex Telephone();
}

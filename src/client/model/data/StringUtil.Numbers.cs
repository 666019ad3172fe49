/*
 * Turns amounts, owned counts, prices and element values into text, much of it with colour or
 * picture marks. The CurrecyToString overloads for single amounts end in the one that takes an int
 * and a string, which puts the currency's picture before the number. Counts go through OwnedOf or
 * OwnedOfNeeded, which share the colours of Enough, and the elements of four numbers go through
 * Elements. NumberToChinese spells a number out digit by digit and then tidies the zeros.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Client;

// Amounts, prices and counts.
public partial class StringUtil
{
    private const string Numerals = "零一二三四五六七八九";
    private static readonly string[] _units = ["", "十", "百", "千", "万", "十", "百", "千", "亿", "十", "百", "千"];

    /// <summary>
    /// A type without a picture gives null, and CurrecyToString passes that null on where it would
    /// else return a bare number.
    /// </summary>
    public static string? GetCurrecySymbol(int type) => ((ECurrecyType)type).Picture is { } picture ? $"<sprite name={picture}>" : null;

    public static string? CurrecyToString(ECurrecyType type, long num, int size = 0) => CurrecyToString((int)type, $"{num}", size);
    public static string? CurrecyToString(ECurrecyType type, int num, int size = 0) => CurrecyToString((int)type, $"{num}", size);
    public static string? CurrecyToString(ECurrecyType type, string num, int size = 0) => CurrecyToString((int)type, num, size);
    public static string? CurrecyToString(int type, string num, int size = 0) => GetCurrecySymbol(type) is { } symbol ? symbol + num : null;

    public static string CurrecyToString(IEnumerable<(ECurrecyType Money, long Amount)> sums, int size = 0) =>
        string.Join(Text(TextId.And), sums.Select(sum => CurrecyToString(sum.Money, sum.Amount, size)));

    /// <summary>
    /// Active is known but has no name, hence the empty text; null means a type that isn't listed.
    /// </summary>
    public static string? CurrecyToName(ECurrecyType type) => type switch
    {
        ECurrecyType.Diamond => Text(TextId.DiamondMoney),
        ECurrecyType.OnLine => Text(TextId.GoldMoney),
        ECurrecyType.Stone or ECurrecyType.Score => Text(TextId.StoneMoney),
        ECurrecyType.Medal => Text(TextId.BoundDiamondMoney),
        ECurrecyType.Active => "",
        _ => null,
    };

    /// <summary>Owned and needed, green when it is enough.</summary>
    public static string GetItemCountAndNum(long itemId, int num, long rid = 0, List<long>? isPcIndex = null) =>
        OwnedOfNeeded(Singleton<ItemLogic>.Instance.GetItemCount(itemId, rid, isPcIndex), num);

    /// <summary>
    /// Colours the whole pair, while OwnedOf colours the owned number alone.
    /// </summary>
    public static string OwnedOfNeeded(long owned, long needed) => $"<color={Enough(owned, needed)}>{owned}/{needed}</color>";

    public static string GetItemCountAndNum(long itemId, int num, int level, long rid = 0) =>
        OwnedOf(Singleton<ItemLogic>.Instance.GetItemCount(itemId, level, rid, null), num);
    public static string GetPetCountAndNum(long petId, int num, long rid = 0) =>
        OwnedOf(MultiDataMgr<Role>.GetEx(rid).Belongings.PetsFor(new() { petId = (int)petId }).Count, num);

    /// <summary>
    /// Zero and negative values both read 0; 1234567 reads 1,234,567 in whatever language.
    /// </summary>
    public static string ConvetCurrency(long value) => value < 1 ? "0" : value.ToString("#,0", CultureInfo.InvariantCulture);

    /// <summary>Large amounts in hundred millions or ten thousands.</summary>
    public static string NumberIndentation(long value) => value switch
    {
        > 99_999_999 => Text(TextId.HundredMillions, value / 100_000_000f),
        >= 10_000 => Text(TextId.TenThousands, value / 10_000f),
        _ => $"{value}",
    };

    public static string NumberToChinese(int number)
    {
        // int.MinValue has no positive counterpart: negating it gives it back and the recursion
        // wouldn't end, so it yields the sign alone.
        if (number <= 0)
            return number == 0 ? "零" : "负" + (number == int.MinValue ? "" : NumberToChinese(-number));

        var digits = $"{number}";
        var text = new StringBuilder();
        // Each digit is followed by the unit of its place, so 10203 first reads 一万零千二百零十三.
        for (var i = 0; i < digits.Length; i++)
            text.Append(Numerals[digits[i] - '0']).Append(_units[digits.Length - 1 - i]);

        // A zero keeps no small unit: 10203 now reads 一万零二百零三.
        text.Replace("零十", "零").Replace("零百", "零").Replace("零千", "零");
        // Runs must shrink to one zero before the next step, which looks for a single zero before
        // 万 or 亿.
        var read = Runs().Replace(text.ToString(), "零");
        // 100000000 arrives as 一亿零万零. Dropping the zero gives 亿万, which the last replacement turns
        // into 亿, so the order matters.
        read = read.Replace("零万", "万").Replace("零亿", "亿").Replace("亿万", "亿");
        // Only a leading 一十 is shortened: 12 reads 十二, but 110 keeps 一百一十. The trim takes the zero
        // that round numbers end in.
        return (read.StartsWith("一十", StringComparison.Ordinal) ? read[1..] : read).TrimEnd('零');
    }

    /// <summary>
    /// The division is by 60f, so fractions stay: 90 gives 1.5h.
    /// </summary>
    public static string SetTime(long time) => string.Create(CultureInfo.InvariantCulture, $"{time / 60f}h");
    public static long ToNumeric(string? number) => Common.tonum64(number);

    /// <summary>
    /// Values and forms are matched by position, so both lists must keep one order. The doubled
    /// braces in the wind form leave {0} for string.Format.
    /// </summary>
    public static string SetProperty(long earth, long water, long fire, long wind) => Elements([earth, water, fire, wind],
        ["<color=#00ff12>地：{0}</color>\n", "<color=#00eaff>水：{0}</color>\n", "<color=#ff4200>火：{0}</color>\n",
            $"<color=#ffd200>{Text(TextId.Wind)}：{{0}}</color>\n"]);

    /// <summary>An item's elements: those it has, or all four.</summary>
    public static string SetProperty(ItemDefine define, bool all)
    {
        long[] values = [define.earth, define.water, define.fire, define.wind];
        if (values.All(v => v == 0))
            return "";
        // The icons are numbered in another order than the values: water stands second but has
        // icon 3.
        int[] signs = [0, 3, 1, 2];
        var parts = values.Select((value, i) => (value, text: $"<sprite name=ee_Icon_22_{signs[i]}>{value / 10}"));
        return all ? string.Join("  ", parts.Select(p => p.text))
            : string.Concat(parts.Where(p => p.value >= 1).Select(p => p.text + "  "));
    }

    /// <summary>
    /// A value from 1 up is shown as whole tenths, so 35 reads 3; lower ones add nothing.
    /// </summary>
    private static string Elements(long[] values, string[] forms) =>
        values.All(v => v == 0) ? Text(TextId.NoElement)
            : string.Concat(values.Select((value, i) => value >= 1 ? string.Format(forms[i], value / 10) : ""));

    /// <summary>
    /// Having exactly the number needed counts as enough.
    /// </summary>
    private static string Enough(long owned, long num) => owned < num ? "#ff0000" : "#36ff00";
    internal static string OwnedOf(int owned, int num) => $"<color={Enough(owned, num)}>{owned}</color>/{num}";

    [GeneratedRegex("零+")]
    private static partial Regex Runs();
}

using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Rules;

/// <summary>How names may be spelled: for the windows that ask for one and the server that takes it.</summary>
public static partial class Spelling
{
    public const int LeastBytes = 6, MostBytes = 21;

    /// <summary>A blank at which no line breaks: an invisible comma in its place.</summary>
    public const string FirmBlank = "<color=#FF000000>,</color>";

    /// <summary>Letters take less room than other signs, and fewer bytes.</summary>
    private const int Longest = 16;

    private const int ShortestFamilyName = 2, LongestFamilyName = 12, LongestDeclaration = 50;

    private const int SignsInRow = 20;

    private const int MostBreaks = 4;

    /// <summary>Signs that can't be told apart, or are the same in both scripts, and the one that stands for them.</summary>
    private static readonly Dictionary<char, char> _alike = ReadAlike();

    /// <summary>Fillers that count as letters or symbols, but leave their place blank.</summary>
    private const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>Whether a role may be called that. A head on the map bears no longer names.</summary>
    public static bool IsRoleName(string name) => Encoding.UTF8.GetByteCount(name) is >= LeastBytes and <= MostBytes && IsName(name);

    /// <summary>Whether letters and pets may bear that name.</summary>
    public static bool IsName(string name) => Fits(name) && !name.Contains('|') && IsPlain(name) && IsSeen(name);

    public static bool Fits(string name) => name.Length <= Longest || Encoding.UTF8.GetByteCount(name) <= MostBytes;

    /// <summary>Signs of Chinese count twice.</summary>
    public static bool IsFamilyName([NotNullWhen(true)] string? name) =>
        name?.Sum(sign => sign is >= '\u4e00' and <= '\u9fff' ? 2 : 1) is >= ShortestFamilyName and <= LongestFamilyName
            && IsPlain(name) && IsSeen(name);

    public static bool IsDeclaration([NotNullWhen(true)] string? text) =>
        text?.Length <= LongestDeclaration && text.Count(sign => sign == '\n') <= MostBreaks
            && IsPlain(text.Replace("\n", "")) && IsSeen(text);

    /// <summary>Without signs that nobody sees, or that change how the rest looks.</summary>
    public static bool IsPlain(string text) => !text.Any(c => char.IsControl(c) || c is '<' or '>'
        || char.GetUnicodeCategory(c) is UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);

    /// <summary>What was meant by whoever has left his keyboard on letters and digits as wide as Chinese signs.</summary>
    public static string Narrow(string text) => string.Concat(text.Select(sign => sign switch
    {
        >= '！' and <= '～' => (char)(sign - '！' + '!'),
        '　' => ' ',
        _ => sign,
    }));

    public static bool IsSeen(string text) => Seen(text).Length > 0;

    /// <summary>How many signs a text shows, with marks for links and colours, or takes the room of. A picture counts for two, and what a
    /// line break leaves free of its row counts as well.</summary>
    public static int Room(string text) => new[] { false, true }.Max(isSimplified =>
    {
        var lines = Marks().Replace(BothScripts.Pick(text, () => isSimplified),
            mark => mark.Value.StartsWith("<sprite", StringComparison.Ordinal) ? "□□" : "").Split('\n');
        return lines.SkipLast(1).Sum(line => SignsInRow * Math.Max(1, (line.Length + SignsInRow - 1) / SignsInRow)) + lines[^1].Length;
    });

    /// <summary>As it is said in one line: many blanks would push away what others say. Names of things keep both their scripts.</summary>
    public static string InOneLine(string text) => Gaps().Replace(text.Replace(FirmBlank, " "), " ");

    /// <summary>What is left of a text for the eye.</summary>
    public static string Seen(string text)
    {
        var seen = new StringBuilder();
        foreach (var rune in string.Concat(text.EnumerateRunes()).Normalize(NormalizationForm.FormKD).EnumerateRunes())
        {
            var isBlank = Rune.IsWhiteSpace(rune) || rune.IsBmp && Blanks.Contains((char)rune.Value)
                || Rune.GetUnicodeCategory(rune) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark
                    or UnicodeCategory.EnclosingMark or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned;
            if (!isBlank)
                seen.Append(rune.IsBmp && _alike.TryGetValue((char)rune.Value, out var sign) ? $"{sign}" : $"{rune}");
        }

        return seen.ToString().ToLowerInvariant().Replace("rn", "m").Replace("vv", "w");
    }

    private static Dictionary<char, char> ReadAlike()
    {
        using var file = new StreamReader(typeof(Spelling).Assembly.GetManifestResourceStream("alike.txt")!);
        return file.ReadToEnd().Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries)
            .SelectMany(signs => signs.Skip(1).Select(sign => KeyValuePair.Create(sign, signs[0]))).ToDictionary();
    }

    [GeneratedRegex("</?(link|color|sprite)(=[^<>]*)?>")]
    private static partial Regex Marks();

    /// <summary>Blanks, with signs between them that nobody sees.</summary>
    [GeneratedRegex($@"[\s\p{{Cc}}{Blanks}-[\u0002-\u0004]][\s\p{{Cc}}\p{{Cf}}\p{{Mn}}{Blanks}-[\u0002-\u0004]]*")]
    private static partial Regex Gaps();
}

using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace Server;

/// <summary>What players may call themselves and what is theirs. What counts is how a name looks, not how it is written.</summary>
internal sealed class Names(World world)
{
    /// <summary>Letters take less room than other signs, and fewer bytes.</summary>
    private const int Longest = 16, MostBytes = 21;

    /// <summary>Letters of other alphabets, and those that they can't be told from.</summary>
    private const string Strange = "АВЕЅІЈКМНОРСТХҮаеѕіјорсухΑΒΕΖΗΙΚΜΝΟΡΤΥΧο",
        Plain = "ABESIJKMHOPCTXYaesijopcyxABEZHIKMNOPTYXo";

    /// <summary>Fillers that count as letters or symbols, but leave their place blank.</summary>
    private const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>Every new name is compared with those of everybody.</summary>
    private static readonly ConditionalWeakTable<string, string[]> s_looks = [];

    private (Configs? Of, HashSet<string> Names) _town = (null, []);

    /// <summary>Whether a role may be called that.</summary>
    internal static bool IsName(string name) => Fits(name) && !name.Contains('|') && IsPlain(name) && IsSeen(name);

    internal static bool Fits(string name) => name.Length <= Longest || Encoding.UTF8.GetByteCount(name) <= MostBytes;

    /// <summary>Without signs that nobody sees, or that change how the rest looks.</summary>
    internal static bool IsPlain(string text) => !text.Any(c => char.IsControl(c) || c is '<' or '>'
        || char.GetUnicodeCategory(c) is UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);

    internal static bool IsSeen(string text) => Seen(text).Length > 0;

    /// <summary>Whether somebody who reads one could take it for the other, in either script.</summary>
    internal static bool AreAlike(string? known, string name) => known != null && Looks(known).Contains(Seen(name));

    /// <summary>Nobody passes for another player, or for somebody of the town.</summary>
    internal bool IsFree(string name)
    {
        if (_town.Of != world.Tables)
            _town = (world.Tables, Town());
        return !_town.Names.Contains(Seen(name)) && !world.Players.Values.Any(player => AreAlike(player.Role.name, name));
    }

    private HashSet<string> Town() =>
    [
        .. (world.Tables?.Npc).OrEmpty().Select(npc => npc.Name).Concat((world.Tables?.Folk).OrEmpty().Select(someone => someone.Name))
            .Concat(world.People.Names).SelectMany(Looks).Where(look => look.Length > 0),
    ];

    private static string[] Looks(string text) => s_looks.GetValue(text, static text =>
        [Seen(BothScripts.Pick(text, () => false)), Seen(BothScripts.Pick(text, () => true))]);

    /// <summary>What is left of a text for the eye.</summary>
    private static string Seen(string text)
    {
        if (text.All(c => char.IsAsciiLetterOrDigit(c) || c is >= '\u4E00' and <= '\u9FFF'))
            return text;
        var seen = new StringBuilder();
        foreach (var rune in string.Concat(text.EnumerateRunes()).Normalize(NormalizationForm.FormKC).EnumerateRunes())
        {
            var isBlank = Rune.IsWhiteSpace(rune) || rune.IsBmp && Blanks.Contains((char)rune.Value)
                || Rune.GetUnicodeCategory(rune) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark
                    or UnicodeCategory.EnclosingMark or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned;
            if (!isBlank)
                seen.Append(rune.IsBmp && Strange.IndexOf((char)rune.Value) is >= 0 and var at ? $"{Plain[at]}" : $"{rune}");
        }

        return $"{seen}";
    }
}

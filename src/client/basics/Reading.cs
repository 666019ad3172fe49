using System.Text.RegularExpressions;

namespace Client;

/// <summary>How much there is to read in a text, and how long that takes.</summary>
public static partial class Reading
{
    private const float SignsInSecond = 7, Least = 2, Most = 8;

    [GeneratedRegex("<[^<>]*>")]
    private static partial Regex Marks { get; }

    /// <summary>An emoji is as long as a letter, and other marks aren't seen.</summary>
    public static int Signs(string text) =>
        Marks.Replace(LanguageUtil.InOwnScript(text), mark => mark.Value.StartsWith("<sprite", StringComparison.Ordinal) ? "." : "")
            .Length;

    public static float Seconds(string text) => Math.Clamp(Signs(text) / SignsInSecond, Least, Most);
}

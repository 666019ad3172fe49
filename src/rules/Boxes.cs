using System.Globalization;

namespace Rules;

/// <summary>What is in things that can be opened.</summary>
public static class Boxes
{
    extension(ItemDefine box)
    {
        /// <summary>Whether all of it comes at once, or only one part.</summary>
        public (bool IsAll, List<(bool Money, long Id, long Number)> Contents) Inside =>
            (box.arg is ["all", ..], [.. box.arg.Select(ContentOf).Where(c => c.Number > 0)]);
    }

    /// <summary>"2001x5" are five things, "$3x500" is money.</summary>
    private static (bool Money, long Id, long Number) ContentOf(string text) =>
        text.TrimStart('$').Split('x') is [var id, var number] && long.TryParse(id, CultureInfo.InvariantCulture, out var what)
            && long.TryParse(number, CultureInfo.InvariantCulture, out var count)
            ? (text.StartsWith('$'), what, count) : default;
}

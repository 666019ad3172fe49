using System.Globalization;

namespace Rules;

/// <summary>What the values of a grown pet may become when they are drawn anew.</summary>
public static class PetDraws
{
    private const int Worst = 85, Best = 120;

    /// <summary>For life, attack, defence and agility: a little less or more than the pet has by nature, but never beyond the range of
    /// its kind.</summary>
    public static List<(long Least, long Most)> Draws(this PetAttrRandDefine row, PetFour natural, long rebirths)
    {
        var ranges = row.RangesFor(rebirths);
        return [.. natural.All.Select((value, i) => (Within(i, value * Worst / 100), Within(i, value * Best / 100)))];

        long Within(int i, long value) => ranges.ElementAtOrDefault(i)?.Split('-') is [var from, var to]
            && long.TryParse(from, CultureInfo.InvariantCulture, out var least)
            && long.TryParse(to, CultureInfo.InvariantCulture, out var most) && most >= least ? Math.Clamp(value, least, most) : value;
    }
}

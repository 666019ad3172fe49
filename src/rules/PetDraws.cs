using System.Globalization;

namespace Rules;

/// <summary>What the values of a grown pet may become when they are drawn anew.</summary>
public static class PetDraws
{
    /// <summary>For life, attack, defence and agility, as the table says it of a kind after so many rebirths.</summary>
    public static List<(long Least, long Most)> Draws(this PetAttrRandDefine row, long rebirths) =>
        row.RangesFor(rebirths).ConvertAll(range => range.Split('-') is [var from, var to]
            && long.TryParse(from, CultureInfo.InvariantCulture, out var least)
            && long.TryParse(to, CultureInfo.InvariantCulture, out var most) && most >= least ? (least, most) : (0, 0));
}

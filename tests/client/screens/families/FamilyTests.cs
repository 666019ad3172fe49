/*
 * Checks that UIFamilyHelper turns a badge's comma-separated text into colour indexes and paints
 * them on a RawImage as 15 by 15 cells.
 */
namespace Tests;

public class FamilyTests
{
    /// <summary>
    /// One entry that is no number empties the whole result, while an empty entry is only skipped.
    /// </summary>
    [Theory]
    [InlineData("0,-1,15,", 0, -1, 15)]
    [InlineData("0,-1,15", 0, -1, 15)]
    [InlineData("0,,15,", 0, 15)]
    [InlineData(" 3 ,+4,", 3, 4)]
    [InlineData("3,x,4,")]
    [InlineData("")]
    public void BadgesAreNumbersBetweenCommas(string badge, params int[] cells)
    {
        using var stage = new Stage();
        Assert.Equal(cells, UIFamilyHelper.Instance.StringToColorIndex(badge));
    }

    /// <summary>What another player sends may be longer or name colours that there are not.</summary>
    [Fact]
    public void BadgesArePaintedFromTheTopLeft()
    {
        using var stage = new Stage();
        var helper = UIFamilyHelper.Instance;
        var raw = new Node("raw").Add<RawImage>();
        helper.ShowCurrent(raw,
            string.Concat(Enumerable.Range(0, 300).Select(i => i switch { 14 => "2,", 210 => "15,", 3 => "99,", _ => "-1," })));

        // Read counts rows from the bottom: entry 14 ends the top row at [14, 14], and entry 210 =
        // 14 * 15 starts the lowest row at [0, 0].
        var painted = raw.Texture!.Read();
        Assert.Equal(("#EE3927", "#000000", "#FFFFFF"), (painted[14, 14].ToHex(), painted[0, 0].ToHex(), painted[3, 14].ToHex()));
        Assert.Equal(225, helper.StringToColorIndex(helper.famlyBadgeColor).Count);
        Assert.Equal(["AB5900", "FFFFFF"], helper.ColorIndexToColorString(helper.ColorStringToColorIndex(["AB5900", "ab5900"])));
    }
}

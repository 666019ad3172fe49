/*
 * Fixes the exact texts that the client shows for numbers, times, sizes, colours and mixed
 * elements, and the rules by which names, numbers and forbidden words are judged. Most tests are
 * tables of an input and its expected text, passed to one static method. Two of them need a
 * TwoRoles while they read texts, and the word filter needs its static list set and cleared again.
 */
namespace Tests;

public class StringUtilTests
{
    /// <summary>
    /// Ten and eleven begin without a one, but 1010 ends with 一十. Empty places in between are read
    /// as a single zero, as in 100010000.
    /// </summary>
    [Theory]
    [InlineData(0, "零")]
    [InlineData(10, "十")]
    [InlineData(11, "十一")]
    [InlineData(20, "二十")]
    [InlineData(101, "一百零一")]
    [InlineData(105, "一百零五")]
    [InlineData(1010, "一千零一十")]
    [InlineData(10010, "一万零一十")]
    [InlineData(110000, "十一万")]
    [InlineData(1000000, "一百万")]
    [InlineData(100010000, "一亿零一万")]
    [InlineData(100000000, "一亿")]
    public void ReadsNumbersInChinese(int number, string read) => Assert.Equal(read, StringUtil.NumberToChinese(number));

    [Theory]
    [InlineData(0, "0")]
    [InlineData(999, "999")]
    [InlineData(1234567, "1,234,567")]
    public void GroupsAmounts(long amount, string shown) => Assert.Equal(shown, StringUtil.ConvetCurrency(amount));

    /// <summary>
    /// The minutes are divided by 60, and a whole number of hours shows no decimals.
    /// </summary>
    [Theory]
    [InlineData(30, "0.5h")]
    [InlineData(120, "2h")]
    [InlineData(90, "1.5h")]
    public void ShowsMinutesAsHours(long minutes, string shown) => Assert.Equal(shown, StringUtil.SetTime(minutes));

    /// <summary>
    /// Seconds are cut off, not rounded: 1859 is 30 minutes and 59 seconds and shows 30.
    /// </summary>
    [Theory]
    [InlineData(7200, "2 小時 0 分")]
    [InlineData(1859, "0 小時 30 分")]
    [InlineData(5400, "1 小時 30 分")]
    public void NamesHoursAndMinutes(long seconds, string shown)
    {
        using var game = new TwoRoles();
        Assert.Equal(shown, LanguageUtil.InOwnScript(StringUtil.Hours(seconds)));
    }

    [Theory]
    [InlineData(58, "0 天 0 時 0 分 58 秒")]
    [InlineData(90061, "1 天 1 時 1 分 1 秒")]
    public void NamesTheTimeLeft(long seconds, string shown)
    {
        using var game = new TwoRoles();
        Assert.Equal(shown, TimeUtil.getLeftTime(seconds));
    }

    /// <summary>
    /// On a clock the days are dropped: 90061 seconds are a day and 3661 seconds, and both show
    /// 1:1:1. Nothing is padded with zeros.
    /// </summary>
    [Theory]
    [InlineData(29, "0:0:29")]
    [InlineData(3661, "1:1:1")]
    [InlineData(90061, "1:1:1")]
    public void CountsNoDaysOnAClock(long seconds, string shown) => Assert.Equal(shown, TimeUtil.getLeftTime(seconds, true));

    /// <summary>
    /// These Chinese characters take three bytes each in UTF-8: two make 6, seven make 21, eight
    /// make 24. Quorv has 5. The name with the bar has 10 bytes and is refused for its sign.
    /// </summary>
    [Theory]
    [InlineData("夸弗", true)]
    [InlineData("Quorv", false)]
    [InlineData("一二三四五六七", true)]
    [InlineData("一二三四五六七八", false)]
    [InlineData("一|二三", false)]
    [InlineData("abcdefghijklmnopqrstu", true)]
    public void NamesHaveSixToTwentyOneBytes(string name, bool fits)
    {
        Assert.Equal(fits, StringUtil.CheckNameTest(name));
        // Both checks have to agree, or a name could pass one and fail the other.
        Assert.Equal(fits, Spelling.IsRoleName(name));
    }

    /// <summary>
    /// An empty text counts as a number. The last two rows catch common slips in .NET patterns,
    /// where $ also matches before a final line break and \d also matches digits of other scripts.
    /// </summary>
    [Theory]
    [InlineData("", true, true)]
    [InlineData("-1.5", true, false)]
    [InlineData("12\n", false, false)]
    [InlineData("١٢", false, false)]
    public void KnowsNumbers(string text, bool isNumeric, bool isInt) =>
        Assert.Equal((isNumeric, isInt), (StringUtil.IsNumeric(text), StringUtil.IsInt(text)));

    /// <summary>
    /// The first parameter brings the question mark if there is none yet. A blank value leaves its
    /// parameter out.
    /// </summary>
    [Theory]
    [InlineData("a?x=1", "a?x=1&b=2")]
    [InlineData("a", "a?b=2")]
    public void AddsParametersToAnAddress(string url, string built) =>
        Assert.Equal(built, new StringUtil(url).AddParam("b", "2").AddParam("c", " ").Build());

    [Fact]
    public void WritesColoursWithoutLeadingZeros() =>
        Assert.Equal("<color=#c0ff><size=26>x</size></color>", StringUtil.TextStyleToString("x", ETextColor.C36, ETextSize.S3));

    /// <summary>
    /// One sign between the letters is passed over and hidden with them, so aXbc becomes four
    /// stars. Two signs are too many. Capitals don't matter.
    /// </summary>
    [Theory]
    [InlineData("xaXbcy", "x****y", true)]
    [InlineData("xaXXbcy", "xaXXbcy", false)]
    [InlineData("abcABC", "******", true)]
    public void FindsForbiddenWordsWithSignsBetween(string text, string shown, bool isFound)
    {
        WordFilter.s_filters = ["abc"];
        try
        {
            Assert.Equal(isFound, WordFilter.filter(text, out var result, 1, false, false, "*"));
            Assert.Equal(shown, result);
        }
        finally
        {
            // The list is static and would otherwise filter the texts of other tests.
            WordFilter.s_filters = null;
        }
    }

    /// <summary>
    /// The shares count as well as the kinds: earth and water give field_3 at 50 and 50, but
    /// field_9 at 30 and 70.
    /// </summary>
    [Theory]
    [InlineData(50, 50, 0, 0, "field_3")]
    [InlineData(0, 30, 70, 0, "field_12")]
    [InlineData(30, 70, 0, 0, "field_9")]
    [InlineData(0, 0, 0, 0, "transBg")]
    public void NamesAMixOfElements(long earth, long water, long fire, long wind, string sprite) =>
        Assert.Equal(sprite, Common.GetFieldAttr(earth, water, fire, wind));

    /// <summary>
    /// The next unit begins above 1024, not at it. One byte more than 1 &lt;&lt; 30 is still shown
    /// in M.
    /// </summary>
    [Theory]
    [InlineData(0, "0.0B")]
    [InlineData(1024, "1024.0B")]
    [InlineData(1025, "1.0K")]
    [InlineData((1 << 30) + 1, "1024.0M")]
    public void ShowsSizes(long size, string shown) => Assert.Equal(shown, Common.SizeToString(size));

    /// <summary>
    /// Leading units that are zero are left out, later ones stay. Type 1 leaves out the seconds.
    /// </summary>
    [Theory]
    [InlineData(59, 0, "59second")]
    [InlineData(3600, 0, "1hour0minute0second")]
    [InlineData(3600, 1, "1hour0minute")]
    [InlineData(90061, 1, "1day1hour1minute")]
    public void ShowsDurations(int seconds, int type, string shown) => Assert.Equal(shown, Timer.parseTimeSeconds(seconds, type));

    /// <summary>
    /// The zone is eight hours ahead of UTC: 1,700,000,000 is 22:13:20 there and 06:13:20 here.
    /// </summary>
    [Fact]
    public void ShowsTimesInTheServersZone()
    {
        Assert.Equal("1970-01-01 08:00:00", TimeUtil.ConvertUnixTimeToString(0));
        Assert.Equal("06:13:20", Timer.ConvertUnixTimeToSpString(1_700_000_000));
        Assert.Throws<ArgumentOutOfRangeException>(() => TimeUtil.UnixTimeToDateTime(-1));
    }
}

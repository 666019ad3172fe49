/*
 * Feeds hand-made bytes to Configs.Read and checks which rows come out, which presets fill the
 * gaps and which damage is refused. Read puts a valid header before the hex of each case, so the
 * cases hold records only. The last test fills a Configs by hand instead and watches the lookups
 * and their log.
 */
namespace Tests;

public class ConfigTests
{
    /// <summary>
    /// Numbers are little-endian. The length 0x16 is 22 bytes: 4 + 8 for the ID 5, then 4 + 4 + 2
    /// for the text "ab".
    /// </summary>
    private const string ItemRow = "21000A00" + "16000000" + "00000200" + "0500000000000000" + "01000600" + "02000000" + "6162";
    private static readonly string _header = Convert.ToHexString([6, 0, 0, 0, .. "ZURIRU"u8, 3, 0, 0, 0, 1, 0, 0, 0, .. "x"u8]);

    private static Configs Read(string hex) => Configs.Read(Convert.FromHexString(_header + hex));

    /// <summary>
    /// The cases add bytes too few for a record, fields and a record with unknown numbers, and one
    /// spare byte inside a row. The stated lengths let the reader step over them.
    /// </summary>
    [Theory]
    [InlineData(ItemRow)]
    [InlineData(ItemRow + "000102")]
    [InlineData("21000A00" + "28000000" + "FF000900" + "04000000" + "DEADBEEF" + "FE000700" + "01" + "00000200" + "0500000000000000"
        + "01000600" + "02000000" + "6162" + "00")]
    [InlineData("FF000A00" + "02000000" + "0102" + ItemRow)]
    public void RowsAreReadWhateverElseTheFileHolds(string hex)
    {
        var configs = Read(hex);
        Assert.Equal("ab", configs.GetItemByID(5)?.nameCn);
        Assert.Same(configs.Item[0], configs.GetItemByID(5));
    }

    [Fact]
    public void FieldsThatTheFileLacksHaveTheirPresets()
    {
        var configs = Read(ItemRow);
        Assert.Equal("", configs.Item[0].nameTn);
        Assert.Empty(configs.Item[0].scripts);
        Assert.Equal((1, 1), (new TaskDefine().conditionEx.itemNum, new TaskDefine().conditionEx.petLevel));
        Assert.Equal(effectType.effectType1, new SkillStatusDefine().effect.type);
    }

    /// <summary>
    /// In turn: a text of 32 bytes where 6 are left, a record length with all bits set, and a
    /// record of 255 bytes that ends after 4.
    /// </summary>
    [Theory]
    [InlineData("21000A00" + "0E000000" + "01000600" + "20000000" + "616263646566")]
    [InlineData("21000A00" + "FFFFFFFF")]
    [InlineData(ItemRow + "21000A00" + "FF000000" + "00000200")]
    public void ValuesBeyondTheirRecordAreRefused(string hex) => Assert.Throws<InvalidDataException>(() => Read(hex));

    [Fact]
    public void TwoRowsWithOneKeyAreRefused() => Assert.Throws<ArgumentException>(() => Read(ItemRow + ItemRow));

    /// <summary>
    /// Signature, including its case, and version must match; the build text may be anything.
    /// </summary>
    [Theory]
    [InlineData(3, "ZURIRU", true)]
    [InlineData(4, "ZURIRU", false)]
    [InlineData(3, "zuriru", false)]
    public void OnlyFilesOfThisVersionAreRead(int version, string signature, bool isRight)
    {
        var writer = new DataWriter();
        writer.String(signature);
        writer.Int32(version);
        writer.String("any build");
        Assert.Equal(isRight, new DataReader(writer.ToArray()).ReadHeader());
    }

    [Fact]
    public void LookupsMissQuietlyOrAnswerWithTheGivenRow()
    {
        var (configs, other, log) = (new Configs(), new ItemDefine(), new Lines());
        configs.TableLogger._targets.Add(log);
        configs.Family.Add(new() { buildType = guildBuildType.guildBuildType_Pet });
        configs.UiManager.Add(new() { ID = "LotteryUI" });
        // Rows added by hand are indexed here, before the lookups by key.
        configs.Index();

        Assert.Same(other, configs.GetItemByID(7, other));
        Assert.Null(configs.GetItemByID(7));
        Assert.Null(configs.GetUiManagerByID("lotteryui"));
        Assert.Same(configs.Family[0], configs.GetFamilyBybuildType(guildBuildType.guildBuildType_Pet));
        // Two lines only: a miss with a row to fall back on logs nothing, nor does a hit.
        Assert.Equal(["GetItemByID failed, ID: 7", "GetUiManagerByID failed, ID: lotteryui"], log);
    }

    /// <summary>
    /// Keeps the lines in order and can be enumerated, so Assert.Equal compares the log directly
    /// with a list.
    /// </summary>
    private sealed class Lines : LogTarget, IEnumerable<string>
    {
        private readonly List<string> _lines = [];

        public override void WriteLog(LogLevel level, string text) => _lines.Add(text);
        public IEnumerator<string> GetEnumerator() => _lines.GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => _lines.GetEnumerator();
    }
}

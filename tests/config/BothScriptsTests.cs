namespace Tests;

/// <summary>
/// Pairs may nest, an unclosed one stays as written, and an empty one vanishes between stray signs.
/// </summary>
public class BothScriptsTests
{
    /// <summary>Players may write these signs as well.</summary>
    [Theory]
    [InlineData("\u0002甲\u0003乙\u0004", "甲", "乙")]
    [InlineData("a\u0002甲\u0002丙\u0003丁\u0004\u0003乙\u0002丙\u0003丁\u0004\u0004z", "a甲丙z", "a乙丁z")]
    [InlineData("\u0002甲\u0003乙", "\u0002甲\u0003乙", "\u0002甲\u0003乙")]
    [InlineData("\u0002\u0002甲\u0003乙\u0003丙\u0004", "\u0002\u0002甲\u0003乙\u0003丙\u0004", "\u0002\u0002甲\u0003乙\u0003丙\u0004")]
    [InlineData("\u0004\u0003\u0002\u0003\u0004z", "\u0004\u0003z", "\u0004\u0003z")]
    public void EachReaderGetsHisOwnScript(string text, string traditional, string simplified) =>
        Assert.Equal((traditional, simplified), (BothScripts.Pick(text, () => false), BothScripts.Pick(text, () => true)));
}

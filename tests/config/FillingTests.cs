namespace Tests;

public class FillingTests
{
    [Theory]
    [InlineData("獲得 {0:N0} 石幣。", 1234567L, "獲得 1,234,567 石幣。")]
    [InlineData("獲得 {0:N0} 石幣。", "1234567", "獲得 1,234,567 石幣。")]
    [InlineData("{0} 獲勝", "1234567", "1234567 獲勝")]
    [InlineData("{0:N0}", "小米粒", "小米粒")]
    public void GroupsOnlyWhereTheTextAsksForIt(string text, object value, string filled) =>
        Assert.Equal(filled, Filling.Fill(text, value));
}

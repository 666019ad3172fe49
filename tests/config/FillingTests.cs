/*
 * Checks that Filling.Fill formats a number even when it comes as text, while words pass through a
 * number format unchanged.
 */
namespace Tests;

public class FillingTests
{
    [Theory]
    [InlineData("攻擊降低 {0:0;0}。", -1234567L, "攻擊降低 1234567。")]
    [InlineData("攻擊降低 {0:0;0}。", "-1234567", "攻擊降低 1234567。")]
    [InlineData("{0} 獲勝", "1234567", "1234567 獲勝")]
    [InlineData("{0:0;0}", "小米粒", "小米粒")]
    public void WritesNumbersAsTheTextAsks(string text, object value, string filled) =>
        Assert.Equal(filled, Filling.Fill(text, value));
}

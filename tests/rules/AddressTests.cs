/*
 * Feeds Phones.IsMobile two valid numbers of ten and eleven digits, one that is too short and one
 * with a letter inside.
 */
namespace Tests;

/// <summary>Where somebody can be reached.</summary>
public class AddressTests
{
    [Theory]
    [InlineData("0912345678", true)]
    [InlineData("13812345678", true)]
    [InlineData("0912", false)]
    [InlineData("09123456a8", false)]
    public void PhonesHaveTenOrElevenDigits(string number, bool isMobile) => Assert.Equal(isMobile, Phones.IsMobile(number));
}

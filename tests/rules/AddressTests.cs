namespace Tests;

/// <summary>Where somebody can be reached.</summary>
public class AddressTests
{
    [Theory]
    [InlineData("wang@mail.tw", true)]
    [InlineData("wang.da@mail.com.tw", true)]
    [InlineData("wang@", false)]
    [InlineData("@mail.tw", false)]
    [InlineData("wang@mail", false)]
    [InlineData("wang@mail.", false)]
    [InlineData("wang@da@mail.tw", false)]
    [InlineData("wang da@mail.tw", false)]
    public void MailNeedsANameAndAPlace(string address, bool isMail) => Assert.Equal(isMail, Spelling.IsMail(address));

    [Theory]
    [InlineData("0912345678", true)]
    [InlineData("13812345678", true)]
    [InlineData("0912", false)]
    [InlineData("09123456a8", false)]
    public void PhonesHaveTenOrElevenDigits(string number, bool isMobile) => Assert.Equal(isMobile, Phones.IsMobile(number));
}

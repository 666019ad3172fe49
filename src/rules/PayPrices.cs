using System.Globalization;

namespace Rules;

/// <summary>What orders cost in the money of those who take it: windows name it, and the page where one pays asks for it.</summary>
public static class PayPrices
{
    /// <summary>Services with a currency of their own take whole pieces of it.</summary>
    public static string In(string currency, float rate, float price) =>
        $"{(int)MathF.Ceiling(rate * price)} {(currency == "TWD" ? "NTD" : currency)}";

    /// <summary>Outside Taiwan all prices are in RMB.</summary>
    public static string PriceBy(this Configs tables, UIPayPlatformType way, float price)
    {
        var isTaiwan = tables.GetConfig().isTaiwanServer;
        var currency = !isTaiwan || way is UIPayPlatformType.WeiXin or UIPayPlatformType.ZFB ? EWorldCurrency.RMB
            : way == UIPayPlatformType.HKPAY ? EWorldCurrency.HKD : EWorldCurrency.TWD;
        return MathUtil.CurrecyUnitToString(currency, MathUtil.TWToWorldCurrency(currency, price, isTaiwan)) ?? "";
    }

    /// <summary>What a coupon takes off a price.</summary>
    public static float TakenOff(this Belongings owner, ItemInfo? coupon, float price) =>
        coupon != null && owner.WhyNot(coupon, Aim.Use) == 0
        && owner.Tables.GetItemByID(coupon.itemId) is { type: (int)ItemType.RECHARGEDIS, arg: [var value, var least, ..] }
        && float.TryParse(value, CultureInfo.InvariantCulture, out var off)
        && float.TryParse(least, CultureInfo.InvariantCulture, out var from) && price >= from ? off : 0;
}

/*
 * Converts money by two separate routes, through RMB or through Taiwan dollars, each with its own
 * constants, and writes an amount with its sign. PayPrices takes the second route, passing the
 * result of TWToWorldCurrency on to CurrecyUnitToString. A currency outside the enum converts to 0
 * and has no text.
 */
namespace Rules;

public enum EWorldCurrency { RMB, TWD, HKD, USD }

/// <summary>Prices in the currencies of the payment pages.</summary>
public static class MathUtil
{
    private const float RmbPerTwd = 0.223561f, RmbPerHkd = 0.807948f, RmbPerUsd = 6.3174f;
    private const float TwdPerRmb = 4.473043f, TwdPerHkd = 3.613985f, HkdPerTwd = 0.25f, TwdPerUsd = 28.258f;

    public static float WorldCurrencyToRMB(EWorldCurrency currency, float amount) => amount * InRmb(currency);
    /// <summary>
    /// An unknown currency has rate 0, which the pattern catches before the division.
    /// </summary>
    public static float RMBToWorldCurrency(EWorldCurrency currency, float amount) =>
        InRmb(currency) is > 0 and var rate ? amount / rate : 0;

    /// <summary>
    /// The switch binds tighter than the product, so it only picks the factor: 10 USD give 282.58.
    /// </summary>
    public static float WorldCurrencyToTW(EWorldCurrency currency, float amount) => amount * currency switch
    {
        EWorldCurrency.RMB => TwdPerRmb,
        EWorldCurrency.TWD => 1,
        EWorldCurrency.HKD => TwdPerHkd,
        EWorldCurrency.USD => TwdPerUsd,
        _ => 0,
    };

    /// <summary>
    /// Off a Taiwan server the amount is already RMB, and other currencies give 0.
    /// </summary>
    public static float TWToWorldCurrency(EWorldCurrency currency, float amount, bool isTaiwanServer) => (isTaiwanServer, currency) switch
    {
        (true, EWorldCurrency.RMB) => amount / TwdPerRmb,
        (true, EWorldCurrency.TWD) or (false, EWorldCurrency.RMB) => amount,
        (true, EWorldCurrency.HKD) => amount * HkdPerTwd,
        (true, EWorldCurrency.USD) => amount / TwdPerUsd,
        _ => 0,
    };

    /// <summary>
    /// The cast drops the fraction: 12.9 RMB reads ￥12.
    /// </summary>
    public static string? CurrecyUnitToString(EWorldCurrency currency, float num) => currency switch
    {
        EWorldCurrency.RMB => "￥",
        EWorldCurrency.TWD => "NT＄",
        EWorldCurrency.HKD => "HK＄",
        EWorldCurrency.USD => "＄",
        _ => null,
    } is { } symbol ? $"{symbol}{(long)num}" : null;

    private static float InRmb(EWorldCurrency currency) => currency switch
    {
        EWorldCurrency.RMB => 1,
        EWorldCurrency.TWD => RmbPerTwd,
        EWorldCurrency.HKD => RmbPerHkd,
        EWorldCurrency.USD => RmbPerUsd,
        _ => 0,
    };
}

/*
 * Puts together the address of a payment page and opens it; both public methods end in Open and
 * differ in the item name they give it.
 */
namespace Client;

/// <summary>Opens the pages on which the player pays.</summary>
public partial class ReChargeLogic
{
    private const string CashCoupon = "現金券";

    /// <summary>
    /// A trade that the tables lack is sent with an empty name.
    /// </summary>
    public static void ReChargeRequestGpay(string url, long tradeId, int payMode) =>
        Open(url, Common.m_Configs.GetTradeReChargeByID(tradeId) is { } row ? Text(row.name) : "", payMode);

    public static void ReChargeRequestPayCash(string url, int payMode) => Open(url, CashCoupon, payMode);

    /// <summary>Each way to pay wants to know other things.</summary>
    private static void Open(string url, string item, int payMode)
    {
        // The url must already contain a query, since the additions begin with an ampersand. Modes
        // from 9 up use it unchanged.
        var address = payMode switch
        {
            < 7 => $"{url}&mobile={Saved(LocalName.Buymobile)}&name={Saved(LocalName.BuyName)}&email={Saved(LocalName.Buyemail)}&ItemName={Escape(item)}",
            7 or 8 => $"{url}&itemname={Escape(item)}",
            _ => url,
        };
        Log.Info("ReChargeRequestGpay");
        Browse(address);
    }

    private static string Saved(string name) => Escape(LocalStore.GetStringValue(name));
    private static string Escape(string text) => Uri.EscapeDataString(text);
}

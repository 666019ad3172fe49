/*
 * Takes orders for points, offers and cards, and carries them out when the pay page confirms them.
 * The three Order rules check a request and hand a text, a price and an action to the private
 * Order, which stores them in _orders under a random token and returns the address of the page.
 * PayPage finds the order by that token, shows it at first, and on confirmation removes it and
 * runs its Paid function. That function checks the coupon again before it runs the action.
 */
using System.Net;
using System.Security.Cryptography;

namespace Server;

/// <summary>Payments. They are made on a page outside the game; nothing is credited before
/// that page has been confirmed, and each order counts once.</summary>
public sealed partial class Payments(World world) : Topic(world)
{
    /// <summary>
    /// Open orders one player may have; beyond that the oldest gives way to the new one.
    /// </summary>
    private const int MostOrders = 20;

    /// <summary>The latest of each player, as only paying takes one away.</summary>
    private readonly Dictionary<string, (Player By, long Number, string What, string Price, Func<bool> Paid)> _orders = [];
    /// <summary>
    /// Counts up with each order and gives its age, which a dictionary doesn't keep.
    /// </summary>
    private long _lastOrder;

    /// <summary>What top-ups have brought besides, the latest first.</summary>
    [Kept("LuckyTopUps")] private readonly List<rechargeCritInfo> _lucky = [];

    /// <summary>Where players pay.</summary>
    internal string Address = "http://127.0.0.1/pay";

    /// <summary>
    /// The answer is built in any case, but the private Order is called for a valid request alone,
    /// since calling it already stores an order. The points are added by the action, when the page
    /// has confirmed it.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Order(Player player, Other_RechargeCashUrl.request q)
    {
        const long least = 1, most = 30_000;
        var isOK = q.num is >= least and <= most && IsOpen(q.payMode);
        if (!isOK)
            yield return Tell(IsOpen(q.payMode) ? TextId.NumberOutOfBounds : TextId.NotOpenYet);
        yield return new Other_RechargeCashUrl.response
        {
            isOK = isOK,
            num = q.num,
            payMode = q.payMode,
            url = !isOK ? null!
                : Order(Said(TextId.PayForPoints, q.num), player, q.num, q.itemIndex, By(q.payMode), () => AddCash(player, q.num)),
        };
    }

    /// <summary>
    /// The action holds on to the row found here, so what is delivered belongs to the offer that
    /// was priced. An unknown offer gets an empty url and stores no order.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Order(Player player, Other_GetRechargeUrl.request q)
    {
        var offer = Tables.GetTradeReChargeByID(q.tradeId);
        if (offer == null)
            yield return Tell(TextId.NotForSaleNow);
        yield return new Other_GetRechargeUrl.response
        {
            tradeId = q.tradeId,
            payMode = q.payMode,
            url = offer == null ? ""
                : Order(Said(offer.name), player, (long)offer.price, q.itemIndex, By(q.payMode), () => Deliver(player, offer)),
        };
    }

    /// <summary>
    /// A currency without a rate gets 0 and is refused like a service that isn't open. The rate
    /// goes into the function that writes the price, while Deliver works with the offer's own
    /// figures.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Order(Player player, ReCharge_SetPayerMax.request q)
    {
        var offer = Tables.GetNewReChargeNomalByID(q.id);
        // The window's layout says the same of each service.
        var rate = q.currency switch { "TWD" => 1, "USD" => 0.033f, "HKD" => 0.25f, "CNY" => 0.22f, _ => 0 };
        var isOK = offer != null && rate > 0;
        if (!isOK)
            yield return Tell(offer == null ? TextId.NotForSaleNow : TextId.NotOpenYet);
        yield return new ReCharge_SetPayerMax.response
        {
            isOK = isOK,
            id = q.id,
            currency = q.currency,
            url = !isOK ? null!
                : Order(BothScripts.Join(offer!.explanTn, offer.explanCn), player, offer.price, 0,
                    price => PayPrices.In(q.currency, rate, price), () => Deliver(player, offer)),
        };
    }

    /// <summary>
    /// A way is closed by a row with closeFlg set. One that has no row counts as open, since null
    /// doesn't match the pattern.
    /// </summary>
    private bool IsOpen(long way) => Tables.GetTradeReChargeUrlByID(way) is not { closeFlg: true };

    /// <summary>
    /// Returns a function, because the price to be written is known only after the private Order
    /// has taken off the coupon.
    /// </summary>
    private Func<float, string> By(long way) => price => Tables.PriceBy((UIPayPlatformType)way, price);

    /// <summary>The page of an order, and what it says once it is paid.</summary>
    internal string? PayPage(string name, Dictionary<string, string> values)
    {
        // With null it says that a page of another name isn't its own.
        if (name != "pay")
            return null;
        var token = values.GetValueOrDefault("order", "");
        // Nobody pays for a role that has been deleted since.
        if (!_orders.TryGetValue(token, out var order) || !Players.ContainsValue(order.By))
            return Website.Page(Said(TextId.PayPage), Said(TextId.PayUnknownOrder));
        // Without paid=1 the order is merely shown and stays open, so the page may be loaded
        // repeatedly. The description and the role's name are encoded because they are put into
        // markup.
        if (values.GetValueOrDefault("paid") != "1")
            return Website.Page(Said(TextId.PayPage), WebUtility.HtmlEncode(order.What), order.Price,
                WebUtility.HtmlEncode(Said(TextId.PayForRole, order.By.Role.name)),
                $"<a href=\"/pay?order={token}&amp;paid=1\">{Said(TextId.PayConfirm)}</a>{Said(TextId.PayIsFree)}");
        // Removed before it is carried out, so that the same link can't bring the goods twice. An
        // order whose coupon has gone is used up as well, and the player has to order again.
        _orders.Remove(token);
        return Website.Page(Said(TextId.PayPage), Said(order.Paid() ? TextId.PayDone : TextId.PayCouponGone));
    }

    private string Said(TextId text, params object[] values) => Tables.Both(text, values) ?? "";

    /// <summary>Confirms an order as the page does.</summary>
    public void Pay(string address) =>
        PayPage("pay", new() { ["order"] = address[(address.IndexOf('=') + 1)..].Split('&')[0], ["paid"] = "1" });

    /// <summary>A coupon is used up when the order is paid, and serves one order.</summary>
    private string Order(string what, Player player, long price, long coupon, Func<float, string> named, Action paid)
    {
        // 16 random bytes make 32 hex digits. The token is all that PayPage needs to find the
        // order, so it mustn't be guessable as a running number would be.
        var token = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
        var discount = TakenOff();
        // With 20 orders open, the one with the lowest number goes before the new one is stored,
        // so the count stays at 20.
        if (_orders.Where(order => order.Value.By == player).ToList() is { Count: >= MostOrders } open)
            _orders.Remove(open.MinBy(order => order.Value.Number).Key);
        // The discount lowers the price that is shown, and not below 0: 50 off a price of 30 shows
        // 0. What the order brings stays the same.
        _orders[token] = (player, ++_lastOrder, what, named(Math.Max(0, price - discount)), Confirm);
        return $"{Address}?order={token}";

        // Looks at the player's bag at the moment of the call, so it can be asked once when
        // ordering and again when paying.
        float TakenOff() => player.Belongings.TakenOff(player.Items.GetValueOrDefault(coupon), price);

        bool Confirm()
        {
            // The coupon may have been used up or its place taken meanwhile. If it no longer takes
            // off what was promised, nothing is taken or delivered. Orders without a discount skip
            // this.
            if (discount > 0 && TakenOff() != discount)
                return false;
            if (discount > 0)
                World.Bag.Take(player, player.Items[coupon], 1);
            paid();
            // Somebody who can't be reached now gets a report of what was paid for.
            if (!player.Hears)
                World.News.Report(player, TextId.PaidWhileAway, what);
            return true;
        }
    }

    /// <summary>
    /// Also takes points away when the number is negative, as BuyWithPoints does after checking
    /// that there are enough. The client is sent the new sum, not the difference.
    /// </summary>
    internal static void AddCash(Player player, long points)
    {
        player.Role.cashPoint += points;
        player.TellSelf(new() { cashPoint = player.Role.cashPoint });
    }
}

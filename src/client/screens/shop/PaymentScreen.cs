/*
 * The common part of payment pages; a deriving screen supplies the amount, the ways to pay and the
 * sending of the order. A picked way, a picked coupon and a change of items all end in ShowPrice,
 * which works everything out again from the role's present items. Before an order is sent,
 * OpenOrder notes the role's balance, and when role information later shows a higher one, the
 * window closes. The buyer's data live in the local store, not in the screen.
 */
using System.Globalization;

namespace Client;

public abstract class PaymentCtrl : UICtrlBase
{
    public ButtonBase btnRecharge, btnKims, btnBuyInfo, btn;
    public ReuseLayout reuseLayout;
    public Label txtInfo, txtKims, txtHas, txtExplain, txtNT;
}

/// <summary>An order that is paid for outside the game. Its window closes then: whoever comes back to it might pay once more.</summary>
internal sealed class OpenOrder
{
    /// <summary>
    /// A function, so that the role shown at the moment is asked for each time, not the one at
    /// opening.
    /// </summary>
    private readonly Func<Role> _buyer;

    /// <summary>What had been paid when the order was made; null before.</summary>
    private long? _paidBefore;

    public OpenOrder(Scope scope, Func<Role> buyer, Action paid)
    {
        _buyer = buyer;
        scope.On(EventManager.OnRoleInfo, rid =>
        {
            // Before Make, _paidBefore is null and the comparison is false, so ordinary role
            // updates close nothing. If the balance was 130 at the order, an update with 130
            // changes nothing and one with 190 closes the window. Updates for other roles are
            // passed over.
            if (rid == buyer().roleAttr.rid && Paid > _paidBefore)
                paid();
        });
    }

    /// <summary>
    /// Both balances are added, so a payment counts whichever of them it raises.
    /// </summary>
    private long Paid => _buyer().roleAttr.cashPoint + _buyer().roleAttr.rechargeDenar;

    /// <summary>
    /// A further order replaces the noted balance with the present one.
    /// </summary>
    public void Make() => _paidBefore = Paid;
}

/// <summary>A payment on a page outside the game: which way to pay, with a coupon or without, and who buys.</summary>
public abstract class PaymentScreen<C, P>(string template) : Screen<C, P>(template)
    where C : PaymentCtrl where P : ScreenParameter
{
    private OpenOrder _order;

    protected UIPayPlatformType type { get; private set; }
    protected ItemInfo? couponInfo { get; private set; }

    /// <summary>What is to be paid without a coupon, in New Taiwan dollars.</summary>
    protected abstract long Amount { get; }
    protected abstract IEnumerable<UIPayPlatformType> Platforms { get; }
    /// <summary>
    /// 0 stands for no coupon, here as in the coupon window's parameter.
    /// </summary>
    protected int CouponIndex => (int)(couponInfo?.itemIndex ?? 0);

    /// <summary>
    /// One empty entry among the three is enough to count as missing.
    /// </summary>
    protected static bool HasBuyer =>
        Array.TrueForAll([LocalName.BuyName, LocalName.Buyemail, LocalName.Buymobile], name => LocalStore.GetStringValue(name).Length > 0);

    protected override void Open()
    {
        // A coupon chosen when the window was last open must not slip into this payment.
        couponInfo = null;
        m_Ctrl.txtNT.Text = Common.isTaiwanServer() ? "NT$" : "￥";
        _order = new(Now, () => Shown, CloseSelf);
        Now.On(m_Ctrl.btnRecharge.Clicked, () =>
        {
            // Must come before Recharge: a balance noted after the money has arrived would never
            // be exceeded by it.
            _order.Make();
            Recharge();
        });
        Now.Opens<UISelectCouponScreen>(m_Ctrl.btnKims, () => new UISelectCouponScreenParameter(CouponIndex));
        Now.Opens<UIPaymentInfoScreen>(m_Ctrl.btnBuyInfo);
        Now.Opens<UIStatementScreen>(m_Ctrl.btn);
        Now.On(EventManager.OnClickCoupon, coupon =>
        {
            // Picking the same coupon again takes it away. With 7 in use, 7 gives null and 8 takes
            // its place.
            couponInfo = coupon.itemIndex == CouponIndex ? null : coupon;
            ShowPrice();
        });
        // A coupon goes with the order that was paid with it.
        Now.On(EventManager.OnItemInfo, _ => ShowPrice());
        Now.On(EventManager.OnPayInfo, (name, email, phone) =>
        {
            // Saved before ShowBuyer, which reads the local store and not these arguments.
            LocalStoreUtil.SavePaymentInfo(name, email, phone);
            ShowBuyer();
        });
        ShowBuyer();

        var ways = new Rows<UIPayPlatformType>(Now, m_Ctrl.reuseLayout, typeof(UIPayItemScreen), way => way);
        // Connected before PickFirst, so that the first pick already sets the way to pay.
        ways.Picked += (way, _) =>
        {
            type = way;
            ShowPrice();
        };
        ways.Show([.. Platforms]);
        ways.PickFirst();
        // Shows the price even if no way was there to be picked.
        ShowPrice();
    }

    /// <summary>
    /// Runs once the balance has been noted. The way to pay and the coupon are read from type and
    /// CouponIndex.
    /// </summary>
    protected abstract void Recharge();

    /// <summary>In the money of the chosen way to pay, less the coupon.</summary>
    protected void ShowPrice()
    {
        // Looked up anew by its index among the shown role's items. A coupon that was used up or
        // isn't this role's becomes null here, before anything is worked out with it.
        couponInfo = NetDataManager.Instance.GetItemInfosByType((int)ItemType.RECHARGEDIS, ShownRid)
            .Find(coupon => coupon.itemIndex == CouponIndex);
        // Before an amount is named, each of them may still be of use.
        var coupons = NetDataManager.Instance.GetCouponInfos(Amount > 0 ? (int)Amount : int.MaxValue, ShownRid);
        var takenOff = Shown.Belongings.TakenOff(couponInfo, Amount);
        // Counts pieces, not entries: a stack of three and a single coupon make four.
        m_Ctrl.txtHas.Text = couponInfo == null ? Text(TextId.CouponsUsable, coupons.Sum(Belongings.PiecesOf)) : Text(TextId.CouponChosen);
        // The first case that fits wins: no coupon, then a reason why it can't be used, then what
        // it takes off. If it takes off nothing, the amount from which it would is named instead.
        m_Ctrl.txtKims.Text = couponInfo == null ? Text(TextId.NoCouponUsed)
            : Shown.Belongings.WhyNot(couponInfo, Aim.Use) is not 0 and var fault ? Text(fault)
            : Text(takenOff > 0 ? TextId.CouponTakesOff : TextId.CouponAsksForMore,
                MathUtil.CurrecyUnitToString(EWorldCurrency.TWD, takenOff > 0 ? takenOff : LeastFor(couponInfo)) ?? "");
        // A coupon worth more than the amount brings it to 0, not below: 100 less 150 is 0. The
        // subtraction is done in New Taiwan dollars, and only the result goes to PriceBy for the
        // chosen way.
        m_Ctrl.txtExplain.Text = Text(TextId.ToBePaid, Common.m_Configs.PriceBy(type, Math.Max(0, Amount - takenOff)));
    }

    private void ShowBuyer() => m_Ctrl.txtInfo.Text = Text(HasBuyer ? TextId.BuyerFilledIn : TextId.BuyerMissing);

    /// <summary>The amount from which on a coupon takes something off.</summary>
    private static float LeastFor(ItemInfo coupon) =>
        float.TryParse(Common.m_Configs.GetItemByID(coupon.itemId)?.arg.ElementAtOrDefault(1),
            CultureInfo.InvariantCulture, out var least) ? least : 0;
}

public class UIPayItemCtrl : UISubCtrlBase { public ButtonBase togSelect; public Image select, imgIcon; public Label txtName, txtContent; }

public class UIPayItemScreen : Cell<UIPayItemCtrl, UIPayPlatformType>
{
    /// <summary>
    /// Name and logo for each way to pay. A way that a deriving screen offers needs an entry here,
    /// or its row keeps the template's picture and texts.
    /// </summary>
    private static readonly Dictionary<UIPayPlatformType, (TextId Name, string Logo)> _ways = new()
    {
        [UIPayPlatformType.ATM] = (TextId.PayTransfer, "ee_ATM"),
        [UIPayPlatformType.OKMART] = (TextId.PayGoodStore, "ee_okshop"),
        [UIPayPlatformType.ELEVEN] = (TextId.PaySevenStore, "ee_711"),
        [UIPayPlatformType.FLAMY] = (TextId.PayFamilyStore, "ee_famlily"),
        [UIPayPlatformType.MILIFE] = (TextId.PayComingStore, "ee_laifuer"),
        [UIPayPlatformType.HKPAY] = (TextId.PayCardHongKong, "ee_paypal"),
        [UIPayPlatformType.TWPAY] = (TextId.PayCardTaiwan, "ee_paypaltw"),
        [UIPayPlatformType.WeiXin] = (TextId.PayByScan, "wechat"),
        [UIPayPlatformType.ZFB] = (TextId.PayByPurse, "alipay"),
    };

    protected override void Fill()
    {
        // Connected before the lookup, so that a row without an entry can still be picked.
        Now.On(m_Ctrl.togSelect.Clicked, Pick);
        if (!_ways.TryGetValue(Row, out var way))
            return;
        m_Ctrl.imgIcon.Sprite = UITool.FromAtlas("uispr_uipaycn", way.Logo);
        (m_Ctrl.txtName.Text, m_Ctrl.txtContent.Text) = (Text(way.Name), Text(TextId.PaymentTakesMinutes));
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnClickPay.BroadcastMessage(Row);
}

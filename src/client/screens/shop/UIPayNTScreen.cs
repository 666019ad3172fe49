/*
 * Sells cash points for an amount that the player types or that another screen asks for. The
 * amount lives in input, which Amount hands to the payment base class. Recharge checks it against
 * the limits of the server before asking for a payment address, and the answer opens that address.
 */
namespace Client;

public class UIPayNTCtrl : PaymentCtrl { public Label txtInput, txtRange; public ButtonBase btnInput; }

/// <summary>The points that a role is missing for what it is to buy with them.</summary>
public record UIPayNTScreenParameter(Role role, long missing) : RoleParameter(role);

/// <summary>Cash points for an amount that the player names.</summary>
public class UIPayNTScreen() : PaymentScreen<UIPayNTCtrl, UIPayNTScreenParameter>(UIConst.UIPayNT)
{
    private const long Least = 200, Largest = 99_999_999;

    private long input;

    /// <summary>Of one payment; whoever needs more pays again.</summary>
    private static long Most => Common.isTaiwanServer() ? 30_000 : 3_000;

    protected override long Amount => input;
    /// <summary>
    /// Ways that the configuration marks as closed are left out.
    /// </summary>
    protected override IEnumerable<UIPayPlatformType> Platforms =>
        Common.m_Configs.TradeReChargeUrl.Where(way => !way.closeFlg).Select(way => (UIPayPlatformType)way.ID);

    protected override void Open()
    {
        // Missing points are raised or cut to what one payment allows: 50 becomes 200, and 5,000
        // becomes 3,000 outside Taiwan. With nothing missing it starts at 0.
        input = m_Param is { missing: > 0 and var missing } ? Math.Clamp(missing, Least, Most) : 0;
        m_Ctrl.txtInput.Text = $"{input}";
        m_Ctrl.txtRange.Text = Text(TextId.PointsForMoney, Common.isTaiwanServer() ? Least : 1, Most);
        base.Open();
        Now.AsksNumber(m_Ctrl.btnInput, () => input, typed =>
        {
            // Capped at Largest and not at Most, so 50,000 stays in the field and Recharge tells
            // why it is refused.
            input = Math.Min(typed, Largest);
            m_Ctrl.txtInput.Text = $"{input}";
            ShowPrice();
        });
        Now.Answer<Other_RechargeCashUrl.response>(answer =>
        {
            if (!string.IsNullOrEmpty(answer.url))
                ReChargeLogic.ReChargeRequestPayCash(answer.url, (int)answer.payMode);
        });
    }

    /// <summary>
    /// Taiwan needs the buyer's details and an amount from 200 to 30,000; elsewhere 3,000 passes
    /// and 3,001 is refused.
    /// </summary>
    protected override void Recharge()
    {
        var isTaiwan = Common.isTaiwanServer();
        if (isTaiwan && !HasBuyer)
            Tip(TextId.FillInBuyerFirst);
        else if (isTaiwan && (input < Least || input > Most))
            Tip(TextId.PaymentRange);
        else if (input > Most)
            Tip(TextId.PaymentTooLarge, Most);
        else
            ClientSendProtocolMsg.SendGetRechargeCashUrl(input, (long)type, CouponIndex, ShownRid);
    }
}

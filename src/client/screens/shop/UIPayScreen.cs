/*
 * Shows one offer with its title and price and asks the server for an address at which to pay for
 * it. The offer comes from the parameter, or from the month card's row when there is none. Amount
 * and Recharge both read m_Param, and the answer with the address starts the payment.
 */
namespace Client;

public record UIPayScreenParameter(int Id, int Price, TextId nameId) : ScreenParameter;

public class UIPayCtrl : PaymentCtrl { public Label txtTitle, txtTitleNum, txtBrings; }

/// <summary>One offer, paid for directly; the month card when nothing else is named.</summary>
public class UIPayScreen() : PaymentScreen<UIPayCtrl, UIPayScreenParameter>(UIConst.UIPay)
{
    private const int MonthCard = 8;

    protected override long Amount => m_Param?.Price ?? 0;
    protected override IEnumerable<UIPayPlatformType> Platforms => Enum.GetValues<UIPayPlatformType>();

    protected override void Open()
    {
        // Must come before the labels and base.Open, since Amount is 0 as long as m_Param is null.
        if (m_Param == null && Common.m_Configs.GetTradeReChargeByID(MonthCard) is { } card)
            m_Param = new(MonthCard, (int)card.price, card.name);
        m_Ctrl.txtTitle.Text = Text(m_Param?.nameId ?? TextId.None);
        m_Ctrl.txtTitleNum.Text = $"{Amount}";
        m_Ctrl.txtBrings.Text = m_Param?.Id == MonthCard ? Text(TextId.MonthCardBrings) : "";
        base.Open();
        Now.Answer<Other_GetRechargeUrl.response>(answer =>
        {
            // An answer without an address starts no payment.
            if (!string.IsNullOrEmpty(answer.url))
                ReChargeLogic.ReChargeRequestGpay(answer.url, answer.tradeId, (int)answer.payMode);
        });
    }

    protected override void Recharge() => ClientSendProtocolMsg.SendGetRechargeUrl(m_Param?.Id ?? 0, (long)type, CouponIndex, ShownRid);
}

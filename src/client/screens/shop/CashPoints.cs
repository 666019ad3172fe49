namespace Client;

/// <summary>Offers that are bought with cash points.</summary>
public static class CashPoints
{
    /// <summary>Asks whether to buy an offer for a role, and buys it if the points suffice.</summary>
    public static void AskToBuy(TradeReChargeDefine offer, Role role)
    {
        var rid = role.roleAttr.rid;
        if (offer.price > role.roleAttr.cashPoint)
        {
            Tip(TextId.TooFewPoints, offer.price);
            return;
        }

        Ask(Text(TextId.AskToBuyForPoints, Text(offer.name), offer.price, offer.price), () =>
        {
            if (Common.m_Configs!.GetConfig().rechargeGiveItem)
                ClientSendProtocolMsg.SendBuyRechargeItem(offer.ID, rid);
            else
                ClientSendProtocolMsg.SendRechargeAction(offer.ID, rid);
        });
    }
}

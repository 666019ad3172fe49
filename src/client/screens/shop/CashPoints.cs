namespace Client;

/// <summary>Offers that are bought with cash points.</summary>
public static class CashPoints
{
    public static string PriceOf(TradeReChargeDefine offer) => $"{Text(TextId.TaiwanDollars)}{offer.price}";

    /// <summary>Asks whether to buy an offer for a role, and buys it if the points suffice.</summary>
    public static void AskToBuy(TradeReChargeDefine offer, Role role)
    {
        var rid = role.roleAttr.rid;
        Ask(Text(TextId.AskToBuyForPoints, Text(offer.name), offer.price, offer.price), () => Affords(role, offer.price), () =>
        {
            if (Common.m_Configs!.GetConfig().rechargeGiveItem)
                ClientSendProtocolMsg.SendBuyRechargeItem(offer.ID, rid);
            else
                ClientSendProtocolMsg.SendRechargeAction(offer.ID, rid);
        });
    }

    /// <summary>Whoever has too few hears how many it takes.</summary>
    public static bool Affords(Role role, float price)
    {
        if (role.roleAttr.cashPoint < price)
            Tip(TextId.TooFewPoints, price);
        return role.roleAttr.cashPoint >= price;
    }
}

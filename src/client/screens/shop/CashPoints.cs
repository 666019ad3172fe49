namespace Client;

/// <summary>Offers that are bought with cash points.</summary>
public static class CashPoints
{
    public static string PriceOf(TradeReChargeDefine offer) => $"{Text(TextId.TaiwanDollars)}{offer.price}";

    /// <summary>Asks whether to buy an offer for a role, and buys it. Whoever has too few points is led to where they are sold.</summary>
    public static void AskToBuy(TradeReChargeDefine offer, Role role)
    {
        if (!Affords(role, offer.price))
        {
            GameUIManager.Instance.OpenUI<UIPayNTScreen>(
                new UIPayNTScreenParameter(role, (long)Math.Ceiling(offer.price - role.roleAttr.cashPoint)), isAsycLoad: true);
            return;
        }

        var rid = role.roleAttr.rid;
        Ask(Text(TextId.AskToBuyForPoints, Text(offer.name), offer.price, offer.price), () => Affords(role, offer.price), () =>
        {
            if (Common.m_Configs.GetConfig().rechargeGiveItem)
                ClientSendProtocolMsg.SendBuyRechargeItem(offer.ID, rid);
            else
                ClientSendProtocolMsg.SendRechargeAction(offer.ID, rid);
        });
    }

    /// <summary>Whoever has too few hears how many it takes.</summary>
    private static bool Affords(Role role, float price)
    {
        if (role.roleAttr.cashPoint < price)
            Tip(TextId.TooFewPoints, price);
        return role.roleAttr.cashPoint >= price;
    }
}

namespace Client;

public abstract class BourseOfferCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Label sellNum, currencyNum, txtLow, txtAverage;
    public ButtonBase input, btnYijia, btnSell;
    [Optional] public Node? vector;

    /// <summary>One for each currency, each with a field that tells its tax.</summary>
    public List<ToggleBase> content = [];
    public List<Image> pices = [];
}

/// <summary>A thing or pet that was to be sold, and on which terms.</summary>
internal sealed record BegunOffer(object Place, long Kind, long Number, long? Price, int Currency, bool CanBargain);

/// <summary>Puts something up for sale: for which currency, at what price, and whether buyers may bargain.</summary>
public abstract class BourseOfferScreen<C> : Page<C>
    where C : BourseOfferCtrl
{
    protected int Curreny;
    protected long sell = 1;
    protected bool yijia = true;

    /// <summary>What one usually goes for; 0 where nobody has bought any, null before that is known.</summary>
    protected double? Usual { get; private set; }

    /// <summary>How much of this kind the role has on its stall already.</summary>
    public int MaxSell { get; set; }

    protected abstract bool ArePets { get; }

    /// <summary>The item or species that is to be sold; 0 without a choice.</summary>
    protected abstract long Kind { get; }

    /// <summary>The pet that is to be sold.</summary>
    protected virtual PetInfo? Pet => null;

    /// <summary>Whether what it is worth shows in what others of its kind went for.</summary>
    protected virtual bool IsLikeOthers => true;

    protected override void Open()
    {
        Clear();
        ShowCurrencies();
        Now.On(m_Ctrl.btnSell.Clicked, Sell);
        Now.On(m_Ctrl.btnYijia.Clicked, () =>
        {
            yijia = !yijia;
            ShowBargaining();
        });
        Now.HearPrices((arePets, kind, currency, price) =>
        {
            if (arePets != ArePets || kind != Kind || currency != Curreny)
                return;
            BourseGoods.ShowPrices(m_Ctrl.txtAverage, m_Ctrl.txtLow, price);
            Usual = price.Usual;
            OnUsual();
        });
    }

    protected virtual void Clear()
    {
        m_Ctrl.txtLow.Text = "";
        m_Ctrl.txtAverage.Text = "";
        m_Ctrl.currencyNum.Text = "";
        ShowMoney();
        ShowBargaining();
    }

    /// <summary>Without a thing there is no price, and its sign alone says nothing.</summary>
    private void ShowMoney() => m_Ctrl.pices.ForEach(icon => icon.SetActiveEx(Kind > 0));

    protected abstract void Sell();

    protected virtual void OnUsual() { }

    /// <summary>What a button does with the thing or pet that is chosen.</summary>
    protected void OnChosen(ButtonBase button, Action act) => Now.On(button.Clicked, () =>
    {
        if (Kind > 0)
            act();
        else
            Tip(ArePets ? TextId.ChoosePetFirst : TextId.ChooseItemFirst);
    });

    protected void AskPrice()
    {
        Usual = null;
        ShowMoney();
        if (Kind > 0 && Curreny > 0)
            Now.AskPrice(ArePets, Kind, Curreny, Pet);
    }

    /// <summary>What people often win they buy for little, though whoever has bought one himself paid far more.</summary>
    private string BesideMall(long number, long price)
    {
        const int much = 4;
        var offer = ArePets ? null : Common.m_Configs.ShopMall.Where(good => good.goodsId == Kind)
            .MinBy(good => good.priceDefaultInit * ((ECurrecyType)good.group).InStones);
        return offer != null && price * ((ECurrecyType)Curreny).InStones * much
            < number * offer.priceDefaultInit * ((ECurrecyType)offer.group).InStones
            ? Text(TextId.MallSellsForMore, StringUtil.CurrecyToString((ECurrecyType)offer.group, offer.priceDefaultInit) ?? "") : "";
    }

    /// <summary>A price may be so odd that somebody buys at once, or nobody ever does.</summary>
    protected void AskSure(string name, long number, long price, Func<TextId> whyNot, Action yes)
    {
        var money = StringUtil.CurrecyToString((ECurrecyType)Curreny, "") ?? "";
        var warning = BesideMall(number, price) is { Length: > 0 } dear ? dear : Warning();
        Ask(Text(TextId.AskToSell, name, number, money, price) + warning, whyNot, yes);

        string Warning() => Usual is not { } usual || usual == 0 && !IsLikeOthers ? ""
            : usual == 0 ? Text(TextId.NeverSoldFor, money)
            : price * 2 < usual * number ? Text(TextId.SoldForMore, money, usual)
            : price > usual * number * 2 && IsLikeOthers && price > Terms.LeastPiece(number) * number
                ? Text(TextId.SoldForLess, money, usual)
            : "";
    }

    /// <summary>After the thing or pet has been chosen again, which sets all of it anew.</summary>
    private protected void GoOn(BegunOffer left)
    {
        if (m_Ctrl.content.ElementAtOrDefault(Terms.OfMarket.IndexOf((ECurrecyType)left.Currency)) is { } toggle)
            toggle.NewIsOn = true;
        yijia = left.CanBargain;
        ShowBargaining();
    }

    protected void ShowBargaining()
    {
        var marks = m_Ctrl.btnYijia.Node.Children;
        (marks[0].Active, marks[1].Active) = (yijia, !yijia);
    }

    private void ShowCurrencies()
    {
        foreach (var (toggle, i) in m_Ctrl.content.Select((toggle, i) => (toggle, i)))
        {
            var currency = Terms.OfMarket[i];
            var tax = Common.m_Configs.GetConfig().MarketTax(currency);
            toggle.SetActiveEx(tax != null);
            if (tax == null)
                continue;
            toggle.Node.AllDown<UISetCurrecy>().FirstOrDefault()?.Use<UISetCurrecyScreen>().SetCurrecy(currency, $"{tax}%");
            Now.WhenOn(toggle.Changed, () =>
            {
                Curreny = (int)currency;
                m_Ctrl.pices.ForEach(icon => icon.Sprite = UITool.GetCurrencyImage(Curreny));
                AskPrice();
            });
        }

        for (var i = m_Ctrl.content.Count - 1; i >= 0; i--)
            m_Ctrl.content[i].NewIsOn = i == 0;
    }
}

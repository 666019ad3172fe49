/*
 * Lists the packages sold for money, together with the month card and the next gift for topping
 * up. Open sets up the offers and the handlers for payment answers once; SetShouChong redraws the
 * gift part with new role info, in a scope of its own. A press on an offer leads to
 * UIPayChooseScreen, and when a payment answer brings an address, it is opened and the loading
 * screen closed.
 */
namespace Client;

public class UINewStonePayZanZhuCtrl : UISubCtrlBase
{
    public Node imgSc, imgAgn, noMore, transSC, transZC;
    public UINewStonePayZanZhuLiBaoCtrl itemCtrl;
    public CommonPetCtrl pet;
    public Label txtFirst, txtZaiC, txtYuePice, txtTime;
    public ReuseLayout reuse;
    public ButtonBase btnYue, btnGet, btnGot, btnPet;
}

/// <summary>What can be bought for money, and the next gift for doing so.</summary>
public class UINewStonePayZanZhuScreen : Page<UINewStonePayZanZhuCtrl>
{
    internal const int Package = 0, MonthCard = 2;

    /// <summary>
    /// Holds the gift cells, the handlers of the wage button and the timer of the card, which are
    /// renewed with new role info. In Now they would pile up, and ending Now would take the page's
    /// own handlers along. Open ties it to Now, so it ends with the page.
    /// </summary>
    private readonly Scope _gifts = new();

    protected override void Open()
    {
        m_Ctrl.itemCtrl.SetActiveEx(false);
        UIPayFristScreen.ShowPet(m_Ctrl.pet);
        Now.On(m_Ctrl.btnPet.Clicked, () => ClientSendProtocolMsg.SendGetFirstReChargeReward(ShownRid));
        var offers = Common.m_Configs.NewReChargeNomal;
        // The last row of this type in the table counts. With none, the button gets no handler and
        // the label no price.
        if (offers.FindLast(offer => offer.rechargeType == MonthCard) is { } yueKa)
        {
            m_Ctrl.txtYuePice.Text = $"{yueKa.hbType}{yueKa.price}";
            Now.Opens<UIPayChooseScreen>(m_Ctrl.btnYue, () => new UIPayChooseScreenParameter(yueKa));
        }

        new Rows<NewReChargeNomalDefine>(Now, m_Ctrl.reuse, typeof(UINewStonePayZanZhuItemScreen), offer => offer.ID)
            .Show([.. offers.Where(offer => offer.rechargeType == Package)]);
        // A refusal comes here too and may bring no url; the loading screen has to close either
        // way, or the player stays behind it.
        Now.AnswerOrRefusal<ReCharge_SetPayerMax.response>(answer =>
        {
            if (!string.IsNullOrEmpty(answer.url))
                Browse(answer.url);
            GameUIManager.Instance.CloseUI<UIPayLoadingScreen>();
        });
        Now.Answer<ReCharge_SetPayPalPay.response>(answer =>
        {
            DataManager.Instance.openNewPaypalUrl(answer.url, answer.id);
            GameUIManager.Instance.CloseUI<UIPayLoadingScreen>();
        });
        Now.OnShown(EventManager.OnRoleInfo, SetShouChong);
        Now.Own(_gifts.End);
        SetShouChong();
    }

    /// <summary>The gift for the first top-up; after that, what the next amount brings.</summary>
    private void SetShouChong()
    {
        var of = Shown.roleAttr;
        _gifts.End();
        new CardWage(m_Ctrl.btnGet, m_Ctrl.btnGot, m_Ctrl.txtTime).Show(_gifts, of, isMonth: true);
        // Takes the first row above what was paid, so the table must run from low to high. With
        // steps 100, 500 and 1000 and 500 paid it gives 1000, since a step just reached no longer
        // counts, and txtZaiC shows the 500 still missing.
        var next = Common.m_Configs.ReCharge.Find(step => step.needRechargeDenar > of.rechargeDenar);
        // One of the three stands at a time: the first gift until it is taken, then the next step,
        // and noMore when no step is left.
        m_Ctrl.imgSc.Active = !of.firstReChargeReward;
        m_Ctrl.imgAgn.Active = of.firstReChargeReward && next != null;
        m_Ctrl.noMore.Active = of.firstReChargeReward && next == null;
        var has = UIPayFristScreen.HasToppedUp(of);
        m_Ctrl.btnPet.SetActiveEx(has);
        if (has)
            m_Ctrl.txtFirst.Text = Text(TextId.CanBeTaken);
        if (!of.firstReChargeReward)
            Show(m_Ctrl.transSC, Common.m_Configs.GetConfig().firstRechargeItem.Select(TopUpGift.Of), has);
        else if (next != null)
        {
            m_Ctrl.txtZaiC.Text = $"{next.needRechargeDenar - of.rechargeDenar}";
            // Not open, as this amount has yet to be reached; the button in the cells claims the
            // first gift, not this one.
            Show(m_Ctrl.transZC, next.items.Select(TopUpGift.Of), isOpen: false);
        }
    }

    private void Show(Node line, IEnumerable<TopUpGift> gifts, bool isOpen)
    {
        _gifts.Copies(m_Ctrl.itemCtrl, line, gifts, (cell, gift) => cell.Use<UINewStonePayZanZhuLiBaoScreen>().Updata(gift, isOpen, Shown));
    }
}

public class UINewStonePayZanZhuLiBaoCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Node effect; public ButtonBase btn; }

public class UINewStonePayZanZhuLiBaoScreen : Sub<UINewStonePayZanZhuLiBaoCtrl>
{
    public void Updata(TopUpGift gift, bool isOpen, Role role)
    {
        gift.Show(m_Ctrl.itemCtrl);
        m_Ctrl.effect.Active = isOpen;
        m_Ctrl.btn.SetActiveEx(isOpen);
        Now.On(m_Ctrl.btn.Clicked, () => ClientSendProtocolMsg.SendGetFirstReChargeReward(role.roleAttr.rid));
    }
}

public class UINewStonePayZanZhuItemCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Image imgIcon, imgZs;
    public Label txtNum, txtZS, txtPice, txtBi, txtFan, txtGet, txtTePice;
    public Node imgGet, imgTe;
}

public class UINewStonePayZanZhuItemScreen : Cell<UINewStonePayZanZhuItemCtrl, NewReChargeNomalDefine>
{
    /// <summary>The money that comes with the diamonds of an offer, and what it is called.</summary>
    public static (int Currency, long Amount, string Word)? ExtraOf(NewReChargeNomalDefine offer)
    {
        // Currency types outside 1 to 11 count as no extra, as does an empty or missing list; only
        // the first entry is looked at.
        const int last = 11;
        if (offer.extraReward.OrEmpty().FirstOrDefault() is not { currencyType: >= 1 and <= last } extra)
            return null;
        // These two are swapped in the tables.
        var word = LocalStore.GetStringValue(LocalName.Language) == "scn" ? offer.extra_Tn : offer.extra_Cn;
        // The tables write a line break as a backslash and an n, which become a real one here. A
        // missing word gives an empty text, so the amount still shows.
        return ((int)extra.currencyType, extra.currencyValue, word?.Replace("\\n", "\n") ?? "");
    }

    protected override void Fill()
    {
        m_Ctrl.imgIcon.Sprite = UITool.FromAtlas("uispr_uipaycn", Row.img);
        m_Ctrl.imgIcon.NativeSize();
        m_Ctrl.txtPice.Text = $"{Row.hbType}{Row.price}";
        m_Ctrl.txtNum.Text = $"{Row.getDenar}";
        var extra = ExtraOf(Row);
        m_Ctrl.imgGet.Active = extra != null;
        m_Ctrl.imgTe.Active = false;
        if (extra is { } gift)
        {
            m_Ctrl.imgZs.Sprite = UITool.GetCurrencyImage(gift.Currency);
            (m_Ctrl.txtZS.Text, m_Ctrl.txtBi.Text) = ($"{gift.Amount}", gift.Word);
        }

        Now.Opens<UIPayChooseScreen>(m_Ctrl.btn, () => new UIPayChooseScreenParameter(Row));
    }
}

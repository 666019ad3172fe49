namespace Client;

public class UINewStonePayZanZhuCtrl : UISubCtrlBase
{
    public Node imgSc, imgAgn, noMore, transSC, transZC;
    public UINewStonePayZanZhuLiBaoCtrl itemCtrl;
    public Label txtZaiC, txtYuePice, txtTime;
    public ReuseLayout reuse;
    public ButtonBase btnYue, btnGet, btnGot;
}

/// <summary>What can be bought for money, and the next gift for doing so.</summary>
public class UINewStonePayZanZhuScreen(UISubCtrlBase control, ScreenParameter? p)
    : Page<UINewStonePayZanZhuCtrl, ScreenParameter>(control, p)
{
    private readonly Scope _gifts = new();

    protected override void Open()
    {
        const int package = 0, month = 2;
        m_Ctrl.itemCtrl.SetActiveEx(false);
        var offers = Common.m_Configs!.NewReChargeNomal;
        if (offers.FindLast(offer => offer.rechargeType == month) is { } yueKa)
        {
            m_Ctrl.txtYuePice.Text = $"{yueKa.hbType}{yueKa.price}";
            Now.Opens<UIPayChooseScreen>(m_Ctrl.btnYue, () => new UIPayChooseScreenParameter(yueKa));
        }

        new Rows<NewReChargeNomalDefine>(Now, m_Ctrl.reuse, typeof(UINewStonePayZanZhuItemScreen), offer => offer.ID)
            .Show([.. offers.Where(offer => offer.rechargeType == package)]);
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
        Now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid == ShownRid)
                SetShouChong();
        });
        Now.Own(_gifts.End);
        SetShouChong();
    }

    /// <summary>The gift for the first top-up; after that, what the next amount brings.</summary>
    private void SetShouChong()
    {
        var of = Shown.roleAttr;
        _gifts.End();
        new CardWage(m_Ctrl.btnGet, m_Ctrl.btnGot, m_Ctrl.txtTime).Show(_gifts, of, isMonth: true);
        var next = Common.m_Configs!.ReCharge.Find(step => step.needRechargeDenar > of.rechargeDenar);
        m_Ctrl.imgSc.Active = !of.firstReChargeReward;
        m_Ctrl.imgAgn.Active = of.firstReChargeReward && next != null;
        m_Ctrl.noMore.Active = of.firstReChargeReward && next == null;
        if (!of.firstReChargeReward)
            Show(m_Ctrl.transSC, Common.m_Configs.GetConfig().firstRechargeItem.Select(TopUpGift.Of), UIPayFristScreen.HasToppedUp(of));
        else if (next != null)
        {
            m_Ctrl.txtZaiC.Text = $"{next.needRechargeDenar - of.rechargeDenar}";
            Show(m_Ctrl.transZC, next.items.Select(TopUpGift.Of), isOpen: false);
        }
    }

    private void Show(Node line, IEnumerable<TopUpGift> gifts, bool isOpen)
    {
        foreach (var gift in gifts)
        {
            var cell = _gifts.Copy(m_Ctrl.itemCtrl, line);
            cell.Use<UINewStonePayZanZhuLiBaoScreen>().Updata(gift, isOpen, Shown);
            cell.SetActiveEx(true);
        }
    }
}

public class UINewStonePayZanZhuLiBaoCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Node effect; public ButtonBase btn; }

public class UINewStonePayZanZhuLiBaoScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UINewStonePayZanZhuLiBaoCtrl>(control, p)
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

public class UINewStonePayZanZhuItemScreen(UISubCtrlBase control, ScreenParameter? p)
    : Cell<UINewStonePayZanZhuItemCtrl, NewReChargeNomalDefine>(control, p)
{
    protected override void Fill()
    {
        const int last = 11;
        m_Ctrl.imgIcon.Sprite = UITool.FromAtlas("uispr_uipaycn", Row.img);
        m_Ctrl.imgIcon.NativeSize();
        m_Ctrl.txtPice.Text = $"{Row.hbType}{Row.price}";
        m_Ctrl.txtNum.Text = $"{Row.getDenar}";
        var extra = Row.extraReward.OrEmpty().Take(1).FirstOrDefault(gift => gift.currencyType is >= 1 and <= last);
        m_Ctrl.imgGet.Active = extra != null;
        m_Ctrl.imgTe.Active = false;
        if (extra != null)
        {
            m_Ctrl.imgZs.Sprite = UITool.GetCurrencyImage((int)extra.currencyType);
            m_Ctrl.txtZS.Text = $"{extra.currencyValue}";
            // These two are swapped in the tables.
            m_Ctrl.txtBi.Text = (LocalStore.GetStringValue(LocalName.Language) switch
            {
                "scn" => Row.extra_Tn,
                "tcn" => Row.extra_Cn,
                _ => m_Ctrl.txtBi.Text,
            })?.Replace("\\n", "\n") ?? "";
        }

        Now.Opens<UIPayChooseScreen>(m_Ctrl.btn, () => new UIPayChooseScreenParameter(Row));
    }
}

/*
 * Lets the player choose how to pay for an offer, agree to the terms, and start the order. Open
 * fills in the offer, hides the ways that don't fit this system and chooses the first that is
 * left. Choose and Agree keep the choice and the tick that Pay checks before it sends the request.
 * The loading screen then covers the wait, until its button or a new login answer closes it.
 */
namespace Client;

public record UIPayChooseScreenParameter(NewReChargeNomalDefine ka) : ScreenParameter;

public class UIPayChooseCtrl : UICtrlBase
{
    public ButtonBase btnGou, btnYuedu, btnZF;
    public Image imgIcon, imgGou;
    public Label txtGet, txtPrice, txtBrings;
    public List<UIPayChooseItemCtrl> itemCtrls = [];
    public ScrollView scrollRect;
    public Node up, down;
}

/// <summary>The payment services that may take the money for an offer.</summary>
public class UIPayChooseScreen() : Screen<UIPayChooseCtrl, UIPayChooseScreenParameter>(UIConst.UIPayChoose)
{
    private bool gou;
    private UIPayChooseItemCtrl? _chosen;

    /// <summary>
    /// Made anew in Open, because it is tied to the Now of that opening.
    /// </summary>
    private OpenOrder _order;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnGou.Clicked, () => Agree(!gou));
        Now.Opens<UIStatementScreen>(m_Ctrl.btnYuedu);
        Now.On(m_Ctrl.btnZF.Clicked, Pay);
        _order = new(Now, () => Shown, CloseSelf);
        Agree(true);
        if (m_Param != null)
        {
            m_Ctrl.imgIcon.Sprite = UITool.FromAtlas("uispr_uipaycn", m_Param.ka.img);
            m_Ctrl.imgIcon.NativeSize();
            m_Ctrl.txtGet.Text = $"{m_Param.ka.getDenar}";
            // The month card has a fixed text; other offers show their extra, and those without
            // one show nothing.
            m_Ctrl.txtBrings.Text = m_Param.ka.rechargeType == UINewStonePayZanZhuScreen.MonthCard ? Text(TextId.MonthCardBrings)
                : UINewStonePayZanZhuItemScreen.ExtraOf(m_Param.ka) is { } extra
                ? $"{extra.Word} {StringUtil.CurrecyToString((ECurrecyType)extra.Currency, extra.Amount)}" : "";
        }

        foreach (var way in m_Ctrl.itemCtrls)
        {
            // A NeedShow below 1 fits all systems, while 2 fits where getSystem() returns 2.
            way.SetActiveEx(way.NeedShow < 1 || way.NeedShow == DataManager.Instance.getSystem());
            Now.On(way.btn.Clicked, () => Choose(way));
        }

        PageArrows.Follow(Now, m_Ctrl.scrollRect, m_Ctrl.up, m_Ctrl.down);
        // Must follow the loop, which decides what is active. With no way left, Find gives null:
        // nothing is marked, the price stays empty and Pay sends no request.
        Choose(m_Ctrl.itemCtrls.Find(way => way.Node.Active));
    }

    private void Agree(bool isAgreed)
    {
        gou = isAgreed;
        m_Ctrl.imgGou.SetActiveEx(gou);
    }

    private void Choose(UIPayChooseItemCtrl? chosen)
    {
        _chosen = chosen;
        foreach (var way in m_Ctrl.itemCtrls)
            way.imgSelect.SetActiveEx(way == chosen);
        // The offer's price is converted with the rate of the chosen way; a rate of 0 or a missing
        // offer leaves the label empty.
        m_Ctrl.txtPrice.Text = chosen is { changeRate: > 0 } && m_Param != null
            ? PayPrices.In(chosen.currecy, chosen.changeRate, m_Param.ka.price) : "";
    }

    private void Pay()
    {
        // The terms come first, so a player who has not agreed gets the tip even when no way is
        // chosen.
        if (!gou)
            Tip(TextId.AcceptTermsFirst);
        else if (_chosen != null && m_Param != null)
        {
            _order.Make();
            GameUIManager.Instance.OpenUI<UIPayLoadingScreen>();
            ClientSendProtocolMsg.SendSetPayerMaxPay(m_Param.ka.ID, _chosen.currecy,
                DataManager.Instance.GetRechargeExplan(m_Param.ka.ID), _chosen.payType, ShownRid);
        }
    }
}

/// <summary>A payment service, its currency and what a New Taiwan dollar is worth there.</summary>
public class UIPayChooseItemCtrl : UISubCtrlBase
{
    public Image imgSelect;
    public ButtonBase btn;
    public int NeedShow, payType;
    public string currecy = "";
    public float changeRate;
}

public class UIPayLoadingCtrl : UICtrlBase { public ButtonBase btn; }

/// <summary>Waits for the page on which to pay.</summary>
public class UIPayLoadingScreen() : Screen<UIPayLoadingCtrl>(UIConst.UIPayLoading)
{
    /// <summary>
    /// Left empty so that a click beside the window doesn't close it while the order is under way.
    /// </summary>
    public override void OnClickMask() { }

    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, CloseSelf);
        Now.Answer<Role_RoleLogin.response>(_ => CloseSelf());               // an order that was lost with the line brings no page
    }
}

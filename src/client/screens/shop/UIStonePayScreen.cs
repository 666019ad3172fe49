/*
 * Gathers the top-up pages behind tabs, with the balance and the dots above them. Open first hooks
 * up the buttons, the dots and the heads, then registers a page for each tab, and last switches on
 * the tab to begin with. Shown is the role that everything here is about. When another head is
 * chosen, the balance, the dots and the pages that are already attached are moved to the new role
 * together.
 */
namespace Client;

/// <summary>
/// Fund and War have no tab in this window and lead to the Pay page.
/// </summary>
public enum UIStonePayShowMode { Pay, Power, Fund, Frist, War, Day, TopUp }

public class UIStonePayCtrl : UICtrlBase
{
    public ButtonBase btnGift, btnRecharge;
    public UIPayFristCtrl Frist;
    public UIPayPayCtrl Pay;
    public UIPayPowerCtrl Power;
    public UIStoneTopUpCtrl topUpCtrl;
    public UIStoneDayCtrl dayCtrl;
    public ToggleBase togPay, togPower, togFrist, togTopUp, togDay;
    public Label balance;
    public Node tishiDay, tishiAll, tishiCard, tishiFirst, tishiGift;
}

/// <summary>For whoever comes for one page, and not for whatever waits there.</summary>
public record UIStonePayScreenParameter(UIStonePayShowMode page) : ScreenParameter;

/// <summary>Cash points, what they buy, and what topping up is rewarded with, for any of the roles that are logged in.</summary>
public class UIStonePayScreen() : Screen<UIStonePayCtrl, UIStonePayScreenParameter>(UIConst.UIStonePay), IPayWindow
{
    /// <summary>
    /// Lets the window be sent to its Pay page through IPayWindow.
    /// </summary>
    public void GoToPay() => SetMode(UIStonePayShowMode.Pay);

    protected override void Loaded()
    {
        Life.Atlas("uispr_uipaycn");
        Life.Roles(HeadType.pay);
        TopModulePanelScreen.Show("EverydayRechargeBtn", m_Ctrl.togDay);
    }

    protected override void Open()
    {
        Now.Opens<UIPayNTScreen>(m_Ctrl.btnRecharge);
        // The parameter is built at the click, so it holds the role that is shown then and not the
        // one from the opening.
        Now.Opens<UIStonePayGiftPopupScreen>(m_Ctrl.btnGift, () => new UIStonePayGiftPopupScreenParameter(Shown));
        Now.OnOwned(ShowBalance);
        var showDots = TopUpDots.Follow(Now, () => Shown,
            new(m_Ctrl.tishiDay, m_Ctrl.tishiAll, m_Ctrl.tishiCard, m_Ctrl.tishiFirst, m_Ctrl.tishiGift));
        Now.On(EventManager.OnMessageHead, (rid, _, type) =>
        {
            // Heads of other kinds are ignored, since they belong to other screens.
            if (type != HeadType.pay)
                return;
            // Set before the three updates below, which read Shown.
            Shown = MultiDataMgr<Role>.GetEx(rid);
            ShowBalance();
            showDots();
            // Runs over a copy, so a page that changes subScreenList while it takes the role can't
            // break the loop.
            foreach (var page in subScreenList.OfType<IOfRole>().ToList())
                page.SetRole(Shown);
        });
        ShowBalance();

        var pages = new Pages(this, Now);
        Add<UIPayPayScreen>(m_Ctrl.togPay, m_Ctrl.Pay);
        Add<UIPayPowerScreen>(m_Ctrl.togPower, m_Ctrl.Power);
        Add<UIPayFristScreen>(m_Ctrl.togFrist, m_Ctrl.Frist);
        Add<UIStoneDayScreen>(m_Ctrl.togDay, m_Ctrl.dayCtrl);
        Add<UIStoneTopUpScreen>(m_Ctrl.togTopUp, m_Ctrl.topUpCtrl);
        // A page that was asked for wins. Otherwise the first-payment page opens until its reward
        // is marked as received, and Pay after that. The tabs must be registered by now, because
        // switching one on is what brings up its page.
        SetMode(m_Param?.page ?? (Shown.roleAttr.firstReChargeReward ? UIStonePayShowMode.Pay : UIStonePayShowMode.Frist));

        void Add<S>(ToggleBase tab, UISubCtrlBase area) where S : SubScreenBase, IOfRole
        {
            pages.Add<S>(tab, area);
            // A page that wasn't attached when the role changed has missed the loop above, so it
            // is told the role whenever its tab comes on.
            Now.WhenOn(tab.Changed, () => GetSubScreen<S>()?.SetRole(Shown));
        }
    }

    /// <summary>
    /// Works by switching on a tab and leaves the rest to the handlers of that tab, so a click and
    /// a call from code take the same path.
    /// </summary>
    private void SetMode(UIStonePayShowMode showMode) => (showMode switch
    {
        UIStonePayShowMode.Power => m_Ctrl.togPower,
        UIStonePayShowMode.Frist => m_Ctrl.togFrist,
        UIStonePayShowMode.TopUp => m_Ctrl.togTopUp,
        UIStonePayShowMode.Day => m_Ctrl.togDay,
        _ => m_Ctrl.togPay,
    }).NewIsOn = true;

    private void ShowBalance() => m_Ctrl.balance.Text = $"{Shown.roleAttr.cashPoint}";
}

public class UIStoneDayCtrl : TopUpTiersCtrl;
public class UIStoneDayScreen : TopUpsOfDay<UIStoneDayCtrl>
{
    /// <summary>
    /// Puts the help on payment rewards in front of the period that the base class writes.
    /// </summary>
    protected override string Period => Text(TextId.PaymentRewardHelp) + base.Period;
}

public class UIStoneTopUpCtrl : TopUpTiersCtrl;
public class UIStoneTopUpScreen : TopUpsOfAll<UIStoneTopUpCtrl>;
public class UIStonePay_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }

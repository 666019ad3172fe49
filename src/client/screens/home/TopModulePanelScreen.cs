/*
 * Runs the row of shops and offers on the map, and holds the static helpers that the rows of other
 * editions use too. Loaded settles which buttons are seen, for as long as Life lasts; Open
 * attaches clicks, events, folding and dots to Now. The helpers take the scope as a parameter, so
 * the caller decides how long their subscriptions live.
 */
namespace Client;

public class TopModulePanelCtrl : UICtrlBase
{
    public ButtonBase btnOpen;
    public Node topFunctions;
    public ButtonBase btnPay, btnStore, btnActivity, btnVIP, btnLottery;
    public Node Object;
    public ButtonBase niuniu, btnJys;
    public Image jysTiShi;
    public ButtonBase btnXuanShang;
}

/// <summary>The row of shops, games and offers at the top of the map.</summary>
public class TopModulePanelScreen() : Screen<TopModulePanelCtrl>(UIConst.TopCenter)
{
    /// <summary>
    /// The last market hint heard, read when btnJys is clicked.
    /// </summary>
    private bool jysTiShi;

    protected override void Loaded()
    {
        BtnHandle(Life, ("ActivtyBtn", ModuleType.Activity, m_Ctrl.btnActivity), ("ShopBoothUpBtn", ModuleType.Trading, m_Ctrl.btnJys),
            ("wtaskMarketFunctionOpen", null, m_Ctrl.btnXuanShang), ("", ModuleType.Store, m_Ctrl.btnStore),
            ("", ModuleType.VIP, m_Ctrl.btnVIP));
        ClientSendProtocolMsg.SendNewShopGetRedTip(ShownRid);
    }

    /// <summary>Shows buttons as their switches say, without one as the template has them, and only once the role may use what
    /// they open.</summary>
    internal static void BtnHandle(Scope life, params (string Switch, ModuleType? Feature, ButtonBase Button)[] buttons)
    {
        // Settled once, before Refresh touches any button. A button hidden for want of level would
        // otherwise count as not offered and never return: if the template shows it and its
        // feature opens at a later level, it stays in this list and appears then. ToList matters,
        // as a lazy query would read Active again each time.
        var offered = buttons.Where(row => UIFunctionsScreen.Switch(row.Switch) ?? row.Button.Node.Active).ToList();
        Refresh();
        life.Answer<Role_RoleInfo.request>(_ => Refresh());                 // a new level opens features

        void Refresh()
        {
            // Goes through every row, not just the offered ones, so that buttons switched off are
            // hidden as well.
            foreach (var row in buttons)
                row.Button.SetActiveEx(offered.Contains(row)
                    && (row.Feature is not { } feature || ModuleManager.Instance.IsModuleEnable(feature)));
        }
    }

    internal static void Foldable(Scope life, ButtonBase handle, Node icons)
    {
        var habits = Singleton<PanelHabits>.Instance;
        // Restores the state the player left, before any click.
        handle.Fold(icons, habits.AreIconsAway);
        // Visible icons mean that this click puts them away, so Active before folding is the new
        // value of AreIconsAway. It is stored in a singleton and so shared by every row that calls
        // this.
        life.On(handle.Clicked, () => handle.Fold(icons, habits.AreIconsAway = icons.Active));
    }

    internal static void Show(string name, Component button)
    {
        // A switch that is not set leaves the button as it is.
        if (UIFunctionsScreen.Switch(name) is { } isShown)
            button.SetActiveEx(isShown);
    }

    /// <summary>Dots on the buttons behind which something can be taken.</summary>
    internal static void Mark(Scope life, Func<Role> shown, ButtonBase pay, ButtonBase activity, ButtonBase vip, ButtonBase? war = null)
    {
        // The dot on the pay button is led by TopUpDots; Show below handles only the others.
        TopUpDots.Lead(life, shown, DotOf(pay));
        life.On(EventManager.OnRoleInfo, rid =>
        {
            // News of other roles is ignored. The role is fetched anew each time, so the dots
            // follow whichever role is shown at that moment.
            if (rid == shown().roleAttr.rid)
                Show();
        });
        Show();

        void Show()
        {
            var role = shown();
            DotOf(activity).Active = SigninState.Of(role.roleAttr).IsDue || new ActivePoints(role).IsDue;
            DotOf(vip).Active = UIVIPScreen.IsDue(role.roleAttr);
            if (war != null)
                DotOf(war).Active = UIWarOrderScreen.IsDue(role.roleAttr);
        }

        // Each button passed to Mark needs a child node named dot; without one, setting Active on
        // the result fails.
        static Node DotOf(ButtonBase button) => button.Node.Find("dot")!;
    }

    internal static void OpenMarket(Role role, bool hasTip)
    {
        // For a role banned from trading the click does nothing, and no tip is given.
        if (!role.roleAttr.banTrade)
            GameUIManager.Instance.OpenUI<UIBourseScreen>(new UIBourseScreenParameter(hasTip), isAsycLoad: true);
    }

    protected override void Open()
    {
        Now.Answer<Other_NewShopSendRedTip.request>(market => m_Ctrl.jysTiShi.SetActiveEx(jysTiShi = market.hasTip));
        Foldable(Now, m_Ctrl.btnOpen, m_Ctrl.topFunctions);
        Now.On(EventManager.OnGaming, isOnMap => m_Ctrl.Object.Active = isOnMap);
        m_Ctrl.Object.Active = StateMachine.Instance.CurrentState is Gaming;
        Now.Opens<UIStonePayScreen>(m_Ctrl.btnPay);
        Now.Opens<UIStoreScreen>(m_Ctrl.btnStore);
        Now.Opens<UIActivityScreen>(m_Ctrl.btnActivity, () => UIActivityScreenParameter.ForDue(Shown));
        Now.Opens<UIVIPScreen>(m_Ctrl.btnVIP);
        Now.On(m_Ctrl.btnLottery.Clicked, () => UITool.GetLotterySprite("230001"));
        Now.Opens<UILotteryScreen>(m_Ctrl.btnLottery);
        Now.Opens<UISheLongMenScreen>(m_Ctrl.niuniu);
        Now.On(m_Ctrl.btnJys.Clicked, () => OpenMarket(Shown, jysTiShi));
        Now.Opens<UIXuanShangScreen>(m_Ctrl.btnXuanShang);
        Mark(Now, () => Shown, m_Ctrl.btnPay, m_Ctrl.btnActivity, m_Ctrl.btnVIP);
        PrizeDot.Follow(Now, m_Ctrl.btnLottery);
    }
}

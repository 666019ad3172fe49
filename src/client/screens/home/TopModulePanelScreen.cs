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
    public UIImgHuanPi huanPi;
}

/// <summary>The row of shops, games and offers at the top of the map.</summary>
public class TopModulePanelScreen(ScreenParameter? p) : Screen<TopModulePanelCtrl>(UIConst.TopCenter, p)
{
    private bool jysTiShi;

    protected override void Loaded()
    {
        BtnHandle(("ActivtyBtn", m_Ctrl.btnActivity), ("ShopBoothUpBtn", m_Ctrl.btnJys), ("wtaskMarketFunctionOpen", m_Ctrl.btnXuanShang));
        ClientSendProtocolMsg.SendNewShopGetRedTip(ShownRid);
    }

    /// <summary>Shows buttons as their switches say; without one a button stays as its template has it.</summary>
    internal static void BtnHandle(params ReadOnlySpan<(string Switch, ButtonBase Button)> buttons)
    {
        foreach (var (name, button) in buttons)
            Show(name, button);
    }

    internal static void Show(string name, Component button)
    {
        if (UIFunctionsScreen.Switch(name) is { } isShown)
            button.SetActiveEx(isShown);
    }

    internal static void OpenMarket(bool hasTip)
    {
        if (!Singleton<Role>.Instance.roleAttr.banTrade)
            GameUIManager.Instance.OpenUI<UIBourseScreen>(new UIBourseScreenParameter(hasTip), isAsycLoad: true);
    }

    protected override void Open()
    {
        Now.Answer<Other_NewShopSendRedTip.request>(market => m_Ctrl.jysTiShi.SetActiveEx(jysTiShi = market.hasTip));
        Now.On(m_Ctrl.btnOpen.Clicked, () => m_Ctrl.topFunctions.Active = !m_Ctrl.topFunctions.Active);
        Now.On(EventManager.OnGaming, isOnMap => m_Ctrl.Object.Active = isOnMap);
        m_Ctrl.Object.Active = StateMachine.Instance.CurrentState is Gaming;
        Now.Opens<UIStonePayScreen>(m_Ctrl.btnPay);
        Now.Opens<UIStoreScreen>(m_Ctrl.btnStore);
        Now.Opens<UIActivityScreen>(m_Ctrl.btnActivity);
        Now.Opens<UIVIPScreen>(m_Ctrl.btnVIP);
        Now.On(m_Ctrl.btnLottery.Clicked, () => UITool.GetLotterySprite("230001"));
        Now.Opens<UILotteryScreen>(m_Ctrl.btnLottery);
        Now.Opens<UISheLongMenScreen>(m_Ctrl.niuniu);
        Now.On(m_Ctrl.btnJys.Clicked, () => OpenMarket(jysTiShi));
        Now.Opens<UIXuanShangScreen>(m_Ctrl.btnXuanShang);
    }
}

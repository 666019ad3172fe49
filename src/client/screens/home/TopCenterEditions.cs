/*
 * Wires the row of shops and offers for other editions, using the static helpers of
 * TopModulePanelScreen for visibility, folding, dots and the market. The base's Begin does what
 * the editions share; each subclass calls it first and then adds its lottery window and any
 * buttons of its own. All handlers hang on Heard and end with the component.
 */
namespace Client;

/// <summary>The row of shops, games and offers as other editions have it.</summary>
public abstract class TopCenterEdition : HomeEdition
{
    public ButtonBase btnOpen;
    public Node topFunctions;
    public ButtonBase btnPay, btnStore, btnActivity, btnVIP, btnLottery;
    public Node Object;
    public ButtonBase niuniu, btnJys;
    public Image jysTiShi;
    public ButtonBase btnXuanShang;

    /// <summary>
    /// The last market hint heard, kept so that a click on btnJys can pass it on.
    /// </summary>
    private bool tiShi;

    /// <summary>
    /// The button that gets the war order dot, or null for none. The base's Begin reads it, so an
    /// override must not depend on what its own Begin sets up later.
    /// </summary>
    protected virtual ButtonBase? WarOrder => null;

    protected override void Begin()
    {
        TopModulePanelScreen.BtnHandle(Heard, ("ActivtyBtn", ModuleType.Activity, btnActivity),
            ("ShopBoothUpBtn", ModuleType.Trading, btnJys), ("wtaskMarketFunctionOpen", null, btnXuanShang),
            ("", ModuleType.Store, btnStore), ("", ModuleType.VIP, btnVIP));
        Heard.Answer<Other_NewShopSendRedTip.request>(market => jysTiShi.SetActiveEx(tiShi = market.hasTip));
        Heard.On(EventManager.OnGaming, isOnMap => Object.Active = isOnMap);
        // The event above tells only of later changes, so the present state is set here.
        Object.Active = StateMachine.Instance.CurrentState is Gaming;
        TopModulePanelScreen.Foldable(Heard, Own(btnOpen), topFunctions);
        Heard.Opens<UINewStonePayScreen>(Own(btnPay));
        Heard.Opens<UINewStoreScreen>(Own(btnStore));
        Heard.Opens<UIActivityScreen>(Own(btnActivity), () => UIActivityScreenParameter.ForDue(Shown));
        Heard.Opens<UIVIPScreen>(Own(btnVIP));
        Heard.Opens<UISheLongMenScreen>(Own(niuniu));
        Heard.On(Own(btnJys).Clicked, () => TopModulePanelScreen.OpenMarket(Shown, tiShi));
        Heard.Opens<UINewXuanShangScreen>(Own(btnXuanShang));
        TopModulePanelScreen.Mark(Heard, () => Shown, btnPay, btnActivity, btnVIP, WarOrder);
        // Only the dot is shared. Each edition opens a different lottery window, so the click is
        // left to the subclass.
        PrizeDot.Follow(Heard, btnLottery);
    }
}

public class TopCenter_qe : TopCenterEdition
{
    public UIImgHuanPi_qe huanPi_Qe;

    protected override void Begin()
    {
        base.Begin();
        Heard.Opens<UINewLotteryScreen>(Own(btnLottery));
    }
}

public class TopCenter_dlm : TopCenterEdition
{
    public ButtonBase btnaiHangBang, btnZhanLing, btnPeakPK;
    public UIImgHuanPi_dlm huanPi_Dlm;

    protected override ButtonBase? WarOrder => btnZhanLing;

    protected override void Begin()
    {
        base.Begin();
        // Rows without a feature follow their switch alone. The base has already wired btnPay, so
        // this call settles only whether it is seen.
        TopModulePanelScreen.BtnHandle(Heard, ("SponsorBtn", null, btnPay), ("PeakPKBtn", null, btnPeakPK),
            ("", ModuleType.Ranking, btnaiHangBang));
        Heard.Opens<UILotteryScreen>(Own(btnLottery));
        Heard.Opens<UIBillboardScreen>(Own(btnaiHangBang));
        Heard.Opens<UIWarOrderScreen>(Own(btnZhanLing));
        Heard.Opens<UIPeakPKScreen>(Own(btnPeakPK));
    }
}

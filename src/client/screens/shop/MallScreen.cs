/*
 * Sells goods on four tabs, one for each currency. Open connects the role heads, the rows and the
 * tabs, and then turns one tab on, whose handler fills the page and picks a good. Each pick goes
 * on to the counter that the deriving screen supplies, and so does each change of role.
 */
namespace Client;

public abstract class MallCtrl : UICtrlBase
{
    public ToggleBase tab1, tab2, tab3, tab4;
    public ReuseLayout reuseLayout;
}

/// <summary>What the player wants to buy there, if anything.</summary>
public record MallParam(long Thing) : ScreenParameter;

/// <summary>The side of a shop that tells about the chosen good and sells it.</summary>
public interface IShopCounter
{
    void UpdateScreen(ShopMallDefine shop);
    void SetRole(Role role);
}

/// <summary>The shop: a page of goods for each currency, bought for any of the roles that are logged in.</summary>
public abstract class MallScreen<C>(string template) : Screen<C, MallParam>(template) where C : MallCtrl
{
    private Rows<ShopMallDefine> _goods;

    /// <summary>
    /// Open reads this once and keeps the result in its handlers, so it must be ready before Open
    /// runs.
    /// </summary>
    protected abstract IShopCounter Counter { get; }

    protected override void Loaded()
    {
        Life.Atlas("uispr_uistore");
        Life.Roles(HeadType.store);
    }

    protected override void Open()
    {
        var counter = Counter;
        Now.On(EventManager.OnMessageHead, (rid, _, type) =>
        {
            // Heads beside other windows raise the same event. Without this test a choice made
            // there would change the buyer here.
            if (type == HeadType.store)
                counter.SetRole(Shown = MultiDataMgr<Role>.GetEx(rid));
        });
        // Must exist before a tab is turned on, because SetSubScreen works on it.
        _goods = new(Now, m_Ctrl.reuseLayout, typeof(UIStoreItemScreen), shop => shop.ID);
        _goods.Picked += (shop, _) => counter.UpdateScreen(shop);
        // Without a parameter nothing matches and wanted stays null. If several rows sell the same
        // thing, the first in the table decides the tab.
        var wanted = Common.m_Configs.ShopMall.Find(shop => shop.goodsId == m_Param?.Thing);
        var first = m_Ctrl.tab1;
        foreach (var (tab, currency) in new[]
        {
            (m_Ctrl.tab1, ECurrecyType.Diamond), (m_Ctrl.tab2, ECurrecyType.OnLine), (m_Ctrl.tab3, ECurrecyType.Medal),
            (m_Ctrl.tab4, ECurrecyType.Stone),
        })
        {
            Now.WhenOn(tab.Changed, () => SetSubScreen(currency, wanted));
            if (wanted?.group == (int)currency)
                first = tab;
        }

        // Comes after the loop, when every tab has its handler and first is settled. It is tab1
        // unless the wanted good belongs to another currency.
        first.NewIsOn = true;
    }

    private void SetSubScreen(ECurrecyType type, ShopMallDefine? wanted)
    {
        _goods.Forget();
        var goods = DataManager.Instance.GetShopMallByGroup((int)type);
        _goods.Show(goods);
        // FindIndex gives -1 when nothing is wanted or the good is on another tab, and Max turns
        // that into the first row. The wanted good is picked again whenever its tab is.
        _goods.PickFirst(Math.Max(0, goods.FindIndex(shop => shop == wanted)));
    }
}

public class UIStoreItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Label txtPrice;
    [Optional] public Label? txtName;
    public ButtonBase tog;
    public Image select, imgCurrecy;
    [Optional] public Image? imgBang;
}

public class UIStoreItemScreen : Cell<UIStoreItemCtrl, ShopMallDefine>
{
    protected override void Fill()
    {
        var item = Common.m_Configs.GetItemByID(Row.goodsId);
        // The icon takes taps of its own, so it gets Pick as well as the row's button below.
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>(new UICommonItemScreenParameter(Pick)).UpdateItemByItemDefine(item, 0, -1, true);
        m_Ctrl.txtPrice.Text = $"{Row.priceDefaultInit}";
        m_Ctrl.imgCurrecy.Sprite = UITool.GetCurrencyImage(Row.group);
        // Hidden too where the goods id has no item row, since null is not 1.
        m_Ctrl.imgBang.SetActiveEx(item?.bind == 1);
        if (m_Ctrl.txtName != null)
            UITool.ShowItemName(m_Ctrl.txtName, item);
        Now.On(m_Ctrl.tog.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnSelectLuaItem.BroadcastMessage(this);
}

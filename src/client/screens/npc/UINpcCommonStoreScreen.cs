/*
 * Lists what an npc sells and passes the picked good on to the page at the right. The two talk
 * through EventManager.OnSelectNpcItem: each pick is broadcast with its index, and the page
 * listens for it. The page therefore has to be in use before the first good is picked, or it would
 * miss that pick.
 */
namespace Client;

public record UINpcCommonStoreScreenParam(long npcId) : ScreenParameter;

public class UINpcCommonStoreCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public Label txtTitle;
    public UINpcCommonStoreRightCtrl rightCtrl;
}

/// <summary>What somebody sells.</summary>
public class UINpcCommonStoreScreen() : Screen<UINpcCommonStoreCtrl, UINpcCommonStoreScreenParam>(UIConst.UINpcCommonStore)
{
    protected override void Loaded() => Life.Atlas("uispr_uinpccommonstore");

    protected override void Open()
    {
        m_Ctrl.rightCtrl.Use<UINpcCommonStoreRightScreen>(m_Param);
        var goods = new Rows<npcArgs>(Now, m_Ctrl.reuseLayout, typeof(UINpcCommonItemScreen), args => args);
        goods.Picked += (args, index) => EventManager.OnSelectNpcItem.BroadcastMessage(args, index);
        var offered = (Common.m_Configs.GetNpcByID(m_Param?.npcId ?? 0)?.npcArgs).OrEmpty();
        // If no task lacks any of the goods, FindIndex below gives -1, which Max turns into 0, the
        // first row.
        goods.Show(offered);
        // Whom a task has led here finds what it asks for.
        goods.PickFirst(Math.Max(0, offered.FindIndex(good => TaskLogic.LackingForTasks(Shown, good.itemId) > 0)));
    }
}

public class UINpcCommonItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Label txtName, txtPrice;
    [Optional] public Label? txtLevel;
    public ButtonBase togSelect;
    public Image imgSelect, imgCurrency;
}

public class UINpcCommonItemScreen : Cell<UINpcCommonItemCtrl, npcArgs>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.togSelect.Clicked, Pick);
        // A row with an unknown item stays unfilled but can still be picked; the page at the right
        // then drops its choice.
        if (Common.m_Configs.GetItemByID(Row.itemId) is not { } item)
            return;
        // The icon gets Pick as well, so that a click on it chooses the row too.
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>(new UICommonItemScreenParameter(Pick)).UpdateItemByItemDefine(item, 0, -1, true);
        UITool.ShowItemName(m_Ctrl.txtName, item);
        if (m_Ctrl.txtLevel != null)
            m_Ctrl.txtLevel.Text = UITool.LevelToWear(item, Shown);
        m_Ctrl.txtPrice.Text = $"{Row.price}";
        m_Ctrl.imgCurrency.Sprite = UITool.GetCurrencyImage((int)Row.currency);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
}

/*
 * Gives the shared mall screen a counter of its own, whose item description is written by UITool
 * for the role that is shown.
 */
namespace Client;

public class UIStoreCtrl : MallCtrl { public UIStoreRightCtrl ctrlBase; }

public class UIStoreScreen() : MallScreen<UIStoreCtrl>(UIConst.UIStore)
{
    protected override IShopCounter Counter => m_Ctrl.ctrlBase.Use<UIStoreRightScreen>();
}

public class UIStoreRightCtrl : ShopCounterCtrl { public Label txtComtent; }

public class UIStoreRightScreen : ShopCounter<UIStoreRightCtrl>
{
    /// <summary>
    /// Takes the role as well as the item, since the text is made from both.
    /// </summary>
    protected override void Describe(ItemDefine item) => m_Ctrl.txtComtent.Text = UITool.DescribeGood(item, Shown);
}

public class UIStore_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }

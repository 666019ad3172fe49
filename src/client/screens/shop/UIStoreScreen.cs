namespace Client;

public partial class UIStoreCtrl : MallCtrl { public UIStoreRightCtrl ctrlBase; }

public partial class UIStoreScreen(ScreenParameter? p) : MallScreen<UIStoreCtrl>(UIConst.UIStore, p)
{
    protected override IShopCounter Counter => m_Ctrl.ctrlBase.Use<UIStoreRightScreen>();
}

public partial class UIStoreRightCtrl : ShopCounterCtrl { public Label txtComtent; }

public partial class UIStoreRightScreen(UISubCtrlBase control, ScreenParameter? p) : ShopCounter<UIStoreRightCtrl>(control, p)
{
    protected override void Describe(ItemDefine item) => m_Ctrl.txtComtent.Text = DataManager.Instance.GetItemDes(item.ID, hasName: false);
}

public partial class UIStore_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }

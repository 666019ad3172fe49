namespace Client;

public class UIStoreCtrl : MallCtrl { public UIStoreRightCtrl ctrlBase; }

public class UIStoreScreen(ScreenParameter? p) : MallScreen<UIStoreCtrl>(UIConst.UIStore, p)
{
    protected override IShopCounter Counter => m_Ctrl.ctrlBase.Use<UIStoreRightScreen>();
}

public class UIStoreRightCtrl : ShopCounterCtrl { public Label txtComtent; }

public class UIStoreRightScreen(UISubCtrlBase control, ScreenParameter? p) : ShopCounter<UIStoreRightCtrl>(control, p)
{
    protected override void Describe(ItemDefine item) => m_Ctrl.txtComtent.Text = UITool.DescribeGood(item, Shown);
}

public class UIStore_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }

namespace Client;

public class UILianCongHuoDongCtrl : UICtrlBase { public ButtonBase btnClose; public UIActivityPetCtrl petCtrl; public UIImgHuanPi huanPi; }

/// <summary>The pet contest in a window of its own.</summary>
public class UILianCongHuoDongScreen(ScreenParameter? p) : Screen<UILianCongHuoDongCtrl>(UIConst.UILianCongHuoDong, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        CreateSubScreen<UIActivityPetScreen>(m_Ctrl.petCtrl, null);
    }
}

public class UIMeiRiQianDaoCtrl : UICtrlBase { public ButtonBase btnClose; public UISigninCtrl signinCtrl; public UIImgHuanPi huanPi; }

/// <summary>The sign-in page in a window of its own.</summary>
public class UIMeiRiQianDaoScreen(ScreenParameter? p) : Screen<UIMeiRiQianDaoCtrl>(UIConst.UIMeiRiQianDao, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        CreateSubScreen<UISigninScreen>(m_Ctrl.signinCtrl, null);
    }
}

public class UIMeiRiWeiTuoCtrl : UICtrlBase
{
    public ButtonBase btnClose;
    public UIDayEntrustCtrl dayEntrustCtrl;
    public UIImgHuanPi huanPi;
}

/// <summary>The day's errands in a window of their own.</summary>
public class UIMeiRiWeiTuoScreen(ScreenParameter? p) : Screen<UIMeiRiWeiTuoCtrl>(UIConst.UIMeiRiWeiTuo, p)
{
    protected override void Loaded() => Life.Atlas("uispr_uiactivity");

    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        CreateSubScreen<UIDayEntrustScreen>(m_Ctrl.dayEntrustCtrl, null);
    }
}

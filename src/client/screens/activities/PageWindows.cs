namespace Client;

public class UILianCongHuoDongCtrl : UICtrlBase { public UIActivityPetCtrl petCtrl; }

/// <summary>The pet contest in a window of its own.</summary>
public class UILianCongHuoDongScreen() : Screen<UILianCongHuoDongCtrl>(UIConst.UILianCongHuoDong)
{
    protected override void Open()
    {
        CreateSubScreen<UIActivityPetScreen>(m_Ctrl.petCtrl, null);
    }
}

public class UIMeiRiQianDaoCtrl : UICtrlBase { public UISigninCtrl signinCtrl; }

/// <summary>The sign-in page in a window of its own.</summary>
public class UIMeiRiQianDaoScreen() : Screen<UIMeiRiQianDaoCtrl>(UIConst.UIMeiRiQianDao)
{
    protected override void Open()
    {
        CreateSubScreen<UISigninScreen>(m_Ctrl.signinCtrl, null);
    }
}

public class UIMeiRiWeiTuoCtrl : UICtrlBase { public UIDayEntrustCtrl dayEntrustCtrl; }

/// <summary>The day's errands in a window of their own.</summary>
public class UIMeiRiWeiTuoScreen() : Screen<UIMeiRiWeiTuoCtrl>(UIConst.UIMeiRiWeiTuo, "uispr_uiactivity")
{
    protected override void Open()
    {
        CreateSubScreen<UIDayEntrustScreen>(m_Ctrl.dayEntrustCtrl, null);
    }
}

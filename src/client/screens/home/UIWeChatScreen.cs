namespace Client;

public class UIWeChatCtrl : UICtrlBase { public ButtonBase btnClose; public List<Image> images = []; public UIImgHuanPi huanPi; }

/// <summary>One of several pictures that say how to reach the makers of the game.</summary>
public class UIWeChatScreen(ScreenParameter? p) : Screen<UIWeChatCtrl>(UIConst.UIWeChat, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        var drawn = Rng.Int(0, m_Ctrl.images.Count);
        foreach (var (i, image) in m_Ctrl.images.Index())
            image.SetActiveEx(i == drawn);
    }
}

namespace Client;

public class UIWeChatCtrl : UICtrlBase { public List<Image> images = []; }

/// <summary>One of several pictures that say how to reach the makers of the game.</summary>
public class UIWeChatScreen() : Screen<UIWeChatCtrl>(UIConst.UIWeChat)
{
    protected override void Open()
    {
        var drawn = Rng.Int(0, m_Ctrl.images.Count);
        foreach (var (i, image) in m_Ctrl.images.Index())
            image.SetActiveEx(i == drawn);
    }
}

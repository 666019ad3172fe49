namespace Client;

public class UINavigateCtrl : UICtrlBase { public Node jian, Fan; }

/// <summary>Says that the role finds its way by itself.</summary>
public class UINavigateScreen() : Screen<UINavigateCtrl>(UIConst.UINavigate)
{
    protected override void Open()
    {
        var isSimplified = LocalStore.GetStringValue(LocalName.Language) == "scn";
        m_Ctrl.jian.SetActiveEx(isSimplified);
        m_Ctrl.Fan.SetActiveEx(!isSimplified);
    }
}

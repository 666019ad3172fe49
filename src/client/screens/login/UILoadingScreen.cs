namespace Client;

public class UILoadingScreenParam(string text) : ScreenParameter { public string text = text; }
public class UILoadingCtrl : UICtrlBase { public Image imgBg, imgTurning; public Label txt; public UIImgHuanPi huanPi; }

/// <summary>Covers the change from one scene to another. Whoever has opened it closes it.</summary>
public class UILoadingScreen(ScreenParameter? p) : Screen<UILoadingCtrl, UILoadingScreenParam>(UIConst.UILoading, p)
{
    protected override void Open()
    {
        m_Ctrl.txt.Text = m_Param?.text ?? Text(TextId.LoadingMap);
        Now.Own(Tween.Turn(m_Ctrl.imgTurning.Node, -360, 2).With(Ease.Linear).Loops(-1).Kill);
        var pictures = Common.m_Configs.GetUiManagerByID("UILoading")?.rankStringList.OrEmpty();
        m_Ctrl.imgBg.Sprite = (pictures is { Count: > 0 } ? MapBgAtlasManager.Instance.GetMapBgSprite(pictures[Rng.Int(0, pictures.Count)])
            : null) ?? LoginPicture.Shown;
    }
}

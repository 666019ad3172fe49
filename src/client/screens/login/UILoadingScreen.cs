namespace Client;

public record UILoadingScreenParam(string text) : ScreenParameter;
public class UILoadingCtrl : UICtrlBase { public Image imgBg, imgTurning, imgProgress; public Label txt; }

/// <summary>Covers the change from one scene to another. Whoever has opened it closes it.</summary>
public class UILoadingScreen() : Screen<UILoadingCtrl, UILoadingScreenParam>(UIConst.UILoading)
{
    /// <summary>How far the bar goes, and in how many seconds, before the map is there; then nearly as long as the window stays.</summary>
    private const float UntilDrawn = 0.7f, UsualSeconds = 2.5f, LastSeconds = 0.8f;
    private const int Whole = 554;

    private float _share;

    protected override void Open()
    {
        Now.Own(App.KeepPicture);
        m_Ctrl.txt.Text = m_Param?.text ?? Text(TextId.LoadingMap);
        Now.Own(Tween.Turn(m_Ctrl.imgTurning.Node, -360, 2).With(Ease.Linear).Loops(-1).Kill);
        var pictures = Common.m_Configs.GetUiManagerByID("UILoading")?.rankStringList.OrEmpty();
        m_Ctrl.imgBg.Sprite = (pictures is { Count: > 0 } ? MapBgAtlasManager.Instance.GetMapBgSprite(pictures[Rng.Int(0, pictures.Count)])
            : null) ?? LoginPicture.Shown;
        TitlePeople.Before(m_Ctrl.imgBg);
        ShowProgress(0);
        var way = FillTo(UntilDrawn, UsualSeconds);
        Now.On(EventManager.OnMapDrawOk, _ =>
        {
            way.Kill();
            way = FillTo(1, LastSeconds);
        });
        Now.Own(() => way.Kill());
    }

    private Tween FillTo(float share, float seconds) =>
        Tween.Value(m_Ctrl.imgProgress, () => _share, ShowProgress, share, seconds).With(Ease.OutQuad);

    private void ShowProgress(float share)
    {
        _share = share;
        var bar = m_Ctrl.imgProgress.Node.Box!;
        bar.SizeDelta = bar.SizeDelta with { X = Math.Max(bar.SizeDelta.Y, share * Whole) };
    }
}

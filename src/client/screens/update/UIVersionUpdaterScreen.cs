/*
 * Shows a loading bar with a heading, a line of information and a percentage. Loaded prepares the
 * ground picture and the atlas, and Open empties the bar; after that the display moves only when a
 * caller passes new progress to SetDownloadInfo.
 */
namespace Client;

public record UIVersionUpdaterScreenParam(string txtContent) : ScreenParameter;

public class UIVersionUpdaterCtrl : UICtrlBase
{
    public Image imgProgress;
    public Label txtContent, txtInfo, txtProgress;
    public ButtonBase btnChange;
}

/// <summary>The bar that is shown while the game loads what it needs.</summary>
public class UIVersionUpdaterScreen() : Screen<UIVersionUpdaterCtrl, UIVersionUpdaterScreenParam>(UIConst.UIVersionUpdater)
{
    protected override void Loaded()
    {
        // With fewer than four pictures in huanPi there is no ground, and both the sprite and the
        // title people are left out.
        if (m_Ctrl.huanPi.images.ElementAtOrDefault(3)?.image is { } ground)
        {
            ground.Sprite = MapBgAtlasManager.Instance.GetMapBgSprite("img_bg15");
            TitlePeople.Before(ground);
        }

        Life.Atlas("uispr_uiversionupdater");
    }

    protected override void Open()
    {
        m_Ctrl.txtContent.Text = m_Param?.txtContent ?? "";
        m_Ctrl.txtInfo.Text = m_Ctrl.txtProgress.Text = "";
        m_Ctrl.imgProgress.Fill = 0;
    }

    // Loading ends by itself, not by a tap.
    public override void OnClickMask() { }

    public void SetDownloadInfo(float progress, string info)
    {
        // Overshoot is capped: 1.2 gives a full bar and reads as 100 percent.
        progress = Math.Min(progress, 1);
        m_Ctrl.imgProgress.Fill = progress;
        m_Ctrl.txtInfo.Text = info;
        m_Ctrl.txtProgress.Text = $"{progress:P}";
    }
}

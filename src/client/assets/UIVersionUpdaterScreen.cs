/*
 * Shows a loading bar with a fixed text, which Open sets from the parameter, and a changing line
 * and percentage, which SetDownloadInfo updates.
 */
namespace Client;

public class UIVersionUpdaterScreenParam(string txtContent) : ScreenParameter { public string txtContent = txtContent; }

public class UIVersionUpdaterCtrl : UICtrlBase
{
    public Image imgProgress;
    public Label txtContent, txtInfo, txtProgress;
    public Button btnChange;
}

/// <summary>The bar that is shown while the game loads what it needs.</summary>
public class UIVersionUpdaterScreen(ScreenParameter? p) : Screen<UIVersionUpdaterCtrl, UIVersionUpdaterScreenParam>("UIVersionUpdater", p)
{
    protected override void Loaded() => Life.Atlas("uispr_uiversionupdater");

    protected override void Open()
    {
        m_Ctrl.txtContent.Text = m_Param?.txtContent ?? "";
        m_Ctrl.txtInfo.Text = m_Ctrl.txtProgress.Text = "";
        m_Ctrl.imgProgress.Fill = 0;
    }

    /// <summary>
    /// Takes progress as a fraction: 0.5 fills half the bar and reads as 50 percent. Anything above
    /// 1 counts as 1, while values below 0 pass unchanged.
    /// </summary>
    public void SetDownloadInfo(float progress, string info)
    {
        progress = Math.Min(progress, 1);
        m_Ctrl.imgProgress.Fill = progress;
        m_Ctrl.txtInfo.Text = info;
        m_Ctrl.txtProgress.Text = $"{progress:P}";
    }
}

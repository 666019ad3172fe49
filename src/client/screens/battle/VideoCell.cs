/*
 * Holds what cells for recorded battles have in common: texts, win marks, the two leaders' figures
 * and the button for the recording. A derived cell calls ShowVideo from its Fill and supplies the
 * left name itself. The figures come from a shared UIRoleAgenter and are handed to the cell's
 * scope, which hides them when it ends.
 */
using VideoInfo = SprotoType.Other_GetVideos.response.videosInfo;

namespace Client;

public class VideoCellCtrl : UISubCtrlBase
{
    public ButtonBase btnOpen;
    public Label txtTime, txtLeftName, txtLeftNum, txtRightName, txtRightNum, txtContent;

    /// <summary>Where melees are shown, with the fighters' scores.</summary>
    [Optional] public Label? txtBout;
    public RawImage rawLeft, rawRight;
    public Image imgLeftWin, imgRightWin;
}

/// <summary>A recorded battle: who fought whom, and a button that fetches it, and later plays it.</summary>
public abstract class VideoCell<C, T> : Cell<C, T>, IFigureCell
    where C : VideoCellCtrl
{
    private const float FigureScale = 1.3f;

    protected void ShowVideo(VideoInfo video, string leftName)
    {
        var (time, rounds) = (TimeUtil.ConvertUnixTimeToString(video.time), Text(TextId.Rounds, video.turn));
        m_Ctrl.txtTime.Text = $"{time}({rounds})";
        (m_Ctrl.txtLeftName.Text, m_Ctrl.txtRightName.Text) = (StringUtil.TypedName(leftName), StringUtil.TypedName(video.rightRoleName));
        (m_Ctrl.txtLeftNum.Text, m_Ctrl.txtRightNum.Text) = (Text(TextId.People, video.leftRoleNum),
            Text(TextId.People, video.rightRoleNum));
        // Cells with this label have separate places for time and rounds, so the texts written
        // above are replaced: the time stands alone, and the numbers of fighters lose their
        // wording.
        if (m_Ctrl.txtBout != null)
        {
            (m_Ctrl.txtTime.Text, m_Ctrl.txtBout.Text) = (time, rounds);
            (m_Ctrl.txtLeftNum.Text, m_Ctrl.txtRightNum.Text) = ($"{video.leftRoleNum}", $"{video.rightRoleNum}");
        }

        // The winner is a single flag, so exactly one mark is shown; a draw cannot be told apart
        // from a victory of the right side.
        m_Ctrl.imgLeftWin.SetActiveEx(video.isLeftWin);
        m_Ctrl.imgRightWin.SetActiveEx(!video.isLeftWin);
        // The prefix keeps the two figures of one recording under different keys. Two cells with
        // the same recording still share a key, which is why Figure hides by module.
        Figure(m_Ctrl.rawLeft, "left" + video.fname, video.leftRoleImage, video.leftRoleRideImage);
        Figure(m_Ctrl.rawRight, "right" + video.fname, video.rightRoleImage, video.rightRoleRideImage);
        BattleVideo.Offer(Now, m_Ctrl.btnOpen, m_Ctrl.txtContent, video.fname);
    }

    private void Figure(RawImage into, string key, long image, long ride)
    {
        var figures = UIRoleAgenter.Instance;
        var shown = figures.ShowUIRoleToRawImage(key, into,
            new() { imageId = image, ridePetImage = ride, dir = 1, action = (long)ActionEnum.STAND }, FigureScale, ERenderLayer.NewUiRole);
        // Another cell may show the same record by then: only the own figure goes.
        Now.Own(() => figures.HideUIRole(shown.m_Module!));
    }
}

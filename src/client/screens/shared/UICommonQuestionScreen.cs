/*
 * Shows one quiz answer as text or picture and restyles its text as it is picked and judged. Open
 * fills the cell and sets the first look, and OnClick announces the choice through
 * EventManager.OnQuestion. OnIsOK takes the index of an answer, and only the cell with that index
 * turns to Right. All looks go through UpdateScreen, all marks through Mark. The file also holds
 * two small screens for a prompt and a reminder, which work apart from the quiz.
 */
namespace Client;

/// <summary>
/// The values serve as indexes into textColor and outLines (0, 1, 2), so a new order here needs the
/// same order in both lists of the cell.
/// </summary>
public enum EUICommonQuestionMode { Nomarl, Right, ERROR }

public class UICommonQuestion : UISubCtrlBase
{
    public Label txtContent;
    public Image imgBg, icon;
    public ButtonBase btn;
    public List<ETextOutLine> outLines = [];
    public List<ETextColor> textColor = [];
    public List<Image> sprs = [];
}

public record UICommonQuestionParam(TextId content, long imgId, long index) : ScreenParameter;

/// <summary>One answer of the daily quiz: a text or a picture.</summary>
public class UICommonQuestionScreen : Page<UICommonQuestion, UICommonQuestionParam>
{
    protected override void Open()
    {
        // Both marks go before the check for a parameter, so a cell without an answer shows none
        // either.
        Mark(1, false);
        Mark(2, false);
        m_Ctrl.txtContent.SetActiveEx(m_Param?.content > 0);
        // Text wins: with both content and imgId above zero, only the text is shown.
        m_Ctrl.icon.SetActiveEx(m_Param is { content: <= 0, imgId: > 0 });
        if (m_Param is not { } answer)
            return;
        if (answer.content > 0)
        {
            m_Ctrl.txtContent.Text = Text(answer.content);
        }
        else if (answer.imgId > 0)
        {
            m_Ctrl.icon.Sprite = UITool.GetPetStaticImage(answer.imgId);
            UITool.SetImageSize(m_Ctrl.icon, EImageSizeType.MatchWidthAdaptive, new(120, 180));
        }

        UpdateScreen(EUICommonQuestionMode.Nomarl);
        m_Ctrl.btn.AddListener(OnClick);
    }

    public void UpdateScreen(EUICommonQuestionMode mode)
    {
        // A mode without a colour of its own changes nothing: ERROR is 2 and needs at least three
        // entries in textColor. A missing outline does not stop the change, since
        // ElementAtOrDefault supplies the default.
        if (m_Ctrl.txtContent.Node.Get<RichTextConfig>() is not { } look || m_Ctrl.textColor.Count <= (int)mode)
            return;
        look.SetConfig(m_Ctrl.textColor[(int)mode], look.textSize, m_Ctrl.outLines.ElementAtOrDefault((int)mode));
        look.NewApp();
    }

    public void OnClick()
    {
        // Set before the broadcast, so that a Right look which a listener brings about during it
        // is not overwritten. The next line indexes sprs directly and needs at least three
        // entries.
        UpdateScreen(EUICommonQuestionMode.ERROR);
        EventManager.OnQuestion.BroadcastMessage(m_Param!.index, m_Ctrl.sprs[1], m_Ctrl.sprs[2]);
    }

    public void OnIsOK(long answer)
    {
        if (answer != m_Param?.index)
            return;
        Mark(2, true);
        UpdateScreen(EUICommonQuestionMode.Right);
    }

    private void Mark(int which, bool shown) => m_Ctrl.sprs.ElementAtOrDefault(which).SetActiveEx(shown);
}

public class UICommonPrompt : UISubCtrlBase { public Label txtContent; }

public class UICommonPromptScreen : Sub<UICommonPrompt>
{
    public void UpdateScreen(string content) => m_Ctrl.txtContent.Text = content;
}

public class UIActivityRemineCtrl : UICtrlBase;
public record UIActivityRemineScreenParam(string title, string content) : ScreenParameter;

public class UIActivityRemineScreen() : Screen<UIActivityRemineCtrl, UIActivityRemineScreenParam>(UIConst.UIActivityRemine);

/*
 * Puts the quiz of the day to the role and shows the verdict on each answer. While m_isActivity is
 * true, the page follows the role's record: InitScreen sets it and QuestionInit draws the
 * question. OnClickBtn clears it, locks the answers and sends the choice; QuestionResponse then
 * marks the result and shows the next button, which leads back to InitScreen. In between, Follow
 * does nothing, so a record that already holds the next question cannot wipe out the verdict.
 */
namespace Client;

public class UIDayQuestionCtrl : UISubCtrlBase
{
    public Label tips, txtProgress, txtContent;
    public UICommonQuestion CommonQuestion1, CommonQuestion2, CommonQuestion3, CommonQuestion4;
    public ButtonBase btnNext;
    public Label txtError;
    public Node answer, complete;
    public UICommonItemCtrl CommonItem;
    public Node notAnswer;
    public ButtonBase start;
}

/// <summary>The quiz of the day, one question after the other.</summary>
public class UIDayQuestionScreen : Page<UIDayQuestionCtrl>
{
    private const int Row = 4, Begin = -1, NewDay = -2, NoLimit = 99999;

    private readonly ActivityDefine? cfg = Common.m_Configs.GetActivityByID(Row);
    private readonly List<UICommonQuestionScreen> all_screen = [];
    private readonly HashSet<int> _sent = [];
    private bool m_isActivity, _hasToldEnd;
    /// <summary>
    /// The question that was answered last, kept because the role's record may have moved on before
    /// the verdict comes.
    /// </summary>
    private long questionId;
    /// <summary>
    /// What was last drawn; Follow compares it with Asked. The day is part of it, so a new day
    /// counts as a change even if the record is the same.
    /// </summary>
    private (long Question, long Times, int Day) _shown;
    private Image? okImg, noImg;

    protected override void Open()
    {
        Now.Route<Role_EveryDayQuestion.response>(QuestionResponse);
        Now.Route<Role_RoleInfo.request>(arg =>
        {
            if (arg != null && m_Ctrl.GetActiveEx() && arg.isMainRole && arg.rid == ShownRid)
                Follow();
        });
        Now.Answer<Role_RoleLogin.response>(_ =>
        {
            // The first question may be lost with the line, or a verdict.
            _sent.Clear();
            // Three cases: a question still open is followed; an answer without a verdict, seen by
            // the hidden next button, starts the page over; a verdict on view stays until the
            // click.
            if (m_isActivity)
                Follow();
            else if (!m_Ctrl.btnNext.GetActiveEx())
                InitScreen();
        });
        Now.On(EventManager.OnQuestion, OnClickBtn);
        Now.On(m_Ctrl.btnNext.Clicked, () =>
        {
            if (!m_isActivity)
                InitScreen();
        });
        Now.On(m_Ctrl.start.Clicked, () => m_Ctrl.notAnswer.SetActiveEx(false));
        InitScreen();
    }

    public void InitScreen()
    {
        m_isActivity = true;
        m_Ctrl.btnNext.SetActiveEx(false);
        QuestionInit();
    }

    /// <summary>Most of what a role is told has nothing to do with its question, whose answers would be mixed anew.</summary>
    public void Follow()
    {
        // With no question yet, a redraw is allowed even if nothing has changed. It lets
        // QuestionInit send its request again after a new login has cleared _sent.
        if (m_isActivity && (_shown != Asked || _shown.Times < 1))
            QuestionInit();
    }

    /// <summary>
    /// Gives 0 without a configuration, the first limit of at least 1 if there is one, and
    /// otherwise NoLimit.
    /// </summary>
    public int QuestionGetMaxNum() => cfg == null ? 0 : cfg.need.Find(need => need.maxRoleNum >= 1)?.maxRoleNum ?? NoLimit;

    private UICommonQuestion[] Places =>
        [m_Ctrl.CommonQuestion1, m_Ctrl.CommonQuestion2, m_Ctrl.CommonQuestion3, m_Ctrl.CommonQuestion4];

    private (long, long, int) Asked =>
        (Shown.roleAttr.questionTimes?.no ?? 0, Shown.roleAttr.questionTimes?.times ?? 0, TimeUtil.Instance.ServerDateTime.Day);

    private void QuestionInit()
    {
        _shown = Asked;
        if (cfg?.reward is [var gift, ..])
            m_Ctrl.CommonItem.Use<UICommonItemScreen>().UpdateItemById(gift.extraItemId, gift.extraItemNum, -1);
        var state = Shown.roleAttr.questionTimes ?? new();
        var today = TimeUtil.Instance.ServerDateTime.Day;
        // A record from another day asks for a new one, while a day of 0 does not. The old state
        // is still drawn until the record changes.
        if (state.day != today && state.day > 0)
            Request(NewDay);
        ShowRightAnswers();
        // The start cover lies over the first question only, as times is 1 there and 2 at the
        // next.
        m_Ctrl.notAnswer.SetActiveEx(state.times < 2);
        if (state.times < 1)
        {
            Request(Begin);
            return;
        }

        _sent.Clear();
        var most = QuestionGetMaxNum();
        // The count includes the question on view: with a maximum of 10, times 10 is the last
        // question and 11 means the end. The progress line is capped, so it then still reads 10 of
        // 10.
        var isOver = state.times > most;
        m_Ctrl.txtProgress.Text = Text(TextId.Progress, Math.Min(state.times, most), most);
        m_Ctrl.answer.SetActiveEx(!isOver);
        m_Ctrl.complete.SetActiveEx(isOver);
        if (!isOver)
            QuestionInfo(state.no);
        else if (!_hasToldEnd)
            Tip(TextId.QuizIsOver);
        _hasToldEnd = isOver;
    }

    /// <summary>Once for each state, or a server that refuses would be asked again at each of its records.</summary>
    private void Request(int what)
    {
        if (_sent.Add(what))
            ClientSendProtocolMsg.SendRoleEveryDayQuestion(what, ShownRid);
    }

    private void QuestionInfo(long id)
    {
        all_screen.Clear();
        var question = Common.m_Configs.GetAnswerByID((int)id);
        if (question != null)
            m_Ctrl.txtContent.Text = Text(question.title);
        var answers = Common.RandomSortList(question?.answerInfo ?? []);
        LetAnswer(true);
        // There are four places: those without an answer are hidden, and a fifth answer would not
        // be shown.
        foreach (var (i, place) in Places.Index())
        {
            place.SetActiveEx(i < answers.Count);
            if (i >= answers.Count)
                continue;
            // Text wins over a picture. The last argument is built from the answer's content, not
            // its place, so shuffling does not alter it: an answer with txt 512 passes 512
            // wherever it lands.
            var (text, image) = answers[i].txt > 0 ? (answers[i].txt, 0L) : (TextId.None, Math.Max(0, answers[i].img));
            place.Free();
            all_screen.Add(place.Use<UICommonQuestionScreen>(new UICommonQuestionParam(text, image, (long)text + image)));
        }
    }

    public void OnClickBtn(long index, Image wrong, Image right)
    {
        if (!m_isActivity)
            return;
        // The two pictures belong to the pressed answer and are kept until QuestionResponse knows
        // which one to show.
        okImg = right;
        noImg = wrong;
        m_isActivity = false;
        LetAnswer(false);
        questionId = Shown.roleAttr.questionTimes?.no ?? 0;
        ClientSendProtocolMsg.SendRoleEveryDayQuestion(questionId, index, ShownRid);
    }

    /// <summary>An answer that can be pressed marks itself as the chosen one.</summary>
    private void LetAnswer(bool may) => Array.ForEach(Places, place => place.btn.Interactable = may);

    private void QuestionResponse(MessageRouteArg arg)
    {
        // A verdict on any question but the one last answered is ignored.
        if (arg.questionNo != questionId)
            return;
        (arg.questionRight ? okImg : noImg).SetActiveEx(true);
        all_screen.ForEach(cell => cell.OnIsOK(arg.questionResult));
        m_Ctrl.btnNext.SetActiveEx(true);
        ShowRightAnswers();
    }

    private void ShowRightAnswers() =>
        m_Ctrl.txtError.Text = Text(TextId.RightAnswers, Shown.roleAttr.questionTimes?.rightTimes ?? 0);
}

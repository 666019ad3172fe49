namespace Client;

public record UIConfirmMsgBoxScreenParam : ScreenParameter
{
    public Action<EResult>? onResult;
    public Action? onClose;
    public string content;
    public EBoxStyle boxStyle;
    public EButtonType btnYes, btnNo;
    public string btnYesText, btnNoText;
    public bool isCanClose;

    /// <summary>Looked at as long as the question stands, which closes when the player has been told why not.</summary>
    public Func<bool>? IsPossible;

    /// <summary>What holds now, where the question names something that may change while it stands: its price, say.</summary>
    internal Func<string>? Words;

    /// <summary>Another player wants to know, while this one is at something else.</summary>
    internal bool IsAskedByOther;

    /// <summary>What else his yes brings about, after the question itself is gone.</summary>
    internal Action? Agreed;

    public UIConfirmMsgBoxScreenParam(string content, Action<EResult>? onResult, bool isCanClose)
        : this(content, onResult, null, EBoxStyle.Yes, isCanClose) { }

    public UIConfirmMsgBoxScreenParam(string content, Action<EResult>? onResult, Action? onClose, EBoxStyle boxStyle, bool isCanClose)
        : this(content, onResult, EButtonType.B1, EButtonType.B1, Text(TextId.OK), Text(TextId.Cancel), isCanClose) =>
            (this.onClose, this.boxStyle) = (onClose, boxStyle);

    public UIConfirmMsgBoxScreenParam(string content, Action<EResult>? onResult, EButtonType btnYes, EButtonType btnNo, string btnYesText,
        string btnNoText, bool isCanClose)
    {
        this.content = content;
        this.onResult = onResult;
        this.isCanClose = isCanClose;
        boxStyle = EBoxStyle.YesNo;
        this.btnYes = btnYes;
        this.btnNo = btnNo;
        this.btnYesText = btnYesText;
        this.btnNoText = btnNoText;
    }

    /// <summary>Nobody needs the answer any more.</summary>
    public void Withdraw() => GameUIManager.Instance.Withdraw(this);
}

public class UIConfirmMsgBoxCtrl : UICtrlBase
{
    public Label mTxtTitle, mTxtContent, btnYesText, btnNoText;
    public ButtonBase mBtnClose, mBtnYes, mBtnNo, mBtn, mDel;
}

/// <summary>The general question. Every request is answered once, in the order in which they came.</summary>
[OneByOne]
public class UIConfirmMsgBoxScreen() : ConfirmBox<UIConfirmMsgBoxCtrl>(UIConst.UIConfirmMsgBox)
{
    /// <summary>Closes a choice that has been made. Where the player is asked about it first, whoever declines is back at it.</summary>
    internal static void CloseOnceSure(ScreenBase choice)
    {
        var windows = GameUIManager.Instance;
        if (windows.GetUIOrLoading<UIConfirmMsgBoxScreen>()?.param is UIConfirmMsgBoxScreenParam asked)
            asked.Agreed = () => windows.CloseUI(choice);
        else
            windows.CloseUI(choice);
    }
}

public abstract class ConfirmBox<C>(string template) : Screen<C, UIConfirmMsgBoxScreenParam>(template)
    where C : UIConfirmMsgBoxCtrl
{
    private const float LeastText = 120;

    private protected override ScreenBase SpeaksFor => Below ?? this;

    protected override bool ComesByItself => m_Param?.IsAskedByOther == true;

    public override void OnClickMask() { }

    /// <summary>Nothing below a question hears Escape. What others ask has to be read first.</summary>
    public override bool OnEscape()
    {
        foreach (var button in new[] { m_Ctrl.mBtnClose, m_Ctrl.mBtnNo }.Where(button => button.Node.ActiveInTree).Take(1))
            Pointer.Click(button.Node, ComesByItself ? Key.Enter : Key.Escape);
        return true;
    }

    /// <summary>Enter agrees, but deletes nothing, and says nothing to others: it was meant for the chat.</summary>
    protected override ButtonBase? MainButton => ComesByItself ? null :
        new[] { m_Ctrl.mBtnYes, m_Ctrl.mBtn }.FirstOrDefault(button => button.Node.ActiveInTree && button.Interactable
            && m_Param?.boxStyle != EBoxStyle.Del);

    protected override void Open()
    {
        if (m_Param is not { } asked)
            return;
        m_Ctrl.Node.Subject = GetType();                                   // its yes is the same button as that of the one before
        CloseWithOpener(Now);
        CloseUnless(Now, asked.IsPossible);
        m_Ctrl.mBtnClose.SetActiveEx(asked.isCanClose);
        m_Ctrl.mBtnYes.SetActiveEx(asked.boxStyle == EBoxStyle.YesNo);
        m_Ctrl.mBtnNo.SetActiveEx(asked.boxStyle is EBoxStyle.YesNo or EBoxStyle.DelNo);
        m_Ctrl.mBtn.SetActiveEx(asked.boxStyle is EBoxStyle.Yes or EBoxStyle.Del);
        m_Ctrl.mDel.SetActiveEx(asked.boxStyle == EBoxStyle.DelNo);
        Say(asked.content);
        if (asked.Words != null)
            Now.Own(Scheduler.Get(CoroutineMgr.Instance, -1, 0, () => HasChanged(asked)).StartScheduler());
        m_Ctrl.btnYesText.Text = asked.btnYesText;
        m_Ctrl.btnNoText.Text = asked.btnNoText;

        Now.On(m_Ctrl.mBtnClose.Clicked, () => Answer(asked.onClose));
        Now.On(m_Ctrl.mBtnNo.Clicked, () => Answer(() => asked.onResult?.Invoke(EResult.No)));
        foreach (var yes in new[] { m_Ctrl.mBtn, m_Ctrl.mBtnYes, m_Ctrl.mDel })
        {
            Now.On(yes.Clicked, () =>
            {
                if (HasChanged(asked) || !IsAllowed())
                    return;
                Answer(() => asked.onResult?.Invoke(EResult.Yes));
                if (asked.onResult != null)
                    asked.Agreed?.Invoke();
            });
        }
    }

    private void Say(string question)
    {
        m_Ctrl.mTxtContent.Text = question;
        // A long question needs a taller box.
        m_Ctrl.Node.Box!.SizeDelta += new Vector2(0,
            Math.Max(LeastText, m_Ctrl.mTxtContent.Preferred.Y) - m_Ctrl.mTxtContent.Node.Box!.Rect.Height);
    }

    /// <summary>A yes counts for what the player has read. What says something else now comes in anew.</summary>
    private bool HasChanged(UIConfirmMsgBoxScreenParam asked)
    {
        if (!Shown.loginOk || asked.Words?.Invoke() is not { } now || now == asked.content)
            return false;
        Say(asked.content = now);
        ComeAnew();
        return true;
    }

    /// <summary>Whether a confirming button counts.</summary>
    protected virtual bool IsAllowed() => true;

    private void Answer(Action? told)
    {
        try
        {
            told?.Invoke();
        }
        finally
        {
            CloseSelf();
        }
    }
}

namespace Client;

/// <summary>The question box of the updater, which runs before there are windows.</summary>
public class UIUpdateConfirm : Component
{
    public Node m_comfirmWin;
    public Label m_confirmString;
    public Button m_comfirmOk, m_comfirmCancle;
    private Action? m_okAction, m_cancleAction;

    /// <summary>The words on the buttons are given by their numbers, where they say better than "確定" and "取消" what follows.
    /// Where there is no choice there is one button.</summary>
    public void InitConfirm(string text, Action? ok, Action? cancel, TextId okText = TextId.OK, TextId cancelText = TextId.Cancel)
    {
        m_confirmString.Text = text;
        m_comfirmOk.Node.Down<Label>()!.Text = Text(okText);
        m_comfirmCancle.Node.Down<Label>()!.Text = Text(cancelText);
        m_comfirmCancle.SetActiveEx(cancel != null);
        (m_okAction, m_cancleAction) = (ok, cancel);
        m_comfirmWin.Active = true;
    }

    protected override void OnCreated()
    {
        m_comfirmWin.Active = false;
        m_comfirmOk.Clicked.Add(() => Answer(m_okAction));
        m_comfirmCancle.Clicked.Add(() => Answer(m_cancleAction));
    }

    private void Answer(Action? answer)
    {
        m_comfirmWin.Active = false;
        (m_okAction, m_cancleAction) = (null, null);
        answer?.Invoke();
    }
}

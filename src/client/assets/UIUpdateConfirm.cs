/*
 * Shows one question at a time and runs the action given for the button that is pressed; a null
 * action just closes the box.
 */
namespace Client;

/// <summary>The question box of the updater, which runs before there are windows.</summary>
public class UIUpdateConfirm : Component
{
    public Node m_comfirmWin;
    public Label m_confirmString;
    public Button m_comfirmOk, m_comfirmCancle;
    private Action? m_okAction, m_cancleAction;

    public void InitConfirm(string text, Action? ok, Action? cancel)
    {
        m_confirmString.Text = text;
        (m_okAction, m_cancleAction) = (ok, cancel);
        m_comfirmWin.Active = true;
    }

    protected override void OnCreated()
    {
        m_comfirmWin.Active = false;
        // The field is read at the click, so this one handler serves every later question.
        m_comfirmOk.Clicked.Add(() => Answer(m_okAction));
        m_comfirmCancle.Clicked.Add(() => Answer(m_cancleAction));
    }

    private void Answer(Action? answer)
    {
        m_comfirmWin.Active = false;
        (m_okAction, m_cancleAction) = (null, null);
        // Comes last because the action may ask again through InitConfirm, whose text and actions
        // would otherwise be wiped.
        answer?.Invoke();
    }
}

namespace Client;

public class UIChatMicInputCtrl : UICtrlBase
{
    public ButtonBase btnOk, btnCancel;
    public Image imgMic;
    public Label txtContent;
}

/// <summary>Ten seconds to speak. What was understood goes to the inputs of the chat.</summary>
public class UIChatMicInputScreen() : Screen<UIChatMicInputCtrl>(UIConst.UIChatMicInput)
{
    private const int Seconds = 10;
    private const float Understanding = 0.5f, LevelPause = 0.1f, Loudest = 10;

    private int downCount;

    protected override void Open()
    {
        var voices = VoiceManager.Instance;
        downCount = Seconds;
        Now.On(m_Ctrl.btnCancel.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, OnClickOk);
        m_Ctrl.btnOk.SetActiveEx(voices.IsInitOk);
        if (!voices.IsInitOk)
        {
            m_Ctrl.txtContent.Text = Text(TextId.NoSpeechHere);
            m_Ctrl.btnCancel.Node.Down<Label>()!.Text = Text(TextId.OK);
            return;
        }

        Now.Own(voices.StopRecording);
        Now.Own(Scheduler.Get(m_Ctrl, Seconds, 1, OnUpdateDownCount).SetComplate(OnTimeOver).StartScheduler());
        voices.StartRecording();
        Now.Own(Scheduler.Get(m_Ctrl, -1, LevelPause, () => m_Ctrl.imgMic.Fill = voices.GetMicLevel() / Loudest).StartScheduler());
    }

    private void OnUpdateDownCount() => m_Ctrl.txtContent.Text = Text(TextId.RecordingLeft, downCount--);

    private void OnTimeOver()
    {
        VoiceManager.Instance.StopRecording();
        m_Ctrl.txtContent.Text = Text(TextId.RecordingIsOver);
    }

    private void OnClickOk()
    {
        Scheduler.DaleyScheduler(Understanding, () => EventManager.OnSendVoice.BroadcastMessage(VoiceManager.Instance.LastVoice!));
        CloseSelf();
    }
}

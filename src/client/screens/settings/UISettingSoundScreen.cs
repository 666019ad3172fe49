namespace Client;

public class UISettingSoundCtrl : UISubCtrlBase { public Slider sliderMusic, sliderSound, sliderVoice; public ToggleEx togSound; }

public class UISettingSoundScreen(UISubCtrlBase control, ScreenParameter? p) : SettingPage<UISettingSoundCtrl>(control, p)
{
    protected override void Open()
    {
        Volume(m_Ctrl.sliderMusic, LocalName.BgMusice, _ => GameMusicMgr.Instance.ChangeBgVolume());
        Volume(m_Ctrl.sliderSound, LocalName.EffectMusice, null);
        Volume(m_Ctrl.sliderVoice, LocalName.TalkMusice, VoiceManager.Instance.SetVolume);
        Switch(m_Ctrl.togSound, LocalName.AllSoundCloseFlg, silent => EventManager.OnHandleAllSond.BroadcastMessage(!silent));
    }

    private void Volume(Slider slider, string name, Action<float>? changed)
    {
        slider.Value = LocalStore.GetFloatValue(name);
        Now.On(slider.Changed, volume =>
        {
            LocalStore.SetFloatValue(name, volume);
            changed?.Invoke(volume);
        });
    }
}

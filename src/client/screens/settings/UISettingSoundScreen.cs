/*
 * Ties three volume sliders and a switch for silence to LocalStore; each change is stored first
 * and then passed on where something has to react at once.
 */
namespace Client;

public class UISettingSoundCtrl : UISubCtrlBase { public Slider sliderMusic, sliderSound, sliderVoice; public ToggleEx togSound; }

public class UISettingSoundScreen : SettingPage<UISettingSoundCtrl>
{
    protected override void Open()
    {
        Volume(Now, m_Ctrl.sliderMusic, LocalName.BgMusice, _ => GameMusicMgr.Instance.ChangeBgVolume());
        Volume(Now, m_Ctrl.sliderSound, LocalName.EffectMusice, null);
        Volume(Now, m_Ctrl.sliderVoice, LocalName.TalkMusice, VoiceManager.Instance.SetVolume);
        // The stored flag means silence and the message means sound: switching on stores 1 and
        // broadcasts false.
        Switch(m_Ctrl.togSound, LocalName.AllSoundCloseFlg, silent => EventManager.OnHandleAllSond.BroadcastMessage(!silent));
    }

    internal static void Volume(Scope scope, Slider slider, string name, Action<float>? changed)
    {
        // Set before the listener is added, so showing the stored volume does not write it back.
        slider.Value = LocalStore.GetFloatValue(name);
        scope.On(slider.Changed, volume =>
        {
            LocalStore.SetFloatValue(name, volume);
            changed?.Invoke(volume);
        });
    }
}

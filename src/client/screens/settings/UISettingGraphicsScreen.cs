/*
 * Sets frame rate, daylight and the viewing distance on the map and in battle, and keeps each in
 * LocalStore. Open first hooks up the sliders and tabs and then sets them to the stored values
 * through OnInitScreen. Each handler stores its value and applies it at once. Run and See can also
 * be called from outside the page, as they need no controls.
 */
namespace Client;

public class UISettingGraphicsCtrl : UISubCtrlBase
{
    public Slider sliderBattle, sliderMap;
    public Tab togFPS30, togFPS60, togFPS, togNormal, togDay, tognight;
}

/// <summary>Showing what is stored applies it again.</summary>
public class UISettingGraphicsScreen : Page<UISettingGraphicsCtrl>
{
    /// <summary>
    /// Speed is the number that is stored and compared on opening; Rate is what the frame rate is
    /// set to.
    /// </summary>
    private (Tab Tab, int Speed, int Rate)[] Rates => [(m_Ctrl.togFPS30, 1, 30), (m_Ctrl.togFPS60, 2, 60), (m_Ctrl.togFPS, 3, 100)];
    private (Tab Tab, int Light)[] Lights => [(m_Ctrl.togDay, 1), (m_Ctrl.togNormal, 0), (m_Ctrl.tognight, 2)];

    protected override void Open()
    {
        Now.On(m_Ctrl.sliderMap.Changed, distance => See(LocalName.Vision, distance));
        Now.On(m_Ctrl.sliderBattle.Changed, distance => See(LocalName.BattleVision, distance));
        foreach (var (tab, speed, rate) in Rates)
            Now.WhenOn(tab.onValueChanged, () => Run(speed, rate));

        foreach (var (tab, light) in Lights)
            Now.WhenOn(tab.onValueChanged, () =>
            {
                // Stored first, because the call below is given no value.
                LocalStore.SetIntValue(LocalName.SunType, light);
                WeatherSystem.Instance.SetSystemSunType();
            });
        // Has to come last: the stored values are applied through the handlers hooked up above.
        OnInitScreen();
    }

    private void OnInitScreen()
    {
        var (speed, light) = (LocalStore.GetIntValue(LocalName.NowSpeed), LocalStore.GetIntValue(LocalName.SunType));
        // A stored number that matches no entry turns no tab on.
        foreach (var rate in Rates.Where(r => r.Speed == speed))
            rate.Tab.isOn = true;
        foreach (var sun in Lights.Where(l => l.Light == light))
            sun.Tab.isOn = true;
        m_Ctrl.sliderMap.Value = LocalStore.GetFloatValue(LocalName.Vision);
        m_Ctrl.sliderBattle.Value = LocalStore.GetFloatValue(LocalName.BattleVision);
    }

    internal static void Run(int speed, int rate)
    {
        LocalStore.SetIntValue(LocalName.NowSpeed, speed);
        App.FrameRate = rate;
    }

    internal static void See(string setting, float distance)
    {
        // Stored before the camera is reset, as the distance isn't among the arguments of that
        // call.
        LocalStore.SetFloatValue(setting, distance);
        CameraMgr.Instance.ResetCameraOrthographicSize(0, -1, 0);
    }
}

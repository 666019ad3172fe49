/*
 * Starts camera effects and weather on demand, as additions to classes that do the drawing
 * elsewhere. The static starters share one pattern: take the camera, get or add the effect on its
 * node, then set its state and a start time slightly ahead. Without the camera they do nothing.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class BlackScreenSpread
{
    /// <summary>
    /// Without a main camera the callback isn't called either.
    /// </summary>
    public static void Play(Action? complete)
    {
        if (CameraMgr.Instance.MainCamera is { } camera)
            Of<BlackScreenSpread>(camera).PlayEffect(complete);
    }

    public void PlayEffect(Action? complete)
    {
        // Kept in a field because the tween is made once and reused: its handler then calls the
        // latest callback, not the first.
        _closed = complete;
        if (_closing != null)
        {
            _closing.Restart();
            return;
        }

        _closing = Tween.Value(this, () => radius, r => radius = r, 0, duration * 0.5f).Keep().OnDone(() =>
        {
            // Only a run that has closed the circle to 0 counts. One that ends with the radius
            // open again, as backwards, must not call back a second time.
            if (radius > 0)
                return;
            _closing!.PlayBackwards();
            _closed?.Invoke();
        });
    }
}

public partial class CameraEffect
{
    protected static T Of<T>(Camera camera) where T : CameraEffect, new() => camera.Node.Get<T>() ?? camera.Node.Add<T>();
}

public partial class CameraMgr
{
    public void ExcessiveCameraEntry() => (excessiveEntryData ??= new ExcessiveEntryData(this)).Excessive(1);
    public void ExcessiveCameraQuit() => (excessiveQuitData ??= new ExcessiveQuitData(this)).Excessive(1);
}

public partial class CustomImageFX
{
    public static void Init()
    {
        if (CameraMgr.Instance.MainCamera is not { } camera || Ins != null)
            return;
        var effect = Of<CustomImageFX>(camera);
        // Pictures that aren't found are left out, so the list may be shorter than Pattern + 1.
        effect.textures = [.. Enumerable.Range(0, Pattern + 1).Select(i => UITool.FromAtlas("uispr_transition", $"transition_{i}")?.Texture)
            .OfType<Texture>()];
    }

    public static void Switch() => Start(cutOff: true, delay: 0.01);
    public static void Switch2() => Start(cutOff: false, delay: 0.75);

    private static void Start(bool cutOff, double delay)
    {
        Init();
        if (Ins is not { } effect)
            return;
        effect.Enabled = true;
        // A longer list than Pattern means that none was left out, so that the index is also the
        // number in the picture's name.
        if (cutOff && effect.textures.Count > Pattern)
            effect.m!.Set("_TransitMap", effect.textures[Pattern]);
        effect.m!.Set("_Cutoff", cutOff ? 1 : 0);
        effect.m.Set("_Fade", 0);
        effect.switchType = cutOff;
        effect.time = cutOff ? 1 : 0;
        effect._startTime = Clock.Now + delay;
    }
}

public partial class SwitchSceneFX
{
    public static void Switch()
    {
        if (CameraMgr.Instance.TileCamera is not { } camera)
            return;
        var effect = Of<SwitchSceneFX>(camera);
        effect.Enabled = true;
        effect.isOn = true;
        effect._startTime = Clock.Now + 0.001;
    }
}

public partial class WeatherSystem
{
    public void ResumeWeather()
    {
        // After CloseWeather the type is None and there is nothing to resume.
        if (weatherType != WeatherType.None)
            SetWeatherType((int)weatherType);
    }
}

namespace Client;

/// <summary>Draws what its camera has seen through a material, and changes that material once per frame drawn.</summary>
public abstract class CameraEffect : Component
{
    public Material? m;

    protected Camera? Camera { get; private set; }
    protected abstract string Shader { get; }
    protected abstract void Rendered();

    protected static T Of<T>(Camera camera) where T : CameraEffect, new() => camera.Node.Get<T>() ?? camera.Node.Add<T>();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Camera = Node.Get<Camera>();
        Camera?.Passes.Add(m ??= new Material(Shader));
        Camera?.Rendered.Add(Rendered);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Camera?.Passes.Remove(m!);
        Camera?.Rendered.Remove(Rendered);
    }
}

/// <summary>A black circle that closes over the picture and opens again.</summary>
public class BlackScreenSpread : CameraEffect
{
    public float radius, blur = 10, MaxRadius = 1, duration = 1;
    public Vector2 center;
    public bool useEdgeBlur;

    private Tween? _closing;
    private Action? _closed;

    protected override string Shader => "Custom/BlackScreenSpread";

    public static void Play(Action? complete)
    {
        if (CameraMgr.Instance.MainCamera is { } camera)
            Of<BlackScreenSpread>(camera).PlayEffect(complete);
    }

    public void PlayEffect(Action? complete)
    {
        _closed = complete;
        if (_closing != null)
        {
            _closing.Restart();
            return;
        }

        _closing = Tween.Value(this, () => radius, r => radius = r, 0, duration * 0.5f).Keep().OnDone(() =>
        {
            if (radius > 0)
                return;
            _closing!.PlayBackwards();
            _closed?.Invoke();
        });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        radius = MaxRadius;
    }

    protected override void Rendered()
    {
        m!.Set("_Center_X", center.X);
        m.Set("_Center_Y", center.Y);
        m.Set("_Radius", radius);
        m.Set("_Sharp", useEdgeBlur ? blur : 200);
    }
}

/// <summary>The map falls apart into pixels and comes together again.</summary>
public class SwitchSceneFX : CameraEffect
{
    public float timeCount, speed = 0.1f;
    public bool isOn;
    private double _startTime;

    protected override string Shader => "Custom/PixelDesintegration";

    public static void Switch()
    {
        if (CameraMgr.Instance.TileCamera is not { } camera)
            return;
        var effect = Of<SwitchSceneFX>(camera);
        (effect.Enabled, effect.isOn, effect._startTime) = (true, true, Clock.Now + 0.001);
    }

    protected override void Rendered()
    {
        if (Clock.Now < _startTime)
            return;
        m!.Set("Desintegration_Value", timeCount);
        timeCount += isOn ? speed : -speed;
        if (isOn)
            isOn = timeCount < 1;
        else if (timeCount <= 0)
            Enabled = false;
    }
}

/// <summary>Fades the picture out, and brings it in again along a pattern.</summary>
public class CustomImageFX : CameraEffect
{
    private const int Pattern = 2;

    public float speed = 0.1f, fadeSpeed = 0.1f, time;
    public bool switchType;
    public List<Texture> textures = [];
    private double _startTime;

    public static CustomImageFX? Ins => CameraMgr.Instance.MainCamera?.Node.Get<CustomImageFX>();

    protected override string Shader => "Custom/Simple";

    public static void Init()
    {
        if (CameraMgr.Instance.MainCamera is not { } camera || Ins != null)
            return;
        var effect = Of<CustomImageFX>(camera);
        effect.textures = [.. Enumerable.Range(0, Pattern + 1).Select(i => UITool.FromAtlas("uispr_transition", $"transition_{i}")?.Texture)
            .OfType<Texture>()];
    }

    public static void Switch() => Start(cutOff: true, delay: 0.01);
    public static void Switch2() => Start(cutOff: false, delay: 0.75);

    protected override void Rendered()
    {
        if (Clock.Now < _startTime)
            return;
        time = Math.Clamp(time + (switchType ? -speed : fadeSpeed), 0, 1);
        m!.Set(switchType ? "_Cutoff" : "_Fade", time);
        if (switchType && time == 0)
            Enabled = false;
    }

    private static void Start(bool cutOff, double delay)
    {
        Init();
        if (Ins is not { } effect)
            return;
        effect.Enabled = true;
        if (cutOff && effect.textures.Count > Pattern)
            effect.m!.Set("_TransitMap", effect.textures[Pattern]);
        effect.m!.Set("_Cutoff", cutOff ? 1 : 0);
        effect.m.Set("_Fade", 0);
        (effect.switchType, effect.time, effect._startTime) = (cutOff, cutOff ? 1 : 0, Clock.Now + delay);
    }
}

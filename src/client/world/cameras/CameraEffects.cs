namespace Client;

/// <summary>Draws what its camera has seen through a material, and changes that material once per frame drawn.</summary>
public abstract partial class CameraEffect : Component
{
    public Material? m;

    protected Camera? Camera { get; private set; }
    protected abstract string Shader { get; }
    protected abstract void Rendered();

    protected override void OnEnabled()
    {
        Camera = Node.Get<Camera>();
        Camera?.Passes.Add(m ??= new Material(Shader));
        Camera?.Rendered.Add(Rendered);
    }

    protected override void OnDisabled()
    {
        Camera?.Passes.Remove(m!);
        Camera?.Rendered.Remove(Rendered);
    }
}

/// <summary>A black circle that closes over the picture and opens again.</summary>
public partial class BlackScreenSpread : CameraEffect
{
    public float radius, blur = 10, MaxRadius = 1, duration = 1;
    public Vector2 center;
    public bool useEdgeBlur;

    private Tween? _closing;
    private Action? _closed;

    protected override string Shader => "Custom/BlackScreenSpread";

    protected override void OnCreated() => radius = MaxRadius;

    protected override void Rendered()
    {
        m!.Set("_Center_X", center.X);
        m.Set("_Center_Y", center.Y);
        m.Set("_Radius", radius);
        m.Set("_Sharp", useEdgeBlur ? blur : 200);
    }
}

/// <summary>The map falls apart into pixels and comes together again.</summary>
public partial class SwitchSceneFX : CameraEffect
{
    public float timeCount, speed = 0.1f;
    public bool isOn;
    private double _startTime;

    protected override string Shader => "Custom/PixelDesintegration";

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
public partial class CustomImageFX : CameraEffect
{
    private const int Pattern = 2;

    public float speed = 0.1f, fadeSpeed = 0.1f, time;
    public bool switchType;
    public List<Texture> textures = [];
    private double _startTime;

    public static CustomImageFX? Ins => CameraMgr.Instance.MainCamera?.Node.Get<CustomImageFX>();

    protected override string Shader => "Custom/Simple";

    protected override void Rendered()
    {
        if (Clock.Now < _startTime)
            return;
        time = Math.Clamp(time + (switchType ? -speed : fadeSpeed), 0, 1);
        m!.Set(switchType ? "_Cutoff" : "_Fade", time);
        if (switchType && time == 0)
            Enabled = false;
    }
}

namespace Client;

/// <summary>Lets a window pop in whenever it is shown, also while the game stands still. Its mask covers all from the beginning.</summary>
public class PopWindowsEvent : Component
{
    private Tween? _tweener;

    protected override void OnEnabled()
    {
        if (_tweener != null)
            return;
        Node.LocalScale = new(0.001f);                                     // at 0 the first click would go through the mask to the map
        FitMask();
        _tweener = new Sequence().Append(Tween.Scale(Node, new(1.1f), 0.15f))
            .Append(Tween.Scale(Node, Vector3.One, 0.1f)).RealTime().OnUpdate(FitMask).OnDone(() =>
        {
            _tweener = null;
            EventManager.OnPopWindowAnimationComplate.BroadcastMessage(Node);
        });
    }

    private void FitMask() => Node.Get<UICtrlBase>()?.screenBase?.FitMask();
}

/// <summary>A curtain over a change of scene: shown, it fades and goes.</summary>
public class transitionMask : Component
{
    private Image? _image;
    private Tween? _fade;

    protected override void OnCreated()
    {
        Node.Persistent = Node.Parent == null;
        _image = Node.Find("Canvas/Panel")?.Get<Image>();
    }

    protected override void OnEnabled()
    {
        if (_image == null)
            return;
        _fade?.Kill();
        _image.Color = _image.Color with { A = 1 };
        _fade = Tween.Tint(_image, () => _image.Color, c => _image.Color = c, new(1, 1, 1, 0), 1.2f).Delay(0.8f)
            .OnDone(() => Node.Active = false);
    }
}

/// <summary>Jiggles its node for a while, and otherwise holds it at rest.</summary>
public partial class ItemJiggerEvent : Component
{
    public float power = 0.1f, positionFrequency = 10, rotationFrequency = 10, scaleFrequency = 120;
    public bool jigPosition = true, jigRotation = true, jigScale = true;
    public Vector3 positionJigAmount, rotationJigAmount, scaleJigAmount = new(0.1f, -0.1f, 0.1f);

    private float _positionTime, _rotationTime, _scaleTime;
    private (Vector3 Position, Vector3 Angles, Vector3 Scale) _rest;
    private double _until;

    protected override void OnStarted() => _rest = (Node.LocalPosition, Node.LocalAngles, Node.LocalScale);

    protected override void OnFrame()
    {
        var (position, angles, scale) = _rest;
        if (_until > Clock.Now)
        {
            position += Swing(jigPosition, positionJigAmount, positionFrequency, ref _positionTime);
            angles += Swing(jigRotation, rotationJigAmount, rotationFrequency, ref _rotationTime);
            scale += Swing(jigScale, scaleJigAmount, scaleFrequency, ref _scaleTime);
        }

        Node.LocalPosition = position;
        Node.LocalAngles = angles;
        Node.LocalScale = scale;
    }

    private Vector3 Swing(bool on, Vector3 amount, float frequency, ref float phase)
    {
        phase += Clock.Delta * frequency;
        return on ? amount * MathF.Sin(phase) * power : Vector3.Zero;
    }
}

/// <summary>Keeps its node at its size in the world, whatever the interface is scaled by.</summary>
public class UIBzrPath : Component
{
    protected override void OnCreated() => Node.LocalScale /= GameUIManager.Instance.uiCanvas.Node.LocalScale;
}

[Setting]
public class MaskBaseInfo
{
    public bool hideMainCanvas, showResource, showBlackMask, isPassEvent;
    public Vector3 pos;
    public int maskLevel;
}

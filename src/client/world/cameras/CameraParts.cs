namespace Client;

/// <summary>Keeps a camera over a figure, a little late.</summary>
public class CameraFollow : Component
{
    public static Node? m_FollowGo;

    public float smoothTime = 0.1f;

    private Camera? _camera;
    private Vector2 velocity, _at;

    protected override void OnCreated()
    {
        _camera = Node.Get<Camera>();
        _at = new(Node.Position.X, Node.Position.Y);
    }

    /// <summary>A camera that has looked away begins where the figure is now.</summary>
    protected override void OnEnabled()
    {
        if (m_FollowGo.Alive())
            (_at, velocity) = (new(m_FollowGo.Position.X, m_FollowGo.Position.Y), default);
    }

    protected override void OnAfterFrame()
    {
        if (!m_FollowGo.Alive())
            return;
        var to = m_FollowGo.Position;
        _at = new(Maths.SmoothDamp(_at.X, to.X, ref velocity.X, smoothTime, Clock.Delta),
            Maths.SmoothDamp(_at.Y, to.Y, ref velocity.Y, smoothTime, Clock.Delta));

        // On whole pixels, or the ground and what stands on it would tremble against each other.
        var pixel = _camera == null ? 0 : 2 * _camera.Size / App.WindowSize.Y;
        var shown = pixel > 0 ? new Vector2(MathF.Round(_at.X / pixel), MathF.Round(_at.Y / pixel)) * pixel : _at;
        Node.Position = new(shown.X, shown.Y, Node.Position.Z);
    }
}

/// <summary>For a camera whose picture holds nothing of the one before.</summary>
public class CameraRender : Component
{
    protected override void OnCreated()
    {
        if (Node.Get<Camera>() is { Target: not null } camera)
            camera.Clear ??= new Color(0, 0, 0, 0);
    }
}

/// <summary>Gives all pictures and particles of an effect one place in the order of drawing.</summary>
public class EffectDepth : Component
{
    [Setting] public string m_SortingLayerName = "";
    [Setting] public int m_SortingOrder;

    public string SortingLayerName { get => m_SortingLayerName; set => Apply(m_SortingLayerName = value, m_SortingOrder); }
    public int SortingOrder { get => m_SortingOrder; set => Apply(m_SortingLayerName, m_SortingOrder = value); }

    protected override void OnStarted() => Apply(m_SortingLayerName, m_SortingOrder);

    private void Apply(string layer, int order)
    {
        foreach (var drawn in Node.AllDown<Drawable>())
            (drawn.SortLayer, drawn.SortOrder) = (layer, order);
    }
}

/// <summary>Hosts tasks for the map editor.</summary>
public class CoroutineEvent : Component;

namespace Client;

/// <summary>Draws the particles on its node just above the canvas that they are in.</summary>
public class UIParticleFx : Component
{
    public int order;
    public bool isMask;
    public Canvas? canvas { get; private set; }

    public void ApplyOrder() => UITool.SetParticleOrder(Node, order, canvas?.SortLayer ?? "");

    protected override void OnCreated()
    {
        Node.Layer = Layers.Index(nameof(ERenderLayer.UI));
        canvas = Node.Up<Canvas>();
    }

    protected override void OnStarted()
    {
        order = (canvas?.SortOrder ?? 0) + 1;
        ApplyOrder();
        foreach (var particles in Node.AllDown<Particles>())
            particles.Masked = isMask ? MaskMode.Inside : MaskMode.None;
    }
}

/// <summary>Clips the particles below to the rectangle that the node has at first.</summary>
public class UIParticleFxMask : Component
{
    public void SetMask(float minX, float minY, float maxX, float maxY)
    {
        foreach (var particles in Node.AllDown<Particles>(hidden: false))
            particles.Clip = new(minX, minY, maxX - minX, maxY - minY);
    }

    protected override void OnStarted()
    {
        var corners = Node.GetWorldCorners();
        SetMask(corners[0], corners[1], corners[2], corners[3]);
    }
}

/// <summary>Hides effects of a window while another one covers them. The key is the order number of their window.</summary>
public partial class UIParticleFxManager : SingletonMono<UIParticleFxManager>
{
    public Dictionary<long, List<Node>> fxList { get; } = [];

    public void ColliderTest()
    {
        if (fxList.Count == 0 || GameUIManager.Instance.GetTopUI() is not { } top)
            return;
        var corners = top.ctrl.Node.GetWorldCorners();
        var covered = new Rect(corners[0], corners[1], corners[2] - corners[0], corners[3] - corners[1]);
        foreach (var (key, effects) in fxList)
        {
            foreach (var effect in effects.Where(e => e.Alive() && covered.Contains(new(e.Position.X, e.Position.Y))))
                effect.Active = key >= top.order;
        }
    }

    protected override void OnFrame() => ColliderTest();
}

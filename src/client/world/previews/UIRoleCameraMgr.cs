/*
 * Gives figures in windows their own cameras, kept apart by distance, and lets each camera draw a
 * single layer. The manager finds a place, makes the module and holds it in its list until
 * RemoveModule or UnInit destroys it. A module is of use only after Init, which makes its camera;
 * AddGameObjectMembers then hangs the figure under that camera. If clicks are enabled, the module
 * listens for the mouse from Init to Destroy.
 */
namespace Client;

/// <summary>Makes a camera of its own for each figure in a window, far from all others.</summary>
public class UIRoleCameraMgr : SingletonMono<UIRoleCameraMgr>
{
    private const int Far = 1000;
    private const float Apart = 16;

    public List<UIRoleCameraModule> list { get; } = [];

    /// <summary>A place that no other camera looks at.</summary>
    public Vector3 FreePlace()
    {
        for (var tries = 0; ; tries++)
        {
            var at = new Vector3(Rng.Int(1, Far), Rng.Int(1, Far), 0);
            // With an empty list the first draw is taken. After 1001 draws that were too near to
            // some camera, the next is taken as it comes, so that the loop ends in a crowd too.
            if (tries > Far || list.TrueForAll(other => Vector3.Distance(other.pos, at) > Apart))
                return at;
        }
    }

    public UIRoleCameraModule CreateModule(Vector3 position, bool isEnableClick, ERenderLayer layer)
    {
        var module = new UIRoleCameraModule(layer, position, isEnableClick);
        module.Init();
        list.Add(module);
        return module;
    }

    public void RemoveModule(UIRoleCameraModule module)
    {
        list.Remove(module);
        module.Destroy();
    }

    public override void Init()
    {
        Node.Steady = true;
    }

    public override void UnInit()
    {
        // Destroy does not touch the list, so it can run inside ForEach; the list is emptied
        // afterwards.
        list.ForEach(module => module.Destroy());
        list.Clear();
    }
}

public partial class UIRoleCameraModule(ERenderLayer maskLayer, Vector3 pos, bool isEnableClick)
{
    public readonly ERenderLayer maskLayer = maskLayer;
    public readonly Vector3 pos = pos;
    public readonly bool isEnableClick = isEnableClick;

    /// <summary>
    /// Null until Init. The node can be destroyed while the module is still held, which is why
    /// users ask Alive first.
    /// </summary>
    public Camera camera { get; set; } = null!;

    public void Init()
    {
        camera = new Node("Camera", UIRoleCameraMgr.Instance.Node) { Position = pos }.Add<Camera>();
        (camera.Size, camera.Mask) = (3.2f, 1 << Layers.Index(maskLayer.ToString()));
        camera.IsLit = false;                                              // no night falls in windows
        if (isEnableClick)
            EventManager.OnMouseUp.AddEventListener(OnMouseUp);
    }

    public void SetName(string name) => camera.Node.Name = name;
    public void SetDepth(Camera other) => camera.Depth = other.Depth;

    /// <summary>The place that looks here as a point looks in the other camera.</summary>
    public Vector3 GetMappingPosition(Camera other, Vector3 position) => camera.FromViewport(other.ToViewport(position));

    public void AddGameObjectMembers(Node go)
    {
        go.SetParent(camera.Node);
        go.LocalScale = Vector3.One;
        // The camera draws only maskLayer, so a figure left on another layer would not be seen.
        go.SetLayer(maskLayer);
        if (go.Down<Canvas>() is { } canvas)
            canvas.Camera = camera;
    }

    public void OnMouseUp(int touch, Vector2 position)
    {
        // Only touch 0 counts. The box that was hit may sit on a child, so the figure is sought
        // upwards from it.
        if (touch == 0 && camera.Alive() && HitBoxes.Under(camera, position)?.Node.Up<UIRoleNormalEvent>() is { } role)
            role.ClickRole(false);
    }

    public void Destroy()
    {
        if (camera.Alive())
            camera.Node.Destroy();
        // Also done when the camera is already gone, or the event would hold on to the module and
        // go on calling it.
        if (isEnableClick)
            EventManager.OnMouseUp.RemoveListener(OnMouseUp);
    }
}

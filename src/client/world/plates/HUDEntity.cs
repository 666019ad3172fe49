/*
 * Puts a copied layout on the screen for a node of the world and keeps it there. Init copies the
 * template and gives it a parent, BindGameObject records the node with its offset and camera, and
 * Update repeats the placing until Close. Init has to come first, since binding moves the copy
 * that it made. The _type field decides parent, layer and way of placing, and subclasses hang
 * their own work on the empty On methods.
 */
namespace Client;

/// <summary>The layout of a plate.</summary>
public class HUDObject : Component
{
    public HUDEntity? entity;

    protected override void OnStarted() => entity?.OnShow();
}

/// <summary>A plate that follows something: in the world it sits on it, on the canvas it stands where that is seen.</summary>
public partial class HUDEntity(string _perfabName, HUDParameter? _parameter)
{
    protected readonly string _perfabName = _perfabName;
    protected readonly HUDParameter? _parameter = _parameter;
    /// <summary>
    /// Init hands this to SetType, so a subclass that wants the canvas sets it in its constructor.
    /// Left alone it is HUD, the first value of the enum.
    /// </summary>
    protected HUDType _type;

    public HUDObject? hudObj { get; private set; }
    public Node? bindGameObject { get; private set; }
    public Vector3 distance { get; private set; }
    public Camera? bindObjCamera { get; private set; }

    public bool IsMissHudObj => !hudObj.Alive();

    public void Init()
    {
        var template = AssetsBundleManager.Instance.LoadAssets<Node>(EAssetsType.HUD, _perfabName)
            ?? throw new FileNotFoundException($"there is no layout {_perfabName}");
        var go = Node.Copy(template);
        hudObj = go.Get<HUDObject>() ?? go.Add<HUDObject>();
        hudObj.entity = this;
        SetType(_type);
        OnInit();
    }

    public void BindGameObject(Node? bind, Vector3 point)
    {
        if (!bind.Alive())
        {
            Log.Error("绑定对象无效！");
            return;
        }

        bindGameObject = bind;
        // A point at zero counts as "no offset given". With the node at (3, 2, 0), a point of (3,
        // 4, 0) gives (0, 2, 0), while a zero point gives no offset instead of (-3, -2, 0).
        distance = point.LengthSquared() < 1e-10f ? default : point - bind.Position;
        bindObjCamera = CameraMgr.Instance.GetCameraByGo(bind);
        SetPosition(ToScreen(point));
        OnBind(bind);
    }

    public void UnBindGameObject()
    {
        (bindGameObject, distance) = (null, default);
        OnUnBind();
    }

    public void Update()
    {
        if (!bindGameObject.Alive())
        {
            // This branch is taken on every Update while no live node is bound, so an override of
            // OnUnBind must bear being called again and again.
            UnBindGameObject();
            return;
        }

        if (!bindGameObject.ActiveInTree)
            return;
        SetPosition(ToScreen(bindGameObject.Position + distance));
        OnUpdate(bindGameObject);
    }

    public void Close()
    {
        // Comes before the node is destroyed, so that an override can still reach its layout.
        OnClose();
        AssetsBundleManager.Instance.UnLoadAssets(_perfabName, false);
        if (hudObj.Alive())
            hudObj.Node.Destroy();
    }

    protected virtual void OnInit() { }
    public virtual void OnShow() { }
    protected virtual void OnBind(Node bind) { }
    protected virtual void OnClose() { }
    protected virtual void OnUnBind() { }
    protected virtual void OnUpdate(Node bind) { }

    private void SetType(HUDType type)
    {
        _type = type;
        var manager = HUDManager.Instance;
        hudObj!.Node.SetParent(type == HUDType.UI ? manager.canvas.Node : manager.hudRoot);
        hudObj.Node.LocalScale = Vector3.One;
        hudObj.Node.SetLayer(type == HUDType.UI ? ERenderLayer.UI : ERenderLayer.HUD);
    }

    private Vector2 ToScreen(Vector3 world) => bindObjCamera?.ToScreen(world) ?? default;

    /// <summary>
    /// In the world the plate takes the position of the node itself. On the canvas the screen
    /// point, seen through the camera of the bound node, is turned back into a position by the main
    /// camera and laid flat at Z 0.
    /// </summary>
    private void SetPosition(Vector2 screen)
    {
        if (!hudObj.Alive())
            return;
        if (_type == HUDType.HUD)
            hudObj.Node.Position = bindGameObject!.Position;
        else if (CameraMgr.Instance.MainCamera is { } main)
            hudObj.Node.Position = main.ToWorld(screen) with { Z = 0 };
    }
}

public class HUDNpcTalkCtrl : HUDObject
{
    public SpriteView bubble;
    public List<SpriteView> spots = [], imgs = [];
}

/// <summary>A bubble beside somebody who speaks, where dots come: one, two, three, for some seconds.</summary>
public class HUDNpcTalkEntity(HUDParameter? parameter) : HUDEntity(HUDConst.HUDNpcTalk, parameter)
{
    private const int Ticks = 12;
    private const float TickSeconds = 0.5f;

    private HUDNpcTalkCtrl? ctrl;
    private int count;

    protected override void OnInit()
    {
        ctrl = hudObj as HUDNpcTalkCtrl;
        ctrl?.bubble.Sprite = UITool.FromAtlas("uispr_uihome", "hud_bubble");
        foreach (var dot in ctrl?.spots.Concat(ctrl.imgs) ?? [])
            dot.Sprite = UITool.FromAtlas("uispr_uihome", "hud_dot");
        Scheduler.Get(ctrl, Ticks, TickSeconds, Next).StartScheduler();
    }

    private void Next()
    {
        // Indexes start at 0, so a count of 0 shows one dot, 1 shows two and 2 shows three; the
        // remainder below then brings the count back to 0.
        foreach (var (index, image) in ctrl!.imgs.Index())
            image.SetActiveEx(index <= count);
        count = (count + 1) % 3;
    }
}

public class HUDRoleName : HUDEntity
{
    public HUDRoleName(HUDParameter? parameter) : base(HUDConst.HUDRoleName, parameter) => _type = HUDType.UI;
}

namespace Client;

// Cameras, light, frames over widgets, and effects on figures.
public static partial class Common
{
    private static readonly string[] m_allGoNames =
        ["MainCamera", "MainAudio", "TopUICamera", "ObjCamera", "UIRoleCamera", "MiniMapCamera", "MapBgCamera", "TopRoleCamera",
            "ParticleCamera", "TileCamera"];

    private static readonly List<Node> m_AllCameraGos = [];
    private static Light? m_WorldLight;
    private static Node? m_HintTargetGo, m_ObjectHightGo;

    public static void ResetChildScale(Node go, bool resetPosition)
    {
        go.LocalScale = Vector3.One;
        if (resetPosition)
            go.LocalPosition = default;
    }

    /// <summary>The child comes in front of its new siblings, also where it had that parent already.</summary>
    public static void SetParent(Node child, Node parent, bool resetPosition)
    {
        child.SetParent(parent);
        ResetChildScale(child, resetPosition);
        child.Index = parent.Children.Count;
    }

    public static void HideParent(Node go)
    {
        go.Active = false;
        if (go.Parent is { Active: true } parent)
            parent.Active = false;
    }

    public static void ChangeLayer(Node go, int layer) => go.SetLayer(layer, children: true);

    public static void InitAllCameraAndAndio()
    {
        m_AllCameraGos.Clear();
        m_AllCameraGos.AddRange(m_allGoNames.Select(Scenes.Find).OfType<Node>());
    }

    public static void ShowAllCameraAndAudio(bool show) => m_AllCameraGos.ForEach(go => go.SetActiveEx(show));

    public static void SetWorldLight(bool bright)
    {
        if (!m_WorldLight.Alive())
            m_WorldLight = Scenes.Find("WorldLight")?.Get<Light>();
        if (m_WorldLight != null)
            m_WorldLight.Intensity = bright ? 1 : 0.8f;
    }

    /// <summary>Whether the first touch lies on the interface.</summary>
    public static bool EnterUI() => Pointer.Touches.Count > 0 && Pointer.OverInterface(Pointer.Touches[0].Finger);

    public static Vector3 GetUIParticlePos(Camera ui, Camera role, Node go) => role.FromViewport(ui.ToViewport(go.Position));

    public static RoleAttr.RolePos GetUIRoleMapPos(Camera ui, Camera role, Node go)
    {
        var at = Singleton<MapLogic>.Instance.WorldToMap(GetUIParticlePos(ui, role, go));
        return new() { x = (long)(at.X * 100), y = (long)(at.Y * 100) };
    }

    public static Vector3 GetScreenCenterWorldPos(Camera camera) => ScreenPart(camera, 0.5f, 0.5f);
    public static Vector3 GetScreenLeftUpWorldPos(Camera camera) => ScreenPart(camera, 1 / 3f, 1 / 1.4f);
    public static Vector3 GetScreenRightDownWorldPos(Camera camera) => ScreenPart(camera, 1 / 1.5f, 1 / 2.6f);

    public static Node? ShowParticleUIPos(long particle, Node go, string layer)
    {
        if (m_GoManager.PopParticle(particle) is not { } shown)
            return null;
        if (Scenes.Find("MainCamera")?.Get<Camera>() is { } ui && Scenes.Find("UIRoleCamera")?.Get<Camera>() is { } role)
            shown.Position = GetUIParticlePos(ui, role, go);
        ChangeLayer(shown, Layers.Index(layer));
        return shown;
    }

    public static void RecycleListItem(Node list, AssetBundleEnum type, PushGoCallback? callback = null)
    {
        foreach (var item in list.Children.Where(c => c.Active).ToList())
            m_GoManager.PushGameObject(type, item, callback);
    }

    public static void HideNewUIRole(Component role) => m_GoManager.PushGameObject(AssetBundleEnum.UI_ROLE_NORMAL_PREFAB, role.Node);

    /// <summary>Marks one of the cells of a list.</summary>
    public static void ShowListCheck(Node go)
    {
        foreach (var other in go.Parent?.Children.Where(c => c != go && c.Active) ?? [])
            other.Find("Border/Check").SetActiveEx(false);
        go.Find("Border/Check").SetActiveEx(true);
    }

    public static void SetTargetHint(Node? parent) => Cover(ref m_HintTargetGo, "ItemTarget", parent);
    public static void SetTargetHight(Node? parent, bool close) => Cover(ref m_ObjectHightGo, "ObjectHight", close ? null : parent);

    public static TrailEffectController? ShowRoleTrailEffect(Node role, long trail, ERenderLayer layer, bool inBattle)
    {
        if (m_Configs?.GetTrailByID(trail, null) is not { } row)
            return null;

        var effect = role.Get<TrailEffectController>() ?? role.Add<TrailEffectController>();
        var place = inBattle ? 1 : 0;
        effect.durationTime = row.durationTime[place];
        effect.scale = row.scale[place];
        effect.spawnTimeval = row.spawnTimeval[place];
        effect.trailPerfab = ParticleAssetsMgr.Instance.LoadPrefab(row.prefebName);
        effect.layerName = layer.ToString();
        return effect;
    }

    public static void HideRoleTrailEffect(Node role) => role.Get<TrailEffectController>()?.Destroy(now: true);

    public static SpriteAnimation ShowCmdTag(Node role, string name)
    {
        var animation = role.Down<SpriteAnimation>();
        if (animation == null)
        {
            var tag = new Node(name, role) { Layer = role.Layer };
            tag.Add<SpriteView>();
            animation = tag.Add<SpriteAnimation>();
        }

        animation.spriteAtlas = SpriteFrameAssetsMgr.Instance.LoadSpriteAtlas(name);
        animation.Init();
        return animation;
    }

    // Asked for by messages of the server; nothing is shown for them.
    public static void PlaySceneEffect(Vector3 position, long effect, string layer) { }
    public static void ShowCountDown(string format, long seconds, long map, bool inBattle) { }
    public static void HideCountDown() { }

    /// <summary>Hands a pointer event to what lies under the node that got it.</summary>
    public static void PassEvent<T>(PointerEvent data, Action<T> call) where T : class
    {
        if (Pointer.Hits(data.Position).Find(hit => hit != data.Hit) is { } below)
            Pointer.Send(below, call);
    }

    private static Vector3 ScreenPart(Camera camera, float x, float y) => camera.FromViewport(new(x, y));

    private static void Cover(ref Node? frame, string template, Node? parent)
    {
        if (!frame.Alive() && Scenes.Find("MainCamera/UIRoot/MainCanvas/" + template) is { } original)
            frame = Node.Copy(original, original.Parent);
        frame.SetActiveEx(parent != null);
        if (!frame.Alive() || parent == null)
            return;

        SetParent(frame, parent, resetPosition: true);
        if (frame.Box is { } box)
            (box.OffsetMin, box.OffsetMax) = (default, default);
    }
}

/// <summary>Tells when the state that an animator plays is through.</summary>
public class ParaSetting : Component
{
    private Animator? _animator;

    protected override void OnStarted()
    {
        _animator = Node.Get<Animator>();
        _animator?.Stepped.Add(Stepped);
        _animator?.Left.Add(_ => Log.Info("动画退出"));
    }

    private void Stepped()
    {
        if (_animator!.Progress < 1)
            return;
        Log.Info("动画结束");
        EventManager.OnAnimatorOverEvent.BroadcastMessage(_animator);
    }
}

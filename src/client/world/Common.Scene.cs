/*
 * Gathers helpers for the scene: places carried from one camera to another, trails and command
 * tags on roles, and a listener on animators. The trail and tag methods reuse the component that a
 * role already has and add one only where it is missing. The static fields at the top are filled
 * by other methods of Common and outlast the nodes they refer to, so check that a node is alive
 * before using it. ParaSetting stands apart and reports through EventManager.
 */
namespace Client;

// Cameras, light, frames over widgets, and effects on figures.
public static partial class Common
{
    private static readonly string[] m_allGoNames =
        ["MainCamera", "MainAudio", "TopUICamera", "ObjCamera", "UIRoleCamera", "MiniMapCamera", "MapBgCamera", "TopRoleCamera",
            "ParticleCamera", "TileCamera"];

    /// <summary>
    /// Empty until InitAllCameraAndAndio has run; until then ShowAllCameraAndAudio changes nothing.
    /// </summary>
    private static readonly List<Node> m_AllCameraGos = [];
    private static Light? m_WorldLight;
    /// <summary>
    /// Cover keeps one copy in each, moves it from parent to parent, and makes another when the
    /// copy is no longer alive.
    /// </summary>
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

    public static void ChangeLayer(Node go, int layer) => go.SetLayer(layer, children: true);

    /// <summary>Whether the first touch lies on the interface.</summary>
    public static bool EnterUI() => Pointer.Touches.Count > 0 && Pointer.OverInterface(Pointer.Touches[0].Finger);

    /// <summary>
    /// The viewport is what both cameras have in common: a node in the middle of the ui view gives
    /// the point in the middle of the role view.
    /// </summary>
    public static Vector3 GetUIParticlePos(Camera ui, Camera role, Node go) => role.FromViewport(ui.ToViewport(go.Position));

    public static RoleAttr.RolePos GetUIRoleMapPos(Camera ui, Camera role, Node go)
    {
        var at = Singleton<MapLogic>.Instance.WorldToMap(GetUIParticlePos(ui, role, go));
        // Stored as whole hundredths, the rest cut off: 3.456 becomes 345.
        return new() { x = (long)(at.X * 100), y = (long)(at.Y * 100) };
    }

    public static TrailEffectController? ShowRoleTrailEffect(Node role, long trail, ERenderLayer layer, bool inBattle)
    {
        // An unknown trail changes nothing, so an effect from an earlier call stays as it was.
        if (m_Configs.GetTrailByID(trail) is not { } row)
            return null;

        // With a trail there already, the new row overwrites its settings, so a role does not
        // gather several.
        var effect = role.Get<TrailEffectController>() ?? role.Add<TrailEffectController>();
        // Index 0 holds the value outside battle and 1 the one inside, so each array in the row
        // needs both.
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
        // Any animation below the role is taken, whatever its node is called, so a new word
        // replaces the one before. The name then only chooses the atlas.
        var animation = role.Down<SpriteAnimation>();
        if (animation == null)
        {
            var tag = new Node(name, role) { Layer = role.Layer };
            tag.Add<SpriteView>();
            animation = tag.Add<SpriteAnimation>();
        }

        animation.spriteAtlas = SpriteFrameAssetsMgr.Instance.LoadSpriteAtlas(name);
        animation.Init();
        animation.PlayAnimation();                                         // who places the word needs its picture at once
        return animation;
    }

    // Asked for by messages of the server; nothing is shown for them.
    public static void ShowCountDown(string format, long seconds, long map, bool inBattle) { }
}

/// <summary>Tells when the state that an animator plays is through.</summary>
public class ParaSetting : Component
{
    private Animator? _animator;

    protected override void OnStarted()
    {
        _animator = Node.Get<Animator>();
        // On a node without an animator nothing is subscribed, which is why Stepped can rely on
        // _animator.
        _animator?.Stepped.Add(Stepped);
        _animator?.Left.Add(_ => Log.Info("动画退出"));
    }

    private void Stepped()
    {
        // Progress counts from 0 to 1 within the state; below 1 it is still playing.
        if (_animator!.Progress < 1)
            return;
        Log.Info("动画结束");
        EventManager.OnAnimatorOverEvent.BroadcastMessage(_animator);
    }
}

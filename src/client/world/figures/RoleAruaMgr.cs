/*
 * Hands out particle auras to figures and sorts them, like layered effects, among the figure's
 * pictures. RoleAruaMgr keeps the template loaded from an aura's bundle and copies it for a role,
 * remembering the copy by role node in a dictionary for its kind and side. A copy has to be given
 * back through the Clear method of the same kind and side, or its entry stays behind. AruaOrderMgr
 * moves a whole aura through one sort group, while EffectAruaOrderMgr works out an order for each
 * part.
 */
namespace Client;

/// <summary>
/// Auras made of several pictures, particles and skeletons. A role wears up to three kinds at once, each behind it and before it.
/// </summary>
public partial class RoleAruaMgr : SingletonTemplate<RoleAruaMgr>
{
    private readonly Dictionary<string, AruaOrderMgr> m_AruaObjAssetBundleList = [];
    private readonly Dictionary<Node, AruaOrderMgr> m_NormalAruaRoleList = [];
    private readonly Dictionary<Node, AruaOrderMgr> m_FrontAruaRoleList = [], m_AruaRoleList = [];
    private readonly Dictionary<Node, AruaOrderMgr> m_FrontItemAruaRoleList = [], m_AruaItemRoleList = [];
    private readonly Dictionary<Node, AruaOrderMgr> m_FrontItemAruaRoleListA = [], m_AruaItemRoleListA = [];

    public AruaOrderMgr? InitNewArua(Node roleGo, int id, bool isFront) =>
        Attach(isFront ? m_FrontAruaRoleList : m_AruaRoleList, roleGo, id);
    public AruaOrderMgr? InitNewItemArua(Node roleGo, int id, bool isFront) =>
        Attach(isFront ? m_FrontItemAruaRoleList : m_AruaItemRoleList, roleGo, id);
    public AruaOrderMgr? InitNewItemAruaA(Node roleGo, int id, bool isFront) =>
        Attach(isFront ? m_FrontItemAruaRoleListA : m_AruaItemRoleListA, roleGo, id);

    public void ClearRoleNewArua(Node roleGo, AruaOrderMgr? arua, bool isFront) =>
        Detach(isFront ? m_FrontAruaRoleList : m_AruaRoleList, roleGo, arua);
    public void ClearRoleNewItemArua(Node roleGo, AruaOrderMgr? arua, bool isFront) =>
        Detach(isFront ? m_FrontItemAruaRoleList : m_AruaItemRoleList, roleGo, arua);
    public void ClearRoleNewItemAruaA(Node roleGo, AruaOrderMgr? arua, bool isFront) =>
        Detach(isFront ? m_FrontItemAruaRoleListA : m_AruaItemRoleListA, roleGo, arua);

    public AruaOrderMgr? LoadNewAruaObjectAsset(string abName)
    {
        if (m_AruaObjAssetBundleList.TryGetValue(abName, out var known))
            return known;
        if (Common.OpenBundle(abName) is not { } bundle)
        {
            Log.Error(abName + ".assetbundle not found");
            return null;
        }

        var template = bundle.Load<Node>(abName)?.Get<AruaOrderMgr>();
        // The loaded template must outlive its bundle, because later copies are made from it.
        bundle.Close(dropLoaded: false);
        // A failed load is not remembered, so the next request tries the bundle again.
        if (template != null)
            m_AruaObjAssetBundleList[abName] = template;
        return template;
    }

    /// <summary>
    /// The id matters only when a copy is made: a live one is returned whatever id is asked for, so
    /// it must be detached before another aura can appear. A copy destroyed elsewhere fails Alive
    /// and is replaced.
    /// </summary>
    private AruaOrderMgr? Attach(Dictionary<Node, AruaOrderMgr> list, Node roleGo, int id)
    {
        if (list.TryGetValue(roleGo, out var worn) && worn.Alive())
        {
            worn.Node.Active = true;
            return worn;
        }

        if (LoadNewAruaObjectAsset($"newarua_{id}") is not { } template)
            return null;
        return list[roleGo] = Node.Copy(template.Node, roleGo).Get<AruaOrderMgr>()!;
    }

    /// <summary>
    /// Destroys the copy handed in, not the one looked up; the entry goes even if that copy is null
    /// or already dead.
    /// </summary>
    private static void Detach(Dictionary<Node, AruaOrderMgr> list, Node roleGo, AruaOrderMgr? arua)
    {
        list.Remove(roleGo);
        if (arua.Alive())
            arua.Node.Destroy();
    }
}

/// <summary>One part of an aura.</summary>
[Setting]
public class AruaOrderList
{
    public SpriteView? SpriteRenderer;
    public Particles? ParticleSystem;
    public Drawable? ParticleSystemRenderer, MeshRendererer;
    public int order;
    public bool isParticleSystem, isSkeleton;
}

/// <summary>Sorts an aura as one thing among the pictures of its figure.</summary>
public partial class AruaOrderMgr : Component
{
    public List<AruaOrderList> m_list = [];
    public SortGroup? m_SortingGroup;

    protected override void OnCreated() => SetOrder(0);

    public void SetOrder(int order) => Group.SortOrder = order;

    /// <summary>
    /// Uses the node's sort group, or adds one if it has none, and keeps it for later calls.
    /// </summary>
    private SortGroup Group => m_SortingGroup ??= Node.Get<SortGroup>() ?? Node.Add<SortGroup>();
}

/// <summary>An animation state of a layered effect, and what it adds to the draw order of all later parts.</summary>
[Setting]
public class ControlerNameList
{
    public string name = "";
    public int order;
}

[Setting]
public class EffectAruaMgrOrderList
{
    public SpriteView? SpriteRenderer;
    public Drawable? ParticleSystemRenderer;
    public int order;
    public Animator? Animator;
    public List<ControlerNameList> ControlerNameList = [];
}

/// <summary>Sorts the parts of a layered effect round a figure.</summary>
public class EffectAruaOrderMgr : Component
{
    public List<EffectAruaMgrOrderList> m_list = [];

    public void playAnimator(string playName)
    {
        if (m_list.Count > 0)
            m_list[0].Animator?.Play(playName);
    }

    /// <summary>
    /// Order 100 becomes 108 with isArroud, otherwise 90. If the first part's state adds 3 and the
    /// second part has no such state, both build on 111, and their own orders 0 and 2 give 111 and
    /// 113.
    /// </summary>
    public void SetOrder(int order, bool isArroud, string playName)
    {
        playAnimator(playName);
        order += isArroud ? 8 : -10;
        foreach (var part in m_list)
        {
            // The state's amount carries over to later parts, the part's own order does not. A
            // part with nothing to draw still shifts those after it.
            order += part.ControlerNameList.Find(state => state.name == playName)?.order ?? 0;
            if (((Drawable?)part.SpriteRenderer ?? part.ParticleSystemRenderer) is { } drawn)
                (drawn.SortOrder, drawn.SortLayer) = (order + part.order, "Building");
        }
    }
}

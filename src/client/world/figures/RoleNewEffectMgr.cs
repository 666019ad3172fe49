/*
 * Loads effect templates out of bundles and keeps the colour of the line round a role.
 * LoadEffectAssetBundle stores an opened bundle and the template found in it under the bundle's
 * name, and clearNewEffect takes an effect off its role. Separately from that, RoleSelectEffect
 * writes its colour to the RoleBorder on the same node, which gathers the hit boxes below it.
 */
namespace Client;

/// <summary>Marks the root of an effect that is ready to be put on a role.</summary>
public class NewEffectPrefebMgr : Component;

public class RoleNewEffectMgr : SingletonTemplate<RoleNewEffectMgr>
{
    private readonly Dictionary<string, Bundle> m_AssetList = [];
    private readonly Dictionary<string, NewEffectPrefebMgr> m_NewEffectPrefebList = [];
    private readonly Dictionary<RoleNormalEvent, NewEffectPrefebMgr> m_RoleList = [];

    public void LoadEffectAssetBundle(string abName)
    {
        if (!m_AssetList.TryGetValue(abName, out var bundle))
        {
            // A failed opening is not remembered, so the next call with this name tries again.
            if (Common.OpenBundle(abName) is not { } opened)
            {
                Log.Info("neweffect ab is not exsit:" + abName);
                return;
            }

            bundle = m_AssetList[abName] = opened;
        }

        // The node is looked up by the bundle's own name. Without a NewEffectPrefebMgr on it
        // nothing is stored, and a later call searches the kept bundle again.
        if (!m_NewEffectPrefebList.ContainsKey(abName) && bundle.Load<Node>(abName)?.Get<NewEffectPrefebMgr>() is { } template)
            m_NewEffectPrefebList[abName] = template;
    }

    public void clearNewEffect(RoleNormalEvent role, NewEffectPrefebMgr? effect)
    {
        // Comes before the check, so the entry goes even when no live effect is left to destroy.
        m_RoleList.Remove(role);
        if (effect.Alive())
            effect.Node.Destroy();
    }
}

/// <summary>The areas of a role that can be clicked, for a line round them.</summary>
public class RoleBorder : Component
{
    public Color color = new(1, 0, 0);
    public Image? m_selectImage;
    public Node? m_roleBattleUI;
    public RoleSelectEffect? m_RoleSelectEffect;

    public List<HitBox> colliders { get; private set; } = [];

    protected override void OnCreated() => colliders = Node.AllDown<HitBox>();
}

/// <summary>Gives the line round a role its colour and shape.</summary>
public partial class RoleSelectEffect : Component
{
    public Material? materialSrc, material;
    public int lineShape;
    public bool IsEnableSelectEffect = true;
    public Color srcColor = new(0, 0, 0, 0), selectColor = new(0, 1, 0);
    public RoleBorder? roleBorder;
    public bool m_isShow;

    public void UnSelectable() => Paint(srcColor);

    protected override void OnCreated()
    {
        roleBorder = Node.Get<RoleBorder>();
        // Needs roleBorder from the line above, since Paint does nothing without it. It replaces
        // the border's initial colour with srcColor.
        UnSelectable();
    }

    private void Paint(Color color)
    {
        if (roleBorder != null)
            roleBorder.color = color;
    }
}

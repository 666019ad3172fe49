/*
 * Builds the node tree of a figure and fills the fields that the rest of the class relies on. The
 * pictures come first, because the sort group and the hit box are attached to their nodes. Then
 * come the points for blood, states and icon, the canvas with the plate, and the selection effect.
 */
namespace Client;

public partial class RoleBattleEvent
{
    private const string PlateName = "BattleRolePlate";
    /// <summary>
    /// OverPlates lies above OverAll, so a name on its own canvas stands before the plates of other
    /// figures.
    /// </summary>
    private const int OverAll = 32000, OverPlates = 32010, BehindAll = -8000;

    public SortGroup m_SortingGroup;
    public Node m_RoleBattleUIGo, m_battleDamgeCanva, m_bloodEffect, _iconGo;
    public HUDBattleRoleCtrl roleCtrl;
    public BattleSelectEffectMgr m_BattleSelectEffectMgr;

    public static Node MakeTemplate()
    {
        var go = Node.Template("RoleBattle");
        var role = go.Add<RoleBattleEvent>();
        role.AddPictures(go);
        role.m_SortingGroup = role.m_AllSpriteList.Add<SortGroup>();
        role.m_SortingGroup.SortLayer = "Building";
        role.m_BoxCollider2D = role.m_RideRoleSpriteRender.Node.Add<HitBox>();
        // These heights hold only until PlacePlate sets them from the measured body.
        role.m_bloodEffect = new Node("Blood", go) { LocalPosition = new(0, 0.8f, 0), Active = false };
        role.m_RoleBattleUIGo = new Node("Over", go) { LocalPosition = new(0, 1.3f, 0) };
        role._iconGo = new Node("Icon", go) { Active = false };

        // Names and numbers stand before all figures, also those that cover this one.
        var canvas = new Node("Plates", go).Add<Canvas>();
        canvas.Hits = false;
        canvas.SortLayer = "Building";
        canvas.SortOrder = OverAll;
        // Lets the plate be laid out in pixels. At 100 pixels per unit, an offset of 170 is 1.7 in
        // the world.
        canvas.Node.LocalScale = Vector3.One / canvas.PixelsPerUnit;
        role.m_battleDamgeCanva = canvas.Node;
        var plate = AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, PlateName);
        // If the prefab is missing or has no HUDBattleRoleCtrl, a bare one takes its place. So
        // roleCtrl is there in any case, but its parts may be null, as the checks below allow for.
        role.roleCtrl = (plate == null ? null : Node.Copy(plate, canvas.Node).Get<HUDBattleRoleCtrl>())
            ?? new Node(PlateName, canvas.Node).Add<HUDBattleRoleCtrl>();
        if (role.roleCtrl.m_name?.Node.Add<Canvas>() is { } name)          // no plate of somebody before him covers it
        {
            name.Hits = false;
            (name.SortLayer, name.SortOrder) = (canvas.SortLayer, OverPlates);
        }

        if (role.roleCtrl.goSkill?.Add<Canvas>() is { } skill)             // nor that of a skill what it does
        {
            skill.Hits = false;
            (skill.SortLayer, skill.SortOrder) = (canvas.SortLayer, BehindAll);
        }

        role.m_BattleSelectEffectMgr = go.Add<BattleSelectEffectMgr>();
        go.SetLayer(ERenderLayer.Role);
        return go;
    }
}

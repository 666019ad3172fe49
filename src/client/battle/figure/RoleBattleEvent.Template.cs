namespace Client;

public partial class RoleBattleEvent
{
    private const string Plate = "BattleRolePlate";
    private const int OverAll = 32000;

    public static Node MakeTemplate()
    {
        var go = Node.Template("RoleBattle");
        var role = go.Add<RoleBattleEvent>();
        role.AddPictures(go);
        role.m_SortingGroup = role.m_AllSpriteList.Add<SortGroup>();
        role.m_SortingGroup.SortLayer = "Building";
        role.m_BoxCollider2D = role.m_RideRoleSpriteRender.Node.Add<HitBox>();
        role.m_bloodEffect = new Node("Blood", go) { LocalPosition = new(0, 0.8f, 0), Active = false };
        role.m_RoleBattleUIGo = new Node("Over", go) { LocalPosition = new(0, 1.3f, 0) };
        role._iconGo = new Node("Icon", go);

        // Names and numbers stand before all figures, also those that cover this one.
        var canvas = new Node("Plates", go).Add<Canvas>();
        (canvas.Hits, canvas.SortLayer, canvas.SortOrder) = (false, "Building", OverAll);
        canvas.Node.LocalScale = Vector3.One / canvas.PixelsPerUnit;
        role.m_battleDamgeCanva = canvas.Node;
        role.roleCtrl = (AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, Plate) is { } plate
            ? Node.Copy(plate, canvas.Node).Get<HUDBattleRoleCtrl>() : null)
            ?? new Node(Plate, canvas.Node).Add<HUDBattleRoleCtrl>();
        role.m_BattleSelectEffectMgr = go.Add<BattleSelectEffectMgr>();
        go.SetLayer(ERenderLayer.Role);
        return go;
    }
}

namespace Client;

public partial class RoleNormalEvent
{
    // Draw order inside a figure. A rider sits between his mount and the part of it that covers him.
    private const int BodyOrder = 2;

    public SpriteView m_offLineSpriteRender;
    public Node m_RoleUIGo, m_Tile, m_StatusGo, m_Collider2DGo;
    public SortGroup m_SortingGroup;

    public static Node MakeTemplate()
    {
        var go = Node.Template("RoleNormal");
        var role = go.Add<RoleNormalEvent>();
        role.m_SortingGroup = go.Add<SortGroup>();
        role.m_SortingGroup.SortLayer = "Building";

        var all = role.m_AllSpriteList = new Node("AllSprites", go);
        (role.m_BackEffectSpriteRender, role.m_BackEffectGo) = View("BackEffect", all, -6);
        (role.m_AruaEffectSpriteRender, role.m_AruaEffectGo) = View("Arua", all, -5);
        (role.m_BornAruaEffectSpriteRender, _) = View("BornArua", all, -4);
        (role.m_WingSpriteRender, _) = View("Wing", all, BodyOrder - 1);
        (role.m_RideRoleSpriteRender, _) = View("Body", all, BodyOrder);
        (role.m_RideBackSpriteRender, role.m_RideBackImageGo) = View("Rider", all, BodyOrder + 1);
        (role.m_RideFrontSpriteRender, role.m_RideFrontImageGo) = View("Front", all, BodyOrder + 2);
        (role.m_AruaEffectSpriteRender1, role.m_AruaEffectGo1) = View("FrontArua", all, BodyOrder + 4);
        (role.m_BornAruaEffectSpriteRender1, _) = View("FrontBornArua", all, BodyOrder + 5);
        (role.m_FrontEffectSpriteRender, role.m_FrontEffectGo) = View("FrontEffect", all, BodyOrder + 6);
        (role.m_offLineSpriteRender, _) = View("OffLine", all, BodyOrder + 11);
        role.m_RideRoleImageGo = role.m_RideBackImageGo;

        role.m_RoleUIGo = new Node("RoleUI", go);
        role.m_Tile = new Node("Tile", go);
        role.m_StatusGo = new Node("Status", go);
        role.m_BoxCollider2D = role.m_RideRoleSpriteRender.Node.Add<HitBox>();

        role.m_Collider2DGo = new Node("Collider2D", go);
        var helper = go.Add<Collider2DHelper>();
        helper.collider2D = role.m_Collider2DGo.Add<HitBox>();
        helper.spriteRenderer = role.m_RideRoleSpriteRender;
        return go;
    }

    private static (SpriteView View, Node Go) View(string name, Node parent, int order)
    {
        var view = new Node(name, parent).Add<SpriteView>();
        view.SortOrder = order;
        return (view, view.Node);
    }
}

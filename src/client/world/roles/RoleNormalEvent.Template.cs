/*
 * Builds the RoleNormal template node with its figure component, pictures, child nodes and hit
 * boxes, and fills the fields that the rest of the figure's code relies on.
 */
namespace Client;

public partial class RoleNormalEvent
{
    public SpriteView m_offLineSpriteRender;
    public Node m_RoleUIGo, m_Tile, m_StatusGo, m_Collider2DGo;
    public SortGroup m_SortingGroup;

    public static Node MakeTemplate()
    {
        var go = Node.Template("RoleNormal");
        var role = go.Add<RoleNormalEvent>();
        role.m_SortingGroup = go.Add<SortGroup>();
        role.m_SortingGroup.SortLayer = "Building";

        // The pictures are added before the hit box and the helper below, which both need
        // m_RideRoleSpriteRender.
        role.AddPictures(go);
        (role.m_offLineSpriteRender, _) = View("OffLine", role.m_AllSpriteList, BodyOrder + 11);

        role.m_RoleUIGo = new Node("RoleUI", go);
        role.m_Tile = new Node("Tile", go);
        role.m_StatusGo = new Node("Status", go);
        role.m_BoxCollider2D = role.m_RideRoleSpriteRender.Node.Add<HitBox>();
        role.m_BoxCollider2D.Enabled = false;                              // taps look at the pictures themselves

        role.m_Collider2DGo = new Node("Collider2D", go);
        var helper = go.Add<Collider2DHelper>();
        // This second hit box is the one whose touches with buildings OnCreated listens to, and
        // which SetCollider2D switches on or off.
        helper.collider2D = role.m_Collider2DGo.Add<HitBox>();
        helper.spriteRenderer = role.m_RideRoleSpriteRender;
        return go;
    }
}

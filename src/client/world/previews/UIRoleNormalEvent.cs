/*
 * Shows a role in a window, apart from the figures that walk the map. MakeTemplate builds the node
 * tree with its pictures, hit box and labels, and Init then dresses such a figure for a role. Init
 * first unloads the looks of the role before, then sets the new record, places the node, makes the
 * body and at last adds aura, wing, title, trail and light, all of which rely on the record being
 * set. Disabling takes away light and title and hides the aura parts, and destroying unloads
 * everything. A click turns a figure of the UIRole type and opens a talk with an NPC.
 */
namespace Client;

/// <summary>A figure shown in a window: a character, a pet, a mount with its rider, a person or a building.</summary>
public partial class UIRoleNormalEvent : RoleFigure
{
    public float m_roleTileOffsetX, m_roleTileOffsetY;
    public Node m_RoleUIGo, m_NameGo, m_StatusGo, m_TalkingGo, m_Tile;
    public long m_RoleImageId, m_RoleRidePetImageId;

    private readonly MapLogic m_MapLogic = Singleton<MapLogic>.Instance;
    private PlayComplate? _played;
    private Node? m_AruaGo, m_roleNewTile;
    private long m_itemAruaUseId, m_itemAruaUseIdA, m_ParticleId;
    private float m_roleHight = -1;

    public static Node MakeTemplate()
    {
        var go = Node.Template("RoleNormalUI");
        var role = go.Add<UIRoleNormalEvent>();
        go.Add<SortGroup>();
        role.AddPictures(go);
        role.m_BoxCollider2D = role.m_RideRoleSpriteRender.Node.Add<HitBox>();
        role.m_RoleUIGo = new Node("RoleUI", go);
        var canvas = role.m_RoleUIGo.Add<Canvas>();
        (canvas.Hits, canvas.SortOrder) = (false, 100);
        (role.m_NameGo, role.m_StatusGo) = (Text("Name"), Text("Status"));
        (role.m_TalkingGo, role.m_Tile) = (new Node("Talking", role.m_RoleUIGo), Text("Tile"));
        return go;

        // Reads m_RoleUIGo at the moment of the call, so the RoleUI node has to be assigned before
        // the first label is made.
        Node Text(string name) => new Node(name, role.m_RoleUIGo).Add<Label>().Node;
    }

    public void Init(Role role, Vector3 position)
    {
        m_RoleUIGo.Active = role.roleAttr.imageId >= 1;
        m_RideRoleImageGo.Active = m_RideBackImageGo.Active = true;
        // Runs while m_Role is still the former role, and before anything new is made, as it would
        // clear the new looks too.
        UnLoad();

        // Lower ids leave isRepeat as the role brought it.
        if (role.roleAttr.imageId >= RoleShowImageInfo.FirstAnimated)
            role.isRepeat = true;
        m_Role = role;
        var npc = role.roleAttr;
        // Writes the configured name into the role's own record, so whoever shares that record
        // sees it too. Pets, special kinds and people without a config row keep the name they came
        // with.
        if (npc is { roleType: (long)RoleType.NPC, isPetNpc: false, npcExtraType: 0 }
            && Common.m_Configs.GetNpcByID(npc.rid) is { } row)
            npc.name = DataManager.Instance.GetNpcNameById(row.ID);

        // Needs m_Role, and sets the action to STAND before the body is made from the record.
        InitRolePos(position);
        (m_RoleImageId, m_RoleRidePetImageId) = Bodies(npc);
        // With an id of 0 or less no body is made, yet the looks below are still applied.
        if (m_RoleImageId > 0)
            NewBody(m_RoleImageId, m_RoleRidePetImageId);
        ChangeArua("Role", true, ERenderLayer.NewUiRole);
        ChangeWing(true);
        changeBornArua("Role", true);
        ChangeDir();
        ChangeTile(true);
        ChangeTrail(true, ERenderLayer.Role);
        ChangeLightEffect(true, ERenderLayer.NewUiRole);
        Node.Name = $"RoleUI:{npc.rid}";
    }

    public void UnLoad()
    {
        ClearAllShowImageInfos();
        ReleaseParticle();
        m_UseWingId = m_UseBornAruaId = m_useTileId = m_UseAruaId = m_itemAruaUseId = 0;
        GiveBackTitle();
        m_roleHight = -1;
        resetWingPos();
        // Goes through the enum itself, so a kind added later is cleared without a change here.
        foreach (var kind in Enum.GetValues<AruaKind>())
            ClearAruaParts(kind);
    }

    /// <summary>Turns a figure that only shows itself; people who look this way talk.</summary>
    public void ClickRole(bool force)
    {
        var role = m_Role.roleAttr;
        // EnterUI is asked last: a UIRole turns whatever it answers, and a forced click never asks
        // it.
        if (role.roleType != (long)RoleType.UIRole && !force && Common.EnterUI())
            return;
        switch ((RoleType)role.roleType)
        {
            case RoleType.UIRole:
                NextDir();
                break;
            // Where CheckFrontNpc refuses the cell and direction, no case matches and the click
            // does nothing.
            case RoleType.NPC when Singleton<NpcLogic>.Instance.CheckFrontNpc(role.nowPos, role.dir):
                TalkTo(role);
                break;
        }
    }

    public void NextDir()
    {
        // The remainder leads from the last direction back to the first: (MAX - 1 + 1) % MAX = 0.
        m_Role.roleAttr.dir = (m_Role.roleAttr.dir + 1) % (long)DirEnum.MAX;
        ChangeDir();
    }

    protected override void OnEnabled() => ShowAruaParts(true);

    /// <summary>
    /// Aura parts are only hidden, as OnEnabled shows them again, while light and title are really
    /// taken off.
    /// </summary>
    protected override void OnDisabled()
    {
        ClearLight();
        ClearTitle();
        GiveBackTitle();
        ShowAruaParts(false);
    }

    protected override void OnDestroyed()
    {
        // When the game shuts down the picture manager may be gone first, and then there is
        // nothing to give back to.
        if (RoleCharImageMgr.InstanceExsit())
            UnLoad();
    }

    private void InitRolePos(Vector3 position)
    {
        // A movement still running would carry the node away from the place set below.
        Tween.KillAll(Node);
        var role = m_Role.roleAttr;
        // A position shorter than 0.00001 counts as none given, which is what Init without a
        // position passes. The role's cell decides then, and without a cell the node stays where
        // it is.
        if (position.LengthSquared() >= 1e-10f)
            Node.Position = position;
        else if (role.nowPos is { } cell)
        {
            // UIRole cells are kept in hundredths: 250, 130 becomes 2.5, 1.3 before the map
            // converts it, while other roles use their cells as they are.
            var scale = role.roleType == (long)RoleType.UIRole ? 100f : 1;
            Node.Position = m_MapLogic.MapToWorld(cell.x / scale, cell.y / scale);
        }

        m_PrivotRolePos = Node.Position;
        role.isWarp = false;
        role.action = (long)ActionEnum.STAND;
        m_RoleUIGo.LocalPosition = default;
        SetOrderLayer();
    }

    private static void TalkTo(RoleAttr npc)
    {
        // A missing row, action or tip ends in the other branch just as an empty tip does. There
        // the talk window is looked for under the main canvas first and then under the common one.
        if (Common.m_Configs.GetNpcByID(npc.rid)?.npcAction?.tip is { Length: > 0 })
            Singleton<NpcLogic>.Instance.GetNpcMenu(npc.rid, false, npc.isPetNpc, npc);
        else
            (Scenes.Find("MainCamera/UIRoot/MainCanvas/NpcTalk") ?? Scenes.Find("MainCamera/UIRoot/CommonCanvas/MaskBase/NpcTalk"))
                .SetActiveEx(true);
    }
}

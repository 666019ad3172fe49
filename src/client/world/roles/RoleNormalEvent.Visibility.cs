/*
 * Decides whether a figure and the plates around it are shown, and keeps both in step with the
 * role's record. updateByMgr switches the node by screen position, which leads to OnEnabled and
 * OnDisabled, and these show or put away looks and plates. Plates are made when first needed,
 * moved to a parked spot while out of use, and handed back to their managers by recycleRoleUI.
 * m_allSprActive holds whether the pictures are shown, and m_refreshPos asks for the plates to be
 * placed again.
 */
namespace Client;

// Who is seen: figures off the screen are switched off, and players may hide strangers.
public partial class RoleNormalEvent
{
    /// <summary>
    /// Buildings that the figure's hit box touches at present; Meet adds and removes them.
    /// </summary>
    private readonly List<MapBuildingPrefab> _buildings = [];
    private Node? m_roleUILeaderGo, m_roleUIRoleStatusGo;
    private long m_teamStatus, m_status;
    private bool m_isActive, m_isAfk, m_isNavigate, m_isInitPos;

    /// <summary>
    /// Only with the setting at 1 are strangers hidden: not the player's own figure, NPCs, roles in
    /// hadLoginRid or members of the player's team. A team index of 0 is no team, so two roles that
    /// both have 0 don't count as team mates.
    /// </summary>
    public bool isHideRoleImage()
    {
        if (LocalStore.GetIntValue(LocalName.ClientHideRole) != 1)
            return false;
        var (role, mine) = (m_Role.roleAttr, Me.roleAttr);
        return !m_Role.isMainRole && role.roleType != (long)RoleType.NPC && !Role.hadLoginRid.ContainsKey(role.rid)
            && (mine.teamIndex <= 0 || mine.teamIndex != role.teamIndex);
    }

    public void SetAllSpriteActive(bool b)
    {
        // The hide setting overrules a request to show, while a request to hide goes through as it
        // is.
        b = b && !isHideRoleImage();
        if (b != m_allSprActive)
            SetSpritesShown(b);
    }

    public void HideAllImage() => SetAllSpriteActive(false);

    public bool IsOverSceen()
    {
        var at = Node.Position;
        // Below FirstAnimated the place is worked out from the record's cell instead of the node's
        // position. With no cell the figure counts as off the screen.
        if (m_Role.roleAttr.imageId < RoleShowImageInfo.FirstAnimated)
        {
            if (m_Role.roleAttr.nowPos is not { } now)
                return true;
            at = m_MapLogic.MapToWorld(now.x, now.y);
        }

        // Without a living camera nothing can be measured, and the figure counts as on the screen.
        if (CameraMgr.Instance.ObjCamera is not { } camera || !camera.Alive())
            return false;
        var (shown, size) = (camera.ToScreen(at), App.WindowSize);
        // The edges count as outside: in a window 800 wide, an X of 0 or 800 is off the screen and
        // 1 is on it.
        return !(shown.X > 0 && shown.X < size.X && shown.Y > 0 && shown.Y < size.Y);
    }

    /// <summary>Every frame for every figure but the player's own.</summary>
    public void updateByMgr()
    {
        if (!m_IsInit || m_Role.isMainRole)
            return;
        if (IsOverSceen())
            Node.Active = false;
        else if (!Node.Active && StateMachine.Instance.CurrentState is Gaming)
            Node.Active = true;
        // Catches a hide setting or team change that came while the pictures were shown. The call
        // clears m_allSprActive, so it is not repeated each frame.
        if (m_allSprActive && isHideRoleImage())
            SetAllSpriteActive(false);
    }

    /// <summary>On some maps one sees who is away from the keyboard.</summary>
    public void ChangeAfk(bool mustChange)
    {
        var role = m_Role.roleAttr;
        // mustChange skips only the comparison with the last state; the map must be in
        // m_levelMapList either way.
        if (!mustChange && role.isAfk == m_isAfk || !DataManager.m_levelMapList.ContainsKey(role.map))
            return;
        m_offLineSpriteRender.SetActiveEx(role.isAfk);
        m_isAfk = role.isAfk;
    }

    public void ChangeShowStatus(bool mustChange)
    {
        var role = m_Role.roleAttr;
        if (!mustChange && role.teamStatus == m_teamStatus && role.status == m_status)
            return;

        (m_teamStatus, m_status, m_isNavigate) = (role.teamStatus, role.status, m_Role.isNavigate);
        var plates = RoleUIMgr.Instance;
        if (role.teamStatus != (long)TeamStatus.LEADER)
        {
            plates.recycleLeaderTip(Node, m_roleUILeaderGo);
            m_roleUILeaderGo = null;
        }
        else if (Node.ActiveInTree)
        {
            // Made once and then reused. It starts at the parked spot so that it isn't seen at a
            // wrong place before m_refreshPos has been acted on.
            m_roleUILeaderGo ??= Parked(plates.InitLeaderTip(Node, role.rid));
            m_roleUILeaderGo.SetActiveEx(true);
            m_refreshPos = true;
        }

        // Status and task mark share one node. Going back to NORMAL also resets m_taskEffect, so
        // the next RefreshTaskIcon sees a difference and can draw the mark again.
        if (role.status == (long)RoleStatus.NORMAL)
            RecycleStatus();
        else if (Node.ActiveInTree)
            plates.setRoleStatusSprite(ShowStatus(), m_Role);
        // A figure still walking when its status turns to BATTLE is stopped here.
        checkBattleMove();
    }

    public void resetInitPosFlg(bool flag)
    {
        Park(m_roleUILeaderGo);
        Park(m_roleNewTile);
        Park(m_roleUIRoleStatusGo);
        m_isInitPos = flag;
    }

    /// <summary>Whether the figure makes houses transparent that hide it.</summary>
    public void SetCollider2D()
    {
        var isOn = Common.m_Configs?.GetConfig()?.openBuildingTransparent == true;
        if (Node.Get<Collider2DHelper>() is not { } helper)
            return;
        helper.Enabled = isOn;
        helper.collider2D.Enabled = isOn;
        // NPC hit boxes are marked as not moving, even when the option is on.
        helper.collider2D.Moves = isOn && m_Role.roleAttr.roleType != (long)RoleType.NPC;
    }

    protected override void OnCreated()
    {
        if (Node.Get<Collider2DHelper>()?.collider2D is not { } body)
            return;
        // Touching something that carries no MapBuildingPrefab gives null, which Meet ignores.
        body.Touched.Add(other => Meet(other.Node.Get<MapBuildingPrefab>(), true));
        body.Parted.Add(other => Meet(other.Node.Get<MapBuildingPrefab>(), false));
    }

    private void Meet(MapBuildingPrefab? building, bool isNear)
    {
        if (building == null)
            return;
        if (isNear)
            _buildings.Add(building);
        else
            _buildings.Remove(building);
        building.Touch(this, isNear);
    }

    protected override void OnEnabled()
    {
        // Set before the m_IsInit check, so that a figure switched on before it is bound still
        // gets its plates placed.
        m_isActive = m_refreshPos = true;
        if (!m_IsInit)
            return;
        openRoleUI();
        ShowLooksAgain();
    }

    protected override void OnDisabled()
    {
        m_isActive = m_isInitPos = false;
        HideLooks();
        hideRoleUI();
    }

    protected override void OnDestroyed()
    {
        recycleRoleUI();
        sliceChatScheduler?.StopScheduler();
    }

    public void openRoleUI()
    {
        // NPC names are shown whatever the player has set for names.
        m_newNameGo.SetActiveEx(LocalStore.GetIntValue(LocalName.ShowName) > 0 || m_Role.roleAttr.roleType == (long)RoleType.NPC);
        m_roleUILeaderGo.SetActiveEx(true);
        m_roleUIRoleStatusGo.SetActiveEx(true);
        m_roleNewTile.SetActiveEx(true);
        m_refreshPos = true;
    }

    public void hideRoleUI()
    {
        // Parked first and then switched off, so that openRoleUI brings the plates back at the
        // parked spot and not where the figure last stood.
        Park(m_roleUILeaderGo);
        Park(m_roleUIRoleStatusGo);
        Park(m_roleNewTile);
        m_roleUILeaderGo.SetActiveEx(false);
        m_roleUIRoleStatusGo.SetActiveEx(false);
        m_roleNewTile.SetActiveEx(false);
        m_newNameGo.SetActiveEx(false);
        m_chatGo.SetActiveEx(false);
        RecycleSliceChat();
        sliceChatScheduler?.StopScheduler();
    }

    public void recycleRoleUI()
    {
        // OnDestroyed may come when the plate manager is already gone, and then there is nobody to
        // hand the plates back to.
        if (!RoleUIMgr.InstanceExsit())
            return;
        var plates = RoleUIMgr.Instance;
        plates.recycleLeaderTip(Node, m_roleUILeaderGo);
        RecycleStatus();
        plates.recycleRoleName(Node, m_newNameGo);
        RecycleSliceChat();
        plates.clearGameChat(Node, m_chatGo);
        // The fields are set to null after the hand-back; otherwise the ??= that makes plates on
        // demand would reuse a node that may by then belong to another figure.
        RoleTileMgr.Instance.ClearNewTile(Node, m_roleNewTile);
        (m_roleUILeaderGo, m_newNameGo, m_chatGo, m_roleNewTile) = (null, null, null, null);
        ClearNewArua();
        ClearItemArua();
        ClearItemAruaA();
    }

    private Node? ShowStatus()
    {
        // Used for the role's status and for the task mark alike, so whichever is set later
        // replaces the other on the same node.
        m_roleUIRoleStatusGo ??= Parked(RoleUIMgr.Instance.InitRoleStatus(Node, m_Role.roleAttr.rid));
        m_roleUIRoleStatusGo.SetActiveEx(true);
        m_refreshPos = true;
        return m_roleUIRoleStatusGo;
    }

    private void RecycleStatus()
    {
        // Forgetting the mark along with the node keeps m_taskEffect from claiming a mark that is
        // no longer there.
        RoleUIMgr.Instance.recycleRoleStatus(Node, m_roleUIRoleStatusGo);
        (m_roleUIRoleStatusGo, m_taskEffect) = (null, Effect.NONE);
    }

    private void SetSpritesShown(bool shown)
    {
        // The list and m_allSprActive must change together, since SetAllSpriteActive compares
        // against the field to skip needless work.
        m_AllSpriteList.Active = shown;
        m_allSprActive = shown;
    }

    private static Node? Parked(Node? go)
    {
        Park(go);
        return go;
    }

    private static void Park(Node? go)
    {
        if (go.Alive())
            go.Position = MapBuildingPrefab.Parked;
    }
}

/*
 * Turns planned cells into a tweened walk and keeps the figure's cell, facing and draw order in
 * step with it. RoleMoveInit converts m_TargetMovePos into world points and directions, and
 * RoleMoveDo hands the points to a tween. The tween then calls RoleMoveUpdate for the position,
 * RoleMoveChange at the cells and RoleMoveComplete at the end. From there the figure follows its
 * leader, or stands still and may go through a warp or on to the next stop of a journey.
 */
namespace Client;

// The steps from planned cells to a figure that moves, and what happens on its way.
public partial class RoleNormalEvent
{
    private const float HideRoadTipAfter = 1;

    /// <summary>
    /// Runs parallel to m_MovePath by index, but outlives it, since the tween's callbacks read it
    /// during the whole walk.
    /// </summary>
    private readonly List<RoleMovePoint> m_RoleMovePoints = [];
    /// <summary>
    /// Null means that no path is waiting to be started.
    /// </summary>
    private Vector3[]? m_MovePath;
    private Tween? m_MoveTweener;

    /// <summary>The fixed step of everybody but the player's own figure, whose comes from the engine.</summary>
    public void FixUpdateByMgr()
    {
        if (m_IsInit && !m_Role.isMainRole)
            Walk();
    }

    public void RoleMoveInit()
    {
        // Without new cells a walk under way goes on untouched.
        if (m_TargetMovePos.Count == 0)
            return;

        m_MovePath = new Vector3[m_TargetMovePos.Count];
        m_RoleMovePoints.Clear();
        // Each direction is taken from the cell before: from (3,3) over (4,3) to (4,4) the
        // differences are (1,0) and (0,1).
        var from = m_curPos;
        foreach (var node in m_TargetMovePos)
        {
            m_MovePath[m_RoleMovePoints.Count] = m_MapLogic.MapToWorld(node.X, node.Y);
            m_RoleMovePoints.Add(new(new(node.X, node.Y), GetRoleMoveDir(from.X, from.Y, node.X, node.Y)));
            from = new(node.X, node.Y);
        }

        // Emptied so that the next step doesn't plan the same cells again.
        m_TargetMovePos.Clear();
        if (m_Role.roleAttr.action != (long)ActionEnum.WALK)
        {
            m_Role.roleAttr.action = (long)ActionEnum.WALK;
            ChangeAction(false, false);
        }

        Face(m_RoleMovePoints[0].dir);
    }

    public void RoleMoveDo()
    {
        if (m_MovePath is not { } path)
            return;

        // A tween still running would pull the node along the old path at the same time.
        Tween.KillAll(Node);
        var seconds = m_MapLogic.CacleMoveTime(path, m_PrivotRolePos);
        if (m_MapLogic.m_CurMapInfo is not { isBanSpeedUp: true })
        {
            // A team member walks at the pace of the figure he follows, so that he neither falls
            // behind nor overtakes.
            var pace = m_Role.roleAttr.teamIndex > 0 && m_FollowRole.Alive() ? m_FollowRole.m_Role.roleAttr : m_Role.roleAttr;
            // walkSpeedUp is a percentage taken off the time: 10 seconds with 20 become 10 + 10 *
            // 20 / -100 = 8.
            if (pace.walkSpeedUp > 0)
                seconds += seconds * pace.walkSpeedUp / -100;
        }

        m_MoveTweener = Tween.Path(Node, path, seconds).With(Ease.Linear).OnUpdate(RoleMoveUpdate).OnLeg(RoleMoveChange).OnDone(RoleMoveComplete);
        // The tween has the path now; left in place, it would be started afresh on the next step.
        m_MovePath = null;
    }

    public void RoleMoveUpdate()
    {
        if (!IsHeldByBattle)
            m_PrivotRolePos = Node.Position;
    }

    /// <summary>The figure sets out for the next cell.</summary>
    public void RoleMoveChange(int index)
    {
        // An index past the last cell is passed over: with three cells, 3 does nothing.
        if (IsHeldByBattle || index >= m_RoleMovePoints.Count || Me.isTransfering)
            return;

        var (at, dir) = m_RoleMovePoints[index];
        // Needs the old m_curPos, so it comes before the assignment below: from (10,5) to (11,5)
        // the map moves by (1,0).
        if (m_Role.isMainRole)
            m_MapLogic.MapMove((int)(at.X - m_curPos.X), (int)(at.Y - m_curPos.Y), (int)at.X, (int)at.Y);
        (m_LastPos, m_curPos) = (m_curPos, at);
        m_Role.roleAttr.nowPos = Cell((long)at.X, (long)at.Y);
        Face(dir);
        // Sorting depends on the cell, so it follows the update of m_curPos.
        UpdateOrderLayer();
    }

    public void RoleMoveComplete()
    {
        if (IsHeldByBattle)
            return;
        if (m_RoleMovePoints is [.., var last])
            Face(last.dir);
        m_isMoveing = false;
        // Whoever still has somebody to follow keeps the walking action instead of standing for a
        // moment between two cells.
        if (FollowRole())
            return;

        m_Role.roleAttr.action = (long)ActionEnum.STAND;
        ChangeAction(false, false);
        ContinueNavigat();
        if (m_Role.isMainRole)
            RoleUIMgr.Instance.HideRoadTip(HideRoadTipAfter);
    }

    /// <summary>After a walk: through the warp that was reached, or on to the next stop of a journey.</summary>
    public void ContinueNavigat()
    {
        if (!m_Role.isMainRole || m_Role.roleAttr.IsTeamMember())
            return;
        // During a journey a warp cell doesn't trigger by itself, as the stops decide where to go.
        if (!m_Role.isNavigate && CheckIsWarpMap())
            return;
        if (m_Role.isNavigate)
            CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, CheckNextNavigate(false));
    }

    public bool CheckIsWarpMap()
    {
        if (!IsOnWarp())
            return false;
        m_MoveTweener?.Kill();
        var (map, x, y) = (0, 0, 0);
        m_MapLogic.m_MapMgr.GetNextWarpPoint((int)m_Role.roleAttr.map, (int)m_curPos.X, (int)m_curPos.Y, ref map, ref x, ref y);
        // A target map of 0 means there is nowhere to go, and no request is sent.
        if (map == 0)
            return false;

        AOIHandler.Instance.ClearHandleHelper(Role.realCurLoginRid);
        // Set before the request, so that RoleMoveChange ignores further cells and
        // CheckNextNavigate waits until the flag is cleared.
        Me.isTransfering = true;
        Log.Info("踩到传送点传送");
        SendWarp();
        return true;
    }

    public void NextDir()
    {
        // Counts up through the directions, and starts again at 0 after RIGHT_DOWN.
        m_Role.roleAttr.dir = m_Role.roleAttr.dir >= (long)DirEnum.RIGHT_DOWN ? 0 : m_Role.roleAttr.dir + 1;
        ChangeDir();
    }

    public DirEnum GetRoleMoveDir(float fx, float fy, float tx, float ty) => Directions.Of(tx - fx, ty - fy, DirEnum.NONE);

    /// <summary>
    /// Concerns the player's own figure alone; the callbacks ask it so that a fight freezes the
    /// stored position and cell.
    /// </summary>
    private bool IsHeldByBattle => m_Role.isMainRole && m_Role.roleAttr.status == (long)RoleStatus.BATTLE;

    private void Walk()
    {
        // The order matters: RoleMoveInit lays the path that RoleMoveDo starts in the same step.
        CheckFollowRole();
        FollowRole();
        RoleMoveInit();
        RoleMoveDo();
    }

    private void Face(DirEnum dir)
    {
        if (m_Role.roleAttr.dir == (long)dir)
            return;
        m_Role.roleAttr.dir = (long)dir;
        ChangeDir();
    }

    private bool IsOnWarp() => m_MapLogic.m_MapMgr.CheckWarpPoint((int)m_Role.roleAttr.map, (int)m_curPos.X, (int)m_curPos.Y);

    private void SendWarp() => ClientSendProtocolMsg.SendRoleWarp((int)m_Role.roleAttr.map, (int)m_curPos.X, (int)m_curPos.Y);
}

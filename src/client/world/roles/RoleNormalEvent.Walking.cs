namespace Client;

/// <summary>Who wants a figure to move.</summary>
public enum ERoleMoveMode { Local, Server, Follow }

/// <summary>A cell on the way, and how the figure looks while it goes there.</summary>
public readonly record struct RoleMovePoint(Vector2 mapPos, DirEnum dir);

// From a chosen cell to a walk over cells. Only the player's own walks are told to the server; it sends those of others.
public partial class RoleNormalEvent
{
    /// <summary>The cell the figure stands on, and the one before.</summary>
    public Vector2 m_curPos, m_LastPos;
    public bool m_isMoveing;

    private readonly LinkedList<AStarPathNode> m_TargetMovePos = [];

    /// <summary>The last target that was walked to. A new one comes as a new object.</summary>
    private RoleAttr.RolePos? _reached;

    public bool isRoleMoving() => m_isMoveing;

    /// <summary>Plans a walk to the record's target.</summary>
    public bool MoveTo(ERoleMoveMode moveMode)
    {
        var role = m_Role.roleAttr;
        if (!m_MapLogic.m_readMapOk || role.targetPos is not { } target)
        {
            Log.Error("Singleton<MapLogic>.Instance.m_readMapOk == false || m_Role.roleAttr.targetPos == null");
            return false;
        }

        if (m_Role.isMainRole)
            _reached = target;
        if (IsSame(m_curPos, new(target.x, target.y)) || moveMode == ERoleMoveMode.Server && role.IsTeamMember() && !role.isWarp)
            return false;

        m_TargetMovePos.Clear();
        var nodes = m_MapLogic.m_TilePoint!;
        var (x, y) = ((int)m_curPos.X, (int)m_curPos.Y);
        if (!IsInside(nodes, target.x, target.y) || !IsInside(nodes, x, y))
            return false;
        if (nodes[x, y] == null || nodes[target.x, target.y] == null)
        {
            if (!IsFree)
            {
                AskServerToMove(target);
                return false;
            }

            nodes[x, y] ??= new(x, y, false);
            nodes[target.x, target.y] ??= new((int)target.x, (int)target.y, false);
        }

        if (GetSearchNodes((int)target.x, (int)target.y) is { } way)
            return TakeWay(way, nodes[x, y]!, moveMode);
        if (m_Role.isMainRole)
            AskServerToMove(target);
        else
            role.nowPos = Cell(x, y);
        return false;
    }

    /// <summary>The player has chosen a cell; from a warp his choice leads through it.</summary>
    public bool ChangePos(Vector3 pos)
    {
        m_Role.roleAttr.targetPos = Cell((int)pos.X, (int)pos.Y);
        if (m_Role.isNavigate)
        {
            DeleteNavigateTitle(false);
            m_MoveTweener?.Kill();
        }

        if (m_LastPos == m_curPos || Me.isTransfering || !IsOnWarp())
            return MoveTo(ERoleMoveMode.Local);
        Log.Info("踩到传送点传送");
        Me.isTransfering = true;
        CancleMove(false, false);
        SendWarp();
        return false;
    }

    /// <summary>The record brought a new place or target.</summary>
    public void RefreshPos(bool isClientMove)
    {
        if (!m_Role.isMainRole && m_Role.roleAttr.isWarp)
        {
            InitRolePos();
            m_Role.roleAttr.isWarp = false;
            return;
        }

        // One that has been walked to, or is being walked to, is no news.
        if (!isClientMove && m_Role.roleAttr.targetPos == _reached)
            return;
        m_isMoveing = false;
        MoveTo(isClientMove ? ERoleMoveMode.Local : ERoleMoveMode.Server);
    }

    /// <summary>Stops at the present cell; for a battle the server hears of it.</summary>
    public void CancleMove(bool battleCancle, bool battleLoopCancel)
    {
        var role = m_Role.roleAttr;
        Tween.KillAll(Node);
        m_TargetMovePos.Clear();
        m_MovePath = null;
        m_isMoveing = false;
        role.action = (long)ActionEnum.STAND;
        if (m_Role.isMainRole && role.nowPos != null && (battleLoopCancel || battleCancle && !m_Role.isNavigate && !role.autoEncountFlag))
        {
            var now = role.nowPos;
            role.targetPos = Cell(now.x, now.y);
            m_curPos = new(now.x, now.y);
            ClientSendProtocolMsg.SendRoleWalk(role.map, [new() { x = now.x, y = now.y, z = 0 }], role.dir);
        }

        InitRolePos();
        ChangeAction(false, false);
    }

    public void checkBattleMove()
    {
        if (m_Role.roleAttr is { status: (long)RoleStatus.BATTLE, action: (long)ActionEnum.WALK })
            CancleMove(true, false);
    }

    /// <summary>Puts the figure on its cell at once.</summary>
    public void InitRolePos()
    {
        var role = m_Role.roleAttr;
        m_MoveTweener?.Kill();
        Tween.KillAll(Node);
        var now = role.nowPos ?? new();
        var part = role.roleType == (long)RoleType.UIRole ? 100f : 1;
        Node.Position = m_PrivotRolePos = m_MapLogic.MapToWorld(now.x / part, now.y / part);
        role.isWarp = m_isMoveing = false;
        role.action = (long)ActionEnum.STAND;
        ChangeAction(false, false);
        m_TargetMovePos.Clear();
        m_MovePath = null;
        m_FollowRole = null;
        m_LastTeamPos = 0;
        m_curPos = m_LastPos = new(now.x, now.y);
        UpdateOrderLayer();
        m_RoleUIGo.LocalPosition = default;
        if (!m_Role.isMainRole)
            return;

        // Or the next record would send it to a place of the map before.
        if (role.targetPos == null || role.targetPos == _reached)
            role.targetPos = _reached = Cell(now.x, now.y);
        m_MainLogic.MoveCamera(Node);
    }

    private bool IsFree => m_isFollowNpc || m_Role.roleAttr.roleType == (long)RoleType.NPC || m_MapLogic.m_CurMapInfo is { isSelfNPCMode: true };

    private static bool IsSame(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < 1e-10f;

    private static bool IsInside(AStarPathNode?[,] nodes, long x, long y) => x >= 0 && y >= 0 && x < nodes.GetLength(0) && y < nodes.GetLength(1);

    private static RoleAttr.RolePos Cell(long x, long y) => new() { x = x, y = y, z = 0 };

    /// <summary>Where no way is known to lead, the server brings the role, as long as it is on a journey.</summary>
    private void AskServerToMove(RoleAttr.RolePos target)
    {
        if (!m_Role.isNavigate)
            return;
        Me.isTransfering = true;
        ClientSendProtocolMsg.SendTaskRequestNavigate(m_NavigateTaskId, m_Role.roleAttr.map, target.x, target.y);
    }

    private bool TakeWay(LinkedList<AStarPathNode> way, AStarPathNode start, ERoleMoveMode moveMode)
    {
        var role = m_Role.roleAttr;
        var isOwnWalk = m_Role.isMainRole && m_FollowRole == null;
        var told = new List<Role_RoleWalk.request.WalkPos>();
        foreach (var node in way)
        {
            if (node.X == start.X && node.Y == start.Y)
                continue;
            m_TargetMovePos.AddLast(node);
            if (!isOwnWalk)
                continue;
            told.Add(new() { x = node.X, y = node.Y, z = 0 });
            if (!m_MapLogic.m_MapMgr.CheckWarpPoint((int)role.map, node.X, node.Y))
                continue;
            role.targetPos = Cell(node.X, node.Y);
            break;
        }

        _reached = role.targetPos;
        if (!isOwnWalk)
            return true;
        m_isMoveing = true;
        if (moveMode == ERoleMoveMode.Local && told.Count > 0)
            ClientSendProtocolMsg.SendRoleWalk(role.map, told, role.dir);
        return true;
    }
}

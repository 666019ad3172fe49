namespace Client;

/// <summary>Who wants a figure to move.</summary>
public enum ERoleMoveMode { Local, Server, Follow }

/// <summary>
/// The cell a figure stands on, and the way to the one it was sent to. Only the player's own walks are told to the server;
/// it sends those of others.
/// </summary>
public class FigureWalk(RoleNormalEvent figure) : FigurePart(figure)
{
    /// <summary>So near a follower keeps up with whoever is ahead. One that is shown only now may have been led much further.</summary>
    private const float Beside = 3;

    /// <summary>The cell the figure stands on, and the one before.</summary>
    public Vector2 At, Before;
    public bool IsUnderWay;

    /// <summary>Who was tapped out of earshot: they talk once the figure is there.</summary>
    public long Visits;

    /// <summary>Cells that are still to become steps.</summary>
    public readonly LinkedList<AStarPathNode> Planned = [];

    /// <summary>The last target that was walked to. A new one comes as a new object.</summary>
    private RoleAttr.RolePos? _reached;

    /// <summary>Walls don't stop it.</summary>
    public bool IsFree =>
        Figure.Team.IsBehindSomebody || Record.roleType == (long)RoleType.NPC || Map.m_CurMapInfo is { isSelfNPCMode: true };

    /// <summary>Plans a walk to the record's target.</summary>
    public bool To(ERoleMoveMode mode)
    {
        if (!Map.m_readMapOk || Record.targetPos is not { } target)
        {
            Log.Error("Singleton<MapLogic>.Instance.m_readMapOk == false || m_Role.roleAttr.targetPos == null");
            return false;
        }

        if (IsMine)
            _reached = target;
        if (Record.status is (long)RoleStatus.BATTLE or (long)RoleStatus.WATCH)
        {
            // Nobody walks in a battle, or while he watches one, also where none is shown.
            Place();
            return false;
        }

        var isLeftBehind = IsMine && mode == ERoleMoveMode.Server && Vector2.Distance(At, new(target.x, target.y)) > Beside;
        if (mode != ERoleMoveMode.Follow && Record.IsTeamMember() && !Record.isWarp && !isLeftBehind)
            return false;
        if (IsSame(At, new(target.x, target.y)))
        {
            if (!IsMine)
                EndHere();
            return false;
        }

        var nodes = Map.m_TilePoint!;
        var (x, y) = ((int)At.X, (int)At.Y);
        if (!IsInside(nodes, target.x, target.y) || !IsInside(nodes, x, y))
            return false;
        if (IsFree)
        {
            nodes[x, y] ??= new(x, y, false);
            nodes[target.x, target.y] ??= new((int)target.x, (int)target.y, false);
        }

        var isKnown = nodes[x, y] != null && nodes[target.x, target.y] != null;
        var way = isKnown ? Figure.Search.Way((int)target.x, (int)target.y) : null;
        if (way == null && IsMine)
        {
            Figure.Journey.AskForHelp(target);
            return false;
        }

        // Others do get there, also on ways that can't be seen from here.
        return Take(way ?? new([new((int)target.x, (int)target.y, false)]), mode);
    }

    /// <summary>Somebody has turned back, or stopped, and may still be drawn on his way to where he was going before.</summary>
    private void EndHere()
    {
        Planned.Clear();
        if (Figure.Steps.IsOnWay)
            Planned.AddLast(new AStarPathNode((int)At.X, (int)At.Y, false));
    }

    /// <summary>The player has chosen a cell; from a warp his choice leads through it.</summary>
    public bool ToChosen(Vector3 cell)
    {
        Visits = 0;
        Record.targetPos = Cell((int)cell.X, (int)cell.Y);
        Figure.m_Role.waitRid = -1;                                        // nor does he wait for anybody any more
        var isJourney = Figure.m_Role.isNavigate;
        if (isJourney)
        {
            Figure.Journey.End(false);
            Figure.Steps.Stop();
        }

        if (Before == At || Me.isTransfering || !IsOnWarp)
        {
            var walks = To(ERoleMoveMode.Local);
            if (isJourney && !walks)
                Cancel(false, true);                                       // or the server leads it on
            return walks;
        }

        Log.Info("踩到传送点传送");
        Cancel(false, false);
        SendWarp();
        return false;
    }

    /// <summary>The record brought a new place or target.</summary>
    public void Refresh(bool isClientMove)
    {
        if (!IsMine && Record.isWarp)
        {
            Place();
            Record.isWarp = false;
            return;
        }

        // One that has been walked to, or is being walked to, is no news.
        if (!isClientMove && (Record.targetPos == null || Record.targetPos == _reached))
            return;
        IsUnderWay = false;
        To(isClientMove ? ERoleMoveMode.Local : ERoleMoveMode.Server);
    }

    /// <summary>Stops at the present cell; for a battle the server hears of it.</summary>
    public void Cancel(bool forBattle, bool forBattlesInRow)
    {
        Tween.KillAll(Node);
        Forget();
        IsUnderWay = false;
        Record.action = (long)ActionEnum.STAND;
        if (IsMine && Record.nowPos is { } now && (forBattlesInRow || forBattle && !Figure.m_Role.isNavigate && !Record.autoEncountFlag))
        {
            Record.targetPos = Cell(now.x, now.y);
            At = new(now.x, now.y);
            ClientSendProtocolMsg.SendRoleWalk(Record.map, [new() { x = now.x, y = now.y, z = 0 }], Record.dir, 0);
        }

        Place();
        Figure.ChangeAction(false, false);
    }

    /// <summary>Puts the figure on its cell at once.</summary>
    public void Place()
    {
        Figure.Steps.Stop();
        Tween.KillAll(Node);
        var now = Record.nowPos ?? new();
        var part = Record.roleType == (long)RoleType.UIRole ? 100f : 1;
        Node.Position = Figure.m_PrivotRolePos = Map.MapToWorld(now.x / part, now.y / part);
        Record.isWarp = IsUnderWay = false;
        Record.action = (long)ActionEnum.STAND;
        Figure.ChangeAction(false, false);
        Forget();
        Figure.Team.Leave();
        At = Before = new(now.x, now.y);
        Figure.UpdateOrderLayer();
        Figure.m_RoleUIGo.LocalPosition = default;
        Visits = 0;
        if (!IsMine)
        {
            _reached = null;                                               // it may have been on its way there
            return;
        }

        // Or the next record would send it to a place of the map before.
        if (Record.targetPos == null || Record.targetPos == _reached)
            Record.targetPos = _reached = Cell(now.x, now.y);
        Map.Follow((int)now.x, (int)now.y);
        Main.MoveCamera(Node);
    }

    /// <summary>Drops what was planned and has not begun.</summary>
    public void Forget()
    {
        Planned.Clear();
        Figure.Steps.Forget();
    }

    /// <summary>After a walk: through the warp that was reached, or on to the next stop of a journey.</summary>
    public void GoOn()
    {
        // The server stops a role whose line is lost: from there it goes on once it comes in again.
        if (!IsMine || Record.IsTeamMember() || Common.m_ThreadPoolMgr.IsLost(Record.rid)
            || !Figure.m_Role.isNavigate && WarpIfThere())
            return;
        if (Figure.m_Role.isNavigate)
            CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, Figure.Journey.Next(false));
        else if (Visits > 0)
            Figure.Journey.Greet(Visits);
        Visits = 0;
    }

    public bool WarpIfThere()
    {
        if (!IsOnWarp)
            return false;
        Figure.Steps.Stop();
        var (map, x, y) = (0, 0, 0);
        Map.m_MapMgr.GetNextWarpPoint((int)Record.map, (int)At.X, (int)At.Y, ref map, ref x, ref y);
        if (map == 0)
            return false;

        Log.Info("踩到传送点传送");
        SendWarp();
        return true;
    }

    private bool IsOnWarp => Map.m_MapMgr.CheckWarpPoint((int)Record.map, (int)At.X, (int)At.Y);

    private void SendWarp() => ClientSendProtocolMsg.SendRoleWarp((int)Record.map, (int)At.X, (int)At.Y, 0);

    private static bool IsSame(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < 1e-10f;

    private static bool IsInside(AStarPathNode?[,] nodes, long x, long y) =>
        x >= 0 && y >= 0 && x < nodes.GetLength(0) && y < nodes.GetLength(1);

    private bool Take(LinkedList<AStarPathNode> way, ERoleMoveMode mode)
    {
        var isOwnWalk = IsMine && !Record.IsTeamMember();
        var told = new List<Role_RoleWalk.request.WalkPos>();
        Planned.Clear();                                                   // only now: the server was told of that way, too
        foreach (var node in way)
        {
            if (At == new Vector2(node.X, node.Y))
                continue;
            Planned.AddLast(node);
            if (!isOwnWalk)
                continue;
            told.Add(new() { x = node.X, y = node.Y, z = 0 });
            if (!Map.m_MapMgr.CheckWarpPoint((int)Record.map, node.X, node.Y))
                continue;
            Record.targetPos = Cell(node.X, node.Y);
            break;
        }

        _reached = Record.targetPos;
        if (!isOwnWalk)
            return true;
        IsUnderWay = true;
        if (mode == ERoleMoveMode.Local && told.Count > 0)
            ClientSendProtocolMsg.SendRoleWalk(Record.map, told, Record.dir, 0);
        return true;
    }
}

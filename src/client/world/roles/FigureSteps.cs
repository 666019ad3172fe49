/*
 * Turns the cells that the walk has planned into a path in the world and moves the figure's node
 * along it. Prepare fills path and points in step, so that one index fits both; Begin then starts
 * a tween whose callbacks do the rest: Moved on the way, SetOut for a leg, Arrived at the end.
 * Prepare has to come first, as Begin does nothing without a path. While the player's own figure
 * is in battle, these callbacks return at once.
 */
namespace Client;

/// <summary>A cell on the way, and how the figure looks while it goes there.</summary>
public readonly record struct RoleMovePoint(Vector2 mapPos, DirEnum dir);

/// <summary>The movement over planned cells, and what happens on its way.</summary>
public class FigureSteps(RoleNormalEvent figure) : FigurePart(figure)
{
    private const float HideRoadTipAfter = 1;

    private readonly List<RoleMovePoint> _points = [];
    private Vector3[]? _path;
    private Tween? _tween;

    public bool IsOnWay => _tween is { Running: true };

    /// <summary>Whether <see cref="Moved"/> comes in this frame, too.</summary>
    public bool IsMoving => IsOnWay && !IsHeldByBattle;

    public static DirEnum DirOf(Vector2 from, Vector2 to) => Directions.Of(to.X - from.X, to.Y - from.Y, DirEnum.NONE);

    /// <summary>Makes a path of the planned cells.</summary>
    public void Prepare()
    {
        var planned = Figure.Walk.Planned;
        if (planned.Count == 0)
            return;

        _path = new Vector3[planned.Count];
        _points.Clear();
        var from = Figure.Walk.At;
        foreach (var node in planned)
        {
            _path[_points.Count] = Map.MapToWorld(node.X, node.Y);
            var to = new Vector2(node.X, node.Y);
            // A cell equal to the one before gives no direction, so the figure keeps the one it
            // has.
            _points.Add(new(to, from == to ? (DirEnum)Record.dir : DirOf(from, to)));
            from = to;
        }

        planned.Clear();
        if (Record.action != (long)ActionEnum.WALK)
        {
            Record.action = (long)ActionEnum.WALK;
            Figure.ChangeAction(false, false);
        }

        Figure.Face(_points[0].dir);
    }

    public void Begin()
    {
        if (_path is not { } path)
            return;

        // An earlier tween would go on pulling the same node.
        Tween.KillAll(Node);
        var seconds = Map.CacleMoveTime(path, Figure.m_PrivotRolePos);
        if (Map.m_CurMapInfo is not { isBanSpeedUp: true })
        {
            var pace = Record.teamIndex > 0 ? Figure.Team.Front.m_Role.roleAttr : Record;
            // A percentage off the time: 10 seconds with a speed-up of 20 become 10 + 10 * 20 /
            // -100 = 8.
            if (pace.walkSpeedUp > 0)
                seconds += seconds * pace.walkSpeedUp / -100;
        }

        _tween = Tween.Path(Node, path, seconds).With(Ease.Linear).OnUpdate(Moved).OnLeg(SetOut).OnDone(Arrived);
        // Another Begin without a new Prepare finds nothing to start.
        _path = null;
    }

    public void Stop() => _tween?.Kill();

    public void Forget() => _path = null;

    public void Moved()
    {
        if (IsHeldByBattle)
            return;
        Figure.m_PrivotRolePos = Node.Position;
        Figure.Float();
    }

    /// <summary>The figure sets out for the next cell.</summary>
    public void SetOut(int index)
    {
        if (IsHeldByBattle || index >= _points.Count || IsMine && Me.isTransfering)
            return;

        var (at, dir) = _points[index];
        var walk = Figure.Walk;
        if (IsMine)
            Map.MapMove((int)(at.X - walk.At.X), (int)(at.Y - walk.At.Y), (int)at.X, (int)at.Y);
        // Before changes only with a real step: followers walk to it, and take a Before equal to
        // At as a sign that no step was made.
        if (at != walk.At)
            (walk.Before, walk.At) = (walk.At, at);
        Record.nowPos = Cell(at);
        Figure.Face(dir);
        Figure.UpdateOrderLayer();
    }

    public void Arrived()
    {
        if (IsHeldByBattle)
            return;
        if (_points is [.., var last])
            Figure.Face(last.dir);
        // Cleared before Follow, which sends no figure to the next cell that is still under way.
        // If Follow returns true, the figure isn't put to STAND.
        Figure.Walk.IsUnderWay = false;
        if (Figure.Team.Follow())
            return;

        Record.action = (long)ActionEnum.STAND;
        Figure.ChangeAction(false, false);
        Figure.Walk.GoOn();
        if (IsMine)
            RoleUIMgr.Instance.HideRoadTip(HideRoadTipAfter);
    }

    private bool IsHeldByBattle => IsMine && Record.status == (long)RoleStatus.BATTLE;
}

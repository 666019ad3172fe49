namespace Server;

/// <summary>Where a role stands and is going, whoever moves it. Takes it along its way as fast as clients draw it.</summary>
public sealed class Walker(RoleAttr role, Func<bool>? isSlowed = null)
{
    private const double SecondsPerUnit = 0.33;

    private readonly Queue<(long X, long Y)> _way = [];
    private double _untilNext;
    private bool _isSetDown;

    public bool IsUnderWay => _way.Count > 0;
    public (long X, long Y) At => (role.nowPos.x, role.nowPos.y);

    public void Set(IEnumerable<(long X, long Y)> way)
    {
        _way.Clear();
        foreach (var cell in way)
            _way.Enqueue(cell);
        if (_way.TryPeek(out var first))
            _untilNext = Seconds(At, first);
        role.targetPos = _way.Count > 0 ? World.Cell(_way.Last().X, _way.Last().Y) : role.nowPos;
    }

    public void Stop() => Stand(role.nowPos);

    /// <summary>On a cell, and on the way to no other one.</summary>
    public void Stand(RoleAttr.RolePos cell)
    {
        _isSetDown = false;
        _way.Clear();
        (role.nowPos, role.targetPos) = (cell, cell);
    }

    /// <summary>The role has been brought here. Ways from the place before may still arrive, and would lead it back there.</summary>
    public void SetDown(RoleAttr.RolePos cell)
    {
        Stand(cell);
        _isSetDown = true;
    }

    private const int StepsAhead = 15;

    /// <summary>Is there, or will be soon: the clocks of client and server never agree to the last step.</summary>
    public bool Reaches((long X, long Y) cell) => At == cell || _way.Take(StepsAhead).Contains(cell);

    /// <summary>
    /// Takes a new way that begins anywhere on the old one. Where nobody could walk it the role finds a way of its own to the same end;
    /// false if there is none.
    /// </summary>
    public bool TurnTo(List<(long X, long Y)> way, Ground? ground)
    {
        var old = _way.Prepend(At).ToList();
        var joint = old.FindIndex(cell => IsStep(cell, way[0]));
        if (joint < 0 && _isSetDown)
            return false;
        _isSetDown = false;
        var isSound = joint >= 0 && way.Zip(way.Skip(1)).All(step => IsStep(step.First, step.Second))
            && way.TrueForAll(cell => ground?.IsOpen(cell.X, cell.Y) != false);
        if ((isSound ? [.. old[1..(joint + 1)], .. way] : ground?.Way(At, way[^1])) is not { } sound)
            return false;
        Set(sound.Where((cell, i) => i > 0 || cell != At));
        return true;
    }

    private static bool IsStep((long X, long Y) from, (long X, long Y) to) => Math.Abs(from.X - to.X) <= 1 && Math.Abs(from.Y - to.Y) <= 1;

    /// <summary>The cells that were entered meanwhile.</summary>
    public IEnumerable<(long X, long Y)> Pass(double seconds)
    {
        _untilNext -= seconds;
        while (_untilNext <= 0 && _way.TryDequeue(out var cell))
        {
            role.nowPos = World.Cell(cell.X, cell.Y);
            if (_way.TryPeek(out var next))
                _untilNext += Seconds(cell, next);
            yield return cell;
        }
    }

    private double Seconds((long X, long Y) from, (long X, long Y) to)
    {
        var (x, y) = (to.X - from.X, to.Y - from.Y);
        var length = Math.Sqrt(Math.Pow(0.32 * (x + y), 2) + Math.Pow(0.23 * (x - y), 2));
        var gain = isSlowed?.Invoke() == true ? 0 : Math.Clamp(role.walkSpeedUp, 0, 90);
        return length * SecondsPerUnit * (100 - gain) / 100.0;
    }
}

public sealed partial class Player
{
    private Walker? _walk;

    public Walker Walk => _walk ??= new(Role, () => World.Tables.GetMapNameByID((int)Role.map) is { banSpeedUp: true });

    /// <summary>Steps since the last meeting with wild pets.</summary>
    public int QuietSteps;
}

/*
 * Moves a node along a row of points, straight or as a spline. Begin turns the points into _line,
 * where each place has the length of the way up to it; Set looks up a share of the whole length
 * there, so equal shares cover equal distances. Report compares the way covered with the same
 * lengths to tell which point is being walked to and which is reached. Both rely on Begin having
 * filled the line.
 */
namespace Engine;

internal sealed class PathTween(Node node, IReadOnlyList<Vector3> points, float seconds, bool curved, bool local)
    : PlaceTween(node, default, seconds, Place, local)
{
    private const int Steps = 10;                                          // of a curve between two points

    private readonly Vector3[] _points = [.. points];
    private readonly List<(Vector3 At, float Way)> _line = [];             // with the length of the way from the start
    private int _next = -1;                                                // the point that is walked to

    /// <summary>
    /// Stretches of the line per point. Point i lies at index (i + 1) * Corners, so on a curve
    /// point 1 is at 20.
    /// </summary>
    private int Corners => curved ? Steps : 1;

    internal override void Begin()
    {
        base.Begin();
        _line.Clear();
        _line.Add((From, 0));
        for (var i = 0; i < _points.Length; i++)
            for (var step = 1; step <= Corners; step++)
            {
                var at = curved ? Curved(i, step / (float)Steps) : _points[i];
                _line.Add((at, _line[^1].Way + Vector3.Distance(_line[^1].At, at)));
            }
    }

    /// <summary>
    /// Lets Report announce the first point again.
    /// </summary>
    internal override void NewCycle() => _next = -1;

    protected override void Set(float share) => At = Mixed(At, Along(share * _line[^1].Way));

    internal override void Report(float time)
    {
        var share = Curve.At(Length > 0 ? Math.Min(1, time / Length) : 1);
        var way = share * _line[^1].Way;
        if (_next < 0 && _points.Length > 0 && !Dead)
            Pass(_next = 0, reached: false);
        // One call can cover several points; each is reported as reached before the next is
        // announced, and nothing more once the tween is dead.
        while (_next < _points.Length && !Dead && (share >= 1 || _line[(_next + 1) * Corners].Way <= way))
        {
            Pass(_next++, reached: true);
            if (_next < _points.Length && !Dead)
                Pass(_next, reached: false);
        }
    }

    private Vector3 Along(float way)
    {
        for (var i = 1; i < _line.Count; i++)
            if (_line[i].Way >= way)
            {
                var (from, to) = (_line[i - 1], _line[i]);
                // Two equal points in a row make a stretch without length, where the division
                // would be 0 / 0.
                return to.Way > from.Way ? Vector3.Lerp(from.At, to.At, (way - from.Way) / (to.Way - from.Way)) : to.At;
            }
        return _line[^1].At;
    }

    /// <summary>A spline through all points; beyond the ends it goes on as it came.</summary>
    private Vector3 Curved(int leg, float share)
    {
        var (a, b) = (Point(leg - 1), Point(leg));
        // A missing neighbour is mirrored: with the start at 2 and the first point at 5, the place
        // before the start counts as -1.
        var (before, after) = (leg == 0 ? 2 * a - b : Point(leg - 2), leg + 1 < _points.Length ? Point(leg + 1) : 2 * b - a);
        var (s, s2, s3) = (share, share * share, share * share * share);
        // A Catmull-Rom spline: share 0 gives exactly a and share 1 gives b, so the legs join.
        return 0.5f * (2 * a + (b - before) * s + (2 * before - 5 * a + 4 * b - after) * s2 + (3 * a - before - 3 * b + after) * s3);
    }

    private Vector3 Point(int index) => index < 0 ? From : _points[index];
}

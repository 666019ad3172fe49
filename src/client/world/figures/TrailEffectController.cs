/*
 * Adds up time each frame and compares the node's place with the one last noted. Once both the
 * distance and the interval are reached, CreateTrail puts a pooled copy at the old place, and the
 * new place is noted. So the trail lags one place behind, and the first pass only notes.
 */
namespace Client;

/// <summary>Leaves pieces of a trail behind a node that moves. The pool takes them back by itself.</summary>
public class TrailEffectController : Component
{
    private const float Step = 0.1f;

    public Node? trailPerfab;
    public float durationTime, spawnTimeval = 0.2f, scale = 1;
    public string layerName = "RTGo";

    private Vector3? _last;
    private float _timeCount;

    protected override void OnFrame()
    {
        if (!trailPerfab.Alive())
            return;
        _timeCount += Clock.Delta;
        // Time runs on while the node rests, so the first long enough move after a rest counts at
        // once.
        if (Vector3.Distance(Node.Position, _last ?? Vector3.Zero) < Step || _timeCount <= spawnTimeval)
            return;
        if (_last is { } left)
            CreateTrail(trailPerfab, left);
        _timeCount = 0;
        _last = Node.Position;
    }

    private void CreateTrail(Node template, Vector3 at)
    {
        var pool = PoolManager.Instance.RegisterGoPool(template);
        var piece = pool.Pop();
        piece.Active = true;
        pool.Push(piece, durationTime);
        // A pooled piece may come from earlier use, so place, scale, angles and layer are set
        // afresh.
        piece.Position = at;
        piece.LocalScale = new(scale);
        piece.LocalAngles = Vector3.Zero;
        piece.Layer = Layers.Index(layerName);
        foreach (var child in piece.Children)
            child.Layer = piece.Layer;
        foreach (var particles in piece.AllDown<Particles>())
            (particles.ScaleWithParents, particles.SortOrder) = (true, 1000);
    }
}

namespace Engine;

/// <summary>Plays instead of a person. Presses, moves, releases, keys and texts wait
/// for the frames to come, one of each kind a frame.</summary>
public sealed class Hand
{
    private readonly Queue<(TouchPhase Phase, Vector2 At)> _moves = new();
    private readonly Queue<Key[]> _taps = new();
    private readonly Queue<string> _texts = new();
    private Key[] _tapped = [];
    private Vector2 _at;
    private bool _down;

    /// <summary>Nothing waits any more.</summary>
    public bool IsIdle => _moves.Count + _taps.Count + _texts.Count == 0;

    public void Press(Vector2 at) => _moves.Enqueue((TouchPhase.Began, at));
    public void Drag(Vector2 to) => _moves.Enqueue((TouchPhase.Moved, to));
    public void Release() => _moves.Enqueue((TouchPhase.Ended, _moves.Count > 0 ? _moves.Last().At : _at));

    /// <summary>Keys held together for one frame; the same one again waits until it was up.</summary>
    public void Tap(params Key[] keys) => _taps.Enqueue(keys);

    public void Type(string text) => _texts.Enqueue(text);

    /// <summary>In the middle of the node, as the camera that shows it sees it; takes two frames.</summary>
    public void Click(Node node)
    {
        Press(Cameras.Middle(node));
        Release();
    }

    /// <summary>Nothing lies over the middle of the node.</summary>
    public static bool Reaches(Node node)
    {
        var hit = Pointer.Top(Cameras.Middle(node));
        while (hit != null && hit != node)
            hit = hit.Parent;
        return hit != null;
    }

    internal void Poll(InputState into)
    {
        if (_moves.TryDequeue(out var move))
        {
            _down = move.Phase != TouchPhase.Ended;
            _at = move.At;
            into.Touches.Add(new(0, move.Phase, _at));
        }
        else if (_down)
            into.Touches.Add(new(0, TouchPhase.Still, _at));
        into.Mouse = _at;
        if (_down)
            into.Held.Add(Key.MouseLeft);
        _tapped = _taps.TryPeek(out var next) && !_tapped.Contains(next[^1]) ? _taps.Dequeue() : [];
        into.Held.UnionWith(_tapped);
        if (_texts.TryDequeue(out var text))
            into.Typed = text;
    }
}

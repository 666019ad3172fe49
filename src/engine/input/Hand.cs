namespace Engine;

/// <summary>Plays instead of a person. Presses, moves, releases, keys and texts wait
/// for the frames to come, one of each kind a frame.</summary>
public sealed class Hand
{
    private readonly Queue<(TouchPhase Phase, Vector2 At, bool Knows)> _moves = new();
    private readonly Queue<Key[]> _taps = new();
    private readonly Queue<Touch[]> _touches = new();
    private readonly Queue<string> _texts = new();
    private readonly Queue<(Vector2 At, float Notches)> _rolls = new();
    private Key[] _tapped = [];
    private Vector2 _at;
    private bool _down, _isAway;

    /// <summary>What an input method would be making, and what it has just written.</summary>
    public string Composed = "", Written = "";

    /// <summary>Nothing waits any more.</summary>
    public bool IsIdle => _moves.Count + _taps.Count + _texts.Count + _rolls.Count == 0;

    public void Press(Vector2 at) => Press(at, knows: false);
    public void Drag(Vector2 to) => _moves.Enqueue((TouchPhase.Moved, to, false));
    public void Release() => _moves.Enqueue((TouchPhase.Ended, _moves.Count > 0 ? _moves.Last().At : _at, false));

    /// <summary>Several fingers at once, for one frame.</summary>
    public void Touch(params Touch[] fingers) => _touches.Enqueue(fingers);

    /// <summary>Keys held together for one frame; the same one again waits until it was up.</summary>
    public void Tap(params Key[] keys) => _taps.Enqueue(keys);

    public void Type(string text) => _texts.Enqueue(text);

    /// <summary>Turns the wheel over a place, away from the hand where it is more than 0.</summary>
    public void Roll(Vector2 at, float notches) => _rolls.Enqueue((at, notches));

    /// <summary>Moves the mouse over the middle of the node, without pressing.</summary>
    public void Point(Node at) => Roll(Cameras.Middle(at), 0);

    /// <summary>Takes the mouse out of the window, until it next comes down or turns its wheel there.</summary>
    public void Leave() => _isAway = true;

    /// <summary>In the middle of the node, as the camera that shows it sees it; takes two frames. Never counts as the second half of
    /// a double click: whoever plays knows what is there.</summary>
    public void Click(Node node)
    {
        Press(Cameras.Middle(node), knows: true);
        _moves.Enqueue((TouchPhase.Ended, _moves.Last().At, true));
    }

    /// <summary>As in haste: where it has clicked last, it may be the second half of a double click.</summary>
    public void ClickAgain(Node node)
    {
        Press(Cameras.Middle(node));
        Release();
    }

    /// <summary>The same place once more, whatever is there by now.</summary>
    public void ClickAgain()
    {
        Press(_moves.Count > 0 ? _moves.Last().At : _at);
        Release();
    }

    /// <summary>On the screen.</summary>
    public static Vector2 MiddleOf(Node node) => Cameras.Middle(node);

    /// <summary>Nothing lies over the middle of the node, or so many parts of its size aside.</summary>
    public static bool Reaches(Node node, Vector2 aside = default)
    {
        var hit = Pointer.Top(Cameras.Middle(node, aside));
        while (hit != null && hit != node)
            hit = hit.Parent;
        return hit != null;
    }

    private void Press(Vector2 at, bool knows) => _moves.Enqueue((TouchPhase.Began, at, knows));

    internal void Poll(InputState into)
    {
        if (_touches.TryDequeue(out var fingers))
            into.Touches.AddRange(fingers);
        else if (_moves.TryDequeue(out var move))
        {
            _down = move.Phase != TouchPhase.Ended;
            _at = move.At;
            if (move.Knows)
                Pointer.Expect();
            into.Touches.Add(new(0, move.Phase, _at));
        }
        else if (_down)
            into.Touches.Add(new(0, TouchPhase.Still, _at));
        if (_rolls.TryDequeue(out var roll))
            (_at, into.Wheel) = (roll.At, new(0, roll.Notches));
        if (_down || into.Wheel != default || _at != into.Mouse)
            _isAway = false;
        (into.Mouse, into.IsAway) = (_at, _isAway);
        if (_down)
            into.Held.Add(Key.MouseLeft);
        _tapped = _taps.TryPeek(out var next) && !_tapped.Contains(next[^1]) ? _taps.Dequeue() : [];
        into.Held.UnionWith(_tapped);
        into.Struck.AddRange(_tapped);
        if (_texts.TryDequeue(out var text))
            into.Typed = text;
        (into.Composed, into.Written) = (Composed, Written);
        Written = "";
    }
}

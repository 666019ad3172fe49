namespace Engine;

/// <summary>No window, sound card or clock of its own: time passes by the length given to each frame, or by the frame rate.</summary>
public sealed class TestBackend : Backend
{
    public readonly List<Quad> Drawn = [];                                 // the last frame, in drawing order
    public readonly List<Uri> Opened = [];                                 // addresses "opened in the browser"

    private readonly Queue<(TouchPhase Phase, Vector2 At)> _moves = new();
    private readonly Queue<Key[]> _taps = new();
    private Key[] _tapped = [];
    private readonly Queue<string> _texts = new();
    private Vector2 _at;
    private double _now = 10;
    private bool _down;

    public override double Now => _now;

    /// <summary>Presses, moves, releases, keys and texts wait for the frames to come, one of each kind a frame.</summary>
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

    public override void Poll(InputState into)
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

    public override void Draw(IReadOnlyList<Quad> quads, RenderTexture? target, Color? clear)
    {
        if (target is null or { OfWindow: true })
            Drawn.AddRange(quads);
    }

    public override bool Open(Uri address)
    {
        Opened.Add(address);
        return true;
    }

    internal override void Advance(double seconds)
    {
        _now += seconds > 0 ? seconds : 1.0 / App.FrameRate;
        Drawn.Clear();
    }
}

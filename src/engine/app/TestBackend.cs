namespace Engine;

/// <summary>No window, sound card or clock of its own: time passes by the length given to each frame, or by the frame rate.</summary>
public sealed class TestBackend : Backend
{
    public readonly List<Uri> Opened = [];                                 // addresses "opened in the browser"
    public readonly List<AudioClip> Played = [];

    public readonly Hand Hand = new();

    private readonly List<Quad> _drawn = [];
    private double _now = 10;
    private bool _isDrawn;

    public TestBackend() => HasUser = false;

    public override double Now => _now;

    /// <summary>Frames that nobody asks for aren't drawn, which is half of their work.</summary>
    public bool DrawsWhenAsked { get; init; }

    /// <summary>The last frame, in drawing order.</summary>
    public List<Quad> Drawn
    {
        get
        {
            if (!_isDrawn && DrawsWhenAsked && Runtime.Current.Backend == this)
                Drawing.Draw(Runtime.Current);
            return _drawn;
        }
    }

    public void Press(Vector2 at) => Hand.Press(at);
    public void Drag(Vector2 to) => Hand.Drag(to);
    public void Release() => Hand.Release();
    public void Tap(params Key[] keys) => Hand.Tap(keys);
    public void Type(string text) => Hand.Type(text);
    public void Click(Node node) => Hand.Click(node);
    public void ClickAgain(Node node) => Hand.ClickAgain(node);
    public void ClickAgain() => Hand.ClickAgain();

    public override void Poll(InputState into) => Hand.Poll(into);

    internal override void Write(Rect? caret) => Hand.Composed = caret == null ? "" : Hand.Composed;

    public override void Draw(IReadOnlyList<Quad> quads, RenderTexture? target, Color? clear, bool still = false, Rect? part = null)
    {
        _isDrawn = true;
        if (target is null or { OfWindow: true })
            _drawn.AddRange(quads);
    }

    public override IVoice Play(AudioClip clip, bool loop, float volume)
    {
        Played.Add(clip);
        return base.Play(clip, loop, volume);
    }

    public override bool Open(Uri address)
    {
        Opened.Add(address);
        return true;
    }

    internal override bool IsTimed => false;
    internal override bool IsWatched => !DrawsWhenAsked;

    internal override void Advance(double seconds)
    {
        _now += seconds > 0 ? seconds : 1.0 / App.FrameRate;
        _drawn.Clear();
        _isDrawn = false;
    }
}

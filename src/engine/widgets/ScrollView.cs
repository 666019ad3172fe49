/*
 * Moves a content box behind a view by drag, wheel, momentum, bar or code. Movements pass through
 * Shift to MoveContent, and Inside trims those of finger, wheel and momentum to what keeps the
 * view filled. ReportAll then compares each view with what it last saw, so Moved is raised
 * whatever caused the change. Arrange writes the position to the bar, and the bar's own changes
 * come back through Follow.
 */
namespace Engine;

public class ScrollView : Component, IPointerDrag, IArranged
{
    private const float Notch = 60, Slowing = 0.135f, Slowest = 8;         // canvas units; share of the speed left after a second

    public Node? Content, Viewport;
    public ScrollBar? Bar;
    public bool Horizontal, Vertical = true, Inertia = true;
    public readonly Signal<Vector2> Moved = new();

    private static readonly List<ScrollView> _shown = [];

    /// <summary>
    /// Null until the first report, which therefore only takes the measure and raises nothing.
    /// </summary>
    private (Rect Content, Rect View)? _seen;
    private ScrollBar? _bar;
    /// <summary>
    /// What the bar's pictures were last told, so that they are switched only when it changes.
    /// </summary>
    private bool _barShows = true;
    private Vector2 _speed;
    private bool _held;

    /// <summary>x 0 = left end; y 1 = top, 0 = bottom. Content that fits stands at 0.</summary>
    public virtual Vector2 Position
    {
        // With 500 of content in a view of 200 that begins at 0, a content low of -300 gives 300 /
        // 300 = 1, the top, and a low of 0 gives the bottom.
        get
        {
            if (!Content.Alive())
                return default;
            Layout.Resolve(Content);
            var (content, view) = (ContentRect, View);
            float Share(float low, float length, float viewLow, float viewLength) =>
                length - viewLength <= 0.01f ? 0 : (viewLow - low) / (length - viewLength);
            return new(Share(content.X, content.Width, view.X, view.Width), Share(content.Y, content.Height, view.Y, view.Height));
        }
        set
        {
            if (!Content.Alive())
                return;
            Layout.Resolve(Content);
            var (content, view) = (ContentRect, View);
            // The getter turned round: 1 with 300 hidden puts the low end 300 below the view's.
            // The value isn't clamped here; what goes too far is brought back by the next Report.
            var low = new Vector2(view.X, view.Y) - value * Vector2.Max(default, Hidden);
            var way = low - new Vector2(content.X, content.Y);
            Shift(new(Horizontal && Hidden.X > 0 ? way.X : 0, Vertical && Hidden.Y > 0 ? way.Y : 0));
            _speed = default;
        }
    }

    /// <summary>Scrolls up or down no further than it takes to see all of something that lies in the content.</summary>
    public void Reveal(Node row)
    {
        if (!Content.Alive())
            return;
        Layout.Resolve(Content);
        var (view, rect) = (View, row.Box!.RawRect);
        // The row's lower edge in the space of the view. Only one Local is added for the row, so
        // it has to lie directly under the content.
        var low = ContentRect.Y - Content!.Box!.RawRect.Y + row.Box.Local.Y + rect.Y;
        // In a view from 0 to 200, a row 34 high at -50 moves up 50, and one at 190 moves down 24.
        // The smaller of both ways stops a row taller than the view once its top is reached.
        var (down, up) = (view.Y + view.Height - low - rect.Height, view.Y - low);
        Shift(Inside(Free(new(0, down < 0 ? down : up > 0 ? Math.Min(up, down) : 0))));
    }

    /// <summary>Puts the content at a position of its box.</summary>
    public virtual void MoveContent(Vector2 position) => Content!.Box!.Position = position;

    public virtual void DragBegin(PointerEvent e) => (_held, _speed) = (true, default);

    public virtual void Drag(PointerEvent e)
    {
        if (e == null || !_held || !Content.Alive())
            return;
        var way = Free(e.Delta / (Node.Up<Canvas>()?.Factor ?? 1));
        Shift(Inside(way));
        // Blends in 40% of the newest speed, so one jerky frame doesn't decide the throw: from
        // rest, 10 units in 0.02 s count as 200, not 500. The lower bound keeps a wait of zero
        // from dividing.
        _speed = Vector2.Lerp(_speed, way / Math.Max(Runtime.Current.Waited, 0.001f), 0.4f);
    }

    public virtual void DragEnd(PointerEvent e)
    {
        _held = false;
        if (!Inertia)
            _speed = default;
    }

    protected override void OnFrame()
    {
        if (_held)
            _speed *= 0.8f;                                                // a finger that rests before it lets go throws nothing
        if (_held || _speed == default || !Content.Alive())
            return;
        var way = Inside(_speed * Clock.RealDelta);
        // The power makes the slowing depend on time and not on frames: two half seconds leave the
        // same 0.135 as one whole.
        _speed *= MathF.Pow(Slowing, Clock.RealDelta);
        // No way left means that an edge is reached, and the rest of the speed is dropped.
        if (way == default || _speed.Length() < Slowest)
            _speed = default;
        Shift(way);
    }

    private Rect View => (Viewport.Alive() ? Viewport : Node).Box!.RawRect;

    /// <summary>
    /// Adds Local to bring the content into the space of View; the two compare only while the
    /// content lies directly under the view's node.
    /// </summary>
    private Rect ContentRect
    {
        get
        {
            var box = Content!.Box!;
            return box.RawRect is var rect ? rect with { X = rect.X + box.Local.X, Y = rect.Y + box.Local.Y } : default;
        }
    }

    /// <summary>
    /// Negative on an axis where the content is smaller than the view.
    /// </summary>
    private Vector2 Hidden => new(ContentRect.Width - View.Width, ContentRect.Height - View.Height);

    /// <summary>Whether it could follow a finger that moves this way.</summary>
    internal bool Takes(Vector2 way) =>
        Content.Alive() && (Math.Abs(way.X) > Math.Abs(way.Y) ? Horizontal && Hidden.X > 0.01f : Vertical && Hidden.Y > 0.01f);

    /// <summary>
    /// Returns false when nothing moved, as at an edge. Vertical goes first when both axes are on;
    /// otherwise the same wheel axis moves the content sideways.
    /// </summary>
    internal bool Roll(Vector2 wheel)
    {
        if (!Content.Alive())
            return false;
        var way = Inside(Vertical ? new(0, -wheel.Y * Notch) : new(wheel.Y * Notch, 0));
        if (way == default)
            return false;
        _speed = default;
        Shift(way);
        return true;
    }

    internal override void Include() => _shown.Add(this);
    internal override void Exclude() => _shown.Remove(this);
    internal static void Clear() => _shown.Clear();

    internal static bool ReportAll()
    {
        var moved = false;
        // Goes by index because a listener may show or hide views meanwhile, which would break a
        // foreach.
        for (var i = 0; i < _shown.Count; i++)
            moved |= _shown[i].Report();
        return moved;
    }

    /// <summary>Reports what moved or changed its size since the last time; true when somebody heard of it.</summary>
    private bool Report()
    {
        if (!Content.Alive())
            return false;
        // Even a way of zero yields a correction when content or view has changed its size. It
        // comes before measuring, so that the corrected place is reported.
        Shift(Inside(default));
        var now = (ContentRect, View);
        var moved = _seen is { } seen && seen != now;
        // Stored before the signal, so that what a listener moves counts as a change next time.
        _seen = now;
        if (moved)
            Moved.Raise(Position);
        return moved;
    }

    void IArranged.Arrange()
    {
        if (_bar != Bar && Bar.Alive())
        {
            _bar = Bar;
            _bar.Changed.Add(Follow);
        }
        if (!_bar.Alive() || !Content.Alive())
            return;
        var (size, view) = Vertical ? (ContentRect.Height, View.Height) : (ContentRect.Width, View.Width);
        _bar.Part = size > view ? view / size : 1;
        if (_barShows != size > view)
        {
            _barShows = size > view;
            foreach (var picture in _bar.Node.AllDown<Graphic>())
                picture.Enabled = size > view;                             // where nothing scrolls, a bar says nothing
        }

        var share = Vertical ? Position.Y : Position.X;
        // Setting the value raises Changed and so calls Follow, which finds the share already
        // right and stops there.
        if (Math.Abs(_bar.Value - share) > 0.0001f)
            _bar.Value = Math.Clamp(share, 0, 1);
    }

    private void Follow(float share)
    {
        var now = Position;
        // Without this tolerance, wider than the one in Arrange, the bar's echo would set Position
        // and so end the momentum.
        if (Math.Abs((Vertical ? now.Y : now.X) - share) > 0.0002f)
            Position = Vertical ? now with { Y = share } : now with { X = share };
    }

    private Vector2 Free(Vector2 way) => new(Horizontal ? way.X : 0, Vertical ? way.Y : 0);

    /// <summary>As much of a way as keeps the view filled; content that fits rests where its pivot is.</summary>
    private Vector2 Inside(Vector2 way)
    {
        var (content, view, pivot) = (ContentRect, View, Content!.Box!.Pivot);
        return new(Horizontal ? One(content.X, content.Width, view.X, view.Width, way.X, pivot.X) : 0,
            Vertical ? One(content.Y, content.Height, view.Y, view.Height, way.Y, pivot.Y) : 0);

        static float One(float low, float length, float viewLow, float viewLength, float way, float pivot)
        {
            var room = viewLength - length;
            // With 500 in a view of 200 at 0, the low end may lie from -300 to 0: at -290, a way
            // of -60 becomes -10. Content that fits ignores the way.
            var target = room >= 0 ? viewLow + room * pivot : Math.Clamp(low + way, viewLow + room, viewLow);
            // Tiny remainders become exactly 0, because callers compare the result with default.
            return Math.Abs(target - low) < 0.001f ? 0 : target - low;
        }
    }

    private void Shift(Vector2 way)
    {
        if (way != default)
            MoveContent(Content!.Box!.Position + way);
    }
}

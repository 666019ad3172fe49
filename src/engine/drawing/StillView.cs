using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The picture of a camera whose sprites hardly change, painted with a margin. While the view moves inside it, one quad takes the
/// place of hundreds, which matters most where the processor draws. What moves in it all the time is renewed strip by strip: that costs
/// every frame the same, and where frames are late, each strip waits longer for its turn.
/// </summary>
internal sealed class StillView(Camera camera)
{
    private const int Restless = 4, Calm = 10;                             // frames in a row
    private const float Round = 0.13f, LongestRound = 0.5f, Late = 1 / 40f;  // seconds

    private readonly List<Quad> _shown = [], _strip = [];                  // in pixels of the picture, and of a part of it
    private RenderTexture? _picture;
    private (int Seen, Vector2 Window, Quaternion Turn, Color? Clear) _painted;
    private Vector2 _middle;
    private int _seen, _changes, _calm;
    private float _round = Round, _next;

    /// <summary>Fills the camera's painter; false if what it sees can't be kept.</summary>
    public bool Collect(Vector2 window)
    {
        var run = Runtime.Current;
        if (Signature(run.Sorted) is not { } seen)
            return false;
        if (IsRestless(seen))
            return false;
        var now = (seen, window, camera.Node.WorldRotation, camera.Clear);
        var margin = new Vector2(MathF.Round(camera.Margin * window.Y));   // as many pixels from near as from afar: one picture will do
        var at = camera.Node.Position;
        var moved = Turned(new Vector2(at.X, at.Y) - _middle) * window.Y / (2 * camera.Size);
        var isNew = _picture == null || run.PaintsAnew || now != _painted
            || Math.Abs(moved.X) > margin.X || Math.Abs(moved.Y) > margin.Y;
        if (isNew)
        {
            _painted = now;
            _middle = new(at.X, at.Y);
            moved = default;
            Paint(run, window, margin);
        }

        var from = new Vector2(-margin.X - MathF.Round(moved.X), -margin.Y - MathF.Round(moved.Y));
        if (camera.Moving != 0 && !isNew)
            Renew(run, -from, window);
        var size = new Vector2(_picture!.Width, _picture.Height);
        var white = new Color(1, 1, 1);
        camera.Painter.Quads.Add(new(
            new(from, default, white), new(new(from.X, from.Y + size.Y), new(0, 1), white), new(from + size, new(1, 1), white),
            new(new(from.X + size.X, from.Y), new(1, 0), white), _picture, null, null));
        return true;
    }

    /// <summary>Something moves all the time: then every frame would paint the margin in vain.</summary>
    private bool IsRestless(int seen)
    {
        (_changes, _calm) = seen != _seen ? (_changes + 1, 0) : (_changes, _calm + 1);
        _seen = seen;
        if (_calm >= Calm)
            _changes = 0;
        return _changes > Restless;
    }

    private void Paint(Runtime run, Vector2 window, Vector2 margin)
    {
        var size = window + 2 * margin;
        if (_picture == null || _picture.Width != (int)size.X || _picture.Height != (int)size.Y)
        {
            _picture?.Return();
            _picture = RenderTexture.Take((int)size.X, (int)size.Y);
            _picture.Smooth = false;                                       // it stands on whole pixels
        }
        var painter = camera.Painter;
        var view = painter.View;
        painter.Begin(view * Matrix4x4.CreateTranslation(margin.X, margin.Y, 0), size);
        Drawing.Collect(run.Sorted, camera, camera.Mask | camera.Moving);
        _shown.Clear();
        _shown.AddRange(painter.Quads);
        run.Backend.Draw(_shown, _picture, camera.Clear ?? default(Color), still: true);
        painter.Begin(view, window);
    }

    /// <summary>Paints the next strip of what the window shows anew, as far as something moves in it.</summary>
    private void Renew(Runtime run, Vector2 from, Vector2 window)
    {
        _round = Math.Clamp(_round * (run.RealDelta > Math.Max(Late, 1.2f / App.FrameRate) ? 1.02f : 0.98f), Round, LongestRound);
        var low = _next;
        _next = Math.Min(1, low + Math.Clamp(1f / App.FrameRate, 1 / 60f, Late) / _round);
        var (bottom, top) = (MathF.Round(from.Y + low * window.Y), MathF.Round(from.Y + _next * window.Y));
        if (_next >= 1)
            _next = 0;
        var (left, right) = Wide(from.X, from.X + window.X, bottom, top);
        if (right <= left)
            return;
        var (corner, end) = (new Vector2(left, bottom), new Vector2(right, top));
        _strip.Clear();
        foreach (ref readonly var quad in CollectionsMarshal.AsSpan(_shown))
        {
            var (a, b, c, d) = (quad.A.At, quad.B.At, quad.C.At, quad.D.At);
            var (least, most) = (Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
            if (least.X < end.X && least.Y < end.Y && most.X > corner.X && most.Y > corner.Y)
                _strip.Add(quad with
                {
                    A = quad.A with { At = a - corner },
                    B = quad.B with { At = b - corner },
                    C = quad.C with { At = c - corner },
                    D = quad.D with { At = d - corner },
                });
        }

        run.Backend.Draw(_strip, _picture, camera.Clear ?? default(Color), still: true, new(left, bottom, right - left, top - bottom));
    }

    /// <summary>From where to where what moves reaches into a strip, on whole pixels. Nothing else has a material.</summary>
    private (float Left, float Right) Wide(float low, float high, float bottom, float top)
    {
        var (left, right) = (high, low);
        foreach (ref readonly var quad in CollectionsMarshal.AsSpan(_shown))
        {
            if (quad.Material == null)
                continue;
            Reach(quad.A.At, quad.B.At);
            Reach(quad.B.At, quad.C.At);
            Reach(quad.C.At, quad.D.At);
            Reach(quad.D.At, quad.A.At);
        }

        return (MathF.Floor(Math.Max(low, left)), MathF.Ceiling(Math.Min(high, right)));

        void Reach(Vector2 a, Vector2 b)
        {
            if (a.Y > b.Y)
                (a, b) = (b, a);
            if (b.Y <= bottom || a.Y >= top)
                return;
            var (first, last) = (a.Y < bottom ? At(bottom) : a.X, b.Y > top ? At(top) : b.X);
            (left, right) = (Math.Min(left, Math.Min(first, last)), Math.Max(right, Math.Max(first, last)));

            float At(float y) => a.X + (b.X - a.X) * (y - a.Y) / (b.Y - a.Y);
        }
    }

    private Vector2 Turned(Vector2 way)
    {
        var turned = Vector3.Transform(new Vector3(way, 0), Quaternion.Inverse(camera.Node.WorldRotation));
        return new(turned.X, turned.Y);
    }

    /// <summary>Changes whenever one of the sprites does; none if there is more than sprites to see, or nothing.</summary>
    private int? Signature(SortedList list)
    {
        var (hash, sprites) = (new HashCode(), 0);
        hash.Add(Runtime.Current.Brightness);
        hash.Add(camera.Size);
        return Sign(list, ref hash, ref sprites) && sprites > 0 ? hash.ToHashCode() : null;
    }

    private bool Sign(SortedList list, ref HashCode hash, ref int sprites)
    {
        foreach (var unit in CollectionsMarshal.AsSpan(list.Units))
        {
            if ((unit.Mask & (camera.Mask | camera.Moving)) == 0)
                continue;
            if (unit.Part is SortGroup group)
            {
                if (!Sign(group.Inside, ref hash, ref sprites))
                    return false;
                continue;
            }
            var isMoving = Drawing.Sees(camera.Moving, unit.Part.Node);
            if (!isMoving && !Drawing.Sees(camera.Mask, unit.Part.Node))
                continue;
            if (unit.Part is not SpriteView { GlowWidth: 0 } view || view.Material != null && !isMoving)
                return false;
            sprites++;
            ref readonly var world = ref view.Node.World;
            hash.Add(view.Sprite);
            hash.Add(view.Sprite is { Texture.IsComing: true });
            hash.Add(view.Color);
            hash.Add(view.Size);
            hash.Add(new Vector4(world.M41, world.M42, world.M11, world.M22));
            hash.Add(world.M12);
        }
        return true;
    }
}

/*
 * Emits sparks at a steady rate and in bursts, moves them on each Animate call and paints each as
 * one textured quad. Animate ages and moves the living ones first and lets Emit add new ones
 * afterwards, so a new spark stays at the centre with age 0 until the next call. Places and speeds
 * are kept relative to the node, and Unit turns them into the node's plane for both Paint and
 * LocalBounds. Play and Stop can also reach the Particles below, while OnEnabled and OnDisabled
 * touch only this one.
 */
namespace Engine;

/// <summary>Throws pictures out of its node. They leave along its upright, spread evenly over <see cref="Spread"/> degrees.</summary>
public sealed class Particles : Drawable, IAnimated
{
    private const int Most = 1000;

    public Sprite? Sprite;
    public float Duration = 1, Lifetime = 1, Rate = 10, Speed = 1, Spread = 360, Gravity;                   // world units and seconds
    public int Burst;
    // first and last size, as part of the picture's own
    public Vector2 Sizes = new(1, 0);
    public Color EndColor;                                                                                  // left out: fades away
    public bool Loop;
    // false: only the node's own scale counts
    public bool ScaleWithParents;
    public MaskMode Masked;
    public Rect? Clip;                                                                                      // world rectangle

    private readonly List<Spark> _sparks = [];
    private readonly Random _random = new();
    /// <summary>
    /// _time counts within the current Duration; _owed is the number of sparks due, whose fraction
    /// carries over to the next call.
    /// </summary>
    private float _time, _owed;
    private bool _running;

    private struct Spark
    {
        public Vector2 At, Speed;
        public float Age;
    }

    /// <summary>
    /// Stays true after Stop until the last spark has run out.
    /// </summary>
    public bool Playing => _running || _sparks.Count > 0;

    /// <summary>From the beginning; happens by itself whenever the node is shown.</summary>
    public void Play(bool children = true)
    {
        _time = 0;
        // Assigned, not added, so a fraction left from an earlier run is dropped. The burst leaves
        // with the next Animate.
        _owed = Burst;
        _running = true;
        // The ones below get false, so they don't pass the call on again.
        foreach (var other in Below(children))
            other.Play(false);
    }

    /// <summary>The living ones run out.</summary>
    public void Stop(bool children = true)
    {
        _running = false;
        foreach (var other in Below(children))
            other.Stop(false);
    }

    protected override void OnEnabled() => Play(children: false);

    protected override void OnDisabled()
    {
        _running = false;
        _sparks.Clear();
    }

    void IAnimated.Animate(float delta)
    {
        // Backwards, because RemoveAt shifts the later sparks down. Spark is a struct, so the
        // changed copy has to be written back.
        for (var i = _sparks.Count - 1; i >= 0; i--)
        {
            var spark = _sparks[i];
            spark.Age += delta;
            spark.Speed.Y -= Gravity * delta;
            spark.At += spark.Speed * delta;
            if (spark.Age < Lifetime)
                _sparks[i] = spark;
            else
                _sparks.RemoveAt(i);
        }
        if (_running)
            Emit(delta);
    }

    internal override Rect LocalBounds
    {
        get
        {
            // Straight flight plus free fall over a whole lifetime: Speed 2, Gravity 4 and
            // Lifetime 1 give (2 + 2) * 1 = 4, to which the picture's width at its larger size is
            // added.
            var reach = (Speed + Math.Abs(Gravity) * Lifetime / 2) * Lifetime + (Sprite?.Bounds.Width ?? 0) * Math.Max(Sizes.X, Sizes.Y);
            var unit = Unit;
            var (low, high) = (Vector2.Transform(new(-reach), unit), Vector2.Transform(new(reach), unit));
            // A negative scale swaps the two corners, so the lower value is picked for each axis.
            return new(Math.Min(low.X, high.X), Math.Min(low.Y, high.Y), Math.Abs(high.X - low.X), Math.Abs(high.Y - low.Y));
        }
    }

    internal override void Paint(Painter to)
    {
        if (Sprite is not { } sprite || _sparks.Count == 0)
            return;
        var material = Material;
        if (Masked != MaskMode.None && !SpriteCut.Cut(this, Masked, to, ref material))
            return;
        var (unit, uv, half) = (Unit, sprite.Uv, new Vector2(sprite.Bounds.Width, sprite.Bounds.Height) / 2);
        // Remembered here and put back at the end, so that the clip area holds for these sparks
        // only.
        var clip = to.Clip;
        if (Clip is { } area)
            to.Clip = Turned(area, Flat(to.View));
        foreach (var spark in _sparks)
        {
            // Goes from 0 at birth towards 1, where Animate removes the spark. With Sizes (1, 0) a
            // part of 0.25 draws the picture at three quarters of its size.
            var part = spark.Age / Lifetime;
            var size = half * (Sizes.X + (Sizes.Y - Sizes.X) * part);
            Vector2 Corner(float x, float y) => Vector2.Transform(spark.At + size * new Vector2(x, y), unit);
            to.Add(Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1),
                new(uv.X, uv.Y), new(uv.X, uv.Y + uv.Height), new(uv.X + uv.Width, uv.Y + uv.Height), new(uv.X + uv.Width, uv.Y),
                Shade(part), sprite.Texture, material);
        }
        to.Clip = clip;
    }

    /// <summary>From world units around the node to the node's own plane, where the painter stands.</summary>
    private Matrix3x2 Unit
    {
        get
        {
            // Here the sparks take on all scaling and turning of the node; on a canvas, world
            // units only have to become pixels.
            if (ScaleWithParents)
                return Matrix3x2.CreateScale(Node.Up<Canvas>() is { } canvas && Node.Box != null ? canvas.PixelsPerUnit : 1);
            var world = Flat(Node.World);
            // The node's own scale and world rotation, multiplied by the inverse of the whole
            // world matrix, cancel what the parents scale. With own scale 2 under a parent of 3
            // the world scale is 6, Unit is 2 / 6, and 2 is left on the screen's side.
            var own = Matrix3x2.CreateScale(Node.LocalScale.X, Node.LocalScale.Y)
                * Matrix3x2.CreateRotation(MathF.Atan2(world.M12, world.M11));
            // The translation is cleared because sparks are kept relative to the node. A matrix
            // without an inverse, as with scale 0, gives the zero matrix, which shrinks each quad
            // to a point.
            return Matrix3x2.Invert(world with { M31 = 0, M32 = 0 }, out var back) ? own * back : default;
        }
    }

    private static Matrix3x2 Flat(in Matrix4x4 m) => new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42);

    private static Rect Turned(Rect area, in Matrix3x2 by)
    {
        var (a, b) = (Vector2.Transform(new(area.X, area.Y), by), Vector2.Transform(new(area.X + area.Width, area.Y + area.Height), by));
        return new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Abs(a.X - b.X), Math.Abs(a.Y - b.Y));
    }

    private Color Shade(float part)
    {
        var end = EndColor == default ? Color with { A = 0 } : EndColor;
        float Mix(float from, float to) => from + (to - from) * part;
        return new(Mix(Color.R, end.R), Mix(Color.G, end.G), Mix(Color.B, end.B), Mix(Color.A, end.A));
    }

    private void Emit(float delta)
    {
        // Only the part of the step within Duration counts: at Rate 10 with 0.05 s left, a step of
        // 0.2 s adds 0.5 sparks, not 2.
        _owed += Rate * Math.Clamp(Duration - _time, 0, delta);
        _time += delta;
        // The debt shrinks even when the limit is reached, so surplus sparks are dropped and not
        // made up for later.
        for (; _owed >= 1; _owed--)
            if (_sparks.Count < Most)
            {
                // 90 degrees is straight up; a Spread of 60 gives angles from 60 to 120.
                var angle = (90 + (_random.NextSingle() - 0.5f) * Spread) * MathF.PI / 180;
                _sparks.Add(new() { Speed = Speed * new Vector2(MathF.Cos(angle), MathF.Sin(angle)) });
            }

        if (_time < Duration)
            return;
        (_time, _running) = (0, Loop);
        // Added to the remaining fraction, and emitted on the next call.
        if (Loop)
            _owed += Burst;
    }

    private IEnumerable<Particles> Below(bool children) => children ? Node.AllDown<Particles>().Where(p => p != this) : [];
}

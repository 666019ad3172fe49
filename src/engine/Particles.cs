/*
 * A small particle system simulated on the processor. Play resets the clock and owes the burst;
 * each Animate call then ages and moves the living sparks and, while running, lets Emit turn
 * elapsed time into new ones. Stop only ends emission, whereas disabling the component also drops
 * the sparks at once. Positions start at zero and are never tied to the node here.
 */
namespace Engine;

/// <summary>Throws pictures out of its node. They leave along its own upright, spread evenly over <see cref="Spread"/> degrees.</summary>
public sealed class Particles : Drawable, IAnimated
{
    /// <summary>
    /// Cap on living sparks per component; Emit discards what it owes beyond this.
    /// </summary>
    private const int Most = 1000;

    public Sprite? Sprite;
    public float Duration = 1, Lifetime = 1, Rate = 10, Speed = 1, Spread = 360, Gravity;
    public int Burst;
    public Vector2 Sizes = new(1, 0);                                      // first and last size, as part of the picture's own
    public Color EndColor;                                                 // none: fades out
    public bool Loop;
    public bool ScaleWithParents;                                          // false: only the node's own scale counts
    public MaskMode Masked;
    public Rect? Clip;                                                     // world rectangle

    private readonly List<Spark> _sparks = [];
    private readonly Random _random = new();
    /// <summary>
    /// _time is the place within the present Duration; _owed counts sparks still to throw,
    /// fractions included, so low rates work at high frame rates.
    /// </summary>
    private float _time, _owed;
    private bool _running;

    private struct Spark
    {
        public Vector2 At, Speed;
        public float Age;
    }

    public bool Playing => _running || _sparks.Count > 0;

    public void Play(bool children = true)
    {
        (_time, _owed, _running) = (0, Burst, true);
        // The list already holds the whole subtree, so passing false keeps deeper ones from being
        // restarted repeatedly.
        foreach (var other in Below(children))
            other.Play(false);
    }

    public void Stop(bool children = true)                                 // living ones run out
    {
        _running = false;
        foreach (var other in Below(children))
            other.Stop(false);
    }

    private IEnumerable<Particles> Below(bool children) => children ? Node.AllDown<Particles>().Where(p => p != this) : [];

    /// <summary>
    /// Components below get their own OnEnabled, so this one starts only itself.
    /// </summary>
    protected override void OnEnabled() => Play(children: false);

    protected override void OnDisabled()
    {
        _running = false;
        _sparks.Clear();
    }

    void IAnimated.Animate(float delta)
    {
        // Backwards, because RemoveAt shifts only the entries already visited.
        for (var i = _sparks.Count - 1; i >= 0; i--)
        {
            // Spark is a struct: this is a copy, and the changes are lost unless it is written
            // back.
            var spark = _sparks[i];
            spark.Age += delta;
            spark.Speed.Y -= Gravity * delta;
            spark.At += spark.Speed * delta;
            if (spark.Age < Lifetime)
                _sparks[i] = spark;
            else
                _sparks.RemoveAt(i);
        }
        // After the movement, so new sparks begin at age 0 without a step.
        if (_running)
            Emit(delta);
    }

    private void Emit(float delta)
    {
        // A frame that overruns the end earns only the remainder: with Rate 10, Duration 1, _time
        // 0.95 and delta 0.1 it adds 0.5, not 1.
        _owed += Rate * Math.Min(delta, Duration - _time);
        _time += delta;
        // The count falls even when the cap blocks a spark, so no backlog bursts out later. A
        // remainder below 1 waits for the next frame.
        for (; _owed >= 1; _owed--)
            if (_sparks.Count < Most)
            {
                // 90 degrees is straight up; a Spread of 60 gives angles from 60 to just under
                // 120.
                var angle = (90 + (_random.NextSingle() - 0.5f) * Spread) * MathF.PI / 180;
                _sparks.Add(new() { Speed = Speed * new Vector2(MathF.Cos(angle), MathF.Sin(angle)) });
            }

        if (_time < Duration)
            return;
        (_time, _running) = (0, Loop);
        // This burst leaves on the next frame, since the loop above has already run.
        if (Loop)
            _owed += Burst;
    }
}

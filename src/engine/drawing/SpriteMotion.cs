namespace Engine;

/// <summary>
/// What of a sprite moves by itself. All is measured in pixels of its picture, from the lower left.
/// </summary>
public sealed record SpriteMotion
{
    /// <summary>How far the wind moves its top to and fro, while its foot stands.</summary>
    public float Lean;

    /// <summary>How far its right end flutters.</summary>
    public float Flutter;

    /// <summary>Its pictures are shown in turn, all of them in so many seconds; they stand side by side, so many pixels apart.</summary>
    public (int Count, float Step, float Seconds) Frames = (1, 0, 1);

    /// <summary>The lower edge of cloth that hangs in it, how high the part is that moves, and by how much.</summary>
    public (Vector2 From, Vector2 To, float High, float By) Hem;

    /// <summary>From where smoke rises.</summary>
    public Vector2? Smoke;

    /// <summary>It turns round a point, in the plane of two directions that are at right angles in the scene.</summary>
    public (Vector2 Middle, Vector2 Across, Vector2 Up) Wheel;

    internal IEnumerable<(string Name, float[] Numbers)> Fields()
    {
        if (Lean != 0)
            yield return ("lean", [Lean]);
        if (Flutter != 0)
            yield return ("flutter", [Flutter]);
        if (Frames.Count > 1)
            yield return ("frames", [Frames.Count, Frames.Step, Frames.Seconds]);
        if (Hem is ({ } from, { } to, > 0 and var high, var by))
            yield return ("hem", [from.X, from.Y, to.X, to.Y, high, by]);
        if (Smoke is { } smoke)
            yield return ("smoke", [smoke.X, smoke.Y]);
        if (Wheel is ({ } middle, { } across, { } up) && across != default)
            yield return ("wheel", [middle.X, middle.Y, across.X, across.Y, up.X, up.Y]);
    }

    /// <summary>None if there is no such field.</summary>
    internal SpriteMotion? With(string name, float[] n) => (name, n.Length) switch
    {
        ("lean", 1) => this with { Lean = n[0] },
        ("flutter", 1) => this with { Flutter = n[0] },
        ("frames", 3) when n[0] >= 1 && n[2] > 0 => this with { Frames = ((int)n[0], n[1], n[2]) },
        ("hem", 6) when n[4] > 0 => this with { Hem = (new(n[0], n[1]), new(n[2], n[3]), n[4], n[5]) },
        ("smoke", 2) => this with { Smoke = new(n[0], n[1]) },
        ("wheel", 6) => this with { Wheel = (new(n[0], n[1]), new(n[2], n[3]), new(n[4], n[5])) },
        _ => null,
    };
}

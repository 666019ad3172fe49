namespace Engine;

/// <summary>How what the mouse is over is drawn larger, from its middle, and lighter. Words stay where they are, and as they are.</summary>
internal readonly record struct Lift(Vector2 Middle, float Size, float Light)
{
    private const float MostLight = 0.06f, Growth = 4, Least = 0.02f, Most = 0.04f, Longest = 400, Whole = 0.01f;

    private static readonly Material _lighter = new(Shaders.Lighter);

    /// <summary>For a box that lies flat in the window, by a share from 0 to 1. Long rows don't grow: they fill their list.</summary>
    public static Lift Of(Rect box, in Matrix3x2 toPixels, float share)
    {
        var longest = Math.Max(box.Width, box.Height);
        return new(Vector2.Transform(new(box.X + box.Width / 2, box.Y + box.Height / 2), toPixels),
            longest > Longest ? 1 : 1 + share * Math.Clamp(Growth / longest, Least, Most), share * MostLight);
    }

    /// <summary>Changes the quads from <paramref name="first"/> on. Those with a material of their own may be cut by it, and get no
    /// light.</summary>
    public void Raise(List<Quad> quads, int first)
    {
        for (var (i, end) = (first, quads.Count); i < end; i++)
        {
            var q = quads[i];
            q = quads[i] = q with { A = Moved(q.A), B = Moved(q.B), C = Moved(q.C), D = Moved(q.D), Clip = Wider(q.Clip) };
            if (q.Material == null)
                quads.Add(q with { A = Faint(q.A), B = Faint(q.B), C = Faint(q.C), D = Faint(q.D), Material = _lighter });
        }
    }

    private Vertex Moved(Vertex vertex) => vertex with { At = new(Moved(vertex.At.X, Middle.X), Moved(vertex.At.Y, Middle.Y)) };

    /// <summary>What stood on whole pixels does so again, or its edge would blur.</summary>
    private float Moved(float at, float middle)
    {
        var moved = middle + (at - middle) * Size;
        return Math.Abs(at - MathF.Round(at)) < Whole ? MathF.Round(moved) : moved;
    }

    /// <summary>Nothing is cut off that wasn't before.</summary>
    private Rect? Wider(Rect? clip) => clip is not { } area ? null
        : new(Middle.X + (area.X - Middle.X) * Size, Middle.Y + (area.Y - Middle.Y) * Size, area.Width * Size, area.Height * Size);

    private Vertex Faint(Vertex vertex) => vertex with { Color = vertex.Color with { A = vertex.Color.A * Light } };
}

namespace Engine;

/// <summary>Cuts upright quads at their clip rectangle, so that a list with its frame still is one draw call.</summary>
internal static class Clipping
{
    /// <summary>False if nothing is left. A turned quad keeps its clip for the graphics card.</summary>
    public static bool Cut(ref Quad quad, ref Rect? clip)
    {
        var area = clip!.Value;
        var (a, b, c, d) = (quad.A.At, quad.B.At, quad.C.At, quad.D.At);
        var (low, high) = (Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
        var (from, to) = (new Vector2(area.X, area.Y), new Vector2(area.X + area.Width, area.Y + area.Height));
        if (!(low.X < to.X && low.Y < to.Y && high.X > from.X && high.Y > from.Y))
            return false;
        if (low.X >= from.X && low.Y >= from.Y && high.X <= to.X && high.Y <= to.Y)
        {
            clip = null;
            return true;
        }
        if (a.X != b.X || b.Y != c.Y || c.X != d.X || d.Y != a.Y)
            return true;

        var (first, last) = (Vector2.Clamp(a, from, to), Vector2.Clamp(c, from, to));
        var (low2, high2) = ((first - a) / (c - a), (last - a) / (c - a));
        quad = Part(quad, low2, high2);
        clip = null;
        return true;
    }

    /// <summary>What lies between two points of a quad, given from 0 to 1.</summary>
    public static Quad Part(in Quad quad, Vector2 low, Vector2 high) =>
        quad with
        {
            A = Mix(quad, low.X, low.Y),
            B = Mix(quad, low.X, high.Y),
            C = Mix(quad, high.X, high.Y),
            D = Mix(quad, high.X, low.Y),
        };

    private static Vertex Mix(in Quad quad, float x, float y) => Mix(Mix(quad.A, quad.D, x), Mix(quad.B, quad.C, x), y);

    private static Vertex Mix(in Vertex from, in Vertex to, float share)
    {
        var color = Vector4.Lerp(Parts(from.Color), Parts(to.Color), share);
        return new(Vector2.Lerp(from.At, to.At, share), Vector2.Lerp(from.Uv, to.Uv, share), new(color.X, color.Y, color.Z, color.W));
    }

    private static Vector4 Parts(Color color) => new(color.R, color.G, color.B, color.A);
}

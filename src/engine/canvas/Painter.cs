namespace Engine;

/// <summary>Where graphics put their quads while a canvas is drawn.</summary>
internal sealed class Painter
{
    public readonly List<Quad> Quads = [];
    public Matrix3x2 ToPixels;                                            // from the node's plane to pixels of the window or target
    public float Factor = 1, Opacity = 1, Brightness = 1, Blue;
    public Rect? Clip;
    public bool IsLive;                                                   // what is kept stands still

    private readonly List<Vertex> _edited = [];

    /// <summary>World to pixels, and the size of the window or target.</summary>
    public Matrix4x4 View { get; private set; }
    public Vector2 Size { get; private set; }

    /// <summary>Neither turned nor scaled beyond the canvas: glyphs can stand exactly on pixels.</summary>
    public bool Upright { get; private set; }

    public void Begin(in Matrix4x4 view, Vector2 size)
    {
        (View, Size) = (view, size);
        Quads.Clear();
    }

    /// <summary>Whether any of a quad lies in the picture.</summary>
    public bool Shows(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        var (low, high) = (Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
        return low.X < Size.X && low.Y < Size.Y && high.X > 0 && high.Y > 0;
    }

    public void Place(in Matrix4x4 toPixels, float factor, float opacity, Rect? clip)
    {
        ToPixels = new(toPixels.M11, toPixels.M12, toPixels.M21, toPixels.M22, toPixels.M41, toPixels.M42);
        Factor = factor;
        Opacity = opacity;
        Clip = clip;
        Upright = Math.Abs(ToPixels.M12) + Math.Abs(ToPixels.M21) < 0.001f && Math.Abs(ToPixels.M11 / factor - 1) < 0.002f
            && Math.Abs(ToPixels.M22 / factor - 1) < 0.002f;
    }

    /// <summary>The same rectangle with its edges between pixels: others lose the last line of a frame.</summary>
    public Rect Sharp(Rect box)
    {
        if (!Upright)
            return box;
        var from = Whole(Vector2.Transform(new(box.X, box.Y), ToPixels));
        var to = Whole(Vector2.Transform(new(box.X + box.Width, box.Y + box.Height), ToPixels));
        to = Vector2.Max(to, from + Vector2.One);                          // the thinnest line is seen, too
        var (at, size) = ((from - ToPixels.Translation) / Factor, (to - from) / Factor);
        return new(at.X, at.Y, size.X, size.Y);
    }

    /// <summary>Halves, or what is nearly one, always go up: else rows at equal distances would not look so.</summary>
    public static float Whole(float at) => MathF.Floor(at + 0.51f);

    private static Vector2 Whole(Vector2 at) => new(Whole(at.X), Whole(at.Y));

    public Color Fade(Color color)
    {
        var light = Light.Shade(Brightness, Blue);
        return new(color.R * light.R, color.G * light.G, color.B * light.B, color.A * Opacity);
    }

    /// <summary>A rectangle of the node's plane with a part of a texture.</summary>
    public void Add(Rect at, Rect uv, Color color, Texture? texture, Material? material)
    {
        var (right, top, u, v) = (at.X + at.Width, at.Y + at.Height, uv.X + uv.Width, uv.Y + uv.Height);
        Add(new(at.X, at.Y), new(at.X, top), new(right, top), new(right, at.Y), new(uv.X, uv.Y), new(uv.X, v), new(u, v),
            new(u, uv.Y), color, texture, material);
    }

    public void Add(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 ua, Vector2 ub, Vector2 uc, Vector2 ud, Color color,
        Texture? texture, Material? material)
    {
        color = Fade(color);
        var quad = new Quad(At(a, ua, color), At(b, ub, color), At(c, uc, color), At(d, ud, color), texture, material, Clip);
        Quads.Add(quad);
        if (texture is RenderTexture picture && Shows(quad.A.At, quad.B.At, quad.C.At, quad.D.At))
            picture.Seen = Runtime.Current.FrameNumber;
    }

    private Vertex At(Vector2 at, Vector2 uv, Color color) => new(Vector2.Transform(at, ToPixels), uv, color);

    /// <summary>Lets an editor change the quads added since <paramref name="first"/>; it sees them in the node's plane.</summary>
    public void Edit(IVertexEdit editor, int first)
    {
        if (first == Quads.Count || !Matrix3x2.Invert(ToPixels, out var back))
            return;
        _edited.Clear();
        for (var i = first; i < Quads.Count; i++)
        {
            var q = Quads[i];
            _edited.AddRange([Moved(q.A, back), Moved(q.B, back), Moved(q.C, back), Moved(q.D, back)]);
        }
        editor.Edit(_edited);
        for (var (i, v) = (first, 0); i < Quads.Count && v + 3 < _edited.Count; i++, v += 4)
            Quads[i] = Quads[i] with
            {
                A = Shown(_edited[v]),
                B = Shown(_edited[v + 1]),
                C = Shown(_edited[v + 2]),
                D = Shown(_edited[v + 3]),
            };
    }

    private static Vertex Moved(Vertex vertex, Matrix3x2 by) => vertex with { At = Vector2.Transform(vertex.At, by) };

    private Vertex Shown(Vertex vertex) => Moved(vertex, ToPixels) with { Color = Fade(vertex.Color) };
}

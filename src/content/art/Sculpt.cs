/*
 * Models small 3D figures from soft primitives and renders them to bitmaps by marching rays
 * through a signed distance field. Model bakes its current transform into each Prim as it is
 * added, and Sculptor.Render takes a snapshot of that list, so a model must be complete before it
 * is rendered. Render sorts the prims into three Grids, finds surfaces with Field, colours them
 * with Surface and Shade, then adds outlines from depth and averages the samples into a Pic. Noise
 * supplies repeatable randomness for surface bumps and for tiling patterns.
 */
using System.Numerics;
using SkiaSharp;

namespace Art;

/// <summary>A surface: one colour, or a paint function of the primitive's local point.</summary>
public sealed class Mat(Vector3 color, float gloss = 0.15f)
{
    /// <summary>
    /// Holds display-style values from 0 to 1; Surface squares them before lighting and Tone takes
    /// the square root afterwards.
    /// </summary>
    public Vector3 Color = color;
    public float Gloss = gloss;
    /// <summary>
    /// Glow blends from lit colour at 0 to unlit colour at 1. Bump scales how far Noise.Slope tilts
    /// the normal, and 0 skips that work.
    /// </summary>
    public float Glow, Bump, Grain = 10;
    /// <summary>
    /// Replaces Color when set. The point is measured along the primitive's own axes from its C, in
    /// scaled model units, so a pattern grows finer relative to the shape when the model is scaled
    /// up. Render calls it from several threads at once, so it must not change shared state.
    /// </summary>
    public Func<Vector3, Vector3>? Paint;

    public static implicit operator Mat(string hex) => new(Hex(hex));

    /// <summary>
    /// Parses with or without '#': "#ff8000" gives about (1, 0.502, 0). Digits above the lowest six
    /// are masked away.
    /// </summary>
    public static Vector3 Hex(string s)
    {
        int v = Convert.ToInt32(s.TrimStart('#'), 16);
        return new Vector3((v >> 16 & 255) / 255f, (v >> 8 & 255) / 255f, (v & 255) / 255f);
    }
}

public enum Shape : byte { Ball, Limb, Box, Ring, Cone, Gable }

/// <summary>
/// A placed primitive in model space with its scale already applied. C is the origin of its local
/// frame and X, Y, Z are unit axes. S depends on the shape: radii for Ball, both radii and length
/// for Limb, core half sizes for Box, ring and tube radius for Ring, both radii and half height for
/// Cone, and half length, half width and height for Gable. R is rounding added outside S, K the
/// blend width, and Bound a radius around C that must enclose the shape, since culling relies on
/// it.
/// </summary>
public struct Prim
{
    public Shape Shape;
    public Vector3 C, X, Y, Z, S;
    public float R, K, Bound;
    public Mat M;
}

/// <summary>A figure made of soft solid shapes. Model space: x right, y away from the viewer, z up, ground z = 0.</summary>
public sealed class Model
{
    public readonly List<Prim> Prims = [];
    public Matrix4x4 T = Matrix4x4.Identity;
    private readonly Stack<Matrix4x4> _stack = new();

    /// <summary>
    /// Matrices here act on row vectors, so the leftmost applies first: roll, pitch, yaw, then the
    /// move, then the parent transform. Angles are in radians. Each Push needs its own Pop, or
    /// later parts inherit this placement.
    /// </summary>
    public Model Push(Vector3 at, float pitch = 0, float roll = 0, float yaw = 0)
    {
        _stack.Push(T);
        T = Matrix4x4.CreateRotationY(roll) * Matrix4x4.CreateRotationX(pitch) * Matrix4x4.CreateRotationZ(yaw) * Matrix4x4.CreateTranslation(at) * T;
        return this;
    }

    /// <summary>
    /// Changes T without saving it, so call it after Push and let the matching Pop undo it.
    /// </summary>
    public Model Scale(float s) { T = Matrix4x4.CreateScale(s) * T; return this; }

    public void Pop() => T = _stack.Pop();

    private void Add(Shape shape, Vector3 c, Matrix4x4 rot, Vector3 size, float r, float bound, Mat m, float k)
    {
        var t = rot * Matrix4x4.CreateTranslation(c) * T;
        // The scale is read from the X axis alone and applied to all sizes, which holds because
        // Push and Scale keep scaling uniform. After Scale(2), a ball of radius 0.5 is stored with
        // S and Bound of 1, and its blend width doubles too.
        float s = Vector3.TransformNormal(Vector3.UnitX, t).Length();
        Prims.Add(new Prim
        {
            Shape = shape,
            M = m,
            K = k * s,
            S = size * s,
            R = r * s,
            Bound = bound * s,
            C = t.Translation,
            X = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitX, t)),
            Y = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitY, t)),
            Z = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, t)),
        });
    }

    private static Matrix4x4 Rot(Vector3 e) => Matrix4x4.CreateRotationX(e.X) * Matrix4x4.CreateRotationY(e.Y) * Matrix4x4.CreateRotationZ(e.Z);

    /// <summary>
    /// Builds a rotation whose Z axis points along d. The helper axis switches from Y to X when d
    /// is nearly parallel to Y, because that cross product would shrink towards zero. A zero d has
    /// no direction and gives NaN, so the two ends of a Limb or Cone must differ.
    /// </summary>
    private static Matrix4x4 Along(Vector3 d)
    {
        d = Vector3.Normalize(d);
        var x = Vector3.Normalize(Vector3.Cross(MathF.Abs(d.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY, d));
        var y = Vector3.Cross(d, x);
        return new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, d.X, d.Y, d.Z, 0, 0, 0, 0, 1);
    }

    public void Ball(Vector3 c, Vector3 r, Mat m, float k = 0, Vector3 e = default) =>
        Add(Shape.Ball, c, Rot(e), r, 0, MathF.Max(r.X, MathF.Max(r.Y, r.Z)), m, k);

    public void Ball(Vector3 c, float r, Mat m, float k = 0) => Ball(c, new Vector3(r), m, k);

    public void Limb(Vector3 a, Vector3 b, float ra, float rb, Mat m, float k = 0)
    {
        float h = (b - a).Length();
        // The origin is end a rather than the middle, so Bound has to span the full length plus
        // the larger radius.
        Add(Shape.Limb, a, Along(b - a), new Vector3(ra, rb, h), 0, h + MathF.Max(ra, rb), m, k);
    }

    /// <summary>
    /// The rounding is taken off the core and added back by Dist, so the outer size stays at half:
    /// 0.5 with round 0.1 is a 0.4 core plus 0.1.
    /// </summary>
    public void Box(Vector3 c, Vector3 half, float round, Mat m, float k = 0, Vector3 e = default) =>
        Add(Shape.Box, c, Rot(e), half - new Vector3(round), round, half.Length(), m, k);

    public void Ring(Vector3 c, float big, float small, Mat m, float k = 0, Vector3 e = default) =>
        Add(Shape.Ring, c, Rot(e), new Vector3(big, small, 0), 0, big + small, m, k);

    /// <summary>Triangular prism on a floor: half length along x, half width along y, height.</summary>
    public void Gable(Vector3 c, float length, float width, float height, Mat m) =>
        Add(Shape.Gable, c, Matrix4x4.Identity, new Vector3(length, width, height), 0, MathF.Sqrt(length * length + MathF.Max(width * width, height * height)), m, 0);

    /// <summary>Truncated cone from a to b with flat ends.</summary>
    public void Cone(Vector3 a, Vector3 b, float ra, float rb, float round, Mat m, float k = 0)
    {
        float h = (b - a).Length() / 2;
        Add(Shape.Cone, (a + b) / 2, Along(b - a), new Vector3(ra - round, rb - round, h - round), round, h + MathF.Max(ra, rb), m, k);
    }
}

public sealed class Camera
{
    /// <summary>
    /// Pitch is how far the view looks down, in radians; it must not be 0 with Ground on, as the
    /// ground distance divides by its sine. Scale is output pixels per model unit.
    /// </summary>
    public float Pitch = 30 * MathF.PI / 180, Scale = 50;
    public bool Ground = true;
    /// <summary>Radius of a soft round shadow under a figure; 0 = the true cast shadow.</summary>
    public float Blob;
    /// <summary>
    /// Outline strength. At 0.5 a silhouette sample is blended 0.8 of the way to its dark line
    /// colour, and from 0.625 upwards the blend is full.
    /// </summary>
    public float Line = 0.5f;
    /// <summary>
    /// Samples per pixel side, so 3 means 9 samples per pixel and nine times the marching work of
    /// 1.
    /// </summary>
    public int SS = 3;
    /// <summary>
    /// Puts the ground shadow into Pic.Shadow instead of the main bitmap.
    /// </summary>
    public bool Apart;
    /// <summary>
    /// Unit vector pointing towards the light. Z must be above 0 for the shadow projection, and it
    /// must not be exactly vertical, because the sun grid's axis comes from a cross product with
    /// the vertical.
    /// </summary>
    public Vector3 Light = Vector3.Normalize(new Vector3(-0.62f, -0.55f, 0.95f));
    public float ShadowAlpha = 0.36f;
}

/// <summary>A finished picture with its foot point (the model's origin).</summary>
public sealed record Pic(SKBitmap Bitmap, int FootX, int FootY)
{
    /// <summary>The cast shadow, when it was asked for apart; same size and foot point.</summary>
    public SKBitmap? Shadow;

    /// <summary>Distance from the viewer per pixel, for pictures that cover each other.</summary>
    public float[] Depth = [];

    private SKImage? _image;
    public SKImage Image => _image ??= SKImage.FromBitmap(Bitmap);
}

public static class Sculptor
{
    private static readonly Vector3 Sun = new(1.06f, 1.0f, 0.90f), Sky = new(0.60f, 0.68f, 0.86f), Bounce = new(0.42f, 0.36f, 0.34f);

    /// <summary>
    /// Looks at the prims along W and bins their indices into square cells on the U, V plane. A ray
    /// running along W stays in one cell, so a single lookup serves the whole ray. Indices stay in
    /// ascending order within a cell, which Field and Surface need because blending depends on the
    /// order of adding.
    /// </summary>
    private sealed class Grid
    {
        public Vector3 U, V, W;
        public float U0, V0, Inv;
        public int Nu, Nv;
        public int[][] Cells = [];

        public Grid(Prim[] prims, Vector3 u, Vector3 v, Vector3 w, float cell, float margin)
        {
            (U, V, W, Inv) = (u, v, w, 1 / cell);
            float u1 = float.MinValue, v1 = float.MinValue;
            U0 = V0 = float.MaxValue;
            foreach (ref var p in prims.AsSpan())
            {
                // The disc is widened by half the blend width, since blending swells a surface
                // past its own bound, and by a margin for samples taken beside the ray.
                float a = Vector3.Dot(p.C, u), b = Vector3.Dot(p.C, v), r = p.Bound + p.K * 0.5f + margin;
                U0 = MathF.Min(U0, a - r); u1 = MathF.Max(u1, a + r);
                V0 = MathF.Min(V0, b - r); v1 = MathF.Max(v1, b + r);
            }
            Nu = (int)((u1 - U0) * Inv) + 1;
            Nv = (int)((v1 - V0) * Inv) + 1;
            var lists = new List<int>?[Nu * Nv];
            for (int i = 0; i < prims.Length; i++)
            {
                float a = Vector3.Dot(prims[i].C, u) - U0, b = Vector3.Dot(prims[i].C, v) - V0, r = prims[i].Bound + prims[i].K * 0.5f + margin;
                for (int y = Math.Max(0, (int)((b - r) * Inv)); y <= Math.Min(Nv - 1, (int)((b + r) * Inv)); y++)
                    for (int x = Math.Max(0, (int)((a - r) * Inv)); x <= Math.Min(Nu - 1, (int)((a + r) * Inv)); x++)
                    {
                        // Distance from the disc's centre to the nearest edge of the cell, 0 when
                        // inside its span. With cells of size 1 and a = 0.5, cell 2 gives 1.5.
                        // This drops the corner cells of the square range that the disc does not
                        // touch.
                        float dx = MathF.Max(0, MathF.Max(x / Inv - a, a - (x + 1) / Inv)), dy = MathF.Max(0, MathF.Max(y / Inv - b, b - (y + 1) / Inv));
                        if (dx * dx + dy * dy <= r * r)
                            (lists[y * Nu + x] ??= []).Add(i);
                    }
            }
            Cells = [.. lists.Select(l => l?.ToArray() ?? [])];
        }

        /// <summary>
        /// Outside the grid the list is empty, which callers take as nothing nearby.
        /// </summary>
        public int[] At(Vector3 p)
        {
            int x = (int)((Vector3.Dot(p, U) - U0) * Inv), y = (int)((Vector3.Dot(p, V) - V0) * Inv);
            return x < 0 || y < 0 || x >= Nu || y >= Nv ? [] : Cells[y * Nu + x];
        }
    }

    /// <summary>
    /// Returns the signed distance to one primitive, negative inside. The point is first turned
    /// into local axes, and since these have unit length the result is in model units.
    /// </summary>
    private static float Dist(in Prim p, Vector3 at)
    {
        var q = at - p.C;
        q = new Vector3(Vector3.Dot(q, p.X), Vector3.Dot(q, p.Y), Vector3.Dot(q, p.Z));
        switch (p.Shape)
        {
            case Shape.Ball:
                if (p.S.X == p.S.Y && p.S.X == p.S.Z) return q.Length() - p.S.X;
                // Estimates the distance to an ellipsoid; it is exact on the axes: radii (2, 1, 1)
                // and q = (4, 0, 0) give k0 = 2, k1 = 1 and a distance of 2. Near the centre k1
                // approaches 0, so the smallest radius is returned as the depth instead of
                // dividing.
                float k0 = (q / p.S).Length(), k1 = (q / (p.S * p.S)).Length();
                return k1 < 1e-6f ? -MathF.Min(p.S.X, MathF.Min(p.S.Y, p.S.Z)) : k0 * (k0 - 1) / k1;
            case Shape.Limb:
                {
                    // k tells which part is nearest: below 0 the ball at the start, above a times
                    // the length the ball at the end, otherwise the slanted side. With equal radii
                    // b is 0 and a is 1, so this reduces to a plain capsule with k = q.Z.
                    float l = MathF.Sqrt(q.X * q.X + q.Y * q.Y), b = (p.S.X - p.S.Y) / p.S.Z, a = MathF.Sqrt(MathF.Max(0, 1 - b * b)), k = -b * l + a * q.Z;
                    if (k < 0) return q.Length() - p.S.X;
                    if (k > a * p.S.Z) return MathF.Sqrt(l * l + (q.Z - p.S.Z) * (q.Z - p.S.Z)) - p.S.Y;
                    return l * a + q.Z * b - p.S.X;
                }
            case Shape.Box:
                {
                    var d = Vector3.Abs(q) - p.S;
                    // The first term measures outside the core and the second inside it, so one of
                    // them is 0. Core 0.4, rounding 0.1 and q = (0.7, 0, 0) give 0.3 + 0 - 0.1 =
                    // 0.2.
                    return Vector3.Max(d, Vector3.Zero).Length() + MathF.Min(MathF.Max(d.X, MathF.Max(d.Y, d.Z)), 0) - p.R;
                }
            case Shape.Gable:
                {
                    // Distance to the roof plane through eave and ridge, with Abs folding both
                    // sides into one. The maximum with the end walls and floor keeps the part
                    // inside them all; beyond an edge it may fall short of the true distance,
                    // which costs extra steps but cannot overshoot.
                    float slope = (MathF.Abs(q.Y) * p.S.Z + q.Z * p.S.Y - p.S.Y * p.S.Z) / MathF.Sqrt(p.S.Y * p.S.Y + p.S.Z * p.S.Z);
                    return MathF.Max(MathF.Max(MathF.Abs(q.X) - p.S.X, -q.Z), slope);
                }
            case Shape.Ring:
                {
                    float l = MathF.Sqrt(q.X * q.X + q.Y * q.Y) - p.S.X;
                    return MathF.Sqrt(l * l + q.Z * q.Z) - p.S.Y;
                }
            default:
                {
                    float l = MathF.Sqrt(q.X * q.X + q.Y * q.Y), h = p.S.Z, r1 = p.S.X, r2 = p.S.Y;
                    // (cax, cay) leads to the nearer flat end and (cbx, cby) to the closest point
                    // on the slanted side. The shorter one is the distance, negative only when the
                    // point is inside both.
                    float cax = l - MathF.Min(l, q.Z < 0 ? r1 : r2), cay = MathF.Abs(q.Z) - h;
                    float k2x = r2 - r1, k2y = 2 * h, t = Math.Clamp(((r2 - l) * k2x + (h - q.Z) * k2y) / (k2x * k2x + k2y * k2y), 0, 1);
                    float cbx = l - r2 + k2x * t, cby = q.Z - h + k2y * t;
                    float s = cbx < 0 && cay < 0 ? -1 : 1;
                    return s * MathF.Sqrt(MathF.Min(cax * cax + cay * cay, cbx * cbx + cby * cby)) - p.R;
                }
        }
    }

    /// <summary>
    /// Joins the listed prims into one distance, 1e9 when the list is empty. A prim's K blends it
    /// with all that came before it, so the order of adding changes the shape.
    /// </summary>
    private static float Field(Prim[] prims, int[] list, Vector3 at)
    {
        float d = 1e9f;
        foreach (int i in list)
        {
            ref var p = ref prims[i];
            // A prim whose bound lies further off than d plus K cannot change the result, so Dist
            // is skipped. A reach of 0 or less, deep inside a shape, must not be squared, as the
            // comparison would lose its sign.
            float reach = d + p.Bound + p.K;
            if (reach > 0 && Vector3.DistanceSquared(at, p.C) > reach * reach) continue;
            float e = Dist(p, at);
            if (p.K > 0)
            {
                // A smooth minimum: h is 1 where both distances are equal and 0 once they differ
                // by K. With d = e = 0.1 and K = 0.1 the result is 0.075, a fillet of K / 4.
                float h = MathF.Max(p.K - MathF.Abs(d - e), 0) / p.K;
                d = MathF.Min(d, e) - h * h * p.K * 0.25f;
            }
            else if (e < d)
                d = e;
        }
        return d;
    }

    /// <summary>
    /// Walks the prims as Field does but carries the material along. The blend formula has to stay
    /// the same as in Field, or colour seams drift away from the shape's joints. The first prim
    /// gets weight 1 because d starts at 1e9.
    /// </summary>
    private static (Vector3 Color, float Gloss, float Glow, float Bump) Surface(Prim[] prims, int[] list, Vector3 at)
    {
        float d = 1e9f, gloss = 0, glow = 0, bump = 0;
        var c = Vector3.Zero;
        foreach (int i in list)
        {
            ref var p = ref prims[i];
            float e = Dist(p, at), w;
            if (p.K > 0)
            {
                // Where both distances are equal m is 0.5 and the materials mix evenly; at a
                // difference of K the nearer one takes all.
                float h = MathF.Max(p.K - MathF.Abs(d - e), 0) / p.K, m = h * h * 0.5f;
                w = e < d ? 1 - m : m;
                d = MathF.Min(d, e) - h * h * p.K * 0.25f;
            }
            else
            {
                w = e < d ? 1 : 0;
                d = MathF.Min(d, e);
            }
            if (w < 0.01f) continue;
            var q = at - p.C;
            var col = p.M.Paint?.Invoke(new Vector3(Vector3.Dot(q, p.X), Vector3.Dot(q, p.Y), Vector3.Dot(q, p.Z))) ?? p.M.Color;
            c = Vector3.Lerp(c, col, w);
            gloss += (p.M.Gloss - gloss) * w;
            glow += (p.M.Glow - glow) * w;
            bump += (p.M.Bump - bump) * w;
        }
        return (c * c, gloss, glow, bump);
    }

    /// <summary>
    /// Marches towards the light and returns 1 for lit down to 0 for full shadow. The list is
    /// looked up once, which is valid only while dir runs along the grid's W axis.
    /// </summary>
    private static float Shade(Prim[] prims, Grid grid, Vector3 at, Vector3 dir)
    {
        var list = grid.At(at);
        if (list.Length == 0) return 1;
        float far = float.MinValue, here = Vector3.Dot(at, grid.W), res = 1, t = 0.04f;
        // Past the last bound along the ray nothing can block the light, so the loop stops there.
        foreach (int i in list) far = MathF.Max(far, Vector3.Dot(prims[i].C, grid.W) + prims[i].Bound);
        for (int n = 0; n < 16 && here + t < far; n++)
        {
            float d = Field(prims, list, at + dir * t);
            // Compares the clearance with a width that grows with distance, so shadows soften
            // further from what casts them. A grazing ray with d = 0 gives 0.5, and a clearance of
            // the full width gives 1.
            res = MathF.Min(res, 0.5f + 0.5f * d / (0.10f * t + 0.012f));
            if (res <= 0.02f) return 0;
            t += Math.Clamp(d, 0.045f + 0.03f * t, 0.5f);
        }
        res = Math.Clamp(res, 0, 1);
        return res * res * (3 - 2 * res);
    }

    public static Pic Render(Model model, Camera cam)
    {
        var prims = model.Prims.ToArray();
        float sp = MathF.Sin(cam.Pitch), cp = MathF.Cos(cam.Pitch);
        // A parallel projection: these three axes are perpendicular unit vectors. At 30 degrees up
        // is (0, 0.5, 0.866) and into is (0, 0.866, -0.5), so rays sink towards the ground.
        Vector3 right = Vector3.UnitX, up = new(0, sp, cp), into = new(0, cp, -sp);
        float px = 1 / (cam.Scale * cam.SS);
        // The view grid is tight for the primary rays. The wide one keeps neighbours further out
        // for the occlusion samples, which step sideways off the ray, and the sun grid is laid
        // across the light for Shade.
        var view = new Grid(prims, right, up, into, 8 * px, 0.02f);
        var wide = new Grid(prims, right, up, into, 16 * px, 0.20f);
        var lightU = Vector3.Normalize(Vector3.Cross(cam.Light, Vector3.UnitZ));
        var sun = new Grid(prims, lightU, Vector3.Cross(lightU, cam.Light), cam.Light, 0.12f, 0.06f);

        float x0 = float.MaxValue, x1 = float.MinValue, y0 = float.MaxValue, y1 = float.MinValue;
        void Grow(Vector3 c, float r)
        {
            float a = Vector3.Dot(c, right), b = Vector3.Dot(c, up);
            x0 = MathF.Min(x0, a - r); x1 = MathF.Max(x1, a + r); y0 = MathF.Min(y0, b - r); y1 = MathF.Max(y1, b + r);
        }
        foreach (ref var p in prims.AsSpan())
        {
            Grow(p.C, p.Bound);
            // Slides the bound along the light down to z = 0 so the picture has room for the cast
            // shadow, with slack for its stretched and softened edge.
            if (cam.Ground && cam.Blob == 0) Grow(p.C - cam.Light * (p.C.Z / cam.Light.Z), p.Bound * 1.05f + 0.28f);
        }
        if (cam.Ground && cam.Blob > 0) Grow(Vector3.Zero, cam.Blob * 1.1f);
        // The model origin's column and row, returned as the foot point. With x0 = -0.5 and Scale
        // 50, foot is 25 + 2 = 27, the 2 being a spare border.
        int foot = (int)MathF.Ceiling(-x0 * cam.Scale) + 2, top = (int)MathF.Ceiling(y1 * cam.Scale) + 2;
        int w = foot + (int)MathF.Ceiling(x1 * cam.Scale) + 2, h = top + (int)MathF.Ceiling(-y0 * cam.Scale) + 2, ss = cam.SS, W = w * ss, H = h * ss;

        var color = new Vector3[W * H];
        var alpha = new float[W * H];
        var depth = new float[W * H];
        float near = float.MaxValue, farAll = float.MinValue;
        foreach (ref var p in prims.AsSpan())
        {
            float z = Vector3.Dot(p.C, into);
            near = MathF.Min(near, z - p.Bound); farAll = MathF.Max(farAll, z + p.Bound);
        }

        // Rows run in parallel without locks because each sample writes only its own index, while
        // prims and grids are just read.
        Parallel.For(0, H, row =>
        {
            for (int col = 0; col < W; col++)
            {
                int idx = row * W + col;
                // 1e6 marks a sample without figure; later passes test for more than 1e5. Ground
                // shadow samples keep this mark too.
                depth[idx] = 1e6f;
                float vx = ((col + 0.5f) / ss - foot) / cam.Scale, vy = (top - (row + 0.5f) / ss) / cam.Scale;
                var start = right * vx + up * vy;
                var list = view.At(start);
                // Distance along the ray to z = 0, which follows from into.Z being -sp.
                float ground = cam.Ground ? start.Z / sp : 1e9f;
                float t = near, d = 1;
                bool hit = false;
                if (list.Length > 0)
                {
                    float n0 = float.MaxValue, f0 = float.MinValue;
                    foreach (int i in list)
                    {
                        float z = Vector3.Dot(prims[i].C, into);
                        n0 = MathF.Min(n0, z - prims[i].Bound); f0 = MathF.Max(f0, z + prims[i].Bound);
                    }
                    // Starts at the nearest bound in the cell and stops at the farthest one or the
                    // ground, so parts below the ground stay hidden.
                    t = n0;
                    f0 = MathF.Min(f0, ground);
                    for (int n = 0; n < 90 && t < f0; n++)
                    {
                        d = Field(prims, list, start + into * t);
                        if (d < 0.0025f) { hit = true; break; }
                        // Steps slightly less than the distance, since ellipsoids and blends yield
                        // estimates that could otherwise carry the ray through a thin part.
                        t += d * 0.92f;
                    }
                }
                if (!hit)
                {
                    if (!cam.Ground) continue;
                    var g = start + into * ground;
                    if (cam.Blob > 0)
                    {
                        float r = new Vector2(g.X, g.Y).Length() / cam.Blob;
                        if (r >= 1) continue;
                        color[idx] = new Vector3(0.012f, 0.02f, 0.05f);
                        // The blob is even in the middle and fades at the rim: at r = 0.5 the
                        // factor is capped at 1, at r = 0.9 it is 0.323.
                        alpha[idx] = cam.ShadowAlpha * 1.3f * MathF.Min(1, 1.7f * (1 - r * r));
                        continue;
                    }
                    float s = Shade(prims, sun, g + new Vector3(0, 0, 0.01f), cam.Light);
                    float o = 0;
                    list = wide.At(start);
                    if (list.Length > 0)
                        for (int i = 1; i <= 3; i++)
                            o += MathF.Max(0, 0.09f * i - Field(prims, list, g + new Vector3(0, 0, 0.09f * i))) / (0.09f * i) / 3;
                    // Multiplies what light is left by shadow and by contact darkening, so they
                    // add up without passing 1. With ShadowAlpha 0.36, shadow alone gives 0.36 and
                    // both in full give 0.59.
                    float a = 1 - (1 - (1 - s) * cam.ShadowAlpha) * (1 - Math.Clamp(o, 0, 1) * cam.ShadowAlpha);
                    color[idx] = new Vector3(0.012f, 0.02f, 0.05f);
                    alpha[idx] = a;
                    continue;
                }

                var at = start + into * t;
                var around = wide.At(at);
                const float e = 0.004f;
                Vector3 a1 = new(e, -e, -e), a2 = new(-e, -e, e), a3 = new(-e, e, -e), a4 = new(e, e, e);
                // Four samples at the corners of a tetrahedron give the field's gradient, which is
                // the normal, with fewer Field calls than the six of central differences.
                var n1 = a1 * Field(prims, list, at + a1) + a2 * Field(prims, list, at + a2) + a3 * Field(prims, list, at + a3) + a4 * Field(prims, list, at + a4);
                n1 = Vector3.Normalize(n1);
                var (c, gloss, glow, bump) = Surface(prims, list, at);
                if (bump > 0) n1 = Vector3.Normalize(n1 + Noise.Slope(at) * bump);
                float ao = 0, wgt = 1;
                for (int i = 1; i <= 4; i++)
                {
                    float step = 0.055f * i;
                    // On an open flat surface the field equals the step and adds nothing. A
                    // smaller value means something stands close, and nearer samples weigh more.
                    ao += wgt * MathF.Max(0, step - Field(prims, around, at + n1 * step)) / step;
                    wgt *= 0.72f;
                }
                ao = Math.Clamp(1 - ao * 0.42f, 0, 1);
                if (cam.Ground) ao *= 0.72f + 0.28f * Math.Clamp(at.Z / 0.35f, 0, 1);
                float nl = Vector3.Dot(n1, cam.Light), lit = Math.Clamp(nl * 0.85f + 0.15f, 0, 1);
                // Surfaces turned away from the light skip the shadow march. The start is lifted
                // along the normal so that the surface does not shadow itself.
                float sh = nl > -0.1f ? Shade(prims, sun, at + n1 * 0.02f, cam.Light) : 0;
                float key = lit * (0.25f + 0.75f * sh);
                float skyAmt = 0.5f + 0.5f * n1.Z;
                var ambient = Vector3.Lerp(Bounce, Sky, skyAmt) * ao;
                var tint = Vector3.Lerp(c, c * c * 0.6f + c * 0.4f, 0.5f * (1 - key));
                var o2 = tint * (Sun * key * 1.02f + ambient * 0.78f);
                var half = Vector3.Normalize(cam.Light - into);
                float spec = MathF.Pow(MathF.Max(0, Vector3.Dot(n1, half)), 34) * gloss * (0.3f + 0.7f * sh);
                float rim = MathF.Pow(1 - MathF.Max(0, -Vector3.Dot(n1, into)), 3.2f) * (0.35f + 0.65f * skyAmt) * 0.30f * ao;
                o2 += new Vector3(spec) + new Vector3(0.75f, 0.85f, 1f) * rim * (0.25f + 0.75f * c.Length());
                // A glow of 1 replaces all lighting with the plain colour, slightly brightened.
                color[idx] = Vector3.Lerp(o2, c * 1.15f, glow);
                alpha[idx] = 1;
                depth[idx] = t;
            }
        });

        // Needs the finished depth buffer, hence a separate pass. Samples beside empty space or
        // the picture's edge get 1; beside a farther surface the line starts at a depth gap of
        // 0.10 and is capped at 0.8. Just the nearer side is darkened.
        var line = new float[W * H];
        int rad = Math.Max(1, (int)MathF.Round(ss * 0.85f));
        Parallel.For(0, H, y =>
        {
            for (int x = 0; x < W; x++)
            {
                int idx = y * W + x;
                if (depth[idx] > 1e5f) continue;
                float m = 0;
                for (int j = -rad; j <= rad; j++)
                    for (int i = -rad; i <= rad; i++)
                    {
                        if (i * i + j * j > rad * rad + 0.5f) continue;
                        int xx = x + i, yy = y + j;
                        float dd = xx < 0 || yy < 0 || xx >= W || yy >= H ? 1e6f : depth[yy * W + xx];
                        m = MathF.Max(m, dd > 1e5f ? 1 : Math.Clamp((dd - depth[idx] - 0.10f) / 0.12f, 0, 0.8f));
                    }
                line[idx] = m;
            }
        });

        var bmp = new SKBitmap(new SKImageInfo(w, h, SKColorType.Rgba8888, SKAlphaType.Premul));
        SKBitmap? shade = cam.Apart ? new SKBitmap(bmp.Info) : null;
        unsafe
        {
            byte* dst = (byte*)bmp.GetPixels(), under = shade == null ? null : (byte*)shade.GetPixels();
            int stride = bmp.RowBytes;
            for (int y = 0; y < h; y++)
                for (int x = 0; x < w; x++)
                {
                    var c = Vector3.Zero;
                    float a = 0, dark = 0;
                    for (int j = 0; j < ss; j++)
                        for (int i = 0; i < ss; i++)
                        {
                            int idx = (y * ss + j) * W + x * ss + i;
                            // With a separate shadow, ground samples count only towards that
                            // bitmap and leave the main one transparent.
                            if (under != null && depth[idx] > 1e5f) { dark += alpha[idx]; continue; }
                            var v = color[idx];
                            if (line[idx] > 0) v = Vector3.Lerp(v, v * v * 0.35f + v * 0.10f, line[idx] * cam.Line * 1.6f > 1 ? 1 : line[idx] * cam.Line * 1.6f);
                            // Tone is applied to each sample before averaging, so very bright
                            // samples do not swamp an edge pixel. Weighting by alpha gives the
                            // premultiplied colour the bitmap format expects.
                            v = new Vector3(Tone(v.X), Tone(v.Y), Tone(v.Z));
                            c += v * alpha[idx];
                            a += alpha[idx];
                        }
                    float inv = 255f / (ss * ss);
                    byte* q = dst + y * stride + x * 4;
                    q[0] = (byte)Math.Clamp(c.X * inv + 0.5f, 0, 255);
                    q[1] = (byte)Math.Clamp(c.Y * inv + 0.5f, 0, 255);
                    q[2] = (byte)Math.Clamp(c.Z * inv + 0.5f, 0, 255);
                    q[3] = (byte)Math.Clamp(a * inv + 0.5f, 0, 255);
                    if (under != null)
                    {
                        byte* u = under + y * stride + x * 4;
                        float full = Math.Clamp((dark + a * 0.6f) * inv, 0, 255);
                        u[0] = (byte)(full * 0.10f); u[1] = (byte)(full * 0.13f); u[2] = (byte)(full * 0.20f); u[3] = (byte)full;
                        // Pixels the figure touches get plain black with only the ground samples'
                        // share as alpha; the rest keep the bluish tint, scaled by alpha to stay
                        // premultiplied.
                        if (a > 0) { u[0] = u[1] = u[2] = 0; u[3] = (byte)Math.Clamp(dark * inv, 0, 255); }
                    }
                }
        }
        var far = new float[w * h];
        // Takes the middle sample of each pixel instead of an average, which would mix real depths
        // with the 1e6 mark. With w = 10 and ss = 3, i = 12 reads row 4, column 7.
        for (int i = 0; i < far.Length; i++) far[i] = depth[(i / w * ss + ss / 2) * W + i % w * ss + ss / 2];
        return new Pic(bmp, foot, top) { Shadow = shade, Depth = far };
    }

    /// <summary>
    /// Leaves values below 0.75 alone and eases brighter ones towards 1, so highlights do not clip:
    /// 1 becomes 0.908. The square root then undoes the squaring in Surface.
    /// </summary>
    private static float Tone(float v)
    {
        v = MathF.Max(0, v);
        v = v < 0.75f ? v : 0.75f + 0.25f * (1 - MathF.Exp(-(v - 0.75f) / 0.25f));
        return MathF.Sqrt(v);
    }
}

public static class Noise
{
    /// <summary>
    /// Mixes the coordinates with wrapping integer arithmetic and keeps 24 bits, giving a value
    /// from 0 up to but not including 1. Equal input gives equal output, so renders repeat.
    /// </summary>
    public static float Hash(int x, int y, int z = 0)
    {
        uint h = (uint)x * 374761393u + (uint)y * 668265263u + (uint)z * 2147483647u;
        h = (h ^ h >> 13) * 1274126177u;
        return ((h ^ h >> 16) & 0xFFFFFF) / 16777216f;
    }

    /// <summary>
    /// Flat at 0 and 1, so neighbouring noise cells meet without a crease.
    /// </summary>
    private static float Fade(float t) => t * t * (3 - 2 * t);

    public static float Value(Vector3 p)
    {
        // Floor rather than a plain cast, which would round negative coordinates towards zero and
        // fold the pattern at the origin.
        int x = (int)MathF.Floor(p.X), y = (int)MathF.Floor(p.Y), z = (int)MathF.Floor(p.Z);
        float u = Fade(p.X - x), v = Fade(p.Y - y), w = Fade(p.Z - z);
        float L(int j, int k) => Hash(x, y + j, z + k) * (1 - u) + Hash(x + 1, y + j, z + k) * u;
        float a = L(0, 0) * (1 - v) + L(1, 0) * v, b = L(0, 1) * (1 - v) + L(1, 1) * v;
        return a * (1 - w) + b * w;
    }

    /// <summary>
    /// The negative gradient of the noise by forward differences, so it points downhill. The factor
    /// 11 makes bumps about 1/11 of a model unit wide.
    /// </summary>
    public static Vector3 Slope(Vector3 p)
    {
        p *= 11;
        const float e = 0.25f;
        float c = Value(p);
        return new Vector3(c - Value(p + new Vector3(e, 0, 0)), c - Value(p + new Vector3(0, e, 0)), c - Value(p + new Vector3(0, 0, e))) / e;
    }

    /// <summary>Value noise on the plane that repeats after n lattice steps.</summary>
    public static float Tiled(float x, float y, int n, int seed = 0)
    {
        int xi = (int)MathF.Floor(x), yi = (int)MathF.Floor(y);
        float u = Fade(x - xi), v = Fade(y - yi);
        // The second remainder brings negative input into range: with n = 4, -1 becomes 3. n must
        // be above 0.
        int M(int a) => (a % n + n) % n;
        float a = Hash(M(xi), M(yi), seed) * (1 - u) + Hash(M(xi + 1), M(yi), seed) * u;
        float b = Hash(M(xi), M(yi + 1), seed) * (1 - u) + Hash(M(xi + 1), M(yi + 1), seed) * u;
        return a * (1 - v) + b * v;
    }

    /// <summary>Distance to the nearest and second nearest point of a repeating jittered grid, and that cell's hash.</summary>
    public static (float Near, float Second, float Id, Vector2 To) Cells(float x, float y, int n, int seed = 0, float jitter = 0.7f)
    {
        int xi = (int)MathF.Floor(x), yi = (int)MathF.Floor(y);
        float d1 = 9, d2 = 9, id = 0;
        var to = Vector2.Zero;
        for (int j = -1; j <= 1; j++)
            for (int i = -1; i <= 1; i++)
            {
                int cx = ((xi + i) % n + n) % n, cy = ((yi + j) % n + n) % n;
                // Hashes use the wrapped cell so the pattern repeats, but the position uses the
                // unwrapped one so distances stay right across the seam. The default jitter moves
                // a point at most 0.35 from its cell's centre. Seeds seed to seed + 2 are used, so
                // independent patterns need seeds at least 3 apart.
                var q = new Vector2(xi + i + 0.5f + (Hash(cx, cy, seed) - 0.5f) * jitter - x, yi + j + 0.5f + (Hash(cx, cy, seed + 1) - 0.5f) * jitter - y);
                float d = q.Length();
                // The old nearest must move to second place before d1 is overwritten.
                if (d < d1) { d2 = d1; d1 = d; id = Hash(cx, cy, seed + 2); to = q; }
                else if (d < d2) d2 = d;
            }
        return (d1, d2, id, to);
    }
}

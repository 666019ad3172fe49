/*
 * Measures signed distances to solids, negative inside, and derives colour and shadow from them.
 * Dist handles one solid in its own axes; At joins a list of them into one soft surface, and Shade
 * steps through that surface towards the light. Surface repeats the joining of At while mixing
 * materials, so a change to the blend must be made in both. Lists hold indices into prims, and
 * their order affects the blend.
 */
using System.Numerics;

namespace Art;

/// <summary>Distance to the solids of a model, their surface colour and the light that reaches them.</summary>
public static class Field
{
    public static float Dist(in Prim p, Vector3 at)
    {
        var q = at - p.C;
        q = new Vector3(Vector3.Dot(q, p.X), Vector3.Dot(q, p.Y), Vector3.Dot(q, p.Z));
        switch (p.Shape)
        {
            case Shape.Ball:
                if (p.S.X == p.S.Y && p.S.X == p.S.Z) return q.Length() - p.S.X;
                // An ellipsoid has no simple exact distance, so this scales an estimate by its
                // gradient. For radii (2, 1, 1) and q = (4, 0, 0), k0 is 2 and k1 is 1, which
                // gives 2.
                float k0 = (q / p.S).Length(), k1 = (q / (p.S * p.S)).Length();
                // At the very centre k1 is 0 and would divide by zero, so the smallest radius
                // answers instead.
                return k1 < 1e-6f ? -MathF.Min(p.S.X, MathF.Min(p.S.Y, p.S.Z)) : k0 * (k0 - 1) / k1;
            case Shape.Limb:
                {
                    // The origin is the centre of the first end, not the middle. The value k tells
                    // which part is nearest: the first ball, the second ball or the slanted side
                    // between them. The length S.Z must not be 0.
                    float l = MathF.Sqrt(q.X * q.X + q.Y * q.Y), b = (p.S.X - p.S.Y) / p.S.Z, a = MathF.Sqrt(MathF.Max(0, 1 - b * b)), k = -b * l + a * q.Z;
                    if (k < 0) return q.Length() - p.S.X;
                    if (k > a * p.S.Z) return MathF.Sqrt(l * l + (q.Z - p.S.Z) * (q.Z - p.S.Z)) - p.S.Y;
                    return l * a + q.Z * b - p.S.X;
                }
            case Shape.Box:
                {
                    // S is already reduced by the rounding, and R puts it back: S.X = 0.2, R =
                    // 0.05 and q.X = 0.35 give 0.15 - 0.05 = 0.10.
                    var d = Vector3.Abs(q) - p.S;
                    return Vector3.Max(d, Vector3.Zero).Length() + MathF.Min(MathF.Max(d.X, MathF.Max(d.Y, d.Z)), 0) - p.R;
                }
            case Shape.Gable:
                {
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
                    // The pair cax, cay leads to the nearer flat end and cbx, cby to the slanted
                    // side; the smaller distance wins, negative only when the point is inside
                    // both.
                    float cax = l - MathF.Min(l, q.Z < 0 ? r1 : r2), cay = MathF.Abs(q.Z) - h;
                    float k2x = r2 - r1, k2y = 2 * h, t = Math.Clamp(((r2 - l) * k2x + (h - q.Z) * k2y) / (k2x * k2x + k2y * k2y), 0, 1);
                    float cbx = l - r2 + k2x * t, cby = q.Z - h + k2y * t;
                    float s = cbx < 0 && cay < 0 ? -1 : 1;
                    return s * MathF.Sqrt(MathF.Min(cax * cax + cay * cay, cbx * cbx + cby * cby)) - p.R;
                }
        }
    }

    public static float At(Prim[] prims, int[] list, Vector3 at)
    {
        float d = 1e9f;
        foreach (int i in list)
        {
            ref var p = ref prims[i];
            // A solid farther off than this can neither be nearer than d nor lie within its blend
            // width, so skipping it changes nothing. Deep inside, reach may be negative, and
            // squaring would hide that, hence the test for the sign.
            float reach = d + p.Bound + p.K;
            if (reach > 0 && Vector3.DistanceSquared(at, p.C) > reach * reach) continue;
            float e = Dist(p, at);
            if (p.K > 0)
            {
                // Two equal distances sink by a quarter of K, the most one blend adds; K or more
                // apart, the blend has no effect.
                float h = MathF.Max(p.K - MathF.Abs(d - e), 0) / p.K;
                d = MathF.Min(d, e) - h * h * p.K * 0.25f;
            }
            else if (e < d)
                d = e;
        }
        return d;
    }

    public static (Vector3 Color, float Gloss, float Glow, float Bump) Surface(Prim[] prims, int[] list, Vector3 at)
    {
        float d = 1e9f, gloss = 0, glow = 0, bump = 0;
        var c = Vector3.Zero;
        foreach (int i in list)
        {
            ref var p = ref prims[i];
            float e = Dist(p, at), w;
            if (p.K > 0)
            {
                float h = MathF.Max(p.K - MathF.Abs(d - e), 0) / p.K, m = h * h * 0.5f;
                // The nearer solid takes the larger share: with K = 0.04 and e nearer by 0.02, h
                // is 0.5 and w is 0.875. Equal distances give one half each.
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
        // Squaring takes the colour to roughly linear light, where lighting can be summed.
        return (c * c, gloss, glow, bump);
    }

    /// <summary>
    /// Returns 1 for full light and 0 for full shade. One cell's list serves the whole way, so dir
    /// must run along grid.W.
    /// </summary>
    public static float Shade(Prim[] prims, Grid grid, Vector3 at, Vector3 dir)
    {
        var list = grid.At(at);
        if (list.Length == 0) return 1;
        float far = float.MinValue, here = Vector3.Dot(at, grid.W), res = 1, t = 0.04f;
        foreach (int i in list) far = MathF.Max(far, Vector3.Dot(prims[i].C, grid.W) + prims[i].Bound);
        for (int n = 0; n < 16 && here + t < far; n++)
        {
            float d = At(prims, list, at + dir * t);
            // The soft edge widens with distance: at t = 1 it is 0.112, so a clearance of 0.112
            // leaves full light and 0 leaves half.
            res = MathF.Min(res, 0.5f + 0.5f * d / (0.10f * t + 0.012f));
            if (res <= 0.02f) return 0;
            t += Math.Clamp(d, 0.045f + 0.03f * t, 0.5f);
        }
        res = Math.Clamp(res, 0, 1);
        return res * res * (3 - 2 * res);
    }
}

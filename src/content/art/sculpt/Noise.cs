/*
 * Makes repeatable noise from a hash of whole lattice points, with no stored state. Value blends
 * the hashes of the eight corners about a point, and Slope takes differences of it to roughen a
 * surface. Tiled and Cells wrap their lattice numbers, so their patterns repeat after n steps.
 */
using System.Numerics;

namespace Art;

public static class Noise
{
    /// <summary>
    /// Overflow in the unsigned products is part of the mixing. The low 24 bits divided by 2^24
    /// give a value from 0 to just below 1.
    /// </summary>
    public static float Hash(int x, int y, int z = 0)
    {
        uint h = (uint)x * 374761393u + (uint)y * 668265263u + (uint)z * 2147483647u;
        h = (h ^ h >> 13) * 1274126177u;
        return ((h ^ h >> 16) & 0xFFFFFF) / 16777216f;
    }

    /// <summary>
    /// The curve is flat at 0 and 1, so neighbouring cells join without a crease.
    /// </summary>
    private static float Fade(float t) => t * t * (3 - 2 * t);

    public static float Value(Vector3 p)
    {
        // Floor, unlike a cast, is right below zero: -0.3 goes to cell -1 with fraction 0.7.
        int x = (int)MathF.Floor(p.X), y = (int)MathF.Floor(p.Y), z = (int)MathF.Floor(p.Z);
        float u = Fade(p.X - x), v = Fade(p.Y - y), w = Fade(p.Z - z);
        float L(int j, int k) => Hash(x, y + j, z + k) * (1 - u) + Hash(x + 1, y + j, z + k) * u;
        float a = L(0, 0) * (1 - v) + L(1, 0) * v, b = L(0, 1) * (1 - v) + L(1, 1) * v;
        return a * (1 - w) + b * w;
    }

    public static Vector3 Slope(Vector3 p)
    {
        p *= 11;
        const float e = 0.25f;
        float c = Value(p);
        // The differences are centre minus neighbour, so the result points downhill and tilts a
        // normal away from bumps.
        return new Vector3(c - Value(p + new Vector3(e, 0, 0)), c - Value(p + new Vector3(0, e, 0)), c - Value(p + new Vector3(0, 0, e)))
            / e;
    }

    /// <summary>Value noise on the plane that repeats after n lattice steps.</summary>
    public static float Tiled(float x, float y, int n, int seed = 0)
    {
        int xi = (int)MathF.Floor(x), yi = (int)MathF.Floor(y);
        float u = Fade(x - xi), v = Fade(y - yi);
        // The second remainder handles negatives: for n = 4, -1 becomes 3.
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
                // Only the hash uses wrapped numbers; the position keeps the unwrapped ones, so
                // distances stay true across the seam.
                int cx = ((xi + i) % n + n) % n, cy = ((yi + j) % n + n) % n;
                var q = new Vector2(xi + i + 0.5f + (Hash(cx, cy, seed) - 0.5f) * jitter - x,
                    yi + j + 0.5f + (Hash(cx, cy, seed + 1) - 0.5f) * jitter - y);
                float d = q.Length();
                if (d < d1) { d2 = d1; d1 = d; id = Hash(cx, cy, seed + 2); to = q; }
                else if (d < d2) d2 = d;
            }
        return (d1, d2, id, to);
    }
}

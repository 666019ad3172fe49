/*
 * Holds what the builders of Land share: the viewpoints, the turned frame they start in and the
 * mats they cover solids with. Most mats carry a Paint function that works out a colour from a
 * point q, so patterns need no pictures. Tiles, Plaster and Leaves make a new mat for given
 * colours, while the mats in fields are shared by all models.
 */
using System.Numerics;

namespace Art;

/// <summary>Buildings, plants and things on the map. One unit = the side of one map
/// cell; x runs along the cells' +x, -y along their +y.</summary>
public static partial class Land
{
    /// <summary>
    /// The sine of the pitch is 46 / 64, and the scale makes the diagonal of a cell, the root of 2,
    /// 64 pixels long; a cell thus appears as a diamond of 64 x 46, as in Soils. Low and Aloft copy
    /// from this field, and static fields are set in the order of the text, so it has to stay above
    /// them.
    /// </summary>
    public static readonly Viewpoint View =
        new() { Pitch = MathF.Asin(46 / 64f), Scale = 64 / MathF.Sqrt(2), SS = 3, Line = 0.42f, Apart = true };
    /// <summary>The same view for low things, with the shadow in the picture.</summary>
    public static readonly Viewpoint Low = new() { Pitch = View.Pitch, Scale = View.Scale, SS = 3, Line = View.Line };

    /// <summary>The same for what hangs in the air and throws no shadow.</summary>
    public static readonly Viewpoint Aloft = new() { Pitch = View.Pitch, Scale = View.Scale, SS = 3, Line = View.Line, Ground = false };

    private const float Turn = MathF.PI / 4;

    /// <summary>The way along the fronts that look down right.</summary>
    public static readonly Vector3 Across = Vector3.TransformNormal(Vector3.UnitX, Matrix4x4.CreateRotationZ(Turn));

    /// <summary>
    /// The turn stays pushed, so whatever a builder adds later is given along its own axes and
    /// turned as a whole. Plants pass their seed as the angle.
    /// </summary>
    private static Model Start(float yaw = Turn)
    {
        var m = new Model();
        m.Push(Vector3.Zero, yaw: yaw);
        return m;
    }

    private static Vector3 V(float x, float y, float z) => new(x, y, z);

    private static Mat Leaves(string low, string high, float glow = 0.08f)
    {
        Vector3 a = Mat.Hex(low), b = Mat.Hex(high);
        return new Mat(a, 0.05f)
        {
            Bump = 0.75f,
            Glow = glow,
            Paint = q =>
            {
                // Coarse and fine noise shift a blend that grows lighter with height: with both at
                // 0.5, q.Z = 0 gives 0.35 and q.Z = 0.2 gives 0.53.
                float n = Noise.Value(q * 9 + new Vector3(31)), f = Noise.Value(q * 21 + new Vector3(7));
                return Vector3.Lerp(a, b, Math.Clamp(0.35f + q.Z * 0.9f + (n - 0.5f) * 0.9f + (f - 0.5f) * 0.5f, 0, 1));
            }
        };
    }

    private static readonly Mat _bark = new(Mat.Hex("#8b5e3c"),
        0.05f)
    { Bump = 0.5f, Paint = q => Mat.Hex("#8b5e3c") * (0.82f + 0.3f * Noise.Value(new Vector3(q.X * 14, q.Y * 14, q.Z * 3))) };

    private static Mat Tiles(string hex, float width = 0.24f)
    {
        var c = Mat.Hex(hex);
        return new Mat(c, 0.25f)
        {
            Paint = q =>
            {
                // Splits the point into row r and tile k, with v from 0 to 1 across the row and u
                // from -0.5 to 0.5 across the tile. Odd rows move by half a tile. Adding 100 keeps
                // both counts positive, as % would give -1 for odd rows below zero.
                float row = q.Y / 0.20f + 100, r = MathF.Floor(row), v = row - r, col = q.X / width + (r % 2) * 0.5f + 100,
                    k = MathF.Floor(col), u = col - k - 0.5f;
                // Below zero lies the dark line between rows. It is 0.14 of a row high in the
                // middle of a tile and about 0.30 at its sides, which makes the tiles look
                // rounded.
                float edge = v - 0.14f - 0.30f * u * u * 2.2f;
                float shade = 0.86f + 0.24f * Noise.Hash((int)k, (int)r);
                if (edge < 0) shade *= 0.58f;
                else if (MathF.Abs(u) > 0.45f) shade *= 0.80f;
                else shade *= 0.94f + 0.20f * (1 - v);
                return c * shade;
            }
        };
    }

    private static Mat Plaster(string hex)
    {
        var c = Mat.Hex(hex);
        return new Mat(c, 0.05f) { Paint = q => c * (0.95f + 0.08f * Noise.Value(q * 7 + new Vector3(50))) };
    }

    private static readonly Mat Stone = new(Mat.Hex("#b9b0a4"), 0.1f)
    {
        Bump = 0.35f,
        Paint = q =>
        {
            // Courses are 0.15 high and stones 0.27 wide, odd courses moved by half a stone.
            // Taking q.X + q.Y lets the pattern run on along walls in either direction. The hash
            // of course and stone gives each stone a single tone.
            float row = q.Z / 0.15f + 50, r = MathF.Floor(row), col = (q.X + q.Y) / 0.27f + (r % 2) * 0.5f + 50, k = MathF.Floor(col);
            bool joint = row - r < 0.10f || col - k < 0.07f;
            return Vector3.Lerp(Mat.Hex("#a39a92"), Mat.Hex("#cfc6b6"), Noise.Hash((int)k, (int)r)) * (joint ? 0.66f : 1);
        }
    };

    private static readonly Mat _wood = new(Mat.Hex("#9a6a40"),
        0.1f)
    {
        Paint = q => Mat.Hex("#9a6a40") * (0.80f + 0.35f * Noise.Value(new Vector3(q.X * 6, q.Y * 6, q.Z * 6) * new Vector3(1, 4, 1))),
    };
    private static readonly Mat _beam = new(Mat.Hex("#7a4f30"), 0.1f);
}

/*
 * Builds the scenery models of the map out of simple solids: plants, rocks, a house, market and
 * street furniture, a portal. Each public method gets a new Model from Start, adds parts in a
 * frame where z is up and the ground lies at about zero, and returns it. Helpers such as Leaves,
 * Tiles and Plaster make materials whose Paint function computes colour from a position, while
 * Bark, Stone, Wood and Beam are shared between models. Boxes are given as a centre and half
 * sizes, so a part's extent is twice the numbers written.
 */
using System.Numerics;

namespace Art;

/// <summary>Buildings, plants and things on the map. One unit = the side of one map cell; x runs along the cells' +x, -y along their +y.</summary>
public static class World
{
    /// <summary>
    /// The numbers tie one map cell to a 64 by 46 diamond: a unit square turned by 45 degrees has a
    /// diagonal of sqrt(2), which times Scale gives 64, and 64 times the sine of Pitch gives 46.
    /// Change Pitch and Scale together with the size of the cells.
    /// </summary>
    public static readonly Camera View = new() { Pitch = MathF.Asin(46 / 64f), Scale = 64 / MathF.Sqrt(2), SS = 3, Line = 0.42f, Apart = true };
    private const float Turn = MathF.PI / 4;

    /// <summary>
    /// The yaw frame pushed here is never popped, so it applies to everything the caller adds.
    /// Methods that push further frames must pop them again to get back to this one.
    /// </summary>
    private static Model Start(float yaw = Turn)
    {
        var m = new Model();
        m.Push(Vector3.Zero, yaw: yaw);
        return m;
    }

    private static Vector3 V(float x, float y, float z) => new(x, y, z);

    /// <summary>
    /// Both colours are parsed once, outside Paint, and captured by it. Only the blend is worked
    /// out for each position.
    /// </summary>
    private static Mat Leaves(string low, string high, float glow = 0.08f)
    {
        Vector3 a = Mat.Hex(low), b = Mat.Hex(high);
        return new Mat(a, 0.05f)
        {
            Bump = 0.75f,
            Glow = glow,
            Paint = q =>
            {
                float n = Noise.Value(q * 9 + new Vector3(31)), f = Noise.Value(q * 21 + new Vector3(7));
                // Height drives the blend and the two noises break it up. With both noises at 0.5
                // they cancel out, leaving 0.35 at q.Z = 0 and about 1 at q.Z = 0.72; the clamp
                // keeps Lerp from overshooting the two colours.
                return Vector3.Lerp(a, b, Math.Clamp(0.35f + q.Z * 0.9f + (n - 0.5f) * 0.9f + (f - 0.5f) * 0.5f, 0, 1));
            }
        };
    }

    /// <summary>
    /// Z is scaled by 3 against 14 for X and Y, so the noise changes slowly up the trunk and reads
    /// as upright grain.
    /// </summary>
    private static readonly Mat Bark = new(Mat.Hex("#8b5e3c"), 0.05f) { Bump = 0.5f, Paint = q => Mat.Hex("#8b5e3c") * (0.82f + 0.3f * Noise.Value(new Vector3(q.X * 14, q.Y * 14, q.Z * 3))) };

    public static Model Tree(string low, string high, int seed, float size = 1, string? fruit = null)
    {
        // The seed doubles as the yaw in radians, so neighbouring seeds are turned about 57
        // degrees apart. It also shifts the angles and hashes below.
        var m = Start(seed);
        m.Scale(size);
        var leaf = Leaves(low, high);
        m.Limb(V(0, 0, -0.02f), V(0.03f, 0, 0.95f), 0.17f, 0.11f, Bark);
        for (int i = 0; i < 4; i++) m.Limb(V(0, 0, 0.06f), V(0.25f * MathF.Cos(i * 1.6f + seed), 0.25f * MathF.Sin(i * 1.6f + seed), -0.02f), 0.09f, 0.04f, Bark, 0.08f);
        m.Ball(V(0, 0, 1.55f), V(0.62f, 0.62f, 0.55f), leaf, 0.02f);
        for (int i = 0; i < 15; i++)
        {
            // Steps of 2.39996 radians, the golden angle, spread the balls without lining them up.
            // The radius follows a sphere's profile: 0.51 at h = 0, widest at 0.64 near h = 0.375,
            // and 0 at h = 1. There rounding could push the square above 1, and Max keeps the root
            // from giving NaN.
            float a = i * 2.39996f + seed, h = i / 14f, r = 0.64f * MathF.Sqrt(MathF.Max(0, 1 - (h * 1.6f - 0.6f) * (h * 1.6f - 0.6f)));
            m.Ball(V(r * MathF.Cos(a), r * MathF.Sin(a), 1.12f + h * 0.85f), 0.30f + 0.08f * Noise.Hash(i, seed), leaf, 0.06f);
        }
        if (fruit != null)
            for (int i = 0; i < 9; i++)
            {
                // The distance from the trunk follows the crown's shape so that fruit shows on its
                // surface: 0.88 at height 1.4, falling to 0.67 at height 2.0. The extra 4 in the
                // hash separates these values from those used for the leaf balls.
                float a = i * 2.1f + seed * 3, h = 1.1f + 0.9f * Noise.Hash(i, seed, 4), r = 0.88f - 0.35f * MathF.Abs(h - 1.4f);
                m.Ball(V(r * MathF.Cos(a), r * MathF.Sin(a), h), 0.075f, new Mat(Mat.Hex(fruit), 0.7f));
            }
        return m;
    }

    public static Model Pine(string low, string high, int seed, float size = 1)
    {
        var m = Start(seed);
        m.Scale(size);
        var leaf = Leaves(low, high);
        m.Limb(V(0, 0, 0), V(0, 0, 0.6f), 0.15f, 0.12f, Bark);
        for (int i = 0; i < 4; i++)
        {
            // Tiers start at 0.42, 0.88, 1.34 and 1.80 with radii 0.68, 0.54, 0.40 and 0.26. Each
            // is 0.72 tall but only 0.46 above the last, so they overlap by 0.26 and leave no gap.
            float z = 0.42f + i * 0.46f, r = 0.68f - i * 0.14f;
            m.Cone(V(0, 0, z), V(0, 0, z + 0.72f), r, 0.08f, 0.06f, leaf);
            // Eight balls an eighth of a turn apart roughen the tier's lower rim; adding i twists
            // each tier by a radian so the bumps don't stack in columns.
            for (int k = 0; k < 8; k++) m.Ball(V(r * 0.92f * MathF.Cos(k * 0.785f + i), r * 0.92f * MathF.Sin(k * 0.785f + i), z + 0.03f), 0.12f, leaf, 0.10f);
        }
        return m;
    }

    public static Model Bush(string low, string high, int seed, string? flower = null)
    {
        var m = Start(seed);
        var leaf = Leaves(low, high);
        for (int i = 0; i < 7; i++) m.Ball(V(0.26f * MathF.Cos(i * 1.05f), 0.26f * MathF.Sin(i * 1.05f), 0.17f), 0.22f + 0.05f * Noise.Hash(i, seed), leaf, 0.05f);
        m.Ball(V(0, 0, 0.34f), 0.27f, leaf, 0.06f);
        if (flower != null)
            for (int i = 0; i < 11; i++)
            {
                // Blossoms spiral outwards from radius 0.14 to 0.43 while their height drops from
                // about 0.49 to 0.31, which keeps them on the rounded top of the bush.
                float a = i * 2.4f, r = 0.14f + 0.32f * i / 11f;
                m.Ball(V(r * MathF.Cos(a), r * MathF.Sin(a), 0.58f - 0.62f * r), 0.055f, new Mat(Mat.Hex(flower), 0.2f) { Glow = 0.3f });
            }
        return m;
    }

    /// <summary>
    /// Needs at least one colour: the index is taken modulo colors.Length, and a length of zero
    /// throws. With three colours the eight flowers get 0, 1, 2, 0, 1, 2, 0, 1.
    /// </summary>
    public static Model Flowers(int seed, params string[] colors)
    {
        var m = Start(seed);
        for (int i = 0; i < 8; i++)
        {
            // Separate hash inputs for radius and height keep a flower's distance from the centre
            // independent of how tall it is.
            float a = i * 2.4f + seed, r = 0.09f + 0.27f * Noise.Hash(i, seed), h = 0.13f + 0.12f * Noise.Hash(i, seed, 2);
            Vector3 p = V(r * MathF.Cos(a), r * MathF.Sin(a), 0);
            m.Limb(p, p + V(0, 0, h), 0.018f, 0.014f, "#5f9a3a");
            m.Ball(p + V(0.05f, 0, h * 0.4f), V(0.07f, 0.03f, 0.015f), "#74b548", 0, V(0, -0.5f, a));
            var c = new Mat(Mat.Hex(colors[i % colors.Length]), 0.1f) { Glow = 0.3f };
            for (int k = 0; k < 5; k++) m.Ball(p + V(0.045f * MathF.Cos(k * 1.257f), 0.045f * MathF.Sin(k * 1.257f), h), V(0.04f, 0.04f, 0.02f), c);
            m.Ball(p + V(0, 0, h + 0.015f), 0.027f, new Mat(Mat.Hex("#ffe27a")) { Glow = 0.4f });
        }
        return m;
    }

    public static Model Rock(int seed, float size = 1)
    {
        var m = Start(seed);
        m.Scale(size);
        // The blend runs from the darker grey at q.Z = -0.25 to the lighter one at 0.25, and is
        // clamped beyond.
        Mat rock = new(Mat.Hex("#a9a6a0"), 0.08f) { Bump = 0.9f, Paint = q => Vector3.Lerp(Mat.Hex("#9b9aa0"), Mat.Hex("#c4bfb2"), Math.Clamp(0.5f + q.Z * 2, 0, 1)) };
        m.Box(V(0, 0, 0.18f), V(0.34f, 0.26f, 0.24f), 0.12f, rock, 0, V(0.2f, 0.15f, seed));
        m.Box(V(0.28f, -0.14f, 0.10f), V(0.18f, 0.15f, 0.14f), 0.08f, rock, 0.02f, V(0.1f, 0.3f, seed * 2));
        m.Ball(V(-0.08f, 0.05f, 0.36f), V(0.22f, 0.18f, 0.06f), new Mat(Mat.Hex("#86b84a")) { Bump = 0.8f }, 0.05f);
        return m;
    }

    private static Mat Tiles(string hex, float width = 0.24f)
    {
        var c = Mat.Hex(hex);
        return new Mat(c, 0.25f)
        {
            Paint = q =>
            {
                // Rows are 0.20 deep and every second one is shifted by half a tile. Adding 100
                // keeps the row and column numbers positive around the model, because the
                // remainder of a negative number is negative in C# and r % 2 must be 0 or 1. Here
                // v runs from 0 to 1 across a row and u from -0.5 to 0.5 across a tile.
                float row = q.Y / 0.20f + 100, r = MathF.Floor(row), v = row - r, col = q.X / width + (r % 2) * 0.5f + 100, k = MathF.Floor(col), u = col - k - 0.5f;
                // Marks the curved shadow at the start of a row: it reaches v = 0.14 in the middle
                // of a tile and about 0.305 at its sides, giving a rounded tile edge. Outside it,
                // the sides get a thin seam and the rest fades with v.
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
            // Using X + Y for the column lets one pattern serve walls along either axis, since one
            // of the two is constant on a flat wall. Adding 50 keeps the numbers positive, as in
            // Tiles.
            float row = q.Z / 0.15f + 50, r = MathF.Floor(row), col = (q.X + q.Y) / 0.27f + (r % 2) * 0.5f + 50, k = MathF.Floor(col);
            bool joint = row - r < 0.10f || col - k < 0.07f;
            return Vector3.Lerp(Mat.Hex("#a39a92"), Mat.Hex("#cfc6b6"), Noise.Hash((int)k, (int)r)) * (joint ? 0.66f : 1);
        }
    };

    /// <summary>
    /// The second vector multiplies Y by 4 more, so the noise changes four times as fast along Y as
    /// along X and Z.
    /// </summary>
    private static readonly Mat Wood = new(Mat.Hex("#9a6a40"), 0.1f) { Paint = q => Mat.Hex("#9a6a40") * (0.80f + 0.35f * Noise.Value(new Vector3(q.X * 6, q.Y * 6, q.Z * 6) * new Vector3(1, 4, 1))) };
    private static readonly Mat Beam = new(Mat.Hex("#7a4f30"), 0.1f);

    /// <summary>A half-timbered house of a x b cells; the door looks down right, towards the cells' +y.</summary>
    public static Model House(float a, float b, string roof, string wall, int floors = 1, string? sign = null, bool chimney = true, bool awning = false)
    {
        var m = Start();
        const float storey = 1.42f;
        // Half sizes leave a margin of 0.22 to the edge of the plot on each side. A 4 x 3 house
        // with one floor gets hx = 1.78, hy = 1.28, h = 1.62 and a rise of about 1.05.
        float hx = a / 2 - 0.22f, hy = b / 2 - 0.22f, h = 0.20f + floors * storey, rise = hy * 0.74f + 0.10f;
        Mat plaster = Plaster(wall), tiles = Tiles(roof, 0.30f), glass = new(Mat.Hex("#ffeaa6"), 0.8f) { Glow = 0.5f };
        m.Box(V(0, 0, 0.14f), V(hx + 0.08f, hy + 0.08f, 0.20f), 0.03f, Stone);
        m.Box(V(0, 0, h / 2), V(hx, hy, h / 2), 0.02f, plaster);
        m.Gable(V(0, 0, h - 0.01f), hx, hy, rise, plaster);

        foreach (int i in (ReadOnlySpan<int>)[-1, 1])
            foreach (int j in (ReadOnlySpan<int>)[-1, 1]) m.Box(V(hx * i, hy * j, h / 2 + 0.1f), V(0.07f, 0.07f, h / 2 - 0.1f), 0.02f, Beam);
        for (int f = 0; f <= floors; f++)
        {
            // Spreads floors + 1 beams evenly from 0.36 to h - 0.04: 0.36 and 1.58 for one floor,
            // with another at 1.68 when there are two. It divides by floors, so that must be at
            // least 1. These beams, like the door and windows, go only on the -y and -x walls; the
            // other two stay plain.
            float z = 0.36f + f * (h - 0.40f) / floors;
            m.Box(V(0, -hy, z), V(hx, 0.04f, 0.055f), 0.01f, Beam);
            m.Box(V(-hx, 0, z), V(0.04f, hy, 0.055f), 0.01f, Beam);
        }
        m.Box(V(-hx, 0, h + rise * 0.42f), V(0.04f, 0.055f, rise * 0.42f), 0.01f, Beam);

        // The slope's length from ridge to wall top, plus 0.30 that sticks out as eaves. For hy =
        // 1.28 the slope is about 1.65 and len about 1.95.
        float ang = MathF.Atan2(rise, hy), len = MathF.Sqrt(rise * rise + hy * hy) + 0.30f;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            // Moves the origin to the ridge and tilts it, so each roof half is a flat box hanging
            // from y = 0, and s picks the side and the sign of the tilt. The Pop must stay in the
            // loop, or the second half and everything after it would be placed in a tilted frame.
            m.Push(V(0, 0, h + rise + 0.06f), pitch: s < 0 ? ang : -ang);
            m.Box(V(0, s * len / 2, 0), V(hx + 0.26f, len / 2, 0.075f), 0.03f, tiles);
            m.Box(V(-hx - 0.25f, s * len / 2, -0.02f), V(0.045f, len / 2 + 0.01f, 0.11f), 0.01f, Beam);
            m.Pop();
        }
        m.Limb(V(-hx - 0.28f, 0, h + rise + 0.12f), V(hx + 0.26f, 0, h + rise + 0.12f), 0.10f, 0.10f, new Mat(Mat.Hex(roof) * 0.85f, 0.3f));
        if (chimney)
        {
            m.Box(V(hx * 0.5f, -hy * 0.35f, h + rise + 0.05f), V(0.19f, 0.19f, 0.50f), 0.02f, Stone);
            m.Box(V(hx * 0.5f, -hy * 0.35f, h + rise + 0.56f), V(0.24f, 0.24f, 0.06f), 0.02f, Stone);
        }

        void Window(Vector3 at, bool front, float w = 0.24f)
        {
            const float t = 0.30f;
            // Swaps x and y for the left wall, so one set of sizes, written as width, depth and
            // height, serves both walls.
            Vector3 Side(float x, float y, float z) => front ? V(x, y, z) : V(y, x, z);
            m.Box(at, Side(w + 0.06f, 0.035f, t + 0.06f), 0.01f, Beam);
            m.Box(at, Side(w, 0.05f, t), 0.005f, glass);
            m.Box(at, Side(0.018f, 0.066f, t), 0.005f, Beam);
            m.Box(at, Side(w, 0.066f, 0.018f), 0.005f, Beam);
            var box = at + (front ? V(0, -0.10f, -0.38f) : V(-0.10f, 0, -0.38f));
            m.Box(box, Side(w + 0.08f, 0.08f, 0.06f), 0.02f, Wood);
            for (int i = -2; i <= 2; i++)
                m.Ball(box + (front ? V(i * w * 0.5f, -0.015f, 0.09f) : V(-0.015f, i * w * 0.5f, 0.09f)), 0.078f, new Mat(Mat.Hex(i % 2 == 0 ? "#ff7a8c" : "#6cb04a")) { Glow = 0.2f });
        }

        // Wide houses have the door in the middle, narrower ones to the left of it, which leaves
        // room for a front window on the right.
        float dx = a > 3.6f ? 0 : -hx * 0.40f;
        m.Box(V(dx, -hy - 0.01f, 0.74f), V(0.38f, 0.055f, 0.60f), 0.03f, Beam);
        m.Box(V(dx, -hy - 0.045f, 0.72f), V(0.31f, 0.05f, 0.55f), 0.02f, new Mat(Mat.Hex("#bd7a44"), 0.2f) { Paint = q => Mat.Hex("#bd7a44") * (MathF.Abs(MathF.Sin(q.X * 17)) < 0.2f ? 0.7f : 1) });
        m.Ball(V(dx + 0.20f, -hy - 0.11f, 0.72f), 0.045f, new Mat(Mat.Hex("#ffd45e"), 1));
        m.Box(V(dx, -hy - 0.26f, 0.07f), V(0.46f, 0.20f, 0.09f), 0.03f, Stone);
        for (int f = 0; f < floors; f++)
        {
            float z = 0.98f + f * storey;
            for (float x = -hx + 0.52f; x < hx - 0.3f; x += 0.92f)
                if (f > 0 || MathF.Abs(x - dx) > 0.66f) Window(V(x, -hy, z), true);
            for (float y = -hy + 0.62f; y < hy - 0.3f; y += 0.95f) Window(V(-hx, y, z), false);
        }
        m.Ball(V(-hx - 0.01f, 0, h + rise * 0.40f), V(0.06f, 0.17f, 0.17f), glass);
        m.Ring(V(-hx - 0.03f, 0, h + rise * 0.40f), 0.18f, 0.035f, Beam, 0, V(0, 1.5708f, 0));
        if (awning)
        {
            // With an awning, sign is only the colour of the cloth and no hanging sign is made,
            // even if one was given. Without an awning, a null sign means none.
            string c = sign ?? "#e8604a";
            var cloth = new Mat(Mat.Hex(c), 0.1f) { Glow = 0.1f, Paint = q => MathF.Sin(q.X * 13.5f) > 0 ? Mat.Hex("#fff6e6") : Mat.Hex(c) };
            m.Box(V(0, -hy - 0.36f, 1.46f), V(hx + 0.04f, 0.42f, 0.035f), 0.015f, cloth, 0, V(0.42f, 0, 0));
            // The height fits the tilted cloth: 0.32 outwards from its centre it has dropped about
            // 0.14 from 1.46, so a post ending at 1.30 reaches into its thickness. Changing the
            // tilt means changing the posts.
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) m.Limb(V(hx * s * 0.97f, -hy - 0.68f, 0), V(hx * s * 0.97f, -hy - 0.68f, 1.30f), 0.04f, 0.04f, Beam);
        }
        else if (sign != null)
        {
            m.Limb(V(dx + 0.66f, -hy, 1.42f), V(dx + 0.66f, -hy - 0.62f, 1.44f), 0.035f, 0.035f, Beam);
            m.Ball(V(dx + 0.66f, -hy - 0.42f, 1.12f), V(0.04f, 0.24f, 0.24f), new Mat(Mat.Hex(sign), 0.4f));
            m.Ring(V(dx + 0.66f, -hy - 0.42f, 1.12f), 0.24f, 0.035f, new Mat(Mat.Hex("#ffd45e"), 0.8f), 0, V(0, 1.5708f, 0));
        }
        return m;
    }

    public static Model Stall(string color)
    {
        var m = Start();
        m.Box(V(0, -0.25f, 0.28f), V(0.72f, 0.26f, 0.28f), 0.02f, Wood);
        m.Box(V(0, -0.25f, 0.58f), V(0.78f, 0.32f, 0.035f), 0.02f, Beam);
        string[] fruit = ["#e8503f", "#f5b731", "#79c24a", "#f58a3c", "#b06ad8"];
        // The count must match the length of fruit, which is indexed by basket.
        for (int i = 0; i < 5; i++)
        {
            m.Cone(V(-0.56f + i * 0.28f, -0.25f, 0.61f), V(-0.56f + i * 0.28f, -0.25f, 0.70f), 0.10f, 0.13f, 0.015f, "#d9a860");
            for (int k = 0; k < 4; k++) m.Ball(V(-0.56f + i * 0.28f + 0.055f * MathF.Cos(k * 1.57f), -0.25f + 0.055f * MathF.Sin(k * 1.57f), 0.73f), 0.062f, new Mat(Mat.Hex(fruit[i]), 0.6f));
        }
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(V(0.72f * s, -0.48f, 0), V(0.72f * s, -0.48f, 1.32f), 0.035f, 0.035f, Beam);
            m.Limb(V(0.72f * s, 0.46f, 0), V(0.72f * s, 0.46f, 1.52f), 0.035f, 0.035f, Beam);
        }
        var cloth = new Mat(Mat.Hex(color), 0.1f) { Glow = 0.1f, Paint = q => MathF.Sin(q.X * 15.7f) > 0 ? Mat.Hex("#fff6e6") : Mat.Hex(color) };
        m.Box(V(0, -0.02f, 1.45f), V(0.86f, 0.62f, 0.035f), 0.02f, cloth, 0, V(0.24f, 0, 0));
        // The scallops hang along the front lip of the cloth, and their spacing of 0.196 nearly
        // equals the stripe width of pi / 15.7 = 0.2, so their colours alternate in step with the
        // stripes.
        for (int i = 0; i < 9; i++) m.Ball(V(-0.78f + i * 0.196f, -0.63f, 1.29f), V(0.10f, 0.035f, 0.10f), i % 2 == 0 ? "#fff6e6" : color);
        return m;
    }

    public static Model Lamp()
    {
        var m = Start();
        m.Cone(V(0, 0, 0), V(0, 0, 0.14f), 0.15f, 0.09f, 0.02f, Stone);
        m.Limb(V(0, 0, 0.1f), V(0, 0, 1.35f), 0.045f, 0.035f, "#4a5568");
        // The lantern spans 1.36 to 1.64, just above the pole's end and right under the cap, so
        // these heights have to move together.
        m.Box(V(0, 0, 1.50f), V(0.11f, 0.11f, 0.14f), 0.03f, new Mat(Mat.Hex("#ffe48a"), 0.5f) { Glow = 0.8f });
        m.Cone(V(0, 0, 1.64f), V(0, 0, 1.80f), 0.19f, 0.03f, 0.02f, "#4a5568");
        m.Ball(V(0, 0, 1.83f), 0.035f, "#4a5568");
        return m;
    }

    public static Model Fence(bool along)
    {
        var m = Start(along ? Turn : Turn + MathF.PI / 2);
        // Posts stand only at the start and the middle. The rails run the full cell from -0.5 to
        // 0.5, so the next piece in line supplies the post at the far end and none is doubled.
        foreach (float x in (ReadOnlySpan<float>)[-0.5f, 0])
        {
            m.Box(V(x + 0.02f, 0, 0.27f), V(0.055f, 0.055f, 0.28f), 0.02f, Wood);
            m.Ball(V(x + 0.02f, 0, 0.57f), 0.065f, Beam);
        }
        m.Box(V(0, 0, 0.20f), V(0.50f, 0.025f, 0.045f), 0.01f, Wood);
        m.Box(V(0, 0, 0.40f), V(0.50f, 0.025f, 0.045f), 0.01f, Wood);
        return m;
    }

    public static Model Well()
    {
        var m = Start();
        m.Cone(V(0, 0, 0), V(0, 0, 0.42f), 0.46f, 0.44f, 0.03f, Stone);
        // The shaft is solid up to 0.42, so the water is a flat disc laid on top, and the ring
        // around it rises to about 0.495 to form the rim.
        m.Ball(V(0, 0, 0.44f), V(0.33f, 0.33f, 0.03f), new Mat(Mat.Hex("#3a8ac8"), 1.2f));
        m.Ring(V(0, 0, 0.42f), 0.41f, 0.075f, Stone);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) m.Limb(V(0.42f * s, 0, 0.3f), V(0.42f * s, 0, 1.12f), 0.045f, 0.045f, Beam);
        m.Limb(V(-0.42f, 0, 0.88f), V(0.42f, 0, 0.88f), 0.05f, 0.05f, Wood);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Push(V(0, 0, 1.42f), pitch: s < 0 ? 0.75f : -0.75f);
            m.Box(V(0, s * 0.30f, 0), V(0.60f, 0.32f, 0.045f), 0.02f, Tiles("#4f8fc8", 0.2f));
            m.Pop();
        }
        return m;
    }

    public static Model Fountain()
    {
        var m = Start();
        Mat stone = new(Mat.Hex("#e4ddd0"), 0.2f) { Bump = 0.15f }, water = new(Mat.Hex("#58bdf0"), 1.3f) { Glow = 0.25f, Bump = 0.25f };
        m.Cone(V(0, 0, 0), V(0, 0, 0.10f), 1.30f, 1.25f, 0.03f, stone);
        m.Ring(V(0, 0, 0.26f), 1.05f, 0.14f, stone);
        // The water's edge at 1.02 lies inside the stone ring, whose inner side is at 0.91, and
        // its surface at 0.27 stays below the ring's top at 0.40.
        m.Cone(V(0, 0, 0.08f), V(0, 0, 0.27f), 1.02f, 1.02f, 0.01f, water);
        m.Limb(V(0, 0, 0.2f), V(0, 0, 0.95f), 0.17f, 0.11f, stone, 0.04f);
        m.Cone(V(0, 0, 0.80f), V(0, 0, 0.98f), 0.22f, 0.52f, 0.04f, stone, 0.05f);
        m.Ball(V(0, 0, 0.98f), V(0.46f, 0.46f, 0.06f), water);
        m.Limb(V(0, 0, 0.95f), V(0, 0, 1.32f), 0.09f, 0.07f, stone, 0.03f);
        m.Ball(V(0, 0, 1.46f), 0.16f, new Mat(Mat.Hex("#ffd45e"), 1) { Glow = 0.15f });
        for (int i = 0; i < 8; i++)
        {
            // Each jet is two limbs sharing the point at radius 0.64 and height 0.80: a short one
            // over the lip of the bowl, then a steep one ending at 0.30, just above the basin's
            // water.
            float a = i * 0.785f + 0.4f, c = MathF.Cos(a), s = MathF.Sin(a);
            m.Limb(V(0.50f * c, 0.50f * s, 0.97f), V(0.64f * c, 0.64f * s, 0.80f), 0.035f, 0.045f, water, 0.02f);
            m.Limb(V(0.64f * c, 0.64f * s, 0.80f), V(0.70f * c, 0.70f * s, 0.30f), 0.045f, 0.06f, water, 0.02f);
        }
        return m;
    }

    public static Model Barrels()
    {
        var m = Start();
        Mat hoop = new(Mat.Hex("#7c8596"), 0.7f);
        void Barrel(float x, float y)
        {
            m.Cone(V(x, y, 0), V(x, y, 0.25f), 0.17f, 0.21f, 0.02f, Wood);
            m.Cone(V(x, y, 0.25f), V(x, y, 0.50f), 0.21f, 0.17f, 0.02f, Wood);
            // The hoops sit at heights where the staves are about 0.19 wide in radius, so they
            // follow the barrel's bulge; reshaping the cones means resizing them.
            m.Ring(V(x, y, 0.12f), 0.19f, 0.02f, hoop); m.Ring(V(x, y, 0.39f), 0.19f, 0.02f, hoop);
        }
        Barrel(0, 0); Barrel(0.42f, 0.08f);
        m.Box(V(0.16f, -0.40f, 0.17f), V(0.19f, 0.19f, 0.17f), 0.02f, Wood, 0, V(0, 0, 0.3f));
        m.Ball(V(0.16f, -0.40f, 0.36f), V(0.15f, 0.15f, 0.09f), new Mat(Mat.Hex("#f58a3c")) { Bump = 1 });
        return m;
    }

    public static Model Signpost()
    {
        var m = Start();
        m.Limb(V(0, 0, 0), V(0, 0, 1.15f), 0.05f, 0.045f, Beam);
        m.Box(V(0.16f, -0.05f, 0.96f), V(0.34f, 0.03f, 0.10f), 0.02f, Wood, 0, V(0, 0.06f, 0));
        m.Box(V(-0.12f, -0.05f, 0.70f), V(0.30f, 0.03f, 0.09f), 0.02f, Wood, 0, V(0, -0.07f, 0));
        return m;
    }

    public static Model Portal()
    {
        var m = Start();
        Mat glow = new(Mat.Hex("#7ae8ff"), 0.2f) { Glow = 0.9f };
        m.Cone(V(0, 0, 0), V(0, 0, 0.10f), 0.95f, 0.88f, 0.03f, Stone);
        m.Ring(V(0, 0, 0.11f), 0.66f, 0.035f, glow);
        m.Ring(V(0, 0, 0.11f), 0.42f, 0.025f, glow);
        // Radius 0.54 is midway between the two glowing rings, at 0.42 and 0.66.
        for (int i = 0; i < 6; i++) m.Ball(V(0.54f * MathF.Cos(i * 1.047f), 0.54f * MathF.Sin(i * 1.047f), 0.11f), V(0.06f, 0.06f, 0.02f), glow);
        for (int i = 0; i < 4; i++)
        {
            float a = i * 1.571f + 0.785f;
            // The pillar leans inwards from 0.86 to 0.80, and the orb reuses 0.80 to stay centred
            // over its top.
            m.Limb(V(0.86f * MathF.Cos(a), 0.86f * MathF.Sin(a), 0.05f), V(0.80f * MathF.Cos(a), 0.80f * MathF.Sin(a), 0.62f), 0.10f, 0.07f, Stone);
            m.Ball(V(0.80f * MathF.Cos(a), 0.80f * MathF.Sin(a), 0.78f), 0.10f, glow);
        }
        return m;
    }
}

/*
 * Builds the scenery of caves as Model objects, put together from balls, boxes, cones and limbs in
 * a space where z points up and fronts face -y. A public method takes a fresh model from Start,
 * adds its shapes and returns it. Pillars take their material from CaveRock and their spikes from
 * Spire. Irregular lengths come from seed and loop index through Noise.Hash, so no random state is
 * kept between calls.
 */
using System.Numerics;

namespace Art;

// What grows, stands and was left behind under the ground.
public static partial class Land
{
    public const string DarkRock = "#4a4466", LightRock = "#a79cc0";

    private static readonly Mat _caveRock = CaveRock(DarkRock, LightRock);

    /// <summary>
    /// Blends low into high by height, with noise to break the line. At a noise of 0.5 the blend is
    /// 0.30 on the ground and reaches 1 near z = 1.67; the clamp keeps it between the two colours.
    /// Noise changes more slowly along z, which draws the patches out upright.
    /// </summary>
    private static Mat CaveRock(string low, string high) => new(Mat.Hex("#6f6788"), 0.10f)
    {
        Bump = 0.45f,
        Paint = q =>
            Vector3.Lerp(Mat.Hex(low), Mat.Hex(high),
                Math.Clamp(0.30f + q.Z * 0.42f + 0.45f * (Noise.Value(new Vector3(q.X * 5, q.Y * 5, q.Z * 2) + new Vector3(20)) - 0.5f),
                    0, 1)),
    };

    /// <summary>A piece of cave wall: spires that have grown together, the highest in the middle.</summary>
    public static Model Pillar(int seed, string low = DarkRock, string high = LightRock)
    {
        var (m, rock) = (Start(seed * 0.7f), CaveRock(low, high));
        float tall = 1.55f + 0.75f * Noise.Hash(seed, 1);
        Spire(m, 0, 0, tall, 0.40f, seed, rock);
        for (int i = 0; i < 7; i++)
        {
            // A step of 0.898 is a seventh of a turn, so the seven spires close a ring that the
            // seed merely rotates.
            float a = i * 0.898f + seed, r = 0.36f + 0.14f * Noise.Hash(i, seed, 5);
            Spire(m, r * MathF.Cos(a), r * MathF.Sin(a), tall * (0.34f + 0.38f * Noise.Hash(i, seed)),
                0.23f + 0.07f * Noise.Hash(i, seed, 2), i + seed, rock);
        }

        for (int i = 0; i < 4; i++)
        {
            float a = i * 1.6f + seed * 2;
            m.Ball(V(0.56f * MathF.Cos(a), 0.56f * MathF.Sin(a), 0.07f), V(0.17f, 0.14f, 0.12f), rock, 0.04f);
        }

        return m;
    }

    private static void Spire(Model m, float x, float y, float high, float wide, int seed, Mat rock)
    {
        // Two cones make one bent spire. A height of 2 puts the bend at 1.1, and the upper cone
        // starts at 1.04, a little narrower than the lower one ends, so no gap opens there.
        float lean = 0.10f * (Noise.Hash(seed, 7) - 0.5f), mid = high * 0.55f;
        m.Cone(V(x, y, -0.05f), V(x + lean, y + lean, mid), wide, wide * 0.66f, 0.05f, rock, 0.05f);
        m.Cone(V(x + lean, y + lean, mid - 0.06f), V(x + 2 * lean, y + lean, high), wide * 0.62f, wide * 0.20f, 0.05f, rock, 0.05f);
    }

    public static Model Crystal(string color, int seed, float size = 1)
    {
        var m = Start(seed);
        // Set before any shape is added, so the lengths below stay those of size 1.
        m.Scale(size);
        Mat gem = new(Mat.Hex(color), 1.3f) { Glow = 0.50f },
            pale = new(Vector3.Lerp(Mat.Hex(color), Vector3.One, 0.45f), 1.3f) { Glow = 0.55f };
        m.Box(V(0, 0, 0.04f), V(0.28f, 0.24f, 0.09f), 0.08f, _caveRock, 0, V(0, 0, seed));
        for (int i = 0; i < 7; i++)
        {
            // The first shard is always the 0.95 one, the others start from 0.30. Steps of 2.4
            // radians, close to the golden angle, keep them from lining up.
            float a = i * 2.4f + seed, lean = 0.06f + 0.20f * Noise.Hash(i, seed),
                h = (i == 0 ? 0.95f : 0.30f + 0.50f * Noise.Hash(i, seed, 2)), wide = 0.06f + 0.05f * h;
            var foot = V(0.15f * MathF.Cos(a), 0.15f * MathF.Sin(a), 0.03f);
            var top = foot + V(lean * MathF.Cos(a), lean * MathF.Sin(a), h);
            m.Cone(foot, top, wide, wide * 0.85f, 0.01f, i % 3 == 1 ? pale : gem);
            // The tip continues the line from foot to top and starts as wide as the shaft ends, so
            // a leaning shard shows no kink or step.
            m.Cone(top, top + Vector3.Normalize(top - foot) * wide * 1.7f, wide * 0.85f, 0.01f, 0.005f, i % 3 == 1 ? pale : gem);
        }

        return m;
    }

    public static Model Mushrooms(int seed)
    {
        var m = Start(seed);
        string[] caps = ["#7ad8e8", "#b48af0", "#8af0b8"];
        for (int i = 0; i < 5; i++)
        {
            float a = i * 1.9f + seed, r = 0.10f + 0.22f * Noise.Hash(i, seed), h = 0.16f + 0.22f * Noise.Hash(i, seed, 2),
                size = 0.09f + 0.07f * Noise.Hash(i, seed, 3);
            var p = V(r * MathF.Cos(a), r * MathF.Sin(a), 0);
            m.Limb(p, p + V(0, 0, h), 0.035f, 0.03f, "#f0e8dc");
            m.Ball(p + V(0, 0, h), V(size, size, size * 0.7f), new Mat(Mat.Hex(caps[i % 3]), 0.6f) { Glow = 0.6f });
        }

        return m;
    }

    /// <summary>The door to the deepest hall, three cells wide: an arch of old stones, and a veil that nobody sees through.</summary>
    public static Model Gate(string color)
    {
        var m = Start();
        Mat stone = new(Mat.Hex("#8f86a8"), 0.15f) { Bump = 0.35f },
            veil = new(Mat.Hex(color),
                0.4f)
            {
                Glow = 0.75f,
                Paint = q => Mat.Hex(color) * (0.75f + 0.5f * Noise.Value(new Vector3(q.X * 4 + q.Z * 2, q.Z * 5, 3))),
            }, gem = new(Mat.Hex("#ffd45e"), 1) { Glow = 0.35f };
        m.Box(V(0, 0, 0.06f), V(1.45f, 0.46f, 0.08f), 0.03f, stone);
        m.Box(V(0, 0.02f, 1.05f), V(0.82f, 0.03f, 1.00f), 0.02f, veil);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            for (int i = 0; i < 4; i++)
                m.Box(V(1.05f * s, 0, 0.36f + 0.50f * i), V(0.27f - 0.015f * i, 0.30f, 0.24f), 0.05f, stone, 0,
                    V(0, 0, 0.05f * (i % 2 * 2 - 1) * s));
            m.Cone(V(1.05f * s, 0, 2.08f), V(1.05f * s, 0, 2.62f), 0.22f, 0.03f, 0.02f, stone);
            m.Ball(V(1.05f * s, -0.31f, 1.35f), 0.09f, gem);
        }

        // The square of i bends the row into an arch: the stones sit at 2.26, 2.205 and 2.04 from
        // the middle outwards, each tilted further to follow the curve.
        for (int i = -2; i <= 2; i++)
            m.Box(V(0.40f * i, 0, 2.26f - 0.055f * i * i), V(0.215f, 0.30f, 0.22f), 0.04f, stone, 0, V(0, 0.11f * i, 0));
        m.Ball(V(0, -0.31f, 2.26f), V(0.13f, 0.06f, 0.13f), gem);
        return m;
    }

    /// <summary>A miner's lamp on a post.</summary>
    public static Model Lantern()
    {
        var m = Start();
        m.Limb(V(0, 0, 0), V(0, 0, 1.15f), 0.05f, 0.045f, _beam);
        m.Limb(V(0, 0, 1.08f), V(0, -0.34f, 1.14f), 0.035f, 0.03f, _beam);
        // Lamp and cap share y = -0.32, just short of the arm's end at -0.34; move the three
        // together.
        m.Box(V(0, -0.32f, 0.90f), V(0.085f, 0.085f, 0.11f), 0.03f, new Mat(Mat.Hex("#ffd873"), 0.5f) { Glow = 0.9f });
        m.Cone(V(0, -0.32f, 1.00f), V(0, -0.32f, 1.10f), 0.12f, 0.03f, 0.01f, "#4a4458");
        return m;
    }

    /// <summary>A cart full of what was dug out.</summary>
    public static Model Cart(string color)
    {
        var m = Start();
        Mat iron = new(Mat.Hex("#5a5870"), 0.6f), gem = new(Mat.Hex(color), 1.2f) { Glow = 0.45f };
        m.Box(V(0, 0, 0.40f), V(0.44f, 0.30f, 0.20f), 0.03f, _wood);
        m.Box(V(0, 0, 0.60f), V(0.47f, 0.33f, 0.03f), 0.01f, iron);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            foreach (int t in (ReadOnlySpan<int>)[-1, 1])
                m.Ring(V(0.27f * s, 0.30f * t, 0.14f), 0.10f, 0.045f, iron, 0, V(1.5708f, 0, 0));
        for (int i = 0; i < 7; i++)
        {
            // The heap winds outwards to 0.30 along the cart but, with the factor 0.6, at most
            // 0.18 across it, because the cart is narrower that way.
            float a = i * 2.4f, r = 0.05f * i;
            m.Box(V(r * MathF.Cos(a), r * 0.6f * MathF.Sin(a), 0.66f + 0.05f * Noise.Hash(i, 3)), V(0.10f, 0.08f, 0.10f), 0.02f,
                i % 2 == 0 ? gem : _caveRock, 0, V(a, 0.4f * i, 0.3f));
        }

        return m;
    }
}

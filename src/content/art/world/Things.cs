/*
 * Builds props out of boxes, cones, limbs, balls and rings. A method takes a model from Start,
 * adds shapes at fixed coordinates and returns it. X runs across, Y from the front (negative) to
 * the back, Z up from the ground at 0, and the sizes of a box count from its middle, so a half
 * height of 0.28 at Z 0.28 stands on the ground. Well and Fountain share Running, which turns a
 * distance and a time into bands of light on the water. Wood, beams and stone use materials shared
 * across the class, so a change there shows in many props.
 */
using System.Numerics;

namespace Art;

public static partial class Land
{
    public static Model Stall(string color)
    {
        var m = Start();
        m.Box(V(0, -0.25f, 0.28f), V(0.72f, 0.26f, 0.28f), 0.02f, _wood);
        m.Box(V(0, -0.25f, 0.58f), V(0.78f, 0.32f, 0.035f), 0.02f, _beam);
        // One colour per basket: the loop below counts to 5 by itself, so a shorter list would
        // fail at fruit[i].
        string[] fruit = ["#e8503f", "#f5b731", "#79c24a", "#f58a3c", "#b06ad8"];
        for (int i = 0; i < 5; i++)
        {
            m.Cone(V(-0.56f + i * 0.28f, -0.25f, 0.61f), V(-0.56f + i * 0.28f, -0.25f, 0.70f), 0.10f, 0.13f, 0.015f, "#d9a860");
            // Steps of 1.57 are about a quarter turn, so four fruits lie in a ring of 0.055 round
            // the middle of their basket.
            for (int k = 0; k < 4; k++)
                m.Ball(V(-0.56f + i * 0.28f + 0.055f * MathF.Cos(k * 1.57f), -0.25f + 0.055f * MathF.Sin(k * 1.57f), 0.73f), 0.062f,
                    new Mat(Mat.Hex(fruit[i]), 0.6f));
        }
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(V(0.72f * s, -0.48f, 0), V(0.72f * s, -0.48f, 1.32f), 0.035f, 0.035f, _beam);
            // The back posts are 0.20 longer than the front ones because the cloth above tilts
            // forward by 0.24 radians.
            m.Limb(V(0.72f * s, 0.46f, 0), V(0.72f * s, 0.46f, 1.52f), 0.035f, 0.035f, _beam);
        }
        // The sine changes its sign every pi / 15.7 = 0.2, which gives stripes 0.2 wide, cream
        // where it is positive.
        var cloth = new Mat(Mat.Hex(color),
            0.1f)
        { Glow = 0.1f, Paint = q => MathF.Sin(q.X * 15.7f) > 0 ? Mat.Hex("#fff6e6") : Mat.Hex(color) };
        m.Box(V(0, -0.02f, 1.45f), V(0.86f, 0.62f, 0.035f), 0.02f, cloth, 0, V(0.24f, 0, 0));
        // Scallops hide the front edge, which the tilt lowers to about 1.45 - 0.62 * sin 0.24 =
        // 1.30. Nine of them run from -0.78 to 0.79, and as the even ones are cream, both ends
        // are.
        for (int i = 0; i < 9; i++) m.Ball(V(-0.78f + i * 0.196f, -0.63f, 1.29f), V(0.10f, 0.035f, 0.10f), i % 2 == 0 ? "#fff6e6" : color);
        // Two named points at the front corners, just under the scallops, whose lowest point is
        // 1.29 - 0.10 = 1.19. They have to move along if the cloth does.
        m.Spot("hem", V(-0.87f, -0.63f, 1.18f));
        m.Spot("hem end", V(0.87f, -0.63f, 1.18f));
        return m;
    }

    public static Model Lamp()
    {
        // The parts are stacked by absolute height, each starting about where the one below ends:
        // the lit box reaches 1.50 + 0.14 = 1.64, where the cap begins. Another height for the
        // pole means shifting everything above it.
        var m = Start();
        m.Cone(V(0, 0, 0), V(0, 0, 0.14f), 0.15f, 0.09f, 0.02f, Stone);
        m.Limb(V(0, 0, 0.1f), V(0, 0, 1.35f), 0.045f, 0.035f, "#4a5568");
        m.Box(V(0, 0, 1.50f), V(0.11f, 0.11f, 0.14f), 0.03f, new Mat(Mat.Hex("#ffe48a"), 0.5f) { Glow = 0.8f });
        m.Cone(V(0, 0, 1.64f), V(0, 0, 1.80f), 0.19f, 0.03f, 0.02f, "#4a5568");
        m.Ball(V(0, 0, 1.83f), 0.035f, "#4a5568");
        return m;
    }

    public static Model Fence(bool along)
    {
        // Without along the piece is turned a further quarter, so that it runs across the other
        // direction.
        var m = Start(along ? Turn : Turn + MathF.PI / 2);
        // The rails reach from -0.5 to 0.5, but no post stands at the right end: a piece set one
        // unit further on brings it, and two posts would otherwise stand in one place.
        foreach (float x in (ReadOnlySpan<float>)[-0.5f, 0])
        {
            m.Box(V(x + 0.02f, 0, 0.27f), V(0.055f, 0.055f, 0.28f), 0.02f, _wood);
            m.Ball(V(x + 0.02f, 0, 0.57f), 0.065f, _beam);
        }
        m.Box(V(0, 0, 0.20f), V(0.50f, 0.025f, 0.045f), 0.01f, _wood);
        m.Box(V(0, 0, 0.40f), V(0.50f, 0.025f, 0.045f), 0.01f, _wood);
        return m;
    }

    /// <param name="time">From 0 to 1, when the rings on the water look as they did at first.</param>
    public static Model Well(float time = 0)
    {
        var m = Start();
        m.Cone(V(0, 0, 0), V(0, 0, 0.42f), 0.46f, 0.44f, 0.03f, Stone);
        // Six times the radius puts the bright rings 1/6 apart, about two on a radius of 0.33.
        // They widen as time grows. The water ends just inside the rim, whose inner edge is at
        // 0.41 - 0.075 = 0.335.
        m.Ball(V(0, 0, 0.44f), V(0.33f, 0.33f, 0.03f),
            Running("#2f7fbe", "#a8e4fa", q => 6 * new Vector2(q.X, q.Y).Length(), time));
        m.Ring(V(0, 0, 0.42f), 0.41f, 0.075f, Stone);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) m.Limb(V(0.42f * s, 0, 0.3f), V(0.42f * s, 0, 1.12f), 0.045f, 0.045f, _beam);
        m.Limb(V(-0.42f, 0, 0.88f), V(0.42f, 0, 0.88f), 0.05f, 0.05f, _wood);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            // Moves the origin to the ridge and tilts it, so the slab is placed along its own
            // slope. The signs differ so that both slabs fall outwards. Pop has to follow before
            // the next side, or the tilts would add up.
            m.Push(V(0, 0, 1.42f), pitch: s < 0 ? 0.75f : -0.75f);
            // From the ridge the slab covers -0.02 to 0.62: the little overlap closes the gap
            // along the top.
            m.Box(V(0, s * 0.30f, 0), V(0.60f, 0.32f, 0.045f), 0.02f, Tiles("#4f8fc8", 0.2f));
            m.Pop();
        }
        return m;
    }

    /// <param name="time">From 0 to 1, when the water looks as it did at first.</param>
    public static Model Fountain(float time = 0)
    {
        var m = Start();
        // Light in the pool starts at radius 0.7, where the falling water lands, and runs from
        // there both inwards and outwards. The upper bowl, only 0.46 wide, uses the same material
        // and so shows just the inward half. Both waters take the same time and repeat together.
        Mat stone = new(Mat.Hex("#e4ddd0"), 0.2f) { Bump = 0.15f },
            pool = Running("#4fb6ec", "#e4fbff", q => 2.5f * MathF.Abs(0.7f - new Vector2(q.X, q.Y).Length()), time),
            fall = Running("#4fb6ec", "#e4fbff", q => 3 * q.Z, time);
        m.Cone(V(0, 0, 0), V(0, 0, 0.10f), 1.30f, 1.25f, 0.03f, stone);
        m.Ring(V(0, 0, 0.26f), 1.05f, 0.14f, stone);
        m.Cone(V(0, 0, 0.08f), V(0, 0, 0.27f), 1.02f, 1.02f, 0.01f, pool);
        m.Limb(V(0, 0, 0.2f), V(0, 0, 0.95f), 0.17f, 0.11f, stone, 0.04f);
        m.Cone(V(0, 0, 0.80f), V(0, 0, 0.98f), 0.22f, 0.52f, 0.04f, stone, 0.05f);
        m.Ball(V(0, 0, 0.98f), V(0.46f, 0.46f, 0.06f), pool);
        m.Limb(V(0, 0, 0.95f), V(0, 0, 1.32f), 0.09f, 0.07f, stone, 0.03f);
        m.Ball(V(0, 0, 1.46f), 0.16f, new Mat(Mat.Hex("#ffd45e"), 1) { Glow = 0.15f });
        for (int i = 0; i < 8; i++)
        {
            // 0.785 is an eighth of a turn; 0.4 turns the whole set a little off the axes.
            float a = i * 0.785f + 0.4f, c = MathF.Cos(a), s = MathF.Sin(a);
            // A jet is two limbs that meet at radius 0.64 and height 0.80 with the same thickness,
            // so the bend has no step. It ends at 0.30, just above the pool at 0.27.
            m.Limb(V(0.50f * c, 0.50f * s, 0.97f), V(0.64f * c, 0.64f * s, 0.80f), 0.035f, 0.045f, fall, 0.02f);
            m.Limb(V(0.64f * c, 0.64f * s, 0.80f), V(0.70f * c, 0.70f * s, 0.30f), 0.045f, 0.06f, fall, 0.02f);
        }
        return m;
    }

    /// <summary>Water over which light runs along a way.</summary>
    private static Mat Running(string low, string high, Func<Vector3, float> way, float time) => new(Mat.Hex(low), 1.3f)
    {
        Glow = 0.25f,
        Bump = 0.25f,
        Paint = q => Vector3.Lerp(Mat.Hex(low), Mat.Hex(high), 0.75f * MathF.Pow(0.5f + 0.5f * MathF.Cos(MathF.Tau * (way(q) - time)), 3)),
    };

    public static Model Barrels()
    {
        var m = Start();
        Mat hoop = new(Mat.Hex("#7c8596"), 0.7f);
        // Two cones mirrored at height 0.25 make the belly. The hoops sit where the wood is about
        // 0.19 wide: 0.17 + 0.04 * 0.12 / 0.25 = 0.189.
        void Barrel(float x, float y)
        {
            m.Cone(V(x, y, 0), V(x, y, 0.25f), 0.17f, 0.21f, 0.02f, _wood);
            m.Cone(V(x, y, 0.25f), V(x, y, 0.50f), 0.21f, 0.17f, 0.02f, _wood);
            m.Ring(V(x, y, 0.12f), 0.19f, 0.02f, hoop); m.Ring(V(x, y, 0.39f), 0.19f, 0.02f, hoop);
        }
        // The middles are 0.428 apart, barely more than two bellies of 0.21, so the barrels stand
        // close without cutting into each other.
        Barrel(0, 0); Barrel(0.42f, 0.08f);
        m.Box(V(0.16f, -0.40f, 0.17f), V(0.19f, 0.19f, 0.17f), 0.02f, _wood, 0, V(0, 0, 0.3f));
        m.Ball(V(0.16f, -0.40f, 0.36f), V(0.15f, 0.15f, 0.09f), new Mat(Mat.Hex("#f58a3c")) { Bump = 1 });
        return m;
    }

    public static Model Signpost()
    {
        var m = Start();
        m.Limb(V(0, 0, 0), V(0, 0, 1.15f), 0.05f, 0.045f, _beam);
        // Both boards reach past X = 0, so they cross the post, and their Y of -0.05 brings them
        // before it. They tilt in opposite directions.
        m.Box(V(0.16f, -0.05f, 0.96f), V(0.34f, 0.03f, 0.10f), 0.02f, _wood, 0, V(0, 0.06f, 0));
        m.Box(V(-0.12f, -0.05f, 0.70f), V(0.30f, 0.03f, 0.09f), 0.02f, _wood, 0, V(0, -0.07f, 0));
        return m;
    }

    public static Model Portal()
    {
        var m = Start();
        Mat glow = new(Mat.Hex("#7ae8ff"), 0.2f) { Glow = 0.9f };
        m.Cone(V(0, 0, 0), V(0, 0, 0.10f), 0.95f, 0.88f, 0.03f, Stone);
        m.Ring(V(0, 0, 0.11f), 0.66f, 0.035f, glow);
        m.Ring(V(0, 0, 0.11f), 0.42f, 0.025f, glow);
        // Six studs, a sixth of a turn apart, halfway between the rings of 0.42 and 0.66.
        for (int i = 0; i < 6; i++)
            m.Ball(V(0.54f * MathF.Cos(i * 1.047f), 0.54f * MathF.Sin(i * 1.047f), 0.11f), V(0.06f, 0.06f, 0.02f), glow);
        for (int i = 0; i < 4; i++)
        {
            // Starting at an eighth of a turn puts the pillars on the diagonals and leaves the
            // front open. They lean inwards from 0.86 to 0.80.
            float a = i * 1.571f + 0.785f;
            m.Limb(V(0.86f * MathF.Cos(a), 0.86f * MathF.Sin(a), 0.05f), V(0.80f * MathF.Cos(a), 0.80f * MathF.Sin(a), 0.62f),
                0.10f, 0.07f, Stone);
            m.Ball(V(0.80f * MathF.Cos(a), 0.80f * MathF.Sin(a), 0.78f), 0.10f, glow);
        }
        return m;
    }

    public static Model Bench()
    {
        var m = Start();
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            m.Box(V(0.36f * s, 0, 0.13f), V(0.04f, 0.15f, 0.13f), 0.01f, "#5a6274");
        for (int i = -1; i <= 1; i++)
            m.Box(V(0, 0.09f * i, 0.28f), V(0.46f, 0.036f, 0.025f), 0.01f, _wood);
        // The upper slat of the back sits 0.02 further behind, so the back leans.
        for (int i = 0; i < 2; i++)
            m.Box(V(0, 0.17f + 0.02f * i, 0.40f + 0.11f * i), V(0.46f, 0.02f, 0.040f), 0.01f, _wood);
        return m;
    }

    public static Model Hay()
    {
        var m = Start();
        var straw = new Mat(Mat.Hex("#e6c15a"),
            0.05f)
        {
            Bump = 1.1f,
            Paint = q => Mat.Hex("#e6c15a") * (0.80f + 0.35f * Noise.Value(new Vector3(q.X * 5, q.Y * 30, q.Z * 30))),
        };
        // Radius and height of the middle are both 0.30, so the bale lies on the ground.
        m.Limb(V(-0.30f, 0, 0.30f), V(0.30f, 0, 0.30f), 0.30f, 0.30f, straw);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            m.Ring(V(0.16f * s, 0, 0.30f), 0.30f, 0.02f, "#a8763a", 0, V(0, 1.5708f, 0));
        return m;
    }

    /// <summary>Banner on a pole: shops, the harbour, feasts.</summary>
    public static Model Flag(string color)
    {
        var m = Start();
        m.Cone(V(0, 0, 0), V(0, 0, 0.10f), 0.14f, 0.10f, 0.02f, Stone);
        m.Limb(V(0, 0, 0), V(0, 0, 2.0f), 0.04f, 0.03f, _beam);
        m.Ball(V(0, 0, 2.05f), 0.07f, new Mat(Mat.Hex("#ffd45e"), 1));
        // The cloth begins at 0.32 - 0.30 = 0.02, inside the pole, so no gap shows. Its cream band
        // is 0.14 high, measured from the middle of the cloth and not from the ground.
        m.Box(V(0.32f, 0, 1.62f), V(0.30f, 0.018f, 0.26f), 0.01f,
            new Mat(Mat.Hex(color), 0.1f) { Glow = 0.15f, Paint = q => MathF.Abs(q.Z) < 0.07f ? Mat.Hex("#fff6e6") : Mat.Hex(color) });
        return m;
    }
}

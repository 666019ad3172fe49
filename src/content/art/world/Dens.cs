/*
 * Builds the furnishings of a den as Model objects, in the same way as the cave scenery: each
 * method takes a model from Start, adds shapes from the ground up and returns it. The methods do
 * not depend on each other or on any order of calls. Parts are meant to overlap slightly, so a
 * shape that is moved or resized may need its neighbours adjusted.
 */
namespace Art;

// What masters have carried into their caves.
public static partial class Land
{
    /// <summary>The best ones, piled up and counted.</summary>
    public static Model Snowballs()
    {
        var m = Start();
        Mat snow = new(Mat.Hex("#f6fbff"), 0.2f) { Bump = 0.25f };
        const float r = 0.21f;
        // Layers of 9, 4 and 1 balls. Taking off (2 - row) / 2f centres each layer, so row 1 sits
        // at -0.21 and 0.21, over the hollows of row 0. A rise of 1.45 r is just above the 1.41 r
        // at which stacked balls would touch.
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < 3 - row; i++)
                for (int j = 0; j < 3 - row; j++)
                    m.Ball(V((i - (2 - row) / 2f) * 2 * r, (j - (2 - row) / 2f) * 2 * r, r + row * 1.45f * r), r, snow);
        return m;
    }

    public static Model Snowman(string scarf)
    {
        var m = Start(0);
        Mat snow = new(Mat.Hex("#f6fbff"), 0.2f) { Bump = 0.25f }, coal = new(Mat.Hex("#3a3440"), 0.4f);
        m.Ball(V(0, 0, 0.30f), V(0.36f, 0.36f, 0.32f), snow);
        m.Ball(V(0, 0, 0.80f), V(0.26f, 0.26f, 0.25f), snow);
        // The scarf covers the seam where head and body run into each other, between 0.55 and
        // 0.62.
        m.Ring(V(0, 0, 0.60f), 0.20f, 0.065f, new Mat(Mat.Hex(scarf)) { Bump = 0.4f });
        m.Limb(V(0.12f, -0.22f, 0.58f), V(0.16f, -0.33f, 0.34f), 0.06f, 0.07f, scarf);
        m.Cone(V(0, -0.24f, 0.80f), V(0, -0.50f, 0.77f), 0.05f, 0.01f, 0.01f, "#f58a3c");
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Ball(V(0.10f * s, -0.23f, 0.89f), 0.035f, coal);
            // Arms start inside the body, so no gap shows at the shoulder.
            m.Limb(V(0.28f * s, 0, 0.44f), V(0.62f * s, -0.05f, 0.70f), 0.03f, 0.02f, _bark);
        }

        m.Ball(V(0, -0.35f, 0.38f), 0.035f, coal);
        m.Ball(V(0, -0.36f, 0.24f), 0.035f, coal);
        return m;
    }

    /// <summary>On top lies a star that nobody has come for yet.</summary>
    public static Model Column(string star)
    {
        var m = Start();
        Mat stone = new(Mat.Hex("#e4ddd0"), 0.2f) { Bump = 0.15f }, light = new(Mat.Hex(star), 0.8f) { Glow = 0.8f };
        m.Box(V(0, 0, 0.07f), V(0.36f, 0.36f, 0.09f), 0.03f, stone);
        m.Cone(V(0, 0, 0.12f), V(0, 0, 1.12f), 0.25f, 0.20f, 0.02f, stone);
        m.Box(V(0, 0, 1.18f), V(0.31f, 0.31f, 0.07f), 0.03f, stone);
        m.Ring(V(0, 0, 0.20f), 0.24f, 0.04f, "#d8b45a");
        // The star is modelled round the origin of its own frame, which lifts and turns it as a
        // whole. Pop must follow before anything else is added.
        m.Push(V(0, 0, 1.52f), yaw: -Turn);
        m.Ball(default, V(0.13f, 0.08f, 0.13f), light, 0.03f);
        for (int i = 0; i < 5; i++)
        {
            // Sine goes to x and cosine to z, so the first ray points straight up. The lowest tips
            // end 0.22 below the centre, at about 1.30, just clear of the slab.
            var (s, c) = MathF.SinCos(i * MathF.Tau / 5);
            m.Cone(V(0.06f * s, 0, 0.06f * c), V(0.27f * s, 0, 0.27f * c), 0.085f, 0.015f, 0.01f, light, 0.03f);
        }

        m.Pop();
        return m;
    }

    public static Model Cushion(string color)
    {
        var m = Start();
        Mat cloth = new(Mat.Hex(color), 0.1f) { Bump = 0.3f }, gold = new(Mat.Hex("#ffd45e"), 0.6f);
        m.Box(V(0, 0, 0.14f), V(0.38f, 0.38f, 0.12f), 0.12f, cloth);
        m.Ball(V(0, 0, 0.25f), V(0.05f, 0.05f, 0.03f), gold);
        // The offsets equal the cushion's own extent, which puts a gold ball on each corner.
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            foreach (int t in (ReadOnlySpan<int>)[-1, 1])
                m.Ball(V(0.38f * s, 0.38f * t, 0.12f), 0.065f, gold);
        return m;
    }

    /// <summary>With a lamp at its bow.</summary>
    public static Model Boat(string color)
    {
        var m = Start();
        Mat hull = new(Mat.Hex(color), 0.3f);
        for (int i = -4; i <= 4; i++)
        {
            // The hull is nine overlapping slices, narrower and higher towards the ends: 0.36 wide
            // in the middle, 0.19 at i = 4. The 22 must stay above the largest i * i, here 16, or
            // the root is no longer a number.
            float wide = 0.36f * MathF.Sqrt(1 - i * i / 22f), x = 0.17f * i, rise = 0.010f * i * i;
            m.Box(V(x, 0, 0.07f + rise), V(0.10f, wide, 0.03f), 0.02f, _wood, 0.02f);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                m.Box(V(x, wide * s, 0.19f + rise), V(0.10f, 0.04f, 0.13f), 0.03f, hull, 0.03f);
        }

        // Cones close both ends, starting within the last slices at 0.68.
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            m.Cone(V(0.66f * s, 0, 0.22f), V(0.94f * s, 0, 0.46f), 0.20f, 0.05f, 0.03f, hull, 0.05f);
        m.Box(V(-0.15f, 0, 0.26f), V(0.09f, 0.32f, 0.025f), 0.02f, _wood);
        // The post stands only at the positive end of x, which makes that end the bow.
        m.Limb(V(0.90f, 0, 0.40f), V(0.94f, 0, 0.78f), 0.03f, 0.025f, _beam);
        m.Box(V(0.94f, 0, 0.86f), V(0.07f, 0.07f, 0.09f), 0.03f, new Mat(Mat.Hex("#ffd873"), 0.5f) { Glow = 0.9f });
        return m;
    }
}

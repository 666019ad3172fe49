/*
 * Builds things of the countryside, among them a mill, a tent, a fire and a washing line. The
 * private Sails and Flames draw into a model they are given, round the origin of its current
 * frame, so callers push a frame, call them and pop it. In this way the sails serve both the whole
 * mill and a model of their own, and the flames serve Campfire and Forge. Spots name the places
 * where smoke, a wheel or a hem belongs.
 */
using System.Numerics;

namespace Art;

// What people have put up outside of the town.
public static partial class Land
{
    /// <summary>A mill on three by three cells; its sails look down right, if it has any.</summary>
    public static Model Windmill(string roof, string? cloth = null)
    {
        var m = Start();
        Mat wall = Plaster("#fff6e6"), glass = new(Mat.Hex("#ffeaa6"), 0.8f) { Glow = 0.5f };
        m.Cone(V(0, 0, 0), V(0, 0, 0.55f), 1.22f, 1.16f, 0.03f, Stone);
        m.Cone(V(0, 0, 0.5f), V(0, 0, 3.30f), 1.08f, 0.74f, 0.03f, wall);
        // The hoops follow the taper of the wall, which loses 0.34 of its radius over a height of
        // 2.8, or 0.121 per unit: at 1.95 the radius is 0.90. A change to the cone needs a new
        // factor here.
        foreach (float z in (ReadOnlySpan<float>)[0.58f, 1.95f, 3.24f])
            m.Ring(V(0, 0, z), 1.08f - (z - 0.5f) * 0.121f, 0.055f, _beam);
        m.Cone(V(0, 0, 3.26f), V(0, 0, 4.35f), 0.98f, 0.05f, 0.03f,
            new Mat(Mat.Hex(roof),
                0.25f)
            {
                Paint = q =>
                    Mat.Hex(roof) * (MathF.Abs(q.Z * 6 % 1) < 0.16f ? 0.66f : 0.92f + 0.16f * Noise.Value(q * 9 + new Vector3(9))),
            });
        m.Ball(V(0, 0, 4.40f), 0.09f, new Mat(Mat.Hex("#ffd45e"), 1));

        m.Box(V(0, -1.10f, 0.72f), V(0.36f, 0.10f, 0.62f), 0.05f, _beam);
        m.Box(V(0, -1.16f, 0.70f), V(0.28f, 0.08f, 0.54f), 0.03f, _wood);
        m.Box(V(0, -0.95f, 2.05f), V(0.22f, 0.08f, 0.26f), 0.03f, _beam);
        m.Box(V(0, -1.00f, 2.05f), V(0.16f, 0.06f, 0.20f), 0.02f, glass);
        m.Box(V(-0.98f, 0, 1.55f), V(0.08f, 0.22f, 0.26f), 0.03f, _beam);
        m.Box(V(-1.03f, 0, 1.55f), V(0.06f, 0.16f, 0.20f), 0.02f, glass);

        m.Limb(V(0, -0.6f, 3.05f), V(0, -1.32f, 3.05f), 0.09f, 0.08f, _beam);
        // Marks the hub at the end of the axle, the same point the frame for the sails is pushed
        // to. Without cloth the mill has only this spot, and the public Sails builds sails round
        // their own middle to match.
        m.Spot("wheel", V(0, -1.30f, 3.05f));
        if (cloth != null)
        {
            m.Push(V(0, -1.30f, 3.05f), roll: 0.42f);
            Sails(m, cloth);
            m.Pop();
        }

        return m;
    }

    /// <summary>The sails of a mill, round their middle.</summary>
    public static Model Sails(string cloth)
    {
        var m = Start();
        Sails(m, cloth);
        return m;
    }

    /// <summary>
    /// Draws in the plane of x and z, so that the sails turn about y, the line of the axle. The
    /// caller's roll adds to that of each arm.
    /// </summary>
    private static void Sails(Model m, string cloth)
    {
        var sail = new Mat(Mat.Hex(cloth), 0.1f) { Glow = 0.15f };
        for (int i = 0; i < 4; i++)
        {
            m.Push(Vector3.Zero, roll: i * MathF.PI / 2);
            m.Box(V(0, 0, 0.98f), V(0.045f, 0.035f, 0.98f), 0.01f, _beam);
            // The cloth lies on one side of its arm only, from 0.01 to 0.39, so the four sails all
            // trail the same way round.
            m.Box(V(0.20f, 0.01f, 1.14f), V(0.19f, 0.012f, 0.76f), 0.005f, sail);
            for (int k = 0; k < 4; k++)
                m.Box(V(0.20f, -0.01f, 0.46f + 0.46f * k), V(0.20f, 0.02f, 0.018f), 0.005f, _beam);
            m.Pop();
        }

        m.Ball(V(0, -0.06f, 0), 0.12f, new Mat(Mat.Hex("#ffd45e"), 1));
    }

    /// <summary>A tent on two by two cells.</summary>
    public static Model Tent(string color)
    {
        var m = Start();
        var cloth = new Mat(Mat.Hex(color),
            0.1f)
        { Glow = 0.08f, Paint = q => MathF.Sin(q.X * 10.5f) > 0 ? Mat.Hex("#fff6e6") : Mat.Hex(color) };
        m.Gable(V(0, 0, 0), 0.86f, 0.80f, 1.30f, cloth);
        m.Limb(V(-0.98f, 0, 1.32f), V(0.98f, 0, 1.32f), 0.035f, 0.035f, _beam);
        m.Limb(V(-0.92f, 0, 0), V(-0.92f, 0, 1.40f), 0.035f, 0.035f, _beam);
        // The opening is a dark slab that straddles the end of the gable at -0.86 and sticks out
        // by 0.03, enough to cover the cloth.
        m.Box(V(-0.87f, 0, 0.42f), V(0.02f, 0.24f, 0.42f), 0.01f, new Mat(Mat.Hex("#5a3a2a"), 0.05f));
        m.Ball(V(-0.92f, 0, 1.44f), 0.06f, new Mat(Mat.Hex("#ffd45e"), 1));
        return m;
    }

    /// <param name="time">From 0, when its flames are highest, to 1.</param>
    public static Model Campfire(float time = 0)
    {
        var m = Start();
        m.Spot("smoke", V(0, 0, 0.55f));
        // Nine steps of 0.698, or 40 degrees, close the ring of stones.
        for (int i = 0; i < 9; i++)
            m.Ball(V(0.36f * MathF.Cos(i * 0.698f), 0.36f * MathF.Sin(i * 0.698f), 0.06f), V(0.11f, 0.09f, 0.09f), "#a9a39a");
        // Each log starts 0.26 out on the ground and ends 0.08 beyond the middle at a height of
        // 0.26, so that the three lean across each other.
        for (int i = 0; i < 3; i++)
            m.Limb(V(0.26f * MathF.Cos(i * 2.094f), 0.26f * MathF.Sin(i * 2.094f), 0.06f),
                V(-0.08f * MathF.Cos(i * 2.094f), -0.08f * MathF.Sin(i * 2.094f), 0.26f), 0.06f, 0.05f, _bark);
        m.Push(V(0, 0, 0.12f));
        Flames(m, time);
        m.Pop();
        return m;
    }

    /// <summary>
    /// Time goes in only through whole turns of sine and cosine and through a remainder by 1, so
    /// time 1 gives the same picture as time 0 and the frames can run in a loop.
    /// </summary>
    private static void Flames(Model m, float time)
    {
        Mat low = new(Mat.Hex("#ff8a2a"), 0) { Glow = 0.95f }, high = new(Mat.Hex("#ffe27a"), 0) { Glow = 1 };
        // A factor on the height of flame i. Even flames swing once in a round and odd ones twice,
        // so they don't rise together: at time 0 all have 0.98, at 0.5 flame 0 is down to 0.66
        // while flame 1 is back at 0.98.
        float Lick(int i) => 0.82f + 0.16f * MathF.Cos(MathF.Tau * time * (1 + i % 2)) - 0.05f * MathF.Sin(MathF.Tau * time) * (i % 3);
        // Five flames lean inwards, from 0.11 out at the foot to 0.05 at the tip, and the added i
        // lets each sway at its own moment.
        for (int i = 0; i < 5; i++)
            m.Cone(V(0.11f * MathF.Cos(i * 1.257f), 0.11f * MathF.Sin(i * 1.257f), 0),
                V(0.05f * MathF.Cos(i * 1.257f) + 0.03f * MathF.Sin(MathF.Tau * time + i), 0.05f * MathF.Sin(i * 1.257f),
                    (0.48f + 0.10f * (i % 2)) * Lick(i) - 0.12f), 0.10f, 0.01f, 0.01f, low, 0.03f);
        m.Cone(V(0, 0, 0.02f), V(0.02f * MathF.Sin(MathF.Tau * time), -0.02f, 0.60f * Lick(3) - 0.12f), 0.10f, 0.01f, 0.01f, high);
        // Sparks rise out of it, and go out one after the other.
        const int count = 8;
        Mat spark = new(Mat.Hex("#ffd46a"), 0) { Glow = 1 };
        for (int i = 0; i < count; i++)
        {
            // i * 3 % count runs through 0, 3, 6, 1, 4, 7, 2, 5, so the sparks are always an
            // eighth of a round apart in age, yet neighbours differ widely. This needs a count
            // that 3 doesn't divide. With age a spark rises from 0.3 to 1.2, drifts outwards and
            // shrinks to a tenth of its size, which hides its jump back to the start.
            float age = (time + i * 3 % count / (float)count) % 1, turn = i * 2.4f, away = 0.07f + 0.24f * age;
            m.Ball(V(away * MathF.Cos(turn), away * MathF.Sin(turn), 0.3f + 0.9f * age), 0.032f * (1.1f - age), spark);
        }
    }

    /// <summary>A line with linen between two posts.</summary>
    public static Model Washing()
    {
        var m = Start();
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(V(0.62f * s, 0, 0), V(0.62f * s, 0, 1.22f), 0.04f, 0.032f, _beam);
            m.Ball(V(0.62f * s, 0, 1.24f), 0.05f, _wood);
        }

        m.Limb(V(-0.62f, 0, 1.16f), V(0.62f, 0, 1.16f), 0.012f, 0.012f, "#f0e8dc");
        (string Color, float High)[] linen = [("#fffaf0", 0.27f), ("#8fc8ee", 0.20f), ("#ffb8c4", 0.25f), ("#fff0b8", 0.21f)];
        // High is half a length: a cloth's middle lies that far below 1.15, so its upper edge
        // stays at the line whatever its length. The longest ends at 1.15 - 0.54 = 0.61, just
        // above the hem spots.
        for (int i = 0; i < linen.Length; i++)
            m.Box(V(-0.42f + 0.28f * i, 0, 1.15f - linen[i].High), V(0.115f, 0.014f, linen[i].High), 0.01f,
                new Mat(Mat.Hex(linen[i].Color), 0.05f) { Glow = 0.12f });
        m.Spot("hem", V(-0.56f, 0, 0.60f));
        m.Spot("hem end", V(0.56f, 0, 0.60f));
        return m;
    }

    public static Model Stump()
    {
        var m = Start();
        m.Cone(V(0, 0, 0), V(0, 0, 0.34f), 0.30f, 0.25f, 0.03f, _bark, 0.04f);
        for (int i = 0; i < 5; i++)
            m.Limb(V(0, 0, 0.08f), V(0.40f * MathF.Cos(i * 1.257f), 0.40f * MathF.Sin(i * 1.257f), 0), 0.10f, 0.05f, _bark, 0.06f);
        // A thin disc that rises 0.015 above the trunk and carries the rings, one for every 0.07
        // of distance from the middle.
        m.Cone(V(0, 0, 0.33f), V(0, 0, 0.355f), 0.225f, 0.22f, 0.005f,
            new Mat(Mat.Hex("#e2bd84"),
                0.05f)
            { Paint = q => Mat.Hex("#e2bd84") * (MathF.Sin(new Vector2(q.X, q.Y).Length() * 90) > 0.5f ? 0.82f : 1) });
        m.Ball(V(0.27f, -0.12f, 0.16f), V(0.07f, 0.07f, 0.05f), new Mat(Mat.Hex("#e8604a"), 0.5f));
        return m;
    }

    /// <summary>An animal that grazes and goes nowhere.</summary>
    public static Model Grazing(Breed breed, float yaw) => Pet.Build(breed, 3, 0, yaw);
}

/*
 * Builds the airship as one Model: hull, railing, cabin and balloon in the ship's own frame, then
 * the mooring rope and the plank in the frame of the cell. The bow points to negative x, and the
 * side towards the pier is negative y. The stripe colour is used for the balloon, the roof and the
 * fins.
 */
using System.Numerics;

namespace Art;

public static partial class Land
{
    /// <summary>A ship under a balloon, moored above the water. It lies along the cells' x, out to the sea from the cell it is tied to,
    /// with a plank down to the pier beside it.</summary>
    public static Model Airship(string stripe)
    {
        var m = Start();
        Mat gilt = new(Mat.Hex("#ffd45e"), 1), lamp = new(Mat.Hex("#ffe48a"), 0.5f) { Glow = 0.8f },
            glass = new(Mat.Hex("#ffeaa6"), 0.8f) { Glow = 0.5f }, rope = "#f0deb4";
        Vector3 cream = Mat.Hex("#fff6e6"), red = Mat.Hex(stripe);
        // The angle round the long axis, times 7, changes sign 14 times in a full turn: seven
        // cream and seven coloured stripes that run from bow to stern.
        Mat cloth = new(red, 0.25f) { Glow = 0.08f, Paint = q => MathF.Sin(MathF.Atan2(q.Y, q.Z) * 7) > 0 ? cream : red };
        Mat planks = new(Mat.Hex("#b07a45"), 0.15f)
        {
            Paint = q => Mat.Hex("#b07a45")
                * (MathF.Abs(q.Z * 9 % 1) < 0.16f ? 0.66f : 0.9f + 0.2f * Noise.Value(new(q.X * 3, 0, q.Z * 9))),
        };
        // All up to Pop is relative to this point, so the ship can be moved as a whole. Rope and
        // plank would then need the same care, as they are placed outside it.
        m.Push(V(-1.35f, -0.75f, 0.3f));

        m.Box(V(0.1f, 0, 0.42f), V(1.5f, 0.58f, 0.36f), 0.26f, planks, 0.1f);
        m.Cone(V(-1.2f, 0, 0.46f), V(-2.15f, 0, 0.78f), 0.42f, 0.07f, 0.05f, planks, 0.12f);
        m.Limb(V(-1.7f, 0, 0.2f), V(1.5f, 0, 0.04f), 0.06f, 0.07f, _beam);
        m.Box(V(0.1f, 0, 0.76f), V(1.46f, 0.5f, 0.04f), 0.02f, _wood);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(V(-2.15f, 0, 0.98f), V(-1.3f, 0.54f * s, 0.96f), 0.045f, 0.045f, gilt);
            m.Limb(V(-1.3f, 0.54f * s, 0.96f), V(1.6f, 0.54f * s, 0.96f), 0.045f, 0.045f, gilt);
            for (int i = 0; i < 7; i++)
                m.Limb(V(-1.3f + 0.48f * i, 0.54f * s, 0.7f), V(-1.3f + 0.48f * i, 0.54f * s, 0.96f), 0.03f, 0.03f, _beam);
            for (int i = 0; i < 4; i++)
                m.Limb(V(-1.2f + 0.85f * i, 0.52f * s, 0.95f), V(-1.35f + 0.95f * i, 0.7f * s, 2.1f), 0.016f, 0.016f, rope);
        }

        // The portholes are only on the side of the pier.
        for (int i = 0; i < 3; i++)
        {
            m.Ring(V(-0.75f + 0.62f * i, -0.58f, 0.44f), 0.13f, 0.035f, gilt, 0, V(MathF.PI / 2, 0, 0));
            m.Ball(V(-0.75f + 0.62f * i, -0.57f, 0.44f), V(0.12f, 0.03f, 0.12f), glass);
        }

        m.Box(V(1.1f, 0, 1.02f), V(0.42f, 0.4f, 0.26f), 0.03f, Plaster("#fff3dc"));
        m.Box(V(1.1f, 0, 1.31f), V(0.52f, 0.5f, 0.045f), 0.03f, new Mat(red * 0.9f, 0.3f));
        m.Box(V(0.67f, 0, 1.06f), V(0.02f, 0.2f, 0.13f), 0.01f, glass);
        m.Box(V(1.1f, -0.41f, 1.06f), V(0.2f, 0.02f, 0.13f), 0.01f, glass);
        m.Limb(V(-2.1f, 0, 0.9f), V(-2.3f, 0, 1.2f), 0.03f, 0.03f, _beam);
        m.Ball(V(-2.32f, 0, 1.08f), V(0.09f, 0.09f, 0.12f), lamp);

        m.Ball(V(0, 0, 2.85f), V(2.45f, 1, 0.98f), cloth);
        // The radius follows the balloon, whose half length squared is about 6: a ring at 1.25 has
        // 0.86, the middle one 1.
        foreach (float x in (ReadOnlySpan<float>)[-1.25f, 0, 1.25f])
            m.Ring(V(x, 0, 2.85f), 1.0f * MathF.Sqrt(1 - x * x / 6), 0.035f, gilt, 0, V(0, MathF.PI / 2, 0));
        m.Cone(V(-2.3f, 0, 2.85f), V(-2.6f, 0, 2.85f), 0.28f, 0.03f, 0.02f, gilt);
        // The same board, upright and then turned by a quarter, makes the crossed fins.
        foreach (float turn in (ReadOnlySpan<float>)[0, MathF.PI / 2])
            m.Box(V(2.1f, 0, 2.85f), V(0.42f, 0.04f, 0.95f), 0.03f, new Mat(red * 0.95f, 0.2f), 0, V(turn, 0, 0));
        m.Pop();

        // In the ship's frame this end is at -0.85, -0.5, 0.95, which is at the railing.
        m.Limb(V(-2.2f, -1.25f, 1.25f), V(-0.05f, -3.1f, 0.25f), 0.02f, 0.02f, rope);
        m.Box(V(-0.05f, -1.75f, 0.6f), V(0.2f, 0.62f, 0.03f), 0.01f, _wood, 0, V(0.75f, 0, 0));
        return m;
    }
}

/*
 * Builds a pair of wings as a model without a wearer. Build works out the flap from the beat, sets
 * up a mirrored frame for each side and hands it to the one method chosen by the form's name.
 * Those methods draw a single wing outward from the origin and multiply x and the turn about y by
 * side, which is -1 or 1, so both wings come from the same numbers. A new form needs a method of
 * that shape and a line in the switch.
 */
using System.Numerics;

namespace Art;

/// <summary>Wings worn on the back, drawn alone; beat runs in a circle from 0 to 1.</summary>
public static class Wings
{
    private const float Further = 1.1f;

    /// <summary>
    /// The form must match a name in the switch exactly, case included; any other throws and no
    /// model is returned.
    /// </summary>
    public static Model Build(string form, string color, string tips, float beat, float yaw)
    {
        var m = new Model();
        // Swings between -0.10 and 0.42, so with the 0.25 added below a visible wing turns between
        // 0.15 and 0.67.
        float flap = 0.16f + 0.26f * MathF.Sin(beat * MathF.Tau);
        m.Push(new Vector3(0, 0, 0.80f), yaw: yaw);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Half turned aside, the far wing opens further: edge-on behind the head, its tip would stand on the hair like a horn.
            bool isHidden = MathF.Cos(yaw) > 0.1f && side * MathF.Sin(yaw) > 0.1f;
            // Since sin(yaw) has one sign, at most one side counts as hidden, and neither does
            // near a yaw of 0. Its turn then runs from -0.95 to -0.43.
            m.Push(new Vector3(0.07f * side, 0.24f, 0), yaw: (0.25f + flap - (isHidden ? Further : 0)) * side);
            Action<Model, int, Mat, Mat> wing = form switch
            {
                "feather" => Feather,
                "dragon" => Dragon,
                "butterfly" => Butterfly,
                "leaf" => Leaf,
                _ => throw new InvalidDataException($"no wings are called {form}"),
            };
            wing(m, side, new Mat(Mat.Hex(color), 0.3f) { Glow = 0.12f }, new Mat(Mat.Hex(tips), 0.4f) { Glow = 0.15f });
            m.Pop();
        }
        m.Pop();
        return m;
    }

    private static void Feather(Model m, int side, Mat coat, Mat tips)
    {
        // Places one plume with its root at distance at along the wing's arm, which rises at 0.9
        // radians. The half length of 0.56 exceeds the half step to the centre, so the plume
        // reaches slightly behind its root.
        void Plume(float at, float angle, float length, float width, float depth, Mat color)
        {
            var root = new Vector3(MathF.Cos(0.9f) * at * side, depth, MathF.Sin(0.9f) * at);
            var way = new Vector3(MathF.Cos(angle) * side, 0, MathF.Sin(angle));
            m.Ball(root + way * length * 0.5f, new Vector3(length * 0.56f, 0.024f, width), color, 0.012f, new Vector3(0, -angle * side, 0));
        }
        // The long row lies 0.03 further back than the short row below, so its ends show past the
        // coat like a fringe.
        for (int i = 0; i < 8; i++)
            Plume(0.42f - 0.045f * i, 0.95f - i * 0.30f, 0.66f - 0.05f * i, 0.085f, 0.03f, tips);
        for (int i = 0; i < 7; i++)
            Plume(0.40f - 0.045f * i, 0.95f - i * 0.33f, 0.44f - 0.03f * i, 0.085f, 0, coat);
        // The arm follows the same 0.9 radian slope and is about 0.48 long, enough to cover the
        // roots, the furthest of which is at 0.42.
        m.Limb(Vector3.Zero, new Vector3(0.30f * side, -0.01f, 0.38f), 0.075f, 0.085f, coat, 0.05f);
    }

    private static void Dragon(Model m, int side, Mat coat, Mat skin)
    {
        var wrist = new Vector3(0.40f * side, 0, 0.48f);
        m.Limb(Vector3.Zero, wrist, 0.06f, 0.045f, coat);
        for (int i = 0; i < 4; i++)
        {
            float a = 0.55f - i * 0.62f;
            var end = wrist + new Vector3(MathF.Cos(a) * 0.62f * side, 0, MathF.Sin(a) * 0.62f);
            m.Limb(wrist, end, 0.035f, 0.012f, coat);
            // Moved inward and down from the middle of the finger, so the skin hangs below the
            // bone and fills the space towards the next one.
            var middle = (wrist + end) / 2 - new Vector3(0.05f * side, 0, 0.10f);
            m.Ball(middle, new Vector3(0.27f, 0.022f, 0.15f), skin, 0.05f, new Vector3(0, -a * side, 0));
        }
        m.Ball(new Vector3(0.26f * side, 0, 0.14f), new Vector3(0.26f, 0.022f, 0.20f), skin, 0.05f);
        m.Limb(wrist, wrist + new Vector3(0.03f * side, 0, 0.16f), 0.035f, 0.008f, skin);
    }

    private static void Butterfly(Model m, int side, Mat coat, Mat tips)
    {
        // The colour goes by distance from the ball's middle: pure coat up to about 0.14, pure
        // tips from about 0.45, and darkened beyond 0.36 as a rim.
        var veined = new Mat(coat.Color,
            0.4f)
        {
            Glow = 0.3f,
            Paint = q =>
                Vector3.Lerp(coat.Color, tips.Color, Math.Clamp(q.Length() * 3.2f - 0.45f, 0, 1)) * (q.Length() > 0.36f ? 0.72f : 1),
        };
        m.Ball(new Vector3(0.40f * side, 0, 0.36f), new Vector3(0.42f, 0.022f, 0.30f), veined, 0.02f, new Vector3(0, -0.65f * side, 0));
        m.Ball(new Vector3(0.30f * side, 0, -0.16f), new Vector3(0.29f, 0.022f, 0.22f), veined, 0.02f, new Vector3(0, 0.75f * side, 0));
        m.Ball(new Vector3(0.52f * side, -0.02f, 0.46f), new Vector3(0.08f, 0.02f, 0.08f), tips);
    }

    private static void Leaf(Model m, int side, Mat coat, Mat tips)
    {
        for (int i = 0; i < 3; i++)
        {
            float a = 0.95f - i * 0.75f, length = 0.62f - 0.10f * i;
            var end = new Vector3(MathF.Cos(a) * length * side, 0, MathF.Sin(a) * length);
            // The blade spans about 0.07 to 1.17 of the length, so the rib drawn next, ending at
            // 1.05, stays within it.
            m.Ball(end * 0.62f, new Vector3(length * 0.55f, 0.022f, 0.13f), coat, 0.02f, new Vector3(0, -a * side, 0));
            m.Limb(Vector3.Zero, end * 1.05f, 0.022f, 0.010f, tips);
        }
    }
}

/*
 * Shapes the pets that walk on four legs. Each method first sets the legs with Four, then adds
 * body, head, ears and tail, mostly mirrored through Pair. Heights multiplied by z follow the
 * squash of the pose, while legs and other fixed heights stay put so the feet keep to the ground.
 * A head's ball and its Face must be given the same x and z radii, or the painted features slide
 * out of place.
 */
using System.Numerics;

namespace Art;

public sealed partial class Pet
{
    private void FoxOrCat()
    {
        bool fox = b.Kind == Kind.Fox;
        Four(0.17f, -0.16f, 0.26f, 0.32f, 0.085f, body, fox ? extra : light);
        m.Limb(new Vector3(0, -0.14f, 0.42f * z), new Vector3(0, 0.26f, 0.38f * z), 0.24f, 0.22f, body, 0.05f);
        m.Ball(new Vector3(0, -0.24f, 0.42f * z), new Vector3(0.20f, 0.17f, 0.20f), light, 0.05f);
        if (fox)
        {
            // The second tail piece begins near the end of the first and shares its sway by s, so
            // the tail moves as one.
            m.Limb(new Vector3(0, 0.42f, 0.44f), new Vector3(0.05f * s, 0.76f, 0.72f), 0.13f, 0.20f, body, 0.04f);
            m.Limb(new Vector3(0.05f * s, 0.80f, 0.78f), new Vector3(0.08f * s, 0.88f, 1.02f), 0.17f, 0.04f, light, 0.05f);
        }
        else
        {
            m.Limb(new Vector3(0, 0.44f, 0.42f), new Vector3(0.10f * s, 0.66f, 0.60f), 0.07f, 0.07f, body, 0.03f);
            m.Limb(new Vector3(0.10f * s, 0.66f, 0.60f), new Vector3(0.16f * s, 0.60f, 0.95f), 0.07f, 0.06f, extra, 0.03f);
        }
        // Only cats get stripes, on the upper part of the head. Within |x| < 0.22 the sine passes
        // 0.55 in two bands, about -0.22 to -0.14 and 0.02 to 0.10. For a fox, null makes Face use
        // the main colour.
        Func<Vector3, Vector3>? coat =
            fox ? null : q => q.Z > 0.05f && MathF.Sin(q.X * 26) > 0.55f && MathF.Abs(q.X) < 0.22f ? Mat.Hex(b.Accent) : main;
        m.Ball(new Vector3(0, -0.28f, 0.82f * z), new Vector3(0.43f, 0.36f, 0.35f),
            Face(main, belly, 0.43f, 0.35f, mood, muzzle: fox ? 0.5f : 0.36f, coat: coat));
        if (fox)
            Pair(i => m.Limb(new Vector3(0.34f * i, -0.30f, 0.72f * z), new Vector3(0.50f * i, -0.26f, 0.66f * z),
                0.13f, 0.03f, light, 0.05f));
        Pair(i =>
        {
            m.Limb(new Vector3(0.24f * i, -0.22f, 1.06f * z), new Vector3(0.34f * i, -0.18f, 1.38f * z), 0.155f, 0.03f, body, 0.03f);
            // The inner ear is thinner and lies further forward than the outer one, so it shows
            // from the front only.
            m.Limb(new Vector3(0.24f * i, -0.31f, 1.10f * z), new Vector3(0.325f * i, -0.24f, 1.30f * z), 0.085f, 0.02f,
                fox ? extra : new Mat(Mat.Hex("#f7a9b0")));
        });
    }

    private void Turtle()
    {
        Four(0.30f, -0.22f, 0.24f, 0.18f, 0.10f, body, body);
        m.Ball(new Vector3(0, 0.03f, 0.26f), new Vector3(0.44f, 0.46f, 0.17f), light);
        m.Ball(new Vector3(0, 0.06f, 0.32f), new Vector3(0.46f, 0.48f, 0.40f), new Mat(Mat.Hex(b.Accent), 0.6f)
        {
            Paint = q =>
            {
                // Where the two nearest distances differ by less than 0.14, the point is near a
                // border between cells and is darkened as a seam; elsewhere id shades each plate.
                // Adding 20 keeps the sampled coordinates positive across the shell.
                var (n, n2, id, _) = Noise.Cells(q.X * 4.2f + 20, q.Y * 4.2f + 20, 64, 5, 0.35f);
                return Mat.Hex(b.Accent) * (n2 - n < 0.14f ? 0.62f : 0.95f + 0.25f * id);
            }
        });
        m.Ring(new Vector3(0, 0.05f, 0.27f), 0.45f, 0.05f, light);
        m.Limb(new Vector3(0, -0.30f, 0.30f), new Vector3(0, -0.52f, 0.48f), 0.13f, 0.13f, body, 0.04f);
        // A muzzle of 0 leaves out both the light patch and the painted nose.
        m.Ball(new Vector3(0, -0.60f, 0.62f * z), new Vector3(0.30f, 0.27f, 0.26f),
            Face(main, belly, 0.30f, 0.26f, mood, 0.42f, 0.05f, 0, 1.2f), 0.04f);
        m.Limb(new Vector3(0, 0.46f, 0.22f), new Vector3(0, 0.66f, 0.16f), 0.07f, 0.02f, body, 0.03f);
    }

    private void Pig()
    {
        Four(0.20f, -0.18f, 0.20f, 0.24f, 0.09f, body, extra);
        m.Ball(new Vector3(0, 0.06f, 0.40f * z), new Vector3(0.34f, 0.42f, 0.31f), body);
        // The muzzle is 0 because the snout is a solid cone added next.
        m.Ball(new Vector3(0, -0.30f, 0.62f * z), new Vector3(0.38f, 0.32f, 0.32f),
            Face(main, belly, 0.38f, 0.32f, mood, 0.44f, 0.12f, 0, 1.0f), 0.04f);
        m.Cone(new Vector3(0, -0.56f, 0.56f * z), new Vector3(0, -0.68f, 0.56f * z), 0.135f, 0.125f, 0.03f, extra);
        // The nostrils are centred 0.005 in front of the snout's end at y = -0.68; if the snout
        // moves, they must move with it.
        Pair(i => m.Ball(new Vector3(0.045f * i, -0.685f, 0.56f * z), 0.024f, "#8a3a44"));
        Pair(i => m.Limb(new Vector3(0.24f * i, -0.26f, 0.86f * z), new Vector3(0.36f * i, -0.36f, 1.02f * z), 0.11f, 0.03f, extra, 0.02f));
        m.Ring(new Vector3(0, 0.50f, 0.46f), 0.07f, 0.03f, extra, 0, new Vector3(0.3f, 1.2f, 0));
    }

    private void Sheep()
    {
        Mat wool = new(main, 0.05f) { Bump = 0.5f, Glow = 0.1f };
        Four(0.18f, -0.16f, 0.22f, 0.24f, 0.075f, extra, extra);
        for (int i = 0; i < 14; i++)
        {
            // Turning 2.4 radians per tuft, close to the golden angle, spreads the tufts without
            // visible rows. h climbs from -0.675 to 0.825 and r narrows the ring towards top and
            // bottom, from about 0.80 at the first tuft to 0.67 at the last.
            float a = i * 2.4f, h = (i / 13f - 0.45f) * 1.5f, r = MathF.Sqrt(MathF.Max(0, 1 - h * h * 0.8f));
            m.Ball(new Vector3(0.24f * r * MathF.Cos(a), 0.06f + 0.32f * r * MathF.Sin(a), 0.48f + 0.20f * h), 0.19f, wool, 0.02f);
        }
        m.Ball(new Vector3(0, -0.40f, 0.70f * z), new Vector3(0.29f, 0.27f, 0.27f),
            Face(belly, belly, 0.29f, 0.27f, mood, 0.46f, 0.02f, 0, 1.25f));
        // Six steps of 1.05 radians close a full circle of tufts on the forehead.
        for (int i = 0; i < 6; i++)
            m.Ball(new Vector3(0.17f * MathF.Cos(i * 1.05f), -0.30f + 0.10f * MathF.Sin(i * 1.05f), 0.94f * z), 0.12f, wool, 0.02f);
        // The head has the belly colour. When that equals the wool, the ears take the accent so
        // that they still stand out.
        Pair(i => m.Ball(new Vector3(0.34f * i, -0.34f, 0.74f * z), new Vector3(0.13f, 0.06f, 0.07f), belly == main ? extra : light, 0.02f,
            new Vector3(0, 0.4f * i, 0)));
    }
}

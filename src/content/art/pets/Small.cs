/*
 * Shapes small and legless pets, from slime and egg to chick, ghost and frog. Each method adds its
 * solids to the model in the pet's own frame, with the front towards negative y, and takes its
 * movement from z, s and wing. Most bodies carry a Face whose radii repeat the ball's x and z
 * radii, so the two have to be changed together. The plant and egg patterns are painted by
 * functions of the surface point instead of being built from solids.
 */
using System.Numerics;

namespace Art;

public sealed partial class Pet
{
    /// <summary>A slime that faints has no side to fall on: it runs.</summary>
    private void Puddle()
    {
        // The mood is fixed at 1, and z is not used, because this shape serves the fainted pose
        // alone.
        var jelly = Face(main, belly, 0.60f, 0.30f, 1, 0.30f, 0.30f, 0, 1.25f);
        jelly.Gloss = 1.1f;
        m.Ball(new Vector3(0, 0.02f, 0.17f), new Vector3(0.60f, 0.56f, 0.30f), jelly);
        // A wide, flat ball near the ground forms the spill around the body.
        m.Ball(new Vector3(0.04f, -0.04f, 0.02f), new Vector3(0.76f, 0.68f, 0.10f), body, 0.25f);
        m.Limb(new Vector3(0.05f, 0, 0.44f), new Vector3(0.30f, 0, 0.46f), 0.10f, 0.03f, body, 0.14f);
        m.Ball(new Vector3(0.42f, -0.09f, 0.42f), new Vector3(0.15f, 0.05f, 0.075f), extra, 0.02f, new Vector3(0, 0.5f, -0.5f));
        m.Ball(new Vector3(0.40f, 0.11f, 0.42f), new Vector3(0.15f, 0.05f, 0.075f), extra, 0.02f, new Vector3(0, 0.5f, 0.5f));
    }

    private void Slime()
    {
        var jelly = Face(main, belly, 0.5f, 0.34f, mood, 0.34f, 0.16f, 0, 1.25f);
        jelly.Gloss = 1.1f;
        // Width is divided by z while height is multiplied, so a flattened slime spreads: at z =
        // 0.9 it is about 0.58 wide and 0.38 high instead of 0.52 and 0.42. Its centre drops with
        // z too, which keeps the underside at the same place.
        m.Ball(new Vector3(0, 0, 0.40f * z), new Vector3(0.52f / z, 0.50f / z, 0.42f * z), jelly);
        m.Ball(new Vector3(0, 0, 0.11f), new Vector3(0.58f / z, 0.55f / z, 0.13f), body, 0.10f);
        m.Limb(new Vector3(0, 0, 0.72f * z), new Vector3(0.03f, 0, 0.96f * z), 0.14f, 0.03f, body, 0.14f);
        Pair(i => m.Ball(new Vector3(0.15f * i, 0, 0.98f * z), new Vector3(0.15f, 0.05f, 0.075f), extra, 0.02f,
            new Vector3(0, -0.5f * i, 0.3f * i)));
    }

    private void Chick()
    {
        Feet(0.13f, -0.04f, 0.09f, extra);
        m.Ball(new Vector3(0, 0, 0.50f * z), new Vector3(0.44f, 0.42f, 0.42f),
            Face(main, belly, 0.44f, 0.42f, mood, 0.38f, 0.14f, 0, 1.0f));
        m.Ball(new Vector3(0, -0.42f, 0.50f * z), new Vector3(0.10f, 0.11f, 0.065f), extra);
        // wing varies between -0.3 and 0.3, so the tilt stays between 0.1 and 0.7 and the wings
        // never fold through the body. The -i mirrors it.
        Pair(i => m.Ball(new Vector3(0.43f * i, 0.04f, 0.48f * z), new Vector3(0.08f, 0.22f, 0.15f), body, 0.03f,
            new Vector3(0.5f, (0.4f + wing) * -i, 0)));
        m.Ball(new Vector3(0, 0.42f, 0.48f), new Vector3(0.13f, 0.16f, 0.10f), body, 0.06f, new Vector3(0.6f, 0, 0));
        // Three crest feathers fan out from the top of the head; the outer two end 0.04 lower than
        // the middle one.
        for (int i = -1; i <= 1; i++)
            m.Limb(new Vector3(0.04f * i, 0, 0.88f * z), new Vector3(0.13f * i, 0.03f, 1.08f * z - 0.04f * MathF.Abs(i)),
                0.05f, 0.035f, extra, 0.02f);
    }

    private void Shroom()
    {
        Feet(0.14f, -0.05f, 0.10f, extra);
        m.Limb(new Vector3(0, 0, 0.26f), new Vector3(0, 0, 0.52f * z), 0.30f, 0.27f,
            Face(belly, belly, 0.30f, 0.32f, mood, 0.42f, 0.95f, 0, 1.35f));
        m.Ball(new Vector3(0, -0.02f, 0.46f * z), new Vector3(0.31f, 0.29f, 0.28f),
            Face(belly, belly, 0.31f, 0.28f, mood, 0.42f, 0.05f, 0, 1.35f), 0.02f);
        m.Ball(new Vector3(0, 0.02f, 0.76f * z), new Vector3(0.58f, 0.56f, 0.36f), new Mat(main, 0.7f)
        {
            Paint = q =>
            {
                // Below the widest part the cap shows its pale underside, without spots.
                if (q.Z < -0.05f) return belly * 0.92f;
                // n is small near a cell's point, so blending where n is under about 0.28 gives
                // round spots. The offsets keep the coordinates positive over the cap.
                var (n, _, _, _) = Noise.Cells(q.X * 3.1f + 10.3f, q.Y * 3.1f + 10.1f, 64, 9, 0.5f);
                return Vector3.Lerp(main, new Vector3(1, 0.97f, 0.9f), Soft(0.28f, n, 0.06f));
            }
        }, 0.02f);
    }

    private void Sprout()
    {
        Feet(0.15f, -0.04f, 0.11f, body);
        m.Ball(new Vector3(0, 0, 0.46f * z), new Vector3(0.40f, 0.38f, 0.40f),
            Face(main, belly, 0.40f, 0.40f, mood, 0.38f, 0.02f, 0, 1.15f));
        m.Limb(new Vector3(0, 0, 0.82f), new Vector3(0.02f, 0, 1.06f), 0.05f, 0.035f, "#5a9a3a", 0.03f);
        // The leaves bob by 0.04 with s but ignore z, like the stem that carries them, so leaves
        // and stem stay joined when the body is squashed.
        Pair(i => m.Ball(new Vector3((0.22f) * i, 0, 1.14f + 0.04f * s), new Vector3(0.25f, 0.12f, 0.05f), extra, 0.03f,
            new Vector3(0, -0.42f * i, 0)));
        Pair(i => m.Ball(new Vector3(0.40f * i, -0.02f, 0.42f), new Vector3(0.13f, 0.06f, 0.09f), body, 0.04f,
            new Vector3(0, 0.4f * i, 0)));
    }

    private void Egg()
    {
        var shell = new Mat(main, 0.6f)
        {
            Paint = q =>
            {
                // Sampled over x and z, the upright plane, so the spots look round from the front
                // and repeat on the back.
                var (n, _, _, _) = Noise.Cells(q.X * 2.9f + 10.3f, q.Z * 2.9f + 10.1f, 64, 9, 0.5f);
                return Vector3.Lerp(main, Mat.Hex(b.Accent), Soft(0.3f, n, 0.06f));
            }
        };
        m.Ball(new Vector3(0, 0, 0.42f * z), new Vector3(0.42f / z, 0.40f / z, 0.42f * z), shell);
        // A narrower ball set higher turns the round base into an egg: the top rises from 0.84 to
        // 1.06 at z = 1.
        m.Ball(new Vector3(0, 0, 0.66f * z), new Vector3(0.30f / z, 0.29f / z, 0.40f * z), shell, 0.2f);
    }

    private void Ghost()
    {
        // Floats between 0.11 and 0.21. Every part adds the same hover, so they rise together; z
        // is not used, so squash leaves a ghost unchanged.
        float hover = 0.16f + 0.05f * s;
        m.Ball(new Vector3(0, 0, 0.62f + hover), new Vector3(0.40f, 0.38f, 0.42f),
            Face(main, belly, 0.40f, 0.42f, mood, 0.36f, 0.05f, 0, 1.25f));
        // The trailing end sways sideways with s while the upper end stays in the body.
        m.Limb(new Vector3(0, 0.05f, 0.50f + hover), new Vector3(0.10f * s, 0.36f, 0.10f + hover), 0.32f, 0.05f, body, 0.12f);
        Pair(i => m.Ball(new Vector3(0.42f * i, -0.10f, 0.52f + hover), new Vector3(0.13f, 0.09f, 0.09f), body, 0.06f,
            new Vector3(0, 0.5f * i, 0)));
        m.Limb(new Vector3(0, 0, 1.02f + hover), new Vector3(0.08f, 0.05f, 1.30f + hover), 0.13f, 0.02f, extra, 0.05f);
        // Raises the glow of all solids to at least 0.35. It reaches only what is already in the
        // model, so anything added later must come before this loop.
        foreach (var p in m.Prims) p.M.Glow = MathF.Max(p.M.Glow, 0.35f);
    }

    private void Frog()
    {
        Pair(i =>
        {
            m.Ball(new Vector3(0.34f * i, 0.02f, 0.20f), new Vector3(0.17f, 0.26f, 0.19f), body, 0.04f);
            m.Ball(new Vector3(0.40f * i, -0.20f, 0.07f), new Vector3(0.13f, 0.16f, 0.06f), extra, 0.02f);
        });
        // Moods other than 1 and 2 draw open eyes in Face, and the size of 0.01 shrinks them to
        // almost nothing, because the open eyes belong on the two balls below. The body keeps the
        // muzzle, nose and mouth.
        m.Ball(new Vector3(0, 0, 0.40f * z), new Vector3(0.44f, 0.38f, 0.33f),
            Face(main, belly, 0.44f, 0.33f, mood == 0 ? 9 : mood, 0.42f, 0.3f, 0.55f, 0.01f));
        m.Ball(new Vector3(0, -0.12f, 0.28f * z), new Vector3(0.34f, 0.30f, 0.22f), light, 0.03f);
        // With ex at 0 both mirrored eyes fall together into one in the middle of each ball, and
        // 3.6 enlarges it to about half the ball's width and three quarters of its height.
        Pair(i => m.Ball(new Vector3(0.22f * i, -0.08f, 0.74f * z), new Vector3(0.16f, 0.15f, 0.16f),
            Face(main, belly, 0.16f, 0.16f, mood, 0, 0.05f, 0, 3.6f), 0.04f));
        Pair(i => m.Limb(new Vector3(0.24f * i, -0.24f, 0.26f), new Vector3(0.22f * i, -0.36f, 0.06f), 0.075f, 0.075f, body, 0.03f));
    }
}

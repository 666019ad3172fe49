/*
 * Builds upright two-legged figures out of balls, limbs, boxes and cones, one method to a
 * creature. Each method starts with the feet or legs and adds the rest on top, and the order
 * counts: a solid with a blend width melts into what was added before it, while one without simply
 * meets it at an edge. Negative Y faces the viewer, so bellies, faces and beaks sit there. The
 * lambdas given to Pair multiply X by i, so opposite signs of i mirror a part.
 */
using System.Numerics;

namespace Art;

public sealed partial class Pet
{
    /// <summary>
    /// Trunk, head and ears multiply their heights by z and move with it; the tail and arms have
    /// fixed heights.
    /// </summary>
    private void Bunny()
    {
        Feet(0.19f, -0.12f, 0.13f, light);
        m.Ball(new Vector3(0, 0.05f, 0.34f * z), new Vector3(0.31f, 0.30f, 0.30f), body);
        // The belly's front lies at -0.12 - 0.18 = -0.30 and the body's at 0.05 - 0.30 = -0.25, so
        // the light patch stands 0.05 proud and shows.
        m.Ball(new Vector3(0, -0.12f, 0.31f * z), new Vector3(0.21f, 0.18f, 0.22f), light, 0.03f);
        m.Ball(new Vector3(0, 0.36f, 0.28f), 0.12f, light, 0.02f);
        Pair(i => m.Limb(new Vector3(0.22f * i, -0.14f, 0.44f), new Vector3(0.17f * i, -0.30f, 0.34f), 0.075f, 0.07f, body, 0.02f));
        // The 0.42 and 0.36 given to Face repeat the head's X and Z radii, so resize both
        // together.
        m.Ball(new Vector3(0, -0.06f, 0.86f * z), new Vector3(0.42f, 0.38f, 0.36f), Face(main, belly, 0.42f, 0.36f, mood));
        // The tip's shift by s is multiplied by i as well, so the ears spread and close instead of
        // swaying to one side: X is 0.29 at s = 1 and 0.23 at s = -1.
        Pair(i =>
        {
            m.Limb(new Vector3(0.17f * i, 0, 1.14f * z), new Vector3((0.26f + 0.03f * s) * i, 0.08f, 1.64f * z),
                0.10f, 0.115f, body, 0.03f);
            m.Limb(new Vector3(0.18f * i, -0.065f, 1.20f * z), new Vector3((0.26f + 0.03f * s) * i, -0.02f, 1.60f * z),
                0.05f, 0.065f, extra);
        });
    }

    private void Bear()
    {
        Feet(0.20f, -0.08f, 0.15f, body);
        m.Ball(new Vector3(0, 0.03f, 0.42f * z), new Vector3(0.36f, 0.33f, 0.36f), body, 0.05f);
        m.Ball(new Vector3(0, -0.15f, 0.40f * z), new Vector3(0.24f, 0.19f, 0.25f), light, 0.03f);
        // Because step is multiplied by i, the hands swing in opposition: at step 1 one hand is at
        // Y -0.24 and the other at -0.04.
        Pair(i => m.Limb(new Vector3(0.30f * i, 0, 0.58f), new Vector3(0.44f * i, -0.14f - 0.1f * step * i, 0.40f),
            0.115f, 0.115f, extra, 0.03f));
        // The coat puts the accent colour on two patches of the front half (q.Y < 0). Taking the
        // absolute X lets one test serve both sides, and equal accent and main colours leave the
        // coat plain.
        m.Ball(new Vector3(0, -0.05f, 0.98f * z), new Vector3(0.45f, 0.39f, 0.38f),
            Face(main, belly, 0.45f, 0.38f, mood, 0.40f,
                coat: q => b.Accent == b.Main ? main : Ell(MathF.Abs(q.X), q.Z, 0.185f, -0.005f, 0.105f, 0.125f) < 1 && q.Y < 0
                    ? Mat.Hex(b.Accent) : main));
        Pair(i => { m.Ball(new Vector3(0.32f * i, 0, 1.30f * z), new Vector3(0.14f, 0.09f, 0.14f), extra, 0.02f); });
    }

    private void Dragon()
    {
        Feet(0.19f, -0.08f, 0.14f, body);
        m.Ball(new Vector3(0, 0.04f, 0.42f * z), new Vector3(0.32f, 0.31f, 0.35f), body);
        // The sine repeats every 2π / 34, about 0.185 of local height, which gives the belly
        // nearly three darker bands over its height of 0.52.
        m.Ball(new Vector3(0, -0.13f, 0.40f * z), new Vector3(0.22f, 0.18f, 0.26f),
            new Mat(belly) { Paint = q => belly * (MathF.Sin(q.Z * 34) > 0.3f ? 0.90f : 1) }, 0.02f);
        // Both tail pieces share the joint point and its radius of 0.08, so change them together
        // or the tail breaks. The tip sways twice as far as the joint.
        m.Limb(new Vector3(0, 0.30f, 0.28f), new Vector3(0.10f * s, 0.66f, 0.22f), 0.16f, 0.08f, body, 0.06f);
        m.Limb(new Vector3(0.10f * s, 0.66f, 0.22f), new Vector3(0.2f * s, 0.84f, 0.42f), 0.08f, 0.02f, extra, 0.04f);
        Pair(i => m.Limb(new Vector3(0.27f * i, -0.05f, 0.54f), new Vector3(0.36f * i, -0.22f, 0.42f), 0.085f, 0.075f, body, 0.02f));
        Pair(i =>
        {
            m.Limb(new Vector3(0.16f * i, 0.26f, 0.60f), new Vector3(0.62f * i, 0.42f, 0.98f + 0.16f * s), 0.05f, 0.04f, body, 0.02f);
            // The membrane rises half as far with s as the tip of the bone above, which keeps it
            // on the bone. Only the Y and Z turns carry i, since the tilt about X is the same for
            // both wings.
            m.Ball(new Vector3(0.44f * i, 0.38f, 0.72f + 0.08f * s), new Vector3(0.27f, 0.035f, 0.17f), extra, 0.03f,
                new Vector3(0.2f, -0.62f * i, 0.3f * i));
        });
        m.Ball(new Vector3(0, -0.08f, 0.98f * z), new Vector3(0.42f, 0.38f, 0.36f),
            Face(main, belly, 0.42f, 0.36f, mood, 0.44f, 0.06f, 0, 1.1f));
        // A wide blend of 0.09 lets the snout grow smoothly out of the head. Its front is at
        // -0.52, and the nostrils at -0.51 are half sunk in it.
        m.Ball(new Vector3(0, -0.36f, 0.88f * z), new Vector3(0.20f, 0.16f, 0.13f), body, 0.09f);
        Pair(i => m.Ball(new Vector3(0.07f * i, -0.51f, 0.92f * z), 0.02f, "#3a2a2a"));
        Pair(i => m.Limb(new Vector3(0.20f * i, 0.02f, 1.26f * z), new Vector3(0.34f * i, 0.16f, 1.54f * z), 0.075f, 0.02f, extra, 0.02f));
        // Four spikes go down the back, each rooted 0.09 farther back and 0.24 lower than the one
        // before: heights 1.24, 1.00, 0.76, 0.52.
        for (int i = 0; i < 4; i++)
            m.Limb(new Vector3(0, 0.18f + 0.09f * i, 1.24f - 0.24f * i), new Vector3(0, 0.32f + 0.09f * i, 1.32f - 0.24f * i),
                0.08f, 0.02f, extra, 0.02f);
    }

    private void Golem()
    {
        Mat rock = new(main, 0.1f) { Bump = 0.9f }, moss = new(Mat.Hex(b.Accent), 0.05f) { Bump = 1.0f };
        // Legs here and fists below both move by -step * i, so the limbs of one side go forward
        // together.
        Pair(i => m.Box(new Vector3(0.20f * i, -0.06f * step * i, 0.13f), new Vector3(0.15f, 0.18f, 0.13f), 0.06f, rock));
        m.Box(new Vector3(0, 0.02f, 0.56f * z), new Vector3(0.40f, 0.30f, 0.32f), 0.14f, rock);
        m.Ball(new Vector3(0, 0.04f, 0.86f * z), new Vector3(0.42f, 0.32f, 0.12f), moss, 0.05f);
        Pair(i =>
        {
            m.Ball(new Vector3(0.50f * i, 0, 0.72f), new Vector3(0.17f, 0.17f, 0.16f), rock);
            m.Box(new Vector3(0.56f * i, -0.08f - 0.1f * step * i, 0.38f), new Vector3(0.15f, 0.16f, 0.18f), 0.08f, rock);
        });
        m.Box(new Vector3(0, -0.10f, 1.02f * z), new Vector3(0.28f, 0.25f, 0.22f), 0.09f,
            Face(main * 1.12f, belly, 0.30f, 0.24f, mood, 0.42f, 0.05f, 0, 1.4f));
        m.Ball(new Vector3(0, -0.04f, 1.22f * z), new Vector3(0.24f, 0.22f, 0.07f), moss, 0.04f);
        // The stem ends at 1.40, inside the blossom, whose underside is at 1.38, so no gap shows.
        m.Limb(new Vector3(0.06f, -0.02f, 1.26f), new Vector3(0.06f, -0.02f, 1.40f), 0.02f, 0.02f, "#4f8a3a");
        m.Ball(new Vector3(0.06f, -0.02f, 1.43f), new Vector3(0.07f, 0.07f, 0.05f), "#ffb3c8");
    }

    /// <summary>The master of a cave: broad shoulders of rock, and crystals that grow out of them.</summary>
    private void Colossus()
    {
        // The glow of gem is exactly the 0.5 that Model.AtNight asks for, so these crystals stay
        // lit at night, while pale with 0.45 turns black.
        Mat rock = new(main, 0.15f) { Bump = 0.35f }, dark = new(main * 0.72f, 0.1f) { Bump = 0.3f },
            gem = new(Mat.Hex(b.Accent), 1.3f) { Glow = 0.5f }, pale = new(belly, 1.3f) { Glow = 0.45f };
        Pair(i => m.Box(new Vector3(0.22f * i, -0.07f * step * i, 0.13f), new Vector3(0.16f, 0.20f, 0.14f), 0.05f, dark));
        m.Box(new Vector3(0, 0.02f, 0.46f * z), new Vector3(0.30f, 0.25f, 0.22f), 0.10f, dark);
        m.Box(new Vector3(0, 0.03f, 0.78f * z), new Vector3(0.46f, 0.31f, 0.22f), 0.10f, rock);
        m.Ball(new Vector3(0, -0.27f, 0.74f * z), new Vector3(0.10f, 0.06f, 0.12f), gem, 0.01f);
        Pair(i =>
        {
            // The turn about Y lowers the outer end of each shoulder by about 0.05 (0.19 * sin
            // 0.25).
            m.Box(new Vector3(0.56f * i, 0.02f, 0.88f * z), new Vector3(0.19f, 0.20f, 0.15f), 0.07f, rock, 0, new Vector3(0, 0.25f * i, 0));
            m.Box(new Vector3(0.62f * i, -0.10f - 0.12f * step * i, 0.46f), new Vector3(0.17f, 0.19f, 0.24f), 0.08f, rock);
            Shard(new(0.56f * i, 0.06f, 0.98f * z), new(0.16f * i, 0.10f, 0.40f), 0.085f, gem);
            Shard(new(0.68f * i, -0.02f, 0.94f * z), new(0.24f * i, -0.03f, 0.24f), 0.06f, pale);
            Shard(new(0.22f * i, 0.22f, 0.94f * z), new(0.07f * i, 0.20f, 0.46f), 0.075f, pale);
            Shard(new(0.17f * i, -0.08f, 1.22f * z), new(0.09f * i, 0.04f, 0.20f), 0.05f, gem);
        });
        Shard(new(0, 0.24f, 0.94f * z), new(0, 0.24f, 0.62f), 0.095f, gem);
        m.Box(new Vector3(0, -0.14f, 1.08f * z), new Vector3(0.25f, 0.22f, 0.18f), 0.08f,
            Face(main * 1.15f, belly, 0.27f, 0.20f, mood, 0.42f, 0.05f, 0, 1.3f));
    }

    /// <summary>
    /// Makes a crystal of two cones without blending: a shaft over 72% of the length, then a point.
    /// Both use 0.85 of the width where they meet, so the edge is closed. The point's rounding of
    /// 0.005 must stay below its end radius of 0.01, because Cone subtracts it.
    /// </summary>
    private void Shard(Vector3 foot, Vector3 along, float wide, Mat gem)
    {
        var top = foot + along * 0.72f;
        m.Cone(foot, top, wide, wide * 0.85f, 0.01f, gem);
        m.Cone(top, foot + along, wide * 0.85f, 0.01f, 0.005f, gem);
    }

    private void Penguin()
    {
        Feet(0.16f, -0.10f, 0.12f, extra);
        m.Limb(new Vector3(0, 0.02f, 0.38f), new Vector3(0, 0, 0.74f * z), 0.36f, 0.34f,
            Face(main, belly, 0.34f, 0.34f, mood, 0.40f, 0.1f, 0, 1.2f, coat: null));
        m.Ball(new Vector3(0, -0.10f, 0.42f * z), new Vector3(0.29f, 0.29f, 0.33f), light, 0.02f);
        // The coat paints belly colour on two mirrored patches of the front, and main elsewhere.
        m.Ball(new Vector3(0, -0.03f, 0.82f * z), new Vector3(0.35f, 0.335f, 0.32f),
            Face(main, belly, 0.35f, 0.32f, mood, 0.40f, 0.0f, 0, 1.25f,
                coat: q => Ell(MathF.Abs(q.X), q.Z, 0.14f, -0.04f, 0.15f, 0.18f) < 1 && q.Y < 0 ? belly : main));
        m.Ball(new Vector3(0, -0.38f, 0.76f * z), new Vector3(0.085f, 0.12f, 0.05f), extra);
        // A larger wing value swings the lower ends farther out; at 0 they already stand about
        // 0.10 out (0.24 * sin 0.45).
        Pair(i => m.Ball(new Vector3(0.40f * i, 0.02f, 0.50f), new Vector3(0.06f, 0.13f, 0.24f), body, 0.03f,
            new Vector3(0, (-0.45f - wing) * i, 0)));
    }
}

/*
 * Adds the hat that the look asks for, made of simple solids in the head's own frame: the origin
 * is the middle of the head, the face looks towards -Y and up is +Z. Build calls HatOn after
 * HairOn and before it pops that frame. The sizes are matched to the head and to the cap of hair
 * in HairOn, so a change there has to be checked against the hats here. Hat.None has no case and
 * adds nothing.
 */
using System.Numerics;

namespace Art;

public static partial class Person
{
    private static void HatOn(Model m, Look k, Mat trim)
    {
        Mat c = k.HatColor;
        switch (k.Hat)
        {
            case Hat.Wizard:
                // A wide brim, then two limbs that share the point (0.02, 0.12, 0.78) and the
                // radius 0.13 there, so the tip bends over without a step.
                m.Cone(new Vector3(0, 0.06f, 0.27f), new Vector3(0, 0.06f, 0.33f), 0.70f, 0.64f, 0.025f, c);
                m.Limb(new Vector3(0, 0.07f, 0.36f), new Vector3(0.02f, 0.12f, 0.78f), 0.36f, 0.13f, c, 0.05f);
                m.Limb(new Vector3(0.02f, 0.12f, 0.78f), new Vector3(0.20f, 0.22f, 0.98f), 0.13f, 0.03f, c, 0.05f);
                m.Ring(new Vector3(0, 0.07f, 0.38f), 0.38f, 0.045f, trim);
                break;
            case Hat.Straw:
                // The brim narrows from 0.74 to 0.50 as it rises, so it slopes down to its edge.
                m.Cone(new Vector3(0, 0.05f, 0.24f), new Vector3(0, 0.05f, 0.34f), 0.74f, 0.50f, 0.03f, c);
                m.Ball(new Vector3(0, 0.06f, 0.36f), new Vector3(0.40f, 0.38f, 0.27f), c, 0.04f);
                m.Ring(new Vector3(0, 0.06f, 0.375f), 0.40f, 0.045f, trim);
                break;
            case Hat.Band:
                m.Ring(new Vector3(0, 0.04f, 0.15f), 0.455f, 0.05f, c, 0, new Vector3(0.12f, 0, 0));
                break;
            case Hat.Crown:
                // The crown is made of the trim alone; HatColor doesn't show on it.
                m.Ring(new Vector3(0, 0.05f, 0.42f), 0.27f, 0.05f, trim);
                for (int i = 0; i < 6; i++)
                {
                    // Six points, 60 degrees apart. They lean outward, from radius 0.27 at the
                    // foot to 0.31 at the tip.
                    float a = i * MathF.Tau / 6 + 0.5f;
                    m.Limb(new Vector3(0.27f * MathF.Cos(a), 0.05f + 0.27f * MathF.Sin(a), 0.44f),
                        new Vector3(0.31f * MathF.Cos(a), 0.05f + 0.31f * MathF.Sin(a), 0.60f), 0.05f, 0.035f, trim, 0.02f);
                }
                break;
            case Hat.Helm:
                c.Gloss = 0.9f;
                // Larger than the cap of hair along each axis (0.50, 0.45, 0.43 against 0.475,
                // 0.425, 0.42), so that the hair doesn't come through.
                m.Ball(new Vector3(0, 0.085f, 0.13f), new Vector3(0.50f, 0.45f, 0.43f), c);
                m.Ring(new Vector3(0, 0.04f, 0.20f), 0.47f, 0.045f, trim, 0, new Vector3(0.15f, 0, 0));
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                    m.Limb(new Vector3(0.42f * s, 0.08f, 0.30f), new Vector3(0.62f * s, 0.02f, 0.62f), 0.10f, 0.02f, trim, 0.03f);
                break;
            case Hat.Hood:
                // Its front ends at y = 0.10 - 0.46 = -0.36, short of the face at -0.40, which
                // stays free.
                m.Ball(new Vector3(0, 0.10f, 0.09f), new Vector3(0.52f, 0.46f, 0.47f), c);
                m.Limb(new Vector3(0, 0.25f, 0.36f), new Vector3(0, 0.58f, 0.30f), 0.22f, 0.05f, c, 0.08f);
                break;
            case Hat.Ears:
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                {
                    m.Ball(new Vector3(0.33f * s, 0.04f, 0.48f), new Vector3(0.16f, 0.09f, 0.16f), c, 0.03f);
                    // The inner ear reaches to y = -0.075 and the outer one only to -0.05, so the
                    // pink shows in front.
                    m.Ball(new Vector3(0.33f * s, -0.035f, 0.49f), new Vector3(0.09f, 0.04f, 0.09f), "#f7b6bd");
                }
                break;
            case Hat.Chef:
                m.Limb(new Vector3(0, 0.06f, 0.34f), new Vector3(0, 0.06f, 0.52f), 0.36f, 0.34f, c, 0.02f);
                // 1.047 is about a sixth of a full turn, so six puffs close the ring.
                for (int i = 0; i < 6; i++)
                    m.Ball(new Vector3(0.24f * MathF.Cos(i * 1.047f), 0.06f + 0.24f * MathF.Sin(i * 1.047f), 0.66f), 0.20f, c, 0.08f);
                m.Ring(new Vector3(0, 0.06f, 0.36f), 0.38f, 0.045f, trim);
                break;
            case Hat.Wreath:
                for (int i = 0; i < 12; i++)
                {
                    float a = i * MathF.Tau / 12;
                    // Tilted: at the front, where the sine is -1, it lies at z = 0.28, at the back
                    // at 0.16.
                    var at = new Vector3(0.45f * MathF.Cos(a), 0.05f + 0.42f * MathF.Sin(a), 0.22f - 0.06f * MathF.Sin(a));
                    // Large blossoms in the hat's colour take turns with small green leaves. Only
                    // blossoms get a heart, moved outward so that it stands out from the ball.
                    m.Ball(at, i % 2 == 0 ? 0.075f : 0.055f, i % 2 == 0 ? c : "#6cb04a", 0.01f);
                    if (i % 2 == 0)
                        m.Ball(at + new Vector3(0.05f * MathF.Cos(a), 0.05f * MathF.Sin(a), 0.02f), 0.03f, trim);
                }
                break;
            case Hat.Cap:
                m.Ball(new Vector3(0, 0.08f, 0.16f), new Vector3(0.49f, 0.44f, 0.38f), c);
                // The flat peak juts out over the forehead, where the fringe would be; HairOn
                // leaves the fringe out for this hat.
                m.Ball(new Vector3(0, -0.38f, 0.19f), new Vector3(0.33f, 0.24f, 0.05f), c, 0.04f, new Vector3(0.25f, 0, 0));
                m.Ball(new Vector3(0, 0.08f, 0.55f), 0.06f, trim);
                break;
        }
    }
}

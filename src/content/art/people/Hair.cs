/*
 * Adds hair and beard to the head, and colours the hair. HairOn builds it from balls and limbs in
 * the head's own frame, with the face towards -Y and up along +Z, so Build must call it while that
 * frame is pushed. It lays a common base of cap, fringe and side locks and then adds what belongs
 * to the style. Strands is the paint function of the hair material that Build passes in.
 */
using System.Numerics;

namespace Art;

public static partial class Person
{
    /// <summary>Hair: fine darker strands from the crown down and a bright ring.</summary>
    private static Vector3 Strands(Vector3 c, Vector3 q)
    {
        // a is the angle round the head and h the height from -1 to 1. The small additions keep
        // the division from meeting a length of 0.
        float a = MathF.Atan2(q.X, q.Y + 0.001f), r = q.Length() + 0.001f, h = q.Z / r;
        // The factors of a are whole numbers, here and in the ring, so the pattern meets itself
        // where the angle jumps from π to -π.
        float s = MathF.Sin(a * 17 + 2.3f * MathF.Sin(a * 5)) * 0.5f + 0.5f;
        // Darkens by at most a fifth; up to h = 0.25 in full, at the crown only by a quarter of
        // that.
        c *= 1 - 0.20f * s * s * Math.Clamp(1.25f - h, 0, 1);
        // A wavy band of light around h = 0.62 that fades out 0.10 above and below.
        float ring = Math.Clamp(1 - MathF.Abs(h - 0.62f + 0.06f * MathF.Sin(a * 9)) / 0.10f, 0, 1);
        return Vector3.Lerp(c, Vector3.Min(Vector3.One, c * 1.35f + new Vector3(0.14f)), 0.55f * ring);
    }

    private static void HairOn(Model m, Look k, Mat hair, Mat trim)
    {
        // Comes before the return for bald heads, so that they can still have a beard.
        if (k.Beard)
        {
            m.Ball(new Vector3(0, -0.27f, -0.34f), new Vector3(0.23f, 0.15f, 0.20f), hair, 0.04f);
            m.Ball(new Vector3(0.10f, -0.385f, -0.215f), new Vector3(0.11f, 0.05f, 0.05f), hair, 0.02f, new Vector3(0, 0.3f, 0));
            m.Ball(new Vector3(-0.10f, -0.385f, -0.215f), new Vector3(0.11f, 0.05f, 0.05f), hair, 0.02f, new Vector3(0, -0.3f, 0));
        }
        if (k.Hair == Hair.Bald) return;
        // cap: covers top and back, leaves the face free
        m.Ball(new Vector3(0, 0.075f, 0.085f), new Vector3(0.475f, 0.425f, 0.42f), hair, 0.03f);
        // fringe; what a cap presses flat would lie on its peak
        if (k.Hat != Hat.Cap)
        {
            // A girl's fringe hangs 0.03 lower.
            float low = k.Girl ? 0.205f : 0.235f;
            m.Ball(new Vector3(-0.20f, -0.295f, low + 0.03f), new Vector3(0.17f, 0.115f, 0.135f), hair, 0.05f,
                new Vector3(0, 0.45f, -0.35f));
            m.Ball(new Vector3(0.03f, -0.335f, low + 0.055f), new Vector3(0.16f, 0.105f, 0.12f), hair, 0.05f, new Vector3(0, 0.25f, 0));
            m.Ball(new Vector3(0.23f, -0.28f, low + 0.02f), new Vector3(0.16f, 0.115f, 0.14f), hair, 0.05f, new Vector3(0, -0.5f, 0.4f));
        }
        // side locks
        float side = k.Hair is Hair.Short or Hair.Spiky ? 0.06f : 0.24f;
        // Short and spiky hair ends at z = -0.06 beside the ears, the other styles at -0.24.
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            m.Limb(new Vector3(0.385f * s, -0.14f, 0.10f), new Vector3(0.405f * s, -0.145f, -side), 0.095f, 0.05f, hair, 0.04f);
        // Short has no case: the base is its whole style.
        switch (k.Hair)
        {
            case Hair.Spiky:
                for (int i = 0; i < 7; i++)
                {
                    // The seven spikes go round in steps of 0.9 radians while their height sinks
                    // from 0.75 to 0.15 before normalizing. Each starts at 0.36, inside the cap of
                    // hair, so no gap shows at its root.
                    float a = i * 0.9f + 0.3f;
                    var d = Vector3.Normalize(new Vector3(MathF.Sin(a) * 0.8f, 0.35f + 0.5f * MathF.Cos(a), 0.75f - 0.1f * i));
                    m.Limb(new Vector3(0, 0.06f, 0.08f) + d * 0.36f, new Vector3(0, 0.06f, 0.12f) + d * 0.62f, 0.15f, 0.02f, hair, 0.05f);
                }
                break;
            case Hair.Bob:
                m.Ball(new Vector3(0, 0.13f, -0.12f), new Vector3(0.47f, 0.36f, 0.33f), hair, 0.08f);
                break;
            case Hair.Long:
                m.Limb(new Vector3(0, 0.20f, -0.05f), new Vector3(0, 0.27f, -0.62f), 0.34f, 0.20f, hair, 0.08f);
                break;
            case Hair.Tails:
                // Mirrored by s: a tie in the trim colour with the hair hanging from it.
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                {
                    m.Ball(new Vector3(0.46f * s, 0.10f, 0.17f), 0.075f, trim);
                    m.Limb(new Vector3(0.54f * s, 0.12f, 0.14f), new Vector3(0.64f * s, 0.16f, -0.42f), 0.135f, 0.05f, hair, 0.03f);
                }
                break;
            case Hair.Pony:
                m.Ball(new Vector3(0, 0.47f, 0.22f), 0.085f, trim);
                m.Limb(new Vector3(0, 0.55f, 0.20f), new Vector3(0, 0.66f, -0.42f), 0.15f, 0.05f, hair, 0.03f);
                break;
            case Hair.Bun:
                m.Ball(new Vector3(0, 0.20f, 0.52f), 0.17f, hair);
                m.Ring(new Vector3(0, 0.17f, 0.43f), 0.12f, 0.04f, trim);
                break;
        }
    }
}

/*
 * Turns an action number and a time t into the joint values and face flags of one figure. At
 * begins with arms held slightly out and elbows slightly bent, then one case overwrites what its
 * action moves; whatever is left alone stays zero or false. Nothing is kept between calls, so
 * equal arguments give equal poses.
 */
namespace Art;

public struct Pose
{
    public float Lift, Lean, Twist, Tilt, HeadNod, HeadTurn, LegL, LegR, KneeL, KneeR, ArmL, ArmR, OutL, OutR,
        ElbowL, ElbowR, Aim, Straddle;
    public bool Blink, Smile, Hurt, Lying;
}

public static partial class Person
{
    public static Pose At(int action, float t)
    {
        // Both make one full turn while t goes from 0 to 1, so movement built on them alone ends
        // where it began and can loop.
        float s = MathF.Sin(t * MathF.Tau), c = MathF.Cos(t * MathF.Tau);
        var p = new Pose { OutL = 0.22f, OutR = 0.22f, ElbowL = 0.25f, ElbowR = 0.25f };
        switch (action)
        {
            case 0:
                // The swing winds up from 0 to 1 by t = 0.35, whips through to -1.1 by t = 0.6 and
                // eases back to 0 at t = 1. ArmR follows as 0.6, 2.5, -1.49 and 0.6.
                float a = t < 0.35f ? t / 0.35f : t < 0.6f ? 1 - (t - 0.35f) / 0.25f * 2.1f : -1.1f * (1 - (t - 0.6f) / 0.4f);
                p.ArmR = 0.6f + 1.9f * a; p.OutR = 0.7f; p.ElbowR = 0.1f; p.Twist = -0.45f * a; p.Lean = -0.22f * a + 0.08f;
                p.LegL = 0.45f * (1 - a) * 0.6f; p.LegR = -0.4f; p.ArmL = -0.3f; p.OutL = 0.5f; p.Aim = 1.3f; p.Lift = -0.03f;
                break;
            case 1:
                p.Lean = -0.32f; p.HeadNod = -0.2f; p.ArmL = 0.6f; p.ArmR = 0.5f; p.OutL = p.OutR = 0.7f;
                p.Hurt = true; p.LegL = 0.3f; break;
            case 2: p.Lying = true; p.Blink = true; p.OutL = p.OutR = 0.9f; break;
            case 3:
                p.Lift = 0.012f * s; p.ArmL = 0.05f * s; p.ArmR = -0.05f * s; p.HeadNod = 0.02f * c;
                p.Smile = true; p.Aim = 0.15f; p.Blink = t >= 0.5f; break;
            case 4:
                // The legs swing opposite ways and only one knee bends at a time. Lift uses |c|,
                // so the body rises twice per cycle, highest when both legs pass the middle.
                p.LegL = 0.75f * s; p.LegR = -0.75f * s; p.KneeL = 0.5f * MathF.Max(0, -c); p.KneeR = 0.5f * MathF.Max(0, c);
                p.ArmL = -0.7f * s; p.ArmR = 0.7f * s; p.ElbowL = p.ElbowR = 0.7f; p.Lift = 0.045f * MathF.Abs(c); p.Lean = 0.10f;
                p.Tilt = 0.04f * s; p.Smile = true;
                break;
            case 5: p.Lift = -0.30f; p.LegL = p.LegR = 1.45f; p.ArmL = p.ArmR = 0.5f; p.Smile = true; break;
            case 6: p.ArmR = 2.6f + 0.3f * s; p.OutR = 0.45f + 0.25f * s; p.Smile = true; break;
            case 7: p.Lift = 0.16f * MathF.Abs(s); p.ArmL = p.ArmR = 2.7f; p.OutL = p.OutR = 0.9f; p.Smile = true; p.Blink = true; break;
            case 8: p.Lean = 0.12f; p.ArmL = p.ArmR = 0.4f; p.ElbowL = p.ElbowR = 1.3f; p.OutL = p.OutR = 0.6f; p.Hurt = true; break;
            case 9: p.HeadNod = 0.4f; p.Lean = 0.12f; p.Blink = true; break;
            case 10:
                p.ArmL = 1.2f; p.ArmR = 1.0f; p.ElbowL = p.ElbowR = 1.2f; p.OutL = p.OutR = -0.1f; p.Lean = 0.14f; p.Lift = -0.06f;
                p.LegL = 0.35f; p.LegR = -0.35f; break;
            case 11: p.HeadNod = 0.25f + 0.2f * s; p.Smile = true; break;
            // Runs one way with t instead of circling: ArmR falls from 2.4 to 0.2, so a loop would
            // jump.
            case 12: p.ArmR = 2.4f - 2.2f * t; p.Twist = 0.4f - 0.8f * t; p.LegL = 0.4f; p.LegR = -0.3f; break;
            // Catches every number without a case of its own, negative ones too.
            default:
                p.LegL = p.LegR = 1.0f; p.Straddle = 0.55f; p.OutL = p.OutR = 0.25f; p.ArmL = p.ArmR = 0.75f;
                p.Lift = 0.02f * s; p.Smile = true; break;
        }
        return p;
    }
}

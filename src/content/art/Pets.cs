/*
 * Builds the models of sixteen kinds of pets out of balls, limbs and boxes, in poses that depend
 * on an action and a time. Pets.Build first turns action and t into a few pose values such as
 * lift, lean, squash, step and mood, then sets the frame for place, turn and size, and last adds
 * the parts of the kind, which read those values. Face gives the material for heads: it computes
 * the colour of each spot, so eyes and mouths are paint and not parts. The front of a pet is
 * towards negative Y, and Z goes up. All holds one ready breed for each kind.
 */
using System.Numerics;

namespace Art;

/// <summary>
/// In the same order as the entries of Pets.All. A new kind needs a case in Build as well, or its
/// model stays empty.
/// </summary>
public enum Kind { Slime, Bunny, Fox, Cat, Bear, Chick, Turtle, Dragon, Shroom, Sprout, Ghost, Golem, Pig, Penguin, Sheep, Frog }

/// <summary>
/// The three colours are hex strings, and each kind decides what it uses Accent for, such as beak,
/// shell or moss. Size scales the parts around the point between the feet.
/// </summary>
public sealed record Breed(Kind Kind, string Main, string Belly, string Accent, float Size = 1);

public static class Pets
{
    /// <summary>
    /// A soft threshold: 1 well below edge, 0 well above, and a straight ramp of width w between,
    /// with 0.5 on the edge itself. Soft(1, 0.95, 0.2) gives 0.75. The width may not be 0.
    /// </summary>
    private static float Soft(float edge, float v, float w = 0.15f) => Math.Clamp((edge - v) / w + 0.5f, 0, 1);

    /// <summary>
    /// Distance from the middle of an ellipse, measured in its own radii: 0 in the middle, 1 on the
    /// rim, 2 twice as far out. With Soft(1, ...) it makes a filled oval with a soft rim.
    /// </summary>
    private static float Ell(float x, float y, float cx, float cy, float rx, float ry) => MathF.Sqrt((x - cx) * (x - cx) / (rx * rx) + (y - cy) * (y - cy) / (ry * ry));

    /// <summary>A face painted on the front of a ball of the given radius: eyes, cheeks, mouth, light muzzle.</summary>
    private static Mat Face(Vector3 main, Vector3 belly, float rx, float rz, int mood, float ex = 0.42f, float ey = 0.02f, float muzzle = 0.42f, float eye = 1, bool back = false, Func<Vector3, Vector3>? coat = null) => new(main, 0.2f)
    {
        Glow = 0.18f,
        Paint = q =>
        {
            // Asked before the test for the back, so a coat covers the whole head, while the face
            // lies only on the front half.
            var c = coat?.Invoke(q) ?? main;
            if (q.Y > 0) return c;
            // Places on the face are shares of the radii, from -1 to 1, so one set of numbers fits
            // heads of any size. Using au mirrors whatever is painted to both sides. Later layers
            // cover earlier ones, so the muzzle has to come before nose and mouth.
            float u = q.X / rx, v = q.Z / rz, au = MathF.Abs(u);
            var dark = new Vector3(0.13f, 0.08f, 0.10f);
            if (muzzle > 0) c = Vector3.Lerp(c, belly, Soft(1, Ell(au, v, 0, -0.42f, muzzle * 1.15f, muzzle), 0.15f));
            // Cheeks sit outside and below the eyes and move with ex and ey. They mix in at most
            // 55% of the pink, with a wide soft rim.
            c = Vector3.Lerp(c, new Vector3(1, 0.48f, 0.48f), 0.55f * Soft(1, Ell(au, v, ex + 0.22f, ey - 0.30f, 0.15f, 0.09f), 0.6f));
            float ew = 0.145f * eye, eh = 0.215f * eye;
            // Mood 1 squeezes the eyes shut: two strokes meet at the inner end, 0.12 before ex,
            // and open outward, like > on the left and < on the right. Mood 2 keeps only the upper
            // part of a ring, a closed, smiling eye. Both have fixed sizes and don't heed the
            // parameter eye.
            if (mood == 1) { float d = MathF.Abs(MathF.Abs(v - ey) - (au - ex + 0.12f) * 0.6f); if (MathF.Abs(au - ex) < 0.14f) c = Vector3.Lerp(c, dark, Soft(0.055f, d, 0.05f)); }
            else if (mood == 2) { float r = Ell(au, v, ex, ey - 0.07f, 0.15f, 0.13f); if (v > ey - 0.06f) c = Vector3.Lerp(c, dark, Soft(0.20f, MathF.Abs(r - 1), 0.14f)); }
            else
            {
                // Any other mood has open eyes: a dark oval, a paler patch low inside it and a
                // white gleam.
                c = Vector3.Lerp(c, dark, Soft(1, Ell(au, v, ex, ey, ew, eh), 0.2f));
                c = Vector3.Lerp(c, new Vector3(0.45f, 0.32f, 0.42f), 0.7f * Soft(1, Ell(au, v, ex, ey - eh * 0.55f, ew * 0.62f, eh * 0.32f), 0.5f));
                // Uses u and not au, so that the gleam lies on the same side in both eyes, as from
                // one light. With ex 0.42 and eye 1 the gleams are at 0.38 and -0.46.
                c = Vector3.Lerp(c, Vector3.One, Soft(1, Ell(u, v, MathF.Sign(u) * ex - 0.04f * eye, ey + 0.075f * eye, 0.055f * eye, 0.065f * eye), 0.35f));
            }
            // Only a face with a muzzle has a painted nose; kinds with a beak or snout pass 0 and
            // add a part instead.
            if (muzzle > 0) c = Vector3.Lerp(c, dark, Soft(1, Ell(au, v, 0, -0.20f, 0.085f, 0.06f), 0.3f));
            // The mouth is two small arcs side by side. 15.7 * 0.2 is about pi, so the line is at
            // -0.43 in the middle and at 0.2, and dips to -0.48 at 0.1.
            float m = MathF.Abs(v + 0.43f - MathF.Abs(MathF.Sin(MathF.Min(au, 0.2f) * 15.7f)) * -0.05f);
            if (au < 0.19f) c = Vector3.Lerp(c, dark, 0.85f * Soft(0.03f, m, 0.035f));
            return c;
        }
    };

    /// <summary>
    /// Makes a new model on each call. t runs from 0 to 1 through the action, yaw turns the pet on
    /// the spot. An action that the switch doesn't list leaves the plain standing pose.
    /// </summary>
    public static Model Build(Breed b, int action, float t, float yaw)
    {
        var m = new Model();
        // Full circles in t, so a movement made of them ends where it began and can be repeated
        // without a jump.
        float s = MathF.Sin(t * MathF.Tau), c = MathF.Cos(t * MathF.Tau);
        float lift = 0, lean = 0, squash = 1, step = 0, wing = 0.3f * s, ahead = 0;
        int mood = 0;
        switch (action)
        {
            // A strike: the pet draws back until t = 0.35, where a is -0.4, then is fully forward
            // at 1 until 0.6, then returns evenly to 0. Max keeps it from sinking into the ground
            // while it draws back.
            case 0: float a = t < 0.35f ? -t / 0.35f * 0.4f : t < 0.6f ? 1 : (1 - t) / 0.4f; ahead = 0.35f * a; lean = 0.35f * a; lift = 0.18f * MathF.Max(0, a); break;
            // Thrown back by a hit, with eyes squeezed shut.
            case 1: lean = -0.35f; mood = 1; ahead = -0.1f; squash = 0.92f; break;
            // Lies on its side: the roll for this action is set with the second Push below.
            case 2: mood = 2; lean = 0; squash = 0.9f; break;
            // Breathing, with heights changing by 2.5% either way.
            case 3: squash = 1 + 0.025f * s; break;
            // Walking: the sine in step swings the legs forward and back, and its absolute value
            // gives two small hops in each round, one for each swing.
            case 4: lift = 0.10f * MathF.Abs(s); step = s; squash = 1 + 0.05f * MathF.Abs(c); break;
            case 7: lift = 0.22f * MathF.Abs(s); mood = 2; break;
            case 10: squash = 0.86f; mood = 2; break;
        }
        Vector3 main = Mat.Hex(b.Main), belly = Mat.Hex(b.Belly);
        // These materials are shared by all parts that name them, so a change to one of them shows
        // on each of those parts. They belong to this call alone.
        Mat body = new(main, 0.2f), light = new(belly, 0.15f), extra = new(Mat.Hex(b.Accent), 0.3f);
        // Lift and turn go into the outer frame, the step ahead and the lean into the inner one,
        // so that ahead follows the way the pet faces. Each Push has its Pop at the end.
        m.Push(new Vector3(0, 0, lift), yaw: yaw);
        m.Push(new Vector3(0, -ahead, 0), pitch: lean, roll: action == 2 ? 1.35f : 0);
        // Multiplied from the left, so the size is applied to the parts before the frames move
        // them: a pet of size 1.55 is larger but leaps no farther than one of size 1.
        m.T = Matrix4x4.CreateScale(b.Size, b.Size, b.Size) * m.T;
        // Adds parts for both sides; i is -1 or 1. Multiplied into X it mirrors, multiplied into
        // step it lets one side go forward while the other goes back.
        void Pair(Action<int> f) { f(-1); f(1); }
        // Factor for the heights of body and head. Parts near the ground mostly leave it out, so
        // the feet stay where they are when the body is squashed.
        float z = squash;

        // Two feet as flat balls, whose middles lie 0.7 of their radius above the ground and swing
        // against each other by up to 0.10.
        void Feet(float x, float y, float r, Mat mat) => Pair(i => m.Ball(new Vector3(x * i, y - 0.10f * step * i, r * 0.7f), new Vector3(r, r * 1.25f, r * 0.8f), mat, 0.03f));
        // Four legs that step crosswise: front and rear have opposite signs, so the front leg of
        // one side moves with the rear leg of the other. The tops stay fixed and only the lower
        // ends swing.
        void Four(float x, float front, float rear, float top, float r, Mat leg, Mat paw) => Pair(i =>
        {
            m.Limb(new Vector3(x * i, front, top), new Vector3(x * i, front - 0.14f * step * i, r), r * 1.1f, r, leg, 0.05f);
            m.Limb(new Vector3(x * i, rear, top), new Vector3(x * i, rear + 0.14f * step * i, r), r * 1.15f, r, leg, 0.05f);
            // The paws take the same shift as the ends of their legs; change one and the other has
            // to follow.
            m.Ball(new Vector3(x * i, front - 0.04f - 0.14f * step * i, r * 0.75f), new Vector3(r * 1.1f, r * 1.3f, r * 0.8f), paw, 0.02f);
            m.Ball(new Vector3(x * i, rear - 0.04f + 0.14f * step * i, r * 0.75f), new Vector3(r * 1.1f, r * 1.3f, r * 0.8f), paw, 0.02f);
        });

        switch (b.Kind)
        {
            case Kind.Slime:
                {
                    // The body itself is the head, so the face lies on it, without muzzle and
                    // nose.
                    var jelly = Face(main, belly, 0.5f, 0.42f, mood, 0.34f, -0.02f, 0, 1.15f);
                    jelly.Gloss = 1.1f;
                    // Dividing the widths by z lets the jelly spread as it sinks: at 0.9 its half
                    // width goes from 0.52 to about 0.58.
                    m.Ball(new Vector3(0, 0, 0.40f * z), new Vector3(0.52f / z, 0.50f / z, 0.42f * z), jelly);
                    m.Ball(new Vector3(0, 0, 0.14f), new Vector3(0.58f / z, 0.55f / z, 0.16f), body, 0.12f);
                    m.Limb(new Vector3(0, 0, 0.72f * z), new Vector3(0.03f, 0, 0.96f * z), 0.14f, 0.03f, body, 0.14f);
                    Pair(i => m.Ball(new Vector3(0.15f * i, 0, 0.98f * z), new Vector3(0.15f, 0.05f, 0.075f), extra, 0.02f, new Vector3(0, -0.5f * i, 0.3f * i)));
                    break;
                }
            case Kind.Bunny:
                Feet(0.19f, -0.12f, 0.13f, light);
                m.Ball(new Vector3(0, 0.05f, 0.34f * z), new Vector3(0.31f, 0.30f, 0.30f), body);
                m.Ball(new Vector3(0, -0.12f, 0.31f * z), new Vector3(0.21f, 0.18f, 0.22f), light, 0.03f);
                m.Ball(new Vector3(0, 0.36f, 0.28f), 0.12f, light, 0.02f);
                Pair(i => m.Limb(new Vector3(0.22f * i, -0.14f, 0.44f), new Vector3(0.17f * i, -0.30f, 0.34f), 0.075f, 0.07f, body, 0.02f));
                // The radii given to Face are those of the ball in X and Z; if they differ, the
                // features are stretched or slip off the head.
                m.Ball(new Vector3(0, -0.06f, 0.86f * z), new Vector3(0.42f, 0.38f, 0.36f), Face(main, belly, 0.42f, 0.36f, mood));
                Pair(i =>
                {
                    m.Limb(new Vector3(0.17f * i, 0, 1.14f * z), new Vector3((0.26f + 0.03f * s) * i, 0.08f, 1.64f * z), 0.10f, 0.115f, body, 0.03f);
                    // The inner ear sways by the same term as the ear and lies a little before it,
                    // or it would vanish inside.
                    m.Limb(new Vector3(0.18f * i, -0.065f, 1.20f * z), new Vector3((0.26f + 0.03f * s) * i, -0.02f, 1.60f * z), 0.05f, 0.065f, extra);
                });
                break;
            case Kind.Fox or Kind.Cat:
                {
                    // Fox and cat share legs, trunk and head; tail, paws, cheeks and coat differ.
                    bool fox = b.Kind == Kind.Fox;
                    Four(0.17f, -0.16f, 0.26f, 0.32f, 0.085f, body, fox ? extra : light);
                    m.Limb(new Vector3(0, -0.14f, 0.42f * z), new Vector3(0, 0.26f, 0.38f * z), 0.24f, 0.22f, body, 0.05f);
                    m.Ball(new Vector3(0, -0.24f, 0.42f * z), new Vector3(0.20f, 0.17f, 0.20f), light, 0.05f);
                    if (fox)
                    {
                        // The tip starts close to the end of the first piece and sways with it, by
                        // the same s, so the tail doesn't come apart.
                        m.Limb(new Vector3(0, 0.42f, 0.44f), new Vector3(0.05f * s, 0.76f, 0.72f), 0.13f, 0.20f, body, 0.04f);
                        m.Limb(new Vector3(0.05f * s, 0.80f, 0.78f), new Vector3(0.08f * s, 0.88f, 1.02f), 0.17f, 0.04f, light, 0.05f);
                    }
                    else
                    {
                        // The second piece starts exactly where the first ends; both points have
                        // to be changed together.
                        m.Limb(new Vector3(0, 0.44f, 0.42f), new Vector3(0.10f * s, 0.66f, 0.60f), 0.07f, 0.07f, body, 0.03f);
                        m.Limb(new Vector3(0.10f * s, 0.66f, 0.60f), new Vector3(0.16f * s, 0.60f, 0.95f), 0.07f, 0.06f, extra, 0.03f);
                    }
                    // Stripes on the upper part of the head, where the sine is above 0.55: each is
                    // about 0.08 wide and they repeat every 0.24. They need no test for the front,
                    // so they run over to the back.
                    Func<Vector3, Vector3>? coat = fox ? null : q => q.Z > 0.05f && MathF.Sin(q.X * 26) > 0.55f && MathF.Abs(q.X) < 0.22f ? Mat.Hex(b.Accent) : main;
                    m.Ball(new Vector3(0, -0.28f, 0.82f * z), new Vector3(0.43f, 0.36f, 0.35f), Face(main, belly, 0.43f, 0.35f, mood, muzzle: fox ? 0.5f : 0.36f, coat: coat));
                    // Tufts that widen the cheeks of the fox, in the light colour.
                    if (fox) Pair(i => m.Limb(new Vector3(0.34f * i, -0.30f, 0.72f * z), new Vector3(0.50f * i, -0.26f, 0.66f * z), 0.13f, 0.03f, light, 0.05f));
                    Pair(i =>
                    {
                        m.Limb(new Vector3(0.24f * i, -0.22f, 1.06f * z), new Vector3(0.34f * i, -0.18f, 1.38f * z), 0.155f, 0.03f, body, 0.03f);
                        m.Limb(new Vector3(0.24f * i, -0.31f, 1.10f * z), new Vector3(0.325f * i, -0.24f, 1.30f * z), 0.085f, 0.02f, fox ? extra : new Mat(Mat.Hex("#f7a9b0")));
                    });
                    break;
                }
            case Kind.Bear:
                Feet(0.20f, -0.08f, 0.15f, body);
                m.Ball(new Vector3(0, 0.03f, 0.42f * z), new Vector3(0.36f, 0.33f, 0.36f), body, 0.05f);
                m.Ball(new Vector3(0, -0.15f, 0.40f * z), new Vector3(0.24f, 0.19f, 0.25f), light, 0.03f);
                Pair(i => m.Limb(new Vector3(0.30f * i, 0, 0.58f), new Vector3(0.44f * i, -0.14f - 0.1f * step * i, 0.40f), 0.115f, 0.115f, extra, 0.03f));
                // Dark patches around the eyes, left out when accent and main colour are the same.
                // The coat gets plain coordinates and not shares of the radii: the eyes are at
                // 0.40 * 0.45 = 0.18, so the patches sit at 0.185 and have to move if head or eyes
                // do.
                m.Ball(new Vector3(0, -0.05f, 0.98f * z), new Vector3(0.45f, 0.39f, 0.38f), Face(main, belly, 0.45f, 0.38f, mood, 0.40f, coat: q => b.Accent == b.Main ? main : Ell(MathF.Abs(q.X), q.Z, 0.185f, -0.005f, 0.105f, 0.125f) < 1 && q.Y < 0 ? Mat.Hex(b.Accent) : main));
                Pair(i => { m.Ball(new Vector3(0.32f * i, 0, 1.30f * z), new Vector3(0.14f, 0.09f, 0.14f), extra, 0.02f); });
                break;
            case Kind.Chick:
                Feet(0.13f, -0.04f, 0.09f, extra);
                // Head and body are one ball, with the eyes set high to leave room for the beak.
                m.Ball(new Vector3(0, 0, 0.50f * z), new Vector3(0.44f, 0.42f, 0.42f), Face(main, belly, 0.44f, 0.42f, mood, 0.38f, 0.14f, 0, 1.0f));
                m.Ball(new Vector3(0, -0.42f, 0.50f * z), new Vector3(0.10f, 0.11f, 0.065f), extra);
                // The angle goes from 0.1 to 0.7 as wing swings, so the wings flap but never cross
                // to the other side of zero.
                Pair(i => m.Ball(new Vector3(0.43f * i, 0.04f, 0.48f * z), new Vector3(0.08f, 0.22f, 0.15f), body, 0.03f, new Vector3(0.5f, (0.4f + wing) * -i, 0)));
                m.Ball(new Vector3(0, 0.42f, 0.48f), new Vector3(0.13f, 0.16f, 0.10f), body, 0.06f, new Vector3(0.6f, 0, 0));
                // Three feathers in a fan from nearly one root, the middle one 0.04 higher than
                // the others.
                for (int i = -1; i <= 1; i++) m.Limb(new Vector3(0.04f * i, 0, 0.88f * z), new Vector3(0.13f * i, 0.03f, 1.08f * z - 0.04f * MathF.Abs(i)), 0.05f, 0.035f, extra, 0.02f);
                break;
            case Kind.Turtle:
                Four(0.30f, -0.22f, 0.24f, 0.18f, 0.10f, body, body);
                m.Ball(new Vector3(0, 0.03f, 0.26f), new Vector3(0.44f, 0.46f, 0.17f), light);
                // The shell is a dome over a flatter ball in the light colour, which shows as the
                // underside.
                m.Ball(new Vector3(0, 0.06f, 0.32f), new Vector3(0.46f, 0.48f, 0.40f), new Mat(Mat.Hex(b.Accent), 0.6f)
                {
                    Paint = q =>
                    {
                        // Where the first two values are less than 0.14 apart the shell is
                        // darkened to 0.62, which draws the lines between its plates; elsewhere id
                        // gives each plate its own shade.
                        var (n, n2, id, _) = Noise.Cells(q.X * 4.2f + 20, q.Y * 4.2f + 20, 64, 5, 0.35f);
                        return Mat.Hex(b.Accent) * (n2 - n < 0.14f ? 0.62f : 0.95f + 0.25f * id);
                    }
                });
                m.Ring(new Vector3(0, 0.05f, 0.27f), 0.45f, 0.05f, light);
                // The neck leads forward and up to the head, which stands well before the shell.
                m.Limb(new Vector3(0, -0.30f, 0.30f), new Vector3(0, -0.52f, 0.48f), 0.13f, 0.13f, body, 0.04f);
                m.Ball(new Vector3(0, -0.60f, 0.62f * z), new Vector3(0.30f, 0.27f, 0.26f), Face(main, belly, 0.30f, 0.26f, mood, 0.42f, 0.05f, 0, 1.2f), 0.04f);
                m.Limb(new Vector3(0, 0.46f, 0.22f), new Vector3(0, 0.66f, 0.16f), 0.07f, 0.02f, body, 0.03f);
                break;
            case Kind.Dragon:
                Feet(0.19f, -0.08f, 0.14f, body);
                m.Ball(new Vector3(0, 0.04f, 0.42f * z), new Vector3(0.32f, 0.31f, 0.35f), body);
                // Bands across the belly, a tenth darker, that repeat about every 0.18 of height.
                m.Ball(new Vector3(0, -0.13f, 0.40f * z), new Vector3(0.22f, 0.18f, 0.26f), new Mat(belly) { Paint = q => belly * (MathF.Sin(q.Z * 34) > 0.3f ? 0.90f : 1) }, 0.02f);
                m.Limb(new Vector3(0, 0.30f, 0.28f), new Vector3(0.10f * s, 0.66f, 0.22f), 0.16f, 0.08f, body, 0.06f);
                // Starts at the point where the first piece of the tail ends and sways twice as
                // far at its tip.
                m.Limb(new Vector3(0.10f * s, 0.66f, 0.22f), new Vector3(0.2f * s, 0.84f, 0.42f), 0.08f, 0.02f, extra, 0.04f);
                Pair(i => m.Limb(new Vector3(0.27f * i, -0.05f, 0.54f), new Vector3(0.36f * i, -0.22f, 0.42f), 0.085f, 0.075f, body, 0.02f));
                Pair(i =>
                {
                    m.Limb(new Vector3(0.16f * i, 0.26f, 0.60f), new Vector3(0.62f * i, 0.42f, 0.98f + 0.16f * s), 0.05f, 0.04f, body, 0.02f);
                    // The skin of the wing rises by half of what the tip of its arm does, as it
                    // hangs about halfway along; with other shares arm and skin would part.
                    m.Ball(new Vector3(0.44f * i, 0.38f, 0.72f + 0.08f * s), new Vector3(0.27f, 0.035f, 0.17f), extra, 0.03f, new Vector3(0.2f, -0.62f * i, 0.3f * i));
                });
                m.Ball(new Vector3(0, -0.08f, 0.98f * z), new Vector3(0.42f, 0.38f, 0.36f), Face(main, belly, 0.42f, 0.36f, mood, 0.44f, 0.06f, 0, 1.1f));
                // A snout in front of the face instead of a painted muzzle; the nostrils are small
                // balls at its front.
                m.Ball(new Vector3(0, -0.36f, 0.88f * z), new Vector3(0.20f, 0.16f, 0.13f), body, 0.09f);
                Pair(i => m.Ball(new Vector3(0.07f * i, -0.51f, 0.92f * z), 0.02f, "#3a2a2a"));
                Pair(i => m.Limb(new Vector3(0.20f * i, 0.02f, 1.26f * z), new Vector3(0.34f * i, 0.16f, 1.54f * z), 0.075f, 0.02f, extra, 0.02f));
                // Four spikes from the back of the head down to the tail, each 0.24 lower and 0.09
                // farther back than the one before.
                for (int i = 0; i < 4; i++) m.Limb(new Vector3(0, 0.18f + 0.09f * i, 1.24f - 0.24f * i), new Vector3(0, 0.32f + 0.09f * i, 1.32f - 0.24f * i), 0.08f, 0.02f, extra, 0.02f);
                break;
            case Kind.Shroom:
                Feet(0.14f, -0.05f, 0.10f, extra);
                // The stalk takes the belly colour as the main colour of its face, because the
                // main colour is that of the cap.
                m.Limb(new Vector3(0, 0, 0.26f), new Vector3(0, 0, 0.52f * z), 0.30f, 0.27f, Face(belly, belly, 0.30f, 0.32f, mood, 0.42f, 0.95f, 0, 1.35f));
                m.Ball(new Vector3(0, -0.02f, 0.46f * z), new Vector3(0.31f, 0.29f, 0.28f), Face(belly, belly, 0.31f, 0.28f, mood, 0.42f, 0.05f, 0, 1.35f), 0.02f);
                m.Ball(new Vector3(0, 0.02f, 0.76f * z), new Vector3(0.58f, 0.56f, 0.36f), new Mat(main, 0.7f)
                {
                    Paint = q =>
                    {
                        // The underside of the cap stays plain, in a darker tone of the stalk.
                        if (q.Z < -0.05f) return belly * 0.92f;
                        var (n, _, _, _) = Noise.Cells(q.X * 3.1f + 10.3f, q.Y * 3.1f + 10.1f, 64, 9, 0.5f);
                        // Pale dots where n is small: full up to 0.25, gone from 0.31 on.
                        return Vector3.Lerp(main, new Vector3(1, 0.97f, 0.9f), Soft(0.28f, n, 0.06f));
                    }
                }, 0.02f);
                break;
            case Kind.Sprout:
                Feet(0.15f, -0.04f, 0.11f, body);
                m.Ball(new Vector3(0, 0, 0.46f * z), new Vector3(0.40f, 0.38f, 0.40f), Face(main, belly, 0.40f, 0.40f, mood, 0.38f, 0.02f, 0, 1.15f));
                m.Limb(new Vector3(0, 0, 0.82f), new Vector3(0.02f, 0, 1.06f), 0.05f, 0.035f, "#5a9a3a", 0.03f);
                // Two leaves on the stem that bob with s and are tilted to opposite sides.
                Pair(i => m.Ball(new Vector3((0.22f) * i, 0, 1.14f + 0.04f * s), new Vector3(0.25f, 0.12f, 0.05f), extra, 0.03f, new Vector3(0, -0.42f * i, 0)));
                Pair(i => m.Ball(new Vector3(0.40f * i, -0.02f, 0.42f), new Vector3(0.13f, 0.06f, 0.09f), body, 0.04f, new Vector3(0, 0.4f * i, 0)));
                break;
            case Kind.Ghost:
                {
                    // Floats 0.11 to 0.21 above the ground in each action, on top of lift. The
                    // ghost has no feet and its parts don't use z, so a squash changes nothing on
                    // it.
                    float hover = 0.16f + 0.05f * s;
                    m.Ball(new Vector3(0, 0, 0.62f + hover), new Vector3(0.40f, 0.38f, 0.42f), Face(main, belly, 0.40f, 0.42f, mood, 0.36f, 0.05f, 0, 1.25f));
                    // The trailing end swings to the side and back while the upper end stays
                    // inside the body.
                    m.Limb(new Vector3(0, 0.05f, 0.50f + hover), new Vector3(0.10f * s, 0.36f, 0.10f + hover), 0.32f, 0.05f, body, 0.12f);
                    Pair(i => m.Ball(new Vector3(0.42f * i, -0.10f, 0.52f + hover), new Vector3(0.13f, 0.09f, 0.09f), body, 0.06f, new Vector3(0, 0.5f * i, 0)));
                    m.Limb(new Vector3(0, 0, 1.02f + hover), new Vector3(0.08f, 0.05f, 1.30f + hover), 0.13f, 0.02f, extra, 0.05f);
                    // Comes after the last part, as it reaches only those already added. Many
                    // parts share a material, and with Max it doesn't matter how often one is
                    // visited.
                    foreach (var p in m.Prims) p.M.Glow = MathF.Max(p.M.Glow, 0.35f);
                    break;
                }
            case Kind.Golem:
                {
                    // Rough materials of its own in place of body and extra, which have no Bump
                    // set here.
                    Mat rock = new(main, 0.1f) { Bump = 0.9f }, moss = new(Mat.Hex(b.Accent), 0.05f) { Bump = 1.0f };
                    Pair(i => m.Box(new Vector3(0.20f * i, -0.06f * step * i, 0.13f), new Vector3(0.15f, 0.18f, 0.13f), 0.06f, rock));
                    m.Box(new Vector3(0, 0.02f, 0.56f * z), new Vector3(0.40f, 0.30f, 0.32f), 0.14f, rock);
                    m.Ball(new Vector3(0, 0.04f, 0.86f * z), new Vector3(0.42f, 0.32f, 0.12f), moss, 0.05f);
                    Pair(i => { m.Ball(new Vector3(0.50f * i, 0, 0.72f), new Vector3(0.17f, 0.17f, 0.16f), rock); m.Box(new Vector3(0.56f * i, -0.08f - 0.1f * step * i, 0.38f), new Vector3(0.15f, 0.16f, 0.18f), 0.08f, rock); });
                    // The head is a box a little lighter than the trunk. The face is measured with
                    // radii slightly larger than the half sizes of the box, so its features stay
                    // within the front.
                    m.Box(new Vector3(0, -0.10f, 1.02f * z), new Vector3(0.28f, 0.25f, 0.22f), 0.09f, Face(main * 1.12f, belly, 0.30f, 0.24f, mood, 0.42f, 0.05f, 0, 1.4f));
                    m.Ball(new Vector3(0, -0.04f, 1.22f * z), new Vector3(0.24f, 0.22f, 0.07f), moss, 0.04f);
                    m.Limb(new Vector3(0.06f, -0.02f, 1.26f), new Vector3(0.06f, -0.02f, 1.40f), 0.02f, 0.02f, "#4f8a3a");
                    m.Ball(new Vector3(0.06f, -0.02f, 1.43f), new Vector3(0.07f, 0.07f, 0.05f), "#ffb3c8");
                    break;
                }
            case Kind.Pig:
                Four(0.20f, -0.18f, 0.20f, 0.24f, 0.09f, body, extra);
                m.Ball(new Vector3(0, 0.06f, 0.40f * z), new Vector3(0.34f, 0.42f, 0.31f), body);
                m.Ball(new Vector3(0, -0.30f, 0.62f * z), new Vector3(0.38f, 0.32f, 0.32f), Face(main, belly, 0.38f, 0.32f, mood, 0.44f, 0.12f, 0, 1.0f), 0.04f);
                // The snout ends at -0.68, and the nostrils below are set at -0.685 so that they
                // show on its front.
                m.Cone(new Vector3(0, -0.56f, 0.56f * z), new Vector3(0, -0.68f, 0.56f * z), 0.135f, 0.125f, 0.03f, extra);
                Pair(i => m.Ball(new Vector3(0.045f * i, -0.685f, 0.56f * z), 0.024f, "#8a3a44"));
                Pair(i => m.Limb(new Vector3(0.24f * i, -0.26f, 0.86f * z), new Vector3(0.36f * i, -0.36f, 1.02f * z), 0.11f, 0.03f, extra, 0.02f));
                m.Ring(new Vector3(0, 0.50f, 0.46f), 0.07f, 0.03f, extra, 0, new Vector3(0.3f, 1.2f, 0));
                break;
            case Kind.Penguin:
                Feet(0.16f, -0.10f, 0.12f, extra);
                m.Limb(new Vector3(0, 0.02f, 0.38f), new Vector3(0, 0, 0.74f * z), 0.36f, 0.34f, Face(main, belly, 0.34f, 0.34f, mood, 0.40f, 0.1f, 0, 1.2f, coat: null));
                m.Ball(new Vector3(0, -0.10f, 0.42f * z), new Vector3(0.29f, 0.29f, 0.33f), light, 0.02f);
                // A light mask around each eye. Its middle at 0.14 is that of the eye, 0.40 *
                // 0.35, and has to change with it. The test on Y keeps the back of the head dark.
                m.Ball(new Vector3(0, -0.03f, 0.82f * z), new Vector3(0.35f, 0.335f, 0.32f), Face(main, belly, 0.35f, 0.32f, mood, 0.40f, 0.0f, 0, 1.25f, coat: q => Ell(MathF.Abs(q.X), q.Z, 0.14f, -0.04f, 0.15f, 0.18f) < 1 && q.Y < 0 ? belly : main));
                m.Ball(new Vector3(0, -0.38f, 0.76f * z), new Vector3(0.085f, 0.12f, 0.05f), extra);
                // The flippers hang down and swing out with wing, mirrored by i.
                Pair(i => m.Ball(new Vector3(0.40f * i, 0.02f, 0.50f), new Vector3(0.06f, 0.13f, 0.24f), body, 0.03f, new Vector3(0, (-0.45f - wing) * i, 0)));
                break;
            case Kind.Sheep:
                {
                    Mat wool = new(main, 0.05f) { Bump = 0.5f, Glow = 0.1f };
                    Four(0.18f, -0.16f, 0.22f, 0.24f, 0.075f, extra, extra);
                    for (int i = 0; i < 14; i++)
                    {
                        // Fourteen tufts wind around the body from bottom to top. h goes from
                        // -0.675 to 0.825, which puts them at heights of 0.345 to 0.645, and r is
                        // largest at h = 0, so the fleece is round. Max guards the root should the
                        // range of h be widened.
                        float a = i * 2.4f, h = (i / 13f - 0.45f) * 1.5f, r = MathF.Sqrt(MathF.Max(0, 1 - h * h * 0.8f));
                        m.Ball(new Vector3(0.24f * r * MathF.Cos(a), 0.06f + 0.32f * r * MathF.Sin(a), 0.48f + 0.20f * h), 0.19f, wool, 0.02f);
                    }
                    m.Ball(new Vector3(0, -0.40f, 0.70f * z), new Vector3(0.29f, 0.27f, 0.27f), Face(belly, belly, 0.29f, 0.27f, mood, 0.46f, 0.02f, 0, 1.25f));
                    // Six tufts make a ring on the head: 1.05 is about a sixth of a full turn.
                    for (int i = 0; i < 6; i++) m.Ball(new Vector3(0.17f * MathF.Cos(i * 1.05f), -0.30f + 0.10f * MathF.Sin(i * 1.05f), 0.94f * z), 0.12f, wool, 0.02f);
                    // The ears take the belly colour like the face, but the accent if wool and
                    // belly are the same, or they would not stand out.
                    Pair(i => m.Ball(new Vector3(0.34f * i, -0.34f, 0.74f * z), new Vector3(0.13f, 0.06f, 0.07f), belly == main ? extra : light, 0.02f, new Vector3(0, 0.4f * i, 0)));
                    break;
                }
            case Kind.Frog:
                Pair(i => { m.Ball(new Vector3(0.34f * i, 0.02f, 0.20f), new Vector3(0.17f, 0.26f, 0.19f), body, 0.04f); m.Ball(new Vector3(0.40f * i, -0.20f, 0.07f), new Vector3(0.13f, 0.16f, 0.06f), extra, 0.02f); });
                // With an eye size of 0.01 the open eyes all but vanish here, since the bulbs
                // below carry them; muzzle, nose and mouth remain. Mood 9 goes to the branch for
                // open eyes just as 0 does.
                m.Ball(new Vector3(0, 0, 0.40f * z), new Vector3(0.44f, 0.38f, 0.33f), Face(main, belly, 0.44f, 0.33f, mood == 0 ? 9 : mood, 0.42f, 0.3f, 0.55f, 0.01f));
                m.Ball(new Vector3(0, -0.12f, 0.28f * z), new Vector3(0.34f, 0.30f, 0.22f), light, 0.03f);
                // Each bulb is a small head with one eye in its middle: ex is 0, so both mirrored
                // halves fall together, and 3.6 makes the eye fill most of the front.
                Pair(i => m.Ball(new Vector3(0.22f * i, -0.08f, 0.74f * z), new Vector3(0.16f, 0.15f, 0.16f), Face(main, belly, 0.16f, 0.16f, mood, 0, 0.05f, 0, 3.6f), 0.04f));
                Pair(i => m.Limb(new Vector3(0.24f * i, -0.24f, 0.26f), new Vector3(0.22f * i, -0.36f, 0.06f), 0.075f, 0.075f, body, 0.03f));
                break;
        }
        // One Pop for each Push above, for all kinds, so a case may not return early or leave a
        // frame of its own open.
        m.Pop();
        m.Pop();
        return m;
    }

    /// <summary>
    /// Others pick breeds by index, as Battle does with 7 for the dragon and 11 for the golem, so
    /// new entries belong at the end. The index is also the number of the kind. Taking one with
    /// another Size makes a copy and leaves the entry as it is.
    /// </summary>
    public static readonly Breed[] All =
    [
        new(Kind.Slime, "#58c8f0", "#d8f6ff", "#6cc04a"), new(Kind.Bunny, "#fff1e4", "#ffffff", "#ffa9b8"), new(Kind.Fox, "#f58a3c", "#fff4e2", "#5a3426"), new(Kind.Cat, "#f7b55a", "#fff6e6", "#c9762e"),
        new(Kind.Bear, "#f6f4f0", "#ffffff", "#3c3a44"), new(Kind.Chick, "#ffd84a", "#fff2b0", "#ff8a3a"), new(Kind.Turtle, "#8ed06a", "#f6eec0", "#4aa0a8"), new(Kind.Dragon, "#e8574a", "#ffe6a8", "#ffb83c"),
        new(Kind.Shroom, "#e8483f", "#fff2dc", "#b98a5a"), new(Kind.Sprout, "#fbe3a0", "#fff6d8", "#6cc04a"), new(Kind.Ghost, "#c8b8ff", "#f0eaff", "#9a7cf0"), new(Kind.Golem, "#a8a49c", "#ffe9b0", "#86b84a"),
        new(Kind.Pig, "#ffb6b8", "#ffd8d8", "#f58a94"), new(Kind.Penguin, "#4a6ab0", "#ffffff", "#ffa53a"), new(Kind.Sheep, "#fffaf0", "#ffe0c0", "#5a4a48"), new(Kind.Frog, "#7cc84a", "#f4f6c0", "#5aa83a"),
    ];
}

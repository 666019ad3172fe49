/*
 * Makes the material of the head: its Paint function works out a colour from a point's position,
 * so the features are painted on and not modelled. It starts from the skin and lays cheeks, eyes,
 * brows and mouth over it in that order, each blended in by a weight from Soft, mostly of a
 * distance from Ell. The pose picks the eyes, brows and mouth, and Build asks for a new material
 * with each model.
 */
using System.Numerics;

namespace Art;

public static partial class Person
{
    /// <summary>
    /// Distance from the centre in units of the ellipse: 0 in the middle, 1 on its edge, more
    /// outside. Neither radius may be 0.
    /// </summary>
    private static float Ell(float x, float y, float cx, float cy, float rx, float ry) =>
        MathF.Sqrt((x - cx) * (x - cx) / (rx * rx) + (y - cy) * (y - cy) / (ry * ry));

    /// <summary>
    /// Weight of a shape at distance v: 1 inside, 0.5 on the edge, 0 outside, changing over a band
    /// of width w. With edge 1 and w 0.12 it is 1 up to 0.94 and 0 from 1.06.
    /// </summary>
    private static float Soft(float edge, float v, float w = 0.12f) => Math.Clamp((edge - v) / w + 0.5f, 0, 1);

    public static Mat Face(Vector3 skin, Vector3 eye, Pose pose, bool girl, bool beard, Vector3 hair)
    {
        var white = new Vector3(1, 1, 1);
        var dark = new Vector3(0.17f, 0.10f, 0.12f);
        return new Mat(skin, 0.06f)
        {
            Glow = 0.34f,
            Paint = q =>
            {
                // The face looks towards -Y; the sides and back of the head stay plain skin.
                if (q.Y > -0.05f) return skin;
                // Scales the point to about -1 to 1 across the head. Measuring with au paints both
                // sides of the face at once, mirrored.
                float u = q.X / 0.44f, v = q.Z / 0.42f, au = MathF.Abs(u);
                var c = skin;
                c = Vector3.Lerp(c, new Vector3(1f, 0.52f, 0.50f), 0.50f * Soft(1, Ell(au, v, 0.60f, -0.40f, 0.17f, 0.10f), 0.6f));
                float ex = 0.36f, ey = -0.12f, rx = 0.150f, ry = girl ? 0.265f : 0.245f;
                // Blinking wins over being hurt for the eyes, but brows and mouth below still
                // follow Hurt.
                if (pose.Blink)
                {
                    float r = Ell(au, v, ex, ey - 0.10f, 0.19f, 0.17f);
                    // Keeps only the upper arc of the outline, which reads as a closed lid.
                    if (v > ey - 0.08f) c = Vector3.Lerp(c, dark, Soft(0.16f, MathF.Abs(r - 1), 0.10f));
                }
                else if (pose.Hurt)
                {
                    // Two strokes that part from au = 0.24 outward, so the eyes look like > <.
                    float d = MathF.Abs(MathF.Abs(v - ey) - (au - ex + 0.12f) * 0.6f);
                    if (au > ex - 0.14f && au < ex + 0.15f) c = Vector3.Lerp(c, dark, Soft(0.05f, d, 0.04f));
                }
                else
                {
                    float r = Ell(au, v, ex, ey, rx, ry);
                    c = Vector3.Lerp(c, white, Soft(1.0f, Ell(au, v, ex + 0.01f, ey - 0.02f, rx + 0.035f, ry + 0.01f)));
                    // Bright at the bottom of the iris and dark from 0.10 above its middle.
                    var iris = Vector3.Lerp(eye * 1.35f + new Vector3(0.12f), dark, Math.Clamp((v - ey + 0.10f) / 0.20f, 0, 1));
                    c = Vector3.Lerp(c, iris, Soft(1.0f, r));
                    c = Vector3.Lerp(c, dark, Soft(1.0f, Ell(au, v, ex, ey + 0.02f, rx * 0.5f, ry * 0.5f), 0.25f));
                    // The highlights use u and not au, so that they sit on the same side in both
                    // eyes instead of mirroring.
                    c = Vector3.Lerp(c, white, Soft(1.0f, Ell(u, v, MathF.Sign(u) * ex - 0.05f, ey + 0.10f, 0.062f, 0.080f), 0.3f));
                    c = Vector3.Lerp(c, white, 0.7f * Soft(1.0f, Ell(u, v, MathF.Sign(u) * ex + 0.055f, ey - 0.11f, 0.035f, 0.045f), 0.4f));
                    float lash = Ell(au, v, ex, ey - 0.04f, rx + 0.055f, ry + 0.055f);
                    if (v > ey + 0.09f) c = Vector3.Lerp(c, dark, Soft(0.12f, MathF.Abs(lash - 1), 0.10f));
                }
                // An arch that falls off to both sides of the eye's middle. When hurt, the inner
                // end drops by 0.07 and the outer one rises by about as much.
                float brow = MathF.Abs(v - (ey + 0.40f - (au - ex) * (au - ex) * 1.6f - (pose.Hurt ? (ex - au) * 0.5f : 0)));
                if (au > ex - 0.14f && au < ex + 0.15f) c = Vector3.Lerp(c, hair * 0.7f, 0.9f * Soft(0.030f, brow, 0.03f));
                // 9 lies far outside the oval, so the open mouth is skipped unless the figure is
                // hurt.
                float m = pose.Hurt ? Ell(u, v, 0, -0.56f, 0.09f, 0.07f) : 9;
                if (m < 1.2f) c = Vector3.Lerp(c, new Vector3(0.55f, 0.16f, 0.16f), Soft(1, m, 0.3f));
                if (!pose.Hurt)
                {
                    // The corners lie higher than the middle, by 2.6 * 0.13², about 0.04, which
                    // makes a smile.
                    float curve = v - (-0.53f + u * u * 2.6f);
                    if (au < 0.13f) c = Vector3.Lerp(c, new Vector3(0.62f, 0.22f, 0.20f), Soft(0.028f, MathF.Abs(curve), 0.03f));
                }
                return c;
            }
        };
    }
}

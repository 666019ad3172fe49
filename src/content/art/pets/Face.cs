/*
 * Paints pet faces as a colour function over a ball instead of modelling them. Face returns a
 * material whose Paint lays coat, muzzle, cheeks, eyes, nose and mouth over each other in that
 * order, so later marks cover earlier ones. Ell measures how far a point is from a mark and Soft
 * turns that into a blend weight with a smooth edge.
 */
using System.Numerics;

namespace Art;

public sealed partial class Pet
{
    /// <summary>
    /// Gives 1 well below the edge, 0 well above and 0.5 on it: with edge 1 and w 0.15 the fade
    /// runs from 0.925 to 1.075. w must not be zero.
    /// </summary>
    private static float Soft(float edge, float v, float w = 0.15f) => Math.Clamp((edge - v) / w + 0.5f, 0, 1);

    /// <summary>
    /// Below 1 inside the ellipse, 1 on its outline; both radii must be nonzero.
    /// </summary>
    private static float Ell(float x, float y, float cx, float cy, float rx, float ry) =>
        MathF.Sqrt((x - cx) * (x - cx) / (rx * rx) + (y - cy) * (y - cy) / (ry * ry));

    /// <summary>A face painted on the front of a ball of the given radius: eyes, cheeks, mouth, light muzzle.</summary>
    private static Mat Face(Vector3 main, Vector3 belly, float rx, float rz, int mood, float ex = 0.42f, float ey = 0.02f,
        float muzzle = 0.42f, float eye = 1, bool back = false, Func<Vector3, Vector3>? coat = null) => new(main, 0.2f)
        {
            Glow = 0.18f,
            Paint = q =>
            {
                var c = coat?.Invoke(q) ?? main;
                if (q.Y > 0) return c;
                // Dividing by the radii makes the marks scale with the ball. Using |u| paints both
                // halves at once.
                float u = q.X / rx, v = q.Z / rz, au = MathF.Abs(u);
                var dark = new Vector3(0.13f, 0.08f, 0.10f);
                if (muzzle > 0) c = Vector3.Lerp(c, belly, Soft(1, Ell(au, v, 0, -0.42f, muzzle * 1.15f, muzzle), 0.15f));
                c = Vector3.Lerp(c, new Vector3(1, 0.48f, 0.48f), 0.55f * Soft(1, Ell(au, v, ex + 0.22f, ey - 0.30f, 0.15f, 0.09f), 0.6f));
                float ew = 0.145f * eye, eh = 0.215f * eye;
                if (mood == 1)
                {
                    // Two strokes meet at ex - 0.12 and open outward, a squeezed eye pointing at
                    // the nose.
                    float d = MathF.Abs(MathF.Abs(v - ey) - (au - ex + 0.12f) * 0.6f);
                    if (MathF.Abs(au - ex) < 0.14f) c = Vector3.Lerp(c, dark, Soft(0.055f, d, 0.05f));
                }
                else if (mood == 2)
                {
                    float r = Ell(au, v, ex, ey - 0.07f, 0.15f, 0.13f);
                    // Keeps only the upper part of an ellipse's outline, a closed, arched eye.
                    if (v > ey - 0.06f) c = Vector3.Lerp(c, dark, Soft(0.20f, MathF.Abs(r - 1), 0.14f));
                }
                else
                {
                    c = Vector3.Lerp(c, dark, Soft(1, Ell(au, v, ex, ey, ew, eh), 0.2f));
                    c = Vector3.Lerp(c, new Vector3(0.45f, 0.32f, 0.42f),
                        0.7f * Soft(1, Ell(au, v, ex, ey - eh * 0.55f, ew * 0.62f, eh * 0.32f), 0.5f));
                    // Uses u rather than au, so the glint sits on the same side in both eyes
                    // instead of being mirrored.
                    c = Vector3.Lerp(c, Vector3.One,
                        Soft(1, Ell(u, v, MathF.Sign(u) * ex - 0.04f * eye, ey + 0.075f * eye, 0.055f * eye, 0.065f * eye), 0.35f));
                }
                if (muzzle > 0) c = Vector3.Lerp(c, dark, Soft(1, Ell(au, v, 0, -0.20f, 0.085f, 0.06f), 0.3f));
                // The sine makes one dip per side: v is -0.43 at the centre and -0.48 at au = 0.1.
                float m = MathF.Abs(v + 0.43f - MathF.Abs(MathF.Sin(MathF.Min(au, 0.2f) * 15.7f)) * -0.05f);
                if (au < 0.19f) c = Vector3.Lerp(c, dark, 0.85f * Soft(0.03f, m, 0.035f));
                return c;
            }
        };
}

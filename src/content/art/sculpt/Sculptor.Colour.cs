/*
 * Turns the points that rays have hit into colours, then into a finished bitmap. Colour finds the
 * solids that share each hit, Surface mixes their materials, and Lit adds sun, sky, shine and
 * glow. Outline and Gather work on the whole sample grid, so colours, alpha and depth must be
 * filled before them. Colours stay linear until Tone takes the square root in Gather.
 */
using System.Numerics;
using SkiaSharp;
using Floats = System.Numerics.Vector<float>;

namespace Art;

public sealed partial class Sculptor
{
    /// <summary>
    /// Each set of paints gets its own colours from the same hits. Shown indexes straight into
    /// every set, so all must hold the same solids in the same order.
    /// </summary>
    private void Colour(ReadOnlySpan<int> near, Tile tile, int first)
    {
        // Whole packs are read even when _samples ends inside one, so the tile's arrays must have
        // room for the last pack.
        for (int s = 0; s < _samples; s += Floats.Count)
        {
            if (!tile.Hit.AsSpan(s, Floats.Count).Contains(true))
                continue;
            int shown = _solids.Shares(near, tile.At.From(s), tile.Shown, tile.Shares);
            for (int i = 0; i < Floats.Count; i++)
            {
                if (!tile.Hit[s + i])
                    continue;
                int place = first + _place[s + i];
                _alpha[place] = 1;
                for (int v = 0; v < _colors.Length; v++)
                    _colors[v][place] = Lit(tile, s + i, Surface(_paints[v], tile, shown, i, tile.At[s + i]));
            }
        }
    }

    private readonly record struct Skin(Vector3 Color, float Gloss, float Glow, float Bump);

    /// <summary>From the last solid back to the first: each shows through what those after it have left.</summary>
    private static Skin Surface(Prim[] paints, Tile tile, int shown, int lane, Vector3 at)
    {
        var color = Vector3.Zero;
        float gloss = 0, glow = 0, bump = 0, left = 1;
        for (int i = shown - 1; i >= 0 && left > 0.004f; i--)
        {
            // Shares are stored solid by solid with one value a lane: with 8 lanes, lane 3 of
            // solid 2 is at 19. A raw share of 0.25 on the last solid leaves 0.75 for those before
            // it.
            float share = tile.Shares[i * Floats.Count + lane] * left;
            if (share < 0.01f * left)
                continue;
            left -= share;
            ref var p = ref paints[tile.Shown[i]];
            var own = p.M.Color;
            if (p.M.Paint is { } paint)
            {
                var from = at - p.C;
                own = paint(new Vector3(Vector3.Dot(from, p.X), Vector3.Dot(from, p.Y), Vector3.Dot(from, p.Z)));
            }
            color += own * share;
            gloss += p.M.Gloss * share;
            glow += p.M.Glow * share;
            bump += p.M.Bump * share;
        }
        return new(color * color, gloss, glow, bump);
    }

    private Vector3 Lit(Tile tile, int sample, in Skin skin)
    {
        var (normal, c) = (tile.Normal[sample], skin.Color);
        // Only the normal is bent; the outline and the cast shadow keep the smooth shape.
        if (skin.Bump > 0)
            normal = Vector3.Normalize(normal + Noise.Slope(tile.At[sample]) * skin.Bump);
        float open = tile.Open[tile.SpotOf[sample]], sun = tile.Sun[tile.SpotOf[sample]];
        // The light wraps a little past the edge: a surface side-on to the sun still gets 0.15.
        // Full cast shadow leaves a quarter of the key light.
        float lit = Math.Clamp(Vector3.Dot(normal, _cam.Light) * 0.85f + 0.15f, 0, 1), key = lit * (0.25f + 0.75f * sun),
            sky = 0.5f + 0.5f * normal.Z;
        var ambient = Vector3.Lerp(_bounce, _sky, sky) * open;
        // Shade deepens the colour instead of only dimming it: at key 0, a channel of 0.5 becomes
        // 0.425.
        var tint = Vector3.Lerp(c, c * c * 0.6f + c * 0.4f, 0.5f * (1 - key));
        var result = tint * (_sun * key * 1.02f + ambient * 0.78f);
        var half = Vector3.Normalize(_cam.Light - _into);
        float shine = Shine(MathF.Max(0, Vector3.Dot(normal, half))) * skin.Gloss * (0.3f + 0.7f * sun);
        // The rim grows where the surface turns side-on to the view and is 0 where it faces the
        // viewer.
        float rim = MathF.Pow(1 - MathF.Max(0, -Vector3.Dot(normal, _into)), 3.2f) * (0.35f + 0.65f * sky) * 0.30f * open;
        result += new Vector3(shine) + new Vector3(0.75f, 0.85f, 1f) * rim * (0.25f + 0.75f * c.Length());
        // Glow replaces lighting by the surface's own colour, so at 0.5 half of the result ignores
        // sun and shadow.
        return Vector3.Lerp(result, c * 1.15f, skin.Glow);
    }

    /// <summary>The 34th power.</summary>
    private static float Shine(float v)
    {
        float v2 = v * v, v4 = v2 * v2, v8 = v4 * v4, v16 = v8 * v8;
        return v16 * v16 * v2;
    }

    /// <summary>How strongly each sample belongs to a line: where something farther away, or nothing, lies beside it.</summary>
    private float[] Outline()
    {
        int reach = Math.Max(1, (int)MathF.Round(_fine * 0.85f));
        var line = new float[_stride * _rows];
        // Offsets into the flat sample array for a disc around a sample, without the sample
        // itself.
        int[] around = [.. from j in Enumerable.Range(-reach, 2 * reach + 1) from i in Enumerable.Range(-reach, 2 * reach + 1)
            where i * i + j * j <= reach * reach + 0.5f && (i, j) != (0, 0) select j * _stride + i];
        var far = new Floats(Far);
        // The rim of a picture is empty, so that the first and last samples have neighbours.
        int last = line.Length - reach * (_stride + 1) - Floats.Count;
        for (int s = reach * (_stride + 1); s <= last; s += Floats.Count)
        {
            var here = new Floats(_depth, s);
            if (!Vector.LessThanAny(here, far))
                continue;
            var most = Floats.Zero;
            foreach (int offset in around)
            {
                var there = new Floats(_depth, s + offset);
                // An empty neighbour counts 1. A solid one counts by its gap beyond 0.10, up to
                // 0.8: a gap of 0.16 gives 0.5. Nearer neighbours come out negative and lose to
                // the starting 0, so the line lies on the front solid only.
                most = Vector.Max(most,
                    Vector.ConditionalSelect(Vector.GreaterThanOrEqual(there, far), Floats.One,
                        Vector.Min((there - here - new Floats(0.10f)) * new Floats(1 / 0.12f), new Floats(0.8f))));
            }
            Vector.ConditionalSelect(Vector.LessThan(here, far), Vector.Min(Floats.One, most * new Floats(_cam.Line * 1.6f)), Floats.Zero)
                .CopyTo(line, s);
        }
        return line;
    }

    /// <summary>Averages the samples of each pixel into the picture; the shadow may go into a picture of its own.</summary>
    private unsafe Pic Gather(Vector3[] colors, float[] line, float[] depth)
    {
        var picture = new SKBitmap(new SKImageInfo(_width, _height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var shadow = _cam.Apart ? new SKBitmap(picture.Info) : null;
        byte* face = (byte*)picture.GetPixels(), under = shadow == null ? null : (byte*)shadow.GetPixels();
        float part = 255f / (_fine * _fine);
        for (int y = 0; y < _height; y++)
            for (int x = 0; x < _width; x++)
            {
                var c = Vector3.Zero;
                float solid = 0, dark = 0;
                for (int k = 0; k < _fine * _fine; k++)
                {
                    // Finds sample k of the pixel: with _fine = 3, x = 2, y = 1 and k = 5, it is
                    // row 4, column 8.
                    int place = (y * _fine + k / _fine) * _stride + x * _fine + k % _fine;
                    float alpha = _alpha[place];
                    if (alpha == 0)
                        continue;
                    // Alpha without a solid's depth is shadow on the ground. It goes to its own
                    // picture if there is one, and otherwise is averaged in with the rest.
                    if (under != null && _depth[place] >= Far)
                    {
                        dark += alpha;
                        continue;
                    }
                    var v = colors[place];
                    if (line[place] > 0)
                        v = Vector3.Lerp(v, v * v * 0.35f + v * 0.10f, line[place]);
                    // Toning comes before averaging, so one very bright sample cannot outweigh its
                    // neighbours. Multiplying by alpha gives the premultiplied colour the bitmap
                    // expects.
                    c += Tone(v) * alpha;
                    solid += alpha;
                }
                Put(face + y * picture.RowBytes + x * 4, c * part, solid * part);
                if (under == null)
                    continue;
                float full = Math.Clamp(dark * part, 0, 255);
                // Pixels that a solid touches get pure black shadow, the others a bluish one
                // scaled by its alpha.
                Put(under + y * picture.RowBytes + x * 4, solid > 0 ? Vector3.Zero : new Vector3(0.10f, 0.13f, 0.20f) * full, full);
            }
        return new Pic(picture, _foot, _top) { Shadow = shadow, Depth = depth };
    }

    private static unsafe void Put(byte* at, Vector3 color, float alpha)
    {
        at[0] = (byte)Math.Clamp(color.X + 0.5f, 0, 255);
        at[1] = (byte)Math.Clamp(color.Y + 0.5f, 0, 255);
        at[2] = (byte)Math.Clamp(color.Z + 0.5f, 0, 255);
        at[3] = (byte)Math.Clamp(alpha + 0.5f, 0, 255);
    }

    /// <summary>Light above three quarters is bent down to white.</summary>
    private static Vector3 Tone(Vector3 v)
    {
        // Negative light would have no real square root, so it is cut to 0 first.
        v = Vector3.Max(v, Vector3.Zero);
        return Vector3.SquareRoot(new(Bend(v.X), Bend(v.Y), Bend(v.Z)));
    }

    /// <summary>
    /// The curve leaves 0.75 with slope 1, so no step shows, and approaches 1 without passing it:
    /// an input of 1 gives about 0.91.
    /// </summary>
    private static float Bend(float v) => v < 0.75f ? v : 0.75f + 0.25f * (1 - MathF.Exp(-(v - 0.75f) / 0.25f));
}

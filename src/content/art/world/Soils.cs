/*
 * Makes the ground pictures of the map. Tile goes through the samples of a diamond, weighs the
 * soils at its four corners, and has Mixed lay one soil into another with a border that suits the
 * pair. Colours come from textures built at first use, one for each soil and each of sixteen
 * cells, and kept from then on. Where wood meets water, a Pier decides what is seen instead.
 * Ripples stands apart and packs patterns for moving water into the channels of one picture.
 */
using System.Numerics;
using SkiaSharp;

namespace Art;

/// <summary>
/// The number of a soil is its place in _textures, so the values have to run from 0 without gaps.
/// </summary>
public enum Soil { Grass, Path, Plaza, Water, Sand, Snow, Wood, Meadow, Cave, Moss, Abyss, Ice, Leaves, Clouds }

/// <summary>Ground pictures: a texture that repeats every four cells, cut into diamonds
/// of 64 x 46, with a second soil let in by corners.</summary>
public static class Soils
{
    /// <summary>
    /// Noise has to come round after this many cells, so its period is this times the factor on x
    /// and y. Some periods are written out as numbers: 5 for ice (1.25 * 4), 10 for clouds (2.5 *
    /// 4) and 16 for planks (4 * 4). They have to change with it.
    /// </summary>
    public const int Repeat = 4;

    /// <summary>
    /// The diamond of 64 x 46 has a margin of one pixel all round. Each pixel takes Fine * Fine = 4
    /// samples, which makes 12672 for a picture; sample numbers count pixel by pixel, row by row.
    /// </summary>
    private const int Width = 66, Height = 48, Fine = 2, Samples = Width * Height * Fine * Fine;

    /// <summary>Where the samples of a picture lie in its diamond, 0 to 1 on both sides, as far as it shows them.</summary>
    private static readonly Vector2?[] _inside = [.. Enumerable.Range(0, Samples).Select(Place)];

    /// <summary>All borders between soils show the same sixteen pieces of their textures.</summary>
    private static readonly Lazy<Vector3[]>[] _textures = [.. from soil in Enum.GetValues<Soil>()
        from cell in Enumerable.Range(0, Repeat * Repeat) select new Lazy<Vector3[]>(() => Texture(soil, cell))];

    private static Vector3 H(string s) => Mat.Hex(s);

    /// <summary>
    /// Three layers of noise, ever finer and weaker, with weights that add up to 1. It uses seed,
    /// seed + 1 and seed + 2.
    /// </summary>
    private static float Fbm(float x, float y, int seed) =>
        0.5f * Noise.Tiled(x, y, Repeat, seed) + 0.3f * Noise.Tiled(x * 2, y * 2, Repeat * 2, seed + 1)
            + 0.2f * Noise.Tiled(x * 5, y * 5, Repeat * 5, seed + 2);

    private static Vector3 Grass(float x, float y, Vector3 low, Vector3 high, Vector3 tip)
    {
        float f = Fbm(x, y, 3);
        var c = Vector3.Lerp(low, high, Math.Clamp((f - 0.25f) * 1.7f, 0, 1));
        c *= 0.975f + 0.05f * Noise.Tiled(x * 16, y * 16, Repeat * 16, 8);
        for (int layer = 0; layer < 2; layer++)
        {
            int k = layer == 0 ? 5 : 7;
            // Two layers of tufts at different densities. A cell whose id is below 0.52 stays
            // bare.
            var (_, _, id, to) = Noise.Cells(x * k, y * k, Repeat * k, 20 + layer * 5, 0.9f);
            if (id < 0.52f) continue;
            // Turns the offset within the noise cell into pixels of the picture, where one map
            // cell goes 32 across and 23 up or down. Blades can so be measured in pixels, whatever
            // k is.
            float dx = (to.X + to.Y) * 32 / k, dy = (to.Y - to.X) * 23 / k;
            for (int b = -1; b <= 1; b++)
            {
                // Three blades to a tuft, the middle one 4.6 pixels long and the outer ones 3.2,
                // leaning apart. The width shrinks from 1.10 at the root to 0.25 at the tip, and
                // the first 1.2 pixels are dark.
                float lean = b * 0.42f, h = 4.6f - MathF.Abs(b) * 1.4f, at = dy;
                if (at < 0 || at > h) continue;
                float w = 0.85f * (1 - at / h) + 0.25f, d = MathF.Abs(dx + b * 1.2f + lean * at);
                if (d < w) c = Vector3.Lerp(c, at < 1.2f ? low * 0.86f : tip, 0.42f * Math.Clamp((w - d) * 2.2f, 0, 1));
            }
        }
        return c;
    }

    /// <summary>Leaves of maples on the ground, each with its own colour and turn.</summary>
    private static Vector3 Fallen(float x, float y, Vector3 ground)
    {
        for (int layer = 0; layer < 2; layer++)
        {
            int k = 4 - layer;
            var (_, _, id, to) = Noise.Cells(x * k, y * k, Repeat * k, 120 + layer * 5, 0.95f);
            if (id < 0.8f) continue;
            // As in Grass, the offset becomes pixels. Turn and colour both come from id, so all
            // samples of one leaf agree on them.
            float dx = (to.X + to.Y) * 32 / k, dy = (to.Y - to.X) * 23 / k, turn = id * 40;
            var (s, c) = MathF.SinCos(turn);
            // Turns the offset into the leaf's own axes and divides by its half length and half
            // width, so far < 1 is inside the ellipse. The strip along v = 0 becomes the rib.
            float u = (dx * c + dy * s) / 3.6f, v = (dy * c - dx * s) / 2.1f, far = u * u + v * v;
            if (far < 1)
                ground = Vector3.Lerp(H(((int)(id * 1000) % 3) switch { 0 => "#d9542a", 1 => "#f0a436", _ => "#b8402c" }), H("#ffd27a"),
                    MathF.Abs(v) < 0.22f ? 0.5f : 0.15f * u + 0.1f);
            else if (far < 1.7f && dy > 0)
                ground *= 0.86f;
        }
        return ground;
    }

    private static Vector3 Cobble(float x, float y, int k, Vector3 a, Vector3 b, Vector3 joint)
    {
        // The nearest and second nearest points are equally far on the line between two stones, so
        // a small gap means joint. It is pure joint up to 0.07 and pure stone from 0.18.
        var (n, n2, id, to) = Noise.Cells(x * k, y * k, Repeat * k, 40, 0.62f);
        float gap = n2 - n;
        var c = Vector3.Lerp(a, b, id);
        c *= 1 + 0.16f * Math.Clamp((to.X * 0.2f + to.Y * 0.9f) * 1.6f, -1, 1)
            + 0.05f * (Noise.Tiled(x * 20, y * 20, Repeat * 20, 9) - 0.5f);
        return Vector3.Lerp(joint, c, Math.Clamp((gap - 0.07f) * 9, 0, 1));
    }

    /// <summary>A sample of one of the sixteen pieces of the texture.</summary>
    private readonly record struct Spot(int Cell, int Sample)
    {
        /// <summary>
        /// Throws for a sample outside the diamond, so _inside has to be checked first, as Texture
        /// and Tile do.
        /// </summary>
        public Vector2 At => new Vector2(Cell % Repeat, Cell / Repeat) + _inside[Sample]!.Value;
    }

    /// <summary>
    /// Undoes the slanted view: from the middle of a sample in pixels to its place in the cell. The
    /// left tip is (0, 0), the top (1, 0), the bottom (0, 1) and the right tip (1, 1). Samples up
    /// to 0.02 beyond the edge still count, so that neighbouring diamonds overlap and leave no
    /// seam.
    /// </summary>
    private static Vector2? Place(int sample)
    {
        const float bleed = 0.02f;
        int pixel = sample / (Fine * Fine), part = sample % (Fine * Fine);
        float x = pixel % Width + (part % Fine + 0.5f) / Fine - Width / 2f, y = pixel / Width + (part / Fine + 0.5f) / Fine - Height / 2f;
        Vector2 at = new((x / 32 - y / 23) / 2 + 0.5f, (x / 32 + y / 23) / 2 + 0.5f);
        return at is { X: >= -bleed and <= 1 + bleed, Y: >= -bleed and <= 1 + bleed } ? at : null;
    }

    /// <summary>
    /// Runs once for each soil and cell, through the Lazy in _textures. Samples outside the diamond
    /// stay at zero and aren't read later.
    /// </summary>
    private static Vector3[] Texture(Soil soil, int cell)
    {
        var texture = new Vector3[Samples];
        for (int i = 0; i < Samples; i++)
            if (_inside[i] != null && new Spot(cell, i).At is var at)
                texture[i] = Color(soil, at.X, at.Y);
        return texture;
    }

    private static Vector3 Color(Soil soil, Spot spot) => _textures[(int)soil * Repeat * Repeat + spot.Cell].Value[spot.Sample];

    /// <summary>
    /// Works out a colour from scratch; the overload with a Spot reads it from the kept textures.
    /// Places run over the four cells and slightly past them on either side, so x and y can be just
    /// below zero.
    /// </summary>
    private static Vector3 Color(Soil soil, float x, float y)
    {
        switch (soil)
        {
            case Soil.Grass: return Grass(x, y, H("#7dba4c"), H("#97cf5c"), H("#b7e474"));
            case Soil.Moss: return Grass(x, y, H("#3a6f6a"), H("#4f9680"), H("#7fd0a8"));
            case Soil.Leaves: return Fallen(x, y, Grass(x, y, H("#a2ac4a"), H("#bfc05c"), H("#dcd67c")));
            case Soil.Ice:
                {
                    var (near, second, id, _) = Noise.Cells(x * 1.25f, y * 1.25f, 5, 110, 0.95f);
                    var c = Vector3.Lerp(H("#9fcbe6"), H("#cfeaf8"), 0.75f * Fbm(x, y, 111) + 0.25f * id);
                    // The first factor draws a thin line where two floes meet, and the second
                    // wipes it out where the noise is below a third, so cracks break off here and
                    // there.
                    float crack = Math.Clamp(1 - (second - near) * 26, 0, 1)
                        * Math.Clamp(2.4f * Noise.Tiled(x * 3, y * 3, Repeat * 3, 112) - 0.8f, 0, 1);
                    return Vector3.Lerp(c, H("#f4fcff"), 0.8f * crack);
                }
            case Soil.Clouds:
                {
                    // Lit from the upper edge of the picture.
                    float Billow(float u, float v) =>
                        0.65f * Noise.Tiled(u, v, Repeat, 150) + 0.35f * Noise.Tiled(u * 2.5f, v * 2.5f, 10, 151);
                    // The second Billow is taken about 5.5 pixels further up in the picture. Where
                    // the cloud is lower there, this place faces upwards and gets brighter.
                    float high = Billow(x, y), light = 0.2f + 0.7f * high + 1.2f * (high - Billow(x + 0.12f, y - 0.12f));
                    return Vector3.Lerp(Vector3.Lerp(H("#eca8b0"), H("#fbccaa"), Math.Clamp(light * 2, 0, 1)), H("#fff4e0"),
                        Math.Clamp(light * 2 - 0.7f, 0, 1));
                }
            case Soil.Abyss: return Vector3.Lerp(H("#1a1626"), H("#2a2438"), Fbm(x, y, 95));
            case Soil.Cave:
                {
                    var (near, second, id, _) = Noise.Cells(x * 2, y * 2, Repeat * 2, 96, 0.95f);
                    var c = Vector3.Lerp(H("#565071"), H("#7d7595"), 0.6f * Fbm(x, y, 97) + 0.4f * id);
                    c *= 0.96f + 0.08f * Noise.Tiled(x * 18, y * 18, Repeat * 18, 98);
                    return Vector3.Lerp(c * 0.80f, c, Math.Clamp((second - near) * 14, 0, 1));
                }
            case Soil.Meadow: return Grass(x, y, H("#8fc257"), H("#b2d968"), H("#d2ee8a"));
            case Soil.Path: return Cobble(x, y, 3, H("#d9c39a"), H("#efdcb4"), H("#b2946a"));
            case Soil.Plaza:
                {
                    // Slabs are half a cell wide, eight to a repeat. The double remainder keeps
                    // their numbers from 0 to 7 even below zero: -1 becomes 7, the same slab as at
                    // the far end. Their tone is part chessboard, part chance.
                    float u = x * 2, v = y * 2;
                    int i = (int)MathF.Floor(u), j = (int)MathF.Floor(v);
                    float fu = u - i, fv = v - j, edge = MathF.Min(MathF.Min(fu, 1 - fu), MathF.Min(fv, 1 - fv));
                    int m = Repeat * 2, hi = (i % m + m) % m, hj = (j % m + m) % m;
                    var c = Vector3.Lerp(H("#dcd3c4"), H("#eee6d6"), (hi + hj & 1) * 0.55f + 0.45f * Noise.Hash(hi, hj, 3));
                    c *= 1 + 0.06f * (fv - fu) + 0.05f * (Noise.Tiled(x * 14, y * 14, Repeat * 14, 9) - 0.5f);
                    return Vector3.Lerp(H("#b4a892"), c, Math.Clamp((edge - 0.02f) * 22, 0, 1));
                }
            case Soil.Water:
                {
                    // The place is pushed about by noise before the cells are looked up, which
                    // bends the straight lines between them into waves.
                    float wx = x + 0.10f * Noise.Tiled(x * 2, y * 2, Repeat * 2, 50),
                        wy = y + 0.10f * Noise.Tiled(x * 2, y * 2, Repeat * 2, 51);
                    var (n, n2, _, _) = Noise.Cells(wx * 2, wy * 2, Repeat * 2, 55, 0.9f);
                    var c = Vector3.Lerp(H("#3fa7dc"), H("#5cc4ea"), Fbm(x, y, 60));
                    float thin = Math.Clamp(1 - (n2 - n) * (9 + 9 * Fbm(x, y, 61)), 0, 1);
                    return Vector3.Lerp(c, H("#b8f0ff"), 0.34f * thin * Noise.Tiled(x * 2, y * 2, Repeat * 2, 62) * 1.5f);
                }
            case Soil.Sand:
                return Vector3.Lerp(H("#ecd69c"), H("#f8e9bc"), Fbm(x, y, 70))
                    * (0.97f + 0.06f * Noise.Tiled(x * 18, y * 18, Repeat * 18, 71));
            case Soil.Snow:
                return Vector3.Lerp(H("#dfeaf6"), H("#ffffff"), Fbm(x, y, 80));
            // Reached by Wood, the only soil without a case of its own; a new soil needs a case or
            // it will look like planks. These are a quarter of a cell wide, with the first 8
            // percent of each as a dark gap.
            default:
                {
                    float u = x * 4;
                    int i = (int)MathF.Floor(u);
                    float f = u - i;
                    return Vector3.Lerp(H("#c08a52"), H("#d8a468"), Noise.Hash((i % 16 + 16) % 16, 1, 90))
                        * (f < 0.08f ? 0.68f : 0.95f + 0.1f * Noise.Tiled(x * 16, y * 2, Repeat * 16, 91));
                }
        }
    }

    /// <summary>How far a border strays from the middle between its soils, at most 0.15 to either side.</summary>
    private static float Ragged(float x, float y) => 0.20f * (Noise.Tiled(x * 4, y * 4, Repeat * 4, 100) - 0.5f)
        + 0.10f * (Noise.Tiled(x * 9, y * 9, Repeat * 9, 101) - 0.5f);

    /// <summary>What moving water is made of, over as many cells as the texture: in red and blue two nets of light, in green how ragged
    /// the shores are.</summary>
    public static SKBitmap Ripples()
    {
        const int size = 64 * Repeat;
        var picture = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Opaque));
        for (int i = 0; i < size * size; i++)
        {
            // Rows are taken from the bottom up, so y grows upwards in this picture.
            float x = (i % size + 0.5f) * Repeat / size, y = Repeat - (i / size + 0.5f) * Repeat / size;
            // Ragged strays by 0.15 at most, so this maps it onto 0 to 1, with about 128 for a
            // border that doesn't stray. The seeds 130 and 140 lie far enough apart for the four
            // that each Net uses.
            picture.SetPixel(i % size, i / size, new(Net(x, y, 2, 130), Part(Ragged(x, y) / 0.3f + 0.5f), Net(x, y, 3, 140)));
        }
        return picture;

        static byte Part(float v) => (byte)Math.Clamp(v * 255 + 0.5f, 0, 255);

        static byte Net(float x, float y, int k, int seed)
        {
            float wx = x + 0.30f * Noise.Tiled(x * 3, y * 3, Repeat * 3, seed),
                wy = y + 0.30f * Noise.Tiled(x * 3, y * 3, Repeat * 3, seed + 1);
            var (near, second, _, _) = Noise.Cells(wx * k, wy * k, Repeat * k, seed + 2, 0.9f);
            // Brightest where two cells meet; the square taken below narrows the line and softens
            // its fall.
            float line = Math.Clamp(1 - 1.8f * (second - near), 0, 1);
            return Part(line * line * (0.45f + 0.55f * Noise.Tiled(x * 2, y * 2, Repeat * 2, seed + 3)));
        }
    }

    /// <summary>Colour where soil b lies in soil a with weight w (0 to 1); the border is ragged and has a rim.</summary>
    private static Vector3 Mixed(Soil a, Vector3 ca, Soil b, float w, Spot spot)
    {
        if (w <= 0) return ca;
        // Planks end in a straight line, so wood gets no ragged border.
        float x = spot.At.X, y = spot.At.Y, r = b == Soil.Wood ? w : w + Ragged(x, y);
        bool water = b == Soil.Water;
        // Distance from the border, 0 on it and positive inside b, so that rims can be given in
        // widths close to pixels: w = 0.6 without straying gives 3.2.
        float t = (r - 0.5f) * 32;
        if (water)
        {
            // Bands follow each other from land to water: shore from -3.2, a dark edge from 0,
            // foam from 1.2, and from 2.6 shallow water that reaches its full depth at 7.6. The
            // checks rely on this order, each taking over where the one before ended.
            if (t < -3.2f) return ca;
            var (shore, edge) = a switch
            {
                Soil.Cave => (H("#9a92b4"), H("#5a5478")),
                Soil.Snow => (H("#c4def0"), H("#8fb4d2")),                 // ice
                _ => (Color(Soil.Sand, spot), H("#cdb98a")),
            };
            if (t < 0) return Vector3.Lerp(ca, shore, Math.Clamp((t + 3.2f) * 1.4f, 0, 1));
            var deep = Color(b, spot);
            if (t < 1.2f) return Vector3.Lerp(edge, deep, 0.35f);
            if (t < 2.6f) return Vector3.Lerp(H("#e8fbff"), deep, Math.Clamp((t - 1.6f), 0.15f, 1));
            return Vector3.Lerp(H("#8fdcf0"), deep, Math.Clamp((t - 2.6f) / 5, 0, 1));
        }
        if (b == Soil.Abyss)
            return t < 0 ? ca : Vector3.Lerp(a == Soil.Snow ? H("#6f9cc4") : H("#5a5060"), Color(b, spot), Math.Clamp(t / 7, 0, 1));
        if (b == Soil.Clouds)
            return t < -2 ? ca : t < 0 ? ca * 0.8f : Vector3.Lerp(H("#fff8ec"), Color(b, spot), Math.Clamp(t / 6, 0, 1));
        // Moss has no rim. It spreads in patches that noise cuts out of w, and covers at most
        // 0.85, so the ground still shows through.
        if (b == Soil.Moss)
            return Vector3.Lerp(ca, Color(b, spot),
                0.85f * Math.Clamp((w - 0.25f) * 1.7f + 0.9f * (Noise.Tiled(x * 5, y * 5, Repeat * 5, 102) - 0.5f), 0, 1));
        // These blend softly over nine steps, from t = -4.5 to 4.5.
        if (b is Soil.Meadow or Soil.Leaves or Soil.Ice) return Vector3.Lerp(ca, Color(b, spot), Math.Clamp(t / 9 + 0.5f, 0, 1));
        if (t < -0.6f) return ca;
        var cb = Color(b, spot);
        if (t < 0.6f) return ca * 0.74f;
        return cb * Math.Clamp(0.80f + (t - 0.6f) * 0.10f, 0.80f, 1);
    }

    /// <summary>Two soils or three, and which of them the corners (x, y), (x + 1, y), (x, y + 1), (x + 1, y + 1) have. The
    /// picture is 66 x 48 with its diamond in the middle.</summary>
    public static unsafe SKBitmap Tile(Soil[] soils, int[] corners, int ux, int uy)
    {
        // soils needs at least two entries, since the second is read even where its weight is
        // zero; corners holds four indices into soils, and ux and uy go from 0 to 3.
        var bmp = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        uint* pixels = (uint*)bmp.GetPixels();
        // Is -1 if there is no wood, which matches no corner, so a pier comes only where both wood
        // and water hold one.
        int wood = Array.IndexOf(soils, Soil.Wood);
        var pier = corners.Contains(wood) && corners.Contains(Array.IndexOf(soils, Soil.Water))
            ? new Pier([.. corners.Select(corner => corner == wood)]) : default(Pier?);
        for (int pixel = 0; pixel < Width * Height; pixel++)
        {
            var sum = Vector3.Zero;
            int cover = 0;
            for (int s = 0; s < Fine * Fine; s++)
            {
                var spot = new Spot(Repeat * uy + ux, pixel * Fine * Fine + s);
                if (_inside[spot.Sample] is not { } at) continue;
                float u = Math.Clamp(at.X, 0, 1), v = Math.Clamp(at.Y, 0, 1);
                // Smooths the way from corner to corner: it is level at both ends, so borders run
                // on into the next tile without a kink. 0.25 becomes 0.16, and 0.5 stays.
                u = u * u * (3 - 2 * u); v = v * v * (3 - 2 * v);
                // The share of the corners that have this soil, weighted by nearness; over all
                // soils it adds up to 1. With corners 0, 1, 1, 1 the middle of the tile gives soil
                // 0 a weight of 0.25 and soil 1 the rest.
                float Weight(int soil) => ((corners[0] == soil ? 1 - u : 0) + (corners[1] == soil ? u : 0)) * (1 - v)
                    + ((corners[2] == soil ? 1 - u : 0) + (corners[3] == soil ? u : 0)) * v;
                float first = Weight(0), second = Weight(1), last = soils.Length > 2 ? Weight(2) : 0;
                // The second soil is measured against the first alone, as the third is laid over
                // both afterwards: 0.3, 0.2 and 0.5 give a share of 0.4. The Max avoids a division
                // by zero where the third soil has all the weight.
                float share = last > 0 ? second / Math.Max(first + second, 1e-6f) : second;
                cover++;
                if (pier != null)
                {
                    // If wood is the third soil, the first two are mixed below the deck, and the
                    // share of the second also tells the pier how wet it is there. Otherwise soil
                    // 0 alone lies below, and it counts as fully wet.
                    var under = Mixed(soils[0], Color(soils[0], spot), soils[1], wood > 1 ? share : 0, spot);
                    sum += pier.Value.Color(at, Color(Soil.Wood, spot), under, wood > 1 ? share : 1);
                    continue;
                }
                var color = Mixed(soils[0], Color(soils[0], spot), soils[1], share, spot);
                // The third soil takes the stronger of the other two as its neighbour, which
                // decides the kind of shore or rim.
                sum += last > 0 ? Mixed(soils[second > first ? 1 : 0], color, soils[2], last, spot) : color;
            }
            // The colour is the mean of the covered samples only, and their number becomes the
            // alpha: four give 255, two give 127. Edges so fade without growing darker.
            if (cover > 0)
                pixels[pixel] = Premultiplied(sum / cover, cover * 255 / (Fine * Fine));
        }
        return bmp;
    }

    /// <summary>
    /// Packs red into the lowest byte and alpha into the highest, as Rgba8888 lies in memory on
    /// little-endian machines. Each channel is scaled by alpha and rounded, so it can't exceed
    /// alpha: white at 127 becomes 127.
    /// </summary>
    private static uint Premultiplied(Vector3 color, int alpha)
    {
        uint Part(float v) => (uint)(((int)Math.Clamp(v * 255 + 0.5f, 0, 255) * alpha + 127) / 255);
        return Part(color.X) | Part(color.Y) << 8 | Part(color.Z) << 16 | (uint)alpha << 24;
    }
}

/*
 * Composes the pictures behind battles and behind the edge of a map. Whole picks the soils and
 * things for a named place; Scene paints them at twice the screen's width and height, with the
 * near picture in the middle, while Plain gives a small picture of one soil. Draw and DrawBoth cut
 * out the middle or shrink the whole, and tell the two sorts apart by width. In a scene the floor
 * comes first, then the shadows, then the things from back to front, then a dark rim.
 */
using SkiaSharp;

namespace Art;

/// <summary>Full-screen pictures: the places of battles, and what lies behind the edge of a map.</summary>
public static class Backdrop
{
    private const int Width = 1366, Height = 768, WholeWidth = 2 * Width, WholeHeight = 2 * Height;
    /// <summary>
    /// Zoom enlarges both the floor and the things, so they keep to one scale. Quay is the x, in
    /// the near picture, that parts water from land in the harbour.
    /// </summary>
    private const float Zoom = 1.2f, Quay = 250;
    private static readonly Viewpoint _near =
        new() { Pitch = Land.View.Pitch, Scale = Land.View.Scale * Zoom, Line = Land.View.Line, Apart = true };

    /// <summary>Things round the rim, where no fighter stands, and small ones between them.</summary>
    private static readonly (int X, int Y)[] _rim =
    [
        (30, 130), (130, 66), (235, 84), (345, 40), (470, 62), (1000, 56), (1120, 84), (1236, 66), (1340, 130), (1352, 260), (14, 262),
        (0, 400), (40, 545), (16, 690), (140, 715), (270, 770), (1362, 400), (420, 800), (560, 800), (1190, 36),
    ];

    /// <summary>
    /// Kind goes to the place's own function, which decides what 0, 1 and 2 look like there.
    /// </summary>
    private static readonly (int X, int Y, int Kind)[] _small =
    [
        (580, 74, 0), (862, 70, 2), (186, 190, 1), (1222, 180, 1), (140, 470, 0), (96, 400, 2), (470, 640, 1), (700, 640, 1),
        (1240, 300, 0), (920, 118, 1), (330, 560, 1), (800, 150, 1), (1130, 250, 1), (230, 420, 1), (820, 690, 0),
    ];

    public static SKBitmap Draw(string place)
    {
        using var whole = Whole(place);
        return Middle(whole);
    }

    /// <summary>Battles begin with a view from afar, which shows twice as much for a moment: a third as fine is enough.</summary>
    public static (SKBitmap Near, SKBitmap? Far) DrawBoth(string place)
    {
        // Both results are new bitmaps, so the whole one can be disposed here. The caller owns
        // what is returned.
        using var whole = Whole(place);
        // Plain pictures have no far view. For the others it is 2732 / 3 = 910 by 1536 / 3 = 512.
        return (Middle(whole), whole.Width < WholeWidth ? null : Smaller(whole, 3));
    }

    private static SKBitmap Smaller(SKBitmap whole, int times) =>
        whole.Resize(new SKSizeI(whole.Width / times, whole.Height / times), new SKSamplingOptions(SKFilterMode.Linear));

    private static SKBitmap Middle(SKBitmap whole)
    {
        // A plain picture has no middle to cut. It is copied because the caller disposes the one
        // passed in.
        if (whole.Width < WholeWidth)
            return whole.Copy();
        var middle = new SKBitmap(Width, Height);
        using var c = new SKCanvas(middle);
        // Moves the whole picture 683 left and 384 up, so its middle falls on the small canvas and
        // the rest is cut off.
        c.DrawBitmap(whole, -Width / 2, -Height / 2, SKSamplingOptions.Default);
        return middle;
    }

    /// <summary>
    /// Gives each name a plan, an outer and an inner soil, and two functions for the things. In the
    /// function for the rim, k is the number in the list plus the plan, and picks the sort; x is
    /// where the thing ends up after mirroring. An unknown name throws.
    /// </summary>
    private static SKBitmap Whole(string place) => place switch
    {
        "meadow" => Scene(0, Soil.Grass, Soil.Meadow, Woods, Garden),
        "autumn" => Scene(1, Soil.Grass, Soil.Leaves,
            (k, _) => (k % 4) switch
            {
                0 => Land.Tree("#b8562a", "#f0a848", k, 1.5f),
                1 => Land.Tree("#a83a2a", "#e8684a", k, 1.4f),
                2 => Land.Pine("#2c7356", "#72bd84", k, 1.5f),
                _ => Land.Bush("#a8602a", "#e8b04a", k),
            }, Garden),
        "town" => Scene(7, Soil.Grass, Soil.Plaza, Streets, Garden),
        "harbour" => Scene(0, Soil.Grass, Soil.Plaza, (k, x) => x < Quay ? Land.Rock(k, 1.1f) : Streets(k, x),
            (kind, x) => x < Quay ? Land.Rock(x, 0.8f) : Garden(kind, x), Harbour),
        "cave" => Scene(3, Soil.Cave, Soil.Moss, (k, _) => k % 4 == 1 ? Land.Crystal(k % 2 == 0 ? "#7ae8ff" : "#c89aff", k) : Land.Pillar(k),
            (kind, x) => kind switch { 0 => Land.Rock(x, 1.1f), 1 => Land.Mushrooms(x), _ => Land.Crystal("#7ae8ff", x) }),
        "beach" => Scene(5, Soil.Water, Soil.Sand, Shore, Strand),
        "snow" => Scene(2, Soil.Snow, Soil.Ice, Winter, (kind, x) => kind == 1 ? Land.Crystal("#7ae8ff", x, 0.7f) : Land.Rock(x, 1.1f)),
        "stars" => Scene(6, Soil.Cave, Soil.Moss, Heavens, (kind, x) => kind == 1 ? Land.Mushrooms(x) : Land.Crystal("#fff0a0", x, 0.8f)),
        "ice" => Scene(1, Soil.Cave, Soil.Ice,
            (k, _) => k % 3 == 1 ? Land.Crystal("#a8dcff", k, 1.7f) : Land.Pillar(k, "#5f8cc0", "#eef9ff"),
            (kind, x) => kind switch { 0 => Land.Snowballs(), 1 => Land.Crystal("#bfe8ff", x, 0.9f), _ => Land.Snowman("#e8604a") }),
        "altar" => Scene(0, Soil.Cave, Soil.Plaza, (k, _) => k % 2 == 0 ? Land.Column("#fff0a0") : Land.Crystal("#ffc85a", k, 1.3f),
            (kind, x) => kind == 1 ? Land.Crystal("#fff0a0", x, 0.7f) : Land.Column("#ffb0d8")),
        "dusk" => Scene(2, Soil.Clouds, Soil.Wood,
            (k, _) => k % 3 == 1 ? Land.Lantern() : Land.Tree(k % 2 == 0 ? "#a02f2a" : "#b8562a", k % 2 == 0 ? "#f0705a" : "#f0a848", k, 1.4f),
            (kind, x) => kind switch { 0 => Land.Cushion("#d8506a"), 1 => Land.Lantern(), _ => Land.Cushion("#9a6ad0") }),
        "river" => Scene(4, Soil.Water, Soil.Cave, (k, _) => (k % 4) switch
            {
                0 => Land.Crystal("#ffc85a", k, 1.4f),
                1 => Land.Boat("#4f8fd8"),
                2 => Land.Pillar(k),
                _ => Land.Crystal("#fff0a0", k, 1.1f),
            }, (kind, x) => kind == 1 ? Land.Mushrooms(x) : Land.Crystal("#fff0a0", x, 0.8f)),
        "dawn" => Scene(5, Soil.Clouds, Soil.Grass,
            (k, _) => k % 3 == 0 ? Land.Pine("#2f7a58", "#ffd98a", k, 1.5f) : Land.Tree("#b87a2a", "#ffd45e", k, 1.4f),
            (kind, x) => kind == 0 ? Land.Crystal("#ffb060", x, 0.8f) : Land.Flowers(x, "#ffd45e", "#ff9a5a", "#ffffff")),
        "clouds" => Plain(Soil.Clouds),
        "sea" => Plain(Soil.Water),
        "depth" => Plain(Soil.Abyss),
        _ => throw new InvalidDataException($"figures.txt: no place is called {place}"),
    };

    /// <summary>
    /// k is not negative, so the remainder runs from 0 to 4. x is not used but has to be there to
    /// fit the function that Scene takes.
    /// </summary>
    private static Model Streets(int k, int x) => (k % 5) switch
    {
        0 => Land.Tree("#e88aa8", "#ffd9e6", k, 1.4f),
        1 => Land.Lamp(),
        2 => Land.Tree("#3f8436", "#98cf55", k, 1.5f),
        3 => Land.Barrels(),
        _ => Land.Bush("#3f8a46", "#8fcf6a", k, "#ffb3d0"),
    };

    /// <summary>The sea on the left, with a pier.</summary>
    private static Soil? Harbour(float across, float down) =>
        across > -0.82f + 0.07f * MathF.Sin(down * 5) ? null : MathF.Abs(down) < 0.14f && across > -1.3f ? Soil.Wood : Soil.Water;

    private static Model Woods(int k, int x) => (k % 5) switch
    {
        0 or 3 => Land.Tree("#3f8436", "#98cf55", k, 1.5f),
        1 => Land.Pine("#2c7356", "#72bd84", k, 1.5f),
        2 => Land.Tree("#e88aa8", "#ffd9e6", k, 1.4f),
        _ => Land.Bush("#3f8a46", "#8fcf6a", k, "#ffb3d0"),
    };

    /// <summary>What stands in the water: reefs and corals.</summary>
    private static Model Shore(int k, int x) => (k % 4) switch
    {
        0 => Land.Rock(k, 2.1f),
        1 => Land.Crystal("#ff8a7a", k, 1.2f),
        2 => Land.Rock(k, 1.4f),
        _ => Land.Crystal("#ffb0c8", k, 0.9f),
    };

    /// <summary>
    /// The place x also serves as the number that the stones are made from, as the same kind stands
    /// at several places.
    /// </summary>
    private static Model Strand(int kind, int x) => kind switch
    {
        0 => Land.Rock(x, 0.9f),
        1 => Land.Crystal("#ffb84a", x, 0.5f),
        _ => Land.Crystal("#6ad8d0", x, 0.6f),
    };

    private static Model Winter(int k, int x) => (k % 4) switch
    {
        0 or 2 => Land.Pine("#9cc4cc", "#ffffff", k, 1.5f),
        1 => Land.Tree("#a8c4d4", "#ffffff", k, 1.5f),
        _ => Land.Bush("#b4d0dc", "#ffffff", k),
    };

    private static Model Heavens(int k, int x) => (k % 3) switch
    {
        0 => Land.Pillar(k),
        1 => Land.Crystal("#c89aff", k, 1.6f),
        _ => Land.Crystal("#fff0a0", k, 1.2f),
    };

    /// <summary>
    /// Used for the small things of several places, so a change here shows in all of them.
    /// </summary>
    private static Model Garden(int kind, int x) => kind switch
    {
        0 => Land.Rock(x, 1.1f),
        1 => Land.Flowers(x, "#ff8aa0", "#ffffff", "#ffd45e"),
        _ => Land.Bush("#4c8f36", "#a5d65a", x),
    };

    /// <summary>Soft enough for half the pixels.</summary>
    private static SKBitmap Plain(Soil soil)
    {
        using var whole = new SKBitmap(Width, Height);
        // The canvas is closed before the picture is shrunk. One soil for every corner means there
        // are no borders to draw, and the result of 683 by 384 is narrow enough for Middle to know
        // it as plain.
        using (var c = new SKCanvas(whole))
            Floor(c, (_, _) => soil, soil);
        return Smaller(whole, 2);
    }

    /// <summary>No two places look alike: the plan turns all round, left for right with 1, up for down with 2, and moves it a little from 4
    /// on.</summary>
    private static SKBitmap Scene(int plan, Soil outer, Soil inner, Func<int, int, Model> rim, Func<int, int, Model> small,
        Func<float, float, Soil?>? shore = null)
    {
        var picture = new SKBitmap(WholeWidth, WholeHeight);
        using var c = new SKCanvas(picture);
        // From here on 0, 0 is the corner of the near picture. The whole one reaches from -683 to
        // 2049 and from -384 to 1152.
        c.Translate(Width / 2, Height / 2);
        c.Save();
        // Scales about the centre of the near picture, and for the floor only. The things are
        // rendered at the larger scale already, so Restore comes before them.
        c.Translate(Width / 2, Height / 2);
        c.Scale(Zoom);
        c.Translate(-Width / 2, -Height / 2);
        Floor(c, (x, y) =>
        {
            // a runs across the screen and b down it. They are 1 at 368 and 253 pixels from the
            // centre before the zoom, so the inner soil is a wide oval.
            float a = (x + y + 1) / 11.5f, b = (y - x) / 11f;
            // The shore decides first; where it gives null, or there is none, the oval does. The
            // sine gives the border five waves, and the plan turns them.
            return shore?.Invoke(a, b) ?? (a * a + b * b + 0.10f * MathF.Sin(MathF.Atan2(b, a) * 5 + plan) < 1 ? inner : outer);
        }, outer);
        c.Restore();

        (int X, int Y) At(int x, int y, int i, int lowest)
        {
            // From plan 4 on things move by -45 to 44 across and -15 to 14 down, fixed by their
            // number, so a place looks the same each time.
            var (across, down) = plan < 4 ? (0, 0) : (i * 37 % 90 - 45, i * 23 % 30 - 15);
            // Plan 5 has bit 1 but not bit 2: the second of the rim, at 130, 66, goes to 1366 -
            // 130 - 8 = 1228 and 66 + 8 = 74.
            return (across + ((plan & 1) == 0 ? x : Width - x), down + ((plan & 2) == 0 ? y : lowest - y));
        }

        // The rim has to come first in this list, as Alike finds its things by taking that many
        // from the start.
        var things = _rim.Select((p, i) => (At: At(p.X, p.Y, i, 830), Make: (Func<int, Model>)(x => rim(i + plan, x))))
            .Concat(_small.Select((s, i) => (At: At(s.X, s.Y, i, 760), Make: (Func<int, Model>)(x => small(s.Kind, x)))))
            .Select(t => (t.At.X, t.At.Y, Pic: Sculptor.Render(t.Make(t.At.X), _near))).ToList();
        // Outside the near picture the ready pictures are used again, which saves rendering. With
        // a shore only every fifth one is kept on the water side. This must be done before the
        // list is sorted, or Alike would no longer find the rim at its start.
        things.AddRange(Beyond(plan).Where((p, i) => shore == null || p.X > Quay || i % 5 == 0)
            .Select(p => (p.X, p.Y, Alike(p.X, p.Y).Pic)).ToList());
        // What stands lower on the screen is nearer and must be drawn later.
        things = [.. things.OrderBy(t => t.Y)];
        // All shadows come before all things, so that no shadow falls over a thing.
        foreach (var (x, y, pic) in things)
            c.DrawBitmap(pic.Shadow, x - pic.FootX, y - pic.FootY, SKSamplingOptions.Default);
        foreach (var (x, y, pic) in things)
            c.DrawBitmap(pic.Bitmap, x - pic.FootX, y - pic.FootY, SKSamplingOptions.Default);
        // Clear up to 0.55 * 860 = 473 from the centre, then darker. The corners of the near
        // picture are 783 away and get about four fifths of the full shade; beyond 860 it stays
        // the same.
        using var rimShade = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new SKPoint(Width / 2, Height / 2), 860,
                [new SKColor(10, 30, 40, 0), new SKColor(10, 30, 40, 0), new SKColor(10, 30, 40, 140)],
                [0, 0.55f, 1], SKShaderTileMode.Clamp),
        };
        c.DrawRect(-Width / 2, -Height / 2, WholeWidth, WholeHeight, rimShade);
        return picture;

        // One of those of the rim that stand nearest to the same side, on land or in the water.
        (int X, int Y, Pic Pic) Alike(int x, int y) => things.Take(_rim.Length).Where(t => t.X < Quay == x < Quay)
            .OrderBy(t => Math.Abs(t.X - x)).ElementAt((x * 7 + y * 13 & 0xFFFF) % 5);
    }

    /// <summary>Where things stand outside the near picture.</summary>
    private static IEnumerable<(int X, int Y)> Beyond(int plan)
    {
        // Things stand 150 apart in rows of 90. The number i runs on over all rows and also counts
        // places that are left out, so the small moves do not repeat row by row.
        const int apart = 150, row = 90, clear = 60;
        // y / row % 2 is -1, 0 or 1 in whole numbers, so some rows start 75 to one side and the
        // things do not line up in columns.
        for (int y = row - Height / 2, i = plan; y < WholeHeight - Height / 2 + row; y += row)
            for (int x = -Width / 2 + y / row % 2 * apart / 2; x < WholeWidth - Width / 2; x += apart, i++)
            {
                // The test below uses the moved place. It leaves the near picture free with a
                // margin of 60 at the sides, 30 above and 180 below, where tall things would
                // otherwise reach up into it.
                var at = (X: x + i * 37 % 70 - 35, Y: y + i * 23 % 40 - 20);
                if (at.X < -clear || at.X > Width + clear || at.Y < -clear / 2 || at.Y > Height + 3 * clear)
                    yield return at;
            }
    }

    /// <summary>
    /// Lays diamond tiles whose look follows from the soils at their four corners. Neighbours ask
    /// for the same corners and so agree along their edges, as long as soil gives the same answer
    /// for the same point.
    /// </summary>
    private static void Floor(SKCanvas c, Func<int, int, Soil> soil, Soil outer)
    {
        var known = new Dictionary<(Soil, Soil, int, int, int), SKBitmap>();
        // These bounds are in the canvas's own coordinates, so they already allow for the zoom.
        // Even the whole scene needs cells only up to about 33 from the centre, well within the 60
        // below.
        var seen = c.LocalClipBounds;
        for (int x = -60; x < 60; x++)
            for (int y = -60; y < 60; y++)
            {
                // The middle of a tile 64 wide and 46 high: x leads right and up, y right and
                // down. The margins of 40 and 30 below are more than half a tile, so tiles cut by
                // the edge are still drawn.
                float px = Width / 2 + 32 * (x + y + 1), py = Height / 2 + 23 * (y - x);
                if (px < seen.Left - 40 || py < seen.Top - 30 || px > seen.Right + 40 || py > seen.Bottom + 30)
                    continue;
                // In order: the cell's own corner, the next in x, the next in y, and both.
                var corners = Enumerable.Range(0, 4).Select(i => soil(x + i % 2, y + i / 2)).ToArray();
                // The outer soil lies below wherever it occurs; elsewhere the highest value does,
                // so the choice does not depend on the order of the corners.
                var under = corners.Contains(outer) ? outer : corners.Max();
                // A tile shows two soils at most: a third would be drawn as the second. If all
                // corners are equal, over is the same as under.
                var over = corners.FirstOrDefault(corner => corner != under, under);
                int mask = 0;
                // Bit i is set where the corner is not the lower soil. If only the last two
                // corners differ, the mask is 4 + 8 = 12.
                for (int i = 0; i < 4; i++)
                    mask |= corners[i] == under ? 0 : 1 << i;
                // The pattern repeats every 4 cells, so equal tiles are made once and then reused.
                // & 3 also works below zero, where -1 gives 3.
                var key = (under, over, mask, x & 3, y & 3);
                if (!known.TryGetValue(key, out var tile))
                    known[key] = tile = Soils.Tile([under, over], [mask & 1, mask >> 1 & 1, mask >> 2 & 1, mask >> 3], x & 3, y & 3);
                // One pixel more than half a tile each way, 33 for 32 and 24 for 23.
                c.DrawBitmap(tile, px - 33, py - 24, SKSamplingOptions.Default);
            }
    }
}

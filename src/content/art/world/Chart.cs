/*
 * Paints the map of a region as a bitmap of fixed size. The public Draw looks up the region's
 * islands, road points, landmarks and floating icon, and the private Draw paints them back to
 * front: sea, waves, foam, land, road, landmarks, icons and rim. Coast, Waves and Road each do one
 * layer on the same canvas or prepare its path. Landmarks are Land models that Sculptor renders at
 * a reduced scale. Nothing is kept between calls, so a caller gets a new bitmap each time and has
 * to dispose of it.
 */
using SkiaSharp;

namespace Art;

/// <summary>Drawn maps of a region: islands in the sea with small models of its places, whose names the window writes below them.</summary>
internal static class Chart
{
    /// <summary>
    /// In pixels. The tables below hold absolute positions within this size, so a change here moves
    /// the frame, the spread of the waves and the compass, but no island or landmark.
    /// </summary>
    private const int Width = 740, Height = 416;

    /// <summary>
    /// X and Y are the centre, Across and Down the half-widths: the town's 418 and 306 reach from
    /// about 112 to 724. High colours the top of the land and Low the bottom.
    /// </summary>
    private sealed record Island(float X, float Y, float Across, float Down, string High, string Low);

    /// <summary>
    /// X and Y say where the model's foot stands, not the corner of its image. Size multiplies the
    /// scale of Land.View.
    /// </summary>
    private sealed record Landmark(float X, float Y, Model Shape, float Size = 0.5f);

    /// <summary>
    /// Builds only the models of the region asked for. Names must match exactly; any other, null
    /// included, ends in the exception. The order of landmarks in a table matters only where two
    /// share the same Y, since they are sorted before painting. An empty list of road points means
    /// no road, and null means nothing afloat.
    /// </summary>
    public static SKBitmap Draw(string region) => region switch
    {
        "town" => Draw([new(418, 226, 306, 172, "#b9e07c", "#86c25a")],
            [new(400, 150), new(150, 250), new(380, 296), new(610, 340)],
            [
                new(400, 112, Land.Fountain(), 0.62f), new(318, 100, Land.House(3, 3, "#e0674a", "#fff3dc")),
                new(486, 94, Land.House(3, 3, "#4a9ad8", "#fff3dc", 2), 0.42f), new(556, 120, Land.Tree("#e88aa8", "#ffd9e6", 3)),
                new(250, 124, Land.Tree("#3f8436", "#98cf55", 5)), new(622, 156, Land.Tree("#3f8436", "#98cf55", 8)),
                new(160, 214, Land.House(3, 2, "#3fa89a", "#fff6e6"), 0.46f), new(222, 220, Land.Barrels(), 0.6f),
                new(318, 258, Land.Stall("#e8604a"), 0.62f), new(380, 262, Land.Stall("#f5a83a"), 0.62f),
                new(442, 258, Land.Stall("#4a9ad8"), 0.62f), new(250, 318, Land.Tree("#3f8436", "#98cf55", 11)),
                new(604, 318, Land.House(4, 3, "#8a6ad0", "#fff3dc", 2), 0.42f), new(672, 306, Land.Flag("#f5a83a"), 0.6f),
                new(534, 306, Land.Tree("#e88aa8", "#ffd9e6", 2)), new(470, 364, Land.Bush("#3f8a46", "#8fcf6a", 4, "#ffb3d0"), 0.7f),
                new(338, 372, Land.Pine("#2c7356", "#72bd84", 3)),
            ], ("⛵", 56, 196)),
        "wild" => Draw([new(364, 208, 350, 182, "#c4e683", "#8ccb5e")],
            [new(150, 110), new(390, 208), new(610, 326)],
            [
                new(150, 64, Land.Signpost(), 1), new(206, 60, Land.Tree("#3f8436", "#98cf55", 5), 0.55f),
                new(262, 50, Land.Pine("#2c7356", "#72bd84", 7), 0.6f), new(70, 156, Land.Bush("#3f8a46", "#8fcf6a", 4, "#ffb3d0"), 0.7f),
                new(392, 172, Land.Windmill("#e0674a", "#fff6e6"), 0.5f), Sheep(322, 168, 1), Sheep(462, 170, -1),
                Sheep(486, 138, 0.4f), new(528, 166, Land.Hay(), 0.6f),
                new(250, 238, Land.Flowers(4, "#ff8aa0", "#ffffff", "#ffd45e"), 0.9f),
                new(606, 290, Land.Tent("#e8604a"), 0.66f), new(548, 286, Land.Campfire(), 0.7f),
                new(676, 280, Land.Tree("#3f8436", "#98cf55", 12), 0.66f), new(642, 238, Land.Pine("#2c7356", "#72bd84", 4), 0.6f),
                new(588, 238, Land.Pine("#2c7356", "#72bd84", 9), 0.56f), new(440, 338, Land.Tree("#3f8436", "#98cf55", 2), 0.6f),
                new(300, 328, Land.Rock(3), 0.7f), new(196, 288, Land.Tree("#e88aa8", "#ffd9e6", 6), 0.6f),
                new(560, 84, Land.Tree("#3f8436", "#98cf55", 15), 0.6f), new(618, 116, Land.Rock(9), 0.7f),
                new(500, 62, Land.Pine("#2c7356", "#72bd84", 13), 0.56f), new(120, 238, Land.Tree("#3f8436", "#98cf55", 18), 0.6f),
            ], null),
        "cave" => Draw([new(368, 210, 334, 176, "#9a8fc0", "#6f648f")],
            [new(190, 130), new(360, 200), new(530, 306)],
            [
                new(188, 84, Land.Gate("#7ae8ff"), 0.6f), new(112, 108, Land.Pillar(2), 0.56f), new(276, 80, Land.Lantern(), 0.9f),
                new(340, 68, Land.Pillar(5), 0.56f), new(420, 118, Land.Mushrooms(3), 0.9f),
                new(96, 208, Land.Crystal("#c89aff", 3), 0.6f),
                new(240, 256, Land.Cart("#7ae8ff"), 0.8f), new(330, 288, Land.Mushrooms(8), 0.9f),
                new(528, 268, Land.Crystal("#7ae8ff", 2, 1.6f), 0.7f), new(590, 260, Land.Crystal("#c89aff", 6, 1.3f), 0.66f),
                new(474, 258, Land.Crystal("#8af0b8", 9, 1.2f), 0.6f), new(640, 188, Land.Pillar(7), 0.6f),
                new(560, 118, Land.Pillar(9), 0.56f), new(624, 318, Land.Rock(3), 0.7f), new(400, 360, Land.Rock(6), 0.7f),
                new(180, 328, Land.Pillar(4), 0.5f),
            ], null),
        "far" => Draw(
            [
                new(360, 62, 344, 48, "#f5c478", "#dd9a50"), new(380, 160, 344, 46, "#fbeec0", "#ecd290"),
                new(360, 262, 344, 46, "#ffffff", "#cfe4f0"), new(380, 358, 344, 48, "#a99bd6", "#7c6cae"),
            ],
            [],
            [
                // What lies where windows name the places is low enough for their buttons to hide.
                new(70, 73, Land.Signpost(), 0.6f), new(112, 71, Land.Tree("#b8562a", "#f0a848", 4), 0.4f),
                new(154, 75, Land.Tree("#a83a2a", "#e8684a", 8), 0.4f), new(196, 71, Land.Tree("#b8562a", "#f0a848", 6), 0.4f),
                new(264, 73, Land.Stall("#f5a83a"), 0.36f), new(316, 73, Land.Campfire(), 0.44f),
                new(360, 71, Land.Tree("#a83a2a", "#e8684a", 2), 0.4f), new(408, 75, Land.Hay(), 0.5f),
                new(486, 82, Land.Tree("#b8562a", "#f0a848", 3), 0.6f), new(540, 68, Land.Tree("#a83a2a", "#e8684a", 5), 0.56f),
                new(590, 86, Land.Tent("#e8604a"), 0.56f), new(642, 76, Land.Tree("#b8562a", "#f0a848", 9), 0.5f),

                new(84, 168, Land.Crystal("#ff8a7a", 2, 1.1f), 0.66f), new(146, 182, Land.Tent("#4a9ad8"), 0.56f),
                new(206, 156, Land.Tree("#3f9a5a", "#b8e87a", 6, fruit: "#ffb84a"), 0.5f), new(254, 176, Land.Crystal("#6ad8d0", 4), 0.6f),
                new(334, 169, Land.Signpost(), 0.6f), new(378, 167, Land.Tree("#2f8a6a", "#98dc8a", 7), 0.4f),
                new(424, 169, Land.Barrels(), 0.5f), new(470, 167, Land.Flowers(5, "#fff4e0", "#ffc8b8"), 0.8f),
                new(550, 169, Land.Stall("#4a9ad8"), 0.36f), new(600, 167, Land.Tree("#3f9a5a", "#b8e87a", 3), 0.4f),
                new(644, 169, Land.Rock(4), 0.6f), new(686, 163, Land.Crystal("#ff8a7a", 5, 0.8f), 0.5f),

                new(70, 273, Land.Signpost(), 0.6f), new(112, 271, Land.Pine("#9cc4cc", "#ffffff", 5), 0.36f),
                new(154, 273, Land.Bush("#b4d0dc", "#ffffff", 4), 0.6f), new(196, 271, Land.Pine("#9cc4cc", "#ffffff", 8), 0.36f),
                new(264, 273, Land.Campfire(), 0.44f), new(312, 271, Land.Tree("#a8c4d4", "#ffffff", 6), 0.4f),
                new(358, 273, Land.Barrels(), 0.5f), new(408, 271, Land.Pine("#9cc4cc", "#ffffff", 2), 0.36f),
                new(494, 280, Land.Pine("#9cc4cc", "#ffffff", 3), 0.62f), new(548, 268, Land.Pine("#9cc4cc", "#ffffff", 7), 0.6f),
                new(604, 284, Land.Tent("#6fb8e8"), 0.56f), new(658, 272, Land.Tree("#a8c4d4", "#ffffff", 4), 0.5f),

                new(84, 372, Land.Crystal("#fff0a0", 5, 1.2f), 0.6f), new(146, 380, Land.Tent("#8a5ad0"), 0.56f),
                new(206, 366, Land.Crystal("#c89aff", 8, 1.3f), 0.66f), new(256, 378, Land.Pillar(3), 0.4f),
                new(334, 367, Land.Signpost(), 0.6f), new(378, 365, Land.Mushrooms(3), 0.7f),
                new(424, 367, Land.Crystal("#fff0a0", 2), 0.5f), new(468, 365, Land.Rock(6), 0.6f),
                new(552, 369, Land.Campfire(), 0.44f), new(598, 365, Land.Mushrooms(8), 0.7f),
                new(640, 367, Land.Crystal("#7ae8ff", 9), 0.5f), new(684, 363, Land.Pillar(7), 0.3f),
            ], null),
        _ => throw new InvalidDataException($"no region is called {region}"),
    };

    /// <summary>
    /// The yaw turns the animal, so that a flock does not all face one way.
    /// </summary>
    private static Landmark Sheep(float x, float y, float yaw) =>
        new(x, y, Land.Grazing(new(Kind.Sheep, "#fffaf0", "#ffe0c0", "#5a4a48"), yaw), 0.6f);

    private static SKBitmap Draw(Island[] islands, SKPoint[] way, Landmark[] things, (string Icon, float X, float Y)? afloat)
    {
        var picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(picture);
        var all = new SKRect(0, 0, Width, Height);
        // The brown fill stays visible as a frame of 3 pixels, because the clip below confines the
        // rest to the inner rectangle. Its radius of 11 is 14 less those 3, which keeps the frame
        // even round the corners.
        Skin.Fill(c, all, 14, Skin.C("#9c6a42"));
        // Paired with the last Restore, which has to lift the clip before the rim is drawn.
        c.Save();
        using (var frame = new SKRoundRect(Skin.In(all, 3), 11))
            c.ClipRoundRect(frame, antialias: true);
        Skin.Fill(c, all, 0, Skin.Down(all, "#9be0e4", "#58b2cc"));
        Waves(c);

        // Select hands Coast the index of the island as its seed, so neighbours get different
        // outlines and the same map gets the same ones each time. The array keeps the paths alive
        // for both loops below.
        SKPath[] coasts = [.. islands.Select(Coast)];
        // Foam for all islands comes before any land, so it never lies on a neighbour. In "far"
        // the first two coasts are only about 4 pixels apart, while the wide stroke reaches 17 to
        // each side. The land later covers the inner half of each stroke.
        foreach (var (coast, width, alpha) in coasts.SelectMany(path => new[] { (path, 34f, 46), (path, 16f, 100) }))
        {
            using var foam = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = width,
                Color = SKColors.White.WithAlpha((byte)alpha),
            };
            c.DrawPath(coast, foam);
        }
        foreach (var (coast, island) in coasts.Zip(islands))
        {
            using var cliff = new SKPaint { IsAntialias = true, Color = Skin.C("#8a6a48") };
            // The same outline, 7 pixels lower, shows beneath the land as a cliff. Restore takes
            // the shift back, or the land would move along and hide it.
            c.Save();
            c.Translate(0, 7);
            c.DrawPath(coast, cliff);
            c.Restore();
            using var land = new SKPaint { IsAntialias = true, Shader = Skin.Down(coast.Bounds, island.High, island.Low) };
            c.DrawPath(coast, land);
            using var edge = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 2, Color = SKColors.White.WithAlpha(120) };
            c.DrawPath(coast, edge);
            // The last use of the path; the foam loop must be finished by now.
            coast.Dispose();
        }

        Road(c, way);
        // Lower on the map counts as nearer, so what stands further down is painted later and
        // overlaps what is behind it.
        foreach (var thing in things.OrderBy(thing => thing.Y))
        {
            // Takes over the view of Land except for the scale, so pitch and line setting stay
            // those of the view whatever the size of the landmark.
            var pic = Sculptor.Render(thing.Shape, new Viewpoint
            {
                Pitch = Land.View.Pitch,
                Scale = Land.View.Scale * thing.Size,
                SS = Land.View.SS,
                Line = Land.View.Line,
            });
            // Subtracting the foot's place within the image puts the foot itself on X and Y,
            // however tall the model is.
            c.DrawImage(pic.Image, thing.X - pic.FootX, thing.Y - pic.FootY, SKSamplingOptions.Default);
        }
        // The pattern fails on null, so nothing is drawn then. Otherwise x and y are the centre of
        // a 60 pixel square: the town's boat at 56, 196 covers 26 to 86 across.
        if (afloat is var (icon, x, y))
            Skin.Picture(c, Library.Icon(icon), SKRect.Create(x - 30, y - 30, 60, 60));
        Skin.Picture(c, Library.Icon("🧭"), SKRect.Create(Width - 58, 14, 44, 44));
        c.Restore();
        // Runs along the seam between frame and sea. Inside the clip the outer half of this line
        // would be cut off.
        Skin.Stroke(c, Skin.In(all, 3), 11, 2, Skin.C(Skin.Gilt));
        return picture;
    }

    /// <summary>
    /// Returns a closed outline that the caller must dispose of.
    /// </summary>
    private static SKPath Coast(Island island, int seed)
    {
        // One point for every 4 degrees, joined by straight lines.
        const int points = 90;
        using var line = new SKPathBuilder();
        for (var i = 0; i < points; i++)
        {
            var a = i * MathF.Tau / points;
            // The factors 3, 7 and 13 are whole numbers, so the ripples meet again after a full
            // turn. Together they shift r by at most 0.105, which for a Down of 48 is about 5
            // pixels, at the long ends too.
            var r = 1 + 0.05f * MathF.Sin(3 * a + seed) + 0.035f * MathF.Sin(7 * a + 2 * seed) + 0.02f * MathF.Sin(13 * a + 5);
            // Flat islands are no more ragged at their ends than along their sides.
            var at = new SKPoint(island.X + (island.Across + island.Down * (r - 1)) * MathF.Cos(a),
                island.Y + island.Down * r * MathF.Sin(a));
            if (i == 0)
                line.MoveTo(at);
            else
                line.LineTo(at);
        }
        // The loop stops one step short of the full turn, and this draws the missing edge back to
        // the first point.
        line.Close();
        return line.Detach();
    }

    private static void Waves(SKCanvas c)
    {
        using var wave = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = 2.5f,
            StrokeCap = SKStrokeCap.Round,
            Color = SKColors.White.WithAlpha(110),
        };
        // A fixed seed puts the waves in the same places on each map. Those under an island vanish
        // when the land is painted.
        var place = new Random(4);
        for (var i = 0; i < 70; i++)
        {
            float x = place.Next(Width), y = place.Next(Height);
            // Each wave is two humps: 140 degrees from 200 run over the top of the oval, and the
            // second starts 13 pixels on, so that the 14 pixel ovals meet.
            c.DrawArc(SKRect.Create(x, y, 14, 8), 200, 140, false, wave);
            c.DrawArc(SKRect.Create(x + 13, y, 14, 8), 200, 140, false, wave);
        }
    }

    /// <summary>A dotted way from place to place.</summary>
    private static void Road(SKCanvas c, SKPoint[] way)
    {
        // Without this, way[0] would throw for a region that has no road.
        if (way.Length == 0)
            return;
        using var line = new SKPathBuilder();
        line.MoveTo(way[0]);
        // Each point is paired with the next. The control point lies 16 below the middle and
        // sideways by a quarter of the drop: from 150, 110 to 390, 208 it is 294.5, 175. The curve
        // passes halfway between that and the straight line's middle.
        foreach (var (from, to) in way.Zip(way.Skip(1)))
            line.QuadTo((from.X + to.X) / 2 + (to.Y - from.Y) * 0.25f, (from.Y + to.Y) / 2 + 16, to.X, to.Y);
        using var path = line.Detach();
        // Round caps lengthen each dash by the stroke's width, so of the gap of 12 the wide stroke
        // leaves 3 and the narrow one 6.5.
        using var dots = SKPathEffect.CreateDash([13, 12], 0);
        // The dark, wide stroke has to come first. Both share path and dashes, so each pale dot
        // lies centred in a dark one and keeps a rim of 1.75.
        foreach (var (width, colour) in new[] { (9f, "#a87a48"), (5.5f, "#fff3cf") })
        {
            using var paint = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = width,
                StrokeCap = SKStrokeCap.Round,
                PathEffect = dots,
                Color = Skin.C(colour),
            };
            c.DrawPath(path, paint);
        }
    }
}

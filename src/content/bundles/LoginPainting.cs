/*
 * Paints the login screen in layers. Jobs offers the softened and lit town as two backgrounds, and
 * a third bundle with hill, figures, closed eyes and petal as separate sprites; Draw lays town,
 * hill and figures together into one picture. Both ways take the figures from Made, whose order,
 * the hill first and then from back to front, decides what covers what and which number a sprite
 * has. The pieces fit because they are placed in the pixel coordinates of the finished painting.
 */
using Art;
using SkiaSharp;

namespace Content;

/// <summary>What lies behind the login and the bar of loading before it: the first town on a warm day. Some of its people and pets
/// stand in front, each in a picture of its own, since they breathe, and petals drift past them.</summary>
internal static class LoginPainting
{
    /// <summary>
    /// HillTop is the row of the painting where the hill's picture begins: Made places it there and
    /// Hill shifts its canvas up by as much, so both must use the same number.
    /// </summary>
    private const int Town = 101, HillTop = 540;
    private static readonly string _program = Stamp.Program("art/", "maps/", "look/MapSheet", "bundles/LoginPainting");
    /// <summary>
    /// People draws no map, so this key leaves out the map sources and the town's bytes, which only
    /// the backgrounds depend on.
    /// </summary>
    private static readonly string _cast =
        Stamp.Program("art/people/", "art/pets/", "art/sculpt/", "art/world/Plants", "bundles/LoginPainting");
    private static readonly Viewpoint _view = new() { Pitch = 0.26f, Scale = 188, Ground = false, SS = 2, Line = 0.35f };
    private static readonly Viewpoint _flowers = new() { Pitch = 0.5f, Scale = 76, Ground = false, SS = 2, Line = 0.35f };

    /// <summary>Who stands in front, from back to front: where the feet are, and how they look, also with closed eyes.</summary>
    private static readonly (int X, int Y, float Size, Func<Pic[]> Make)[] _people =
    [
        (470, 640, 0.60f, () => Creature("bunny", "#fff1e4", "#ffffff", "#ffa9b8", -0.1f)),
        (585, 680, 0.84f, () => Standing(Cast.Girl, -0.35f)),
        (118, 690, 0.86f, () => Standing(Cast.Archer, 0.45f)),
        (240, 716, 1.0f, () => Standing(Cast.Mage, 0.25f)),
        (412, 736, 1.08f, () => Standing(Cast.Hero, 0.05f)),
        (300, 756, 0.62f, () => Creature("fox", "#f58a3c", "#fff4e2", "#5a3426", 0.5f)),
        (556, 758, 0.66f, () => Creature("dragon", "#e8574a", "#ffe6a8", "#ffb83c", -0.45f)),
    ];

    public static IEnumerable<BundleJob> Jobs(MapBundles maps)
    {
        var key = Stamp.Of(_program, Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(maps[Town].Bytes)));
        var town = new Lazy<SKBitmap>(() => DrawTown(maps));
        // Both backgrounds share one drawing of the town, made when the first of them is asked
        // for. Each takes a copy, so that no two parcels hold the same bitmap.
        return new[]
        {
            "login_bg", "img_bg15",
        }.Select(name => new BundleJob(name, key, () => new Parcel().Sprite(name, town.Value.Copy()), 30))
            .Append(new("title", _cast, People, 30));
    }

    public static SKBitmap Draw(MapBundles maps)
    {
        var picture = DrawTown(maps);
        using var c = new SKCanvas(picture);
        foreach (var (at, looks) in Made())
            c.DrawBitmap(looks[0], at, SKSamplingOptions.Default);
        return picture;
    }

    private static SKBitmap DrawTown(MapBundles maps)
    {
        using var town = MapSheet.Draw(maps, Town, 13.2f, 13.6f, 1.32f, []);
        var picture = new SKBitmap(town.Width, town.Height);
        using var c = new SKCanvas(picture);
        // Clamp repeats the border pixels for the blur; without it transparency would be mixed in
        // and the edges of the town would fade.
        using (var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(1.6f, 1.6f, SKShaderTileMode.Clamp) })
            c.DrawBitmap(town, 0, 0, SKSamplingOptions.Default, soft);
        Light(c, picture.Width, picture.Height);
        return picture;
    }

    /// <summary>The hill and those on it, each with a line that says where it lies, and where in it the closed eyes.</summary>
    private static Parcel People()
    {
        var (parcel, places) = (new Parcel(), new List<string>());
        foreach (var (i, (at, looks)) in Made().Index())
        {
            // A figure with one look has no eyes sprite and 0 0 for their place, so the hill's
            // line reads 0 540 0 0. Line, person and eyes share the number i, hence each figure
            // needs a line, even without eyes.
            var eyes = looks.Count > 1 ? Difference(looks[0], looks[1]) : default;
            places.Add($"{at.X} {at.Y} {eyes.Left} {eyes.Top}");
            parcel.Sprite($"person{i}", looks[0]);
            if (looks.Count > 1)
                parcel.Sprite($"eyes{i}", Cut(looks[1], eyes));
        }

        return parcel.Sprite("petal", Petal()).Text("places.txt", string.Join('\n', places));
    }

    /// <summary>
    /// The figures are made in parallel, but AsOrdered keeps them from back to front, on which
    /// overlaps and sprite numbers rest.
    /// </summary>
    private static List<(SKPointI At, List<SKBitmap> Looks)> Made() =>
        [(new(0, HillTop), [Hill()]), .. _people.AsParallel().AsOrdered().Select(p => Placed(p.Make(), p.X, p.Y, p.Size))];

    private static (SKPointI At, List<SKBitmap> Looks) Placed(Pic[] looks, int x, int y, float size)
    {
        // The feet must land exactly on (x, y), but a sprite starts at a whole pixel, so the
        // remainder is drawn into the picture. With x 118, FootX 95 and size 0.86, left is 36.3:
        // the sprite starts at 36 and its content 0.3 further right. The first look's foot point
        // serves for all looks, which keeps closed eyes over open ones.
        var (left, top) = (x - looks[0].FootX * size, y - looks[0].FootY * size);
        var at = new SKPointI((int)MathF.Floor(left), (int)MathF.Floor(top));
        return (at, [.. looks.Select(look => Scaled(look, size, left - at.X, top - at.Y))]);
    }

    private static SKBitmap Scaled(Pic look, float size, float left, float top)
    {
        var (width, height) = (look.Bitmap.Width * size, look.Bitmap.Height * size);
        // The two spare pixels hold what the cast cuts off and the shift of less than one: a width
        // of 100.7, shifted by 0.6, ends at 101.3 and fits into 102.
        var scaled = new SKBitmap(new SKImageInfo((int)width + 2, (int)height + 2, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(scaled);
        c.DrawImage(look.Image, new SKRect(left, top, left + width, top + height), new SKSamplingOptions(SKCubicResampler.Mitchell));
        return scaled;
    }

    private static SKRectI Difference(SKBitmap a, SKBitmap b)
    {
        // The area starts inside out, so the first differing pixel sets all four sides. Right and
        // bottom lie one past the last difference: pixels (40, 30) and (52, 33) give 40, 30, 53,
        // 34, which is 13 by 4. Both pictures must have the same size and differ somewhere.
        var area = new SKRectI(a.Width, a.Height, 0, 0);
        for (int y = 0; y < a.Height; y++)
            for (int x = 0; x < a.Width; x++)
                if (a.GetPixel(x, y) != b.GetPixel(x, y))
                    area = new(Math.Min(area.Left, x), Math.Min(area.Top, y), Math.Max(area.Right, x + 1), Math.Max(area.Bottom, y + 1));
        return area;
    }

    private static SKBitmap Cut(SKBitmap picture, SKRectI area)
    {
        var cut = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(cut);
        c.DrawBitmap(picture, -area.Left, -area.Top, SKSamplingOptions.Default);
        return cut;
    }

    private static SKBitmap Petal()
    {
        const int side = 22;
        var petal = new SKBitmap(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(petal);
        using var shape = SKPath.ParseSvgPathData("M2,11 C5,2 14,3 19,8 L17,11 L20,13 C15,19 5,19 2,11 Z");
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(new(2, 11), new(20, 11), [SKColor.Parse("#f58fb0"), SKColor.Parse("#ffe3ee")], null,
                SKShaderTileMode.Clamp),
        };
        c.DrawPath(shape, paint);
        return petal;
    }

    private static Pic[] Standing(Look look, float turn)
    {
        var awake = Person.At(3, 0.2f);
        // The two looks differ in nothing but the blink and are rendered in one call, so that
        // Difference finds the eyes alone.
        return Sculptor.Render([Person.Build(look, awake, turn), Person.Build(look, awake with { Blink = true }, turn)], _view);
    }

    /// <summary>
    /// Only one look comes back, so an animal has no closed eyes in the bundle.
    /// </summary>
    private static Pic[] Creature(string form, string coat, string belly, string accent, float turn) =>
        [Sculptor.Render(Pet.Build(Breed.Parse([form, coat, belly, accent]), 3, 0.2f, turn), _view)];

    /// <summary>From where they look down on the town.</summary>
    private static SKBitmap Hill()
    {
        const int top = 575, bottom = 800, right = 840;
        var picture = new SKBitmap(new SKImageInfo(right, 768 - HillTop, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(picture);
        // From here on path, grass, flowers and shadows use rows of the whole painting, though the
        // bitmap holds only rows 540 to 767.
        c.Translate(0, -HillTop);
        using var hill = SKPath.ParseSvgPathData("M-20,640 C120,570 420,556 580,610 C690,648 770,712 820,800 L-20,800 Z");
        using (var shade = new SKPaint { Color = new(14, 46, 40, 130), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 16) })
            c.DrawPath(hill, shade);
        using var grass = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(new(260, top), new(330, bottom),
                [SKColor.Parse("#b4de62"), SKColor.Parse("#86c74c"), SKColor.Parse("#5ba33e")], null, SKShaderTileMode.Clamp),
        };
        c.DrawPath(hill, grass);
        using var blade = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        // The fixed seed gives the same grass on each run. Another call of the dice in between
        // would change all blades after it.
        var dice = new Random(1);
        for (var y = top; y < bottom; y += 2)
        {
            // Runs from 0 at the top to nearly 1 at the bottom: nearer rows have fewer blades,
            // about 30 tries instead of 60, but darker, thicker and up to twice as long ones.
            var near = (y - top) / (float)(bottom - top);
            for (var i = 0; i < 60 - 30 * near; i++)
            {
                int x = dice.Next(-20, right), bright = dice.Next(60);
                if (!hill.Contains(x, y))
                    continue;
                // bright is at most 59, so green reaches 196 + 59 = 255 in the top row, the most
                // that a byte holds.
                blade.Color = new((byte)(150 + bright - 80 * near), (byte)(196 + bright - 50 * near), (byte)(70 + bright - 20 * near), 110);
                blade.StrokeWidth = 1.6f + 1.6f * near;
                c.DrawLine(x, y, x + dice.Next(-3, 4) * (1 + near), y - (5 + dice.Next(5)) * (1 + near), blade);
            }
        }

        foreach (var (i, (x, y)) in new[] { (186, 640), (362, 612), (662, 716), (716, 760), (176, 764), (498, 662) }.Index())
        {
            var flowers = Sculptor.Render(Land.Flowers(i + 1, "#ff8aa0", "#ffffff", "#ffd45e"), _flowers);
            c.DrawImage(flowers.Image, x - flowers.FootX, y - flowers.FootY, SKSamplingOptions.Default);
        }

        // The shadows belong to the hill's picture, so they lie beneath all figures and stay still
        // while those move.
        foreach (var (x, y, size, _) in _people)
            Foot(c, x, y, 110 * size);
        return picture;
    }

    private static void Foot(SKCanvas c, float x, float y, float radius)
    {
        using var p = new SKPaint
        {
            IsAntialias = true,
            Color = new SKColor(20, 30, 30, 110),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, radius * 0.12f),
        };
        c.DrawOval(x, y - 4, radius, radius * 0.30f, p);
    }

    /// <summary>Sun from the upper left, and a darker ground for what stands in front.</summary>
    private static void Light(SKCanvas c, int width, int height)
    {
        // Screen can only brighten. The glow is strongest above the upper edge and gone at three
        // quarters of the width from there.
        using var sun = new SKPaint
        {
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(new SKPoint(width * 0.28f, -80), width * 0.75f,
                [new SKColor(255, 236, 170, 190), new SKColor(255, 214, 140, 60), new SKColor(255, 200, 120, 0)],
                [0, 0.45f, 1], SKShaderTileMode.Clamp),
        };
        c.DrawRect(0, 0, width, height, sun);
        // Nothing is darkened above 45 percent of the height, since Clamp holds the transparent
        // first colour; from there it grows to an alpha of 130 at the bottom.
        using var ground = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new SKPoint(0, height * 0.45f), new SKPoint(0, height),
                [new SKColor(16, 42, 52, 0), new SKColor(16, 42, 52, 130)], null, SKShaderTileMode.Clamp),
        };
        c.DrawRect(0, 0, width, height, ground);
    }
}

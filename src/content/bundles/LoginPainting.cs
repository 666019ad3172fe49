using Art;
using SkiaSharp;

namespace Content;

/// <summary>What lies behind the login and the bar of loading before it: the first town on
/// a warm day, and some of its people and pets in front.</summary>
internal static class LoginPainting
{
    private const int Town = 101;
    private static readonly string _program = Stamp.Program("art/", "maps/", "look/MapSheet", "bundles/LoginPainting");
    private static readonly Viewpoint _view = new() { Pitch = 0.26f, Scale = 188, Ground = false, SS = 2, Line = 0.35f };

    public static IEnumerable<BundleJob> Jobs(MapBundles maps)
    {
        var key = Stamp.Of(_program, Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(maps[Town].Bytes)));
        var picture = new Lazy<SKBitmap>(() => Draw(maps));
        return new[]
        {
            "login_bg", "img_bg15",
        }.Select(name => new BundleJob(name, key, () => new Parcel().Sprite(name, picture.Value.Copy()), 30));
    }

    public static SKBitmap Draw(MapBundles maps)
    {
        using var town = MapSheet.Draw(maps, Town, 13.2f, 13.6f, 1.32f, []);
        var picture = new SKBitmap(town.Width, town.Height);
        using var c = new SKCanvas(picture);
        using (var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(1.6f, 1.6f, SKShaderTileMode.Clamp) })
            c.DrawBitmap(town, 0, 0, SKSamplingOptions.Default, soft);
        Light(c, picture.Width, picture.Height);

        var people = new (int X, int Y, float Size, Func<Pic> Make)[]
        {
            (118, 690, 0.86f, () => Standing(Cast.Archer, 0.45f)),
            (585, 680, 0.84f, () => Standing(Cast.Girl, -0.35f)),
            (470, 640, 0.60f, () => Creature("bunny", "#fff1e4", "#ffffff", "#ffa9b8", -0.1f)),
            (240, 716, 1.0f, () => Standing(Cast.Mage, 0.25f)),
            (412, 736, 1.08f, () => Standing(Cast.Hero, 0.05f)),
            (300, 756, 0.62f, () => Creature("fox", "#f58a3c", "#fff4e2", "#5a3426", 0.5f)),
            (556, 758, 0.66f, () => Creature("dragon", "#e8574a", "#ffe6a8", "#ffb83c", -0.45f)),
        };
        var made = people.AsParallel().AsOrdered().Select(p => (p.X, p.Y, p.Size, Pic: p.Make())).ToList();
        foreach (var (x, y, size, _) in made)
            Foot(c, x, y, 110 * size);
        foreach (var (x, y, size, pic) in made)
        {
            var (left, top) = (x - pic.FootX * size, y - pic.FootY * size);
            c.DrawImage(pic.Image, new SKRect(left, top, left + pic.Bitmap.Width * size, top + pic.Bitmap.Height * size),
                new SKSamplingOptions(SKCubicResampler.Mitchell));
        }

        return picture;
    }

    private static Pic Standing(Look look, float turn) => Sculptor.Render(Person.Build(look, Person.At(3, 0.2f), turn), _view);

    private static Pic Creature(string form, string coat, string belly, string accent, float turn) =>
        Sculptor.Render(Pet.Build(Breed.Parse([form, coat, belly, accent]), 3, 0.2f, turn), _view);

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
        using var sun = new SKPaint
        {
            BlendMode = SKBlendMode.Screen,
            Shader = SKShader.CreateRadialGradient(new SKPoint(width * 0.28f, -80), width * 0.75f,
                [new SKColor(255, 236, 170, 190), new SKColor(255, 214, 140, 60), new SKColor(255, 200, 120, 0)],
                [0, 0.45f, 1], SKShaderTileMode.Clamp),
        };
        c.DrawRect(0, 0, width, height, sun);
        using var ground = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new SKPoint(0, height * 0.45f), new SKPoint(0, height),
                [new SKColor(16, 42, 52, 0), new SKColor(16, 42, 52, 130)], null, SKShaderTileMode.Clamp),
        };
        c.DrawRect(0, 0, width, height, ground);
    }
}

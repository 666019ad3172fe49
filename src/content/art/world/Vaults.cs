/*
 * Paints backdrops and loose overlays into bitmaps that the caller receives. Mine and Smithy hand
 * Room their sizes, colours and an action; Room paints wall, ground and beams on a Sheet, runs the
 * action inside its rounded clip and draws the frame last. The actions place models through Put,
 * which renders them with Sculptor, and hang lanterns and icons. Blaze and Sparks skip Room and
 * draw on a bare Sheet. What is painted later covers what came before, so the order of calls
 * decides what stands in front.
 */
using SkiaSharp;

namespace Art;

/// <summary>Vaulted rooms behind the parts of a window: walls of stone, props of wood, and what people work with there.</summary>
internal static class Vaults
{
    private const float Hearth = 0.7f;                                     // fire throws no shadow, but what it burns in does

    /// <summary>The gallery where the lottery's miner digs, with rails on its floor.</summary>
    public static SKBitmap Mine() => Room(720, 596, 420, ["#6f5468", "#4a3850"], ["#a57e5c", "#7c5a46"], c =>
    {
        // The same numbers as those given to Room: change both together, or rails and lantern miss
        // the edges.
        const int width = 720, height = 596;
        // Sleepers come before the rails, which lie across them.
        for (var x = 8; x < width; x += 44)
            Skin.Fill(c, new SKRect(x, height - 44, x + 20, height - 8), 4, Skin.C("#6a432c"));
        foreach (var y in new[] { height - 40, height - 20 })
        {
            Skin.Fill(c, new SKRect(0, y, width, y + 8), 0, Skin.C("#4a4458"));
            // The top 3 of the rail's 8 pixels are light, as an edge that shines.
            Skin.Fill(c, new SKRect(0, y, width, y + 3), 0, Skin.C("#b8b4c8"));
        }

        Lantern(c, 100);
        Lantern(c, width - 100);
        Put(c, 690, 436, 1, Land.Crystal("#7ae8ff", 2, 1.2f));
        Put(c, 30, 440, 0.9f, Land.Crystal("#c89aff", 5, 1.1f));
        Put(c, 588, 446, 0.9f, Land.Mushrooms(3));
        // Its foot at 568 lies between the rails, which cover 556 to 584.
        Put(c, 684, 568, 1.25f, Land.Cart("#7ae8ff"));
    });

    /// <summary>Where equipment is strengthened: a blade glows on the anvil, others hang on the wall.</summary>
    public static SKBitmap Smithy() => Room(952, 476, 284, ["#8a6250", "#5c4040"], ["#b08a68", "#84634c"], c =>
    {
        Lantern(c, 330);
        Lantern(c, 622);
        // Painted before the anvil, so the light lies behind it.
        Effects.Glow(c, 476, 284, 260, "#ff9a3a", 0.5f);
        Beam(c, new(640, 142, 912, 156));
        Beam(c, new(680, 216, 872, 230));
        // X and Y are the middle of an icon. Those over a beam end about a pixel below its top, as
        // 104 + 78 / 2 = 143 for a beam at 142, so they seem to stand on it; another size needs
        // another Y.
        foreach (var (icon, x, y, side) in new[]
        {
            ("shield", 690f, 104f, 78f), ("🏹", 776f, 106f, 74f), ("🗡️", 860f, 106f, 74f), ("👑", 734f, 192f, 54f), ("💍", 822f, 194f, 46f),
            ("⚒️", 476f, 96f, 84f),
        })
            Skin.Picture(c, Library.Icon(icon), SKRect.Create(x - side / 2, y - side / 2, side, side));
        Put(c, 476, 404, 2.7f, Land.Anvil());
        Put(c, 680, 390, 1.3f, Land.Barrels());
        // Place, size and Hearth have to agree with Blaze, which draws this forge again.
        Put(c, 286, 400, 2, Land.Forge(), Hearth);
    });

    /// <summary>Its fire at another moment, round the foot of the forge.</summary>
    public static SKBitmap Blaze()
    {
        var (picture, c) = Sheet(240, 240);
        // Size 2 and Hearth are those of Smithy. With the foot at 120, 120 here and at 286, 400
        // there, the sheet fits over the room with its corner at 166, 280.
        using (c)
            Put(c, 120, 120, 2, Land.Forge(0.4f), Hearth);
        return picture;
    }

    /// <summary>
    /// Floor is the height in pixels at which the wall ends and the ground begins.
    /// </summary>
    private static SKBitmap Room(int width, int height, int floor, string[] wall, string[] ground, Action<SKCanvas> furnish)
    {
        var (picture, c) = Sheet(width, height);
        using var drawn = c;
        SKRect all = new(0, 0, width, height), high = new(0, 0, width, floor), low = new(0, floor, width, height);
        // The clip rounds the corners of whatever is painted up to Restore, the furniture too. The
        // frame follows after it, so the clip doesn't cut its outer half.
        c.Save();
        using (var frame = new SKRoundRect(all, 16))
            c.ClipRoundRect(frame, antialias: true);
        Skin.Fill(c, high, 0, Skin.Down(high, wall));
        Stones(c, high);
        Skin.Fill(c, low, 0, Skin.Down(low, ground));
        // Starts 12 lower, which leaves a plain strip of ground at the foot of the wall.
        Stones(c, new(0, floor + 12, width, height));
        // The posts reach 18 below the wall's end and so stand on the ground. The beam along the
        // top comes last and covers their upper ends.
        foreach (var beam in new[] { new SKRect(0, 0, 17, floor + 18), new(width - 17, 0, width, floor + 18), new(0, 0, width, 15) })
            Beam(c, beam);
        furnish(c);
        c.Restore();
        Skin.Stroke(c, all, 16, 3, Skin.C("#70452a"));
        return picture;
    }

    private static void Beam(SKCanvas c, SKRect beam)
    {
        Skin.Fill(c, beam, 4, Skin.C("#5a3822"));
        // Inset by 2, so the dark fill beneath stays visible as an outline.
        Skin.Fill(c, Skin.In(beam, 2), 3, Skin.Down(beam, "#b07a4c", "#8a5a34"));
    }

    /// <summary>Rounded blocks in rows, each lit from above.</summary>
    private static void Stones(SKCanvas c, SKRect r)
    {
        // A fixed seed gives the same stones at each run. One more or one fewer call of Next
        // changes the stones after it.
        var chance = new Random(7);
        c.Save();
        c.ClipRect(r);
        // Rows are 46 apart for stones 42 high, which leaves joints of 4. The first row starts 10
        // above the edge, and each row up to 49 left of it, so that joints don't line up; the clip
        // cuts off what sticks out.
        for (var y = r.Top - 10; y < r.Bottom; y += 46)
            for (var x = r.Left - chance.Next(50); x < r.Right;)
            {
                var wide = 52 + chance.Next(56);
                var stone = SKRect.Create(x + 2, y + 2, wide - 4, 42);
                // A thin veil of light, with an alpha of 26 to 55 at the top and 4 at the bottom,
                // so the colours of wall or ground show through.
                using var p = new SKPaint
                {
                    IsAntialias = true,
                    Shader = SKShader.CreateLinearGradient(new(0, stone.Top), new(0, stone.Bottom),
                        [Skin.C("#ffe6d0", (byte)(26 + chance.Next(30))), Skin.C("#ffe6d0", 4)], null, SKShaderTileMode.Clamp),
                };
                c.DrawRoundRect(stone, 13, 13, p);
                x += wide;
            }
        c.Restore();
    }

    private static void Lantern(SKCanvas c, float x)
    {
        // The glow goes first, or it would wash over the lantern. At 8 to 42 from the top the
        // lantern overlaps the beam, which ends at 15.
        Effects.Glow(c, x, 26, 110, "#ffc860", 0.55f);
        Skin.Picture(c, Library.Icon("🏮"), SKRect.Create(x - 17, 8, 34, 34));
    }

    /// <summary>
    /// X and y say where the model's foot lands, not the corner of its picture. Pitch comes from
    /// Land.View, so it is seen at the same slant as there; size only multiplies the scale.
    /// </summary>
    private static void Put(SKCanvas c, float x, float y, float size, Model shape, float blob = 0)
    {
        var pic = Sculptor.Render(shape,
            new Viewpoint { Pitch = Land.View.Pitch, Scale = Land.View.Scale * size, SS = 3, Line = 0.42f, Blob = blob });
        c.DrawImage(pic.Image, x - pic.FootX, y - pic.FootY, SKSamplingOptions.Default);
    }

    /// <summary>What flies up from its middle.</summary>
    public static SKBitmap Sparks()
    {
        const int side = 300;
        var (picture, c) = Sheet(side, side);
        using var drawn = c;
        var chance = new Random(3);
        for (var i = 0; i < 34; i++)
        {
            // Y grows downwards, so angles from 0 to -pi point up. At -pi / 2 and a way of 120 the
            // spark lands at 150, 30.
            var (angle, way) = ((float)chance.NextDouble() * -MathF.PI, 30 + 90 * (float)chance.NextDouble());
            var to = new SKPoint(side / 2 + way * 1.2f * MathF.Cos(angle), side / 2 + way * MathF.Sin(angle));
            var size = 1.5f + 2 * (float)chance.NextDouble();
            // The wide orange halo first, then the small bright core on top.
            Effects.Glow(c, to.X, to.Y, size * 3.5f, "#ffb03a", 0.8f);
            Effects.Glow(c, to.X, to.Y, size, "#fff6c8");
        }

        return picture;
    }

    /// <summary>
    /// The caller has to dispose the canvas; the bitmap outlives it and is what gets returned.
    /// </summary>
    private static (SKBitmap Picture, SKCanvas Canvas) Sheet(int width, int height)
    {
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        return (picture, new(picture));
    }
}

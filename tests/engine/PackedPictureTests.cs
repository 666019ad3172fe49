/*
 * Paints a picture, writes it as PNG into a bundle in a temporary folder, loads it back as a
 * texture and compares the two pixel by pixel.
 */
namespace Tests;

public class PackedPictureTests
{
    private const int Width = 90, Height = 40;

    /// <summary>Gaps, level ground, slow and quick changes, noise, and opacity that changes alone.</summary>
    [Theory]
    [InlineData(0.5)]
    [InlineData(0)]
    public void APictureFromAFileIsReadAsItWas(double gaps)
    {
        var dice = new Random(7);
        var picture = new Bitmap(Width, Height);
        // Bands are 18 columns wide, so x = 40 falls in band 2. With gaps of 0.5, columns 19 to
        // 29, 49 to 59 and 79 to 89 are also cleared; with 0 nothing is, since NextDouble is never
        // below 0.
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
                picture[x, y] = (x / 18) switch
                {
                    _ when dice.NextDouble() < gaps * 0.2 || (gaps > 0 && x % 30 > 18) => default,
                    0 => Color.Rgb(0x336699),
                    1 => new(x * 5 / 255f, (255 - x * 3) / 255f, y * 4 / 255f),
                    2 => new(x * 2 % 256 / 255f, x * 2 % 256 / 255f, (x * 2 + y) % 256 / 255f),
                    3 => new(dice.NextSingle(), dice.NextSingle(), dice.NextSingle()),
                    _ => new(1, 0.5f, 0, (x - 60) * 6 / 255f),
                };

        using var folder = new Folder();
        Bundle.Write(folder["a"], 0, [("picture.png", picture.ToPng())]);
        var bundle = Bundle.Open(folder["a"], 0)!;
        var read = bundle.Load<Texture>("picture")!.Read();

        // Where alpha is 0 the colour may change on the way, so only alpha must match.
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
                if (picture[x, y].A > 0)
                    Assert.Equal(picture[x, y], read[x, y]);
                else
                    Assert.Equal(0, read[x, y].A);
        bundle.Close(true);
    }
}

using System.Collections.Concurrent;
using SkiaSharp;

namespace Art;

/// <summary>Heads and small pictures of figures for the interface.</summary>
public static class Portrait
{
    private static readonly Camera Near = new() { Scale = 110, Pitch = 0.30f, Ground = false, SS = 2, Line = 0.45f };
    private static readonly Camera Whole = new() { Scale = 96, Pitch = 0.42f, Ground = false, SS = 2, Line = 0.45f };

    private static readonly Camera Large = new() { Scale = 168, Pitch = 0.26f, Ground = false, SS = 2, Line = 0.35f };

    /// <summary>Several bundles and sprites show the same pets.</summary>
    private static readonly ConcurrentDictionary<Breed, Lazy<SKImage>> Pets = new();

    /// <summary>The figure from near by, cut round the head: 124 x 124.</summary>
    public static SKImage Head(Look look, float turn = 0.35f)
    {
        const int size = 124;
        var pic = Sculptor.Render(People.Build(look with { Tool = Tool.None }, People.At(3, 0.2f), turn), Near);
        using var cut = new SKBitmap(size, size);
        using var c = new SKCanvas(cut);
        c.DrawImage(pic.Image, size / 2 - pic.FootX, size / 2 + 136 - pic.FootY, SKSamplingOptions.Default);
        return SKImage.FromBitmap(cut);
    }

    /// <summary>The whole figure, as large as the picture, on its feet.</summary>
    public static void Standing(SKCanvas c, SKRect r, Look look)
    {
        var pic = Sculptor.Render(People.Build(look, People.At(3, 0.2f), 0.3f), Large);
        c.DrawImage(pic.Image, r.MidX - pic.FootX, r.Bottom - 24 - pic.FootY, SKSamplingOptions.Default);
    }

    public static SKImage Full(Look look) => Sculptor.Render(People.Build(look, People.At(3, 0.2f), 0.35f), Whole).Trim().Image;

    public static SKImage Pet(Breed breed) =>
        Pets.GetOrAdd(breed with { Size = 1 },
            b => new(() => Sculptor.Render(Art.Pet.Build(b, 3, 0.2f, -7 * MathF.PI / 4 - 0.25f), Whole).Image)).Value;
}

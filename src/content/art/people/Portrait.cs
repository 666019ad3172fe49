using System.Collections.Concurrent;
using SkiaSharp;

namespace Art;

/// <summary>Heads and small pictures of figures for the interface. Many at a time are drawn faster than one by one.</summary>
public static class Portrait
{
    private const int HeadSide = 124, Rim = 2;

    private static readonly Viewpoint _near = new()
    {
        Scale = 110,
        Pitch = 0.30f,
        Ground = false,
        SS = 2,
        Line = 0.45f,
        Frame = (HeadSide / 2 + Rim, HeadSide / 2 + 136 + Rim, HeadSide + 2 * Rim, HeadSide + 2 * Rim),
    };
    private static readonly Viewpoint _whole = new() { Scale = 96, Pitch = 0.42f, Ground = false, SS = 2, Line = 0.45f };
    private static readonly Viewpoint _large = new() { Scale = 168, Pitch = 0.26f, Ground = false, SS = 2, Line = 0.35f };

    /// <summary>Several icons show the same pets.</summary>
    private static readonly ConcurrentDictionary<Breed, Lazy<SKImage>> _icons = new();

    /// <summary>The player characters, each in all its colours.</summary>
    private static readonly Lazy<Pic[]>[] _players =
        [.. Cast.Players.Select(p => new Lazy<Pic[]>(() => Sculptor.Render([.. Cast.Colours(p).Select(c => Stand(c, 0.3f))], _large)))];

    /// <summary>Figures from near by, cut round their heads.</summary>
    public static IEnumerable<SKImage> Heads(IEnumerable<Look> looks) =>
        Sculptor.Render([.. looks.Select(l => Stand(l with { Tool = Tool.None }, 0.35f))], _near)
            .Select(p => p.Image.Subset(SKRectI.Create(Rim, Rim, HeadSide, HeadSide)));

    public static SKImage Head(Look look) => Heads([look]).Single();

    /// <summary>A whole player character, as large as the picture, on its feet.</summary>
    public static void Standing(SKCanvas c, SKRect r, int player, int colour)
    {
        var pic = _players[player].Value[colour];
        c.DrawImage(pic.Image, r.MidX - pic.FootX, r.Bottom - 24 - pic.FootY, SKSamplingOptions.Default);
    }

    public static IEnumerable<SKImage> Full(IEnumerable<Look> looks) =>
        Sculptor.Render([.. looks.Select(l => Stand(l, 0.35f))], _whole).Select(p => p.Image);

    public static IEnumerable<SKImage> Pets(IEnumerable<Breed> breeds) =>
        Sculptor.Render([.. breeds.Select(b => Art.Pet.Build(b with { Size = 1 }, 3, 0.2f, -7 * MathF.PI / 4 - 0.25f))], _whole)
            .Select(p => p.Image);

    public static SKImage Pet(Breed breed) => _icons.GetOrAdd(breed with { Size = 1 }, b => new(() => Pets([b]).Single())).Value;

    private static Model Stand(Look look, float turn) => Person.Build(look, Person.At(3, 0.2f), turn);
}

/*
 * Lays out sample pictures of figures on one sheet of fixed width. All renders each figure through
 * Some, which picks a few telling views by kind, and hands the pictures to Rows, which fits them
 * into equal cells, left to right and then down.
 */
using Art;
using SkiaSharp;

namespace Content;

/// <summary>Every figure of the lists side by side, or all actions of one.</summary>
internal static class FigureSheet
{
    private const int Width = 1366;

    public static SKBitmap All(IReadOnlyList<Figure> figures)
    {
        // Rendering runs in parallel; AsOrdered keeps the sheet in the order of the list.
        var pictures = figures.AsParallel().AsOrdered().SelectMany(Some).ToList();
        return Rows(pictures, 118, 132);
    }

    private static IEnumerable<SKBitmap> Some(Figure f)
    {
        var view = new Viewpoint { Scale = 46, Pitch = 0.5f, Blob = 0.42f, SS = 2 };
        // People numbered 100000 or less and unknown kinds yield no picture, so they leave no gap
        // either.
        return f.Kind switch
        {
            "pet" or "mount" => [Sculptor.Render(Pet.Build(f.Breed, 3, 0.2f, FrameSet.Yaw(7)), view).Bitmap],
            "person" when f.Image > 100000 => [Sculptor.Render(Person.Build(f.Look, Person.At(3, 0.2f), FrameSet.Yaw(0)), view).Bitmap],
            "wing" => new[]
            {
                0, 3, 7,
            }.Select(d => Sculptor.Render(Wings.Build(f.Words[0], f.Words[1], f.Words[2], 0.1f, FrameSet.Yaw(d)), view).Bitmap),
            "effect" => EffectFrames.Draw(f.Words[0]).Pictures.Where((_, i) => i is 1 or 4).Select(p => p.Picture),
            "aura" => EffectFrames.Aura(f.Words[0], f.Words[1]).Pictures.Take(1).Select(p => p.Picture),
            _ => [],
        };
    }

    public static SKBitmap Rows(IReadOnlyList<SKBitmap> pictures, int wide, int high)
    {
        int columns = Width / wide;
        // Rounds up to whole rows: cells 118 wide make 11 columns, so 25 pictures take 3 rows. A
        // cell wider than the sheet would make no columns and divide by zero.
        var sheet = new SKBitmap(Width, (pictures.Count + columns - 1) / columns * high);
        using var c = new SKCanvas(sheet);
        c.Clear(new SKColor(0x8c, 0xb8, 0x72));
        for (int i = 0; i < pictures.Count; i++)
        {
            var cell = new SKRect(i % columns * wide, i / columns * high, (i % columns + 1) * wide, (i / columns + 1) * high);
            Skin.Picture(c, SKImage.FromBitmap(pictures[i]), Skin.In(cell, 4));
        }
        return sheet;
    }
}

/*
 * Renders a ball with two limbs blended into it and measures how abruptly the brightness changes
 * inside the shape, so that a visible seam fails the test.
 */
using Art;

namespace Tests;

public class SeamTests
{
    [Fact]
    public void SoftShapesMeltIntoHardOnesWithoutALine()
    {
        var head = new Model();
        head.Ball(new(0, -0.28f, 0.82f), new Vector3(0.43f, 0.36f, 0.35f), "#c0c0c0");
        foreach (var side in (int[])[-1, 1])
            head.Limb(new(0.34f * side, -0.3f, 0.72f), new(0.5f * side, -0.26f, 0.66f), 0.13f, 0.03f, "#c0c0c0", 0.05f);
        using var picture = Sculptor.Render(head, new() { Scale = 138, Pitch = 0.5f, Ground = false, Line = 0 }).Bitmap;

        // Pixels less than three steps from the outline, along row or column, are skipped, as the
        // edge itself would look like a seam.
        const int rim = 3;
        var sharpest = 0;
        // Measures how far a pixel departs from its neighbours' slope: 100, 110, 120 gives 0,
        // while 100, 120, 110 gives 30.
        for (var y = rim; y < picture.Height - rim; y++)
            for (var x = rim; x < picture.Width - rim; x++)
                if (Enumerable.Range(-rim, 2 * rim + 1).All(i => IsSolid(x + i, y) && IsSolid(x, y + i)))
                    sharpest = Math.Max(sharpest, Math.Abs(2 * Light(x, y) - Light(x - 1, y) - Light(x + 1, y)));
        // The lower bound fails a picture that is empty or evenly coloured, where nothing would
        // have been measured.
        Assert.InRange(sharpest, 1, 12);

        bool IsSolid(int x, int y) => picture.GetPixel(x, y).Alpha == 255;
        int Light(int x, int y) => picture.GetPixel(x, y).Green;
    }
}

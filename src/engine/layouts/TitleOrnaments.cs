namespace Engine;

/// <summary>A diamond and a line on both sides of the title that it lies below, where the bar has room for them.</summary>
public sealed class TitleOrnaments : Graphic
{
    private const int Long = 72, High = 18;
    private const float Gap = 21, Free = 45;                               // to the text, and for the button that closes the window

    private static readonly Lazy<Texture> _picture = new(Draw);

    internal override void Paint(Painter to)
    {
        var box = Node.Box!.Rect;
        if (Node.Parent?.Get<Label>() is not { Text.Length: > 0 } title || (box.Width - title.Laid.Width) / 2 < Gap + Long + Free)
            return;
        var (middle, away) = (box.X + box.Width / 2, MathF.Round(title.Laid.Width / 2 + Gap));
        var low = box.Y + (box.Height - High) / 2;
        to.Add(new(middle + away, low, Long, High), new(0, 0, 1, 1), Color, _picture.Value, Material);
        to.Add(new(middle - away - Long, low, Long, High), new(1, 0, -1, 1), Color, _picture.Value, Material);
    }

    private static Texture Draw()
    {
        const float center = High / 2f, reach = 8.5f, start = 23, end = 71;
        var picture = new Texture(Long, High);
        for (var y = 0; y < High; y++)
            for (var x = 0; x < Long; x++)
            {
                var (right, up) = (x + 0.5f, Math.Abs(y + 0.5f - center));
                var across = Math.Abs(right - center);
                var diamond = Math.Min((reach - across - up) / MathF.Sqrt(2), reach - 1 - Math.Max(across, up));
                var line = Math.Min(1.5f - up, Math.Min(right - start, end - right));
                picture.Put(x, y, new(1, 1, 1, Math.Clamp(Math.Max(diamond, line) + 0.5f, 0, 1)));
            }
        return picture;
    }
}

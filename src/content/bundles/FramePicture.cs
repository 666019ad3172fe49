using Art;

namespace Content;

/// <summary>A picture whose place is known before it is drawn: the tables of all figures are read long before most are seen.</summary>
internal sealed record FramePicture(int FootX, int FootY, Lazy<Pic> Drawn)
{
    public FramePicture(Pic picture) : this(picture.FootX, picture.FootY, new(picture)) { }

    public static FramePicture Of(Func<Model> shape, Viewpoint view) => Of([shape], view)[0];

    /// <summary>As soon as one of them is asked for, all are drawn.</summary>
    public static FramePicture[] Of(Func<Model>[] shapes, Viewpoint view)
    {
        var drawn = new Lazy<Pic[]>(() => Sculptor.Render([.. shapes.Select(shape => shape())], view));
        return [.. shapes.Select((shape, i) =>
        {
            var (x, y, _, _) = Sculptor.Measure(shape(), view);
            return new FramePicture(x, y, new(() => drawn.Value[i]));
        })];
    }
}

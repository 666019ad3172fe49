using Art;

namespace Content;

/// <summary>The pictures behind battles and maps, numbered in figures.txt.</summary>
internal static class BackdropBundles
{
    private static readonly string Program = Key.Program("art/sculpt/", "art/world/");

    /// <summary>The pictures behind the updater and the bar of loading.</summary>
    public static IEnumerable<BundleJob> Named() => new[] { ("img_bg15", "meadow") }
        .Select(p =>
            new BundleJob(p.Item1, Key.Of(Program, p.Item1, p.Item2), () => new Parcel().Sprite(p.Item1, Backdrop.Draw(p.Item2)), 15));

    public static IEnumerable<BundleJob> Jobs(IEnumerable<Figure> figures) =>
        figures.Where(f => f.Kind == "place")
            .Select(f =>
                new BundleJob($"mapbg{f.Image}", Key.Of([Program, .. f.Words]),
                    () => new Parcel().Sprite($"mapbg{f.Image}", Backdrop.Draw(f.Words[0])), 15));
}

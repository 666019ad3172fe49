using Art;

namespace Content;

/// <summary>The pictures behind battles and maps, numbered in figures.txt.</summary>
internal static class BackdropBundles
{
    private static readonly string _program = Stamp.Program("art/sculpt/", "art/world/");

    public static IEnumerable<BundleJob> Jobs(IEnumerable<Figure> figures) =>
        figures.Where(f => f.Kind == "place")
            .Select(f =>
                new BundleJob($"mapbg{f.Image}", Stamp.Of([_program, .. f.Words]),
                    () => new Parcel().Sprite($"mapbg{f.Image}", Backdrop.Draw(f.Words[0])), 15));
}

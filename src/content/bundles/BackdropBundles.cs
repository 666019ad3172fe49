/*
 * Makes one bundle for each figure of the kind "place", keyed by its words and the drawing
 * programs, so a change to either draws it anew; the drawing itself waits until the job is made.
 */
using Art;
using SkiaSharp;

namespace Content;

/// <summary>The pictures behind battles and maps, numbered in figures.txt.</summary>
internal static class BackdropBundles
{
    private static readonly string _program = Stamp.Program("art/sculpt/", "art/world/");

    public static IEnumerable<BundleJob> Jobs(IEnumerable<Figure> figures) =>
        figures.Where(f => f.Kind == "place")
            .Select(f =>
                new BundleJob($"mapbg{f.Image}", Stamp.Of([_program, .. f.Words]),
                    () => Pack($"mapbg{f.Image}", Backdrop.DrawBoth(f.Words[0])), 15));

    private static Parcel Pack(string name, (SKBitmap Near, SKBitmap? Far) drawn)
    {
        // The near picture bears the bundle's name, the far one, if there is any, "far".
        var parcel = new Parcel().Sprite(name, drawn.Near);
        return drawn.Far == null ? parcel : parcel.Sprite("far", drawn.Far);
    }
}

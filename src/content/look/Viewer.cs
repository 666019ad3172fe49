/*
 * Draws one picture chosen by the second argument and writes it as a PNG to the path in the last
 * one. The first argument is the source folder, from which the workshop is built before the choice
 * is made. What lies between depends on the choice: a map takes its number, a cell and a zoom,
 * while effects and icons take a list of names. A word without a case ends in an
 * ArgumentException, before a file is written.
 */
using Art;
using SkiaSharp;

namespace Content;

/// <summary>Pictures for the eye: what the tool draws, without building bundles.</summary>
internal static class Viewer
{
    public static int Show(string[] args)
    {
        var workshop = new Workshop(Path.GetFullPath(args[0]), ContentSet.All, Console.WriteLine);
        workshop.UseLibrary();
        using var sheet = args[1] switch
        {
            "map" => Map(workshop, int.Parse(args[2]), args[3], float.Parse(args[4])),
            "figures" => FigureSheet.All(workshop.Listed()),
            "mounts" => FigureSheet.Rows([.. workshop.Listed().Where(f => f.Kind == "mount")
                .SelectMany((f, i) => MountBundles.Ridden(f, i * 3))], 170, 170),
            "effects" => FigureSheet.Rows([.. args[2..^1].SelectMany(effect => EffectFrames.Draw(effect).Pictures).Select(p => p.Picture)],
                192, 192),
            "lights" => FigureSheet.Rows([.. Thing.Read(Path.Combine(args[0], "maps", "things.txt")).Values
                .Where(thing => thing.Shines).Select(thing => Lights.Of(thing).Picture)], 340, 340),
            "place" => Backdrop.Draw(args[2]),
            "far" => Backdrop.DrawBoth(args[2]).Far!,
            "login" => LoginPainting.Draw(workshop.Maps()),
            "sprite" => SpritePainter.Draw(args[2]),
            "icon" => IconPainter.Draw(args[2]),
            "icons" => FigureSheet.Rows([.. args[2..^1].Select(IconPainter.Draw)], 136, 136),
            "sprites" => FigureSheet.Rows([.. workshop.SpriteNames().AsParallel().AsOrdered().Select(SpritePainter.Draw)], 62, 62),
            _ => throw new ArgumentException($"nothing to look at is called {args[1]}"),
        };
        // The last argument is the target, so the lists of effects and icons above stop one short
        // of the end.
        File.WriteAllBytes(args[^1], Parcel.Png(sheet));
        return 0;
    }

    private static SKBitmap Map(Workshop workshop, int map, string cell, float zoom)
    {
        // A cell such as "12.5,7" may hold fractions: MapSheet gets 12.5 as it stands, while the
        // hero's cell is cut to 12.
        var at = cell.Split(',').Select(float.Parse).ToArray();
        var view = new Viewpoint { Scale = 46, Pitch = 0.5f, Blob = 0.42f, SS = 2 };
        Pic Man(Look look, int d) => Sculptor.Render(Person.Build(look, Person.At(3, 0.2f), FrameSet.Yaw(d)), view);
        var hero = Man(Cast.Hero, 0);
        return MapSheet.Draw(workshop.Maps(), map, at[0], at[1], zoom, [((int)at[0], (int)at[1], hero)]);
    }
}

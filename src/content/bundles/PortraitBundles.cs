/*
 * Makes the bundles of still pictures: small heads, pet cards and full standing figures. Jobs
 * builds parallel lists of numbers and pictures, and Fill pairs them by position into a parcel, so
 * the order of both lists must agree. Places measures the standing figures with the same pose and
 * view that Jobs renders them with, so that the offsets fit the pictures.
 */
using Art;
using SkiaSharp;

namespace Content;

/// <summary>Still pictures of people and pets: heads, cards, and the townsfolk who never move.</summary>
internal static class PortraitBundles
{
    private const int HeadSide = 96;

    /// <summary>Shown in place of a picture that is missing.</summary>
    private static readonly Figure _nobody = new(19999, "person", ["hermit"]);

    /// <summary>Under these the game itself speaks in the chat.</summary>
    private static readonly long[] _speakers = [10143, 16300];

    private static readonly Viewpoint _standing = new() { Scale = 46, Pitch = 0.5f, Blob = 0.42f, SS = 2 };
    private static readonly string _program = Stamp.Program("art/sculpt/", "art/people/", "art/pets/", "bundles/Portrait", "build/Parcel");

    public static IEnumerable<BundleJob> Jobs(List<Figure> figures)
    {
        var pets = figures.Where(f => f.Kind is "pet" or "mount").ToList();
        var people = figures.Where(f => f.Kind == "person").ToList();
        // Must run in step with ids below: players by look and colour as in the grid, then people;
        // the pets' pictures are added after them where the two are paired.
        Look[] looks = [.. Cast.Players.SelectMany(Cast.Colours), .. people.Select(p => p.Look)];
        long[] ids = [.. RoleImages.Grid.SelectMany(row => row).Select(id => (long)id), .. people.Concat(pets).Select(f => f.Image)];
        // Three of the jobs use these pictures, so they are rendered once, and only if one of
        // those jobs runs.
        var animals = new Lazy<SKImage[]>(() => [.. Portrait.Pets(pets.Select(p => p.Breed))]);
        // Shared by all jobs here, so a change to any figure's number, kind or words changes the
        // key of each.
        string key = Stamp.Of([_program, .. figures.Select(f => $"{f.Image} {f.Kind} {string.Join(' ', f.Words)}")]);

        yield return new("headicon", key,
            () => Fill(Enumerable.Range(1, 12).Select(i => (long)i).Concat(_speakers),
                Heads(Cast.Players).Concat(_speakers.Select(_ => Small(Library.Icon("📢"))))), 4);
        yield return new("headicon1", key,
            () => Fill(ids, Heads(looks).Concat(animals.Value.Select(p => Small(p, InRing)))), 14);
        yield return new("petstaticpic", key, () => Fill(pets.Select(p => p.Image), animals.Value.Select(p => Small(p))), 8);
        yield return new("npcstaticpic_18000", key,
            () => Fill(ids, Portrait.Full(looks).Concat(animals.Value).Select(SKBitmap.FromImage)), 14);
        foreach (var still in people.Where(p => p.Image < 50190).Append(_nobody).GroupBy(p => Group(p.Image)))
            yield return new($"npcstaticpic_{still.Key}", key,
                () => Fill(still.Select(p => p.Image), Sculptor.Render([.. still.Select(Stand)], _standing).Select(p => p.Bitmap)), 5);
    }

    /// <summary>Where a still picture stands in its cell.</summary>
    public static IEnumerable<Placement> Places(IEnumerable<Figure> figures) =>
        from f in figures.Where(f => f.Kind == "person" && f.Image < 100000).Append(_nobody)
        let frame = Sculptor.Measure(Stand(f), _standing)
        select new Placement(f.Image, -frame.FootX, -frame.FootY - 23, 1, 1, false);

    private static Model Stand(Figure f) => Person.Build(f.Look, Person.At(3, 0.2f), 0.35f);

    /// <summary>
    /// Bounds are uneven: 15999 gives 0, 16460 gives 16000, 16461 gives 16461 and 17000 gives
    /// 17000.
    /// </summary>
    private static int Group(long image) =>
        image switch { < 16000 => 0, <= 16460 => 16000, < 17000 => 16461, < 50190 => 17000, _ => 18000 };

    private static IEnumerable<SKBitmap> Heads(IEnumerable<Look> looks) => Portrait.Heads(looks).Select(h => Small(h, Skin.Head));

    /// <summary>Round frames cut off corners.</summary>
    private static void InRing(SKCanvas c, SKImage picture, SKRect r) => Skin.Picture(c, picture, Skin.In(r, HeadSide / 12f));

    private static Parcel Fill(IEnumerable<long> ids, IEnumerable<SKBitmap> pictures)
    {
        var parcel = new Parcel { IsCoarse = true };
        // Zip stops at the shorter list without an error, so a missing picture drops the last
        // numbers or shifts those after it.
        foreach (var (id, picture) in ids.Zip(pictures))
            parcel.Sprite(id.ToString(), picture);
        return parcel;
    }

    /// <summary>
    /// Draws into a new square of 96 pixels, by Skin.Picture unless told otherwise. The source
    /// image stays undisposed, as the pet pictures serve several jobs.
    /// </summary>
    private static SKBitmap Small(SKImage picture, Action<SKCanvas, SKImage, SKRect>? draw = null)
    {
        var small = new SKBitmap(new SKImageInfo(HeadSide, HeadSide, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(small);
        (draw ?? Skin.Picture)(c, picture, new SKRect(0, 0, HeadSide, HeadSide));
        return small;
    }
}

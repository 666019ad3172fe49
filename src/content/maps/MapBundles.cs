/*
 * Reads things.txt and the maps, and turns them into bundle jobs and table rows. The constructor
 * pairs each map with its layers of numbers and checks the warps; what follows only reads these
 * two collections. Data packs the numbers, while Pictures packs ground by thousands, and strips
 * and shadows by hundreds as far as some map uses them. Building writes the pages and has Part
 * measure each sprite, with Turn and Shine adding wheels and lights. Map data, sprite names and
 * the rows of Placements share the numbers that Thing hands out, so these must stay in step.
 */
using System.Numerics;
using System.Security.Cryptography;
using Art;
using Data;
using Engine;
using SkiaSharp;

namespace Content;

/// <summary>Everything that the maps need: their data, the pictures of ground and things, and the rows that place them.</summary>
internal sealed class MapBundles
{
    /// <summary>
    /// Added to a map's number to get the number of its name: map 12 has 900000012. Both the text
    /// table and the map table use it.
    /// </summary>
    private const long NameText = 900000000;
    /// <summary>
    /// Goes into the stamp of every job here, beside what that job draws from.
    /// </summary>
    private static readonly string _program = Stamp.Program("art/sculpt/", "art/world/", "maps/", "build/Parcel");

    private readonly Dictionary<string, Thing> _things;
    private readonly List<(MapText Text, MapData Data)> _maps;

    /// <param name="source">The folder with all sources.</param>
    /// <param name="say">Hears of faults.</param>
    public MapBundles(string source, Action<string> say)
    {
        var folder = Path.Combine(source, "maps");
        // Must come before the maps, whose lists of things are looked up in it.
        _things = Thing.Read(Path.Combine(folder, "things.txt"));
        _maps = [.. MapText.ReadAll(folder, _things).Select(m =>
            (m, new MapData(m, Path.Combine(source, "Assets", "MapData", $"{m.Id}.txt"), say)))];
        // Collected for all maps first, since a warp can lead to a map that is read later. Two
        // files with the same number, such as 7.txt and 07.txt, fail here.
        var sizes = _maps.ToDictionary(m => m.Text.Id, m => (m.Text.Width, m.Text.Height));
        foreach (var (map, _) in _maps)
            foreach (var warp in map.Warps)
                if (IsOutside(map.Id, warp.X, warp.Y) || IsOutside(warp.Map, warp.ToX, warp.ToY))
                    throw new InvalidDataException($"{map.Id}.txt:{warp.Line}: a warp needs a cell of this map and one of the other");

        bool IsOutside(int map, int x, int y) =>
            sizes.TryGetValue(map, out var size) && (x < 0 || y < 0 || x >= size.Width || y >= size.Height);
    }

    /// <summary>
    /// Throws if no map has this number.
    /// </summary>
    public MapData this[int map] => _maps.First(m => m.Text.Id == map).Data;

    /// <summary>The picture of a building or shadow.</summary>
    public SKBitmap Picture(int id)
    {
        // A thing owns Wide + Deep - 1 numbers from Building on, and one for each shadow cell from
        // Shadow on. A house of 3 by 3 at 20000 owns 20000 to 20004.
        var thing = _things.Values.First(t => id >= t.Building && id < t.Building + t.Wide + t.Deep - 1
            || id >= t.Shadow && id < t.Shadow + Thing.ShadowCells.Length);
        // Shadow numbers lie below FirstBuilding. All of one thing's shadow numbers show the same
        // ground picture; only their offsets differ.
        return id < Thing.FirstBuilding ? thing.Ground : Cut(thing.Picture.Bitmap, thing.Strips().First(s => s.Id == id));
    }

    /// <summary>
    /// The stamp hashes the finished bytes, so it follows both the written map and what the map
    /// editor has saved.
    /// </summary>
    public BundleJob Data() =>
        new("mapdata",
            Stamp.Of([_program, .. _maps.Select(m => Convert.ToHexString(SHA256.HashData(m.Data.Bytes)))]), () =>
    {
        var parcel = new Parcel();
        foreach (var (text, data) in _maps)
            parcel.File($"{text.Id}.txt", data.Bytes);
        return parcel;
    });

    /// <summary>What water moves by: its ripples, and where there is any, a byte for each picture of ground.</summary>
    private static BundleJob Water() => new("mapwater", _program, () =>
        new Parcel().File("ripples.png", Parcel.Png(Soils.Ripples())).File("soils.txt", Tiles.Wet()));

    public IEnumerable<BundleJob> Pictures()
    {
        yield return Water();
        // Whole division makes the groups: 1234 falls into maptile_1000. The numbers are part of
        // the stamp, so a newly used ground changes it.
        foreach (var group in TileIds.GroupBy(id => id / 1000 * 1000))
            yield return new($"maptile_{group.Key}", Stamp.Of([_program, .. group.Select(i => i.ToString())]), () => Tile(group), 6);

        // Strips and shadows get the same shape here, with a null strip marking a shadow, so that
        // they can be filtered and grouped together.
        var strips = _things.Values.SelectMany(t => t.Strips().Select(s => (s.Id, Thing: t, Strip: (Strip?)s)));
        var shadows = _things.Values.SelectMany(t =>
            Enumerable.Range(t.Shadow, Thing.ShadowCells.Length).Select(id => (Id: id, Thing: t, Strip: (Strip?)null)));
        // Only numbers that stand in some map's layer are packed. A shadow cell that no map ever
        // chose thus costs nothing.
        var used = _maps.SelectMany(m => m.Data.BuildingIds).ToHashSet();
        // 20137 falls into mapbuild_20100. The stamp holds each thing's recipe, its words in
        // things.txt, so changing a colour there changes the stamp.
        foreach (var group in strips.Concat(shadows).Where(p => used.Contains(p.Id)).GroupBy(p => p.Id / 100 * 100))
            yield return new($"mapbuild_{group.Key}", Stamp.Of([_program, .. group.Select(p => $"{p.Id} {p.Thing.Recipe}")]),
                () => Building(group), 10);
    }

    /// <summary>
    /// Plain ground is included even if no map uses it. Sorting keeps the stamps independent of
    /// where on the maps a number first turns up.
    /// </summary>
    private IEnumerable<int> TileIds => _maps.SelectMany(m => m.Data.TileIds).Append(Tiles.Plain).Distinct().Order();

    private static Parcel Tile(IEnumerable<int> ids)
    {
        var parcel = new Parcel();
        // Pictures are drawn on several threads and may arrive in any order, so Tiles.Draw must
        // bear parallel calls. The parcel is filled by this thread alone.
        foreach (var (id, picture) in ids.AsParallel().Select(id => (id, Tiles.Draw(id))))
            parcel.Sprite(id.ToString(), picture);
        return parcel;
    }

    private static Parcel Building(IEnumerable<(int Id, Thing Thing, Strip? Strip)> pictures)
    {
        // Strips stay in one picture: each fades into what really lies beside it, so that no seams show.
        var parcel = new Parcel();
        // One page serves all strips of a thing, and another its shadow numbers, so each picture
        // is stored once in the parcel however many sprites show it.
        foreach (var group in pictures.GroupBy(p => p.Thing))
            foreach (var kind in group.ToLookup(p => p.Strip != null))
            {
                var whole = kind.Key ? group.Key.Picture.Bitmap : group.Key.Ground;
                var page = $"{(kind.Key ? "thing" : "ground")}{group.Key.Building}";
                var frames = kind.Key ? group.Key.Frames : [];
                // The frames of a moving thing lie side by side, and its sprites are cut from the
                // first. The areas are measured on all frames laid over each other, so that a
                // flame that is high only in a later frame isn't cut off.
                parcel.File(page + ".png", Parcel.Png(frames.Count > 1 ? SideBySide(frames) : whole));
                var seen = frames.Count > 1 ? Laid(frames, 0) : whole;     // where any of them shows something
                foreach (var (id, _, strip) in kind)
                {
                    // A shadow has no strip and shows the whole width of its page.
                    var part = Part(id.ToString(), page, seen, strip?.Left ?? 0, strip?.Width ?? whole.Width);
                    if (strip != null)
                        part.Moves = Moving(group.Key, part.Area, whole.Height);
                    parcel.Lines.Add(part);
                }

                // The strip at x 0 and the last y is the corner where the two front sides meet.
                // For a windmill of 3 by 3 this is its third strip.
                if (kind.Key && group.Key.Wheel is { } wheel)
                    Turn(parcel, group.Key, wheel, kind.First(p => p.Strip is { X: 0 } && p.Strip.Y == group.Key.Deep - 1).Strip!);
                if (kind.Key && group.Key.Shines)
                    Shine(parcel, group.Key, [.. kind.Select(p => p.Strip!)]);
            }

        return parcel;
    }

    private static SKBitmap SideBySide(IReadOnlyList<Pic> frames) => Laid(frames, frames[0].Bitmap.Width);

    /// <summary>
    /// Step is the distance between frames: the full width puts them side by side, 0 lays them over
    /// each other. Eight frames of 60 pixels make a page of 480 or of 60. The size of the first
    /// frame is taken for all.
    /// </summary>
    private static SKBitmap Laid(IReadOnlyList<Pic> frames, int step)
    {
        var (width, height) = (frames[0].Bitmap.Width, frames[0].Bitmap.Height);
        var all = new SKBitmap(new SKImageInfo(width + step * (frames.Count - 1), height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(all);
        for (int i = 0; i < frames.Count; i++)
            c.DrawBitmap(frames[i].Bitmap, step * i, 0, SKSamplingOptions.Default);
        return all;
    }

    /// <summary>What moves in a part of a thing's picture: cloth goes on in the next one.</summary>
    private static SpriteMotion? Moving(Thing thing, Rect area, int height)
    {
        const float cloth = 12, linen = 22, wave = 2;
        var moves = thing.Moves;
        // The right edge is excluded, so of two touching strips only one smokes.
        if (thing.Spot("smoke") is { } smoke && smoke.X >= area.X && smoke.X < area.X + area.Width)
            moves = moves with { Smoke = Led(smoke) };
        // The hem is clipped to the columns of this part. One from 10 to 70 gives a part that
        // covers 0 to 40 the piece from 10 to 40. Pieces of a pixel or less are dropped, which
        // also keeps At from dividing by zero.
        if (thing.Spot("hem") is { } from && thing.Spot("hem end") is { } to
            && Math.Max(from.X, area.X) is var left && Math.Min(to.X, area.X + area.Width) is var right && right - left > 1)
            moves = moves with { Hem = (Led(At(left)), Led(At(right)), thing.Kind == "washing" ? linen : cloth, wave) };
        // Records compare by value, so a part without any motion gets null.
        return moves == new SpriteMotion() ? null : moves;

        // Turns a point counted from the picture's upper left into one counted from the part's
        // lower left, upwards. In a picture 100 high, with the area at 40,10, the point 50,30
        // becomes 10,60.
        Vector2 Led(Vector2 at) => new(at.X - area.X, height - at.Y - area.Y);

        Vector2 At(float x) => Vector2.Lerp(thing.Spot("hem")!.Value, thing.Spot("hem end")!.Value, (x - from.X) / (to.X - from.X));
    }

    /// <summary>Lies over the foremost part of its thing, and so over all of it.</summary>
    private static void Turn(Parcel parcel, Thing thing, Pic wheel, Strip strip)
    {
        var (page, middle) = ($"wheel{thing.Building}", thing.Spot("wheel")!.Value);
        parcel.File(page + ".png", Parcel.Png(wheel.Bitmap));
        // Where the wheel's upper left corner lies in the thing's picture once its foot point sits
        // on the "wheel" spot. A windmill's model must name that spot.
        var (left, top) = ((int)MathF.Round(middle.X) - wheel.FootX, (int)MathF.Round(middle.Y) - wheel.FootY);
        // The corner is that of the strip, seen from the wheel's picture: strip at 40, wheel at
        // 10,-5 gives 30,5. So the wheel can be placed with the strip's own offset.
        var line = Part($"{strip.Id}_wheel", page, wheel.Bitmap, 0, wheel.Bitmap.Width, (strip.Left - left, -top));
        var hub = new Vector2(wheel.FootX - line.Area.X, wheel.Bitmap.Height - wheel.FootY - line.Area.Y);
        line.Moves = new() { Wheel = (hub, Land.Aloft.Seen(Land.Across), Land.Aloft.Seen(Vector3.UnitZ)) };
        parcel.Lines.Add(line);
    }

    /// <summary>What shines of a thing at night, cut as the thing is. Its light reaches over the outer edges.</summary>
    private static void Shine(Parcel parcel, Thing thing, IReadOnlyCollection<Strip> strips)
    {
        var (lights, x, y) = Lights.Of(thing);
        var page = $"light{thing.Building}";
        parcel.File(page + ".png", Parcel.Png(lights));
        // The outermost strips also take the margin of light beyond the thing.
        var (first, last) = (strips.Min(s => s.Left), strips.Max(s => s.Left + s.Width));
        foreach (var strip in strips)
        {
            // The light is cropped, so a strip's columns may lie partly or wholly outside it,
            // hence the clamping. With x 20, a light 110 wide and strips from 0 to 40 and 40 to
            // 70, the parts are 0 to 60 and 60 to 110.
            int right = strip.Left + strip.Width, from = strip.Left == first ? 0 : Math.Clamp(x + strip.Left, 0, lights.Width),
                to = right == last ? lights.Width : Math.Clamp(x + right, 0, lights.Width);
            // A strip that no light reaches gets no sprite.
            if (to > from)
                parcel.Lines.Add(Part($"{strip.Id}_light", page, lights, from, to - from, (x + strip.Left, y)));
        }
    }

    /// <summary>As large as what there is to see, since figures behind it make it
    /// transparent. Its pivot stays the corner of the whole picture, or another one.</summary>
    private static SpriteLine Part(string name, string page, SKBitmap whole, int from, int width, (int X, int Y)? corner = null)
    {
        var (x, y) = corner ?? (from, 0);
        int left = from, right = from + width, top = 0, end = whole.Height;
        // Rows are trimmed first, then columns within the rows that are left. Each loop stops one
        // short, so a wholly transparent part still keeps one pixel and the divisions below never
        // meet a zero.
        while (top < end - 1 && !IsSeen(left, top, right, top + 1))
            top++;
        while (end > top + 1 && !IsSeen(left, end - 1, right, end))
            end--;
        while (left < right - 1 && !IsSeen(left, top, left + 1, end))
            left++;
        while (right > left + 1 && !IsSeen(right - 1, top, right, end))
            right--;
        // Area counts y from the bottom, and the pivot is a fraction of the area that may lie
        // outside 0 to 1. A part 40 wide and 100 high, trimmed to columns 10 to 30 and rows 20 to
        // 90, has the area 10,10,20,70 and the pivot -0.5 and about 1.29.
        return new(name)
        {
            Page = page,
            Area = new(left, whole.Height - end, right - left, end - top),
            Pivot = new((x - left) / (float)(right - left), (end - y) / (float)(end - top)),
        };

        bool IsSeen(int x, int y, int toX, int toY)
        {
            for (; y < toY; y++)
                for (int at = x; at < toX; at++)
                    if (whole.GetPixel(at, y).Alpha > 0)
                        return true;
            return false;
        }
    }

    private static SKBitmap Cut(SKBitmap picture, Strip strip)
    {
        var cut = new SKBitmap(new SKImageInfo(strip.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(cut);
        c.DrawBitmap(picture, -strip.Left, 0, SKSamplingOptions.Default);
        return cut;
    }

    /// <summary>Where each picture lies in its cell, and which cells it blocks.</summary>
    public IEnumerable<Placement> Placements()
    {
        foreach (int id in TileIds)
            yield return new(id, -33, -47, 1, 1, Tiles.Walkable(id));
        foreach (var thing in _things.Values)
        {
            foreach (var s in thing.Strips())
                yield return new(s.Id, s.OffsetX, s.OffsetY, s.Cells, 1, thing.Walkable);
            // Each possible shadow cell needs its own offset, so that the ground picture ends up
            // under the thing whichever cell carries it. It blocks nothing.
            for (int i = 0; i < Thing.ShadowCells.Length && thing.HasGround; i++)
            {
                var (x, y) = thing.GroundOffset(Thing.ShadowCells[i].X, Thing.ShadowCells[i].Y);
                yield return new(thing.Shadow + i, x, y, 0, 0, true);
            }
        }
    }

    /// <summary>Rows of the tables that follow from the maps: their names, music, ways and pictures.</summary>
    public IEnumerable<(string Table, string Text)> Tables(IEnumerable<Figure> figures)
    {
        yield return ("NewLanguagePublic",
            Rows("ID | StrTn | StrCn", _maps.Select(m => $"{NameText + m.Text.Id} | {m.Text.NameTraditional} | {m.Text.NameSimplified}")));
        yield return ("MapName",
            Rows("ID | mapName | mapBgm | mapBg | fightBg | txName | specilInfo", _maps.Select(m => m.Text).Select(m =>
                Row($"{m.Id}.txt", m.Id, NameText + m.Id, m.Music, m.BackPicture, m.BattlePicture, m.Effect, m.Weather))));
        // The ID is made of map and cell: map 12 at 34,5 gives 12034005. It stays unique while x
        // and y are below 1000 and a cell has one warp.
        yield return ("MapWarp",
            Rows("ID | fMap | fX | fY | tMap | tX | tY",
                from map in _maps.Select(m => m.Text)
                from w in map.Warps
                select Row($"{map.Id}.txt:{w.Line}", map.Id * 1000000L + w.X * 1000 + w.Y, map.Id, w.X, w.Y, w.Map, w.ToX, w.ToY)));
        yield return ("MapOffset",
            Rows("ID | xoffset | yoffset | xland | yland | walkable",
                Placements().Concat(PortraitBundles.Places(figures))
                    .Select(p => $"{p.Id} | {p.X} | {p.Y} | {p.Wide} | {p.Deep} | {(p.Walkable ? 1 : 0)}")));
    }

    /// <summary>
    /// Puts a line before the row that names the file, and for warps the line, it came from.
    /// </summary>
    private static string Row(string place, params object[] cells) => $"{TableText.From}{place}\n{string.Join(" | ", cells)}";

    private static string Rows(string columns, IEnumerable<string> rows) => string.Join('\n', rows.Prepend(columns)) + "\n";
}

internal readonly record struct Placement(long Id, int X, int Y, int Wide, int Deep, bool Walkable);

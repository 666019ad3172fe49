/*
 * Parses a map file into settings, a grid of soils and a list of placed things. The constructor
 * splits the file at the words "ground" and "things" and sends each part through Each, which adds
 * file and line to errors. Once the grid is full, LeaveShores replaces soils that can't border
 * each other. Afterwards Corners gives the four soils of a cell, from which MapData chooses its
 * ground number.
 */
using Art;

namespace Content;

/// <summary>A map as people write it: a head of settings, rows of ground letters, and a list of things with their cells.</summary>
internal sealed class MapText
{
    /// <summary>
    /// Indexed by x, then y. Each entry is the soil at a cell's upper corner, not that of a whole
    /// cell.
    /// </summary>
    private readonly Soil[,] _ground;

    public int Id { get; }
    public string NameTraditional { get; private set; } = "";
    public string NameSimplified { get; private set; } = "";
    public int Music { get; private set; } = 1;
    public int BattlePicture { get; private set; }
    public int BackPicture { get; private set; }
    public int Weather { get; private set; }
    public string Effect { get; private set; } = "";
    public int Width { get; }
    public int Height { get; }
    public List<(int X, int Y, int Map, int ToX, int ToY, int Line)> Warps { get; } = [];
    public List<(Thing Thing, int X, int Y)> Things { get; } = [];

    private MapText(string file, IReadOnlyDictionary<string, Thing> things)
    {
        Id = int.TryParse(Path.GetFileNameWithoutExtension(file), out var id) ? id
            : throw new InvalidDataException($"{file}: the name of a map is its number");
        // Cuts comments from "#" on and drops empty lines, but keeps the line numbers of the file
        // for messages.
        var lines = File.ReadLines(file)
            .Select((text, i) => (Words: text.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries), Number: i + 1))
            .Where(l => l.Words.Length > 0).ToList();
        int ground = lines.FindIndex(l => l.Words[0] == "ground"), after = lines.FindIndex(l => l.Words[0] == "things");
        // A missing "things" gives -1, which is below any ground index, so this one comparison
        // covers both that and the wrong order.
        if (ground < 0 || after < ground)
            throw new InvalidDataException($"{file}: needs a part \"ground\" and then a part \"things\"");
        Each(file, lines[..ground], Head);
        // The first row sets the width, and every other row must match it. Only the first word of
        // a row is read.
        var rows = lines[(ground + 1)..after];
        (Width, Height) = (rows.Count == 0 ? 0 : rows[0].Words[0].Length, rows.Count);
        _ground = new Soil[Width, Height];
        int y = 0;
        Each(file, rows, (words, _) =>
        {
            if (words[0].Length != Width)
                throw new InvalidDataException($"has {words[0].Length} letters, not {Width}");
            for (int x = 0; x < Width; x++)
                _ground[x, y] = Tiles.SoilOf(words[0][x]);
            y++;
        });
        // Needs the whole grid, as it compares each row with the next.
        LeaveShores();
        Each(file, lines[(after + 1)..], (words, _) =>
        {
            if (!things.TryGetValue(words[0], out var thing))
                throw new InvalidDataException($"things.txt has no \"{words[0]}\"");
            // One line can place the same thing on many cells, as in a name followed by 3,4 and
            // 8,2.
            Things.AddRange(words[1..].Select(Cell).Select(c => (thing, c.X, c.Y)));
        });
    }

    public static List<MapText> ReadAll(string folder, IReadOnlyDictionary<string, Thing> things) =>
        [.. Directory.EnumerateFiles(folder, "*.txt").Where(f => char.IsDigit(Path.GetFileName(f)[0])).Order(StringComparer.Ordinal)
            .Select(f => new MapText(f, things))];

    /// <summary>A letter is the ground round the upper corner of its cell; cells between two grounds show the border.</summary>
    public Soil[] Corners(int x, int y)
    {
        // Beyond the right and lower edges the last soil is repeated, so that cells there have
        // four corners too.
        Soil At(int u, int v) => _ground[Math.Min(u, Width - 1), Math.Min(v, Height - 1)];
        return [At(x, y), At(x + 1, y), At(x, y + 1), At(x + 1, y + 1)];
    }

    /// <summary>Where meadow or moss reaches something that it has no border with, the ground under it shows.</summary>
    private void LeaveShores()
    {
        for (int x = 0; x < Width - 1; x++)
            for (int y = 0; y < Height - 1; y++)
                if (!Tiles.Meet(Corners(x, y)))
                    for (int i = 0; i < 4; i++)
                        _ground[x + i % 2, y + i / 2] = Tiles.Under(_ground[x + i % 2, y + i / 2]);
    }

    /// <summary>
    /// Readers may index words without checking how many there are: a missing one surfaces as an
    /// IndexOutOfRangeException and is reported with the last word that was there.
    /// </summary>
    private static void Each(string file, IEnumerable<(string[] Words, int Number)> lines, Action<string[], int> read)
    {
        foreach (var (words, number) in lines)
            try
            {
                read(words, number);
            }
            catch (IndexOutOfRangeException e)
            {
                throw new InvalidDataException($"{Path.GetFileName(file)}:{number}: something is missing behind \"{words[^1]}\"", e);
            }
            catch (Exception e) when (e is FormatException or InvalidDataException)
            {
                throw new InvalidDataException($"{Path.GetFileName(file)}:{number}: {e.Message}", e);
            }
    }

    private void Head(string[] words, int line)
    {
        switch (words[0])
        {
            // With a single word behind it, both names are the same.
            case "name": (NameTraditional, NameSimplified) = (words[1], words[^1]); break;
            case "music": Music = int.Parse(words[1]); break;
            case "battle": BattlePicture = int.Parse(words[1]); break;
            case "back": BackPicture = int.Parse(words[1]); break;
            case "weather": Weather = int.Parse(words[1]); break;
            case "effect": Effect = words[1]; break;
            case "warp":
                // "warp 3,4 12 7,8" leads from cell 3,4 of this map to cell 7,8 of map 12. Unlike
                // the other settings, which overwrite, warps add up. Whether the cells exist is
                // checked in MapBundles, once all sizes are known, and the line is kept for its
                // message.
                var (from, to) = (Cell(words[1]), Cell(words[3]));
                Warps.Add((from.X, from.Y, int.Parse(words[2]), to.X, to.Y, line));
                break;
            default: throw new InvalidDataException($"a map has no setting \"{words[0]}\"");
        }
    }

    private static (int X, int Y) Cell(string text) =>
        text.Split(',') is [var x, var y] ? (int.Parse(x), int.Parse(y))
            : throw new InvalidDataException($"\"{text}\" is no cell, which looks like 12,7");
}

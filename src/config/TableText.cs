/*
 * Reads folders of text tables, checks them against the schema and makes one block of bytes of
 * them. Build is the way in: ReadFile gathers the rows in _rows, CheckKeys takes out those with
 * bad or repeated keys, fills _keys and moves pictures to _art, and Write makes the bytes. This
 * order is needed because a cell may name a row of a table that is read later. What is wrong in a
 * table goes to _problems and the work goes on, so Bytes is filled even then, and callers have to
 * look at Problems too.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Schema;

namespace Data;

/// <summary>What a row says about its picture, with its other cells as written.</summary>
public sealed record ArtRow(string Table, string Key, string Art, IReadOnlyDictionary<string, string> Cells, string Place);

/// <summary>
/// Builds the binary tables from the files that people edit; README.md beside the tables tells how they are written.
/// </summary>
public sealed partial class TableText
{
    /// <summary>
    /// CheckKeys takes this cell out of a row and puts it in _art, so it needs no column in the
    /// schema.
    /// </summary>
    private const string Art = "art";

    /// <summary>The code knows texts by a name; the game's data only by their number.</summary>
    private const string Texts = "NewLanguagePublic", Name = "name";

    /// <summary>In tables that are made of other files: where the rows come from that follow.</summary>
    public const string From = "#from ";

    private readonly TableFile _schema = ReadSchema();
    private readonly List<string> _problems = [];
    private readonly List<ArtRow> _art = [];
    /// <summary>
    /// By table name. All files of a table add to the same list, in the order in which they are
    /// read.
    /// </summary>
    private readonly Dictionary<string, List<TextRow>> _rows = [];

    private TableText() { }

    public byte[] Bytes { get; private set; } = [];

    /// <summary>Each as "file:line: what is wrong".</summary>
    public IReadOnlyList<string> Problems => _problems;
    public IReadOnlyList<ArtRow> ArtRows => _art;

    /// <summary>A table's plain file comes before its further ones.</summary>
    public static TableText Build(params string[] folders) => Build(_ => [], folders);

    /// <param name="lists">What columns name besides rows, by the pictures that rows describe: each list with one of its keys.</param>
    /// <param name="folders">Where the tables lie.</param>
    public static TableText Build(Func<IReadOnlyList<ArtRow>, IEnumerable<(string List, string Key)>> lists, params string[] folders)
    {
        var text = new TableText();
        // Without the extension "Item" sorts before "Item.more"; with it "Item.more.txt" would
        // come first, as m stands before t. Of two rows with the same key the earlier stays, so
        // this order decides which.
        foreach (var file in folders.SelectMany(f =>
            Directory.EnumerateFiles(f, "*.txt", SearchOption.AllDirectories)
                .OrderBy(f => Path.ChangeExtension(f, null), StringComparer.Ordinal)))
            text.ReadFile(file);
        text.CheckKeys();
        // This comes after CheckKeys, so a list with the name of a table replaces the keys of that
        // table.
        foreach (var list in lists(text.ArtRows).GroupBy(one => one.List, one => one.Key))
            text._keys[list.Key] = [.. list];
        text.Write();
        return text;
    }

    private static TableFile ReadSchema()
    {
        using var text = new StreamReader(typeof(TableText).Assembly.GetManifestResourceStream("tables.schema")!);
        return TableFile.Parse(text.ReadToEnd());
    }

    private void Problem(string place, string text) => _problems.Add($"{place}: {text}");

    private void ReadFile(string file)
    {
        // Only what stands before the first dot counts: "Item.more.txt" adds to the table Item.
        var name = Path.GetFileName(file).Split('.')[0];
        if (_schema.Tables.Find(t => t.Name == name) is not { } table)
        {
            Problem(file + ":1", $"There is no table {name}");
            return;
        }

        if (!_rows.TryGetValue(name, out var rows))
            _rows[name] = rows = [];
        List<string> columns = [];
        // The cells "column = value" of the header, which each row below it receives.
        List<(string Name, string Value)> common = [];
        var number = 0;
        string? origin = null;
        foreach (var line in File.ReadLines(file))
        {
            var place = $"{file}:{++number}";
            // Must stand before the test for remarks, which skips this line. The origin then
            // replaces the file's own place until the next such line.
            if (line.StartsWith(From, StringComparison.Ordinal))
                origin = line[From.Length..];
            if (line.Trim() is "" or ['#', ..])
                continue;
            place = origin ?? place;
            if (StrangeBar().IsMatch(line))
            {
                Problem(place, "A tab or a full-width bar parts no cells: write |");
                continue;
            }

            // Split first, and only then freed of backslashes: a\|b | c gives "a|b" and "c".
            var cells = BetweenBars().Split(line).Select(c => c.Trim().Replace(@"\|", "|")).ToList();
            if (table.Key == null)
            {
                // A table without a key has a single row, to which all its files add.
                if (rows.Count == 0)
                    rows.Add(new(place));
                AddNamed(rows[0], cells, place);
            }
            else if (char.IsWhiteSpace(line[0]))
            {
                if (!Named().IsMatch(cells[0]))
                    Problem(place, "A line that begins with blanks goes on with the row above: write column = value, or take them away");
                else if (rows.Count > 0)
                    AddNamed(rows[^1], cells, place);
            }
            else if (cells[0] == table.Key)
            {
                // Named cells take no position: after "id | kind = 2 | level" the second cell of a
                // row is its level.
                columns = cells.FindAll(c => !Named().IsMatch(c));
                // Goes through a copy, since the loop changes columns.
                foreach (var c in columns.Where(c => c != Art && !table.Columns.Exists(x => x.Name == c.Split('.')[0])).ToList())
                {
                    if (c != Name || name != Texts)
                        Problem(place, $"{name} has no column {c}");
                    // Emptied and not removed, so that the columns behind it keep their positions;
                    // cells under an empty name are skipped.
                    columns[columns.IndexOf(c)] = "";
                }

                common = [.. cells.Select(c => Named().Match(c)).Where(m => m.Success).Select(m => (m.Groups[1].Value, m.Groups[2].Value))];
            }
            else if (columns.Count == 0)
            {
                Problem(place, $"A line of column names must come first, beginning with {table.Key}");
            }
            else
            {
                var row = new TextRow(place);
                // A value that is the key column's name stands for the row's own key: with
                // "picture = id" in the header, row 7 gets picture 7. These cells come first, so
                // that the row's own follow and can override them.
                common.ForEach(c => row.Cells.Add(new(c.Name, c.Value == table.Key ? cells[0] : c.Value, place)));
                for (var i = 0; i < columns.Count && i < cells.Count; i++)
                {
                    // Only the name of a known column makes this a problem, so that texts may
                    // contain "=".
                    if (Named().Match(cells[i]) is { Success: true } m
                        && table.Columns.Exists(c => c.Name == m.Groups[1].Value.Split('.')[0]))
                        Problem(place, $"\"{cells[i]}\" stands in the column {columns[i]}: leave that empty first");
                    if (columns[i].Length > 0 && cells[i].Length > 0)
                        row.Cells.Add(new(columns[i], cells[i], place));
                }

                // Cells beyond the header's columns have no position to go by and must name their
                // column.
                AddNamed(row, cells.Skip(columns.Count), place);
                rows.Add(row);
            }
        }
    }

    private void AddNamed(TextRow row, IEnumerable<string> cells, string place)
    {
        foreach (var cell in cells.Where(c => c.Length > 0))
        {
            if (Named().Match(cell) is { Success: true } m)
                row.Cells.Add(new(m.Groups[1].Value, m.Groups[2].Value, place));
            else
                Problem(place, $"\"{cell}\" stands behind the last column: write column = value");
        }
    }

    private static bool IsFilled(TextRow row, string column) => row.Cells.Exists(c => c.Name == column && c.Text.Length > 0);

    private void CheckKeys()
    {
        foreach (var table in _schema.Tables.Where(t => t.Key != null && _rows.ContainsKey(t.Name)))
        {
            var seen = new Dictionary<string, string>();
            // Text keys need only be different; number keys must also parse, or they would all
            // become 0 for a reader.
            var isNumber = table.Columns.Find(c => c.Name == table.Key)!.Kind is ColumnKind.Int32 or ColumnKind.Int64;
            // A reader of the tables stops at a key that comes twice, and what is no number is 0 there.
            foreach (var row in _rows[table.Name].ToList())
            {
                var key = row.Cells.Find(c => c.Name == table.Key)?.Text ?? "";
                // The number is tested first, so that a bad key never gets into seen, which keeps
                // the place of each key's first row for the message.
                var fault = isNumber && !long.TryParse(key, CultureInfo.InvariantCulture, out _) ? $"\"{key}\" is no {table.Key} of a row"
                    : !seen.TryAdd(key, row.Place) ? $"{table.Name} {key} is at {seen[key]} already"
                    : null;
                if (fault != null)
                {
                    Problem(row.Place, fault);
                    // Keeps the row out of the bytes. The loop runs over a copy because of this
                    // removal, and the checks below are skipped for such a row.
                    _rows[table.Name].Remove(row);
                    continue;
                }

                foreach (var column in table.Columns.Where(c => c.Name.EndsWith("Tn", StringComparison.Ordinal)))
                {
                    // "titleTn" is compared with "titleCn"; both filled or both empty is right.
                    var other = column.Name[..^2] + "Cn";
                    if (table.Columns.Exists(c => c.Name == other) && IsFilled(row, column.Name) != IsFilled(row, other))
                        Problem(row.Place, $"{column.Name} and {other}: a text stands in one script only");
                }

                if (row.Cells.Find(c => c.Name == Art) is not { } art)
                    continue;
                // Must happen before Write, which would report a column that the schema doesn't
                // have. Of cells with the same name the last counts, so a row's own value beats
                // the header's.
                row.Cells.Remove(art);
                _art.Add(new(table.Name, key, art.Text, row.Cells.GroupBy(c => c.Name).ToDictionary(c => c.Key, c => c.Last().Text),
                    row.Place));
            }

            // Bad keys aren't among these, so a cell that names one is reported as well.
            _keys[table.Name] = [.. seen.Keys];
        }
    }

    /// <summary>Bars part the cells, unless a backslash stands before them.</summary>
    [GeneratedRegex(@"(?<!\\)\|")]
    private static partial Regex BetweenBars();

    /// <summary>
    /// A tab counts only between other characters, so a line may begin with one to go on with the
    /// row above.
    /// </summary>
    [GeneratedRegex(@"\S.*\t.*\S|｜")]
    private static partial Regex StrangeBar();

    /// <summary>
    /// "property.earth = 5" gives "property.earth" and "5". An empty value matches too, but
    /// WriteRow leaves such cells out.
    /// </summary>
    [GeneratedRegex(@"^([A-Za-z_][\w.]*)\s*=\s*(.*)$")]
    private static partial Regex Named();

    /// <summary>
    /// Cells can still be added after the row is in _rows, by the lines that go on with it.
    /// </summary>
    private sealed class TextRow(string place)
    {
        public readonly string Place = place;
        public readonly List<Cell> Cells = [];
    }

    /// <summary>
    /// Has its own place, because a row may extend over several lines.
    /// </summary>
    private sealed record Cell(string Name, string Text, string Place);
}

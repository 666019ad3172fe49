/*
 * Reads the description of data tables: one line for each table, record or enum, with its columns
 * or members after a colon. Parse tells the kinds apart by the groups that _line fills, cuts the
 * rest at the commas and checks each piece with _column or _member. Match turns a piece that
 * doesn't fit into a SchemaException with the line's index. Types and targets that columns name
 * aren't looked up here, so a line may refer to one further down.
 */
using System.Text.RegularExpressions;

namespace Schema;

internal enum ColumnKind { Int32 = 1, Int64 = 2, Float = 5, String = 6, Bool = 7, Enum = 8, Struct = 9, Row = 10 }

internal sealed class TableColumn(string name, ColumnKind kind, string type, bool isList, string? preset, string? target)
{
    public string Name { get; } = name;
    public ColumnKind Kind { get; } = kind;
    public string Type { get; } = type;
    public bool IsList { get; } = isList;
    public string? Preset { get; } = preset;

    /// <summary>The table whose keys the column holds; 0 is none of them.</summary>
    public string? Target { get; } = target;
}

internal sealed class RowType(string name, int index, string? key)
{
    public string Name { get; } = name;

    /// <summary>The table's number in the file; -1 for records inside of rows.</summary>
    public int Index { get; } = index;
    public string? Key { get; } = key;
    public List<TableColumn> Columns { get; } = [];
}

internal sealed class TableFile
{
    /// <summary>
    /// A table without a key has a dash in its place: "table 0 Item id : id int64, name string" is
    /// keyed by id, "table 1 Log - : text string" by nothing.
    /// </summary>
    private static readonly Regex _line =
        new(@"^(?:table (?<index>\d+) (?<name>\w+) (?:-|(?<key>\w+))|record (?<name>\w+)|enum (?<enum>\w+)) : *(?<columns>.*)$");
    private static readonly Regex _column =
        new(@"^(?<name>\w+) (?<enum>enum )?(?<type>\w+)(?<list>\[\])?(?: = (?<preset>\w+))?(?: @(?<target>\w+))?$");
    private static readonly Regex _member = new(@"^(?<name>\w+) (?<value>\d+)$");

    public List<RowType> Tables { get; } = [];
    public Dictionary<string, RowType> Records { get; } = [];
    public Dictionary<string, List<KeyValuePair<string, int>>> Enums { get; } = [];

    public static TableFile Parse(string text)
    {
        var file = new TableFile();
        var lines = text.Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            var line = lines[i].Trim();
            if (line.Length == 0 || line[0] == '#')
                continue;
            var m = _line.Match(line);
            if (!m.Success)
                throw new SchemaException(i, "Not understood: " + line);

            var parts = m.Groups["columns"].Value.Split([", "], StringSplitOptions.RemoveEmptyEntries);
            if (m.Groups["enum"].Success)
            {
                file.Enums.Add(m.Groups["enum"].Value,
                    [.. parts.Select(p => Match(_member, p, i))
                        .Select(g => new KeyValuePair<string, int>(g["name"].Value, int.Parse(g["value"].Value)))]);
                continue;
            }

            var isTable = m.Groups["index"].Success;
            var row = new RowType(m.Groups["name"].Value, isTable ? int.Parse(m.Groups["index"].Value) : -1,
                m.Groups["key"].Success ? m.Groups["key"].Value : null);
            row.Columns.AddRange(parts.Select(p => ColumnOf(Match(_column, p, i))));
            // A table's number must equal its position in Tables, so they stand in the text from 0
            // upwards without gaps or repeats.
            if (!isTable)
                file.Records.Add(row.Name, row);
            else if (row.Index == file.Tables.Count)
                file.Tables.Add(row);
            else
                throw new SchemaException(i, $"This should be table {file.Tables.Count}");
        }

        return file;
    }

    private static GroupCollection Match(Regex form, string part, int line) =>
        form.Match(part) is { Success: true } m ? m.Groups : throw new SchemaException(line, "Not understood: " + part);

    private static TableColumn ColumnOf(GroupCollection g)
    {
        var type = g["type"].Value;
        // The word enum decides before the type's name does; a name that is none of the basic
        // types counts as a Struct.
        var kind = g["enum"].Success ? ColumnKind.Enum : type switch
        {
            "int32" => ColumnKind.Int32,
            "int64" => ColumnKind.Int64,
            "float" => ColumnKind.Float,
            "string" => ColumnKind.String,
            "bool" => ColumnKind.Bool,
            _ => ColumnKind.Struct,
        };
        return new TableColumn(g["name"].Value, kind, type, g["list"].Success, g["preset"].Success ? g["preset"].Value : null,
            g["target"].Success ? g["target"].Value : null);
    }
}

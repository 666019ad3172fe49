/*
 * Turns the gathered rows into bytes and reports values that don't fit their columns. Write goes
 * through the tables, WriteRow through the cells of a row by column, and WriteValue writes one
 * value; for a record it goes on to WriteRecord, which calls WriteValue again for the fields.
 * Write must run last, because CheckName asks _keys, which has to be complete by then. A wrong
 * value doesn't stop the work: it is added to the problems and writing goes on.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Schema;

namespace Data;

public sealed partial class TableText
{
    /// <summary>
    /// Keys of each table or list as they are written, so "07" isn't found where the row says "7".
    /// </summary>
    private readonly Dictionary<string, HashSet<string>> _keys = [];
    private readonly DataWriter _writer = new();

    private void Write()
    {
        _writer.Header("content");
        // The order is that of the schema, not of the files, and a table without a file is left
        // out.
        foreach (var table in _schema.Tables.Where(t => _rows.ContainsKey(t.Name)))
        {
            foreach (var row in _rows[table.Name])
            {
                _writer.Tag((int)ColumnKind.Row, table.Index);
                _writer.Struct(() => WriteRow(table, row));
            }
        }

        Bytes = _writer.ToArray();
    }

    private void WriteRow(RowType table, TextRow row)
    {
        // "property.earth" fills one field of the record "property"; such cells belong together. A list named again goes on.
        foreach (var cells in row.Cells.Where(c => c.Text.Length > 0).GroupBy(c => c.Name.Split('.')[0]))
        {
            // This position is also the number in the tag, so moving a column in the schema
            // changes the bytes.
            var index = table.Columns.FindIndex(c => c.Name == cells.Key);
            if (index < 0)
            {
                Problem(cells.First().Place, $"{table.Name} has no column {cells.Key}");
                continue;
            }

            var column = table.Columns[index];
            var parts = cells.Where(c => c.Name.Contains('.')).ToList();
            if (parts.Count > 0 && column.Kind == ColumnKind.Struct)
            {
                // The dotted cells of a column make one record together: "property.earth" is cut
                // behind "property" and its dot, which leaves the field "earth".
                _writer.Tag((int)ColumnKind.Struct, index);
                _writer.Struct(() =>
                    parts.ForEach(p => WriteField(_schema.Records[column.Type], p.Name[(cells.Key.Length + 1)..], p.Text, p.Place)));
            }
            else if (parts.Count > 0)
            {
                Problem(parts[0].Place, $"{column.Name} is no record");
            }

            // Rows of other tables may override what stands in their header.
            if (table.Key == null && !column.IsList && cells.Except(parts).Skip(1).FirstOrDefault() is { } second)
                Problem(second.Place, $"{column.Name} has a value already");

            // Commas part the fields of a record and may occur in texts, so lists of these are
            // parted by semicolons: "1,2;3,4" is two records, while "1,2" in a list of numbers is
            // two numbers.
            var between = column.Kind is ColumnKind.String or ColumnKind.Struct ? ';' : ',';
            foreach (var cell in cells.Except(parts))
            {
                foreach (var item in column.IsList ? Split(cell.Text, between) : [cell.Text])
                    WriteValue(column, index, item, cell.Place);
            }
        }
    }

    private void WriteValue(TableColumn column, int index, string text, string place)
    {
        // The tag goes out before the text is parsed, so a value must follow even if the text is
        // wrong. A failed parse leaves 0, which is written, and the problem is reported after the
        // switch.
        _writer.Tag((int)column.Kind, index);
        var isRight = true;
        switch (column.Kind)
        {
            case ColumnKind.Int32:
                isRight = int.TryParse(text, CultureInfo.InvariantCulture, out var number);
                _writer.Int32(number);
                break;
            case ColumnKind.Int64:
                isRight = long.TryParse(text, CultureInfo.InvariantCulture, out var large);
                _writer.Int64(large);
                break;
            case ColumnKind.Float:
                isRight = float.TryParse(text, CultureInfo.InvariantCulture, out var real);
                _writer.Float(real);
                break;
            case ColumnKind.Bool:
                isRight = text is "true" or "false";
                _writer.Bool(text == "true");
                break;
            case ColumnKind.Enum:
                var members = _schema.Enums[column.Type];
                var member = members.FindIndex(m => m.Key == text);
                // A number passes even if no member has it; where the text is a member's name,
                // that member's value is written.
                isRight = int.TryParse(text, CultureInfo.InvariantCulture, out var value) || member >= 0;
                _writer.Int32(member >= 0 ? members[member].Value : value);
                break;
            case ColumnKind.Struct:
                _writer.Struct(() => WriteRecord(_schema.Records[column.Type], text, place));
                break;
            default:
                _writer.String(Unquoted(text));
                break;
        }

        if (!isRight)
            Problem(place, $"{column.Name} is {text}, not {(column.Kind == ColumnKind.Enum ? MembersOf(column) : column.Type)}");
        else if (column.Target is { } target)
            CheckName(place, column.Name, target, Unquoted(text));
    }

    /// <summary>Whether there is what is named, be it in a cell or somewhere else.</summary>
    public void CheckName(string place, string what, string target, string key)
    {
        // 0 names nothing and passes. A target without any keys makes every other name a problem.
        if (key != "0" && !(_keys.TryGetValue(target, out var keys) && keys.Contains(key)))
            Problem(place, $"{what} names {target} {key}, which doesn't exist");
    }

    private string MembersOf(TableColumn column)
    {
        const int most = 12;
        var members = _schema.Enums[column.Type].ConvertAll(member => member.Key);
        return "one of " + string.Join(", ", members.Take(most)) + (members.Count > most ? " …" : "");
    }

    /// <summary>Fields in the order of the record, or each behind its name.</summary>
    private void WriteRecord(RowType record, string text, string place)
    {
        // The field that a part without a name fills. In a record of a, b and c, "b 5, 7" sets b
        // to 5, moves this on to 2 and so gives 7 to c.
        var next = 0;
        foreach (var part in Split(text, ','))
        {
            // Two words are a field with its value, or a text with a blank in it. "big tree"
            // passes as a text only if no field is called big and the next field in order is a
            // string.
            var words = part.Split(' ', 2);
            var index = record.Columns.FindIndex(c => c.Name == words[0]);
            if (words.Length == 2 && index >= 0)
            {
                WriteValue(record.Columns[index], index, words[1].Trim(), place);
                next = index + 1;
            }
            else if (words.Length == 2 && record.Columns.ElementAtOrDefault(next)?.Kind != ColumnKind.String)
            {
                Problem(place, $"{record.Name} has no field {words[0]}, but {string.Join(", ", record.Columns.Select(c => c.Name))}");
            }
            else if (next < record.Columns.Count)
            {
                WriteValue(record.Columns[next], next, part, place);
                next++;
            }
            else
            {
                Problem(place, $"\"{part}\" is too much for a {record.Name}");
            }
        }
    }

    private void WriteField(RowType record, string name, string text, string place)
    {
        var index = record.Columns.FindIndex(c => c.Name == name);
        if (index >= 0)
            WriteValue(record.Columns[index], index, text, place);
        else
            Problem(place, $"{record.Name} has no field {name}");
    }

    /// <summary>
    /// Empty parts are dropped and hold no place: in a record "1,,3" gives 3 to the second field.
    /// </summary>
    private static IEnumerable<string> Split(string text, char separator) =>
        (separator == ',' ? BetweenCommas() : BetweenSemicolons()).Split(text).Select(t => t.Trim()).Where(t => t.Length > 0);

    /// <summary>
    /// Quotes are taken off only where one pair encloses the whole text; with more of them inside,
    /// the text stays as it is.
    /// </summary>
    private static string Unquoted(string text) => text is ['"', .. var inner, '"'] && !inner.Contains('"') ? inner : text;

    /// <summary>Separators between quotes belong to the text: an even number of quotes must follow.</summary>
    [GeneratedRegex("""
        ,(?=(?:[^"]*"[^"]*")*[^"]*$)
        """)]
    private static partial Regex BetweenCommas();

    /// <summary>
    /// In a;"b;c" two quotes follow the first semicolon and one follows the second, so only the
    /// first parts the text.
    /// </summary>
    [GeneratedRegex("""
        ;(?=(?:[^"]*"[^"]*")*[^"]*$)
        """)]
    private static partial Regex BetweenSemicolons();
}

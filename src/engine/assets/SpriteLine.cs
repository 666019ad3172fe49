using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// How a bundle's sprite differs from the rule. In the file "sprites.txt" it is a line of fields parted by tabs, the name first:
/// <c>page=name</c> and <c>area=x,y,width,height</c> (pixels from the lower left) of the picture that it is cut from,
/// <c>pivot=x,y</c>, <c>border=left,bottom,right,top</c>, <c>fine=n</c> for one drawn n times as large as it is shown,
/// <c>point</c> for one that is never smoothed, and what of it moves, as <see cref="SpriteMotion"/> says.
/// </summary>
public sealed record SpriteLine(string Name)
{
    internal const string File = "sprites.txt";

    public string? Page;
    public Rect Area;
    public Vector2 Pivot = new(0, 1);
    public Vector4 Border;
    public float Fine = 1;
    public bool Point;
    public SpriteMotion? Moves;

    internal static byte[] Write(IEnumerable<SpriteLine> lines) =>
        Encoding.UTF8.GetBytes(string.Concat(lines.Select(l => l.Fields() + "\n")));

    internal static IEnumerable<SpriteLine> Read(string text) =>
        text.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select((line, index) => Parse(line.TrimEnd('\r').Split('\t'), index + 1));

    private string Fields()
    {
        var text = new StringBuilder(Name);
        if (Page != null)
            text.Append($"\tpage={Page}\tarea=").AppendJoin(',', Text(Area.X, Area.Y, Area.Width, Area.Height));
        if (Pivot != new Vector2(0, 1))
            text.Append("\tpivot=").AppendJoin(',', Text(Pivot.X, Pivot.Y));
        if (Border != default)
            text.Append("\tborder=").AppendJoin(',', Text(Border.X, Border.Y, Border.Z, Border.W));
        if (Fine != 1)
            text.Append("\tfine=").AppendJoin(',', Text(Fine));
        foreach (var (name, numbers) in Moves?.Fields() ?? [])
            text.Append($"\t{name}=").AppendJoin(',', Text(numbers));
        return text.Append(Point ? "\tpoint" : "").ToString();
    }

    private static SpriteLine Parse(string[] fields, int number)
    {
        var line = new SpriteLine(fields[0]);
        foreach (var field in fields.Skip(1))
        {
            var parts = field.Split('=', 2);
            switch (parts[0], parts[0] == "page" ? [] : Numbers(parts))
            {
                case ("page", _) when parts.Length == 2:
                    line.Page = parts[1];
                    break;
                case ("area", [var x, var y, var width, var height]):
                    line.Area = new(x, y, width, height);
                    break;
                case ("pivot", [var x, var y]):
                    line.Pivot = new(x, y);
                    break;
                case ("border", [var left, var bottom, var right, var top]):
                    line.Border = new(left, bottom, right, top);
                    break;
                case ("fine", [> 0 and var fine]):
                    line.Fine = fine;
                    break;
                case ("point", []):
                    line.Point = true;
                    break;
                case var (name, numbers) when (line.Moves ?? new()).With(name, numbers) is { } moves:
                    line.Moves = moves;
                    break;
                default:
                    throw new FormatException($"{File}:{number}: \"{field}\" is no field of a sprite");
            }
        }
        return line;
    }

    private static float[] Numbers(string[] parts) =>
        parts.Length < 2 ? []
            : [.. parts[1].Split(',').Select(n => float.TryParse(n, CultureInfo.InvariantCulture, out var value) ? value : float.NaN)
                .Where(float.IsFinite)];

    private static IEnumerable<string> Text(params float[] numbers) => numbers.Select(n => n.ToString(CultureInfo.InvariantCulture));
}

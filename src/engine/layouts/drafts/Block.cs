/*
 * Builds the text of a layout from rectangles whose size is known before their place. A Block
 * holds its width, its height and a Put delegate; Line makes one for a single node, and Flow,
 * Stack and Side combine several into a larger one. Nothing is written until someone calls Put
 * with a DraftText and a position, which passes down to the inner blocks. DraftText collects the
 * lines and keeps the indent that shows which node stands below which.
 */
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Lines of a layout file that take a rectangle; they are written when its place is known.</summary>
internal sealed record Block(float Width, float Height, Action<DraftText, float, float> Put)
{
    public static readonly Block None = new(0, 0, (_, _, _) => { });

    /// <summary>One line with what stands below it; its place counts from the upper left.</summary>
    public static Block Line(string kind, string name, float width, float height, string options = "", Action<DraftText>? inside = null) =>
        new(width, height, (text, x, y) =>
        {
            // Blocks count y downwards, the file counts it upwards, hence the minus.
            text.Line($"{kind} {Quoted(name)} {N(width)}x{N(height)} {N(x)},{N(-y)} tl", options);
            if (inside != null)
                text.Below(inside);
        });

    /// <summary>From left to right, in as many lines as the width asks for.</summary>
    public static Block Flow(IReadOnlyList<Block> blocks, float width, float gap)
    {
        var places = new List<(Block Block, float X, float Y)>();
        var (x, y, line, right) = (0f, 0f, 0f, 0f);
        foreach (var block in blocks.Where(b => b.Width > 0))
        {
            // With width 100 and gap 10, three blocks of 30 start at 0, 40 and 80; the third would
            // end at 110 and so wraps. A block at x = 0 stays, however wide it is.
            if (x > 0 && x + block.Width > width + 0.5f)
            {
                x = 0;
                y += line + gap;
                line = 0;
            }
            places.Add((block, x, y));
            right = Math.Max(right, x + block.Width);
            x += block.Width + gap;
            line = Math.Max(line, block.Height);
        }
        return places.Count == 0 ? None
            : new(right, y + line, (text, left, top) => places.ForEach(p => p.Block.Put(text, left + p.X, top + p.Y)));
    }

    /// <summary>
    /// Width 0 makes each block after the first wrap, which gives a column.
    /// </summary>
    public static Block Stack(float gap, params IEnumerable<Block> blocks) => Flow([.. blocks], 0, gap);

    public static Block Side(float gap, params IEnumerable<Block> blocks) => Flow([.. blocks], float.MaxValue, gap);

    /// <summary>In the middle of a width.</summary>
    public Block Centred(float width) =>
        Width == 0 ? this : new(Math.Max(width, Width), Height, (text, x, y) => Put(text, x + Math.Max(0, (width - Width) / 2), y));

    public static string N(float number) => number.ToString("0.#", CultureInfo.InvariantCulture);

    private static string Quoted(string name) => name.Contains(' ') || name == "fill" ? $"\"{name}\"" : name;
}

internal sealed class DraftText
{
    private readonly StringBuilder _text = new();
    private int _indent;

    public void Line(string start, string options = "") =>
        _text.Append(' ', _indent * 2).Append(start).Append(options.Length > 0 ? " " : "").Append(options).Append('\n');

    public void Below(Action<DraftText> lines)
    {
        _indent++;
        lines(this);
        _indent--;
    }

    public void Append(DraftText other) => _text.Append(other._text);

    public override string ToString() => _text.ToString();
}

using System.Text;

namespace Engine;

[Setting]
public sealed class TextStyle
{
    public float Size = 20;
    public bool Bold;
    public Color Outline;
    public float OutlineWidth;
    public SpriteSheet? Sheet;
}
public readonly record struct TextSize(float Width, float Height, int Lines);

public static class Texts
{
    private const int Kept = 8192;
    private const char Joiner = '\u2060';                                  // parts "<" from the name of a mark and takes no room

    private static readonly Dictionary<(string, float, bool, SpriteSheet?, float), TextSize> _known = [];
    private static Func<string, string> _reader = text => text;

    /// <summary>The first typeface that has a sign draws it; among equals the one that is bold, or not, as the text is.</summary>
    public static void Fonts(params Typeface[] chain)
    {
        FontChain.Set(chain);
        _known.Clear();
    }

    /// <summary>Scripts write some signs in forms of their own: the form names the glyph, or 0 for the usual one.</summary>
    public static void FormBy(Func<int, ushort> form) => FontChain.FormBy(form);

    /// <summary>A text may say the same in several languages; the reader picks what is shown.</summary>
    public static void ReadBy(Func<string, string> reader) => _reader = reader;

    /// <summary>Shows all texts anew, once the reader picks something else.</summary>
    public static void Reread()
    {
        FontChain.Forget();
        _known.Clear();
        foreach (var root in Runtime.Current.Roots)
            root.AllDown<Label>().ForEach(label => label.Repaint());       // hidden ones may be shown again
    }

    internal static string Read(string text) => _reader(text);

    public static TextSize Measure(string text, TextStyle style, float maxWidth = float.PositiveInfinity)
    {
        var key = (text, style.Size, style.Bold, style.Sheet, maxWidth);
        if (_known.TryGetValue(key, out var size))
            return size;
        if (_known.Count >= Kept)
            _known.Clear();
        return _known[key] = new TextLayout(MarkupReader.Read(text, style), style, maxWidth).Size;
    }

    /// <summary>Makes every mark that is not allowed plain text, and ends within the text what it begins.</summary>
    public static string Clean(string foreign, params string[] allowedTags)
    {
        if (foreign.AsSpan().IndexOfAny('<', '#', '\\') < 0)
            return foreign;
        var clean = new StringBuilder(foreign.Length);
        var open = new List<string>();
        // What the reader takes out may part a mark from its name until then.
        var isRead = _reader(foreign) != foreign;
        for (var at = 0; at < foreign.Length;)
        {
            var mark = foreign[at] is '<' or '#' or '\\' ? Mark.At(foreign, at) : null;
            if (mark is not { } found)
            {
                clean.Append(foreign[at]);
                if (isRead && foreign[at] is '<' or '#' or '\\')
                    clean.Append(Joiner);
                at++;
                continue;
            }
            if (Allowed(found, allowedTags, open))
                clean.Append(found.Kind == "ink" ? $"<color={found.Value}>" : foreign.Substring(at, found.Length));
            else
                clean.Append(foreign[at]).Append(Joiner).Append(foreign, at + 1, found.Length - 1);
            at += found.Length;
        }
        for (var i = open.Count - 1; i >= 0; i--)
            clean.Append("</").Append(open[i]).Append('>');
        return clean.ToString();
    }

    private static bool Allowed(Mark mark, string[] tags, List<string> open)
    {
        if (!tags.Contains(mark.Kind == "ink" ? "color" : mark.Kind))
            return false;
        if (mark.Closes)
            return open.Remove(mark.Kind);
        // Nobody would see the words, but the room that they take.
        if (mark.Kind is "color" or "ink" && MarkColors.TryGet(Mark.Word(mark.Value), out var ink) && ink.A < 1)
            return false;
        if (mark.Kind is "color" or "ink" or "size" or "link" or "so")
            open.Add(mark.Kind == "ink" ? "color" : mark.Kind);
        return true;
    }
}

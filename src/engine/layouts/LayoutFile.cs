/*
 * Parses layout text into a tree of LayoutLine and resolves what it borrows from other files. Read
 * parses one file, applies its lines as changes if it names a base, and then lets Fill replace
 * "use" lines by the cells they name. Bases and cells come through Other, which calls Read again,
 * so _depth counts the nesting. Faults go to errors, and null stands for a tree that could not be
 * read.
 */
using System.Text;

namespace Engine;

/// <summary>Reads layout files into one tree of lines, with the shared cells and base files they name.</summary>
internal sealed class LayoutFile(Func<string, string> other, List<string> errors)
{
    private const int Deepest = 12;

    private int _depth;

    public LayoutLine? Read(string file, string text)
    {
        // Files that name each other in a circle would recurse without end, so nesting beyond
        // Deepest is reported and gives null.
        if (++_depth > Deepest)
        {
            errors.Add($"{file}:1: the file uses itself");
            return null;
        }
        var (lines, sprites, basis) = Parse(file, text);
        // With a base, the root comes from that file and the lines here are changes to it. Its
        // cells are already in place, so a change can name nodes inside them.
        var root = basis == null ? lines.FirstOrDefault() : Other(basis.Name, basis.At);
        if (basis != null && root != null)
            Change(root, lines);
        else if (lines.Count != 1)
            errors.Add(lines.Count > 1 ? lines[1].At.Says("a second root") : $"{file}:1: the file is empty");
        root?.Sprites.AddRange(sprites);
        // Follows the changes, as they may have added "use" lines.
        if (root != null)
            Fill(root);
        _depth--;
        return root;
    }

    private LayoutLine? Other(string name, Origin at)
    {
        try
        {
            return Read(name, other(name));
        }
        catch (IOException)
        {
            errors.Add(at.Says($"there is no layout {name}"));
            return null;
        }
    }

    /// <summary>Puts the lines of shared cells below the lines that use them.</summary>
    private void Fill(LayoutLine line)
    {
        // Runs backwards, so that RemoveAt shifts just those children already handled.
        for (var i = line.Children.Count - 1; i >= 0; i--)
        {
            if (line.Children[i] is not { Kind: "use" } use)
                Fill(line.Children[i]);
            else if (Use(use) is { } cell)
                line.Children[i] = cell;
            else
                line.Children.RemoveAt(i);
        }
    }

    private LayoutLine? Use(LayoutLine use)
    {
        // The file is parsed anew for each use, so altering this cell leaves other uses untouched.
        if (Other(use.File, use.At) is not { } cell)
            return null;
        // Scales if the proportions agree within 3 percent. A cell of 200 x 100 used at 100 x 50
        // gives a ratio of 1 and is scaled by 0.5; at 100 x 60 the ratio is 0.83, so its box
        // changes and its contents keep their numbers.
        if (use.Size is { } size && cell.Size is { } own && Math.Abs(size.X * own.Y / (size.Y * own.X) - 1) < 0.03f)
            Scale(cell, size.Y / own.Y);
        // Comes after scaling, because the numbers on the "use" line are meant for the final size.
        Alter(cell, use);
        cell.Name = use.Name;
        cell.File = use.File;
        return cell;
    }

    /// <summary>A cell shown smaller keeps its proportions, in its numbers and not by a scale that code may reset.</summary>
    private static void Scale(LayoutLine line, float by)
    {
        if (by == 1)
            return;
        line.Size *= by;
        line.Place *= by;
        line.Fill *= by;
        // A text without a size gets one written out, so that the loop below can scale it: by 0.5
        // it becomes "size=10".
        if (line.Kind == "text" && !line.Options.Exists(o => o.StartsWith("size=", StringComparison.Ordinal)))
            line.Options.Add("size=20");
        string[] scaled = ["size", "cellSize", "space", "Gap", "Gaps", "Cell", "Margin"];
        // Rewrites options such as "cellSize=80,60" to "cellSize=40,30" for 0.5. Values that are
        // not all numbers stay. The invariant format keeps a decimal comma from looking like a
        // separator.
        for (var i = 0; i < line.Options.Count; i++)
            if (line.Options[i].Split('=', 2) is [var field, var value] && scaled.Contains(field)
                && LayoutLine.Numbers(value) is { } numbers)
                line.Options[i] =
                    FormattableString.Invariant($"{field}={string.Join(',', numbers.Select(n => FormattableString.Invariant($"{n * by:0.##}")))}");
        line.Children.ForEach(c => Scale(c, by));
    }

    private void Change(LayoutLine root, List<LayoutLine> changes)
    {
        foreach (var change in changes)
        {
            // A plain line is added below the root, and a "." without a name alters the root
            // itself. Names are sought among the descendants, depth first, and the first match is
            // taken.
            if (change.Kind is not ("." or "delete"))
                root.Children.Add(change);
            else if (change.Name.Length == 0)
                root.Take(change);
            else if (root.Children.Select(c => c.Find(change.Name)).FirstOrDefault(c => c != null) is not { } found)
                errors.Add(change.At.Says($"there is no node {change.Name}"));
            else if (change.Kind == ".")
                Alter(found, change);
            else
                Remove(root, found);
        }
    }

    /// <summary>A line with those below it, which may be changes as well.</summary>
    private void Alter(LayoutLine line, LayoutLine change)
    {
        // Detached first, because Take would append them as plain children, whereas Change also
        // carries out "." and "delete" among them.
        var below = change.Children;
        change.Children = [];
        line.Take(change);
        Change(line, below);
    }

    private static void Remove(LayoutLine from, LayoutLine line)
    {
        // Compares by reference, so another line with the same name is not removed.
        if (!from.Children.Remove(line))
            from.Children.ForEach(c => Remove(c, line));
    }

    private (List<LayoutLine> Lines, List<SpriteRow> Sprites, LayoutLine? Basis) Parse(string file, string text)
    {
        // The stack holds the open lines with rising indents; its top is the parent of the next
        // deeper line.
        var (roots, sprites, above) = (new List<LayoutLine>(), new List<SpriteRow>(), new Stack<(int Indent, LayoutLine Line)>());
        LayoutLine? basis = null;
        string? list = null;
        var number = 0;
        foreach (var raw in text.Split('\n'))
        {
            var at = new Origin(file, ++number);
            var words = Words(raw, at);
            // Blank and comment lines are skipped after counting, so reported numbers match the
            // file.
            if (words.Count == 0)
                continue;
            var indent = raw.TakeWhile(c => c == ' ').Count();
            // From here on lines are read as sprite rows until another "sprites" line changes the
            // list, so nodes have to stand before it.
            if (indent == 0 && words[0] == "sprites")
                list = words.ElementAtOrDefault(1) ?? "";
            else if (list != null)
                sprites.AddRange(SpriteText.Read(list, words, at, errors));
            else if (indent == 0 && words[0] == "base" && words.Count == 2)
                basis = new(at, "base") { Name = words[1] };
            else
            {
                // With indents 0, 2, 4, 2 the last line pops 4 and 2 and lands below the first.
                while (above.Count > 0 && above.Peek().Indent >= indent)
                    above.Pop();
                // A root has no name on its line. Below a base, the outermost lines are changes
                // and do name their node, so "base" must come first.
                var line = Line(words, at, root: above.Count == 0 && basis == null);
                (above.Count == 0 ? roots : above.Peek().Line.Children).Add(line);
                above.Push((indent, line));
            }
        }
        return (roots, sprites, basis);
    }

    private LayoutLine Line(List<string> words, Origin at, bool root)
    {
        var (kind, rest) = (words[0], words.Skip(1).ToList());
        // Brings short forms to one shape: ".Row" becomes "." and "Row", "+Image" becomes "+" and
        // "Image". A lone "." gets "." as its name, which Read turns into an empty one; without
        // it, ". 10,20" would take 10,20 for a name and not for a place.
        if (kind.Length > 1 && kind[0] == '.')
            (kind, rest) = (".", [kind[1..], .. rest]);
        else if (kind == "." && rest.Count > 0)
            rest.Insert(0, ".");
        else if (kind == "delete" && rest is [['.', .. var name]])
            rest = [name];
        else if (kind.Length > 1 && kind[0] == '+')
            (kind, rest) = ("+", [kind[1..], .. rest]);
        if (kind is "use" or "+" or "delete" && rest.Count == 0)
            errors.Add(at.Says($"{kind} what?"));
        var line = new LayoutLine(at, kind);
        if (kind == "use" && rest.Count > 0)
        {
            // The file name comes off first, so that Read finds the node's name next.
            line.File = rest[0];
            rest.RemoveAt(0);
        }
        line.Read(rest, named: !root);
        return line;
    }

    /// <summary>Parts a line at its blanks; quotes keep blanks together, a word that begins with "#" ends it.</summary>
    private List<string> Words(string line, Origin at)
    {
        var (words, word, quoted) = (new List<string>(), new StringBuilder(), false);
        // The added blank ends the last word. Inside an open quote it is appended instead, so that
        // word is dropped and the fault below reported.
        foreach (var c in line.TrimEnd('\r') + ' ')
        {
            // A "#" within a word is kept, as in "color=#FFE8A8".
            if (c == '#' && word.Length == 0 && !quoted)
                break;
            if (c == '"')
                quoted = !quoted;
            if (c is not (' ' or '\t') || quoted)
                word.Append(c);
            else if (word.Length > 0)
            {
                words.Add(word.ToString());
                word.Clear();
            }
        }
        if (quoted)
            errors.Add(at.Says("a quote is not closed"));
        return words;
    }
}

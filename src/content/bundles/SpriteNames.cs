using System.Text.RegularExpressions;

namespace Content;

/// <summary>Finds the interface sprites that layout files and the list sprites.txt name.</summary>
internal static partial class SpriteNames
{
    /// <summary>A bundle at the start of a line, then its sprites, on further lines too; "7=🎲" also says what the picture shows.</summary>
    public static void Listed(string file, Action<string, string, string> add)
    {
        string bundle = "";
        foreach (string line in File.ReadLines(file).Where(l => !l.StartsWith('#')))
        {
            var words = Words(line);
            if (words.Count > 0 && !char.IsWhiteSpace(line[0]))
                (bundle, words) = (words[0], words[1..]);
            foreach (string word in words)
                if (word.Split('=', 2) is [var sprite, var art])
                    add(bundle, sprite, art);
                else
                    Range(word, name => add(bundle, name, ""));
        }
    }

    /// <summary>In a layout a sprite stands as "bundle/sprite" at an image, or as
    /// "slots=sprite" behind its bundle in the part "sprites".</summary>
    public static void OfLayout(string file, Action<string, string> add)
    {
        bool table = false;
        foreach (string line in File.ReadLines(file))
        {
            var words = Words(line);
            if (words.Count == 0)
                continue;
            table = char.IsWhiteSpace(line[0]) ? table : words[0] == "sprites";
            if (!table)
                foreach (string[] direct in words.Where(w => !w.Contains('=')).Select(w => w.Split('/'))
                    .Where(w => w.Length == 2 && Bundle().IsMatch(w[0])))
                    add(direct[0], direct[1]);
            else if (words[0] != "sprites")
                foreach (string row in words.Skip(1).Where(w => Slots().IsMatch(w)))
                    add(words[0], row[(row.IndexOf('=') + 1)..]);
        }
    }

    /// <summary>"chat_1..32" stands for 32 names.</summary>
    private static void Range(string word, Action<string> add)
    {
        if (Row().Match(word) is not { Success: true } m)
        {
            add(word);
            return;
        }
        for (int i = int.Parse(m.Groups[2].Value); i <= int.Parse(m.Groups[3].Value); i++)
            add(m.Groups[1].Value + i.ToString(m.Groups[2].Value.Length > 1 ? new string('0', m.Groups[2].Length) : "0"));
    }

    private static List<string> Words(string line) => [.. Word().Matches(line.Split(" #")[0]).Select(m => m.Value.Replace("\"", ""))];

    /// <summary>Quotes hold names with blanks together, also behind an equals sign.</summary>
    [GeneratedRegex("""(?:[^\s"]|"[^"]*")+""")]
    private static partial Regex Word();

    [GeneratedRegex(@"^(.*?)(\d+)\.\.(\d+)$")]
    private static partial Regex Row();

    [GeneratedRegex(@"^\d+([,-]\d+)*=.")]
    private static partial Regex Slots();

    [GeneratedRegex("^[A-Za-z][A-Za-z0-9_ ]+$")]
    private static partial Regex Bundle();
}

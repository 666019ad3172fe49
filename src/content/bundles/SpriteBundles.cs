using System.Text.RegularExpressions;
using Art;

namespace Content;

/// <summary>A picture for every interface sprite that a layout or the list sprites.txt names, drawn by its name.</summary>
internal static partial class SpriteBundles
{
    private static readonly string Program = Key.Program("art/", "bundles/SpriteBundles", "build/Parcel");

    public static IEnumerable<BundleJob> Jobs(string source, IEnumerable<string> layouts)
    {
        var bundles = new SortedDictionary<string, SortedSet<string>>(StringComparer.Ordinal);
        void Add(string bundle, string sprite)
        {
            if (!bundles.TryGetValue(bundle, out var names))
                bundles[bundle] = names = new(StringComparer.OrdinalIgnoreCase);
            names.Add(sprite);
        }
        Listed(File.ReadLines(Path.Combine(source, "art", "sprites.txt")), Add);
        foreach (string layout in layouts)
            Named(File.ReadLines(layout), Add);
        return bundles.Select(b => new BundleJob(b.Key.ToLowerInvariant(), Key.Of([Program, .. b.Value]), () =>
        {
            var parcel = new Parcel();
            foreach (var (name, picture) in b.Value.AsParallel().Select(n => (n, SpritePainter.Draw(n))))
                parcel.Sprite(name, picture, Rules.Size(Rules.For(name).Kind).Border);
            return parcel;
        }, 1 + b.Value.Count / 20));
    }

    private static void Listed(IEnumerable<string> lines, Action<string, string> add)
    {
        string bundle = "";
        foreach (string line in lines.Where(l => !l.StartsWith('#')))
        {
            var words = Words(line);
            if (words.Count > 0 && !char.IsWhiteSpace(line[0]))
                (bundle, words) = (words[0], words[1..]);
            words.ForEach(w => add(bundle, w));
        }
    }

    /// <summary>In a layout a sprite stands as "bundle/sprite" at an image, or as "slots=sprite" behind its bundle in the part "sprites".</summary>
    private static void Named(IEnumerable<string> lines, Action<string, string> add)
    {
        bool table = false;
        foreach (string line in lines)
        {
            var words = Words(line);
            if (words.Count == 0)
                continue;
            table = char.IsWhiteSpace(line[0]) ? table : words[0] == "sprites";
            if (!table)
                foreach (string[] direct in words.Where(w => !w.Contains('=')).Select(w => w.Split('/')).Where(w => w.Length == 2 && Bundle().IsMatch(w[0])))
                    add(direct[0], direct[1]);
            else if (words[0] != "sprites")
                foreach (string row in words.Skip(1).Where(w => Slots().IsMatch(w)))
                    add(words[0], row[(row.IndexOf('=') + 1)..]);
        }
    }

    private static List<string> Words(string line) => [.. Word().Matches(line.Split(" #")[0]).Select(m => m.Value.Replace("\"", ""))];

    /// <summary>Quotes hold names with blanks together, also behind an equals sign.</summary>
    [GeneratedRegex("""(?:[^\s"]|"[^"]*")+""")]
    private static partial Regex Word();

    [GeneratedRegex(@"^\d+(,\d+)*=.")]
    private static partial Regex Slots();

    [GeneratedRegex("^[A-Za-z][A-Za-z0-9_ ]+$")]
    private static partial Regex Bundle();
}

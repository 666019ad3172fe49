using System.Text.RegularExpressions;

namespace Content;

/// <summary>The layout files: one bundle for each window, with the shared cells that it uses.</summary>
internal static partial class LayoutBundles
{
    public static IEnumerable<BundleJob> Jobs(IReadOnlyList<string> layouts)
    {
        var files = layouts.ToDictionary(f => Path.GetFileNameWithoutExtension(f), StringComparer.OrdinalIgnoreCase);
        foreach (var (name, file) in files)
        {
            var parts = With(file, files);
            var prefix = name.StartsWith("HUD", StringComparison.Ordinal) ? "" : "ui";
            yield return new($"{prefix}{name}".ToLowerInvariant(), Stamp.Of(parts.Select(p => Path.GetFileName(p) + Stamp.File(p))), () =>
            {
                var parcel = new Parcel();
                parts.ForEach(p => parcel.File(Path.GetFileName(p), File.ReadAllBytes(p)));
                return parcel;
            });
        }
    }

    /// <summary>The numbers of texts that layouts name, each with its place.</summary>
    public static IEnumerable<(string Place, string Text)> Texts(IEnumerable<string> layouts) =>
        from layout in layouts
        from line in File.ReadLines(layout).Index()
        from text in TextNumber().Matches(line.Item)
        select ($"{layout}:{line.Index + 1}", text.Groups[1].Value);

    [GeneratedRegex(@"\bLongId=(\d+)")]
    private static partial Regex TextNumber();

    /// <summary>A file, then those it names with "use" and "base", and theirs; and the key frames of what moves in them.</summary>
    private static List<string> With(string file, Dictionary<string, string> files)
    {
        const string clips = "Clips=";
        List<string> parts = [file];
        for (int i = 0; i < parts.Count; i++)
            foreach (string[] words in File.ReadLines(parts[i]).Select(l => l.Split(' ', StringSplitOptions.RemoveEmptyEntries)))
            {
                if (words is ["use" or "base", var other, ..] && files.TryGetValue(other, out string? path) && !parts.Contains(path))
                    parts.Add(path);
                parts.AddRange(words.Where(w => w.StartsWith(clips, StringComparison.Ordinal))
                    .Select(w => Path.Combine(Path.GetDirectoryName(file)!, w[clips.Length..] + ".clips")).Except(parts).ToList());
            }
        return parts;
    }
}

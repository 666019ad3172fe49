namespace Content;

/// <summary>The layout files: one bundle for each window, with the shared cells that it uses.</summary>
internal static class LayoutBundles
{
    public static IEnumerable<BundleJob> Jobs(IReadOnlyList<string> layouts)
    {
        var files = layouts.ToDictionary(f => Path.GetFileNameWithoutExtension(f), StringComparer.OrdinalIgnoreCase);
        foreach (var (name, file) in files)
        {
            var parts = With(name, files);
            yield return new($"ui{name}".ToLowerInvariant(), Key.Of(parts.Select(p => p + Key.File(files[p]))), () =>
            {
                var parcel = new Parcel();
                parts.ForEach(p => parcel.File(p + ".ui", File.ReadAllBytes(files[p])));
                return parcel;
            });
        }
    }

    /// <summary>A file, then those it names with "use" and "base", and theirs.</summary>
    private static List<string> With(string name, Dictionary<string, string> files)
    {
        List<string> parts = [name];
        for (int i = 0; i < parts.Count; i++)
            foreach (string[] words in File.ReadLines(files[parts[i]]).Select(l => l.Split(' ', StringSplitOptions.RemoveEmptyEntries)))
                if (words is ["use" or "base", var other, ..] && files.ContainsKey(other) && !parts.Contains(other, StringComparer.OrdinalIgnoreCase))
                    parts.Add(other);
        return parts;
    }
}

namespace Content;

/// <summary>
/// Another edition of the game has each window and each picture under a name of its own, with its ending: "UIHome_qe".
/// Where it brings no layout for a window, that looks as in the plain game.
/// </summary>
internal static class EditionBundles
{
    public static IEnumerable<BundleJob> Jobs(IReadOnlyList<BundleJob> plain, IEnumerable<string> layouts)
    {
        var names = layouts.Select(file => Path.GetFileNameWithoutExtension(file)).ToHashSet(StringComparer.OrdinalIgnoreCase);
        var windows = plain.DistinctBy(job => job.Name).ToDictionary(job => job.Name);
        foreach (string edition in names.Select(Ending).Where(ending => ending != "").Distinct())
        {
            foreach (string name in names.Where(name => Ending(name) == "" && !names.Contains(name + edition)))
            {
                var job = windows[$"ui{name}".ToLowerInvariant()];
                yield return new(job.Name + edition, job.Key, () => job.Make().Text($"{name}{edition}.ui", $"base {name}\n"));
            }

            foreach (var job in plain.Where(job => job.Name.StartsWith("uispr_", StringComparison.Ordinal) || job.Name is "headicon" or "headicon1"))
                yield return job with { Name = job.Name + edition, Like = job.Name };
        }
    }

    private static string Ending(string name) => name.LastIndexOf('_') is > 0 and var at ? name[at..] : "";
}

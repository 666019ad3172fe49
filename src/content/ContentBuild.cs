namespace Content;

public enum ContentSet
{
    /// <summary>Tables, layouts and maps without a single picture or sound.</summary>
    Data,
    /// <summary>Data and the pictures of the interface and of the few figures and maps that most tests show.</summary>
    Small,
    All,
    /// <summary>Of all bundles those that the way to the town opens. The others follow with <see cref="All"/>.</summary>
    Town,
}

/// <summary>Turns the sources of the sample world into the bundles that the client ships.</summary>
public static class ContentBuild
{
    /// <param name="source">The folder with tables, maps, layouts and texts.</param>
    /// <param name="output">The client's folder of shipped bundles.</param>
    /// <param name="progress">Hears one line for each step and for everything that is missing.</param>
    /// <param name="set">How much of it; tests are content with less.</param>
    /// <param name="orders">Whoever uses the folder already, and may need some bundles before others.</param>
    /// <returns>How many bundles had to be made or taken from the cache.</returns>
    public static int Run(string source, string output, Action<string>? progress = null,
        ContentSet set = ContentSet.All, Orders? orders = null)
    {
        var say = progress ?? (_ => { });
        source = Path.GetFullPath(source);
        if (Stands(source, output, set))
            return 0;
        // Many wait for a picture that another is drawing, which is drawn by many itself. Not at the side of a game, which needs room.
        if (orders?.LeaveOthers == null)
            ThreadPool.SetMinThreads(4 * Environment.ProcessorCount, 1);
        var workshop = new Workshop(source, set, say);
        var store = new BundleStore(workshop.Cache, output, say, orders);
        var jobs = workshop.Jobs();
        var state = workshop.HasFaults ? "" : State(source, set);          // so that every start tells them until they are mended
        return store.Fill(jobs, state, set == ContentSet.Town ? workshop.IsOnTheWay : null, workshop.TurnOf);
    }

    /// <summary>Makes a bundle anew that turned out to be damaged inside.</summary>
    public static void Renew(string source, string output, string bundle, Action<string> progress)
    {
        new BundleStore(new Workshop(Path.GetFullPath(source), ContentSet.Town, progress).Cache, output, progress).Discard(bundle);
        Run(source, output, progress, ContentSet.Town);
    }

    /// <summary>Whether the folder was filled from these sources and is complete.</summary>
    public static bool Stands(string source, string output, ContentSet set = ContentSet.All) =>
        BundleStore.Holds(output, Task.Run(() => State(Path.GetFullPath(source), set)));

    /// <summary>The bundles that the way to the town doesn't need and that aren't made yet; none where nobody knows.</summary>
    public static string[]? Left(string output) => BundleStore.Left(output);

    /// <summary>Changes with every source file and with this program; while it stands, nothing need be read.</summary>
    private static string State(string source, ContentSet set) =>
        Stamp.Of(new DirectoryInfo(source).EnumerateFiles("*", SearchOption.AllDirectories)
            .Select(f => $"{f.FullName} {f.Length} {f.LastWriteTimeUtc.Ticks}").Order(StringComparer.Ordinal)
            .Prepend($"{set} {typeof(ContentBuild).Module.ModuleVersionId}"));
}

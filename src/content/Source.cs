namespace Content;

/// <summary>Where the sources of the sample world lie: above the program, as long as it runs from the solution's folder.</summary>
public static class Source
{
    private static readonly string? _folder = Find();

    /// <summary>Players have the program without its sources, but with everything made.</summary>
    public static bool IsHere => _folder != null;

    public static string Build => Path.Combine(Folder, "build");
    public static string Content => Path.Combine(Folder, "content");

    /// <summary>The folder that holds the solution.</summary>
    public static string Folder =>
        _folder ?? throw new DirectoryNotFoundException("That needs the sources of the game, and they aren't here.");

    private static string? Find()
    {
        for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
        {
            if (File.Exists(Path.Combine(folder, "QuorvaneArena.slnx")))
                return folder;
        }

        return null;
    }
}

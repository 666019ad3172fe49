namespace Play;

/// <summary>Where the sources of the sample world lie: above the program, as long as it runs from the solution's folder.</summary>
internal static class Source
{
    public static string Build => Path.Combine(Path.GetDirectoryName(Content)!, "build");

    public static string Content
    {
        get
        {
            for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            {
                if (File.Exists(Path.Combine(folder, "QuorvaneArena.slnx")))
                    return Path.Combine(folder, "content");
            }

            throw new DirectoryNotFoundException("The program runs outside the folder that it was built in.");
        }
    }
}

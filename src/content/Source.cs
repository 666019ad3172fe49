namespace Content;

/// <summary>Where the sources of the sample world lie: above the program, as long as it runs from the solution's folder.</summary>
public static class Source
{
    public static string Build => Path.Combine(Folder, "build");
    public static string Content => Path.Combine(Folder, "content");

    /// <summary>The folder that holds the solution.</summary>
    public static string Folder
    {
        get
        {
            for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            {
                if (File.Exists(Path.Combine(folder, "QuorvaneArena.slnx")))
                    return folder;
            }

            throw new DirectoryNotFoundException("The program runs outside the folder that it was built in.");
        }
    }
}

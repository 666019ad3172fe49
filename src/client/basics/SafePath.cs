namespace Client;

public static class SafePath
{
    /// <summary>The path of a file that foreign data names, or none when it leads out of the folder.</summary>
    public static string? Under(string folder, string name)
    {
        if (name.Length == 0 || name.Contains('\0'))
            return null;
        var root = Path.GetFullPath(folder).TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        return path.StartsWith(root, StringComparison.Ordinal) && path.Length > root.Length ? path : null;
    }
}

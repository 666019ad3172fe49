namespace Data;

/// <summary>Settings from a file beside the program: one "name=value" a line.</summary>
public static class SettingsFile
{
    /// <summary>Empty if the file doesn't name it.</summary>
    public static string Read(string file, string name)
    {
        var path = Path.Combine(AppContext.BaseDirectory, file);
        var lines = File.Exists(path) ? File.ReadLines(path) : [];
        return lines.FirstOrDefault(line => line.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..].Trim() ?? "";
    }
}

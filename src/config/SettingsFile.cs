namespace Data;

/// <summary>Settings from a file beside the program: one "name=value" a line.</summary>
public static class SettingsFile
{
    /// <summary>Empty if the file doesn't name it.</summary>
    public static string Read(string file, string name) => All(file).FirstOrDefault(line => line.Name == name).Value ?? "";

    /// <summary>Blanks around either mean nothing, and a line that begins with no letter is a remark.</summary>
    public static IEnumerable<(string Name, string Value)> All(string file)
    {
        var path = Path.Combine(AppContext.BaseDirectory, file);
        var lines = (File.Exists(path) ? File.ReadLines(path) : []).Select(line => line.Split('=', 2, StringSplitOptions.TrimEntries));
        return lines.Where(line => line[0] != "" && char.IsLetter(line[0][0])).Select(line => (line[0], line.ElementAtOrDefault(1) ?? ""));
    }
}

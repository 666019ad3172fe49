namespace Client;

/// <summary>Settings of the developer tools, from the file beside the program: one "name=value" a line.</summary>
public static class GMSettings
{
    public const string File = "gm.settings";

    public static string Get(string name)
    {
        var path = Path.Combine(AppContext.BaseDirectory, File);
        var lines = System.IO.File.Exists(path) ? System.IO.File.ReadLines(path) : [];
        return lines.FirstOrDefault(line => line.StartsWith(name + "=", StringComparison.Ordinal))?[(name.Length + 1)..] ?? "";
    }
}

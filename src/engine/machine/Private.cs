namespace Engine;

/// <summary>Small files that only the user may read, replaced as a whole or not at all.</summary>
internal static class Private
{
    public static void Write(string path, string text)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

        var temp = path + ".new";
        File.Delete(temp);
        using (var writer = new StreamWriter(temp, options))
            writer.Write(text);
        File.Move(temp, path, overwrite: true);
    }
}

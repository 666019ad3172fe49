using System.Security.Cryptography;
using System.Text;

namespace Content;

/// <summary>Stamps under which finished work is kept: hashes of the drawing programs and of the words they are given.</summary>
internal static class Stamp
{
    private static readonly Lazy<SortedDictionary<string, string>> _programs = new(() =>
    {
        var assembly = typeof(Stamp).Assembly;
        var found = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (string name in assembly.GetManifestResourceNames())
        {
            using var text = assembly.GetManifestResourceStream(name)!;
            found[name.Replace('\\', '/')] = Convert.ToHexString(SHA256.HashData(text), 0, 12);
        }
        return found;
    });

    /// <summary>The state of all program files whose path begins with one of the given ones.</summary>
    public static string Program(params string[] paths) =>
        Of(_programs.Value.Where(p => paths.Any(f => p.Key.StartsWith(f, StringComparison.Ordinal))).Select(p => p.Value));

    public static string Of(params IEnumerable<string> parts) =>
        Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', parts))), 0, 12);

    public static string File(string path)
    {
        using var bytes = System.IO.File.OpenRead(path);
        return Convert.ToHexString(SHA256.HashData(bytes), 0, 12);
    }
}

/*
 * Collects independent helpers: conversions between enumeration values, names and numbers, a
 * shuffle, file reading and replacing, and a filter that masks listed words. The filter goes
 * through the words one by one, lets Find locate each and covers what was found before it searches
 * further on.
 */
using System.Text.RegularExpressions;

namespace Client;

/// <summary>Values of enumerations as names and numbers.</summary>
public static class EnumTools
{
    private const int None = -999999999;

    /// <summary>
    /// A value without a name of its own gives None, which also holds for unnamed combinations of
    /// flags.
    /// </summary>
    public static int EnumTypeConvertInt<T>(T value) where T : struct, Enum => Enum.IsDefined(value) ? Convert.ToInt32(value) : None;
    public static string EnumTypeConvertString<T>(T value) where T : struct, Enum => Enum.GetName(value) ?? "";
    public static string? GetEnumName<T>(int value) where T : struct, Enum => Enum.GetName(Of<T>(value));
    /// <summary>
    /// The name is checked first because Enum.Parse also accepts numbers such as "3", which would
    /// pass as names. Case matters.
    /// </summary>
    public static int? GetEnumValue<T>(string name)
        where T : struct, Enum => Enum.GetNames<T>().Contains(name) ? Convert.ToInt32(Enum.Parse<T>(name)) : null;
    public static List<int> GetEnumValues<T>() where T : struct, Enum => [.. Enum.GetValues<T>().Select(v => Convert.ToInt32(v))];
    /// <summary>
    /// An unknown number gives the value 0, which needn't have a name either: 99 as ETextSize
    /// becomes 0, and no size has that number.
    /// </summary>
    public static T ValueConvertEnumType<T>(int value) where T : struct, Enum => Enum.IsDefined(Of<T>(value)) ? Of<T>(value) : default;

    private static T Of<T>(int value) where T : struct, Enum => (T)Enum.ToObject(typeof(T), value);
}

public static partial class Common
{
    public static List<T> RandomSortList<T>(List<T> list)
    {
        var mixed = new List<T>(list.Count);
        // The bound is one more than the count so that an item can also land behind the last. The
        // given list stays as it was.
        list.ForEach(item => mixed.Insert(Rng.Int(0, mixed.Count + 1), item));
        return mixed;
    }

    /// <summary>
    /// Unlike $, \z doesn't accept a line break at the end. The empty string fails as well.
    /// </summary>
    [GeneratedRegex(@"^[A-Za-z0-9]+\z")]
    private static partial Regex LettersAndDigits();
}

/// <summary>Files of the makers' editors.</summary>
public partial class FileTool : SingletonTemplate<FileTool>
{
    public readonly string charRootPath = Path.Combine(Device.ToolFolder, "Texture", "Charactor"),
        charFxRootPath = Path.Combine(Device.ToolFolder, "CharFx");

    public string LoadTextAsset(string path) => File.ReadAllText(path);

    /// <summary>A file that is there stays until the new one is whole.</summary>
    public static void Replace(string path, byte[] content)
    {
        // The path has to contain a folder, because CreateDirectory throws on the empty name that
        // a bare file name leaves.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path + ".new", content);
        File.Move(path + ".new", path, overwrite: true);
    }
}

/// <summary>Replaces forbidden words, also when a few signs stand between their letters.</summary>
public class WordFilter : SingletonTemplate<WordFilter>
{
    public static string[]? s_filters;

    public static bool filter(string content, out string result, int depth, bool checkOnly, bool trim, string replacement)
    {
        // With checkOnly the result stays the content, trimmed if asked, since the search ends
        // before anything is replaced.
        result = trim ? content.Trim() : content;
        var isFound = false;
        foreach (var pattern in (s_filters ?? []).Select(word => replacement.Length == 0 ? word : word.Replace(replacement, ""))
            .Where(p => p.Length > 0))
        {
            // What has been replaced is not searched again, or a replacement could match its own word for ever.
            for (var from = 0; Find(result, pattern, depth, from) is var (first, last);)
            {
                isFound = true;
                if (checkOnly)
                    return true;
                // Signs between the letters are covered too, with one replacement for each
                // character: "b-a-d" becomes five of them. An empty replacement cuts the span out.
                var covered = string.Concat(Enumerable.Repeat(replacement, last - first + 1));
                result = result[..first] + covered + result[(last + 1)..];
                from = first + covered.Length;
            }
        }

        return isFound;
    }

    private static (int First, int Last)? Find(string content, string pattern, int depth, int from)
    {
        var (first, last) = (-1, from - 1);
        foreach (var sign in pattern)
        {
            var at = last + 1 >= content.Length ? -1 : content.IndexOf($"{sign}", last + 1, StringComparison.OrdinalIgnoreCase);
            // At most depth other characters may stand between two letters. In "b-a-d" the letters
            // are 2 apart, which passes with depth 1 and fails with depth 0.
            if (at < 0 || (first >= 0 && at - last > depth + 1))
                return null;
            (first, last) = (first < 0 ? at : first, at);
        }

        return (first, last);
    }
}

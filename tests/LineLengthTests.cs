/*
 * Scans the C# files under src, tests and benchmarks and fails with the path and number of each
 * line that breaks a rule of layout. Places finds the files and words the results; each test hands
 * it a function that turns the lines of one file into line numbers counted from 1.
 */
using System.Text.RegularExpressions;

namespace Tests;

public partial class LineLengthTests
{
    private const int Most = 140, MostBesideTexts = 100;

    /// <summary>Texts may be longer: broken in two they could no longer be searched for.</summary>
    [Fact]
    public void LinesAreReadAtAGlance() => Assert.Empty(Places(TooLong));

    [Fact]
    public void LinesSetTwoThingsAtMost() =>
        Assert.Empty(Places(lines => Enumerable.Range(0, lines.Length).Where(i => Heap().IsMatch(lines[i])).Select(i => i + 1)));

    private static IEnumerable<string> Places(Func<string[], IEnumerable<int>> find)
    {
        var root = Path.GetDirectoryName(Content.Source.Content)!;
        return new[] { "src", "tests", "benchmarks" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories))
            .Where(file => !Built().IsMatch(file))
            .SelectMany(file => find(File.ReadAllLines(file)).Select(line => $"{Path.GetRelativePath(root, file)}:{line}"));
    }

    private static IEnumerable<int> TooLong(string[] lines)
    {
        var isText = false;
        for (var i = 0; i < lines.Length; i++)
        {
            // A line of 150 characters passes if a text of 60 in it leaves 90, since up to 100 may
            // remain.
            if (!isText && lines[i].Length > Most && Texts().Replace(lines[i], "").Length > MostBesideTexts)
                yield return i + 1;
            // An even number of parts means an odd number of triple quotes, so a raw text begins
            // or ends here; one that does both changes nothing.
            isText ^= lines[i].Split("\"\"\"").Length % 2 == 0;
        }
    }

    /// <summary>Three targets or more that are given their values side by side; one value may be taken apart.</summary>
    [GeneratedRegex(@"(^\s*|=> )\(([^()=]+,){2,}[^()=]*\) = \(")]
    private static partial Regex Heap();

    [GeneratedRegex("\".*\"")]
    private static partial Regex Texts();

    [GeneratedRegex(@"[\\/](bin|obj)[\\/]")]
    private static partial Regex Built();
}

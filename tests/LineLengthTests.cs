using System.Text.RegularExpressions;

namespace Tests;

public partial class LineLengthTests
{
    private const int Most = 140, MostBesideTexts = 100;

    /// <summary>Texts may be longer: broken in two they could no longer be searched for.</summary>
    [Fact]
    public void LinesAreReadAtAGlance()
    {
        var root = Path.GetDirectoryName(Content.Source.Content)!;
        var files = new[] { "src", "tests", "benchmarks" }.SelectMany(folder =>
            Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories));
        var tooLong = files.Where(file => !Built().IsMatch(file))
            .SelectMany(file => TooLong(File.ReadAllLines(file)).Select(line => $"{Path.GetRelativePath(root, file)}:{line}"));

        Assert.Empty(tooLong);
    }

    private static IEnumerable<int> TooLong(string[] lines)
    {
        var isText = false;
        for (var i = 0; i < lines.Length; i++)
        {
            if (!isText && lines[i].Length > Most && Texts().Replace(lines[i], "").Length > MostBesideTexts)
                yield return i + 1;
            isText ^= lines[i].Split("\"\"\"").Length % 2 == 0;
        }
    }

    [GeneratedRegex("\".*\"")]
    private static partial Regex Texts();

    [GeneratedRegex(@"[\\/](bin|obj)[\\/]")]
    private static partial Regex Built();
}

/*
 * Builds the edited tables once for all tests of the class, then checks that they have no
 * problems, can be read back and say the same in both scripts.
 */
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>The tables that people edit, as they lie in the repository.</summary>
public partial class SampleTablesTests
{
    private static readonly TableText _tables = TableText.Build(Folder());

    private static string Folder()
    {
        // Climbs from the program's own folder towards the root, where GetDirectoryName gives null
        // and ends the search.
        for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
        {
            if (Directory.Exists(Path.Combine(folder, "content", "tables")))
                return Path.Combine(folder, "content", "tables");
        }

        throw new DirectoryNotFoundException("content/tables");
    }

    [Fact]
    public void TheyHoldNoFault()
    {
        Assert.Empty(_tables.Problems);
        Assert.Equal(1, Configs.Read(_tables.Bytes).GetConfig().normalSpeed);
    }

    [Fact]
    public void EveryTextStandsInBothScriptsWithTheSamePlaces()
    {
        foreach (var text in Configs.Read(_tables.Bytes).NewLanguagePublic)
        {
            Assert.True(text.StrTn != "" && text.StrCn != "", $"Text {text.ID} lacks a script");
            // Sorted, because the two scripts may order their places differently; but {0} twice in
            // one and once in the other fails.
            Assert.Equal(Places().Matches(text.StrTn).Select(m => m.Value).Order(), Places().Matches(text.StrCn).Select(m => m.Value).Order());
        }
    }

    [GeneratedRegex(@"\{[^}]*\}|<[^>]*>")]
    private static partial Regex Places();
}

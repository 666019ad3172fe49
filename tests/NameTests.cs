/*
 * Reads the sources under src as text, pairs the types with the namespace of their file and fails
 * for a name that occurs in several namespaces.
 */
using System.Text.RegularExpressions;

namespace Tests;

public partial class NameTests
{
    /// <summary>Whoever looks for a name finds one thing.</summary>
    [Fact]
    public void NoTwoTypesShareAName()
    {
        // Only distinct namespaces count, so a partial type spread over several files passes.
        var shared =
            from file in Directory.EnumerateFiles(Path.Combine(Content.Source.Folder, "src"), "*.cs", SearchOption.AllDirectories)
            let code = File.ReadAllText(file)
            from type in Declaration().Matches(code)
            group Room().Match(code).Value by type.Groups[1].Value into rooms
            where rooms.Distinct().Count() > 1
            select $"{rooms.Key} in {string.Join(", ", rooms.Distinct())}";

        Assert.Empty(shared);
    }

    [GeneratedRegex(@"(?<=^namespace )[\w.]+", RegexOptions.Multiline)]
    private static partial Regex Room();

    /// <summary>
    /// Indented, nested types do not match. The lookahead keeps a record struct from being listed
    /// as "struct".
    /// </summary>
    [GeneratedRegex(@"^(?:public|internal) [\w ]*\b(?:class|struct|record|interface|enum) (?!struct|class)(\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();
}

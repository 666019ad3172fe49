/*
 * Writes two tables of 10,000 made-up rows each into a temporary folder, builds them together with
 * the sample tables into one block of bytes, and times Configs.Read on it. Writing and building
 * come before the timed call and don't count.
 */
using Data;

namespace Benchmarks;

/// <summary>All tables as the client reads them at its start, grown by 20,000 rows, in a process that has read none before.</summary>
public sealed class Tables : IBenchmark
{
    private const int Rows = 20_000;

    public IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench-tables").FullName;
        try
        {
            var items = File.ReadLines(Path.Combine(Sample(), "Item.equipment.txt")).Where(l => l.StartsWith("11")).ToList();
            var head = File.ReadLines(Path.Combine(Sample(), "Item.equipment.txt")).First(l => l.StartsWith("ID"));
            // The first four characters of a sample row give way to a new number, so the same few
            // rows serve again and again under the IDs 1000000 to 1009999.
            File.WriteAllLines(Path.Combine(folder, "Item.txt"),
                Enumerable.Range(0, Rows / 2).Select(i => $"{1_000_000 + i}{items[i % items.Count][4..]}").Prepend(head));
            File.WriteAllLines(Path.Combine(folder, "NewLanguagePublic.txt"),
                Enumerable.Range(0, Rows / 2).Select(i => $"{2_000_000 + i} | 這是第 {i} 句話，長度和平常的一樣。 | 这是第 {i} 句话，长度和平常的一样。")
                    .Prepend("ID | StrTn | StrCn"));
            var bytes = TableText.Build(Sample(), folder).Bytes;
            yield return new($"reading all tables with more than {Rows} rows", Program.Quickest(1, () => Configs.Read(bytes)), 150, "ms");
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    /// <summary>
    /// Climbs from the program's folder until content/tables lies below. Above the root
    /// GetDirectoryName gives null, which ends the search with an exception.
    /// </summary>
    private static string Sample()
    {
        var folder = AppContext.BaseDirectory;
        while (!Directory.Exists(Path.Combine(folder, "content", "tables")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("content/tables");
        return Path.Combine(folder, "content", "tables");
    }
}

/*
 * Holds the records against examples made elsewhere, in both directions: bytes to fields and
 * fields back to the same bytes. AllAre runs a check over the whole list, and FuzzTests takes its
 * samples from Vectors and its empty records from New.
 */
using System.Text.Json.Nodes;

namespace Tests;

/// <summary>One example of every record, encoded by another implementation: class, bytes in hexadecimal, fields as JSON.</summary>
public class VectorTests
{
    /// <summary>
    /// An empty VECTORS counts as unset. This field must stand above Vectors, because static
    /// initialisers run in the order of the text.
    /// </summary>
    private static readonly string _file = Environment.GetEnvironmentVariable("VECTORS") is { Length: > 0 } file ? file
        : Path.Combine(AppContext.BaseDirectory, "data", "vectors.tsv");

    internal static List<(string Name, byte[] Bytes, string Json)> Vectors { get; } =
        [.. File.ReadLines(_file).Where(l => l.Length > 0).Select(l => l.Split('\t'))
            .Select(p => (p[0], Convert.FromHexString(p[1]), p[2]))];

    internal static SprotoTypeBase New(string name)
    {
        // Reflection separates a nested class by a plus sign where the examples write a dot.
        var type = typeof(SprotoTypeBase).Assembly.GetType("SprotoType." + name.Replace('.', '+'));
        return (SprotoTypeBase)Activator.CreateInstance(type ?? throw new InvalidOperationException($"No class {name}"))!;
    }

    [Fact]
    public void EveryExampleDecodesToItsFields() => AllAre((record, bytes, json) =>
    {
        // decode returns how many bytes it has used, so leftovers fail as well.
        Assert.Equal(bytes.Length, record.decode(bytes));
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse(json), JsonNode.Parse(SprotoJson.Write((object)record))));
    });

    [Fact]
    public void EveryExampleEncodesToItsBytes() => AllAre((record, bytes, json) =>
    {
        record.decode(bytes);
        Assert.Equal(bytes, record.encode());
        Assert.Equal(bytes, ((SprotoTypeBase)SprotoJson.Read(json, record.GetType())).encode());
    });

    private static void AllAre(Action<SprotoTypeBase, byte[], string> check)
    {
        Assert.NotEmpty(Vectors);
        var failures = new List<string>();
        foreach (var (name, bytes, json) in Vectors)
        {
            // Each example gets a new record, and failures are gathered so that one run names them
            // all.
            if (Record.Exception(() => check(New(name), bytes, json)) is { } e)
                failures.Add($"{name}: {e.Message}");
        }

        Assert.Empty(failures);
    }
}

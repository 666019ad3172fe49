using System.Buffers.Binary;
using Content;

namespace Tests;

/// <summary>The music of machines that have no music package.</summary>
public class TuneTests
{
    public static IEnumerable<TheoryDataRow<string>> Files() => File.ReadLines(Path.Combine(Stage.Source, "content", "art", "sounds.txt"))
        .Where(line => !line.StartsWith('#')).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        .Where(words => words.Length == 3).Select(words => new TheoryDataRow<string>(words[2])).DistinctBy(row => row.Data);

    [Theory]
    [MemberData(nameof(Files))]
    public void EverySoundCanBeHeardAndStaysWithinItsLimits(string file)
    {
        var line = File.ReadLines(Path.Combine(Stage.Source, "content", "art", "tunes.txt"))
            .FirstOrDefault(line => line.StartsWith(file + ' ', StringComparison.Ordinal));
        Assert.Equal(file.StartsWith("music/", StringComparison.Ordinal), line != null);
        var wave = line == null ? Noises.Play(file) : new Tune(line).Play();

        Assert.Equal("RIFF"u8, wave.AsSpan(0, 4));
        var samples = Enumerable.Range(22, (wave.Length - 44) / 2)
            .Select(i => (double)BinaryPrimitives.ReadInt16LittleEndian(wave.AsSpan(2 * i))).ToList();
        Assert.InRange(samples.Count / 22050.0, line == null ? 0.2 : 20, line == null ? 2 : 70);
        Assert.InRange(samples.Max(Math.Abs), 25_000, 27_000);
        Assert.InRange(samples.Average(), -400, 400);
        Assert.InRange(Math.Sqrt(samples.Average(sample => sample * sample)), 400, 12_000);
    }
}

/*
 * Checks that the game's sounds have the right length and loudness, and that loops aren't silent
 * at their ends. The rows of art/sounds.txt supply the cases, by file for the sounds made here and
 * by bundle for the packed ones. Sounds are turned into samples by Read or VorbisReader and
 * measured with Wave, whose scale a test tone checks.
 */
using System.Buffers.Binary;
using System.Text;
using Content;
using NVorbis;

namespace Tests;

/// <summary>Music and sounds, recorded or, on machines that have no music package, of our own.</summary>
public class TuneTests
{
    /// <summary>
    /// Must stay above _listed, because static fields are initialised in the order of the text.
    /// </summary>
    private static readonly string _source = Path.Combine(Stage.Source, "content");
    /// <summary>
    /// The words of a row are bundle, name within it, source file and loudness.
    /// </summary>
    private static readonly string[][] _listed = [.. File.ReadLines(Path.Combine(_source, "art", "sounds.txt"))
        .Where(line => !line.StartsWith('#')).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))];

    public static IEnumerable<TheoryDataRow<string>> Files() =>
        _listed.Select(words => new TheoryDataRow<string>(words[2])).DistinctBy(row => row.Data);

    public static IEnumerable<TheoryDataRow<string>> Bundles() =>
        _listed.Select(words => new TheoryDataRow<string>(words[0])).DistinctBy(row => row.Data);

    [Theory]
    [MemberData(nameof(Files))]
    public void EverySoundCanBeHeardAndStaysWithinItsLimits(string file)
    {
        const double loudness = -24;
        // The space after the name keeps "music/a" from finding the line of "music/ab".
        var line = File.ReadLines(Path.Combine(_source, "art", "tunes.txt"))
            .FirstOrDefault(line => line.StartsWith(file + ' ', StringComparison.Ordinal));
        // Whatever is under music/ must have a line in tunes.txt, and nothing else may have one.
        Assert.Equal(file.StartsWith("music/", StringComparison.Ordinal), line != null);
        var samples = Read((line == null ? Noises.Play(file) : new Tune(line).Play()).Write(loudness), out var rate);

        Assert.InRange(samples.Length / (double)rate, line == null ? 0.2 : 20, line == null ? 2 : 70);
        Assert.InRange(new Wave(samples, rate).Loudness(), loudness - 0.1, loudness + 0.1);
        Assert.InRange(samples.Max(Math.Abs), 0.03, 0.8);
        // A mean far from zero would be a constant offset in the wave.
        Assert.InRange(samples.Average(), -0.012, 0.012);
    }

    [Theory]
    [MemberData(nameof(Bundles))]
    public void RecordedSoundsAreAsLoudAsListedAndTunesGoRoundWithoutAHole(string bundle)
    {
        const float quiet = 0.002f;
        var package = Packages.Music();
        Assert.SkipWhen(package == null, "no music package");

        var files = SoundBundles.Jobs(_source, package).Single(job => job.Name == bundle).Make().Files.ToDictionary();
        foreach (var words in _listed.Where(words => words[0] == bundle))
        {
            var (name, loudness) = (words[1], double.Parse(words[3]));
            var data = files[name + ".ogg"];
            // An entry named .ogg may hold a plain wave; it has no loop to test, only its
            // loudness.
            if (data.AsSpan().StartsWith("RIFF"u8))
            {
                var samples = Read(data, out var rate);
                Assert.InRange(new Wave(samples, rate).Loudness(), loudness - 1.5, loudness + 0.1);
                continue;
            }

            using var reader = new VorbisReader(new MemoryStream(data));
            // Room for one second of all channels.
            var heard = new float[reader.SampleRate * reader.Channels];
            double[] round = [.. Encoding.UTF8.GetString(files[name + ".loop"]).Split(' ').Select(double.Parse)];
            // A loop from 5 to 65 is heard at 5.2 and 63.8 for a second each, so both stretches
            // lie inside it.
            foreach (var second in (double[])[round[0] + 0.2, round[1] - 1.2])
            {
                reader.SeekTo(TimeSpan.FromSeconds(second));
                Assert.True(heard[..reader.ReadSamples(heard)].Max() > quiet, $"{name} is silent at {second} s");
            }
        }
    }

    /// <summary>So the standard has it, for both speakers together.</summary>
    [Fact]
    public void AToneOfOneKilohertzIsAsLoudAsItsPeak()
    {
        const int rate = 48000;
        var tone = Enumerable.Range(0, rate).Select(i => 0.1f * MathF.Sin(MathF.Tau * 1000 * i / rate)).ToArray();

        // An amplitude of 0.1 is 20 · log10(0.1) = -20 decibels.
        Assert.InRange(new Wave(tone, rate).Loudness(), -20.5, -19.5);
    }

    /// <summary>
    /// Expects a 44-byte header and 16-bit samples, which are scaled to the range from -1 to 1:
    /// 16384 becomes 0.5.
    /// </summary>
    private static float[] Read(byte[] wave, out int rate)
    {
        const int head = 44, rateAt = 24;
        Assert.Equal("RIFF"u8, wave.AsSpan(0, 4));
        rate = BinaryPrimitives.ReadInt32LittleEndian(wave.AsSpan(rateAt));
        return [.. Enumerable.Range(0, (wave.Length - head) / 2)
            .Select(i => BinaryPrimitives.ReadInt16LittleEndian(wave.AsSpan(head + 2 * i)) / 32768f)];
    }
}

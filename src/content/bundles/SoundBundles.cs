using System.Globalization;

namespace Content;

/// <summary>Music and sounds of the music package. Without it we play our own.</summary>
internal static class SoundBundles
{
    public static IEnumerable<BundleJob> Jobs(string source, string? package)
    {
        var tunes = File.ReadLines(Path.Combine(source, "art", "tunes.txt")).Where(l => l.Length > 0 && !l.StartsWith('#'))
            .ToDictionary(l => l.Split(' ')[0]);
        var program = Stamp.Program("sound/", "bundles/Sound");
        return File.ReadLines(Path.Combine(source, "art", "sounds.txt")).Where(l => !l.StartsWith('#'))
            .Select(l => l.Split(' ', StringSplitOptions.RemoveEmptyEntries)).GroupBy(w => w[0])
            .Select(bundle =>
                new BundleJob(bundle.Key,
                    Stamp.Of([.. bundle.SelectMany(w => w), program,
                        .. bundle.Select(w => package ?? tunes.GetValueOrDefault(w[2], ""))]), () =>
        {
            var parcel = new Parcel();
            foreach (var sound in bundle)
                parcel.File(sound[1] + ".ogg", Make(sound[2], [.. sound[3..].Select(n => double.Parse(n, CultureInfo.InvariantCulture))]));
            return parcel;
        }));

        byte[] Make(string file, double[] numbers)
        {
            var (from, to) = numbers is [_, var first, var last] ? (first, last) : (0, double.PositiveInfinity);
            var tune = tunes.GetValueOrDefault(file);
            if (package == null)
                return (tune != null ? new Tune(tune).Play() : Noises.Play(file)).Write(numbers[0]);
            file = Path.Combine(package, file);
            return tune != null ? Ogg.Cut(File.ReadAllBytes(file), from, to) : Wave.Read(file, from, to).Write(numbers[0]);
        }
    }
}

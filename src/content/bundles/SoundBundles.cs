/*
 * Builds one job per bundle named in sounds.txt, with an ogg file for each of its lines. Without a
 * package, a file listed in tunes.txt is played from its notation and any other comes from Noises.
 * With a package, listed tunes are copied byte for byte beside a loop text, while other sounds are
 * cut and written at their loudness.
 */
using System.Globalization;

namespace Content;

/// <summary>Music and sounds of the music package. Without it we play our own.</summary>
internal static class SoundBundles
{
    /// <summary>Of recorded tunes, which stay as their files have them.</summary>
    private const double TuneLoudness = -24;

    public static IEnumerable<BundleJob> Jobs(string source, string? package)
    {
        // Keyed by the first word, the file name; a name listed twice throws here.
        var tunes = File.ReadLines(Path.Combine(source, "art", "tunes.txt")).Where(l => l.Length > 0 && !l.StartsWith('#'))
            .ToDictionary(l => l.Split(' ')[0]);
        var program = Stamp.Program("sound/", "bundles/Sound");
        // The key takes in the listed words, the program and either the package path or the tune's
        // own line, empty for noises.
        return Listed(source).GroupBy(w => w[0])
            .Select(bundle =>
                new BundleJob(bundle.Key,
                    Stamp.Of([.. bundle.SelectMany(w => w), program,
                        .. bundle.Select(w => package ?? tunes.GetValueOrDefault(w[2], ""))]), () =>
        {
            var parcel = new Parcel();
            foreach (var words in bundle)
            {
                var (name, file, loudness) = (words[1], words[2], Number(words, 3, 0));
                if (package == null)
                {
                    var own = tunes.TryGetValue(file, out var tune) ? new Tune(tune).Play() : Noises.Play(file);
                    parcel.File(name + ".ogg", own.Write(loudness));
                }
                else if (tunes.ContainsKey(file))
                {
                    // Copied bytes can't be made louder, so the gain goes into the loop text:
                    // decibels to amplitude, where -30 against -24 gives 10^-0.3, written "0.5".
                    var height = Math.Pow(10, (loudness - TuneLoudness) / 20);
                    // A recorded tune needs its fifth and sixth words, as they are read without a
                    // default.
                    parcel.File(name + ".ogg", File.ReadAllBytes(Path.Combine(package, file)))
                        .Text(name + ".loop", $"{words[4]} {words[5]} {height.ToString("0.##", CultureInfo.InvariantCulture)}");
                }
                else
                {
                    // Without these two words the whole recording is used.
                    var (from, to) = (Number(words, 4, 0), Number(words, 5, double.PositiveInfinity));
                    parcel.File(name + ".ogg", Wave.Read(Path.Combine(package, file), from, to).Write(loudness));
                }
            }

            return parcel;
        }));
    }

    /// <summary>What "gsound_250" and "bgm_3" are to the tables.</summary>
    public static IEnumerable<(string List, string Key)> Numbers(string source) =>
        from words in Listed(source)
        let parts = words[1].Split('_')
        where parts.Length == 2
        select (parts[0], parts[1]);

    private static IEnumerable<string[]> Listed(string source) =>
        File.ReadLines(Path.Combine(source, "art", "sounds.txt")).Where(l => !l.StartsWith('#'))
            .Select(l => l.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(w => w.Length > 2);

    private static double Number(string[] words, int at, double otherwise) =>
        at < words.Length ? double.Parse(words[at], CultureInfo.InvariantCulture) : otherwise;
}

namespace Content;

/// <summary>Music and sounds, unchanged from the music package. Without it we play our own.</summary>
internal static class SoundBundles
{
    public static IEnumerable<BundleJob> Jobs(string source, string? package)
    {
        var tunes = File.ReadLines(Path.Combine(source, "art", "tunes.txt")).Where(l => l.Length > 0 && !l.StartsWith('#'))
            .ToDictionary(l => l.Split(' ')[0]);
        var made = package == null ? Stamp.Program("sound/") : "";
        var sounds = File.ReadLines(Path.Combine(source, "art", "sounds.txt")).Where(l => !l.StartsWith('#'))
            .Select(l => l.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(w => w.Length == 3);
        return sounds.GroupBy(w => w[0])
            .Select(bundle =>
                new BundleJob(bundle.Key,
                    Stamp.Of([.. bundle.SelectMany(w => w), made,
                        .. bundle.Select(w => package == null ? tunes.GetValueOrDefault(w[2], "") : "")]), () =>
        {
            var parcel = new Parcel();
            foreach (string[] sound in bundle)
            {
                parcel.File(sound[1] + ".ogg", package != null ? File.ReadAllBytes(Path.Combine(package, sound[2]))
                    : tunes.TryGetValue(sound[2], out var tune) ? new Tune(tune).Play() : Noises.Play(sound[2]));
            }

            return parcel;
        }));
    }
}

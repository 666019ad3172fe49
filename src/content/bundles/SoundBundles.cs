namespace Content;

/// <summary>Music and sounds, unchanged from the music package. Without it there are none, which the client takes as silence.</summary>
internal static class SoundBundles
{
    public static IEnumerable<BundleJob> Jobs(string source, string package)
    {
        var sounds = File.ReadLines(Path.Combine(source, "art", "sounds.txt")).Where(l => !l.StartsWith('#')).Select(l => l.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(w => w.Length == 3);
        return sounds.GroupBy(w => w[0]).Select(bundle => new BundleJob(bundle.Key, Key.Of(bundle.SelectMany(w => w)), () =>
        {
            var parcel = new Parcel();
            foreach (string[] sound in bundle)
                parcel.File(sound[1] + ".ogg", File.ReadAllBytes(Path.Combine(package, sound[2])));
            return parcel;
        }));
    }
}

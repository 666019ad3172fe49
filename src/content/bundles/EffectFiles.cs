namespace Content;

/// <summary>What the effect editor has written: one file for each effect on figures.</summary>
internal static class EffectFiles
{
    public static BundleJob Job(string folder)
    {
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal).ToList() : [];
        return new("charfx",
            Stamp.Of([Stamp.Program("bundles/EffectFiles"), .. files.Select(file => $"{Path.GetFileName(file)} {Stamp.File(file)}")]), () =>
        {
            var parcel = new Parcel();
            files.ForEach(file => parcel.Text(Path.GetFileName(file), File.ReadAllText(file)));
            return parcel;
        });
    }
}

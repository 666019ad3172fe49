using Art;

namespace Content;

/// <summary>Reads the sources and lists the bundles that come of them.</summary>
internal sealed class Workshop
{
    private readonly string _source;
    private readonly ContentSet _set;
    private readonly Packages _packages;

    public Workshop(string source, ContentSet set, Action<string> say)
    {
        (_source, _set) = (source, set);
        Cache = Environment.GetEnvironmentVariable("QUORVANE_CONTENT") is { Length: > 0 } named ? named : Path.Combine(Path.GetDirectoryName(source)!, "build", "content");
        _packages = new(Cache, say);
    }

    public string Cache { get; }

    public IReadOnlyList<BundleJob> Jobs()
    {
        var folder = new DirectoryInfo(Path.Combine(_source, "layouts"));
        var layouts = folder.Exists ? folder.EnumerateFiles("*.ui", SearchOption.AllDirectories).Select(f => f.FullName).Order(StringComparer.Ordinal).ToList() : [];
        var maps = Maps();
        List<BundleJob> jobs = [maps.Data(), .. LayoutBundles.Jobs(layouts)];
        if (_set == ContentSet.Data)
            return jobs;

        UseLibrary();
        var figures = Figure.Read(Path.Combine(_source, "art", "figures.txt"));
        jobs.AddRange(SpriteBundles.Jobs(_source, layouts));
        jobs.AddRange(PortraitBundles.Jobs(figures));
        jobs.AddRange(maps.Pictures());
        var moving = FigureBundles.Players().Concat(FigureBundles.Others(figures));
        if (_set == ContentSet.Small)
            return [.. jobs, .. moving.Where(j => j.Name is "char100000" or "chardata100000" or "char101001" or "char101002" or "char160000")];

        jobs.AddRange(moving);
        jobs.AddRange(BackdropBundles.Jobs(figures));
        if (_packages.Music() is { } music)
            jobs.AddRange(SoundBundles.Jobs(_source, music));
        return jobs;
    }

    public MapBundles Maps() => new(Path.Combine(_source, "maps"));

    public void UseLibrary()
    {
        var (font, face) = _packages.TextFont();
        var (icons, emoji) = _packages.Emoji();
        Library.Use(font, face, icons, emoji);
    }
}

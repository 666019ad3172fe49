/*
 * Turns the source folder of the sample world into the list of bundles to build. Jobs is the
 * centre: it reads layouts, maps and figures, makes the tables from them, then adds pictures,
 * fonts, templates and sounds as far as the chosen set asks. On its way it fills HasFaults, _soon
 * and _templates, so IsOnTheWay and TurnOf give their full answers only after Jobs has run.
 * Drawings take fonts and icons from the static Library, which UseLibrary has to fill before the
 * first picture.
 */
using System.IO.Enumeration;
using Art;

namespace Content;

/// <summary>Reads the sources and lists the bundles that come of them.</summary>
internal sealed class Workshop
{
    private const string Arrived = "then";

    private readonly string _source;
    private readonly ContentSet _set;
    private readonly Packages _packages;
    private readonly Lazy<(string[] Before, string[] After)> _way;
    private readonly Action<string> _say;
    private readonly HashSet<string> _templates = [];
    /// <summary>
    /// Replaced as a whole by Jobs; while it is empty, TurnOf gives 0 for every bundle.
    /// </summary>
    private List<string> _soon = [];

    public Workshop(string source, ContentSet set, Action<string> say)
    {
        _source = source;
        _set = set;
        _say = say;
        // An empty variable counts as unset. By default a source of /w/content has its cache in
        // /w/build/content.
        Cache = Environment.GetEnvironmentVariable("QUORVANE_CONTENT") is { Length: > 0 } named ? named
            : Path.Combine(Path.GetDirectoryName(source)!, "build", "content");
        _packages = new(Cache, say);
        // Read at first need and then kept. The first "then" in the file parts the names: "a b
        // then c" gives a and b as Before and c as After. The word has to be there, since IndexOf
        // gives -1 without it and the range throws.
        _way = new(() =>
        {
            var text = File.ReadAllText(Path.Combine(source, "art", "way.txt"));
            var names = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            var town = Array.IndexOf(names, Arrived);
            return (names[..town], names[(town + 1)..]);
        });
    }

    public string Cache { get; }

    /// <summary>Whether the tables that the jobs come from have any.</summary>
    public bool HasFaults { get; private set; }

    /// <summary>Whether the client opens a bundle before the player stands in the town. Templates are made then too: they take no
    /// time, and while pictures may follow, nothing can do without its template.</summary>
    public bool IsOnTheWay(string bundle) =>
        _templates.Contains(bundle) || _way.Value.Before.Any(name => FileSystemName.MatchesSimpleExpression(name, bundle));

    /// <summary>What the first minutes in the town and the first tasks open, in their order; all else comes later.</summary>
    public int TurnOf(string bundle) => _soon.IndexOf(bundle) is >= 0 and var turn ? turn : _soon.Count;

    public IReadOnlyList<BundleJob> Jobs()
    {
        var layouts = Layouts();
        var maps = Maps();
        var listed = Listed();
        var tables = Tables(maps, listed, layouts);
        // Problems are told and remembered but don't stop the list from being made; whoever calls
        // Jobs has to ask HasFaults.
        HasFaults = tables.Text.Problems.Count > 0;
        foreach (var problem in tables.Text.Problems)
            _say(problem);
        _soon = [.. _way.Value.After, .. tables.OfNewcomers()];
        var objects = new ObjectBundles(Path.Combine(_source, "art", "objects.txt"));
        var signs = objects.Jobs().ToList();
        List<BundleJob> templates = [.. LayoutBundles.Jobs(layouts)];
        List<BundleJob> jobs = [tables.Configs(), maps.Data(), BadgeBundle.Job(Path.Combine(_source, "art", "badges.txt")),
            EffectFiles.Job(Path.Combine(_source, "CharFx"))];
        // Data alone needs no drawing, so this returns before UseLibrary asks for fonts and emoji.
        // The signs go out without an atlas here.
        if (_set == ContentSet.Data)
            return [.. jobs, .. templates, .. signs];

        UseLibrary();
        // DistinctBy keeps the first of its kind, so a figure from the tables wins over a listed
        // one with the same image.
        var figures = tables.Figures().Concat(listed).DistinctBy(f => f.Image).ToList();
        var sprites = Sprites(tables, objects, layouts).ToList();
        jobs.AddRange(sprites);
        // Each sign is joined with the atlas of the same name, which is why the sprites are made
        // into a list first.
        templates.AddRange(signs.Select(sign => sign.With(sprites.Find(atlas => atlas.Name == sign.Name))));
        jobs.Add(tables.ItemList());
        jobs.Add(FontBundles.Job(_packages.TextFonts()));
        jobs.AddRange(PortraitBundles.Jobs(figures));
        jobs.AddRange(maps.Pictures());
        jobs.AddRange(LoginPainting.Jobs(maps));
        templates.AddRange(EffectTemplates.Jobs(Path.Combine(_source, "effects")));
        jobs.AddRange(templates);
        // Has to come before Players gets IsOnTheWay, which looks into this set.
        _templates.UnionWith(templates.Select(job => job.Name));
        // Whoever is drawn together comes together.
        var moving = FigureBundles.Players(_set == ContentSet.Small ? IsSmall : IsOnTheWay)
            .Concat(FigureBundles.Others(figures)).Concat(MountBundles.Jobs(figures));
        if (_set == ContentSet.Small)
            return [.. jobs, .. moving.Where(job => IsSmall(job.Name))];

        jobs.AddRange(moving);
        jobs.AddRange(NearBundles.Players());
        jobs.AddRange(BackdropBundles.Jobs(figures));
        jobs.AddRange(SoundBundles.Jobs(_source, Packages.Music()));
        return jobs;
    }

    /// <summary>With all that other sources add to them, and what layouts name of them.</summary>
    public TableBundles Tables(MapBundles maps, List<Figure> listed, IEnumerable<string> layouts)
    {
        var tables = new TableBundles(Path.Combine(_source, "tables"), [.. maps.Tables(listed)],
            [.. SoundBundles.Numbers(_source), .. listed.Select(figure => (Figure.List, $"{figure.Image}")),
                .. RoleImages.Grid.SelectMany(looks => looks).Select(look => (Figure.List, $"{look}"))]);
        // Checked before the tables go back, so that Jobs counts problems only after the texts of
        // the layouts have had their turn.
        foreach (var (place, text) in LayoutBundles.Texts(layouts))
            tables.Text.CheckName(place, "LongId", "NewLanguagePublic", text);
        return tables;
    }

    /// <summary>The few figures that most tests show.</summary>
    private static bool IsSmall(string bundle) =>
        bundle is "char100000" or "chardata100000" or "char101001" or "char101002" or "char160000";

    private IEnumerable<BundleJob> Sprites(TableBundles tables, ObjectBundles objects, List<string> layouts)
    {
        var sprites = new SpriteBundles();
        // The namespace is written out because SpriteNames alone would mean the method of this
        // class.
        Content.SpriteNames.Listed(Path.Combine(_source, "art", "sprites.txt"), (bundle, name, art) => sprites.Add(bundle, name, art));
        layouts.ForEach(l => Content.SpriteNames.OfLayout(l, (bundle, name) => sprites.Add(bundle, name)));
        tables.Icons(sprites);
        objects.Pictures(sprites);
        return sprites.Jobs();
    }

    public List<string> Layouts()
    {
        var folder = Path.Combine(_source, "layouts");
        // Ordinal order keeps the list the same whatever order the disk or the culture gives. A
        // missing folder means no layouts.
        return Directory.Exists(folder)
            ? [.. Directory.EnumerateFiles(folder, "*.ui", SearchOption.AllDirectories).Order(StringComparer.Ordinal)] : [];
    }

    public MapBundles Maps() => new(_source, _say);

    public List<Figure> Listed() => Figure.Read(Path.Combine(_source, "art", "figures.txt"));

    /// <summary>Every name once, whatever its bundle.</summary>
    public IEnumerable<string> SpriteNames()
    {
        var names = new SortedSet<string>(StringComparer.OrdinalIgnoreCase);
        // A name with art of its own goes in as "nono", so all of those together leave a single
        // entry.
        Content.SpriteNames.Listed(Path.Combine(_source, "art", "sprites.txt"), (_, name, art) => names.Add(art == "" ? name : "nono"));
        return names;
    }

    public void UseLibrary()
    {
        var (font, face) = _packages.TextFont();
        var (icons, emoji) = _packages.Emoji();
        Library.Use(font, face, icons, emoji);
    }
}

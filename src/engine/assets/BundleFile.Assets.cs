/*
 * Turns entries of the archive into assets and remembers them weakly by kind and name. Load looks
 * there first and otherwise lets Make choose the way: sprites go through Cut to Picture, templates
 * through Template, which gets the sprites it shows from the same Load. Prepare can decode
 * pictures beforehand on another thread; it hands them over through _prepared alone, as the
 * dictionary of loaded assets has no lock. What is missing yields null, while a damaged picture or
 * template yields a placeholder.
 */
using System.Collections.Concurrent;
using System.IO.Compression;

namespace Engine;

internal sealed partial class BundleFile
{
    private const int Small = 4096;                                        // bytes of a picture that is decoded before a task would begin

    private static readonly string[] _texts = [".txt", ".bytes", ".ui"], _sounds = [".ogg", ".wav"], _fonts = [".ttf", ".otf"];

    // weak: what nobody shows costs no memory
    private readonly Dictionary<(Type, string), WeakReference<object>> _loaded = [];
    /// <summary>
    /// By full entry name. Prepare fills it beside the main thread and Picture takes each entry out
    /// once, hence the concurrent kind.
    /// </summary>
    private readonly ConcurrentDictionary<string, StoredPicture> _prepared = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Something that was read of it is damaged.</summary>
    public bool HasFaults
    {
        get
        {
            lock (_reported)
                return _reported.Count > 0;
        }
    }

    /// <summary>
    /// A node that is gone counts as not loaded and is made anew. A null result isn't remembered,
    /// so a missing name is searched for again at each call.
    /// </summary>
    public object? Load(Type type, string name)
    {
        name = Plain(name);
        var key = (type, name.ToLowerInvariant());
        if (_loaded.TryGetValue(key, out var known) && known.TryGetTarget(out var asset) && asset is not Node { Gone: true })
            return asset;
        asset = Make(type, name);
        if (asset != null)
            _loaded[key] = new(asset);
        return asset;
    }

    /// <summary>
    /// Atlas and sheet come once, named after the bundle; the other kinds go by their entries.
    /// Names that yield nothing are left out.
    /// </summary>
    public IEnumerable<object> LoadAll(Type type) => (
        type == typeof(Sprite) ? SpriteNames
        : type == typeof(Atlas) || type == typeof(SpriteSheet) ? [Path.GetFileNameWithoutExtension(_name)]
        : Every(Endings(type)).Select(e => e.FullName)).Select(n => Load(type, n)).OfType<object>();

    /// <summary>Decodes the pictures that a load will need; runs beside the main thread.</summary>
    public void Prepare(Type type, string name)
    {
        name = Plain(name);
        // A sprite cut from a larger picture needs that page decoded, not a picture of its own
        // name. Other kinds have nothing to prepare.
        var pictures = type == typeof(Sprite) ? [Line(name).Page ?? name] : type == typeof(Texture) ? [name] : Array.Empty<string>();
        foreach (var picture in pictures)
            if (Find(picture, ".png") is { } entry && !_prepared.ContainsKey(entry.FullName) && Decode(entry) is { } pixels)
                _prepared[entry.FullName] = pixels;
    }

    /// <summary>
    /// Pages are not sprites themselves, unless a line has their name. With a.png, page.png and a
    /// line b cut from page, the names are a and b.
    /// </summary>
    public IEnumerable<string> SpriteNames =>
        Every(".png").Select(e => Path.GetFileNameWithoutExtension(e.FullName))
            .Except(_lines.Values.Select(l => l.Page).OfType<string>(), StringComparer.OrdinalIgnoreCase)
            .Union(_lines.Keys, StringComparer.OrdinalIgnoreCase);

    public Sprite? Sprite(string name) => (Sprite?)Load(typeof(Sprite), name);

    /// <summary>
    /// A name wins over a number. Numbers count from zero in the order of SpriteNames, so "2" is
    /// the third sprite unless one is called "2"; a number out of range gives null.
    /// </summary>
    private Sprite? ByNameOrNumber(string name) =>
        Sprite(name) ?? (int.TryParse(name, out var number) && SpriteNames.ElementAtOrDefault(number) is { } other ? Sprite(other) : null);

    private static string[] Endings(Type type) =>
        type == typeof(Node) ? [".ui"]
        : type == typeof(TextAsset) ? _texts
        : type == typeof(AudioClip) ? _sounds
        : type == typeof(Typeface) ? _fonts
        : type == typeof(Texture) || type == typeof(Sprite) ? [".png"]
        : throw new ArgumentException($"a bundle holds no {type.Name}");

    /// <summary>
    /// Sprites, atlases and sheets are dealt with before Endings is asked, since it throws for
    /// atlas and sheet, which have no entry of their own.
    /// </summary>
    private object? Make(Type type, string asked)
    {
        if (type == typeof(Sprite))
            return Cut(asked);
        if (type == typeof(Atlas))
            return SpriteNames.Any() ? new Atlas(asked, this) : null;
        if (type == typeof(SpriteSheet))
            return SpriteNames.Any() ? new SpriteSheet(ByNameOrNumber) : null;
        if (Find(asked, Endings(type)) is not { } entry)
            return null;
        if (type == typeof(Texture))
            return Picture(entry, smooth: !Line(asked).Point);
        if (type == typeof(Node))
            return Template(entry);
        var name = Path.GetFileNameWithoutExtension(entry.FullName);
        return type == typeof(TextAsset) ? Asset(entry, data => new TextAsset(name, data))
            : type == typeof(AudioClip) ? LargeAsset(entry,
                data => new AudioClip(name, data, Find(name, ".loop") is { } round ? Text(round) : null))
            : LargeAsset(entry, Typeface.FromData);
    }

    /// <summary>Callers ask for "RoleNormal.prefab" where the file is "rolenormal.ui".</summary>
    private static string Plain(string name)
    {
        foreach (var ending in (ReadOnlySpan<string>)[".prefab", ".png"])
            if (name.EndsWith(ending, StringComparison.OrdinalIgnoreCase))
                return name[..^ending.Length];
        return name;
    }

    private SpriteLine Line(string name) => _lines.GetValueOrDefault(name) ?? new(name);

    private Sprite? Cut(string name)
    {
        var line = Line(name);
        if (Find(line.Page ?? name, ".png") is not { } entry)
            return null;
        var texture = Picture(entry, smooth: !line.Point);
        var whole = new Rect(0, 0, texture.Width, texture.Height);
        // An area that reaches beyond the page would show nothing sensible, so the whole picture
        // is taken: on a page 64 wide, X 60 and width 8 end at 68. This also happens when a small
        // placeholder replaces a damaged page.
        var fits = line.Page != null && line.Area.X + line.Area.Width <= whole.Width && line.Area.Y + line.Area.Height <= whole.Height;
        return new(name, texture, fits ? line.Area : whole, line.Pivot, line.Border, line.Fine) { Moves = line.Moves };
    }

    private Texture Picture(ZipArchiveEntry entry, bool smooth)
    {
        // Load never asks for Bitmap, so this key can't clash with its own. Through it all sprites
        // of a page, and the texture itself, share one Texture while it lives; smooth only counts
        // for the call that creates it.
        var key = (typeof(Bitmap), entry.FullName);
        if (_loaded.TryGetValue(key, out var known) && known.TryGetTarget(out var asset))
            return (Texture)asset;
        // Pixels that are ready come first. An entry above 4096 bytes unpacked gets a texture of
        // the right size now and its pixels from a task, with a placeholder of equal size on
        // failure, so that areas cut from it stay valid. Smaller ones, and those whose size can't
        // be read, are decoded on the spot.
        var texture = _prepared.TryRemove(entry.FullName, out var ready) ? new(ready)
            : entry.Length > Small && Size(entry) is { } size
            ? new(size.Width, size.Height, Runtime.Current.Decode(() => Decode(entry) ?? Placeholder.Stored(size.Width, size.Height)))
            : Decode(entry) is { } pixels ? new Texture(pixels) : Placeholder.Texture();
        texture.Smooth = smooth;
        _loaded[key] = new(texture);
        return texture;
    }

    /// <summary>From its first bytes, so that nobody waits for the rest.</summary>
    private (int Width, int Height)? Size(ZipArchiveEntry entry)
    {
        try
        {
            // Decoding tasks read from the same archive, and its entries share one stream, so
            // reading must not overlap. A file shorter than the head throws EndOfStreamException,
            // an IOException, and ends as null.
            lock (_archive)
            {
                using var from = entry.Open();
                Span<byte> head = stackalloc byte[Bitmap.HeadSize];
                from.ReadExactly(head);
                return Bitmap.SizeOf(head);
            }
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            return null;                                                   // reading it whole tells what is wrong
        }
    }

    private StoredPicture? Decode(ZipArchiveEntry entry) => Asset(entry, data => StoredPicture.FromPng(data));

    private Node? Template(ZipArchiveEntry entry)
    {
        var name = Path.GetFileNameWithoutExtension(entry.FullName);
        if (Text(entry) is { } text)
            try
            {
                // Reading and binding stand in one try: if either throws, the half-built template
                // is dropped, the fault reported and the placeholder returned.
                var template = Layouts.Read(entry.FullName, text, Other);
                foreach (var clip in template.AllDown<Animator>().SelectMany(a => a.Clips)
                    .Concat(template.AllDown<Skeleton>().SelectMany(s => s.Clips)))
                    clip.Bind(Sprite);
                BindPictures(template);
                return template;
            }
            catch (Exception e)
            {
                Report(entry.FullName, e);
            }
        return Placeholder.Template(name);
    }

    /// <summary>Pictures of a scene are those of the bundle that are called like their nodes.</summary>
    private void BindPictures(Node template)
    {
        // Only views without a sprite are filled; one set by the layout stays. Where no picture
        // has the node's name, it remains null.
        foreach (var view in template.AllDown<SpriteView>())
            view.Sprite ??= Sprite(view.Node.Name);
        foreach (var particles in template.AllDown<Particles>())
            particles.Sprite ??= Sprite(particles.Node.Name);
    }

    /// <summary>
    /// Throws instead of returning null, so that a layout whose parts are missing ends in the catch
    /// of Template.
    /// </summary>
    private string Other(string name) => Find(name, ".ui", ".clips") is { } entry && Text(entry) is { } text
        ? text
        : throw new FileNotFoundException($"{_name} has no {name}");
}

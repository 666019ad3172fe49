using Art;

namespace Content;

/// <summary>Pictures by name in the bundles of the interface. A picture that a table
/// row describes goes before one drawn by its name.</summary>
internal sealed class SpriteBundles
{
    private static readonly string _program = Stamp.Program("art/", "bundles/SpriteBundles", "build/Parcel");

    private readonly SortedDictionary<string, SortedDictionary<string, string>> _bundles = new(StringComparer.Ordinal);
    private readonly Dictionary<string, string> _places = [];

    /// <param name="bundle">The atlas.</param>
    /// <param name="sprite">Its name there.</param>
    /// <param name="art">What it looks like, where the name doesn't say so.</param>
    /// <param name="place">Who says that.</param>
    public void Add(string bundle, string sprite, string art = "", string place = "sprites.txt")
    {
        bundle = bundle.ToLowerInvariant();
        if (!_bundles.TryGetValue(bundle, out var sprites))
            _bundles[bundle] = sprites = new(StringComparer.OrdinalIgnoreCase);
        _places.TryAdd(art, place);
        if (art != "" || !sprites.ContainsKey(sprite))
            sprites[sprite] = art;
    }

    public IEnumerable<BundleJob> Jobs() =>
        _bundles.Select(b =>
            new BundleJob(b.Key, Stamp.Of([_program, .. b.Value.Select(s => $"{s.Key} {s.Value}")]),
                () => Draw(b.Value), 1 + b.Value.Count / 20));

    private Parcel Draw(IEnumerable<KeyValuePair<string, string>> sprites)
    {
        var parcel = new Parcel();
        foreach (var (name, border, picture) in sprites.AsParallel().Select(s => Drawn(s.Key, s.Value)))
            parcel.Sprite(name, picture, border);
        return parcel;
    }

    /// <summary>"like:btn_3" looks as a sprite of that name does. Those with simplified words end with "cn".</summary>
    private (string Name, int Border, SkiaSharp.SKBitmap Picture) Drawn(string name, string art)
    {
        string? like = art == "" ? name : art.StartsWith("like:", StringComparison.Ordinal) ? art[5..] : null;
        try
        {
            var picture = Library.InScript(name.EndsWith("cn", StringComparison.Ordinal),
                () => like == null ? IconPainter.Draw(art) : SpritePainter.Draw(like));
            return (name, like == null ? 0 : Rules.Size(Rules.For(like).Kind).Border, picture);
        }
        catch (Exception e) when (art != "")
        {
            throw new InvalidDataException($"{_places[art]}: \"{art}\" can't be drawn: {e.Message}", e);
        }
    }
}

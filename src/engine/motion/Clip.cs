using System.Globalization;

namespace Engine;

/// <summary>
/// Key frames as text. A head names the clip, <c>once</c> or <c>loop</c>, and its length in seconds; lines of
/// <c>time node property value</c> follow, the node as path below the player, <c>.</c> for the player's own:
/// <code>
/// idle loop 1.2
/// 0    lamp alpha 1
/// 0.6  lamp alpha 0.3
/// 1.2  lamp alpha 1
/// when touzi=3 face3
/// </code>
/// x, y (counted from the node's own place), angle, scale, scaleX, scaleY and alpha run evenly from key to key; show (0 or 1)
/// and sprite (a name in the template's own bundle) change at their keys. <c>when</c>
/// leads from this clip to another as soon as the parameter has
/// the value; above the first head it does so from every clip.
/// </summary>
public sealed class Clip
{
    public string Name = "";
    public float Length;
    public bool Loop;

    internal readonly List<Track> Tracks = [];
    internal readonly List<(string Parameter, int Value, string Clip)> Ways = [];

    public static List<Clip> Parse(string text)
    {
        var clips = new List<Clip>();
        var everywhere = new List<(string, int, string)>();
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            var words = line.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            switch (words)
            {
                case []:
                    break;
                case ["when", var test, var clip] when test.Split('=') is [var parameter, var value] && int.TryParse(value, out var wanted):
                    (clips.Count == 0 ? everywhere : clips[^1].Ways).Add((parameter, wanted, clip));
                    break;
                case [var name, "once" or "loop", var length] when Number(length, out var seconds):
                    clips.Add(new() { Name = name, Length = seconds, Loop = words[1] == "loop" });
                    break;
                case [var time, var node, var property, var value]
                    when clips.Count > 0 && Number(time, out var at) && Track.Knows(property, value):
                    clips[^1].Keys(node, property).Add(at, value);
                    break;
                default:
                    throw new FormatException($"line {number}: \"{line.Trim()}\" is neither a clip's head, a key nor a way to another clip");
            }
        }
        foreach (var clip in clips)
            clip.Ways.AddRange(everywhere);
        return clips;
    }

    /// <summary>Gives the keys that change a picture their sprites.</summary>
    internal void Bind(Func<string, Sprite?> sprites) => Tracks.ForEach(t => t.Bind(sprites));

    private Track Keys(string node, string property)
    {
        var track = Tracks.Find(t => t.Node == node && t.Property == property);
        if (track == null)
            Tracks.Add(track = new(node, property));
        return track;
    }

    internal static bool Number(string text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);
}

/// <summary>The keys of one property of one node.</summary>
internal sealed class Track(string node, string property)
{
    public readonly string Node = node, Property = property;

    private readonly List<(float Time, float Value, string Text)> _keys = [];
    private readonly Dictionary<string, Sprite?> _sprites = [];

    public static bool Knows(string property, string value) => property switch
    {
        "x" or "y" or "angle" or "scale" or "scaleX" or "scaleY" or "alpha" or "show" => Clip.Number(value, out _),
        "sprite" => true,
        _ => false,
    };

    public void Add(float time, string value)
    {
        Clip.Number(value, out var number);
        var place = _keys.FindIndex(k => k.Time > time);
        _keys.Insert(place < 0 ? _keys.Count : place, (time, number, value));
    }

    public void Bind(Func<string, Sprite?> sprites)
    {
        if (Property == "sprite")
            foreach (var (_, _, name) in _keys)
                _sprites[name] = sprites(name);
    }

    public Sprite? Picture(float time) => _sprites.GetValueOrDefault(_keys[Before(time)].Text);

    public float Value(float time)
    {
        var at = Before(time);
        var (start, from, _) = _keys[at];
        if (Property == "show" || time <= start || at + 1 == _keys.Count)
            return from;
        var (end, to, _) = _keys[at + 1];
        return from + (to - from) * (time - start) / (end - start);
    }

    private int Before(float time)
    {
        var at = 0;
        while (at + 1 < _keys.Count && _keys[at + 1].Time <= time)
            at++;
        return at;
    }
}

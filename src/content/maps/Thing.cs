using System.Globalization;
using System.Numerics;
using Art;
using SkiaSharp;
using SpriteMotion = Engine.SpriteMotion;

namespace Content;

/// <summary>Something that stands on a map, as things.txt describes it: a name, what is drawn, and its arguments.</summary>
internal sealed class Thing
{
    public const int FirstShadow = 5000, FirstBuilding = 20000;

    /// <summary>Cells near the first one that can carry the shadow, which needs a cell of its own.</summary>
    public static readonly (int X, int Y)[] ShadowCells = [(1, 0), (0, -1), (1, -1), (0, 1), (-1, 0), (2, 0), (0, -2), (-1, 1), (-1, -1)];

    private readonly string[] _words;
    private readonly Lazy<Model> _model;
    private readonly Lazy<(int FootX, int FootY, int Width, int Height)> _frame;
    private readonly Lazy<Pic[]> _pictures;
    private readonly Lazy<Pic?> _wheel;

    private Thing(int index, int building, string[] words)
    {
        Shadow = FirstShadow + index * ShadowCells.Length;
        Building = building;
        Name = words[0];
        _words = words;
        _model = new(Build);
        _frame = new(() => Sculptor.Measure(_model.Value, View));
        _pictures = new(() => Sculptor.Render([.. Moments(), .. Shines ? [_model.Value.AtNight()] : (Model[])[]], View.For(_model.Value)));
        _wheel = new(() => Kind == "windmill" ? Sculptor.Render(Land.Sails(Word(3, "#fff6e6")), Land.Aloft) : null);
        (Wide, Deep) = words[1] switch
        {
            "house" => ((int)Number(2, 3), (int)Number(3, 3)),
            "fountain" or "windmill" => (3, 3),
            "tent" => (2, 2),
            "gate" => (3, 1),
            _ => (1, 1),
        };
    }

    public string Name { get; }

    /// <summary>First number of its picture and of its shadow.</summary>
    public int Building { get; }
    public int Shadow { get; }

    /// <summary>Cells along x and y.</summary>
    public int Wide { get; }
    public int Deep { get; }

    public string Kind => _words[1];

    public bool Walkable => Kind is "flowers" or "portal" or "mushrooms";

    /// <summary>Low things keep their shadow in the picture; that of tall ones would darken whoever stands near.</summary>
    public bool Tall =>
        Kind is not ("flowers" or "bush" or "rock" or "portal" or "fence" or "mushrooms" or "barrels" or "bench"
            or "hay" or "stump" or "grazing" or "snowballs" or "snowman" or "cushion" or "boat");

    /// <summary>Whether it has windows or lamps.</summary>
    public bool Shines => Kind is "house" or "windmill" or "lamp" or "lantern" or "campfire" or "forge" or "airship";

    /// <summary>What the whole of it does in the wind, and with the water or fire in it.</summary>
    public SpriteMotion Moves => Kind switch
    {
        "tree" or "pine" or "airship" => new() { Lean = 2 },
        "bush" or "flowers" => new() { Lean = 1 },
        "flag" => new() { Flutter = 2.5f },
        "fountain" or "well" or "campfire" or "forge" => new() { Frames = (Frames.Count, Frame.Width, Kind == "well" ? 1.6f : 0.8f) },
        _ => new(),
    };

    /// <summary>Where a spot of its model lies in its picture, from the upper left.</summary>
    public Vector2? Spot(string name) => _model.Value.Spots.TryGetValue(name, out var at) && View.Seen(at) is var seen
        ? new(Frame.FootX + seen.X, Frame.FootY - seen.Y) : null;

    /// <summary>The colour of the light that a thing throws on the ground instead of a shadow.</summary>
    public string? Light =>
        Kind switch
        {
            "crystal" => Word(2, "#7ae8ff"),
            "cart" or "gate" => Word(2, "#b06aff"),
            "mushrooms" => "#7ad8e8",
            "lantern" or "campfire" or "forge" => "#ffb84a",
            "column" => Word(2, "#fff0a0"),
            _ => null,
        };

    public bool HasGround => Tall || Light != null;

    /// <summary>What lies on the ground round its foot.</summary>
    public SKBitmap Ground => Light is { } color ? Glow.Pool(color, Reach) : Picture.Shadow!;

    private int Reach =>
        Kind switch
        {
            "gate" => 190,
            "campfire" or "lantern" or "forge" => 170,
            "mushrooms" => 70,
            "crystal" => (int)(105 * Number(4, 1)),
            _ => 100,
        };

    public string Recipe => string.Join(' ', _words);
    public Pic Picture => _pictures.Value[0];

    /// <summary>As it looks one moment after the other, or just once.</summary>
    public IReadOnlyList<Pic> Frames => Shines ? _pictures.Value[..^1] : _pictures.Value;

    /// <summary>What turns in front of it.</summary>
    public Pic? Wheel => _wheel.Value;

    /// <summary>Only what still shines of it at night, before black.</summary>
    public SKBitmap Night => _pictures.Value[^1].Bitmap;
    public (int FootX, int FootY, int Width, int Height) Frame => _frame.Value;

    private Viewpoint View => Tall ? Land.View : Land.Low;

    /// <summary>
    /// The picture in upright strips, one for each cell along the two front sides, from left to right. A figure is sorted
    /// against the strip next to it; against one wide picture it would vanish behind corners it stands in front of.
    /// </summary>
    public IEnumerable<Strip> Strips()
    {
        var (footX, _, width, _) = Frame;
        int count = Wide + Deep - 1;
        float mx = (Wide - 1) / 2f, my = (Deep - 1) / 2f;
        for (int i = 0, left = 0; i < count; i++)
        {
            int x = Math.Max(0, i - Deep + 1), y = Math.Min(i, Deep - 1);
            int right = i == count - 1 ? width : footX + (int)(32 * (x + y - mx - my)) + 16;
            var (dx, dy) = Offset(x, y);
            yield return new Strip(Building + i, x, y, left, right - left, dx + left, dy, x == 0 ? Wide : 1);
            left = right;
        }
    }

    /// <summary>Where the picture's upper left corner lies, as the client measures it from a cell of the footprint or near it. Halves are
    /// rounded down for every cell: rounded to the even number, strips stood a pixel higher than those beside them.</summary>
    public (int X, int Y) Offset(int x, int y)
    {
        float mx = (Wide - 1) / 2f, my = (Deep - 1) / 2f;
        return ((int)(32 * (mx + my - x - y)) - Frame.FootX, (int)MathF.Floor(23 * (my - mx - (y - x))) - 23 - Frame.FootY);
    }

    /// <summary>The same for what lies on the ground.</summary>
    public (int X, int Y) GroundOffset(int x, int y)
    {
        var (left, top) = Offset(x, y);
        return Light == null ? (left, top) : (left + Frame.FootX - Reach, top + Frame.FootY - (int)(Reach * Glow.Flat));
    }

    public static Dictionary<string, Thing> Read(string file)
    {
        var all = new Dictionary<string, Thing>();
        int next = FirstBuilding;
        foreach (string line in File.ReadLines(file))
        {
            string[] words =
                line.Split('#')[0] is var plain && line.StartsWith('#') ? [] : line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length < 2)
                continue;
            var thing = new Thing(all.Count, next, words);
            all.Add(thing.Name, thing);
            next += thing.Wide + thing.Deep - 1;
        }
        return all;
    }

    private float Number(int index, float otherwise) =>
        index < _words.Length ? float.Parse(_words[index], CultureInfo.InvariantCulture) : otherwise;

    private string Word(int index, string otherwise) => index < _words.Length ? _words[index] : otherwise;

    private IEnumerable<Model> Moments()
    {
        const int count = 8;
        Func<float, Model>? at = Kind switch
        {
            "fountain" => Land.Fountain,
            "well" => Land.Well,
            "campfire" => Land.Campfire,
            "forge" => Land.Forge,
            _ => null,
        };
        return at == null ? [_model.Value] : Enumerable.Range(0, count).Select(i => at(i / (float)count));
    }

    private Model Build() => Kind switch
    {
        "house" => Land.House(Wide, Deep, Word(4, "#e0674a"), Word(5, "#fff3dc"), (int)Number(6, 1), _words.Length > 7 ? _words[7] : null,
            true, Word(8, "") == "awning"),
        "tree" => Land.Tree(Word(2, "#4c8f36"), Word(3, "#a5d65a"), (int)Number(4, 1), Number(5, 1), _words.Length > 6 ? _words[6] : null),
        "pine" => Land.Pine(Word(2, "#2f7a58"), Word(3, "#7cc48a"), (int)Number(4, 1), Number(5, 1)),
        "bush" => Land.Bush(Word(2, "#4c8f36"), Word(3, "#a5d65a"), (int)Number(4, 1), _words.Length > 5 ? _words[5] : null),
        "flowers" => Land.Flowers((int)Number(2, 1), _words[3..]),
        "rock" => Land.Rock((int)Number(2, 1), Number(3, 1)),
        "stall" => Land.Stall(Word(2, "#e8604a")),
        "lamp" => Land.Lamp(),
        "fence" => Land.Fence(Word(2, "along") == "along"),
        "well" => Land.Well(),
        "fountain" => Land.Fountain(),
        "barrels" => Land.Barrels(),
        "signpost" => Land.Signpost(),
        "portal" => Land.Portal(),
        "pillar" => Land.Pillar((int)Number(2, 1), Word(3, Land.DarkRock), Word(4, Land.LightRock)),
        "crystal" => Land.Crystal(Word(2, "#7ae8ff"), (int)Number(3, 1), Number(4, 1)),
        "mushrooms" => Land.Mushrooms((int)Number(2, 1)),
        "bench" => Land.Bench(),
        "hay" => Land.Hay(),
        "gate" => Land.Gate(Word(2, "#b06aff")),
        "lantern" => Land.Lantern(),
        "cart" => Land.Cart(Word(2, "#7ae8ff")),
        "windmill" => Land.Windmill(Word(2, "#4f8fc8")),
        "tent" => Land.Tent(Word(2, "#e8604a")),
        "campfire" => Land.Campfire(),
        "forge" => Land.Forge(),
        "anvil" => Land.Anvil(),
        "stump" => Land.Stump(),
        "washing" => Land.Washing(),
        "grazing" => Land.Grazing(Breed.Parse(_words[3..]), Number(2, 0)),
        "flag" => Land.Flag(Word(2, "#e8604a")),
        "airship" => Land.Airship(Word(2, "#e8604a")),
        "snowballs" => Land.Snowballs(),
        "snowman" => Land.Snowman(Word(2, "#e8604a")),
        "column" => Land.Column(Word(2, "#fff0a0")),
        "cushion" => Land.Cushion(Word(2, "#e8604a")),
        "boat" => Land.Boat(Word(2, "#4f8fd8")),
        _ => throw new InvalidDataException($"things.txt: \"{_words[1]}\" can't be drawn"),
    };
}

/// <summary>Part of a thing's picture: its number, its cell, the columns it shows, its place and the cells it blocks along x.</summary>
internal sealed record Strip(int Id, int X, int Y, int Left, int Width, int OffsetX, int OffsetY, int Cells);

using Art;

namespace Content;

/// <summary>Numbers of ground pictures: the ways in which a second soil, and now and then a third one, can reach into a
/// first one, at sixteen places of the repeating texture.</summary>
internal static class Tiles
{
    public const int Plain = 100;
    private const int First = 1000, Later = 10000, BeforeShadows = 15, Ways = 256, Thirds = 12000, WaysOfThree = 81 * 16;

    /// <summary>Each soil lies over those before it.</summary>
    private static readonly Soil[][] _pairs =
    [
        [Soil.Grass, Soil.Path], [Soil.Grass, Soil.Plaza], [Soil.Grass, Soil.Water], [Soil.Grass, Soil.Sand], [Soil.Grass, Soil.Meadow],
        [Soil.Grass, Soil.Wood], [Soil.Grass, Soil.Snow],
        [Soil.Path, Soil.Plaza], [Soil.Sand, Soil.Water], [Soil.Snow, Soil.Water], [Soil.Sand, Soil.Wood], [Soil.Cave, Soil.Water],
        [Soil.Cave, Soil.Moss], [Soil.Cave, Soil.Abyss], [Soil.Water, Soil.Wood], [Soil.Snow, Soil.Path], [Soil.Snow, Soil.Plaza],
        [Soil.Path, Soil.Wood], [Soil.Snow, Soil.Abyss], [Soil.Snow, Soil.Ice], [Soil.Plaza, Soil.Abyss], [Soil.Path, Soil.Clouds],
    ];

    private static readonly Soil[][] _threes =
    [
        [Soil.Grass, Soil.Path, Soil.Plaza], [Soil.Snow, Soil.Path, Soil.Plaza], [Soil.Grass, Soil.Path, Soil.Wood],
        [Soil.Grass, Soil.Sand, Soil.Water], [Soil.Grass, Soil.Sand, Soil.Wood], [Soil.Sand, Soil.Water, Soil.Wood],
    ];

    public static Soil SoilOf(char letter) => letter switch
    {
        'g' => Soil.Grass,
        'm' => Soil.Meadow,
        'p' => Soil.Path,
        'o' => Soil.Plaza,
        'w' => Soil.Water,
        's' => Soil.Sand,
        'n' => Soil.Snow,
        'b' => Soil.Wood,
        'c' => Soil.Cave,
        'v' => Soil.Moss,
        'x' => Soil.Abyss,
        'i' => Soil.Ice,
        'k' => Soil.Clouds,
        _ => throw new InvalidDataException($"no ground has the letter {letter}"),
    };

    /// <summary>What grows on a ground and ends before anything else does.</summary>
    public static Soil Under(Soil soil) => soil switch
    {
        Soil.Meadow => Soil.Grass,
        Soil.Moss => Soil.Cave,
        Soil.Ice => Soil.Snow,
        _ => soil,
    };

    /// <summary>Whether there are pictures of a border between just these.</summary>
    public static bool Meet(Soil[] corners) => _pairs.Concat(_threes).Any(soils => corners.All(soils.Contains));

    /// <summary>The picture of the cell whose corners (x, y), (x + 1, y), (x, y + 1), (x + 1, y + 1) have these soils.</summary>
    public static int Id(Soil[] corners, int x, int y)
    {
        int place = 4 * (y % 4) + x % 4, pair = Array.IndexOf(_pairs, _pairs.MaxBy(soils => corners.Count(soils.Contains)));
        if (!corners.All(_pairs[pair].Contains) && Array.FindIndex(_threes, soils => corners.All(soils.Contains)) is >= 0 and var three)
            return Thirds + WaysOfThree * three + 16 * Way(3, corner => Array.IndexOf(_threes[three], corner)) + place;
        return (pair < BeforeShadows ? First : Later - Ways * BeforeShadows) + Ways * pair
            + 16 * Way(2, corner => corner == _pairs[pair][0] ? 0 : 1) + place;

        int Way(int soils, Func<Soil, int> number) => corners.Reverse().Aggregate(0, (way, corner) => soils * way + number(corner));
    }

    /// <summary>Also none, where the ground has been taken away.</summary>
    public static bool Knows(int id) => id is 0 or Plain || id >= First && id < First + Ways * BeforeShadows
        || id >= Later && id < Later + Ways * (_pairs.Length - BeforeShadows) || id >= Thirds && id < Thirds + WaysOfThree * _threes.Length;

    public static SkiaSharp.SKBitmap Draw(int id)
    {
        var (soils, corners) = Parts(id);
        int place = (id < Thirds ? Place(id) : id - Thirds) % 16;
        return Soils.Tile(soils, corners, place % 4, place / 4);
    }

    public static bool Walkable(int id)
    {
        var (soils, corners) = Parts(id);
        return corners.Count(corner => soils[corner] is Soil.Water or Soil.Abyss or Soil.Clouds) < 2;
    }

    /// <summary>What each picture has in its corner (x, y): 1 for water, 2 for planks, under which water may go on, else 0.</summary>
    public static byte[] Wet() => [.. Enumerable.Range(0, Thirds + WaysOfThree * _threes.Length).Select(id =>
    {
        if (!Knows(id) || id <= Plain)
            return (byte)0;
        var (soils, corners) = Parts(id);
        return soils[corners[0]] switch { Soil.Water => (byte)1, Soil.Wood => (byte)2, _ => (byte)0 };
    })];

    /// <summary>The soils of a picture, and which of them each corner has.</summary>
    private static (Soil[] Soils, int[] Corners) Parts(int id)
    {
        var (soils, way) = id < Thirds ? (_pairs[Place(id) / Ways], Place(id) / 16 % 16)
            : (_threes[(id - Thirds) / WaysOfThree], (id - Thirds) / 16 % 81);
        int n = soils.Length;
        return (soils, [way % n, way / n % n, way / (n * n) % n, way / (n * n * n)]);
    }

    /// <summary>Shadows have the numbers between the first pairs and the later ones.</summary>
    private static int Place(int id) => id < Later ? Math.Max(0, id - First) : id - Later + Ways * BeforeShadows;
}

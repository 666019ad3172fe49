using Art;

namespace Content;

/// <summary>Numbers of ground pictures: sixteen ways in which a second soil can reach into a
/// first one, at sixteen places of the repeating texture.</summary>
internal static class Tiles
{
    public const int Plain = 100;
    private const int First = 1000, Later = 10000, BeforeShadows = 15, Ways = 256;

    private static readonly (Soil Ground, Soil Second)[] _pairs =
    [
        (Soil.Grass, Soil.Path), (Soil.Grass, Soil.Plaza), (Soil.Grass, Soil.Water), (Soil.Grass, Soil.Sand), (Soil.Grass, Soil.Meadow),
        (Soil.Grass, Soil.Wood), (Soil.Grass, Soil.Snow),
        (Soil.Path, Soil.Plaza), (Soil.Sand, Soil.Water), (Soil.Snow, Soil.Water), (Soil.Sand, Soil.Wood), (Soil.Cave, Soil.Water),
        (Soil.Cave, Soil.Moss), (Soil.Cave, Soil.Abyss), (Soil.Water, Soil.Wood), (Soil.Snow, Soil.Path), (Soil.Snow, Soil.Plaza),
        (Soil.Path, Soil.Wood),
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
        _ => throw new InvalidDataException($"no ground has the letter {letter}"),
    };

    /// <summary>What grows on a ground and ends before anything else does.</summary>
    public static Soil Under(Soil soil) => soil switch { Soil.Meadow => Soil.Grass, Soil.Moss => Soil.Cave, _ => soil };

    /// <summary>Whether there are pictures of a border between just these.</summary>
    public static bool Meet(Soil[] corners) =>
        Array.Exists(_pairs, pair => Array.TrueForAll(corners, c => c == pair.Ground || c == pair.Second));

    /// <summary>The picture of the cell whose corners (x, y), (x + 1, y), (x, y + 1), (x + 1, y + 1) have these soils.</summary>
    public static int Id(ReadOnlySpan<Soil> corners, int x, int y)
    {
        int best = 0, most = -1;
        for (int i = 0; i < _pairs.Length; i++)
        {
            int fit = 0;
            foreach (var soil in corners)
                fit += soil == _pairs[i].Ground || soil == _pairs[i].Second ? 1 : 0;
            if (fit > most)
                (best, most) = (i, fit);
        }
        int mask = 0;
        for (int i = 0; i < 4; i++)
            mask |= corners[i] == _pairs[best].Ground ? 0 : 1 << i;
        return (best < BeforeShadows ? First : Later - Ways * BeforeShadows) + Ways * best + 16 * mask + 4 * (y % 4) + x % 4;
    }

    /// <summary>Also none, where the ground has been taken away.</summary>
    public static bool Knows(int id) => id is 0 or Plain || id >= First && id < First + Ways * BeforeShadows
        || id >= Later && id < Later + Ways * (_pairs.Length - BeforeShadows);

    public static SkiaSharp.SKBitmap Draw(int id)
    {
        int n = Place(id);
        var (ground, second) = _pairs[n / Ways];
        return Ground.Tile(ground, second, n / 16 % 16, n % 4, n / 4 % 4);
    }

    public static bool Walkable(int id)
    {
        int n = Place(id);
        var (ground, second) = _pairs[n / Ways];
        int reached = int.PopCount(n / 16 % 16);
        return (Wet(ground) ? 4 - reached : 0) + (Wet(second) ? reached : 0) < 2;
    }

    /// <summary>Shadows have the numbers between the first pairs and the later ones.</summary>
    private static int Place(int id) => id < Later ? Math.Max(0, id - First) : id - Later + Ways * BeforeShadows;

    private static bool Wet(Soil soil) => soil is Soil.Water or Soil.Abyss;
}

using System.Globalization;

namespace Client;

/// <summary>
/// The badges of families: 15 x 15 cells, each white or of one of 16 colours. Elsewhere a badge is a text, the numbers of
/// its colours from the top left row by row, with a comma behind each.
/// </summary>
public partial class UIFamilyHelper : SingletonTemplate<UIFamilyHelper>
{
    public const int White = -1;

    public readonly int col = 15, row = 15;

    public readonly IReadOnlyList<string> colorList =
    [
        "AB5900", "740000", "EE3927", "9E397D", "498D27", "49DE27", "998D27", "EEDF27",
        "49397C", "4939CC", "498D77", "4ADFCC", "9F8D7E", "C9B7A7", "EFDFCD", "000000",
    ];

    /// <summary>The badge last shown or being painted.</summary>
    public string famlyBadgeColor = "";

    public string ColorIndexToString(IEnumerable<int> colorIndexs) =>
        string.Concat(colorIndexs.Select(index => index.ToString(CultureInfo.InvariantCulture) + ","));

    /// <summary>Badges come from other players: one that holds anything but numbers is empty.</summary>
    public List<int> StringToColorIndex(string? content)
    {
        var cells = new List<int>();
        foreach (var piece in (content ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out var index))
                return [];
            cells.Add(index);
        }

        return cells;
    }

    public List<int> ColorStringToColorIndex(IEnumerable<string> colorStrs) =>
        [.. colorStrs.Select(color => colorList.Index().Where(c => c.Item == color).Select(c => c.Index).FirstOrDefault(White))];

    public List<string> ColorIndexToColorString(IEnumerable<int> colorIndexs) =>
        [.. colorIndexs.Select(index => colorList.ElementAtOrDefault(index) ?? "FFFFFF")];

    public List<Color>? GetColors() => famlyBadgeColor.Length == 0 ? null : GetColors(StringToColorIndex(famlyBadgeColor));

    public List<Color> GetColors(IEnumerable<int> colorIndexs) => [.. ColorIndexToColorString(colorIndexs).Select(ColorOf)];

    public static Color ColorOf(string color) => Color.TryParse("#" + color, out var read) ? read : new(1, 1, 1);

    public List<string> RandomData() => LoadRandomFile();

    /// <summary>The colours of one of the badges that the game brings along; none where it has none.</summary>
    public List<string> LoadRandomFile()
    {
        var bundle = AssetsBundleManager.Instance;
        return bundle.LoadBadgeDataNames() is { Count: > 0 } names && bundle.LoadBadgeData(names[Rng.Int(0, names.Count)]) is { } badge
            ? LoadData(badge.Text) : [];
    }

    public Texture SaveTexture(IEnumerable<int> colorIndexs)
    {
        var texture = new Texture(col, row) { Smooth = false };
        foreach (var (i, color) in GetColors(colorIndexs.Take(col * row)).Index())
            texture.Put(i % col, row - 1 - i / col, color);
        return texture;
    }

    public void SetFamlyBadgeTexture(RawImage raw, string? content) => raw.Texture = SaveTexture(StringToColorIndex(content));

    /// <summary>Shows a family's badge and makes it the one that painting starts from.</summary>
    public void ShowCurrent(RawImage raw, string? content)
    {
        famlyBadgeColor = ColorIndexToString(StringToColorIndex(content).Take(col * row));
        SetFamlyBadgeTexture(raw, famlyBadgeColor);
    }

    private static List<string> LoadData(string text) => [.. text.Split(',')];
}

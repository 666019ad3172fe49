namespace Client;

/// <summary>Inks by name, as drop-downs, chat and name labels use them. A name need not describe its colour.</summary>
public static class ColorConst
{
    public static readonly Color
        white = Of(255, 255, 255), lime = Of(129, 4, 126), yellow = Of(128, 77, 55), tinyblue = Of(26, 74, 25), purple = Of(20, 68, 122),
        milkwhite = Of(123, 20, 20), redorange = Of(35, 99, 83), tinyred = Of(0, 0, 0), tinygreen = Of(73, 33, 9), orange = Of(177, 63, 18),
        FF3333 = OfHue(0, 0.8f), FFAB28 = OfHue(37, 0.84f), FFF000 = OfHue(56, 1), _51FF51 = OfHue(120, 0.68f),
        _29FFF7 = OfHue(178, 0.84f), _3EA6FF = OfHue(208, 0.76f), DB5DFF = OfHue(287, 0.64f);

    /// <summary>Of numbers on dark plates: what is there of a thing, and whether that will do.</summary>
    public static readonly Color Short = Color.Rgb(0xFF8A80), Enough = Color.Rgb(0x3CFF00);

    /// <summary>Of words in light windows that tell good news, or bad.</summary>
    public const string Good = "#2f8427", Bad = "#d23626";

    public static readonly Dictionary<int, string> RoleNameColor = new()
    {
        [0] = "#ffffff",
        [1] = "#fcff00",
        [2] = "#78ff00",
        [3] = "#09fcff",
        [4] = "#ff4a26",
        [5] = "#d178ff",
        [6] = "#8b8b8b",
    };

    private static readonly Dictionary<string, Color> _byName =
        typeof(ColorConst).GetFields().Where(f => f.FieldType == typeof(Color)).ToDictionary(f => f.Name, f => (Color)f.GetValue(null)!);

    public static Color Get(string? name) => name != null && _byName.TryGetValue(name, out var color) ? color : white;
    public static Color GetRoleNameColor(int color) =>
        RoleNameColor.TryGetValue(color, out var text) && Color.TryParse(text, out var found) ? found : white;

    private static Color Of(int r, int g, int b) => new(r / 255f, g / 255f, b / 255f);

    /// <summary>The fully bright colour of a hue in degrees.</summary>
    private static Color OfHue(float hue, float saturation)
    {
        return new(Channel(5), Channel(3), Channel(1));

        float Channel(int shift)
        {
            var k = (shift + hue / 60) % 6;
            return 1 - saturation * Math.Clamp(Math.Min(k, 4 - k), 0, 1);
        }
    }
}

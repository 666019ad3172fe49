using System.Globalization;

namespace Engine;

/// <summary>Not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Dictionary<string, Color> Names = new(StringComparer.OrdinalIgnoreCase);

    public static Color Rgb(uint rrggbb) => new((rrggbb >> 16 & 255) / 255f, (rrggbb >> 8 & 255) / 255f, (rrggbb & 255) / 255f);

    /// <summary>
    /// A registered name, or hexadecimal digits with or without "#": up to six are RRGGBB without its leading zeros,
    /// eight end in alpha.
    /// </summary>
    public static bool TryParse(string text, out Color color)
    {
        if (text != null && Names.TryGetValue(text, out color))
            return true;

        var digits = text.AsSpan();
        if (digits.StartsWith("#"))
            digits = digits[1..];
        color = default;
        if (digits.Length is 0 or 7 or > 8 || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;
        color = digits.Length == 8 ? Rgb(value >> 8) with { A = (value & 255) / 255f } : Rgb(value);
        return true;
    }

    /// <summary>"#FFCA00", without alpha.</summary>
    public string ToHex() => $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}";

    internal static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}

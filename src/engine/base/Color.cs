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
        if (digits.Length is 0 or 7 or > 8
            || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;
        color = digits.Length == 8 ? Rgb(value >> 8) with { A = (value & 255) / 255f } : Rgb(value);
        return true;
    }

    /// <summary>The same hue where an ink can be read: as light as a light one at least, as dark as a dark one at most.</summary>
    public Color Beside(Color ink)
    {
        const float curve = 2.2f, lightInk = 0.25f, lightEnough = 0.4f, darkEnough = 0.22f;
        var (r, g, b) = (MathF.Pow(R, curve), MathF.Pow(G, curve), MathF.Pow(B, curve));
        var (own, other) = (Light(r, g, b), Light(MathF.Pow(ink.R, curve), MathF.Pow(ink.G, curve), MathF.Pow(ink.B, curve)));
        if (other >= lightInk && own < lightEnough)
        {
            var white = (lightEnough - own) / (1 - own);
            return new(Back(r + (1 - r) * white), Back(g + (1 - g) * white), Back(b + (1 - b) * white), A);
        }

        return other < lightInk && own > darkEnough
            ? new(Back(r * darkEnough / own), Back(g * darkEnough / own), Back(b * darkEnough / own), A) : this;

        static float Light(float r, float g, float b) => 0.2126f * r + 0.7152f * g + 0.0722f * b;
        static float Back(float part) => MathF.Pow(part, 1 / curve);
    }

    /// <summary>"#FFCA00", without alpha.</summary>
    public string ToHex() => $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}";

    internal static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}

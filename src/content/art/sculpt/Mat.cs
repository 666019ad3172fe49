using System.Numerics;

namespace Art;

/// <summary>A surface: one colour, or a paint function of the primitive's local point.</summary>
public sealed class Mat(Vector3 color, float gloss = 0.15f)
{
    public Vector3 Color = color;
    public float Gloss = gloss;
    public float Glow, Bump, Grain = 10;
    public Func<Vector3, Vector3>? Paint;

    public static implicit operator Mat(string hex) => new(Hex(hex));

    public static Vector3 Hex(string s)
    {
        int v = Convert.ToInt32(s.TrimStart('#'), 16);
        return new Vector3((v >> 16 & 255) / 255f, (v >> 8 & 255) / 255f, (v & 255) / 255f);
    }
}

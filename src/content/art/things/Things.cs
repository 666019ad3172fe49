using System.Numerics;
using SkiaSharp;

namespace Art;

/// <summary>Pictures of things that no package of icons has. A word names the thing, a colour may follow: "net", "gem#3a98e8";
/// "diamonds#3" are three of them.</summary>
internal static class Things
{
    private static readonly Viewpoint _view = new() { Scale = 120, Pitch = 0.3f, Ground = false, SS = 3, Line = 0.5f };

    private static readonly Mat _wood = "#b07a45", Gold = new(Mat.Hex("#ffc23a"), 1), _steel = new(Mat.Hex("#dfe8f2"), 1);

    public static SKImage Draw(string word)
    {
        var (name, colour) = word.IndexOf('#') is > 0 and var at ? (word[..at], word[at..]) : (word, "#b07a45");
        var m = new Model();
        switch (name)
        {
            case "gem": return Gems.Gem(colour);
            case "crystal": return Gems.Crystals(colour);
            case "spirit": return Gems.Spirit(colour);
            case "diamonds": return Gems.Heap(int.Parse(colour[1..]));
            case "ore": Ore(m, new(Mat.Hex(colour), 1) { Glow = 0.2f }); break;
            case "coal": Coal(m); break;
            case "net": Net(m, colour); break;
            case "club": Club(m); break;
            case "spear": Spear(m); break;
            case "hatchet": Hatchet(m); break;
            case "bangle": Bangle(m); break;
            case "pebble": Pebble(m, colour); break;
            case "planks": Planks(m); break;
            case "chest": Chest(m, new(Mat.Hex(colour), 0.4f) { Bump = 0.15f }); break;
            case "aura": Aura(m, new(Mat.Hex(colour), 0.6f) { Glow = 0.55f }); break;
            case "belt": Belt(m, colour); break;
            case "pill": Pill(m, new(Mat.Hex(colour), 1.1f) { Glow = 0.12f }); break;
            case "flask": Flask(m, new(Mat.Hex(colour), 1.2f) { Glow = 0.25f }); break;
            default: throw new InvalidDataException($"nothing is called \"{word}\"");
        }

        var picture = Sculptor.Render(m, _view).Image;
        return word.Length > name.Length && name is "club" or "spear" or "hatchet" or "bangle" ? Library.Dye(picture, colour) : picture;
    }

    private static Vector3 V(float x, float y, float z) => new(x, y, z);

    private static void Ore(Model m, Mat crystal)
    {
        Mat rock = new(Mat.Hex("#a9a6b4"), 0.1f) { Bump = 0.7f };
        m.Ball(V(0, 0, 0.22f), V(0.46f, 0.34f, 0.26f), rock, 0.08f);
        m.Ball(V(-0.26f, -0.06f, 0.14f), V(0.24f, 0.22f, 0.17f), rock, 0.08f);
        m.Ball(V(0.28f, -0.08f, 0.13f), V(0.22f, 0.2f, 0.16f), rock, 0.08f);
        foreach (var (foot, tip, wide) in new[]
        {
            (V(0, -0.1f, 0.3f), V(0.02f, -0.16f, 0.86f), 0.13f), (V(-0.2f, -0.12f, 0.22f), V(-0.42f, -0.2f, 0.6f), 0.1f),
            (V(0.2f, -0.14f, 0.24f), V(0.42f, -0.2f, 0.66f), 0.11f), (V(0.06f, -0.24f, 0.2f), V(0.1f, -0.42f, 0.42f), 0.08f),
        })
        {
            m.Cone(foot, Vector3.Lerp(foot, tip, 0.7f), wide, wide, 0.02f, crystal);
            m.Cone(Vector3.Lerp(foot, tip, 0.68f), tip, wide, 0.02f, 0.01f, crystal);
        }
    }

    private static void Coal(Model m)
    {
        Mat black = new(Mat.Hex("#4b4450"), 0.35f) { Bump = 0.9f }, ember = new(Mat.Hex("#ff8a2a"), 0.2f) { Glow = 0.9f };
        foreach (var (at, size) in new[] { (V(-0.26f, 0, 0.2f), 0.27f), (V(0.27f, 0.02f, 0.19f), 0.25f), (V(0, 0, 0.5f), 0.26f) })
        {
            m.Ball(at, size, black);
            m.Ball(at * new Vector3(0.6f, 1, 1) - V(0, 0.1f, 0.02f), size * 0.75f, ember, 0.03f);
        }

        m.Ball(V(0.02f, -0.24f, 0.16f), 0.2f, black);
    }

    private static void Net(Model m, Mat rim)
    {
        const float wide = 0.4f, deep = 0.75f;
        const int lines = 12;
        Mat cord = "#fff6e0";
        m.Push(V(0, 0, 0.7f), pitch: -0.35f, roll: -0.6f, yaw: 0.95f);
        m.Limb(V(0, 0, -wide), V(0, 0, -1.25f), 0.055f, 0.06f, _wood);
        m.Limb(V(0, 0, -0.9f), V(0, 0, -1.25f), 0.07f, 0.075f, "#7a4f30");
        m.Ring(V(0, 0, 0), wide, 0.05f, rim, 0, V(MathF.PI / 2, 0, 0));
        for (var ring = 0; ring < 4; ring++)
        {
            float from = ring / 4f, to = (ring + 1) / 4f;
            Vector3 Knot(float turn, float down) => V(MathF.Cos(turn) * wide * MathF.Sqrt(1 - down * down), -deep * down,
                MathF.Sin(turn) * wide * MathF.Sqrt(1 - down * down));
            for (var i = 0; i < lines; i++)
            {
                float turn = (i + ring * 0.5f) * MathF.Tau / lines, half = MathF.PI / lines;
                m.Limb(Knot(turn, from), Knot(turn + half, to), 0.014f, 0.014f, cord);
                m.Limb(Knot(turn, from), Knot(turn - half, to), 0.014f, 0.014f, cord);
            }
        }

        m.Pop();
    }

    private static void Club(Model m)
    {
        m.Push(V(0, 0, 0.6f), roll: 0.75f);
        m.Limb(V(0, 0, -0.7f), V(0, 0, 0.55f), 0.07f, 0.17f, _wood);
        m.Limb(V(0, 0, -0.72f), V(0, 0, -0.35f), 0.085f, 0.09f, "#7a4f30");
        foreach (var high in (ReadOnlySpan<float>)[0.12f, 0.46f])
            m.Ring(V(0, 0, high), 0.12f + high * 0.07f, 0.035f, Gold);
        m.Pop();
    }

    private static void Spear(Model m)
    {
        m.Push(V(0, 0, 0.6f), roll: 0.75f);
        m.Limb(V(0, 0, -0.85f), V(0, 0, 0.5f), 0.05f, 0.05f, _wood);
        m.Ring(V(0, 0, 0.46f), 0.06f, 0.045f, Gold);
        m.Limb(V(0, 0, 0.42f), V(0.1f, -0.06f, 0.16f), 0.05f, 0.075f, "#e2483a");
        m.Cone(V(0, 0, 0.5f), V(0, 0, 0.62f), 0.05f, 0.14f, 0.01f, _steel);
        m.Cone(V(0, 0, 0.62f), V(0, 0, 1.05f), 0.14f, 0.015f, 0.01f, _steel);
        m.Pop();
    }

    /// <summary>An axe to be thrown, with a blade on each side.</summary>
    private static void Hatchet(Model m)
    {
        m.Push(V(0, 0, 0.6f), roll: 0.6f);
        m.Limb(V(0, 0, -0.66f), V(0, 0, 0.5f), 0.06f, 0.06f, _wood);
        m.Limb(V(0, 0, -0.66f), V(0, 0, -0.4f), 0.075f, 0.075f, "#7a4f30");
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Cone(V(0.05f * side, 0, 0.26f), V(0.4f * side, 0, 0.26f), 0.1f, 0.36f, 0.02f, _steel);
            m.Ring(V(0.05f * side, 0, 0.26f), 0.07f, 0.03f, Gold);
        }

        m.Pop();
    }

    private static void Bangle(Model m)
    {
        Mat blue = new(Mat.Hex("#4fb4f0"), 1.2f), red = new(Mat.Hex("#e2483a"), 1.2f);
        m.Push(V(0, 0, 0.5f), pitch: 0.5f);
        m.Ring(V(0, 0, 0), 0.44f, 0.09f, Gold, 0.02f);
        for (var i = 0; i < 7; i++)
        {
            var (s, k) = MathF.SinCos(-MathF.PI / 2 + (i - 3) * 0.5f);
            m.Ball(V(k * 0.52f, s * 0.52f, 0), i == 3 ? 0.12f : 0.065f, i % 2 == 1 ? red : blue);
        }

        m.Pop();
    }

    /// <summary>A round stone in straps, as it is thrown.</summary>
    private static void Pebble(Model m, Mat strap)
    {
        m.Ball(V(0, 0, 0.42f), V(0.5f, 0.42f, 0.4f), new(Mat.Hex("#b4b2bc"), 0.2f) { Bump = 0.3f });
        m.Ring(V(0, 0, 0.42f), 0.46f, 0.06f, strap, 0, V(0.5f, 0.3f, 0));
        m.Ring(V(0, 0, 0.42f), 0.43f, 0.06f, strap, 0, V(0.3f, MathF.PI / 2 - 0.3f, 0));
    }

    /// <summary>What is left of a crate.</summary>
    private static void Planks(Model m)
    {
        Mat light = new(Mat.Hex("#d8a468"), 0.1f) { Bump = 0.3f }, dark = new(Mat.Hex("#b07a45"), 0.1f) { Bump = 0.3f };
        foreach (var (high, left, right, wood) in new[]
        {
            (0.16f, -0.55f, 0.3f, light), (0.46f, -0.5f, 0.52f, dark), (0.76f, -0.3f, 0.5f, light),
        })
        {
            m.Box(V((left + right) / 2, 0, high), V((right - left) / 2, 0.05f, 0.13f), 0.01f, wood);
            foreach (float end in (ReadOnlySpan<float>)[left + 0.08f, right - 0.08f])
                m.Ball(V(end, -0.06f, high), 0.03f, _steel);
        }

        m.Push(V(0, -0.1f, 0.46f), roll: 0.9f);
        m.Box(V(0, 0, 0), V(0.09f, 0.04f, 0.55f), 0.01f, light);
        m.Pop();
    }

    private static void Chest(Model m, Mat wood)
    {
        m.Box(V(0, 0, 0.25f), V(0.52f, 0.32f, 0.25f), 0.03f, wood);
        m.Cone(V(-0.52f, 0, 0.52f), V(0.52f, 0, 0.52f), 0.32f, 0.32f, 0.03f, wood);
        m.Box(V(0, 0, 0.5f), V(0.54f, 0.34f, 0.035f), 0.02f, Gold);
        foreach (float x in (ReadOnlySpan<float>)[-0.4f, 0.4f])
        {
            m.Box(V(x, 0, 0.25f), V(0.06f, 0.345f, 0.25f), 0.02f, Gold);
            m.Cone(V(x - 0.06f, 0, 0.52f), V(x + 0.06f, 0, 0.52f), 0.35f, 0.35f, 0.02f, Gold);
        }

        m.Box(V(0, -0.36f, 0.46f), V(0.1f, 0.04f, 0.13f), 0.03f, Gold);
        m.Ball(V(0, -0.41f, 0.46f), V(0.035f, 0.02f, 0.05f), "#5a3a24");
    }

    /// <summary>The light round the feet of whoever wears it.</summary>
    private static void Aura(Model m, Mat light)
    {
        m.Push(V(0, 0, 0.5f), pitch: 0.55f);
        m.Ring(V(0, 0, 0), 0.54f, 0.085f, light);
        m.Ring(V(0, 0, 0), 0.36f, 0.035f, light);
        for (var i = 0; i < 8; i++)
        {
            var (s, k) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            m.Ball(V(k * 0.56f, s * 0.56f, i % 2 * 0.12f), 0.085f, new(Mat.Hex("#fffdf0"), 0.5f) { Glow = 0.6f });
        }

        m.Pop();
    }

    private static void Belt(Model m, Mat strap)
    {
        for (var i = 0; i < 3; i++)
            m.Ring(V(0, 0, 0.05f + i * 0.09f), 0.5f, 0.06f, strap, 0.05f);
        m.Box(V(0, -0.56f, 0.14f), V(0.2f, 0.05f, 0.18f), 0.04f, Gold);
        m.Box(V(0, -0.6f, 0.14f), V(0.11f, 0.04f, 0.09f), 0.02f, "#e2483a");
    }

    /// <summary>A pellet on a small dish.</summary>
    private static void Pill(Model m, Mat paste)
    {
        m.Cone(V(0, 0, 0), V(0, 0, 0.06f), 0.2f, 0.18f, 0.02f, Gold);
        m.Cone(V(0, 0, 0.06f), V(0, 0, 0.22f), 0.2f, 0.46f, 0.02f, "#fff6e0");
        m.Ring(V(0, 0, 0.22f), 0.45f, 0.035f, Gold);
        m.Ball(V(0, 0, 0.46f), 0.34f, paste);
    }

    private static void Flask(Model m, Mat drink)
    {
        Mat glass = new(Mat.Hex("#e8f6ff"), 1.2f) { Glow = 0.1f };
        m.Ball(V(0, 0, 0.36f), V(0.38f, 0.3f, 0.36f), drink, 0.05f);
        m.Cone(V(0, 0, 0.6f), V(0, 0, 0.9f), 0.14f, 0.12f, 0.02f, glass, 0.05f);
        m.Ring(V(0, 0, 0.9f), 0.12f, 0.04f, glass);
        m.Cone(V(0, 0, 0.88f), V(0, 0, 1.06f), 0.1f, 0.13f, 0.02f, _wood);
        m.Ring(V(0, 0, 0.66f), 0.15f, 0.03f, Gold);
        m.Ball(V(-0.16f, -0.22f, 0.5f), V(0.07f, 0.03f, 0.1f), "#ffffff");
    }
}

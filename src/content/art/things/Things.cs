/*
 * Turns a word into a picture of a thing. Draw splits the word into a name and a colour, then
 * takes one of three ways: flat stones come from Gems, some things with a colour are dyed icons,
 * and the rest are built from simple solids in a Model that Sculptor renders at the end. The
 * builders share one Viewpoint and a few materials. In their coordinates z points up, and what
 * should be seen in front lies at negative y.
 */
using System.Numerics;
using SkiaSharp;

namespace Art;

/// <summary>Pictures of things that no package of icons has. A word names the thing, a colour may follow: "net", "gem#3a98e8";
/// "diamonds#3" are three of them.</summary>
internal static class Things
{
    private static readonly Viewpoint _view = new() { Scale = 120, Pitch = 0.3f, Ground = false, SS = 3, Line = 0.5f };

    /// <summary>
    /// These materials are shared by many builders, so a change to one shows in each thing made
    /// with it. Colours needed in one place stay in the method that uses them.
    /// </summary>
    private static readonly Mat _wood = "#b07a45", Gold = new(Mat.Hex("#ffc23a"), 1), _steel = new(Mat.Hex("#c2ccdc"), 1.3f),
        _iron = new(Mat.Hex("#8c96a8"), 1.2f), _leather = new(Mat.Hex("#9a6238"), 0.35f), _cloth = new(Mat.Hex("#e2344a"), 0.2f);

    public static SKImage Draw(string word)
    {
        // The colour keeps its #: "gem#3a98e8" gives "gem" and "#3a98e8". Without a #, or with one
        // at the very start, the whole word is the name and the colour is the brown of wood.
        var (name, colour) = word.IndexOf('#') is > 0 and var at ? (word[..at], word[at..]) : (word, "#b07a45");
        var m = new Model();
        switch (name)
        {
            case "gem": return Gems.Gem(colour);
            case "crystal": return Gems.Crystals(colour);
            case "spirit": return Gems.Spirit(colour);
            // Here the part after the # is a count, so it must be there and be a whole number; the
            // default colour does not parse.
            case "diamonds": return Gems.Heap(int.Parse(colour[1..]));
            case "ore": Ore(m, new(Mat.Hex(colour), 1) { Glow = 0.2f }); break;
            case "coal": Coal(m); break;
            case "net": Net(m, colour); break;
            // The condition holds for all names of this case, and is true only if a colour was
            // split off. The plain names fall through to their builders below.
            case "club" or "spear" or "axe" or "hatchet" or "bangle" or "belt" or "pebble" or "shield" or "boots" or "glove" or "fist"
                when word != name:
                return Library.Dye(Library.Icon(name), colour);
            case "club": Club(m); break;
            case "spear": Spear(m); break;
            case "axe": Axe(m); break;
            case "hatchet": Hatchet(m); break;
            case "bangle": Bangle(m); break;
            case "pebble": Pebble(m); break;
            case "planks": Planks(m); break;
            case "chest": Chest(m, new(Mat.Hex(colour), 0.4f) { Bump = 0.15f }); break;
            case "aura": Aura(m, new(Mat.Hex(colour), 0.6f) { Glow = 0.55f }); break;
            case "belt": Belt(m); break;
            case "furnace": Furnace(m); break;
            case "shield": Shield(m); break;
            case "boots": Boots(m); break;
            case "glove": Glove(m); break;
            case "fist": Fist(m); break;
            case "pill": Pill(m, new(Mat.Hex(colour), 1.1f) { Glow = 0.12f }); break;
            case "flask": Flask(m, new(Mat.Hex(colour), 1.2f) { Glow = 0.25f }); break;
            default: throw new InvalidDataException($"nothing is called \"{word}\"");
        }

        // Only names that filled the model get here; the others have returned or thrown.
        return Sculptor.Render(m, _view).Image;
    }

    private static Vector3 V(float x, float y, float z) => new(x, y, z);

    private static void Ore(Model m, Mat crystal)
    {
        Mat rock = new(Mat.Hex("#a9a6b4"), 0.1f) { Bump = 0.7f };
        m.Ball(V(0, 0, 0.22f), V(0.46f, 0.34f, 0.26f), rock, 0.08f);
        m.Ball(V(-0.26f, -0.06f, 0.14f), V(0.24f, 0.22f, 0.17f), rock, 0.08f);
        m.Ball(V(0.28f, -0.08f, 0.13f), V(0.22f, 0.2f, 0.16f), rock, 0.08f);
        // Each crystal is a straight shaft with a point on it. The shaft ends at 0.7 of the way
        // and the point starts at 0.68, so they overlap and leave no seam: in the first, 0.692
        // against 0.681 high.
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
            // The ember is a smaller ball drawn towards the middle and the front. For the first
            // lump it lies at -0.156, -0.1, 0.18 with a radius of 0.2025, so it reaches y -0.30
            // where the coal ends at -0.27 and glows in the gaps.
            m.Ball(at * new Vector3(0.6f, 1, 1) - V(0, 0.1f, 0.02f), size * 0.75f, ember, 0.03f);
        }

        // One more lump in front, which hides part of the embers.
        m.Ball(V(0.02f, -0.24f, 0.16f), 0.2f, black);
    }

    /// <summary>
    /// Built around the centre of the hoop: the handle runs down along z and the bag hangs towards
    /// negative y. Push then tilts the whole net, and Pop has to follow so that the tilt ends here.
    /// </summary>
    private static void Net(Model m, Mat rim)
    {
        const float wide = 0.4f, deep = 0.75f;
        const int lines = 12;
        Mat cord = "#fff6e0";
        m.Push(V(0, 0, 0.7f), pitch: -0.35f, roll: -0.6f, yaw: 0.95f);
        m.Limb(V(0, 0, -wide), V(0, 0, -1.25f), 0.055f, 0.06f, _wood);
        // Slightly thicker than the handle and laid over its lower end, so it shows as a dark
        // grip.
        m.Limb(V(0, 0, -0.9f), V(0, 0, -1.25f), 0.07f, 0.075f, "#7a4f30");
        m.Ring(V(0, 0, 0), wide, 0.05f, rim, 0, V(MathF.PI / 2, 0, 0));
        for (var ring = 0; ring < 4; ring++)
        {
            float from = ring / 4f, to = (ring + 1) / 4f;
            // A knot lies on half an ellipsoid: down is 0 at the hoop and 1 at the tip. Halfway
            // down the radius is 0.4 * 0.866 = 0.346, and at 1 it is 0, so all cords end in one
            // point.
            Vector3 Knot(float turn, float down) => V(MathF.Cos(turn) * wide * MathF.Sqrt(1 - down * down), -deep * down,
                MathF.Sin(turn) * wide * MathF.Sqrt(1 - down * down));
            for (var i = 0; i < lines; i++)
            {
                // Each ring starts half a step further round than the one above. Two cords leave
                // every knot, half a step to each side, and so end exactly at knots of the next
                // ring, which gives the diamond meshes.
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
        Grip(m, -0.72f, -0.3f, 0.085f);
        // The rings widen with the wood. At 0.12 the ring has a radius of 0.128 and the club about
        // 0.136, so the ring's thickness shows as a band. Keep both in step if the club changes.
        foreach (var high in (ReadOnlySpan<float>)[0.12f, 0.46f])
            m.Ring(V(0, 0, high), 0.12f + high * 0.07f, 0.035f, Gold);
        m.Pop();
    }

    private static void Spear(Model m)
    {
        m.Push(V(0, 0, 0.6f), roll: 0.75f);
        m.Limb(V(0, 0, -0.85f), V(0, 0, 0.5f), 0.05f, 0.05f, _wood);
        Grip(m, -0.35f, 0, 0.06f);
        m.Ring(V(0, 0, 0.46f), 0.06f, 0.045f, Gold);
        m.Limb(V(0, 0, 0.42f), V(0.1f, -0.06f, 0.16f), 0.05f, 0.075f, _cloth);
        // The head is two cones that meet at 0.62 with the same radius of 0.14: one widens from
        // the shaft, the other narrows to the tip.
        m.Cone(V(0, 0, 0.5f), V(0, 0, 0.62f), 0.05f, 0.14f, 0.01f, _steel);
        m.Cone(V(0, 0, 0.62f), V(0, 0, 1.05f), 0.14f, 0.015f, 0.01f, _steel);
        m.Pop();
    }

    private static void Axe(Model m)
    {
        m.Push(V(0.1f, 0, 0.55f), roll: 0.6f);
        Shaft(m, 0.62f);
        Blade(m, -1, 0.36f, 0.42f);
        // The back of the head, on the side away from the blade.
        m.Box(V(0.12f, 0, 0.36f), V(0.1f, 0.08f, 0.1f), 0.03f, _steel);
        m.Pop();
    }

    /// <summary>An axe to be thrown, with a blade on each side.</summary>
    private static void Hatchet(Model m)
    {
        m.Push(V(0, 0, 0.6f), roll: 0.6f);
        // The shaft ends lower than that of Axe, and the two blades differ only in their side,
        // which mirrors them across the shaft.
        Shaft(m, 0.56f);
        Blade(m, -1, 0.28f, 0.34f);
        Blade(m, 1, 0.28f, 0.34f);
        m.Pop();
    }

    /// <summary>
    /// Shaft and Blade add to whatever Push is in force, so the caller sets the tilt before and
    /// pops it after.
    /// </summary>
    private static void Shaft(Model m, float top)
    {
        m.Limb(V(0, 0, -0.75f), V(0, 0, top), 0.065f, 0.06f, _wood);
        Grip(m, -0.75f, -0.3f, 0.078f);
    }

    /// <summary>Cloth round what a hand holds.</summary>
    private static void Grip(Model m, float low, float high, float wide)
    {
        // Rings stand 0.085 apart, each tilted a little so that the cloth looks wound. From -0.75
        // to -0.3 there are six, and the last is centred at -0.285, a little past the upper end.
        for (var z = low; z < high; z += 0.085f)
            m.Ring(V(0, 0, z + 0.04f), wide * 0.62f, 0.052f, _cloth, 0, V(0.25f, 0, 0));
    }

    /// <summary>
    /// Side is -1 or 1 and mirrors the steel in x. The gold rings above and below it sit on the
    /// shaft whatever the side.
    /// </summary>
    private static void Blade(Model m, int side, float high, float size)
    {
        m.Box(V(0.08f * side, 0, high), V(0.14f, 0.08f, 0.13f), 0.03f, _steel, 0.05f);
        // A ball pressed flat in y makes the edge. With size 0.42 it is 0.26 wide to each side of
        // its centre and so reaches 0.56 from the shaft.
        m.Ball(V(0.3f * side, 0, high), V(size * 0.62f, 0.05f, size), _steel, 0.05f);
        m.Ring(V(0, 0, high + 0.15f), 0.06f, 0.03f, Gold);
        m.Ring(V(0, 0, high - 0.15f), 0.06f, 0.03f, Gold);
    }

    private static void Bangle(Model m)
    {
        Mat blue = new(Mat.Hex("#4fb4f0"), 1.2f), red = new(Mat.Hex("#e2483a"), 1.2f);
        m.Push(V(0, 0, 0.5f), pitch: 0.5f);
        m.Ring(V(0, 0, 0), 0.44f, 0.09f, Gold, 0.02f);
        for (var i = 0; i < 7; i++)
        {
            // Seven stones, half a radian apart, are spread about the front at -90 degrees. The
            // fourth, i = 3, lies just there and is the large one; odd ones are red, so the large
            // one is red too.
            var (s, k) = MathF.SinCos(-MathF.PI / 2 + (i - 3) * 0.5f);
            m.Ball(V(k * 0.52f, s * 0.52f, 0), i == 3 ? 0.12f : 0.065f, i % 2 == 1 ? red : blue);
        }

        m.Pop();
    }

    /// <summary>A round stone in straps, as it is thrown.</summary>
    private static void Pebble(Model m)
    {
        m.Ball(V(0, 0, 0.42f), V(0.5f, 0.42f, 0.4f), new(Mat.Hex("#b4b2bc"), 0.2f) { Bump = 0.3f });
        // The straps are slightly smaller than the stone is wide, so they sink in where it bulges.
        // Their different tilts make them cross.
        m.Ring(V(0, 0, 0.42f), 0.46f, 0.06f, _cloth, 0, V(0.5f, 0.3f, 0));
        m.Ring(V(0, 0, 0.42f), 0.43f, 0.06f, _leather, 0, V(0.3f, MathF.PI / 2 - 0.3f, 0));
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
            // Box takes a centre and half sizes, hence the two halves: from -0.55 to 0.3 the
            // centre is -0.125 and the half length 0.425.
            m.Box(V((left + right) / 2, 0, high), V((right - left) / 2, 0.05f, 0.13f), 0.01f, wood);
            // Nails sit 0.08 from both ends, just before the front of the plank at -0.05.
            foreach (float end in (ReadOnlySpan<float>)[left + 0.08f, right - 0.08f])
                m.Ball(V(end, -0.06f, high), 0.03f, _steel);
        }

        // The slanting plank is pushed forward to y -0.1, so it lies across the others and not
        // through them.
        m.Push(V(0, -0.1f, 0.46f), roll: 0.9f);
        m.Box(V(0, 0, 0), V(0.09f, 0.04f, 0.55f), 0.01f, light);
        m.Pop();
    }

    private static void Chest(Model m, Mat wood)
    {
        m.Box(V(0, 0, 0.25f), V(0.52f, 0.32f, 0.25f), 0.03f, wood);
        // The lid is a lying cylinder as deep as the box. Its lower half is sunk in the body, so
        // only the arch shows.
        m.Cone(V(-0.52f, 0, 0.52f), V(0.52f, 0, 0.52f), 0.32f, 0.32f, 0.03f, wood);
        m.Box(V(0, 0, 0.5f), V(0.54f, 0.34f, 0.035f), 0.02f, Gold);
        foreach (float x in (ReadOnlySpan<float>)[-0.4f, 0.4f])
        {
            // The straps stand out by 0.025 from the box and 0.03 from the lid. At equal sizes the
            // surfaces would coincide and the gold would not show cleanly.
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
            // Half a step of offset puts the lights between the axes. Every second one is raised
            // by 0.12, so they seem to dance round the ring.
            var (s, k) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            m.Ball(V(k * 0.56f, s * 0.56f, i % 2 * 0.12f), 0.085f, new(Mat.Hex("#fffdf0"), 0.5f) { Glow = 0.6f });
        }

        m.Pop();
    }

    /// <summary>Pets come out of it anew.</summary>
    private static void Furnace(Model m)
    {
        Mat stone = new(Mat.Hex("#c9a98c"), 0.15f) { Bump = 0.45f }, dark = new(Mat.Hex("#8f6a52"), 0.15f) { Bump = 0.4f },
            fire = new(Mat.Hex("#ff8a2a"), 0.2f) { Glow = 0.9f }, heat = new(Mat.Hex("#ffd45e"), 0.2f) { Glow = 1 };
        m.Cone(V(0, 0, 0), V(0, 0, 0.14f), 0.62f, 0.6f, 0.04f, dark);
        m.Ball(V(0, 0, 0.42f), V(0.54f, 0.5f, 0.46f), stone);
        m.Cone(V(0, 0, 0.78f), V(0, 0, 1.08f), 0.2f, 0.17f, 0.03f, stone);
        m.Ring(V(0, 0, 1.08f), 0.17f, 0.055f, dark);
        m.Ring(V(0, 0, 0.66f), 0.46f, 0.045f, Gold);
        // Ring lies flat unless it is turned: a quarter turn about x stands it up as the frame of
        // the mouth, which faces the front.
        m.Ring(V(0, -0.46f, 0.36f), 0.25f, 0.07f, dark, 0, V(MathF.PI / 2, 0, 0));
        m.Ball(V(0, -0.42f, 0.36f), V(0.24f, 0.1f, 0.24f), "#4a2a20");
        // The flames stand before the dark mouth, which reaches y -0.52, and lean inwards as they
        // rise. The hot core comes in front of them at -0.58, otherwise they would hide it.
        foreach (var (x, high) in new[] { (-0.11f, 0.4f), (0, 0.52f), (0.11f, 0.42f) })
            m.Cone(V(x, -0.52f, 0.2f), V(x * 0.8f, -0.52f, high), 0.085f, 0.01f, 0.02f, fire);
        m.Cone(V(0, -0.58f, 0.19f), V(0, -0.58f, 0.38f), 0.06f, 0.01f, 0.02f, heat);
    }

    private static void Belt(Model m)
    {
        // Three rings are stacked 0.09 apart as one strap. The middle one is cloth at 0.14, the
        // height at which the buckle is centred.
        for (var i = 0; i < 3; i++)
            m.Ring(V(0, 0, 0.05f + i * 0.09f), 0.5f, 0.06f, i == 1 ? _cloth : _leather, 0.02f);
        m.Box(V(0, -0.56f, 0.14f), V(0.2f, 0.05f, 0.18f), 0.04f, Gold);
        m.Box(V(0, -0.6f, 0.14f), V(0.11f, 0.04f, 0.09f), 0.02f, "#e2483a");
    }

    private static void Shield(Model m)
    {
        m.Push(V(0, 0, 0.5f), pitch: -0.1f, yaw: 0.3f);
        // A cone only 0.1 long and lying along y is the disc. Paint goes by the sign of q.X * q.Y,
        // so opposite quarters have the same colour.
        m.Cone(V(0, 0.06f, 0), V(0, -0.04f, 0), 0.56f, 0.54f, 0.02f,
            new(_cloth.Color, 0.4f) { Paint = q => q.X * q.Y > 0 ? _cloth.Color : Mat.Hex("#c48a50") });
        m.Ring(V(0, -0.03f, 0), 0.55f, 0.07f, _steel, 0, V(MathF.PI / 2, 0, 0));
        m.Ball(V(0, -0.06f, 0), V(0.2f, 0.14f, 0.2f), _steel, 0.02f);
        for (var i = 0; i < 8; i++)
        {
            // The rivets go round in x and z, as the shield stands upright, and lie before its
            // face.
            var (s, k) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            m.Ball(V(k * 0.55f, -0.1f, s * 0.55f), 0.035f, Gold);
        }

        m.Pop();
    }

    private static void Boots(Model m)
    {
        // The same boot is built twice, one further back and to the side. Each has its own Push
        // and Pop, so the place of the first does not carry over to the second.
        foreach (var (x, y) in new[] { (0.2f, 0.28f), (-0.16f, -0.1f) })
        {
            m.Push(V(x, y, 0), yaw: -0.35f);
            m.Limb(V(0.1f, 0, 0.22f), V(0.12f, 0, 0.78f), 0.17f, 0.2f, _leather, 0.06f);
            m.Ball(V(-0.14f, 0, 0.16f), V(0.3f, 0.18f, 0.15f), _leather, 0.08f);
            m.Box(V(-0.08f, 0, 0.03f), V(0.36f, 0.18f, 0.04f), 0.03f, "#4a3020");
            m.Cone(V(0.12f, 0, 0.76f), V(0.12f, 0, 0.98f), 0.21f, 0.25f, 0.03f, _cloth);
            m.Ring(V(0.1f, 0, 0.34f), 0.18f, 0.03f, _cloth);
            m.Ball(V(-0.07f, -0.06f, 0.36f), 0.05f, Gold);
            m.Pop();
        }
    }

    private static void Glove(Model m)
    {
        m.Push(V(0, 0, 0.42f), roll: 0.25f);
        m.Ball(V(0, 0, 0), V(0.27f, 0.13f, 0.27f), _leather, 0.05f);
        // The fingers fan out, 0.125 apart at the root and 0.165 at the tip. The term around 1.4
        // makes the inner ones longest: the tips are at 0.458, 0.488, 0.482 and 0.452.
        for (var i = 0; i < 4; i++)
            m.Limb(V(-0.19f + 0.125f * i, 0, 0.16f), V(-0.25f + 0.165f * i, -0.03f, 0.5f - 0.03f * MathF.Abs(i - 1.4f)), 0.078f, 0.068f,
                _leather, 0.02f);
        m.Limb(V(0.2f, 0, -0.06f), V(0.43f, -0.04f, 0.2f), 0.085f, 0.072f, _leather, 0.03f);
        m.Cone(V(0, 0, -0.22f), V(0, 0, -0.5f), 0.2f, 0.28f, 0.03f, _cloth);
        m.Ring(V(0, 0, -0.23f), 0.2f, 0.035f, Gold);
        m.Pop();
    }

    /// <summary>What is worn to strike with the bare hand.</summary>
    private static void Fist(Model m)
    {
        m.Push(V(0, 0, 0.5f), roll: 0.3f, yaw: 0.25f);
        m.Ball(V(0, 0, 0.08f), V(0.36f, 0.3f, 0.32f), _leather, 0.05f);
        // The thumb, laid across the front of the fist.
        m.Limb(V(-0.3f, -0.2f, -0.04f), V(0.02f, -0.32f, -0.02f), 0.12f, 0.11f, _leather, 0.04f);
        m.Box(V(0, -0.16f, 0.3f), V(0.33f, 0.12f, 0.06f), 0.05f, _iron, 0.02f);
        // The spikes start at 0.34, inside the iron plate that ends at 0.36, so no gap opens under
        // them. They spread a little towards the tips.
        for (var i = 0; i < 4; i++)
            m.Cone(V(-0.26f + 0.175f * i, -0.16f, 0.34f), V(-0.28f + 0.185f * i, -0.2f, 0.52f), 0.07f, 0.015f, 0.01f, _iron);
        m.Cone(V(0, 0.02f, -0.18f), V(0, 0.02f, -0.48f), 0.25f, 0.3f, 0.03f, _cloth);
        m.Ring(V(0, 0.02f, -0.2f), 0.26f, 0.04f, Gold);
        m.Pop();
    }

    /// <summary>A pellet on a small dish.</summary>
    private static void Pill(Model m, Mat paste)
    {
        m.Cone(V(0, 0, 0), V(0, 0, 0.06f), 0.2f, 0.18f, 0.02f, Gold);
        // The bowl widens from 0.2 to 0.46, and the pellet below starts at 0.12, under the rim at
        // 0.22, so it rests in the dish.
        m.Cone(V(0, 0, 0.06f), V(0, 0, 0.22f), 0.2f, 0.46f, 0.02f, "#fff6e0");
        m.Ring(V(0, 0, 0.22f), 0.45f, 0.035f, Gold);
        m.Ball(V(0, 0, 0.46f), 0.34f, paste);
    }

    private static void Flask(Model m, Mat drink)
    {
        Mat glass = new(Mat.Hex("#e8f6ff"), 1.2f) { Glow = 0.1f };
        // The drink itself is the body of the flask; glass is used only for the neck and its lip.
        m.Ball(V(0, 0, 0.36f), V(0.38f, 0.3f, 0.36f), drink, 0.05f);
        m.Cone(V(0, 0, 0.6f), V(0, 0, 0.9f), 0.14f, 0.12f, 0.02f, glass, 0.05f);
        m.Ring(V(0, 0, 0.9f), 0.12f, 0.04f, glass);
        // The cork starts at 0.88, a little inside the neck that ends at 0.9.
        m.Cone(V(0, 0, 0.88f), V(0, 0, 1.06f), 0.1f, 0.13f, 0.02f, _wood);
        m.Ring(V(0, 0, 0.66f), 0.15f, 0.03f, Gold);
        // A small white spot on the upper front stands for the light on the glass.
        m.Ball(V(-0.16f, -0.22f, 0.5f), V(0.07f, 0.03f, 0.1f), "#ffffff");
    }
}

/*
 * Paints effects looked up by name: Paint turns a name, a point and a progress t into calls to
 * shared painters such as Burst, Shield and Rise, with the sizes and colours that tell one effect
 * from another. SoundOf, IsBlow and GoesOn answer questions about the same names without drawing.
 * An effect for which GoesOn is true has a second stage in which t runs from 1 to 2, and Paint has
 * to handle both stages. A new name needs a case in Paint, and one in SoundOf if it is to be
 * heard.
 */
using SkiaSharp;

namespace Art;

/// <summary>Effects by the names that figures.txt gives them.</summary>
public static partial class Effects
{
    /// <summary>As sounds.txt numbers them; blows are heard from those who strike.</summary>
    public static int SoundOf(string effect) => effect switch
    {
        "fire" or "firefield" => 261,
        "ice" => 262,
        "lightning" => 263,
        "wind" or "windfield" => 264,
        "stone" or "gaze" or "earthfield" => 265,
        "water" or "waterfield" => 266,
        "poison" or "drain" or "dazzle" => 267,
        "invincible" or "absorb" or "reflect" or "grace" => 268,
        "puff" or "torn" => 269,
        "cast" => 270,
        "net" => 252,
        "caught" => 102,
        "levelup" => 271,
        _ => 0,
    };

    /// <summary>The client shows them over and over while a figure is held in its blow.</summary>
    public static bool IsBlow(string effect) => effect is "hit" or "guard" or "critical";

    /// <summary>What it has come to by then goes on, while t runs from 1 to 2 again and again.</summary>
    public static bool GoesOn(string effect) => effect == "net";

    /// <summary>A blade's way through the picture, over before its sparks are.</summary>
    private static void Swing(SKCanvas c, float x, float y, float size, float t, string color)
    {
        // Ends at 0.6, so nothing of the blade is left while the burst painted with it goes on.
        // Until then the stroke grows from 0.8 to 1.04 of size and turns from -58 to -16 degrees.
        if (t < 0.6f)
            Slash(c, x, y, size * (0.8f + 0.4f * t), -58 + 70 * t, color);
    }

    /// <summary>
    /// y grows downward, so y + 42 lies below the middle of the effect; the net painters take that
    /// height as the foot. Within a case the calls paint in order, later ones over earlier ones.
    /// </summary>
    public static void Paint(SKCanvas c, string effect, float x, float y, float t)
    {
        switch (effect)
        {
            case "hit": Burst(c, x, y, 52, t, "#ffc23a"); Swing(c, x, y, 74, t, "#ffcf5a"); break;
            case "guard": Shield(c, x, y, 58 + 10 * t, t, "#7fb8ff"); Burst(c, x, y, 30, t, "#cfe6ff", 6); break;
            case "critical": Burst(c, x, y, 74, t, "#ff5a3a", 12); Swing(c, x, y, 88, t, "#ff9a4a"); break;
            case "cast": Cast(c, x, y + 42, 50, t, "#b88aff"); break;
            case "slash": Slash(c, x, y, 50 + 40 * t, -40 + 30 * t, "#ffcf5a"); break;
            case "fire": Fire(c, x, y + 48, 52, t); break;
            case "ice": Ice(c, x, y - 8, 56, t); break;
            case "lightning": Lightning(c, x, y + 48, 48, t); break;
            case "wind": Wind(c, x, y + 48, 54, t); break;
            case "stone": Stones(c, x, y + 48, 50, t); break;
            case "water": Water(c, x, y + 48, 52, t); break;
            case "poison": Pool(c, x, y + 42, 84, "#9a4ad8", Fade(t)); Bubbles(c, x, y, 62, t, "#a05ad0"); break;
            case "drain":
                Pool(c, x, y + 42, 80, "#f0385a", Fade(t));
                Bubbles(c, x, y, 50, t, "#f0385a");
                Rise(c, x, y + 42, 40, t, "#ff6a7a");
                break;
            case "dazzle": Whirl(c, x, y + 42, 48, t, "#ff9ae0", "#a83a88"); Sparks(c, x, y, 50, t, "#ffe27a", 14); break;
            // The glow fades out with t while the rubble stays, so at t = 1 only the picture of
            // petrified is left.
            case "gaze": Glow(c, x, y, 70, "#b8b0c8", 0.7f * (1 - t)); Rubble(c, x, y + 38, 46); break;
            case "earthfield": Rise(c, x, y + 42, 58, t, "#d89a4a"); break;
            case "waterfield": Rise(c, x, y + 42, 58, t, "#4fa8ff"); break;
            case "firefield": Rise(c, x, y + 42, 58, t, "#ff6a3a"); break;
            case "windfield": Rise(c, x, y + 42, 58, t, "#5fd88a"); break;
            case "poisoned": Bubbles(c, x, y, 42, t, "#a05ad0"); break;
            // The ice is held at 0.5 because the state lasts; only the sparks follow t.
            case "frozen": Ice(c, x, y + 8, 32, 0.5f); Sparks(c, x, y, 40, t, "#d8f6ff", 8); break;
            case "petrified": Rubble(c, x, y + 38, 46); break;
            case "guarded": Shield(c, x, y, 60, t, "#7fb8ff"); break;
            // The burst is held at 0.4, so its rays stand still while the shield follows t.
            case "thorned": Shield(c, x, y, 60, t, "#7fce4a"); Burst(c, x, y, 56, 0.4f, "#4f9a2a", 14); break;
            case "charged": AuraBefore(c, x, y + 42, 46, t, "#ff6a3a"); Rise(c, x, y + 42, 40, t, "#ffb84a"); break;
            case "blessed": AuraBefore(c, x, y + 42, 46, t, "#ffd45e"); break;
            case "heal": Heal(c, x, y + 42, t); break;
            case "levelup": Joy.Pillar(c, x, y + 42, t); Rise(c, x, y + 42, 52, t, "#ffd45e"); break;
            // Both names look alike, but SoundOf has a number only for grace.
            case "blessing" or "grace": Rise(c, x, y + 42, 52, t, "#8fd0ff"); break;
            case "shield": Shield(c, x, y, 62, t, "#ffd878"); break;
            case "invincible": Shield(c, x, y, 62, t, "#ffb84a"); break;
            case "absorb": Shield(c, x, y, 60, t, "#b48aff"); break;
            case "reflect": Shield(c, x, y, 60, t, "#7ff0e0"); Burst(c, x + 30, y, 26, t, "#ffffff", 6); break;
            case "destination": Target(c, x, y + 42, 38, t, "#ffe27a"); break;
            case "puff": Puff(c, x, y, 46, t); break;
            // Below 1 the net is thrown; from 1 on the next case takes over and is repeated. The
            // case with the condition has to stand before the one without, since cases are tried
            // from the top.
            case "net" when t < 1: Throw(c, x, y + 42, t); break;
            case "net": Struggle(c, x, y + 42, t); break;
            case "torn": Tear(c, x, y + 42, t); break;
            case "caught": Catch(c, x, y + 42, t); break;
            // A name without a case fails here, whereas SoundOf gives 0 for it and goes on.
            default: throw new InvalidDataException($"figures.txt: no effect is called {effect}");
        }
    }
}

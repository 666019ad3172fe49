/*
 * Paints an interface sprite from nothing but its name. Draw makes a bitmap of the size that Rules
 * gives the kind and hands it to Paint, which can also be called directly with any canvas and
 * rectangle. Paint asks Rules for kind and argument and branches on the kind; the argument carries
 * colours, words or numbers in a form that each branch reads in its own way. Simple shapes are
 * stacked there from Skin's fills, larger ones have a helper below or a class of their own. No
 * state is kept between calls.
 */
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Art;

/// <summary>Draws one interface sprite by its name.</summary>
public static class SpritePainter
{
    /// <summary>
    /// The order is the numbering of the faces, starting at 1, and the remainder by 32 in the
    /// "face" case relies on there being 32 entries.
    /// </summary>
    private static readonly string[] Chat =
        ["😀", "😄", "😆", "😂", "😊", "😍", "😘", "😜", "😎", "😇", "🤔", "😐", "😏", "😴", "😪", "😮", "😱", "😭", "😢", "😤", "😡", "😳",
            "😅", "🤗", "🥳", "🤩", "👍", "👏", "💪", "🙏", "❤️", "💔"];

    /// <summary>
    /// The bitmap belongs to the caller, who has to dispose of it; only the canvas is released
    /// here.
    /// </summary>
    public static SKBitmap Draw(string name)
    {
        var (w, h, _) = Rules.Size(Rules.For(name).Kind);
        var picture = new SKBitmap(new SKImageInfo(w, h, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var c = new SKCanvas(picture);
        Paint(c, name, new SKRect(0, 0, w, h));
        return picture;
    }

    /// <summary>
    /// Many insets, radii and font sizes are fixed pixels chosen for the sizes in Rules.Size, so a
    /// rectangle of another size changes the proportions.
    /// </summary>
    public static void Paint(SKCanvas c, string name, SKRect r)
    {
        var (kind, arg) = Rules.For(name);
        // Tests on words in the name use this lowered copy. Grade gets the name as it came,
        // because it looks for capital letters.
        string n = name.Trim().ToLowerInvariant();
        switch (kind)
        {
            case "blank": break;
            case "white": Skin.Fill(c, r, 0, SKColors.White); break;
            case "close": Skin.Close(c, r.MidX, r.MidY); break;
            case "window": Skin.Window(c, r); break;
            case "title": Skin.Title(c, r); break;
            case "dot": Skin.Dot(c, r.MidX, r.MidY); break;
            case "grade" or "letter": Grade(c, name, r, isPill: kind == "grade"); break;
            case "stage": Skin.Stage(c, r); break;
            case "scroll": Skin.Fill(c, r, 5, arg == "on" ? Skin.Down(r, "#63cdb8", "#2f9f98") : Skin.Down(r, "#d8c193", "#d8c193")); break;
            // The order of the three pills matters: "green" has to be caught before the case that
            // reads the argument as a hex colour, and the bare pill is what remains.
            case "pill" when arg == "green": Skin.Fill(c, r, 11, Skin.Down(r, "#9fe06a", "#4fb43e")); break;
            case "pill" when arg != "": Skin.Fill(c, r, 7, Skin.C(arg)); break;
            case "bubble": Skin.Fill(c, r, 12, Skin.C(arg)); break;
            case "pill": Skin.Fill(c, r, 11, Skin.Down(r, "#ff8a72", "#e2483a")); break;
            case "drop":
                Skin.Fill(c, r, 8, Skin.Down(r, "#63cdb8", "#2f9f98"));
                Skin.Arrow(c, r.MidX, r.MidY, 8, 0, "#ffffff");
                break;
            // Only the last digit counts, so 12 is silver like 2. A name without a number counts
            // as 1 and gets gold, as do all digits but 2 and 3.
            case "rank": Icon(c, (Digits(n) % 10) switch { 2 => "🥈", 3 => "🥉", _ => "🥇" }, r); break;
            // Shows one character, the last of the name, so a name ending in 10 would show 0.
            case "place": Skin.Text(c, n[^1..], r.MidX, r.MidY + 7, 19, "#9a7b58", align: 0.5f); break;
            case "tick" or "done": Skin.Tick(c, r); break;
            case "cross": Icon(c, "❌", r); break;
            case "tab": Skin.Tab(c, r, arg == "on"); break;
            case "darktab":
                Skin.Fill(c, r, 10, arg == "on" ? Skin.Down(r, "#63cdb8", "#2f9f98") : Skin.Down(r, "#6d6076", "#453a50"));
                break;
            case "rays": Joy.Rays(c, r); break;
            case "light": Joy.Light(c, r); break;
            case "medal": Joy.Medal(c, r); break;
            case "felt": Felt(c, r); break;
            case "veil": Skin.Fill(c, r, 8, Skin.C("#ffe8aa", 46)); break;
            case "tag":
                // The argument is one character, a separator and a colour: "A #ffc23a" gives "A"
                // and "#ffc23a". An emoji doesn't fit, since it takes more than one char.
                Skin.Fill(c, r, 10, Skin.C(arg[2..]));
                Skin.Text(c, arg[..1], r.MidX, r.MidY + 11, 31, "#3a2418", align: 0.5f);
                break;
            case "round": Round(c, r, arg); break;
            case "arrow":
                // The argument has to start with the angle, as in "90 white"; an empty one makes
                // the parse throw.
                var degrees = float.Parse(arg.Split(' ')[0]);
                // The dark arrow comes first so that the bright one lies on top of it.
                Skin.Arrow(c, r.MidX, r.MidY, 9, degrees, "#7a3c0c", 10);
                Skin.Arrow(c, r.MidX, r.MidY, 9, degrees, arg.EndsWith("white", StringComparison.Ordinal) ? "#ffffff" : "#ffc23a");
                break;
            case "stroke":
                // The same strokes twice: 12 wide under 6.5 leaves a dark edge of 2.75 on either
                // side.
                Strokes(c, r, "#7a3c0c", 12, isPlus: n.EndsWith("plus", StringComparison.Ordinal));
                Strokes(c, r, "#ffffff", 6.5f, isPlus: n.EndsWith("plus", StringComparison.Ordinal));
                break;
            case "coin": HudPainter.Coin(c, r); break;
            case "stick" when arg == "knob": HudPainter.Knob(c, r); break;
            case "stick": HudPainter.Stick(c, r); break;
            case "bar":
                var (top, low) = arg switch
                {
                    "red" => ("#ff9a7c", "#e2483a"),
                    "blue" => ("#7fd0ff", "#2f86dc"),
                    "green" => ("#8fe06a", "#46ad3c"),
                    _ => ("#ffd970", "#f29a28"),
                };
                Skin.BarFill(c, r, top, low);
                break;
            case "sheet":
                // Borders are made by filling twice: the inner shape is inset by 2 and its radius
                // is 2 smaller, which keeps the border even around the corners. Other kinds below
                // do the same.
                Skin.Fill(c, r, 10, Skin.C("#c39a62"));
                Skin.Fill(c, Skin.In(r, 2), 8, SKColors.White);
                break;
            case "switch":
                Skin.Fill(c, r, 17, Skin.C("#c39a62"));
                Skin.Fill(c, Skin.In(r, 2), 15, arg == "on" ? Skin.Down(r, "#9fe06a", "#4fb43e") : Skin.Down(r, "#d8c7a4", "#ecdcb8"));
                break;
            case "barback" or "gauge": Skin.BarGround(c, r); break;
            case "icon" or "poster": Icon(c, arg, r); break;
            case "command": Command(c, arg.Split(' '), r); break;
            case "turn":
                // Any argument at all selects the plain cream version, and the break leaves the
                // whole switch.
                if (arg != "")
                {
                    Skin.Fill(c, r, 26, Skin.C("#fff6e0"));
                    break;
                }

                // At the usual height of 54 a radius of 27 makes half-round ends; the next layers
                // take 3 and 5 off both the rectangle and the radius.
                Skin.Fill(c, r, 27, Skin.Down(r, "#9c6a42", "#70452a"));
                Skin.Fill(c, Skin.In(r, 3), 24, Skin.C(Skin.Gilt));
                Skin.Fill(c, Skin.In(r, 5), 22, Skin.Down(r, "#63cdb8", "#2f9f98"));
                break;
            case "halo": HudPainter.Halo(c, r); break;
            case "purse": HudPainter.Purse(c, r); break;
            case "rim": HudPainter.Rim(c, r); break;
            case "chart": HudPainter.Chart(c, r); break;
            case "signal": HudPainter.Signal(c, r, int.Parse(arg)); break;
            case "lamp":
                Skin.Fill(c, r, 9, SKColors.White);
                // "org" has to be tested here because Hue has no word for it and would fall back
                // to its own default.
                Skin.Fill(c, Skin.In(r, 2), 8, Skin.C(n.Contains("org") ? "#ffa53a" : Hue(n)));
                break;
            case "sign": Sign(c, n, r); break;
            // The 450 is a position on the canvas, not relative to r; in the usual room, 1280
            // wide, it lies left of the middle at 640.
            case "room": DressingRoom.Draw(c, r, arg == "centred" ? r.MidX : 450); break;
            case "wheel": Wheel.Draw(c, r); break;
            // The two versions light complementary halves of the same lamps, so showing them in
            // turn makes the lights run.
            case "lamps": Lamps(c, r, arg == "odd" ? 1 : 0); break;
            case "logo": Wordmark.Draw(c, r); break;
            case "marquee": Wordmark.Marquee(c, arg, r); break;
            case "board": Fairground.Board(c, r); break;
            case "plaque": Fairground.Plaque(c, r, arg.Split(' ')[0], arg.Split(' ')[1]); break;
            case "letters":
                // Three words are needed: the text, its colour and its outline. The text itself
                // can't contain a space.
                var look = arg.Split(' ');
                Skin.Text(c, look[0], r.MidX, r.MidY + 8, 22, look[1], look[2], 0.5f, 5);
                break;
            case "hero":
                // Reads the second and third part of the name: "x_3_1" passes 2 and 1, so the
                // first number counts from 1 and the other goes through unchanged.
                var hero = n.Split('_');
                Portrait.Standing(c, r, int.Parse(hero[1]) - 1, int.Parse(hero[2]));
                break;
            // Numbers start at 1 and wrap after twelve: 1 gives index 0, 12 gives 11 and 13 gives
            // 0 again.
            case "head": Skin.Head(c, Portrait.Head(Cast.Players[(Digits(n) + 11) % 12]), r); break;
            case "face": Icon(c, Chat[(Digits(n) + 31) % 32], r); break;
            case "digit": Digit(c, n, r, arg.Split(' ')); break;
            case "word": Effects.Number(c, arg == "" ? "7" : arg, r.MidX, r.MidY + 14, 38, "#fff0a0", "#ff7a1e", "#7a1c0c"); break;
            case "card":
                Skin.Fill(c, r, 8, Skin.C("#c9b48c"));
                Skin.Fill(c, Skin.In(r, 1.5f), 7, Skin.Down(r, "#ffffff", "#fdf4e0"));
                // Only a name containing "bei" gets the patterned back; otherwise the card stays
                // an empty face.
                if (n.Contains("bei"))
                    CardBack(c, Skin.In(r, 6));
                break;
            case "pip": Pip(c, r, n); break;
            // Subtracting '0' turns the last character into its value, so the name has to end in
            // the digit of the throw.
            case "die": Die(c, r, n[^1] - '0'); break;
            case "cell": Skin.Cell(c, r, arg == "" ? -1 : int.Parse(arg)); break;
            case "corners": BattleMarks.Corners(c, r); break;
            case "pointer": BattleMarks.Pointer(c, r, arg.Split(' ')); break;
            case "hourglass": BattleMarks.Hourglass(c, r); break;
            // The inset of 2.5 and the width of 4 put the band between 2.5 and 6.5 pixels inside
            // r.
            case "frame": Skin.Stroke(c, Skin.In(r, 2.5f), 12, 4, Skin.C(arg == "green" ? "#7be04a" : "#ff8a1e")); break;
            // The lit ring is only an outline and must stand before the general case, which fills
            // the whole disc.
            case "ring" when arg == "on": Skin.Stroke(c, Skin.In(r, 3), 60, 6, Skin.C("#ff8a1e")); break;
            case "ring":
                Skin.Fill(c, r, 60, Skin.Down(r, "#9c6a42", "#70452a"));
                Skin.Fill(c, Skin.In(r, 3), 60, Skin.C(Skin.Gilt));
                Skin.Fill(c, Skin.In(r, 6), 60, Skin.Down(r, "#bfeaf6", "#5fbcd8"));
                break;
            case "button":
                // Colour and the off state share one argument, so a button that is off takes the
                // Gold tone, as does one with an unknown or empty argument.
                Skin.Button(c, r,
                    arg switch
                    {
                        "green" => Tone.Green,
                        "blue" => Tone.Blue,
                        "red" => Tone.Red,
                        "purple" => Tone.Purple,
                        "cream" => Tone.Cream,
                        _ => Tone.Gold,
                    }, arg == "off"); break;
            case "input": Skin.Sunk(c, r, 10, "#fffaf0"); break;
            case "ribbon": Ribbon(c, r, Hue(n)); break;
            case "line": Skin.Fill(c, new SKRect(r.Left, r.MidY - 2, r.Right, r.MidY + 2), 2, Skin.C("#dfc48f")); break;
            case "speech": Skin.Speech(c, r, arg == "tail"); break;
            // The argument has to be a number from 0 to 255, or empty for 150; byte.Parse throws
            // on anything else.
            case "dark": Skin.Plate(c, r, 12, arg == "" ? (byte)150 : byte.Parse(arg)); break;
            case "sunk": Skin.Sunk(c, r); break;
            case "row": Skin.Row(c, Skin.In(r, 1), arg == "on"); break;
            case "glow": Effects.Glow(c, r.MidX, r.MidY, r.Width / 2, "#ffe49a", 0.8f, false); break;
            // "panel" lands here, and so does a kind that has no case above: a misspelt kind in
            // the rules shows up as a panel, not as an error.
            default:
                Skin.Fill(c, r, 14, Skin.C("#d9bd88"));
                Skin.Fill(c, Skin.In(r, 2), 12, Skin.Down(r, "#fffdf4", "#fbf0d8"));
                break;
        }
    }

    /// <summary>
    /// Reads up to four digits at the very end: "x012" gives 12, "x12345" gives 2345, and a name
    /// without them gives 1. The limit keeps the parse within an int.
    /// </summary>
    private static int Digits(string name) => Regex.Match(name, @"\d{1,4}$") is { Success: true } m ? int.Parse(m.Value) : 1;

    /// <summary>A framed seat in two colours with a picture on it.</summary>
    private static void Command(SKCanvas c, string[] look, SKRect r)
    {
        // Follows the width, about 32.6 at 96 pixels, and so do the inset layers and the picture.
        // The words in look are the picture, or "-" for none, and the two colours of the ground.
        var round = r.Width * 0.34f;
        Skin.Fill(c, r, round, Skin.Down(r, "#9c6a42", "#70452a"));
        Skin.Fill(c, Skin.In(r, 2.5f), round - 2, Skin.C(Skin.Gilt));
        Skin.Fill(c, Skin.In(r, 4), round - 3, Skin.Down(r, look[1], look[2]));
        if (look[0] != "-")
            Icon(c, look[0], Skin.In(r, r.Width * 0.13f));
    }

    private static void Icon(SKCanvas c, string emoji, SKRect r) => Skin.Picture(c, Library.Icon(emoji), r);

    /// <summary>
    /// Words are found anywhere in the name, even inside a longer word, and the first row that
    /// matches wins: a name with both "huo" and "shui" is red. The name has to be in lower case
    /// already.
    /// </summary>
    private static string Hue(string n)
    {
        (string, string)[] hues =
        [
            ("red hong huo fire", "#ee5a44"), ("green lvse zhili", "#62bd4c"), ("blue lanse water shui", "#3fa0ea"),
            ("zise pepur", "#a06ae0"), ("wind feng", "#6fd0b8"), ("hui gray", "#a8a090"),
        ];
        // The explicit default supplies the orange for names without any of the words.
        return hues.FirstOrDefault(h => h.Item1.Split(' ').Any(n.Contains), ("", "#f0a632")).Item2;
    }

    private static void Grade(SKCanvas c, string name, SKRect r, bool isPill)
    {
        // Takes one letter from A to D, or a run of S with an R if there is one, from the end of
        // the name: "x_SSR" gives "SSR". Lower case doesn't match, and without a match the grade
        // is A.
        string letters = Regex.Match(name, "([A-D]|S+R?)$").Value is { Length: > 0 } found ? found : "A";
        // The place in "DCBAS" plus one is the quality: D is 1, A is 4 and S is 5. Longer grades
        // such as "SR" share 5 with S.
        int quality = letters.Length > 1 ? 5 : "DCBAS".IndexOf(letters, StringComparison.Ordinal) + 1;
        string colour = Skin.Quality[Math.Clamp(quality, 0, 5)];
        if (!isPill)
        {
            Effects.Number(c, letters, r.MidX, r.MidY + 16, 44, "#fff8d0", colour, "#4a2a18", -4);
            return;
        }

        // Inset by 2, the usual 34 pixels of height become 30, so a radius of 15 gives half-round
        // ends.
        Skin.Fill(c, Skin.In(r, 2), 15, Skin.C(colour));
        Skin.Text(c, letters, r.MidX, r.MidY + 8, 22, "#ffffff", align: 0.5f);
    }

    /// <summary>
    /// The argument may start with a sign and end with a colour, as in "+ green". The radius of 40
    /// exceeds half of the usual 44 pixels, so the three layers are discs, leaving two rims of 2
    /// pixels each.
    /// </summary>
    private static void Round(SKCanvas c, SKRect r, string arg)
    {
        Skin.Fill(c, r, 40, Skin.C(Skin.Edge));
        Skin.Fill(c, Skin.In(r, 2), 40, Skin.C(Skin.Gilt));
        Skin.Fill(c, Skin.In(r, 4), 40,
            arg.EndsWith("green") ? Skin.Down(r, "#9fe06a", "#4fb43e") : arg.EndsWith("red") ? Skin.Down(r, "#ff9c84", "#e6503f")
                : Skin.Down(r, "#fff6e0", "#f3d79a"));
        // The list pattern also fails on an empty argument, so arg[0] below is only read when a
        // sign is there.
        if (arg is not ['+' or '-', ..])
            return;
        Strokes(c, r, "#ffffff", 6, arg[0] == '+');
    }

    private static void Strokes(SKCanvas c, SKRect r, string color, float width, bool isPlus)
    {
        // DrawLine uses the stroke width even though IsStroke isn't set. The round caps add half
        // the width at each end, so 16 pixels become 22 at a width of 6.
        using var p = new SKPaint { IsAntialias = true, Color = Skin.C(color), StrokeWidth = width, StrokeCap = SKStrokeCap.Round };
        c.DrawLine(r.MidX - 8, r.MidY, r.MidX + 8, r.MidY, p);
        if (isPlus)
            c.DrawLine(r.MidX, r.MidY - 8, r.MidX, r.MidY + 8, p);
    }

    /// <summary>
    /// Names without "wenhao" or "gantan" get a picture by the first test that holds, so "_vs" wins
    /// over the words for fire, water and wind, and the stone is left for the rest.
    /// </summary>
    private static void Sign(SKCanvas c, string n, SKRect r)
    {
        if (n.Contains("wenhao") || n.Contains("gantan"))
        {
            // The second of each stands for what can't be done yet.
            var (top, low, edge) = n.EndsWith('2') ? ("#d9d4ca", "#9d968a", "#5c564c") : ("#ffd94a", "#ff9e1a", "#7a3c0c");
            if (n.Contains("wenhao"))
                Effects.Number(c, "?", r.MidX, r.MidY + 20, 54, top, low, edge);
            else
                Shout(c, r, top, low, edge);
        }
        else
            Icon(c, Regex.IsMatch(n, "_vs") ? "⚔️" : Regex.IsMatch(n, "huo|fire|hong") ? "🔥" : Regex.IsMatch(n, "shui|water|lan") ? "💧"
                : Regex.IsMatch(n, "feng|wind") ? "🍃" : "🪨", r);
    }

    /// <summary>An exclamation mark broad enough to keep its colour between its outlines.</summary>
    private static void Shout(SKCanvas c, SKRect r, string top, string low, string edge)
    {
        using var lines = new SKPathBuilder();
        lines.MoveTo(r.MidX - 9, r.MidY - 22);
        lines.LineTo(r.MidX + 9, r.MidY - 22);
        lines.LineTo(r.MidX + 5, r.MidY + 6);
        lines.LineTo(r.MidX - 5, r.MidY + 6);
        lines.Close();
        lines.AddCircle(r.MidX, r.MidY + 18, 6);
        using var path = lines.Detach();
        using var p = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeWidth = 13,
            Color = Skin.C(edge),
        };
        // Three passes over one path, widest first: the dark line reaches 6.5 pixels out, the
        // white one covers 2 of them, and the fill hides what lies inside. That leaves 4.5 dark
        // and 2 white; in another order the broad line would bury the rest.
        c.DrawPath(path, p);
        p.StrokeWidth = 4;
        p.Color = SKColors.White;
        c.DrawPath(path, p);
        p.IsStroke = false;
        // The gradient runs from the top of the bar, 22 above the middle, to the bottom of the dot
        // at 18 + 6 = 24 below. A shader takes the place of the paint's colour, so it may only be
        // set after both outlines are drawn.
        p.Shader = SKShader.CreateLinearGradient(new(0, r.MidY - 22), new(0, r.MidY + 24), [Skin.C(top), Skin.C(low)],
            null, SKShaderTileMode.Clamp);
        c.DrawPath(path, p);
    }

    /// <summary>What the name ends with, in three colours: at the top, at the bottom, and around it.</summary>
    private static void Digit(SKCanvas c, string n, SKRect r, string[] colours) =>
        Effects.Number(c, n.EndsWith("jian", StringComparison.Ordinal) ? "-" : n[^1..], r.MidX, r.MidY + 14, 38,
            colours[0], colours[1], colours[2]);

    private static void Ribbon(SKCanvas c, SKRect r, string color)
    {
        // The dark layer reaches 3 pixels below the coloured one and shows there as a shadow.
        Skin.Fill(c, new SKRect(r.Left, r.Top + 4, r.Right, r.Bottom), 5, Skin.C("#000000", 40));
        Skin.Fill(c, new SKRect(r.Left, r.Top, r.Right, r.Bottom - 3), 5, Skin.C(color));
        // Measured from the coloured body, which ends 3 above the bottom, the light line keeps 3
        // pixels of distance both above and below.
        Skin.Stroke(c, new SKRect(r.Left + 4, r.Top + 3, r.Right - 4, r.Bottom - 6), 3, 1.5f, new SKColor(255, 255, 255, 120));
    }

    private static void Pip(SKCanvas c, SKRect r, string name)
    {
        // What follows the last hyphen is the rank: "number1-12" gives "12" and is drawn as Q.
        // Without a hyphen the index is -1 + 1 = 0 and the whole name is taken.
        var rank = name[(name.LastIndexOf('-') + 1)..];
        Skin.Text(c, rank switch { "1" => "A", "11" => "J", "12" => "Q", "13" => "K", _ => rank }, r.MidX, r.MidY + 15, 42,
            name.Contains("number1", StringComparison.Ordinal) ? "#2b2018" : "#d8402c", align: 0.5f);
    }

    private static void CardBack(SKCanvas c, SKRect r)
    {
        Skin.Fill(c, r, 4, Skin.Down(r, "#63cdb8", "#2f9f98"));
        c.Save();
        c.ClipRect(r);
        using var lattice = new SKPaint { Color = new SKColor(255, 255, 255, 90), StrokeWidth = 2, IsAntialias = true };
        // Each line moves sideways by the full height, so the first has to start that far left of
        // the edge or the left side would stay bare. On a usual card r starts at 6 and is 88 high:
        // x runs from -82 in steps of 15 while below 66. The clip cuts off the overhang.
        for (var x = r.Left - r.Height; x < r.Right; x += 15)
        {
            c.DrawLine(x, r.Top, x + r.Height, r.Bottom, lattice);
            c.DrawLine(x, r.Bottom, x + r.Height, r.Top, lattice);
        }
        c.Restore();
        // A square of 36 with a radius of 18 is a circle; the inset of 5 leaves 26 pixels for the
        // picture.
        var seal = new SKRect(r.MidX - 18, r.MidY - 18, r.MidX + 18, r.MidY + 18);
        Skin.Fill(c, seal, 18, Skin.C(Skin.Gilt));
        Icon(c, "🐾", Skin.In(seal, 5));
    }

    /// <summary>A card table from above: cloth in a wooden rim.</summary>
    private static void Felt(SKCanvas c, SKRect r)
    {
        // The layers go from the outer rim inwards, each covering the middle of the last. The
        // corners have to stay within the border of 66 that Rules.Size gives this kind, or
        // stretching would distort them: 58 fits here, and the innermost line ends its curve at 30
        // + 32 = 62.
        Skin.Fill(c, r, 58, Skin.Down(r, "#7a4a2a", "#5a3420"));
        Skin.Fill(c, Skin.In(r, 2), 56, Skin.Down(r, "#c88a54", "#8a5632"));
        Skin.Fill(c, Skin.In(r, 13), 46, Skin.C("#5a3420"));
        Skin.Fill(c, Skin.In(r, 14.5f), 45, Skin.C(Skin.Gilt));
        Skin.Fill(c, Skin.In(r, 17), 43, Skin.Down(r, "#2f8a66", "#3fa57a"));
        Skin.Stroke(c, Skin.In(r, 17), 43, 6, Skin.C("#0e4a38", 70));
        Skin.Stroke(c, Skin.In(r, 30), 32, 1.8f, Skin.C("#fff3cf", 110));
    }

    /// <summary>Every second lamp in the rim of a board.</summary>
    private static void Lamps(SKCanvas c, SKRect r, int first)
    {
        const int across = 15, down = 11;
        var rim = Skin.In(r, 12);
        // There are 2 * (15 + 11) = 52 places, counted clockwise from the top left, and a step of
        // 2 lights 26 of them.
        for (var i = first; i < 2 * (across + down); i += 2)
        {
            // Gives the place as fractions of the rim. Each side begins with its own corner and
            // stops short of the next, so no corner comes twice: 0 is the top left, 15 the top
            // right, 26 the bottom right and 41 the bottom left. Without the casts to float the
            // divisions would give 0.
            var (x, y) = i switch
            {
                < across => (i / (float)across, 0f),
                < across + down => (1f, (i - across) / (float)down),
                < 2 * across + down => (1 - (i - across - down) / (float)across, 1f),
                _ => (0f, 1 - (i - 2 * across - down) / (float)down),
            };
            var (left, top) = (rim.Left + x * rim.Width, rim.Top + y * rim.Height);
            Effects.Glow(c, left, top, 12, "#ffd45e", 0.8f, false);
            Skin.Fill(c, new SKRect(left - 6, top - 6, left + 6, top + 6), 6, Skin.C("#c06c15"));
            Skin.Fill(c, new SKRect(left - 4.5f, top - 4.5f, left + 4.5f, top + 4.5f), 5, Skin.C("#fff3b0"));
        }
    }

    private static void Die(SKCanvas c, SKRect r, int value)
    {
        // The darker body reaches 4 pixels lower than the light face drawn next, which gives the
        // die its thickness.
        Skin.Fill(c, Skin.In(r, 4), 16, Skin.C("#c9b48c"));
        Skin.Fill(c, new SKRect(r.Left + 4, r.Top + 4, r.Right - 4, r.Bottom - 8), 16, Skin.Down(r, "#ffffff", "#f3e6cc"));
        // At 96 pixels the pips sit about 22 from the centre with a radius of about 8; the single
        // pip of a 1 is larger, about 12.5.
        var (far, size) = (r.Width * 0.23f, r.Width * (value == 1 ? 0.13f : 0.085f));
        using var pip = new SKPaint { Color = SKColor.Parse(value is 1 or 4 ? "#d8402c" : "#3d2b20"), IsAntialias = true };
        // The light face runs from 4 below the top to 8 above the bottom, so its centre lies 2
        // above that of r.
        foreach (var (x, y) in Pips(value))
            c.DrawCircle(r.MidX + x * far, r.MidY - 2 + y * far, size, pip);
    }

    /// <summary>
    /// Places are steps from the centre, with y pointing down. The groups add up: 5 is the centre
    /// and both diagonals, 6 is both diagonals and the middle of the left and right side. Zero
    /// gives no pips.
    /// </summary>
    private static IEnumerable<(int X, int Y)> Pips(int value)
    {
        if (value % 2 == 1)
            yield return (0, 0);
        if (value > 1)
            foreach (var end in new[] { -1, 1 })
                yield return (end, end);
        if (value > 3)
            foreach (var end in new[] { -1, 1 })
                yield return (end, -end);
        if (value == 6)
            foreach (var end in new[] { -1, 1 })
                yield return (end, 0);
    }
}

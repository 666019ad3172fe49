/*
 * Draws interface sprites from nothing but their names, using an ordered list of regex rules read
 * from a text file. For finds the first rule that matches and yields a kind and an argument. Size
 * gives that kind's pixel size and border, and Paint switches on the same kind to draw it with the
 * Skin, Effects and Icons helpers. A new kind therefore needs a rule, an entry in Size and a case
 * in Paint, or it falls to their defaults. Sheet runs all three over a list of names to make one
 * overview picture.
 */
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Art;

/// <summary>Turns a sprite name of the interface into a drawing, its size and its 9-slice border.</summary>
public static class Rules
{
    /// <summary>
    /// Each rule reads pattern, kind, arg and is cut from the right, so the pattern may hold bars
    /// itself: "^btn_(a|b) | button | green" gives "^btn_(a|b)", "button" and "green". Both
    /// separators are required, since a missing one makes the slicing throw while the class
    /// initialises. The arg may be empty but cannot contain a bar. File order is kept because it
    /// decides which rule wins.
    /// </summary>
    private static readonly (Regex Pattern, string Kind, string Arg)[] All =
        [.. File.ReadLines(Path.Combine(Paths.Here, "rules.txt")).Where(l => l != "" && l[0] != '#').Select(l => { int a = l.LastIndexOf(" | ", l.LastIndexOf('|') - 1), b = l.LastIndexOf('|'); return (new Regex(l[..a].Trim()), l[(a + 3)..b].Trim(), l[(b + 1)..].Trim()); })];

    public static (string Kind, string Arg) For(string name)
    {
        // The first match wins, so narrow rules must stand above broad ones in the file. Names are
        // lowercased before the test, so patterns have to be written in lower case.
        foreach (var (p, k, a) in All)
            if (p.IsMatch(name.ToLowerInvariant())) return (k, a);
        return ("panel", "");
    }

    /// <summary>
    /// Border is the edge width that stays unstretched in 9-slice use: a 96-pixel window with
    /// border 30 leaves a 36-pixel middle to stretch. A border of 0 means no slicing. Kinds not
    /// listed, such as "icon" or "word", get 64 by 64 without a border.
    /// </summary>
    public static (int W, int H, int Border) Size(string kind) => kind switch
    {
        "window" => (96, 96, 30),
        "title" => (120, 52, 24),
        "panel" => (64, 64, 18),
        "sunk" or "row" or "dark" => (48, 48, 16),
        "input" => (48, 38, 14),
        "button" => (96, 52, 20),
        "tab" => (84, 46, 18),
        "bar" or "barback" => (48, 18, 9),
        "ribbon" => (96, 34, 22),
        "line" => (96, 8, 3),
        "cell" => (80, 80, 0),
        "ring" => (96, 96, 0),
        "close" or "round" => (44, 44, 0),
        "dot" => (22, 22, 0),
        "lamp" => (18, 18, 0),
        "card" => (72, 100, 0),
        "white" or "blank" => (8, 8, 0),
        "arrow" or "tick" or "cross" => (32, 32, 0),
        "rank" => (52, 52, 0),
        "grade" => (56, 34, 0),
        "glow" => (96, 96, 0),
        _ => (64, 64, 0),
    };

    /// <summary>
    /// Expects a lowercased name. The tests run in order and the first hit wins, which matters
    /// where fragments overlap: "shui" also contains "hui", so the blue test has to come before the
    /// grey one.
    /// </summary>
    private static string Hue(string n) => n.Contains("red") || n.Contains("hong") || n.Contains("huo") || n.Contains("fire") ? "#ee5a44" : n.Contains("green") || n.Contains("lvse") || n.Contains("zhili") ? "#62bd4c" : n.Contains("blue") || n.Contains("lanse") || n.Contains("water") || n.Contains("shui") ? "#3fa0ea" : n.Contains("zise") || n.Contains("pepur") ? "#a06ae0" : n.Contains("wind") || n.Contains("feng") ? "#6fd0b8" : n.Contains("hui") || n.Contains("gray") ? "#a8a090" : "#f0a632";

    public static void Paint(SKCanvas c, string name, SKRect r)
    {
        var (kind, arg) = For(name);
        string n = name.ToLowerInvariant();
        // The last character serves as a number from 0 to 9, with 1 when the name does not end in
        // a digit; "rank_2" gives 2 and so the silver medal below.
        int digit = n.Length > 0 && char.IsDigit(n[^1]) ? n[^1] - '0' : 1;
        switch (kind)
        {
            case "blank": break;
            case "white": Skin.Fill(c, r, 0, SKColors.White); break;
            case "close": Skin.Close(c, r.MidX, r.MidY); break;
            case "window": Skin.Window(c, Skin.In(r, 2), null, false); break;
            // Three nested fills form edge, gilt rim and face. Each corner radius shrinks by the
            // same 2 pixels as its inset, which keeps the corners concentric.
            case "title": Skin.Fill(c, r, 14, Skin.C(Skin.Edge)); Skin.Fill(c, Skin.In(r, 2), 12, Skin.C(Skin.Gilt)); Skin.Fill(c, Skin.In(r, 4), 10, Skin.Down(r, "#63cdb8", "#2f9f98")); break;
            case "dot": Skin.Badge(c, r.MidX, r.MidY); break;
            // Matches the name in its own case, because the grade letters are capitals. No grade
            // counts as "A": index 3 in "DCBAS", so Quality[4]. "S" gives Quality[5], and longer
            // grades such as "SS" or "SR" are clamped to 5 as well.
            case "grade": { string t = Regex.Match(name, "([A-D]|S+R?)$").Value; int q = t.Length > 1 ? 5 : "DCBAS".IndexOf(t is "" ? "A" : t, StringComparison.Ordinal); Effects.Number(c, t == "" ? "A" : t, r.MidX, r.MidY + 11, 30, "#fff8d0", Skin.Quality[Math.Clamp(q + 1, 0, 5)], "#4a2a18", -4); break; }
            case "rank": { string m = digit switch { 2 => "🥈", 3 => "🥉", _ => "🥇" }; Skin.Picture(c, Icons.Get(m), r); break; }
            case "tick" or "cross": Skin.Picture(c, Icons.Get(kind == "tick" ? "✅" : "❌"), r); break;
            case "tab": Skin.Tab(c, r, "", arg == "on"); break;
            case "round":
                {
                    Skin.Fill(c, r, 40, Skin.C(Skin.Edge)); Skin.Fill(c, Skin.In(r, 2), 40, Skin.C(Skin.Gilt));
                    Skin.Fill(c, Skin.In(r, 4), 40, arg.EndsWith("green") ? Skin.Down(r, "#9fe06a", "#4fb43e") : arg.EndsWith("red") ? Skin.Down(r, "#ff9c84", "#e6503f") : Skin.Down(r, "#fff6e0", "#f3d79a"));
                    // The arg must not be empty here, as its first character is read. Sign and
                    // colour combine: "+green" is a green button with a plus. The horizontal
                    // stroke is shared by both signs and the vertical one is added just for '+'.
                    if (arg[0] is '+' or '-')
                        using (var p = new SKPaint { IsAntialias = true, Color = SKColors.White, StrokeWidth = 6, StrokeCap = SKStrokeCap.Round }) { c.DrawLine(r.MidX - 8, r.MidY, r.MidX + 8, r.MidY, p); if (arg[0] == '+') c.DrawLine(r.MidX, r.MidY - 8, r.MidX, r.MidY + 8, p); }
                    break;
                }
            // The arg must parse as a number, otherwise float.Parse throws. The dark arrow goes
            // first so that the slightly smaller light one leaves a rim of it showing.
            case "arrow": Skin.Arrow(c, r.MidX, r.MidY, 10, float.Parse(arg), "#7a3c0c"); Skin.Arrow(c, r.MidX, r.MidY, 9, float.Parse(arg), "#ffc23a"); break;
            case "bar": Skin.Fill(c, r, 9, arg switch { "red" => Skin.Down(r, "#ff9a7c", "#e2483a"), "blue" => Skin.Down(r, "#7fd0ff", "#2f86dc"), "green" => Skin.Down(r, "#8fe06a", "#46ad3c"), _ => Skin.Down(r, "#ffd970", "#f29a28") }); break;
            case "barback": Skin.Bar(c, r, 0, "#000000", "#000000"); break;
            case "icon": Skin.Picture(c, Icons.Get(arg), r); break;
            // "org" is tested before Hue, so it beats any other colour fragment in the name.
            case "lamp": Skin.Fill(c, r, 9, SKColors.White); Skin.Fill(c, Skin.In(r, 2), 8, Skin.C(n.Contains("org") ? "#ffa53a" : Hue(n))); break;
            case "sign": if (n.Contains("wenhao") || n.Contains("gantan")) Effects.Number(c, n.Contains("wenhao") ? "?" : "!", r.MidX, r.MidY + 20, 54, "#fff6a8", "#ffb42a", "#7a3c0c"); else Skin.Picture(c, Icons.Get(Regex.IsMatch(n, "huo|fire|hong") ? "🔥" : Regex.IsMatch(n, "shui|water|lan") ? "💧" : Regex.IsMatch(n, "feng|wind") ? "🍃" : "🪨"), r); break;
            case "head": Skin.Picture(c, Windows.Head(Cast.Players[digit % 12]), r); break;
            case "face": Skin.Picture(c, Icons.Get("😄"), r); break;
            // Shows just the final digit, so a name ending in "12" paints "2", and "7" stands in
            // when there is none. The first letter of the name picks the fill and outline colours.
            case "digit": Effects.Number(c, char.IsDigit(n[^1]) ? n[^1..] : "7", r.MidX, r.MidY + 14, 38, n[0] == 'a' ? "#fff0a0" : n[0] == 'm' ? "#d8f2ff" : "#eaffc0", n[0] == 'a' ? "#ff7a1e" : n[0] == 'm' ? "#3a98e8" : "#4fc83e", n[0] == 'a' ? "#7a1c0c" : n[0] == 'm' ? "#123e70" : "#1c5a1a"); break;
            case "word": Effects.Number(c, arg == "" ? "7" : arg, r.MidX, r.MidY + 14, 38, "#fff0a0", "#ff7a1e", "#7a1c0c"); break;
            case "card": Skin.Fill(c, r, 8, Skin.C("#c9b48c")); Skin.Fill(c, Skin.In(r, 1.5f), 7, n.Contains("bei") ? Skin.Down(r, "#63cdb8", "#2f9f98") : Skin.Down(r, "#ffffff", "#fdf4e0")); break;
            case "cell": Skin.Cell(c, r, arg == "" ? -1 : int.Parse(arg)); break;
            case "ring": Skin.Fill(c, r, 60, Skin.Down(r, "#9c6a42", "#70452a")); Skin.Fill(c, Skin.In(r, 3), 60, Skin.C(Skin.Gilt)); Skin.Fill(c, Skin.In(r, 6), 60, Skin.Down(r, "#bfeaf6", "#5fbcd8")); break;
            // An arg of "off" matches no tone, so a disabled button is passed the gold tone
            // together with the disabled state.
            case "button": Skin.Button(c, r, "", arg switch { "green" => Tone.Green, "blue" => Tone.Blue, "red" => Tone.Red, "purple" => Tone.Purple, _ => Tone.Gold }, arg == "off" ? State.Disabled : State.Normal); break;
            case "input": Skin.Sunk(c, r, 10, "#fffaf0"); break;
            case "ribbon": Skin.Fill(c, new SKRect(r.Left, r.Top + 4, r.Right, r.Bottom), 5, Skin.C("#000000", 40)); Skin.Fill(c, new SKRect(r.Left, r.Top, r.Right, r.Bottom - 3), 5, Skin.C(Hue(n))); Skin.Stroke(c, new SKRect(r.Left + 4, r.Top + 3, r.Right - 4, r.Bottom - 6), 3, 1.5f, new SKColor(255, 255, 255, 120)); break;
            case "line": Skin.Fill(c, new SKRect(r.Left, r.MidY - 2, r.Right, r.MidY + 2), 2, Skin.C("#dfc48f")); break;
            case "dark": Skin.Plate(c, r, 12, 150); break;
            case "sunk": Skin.Sunk(c, r); break;
            case "row": Skin.Row(c, Skin.In(r, 1), arg == "on" ? State.Selected : State.Normal); break;
            case "glow": Effects.Glow(c, r.MidX, r.MidY, r.Width / 2, "#ffe49a", 0.8f, false); break;
            // Draws "panel", which has no case of its own, and any kind from the rules file that
            // is unknown here.
            default: Skin.Fill(c, r, 14, Skin.C("#d9bd88")); Skin.Fill(c, Skin.In(r, 2), 12, Skin.Down(r, "#fffdf4", "#fbf0d8")); break;
        }
    }

    public static void Sheet(SKCanvas c)
    {
        c.Clear(Skin.C("#8fb0a8"));
        // Takes the second tab-separated column, so a line without a tab throws. The console
        // summary below covers the whole filtered list, while the picture shows at most 171 names,
        // which is 19 columns by 9 rows.
        var names = File.ReadLines(Path.Combine(Paths.Here, "names.txt")).Select(l => l.Split('\t')[1]).Where(n => Regex.IsMatch(n, "[_-]|^(renwutu|HP|MP|gold|denar|stone|score|lockDenar|up\\d|down\\d|next\\d|nono|white|wechat)")).ToList();
        foreach (var g in names.GroupBy(n => For(n).Kind).OrderByDescending(g => g.Count())) Console.WriteLine($"{g.Count(),4} {g.Key}: {string.Join(' ', g.Take(g.Key == "panel" ? 150 : 9))}");
        for (int i = 0; i < 171 && i < names.Count; i++)
        {
            var (w, h, _) = Size(For(names[i]).Kind);
            // Integer division and remainder turn i into a grid place: i = 20 is column 1, row 1,
            // at x 75.6 and y 89. The scale k fits the sprite into 66 pixels without enlarging it,
            // so a 96-pixel window gets 0.6875 and a 64-pixel panel stays at 1.
            float x = 4 + i % 19 * 71.6f, y = 4 + i / 19 * 85, k = Math.Min(1, Math.Min(66f / w, 66f / h));
            c.Save(); c.Translate(x + 33 - w * k / 2, y + 33 - h * k / 2); c.Scale(k);
            Paint(c, names[i], new SKRect(0, 0, w, h));
            c.Restore();
            Skin.Text(c, names[i].Replace("img_", "").Replace("btn_", "b_"), x + 34, y + 77, 8.5f, "#20302c", align: 0.5f);
        }
    }
}

/*
 * Turns the name of a sprite into a kind and an argument, and a kind into the size of its drawing.
 * The rules come from a text resource inside the assembly and are parsed once, when For first
 * needs them. For then tries them from top to bottom, so a narrow pattern has to stand above a
 * broad one that also matches. SpritePainter asks For what to draw and Size how large to make it.
 */
using System.Text.RegularExpressions;

namespace Art;

/// <summary>What the name of an interface sprite asks for: rules.txt, first match wins.</summary>
public static class Rules
{
    /// <summary>
    /// Lazy also keeps an exception: if the resource is missing or one rule can't be parsed, later
    /// calls to For fail the same way.
    /// </summary>
    private static readonly Lazy<(Regex Pattern, string Kind, string Arg)[]> All = new(() => [.. Lines().Select(Parse)]);

    public static (string Kind, string Arg) For(string name)
    {
        // The name is lowered and the patterns aren't, so rules have to be written in lower case.
        string lower = name.Trim().ToLowerInvariant();
        foreach (var (pattern, kind, arg) in All.Value)
            if (pattern.IsMatch(lower))
                return (kind, arg);
        // A name that no rule knows still gets a drawing, the 64 by 64 panel.
        return ("panel", "");
    }

    /// <summary>Size of a drawing and the border that stays when it is stretched.</summary>
    public static (int Width, int Height, int Border) Size(string kind) => kind switch
    {
        "window" => (96, 96, 30),
        "logo" => (640, 250, 0),
        "room" => (1280, 640, 0),
        "lamps" or "board" => (720, 530, 0),
        "marquee" => (296, 108, 0),
        "felt" => (160, 160, 66),
        "rays" => (384, 384, 0),
        "light" => (128, 128, 0),
        "medal" => (176, 176, 0),
        "poster" or "done" => (160, 160, 0),
        "letters" => (120, 36, 0),
        "plaque" => (48, 48, 18),
        "wheel" => (460, 460, 0),
        "hero" => (380, 440, 0),
        "title" => (480, 54, 24),
        "stage" => (236, 252, 12),
        "scroll" => (10, 20, 5),
        "drop" => (30, 30, 0),
        "pill" => (44, 22, 11),
        "panel" => (64, 64, 18),
        "sunk" or "row" or "dark" or "frame" => (48, 48, 16),
        "corners" => (72, 72, 32),
        "input" or "sheet" => (48, 38, 14),
        "speech" => (48, 48, 18),
        "bubble" => (40, 40, 14),
        "button" => (96, 52, 20),
        "tab" => (84, 46, 18),
        "darktab" => (48, 30, 14),
        "veil" => (24, 24, 10),
        "tag" => (44, 44, 0),
        "bar" or "barback" => (48, 18, 9),
        "switch" => (68, 34, 17),
        "gauge" => (20, 9, 4),
        "ribbon" => (96, 34, 22),
        "line" => (96, 8, 3),
        "cell" => (80, 80, 0),
        "command" => (96, 96, 0),
        "turn" => (96, 54, 26),
        "ring" or "head" or "die" or "coin" => (96, 96, 0),
        "stick" => (110, 110, 0),
        "close" or "round" or "place" => (44, 44, 0),
        "dot" => (22, 22, 0),
        "lamp" => (18, 18, 0),
        "purse" => (48, 32, 16),
        "rim" => (64, 64, 24),
        "chart" => (176, 148, 0),
        "signal" => (32, 32, 0),
        "card" => (72, 100, 0),
        "white" or "blank" => (8, 8, 3),
        "arrow" or "stroke" or "tick" or "cross" => (32, 32, 0),
        "rank" => (52, 52, 0),
        "grade" => (56, 34, 0),
        "letter" => (56, 56, 0),
        "glow" => (96, 96, 47),
        "halo" => (96, 96, 0),
        "digit" => (28, 46, 0),
        "face" => (48, 48, 0),
        _ => (64, 64, 0),
    };

    private static IEnumerable<string> Lines()
    {
        // The resource name contains the separator of the platform, so the name embedded in the
        // assembly has to use the same one.
        using var text = new StreamReader(typeof(Rules).Assembly.GetManifestResourceStream(Path.Combine("art", "skin", "rules.txt"))!);
        while (text.ReadLine() is { } line)
            if (line != "" && line[0] != '#')
                yield return line;
    }

    private static (Regex, string, string) Parse(string line)
    {
        // Cutting from the right leaves the pattern free to use | itself: "a|b | icon | x" has its
        // last bar at 11 and the " | " before it at 3, which gives "a|b", "icon" and "x".
        int arg = line.LastIndexOf('|'), kind = line.LastIndexOf(" | ", arg - 1, StringComparison.Ordinal);
        return (new Regex(line[..kind].Trim(), RegexOptions.CultureInvariant), line[(kind + 3)..arg].Trim(), line[(arg + 1)..].Trim());
    }
}

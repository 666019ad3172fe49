/*
 * Dresses the labels of a window that are still plain white without an outline. For each one
 * Ground climbs to the nearest picture below the window's root, and the name of its sprite decides
 * colour, outline and size. Where there is none, the sprite names passed in tell whether the
 * window counts as paper (ink) or not (outlined white).
 */
using System.Text.RegularExpressions;

namespace Client;

/// <summary>Gives labels for which the layout names no look the one that suits what they stand on.</summary>
internal static partial class TextSkin
{
    private static readonly Color s_plain = new(1, 1, 1), s_ink = Color.Rgb(0x5C3D26), s_light = Color.Rgb(0xFFF3D6);
    /// <summary>
    /// The first part found in the name wins, so the general "btn" must stay last: "btn_6_big2"
    /// contains both "_big2" and "btn" and gets 0x1F66AB.
    /// </summary>
    private static readonly (string Part, uint Outline)[] s_buttons =
    [
        ("_big1", 0x2F7F2C), ("lvse", 0x2F7F2C), ("green", 0x2F7F2C), ("_big2", 0x1F66AB), ("blue", 0x1F66AB), ("_big3", 0xA62E24), ("red", 0xA62E24),
        ("hui", 0x8D8374), ("zise", 0x5F37A6), ("btn", 0xA3570F),
    ];

    public static void Dress(Node window, IEnumerable<string> sprites)
    {
        var onPaper = sprites.Any(name => Paper().IsMatch(name));
        foreach (var label in window.AllDown<Label>())
        {
            if (label.Color == s_plain && label.Style.OutlineWidth == 0)
                Dress(label, onPaper);
        }
    }

    private static void Dress(Label label, bool onPaper)
    {
        // Titles and tabs are tested before buttons, or "btn_55" would be taken for a button
        // because of its "btn".
        var ground = Ground(label.Node.Parent);
        if (ground == null)
            Dress(label, onPaper ? s_ink : s_plain, onPaper ? 0 : 4, 0x2B2018);
        else if (Title().IsMatch(ground))
            Dress(label, s_plain, 5, 0x1B6E69, 28);
        else if (Tab().IsMatch(ground))
            Dress(label, Color.Rgb(0x8A5426), 0, 0);
        else if (s_buttons.FirstOrDefault(b => ground.Contains(b.Part)) is { Part: not null } button)
            Dress(label, s_plain, 4, button.Outline, 22);
        else
            Dress(label, Dark().IsMatch(ground) ? s_light : s_ink, 0, 0);
    }

    private static void Dress(Label label, Color color, float width, uint outline, float size = 0)
    {
        var style = label.Style;
        (label.Color, style.OutlineWidth, style.Outline) = (color, width, Color.Rgb(outline));
        // A size that differs from the default was set elsewhere and is kept; 0 asks for no
        // change.
        if (size > 0 && style.Size == new TextStyle().Size)
            style.Size = size;
        // Judged after the size is set, so a title raised to 28 turns bold; a style already bold
        // stays so.
        style.Bold |= style.Size > 16;
        label.Repaint();
    }

    /// <summary>The picture that the label lies on; none when that is the window itself.</summary>
    private static string? Ground(Node? node)
    {
        // Stops at the node with the window's controller, so its own background gives null and
        // leaves the choice to onPaper.
        for (; node != null && node.Get<UICtrlBase>() == null; node = node.Parent)
        {
            if (node.Get<Image>()?.Sprite is { } sprite)
                return sprite.Name.ToLowerInvariant();
        }

        return null;
    }

    /// <summary>
    /// Ignores case because it is given sprite names as they come; the patterns below get names
    /// that Ground has lowered.
    /// </summary>
    [GeneratedRegex(@"^img_bg\d*$|tanchuang|_bg$|jiesuan", RegexOptions.IgnoreCase)]
    private static partial Regex Paper();

    [GeneratedRegex("bg15[-_]2|biaoti|title")]
    private static partial Regex Title();

    /// <summary>
    /// The end anchors matter: "btn_62" is a tab, "btn_62_big1" a button.
    /// </summary>
    [GeneratedRegex("renwutu|xuanxiang|btn_(t_)?5[56]$|btn_6[23]$")]
    private static partial Regex Tab();

    [GeneratedRegex("black|heidi|anse|shade|liaotian|duihua|changtiao2")]
    private static partial Regex Dark();
}

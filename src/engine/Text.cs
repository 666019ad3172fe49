/*
 * Text from font to screen: Fonts sets the typeface chain, Measure sizes a string without a node,
 * and Label lays out and shows one, exposing its signs and links for effects and clicks.
 */
namespace Engine;

public sealed class TextStyle { public float Size = 20; public bool Bold; public Color Outline; public float OutlineWidth; public SpriteSheet? Sheet; }
public readonly record struct TextSize(float Width, float Height, int Lines);
public static class Texts
{
    public static extern void Fonts(params Typeface[] chain);              // the first that has the sign
    public static extern TextSize Measure(string text, TextStyle style, float maxWidth = float.PositiveInfinity);
    public static extern string Clean(string foreign, params string[] allowedTags);
}
public sealed class Typeface { public static extern Typeface FromFile(string path, int face = 0); }
public sealed class SpriteSheet { public extern Sprite? this[string name] { get; } }
public enum Align { Start, Middle, End }
public sealed class Label : Graphic
{
    public extern string Text { get; set; }
    public extern TextStyle Style { get; set; }
    /// <summary>
    /// The initializer belongs to Down alone; Across stays at Start, the enum's zero value.
    /// </summary>
    public bool Wrap = true; public Align Across, Down = Align.Middle;
    public extern TextSize Laid { get; }
    public extern Vector2 Preferred { get; }
    public extern int SignCount { get; }       // without markup
    public extern IReadOnlyList<Link> Links { get; }
    /// <summary>
    /// The result is an index into Links, so check for -1 before using it.
    /// </summary>
    public extern int LinkAt(Vector2 screen);                              // -1: none
    public extern Sign this[int index] { get; }
    public extern void Repaint();                                          // after signs or style were changed in place; Color needs none
}
public readonly record struct Link(string Id, int First, int Length);
/// <summary>
/// A class, so changes through the label's indexer reach the object itself, but they need Repaint
/// to show. Corners keeps its four entries; only their colours can be replaced.
/// </summary>
public sealed class Sign { public bool Visible; public int Page; public readonly Color[] Corners = new Color[4]; }

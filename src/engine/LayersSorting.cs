/*
 * Two separate name lists: Layers turns names into indices and back, while SortLayers fixes
 * drawing order, which Drawable and SortGroup refer to by name with SortOrder beside it.
 */
namespace Engine;

public static class Layers { public static extern void Define(params string[] names); public static extern int Index(string name); public static extern string Name(int index); }
public static class SortLayers { public static extern void Define(params string[] backToFront); }
public abstract class Drawable : Component
{
    public Color Color = new(1, 1, 1);
    public string SortLayer = ""; public int SortOrder;                    // "" = the first layer
    public Material? Material;
    public extern Rect Bounds { get; }                                     // world
}
public sealed class SortGroup : Component { public string SortLayer = ""; public int SortOrder; }

/*
 * Cuts drawables to the shape of a sprite. A SpriteCut enters itself in the list of its sorting
 * group when it is included, and Cut gives a drawable of that group a material of its own, with a
 * Mask that leads from target pixels to the shape's uv.
 */
namespace Engine;

public enum MaskMode { None, Inside, Outside }

/// <summary>The shape that masked drawables of the same sorting group test against.</summary>
public sealed class SpriteCut : Component
{
    public Sprite? Sprite;

    private SortedList? _in;

    /// <summary>
    /// The list is remembered, because Around may answer differently by the time of Exclude.
    /// </summary>
    internal override void Include() => (_in = SortedList.Around(this)).Cuts.Add(this);
    internal override void Exclude() => _in?.Cuts.Remove(this);

    /// <summary>Gives a drawable's material the shape; false if nothing of it is to be seen.</summary>
    internal static bool Cut(Drawable drawable, MaskMode mode, Painter to, ref Material? material)
    {
        var cuts = (drawable.Sorted?.In ?? SortedList.Around(drawable)).Cuts;
        // Without a shape nothing is inside and everything is outside.
        if (cuts.Count == 0 || cuts[^1] is not { Sprite: { } sprite } cut)
            return mode == MaskMode.Outside;

        var shape = cut.Node.World * to.View;
        if (!Matrix3x2.Invert(new(shape.M11, shape.M12, shape.M21, shape.M22, shape.M41, shape.M42), out var back))
            return mode == MaskMode.Outside;
        var (area, uv) = (sprite.Bounds, sprite.Uv);
        var scale = new Vector2(uv.Width / area.Width, uv.Height / area.Height);
        // Applied from left to right: target pixel to sprite units, the corner of the bounds to 0,
        // then size and place in uv.
        var toUv = back * Matrix3x2.CreateTranslation(-area.X, -area.Y) * Matrix3x2.CreateScale(scale)
            * Matrix3x2.CreateTranslation(uv.X, uv.Y);

        var shader = material?.Shader ?? Shaders.Default;
        if (drawable.Cutting?.Shader != shader)
            drawable.Cutting = new(shader);
        if (material != null)
            drawable.Cutting.Take(material);
        // Set on the drawable's own material, so others that share the given one stay uncut.
        drawable.Cutting.Mask = new(sprite, toUv, mode == MaskMode.Inside);
        material = drawable.Cutting;
        return true;
    }
}

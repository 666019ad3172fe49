/*
 * Turns one sprite into quads on the painter's list, later ones lying over earlier ones. Paint
 * leads: a burning sprite gets its light first, another one gets it last, after the wheel.
 * PaintSprite takes a corner and two edges from Place, lets breath and motion change them, then
 * adds outline, picture, flash, hem and smoke from back to front. The painter's brightness is
 * shared state, so it is put back after each change.
 */
namespace Engine;

public sealed partial class SpriteView : Drawable
{
    public Sprite? Sprite;
    public Vector2? Size;                                                  // drawn size; none = the sprite's own
    public MaskMode Masked;
    public Color Glow;
    /// <summary>
    /// Any other value than 0 makes StillView give up keeping the picture of a camera that sees
    /// this sprite.
    /// </summary>
    public float GlowWidth;                                                // outline in pixels of art; 0 = off
    public Sprite? Light;                                                  // shines from it, the more the darker it is
    public Sprite? Wheel;                                                  // turns in front of it
    public float Breath;                                                   // how far its top rises and sinks, in pixels of art
    public Color Flash;                                                    // laid over the picture as far as it isn't transparent

    private const float Shining = 2.6f;

    private static readonly Material _outline = new(Shaders.Outline);
    private static readonly Vector2[] _around =
        [.. Enumerable.Range(0, 8).Select(i => new Vector2(MathF.Cos(i * MathF.PI / 4), MathF.Sin(i * MathF.PI / 4)))];

    internal override Rect LocalBounds
    {
        get
        {
            if (Sprite is not { } sprite)
                return default;
            if (Size is not { } size)
                return sprite.Bounds;
            // The offset is scaled along with the size, so the origin keeps its relative place: X
            // = -1 at width 2 becomes -2 at width 4.
            var own = sprite.Bounds;
            return new(own.X / own.Width * size.X, own.Y / own.Height * size.Y, size.X, size.Y);
        }
    }

    internal override void Paint(Painter to)
    {
        if (Sprite is not { } sprite || Color.A <= 0)
            return;
        // A fire moves, and is bright itself: its light lies behind it.
        var (burns, night) = (Light != null && sprite.Moves is { Frames.Count: > 1 }, to.Brightness);
        if (burns)
        {
            PaintLight(to);
            // Holds for the sprite alone; the wheel is painted with the night's value again.
            to.Brightness = 1;
        }

        PaintSprite(to, sprite);
        to.Brightness = night;
        if (Wheel is { } wheel)
            PaintWheel(to, wheel);
        if (!burns)
            PaintLight(to);
    }

    private void PaintLight(Painter to)
    {
        if (Light == null || to.Brightness >= 1)
            return;
        var (a, x, y) = Place(Light.Bounds, to.ToPixels);
        if (to.Shows(a, a + y, a + x + y, a + x))
        {
            var (night, flicker) = (to.Brightness, to.IsLive ? Flicker() : 1);
            to.Brightness = 1;
            // Brightness 0.8 gives 2.6 * 0.2 = 0.52; 0.6 gives 1.04, which is cut to 1.
            Add(to, a, x, y, Light.Uv, new(1, 1, 1, Color.A * Math.Min(1, Shining * (1 - night)) * flicker), Light.Texture, null);
            to.Brightness = night;
        }
    }

    /// <summary>
    /// TransformNormal leaves out the translation, so the edges are pure directions and a turned
    /// sprite becomes a parallelogram.
    /// </summary>
    private static (Vector2 Corner, Vector2 Right, Vector2 Up) Place(Rect area, in Matrix3x2 pixels) =>
        (Vector2.Transform(new(area.X, area.Y), pixels), Vector2.TransformNormal(new(area.Width, 0), pixels),
            Vector2.TransformNormal(new(0, area.Height), pixels));

    private void PaintSprite(Painter to, Sprite sprite)
    {
        var (uv, pixels) = (sprite.Uv, to.ToPixels);
        var (a, x, y) = Place(LocalBounds, pixels);
        // Null for a painter that isn't live, which leaves out sway, flutter, hem and smoke at
        // once.
        var moves = to.IsLive ? sprite.Moves : null;
        if (moves != null)
            Sway(moves, sprite, x, ref y, ref uv);
        // Corner a stays, so only the top moves: Breath 2 on an area 40 high, at a gust of 1,
        // makes y 5% longer.
        if (Breath > 0 && to.IsLive)
            y *= 1 + Breath / sprite.Area.Height * Gust(2.2);
        var rim = GlowWidth > 0 ? Vector2.TransformNormal(new(GlowWidth / Sprite.PixelsPerUnit, 0), pixels).Length() : 0;
        // Smoke rises above the sprite, which therefore still counts as visible when only the
        // space over it is in view.
        var high = moves is { Smoke: not null } ? 1.5f * y : y;
        if (!to.Shows(a - new Vector2(rim), a + high, a + x + high + new Vector2(rim), a + x))
            return;

        var (effect, additive) = SpriteEffect.Of(Node);
        // An additive effect doesn't replace the material: the picture is drawn normally first,
        // then once more with the effect.
        var material = additive ? Material : effect ?? Material;
        if (Masked != MaskMode.None && !SpriteCut.Cut(this, Masked, to, ref material))
            return;
        // Eight shifted copies go first, so that the picture covers their middle and leaves the
        // rim.
        if (rim > 0)
            foreach (var way in _around)
                Add(to, a + way * rim, x, y, uv, Glow with { A = Glow.A * Color.A }, sprite.Texture, _outline);
        if (moves is { Flutter: > 0 })
            Flutter(to, a, x, y, sprite, moves.Flutter, material);
        else
            Add(to, a, x, y, uv, Color, sprite.Texture, material);
        if (additive)
            Add(to, a, x, y, uv, Color, sprite.Texture, effect);
        if (Flash.A > 0)
            Add(to, a, x, y, uv, Flash with { A = Flash.A * Color.A }, sprite.Texture, _outline);
        if (moves is { Hem.High: > 0 })
            PaintHem(to, a, x, y, sprite, moves, material);
        // Here y already holds sway and breath, so the smoke's origin moves with the picture. The
        // last argument is the height of one unit of the area in pixels.
        if (moves is { Smoke: { } smoke })
            PaintSmoke(to, a + x * smoke.X / sprite.Area.Width + y * smoke.Y / sprite.Area.Height, y.Length() / sprite.Area.Height);
    }

    private static void Add(Painter to, Vector2 a, Vector2 x, Vector2 y, Rect uv, Color color, Texture texture, Material? material)
    {
        var (right, top) = (uv.X + uv.Width, uv.Y + uv.Height);
        color = to.Fade(color);
        if (texture is RenderTexture picture)
            picture.Seen = Runtime.Current.FrameNumber;
        to.Quads.Add(new(new(a, new(uv.X, uv.Y), color), new(a + y, new(uv.X, top), color), new(a + x + y, new(right, top), color),
            new(a + x, new(right, uv.Y), color), texture, material, to.Clip));
    }
}

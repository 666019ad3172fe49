/*
 * Draws the parts of a sprite that move: frames and leaning, fluttering cloth, hems, smoke and
 * wheels. Each position is worked out afresh from Clock.Time and the place of the node, so nothing
 * is carried from one frame to the next but the shared puff texture. Sway only changes the edge
 * and uv it is given, for its caller to draw with; the painting methods add quads to the Painter.
 * Vectors x and y are the sprite's whole edges on the target, so dividing them by the area's size
 * gives one pixel of the picture.
 */
namespace Engine;

// What moves by itself, each at its own place in its own time.
public sealed partial class SpriteView
{
    private const int PuffSide = 32, Puffs = 3;
    private const float Rise = 54, PuffSeconds = 4, WheelSeconds = 14;

    /// <summary>
    /// Comes from the place in the world, so equal sprites side by side don't move in step. It is
    /// never negative, because % keeps the sign and a negative share would pick a frame before the
    /// first.
    /// </summary>
    private float Phase => Math.Abs(Node.World.M41 * 0.37f + Node.World.M42 * 0.61f);

    /// <summary>From -1 to 1.</summary>
    private float Gust(double pace, float late = 0) => MathF.Sin((float)(Clock.Time * pace % Math.Tau) - late + Phase * 5);

    /// <summary>
    /// Stays between 0.94 and 1; two waves of unequal pace hide the repetition.
    /// </summary>
    private float Flicker() => 0.97f + 0.03f * Gust(7.3) * Gust(3.1, 1);

    /// <summary>The picture of the moment, and how the wind leans it.</summary>
    private void Sway(SpriteMotion moves, Sprite sprite, Vector2 x, ref Vector2 y, ref Rect uv)
    {
        // With 4 frames and a sum of 2.6, the share 0.6 * 4 = 2.4 picks frame 2, two steps to the
        // right.
        if (moves.Frames is var (count, step, seconds) && count > 1)
            uv = uv with { X = uv.X + (int)((Clock.Time / seconds + Phase) % 1 * count) * step / sprite.Texture.Width };
        // Only the upright edge is tilted, so the foot stays where it is. The weights add up to 1,
        // which keeps the top within Lean pixels.
        if (moves.Lean > 0)
            y += x * (moves.Lean / sprite.Area.Width * (0.7f * Gust(1.6) + 0.3f * Gust(2.7, 2)));
    }

    /// <summary>In upright strips: a wave runs along the cloth, from the pole on the left.</summary>
    private void Flutter(Painter to, Vector2 a, Vector2 x, Vector2 y, Sprite sprite, float by, Material? material)
    {
        const int strips = 8, pole = 2;
        var (uv, up, before) = (sprite.Uv, y * (by / sprite.Area.Height), Vector2.Zero);
        for (var i = 0; i < strips; i++)
        {
            // The first two strips stay still at the pole; from there the swing grows by sixths to
            // its full height at the right end. Each strip lags 0.7 behind the one before, which
            // makes the wave travel.
            var next = up * (Math.Max(0, i + 1 - pole) / (float)(strips - pole) * Gust(4.2, 0.7f * i));
            var part = uv with { X = uv.X + uv.Width * i / strips, Width = uv.Width / strips };
            Add(to, a + x * i / strips + before, x / strips + next - before, y, part, Color, sprite.Texture, material);
            // The next strip begins where this one ended, so no gap opens between them.
            before = next;
        }
    }

    /// <summary>The lower part of the cloth is drawn once more, longer by what the wave adds, so that nothing shows behind it.</summary>
    private void PaintHem(Painter to, Vector2 a, Vector2 x, Vector2 y, Sprite sprite, SpriteMotion moves, Material? material)
    {
        const float wide = 8, length = 70;
        var (from, end, high, by) = moves.Hem;
        var (right, up) = (x / sprite.Area.Width, y / sprite.Area.Height);
        // Pieces are about 8 pixels wide: 50 pixels give 6. There is at least one, which also
        // keeps the division by count sound.
        var count = Math.Max(1, (int)MathF.Round((end.X - from.X) / wide));
        // The wave is measured along the world and not from the sprite's own edge, so it runs on
        // from one cloth to its neighbour.
        var start = (Node.World.M41 + LocalBounds.X) * Sprite.PixelsPerUnit;
        for (var i = 0; i < count; i++)
        {
            var (low, next) = (Vector2.Lerp(from, end, i / (float)count), Vector2.Lerp(from, end, (i + 1f) / count));
            Vector2 top = new(low.X, low.Y + high), nextTop = new(next.X, next.Y + high);
            // Only the lower corners move while their uv stays, so the cloth is stretched and its
            // top still joins the picture.
            Add(to, At(low) - up * Wave(low.X), At(top), At(nextTop), At(next) - up * Wave(next.X),
                Uv(low), Uv(top), Uv(nextTop), Uv(next), Color, sprite.Texture, material);
        }

        Vector2 At(Vector2 pixel) => a + right * pixel.X + up * pixel.Y;

        Vector2 Uv(Vector2 pixel) =>
            (new Vector2(sprite.Area.X, sprite.Area.Y) + pixel) / new Vector2(sprite.Texture.Width, sprite.Texture.Height);

        // Runs from 0 to by. The time is wrapped while it is still a double, or a float would grow
        // too coarse after long running.
        float Wave(float at) => by * (0.5f + 0.5f * MathF.Sin((float)(Clock.Time * 4.2 % Math.Tau) - (start + at) * MathF.Tau / length));
    }

    /// <summary>A few puffs that grow, drift aside and fade.</summary>
    private void PaintSmoke(Painter to, Vector2 from, float pixel)
    {
        var puff = Runtime.Current.Puff ??= Puff();
        for (var i = 0; i < Puffs; i++)
        {
            // The puffs are a third of a life apart, so one is always young while another fades.
            var age = (float)((Clock.Time / PuffSeconds + Phase + i / (double)Puffs) % 1);
            var size = pixel * (10 + 24 * age);
            var at = from + pixel * new Vector2(20 * age * age + 2 * MathF.Sin(7 * age + i), Rise * age);
            // Opacity rises over the first sixth of a life and falls to 0 at its end, so the jump
            // back to the start isn't seen. Halfway it is 0.9 * 0.5 = 0.45 of the sprite's own.
            var shade = new Color(0.93f, 0.93f, 0.95f, 0.9f * Color.A * Math.Min(1, 6 * age) * (1 - age));
            Add(to, at - new Vector2(size / 2), new(size, 0), new(0, size), new(0, 0, 1, 1), shade, puff, null);
        }
    }

    private static Texture Puff()
    {
        var puff = new Texture(PuffSide, PuffSide);
        for (var i = 0; i < PuffSide * PuffSide; i++)
        {
            // 0 in the middle and 1 at the rim. The opacity made from it is full up to a third of
            // the way out, then falls to 0; the corners lie beyond 1 and are clamped.
            var away = Vector2.Distance(new(i % PuffSide + 0.5f, i / PuffSide + 0.5f), new(PuffSide / 2f)) / (PuffSide / 2f);
            puff.Put(i % PuffSide, i / PuffSide, new(1, 1, 1, Math.Clamp(1.5f * (1 - away), 0, 1)));
        }

        return puff;
    }

    private void PaintWheel(Painter to, Sprite wheel)
    {
        var (a, x, y) = Place(wheel.Bounds, to.ToPixels);
        if (!to.Shows(a, a + y, a + x + y, a + x))
            return;
        if (to.IsLive && wheel.Moves is { Wheel: ({ } middle, { } across, { } up) })
        {
            // Seen in its plane it turns, whatever the plane looks like from here.
            var plane = new Matrix3x2(across.X, across.Y, up.X, up.Y, 0, 0);
            // Directions that are parallel or zero span no plane, and a live wheel isn't drawn
            // then.
            if (!Matrix3x2.Invert(plane, out var back))
                return;
            // Goes from the picture into the wheel's plane, turns there and comes back, so a
            // circle seen aslant keeps its outline. After 3.5 of the 14 seconds it has made minus
            // a quarter turn, on top of Phase.
            var turn = back * Matrix3x2.CreateRotation((float)(-Clock.Time / WheelSeconds % 1 * Math.Tau) + Phase) * plane;
            var (right, high) = (x / wheel.Area.Width, y / wheel.Area.Height);
            Vector2 Led(Vector2 way) => Vector2.TransformNormal(way, turn) is var led ? right * led.X + high * led.Y : default;
            // The corner is set anew from the middle, which thereby stays in place; turning the
            // edges alone would swing the wheel round its corner.
            a += right * middle.X + high * middle.Y + Led(-middle);
            (x, y) = (Led(new(wheel.Area.Width, 0)), Led(new(0, wheel.Area.Height)));
        }

        Add(to, a, x, y, wheel.Uv, Color, wheel.Texture, null);
    }

    private static void Add(Painter to, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 ua, Vector2 ub, Vector2 uc, Vector2 ud,
        Color color, Texture texture, Material? material)
    {
        // Faded once here for all four corners, so callers pass the colour unfaded.
        color = to.Fade(color);
        to.Quads.Add(new(new(a, ua, color), new(b, ub, color), new(c, uc, color), new(d, ud, color), texture, material, to.Clip));
    }
}

internal sealed partial class Runtime
{
    /// <summary>
    /// Made when smoke is first painted, then shared by all views.
    /// </summary>
    public Texture? Puff;
}

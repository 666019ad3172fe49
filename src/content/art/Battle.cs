/*
 * Paints one still picture of a battle, 1366 by 768, with ground, scenery, two sides of fighters,
 * effects and controls. Battle.Draw works from back to front: it gathers fighters and scenery as
 * deferred renderings, sorts them by height in the picture, draws shadows and then images, and
 * lays bars, effects and buttons on top. Battle.At turns a position number into a point, and the
 * tops noted while drawing tell where bars and the skill sign go. Effects holds the painters for
 * glow, fire, slash, healing and digits; they draw straight on the canvas they get, and their
 * random numbers have fixed seeds, so the same call gives the same shapes.
 */
using SkiaSharp;

namespace Art;

public static class Effects
{
    /// <summary>
    /// Opacity from 0 to 1 as a byte, cut and not rounded: 0.5 gives 127. Values outside the range
    /// are clamped, since the cast alone would wrap them.
    /// </summary>
    private static SKColor A(string hex, float a) => Skin.C(hex, (byte)Math.Clamp(a * 255, 0, 255));

    /// <summary>
    /// Fades from alpha in the middle to 45% of it at 0.4 of the radius and to nothing at the rim.
    /// With add the light is summed, so overlapping glows grow brighter; without it the colour just
    /// covers.
    /// </summary>
    public static void Glow(SKCanvas c, float x, float y, float r, string color, float alpha = 1, bool add = true)
    {
        using var p = new SKPaint { IsAntialias = true, BlendMode = add ? SKBlendMode.Plus : SKBlendMode.SrcOver };
        p.Shader = SKShader.CreateRadialGradient(new SKPoint(x, y), r, [A(color, alpha), A(color, alpha * 0.45f), A(color, 0)], [0, 0.4f, 1], SKShaderTileMode.Clamp);
        c.DrawCircle(x, y, r, p);
    }

    /// <summary>Fire burst at time t (0 to 1): three layers of soft clouds, sparks and a glow.</summary>
    public static void Fire(SKCanvas c, float x, float y, float size, float t)
    {
        // The glow fades with t and is gone at 1, while the clouds below keep their opacity and
        // only move outward.
        Glow(c, x, y, size * 1.9f, "#ff8a2e", 0.60f * (1 - t));
        foreach (var (color, scale, alpha, spread) in new[] { ("#d8331c", 1f, 0.80f, 1f), ("#ff7a22", 0.80f, 0.90f, 0.86f), ("#ffc23a", 0.58f, 0.95f, 0.72f), ("#fff4c0", 0.34f, 1f, 0.55f) })
        {
            // Seeded anew for each of the four layers, so cloud i gets the same random share in
            // all of them and the lighter layers sit inside the darker ones.
            var rnd = new Random(5);
            using var p = new SKPaint { IsAntialias = true, Color = A(color, alpha), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size * 0.028f) };
            for (int i = 0; i < 17; i++)
            {
                // Each cloud turns 2.4 radians on from the last, and the root spreads them evenly
                // over the disc. For size 46, t 0.3 and spread 1 the distance grows from about 10
                // at i = 0 to 34 at i = 16. The radius k is 0.2 to 0.4 of size times scale.
                float a = i * 2.39996f, r = size * spread * (0.25f + 0.62f * MathF.Sqrt(i / 17f)) * (0.7f + 0.6f * t), k = size * scale * (0.20f + 0.20f * (float)rnd.NextDouble());
                c.DrawCircle(x + MathF.Cos(a) * r, y + MathF.Sin(a) * r * 0.78f - size * 0.30f * (i / 17f), k, p);
            }
            c.DrawCircle(x, y, size * scale * 0.62f, p);
        }
        var spark = new Random(9);
        for (int i = 0; i < 26; i++)
        {
            // The three random calls run in this order, for angle, distance and size; swapping
            // them gives another picture. Sparks lie 1 to 1.9 sizes out, whatever t is.
            float a = (float)spark.NextDouble() * MathF.Tau, r = size * (1.0f + 0.9f * (float)spark.NextDouble()), k = 1.5f + 2.5f * (float)spark.NextDouble(), px = x + MathF.Cos(a) * r, py = y + MathF.Sin(a) * r * 0.8f - size * 0.2f;
            Glow(c, px, py, k * 3, "#ffb03a", 0.8f);
            Glow(c, px, py, k, "#fff6c8", 1);
        }
    }

    public static void Slash(SKCanvas c, float x, float y, float size, float degrees, string color)
    {
        // From here on the blade is drawn in units of a hundredth of size, around its own middle.
        c.Save(); c.Translate(x, y); c.RotateDegrees(degrees); c.Scale(size / 100, size / 100);
        foreach (var (w, col, a) in new[] { (1.35f, color, 0.55f), (1f, color, 0.95f), (0.5f, "#ffffff", 1f) })
        {
            using var b = new SKPathBuilder();
            // Both curves share their ends, so the blade runs to a point at each side. At the
            // middle it is 21 * w thick: 28 for the blurred halo, 21 for the colour and 10.5 for
            // the white core.
            b.MoveTo(-100, 20); b.QuadTo(0, -58 * (0.75f + 0.25f * w), 100, 20); b.QuadTo(0, -58 * (0.75f + 0.25f * w) + 42 * w, -100, 20); b.Close();
            using var path = b.Detach();
            using var p = new SKPaint { IsAntialias = true, Color = A(col, a), MaskFilter = w > 1 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7) : null };
            c.DrawPath(path, p);
        }
        c.Restore();
        // After Restore, because x and y are points of the canvas and not of the turned blade.
        Glow(c, x, y, size * 0.8f, color, 0.35f);
    }

    /// <summary>
    /// The point is the ground under the healed one: the rings lie around it, and the crosses float
    /// up to 105 above it.
    /// </summary>
    public static void Heal(SKCanvas c, float x, float y)
    {
        Glow(c, x, y - 40, 66, "#7dff8a", 0.35f);
        using (var p = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 3, Color = A("#c8ffb0", 0.9f) }) { c.DrawOval(x, y, 40, 17, p); p.StrokeWidth = 1.5f; c.DrawOval(x, y, 50, 22, p); }
        var rnd = new Random(3);
        for (int i = 0; i < 14; i++)
        {
            // The arms of a cross reach s = 3 to 7 from its middle, and its glow 2.4 times as far.
            float px = x - 42 + 84 * (float)rnd.NextDouble(), py = y - 105 * (float)rnd.NextDouble(), s = 3 + 4 * (float)rnd.NextDouble();
            Glow(c, px, py, s * 2.4f, "#a8ff9a", 0.7f);
            using var p = new SKPaint { IsAntialias = true, Color = A("#f4ffe8", 1) };
            c.DrawRoundRect(px - s, py - s * 0.3f, s * 2, s * 0.6f, 1, 1, p); c.DrawRoundRect(px - s * 0.3f, py - s, s * 0.6f, s * 2, 1, 1, p);
        }
    }

    /// <summary>Battle digits: white core, coloured lower half, dark edge.</summary>
    public static void Number(SKCanvas c, string text, float x, float y, float size, string top, string low, string edge, float tilt = 0)
    {
        // The baseline lies on y and the middle of the text on x, and the tilt turns around that
        // point. The text may not be empty, as its first sign is looked at below.
        c.Save(); c.Translate(x, y); c.RotateDegrees(tilt);
        using var f = new SKFont(SKTypeface.FromFile("/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", 3), size) { Embolden = true, ScaleX = 0.96f };
        float w = f.MeasureText(text);
        // A stroke lies half inside the letter, so the passes go from wide to narrow and the fill
        // comes last. At size 50 digits get a dark stroke of 13 and a white one of 6, which leaves
        // 3.5 of dark outside the white. Signs above 255, such as Chinese ones, get thinner
        // strokes, or their inner gaps would close.
        using var p = new SKPaint { IsAntialias = true, IsStroke = true, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = size * (text[0] > 255 ? 0.22f : 0.26f), Color = Skin.C(edge) };
        c.DrawText(text, -w / 2, 0, SKTextAlign.Left, f, p);
        p.StrokeWidth = size * (text[0] > 255 ? 0.06f : 0.12f); p.Color = SKColors.White;
        c.DrawText(text, -w / 2, 0, SKTextAlign.Left, f, p);
        p.IsStroke = false;
        p.Shader = SKShader.CreateLinearGradient(new SKPoint(0, -size * 0.75f), new SKPoint(0, 0), [Skin.C(top), Skin.C(low)], null, SKShaderTileMode.Clamp);
        c.DrawText(text, -w / 2, 0, SKTextAlign.Left, f, p);
        c.Restore();
    }
}

public static class Battle
{
    /// <summary>Position n of the two sides as offsets in cells from the middle of the picture.</summary>
    private static readonly Dictionary<int, (float X, float Y)> Spots = new()
    {
        [0] = (0, 8),
        [1] = (2, 8),
        [2] = (-2, 8),
        [3] = (4, 8),
        [4] = (-4, 8),
        [5] = (-1, 4),
        [6] = (2, 4),
        [7] = (-4, 4),
        [8] = (5, 4),
        [9] = (-7, 4),
        [20] = (-2, -6),
        [21] = (0, -6),
        [22] = (-4, -6),
        [23] = (2, -6),
        [24] = (-6, -6),
        [25] = (-1, -2),
        [26] = (2, -2),
        [27] = (-4, -2),
        [28] = (5, -2),
        [29] = (-7, -2),
    };

    /// <summary>
    /// Enlarges ground, cameras and the grid of At alike; a size that left it out would no longer
    /// fit the others.
    /// </summary>
    private const float Zoom = 1.2f;

    /// <summary>
    /// Cells lie as diamonds: x + y runs to the right and y - x downward. Position 0 at (0, 8)
    /// becomes (0.55, 7.25) and lands near (1008, 563), below right; 25 lands near (585, 315),
    /// above left. Numbers outside 0 to 9 and 20 to 29 throw.
    /// </summary>
    public static SKPoint At(int n)
    {
        var (x, y) = Spots[n];
        x += 0.55f; y -= 0.75f;
        return new SKPoint(708 + 32 * Zoom * (x + y), 378 + 23 * Zoom * (y - x));
    }

    public static void Draw(SKCanvas c)
    {
        c.Save();
        // Scales around the middle of the picture. Restore ends it, since all later points already
        // have Zoom in them.
        c.Translate(683, 384); c.Scale(Zoom); c.Translate(-683, -384);
        Town.Soil(c, (x, y) =>
        {
            float u = x + 0.5f, v = y + 0.5f, a = (u + v) / 11.5f, b = (v - u) / 11f;
            // An ellipse along the diagonals of the grid, with five waves of a tenth on its rim;
            // cells inside it become meadow.
            float d = a * a + b * b + 0.10f * MathF.Sin(MathF.Atan2(b, a) * 5);
            return d < 1 ? Soil.Meadow : Soil.Grass;
        });
        c.Restore();
        var near = new Camera { Pitch = World.View.Pitch, Scale = World.View.Scale * Zoom, Line = World.View.Line, Apart = true };
        var cam = new Camera { Scale = 46 * Zoom, Pitch = 0.5f, Blob = 0.46f };
        // Y is the key for sorting, P the point of the feet, N the position or -1 for scenery.
        // Make renders only when the list is drawn.
        var things = new List<(float Y, SKPoint P, int N, Func<Pic> Make)>();
        void Put(float px, float py, Func<Model> m) => things.Add((py, new SKPoint(px, py), -1, () => Sculptor.Render(m(), near)));
        (int, int)[] edge = [(30, 130), (130, 66), (235, 84), (345, 40), (470, 62), (1000, 56), (1120, 84), (1236, 66), (1340, 130), (1352, 260), (14, 262), (0, 400), (40, 545), (16, 690), (140, 715), (270, 770), (1362, 400), (420, 800), (560, 800), (1190, 36)];
        for (int i = 0; i < edge.Length; i++)
        {
            var (x, y) = edge[i];
            // The copy is needed: the lambda runs after the loop, when i itself has reached the
            // end, and would give each plant the same kind.
            int k = i;
            Put(x, y, () => (k % 5) switch { 0 or 3 => World.Tree("#3f8436", "#98cf55", k, 1.5f), 1 => World.Pine("#2c7356", "#72bd84", k, 1.5f), 2 => World.Tree("#e88aa8", "#ffd9e6", k, 1.4f), _ => World.Bush("#3f8a46", "#8fcf6a", k, "#ffb3d0") });
        }
        (int, int, int)[] small = [(580, 74, 0), (862, 70, 2), (186, 190, 1), (1222, 180, 1), (140, 470, 0), (96, 400, 2), (470, 640, 1), (700, 640, 1), (1240, 300, 0), (920, 118, 1), (330, 560, 1), (800, 150, 1), (1130, 250, 1), (230, 420, 1), (820, 690, 0)];
        foreach (var (x, y, k) in small) Put(x, y, () => k switch { 0 => World.Rock(x, 1.1f), 1 => World.Flowers(x, "#ff8aa0", "#ffffff", "#ffd45e"), _ => World.Bush("#4c8f36", "#a5d65a", x) });

        // The point above each fighter's feet at the upper edge of its rendered picture; filled
        // while drawing, so Life and the skill sign can only come after.
        var tops = new Dictionary<int, SKPoint>();
        // The two sides differ by half a turn and so face each other: -3/4 pi below 20, -7/4 pi
        // from 20 on.
        void Man(int n, Look k, int action, float t) { var p = At(n); things.Add((p.Y, p, n, () => Sculptor.Render(People.Build(k, People.At(action, t), -(n < 20 ? 3 : 7) * MathF.PI / 4), cam))); }
        void Pet(int n, Breed b, int action, float t, float dx = 0, float dy = 0) { var p = At(n); p.Offset(dx, dy); things.Add((p.Y, p, n, () => Sculptor.Render(Pets.Build(b, action, t, -(n < 20 ? 3 : 7) * MathF.PI / 4), cam))); }

        Man(0, Cast.Hero, 3, 0.2f); Man(1, Cast.Mage, 6, 0.1f); Man(2, Cast.Knight, 10, 0);
        Pet(6, Pets.All[2] with { Size = 1.15f }, 3, 0.2f);
        var hit = At(25);
        // The attacker leaves its spot to stand 92 right of and 62 below its target. Pet adds the
        // offset to At(5), so At(5) is taken off here. At 0.55 of action 0 the leap is at its full
        // reach.
        Pet(5, Pets.All[7] with { Size = 1.25f }, 0, 0.55f, hit.X + 92 - At(5).X, hit.Y + 62 - At(5).Y);
        Pet(25, Pets.All[0] with { Size = 1.25f }, 1, 0); Pet(26, Pets.All[8] with { Size = 1.2f }, 3, 0.2f); Pet(27, new Breed(Kind.Slime, "#ff9ac0", "#ffe0ec", "#7cc85a", 1.2f), 3, 0.6f);
        Pet(20, Pets.All[11] with { Size = 1.55f }, 3, 0.1f); Pet(22, Pets.All[10] with { Size = 1.2f }, 3, 0.1f);

        // Lower in the picture means nearer, so it is drawn later and covers what is behind. The
        // list renders each thing once for both loops.
        var ready = things.OrderBy(t => t.Y).Select(t => (t.P, t.N, Pic: t.Make())).ToList();
        // All shadows go first, or the shadow of a near figure would fall on one already drawn
        // behind it.
        foreach (var (p, _, pic) in ready)
            if (pic.Shadow != null) c.DrawBitmap(pic.Shadow, (int)(p.X - pic.FootX), (int)(p.Y - pic.FootY), SKSamplingOptions.Default);
        foreach (var (p, n, pic) in ready)
        {
            c.DrawImage(pic.Image, (int)(p.X - pic.FootX), (int)(p.Y - pic.FootY), SKSamplingOptions.Default);
            if (n >= 0) tops[n] = new SKPoint(p.X, p.Y - pic.FootY);
        }
        // Darkens the margins of the scene but not the bars and controls, which follow. It is
        // clear up to 473 from the middle and reaches an opacity of about 112 of 255 in the
        // corners.
        using (var vig = new SKPaint { Shader = SKShader.CreateRadialGradient(new SKPoint(683, 384), 860, [new SKColor(10, 30, 40, 0), new SKColor(10, 30, 40, 0), new SKColor(10, 30, 40, 140)], [0, 0.55f, 1], SKShaderTileMode.Clamp) }) c.DrawRect(0, 0, 1366, 768, vig);

        // Draws life, name and, unless mp is negative, a second bar, for which the first moves up
        // by 7. The fighter must have been drawn, as its top is looked up.
        void Life(int n, string name, float hp, float mp = -1)
        {
            bool mine = n < 20;
            var p = At(n);
            float y = tops[n].Y - (mp >= 0 ? 18 : 11);
            // Position 5 has left its spot, so its bar and name follow the place where it really
            // stands.
            if (n == 5) p = tops[n] with { Y = hit.Y + 62 };
            Skin.Bar(c, new SKRect(p.X - 36, y, p.X + 36, y + 10), hp, mine ? "#a6f07a" : "#ff9a7c", mine ? "#46ad3c" : "#e2483a");
            if (mp >= 0) Skin.Bar(c, new SKRect(p.X - 36, y + 9, p.X + 36, y + 17), mp, "#7fd0ff", "#2f86dc");
            Skin.Text(c, name, p.X, p.Y + 26, 15, mine ? "#c4ffb4" : "#ffe1d6", "#2b2018", 0.5f, width: 3.5f);
        }
        Life(0, "晨星旅人", 0.86f, 0.64f); Life(1, "月見草", 0.72f, 0.4f); Life(2, "鐵壁", 0.95f, 0.8f); Life(6, "橘尾狐", 0.66f);
        Life(26, "紅傘菇", 1); Life(27, "莓凍怪", 0.8f); Life(20, "岩石守衛", 0.9f); Life(22, "夢境幽靈", 1); Life(25, "果凍怪", 0.34f); Life(5, "烈焰小龍", 0.92f);

        Effects.Fire(c, hit.X - 4, hit.Y - 34, 46, 0.3f);
        Effects.Slash(c, hit.X + 4, hit.Y - 36, 92, -32, "#ffcf5a");
        Effects.Number(c, "-1286", hit.X - 14, hit.Y - 108, 50, "#fff0a0", "#ff7a1e", "#7a1c0c", -5);
        Effects.Number(c, "暴擊!", hit.X - 92, hit.Y - 142, 30, "#ffd0c0", "#ff4a3a", "#5c0f0a", -8);
        var heal = At(2);
        Effects.Heal(c, heal.X, heal.Y);
        Effects.Number(c, "+420", heal.X - 66, heal.Y - 74, 36, "#eaffc0", "#4fc83e", "#1c5a1a", 0);

        // The sign of the skill hangs on the moved attacker through its top, so it goes along if
        // the offset above changes.
        float sx = tops[5].X + 24, sy = tops[5].Y - 34;
        var tag = new SKRect(sx - 78, sy - 20, sx + 78, sy + 16);
        Skin.Fill(c, tag, 18, Skin.C("#ffe49a")); Skin.Fill(c, Skin.In(tag, 2), 16, Skin.Down(tag, "#ff8a5a", "#d93f2c"));
        Skin.Picture(c, Icons.Get("🔥"), new SKRect(tag.Left + 8, tag.Top + 5, tag.Left + 34, tag.Top + 31));
        Skin.Text(c, "烈焰衝擊", sx + 14, sy + 6, 21, "#ffffff", "#7a1c0c", 0.5f, width: 4);

        var top = new SKRect(573, 12, 793, 66);
        Skin.Shadow(c, top, 26, 8, 4, 120);
        Skin.Fill(c, top, 27, Skin.Down(top, "#9c6a42", "#70452a")); Skin.Fill(c, Skin.In(top, 3), 24, Skin.C(Skin.Gilt)); Skin.Fill(c, Skin.In(top, 5), 22, Skin.Down(top, "#63cdb8", "#2f9f98"));
        Skin.Text(c, "第", 622, 49, 22, "#ffffff", "#1b6e69", 0.5f, width: 4.5f); Skin.Text(c, "3", 650, 52, 32, "#ffe27a", "#7a3c0c", 0.5f, width: 6); Skin.Text(c, "回合", 692, 49, 22, "#ffffff", "#1b6e69", 0.5f, width: 4.5f);
        Skin.Fill(c, new SKRect(736, 18, 778, 60), 21, Skin.C("#fff6e0")); Skin.Text(c, "24", 757, 47, 22, "#d9502c", align: 0.5f);

        Hud.Status(c, Windows.Head(Cast.Hero), Windows.PetIcon(7));
        Skin.Button(c, new SKRect(1124, 18, 1232, 62), "自動", Tone.Green, size: 20);
        Skin.Button(c, new SKRect(1244, 18, 1352, 62), "循環", Tone.Cream, size: 20);

        (string, string, string, string)[] cmd = [("⚔️", "攻擊", "#ffd9c8", "#f58a6a"), ("✨", "技能", "#d8ecff", "#7ab8f0"), ("🥅", "捕捉", "#e9dcff", "#a98ae0"), ("🎒", "背包", "#fff6e0", "#f3d79a"), ("🛡️", "防禦", "#dff5d0", "#8fd06a"), ("🐾", "召喚", "#ffe9b0", "#f5b44a"), ("🏃", "逃跑", "#f0ebe2", "#cfc4b2")];
        (float, float)[] place = [(1298, 682), (1204, 700), (1126, 700), (1048, 700), (1314, 582), (1314, 504), (1314, 426)];
        // Place i belongs to command i, so both lists need seven entries in the same order; the
        // first is the large button.
        for (int i = 0; i < 7; i++) Hud.IconButton(c, place[i].Item1, place[i].Item2, i == 0 ? 96 : 66, cmd[i].Item1, cmd[i].Item2, null, cmd[i].Item3, cmd[i].Item4);

        var bar = new SKRect(500, 662, 992, 746);
        Skin.Plate(c, bar, 18, 150);
        string[] sk = ["🔥", "❄️", "⚡", "🌪️", "💚", "☄️"];
        string[] cost = ["24", "28", "32", "36", "40", "60"];
        // Pictures, costs and the inline numbers go together by index and need six entries each.
        // Cells are 66 wide and start every 79; the first is shown selected, the last disabled.
        for (int i = 0; i < 6; i++) Skin.Cell(c, new SKRect(bar.Left + 14 + i * 79, bar.Top + 9, bar.Left + 80 + i * 79, bar.Top + 75), new[] { 5, 2, 4, 1, 1, 3 }[i], Icons.Get(sk[i]), cost[i], i == 0 ? State.Selected : i == 5 ? State.Disabled : State.Normal);
        Hud.Chat(c, 12, 622);
    }
}

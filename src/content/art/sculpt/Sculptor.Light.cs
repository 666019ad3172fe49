/*
 * Works out how much light reaches the model and how dark the ground beside it is, a whole vector
 * of spots at a time. Light fills the tile's Open and Sun for the spots that Share gathered: Open
 * looks for solids close by, Sunlight marches towards the sun. Shadow then gives ink and alpha to
 * the samples that missed the model. For a cast shadow it calls Cast, which gathers new spots and
 * writes over Open, so the model's own spots must be done with by then.
 */
using System.Numerics;
using Floats = System.Numerics.Vector<float>;

namespace Art;

public sealed partial class Sculptor
{
    private static readonly Vector3 _sun = new(1.06f, 1.0f, 0.90f), _sky = new(0.60f, 0.68f, 0.86f), _bounce = new(0.42f, 0.36f, 0.34f);
    private static readonly Vector3 _shadowInk = new(0.012f, 0.02f, 0.05f);

    private void Light(in Area area, int spots, Tile tile)
    {
        var around = _solids.Touching(area, Vector3.UnitX, _up, 0.20f, tile.Around);
        for (int s = 0; s < spots; s += Floats.Count)
        {
            // Whole vectors can be read even at the end, because Share pads the spots with copies
            // of the last one.
            Pack at = tile.Spot.From(s), normal = tile.SpotNormal.From(s);
            Open(at, normal, around).CopyTo(tile.Open, s);
            // Surfaces turned well away from the sun get none. The others start 0.02 off the
            // surface, or they would shade themselves at once.
            var facing = Vector.GreaterThan(Pack.Dot(normal, _cam.Light), new Floats(-0.2f));
            (facing == Vector<int>.Zero ? Floats.Zero
                : Vector.ConditionalSelect(facing, Sunlight(at + normal * new Floats(0.02f), facing, tile.Before), Floats.Zero))
                    .CopyTo(tile.Sun, s);
        }
    }

    /// <summary>How open the sky is above a point: creases and the parts near the ground are darker.</summary>
    private Floats Open(in Pack at, in Pack normal, ReadOnlySpan<int> around)
    {
        // Looks out along the normal at 0.055, 0.11, 0.165 and 0.22. What the distance there falls
        // short of the step, as a part of the step, counts as closed, with weights 1, 0.72, 0.52
        // and 0.37. If all four distances are 0 the sum is 2.61, and 2.61 * 0.42 is clamped to
        // fully closed.
        var closed = Floats.Zero;
        float weight = 1;
        for (int i = 1; i <= 4; i++)
        {
            var step = new Floats(0.055f * i);
            closed += new Floats(weight / (0.055f * i))
                * Vector.Max(Floats.Zero, step - _solids.Distance(around, at + normal * step, step));
            weight *= 0.72f;
        }
        var open = Clamp(Floats.One - closed * new Floats(0.42f));
        return _cam.Ground ? open * (new Floats(0.72f) + new Floats(0.28f) * Clamp(at.Z * new Floats(1 / 0.35f))) : open;
    }

    /// <summary>How much of the sun reaches points past the solids that stand before it, with soft borders.</summary>
    private Floats Sunlight(in Pack at, Vector<int> alive, int[] room)
    {
        Floats right = Pack.Dot(at, _sunRight), up = Pack.Dot(at, _sunUp), height = Pack.Dot(at, _cam.Light);
        // -Least(-v) is the greatest lane, so this is the rectangle around all the points as seen
        // along the light.
        var before = _solids.Touching(new Area(Least(right), -Least(-right), Least(up), -Least(-up)), _sunRight, _sunUp, 0.06f, room);
        float lowest = Least(height);
        int count = 0;
        // Drops solids that end below the lowest point, as they can't stand before any. The list
        // is thinned in its own room, which works because count never overtakes the entry being
        // read.
        foreach (int i in before)
            if (Vector3.Dot(_solids[i].C, _cam.Light) + _solids[i].Bound >= lowest)
                room[count++] = i;
        before = before[..count];
        if (count == 0)
            return Floats.One;

        Floats way = new(0.04f), light = Floats.One, half = new(0.5f), dark = new(0.02f),
            end = new Floats(_solids.Reach(before, _cam.Light).Last) - height;
        for (int n = 0; n < 16; n++)
        {
            alive &= Vector.LessThan(way, end);
            if (alive == Vector<int>.Zero)
                break;
            var distance = _solids.Distance(before, at + (Pack)_cam.Light * way, half);
            // Keeps the narrowest passage so far, measured against a border that widens with the
            // way. At way 0.5 the border is 0.062: distance 0 gives 0.5, 0.031 gives 0.75, and
            // 0.062 or more leaves the light whole.
            light = Vector.ConditionalSelect(alive,
                Vector.Min(light, half + half * distance / (new Floats(0.10f) * way + new Floats(0.012f))), light);
            alive &= Vector.GreaterThan(light, dark);
            // The least step keeps rays that graze a surface moving; the greatest matches the cap,
            // above which distances need not be exact.
            way += Vector.Min(Vector.Max(distance, new Floats(0.045f) + new Floats(0.03f) * way), half);
        }
        light = Vector.ConditionalSelect(Vector.GreaterThan(light, dark), light, Floats.Zero);
        return light * light * (new Floats(3) - light - light);
    }

    /// <summary>The ground shows nothing but the shadow of the model: a soft round one, or the true one.</summary>
    private void Shadow(in Area area, Tile tile, int first)
    {
        if (_cam.Blob == 0)
            Cast(area, tile);
        for (int s = 0; s < _samples; s++)
        {
            if (tile.Hit[s])
                continue;
            int place = first + _place[s];
            // The models share one shape, so ink and alpha are the same for each of them.
            foreach (var colors in _colors)
                colors[place] = _shadowInk;
            _alpha[place] = _cam.Blob > 0 ? Blob(tile.At[s]) : tile.Open[tile.SpotOf[s]];
        }
    }

    private float Blob(Vector3 ground)
    {
        float r = new Vector2(ground.X, ground.Y).Length() / _cam.Blob;
        // Flat at 1.3 times ShadowAlpha up to about r = 0.64, then falling to 0 at the rim; at r =
        // 0.8 it is 0.61 of the full strength.
        return r >= 1 ? 0 : _cam.ShadowAlpha * 1.3f * MathF.Min(1, 1.7f * (1 - r * r));
    }

    private void Cast(in Area area, Tile tile)
    {
        // With this reach no distance parts the samples and the normals are equal, so each pixel
        // gets one spot at most.
        Share(tile, hit: false, float.MaxValue, out int spots);
        var around = _solids.Touching(area, Vector3.UnitX, _up, 0.20f, tile.Around);
        var dark = new Floats(_cam.ShadowAlpha);
        for (int s = 0; s < spots; s += Floats.Count)
        {
            Pack at = tile.Spot.From(s), up = Vector3.UnitZ;
            var near = Floats.Zero;
            for (int i = 1; i <= 3 && around.Length > 0; i++)
            {
                var height = new Floats(0.09f * i);
                near += Vector.Max(Floats.Zero, height - _solids.Distance(around, at + up * height, height)) / height * new Floats(1 / 3f);
            }
            // Lost sun and nearness each let a part of the ground through, and the parts multiply.
            // With dark = 0.36, full shade alone gives 0.36, and with full nearness 1 - 0.64 *
            // 0.64 = 0.59.
            var sun = Sunlight(at + up * new Floats(0.01f), Vector<int>.AllBitsSet, tile.Before);
            (Floats.One - (Floats.One - (Floats.One - sun) * dark) * (Floats.One - Clamp(near) * dark)).CopyTo(tile.Open, s);
        }
    }

    private static Floats Clamp(Floats v) => Vector.Min(Vector.Max(v, Floats.Zero), Floats.One);

    private static float Least(Floats v)
    {
        float least = v[0];
        for (int i = 1; i < Floats.Count; i++)
            least = MathF.Min(least, v[i]);
        return least;
    }
}

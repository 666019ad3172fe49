/*
 * Turns models into pictures by marching rays through small tiles. Render puts models of one shape
 * into one Sculptor, whose constructor sizes the picture and lays out the samples; Draw then goes
 * through the tiles and gathers one picture per model. In a tile, Trace finds the surface, Share
 * picks the spots to light, Light and Colour follow, and Shadow comes last because it may reuse
 * the spots. Tiles write to separate places of _colors, _alpha and _depth, so rows can run in
 * parallel as long as each worker has its own Tile.
 */
using System.Numerics;
using Floats = System.Numerics.Vector<float>;

namespace Art;

/// <summary>Draws a model: rays through every sample, soft sun and sky light, a fine outline. Works
/// in small tiles, each of which knows the few solids that it shows.</summary>
public sealed partial class Sculptor
{
    /// <summary>Depth of a pixel that shows nothing.</summary>
    public const float Far = 1e6f;

    /// <summary>Pixels on the side of a tile.</summary>
    private const int Side = 4;

    /// <summary>Pictures with fewer pixels are drawn on one thread: there are many of them at a time.</summary>
    private const int Large = 90000;

    private readonly Solids _solids;
    /// <summary>
    /// One set per model, in the order of the pictures. Distances come from _solids alone, which is
    /// built from the first model.
    /// </summary>
    private readonly Prim[][] _paints;
    private readonly Viewpoint _cam;
    /// <summary>
    /// _up is the picture's upward direction in the model's space and _into the way the rays go;
    /// both are at right angles to X. _sunRight and _sunUp span the plane across the light.
    /// </summary>
    private readonly Vector3 _up, _into, _sunRight, _sunUp;
    private readonly float _sinPitch;
    /// <summary>
    /// _foot, _top, _width and _height count pixels, _stride and _rows count samples.
    /// </summary>
    private readonly int _foot, _top, _width, _height, _fine, _stride, _rows, _samples;
    /// <summary>
    /// Offset of each of a tile's samples from the tile's first one in the big arrays.
    /// </summary>
    private readonly int[] _place;
    /// <summary>
    /// How far each sample's centre lies from the left and top edges of its tile, in units of the
    /// model.
    /// </summary>
    private readonly float[] _columns, _lines;
    private readonly Vector3[][] _colors;
    private readonly float[] _alpha, _depth;

    public static Pic Render(Model model, Viewpoint cam) => new Sculptor([model], cam).Draw()[0];

    /// <summary>Models of one shape in several colours are worked out together.</summary>
    public static Pic[] Render(IReadOnlyList<Model> models, Viewpoint cam)
    {
        // Each group is known by its first model, with which later ones are compared.
        var shapes = new List<List<int>>();
        for (int i = 0; i < models.Count; i++)
            if (shapes.Find(s => models[s[0]].IsShapedAs(models[i])) is { } alike)
                alike.Add(i);
            else
                shapes.Add([i]);
        var pictures = new Pic[models.Count];
        Parallel.ForEach(shapes, alike =>
        {
            // Draw returns pictures in the order of the models given, so Zip finds the right
            // index. An index is in one group only, so no two threads write the same entry.
            foreach (var (i, picture) in alike.Zip(new Sculptor([.. alike.Select(i => models[i])], cam).Draw()))
                pictures[i] = picture;
        });
        return pictures;
    }

    private Sculptor(IReadOnlyList<Model> models, Viewpoint cam)
    {
        _solids = new(models[0].Prims);
        _paints = [.. models.Select(m => m.Prims.ToArray())];
        _cam = cam;
        _fine = cam.SS;
        (_sinPitch, float cos) = MathF.SinCos(cam.Pitch);
        (_up, _into) = (new(0, _sinPitch, cos), new(0, cos, -_sinPitch));
        // The light must not point straight along Z, as the cross product would have no length to
        // normalise.
        _sunRight = Vector3.Normalize(Vector3.Cross(cam.Light, Vector3.UnitZ));
        _sunUp = Vector3.Cross(_sunRight, cam.Light);

        (_foot, _top, _width, _height) = Measure(models[0], cam);
        // Rounded up to whole tiles, so that a tile at the edge needs no special case: a width of
        // 50 with 3 samples a side gives 52 * 3 = 156.
        _stride = (_width + Side - 1) / Side * Side * _fine;
        _rows = (_height + Side - 1) / Side * Side * _fine;
        _samples = Side * Side * _fine * _fine;
        // The samples of a pixel follow each other.
        (int Column, int Row)[] order = [.. from y in Enumerable.Range(0, Side) from x in Enumerable.Range(0, Side)
            from j in Enumerable.Range(0, _fine) from i in Enumerable.Range(0, _fine) select (x * _fine + i, y * _fine + j)];
        // With 3 samples a side and a stride of 156, sample 3 starts the pixel's second line at
        // 156, and sample 9 starts the next pixel at 3.
        _place = [.. order.Select(o => o.Row * _stride + o.Column)];
        (_columns, _lines) = ([.. order.Select(o => (o.Column + 0.5f) / (cam.Scale * _fine))],
            [.. order.Select(o => (o.Row + 0.5f) / (cam.Scale * _fine))]);
        _colors = [.. models.Select(_ => new Vector3[_stride * _rows])];
        (_alpha, _depth) = (new float[_stride * _rows], new float[_stride * _rows]);
    }

    /// <summary>Foot point and size that a picture will have, without drawing it.</summary>
    public static (int FootX, int FootY, int Width, int Height) Measure(Model model, Viewpoint cam)
    {
        if (cam.Frame is { } frame)
            return frame;
        var (sin, cos) = MathF.SinCos(cam.Pitch);
        Vector3 right = Vector3.UnitX, up = new(0, sin, cos);
        float x0 = float.MaxValue, x1 = float.MinValue, y0 = float.MaxValue, y1 = float.MinValue;
        // Widens the bounds by a centre, seen in the picture's plane, and its reach to each side.
        void Grow(Vector3 c, float west, float east, float south, float north)
        {
            float a = c.X, b = Vector3.Dot(c, up);
            x0 = MathF.Min(x0, a - west);
            x1 = MathF.Max(x1, a + east);
            y0 = MathF.Min(y0, b - south);
            y1 = MathF.Max(y1, b + north);
        }
        foreach (var p in model.Prims)
        {
            Grow(p.C, p.Reach(-right), p.Reach(right), p.Reach(-up), p.Reach(up));
            // Slides the solid along the light down to height 0, where its shadow falls: a centre
            // at (0, 0, 0.95) with the default light lands at (0.62, 0.55, 0). The pattern is
            // there just to name r; it doesn't filter anything.
            if (cam.Ground && cam.Blob == 0 && p.Bound * 1.05f + 0.28f is var r)
                Grow(p.C - cam.Light * (p.C.Z / cam.Light.Z), r, r, r, r);
        }
        // A disc on the ground keeps its width but looks flatter by the sine of the pitch, half as
        // high at 30 degrees.
        if (cam.Ground && cam.Blob > 0)
            Grow(Vector3.Zero, cam.Blob, cam.Blob, cam.Blob * sin, cam.Blob * sin);
        // The foot's row is counted from the top, so it comes from the highest point. Rounding up
        // and adding 1 leaves a rim on each side.
        int left = (int)MathF.Ceiling(-x0 * cam.Scale) + 1, top = (int)MathF.Ceiling(y1 * cam.Scale) + 1;
        return (left, top, left + (int)MathF.Ceiling(x1 * cam.Scale) + 1, top + (int)MathF.Ceiling(-y0 * cam.Scale) + 1);
    }

    private Pic[] Draw()
    {
        int across = _stride / _fine / Side, down = _rows / _fine / Side;
        Tile Strip(int row, Tile tile)
        {
            for (int column = 0; column < across; column++)
                Draw(column, row, tile);
            return tile;
        }
        if (_width * _height < Large)
        {
            // One Tile serves all rows here, since they run one after another; the parallel branch
            // makes one per worker.
            var tile = new Tile(_samples, _solids.Count);
            for (int row = 0; row < down; row++)
                Strip(row, tile);
        }
        else
            Parallel.For(0, down, () => new Tile(_samples, _solids.Count), (row, _, tile) => Strip(row, tile), _ => { });

        var line = Outline();
        var depth = new float[_width * _height];
        for (int i = 0; i < depth.Length; i++)
            depth[i] = _depth[(i / _width * _fine + _fine / 2) * _stride + i % _width * _fine + _fine / 2];
        return [.. _colors.Select(c => Gather(c, line, depth))];
    }

    private void Draw(int column, int row, Tile tile)
    {
        // The tile's left and top edges in units of the model, measured from the foot point; y
        // grows upwards while rows count downwards.
        float x = (column * Side - _foot) / _cam.Scale, y = (_top - row * Side) / _cam.Scale, side = Side / _cam.Scale;
        var area = new Area(x, x + side, y - side, y);
        int first = row * Side * _fine * _stride + column * Side * _fine;
        var near = _solids.Touching(area, Vector3.UnitX, _up, 0.002f, tile.Near);
        // Nothing can show here, so only the depth is set; colours and alpha keep the zeros they
        // were created with.
        if (near.Length == 0 && !_cam.Ground)
        {
            foreach (int place in _place)
                _depth[first + place] = Far;
            return;
        }

        if (Trace(area, near, tile))
        {
            // Spots are parted at 2.2 pixels, which within one pixel happens just where the
            // surface is steep or breaks off.
            Share(tile, hit: true, 2.2f / _cam.Scale, out int spots);
            Light(area, spots, tile);
            Colour(near, tile, first);
        }
        for (int s = 0; s < _samples; s++)
            _depth[first + _place[s]] = tile.Depth[s];
        if (_cam.Ground)
            Shadow(area, tile, first);
    }

    /// <summary>Sends a ray through every sample.</summary>
    /// <returns>Whether any met the model.</returns>
    private bool Trace(in Area area, ReadOnlySpan<int> near, Tile tile)
    {
        // Ways are measured from the plane through the model's origin across the view, so start
        // may be below 0. With an empty list start lies beyond end and no ray sets out.
        var (start, end) = _solids.Reach(near, _into);
        bool any = false;
        for (int s = 0; s < _samples; s += Floats.Count)
        {
            var up = new Floats(area.Y1) - new Floats(_lines, s);
            var from = new Pack(new Floats(area.X0) + new Floats(_columns, s), up * new Floats(_up.Y), up * new Floats(_up.Z));
            // A ray sinks by _sinPitch per unit of way, so this is where it meets height 0. The
            // march ends there, which hides what lies below the ground.
            var ground = _cam.Ground ? from.Z / new Floats(_sinPitch) : new Floats(1e9f);
            var (way, hit) = Trace(from, near, start, Vector.Min(new Floats(end), ground));
            // Samples that missed are put on the ground, where Cast and Blob need them; their
            // depth is still Far.
            way = Vector.ConditionalSelect(hit, way, ground);
            var at = from + (Pack)_into * way;
            tile.At.Put(s, at);
            Vector.ConditionalSelect(hit, way, new Floats(Far)).CopyTo(tile.Depth, s);
            for (int i = 0; i < Floats.Count; i++)
                tile.Hit[s + i] = hit[i] != 0;
            if (hit == Vector<int>.Zero)
                continue;
            any = true;
            // Lanes that missed get a normal too, but Share doesn't read it.
            tile.Normal.Put(s, Normal(at, near));
        }
        return any;
    }

    /// <summary>
    /// Marches each lane by the distance to the nearest surface until it is within 0.0025 or
    /// reaches end. A lane still under way after 90 steps counts as missed.
    /// </summary>
    private (Floats Way, Vector<int> Hit) Trace(in Pack from, ReadOnlySpan<int> near, float start, Floats end)
    {
        var way = new Floats(start);
        var (hit, alive) = (Vector<int>.Zero, Vector.LessThan(way, end));
        for (int n = 0; n < 90 && alive != Vector<int>.Zero; n++)
        {
            var distance = _solids.Distance(near, from + (Pack)_into * way, new Floats(1e9f));
            var found = Vector.LessThan(distance, new Floats(0.0025f)) & alive;
            hit |= found;
            alive &= ~found;
            // Steps stop a little short because distances may be estimates, as for a stretched
            // ball, and a full step could pass through a thin part. Lanes that have hit stay where
            // they are.
            way = Vector.ConditionalSelect(alive, way + distance * new Floats(0.92f), way);
            alive &= Vector.LessThan(way, end);
        }
        return (way, hit);
    }

    /// <summary>
    /// Adds up four corners around the point, each weighted by the distance found there; what is
    /// equal in all cancels out and the slope remains. For a level surface the sum is (0, 0, 4 * e
    /// * e), which becomes (0, 0, 1). The lower limit on the length avoids dividing by zero where
    /// there is no slope.
    /// </summary>
    private Pack Normal(in Pack at, ReadOnlySpan<int> near)
    {
        const float e = 0.004f;
        var cap = new Floats(0.02f);
        Pack a = new Vector3(e, -e, -e), b = new Vector3(-e, -e, e), c = new Vector3(-e, e, -e), d = new Vector3(e, e, e);
        var slope = a * _solids.Distance(near, at + a, cap) + b * _solids.Distance(near, at + b, cap)
            + c * _solids.Distance(near, at + c, cap) + d * _solids.Distance(near, at + d, cap);
        return slope * (Floats.One / Vector.Max(slope.Length, new Floats(1e-10f)));
    }

    /// <summary>Finds the spots for whose light the samples ask that met the model, or the ground.</summary>
    private void Share(Tile tile, bool hit, float reach, out int spots)
    {
        spots = 0;
        int each = _fine * _fine, last = -1;
        for (int s = 0; s < _samples; s++)
        {
            // A new pixel starts anew, so spots are never shared across pixels. This relies on the
            // samples of a pixel following each other.
            if (s % each == 0)
                last = -1;
            if (tile.Hit[s] != hit)
                continue;
            Vector3 at = tile.At[s], normal = hit ? tile.Normal[s] : Vector3.UnitZ;
            // Compares with the pixel's latest spot alone. A normal more than about 20 degrees off
            // also asks for a new one, which keeps edges sharp.
            if (last < 0 || Vector3.DistanceSquared(at, tile.Spot[last]) >= reach * reach
                || Vector3.Dot(normal, tile.SpotNormal[last]) <= 0.94f)
            {
                last = spots++;
                (tile.Spot[last], tile.SpotNormal[last]) = (at, normal);
            }
            tile.SpotOf[s] = last;
        }
        // Fills the last vector with copies, so that Light and Cast never take in leftovers: 5
        // spots become 8 with vectors of 8. With no spots the loop doesn't start, so spots - 1 is
        // not read.
        for (int i = spots; i % Floats.Count != 0; i++)
            (tile.Spot[i], tile.SpotNormal[i]) = (tile.Spot[spots - 1], tile.SpotNormal[spots - 1]);
    }
}

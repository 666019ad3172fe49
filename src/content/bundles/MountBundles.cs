/*
 * Builds two bundles for each mount in the table, both fed by one Saddled that is made when the
 * first of them is needed. Saddled has FrameSet draw the frames, then Seat works out for each
 * frame and rider where the rider goes, and Before compares depths to cut out what covers him. The
 * pictures of the riders are shared by all mounts. Ridden goes the other way and composes pictures
 * from the finished table and masks, as a check by eye.
 */
using System.Numerics;
using System.Text;
using Art;
using SkiaSharp;

namespace Content;

/// <summary>
/// Mounts: their frames, where each of the twelve riders sits on every frame, and as masks the parts of the mount that lie
/// before the rider. Standing and walking are in one bundle, all other poses in that of ten times the number.
/// </summary>
internal static class MountBundles
{
    /// <summary>
    /// In units of the model, which FrameSet.Scale turns into pixels: 0.20 is about 9 pixels.
    /// </summary>
    private const float Back = 0.20f, Step = 0.10f;
    private const int Stand = 3, Walk = 4, Directions = 8;

    private static readonly string _program =
        Stamp.Program("art/sculpt/", "art/people/", "art/pets/", "bundles/Mount", "bundles/Frame", "build/Parcel");
    /// <summary>
    /// Indexed by look, then by direction. The order of Cast.Players thus fixes the order of the
    /// riders in each table row.
    /// </summary>
    private static readonly Lazy<Pic[][]> _riders = new(() =>
        [.. Cast.Players.AsParallel().AsOrdered()
            .Select(p => Enumerable.Range(0, Directions).Select(d => FigureBundles.Rider(p, d).Drawn.Value).ToArray())]);

    public static IEnumerable<BundleJob> Jobs(IEnumerable<Figure> figures) => figures.Where(f => f.Kind == "mount").SelectMany(Mount);

    private static IEnumerable<BundleJob> Mount(Figure mount)
    {
        var drawn = new Lazy<Saddled>(() => new(mount));
        string key = Stamp.Of([_program, .. mount.Words]);
        // The three texts tell of all frames, also of those whose pictures lie in the other
        // bundle.
        yield return new($"char{mount.Image}", key,
            () => drawn.Value.Parcel(moving: true).Text("Offset.txt", drawn.Value.Frames.Offsets).Text("Ride.txt", drawn.Value.Table)
                .Text("Anima.txt", drawn.Value.Frames.Animations), 16);
        yield return new($"char{mount.Image}0", key, () => drawn.Value.Parcel(moving: false), 16);
    }

    /// <summary>A mount with a rider in the eight directions, put together from the table and the masks as the client does it.</summary>
    public static IEnumerable<SKBitmap> Ridden(Figure mount, int look)
    {
        var drawn = new Saddled(mount);
        // A row is the frame, then eight numbers for each rider, so look 2 has columns 17 to 24.
        // Within the eight, 2 and 3 place the mask, 6 and 7 the rider; heights count upwards,
        // hence the minus below.
        var rows = drawn.Table.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(l => l.Split(',').Select(int.Parse).ToArray())
            .ToDictionary(r => r[0], r => r[(1 + 8 * look)..(9 + 8 * look)]);
        for (int d = 0; d < Directions; d++)
        {
            int frame = FrameSet.Id(Walk, d, 1);
            var (row, body) = (rows[frame], drawn.Frames.Drawn.First(f => f.Id == frame).Picture.Bitmap);
            var picture = new SKBitmap(200, 200);
            using var c = new SKCanvas(picture);
            c.DrawBitmap(body, 30, 70, SKSamplingOptions.Default);
            c.DrawBitmap(_riders.Value[look][d].Bitmap, 30 + row[6], 70 - row[7], SKSamplingOptions.Default);
            if (drawn.Mask(frame, look) is { } mask)
                c.DrawBitmap(mask, 30 + row[2], 70 - row[3], SKSamplingOptions.Default);
            yield return picture;
        }
    }

    private sealed class Saddled
    {
        private readonly List<(int Frame, string Name, SKBitmap Mask)> _masks = [];

        public Saddled(Figure mount)
        {
            Frames = FrameSet.Of((action, t, yaw) => Pet.Build(mount.Breed, action, t, yaw), Blow.Paw);
            var lines = Frames.Drawn.AsParallel().AsOrdered().Select(f => Seat(f.Id, f.Picture, mount.Seat)).ToList();
            Table = string.Concat(lines.Select(l => l.Line));
            _masks.AddRange(lines.SelectMany(l => l.Masks));
        }

        public FrameSet Frames { get; }
        public string Table { get; }

        public Parcel Parcel(bool moving)
        {
            var parcel = new Parcel { IsCoarse = true };
            foreach (var (id, picture) in Frames.Drawn.Where(f => Moving(f.Id) == moving))
                parcel.Sprite(id.ToString(), picture.Bitmap.Copy());
            foreach (var (_, name, mask) in _masks.Where(m => Moving(m.Frame) == moving))
                parcel.Sprite(name, mask);
            return parcel;
        }

        /// <summary>
        /// Where nothing covers the rider, Find returns an empty tuple, and so null.
        /// </summary>
        public SKBitmap? Mask(int frame, int look) => _masks.Find(m => m.Name == $"{frame}_{RoleImages.Rider(look)}.mask").Mask;

        private static bool Moving(int frame) => (frame - 1) / 80 is Stand or Walk;

        private static (string Line, List<(int, string, SKBitmap)> Masks) Seat(int frame, Pic mount, float seat)
        {
            // Undoes FrameSet.Id: frame 356 gives 355, thus action 4, direction 3 and step 5.
            int action = (frame - 1) / 80, direction = (frame - 1) / 10 % 8, step = (frame - 1) % 10;
            // The rider rises twice in each pass of the walk; the 6 must match the number of
            // walking frames in FrameSet.
            float lift = action == Walk ? Step * MathF.Abs(MathF.Sin(step / 6f * MathF.Tau)) : 0;
            var (sin, cos) = MathF.SinCos(FrameSet.Yaw(direction));
            var (pitchSin, pitchCos) = MathF.SinCos(FrameSet.Pitch);
            // The seat lies a little behind the middle and turns with the mount. In direction 0,
            // with a seat of 0.7 and no lift, the shift is (0, 0.2, 0.7), which the tilted view
            // makes 0 pixels right and 33 up.
            var shift = new Vector3(-sin * Back, cos * Back, seat + lift);
            int right = (int)MathF.Round(shift.X * FrameSet.Scale),
                up = (int)MathF.Round((shift.Y * pitchSin + shift.Z * pitchCos) * FrameSet.Scale);
            // How much further from the eye the seat is than the mount's own foot point; negative
            // means nearer, about -0.16 in that example.
            float away = shift.Y * pitchCos - shift.Z * pitchSin;

            var line = new StringBuilder($"{frame}");
            var masks = new List<(int, string, SKBitmap)>();
            for (int look = 0; look < _riders.Value.Length; look++)
            {
                var rider = _riders.Value[look][direction];
                int x = mount.FootX - rider.FootX + right, y = mount.FootY - rider.FootY - up;
                var (area, mask) = Before(mount, rider, x, y, away);
                // Without a mask the area is four zeros, but the columns are still written, so
                // that all rows stay equally long.
                line.Append($",{RoleImages.Rider(look)},0,{area.Left},{-area.Top},{area.Width},{area.Height},{x},{-y}");
                if (mask != null)
                    masks.Add((frame, $"{frame}_{RoleImages.Rider(look)}.mask", mask));
            }
            return (line.Append('\n').ToString(), masks);
        }

        /// <summary>The pixels of the mount that are nearer than the rider, who stands at (x, y) in the mount's picture.</summary>
        private static unsafe (SKRectI Area, SKBitmap? Mask) Before(Pic mount, Pic rider, int x, int y, float away)
        {
            int w = mount.Bitmap.Width, h = mount.Bitmap.Height, rw = rider.Bitmap.Width, rh = rider.Bitmap.Height;
            var near = new List<(int X, int Y)>();
            uint* riding = (uint*)rider.Bitmap.GetPixels();
            // One pixel more on each side than the rider's picture, since Depth also gives a value
            // just outside it.
            for (int v = Math.Max(0, y - 1); v < Math.Min(h, y + rh + 1); v++)
                for (int u = Math.Max(0, x - 1); u < Math.Min(w, x + rw + 1); u++)
                {
                    float here = mount.Depth[v * w + u];
                    // Smaller is nearer. The two depths were measured from separate foot points,
                    // so away brings the rider's into the mount's scale.
                    if (here < Sculptor.Far && Depth(rider, riding, u - x, v - y) is < Sculptor.Far and var there && here < there + away)
                        near.Add((u, v));
                }
            if (near.Count == 0)
                return (default, null);
            var area = new SKRectI(near.Min(p => p.X), near.Min(p => p.Y), near.Max(p => p.X) + 1, near.Max(p => p.Y) + 1);
            var mask = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
            uint* from = (uint*)mount.Bitmap.GetPixels(), to = (uint*)mask.GetPixels();
            // Raw pixels are copied, which needs the same four-byte format in both bitmaps and
            // rows without padding.
            foreach (var (u, v) in near)
                to[(v - area.Top) * area.Width + u - area.Left] = from[v * w + u];
            return (area, mask);
        }

        /// <summary>
        /// The soft rim of a figure has no depth of its own: it takes that of its neighbours, and so does what lies next to it.
        /// Pictures that are drawn larger have softer edges, and there the rider would shine through.
        /// </summary>
        private static unsafe float Depth(Pic pic, uint* pixels, int x, int y)
        {
            int w = pic.Bitmap.Width, h = pic.Bitmap.Height;
            bool isInside = x >= 0 && y >= 0 && x < w && y < h;
            float nearest = isInside ? pic.Depth[y * w + x] : Sculptor.Far;
            if (nearest < Sculptor.Far)
                return nearest;
            // A rim pixel finds the solid figure one step away; an empty one, or one outside, must
            // look across the rim and so needs two.
            int reach = isInside && pixels[y * w + x] >> 24 > 0 ? 1 : 2;
            for (int v = Math.Max(0, y - reach); v <= Math.Min(h - 1, y + reach); v++)
                for (int u = Math.Max(0, x - reach); u <= Math.Min(w - 1, x + reach); u++)
                    nearest = MathF.Min(nearest, pic.Depth[v * w + u]);
            return nearest;
        }
    }
}

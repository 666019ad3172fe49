/*
 * Paints the part of a map around a given cell, at a given zoom, with figures added. The canvas
 * origin is moved to the middle of the sheet, and cells are turned into slanted screen positions
 * from there. Layers go from back to front: ground tiles, low buildings, then tall buildings and
 * figures sorted together.
 */
using Art;
using SkiaSharp;

namespace Content;

/// <summary>A map as the client draws it, for the eye of whoever edits it.</summary>
internal static class MapSheet
{
    private const int Width = 1366, Height = 768;

    public static SKBitmap Draw(MapBundles maps, int id, float x, float y, float zoom, IReadOnlyList<(int X, int Y, Pic Picture)> figures)
    {
        var data = maps[id];
        var places = maps.Placements().ToDictionary(p => (int)p.Id);
        var sheet = new SKBitmap(Width, Height);
        using var c = new SKCanvas(sheet);
        c.Clear(new SKColor(0x3f, 0xa7, 0xdc));
        c.Translate(Width / 2, Height / 2);
        c.Scale(zoom);
        void Put(int picture, SKBitmap pixels, int u, int v)
        {
            var p = places[picture];
            // A step in u goes 32 right and 23 up, a step in v 32 right and 23 down. The placement
            // then shifts the picture from its cell.
            c.DrawBitmap(pixels, 32 * (u - x + v - y) + p.X, 23 * (v - y - u + x) + 23 + p.Y, SKSamplingOptions.Default);
        }
        // Keeps cells near the view, with a margin for pictures that reach beyond their cell: at
        // zoom 1 up to 683 + 200 sideways.
        var cells = Enumerable.Range(0, data.Width).SelectMany(u => Enumerable.Range(0, data.Height).Select(v => (X: u, Y: v)))
            .Where(p => Math.Abs(32 * (p.X - x + p.Y - y)) < Width / 2 / zoom + 200
                && Math.Abs(23 * (p.Y - y - p.X + x)) < Height / 2 / zoom + 250).ToList();
        var grounds = cells.Where(p => data.Tile(p.X, p.Y) != 0).ToList();
        // Each distinct tile is drawn once, in parallel; only the painting onto the shared canvas
        // runs in sequence.
        var tiles = grounds.Select(p => data.Tile(p.X, p.Y)).Distinct().AsParallel().ToDictionary(tile => tile, Tiles.Draw);
        foreach (var (u, v) in grounds)
            Put(data.Tile(u, v), tiles[data.Tile(u, v)], u, v);
        var buildings = cells.Where(p => data.Building(p.X, p.Y) != 0).ToList();
        foreach (var (u, v) in buildings.Where(p => data.Building(p.X, p.Y) < Thing.FirstBuilding).OrderBy(p => p.Y))
            Put(data.Building(u, v), maps.Picture(data.Building(u, v)), u, v);
        // Larger orders are painted later. At cell (3, 4) a building has 200 - 300 = -100 and a
        // figure 204 - 300 = -96, so the figure covers it.
        var standing = buildings.Where(p => data.Building(p.X, p.Y) >= Thing.FirstBuilding)
            .Select(p => (Order: 50 * p.Y - 100 * p.X,
                Draw: (Action)(() => Put(data.Building(p.X, p.Y), maps.Picture(data.Building(p.X, p.Y)), p.X, p.Y))))
            .Concat(figures.Select(f => (Order: 51 * f.Y - 100 * f.X,
                Draw: (Action)(() =>
                    c.DrawBitmap(f.Picture.Bitmap, 32 * (f.X - x + f.Y - y) - f.Picture.FootX, 23 * (f.Y - y - f.X + x) - f.Picture.FootY,
                        SKSamplingOptions.Default)))));
        foreach (var (_, draw) in standing.OrderBy(s => s.Order))
            draw();
        return sheet;
    }
}

/*
 * Fills two grids for a map, ground and what stands on it, and serialises them as big-endian 16
 * bit numbers. The constructor does it all in a fixed order: ground, strips of things, shadows on
 * cells still free, then the editor's saved file over both, and last the bytes. Read and Write
 * must agree on the layout, a header followed by the two layers row by row.
 */
using System.Buffers.Binary;

namespace Content;

/// <summary>The two layers of numbers that the client reads of a map.</summary>
internal sealed class MapData
{
    /// <summary>
    /// Offsets in bytes. Height follows width at 42, and the cells start at 44.
    /// </summary>
    private const int Header = 44, IdAt = 6, SizeAt = 40;

    private readonly int[,] _tiles, _buildings;

    public int Width => _tiles.GetLength(0);
    public int Height => _tiles.GetLength(1);
    /// <summary>
    /// Zero means an empty cell and is left out. The grid is searched anew each time this is
    /// enumerated.
    /// </summary>
    public IEnumerable<int> TileIds => _tiles.Cast<int>().Where(t => t != 0).Distinct();
    public IEnumerable<int> BuildingIds => _buildings.Cast<int>().Where(b => b != 0).Distinct();

    /// <param name="map">The map as it is written.</param>
    /// <param name="edited">Where the map editor would have saved it; what it has saved counts instead.</param>
    /// <param name="say">Hears what of it can't be used.</param>
    public MapData(MapText map, string edited, Action<string> say)
    {
        _tiles = new int[map.Width, map.Height];
        _buildings = new int[map.Width, map.Height];
        for (int x = 0; x < map.Width; x++)
            for (int y = 0; y < map.Height; y++)
                _tiles[x, y] = Tiles.Id(map.Corners(x, y), x, y);
        // Strips take only the cells along the two front sides. A thing of 3 by 3 at 10,10 fills
        // 10,10 to 10,12 and then 11,12 and 12,12; the cells behind them stay 0.
        foreach (var (thing, x, y) in map.Things)
            foreach (var strip in thing.Strips())
                Put(map, thing, strip.Id, x + strip.X, y + strip.Y);
        // Only after all things stand, or a shadow could take a cell that a later thing needs.
        foreach (var (thing, x, y) in map.Things.Where(t => t.Thing.HasGround))
            Shade(thing, x, y);
        if (File.Exists(edited))
            Read(File.ReadAllBytes(edited), edited, say);
        Bytes = Write(map);
    }

    public byte[] Bytes { get; }

    public int Tile(int x, int y) => _tiles[x, y];

    public int Building(int x, int y) => _buildings[x, y];

    private void Put(MapText map, Thing thing, int id, int x, int y)
    {
        if (x < 0 || y < 0 || x >= map.Width || y >= map.Height)
            throw new InvalidDataException($"map {map.Id}: {thing.Name} reaches out of the map at {x},{y}");
        if (_buildings[x, y] != 0)
            throw new InvalidDataException($"map {map.Id}: {thing.Name} stands on another thing at {x},{y}");
        _buildings[x, y] = id;
    }

    /// <summary>A shadow without a free cell near its thing is left out.</summary>
    private void Shade(Thing thing, int x, int y)
    {
        for (int i = 0; i < Thing.ShadowCells.Length; i++)
        {
            var (u, v) = (x + Thing.ShadowCells[i].X, y + Thing.ShadowCells[i].Y);
            if (u < 0 || v < 0 || u >= _buildings.GetLength(0) || v >= _buildings.GetLength(1) || _buildings[u, v] != 0)
                continue;
            // The index goes into the number, since the offset of the shadow picture depends on
            // the cell chosen. If the first cell is taken and the second free, this is Shadow + 1.
            _buildings[u, v] = thing.Shadow + i;
            return;
        }
    }

    private void Read(byte[] file, string name, Action<string> say)
    {
        int Number(int at) => BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(at));
        // The length is compared first, so a file too short for a header is never read. The width
        // tells 50 by 40 from 40 by 50, both of 8044 bytes.
        if (file.Length != Header + 4 * Width * Height || Number(SizeAt) != Width)
        {
            say($"{name}: has another size than the map, which stays as it is written");
            return;
        }

        int at = Header;
        foreach (var layer in (int[][,])[_tiles, _buildings])
            for (int y = 0; y < Height; y++)
                for (int x = 0; x < Width; x++, at += 2)
                    if (layer == _buildings || Tiles.Knows(Number(at)))
                        layer[x, y] = Number(at);
                    else
                        say($"{name}: there is no ground {Number(at)}, as at {x},{y}");
    }

    private byte[] Write(MapText map)
    {
        var bytes = new byte[Header + 4 * map.Width * map.Height];
        // A number that doesn't fit into 16 bits throws instead of being cut.
        void Number(int at, int value) => BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(at), checked((ushort)value));
        Number(IdAt, map.Id);
        Number(SizeAt, map.Width);
        Number(SizeAt + 2, map.Height);
        int at = Header;
        foreach (var layer in (int[][,])[_tiles, _buildings])
            for (int y = 0; y < map.Height; y++)
                for (int x = 0; x < map.Width; x++, at += 2)
                    Number(at, layer[x, y]);
        return bytes;
    }
}

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class MapLogic
{
    public void SetMapTile(long map, int x, int y, int tile)
    {
        Change(map, m_CurMapInfo?.mapTile, x, y, tile);
        DeleteTile(x, y, true);
        NewTile(x, y, false);
    }

    public void SetMapBuilding(long map, int x, int y, int building)
    {
        Change(map, m_CurMapInfo?.mapBuilding, x, y, building);
        DeleteBuilding(x, y, true);
        NewBuilding(x, y);
    }

    public void RemoveMapTile(long map, int x, int y)
    {
        Change(map, m_CurMapInfo?.mapTile, x, y, 0);
        DeleteTile(x, y, true);
        NewTile(x, y, true);
    }

    public void RemoveMapBuilding(long map, int x, int y)
    {
        Change(map, m_CurMapInfo?.mapBuilding, x, y, 0);
        DeleteBuilding(x, y, true);
    }

    private void Change(long map, int[,]? layer, int x, int y, int id)
    {
        if (map != m_CurMapInfo?.mapId || layer == null || !IsOnMap(x, y))
            return;
        layer[x, y] = id;
        m_CurMapInfo.Unseen.Remove((x, y));
    }

    public void OffsetMapTileBuilding(MapTilePrefab tile, int picture, int x, int y) => Offset(tile.Node, picture, x, y);

    public Vector2 staggeredCoordForPosition(float px, float py)
    {
        var (width, height) = (m_CurMapInfo?.width ?? 0, m_CurMapInfo?.height ?? 0);
        var (u, v, c) = (px / m_TileX, height - py / m_TileY, width / 200);
        return new((int)(u + v - c), (int)(v - u + c));
    }

    public Vector2 positionForStaggeredCoord(float cx, float cy)
    {
        var (half, height) = ((m_CurMapInfo?.width ?? 0) / 2, m_CurMapInfo?.height ?? 0);
        var (p, q) = (m_TileX * m_TileY * (cx + half - height), m_TileX * m_TileY * (half - cy + height));
        return new((p + q) * 0.5f / m_TileY / PixelsPerUnit, (q - p) * 0.5f / m_TileX / PixelsPerUnit);
    }

    public bool OnDrawMainMap(bool force) => false;
    public void InitNpcWall() { }

    /// <summary>The present map as a file that can be read again.</summary>
    internal byte[] Write()
    {
        var map = m_CurMapInfo!;
        var file = new byte[CellsAt + 4 * map.width * map.height];
        Put(file, MapIdAt, map.mapId);
        Put(file, SizeAt, map.width);
        Put(file, SizeAt + 2, map.height);
        var at = CellsAt;
        foreach (var layer in new[] { map.mapTile!, map.mapBuilding! })
        {
            for (var y = 0; y < map.height; y++)
            {
                for (var x = 0; x < map.width; x++, at += 2)
                    Put(file, at, layer[x, y]);
            }
        }

        return file;

        static void Put(byte[] file, int at, int value) => (file[at], file[at + 1]) = ((byte)(value >> 8), (byte)value);
    }
}

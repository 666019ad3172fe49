namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class MapLogic
{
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
}

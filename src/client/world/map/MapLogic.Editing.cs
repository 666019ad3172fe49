/*
 * Changes the number of a cell in the record, then deletes and rebuilds its node, because NewTile
 * and NewBuilding refuse a cell that is still occupied. Change guards the record and has the water
 * redrawn later, while Write packs both layers into bytes.
 */
namespace Client;

// What the map editor changes: the record and the picture of single cells.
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
        // The number is now 0, which gets a clickable tile only because isEmpty is true.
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
        // The new number may have a picture where the old one had none.
        m_CurMapInfo.Unseen.Remove((x, y));
        if (_isWaterOld)
            return;
        _isWaterOld = true;                                                // many cells may follow
        App.Post(() =>
        {
            // Many edits share one posted call; the flag is read again in case the water was
            // redrawn meanwhile.
            if (_isWaterOld)
                ShowWater();
        });
    }

    /// <summary>The present map as a file that can be read again.</summary>
    internal byte[] Write()
    {
        var map = m_CurMapInfo!;
        // Two layers of two bytes make four per cell: a map of 10 by 8 needs 320 bytes after the
        // header.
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

        // High byte first: 10681 becomes 41 and 185. Values must lie between 0 and 65535 to
        // survive.
        static void Put(byte[] file, int at, int value) => (file[at], file[at + 1]) = ((byte)(value >> 8), (byte)value);
    }
}

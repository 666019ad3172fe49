namespace Client;

/// <summary>What the tables say of pictures on maps, and of the ways from one map to another.</summary>
public class MapMgr
{
    public long GetKey(int map, int x, int y) => map * 1_000_000L + x * 1000 + y;

    public MapOffsetDefine? GetMapImageInfo(long picture) => Common.m_Configs.GetMapOffsetByID(picture);

    public bool CheckWarpPoint(int map, int x, int y) => Warp(map, x, y) is { isNotUse: false };

    public void GetNextWarpPoint(int map, int x, int y, ref int toMapId, ref int toX, ref int toY)
    {
        if (Warp(map, x, y) is { } row)
        {
            toMapId = row.tMap;
            toX = row.tX;
            toY = row.tY;
        }
    }

    private MapWarpDefine? Warp(int map, int x, int y) => Common.m_Configs.GetMapWarpByID(GetKey(map, x, y));
}

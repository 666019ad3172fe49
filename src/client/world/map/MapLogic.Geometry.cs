namespace Client;

// Cells and world: x runs to the upper right, y to the lower right.
public partial class MapLogic
{
    private const float PixelsPerUnit = 100, Down = 23;

    public readonly float m_TileX = 32, m_TileY = 23;

    /// <summary>Seconds in which a figure walks one world unit.</summary>
    public readonly float m_MoveSpeed = 0.33f;

    public Vector3 MapToWorld(float x, float y) => new((x + y) * m_TileX / PixelsPerUnit, ((x - y) * m_TileY - Down) / PixelsPerUnit, 0);

    /// <summary>Where people see a cell, and click it.</summary>
    public Vector3 MiddleOf(float x, float y) => MapToWorld(x, y) + new Vector3(0, Down / PixelsPerUnit, 0);

    /// <summary>The cell under a point as people see it: pictures of ground lie half a cell above the place of their cell.</summary>
    public Vector3 WorldToMap(Vector3 world)
    {
        var area = m_TileY * (2 * m_TileX) / PixelsPerUnit;
        return new((world.X * m_TileY + world.Y * m_TileX) / area, (world.X * m_TileY - world.Y * m_TileX) / area, 0);
    }

    public int GetSortingOrder(int x, int y) => 50 * y - 100 * x;
    public int GetSortingOrder(RoleNormalEvent role) => 51 * (int)role.m_curPos.Y - 100 * (int)role.m_curPos.X;

    public void OffsetMapTile(MapTilePrefab tile, int picture, int x, int y) => Offset(tile.Node, picture, x, y);
    public void OffsetMapBuilding(MapBuildingPrefab building, int picture, int x, int y) => Offset(building.Node, picture, x, y);

    private void Offset(Node go, int picture, int x, int y)
    {
        if (m_MapMgr.GetMapImageInfo(picture) is { } row)
            go.Position = MapToWorld(x, y) + new Vector3(row.xoffset / PixelsPerUnit, -row.yoffset / PixelsPerUnit, 0);
    }

    /// <summary>Seconds for a walk from a place through all points.</summary>
    public float CacleMoveTime(Vector3[] movePath, Vector3 startPos)
    {
        var length = 0f;
        foreach (var point in movePath)
        {
            length += Vector3.Distance(startPos, point);
            startPos = point;
        }

        return m_MoveSpeed * length;
    }
}

public enum ObjType { TILE, BUILDING, NPC, ROLE }

public class ObjInfo
{
    public int x, y;
    public Node? go;
    public ObjType type;
}

/// <summary>Back to front. Never equal, so two things on one cell keep apart.</summary>
public class OrderLayerSort : IComparer<ObjInfo>
{
    public int MakeOrderKey(int x, int y) => y - x;

    public int Compare(ObjInfo? a, ObjInfo? b)
    {
        var (keyA, keyB) = (MakeOrderKey(a!.x, a.y), MakeOrderKey(b!.x, b.y));
        if (keyA != keyB)
            return keyA < keyB ? -1 : 1;
        return a.y == b.y ? (a.type < b.type ? -1 : 1) : a.y < b.y ? -1 : 1;
    }
}

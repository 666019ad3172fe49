namespace Client;

// What keeps figures out of cells beside the ground itself, and changes of single cells.
public partial class MapLogic
{
    /// <summary>Whether something was built on the cell, so that the path search knows it.</summary>
    public bool CheckPointValid(int x, int y) =>
        m_TilePoint is { } nodes && x >= 0 && y >= 0 && x < nodes.GetLength(0) && y < nodes.GetLength(1) && nodes[x, y] != null;

    public void setNpcWall(int map, int x, int y)
    {
        if (checkIsNpcPoint(x, y))
            m_TilePoint![x, y]!.IsWall = true;
    }

    /// <summary>Nobody walks through people who stand on the map.</summary>
    public void CloseNpcPoint(int x, int y)
    {
        if (CheckPointValid(x, y) && m_TilePoint![x, y]!.IsWall)
            return;
        if (!m_npcWallList.TryGetValue(x, out var column))
            m_npcWallList[x] = column = [];
        if (!column.Contains(y))
            column.Add(y);
        setNpcWall(m_LastMap, x, y);
    }

    public void OpenNpcPoint(int x, int y)
    {
        if (m_npcWallList.GetValueOrDefault(x)?.Remove(y) == true)
            SetWall(x, y, false);
    }

    public bool checkIsNpcPoint(int x, int y) =>
        m_npcWallList.Count > 0 && CheckPointValid(x, y) && m_npcWallList.TryGetValue(x, out var column) && column.Contains(y);

    public void SetBanPos(int x, int y)
    {
        if (!IsBanned(x, y))
            return;
        Log.Info($"set:{x}#{y}");
        SetWall(x, y, true);
    }

    public bool CheckBanPos(int x, int y)
    {
        if (!IsBanned(x, y))
            return false;
        Log.Info($"{x}#{y}");
        return true;
    }

    private bool IsBanned(int x, int y) =>
        m_CurMapInfo is { banPosList.Count: > 0 } map && map.banPosList.TryGetValue(x, out var column) && column.Contains(y);

    private void SetWall(int x, int y, bool isWall)
    {
        if (m_TilePoint == null || !IsOnMap(x, y))
            return;
        if (m_TilePoint[x, y] is { } node)
            node.IsWall = isWall;
        else
            m_TilePoint[x, y] = new(x, y, isWall);
    }
}

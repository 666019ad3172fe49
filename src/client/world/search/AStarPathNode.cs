using AStar;

namespace Client;

/// <summary>A cell of the map as the path search sees it.</summary>
public class AStarPathNode(int x, int y, bool isWall) : IPathNode<object>
{
    public int X { get; set; } = x;
    public int Y { get; set; } = y;
    public bool IsWall { get; set; } = isWall;

    public virtual bool IsWalkable(object? inContext) => !IsWall || Singleton<MapLogic>.Instance.m_CurMapInfo is { isSelfNPCMode: true };
}

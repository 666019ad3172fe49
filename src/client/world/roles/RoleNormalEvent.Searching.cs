using AStar;

namespace Client;

// Ways are looked for in a square of cells round the figure, never on the whole map.
public partial class RoleNormalEvent
{
    public AStarPathNode?[,]? m_SearchGrid;
    public int m_SearchSize = 2 * MapLogic.m_SearchSize;

    private int m_SearchBorder => m_SearchSize / 2;

    /// <summary>Lays the square over the map. Its last column and its first and last row stay empty.</summary>
    public void MakeSearchGrid()
    {
        var (nodes, size, border) = (m_MapLogic.m_TilePoint!, m_SearchSize, m_SearchBorder);
        var (left, low) = ((int)m_curPos.X - border, (int)m_curPos.Y - border);
        m_SearchGrid = new AStarPathNode[size, size];
        var (lastX, lastY) = (Math.Min(size - 2, nodes.GetLength(0) - 1 - left), Math.Min(size - 2, nodes.GetLength(1) - 1 - low));
        for (var i = Math.Max(0, -left); i <= lastX; i++)
        {
            for (var j = Math.Max(1, -low); j <= lastY; j++)
                m_SearchGrid[i, j] = nodes[left + i, low + j];
        }
    }

    public AStarPoint CacleViewXY(int x, int y) => new(x + m_SearchBorder - (int)m_curPos.X, y + m_SearchBorder - (int)m_curPos.Y);

    /// <summary>The cells from here to there. Who ignores walls jumps where no way leads.</summary>
    public LinkedList<AStarPathNode>? GetSearchNodes(int toX, int toY)
    {
        MakeSearchGrid();
        var way = new SpatialAStar<AStarPathNode, object>(m_SearchGrid!).Search(new(m_SearchBorder, m_SearchBorder), CacleViewXY(toX, toY), null, IsFree);
        return way ?? (IsFree ? new([new(toX, toY, false)]) : null);
    }
}

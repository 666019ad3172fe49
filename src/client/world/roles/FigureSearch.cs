using AStar;

namespace Client;

/// <summary>Ways are looked for in a square of cells round the figure, never on the whole map.</summary>
public class FigureSearch(RoleNormalEvent figure) : FigurePart(figure)
{
    // One for all: figures look for their ways one after the other, and its maps are large.
    private static readonly SpatialAStar<AStarPathNode, object> _search =
        new(new AStarPathNode?[2 * MapLogic.m_SearchSize, 2 * MapLogic.m_SearchSize]);

    public static int Size => _search.Width;

    public static AStarPathNode?[,] Grid => _search.SearchSpace;

    /// <summary>From the figure to the edge of the square.</summary>
    public static int Reach => Size / 2;

    private Vector2 At => Figure.Walk.At;

    /// <summary>Lays the square over the map. Its last column and its first and last row stay empty.</summary>
    public void Lay()
    {
        var (nodes, left, low) = (Map.m_TilePoint!, (int)At.X - Reach, (int)At.Y - Reach);
        var (wide, high) = (nodes.GetLength(0), nodes.GetLength(1));
        var first = Math.Max(1, -low);
        var count = Math.Min(Size - 2, high - 1 - low) + 1 - first;
        Array.Clear(Grid);
        for (var i = Math.Max(0, -left); count > 0 && i <= Math.Min(Size - 2, wide - 1 - left); i++)
            Array.Copy(nodes, (left + i) * high + low + first, Grid, i * Size + first, count);
    }

    public AStarPoint InGrid(int x, int y) => new(x + Reach - (int)At.X, y + Reach - (int)At.Y);

    /// <summary>The cells from here to there. Who ignores walls jumps where no way leads.</summary>
    public LinkedList<AStarPathNode>? Way(int toX, int toY)
    {
        Lay();
        var isFree = Figure.Walk.IsFree;
        if (isFree)
            return Find(toX, toY, isFree) ?? new([new(toX, toY, false)]);

        // Past the ways to other maps, unless one of them is meant or nothing else leads there.
        var left = new List<(int X, int Y, AStarPathNode? Node)>();
        foreach (var warp in Common.m_Configs.MapWarp
            .Where(warp => warp.fMap == Record.map && (warp.fX, warp.fY) != (toX, toY)))
        {
            var (x, y) = (InGrid(warp.fX, warp.fY).X, InGrid(warp.fX, warp.fY).Y);
            if ((x, y) == (Reach, Reach) || x < 0 || y < 0 || x >= Size || y >= Size)
                continue;
            left.Add((x, y, Grid[x, y]));
            Grid[x, y] = null;
        }

        var way = Find(toX, toY, isFree);
        left.ForEach(cell => Grid[cell.X, cell.Y] = cell.Node);
        return way ?? (left.Count > 0 ? Find(toX, toY, isFree) : null);
    }

    private LinkedList<AStarPathNode>? Find(int toX, int toY, bool isFree) =>
        _search.Search(new(Reach, Reach), InGrid(toX, toY), null, isFree);
}

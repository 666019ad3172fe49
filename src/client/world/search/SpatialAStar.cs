/*
 * Runs an A* search over a grid in which a null cell is a gap. Search clears what the last run
 * left, queues the start, then keeps taking the front node of the queue and lets Reach record a
 * new or cheaper way to each neighbour that may be entered. It stops when the end comes out or
 * nothing is left, and m_CameFrom then leads back to the start. Sets, queue and nodes belong to
 * the instance, so it can run only one search at a time.
 */
namespace AStar;

public class AStarPoint
{
    public AStarPoint() { }
    public AStarPoint(int x, int y) => (X, Y) = (x, y);

    public int X { get; set; }
    public int Y { get; set; }
}

public interface IPathNode<TUserContext>
{
    bool IsWalkable(TUserContext? inContext);
}

/// <summary>Finds the shortest way over a grid with eight neighbours for each cell.</summary>
public partial class SpatialAStar<TPathNode, TUserContext> where TPathNode : class, IPathNode<TUserContext>
{
    private static readonly double SQRT_2 = Math.Sqrt(2);

    private readonly PathNode?[,] m_SearchSpace, m_CameFrom;
    private readonly OpenCloseMap m_ClosedSet, m_OpenSet, m_RuntimeGrid;
    private readonly PriorityQueue<PathNode> m_OrderedOpenSet = new(PathNode.Comparer);
    private TUserContext? _context;
    /// <summary>
    /// Raised before the first call of At, so a new node, whose number is 0, doesn't pass for one
    /// already visited.
    /// </summary>
    private int _search;

    public SpatialAStar(TPathNode?[,] inGrid)
    {
        SearchSpace = inGrid;
        Width = inGrid.GetLength(0);
        Height = inGrid.GetLength(1);
        (m_SearchSpace, m_CameFrom) = (new PathNode[Width, Height], new PathNode[Width, Height]);
        m_ClosedSet = new(Width, Height);
        m_OpenSet = new(Width, Height);
        m_RuntimeGrid = new(Width, Height);
    }

    public TPathNode?[,] SearchSpace { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>From the start to the end, both included, or nothing. Walls can be ignored, gaps in the grid can't.</summary>
    public LinkedList<TPathNode>? Search(AStarPoint inStartNode, AStarPoint inEndNode, TUserContext? inUserContext, bool allCanMove)
    {
        // The clearing, the context and the new number must come before At, which prepares nodes
        // with them. An earlier search may have returned with its sets still filled.
        Forget();
        (_context, _search) = (inUserContext, _search + 1);
        // A point outside the grid or on a gap gives null. The start isn't asked whether it is
        // open, so a way can begin on a wall; a different end on a wall is reached only with
        // allCanMove.
        if (At(inStartNode) is not { } start || At(inEndNode) is not { } end)
            return null;
        if (start == end)
            return new([start.UserContext!]);

        start.G = 0;
        start.F = start.H = Heuristic(start, end);
        m_OpenSet.Add(start);
        m_OrderedOpenSet.Push(start);
        m_RuntimeGrid.Add(start);
        while (!m_OpenSet.IsEmpty)
        {
            var x = m_OrderedOpenSet.Pop();
            // Checked on leaving the queue, not on first reach, since a cheaper way to the end may
            // turn up in between. The end differs from the start here, so it has a predecessor.
            if (x == end)
            {
                var path = ReconstructPath(m_CameFrom, m_CameFrom[end.X, end.Y]!);
                path.AddLast(end.UserContext!);
                return path;
            }

            m_OpenSet.Remove(x);
            m_ClosedSet.Add(x);
            foreach (var y in StoreNeighborNodes(x, allCanMove))
            {
                if (y != null && (allCanMove || y.IsOpen) && !m_ClosedSet.Contains(y))
                    Reach(y, x, end);
            }
        }

        return null;
    }

    public LinkedList<TPathNode> ReconstructPath(PathNode?[,] came_from, PathNode current)
    {
        var path = new LinkedList<TPathNode>();
        ReconstructPathRecursive(came_from, current, path);
        return path;
    }

    public void ReconstructPathRecursive(PathNode?[,] came_from, PathNode current, LinkedList<TPathNode> path)
    {
        // Goes back to the cell without a predecessor and adds on the return: if C came from B and
        // B from A, the list is A, B, C. The depth of the calls grows with the path.
        if (came_from[current.X, current.Y] is { } before)
            ReconstructPathRecursive(came_from, before, path);
        path.AddLast(current.UserContext!);
    }

    /// <summary>
    /// The straight line is never longer than the way over the grid: for 3 across and 1 up it is
    /// about 3.16, against 3.41 in steps.
    /// </summary>
    protected virtual double Heuristic(PathNode inStart, PathNode inEnd)
    {
        var (dx, dy) = (inStart.X - inEnd.X, inStart.Y - inEnd.Y);
        return Math.Sqrt(dx * dx + dy * dy);
    }

    /// <summary>
    /// Takes only neighbours: a sum of 2 is read as a diagonal, though two cells in a row would
    /// give it too.
    /// </summary>
    protected virtual double NeighborDistance(PathNode inStart, PathNode inEnd) =>
        (Math.Abs(inStart.X - inEnd.X) + Math.Abs(inStart.Y - inEnd.Y)) switch
        {
            0 => 0,
            1 => 1,
            2 => SQRT_2,
            _ => throw new ApplicationException("neighbours are never further apart"),
        };

    private void Forget()
    {
        m_ClosedSet.Clear();
        m_OpenSet.Clear();
        m_RuntimeGrid.Clear();
        m_OrderedOpenSet.Clear();
        Array.Clear(m_CameFrom);
    }

    private void Reach(PathNode node, PathNode from, PathNode end)
    {
        var cost = from.G + NeighborDistance(from, node);
        // On equal cost the way found first stays. A waiting cell with G 1.41 isn't changed by two
        // straight steps that cost 2.
        var isNew = !m_OpenSet.Contains(node);
        if (isNew)
            m_OpenSet.Add(node);
        else if (cost >= node.G)
            return;

        m_CameFrom[node.X, node.Y] = from;
        if (!m_RuntimeGrid.Contains(node))
            m_RuntimeGrid.Add(node);
        node.G = cost;
        node.H = Heuristic(node, end);
        node.F = node.G + node.H;
        if (isNew)
            m_OrderedOpenSet.Push(node);
        else
            m_OrderedOpenSet.Update(node);
    }

    private PathNode? At(AStarPoint p) => p.X >= 0 && p.Y >= 0 && p.X < Width && p.Y < Height ? At(p.X, p.Y) : null;

    /// <summary>The node of a cell, made when the search first comes there: most searches see a small part of the grid.</summary>
    private PathNode? At(int x, int y)
    {
        var node = m_SearchSpace[x, y];
        if (node?.Search == _search)
            return node;
        // The grid is read again in each search, so a cell replaced in between is picked up by the
        // kept node.
        if (SearchSpace[x, y] is not { } cell)
            return null;
        node ??= m_SearchSpace[x, y] = new(x, y, cell);
        node.Begin(_search, cell, _context);
        return node;
    }
}

/*
 * Supplies the grid search with its pieces: nodes that carry costs, maps that tell which cells are
 * in a set, and the list of a cell's neighbours. Search takes a cell from its queue,
 * StoreNeighborNodes fetches the cells around it through At, and At calls Begin on a node when a
 * search first meets it. Nodes outlive a search, so the search number in each tells whether its
 * state is current.
 */
namespace AStar;

public partial class SpatialAStar<TPathNode, TUserContext>
{
    // Filled anew for each cell that is left.
    private readonly List<PathNode?> _around = new(8);

    /// <summary>The neighbours of a cell, gaps included. A corner can be cut past one closed cell, not between two.</summary>
    protected List<PathNode?> StoreNeighborNodes(PathNode inAround, bool allCanMove)
    {
        var (x, y) = (inAround.X, inAround.Y);
        var (left, right, below, above) = (x > 0, x < Width - 1, y > 0, y < Height - 1);
        // The edge flags must be tested first, as At checks no bounds here. A gap counts as closed
        // even when walls are ignored.
        var isLeftOpen = left && IsOpen(x - 1, y, allCanMove);
        var isRightOpen = right && IsOpen(x + 1, y, allCanMove);
        var isBelowOpen = below && IsOpen(x, y - 1, allCanMove);
        var isAboveOpen = above && IsOpen(x, y + 1, allCanMove);

        // The list is shared between calls, so a caller must be done with it before the next one.
        _around.Clear();
        // From (2, 2), the cell (1, 1) is added if (1, 2) or (2, 1) is open. Whether (1, 1) itself
        // is open is left to Search.
        if (left && below && (isLeftOpen || isBelowOpen))
            _around.Add(At(x - 1, y - 1));
        if (below)
            _around.Add(At(x, y - 1));
        if (right && below && (isRightOpen || isBelowOpen))
            _around.Add(At(x + 1, y - 1));
        if (left)
            _around.Add(At(x - 1, y));
        if (right)
            _around.Add(At(x + 1, y));
        if (left && above && (isLeftOpen || isAboveOpen))
            _around.Add(At(x - 1, y + 1));
        if (above)
            _around.Add(At(x, y + 1));
        if (right && above && (isRightOpen || isAboveOpen))
            _around.Add(At(x + 1, y + 1));
        return _around;
    }

    private bool IsOpen(int x, int y, bool allCanMove) => At(x, y) is { } node && (allCanMove || node.IsOpen);

    /// <summary>A cell as a search sees it. The next search takes the same nodes.</summary>
    public class PathNode(int x, int y, TPathNode? user) : IPathNode<TUserContext>, IComparer<PathNode>, IIndexedObject
    {
        public static readonly PathNode Comparer = new(0, 0, null);

        public TPathNode? UserContext { get; private set; } = user;
        public double G { get; set; }
        public double H { get; set; }
        public double F { get; set; }
        public virtual int Index { get; set; }
        public int X { get; } = x;
        public int Y { get; } = y;

        /// <summary>The last search that came here, and whether it may go on.</summary>
        public int Search { get; private set; }
        public bool IsOpen { get; private set; }

        /// <summary>
        /// G, H and F keep the values of an earlier search; they are written anew before the node
        /// enters the queue.
        /// </summary>
        public void Begin(int search, TPathNode user, TUserContext? context)
        {
            (Search, UserContext) = (search, user);
            // Asked once per search and kept, so a wall that changes midway doesn't count until
            // the next search.
            IsOpen = user.IsWalkable(context);
        }

        public virtual bool IsWalkable(TUserContext? inContext) => UserContext!.IsWalkable(inContext);
        public virtual int Compare(PathNode? x, PathNode? y) => x!.F < y!.F ? -1 : x.F > y.F ? 1 : 0;
    }

    /// <summary>Which cells belong to a set.</summary>
    protected class OpenCloseMap(int width, int height)
    {
        private readonly PathNode?[,] m_Map = new PathNode[width, height];

        public int Width { get; } = width;
        public int Height { get; } = height;
        public int Count { get; private set; }
        public bool IsEmpty => Count == 0;

        public PathNode? this[int x, int y] => m_Map[x, y];
        public PathNode? this[PathNode node] => m_Map[node.X, node.Y];

        /// <summary>
        /// Counts without looking whether the cell is already in, so add it only while absent, or
        /// IsEmpty stays false after its removal.
        /// </summary>
        public void Add(PathNode node)
        {
            Count++;
            m_Map[node.X, node.Y] = node;
        }

        public void Remove(PathNode node)
        {
            Count--;
            m_Map[node.X, node.Y] = null;
        }

        public bool Contains(PathNode node) => m_Map[node.X, node.Y] != null;

        public void Clear()
        {
            Count = 0;
            Array.Clear(m_Map);
        }
    }
}

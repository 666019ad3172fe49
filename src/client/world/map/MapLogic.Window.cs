/*
 * Keeps tiles and buildings as objects only between MinX and MaxX and between MinY and MaxY of the
 * current map. FindVertex works out these bounds and four quarters from the figure's cell and the
 * window size; InitMapMesh builds the quarters, so it has to come second. Follow compares the
 * figure's cell with the last one: a step of at most one cell goes to MapMove, which shifts the
 * edges, and a longer way to Jump, which sets the rectangle anew.
 */
namespace Client;

// The rectangle of cells that exists as objects, and how it follows the player's figure.
public partial class MapLogic
{
    // Its four quarters at the start; all of them hold the figure's cell.
    public int m_UpFromX, m_UpFromY, m_UpToX, m_UpToY, m_LeftFromX, m_LeftFromY, m_LeftToX, m_LeftToY;
    public int m_RightFromX, m_RightFromY, m_RightToX, m_RightToY, m_BottomFromX, m_BottomFromY, m_BottomToX, m_BottomToY;

    /// <summary>
    /// The cell the rectangle was last fitted to; Follow measures the next step from it.
    /// </summary>
    private (int X, int Y) _middle;

    public void FindVertex(int roleX, int roleY)
    {
        _middle = (roleX, roleY);
        var map = m_CurMapInfo!;
        var screen = App.WindowSize;
        var (reachX, reachY) = (Reach((int)screen.X, 2 * (int)m_TileX), Reach((int)screen.Y, 2 * (int)m_TileY));
        map.MaxX = Math.Min(roleX + reachX, map.width - 1);
        map.MinX = Math.Max(roleX - reachX, 0);
        map.MinY = Math.Max(roleY - reachY, 0);
        map.MaxY = Math.Min(roleY + reachY, map.height - 1);

        // In each quarter x falls from From to To while y rises, as Build runs; turned round, its
        // loops would make nothing.
        m_UpFromX = map.MaxX;
        m_UpToX = roleX;
        m_UpFromY = map.MinY;
        m_UpToY = roleY;
        m_LeftFromX = roleX;
        m_LeftToX = map.MinX;
        m_LeftFromY = map.MinY;
        m_LeftToY = roleY;
        m_RightFromX = map.MaxX;
        m_RightToX = roleX;
        m_RightFromY = roleY;
        m_RightToY = map.MaxY;
        m_BottomFromX = roleX;
        m_BottomToX = map.MinX;
        m_BottomFromY = roleY;
        m_BottomToY = map.MaxY;
    }

    public void InitMapMesh()
    {
        Build(m_UpFromX, m_UpToX, m_UpFromY, m_UpToY);
        Build(m_LeftFromX, m_LeftToX, m_LeftFromY, m_LeftToY);
        Build(m_RightFromX, m_RightToX, m_RightFromY, m_RightToY);
        Build(m_BottomFromX, m_BottomToX, m_BottomFromY, m_BottomToY);
    }

    /// <summary>The figure has stepped to another cell: builds what lies ahead and removes what is far behind.</summary>
    public void MapMove(int xoffset, int yoffset, int roleX, int roleY)
    {
        if (m_isCleaning || m_CurMapInfo is not { mapTile: not null } map)
            return;

        _middle = (roleX, roleY);
        if (xoffset != 0)
        {
            var trims = Shift(xoffset, roleX, map.MinX, map.MaxX, map.width, map.MinY, map.MaxY, alongX: true);
            Bounds(xoffset, trims, map.width, ref map.MinX, ref map.MaxX);
        }

        if (yoffset != 0)
        {
            // Reads MinX and MaxX after Bounds has moved them, so a diagonal step also fills the
            // corner ahead.
            var trims = Shift(yoffset, roleY, map.MinY, map.MaxY, map.height, map.MinX, map.MaxX, alongX: false);
            Bounds(yoffset, trims, map.height, ref map.MinY, ref map.MaxY);
        }
    }

    /// <summary>The figure has been put on a cell of the same map without walking there.</summary>
    public void Follow(int roleX, int roleY)
    {
        if (!m_readMapOk || Singleton<Role>.Instance.isTransfering)
            return;
        var (x, y) = (roleX - _middle.X, roleY - _middle.Y);
        if (Math.Abs(x) <= 1 && Math.Abs(y) <= 1)
            MapMove(x, y, roleX, roleY);
        else
            Jump(roleX, roleY);
    }

    /// <summary>Moved by more than a step, the rectangle would lose what lies round the figure's new cell.</summary>
    private void Jump(int roleX, int roleY)
    {
        FindVertex(roleX, roleY);
        // The bounds are already the new ones here, and ToList ends the walk over the dictionaries
        // before the first deletion can change them.
        foreach (var (x, y) in CellsOf(m_TileGameObject).Where(IsOutside).ToList())
            DeleteTile(x, y, true);
        foreach (var (x, y) in CellsOf(m_BuildingGameObject).Where(IsOutside).ToList())
            DeleteBuilding(x, y, true);
        InitMapMesh();

        bool IsOutside((int X, int Y) cell) => m_CurMapInfo is { } map
            && (cell.X < map.MinX || cell.X > map.MaxX || cell.Y < map.MinY || cell.Y > map.MaxY);
    }

    private static IEnumerable<(int X, int Y)> CellsOf<T>(Dictionary<int, Dictionary<int, T>> cells) =>
        cells.SelectMany(column => column.Value.Keys, (column, y) => (column.Key, y));

    /// <summary>
    /// Half the screen in cells, rounded up, plus the margin: a screen of 1000 and a cell of 64
    /// give (500 + 63) / 64 = 8, so 38 with a margin of 30.
    /// </summary>
    private int Reach(int screen, int cell) => m_OutTileCheck + (screen / 2 + cell - 1) / cell;

    private void Build(int fromX, int toX, int fromY, int toY)
    {
        for (var x = fromX; x >= toX; x--)
        {
            for (var y = fromY; y <= toY; y++)
            {
                // The quarters share the figure's row and column, so those cells are asked for
                // more than once, and after a jump so are cells that stayed.
                NewTile(x, y, false);
                NewBuilding(x, y);
            }
        }
    }

    /// <summary>Moves the window line by line; true if the lines behind went away.</summary>
    private bool Shift(int offset, int role, int min, int max, int size, int from, int to, bool alongX)
    {
        var step = Math.Sign(offset);
        var (front, back) = step > 0 ? (max, min) : (min, max);
        // The role is already on its new cell. Near the map's border the edge behind stays: with a
        // margin of 30 and min 0, a step to 11 trims nothing, a step to 31 does.
        var trims = Math.Abs(role - back) > m_OutTileCheck;
        for (var moved = 0; moved != offset;)
        {
            if (trims)
            {
                for (var i = from; i <= to; i++)
                {
                    var (x, y) = alongX ? (back + moved, i) : (i, back + moved);
                    DeleteTile(x, y, true);
                    DeleteBuilding(x, y, true);
                }
            }

            // Lines behind go before this advance and lines ahead come after it: with edges 12 and
            // 88, a trimming step of 1 deletes 12 and builds 89.
            moved += step;
            if (front + moved < 0 || front + moved >= size)
                continue;
            for (var i = from; i <= to; i++)
            {
                var (x, y) = alongX ? (front + moved, i) : (i, front + moved);
                NewTile(x, y, false);
                NewBuilding(x, y);
            }
        }

        return trims;
    }

    private static void Bounds(int offset, bool trims, int size, ref int min, ref int max)
    {
        // The edge ahead moves up to the map's border; the one behind moves only if Shift deleted
        // its lines, or the bounds would no longer match the objects.
        if (offset > 0 || trims)
            max = Math.Min(max + offset, size - 1);
        if (offset < 0 || trims)
            min = Math.Max(min + offset, 0);
    }
}

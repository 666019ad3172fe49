using System.Buffers.Binary;

namespace Server;

/// <summary>Where one can walk on a map, as its file and the rows of its pictures say.</summary>
public sealed class Ground
{
    private const int SizeAt = 40, CellsAt = 44, FirstPicture = 100, LargestNook = 15;

    /// <summary>From where a tree or a house rises before a cell.</summary>
    private static readonly (int X, int Y)[] _before = [(0, 1), (-1, 0), (-1, 1), (-1, 2), (-2, 1), (-2, 2)];

    private readonly bool[,] _open;

    public Ground(ReadOnlySpan<byte> file, Configs tables)
    {
        var (width, height) = (Number(file, SizeAt), Number(file, SizeAt + 2));
        _open = new bool[width, height];
        for (var i = 0; i < width * height; i++)
            _open[i % width, i / width] = tables.GetMapOffsetByID(Number(file, CellsAt + 2 * i)) is { walkable: not 0 };
        for (var i = 0; i < width * height; i++)
        {
            var id = Number(file, CellsAt + 2 * (width * height + i));
            if (id >= FirstPicture && tables.GetMapOffsetByID(id) is { walkable: 0 } building)
                Close(i % width, i / width, building);
        }
    }

    public int Width => _open.GetLength(0);
    public int Height => _open.GetLength(1);

    public bool IsOpen(long x, long y) => Holds(x, y) && _open[x, y];
    public bool Holds(long x, long y) => x >= 0 && y >= 0 && x < Width && y < Height;

    /// <summary>Whether nothing that stands on the map hides a cell.</summary>
    public bool IsInView(long x, long y) => Array.TrueForAll(_before, near => IsOpen(x + near.X, y + near.Y));

    /// <summary>Whether a cell is walled in with a few others, so that nobody gets away on foot.</summary>
    public bool IsNook(long x, long y) => Around(x, y).Take(LargestNook + 1).Count() <= LargestNook;

    /// <summary>Whatever can be reached on foot, the nearest first.</summary>
    internal IEnumerable<(long X, long Y)> Around(long x, long y)
    {
        var reached = new HashSet<(long X, long Y)> { (x, y) };
        var next = new Queue<(long X, long Y)>(reached);
        while (next.TryDequeue(out var at))
        {
            yield return at;
            foreach (var cell in StepsFrom(at).Where(reached.Add))
                next.Enqueue(cell);
        }
    }

    /// <summary>Nobody slips between two corners.</summary>
    private IEnumerable<(long X, long Y)> StepsFrom((long X, long Y) at)
    {
        foreach (var (dx, dy) in new[] { (1, 0), (0, 1), (-1, 0), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1) })
        {
            if (IsOpen(at.X + dx, at.Y + dy) && (dx == 0 || dy == 0 || IsOpen(at.X + dx, at.Y) && IsOpen(at.X, at.Y + dy)))
                yield return (at.X + dx, at.Y + dy);
        }
    }

    /// <summary>The cells from one to another without the first; none if there is no way within some distance.</summary>
    public List<(long X, long Y)>? Way((long X, long Y) from, (long X, long Y) to, int farthest = 40)
    {
        var before = new Dictionary<(long X, long Y), (long X, long Y)> { [from] = from };
        var next = new Queue<(long X, long Y)>([from]);
        while (next.TryDequeue(out var at) && at != to)
        {
            foreach (var cell in StepsFrom(at))
            {
                if (Math.Abs(cell.X - from.X) <= farthest && Math.Abs(cell.Y - from.Y) <= farthest && before.TryAdd(cell, at))
                    next.Enqueue(cell);
            }
        }

        if (!before.ContainsKey(to))
            return null;
        var way = new List<(long X, long Y)>();
        for (var at = to; at != from; at = before[at])
            way.Add(at);
        way.Reverse();
        return way;
    }

    internal void Close(long x, long y)
    {
        if (Holds(x, y))
            _open[x, y] = false;
    }

    private void Close(int x, int y, MapOffsetDefine building)
    {
        for (var i = 0; i < building.xland; i++)
        {
            for (var j = 0; j < building.yland; j++)
                Close(x + i, y - j);
        }
    }

    private static int Number(ReadOnlySpan<byte> file, int at) => BinaryPrimitives.ReadUInt16BigEndian(file[at..]);
}

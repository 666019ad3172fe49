namespace Server;

// Where and when everything happens.
public sealed partial class World
{
    private readonly Dictionary<long, Ground?> _grounds = [];

    /// <summary>The tables of the sample world; without them there are neither people nor ways between maps.</summary>
    public Configs Tables = new();

    /// <summary>The files of the maps, by the map's number.</summary>
    public Func<long, byte[]?> MapFile = _ => null;

    /// <summary>Where this server answers to HTTP, with a slash at the end.</summary>
    public string? Address;

    public Ground? GroundOf(long map)
    {
        if (!_grounds.TryGetValue(map, out var ground))
        {
            var data = Tables.GetMapChangeByID(map)?.changeId is >= 1 and var other ? other : map;
            ground = _grounds[map] = MapFile(data) is { } file ? new(file, Tables) : null;
            Tables.GetMapNameByID((int)map)?.banPos.ForEach(cell => ground?.Close(cell.x, cell.y));
        }

        return ground;
    }

    internal static RoleAttr.RolePos Cell(long x, long y) => new() { x = x, y = y, z = 0 };
}

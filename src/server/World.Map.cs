namespace Server;

// Walking, warps and journeys, and who is told of them.
public sealed partial class World
{
    internal readonly Dictionary<long, Ground?> _grounds = [];

    /// <summary>The tables of the sample world; without them there are neither people nor ways between maps.</summary>
    public Configs? Tables;

    /// <summary>The files of the maps, by the map's number.</summary>
    public Func<long, byte[]?> MapFile = _ => null;

    public Ground? GroundOf(long map)
    {
        if (!_grounds.TryGetValue(map, out var ground))
        {
            var data = Tables?.GetMapChangeByID(map, null)?.changeId is >= 1 and var other ? other : map;
            ground = _grounds[map] = Tables != null && MapFile(data) is { } file ? new(file, Tables) : null;
        }

        return ground;
    }

    /// <summary>Lets time go by: walks go on, and people of the sample world stroll.</summary>
    public void Pass(double seconds)
    {
        foreach (var player in Players.Values.Where(p => p.Online && p.Walk.IsUnderWay).ToList())
        {
            var left = player.Role.nowPos;
            foreach (var cell in player.Walk.Pass(seconds))
            {
                Follow(player, left);
                left = player.Role.nowPos;
                if (Meets(player, cell))
                    break;
            }

            if (!player.Walk.IsUnderWay)
                Settle(player);
        }

        Stroll(seconds);
        PassStrays(seconds);
        PassBattles(seconds);
        PassFamilies(seconds);
        PassWar(seconds);
        PassMarket(seconds);
        PassMelee();
        PassPost(seconds);
        foreach (var topic in _topics)
            topic.Pass(seconds);
    }

    /// <summary>Puts a role somewhere else; its client changes the map by itself.</summary>
    public void Travel(Player player, long map, long x, long y)
    {
        player.Show(new() { rid = player.Role.rid, aoiDelete = true, aoiDelMap = player.Role.map });
        player.Walk.Stop();
        (player.Role.map, player.Role.nowPos, player.Role.targetPos) = (map, Cell(x, y), Cell(x, y));
        player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = player.Role.rid, map = map, nowPos = Cell(x, y), targetPos = Cell(x, y), isWarp = true } });
        player.Send(Around(player));
        player.Show(player.Role);
        CallFollowers(player);
    }

    internal static IEnumerable<SprotoTypeBase> Walk(Player player, Role_RoleWalk.request q)
    {
        var (role, ground) = (player.Role, player.World.GroundOf(player.Role.map));
        if (q.walkPath is not [.., var end] || q.map != role.map || role.status != (long)RoleStatus.NORMAL || q.walkPath.Any(c => ground?.Holds(c.x, c.y) == false))
            return [];

        player.Walk.Set(q.walkPath.Select(c => (c.x, c.y)));
        (role.targetPos, role.dir) = (Cell(end.x, end.y), q.dir);
        player.Show(new() { rid = role.rid, targetPos = role.targetPos, dir = q.dir });
        return [];
    }

    internal static IEnumerable<SprotoTypeBase> Turn(Player player, Role_RoleDirChange.request q)
    {
        player.Role.dir = q.dir;
        player.Show(new() { rid = player.Role.rid, dir = q.dir });
        return [];
    }

    internal static IEnumerable<SprotoTypeBase> Warp(Player player, Role_RoleWarp.request q)
    {
        var way = player.World.Tables?.GetMapWarpByID(q.map * 1_000_000 + q.x * 1000 + q.y, null);
        var isOpen = way is { isNotUse: false } && q.map == player.Role.map && player.Role.status == (long)RoleStatus.NORMAL && player.Walk.Reaches((q.x, q.y));
        yield return new Role_RoleWarp.response { isOK = isOpen };
        if (isOpen)
            player.World.Travel(player, way!.tMap, way.tX, way.tY);
    }

    internal static IEnumerable<SprotoTypeBase> Navigate(Player player, Task_RequestNavigate.request q) =>
        [new Task_RequestNavigate.response { isOK = player.World.Carry(player, q.map, q.x, q.y) }];

    internal static IEnumerable<SprotoTypeBase> Dig(Player player, Role_DigTreasure.request q) =>
        [new Role_DigTreasure.response { isOK = player.World.Carry(player, q.map, q.x, q.y) }];

    internal bool Carry(Player player, long map, long x, long y)
    {
        if (player.Role.status != (long)RoleStatus.NORMAL || GroundOf(map)?.Holds(x, y) != true)
            return false;
        Travel(player, map, x, y);
        return true;
    }

    internal static RoleAttr.RolePos Cell(long x, long y) => new() { x = x, y = y, z = 0 };
}

namespace Server;

/// <summary>Walking, warps and journeys, and who is told of them.</summary>
public sealed partial class Walking(World world) : Topic(world)
{
    internal override void Pass(double seconds)
    {
        // Clients may be set to a faster clock.
        if (Tables.GetConfig().normalSpeed is > 0 and var pace)
            seconds *= pace;
        foreach (var player in Players.Values.Where(p => p.Online && p.Walk.IsUnderWay).ToList())
        {
            var left = player.Role.nowPos;
            foreach (var cell in player.Walk.Pass(seconds))
            {
                Teams.Follow(player, left);
                left = player.Role.nowPos;
                if (World.Wild.Meets(player, cell))
                    break;
            }

            if (!player.Walk.IsUnderWay)
                Teams.Settle(player);
        }
    }

    /// <summary>Puts a role somewhere else; its client changes the map by itself.</summary>
    public void Travel(Player player, long map, long x, long y)
    {
        // Whoever is led away would only see the table vanish, and the other one think that he has cancelled.
        player.Trade?.BreakOff();
        player.Show(new() { rid = player.Role.rid, aoiDelete = true, aoiDelMap = player.Role.map });
        if (map != player.Role.map)
            player.BeforeWatch = default;
        player.Role.map = map;
        player.Walk.SetDown(World.Cell(x, y));
        player.TellSelf(new() { map = map, nowPos = World.Cell(x, y), targetPos = World.Cell(x, y), isWarp = true });
        player.Send(World.People.Around(player));
        player.Show(player.Role);
        World.Wars.TellWar(player);
        World.Teams.PartFromLeader(player);
        World.Teams.CallFollowers(player, areWithHim: true);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Walk(Player player, Role_RoleWalk.request q)
    {
        var role = player.Role;
        // Whoever follows tells with a single cell where he stopped, and goes on from there behind his leader.
        if (q.walkPath is not [.., var end] || q.map != role.map || !IsFree(player)
            || player.IsFollowing && (q.walkPath.Count == 1 || Teams.IsBeside(player, end.x, end.y)))
            return [];

        if (player.IsFollowing || !player.Walk.TurnTo([.. q.walkPath.Select(c => (c.x, c.y))], World.GroundOf(role.map)))
        {
            // The client draws the role somewhere else, or let it set out just before a leader took it along.
            Travel(player, role.map, role.nowPos.x, role.nowPos.y);
            return [];
        }

        role.dir = q.dir;
        player.Show(new() { rid = role.rid, targetPos = role.targetPos, dir = q.dir });
        if (!player.Walk.IsUnderWay)
            Teams.Settle(player);                                          // stopped right where he is
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Turn(Player player, Role_RoleDirChange.request q)
    {
        if (q.dir is >= (long)DirEnum.DOWN and < (long)DirEnum.MAX)
        {
            player.Role.dir = q.dir;
            player.Show(new() { rid = player.Role.rid, dir = q.dir });
        }

        return [];
    }

    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> Warp(Player player, Role_RoleWarp.request q)
    {
        var way = WayAt(q.map, q.x, q.y);
        var isOpen = way != null && q.map == player.Role.map && player.Walk.Reaches((q.x, q.y));
        yield return new Role_RoleWarp.response { isOK = isOpen };
        if (isOpen)
            Travel(player, way!.tMap, way.tX, way.tY);
    }

    /// <summary>The way to another map that begins on a cell.</summary>
    internal MapWarpDefine? WayAt(long map, long x, long y) =>
        Tables.GetMapWarpByID(map * 1_000_000 + x * 1000 + y) is { isNotUse: false } way ? way : null;

    /// <summary>To where the task leads; the client walks from stop to stop as far as it can.</summary>
    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> Navigate(Player player, Task_RequestNavigate.request q)
    {
        var isStop = player.Tasks.ContainsKey(q.taskId)
            && Tables.GetTaskByID(q.taskId)?.taskNavigate.OrEmpty().Exists(stop => (stop.map, stop.x, stop.y) == (q.map, q.x, q.y))
                == true;
        return Follow(player, q.map, q.x, q.y, isStop, isOK => new Task_RequestNavigate.response { isOK = isOK });
    }

    [Rule(Needs.Peace | Needs.OwnWay)]
    internal IEnumerable<SprotoTypeBase> Dig(Player player, Role_DigTreasure.request q)
    {
        var isStop = player.Items.Values.Any(item => item.digTreasure == q.ID && item.itemStorge == (long)ItemStorge.BAG)
            && Tables.GetDigTreasureByID(q.ID)?.taskNavigate.OrEmpty()
                .Exists(stop => (stop.map, stop.x, stop.y) == (q.map, q.x, q.y)) == true;
        return Follow(player, q.map, q.x, q.y, isStop, isOK => new Role_DigTreasure.response { isOK = isOK });
    }

    private IEnumerable<SprotoTypeBase> Follow(Player player, long map, long x, long y, bool isStop, Func<bool, SprotoTypeBase> answer)
    {
        var isOK = isStop && MaySetOut(player) && Carry(player, map, x, y);
        if (!isOK)
            yield return Tell(TextId.NotAllowedThere);
        yield return answer(isOK);
    }

    /// <summary>Some maps are left on foot only.</summary>
    internal bool MaySetOut(Player player) =>
        Tables.GetTeamCountLimitByID((int)player.Role.map) is not { noTaskNavigate: true };

    internal bool Carry(Player player, long map, long x, long y)
    {
        if (player.Role.status != (long)RoleStatus.NORMAL || World.GroundOf(map)?.Holds(x, y) != true)
            return false;
        Travel(player, map, x, y);
        return true;
    }
}

/*
 * Stores how a role wants its free points spread and spends them accordingly. Set checks the whole
 * request first, lets the asking role take it, then passes it on to that player's other roles if
 * they are to share it, and calls Spend for each role reached. Spend works out new totals from a
 * plan or from advice and hands them to World.Character.
 */
namespace Server;

/// <summary>Spends the points of roles that have been told how.</summary>
internal sealed class Points(World world) : Topic(world)
{
    /// <summary>
    /// Type 0 is accepted too, and makes Spend do nothing.
    /// </summary>
    private const long Own = 1, Recommended = 2;
    private const int Attributes = 4, Most = 999;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_AutoRolePointSet.request q)
    {
        // A field that was not sent counts as right. One wrong field refuses the whole request
        // before anything is stored.
        var isOK = (!q.HasAutoPointDiyList || IsPlan(q.autoPointDiyList))
            && (!q.HasAutoSetPointType || q.autoSetPointType is >= 0 and <= Recommended);
        if (isOK)
        {
            // This must come before the loop, which reads flag, type and plan from this role and
            // not from the request.
            player.Role.Take(q);
            // All roles hear that they go their own ways again, and keep their last plan.
            foreach (var one in q.HasAllRoleSetFlg || player.Role.allRoleSetFlg ? World.Roles.Of(player).ToList() : [player])
            {
                var change = new RoleAttr { rid = one.Role.rid, allRoleSetFlg = player.Role.allRoleSetFlg };
                // When sharing has just ended, the other roles get only the flag.
                if (one == player || player.Role.allRoleSetFlg)
                    change.autoSetPointType = player.Role.autoSetPointType;
                // Rows are copied for each role, so that no two roles hold the same row objects.
                if (change.HasAutoSetPointType && player.Role.autoPointDiyList is { } plan)
                    change.autoPointDiyList = plan.Values.ToDictionary(row => row.type,
                        row => new diyPointListInfo { type = row.type, sort = row.sort, value = row.value });
                one.Role.Take(change);
                one.Send(new Role_RoleInfo.request { roleAttr = change });
                // Spend reads the type and plan that the role has just taken.
                Spend(one);
            }
        }

        yield return new WaiGua_AutoRolePointSet.response { isOK = isOK };
    }

    internal void Spend(Player player)
    {
        var (role, free) = (player.Role, player.Role.potentialPoint);
        // The order matters: a row of type 1 to 4 means the entry at type - 1.
        long[] now = [role.vitality, role.strength, role.stamina, role.speed];
        if (role.autoSetPointType == Own)
        {
            foreach (var row in role.autoPointDiyList.OrEmpty().Values.OrderBy(row => row.sort))
            {
                // A row's value is the total to reach, not an amount to add. With 10 free, a
                // target of 15 from 8 takes 7; the next row, 20 from 12, gets the remaining 3. A
                // target already passed takes 0.
                var part = Math.Clamp(row.value - now[row.type - 1], 0, free);
                (now[row.type - 1], free) = (now[row.type - 1] + part, free - part);
            }
        }
        else if (role.autoSetPointType == Recommended)
        {
            now = [.. now.Zip(RolePoints.Advise(free, role.speed, spent: now.Sum()), (value, part) => value + part)];
        }

        // SetPoints gets new totals, and is called only if at least one point was placed.
        if (now.Sum() > role.vitality + role.strength + role.stamina + role.speed)
            World.Character.SetPoints(player, now[0], now[1], now[2], now[3]);
    }

    /// <summary>
    /// Types and sorts must each be exactly 1 to 4 without repeats, because Spend uses the type as
    /// an index and the sort as the order of filling.
    /// </summary>
    private static bool IsPlan(Dictionary<long, diyPointListInfo>? plan) => plan is { Count: Attributes }
        && plan.All(row => row.Key == row.Value.type && row.Value.value is >= 0 and <= Most)
        && plan.Keys.Order().SequenceEqual([1, 2, 3, 4]) && plan.Values.Select(row => row.sort).Order().SequenceEqual([1, 2, 3, 4]);
}

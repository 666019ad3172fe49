/*
 * Requests to make a role, delete one or list the servers are answered here for the account behind
 * the player. World.Accounts does the work, and these methods turn its results into messages and
 * responses. Where there is no account, creating and deleting are refused and the list of areas is
 * empty.
 */
using Area = SprotoType.System_ServerList.response.AreaList;
using Server_ = SprotoType.System_ServerList.response.ServerList;
using Listed = SprotoType.System_ServerList.response.RoleListInfo;

namespace Server;

// Roles of the account, made and removed from within the game.
internal sealed partial class Roles
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> Create(Player player, Role_RoleCreate.request q)
    {
        const int done = 1, noPlace = 4;
        // Without an account this gives (4, 0), which the player is told as a lack of places.
        var (result, rid) = World.Accounts.Of(player) is not { } account ? (noPlace, 0)
            : World.Accounts.CreateRole(account, new RoleAttr().Take(q));
        // The message comes in addition: the response follows in either case.
        if (result != done)
            yield return Tell(result == noPlace ? TextId.NoFreeRolePlace : TextId.NameTakenOrForbidden);
        yield return new Role_RoleCreate.response { rid = rid };
    }

    /// <summary>A role that is being played stays.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Delete(Player player, System_DeleteRole.request q)
    {
        const long refused = 1;
        var account = World.Accounts.Of(player);
        // The pattern fails for a missing role too, so an unknown number is refused like a role
        // that is online.
        var error = account == null || Players.GetValueOrDefault(q.rid) is not { Online: false } ? refused
            : World.Accounts.DeleteRole(account, q.rid);
        // The areas are read after the deletion, so the list shows what is left.
        yield return new System_DeleteRole.response
        {
            gameNode = Accounts.Node,
            rid = q.rid,
            errorNo = error,
            areaList = account == null ? [] : World.Accounts.Areas(account),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListServers(Player player, System_ServerList.request q)
    {
        var areas = World.Accounts.Of(player) is { } account ? World.Accounts.Areas(account) : [];
        yield return new System_ServerList.response
        {
            areaList = [.. areas.Select(area => new Area
            {
                areaName = area.areaName,
                serverList = [.. area.serverList.OrEmpty().Select(server =>
                {
                    // Take copies only fields that agree in name and type; the roles are therefore
                    // converted one by one.
                    var listed = new Server_().Take(server);
                    listed.roleList = [.. server.roleList.OrEmpty().Select(role => new Listed().Take(role))];
                    return listed;
                })],
            })],
        };
    }
}

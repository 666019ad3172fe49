/*
 * Keeps the lists of players whom the user has shut out in step with the server, and passes
 * challenges on to AskForBattle. Role.blackRid holds the bare numbers and Role.blackRidList the
 * entries; both belong to the class Role, not to one role, and every change must touch both.
 */
namespace Client;

// Other players: whom the player doesn't want to hear, and who challenges him.
public partial class RoleLogic
{
    [Handles]
    public MessageRouteArg? OnSendBlackListRequest(Role_SendBlackList.request message, long rid)
    {
        // A filled list replaces the old one. An empty or missing one changes nothing here.
        if (message.blackList is { Count: > 0 } list)
        {
            Role.ClearBlackList();
            Role.blackRidList = list;
            Role.blackRid.AddRange(list.Select(b => b.rid));
        }

        // A negative headId marks an entry to take out; any other is added unless its rid is
        // already there.
        if (message.blackone is { headId: < 0 } removed)
        {
            Role.blackRid.Remove(removed.rid);
            Role.blackRidList.RemoveAll(b => b.rid == removed.rid);
        }
        else if (message.blackone is { } added && !Role.blackRid.Contains(added.rid))
        {
            Role.blackRid.Add(added.rid);
            Role.blackRidList.Add(added);
        }

        return null;
    }

    [Handles]
    public MessageRouteArg? OnBattlePvPRequest(Battle_BattlePvPRequest.request challenge, long rid)
    {
        if (Role.IsTold(challenge, rid, challenge.name))
            AskForBattle(challenge.requestRid, challenge.name, rid);
        return null;
    }

    public partial void AskForBattle(long challenger, string? name, long rid);
}

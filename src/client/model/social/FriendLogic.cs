/*
 * Keeps for each role the friends and the open applications the server reports, and tells whether
 * somebody may still be asked. Both friend handlers change the dictionaries of the role named by
 * rid in place and return null, so MessageDispatch.Take goes on with an empty argument that
 * carries only the rid.
 */
namespace Client;

/// <summary>The friends of one role, and who would like to be one.</summary>
public class Friend : MultiSingleton
{
    public Dictionary<long, RoleAttr> m_FirendList = [], m_FirendApplyList = [];

    /// <summary>Whether somebody can be asked to be one: not the player himself, nor whom he has blocked.</summary>
    public bool MayAsk(long rid) => m_FirendList.Values.All(friend => friend.rid != rid)
        && !Role.IsMine(rid) && !Role.blackRidList.Exists(blocked => blocked.rid == rid);
}

public partial class FriendLogic
{
    [Handles]
    public MessageRouteArg? OnFriendInfoResponse(Friend_FriendInfo.request told, long rid)
    {
        var friends = MultiDataMgr<Friend>.GetEx(rid).m_FirendList;
        foreach (var (id, friend) in told.friendInfos.OrEmpty())
        {
            // A message holds changes, not the whole list, so friends it doesn't mention stay.
            if (friend.delFlag)
                friends.Remove(id);
            else
                friends[id] = friend;
        }

        return null;
    }

    [Handles]
    public MessageRouteArg? OnFriendAddApplyResponse(Friend_FriendAddApply.request message, long rid)
    {
        var waiting = MultiDataMgr<Friend>.GetEx(rid).m_FirendApplyList;
        if (message.isCleanAll)
        {
            waiting.Clear();
            return null;
        }

        foreach (var (id, applicant) in message.friendApplys.OrEmpty())
        {
            // A repeated application keeps the entry that came first, whereas a friend sent again
            // replaces the old one.
            if (message.isDelete)
                waiting.Remove(id);
            else
                waiting.TryAdd(id, applicant);
        }

        return null;
    }
}

public partial class DungeoLogic
{
    [Handles]
    public MessageRouteArg? OnRequestRewardResponse(Dungeo_RequestReward.response answer, long rid) =>
        new() { dungeoReward = answer };
}

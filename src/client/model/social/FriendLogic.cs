namespace Client;

/// <summary>The friends of one role, and who would like to be one.</summary>
public class Friend : MultiSingleton
{
    public Dictionary<long, RoleAttr> m_FirendList = [], m_FirendApplyList = [];
}

public partial class FriendLogic
{
    public MessageRouteArg? OnFriendInfoResponse(SprotoTypeBase msg, long rid)
    {
        var friends = MultiDataMgr<Friend>.GetEx(rid).m_FirendList;
        foreach (var (id, friend) in ((Friend_FriendInfo.request)msg).friendInfos.OrEmpty())
        {
            if (friend.delFlag)
                friends.Remove(id);
            else
                friends[id] = friend;
        }

        return null;
    }

    public MessageRouteArg? OnFriendAddApplyResponse(SprotoTypeBase msg, long rid)
    {
        var (message, waiting) = ((Friend_FriendAddApply.request)msg, MultiDataMgr<Friend>.GetEx(rid).m_FirendApplyList);
        if (message.isCleanAll)
        {
            waiting.Clear();
            return null;
        }

        foreach (var (id, applicant) in message.friendApplys.OrEmpty())
        {
            if (message.isDelete)
                waiting.Remove(id);
            else
                waiting.TryAdd(id, applicant);
        }

        return null;
    }
}

public class DungeoLogic
{
    public MessageRouteArg? OnFinishDungeoResponse(SprotoTypeBase msg, long rid) => null;
    public MessageRouteArg? OnRequestRewardResponse(SprotoTypeBase msg, long rid) =>
        new() { dungeoReward = (Dungeo_RequestReward.response)msg };
}

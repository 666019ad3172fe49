/*
 * Holds the chat lists and the player's drafts; lines from friends lie with the role instead.
 */
namespace Client;

public partial class NetDataManager
{
    public readonly List<ChatMsgInfo> m_ChatList = [];
    public readonly Dictionary<ChannelType, List<ChatMsgInfo>> m_ChatListData = [];

    /// <summary>What the player has begun to say.</summary>
    public string Begun = "";

    /// <summary>The letters that he has begun, by the accounts that they are for.</summary>
    public readonly Dictionary<long, string> BegunLetters = [];

    /// <summary>
    /// Counts through the enum, so a channel outside MAP to Local gets no list. Lists already there
    /// are kept.
    /// </summary>
    public void initChatListData()
    {
        for (var channel = ChannelType.MAP; channel <= ChannelType.Local; channel++)
            m_ChatListData.TryAdd(channel, []);
    }

    /// <summary>
    /// Channels keep their emptied lists, so initChatListData needn't run again.
    /// </summary>
    public void recyleAllChatData()
    {
        Begun = "";
        BegunLetters.Clear();
        m_ChatList.Clear();
        foreach (var list in m_ChatListData.Values)
            list.Clear();
    }

    /// <summary>
    /// A first ask stores the new list, so lines added to it are kept.
    /// </summary>
    public List<ChatMsgInfo> GetFriendMsgList(long targetRid)
    {
        var messages = Singleton<Role>.Instance.m_FriendMsg;
        return messages.TryGetValue(targetRid, out var list) ? list : messages[targetRid] = [];
    }

    public long GetRoleActiveTime(RoleAttr? roleAttr) => roleAttr?.active?.times ?? 0;
}

/*
 * Takes in chat lines, from the server or made by the client, and decides who keeps and sees them.
 * A pushed message is filtered and built into a ChatMsgInfo, while notices go through Keep; both
 * end in SaveChatMsg. That stores private lines in the talks of the role concerned and the others
 * in NetDataManager's shared lists, tells listeners through EventManager and trims what has grown
 * too long. IsHeard and IsAmongOwn decide afterwards, from the stored line, whether it is to be
 * shown.
 */
namespace Client;

/// <summary>What is said, and by whom. Public lines are kept once for the client, private ones for each role.</summary>
public partial class ChatLogic
{
    public const int MaxChatItemCount = 100, DelChatItemCount = 30, MaxPrivateChatItemCount = 100, DelPrivateChatItemCount = 30;

    /// <summary>
    /// Serves as the headId of notices made here, which carry the rid 0 because no role speaks
    /// them.
    /// </summary>
    private const int ServerHead = 16300;

    private static readonly Dictionary<ChannelType, string> _switches = new()
    {
        [ChannelType.MAP] = LocalName.MapChannel,
        [ChannelType.TEAM] = LocalName.TeamChannel,
        [ChannelType.GUILD] = LocalName.GuildChannel,
        [ChannelType.WORLD] = LocalName.WorldChannel,
        [ChannelType.SYSTEM] = LocalName.SystemChannel,
    };

    /// <summary>Whether the current role wants to see a line: in channels that are switched off it sees nobody's but its own.</summary>
    public static bool IsHeard(ChatMsgInfo line) => IsAmongOwn(line) && (line.channelType == ChannelType.Local ? !IsLogHidden
        : line.roleAttr?.rid == Role.realCurLoginRid || Hears(line.channelType));

    /// <summary>Whether the shown role belongs to the family or team in which it was said, or was itself told or named in what the
    /// game says to one alone. Another one may have heard it.</summary>
    public static bool IsAmongOwn(ChatMsgInfo line)
    {
        var me = Singleton<Role>.Instance.roleAttr;
        // A line that hasn't been saved has heardBy 0 and passes. Families are compared by the
        // present guildId of the role that heard the line, and the id must be above 0, or two
        // roles without a family would count as being in the same one.
        return line.heardBy == 0 || line.heardBy == me.rid || line.channelType switch
        {
            ChannelType.GUILD => me.guildId > 0 && me.guildId == MultiDataMgr<Role>.GetEx(line.heardBy).roleAttr.guildId,
            ChannelType.TEAM => me.teamRids.OrEmpty().Contains(line.heardBy),
            ChannelType.Local => line.msg?.Contains(Role.LinkTo(me.rid)) == true,
            _ => true,
        };
    }

    public static bool IsLogHidden => LocalStore.GetIntValue(LocalName.CloseRZ) == 1;

    /// <summary>
    /// Channels without a switch, such as PRIVATE, are heard at all times; the others only when
    /// their stored value is 1.
    /// </summary>
    public static bool Hears(ChannelType channel) =>
        !_switches.TryGetValue(channel, out var name) || LocalStore.GetIntValue(name) == 1;

    /// <summary>Only the current role listens to channels. Whom the player has silenced nobody hears.</summary>
    [Handles]
    public MessageRouteArg? OnChatPushMessageResponse(Chat_PushMsg.request said, long rid)
    {
        var channel = (ChannelType)said.channelType;
        var isCurrent = rid == Role.realCurLoginRid;
        // Lines dropped here are not stored either, so switching a channel on later doesn't bring
        // them back. One's own line passes even in a switched-off channel. A line without a
        // speaker isn't one's own, so the switch decides.
        if (!isCurrent && channel != ChannelType.PRIVATE || said.HasSystemMsg
            || said.roleAttr is { } speaker && Role.blackRid.Contains(speaker.rid)
            || said.roleAttr?.rid != rid && !Hears(channel))
            return null;

        // Words are filtered for all speakers, but TypedText is applied only when a role with a
        // rid above 0 spoke. A message without text becomes an empty string.
        var line = new ChatMsgInfo
        {
            channelType = channel,
            targetRid = said.toRid,
            systemInfo = said.newMsg,
            msg = said.roleAttr is { rid: > 0 } ? StringUtil.TypedText(StringUtil.FilterContent(said.msg ?? ""))
                : StringUtil.FilterContent(said.msg ?? ""),
            timeStamp = said.timeStamp,
            roleAttr = said.roleAttr,
            uniqueIndex = said.uniqueIndex,
            isRoll = said.isRoll,
            colorIndex = (int)said.color,
        };
        SaveChatMsg(line, rid);
        // Another role's private line has been saved by now, but there is nothing to route to the
        // screen for it.
        return isCurrent ? new() { chatMsgInfo = line } : null;
    }

    public void SaveChatMsg(ChatMsgInfo line, long rid)
    {
        var isCurrent = rid == Role.realCurLoginRid;
        // Set before the broadcasts below, so that listeners who call IsAmongOwn already find out
        // who heard the line.
        line.heardBy = rid;
        if (line.channelType == ChannelType.PRIVATE)
        {
            // Both directions of a talk get the same key, the other side's rid. For role 5, a line
            // from 7 to 5 and one from 5 to 7 are both kept under 7. An incoming line without a
            // speaker goes under 0.
            var other = line.targetRid == rid ? line.roleAttr?.rid ?? 0 : line.targetRid;
            var talks = MultiDataMgr<Role>.GetEx(rid).m_FriendMsg;
            // Only incoming lines mark a friend as unread; what the role has sent itself doesn't.
            if (line.targetRid == rid)
                MultiDataMgr<Role>.GetEx(rid).UnreadFriends.Add(other);
            if (!talks.TryGetValue(other, out var talk))
                talks[other] = talk = [];
            talk.Add(line);
            // The open chat is told directly. For another role the player gets a local notice
            // instead, if private messages are switched on. That notice comes back through
            // SaveChatMsg as a Local line, so it can't lead to a second notice.
            if (isCurrent)
                EventManager.OnGetPrivateChatMsg.BroadcastMessage(line);
            else if (line.targetRid == rid && LocalStore.GetIntValue(LocalName.PrivateChannel) == 1)
                SendToChatMsg(TextId.SaysToOtherRole, StringUtil.TypedName(line.roleAttr?.name), Role.LinkTo(rid), line.msg ?? "");
            Trim(talk, MaxPrivateChatItemCount, DelPrivateChatItemCount, (int)ChannelType.PRIVATE, isCurrent);
            return;
        }

        var net = NetDataManager.Instance;
        // Called before the lists are used, since notices made by the client can get here as well
        // as pushed ones.
        net.initChatListData();
        // A channel without a list of its own, such as one missing from m_ChatListData, leaves
        // list null. Its line is still kept in m_ChatList, and Trim ignores the null.
        if (net.m_ChatListData.TryGetValue(line.channelType, out var list))
            list.Add(line);
        net.m_ChatList.Add(line);
        if (isCurrent)
            EventManager.OnGetChatMsg.BroadcastMessage(line);
        Trim(list, MaxChatItemCount, DelChatItemCount, (int)line.channelType, isCurrent);
        // The joint list is trimmed on its own count, with 0 in place of a channel number to tell
        // listeners which list shrank.
        Trim(net.m_ChatList, MaxChatItemCount, DelChatItemCount, 0, isCurrent);
        // Private lines have returned above and don't get here.
        ShowBubble(line);
    }

    /// <summary>A notice in one of the channels, as if the server had sent it.</summary>
    public static void SendToSubChatTip(ChannelType channel, string text) => Keep(new()
    {
        channelType = channel,
        msg = text,
        roleAttr = new() { headId = ServerHead, rid = 0, name = Text(TextId.SystemName), level = 999 },
    });

    /// <summary>What nobody has asked for is only told to those who want to hear it.</summary>
    public static void Announce(string text)
    {
        // Both must agree, the role's own push flag and the stored switch of the system channel.
        if (Singleton<Role>.Instance.roleAttr.systemPushFlag && LocalStore.GetIntValue(LocalName.SystemChannel) != 0)
            SendToSubChatTip(ChannelType.SYSTEM, text);
    }

    /// <summary>
    /// Fills the text here and passes it on as a finished string, so braces in the values aren't
    /// read as places to fill again.
    /// </summary>
    public static void SendToChatMsg(TextId text, params object[] values) => SendToChatMsg(LanguageUtil.InBothScripts(text, values));
    public static void SendToChatMsg(string text) => Keep(new() { channelType = ChannelType.Local, msg = text });
    public static void SendToChatMsg(string text, RichTextLinkSet link, long num) =>
        SendToChatMsg(Filled(text, RichTextUtils.RichTextLinkData(link), num));

    /// <summary>
    /// A system line with a notice is put together from its languageId and parameters each time it
    /// is asked for; without a notice its plain msg is used. Other channels give null.
    /// </summary>
    public static string? GetFinalMsg(ChatMsgInfo line) => line.channelType switch
    {
        ChannelType.MAP or ChannelType.TEAM or ChannelType.GUILD or ChannelType.WORLD or ChannelType.PRIVATE or ChannelType.Local =>
            line.msg,
        ChannelType.SYSTEM => line.systemInfo is { } notice ? StringUtil.PareSystemTip((TextId)notice.languageId, notice.paraList)
            : line.msg,
        _ => null,
    };

    /// <summary>
    /// Notices are saved in the name of the current role, so heardBy is set to it and its listeners
    /// are told.
    /// </summary>
    private static void Keep(ChatMsgInfo line) => Singleton<ChatLogic>.Instance.SaveChatMsg(line, Role.realCurLoginRid);

    private static void Trim(List<ChatMsgInfo>? list, int most, int part, int channel, bool isCurrent)
    {
        if (list == null || list.Count <= most)
            return;
        // Lines are appended, so the oldest stand first. With a limit of 100 and a part of 30, the
        // 101st line removes 29 and leaves 72, so trimming doesn't run again on the next line.
        list.RemoveRange(0, part - 1);
        if (isCurrent)
            EventManager.OnGetChatRecyle.BroadcastMessage(channel);
    }

    private static string Filled(string format, params object[] values)
    {
        try
        {
            return Filling.Fill(format, values);
        }
        catch (FormatException)
        {
            // A text with too few values is shown unfilled rather than lost, and the log says
            // which one it was.
            Log.Error($"the text asks for more than {values.Length} values: {format}");
            return format;
        }
    }

    private static partial void ShowBubble(ChatMsgInfo line);
}

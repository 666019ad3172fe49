/*
 * Builds the requests for mail, friends, strangers, the black list, chat and role messages, and
 * hands them to the shared sending helpers. Chat has a small path of its own: two public overloads
 * get their request from ChatLine, then send it in different ways. Where two role ids are taken,
 * the one named in the request is the other person and the last is the role the message is sent
 * for. Some calls identify people by rid and others by a uid (tuid, suid, buid, fuid), and both
 * are plain long, so check which one a request wants.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendNewEmailInfo(long page, long rid) => AskServer(new Email_NewEmailInfo.request { page = page }, rid);
    public static void SendReadEmail(long index, long rid = 0) => AskServer(new Email_ReadEmail.request { emailIndex = index }, rid);

    /// <summary>
    /// Shares its request with the two-argument overload, but adds filters only when they are
    /// given. SendNewEmailInfo(0, 3, 0, false, rid) assigns page 3 alone and so asks the same as
    /// SendNewEmailInfo(3, rid).
    /// </summary>
    public static void SendNewEmailInfo(long index, long page, long isDel, bool getAllNum, long rid)
    {
        var q = new Email_NewEmailInfo.request { page = page };
        // Zero stands for "not given", and the index travels in the field called extra.
        if (index != 0) q.extra = index;
        if (isDel != 0) q.isDelete = isDel;
        if (getAllNum) q.getAllNum = true;
        AskServer(q, rid);
    }

    public static void SendGetNewEmailFriendList(long rid) => AskServer(new NewEmail_GetNewEmailFriendList.request(), rid);
    /// <summary>
    /// Waits on its own protocol name, as SendRoleRandTask does, where the reading methods around
    /// it use plain AskServer.
    /// </summary>
    public static void SendChangeNewFriendRoleInfo(long headId, string name, long rid) =>
        AskAfter([nameof(NewEmail_ChangeNewFriendRoleInfo)], new NewEmail_ChangeNewFriendRoleInfo.request { headId = headId, name = name },
            rid);
    public static void SendGetNewFriendRoleInfo(long tarGetRid, long rid) =>
        AskServer(new NewEmail_GetNewFriendRoleInfo.request { tarGetRid = tarGetRid }, rid);
    public static void SendGetRoleInfoListByUid(long tuid, long rid) =>
        AskServer(new NewEmail_GetRoleInfoListByUid.request { tuid = tuid }, rid);
    public static void SendGetNewFriendChatRecordUrl(long tuid, long rid) =>
        AskServer(new NewEmail_GetNewFriendChatRecordUrl.request { tuid = tuid }, rid);
    public static void SendStrangerEmailMsg(long toRid, string msg, long rid) =>
        AskEachTime(new StrangerEmail_SendStrangerEmailMsg.request { toRid = toRid, msg = msg }, rid);
    public static void SendGetStangerList(long rid) => AskServer(new StrangerEmail_GetStangerList.request(), rid);
    public static void SendCreateStangerChat(long toRid, long rid) =>
        AskServer(new StrangerEmail_CreateStangerChat.request { toRid = toRid }, rid);
    public static void SendGetNewSystemThingsList(long page, long rid) =>
        AskServer(new NewEmail_GetNewSystemThingsList.request { page = page }, rid);
    public static void SendApplyFriend(long rid, long ownRid) => AskServer(new Friend_ApplyFriend.request { applyRid = rid }, ownRid);
    public static void SendGetFriendList(long rid) => AskServer(new Friend_GetFriendList.request(), rid);

    public static void SendNewFrendRequest(long targetRid, bool isStranger, long rid) =>
        AskServer(new NewEmail_SendNewFrendRequest.request { targetRid = targetRid, isStranger = isStranger }, rid);

    /// <summary>
    /// isEachTime is true only when all three collections are present and empty. Counts of 0, 0 and
    /// 0 add up to 0 and give true; 2, 0 and 0 give false. One null collection makes the whole sum
    /// null, and null == 0 is false.
    /// </summary>
    public static void SendNewEmailMsg(long toRid, string msg, Dictionary<long, thingIndexInfo>? itemIndexList, List<long>? petIndexList,
        Dictionary<long, thingInfo>? currecyList, long rid) =>
        SendProtocolMsg(new NewEmail_SendNewEmailMsg.request
        {
            toRid = toRid,
            msg = msg,
            itemIndexList = itemIndexList,
            petIndexList = petIndexList,
            currecyList = currecyList,
        }, session: false, rid, isEachTime: itemIndexList?.Count + petIndexList?.Count + currecyList?.Count == 0);

    public static void SendGetNewEmailFriendInfo(long fRid, long rid) =>
        AskServer(new NewEmail_GetNewEmailFriendInfo.request { fRid = fRid }, rid);

    /// <summary>
    /// The sender and the message index go together to name the message that has been read.
    /// </summary>
    public static void SendSendNewEmailHasReado(long senderRid, long msgUniqueIndex, long rid) =>
        Tell(new NewEmail_SendNewEmailHasRead.request { senderRid = senderRid, msgUniqueIndex = msgUniqueIndex }, rid);

    public static void SendGetNewFrendThingsListByRid(long fRid, long rid) =>
        AskServer(new NewEmail_GetNewFrendThingsListByRid.request { fRid = fRid }, rid);

    public static void SendGetNewFrendThingsInfo(long fRid, long msgUniqueIndex, long rid) =>
        AskServer(new NewEmail_GetNewFrendThingsInfo.request { fRid = fRid, msgUniqueIndex = msgUniqueIndex }, rid);

    /// <summary>
    /// The item, pet and id-list arguments are all assigned, zeros and false included, so the
    /// server sees each of them.
    /// </summary>
    public static void SendGetNewFrendThings(long fRid, long msgUniqueIndex, long itemUniqueIndex, long petUniqueIndex,
        bool getIdList, long rid) =>
        AskServer(
            new NewEmail_GetNewFrendThings.request
            {
                fRid = fRid,
                msgUniqueIndex = msgUniqueIndex,
                itemUniqueIndex = itemUniqueIndex,
                petUniqueIndex = petUniqueIndex,
                getIdList = getIdList,
            }, rid);

    /// <summary>
    /// Shares only its name with the overload above. With three arguments the call builds a
    /// has-read message for a stranger's mail, keyed by senderUid and not by a friend's rid, so the
    /// number of arguments decides which protocol goes out.
    /// </summary>
    public static void SendGetNewFrendThings(long senderUid, long msgUniqueIndex, long rid) =>
        AskServer(new StrangerEmail_SendStrangerEmailHasRead.request { senderUid = senderUid, msgUniqueIndex = msgUniqueIndex }, rid);

    public static void SendGetStangerMessageInfo(long suid, long rid) =>
        AskServer(new StrangerEmail_GetStangerMessageInfo.request { suid = suid }, rid);
    public static void SendGetNewBlackList(long rid) => AskServer(new NewEmail_GetNewBlackList.request(), rid);
    /// <summary>
    /// The action is a raw number with no enum to check it, passed on as given.
    /// </summary>
    public static void SendNewBlackListManage(long buid, long acion, long rid) =>
        AskServer(new NewEmail_NewBlackListManage.request { buid = buid, acion = acion }, rid);
    public static void SendDelFriendByProtocal(long fuid, long rid) =>
        AskServer(new NewEmail_DelFriendByProtocal.request { fuid = fuid }, rid);
    public static void SendDelStanger(long suid, long rid) => AskServer(new StrangerEmail_DelStanger.request { suid = suid }, rid);

    public static void SendRoleSliceChat(long chatId, List<long>? battleRidList, long rid) =>
        AskServer(new Role_SliceChat.request { sliceChatId = chatId, battleRidList = battleRidList }, rid);

    /// <summary>
    /// The short form for private chat: the channel is fixed, sendRid stays unassigned and the line
    /// goes through Tell. The overload below, even when given PRIVATE, also fills sendRid and sends
    /// with isEachTime.
    /// </summary>
    public static void SendChatSendMsg(string? msg, VoiceInfo? voiceInfo, long toRid,
        List<ChatHyperLinkData>? chatHyperLinkData, long rid) =>
        Tell(ChatLine(msg, ChannelType.PRIVATE, voiceInfo, toRid, chatHyperLinkData), rid);

    public static void SendChatSendMsg(string? msg, ChannelType channelType, VoiceInfo? voiceInfo, long toRid,
        List<ChatHyperLinkData>? chatHyperLinkData, long rid)
    {
        var q = ChatLine(msg, channelType, voiceInfo, toRid, chatHyperLinkData);
        // Takes the id from the role's own record and not from the argument. It must be set before
        // the send below, since ChatLine does not know the sender.
        q.sendRid = Of(rid).rid;
        SendProtocolMsg(q, session: false, rid, isEachTime: true);
    }

    /// <summary>
    /// Builds the request for both chat overloads, so a change here reaches both. Text and channel
    /// are always assigned, with null text turned into ""; receiver, links and voice are assigned
    /// only when there is something to carry.
    /// </summary>
    private static Chat_SendMsg.request ChatLine(string? msg, ChannelType channelType, VoiceInfo? voice, long toRid,
        List<ChatHyperLinkData>? links)
    {
        var q = new Chat_SendMsg.request { msg = msg ?? "", type = (long)channelType };
        // Zero or a negative id means no single receiver.
        if (toRid > 0) q.toRid = toRid;
        if (links != null) q.hyperLinkData = links;
        // Copied field by field into a new object, so a field added to VoiceInfo travels only once
        // it is listed here.
        if (voice != null) q.voiceInfo = new() { rid = voice.rid, text = voice.text, url = voice.url, time = voice.time, sec = voice.sec };
        return q;
    }

    public static void SendGetRoleMessage(long type, long targetRid, long rid) =>
        AskServer(new Other_GetRoleMessage.request { type = type, targetRid = targetRid }, rid);

    public static void SendHandleRoleMessage(long type, long uniqueIndex, long targetRid, bool result, long rid) =>
        AskServer(new Other_HandleRoleMessage.request { type = type, uniqueIndex = uniqueIndex, targetRid = targetRid, result = result },
            rid);

    public static void SendGetRoleMessageTip(long rid) => AskServer(new Other_GetRoleMessageTip.request(), rid);
    /// <summary>
    /// Asks about friend messages through the mail protocol, separately from the role message tip
    /// above.
    /// </summary>
    public static void SendGetFriendMessageTip(long rid) => AskServer(new NewEmail_NewFriendRedTip.request(), rid);
    public static void SendChangeTalkColor(long index, long rid) => AskEachTime(new NewRole_ChangeTalkColor.request { index = index }, rid);
}

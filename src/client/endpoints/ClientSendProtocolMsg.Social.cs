namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendNewEmailInfo(long page, long rid) => AskServer(new Email_NewEmailInfo.request { page = page }, rid);
    public static void SendReadEmail(long index, long rid = 0) => AskServer(new Email_ReadEmail.request { emailIndex = index }, rid);

    public static void SendNewEmailInfo(long index, long page, long isDel, bool getAllNum, long rid)
    {
        var q = new Email_NewEmailInfo.request { page = page };
        if (index != 0) q.extra = index;
        if (isDel != 0) q.isDelete = isDel;
        if (getAllNum) q.getAllNum = true;
        AskServer(q, rid);
    }

    public static void SendGetNewEmailFriendList(long rid) => AskServer(new NewEmail_GetNewEmailFriendList.request(), rid);
    public static void SendChangeNewFriendRoleInfo(long headId, string name) =>
        AskServer(new NewEmail_ChangeNewFriendRoleInfo.request { headId = headId, name = name });
    public static void SendGetNewFriendRoleInfo(long tarGetRid) =>
        AskServer(new NewEmail_GetNewFriendRoleInfo.request { tarGetRid = tarGetRid });
    public static void SendGetRoleInfoListByUid(long tuid) => AskServer(new NewEmail_GetRoleInfoListByUid.request { tuid = tuid });
    public static void SendGetNewFriendChatRecordUrl(long tuid) =>
        AskServer(new NewEmail_GetNewFriendChatRecordUrl.request { tuid = tuid });
    public static void SendStrangerEmailMsg(long toRid, string msg) =>
        AskServer(new StrangerEmail_SendStrangerEmailMsg.request { toRid = toRid, msg = msg });
    public static void SendGetStangerList() => AskServer(new StrangerEmail_GetStangerList.request());
    public static void SendCreateStangerChat(long toRid) => AskServer(new StrangerEmail_CreateStangerChat.request { toRid = toRid });
    public static void SendGetNewSystemThingsList(long page) => AskServer(new NewEmail_GetNewSystemThingsList.request { page = page });
    public static void SendApplyFriend(long rid) => AskServer(new Friend_ApplyFriend.request { applyRid = rid });
    public static void SendGetFriendList() => AskServer(new Friend_GetFriendList.request());

    public static void SendNewFrendRequest(long targetRid, bool isStranger) =>
        AskServer(new NewEmail_SendNewFrendRequest.request { targetRid = targetRid, isStranger = isStranger });

    public static void SendNewEmailMsg(long toRid, string msg, Dictionary<long, thingIndexInfo>? itemIndexList, List<long>? petIndexList,
        Dictionary<long, thingInfo>? currecyList) =>
        Tell(new NewEmail_SendNewEmailMsg.request
        {
            toRid = toRid,
            msg = msg,
            itemIndexList = itemIndexList,
            petIndexList = petIndexList,
            currecyList = currecyList,
        });

    public static void SendGetNewEmailFriendInfo(long fRid) => AskServer(new NewEmail_GetNewEmailFriendInfo.request { fRid = fRid });

    public static void SendSendNewEmailHasReado(long senderRid, long msgUniqueIndex) =>
        Tell(new NewEmail_SendNewEmailHasRead.request { senderRid = senderRid, msgUniqueIndex = msgUniqueIndex });

    public static void SendGetNewFrendThingsListByRid(long fRid) =>
        AskServer(new NewEmail_GetNewFrendThingsListByRid.request { fRid = fRid });

    public static void SendGetNewFrendThingsInfo(long fRid, long msgUniqueIndex) =>
        AskServer(new NewEmail_GetNewFrendThingsInfo.request { fRid = fRid, msgUniqueIndex = msgUniqueIndex });

    public static void SendGetNewFrendThings(long fRid, long msgUniqueIndex, long itemUniqueIndex, long petUniqueIndex, bool getIdList) =>
        AskServer(
            new NewEmail_GetNewFrendThings.request
            {
                fRid = fRid,
                msgUniqueIndex = msgUniqueIndex,
                itemUniqueIndex = itemUniqueIndex,
                petUniqueIndex = petUniqueIndex,
                getIdList = getIdList,
            });

    public static void SendGetNewFrendThings(long senderUid, long msgUniqueIndex) =>
        AskServer(new StrangerEmail_SendStrangerEmailHasRead.request { senderUid = senderUid, msgUniqueIndex = msgUniqueIndex });

    public static void SendGetStangerMessageInfo(long suid) => AskServer(new StrangerEmail_GetStangerMessageInfo.request { suid = suid });
    public static void SendGetNewBlackList() => AskServer(new NewEmail_GetNewBlackList.request());
    public static void SendNewBlackListManage(long buid, long acion) =>
        AskServer(new NewEmail_NewBlackListManage.request { buid = buid, acion = acion });
    public static void SendDelFriendByProtocal(long fuid) => AskServer(new NewEmail_DelFriendByProtocal.request { fuid = fuid });
    public static void SendDelStanger(long suid) => AskServer(new StrangerEmail_DelStanger.request { suid = suid });

    public static void SendRoleSliceChat(long chatId, List<long>? battleRidList) =>
        AskServer(new Role_SliceChat.request { sliceChatId = chatId, battleRidList = battleRidList });

    public static void SendChatSendMsg(string? msg, VoiceInfo? voiceInfo, long toRid, List<ChatHyperLinkData>? chatHyperLinkData) =>
        Tell(ChatLine(msg, ChannelType.PRIVATE, voiceInfo, toRid, chatHyperLinkData));

    public static void SendChatSendMsg(string? msg, ChannelType channelType, VoiceInfo? voiceInfo, long toRid,
        List<ChatHyperLinkData>? chatHyperLinkData)
    {
        var q = ChatLine(msg, channelType, voiceInfo, toRid, chatHyperLinkData);
        q.sendRid = Role.realCurLoginRid;
        Tell(q);
    }

    private static Chat_SendMsg.request ChatLine(string? msg, ChannelType channelType, VoiceInfo? voice, long toRid,
        List<ChatHyperLinkData>? links)
    {
        var q = new Chat_SendMsg.request { msg = msg ?? "", type = (long)channelType };
        if (toRid > 0) q.toRid = toRid;
        if (links != null) q.hyperLinkData = links;
        if (voice != null) q.voiceInfo = new() { rid = voice.rid, text = voice.text, url = voice.url, time = voice.time, sec = voice.sec };
        return q;
    }

    public static void SendGetRoleMessage(long type, long targetRid) =>
        AskServer(new Other_GetRoleMessage.request { type = type, targetRid = targetRid });

    public static void SendHandleRoleMessage(long type, long uniqueIndex, long targetRid, bool result) =>
        AskServer(new Other_HandleRoleMessage.request { type = type, uniqueIndex = uniqueIndex, targetRid = targetRid, result = result });

    public static void SendGetRoleMessageTip() => AskServer(new Other_GetRoleMessageTip.request());
    public static void SendGetFriendMessageTip() => AskServer(new NewEmail_NewFriendRedTip.request());
    public static void SendChangeTalkColor(long index, long rid) => AskServer(new NewRole_ChangeTalkColor.request { index = index }, rid);
}

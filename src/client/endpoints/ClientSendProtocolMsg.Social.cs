namespace Client;

public static partial class ClientSendProtocolMsg
{
    public static void SendNewEmailInfo(long page, long rid) => Ask(new Email_NewEmailInfo.request { page = page }, rid);
    public static void SendEmailFetchAttach(long index) => Tell(new Email_FetchAttach.request { emailIndex = index });
    public static void SendReadEmail(long index, long rid = 0) => Ask(new Email_ReadEmail.request { emailIndex = index }, rid);

    public static void SendNewEmailInfo(long index, long page, long isDel, bool getAllNum, long rid)
    {
        var q = new Email_NewEmailInfo.request { page = page };
        if (index != 0) q.extra = index;
        if (isDel != 0) q.isDelete = isDel;
        if (getAllNum) q.getAllNum = true;
        Ask(q, rid);
    }

    public static void SendGetNewEmailFriendList(long rid) => Ask(new NewEmail_GetNewEmailFriendList.request(), rid);
    public static void SendChangeNewFriendRoleInfo(long headId, string name) => Ask(new NewEmail_ChangeNewFriendRoleInfo.request { headId = headId, name = name });
    public static void SendGetNewFriendRoleInfo(long tarGetRid) => Ask(new NewEmail_GetNewFriendRoleInfo.request { tarGetRid = tarGetRid });
    public static void SendGetRoleInfoListByUid(long tuid) => Ask(new NewEmail_GetRoleInfoListByUid.request { tuid = tuid });
    public static void SendGetNewFriendChatRecordUrl(long tuid) => Ask(new NewEmail_GetNewFriendChatRecordUrl.request { tuid = tuid });
    public static void SendStrangerEmailMsg(long toRid, string msg) => Ask(new StrangerEmail_SendStrangerEmailMsg.request { toRid = toRid, msg = msg });
    public static void SendGetStangerList() => Ask(new StrangerEmail_GetStangerList.request());
    public static void SendCreateStangerChat(long toRid) => Ask(new StrangerEmail_CreateStangerChat.request { toRid = toRid });
    public static void SendGetNewSystemThingsList(long page) => Ask(new NewEmail_GetNewSystemThingsList.request { page = page });
    public static void SendApplyFriend(long rid) => Ask(new Friend_ApplyFriend.request { applyRid = rid });
    public static void SendDeleteFriend(long rid) => Tell(new Friend_DeleteFriend.request { deleteRid = rid });
    public static void SendGetFriendList() => Ask(new Friend_GetFriendList.request());

    public static void SendNewFrendRequest(long targetRid, bool isStranger) =>
        Ask(new NewEmail_SendNewFrendRequest.request { targetRid = targetRid, isStranger = isStranger });

    public static void SendNewEmailMsg(long toRid, string msg, Dictionary<long, thingIndexInfo>? itemIndexList, List<long>? petIndexList, Dictionary<long, thingInfo>? currecyList) =>
        Tell(new NewEmail_SendNewEmailMsg.request { toRid = toRid, msg = msg, itemIndexList = itemIndexList, petIndexList = petIndexList, currecyList = currecyList });

    public static void SendGetNewEmailFriendInfo(long fRid) => Ask(new NewEmail_GetNewEmailFriendInfo.request { fRid = fRid });

    public static void SendSendNewEmailHasReado(long senderRid, long msgUniqueIndex) =>
        Tell(new NewEmail_SendNewEmailHasRead.request { senderRid = senderRid, msgUniqueIndex = msgUniqueIndex });

    public static void SendGetNewFrendThingsListByRid(long fRid) => Ask(new NewEmail_GetNewFrendThingsListByRid.request { fRid = fRid });

    public static void SendGetNewFrendThingsInfo(long fRid, long msgUniqueIndex) =>
        Ask(new NewEmail_GetNewFrendThingsInfo.request { fRid = fRid, msgUniqueIndex = msgUniqueIndex });

    public static void SendGetNewFrendThings(long fRid, long msgUniqueIndex, long itemUniqueIndex, long petUniqueIndex, bool getIdList) =>
        Ask(
            new NewEmail_GetNewFrendThings.request { fRid = fRid, msgUniqueIndex = msgUniqueIndex, itemUniqueIndex = itemUniqueIndex, petUniqueIndex = petUniqueIndex, getIdList = getIdList });

    public static void SendGetNewFrendThings(long senderUid, long msgUniqueIndex) =>
        Ask(new StrangerEmail_SendStrangerEmailHasRead.request { senderUid = senderUid, msgUniqueIndex = msgUniqueIndex });

    public static void SendGetStangerMessageInfo(long suid) => Ask(new StrangerEmail_GetStangerMessageInfo.request { suid = suid });
    public static void SendGetNewBlackList() => Ask(new NewEmail_GetNewBlackList.request());
    public static void SendNewBlackListManage(long buid, long acion) => Ask(new NewEmail_NewBlackListManage.request { buid = buid, acion = acion });
    public static void SendDelFriendByProtocal(long fuid) => Ask(new NewEmail_DelFriendByProtocal.request { fuid = fuid });
    public static void SendDelStanger(long suid) => Ask(new StrangerEmail_DelStanger.request { suid = suid });
    public static void SendTeamApplyJoinTeam(long rid) => Ask(new Team_ApplyJoinTeam.request { targetRid = rid });
    public static void SendTeamInvite(long rid) => Tell(new Team_TeamInvite.request { memberRid = rid });

    public static void SendTeamCreate()
    {
        if (Me.teamStatus == (long)TeamStatus.NONE)
            Tell(new Team_TeamCreate.request());
    }

    public static void SendTeamLeave() => Tell(new Team_TeamLeave.request());
    public static void SendTeamDismiss() => Tell(new Team_TeamDismiss.request());
    public static void SendTeamKick(long rid) => Tell(new Team_TeamKick.request { kickRid = rid });
    public static void SendTeamTransferLeader(long rid) => Tell(new Team_TransferLeader.request { newLeaderRid = rid });

    public static void SendTeamAfkTeam(TeamStatus teamStatus)
    {
        const int inBattle = 1;
        if (Me.teamStatus == (long)TeamStatus.MEMBER && Me.status != inBattle)
            Tell(new Team_AfkTeam.request());
    }

    public static void SendReturnTeam()
    {
        if (Me.teamStatus == (long)TeamStatus.AFK)
            Tell(new Team_ReturnTeam.request());
    }

    public static void SendRecallTeam(long rid, TeamStatus teamStatus)
    {
        if (teamStatus == TeamStatus.AFK && Me.teamStatus == (long)TeamStatus.LEADER)
            Tell(new Team_RecallTeam.request { callRid = rid });
    }

    public static void SendTeamRequestLeader()
    {
        if (Me.teamStatus == (long)TeamStatus.MEMBER)
            Common.SendProtocolMsg(new Team_RequestLeader.request(), session: false);
    }

    public static void SendTeamFarJoin(long map) => Ask(new Team_TeamFarJoin.request { type = 0, map = map });
    public static void SendTeamFarJoin(long map, long rid) => Ask(new Team_TeamFarJoin.request { type = rid, map = map });
    public static void SendTeamInviteResponse(bool result, long rid) => Tell(new Team_InviteResponse.request { result = result, inviteRid = rid });

    public static void SendGetFarTeam(long beginIndex, long lastIndex, long mapId) =>
        Ask(new NewRole_GetFarTeam.request { beginIndex = beginIndex, lastIndex = lastIndex, mapId = mapId });

    public static void SendJoinFarTeam(long learderRid, long mapId) => Ask(new NewRole_JoinFarTeam.request { learderRid = learderRid, mapId = mapId });

    public static void SendRoleSliceChat(long chatId, List<long>? battleRidList) =>
        Ask(new Role_SliceChat.request { sliceChatId = chatId, battleRidList = battleRidList });

    public static void SendChatSendMsg(string? msg, VoiceInfo? voiceInfo, long toRid, List<ChatHyperLinkData>? chatHyperLinkData) =>
        Tell(ChatLine(msg, ChannelType.PRIVATE, voiceInfo, toRid, chatHyperLinkData));

    public static void SendChatSendMsg(string? msg, ChannelType channelType, VoiceInfo? voiceInfo, long toRid, List<ChatHyperLinkData>? chatHyperLinkData)
    {
        var q = ChatLine(msg, channelType, voiceInfo, toRid, chatHyperLinkData);
        q.sendRid = Role.realCurLoginRid;
        Tell(q);
    }

    private static Chat_SendMsg.request ChatLine(string? msg, ChannelType channelType, VoiceInfo? voice, long toRid, List<ChatHyperLinkData>? links)
    {
        var q = new Chat_SendMsg.request { msg = msg ?? "", type = (long)channelType };
        if (toRid > 0) q.toRid = toRid;
        if (links != null) q.hyperLinkData = links;
        if (voice != null) q.voiceInfo = new() { rid = voice.rid, text = voice.text, url = voice.url, time = voice.time, sec = voice.sec };
        return q;
    }

    public static void SendGetRoleMessage(long type, long targetRid) => Ask(new Other_GetRoleMessage.request { type = type, targetRid = targetRid });

    public static void SendHandleRoleMessage(long type, long uniqueIndex, long targetRid, bool result) =>
        Ask(new Other_HandleRoleMessage.request { type = type, uniqueIndex = uniqueIndex, targetRid = targetRid, result = result });

    public static void SendGetRoleMessageTip() => Ask(new Other_GetRoleMessageTip.request());
    public static void SendGetFriendMessageTip() => Ask(new NewEmail_NewFriendRedTip.request());
}

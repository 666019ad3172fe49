namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<Guild_GuildInfo.request>]
    public static MessageRouteArg? OnGuildInfoResponse(SprotoTypeBase msg, long rid)
    {
        m_GuildLogic.OnGuildInfoResponse(msg, rid);
        return Raise<Guild_GuildInfo.request>(msg);
    }

    [Handles<Guild_CreateGuild.response>]
    public static MessageRouteArg? OnGuildCreateResponse(SprotoTypeBase msg, long rid) => m_GuildLogic.OnGuildCreateResponse(msg, rid);

    [Handles<Guild_GuildMemberInfo.response>]
    public static MessageRouteArg? OnGuildMemberInfoResponse(SprotoTypeBase msg, long rid) =>
        m_GuildLogic.OnGuildMemberInfoResponse(msg, rid);

    [Handles<Guild_GuildList.response>]
    public static MessageRouteArg? OnGuildListResponse(SprotoTypeBase msg, long rid) => m_GuildLogic.OnGuildListResponse(msg, rid);

    [Handles<Guild_UpdateGuildEvent.request>]
    public static MessageRouteArg? OnGuildUpdateEventResponse(SprotoTypeBase msg, long rid) =>
        m_GuildLogic.OnGuildUpdateEventResponse(msg, rid);

    [Handles<Guild_UpdateGuildApply.request>]
    public static MessageRouteArg? OnGuildUpdateApplyListResponse(SprotoTypeBase msg, long rid)
    {
        m_GuildLogic.OnGuildUpdateApplyListResponse(msg, rid);
        return Raise<Guild_UpdateGuildApply.request>(msg);
    }

    [Handles<Guild_GuildNotify.request>]
    public static MessageRouteArg? OnGuildNotifyResponse(SprotoTypeBase msg, long rid) => m_GuildLogic.OnGuildNotifyResponse(msg, rid);

    [Handles<Guild_UpdateGuildMember.request>]
    public static MessageRouteArg? OnGuildUpdateGuildMemberResponse(SprotoTypeBase msg, long rid)
    {
        m_GuildLogic.OnGuildUpdateGuildMemberResponse(msg, rid);
        return Raise<Guild_UpdateGuildMember.request>(msg);
    }

    [Handles<Guild_ManorFightGuildList.request>]
    public static MessageRouteArg? OnManorFightGuildListResponse(SprotoTypeBase msg, long rid) =>
        m_GuildLogic.OnManorFightGuildListResponse(msg, rid);

    [Handles<Guild_ExitManorFight.response>]
    public static MessageRouteArg? OnExitManorFightResponse(SprotoTypeBase msg, long rid) =>
        m_GuildLogic.OnExitManorFightResponse(msg, rid);

    [Handles<Guild_GetFamilyBattleList.response>]
    public static MessageRouteArg? OnGetFamilyBattleListResponse(SprotoTypeBase msg, long rid) =>
        m_GuildLogic.OnGetFamilyBattleListResponse(msg, rid);

    [Handles<Guild_GetFamilyBattleInfo.response>]
    public static MessageRouteArg? OnGetFamilyBattleInfoResponse(SprotoTypeBase msg, long rid) =>
        m_GuildLogic.OnGetFamilyBattleInfoResponse(msg, rid);

    [Handles<Guild_GetAllManorGuild.response>]
    public static MessageRouteArg? OnGetAllManorGuildResponse(SprotoTypeBase msg, long rid) =>
        m_GuildLogic.OnGetAllManorGuildResponse(msg, rid);

    [Handles<Guild_ManorFightDetail.request>]
    public static MessageRouteArg? OnManorFightDetailRequest(SprotoTypeBase msg, long rid) =>
        m_GuildLogic.OnManorFightDetailRequest(msg, rid);

    [Handles<Guild_PkGameList.response>]
    public static MessageRouteArg? OnPkGameInfoResponse(SprotoTypeBase msg, long rid) => m_GuildLogic.OnPkGameInfoResponse(msg, rid);

    [Handles<Guild_SendGuildList.request>]
    public static MessageRouteArg? OnSendGuildListResponse(SprotoTypeBase msg, long rid) => m_GuildLogic.OnSendGuildListResponse(msg, rid);

    [Handles<NewGuild_NewGuildList.response>]
    public static MessageRouteArg? OnNewGuildListResponse(SprotoTypeBase msg, long rid) => Raise<NewGuild_NewGuildList.response>(msg);

    [Handles<NewGuild_NewCreateGuild.response>]
    public static MessageRouteArg? OnNewCreateGuildResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewCreateGuild.response>(msg, m => m.isOK, failTip: TextId.FoundingFamilyFailed, doneTip: TextId.FamilyFounded);

    [Handles<NewGuild_NewGuildMemberList.response>]
    public static MessageRouteArg? OnNewGuildMemberListResponse(SprotoTypeBase msg, long rid) =>
        Raise<NewGuild_NewGuildMemberList.response>(msg);

    [Handles<NewGuild_NewGuildInfo.response>]
    public static MessageRouteArg? OnNewGuildInfoResponse(SprotoTypeBase msg, long rid) => Raise<NewGuild_NewGuildInfo.response>(msg);

    [Handles<NewGuild_NewGuildChangeDeclar.response>]
    public static MessageRouteArg? OnNewGuildChangeDeclarResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewGuildChangeDeclar.response>(msg, m => m.isOK, failTip: TextId.ChangingDeclarationFailed);

    [Handles<NewGuild_NewGuildApplyList.response>]
    public static MessageRouteArg? OnNewGuildApplyListResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewGuildApplyList.response>(msg, m => m.isOK, failTip: TextId.GettingApplicantsFailed);

    [Handles<NewGuild_NewGuildApplyInGuild.response>]
    public static MessageRouteArg? OnNewGuildApplyInGuildResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewGuildApplyInGuild.response>(msg, m => m.isOK, failTip: TextId.FamilyActionFailed);

    [Handles<NewGuild_NewGuildWarInfo.response>]
    public static MessageRouteArg? OnNewGuildWarInfoResponse(SprotoTypeBase msg, long rid) => Raise<NewGuild_NewGuildWarInfo.response>(msg);

    [Handles<NewGuild_NewGuildManorInfo.response>]
    public static MessageRouteArg? OnNewGuildManorInfoResponse(SprotoTypeBase msg, long rid) =>
        Raise<NewGuild_NewGuildManorInfo.response>(msg);

    [Handles<NewGuild_NewGuildJoinGuild.response>]
    public static MessageRouteArg? OnNewGuildJoinGuildResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewGuildJoinGuild.response>(msg, m => m.isOK, failTip: TextId.JoiningFamilyFailed,
            doneTip: TextId.AppliedToFamily);

    [Handles<NewGuild_NewGuildGetOnlineCount.response>]
    public static MessageRouteArg? OnNewGuildGetOnlineCountResponse(SprotoTypeBase msg, long rid) =>
        Raise<NewGuild_NewGuildGetOnlineCount.response>(msg);

    [Handles<NewGuild_NewGuildChangePost.response>]
    public static MessageRouteArg? OnNewGuildChangePostResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewGuildChangePost.response>(msg, m => m.isOK, failTip: TextId.FamilyActionFailed);

    [Handles<NewGuild_NewGuildChangeDiyIcon.response>]
    public static MessageRouteArg? OnNewGuildChangeBadgeResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewGuildChangeDiyIcon.response>(msg, m => m.isOK, failTip: TextId.FamilyActionFailed);

    [Handles<NewGuild_NewGuildSetAutoRecive.response>]
    public static MessageRouteArg? OnNewGuildSetAutoReciveResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewGuildSetAutoRecive.response>(msg, m => m.isOK, failTip: TextId.SettingAutoAcceptFailed);

    [Handles<NewGuild_NewGuildManorGift.response>]
    public static MessageRouteArg? OnNewGuildManorGiftResponse(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewGuildManorGift.response>(msg, m => m.isOK, failTip: TextId.TakingFailed, doneTip: TextId.Taken);

    [Handles<NewGuild_NewGuildExitGuild.response>]
    public static MessageRouteArg? OnNewGuildExitGuildResponse(SprotoTypeBase msg, long rid) =>
        Raise<NewGuild_NewGuildExitGuild.response>(msg);

    [Handles<Other_GetManorFightVideos.response>]
    public static MessageRouteArg? OnGetManorFightVideosResponse(SprotoTypeBase msg, long rid) =>
        Raise<Other_GetManorFightVideos.response>(msg);

    [Handles<Other_GetManorFightGuildInfoList.response>]
    public static MessageRouteArg? OnGetManorFightGuildInfoListResponse(SprotoTypeBase msg, long rid) =>
        Raise<Other_GetManorFightGuildInfoList.response>(msg);

    [Handles<Other_GetManorFightBattleList.response>]
    public static MessageRouteArg? OnGetManorFightBattleListResponse(SprotoTypeBase msg, long rid) =>
        Raise<Other_GetManorFightBattleList.response>(msg);

    [Handles<Other_GetManorFightNewspaperDateList.response>]
    public static MessageRouteArg? OnGetManorFightNewspaperDateListResponse(SprotoTypeBase msg, long rid) =>
        Raise<Other_GetManorFightNewspaperDateList.response>(msg);

    [Handles<Other_GetManorFightNewspaper.response>]
    public static MessageRouteArg? OnGetManorFightNewspaperResponse(SprotoTypeBase msg, long rid) =>
        Raise<Other_GetManorFightNewspaper.response>(msg);

    [Handles<Other_GetManorFightNewspaperManorList.response>]
    public static MessageRouteArg? OnGetManorFightNewspaperManorListResponse(SprotoTypeBase msg, long rid) =>
        Raise<Other_GetManorFightNewspaperManorList.response>(msg);

    [Handles<NewManor_SendManorFightStatus.request>]
    public static MessageRouteArg? OnSendManorFightStatus(SprotoTypeBase msg, long rid)
    {
        const int over = 1;
        var fight = (NewManor_SendManorFightStatus.request)msg;
        if (!IsCurrent(rid))
            return null;

        // Between two maps nobody could show it.
        if ((int)fight.status == over)
            CloseClanWar();
        else
            CallWaiter.CallBackByConditios(() => !Singleton<Role>.Instance.isTransfering, () =>
            {
                Common.dispatchRid = rid;
                EventManager.SprotoBroadcastMessage(fight);
            });
        return null;
    }

    [Handles<Other_getFamilyBattleInfo.response>]
    public static MessageRouteArg? OnSendgetFamilyBattleInfo(SprotoTypeBase msg, long rid) =>
        IsCurrent(rid) ? Raise<Other_getFamilyBattleInfo.response>(msg) : null;

    [Handles<NewGuild_SendGuildApplyRoleNum.request>]
    public static MessageRouteArg? SendGuildApplyRoleNum(SprotoTypeBase msg, long rid)
    {
        if (IsCurrent(rid))
            EventManager.OnRedPointFamily.BroadcastMessage(msg is NewGuild_SendGuildApplyRoleNum.request { HasNum: true, num: > 0 });
        return null;
    }

    [Handles<Other_SendManorFightIsOpen.request>]
    public static MessageRouteArg? SendManorFightIsOpen(SprotoTypeBase msg, long rid)
    {
        if (IsCurrent(rid))
            EventManager.SendManorFightIsOpen.BroadcastMessage(msg
                is Other_SendManorFightIsOpen.request { HasManorId: true, manorId: > 0 });
        return null;
    }

    [Handles<Other_SendManorFightNewspaper.request>]
    public static MessageRouteArg? SendManorFightNewspaper(SprotoTypeBase msg, long rid)
    {
        if (IsCurrent(rid))
            EventManager.OnManorFightNewsPaper.BroadcastMessage();
        return null;
    }

    [Handles<NewGuild_NewManorFightReg.response>]
    public static MessageRouteArg? GetNewManorFightReg(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_NewManorFightReg.response>(msg, m => m.isOK);

    [Handles<NewGuild_GetNewManorFightInfo.response>]
    public static MessageRouteArg? GetGetNewManorFightInfo(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<NewGuild_GetNewManorFightInfo.response>(msg, m => m.isOK, failTip: TextId.None);
}

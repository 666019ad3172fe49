namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles<WaiGua_FastBattleHandle.response>]
    public static MessageRouteArg? OnSendFastBattleHandle(SprotoTypeBase msg, long rid) => Raise<WaiGua_FastBattleHandle.response>(msg);

    [Handles<WaiGua_FastBattleSettingChange.response>]
    public static MessageRouteArg? SendFastBattleSettingChange(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_FastBattleSettingChange.response>(msg);

    [Handles<WaiGua_FastBattleSettingHpChange.response>]
    public static MessageRouteArg? SendFastBattleSettingHpChange(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_FastBattleSettingHpChange.response>(msg);

    [Handles<WaiGua_FastBattleSettingMpChange.response>]
    public static MessageRouteArg? SendFastBattleSettingMpChange(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_FastBattleSettingMpChange.response>(msg);

    [Handles<WaiGua_FastBattleSettingMpSkillChange.response>]
    public static MessageRouteArg? SendFastBattleSettingMpSkillChange(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_FastBattleSettingMpSkillChange.response>(msg);

    [Handles<WaiGua_FastBattleSettingReviveSkillChange.response>]
    public static MessageRouteArg? SendFastBattleSettingReviveSkillChange(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_FastBattleSettingReviveSkillChange.response>(msg);

    [Handles<WaiGua_CatchPetSetting.response>]
    public static MessageRouteArg? SendCatchPetSetting(SprotoTypeBase msg, long rid) => Raise<WaiGua_CatchPetSetting.response>(msg);

    [Handles<WaiGua_CatchPetSettingDelInfo.response>]
    public static MessageRouteArg? SendCatchPetSettingDelInfo(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_CatchPetSettingDelInfo.response>(msg);

    [Handles<WaiGua_NomalSettingHandlePet.response>]
    public static MessageRouteArg? SendNomalSettingHandlePet(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_NomalSettingHandlePet.response>(msg);

    [Handles<WaiGua_NomalSettingEatExpItem.response>]
    public static MessageRouteArg? SendNomalSettingEatExpItem(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_NomalSettingEatExpItem.response>(msg);

    [Handles<WaiGua_CatchPetSettingCleanDelInfo.response>]
    public static MessageRouteArg? SendCatchPetSettingCleanDelInfo(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<WaiGua_CatchPetSettingCleanDelInfo.response>(msg, m => m.isOK);

    [Handles<WaiGua_GetAutoTalkToWorldInfo.response>]
    public static MessageRouteArg? SendGetAutoTalkToWorldInfo(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<WaiGua_GetAutoTalkToWorldInfo.response>(msg, m => m.isOK, failTip: TextId.None);

    [Handles<WaiGua_AddAutoTalkToWorldInfo.response>]
    public static MessageRouteArg? SendAddAutoTalkToWorldInfo(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_AddAutoTalkToWorldInfo.response>(msg);

    [Handles<WaiGua_CatchPetFreshDelInfo.request>]
    public static MessageRouteArg? SendCatchPetFreshDelInfo(SprotoTypeBase msg, long rid)
    {
        EventManager.OnCatchPetFreshDelInfo.BroadcastMessage(((WaiGua_CatchPetFreshDelInfo.request)msg).petId, rid);
        return null;
    }

    [Handles<WaiGua_AutoTalkToWorldInfoChangeIndex.response>]
    public static MessageRouteArg? SendAutoTalkToWorldInfoChangeIndex(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_AutoTalkToWorldInfoChangeIndex.response>(msg);

    [Handles<WaiGua_AutoTalkToWorldInfoOpenOrClose.response>]
    public static MessageRouteArg? SendAutoTalkToWorldInfoOpenOrClose(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_AutoTalkToWorldInfoOpenOrClose.response>(msg);

    [Handles<WaiGua_AutoTalkToDelWorldInfo.response>]
    public static MessageRouteArg? SendAutoTalkToDelWorldInfo(SprotoTypeBase msg, long rid) =>
        Raise<WaiGua_AutoTalkToDelWorldInfo.response>(msg);

    [Handles<WaiGua_AutoTalkEnded.request>]
    public static MessageRouteArg? OnAutoTalkEnded(SprotoTypeBase msg, long rid) => Raise<WaiGua_AutoTalkEnded.request>(msg);

    [Handles<WaiGua_AutoRolePointSet.response>]
    public static MessageRouteArg? SendAutoRolePointSet(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<WaiGua_AutoRolePointSet.response>(msg, m => m.isOK);

    [Handles<WaiGua_AutoEatOffLineItem.response>]
    public static MessageRouteArg? SendAutoEatOffLineItem(SprotoTypeBase msg, long rid) =>
        RaiseIfOK<WaiGua_AutoEatOffLineItem.response>(msg, m => m.isOK);

    [Handles<WaiGua_NomalSettingHandleHeal.response>]
    public static MessageRouteArg? SendNomalSettingHandleHeal(SprotoTypeBase msg, long rid)
    {
        EventManager.OnNomalSettingHandleHeal.BroadcastMessage((WaiGua_NomalSettingHandleHeal.response)msg, rid);
        return null;
    }
}

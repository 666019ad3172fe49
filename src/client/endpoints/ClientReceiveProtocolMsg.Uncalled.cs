/*
 * Gives protocol messages named static entry points that take the message and a rid and keep no
 * state of their own. Control leaves them in one of two ways. Methods returning MessageRouteArg?
 * hand over to a logic object such as m_RoleLogic or m_GuildLogic and return its result unchanged.
 * Nearly all the void ones go through Raise, which gives the message to MessageDispatch.Spread
 * without the rid; the exceptions are OnServerListResponse, which calls m_LoginLogic, and two
 * methods with empty bodies. Nothing in the methods themselves sets an order of calls.
 */
namespace Client;

// Names that the game gives and nothing here calls: the dispatcher goes straight to the room that keeps a message, and to the windows.
public static partial class ClientReceiveProtocolMsg
{
    /// <summary>
    /// Takes the base type, so one helper serves .request and .response messages alike. It has no
    /// rid parameter: whatever Spread reaches cannot learn from this call which rid the message
    /// came with. Code that needs the rid has to be reached through a logic object instead.
    /// </summary>
    private static void Raise(SprotoTypeBase message) => MessageDispatch.Spread(message);

    /// <summary>
    /// The result is whatever m_RoleLogic returns, null included, and the rid travels on with the
    /// message. The same holds for the other forwarders, so a change in what a caller gets back
    /// belongs in the logic object and not here.
    /// </summary>
    public static MessageRouteArg? QuestionEveryDayResponse(Role_EveryDayQuestion.response message, long rid) =>
        m_RoleLogic.QuestionEveryDayResponse(message, rid);
    /// <summary>
    /// The rid is accepted but not used, as in the other methods that end in Raise. Keeping it
    /// gives them the same two parameters, message and rid, as the methods that forward to a logic
    /// object.
    /// </summary>
    public static void SendGetTaskInfo(NewRoleWTask_GetTaskInfo.response message, long rid) => Raise(message);
    public static void SendGetWtaskMarketInfo(NewRoleWTask_GetWtaskMarketInfo.response message, long rid) => Raise(message);
    public static void SendGetMyDoWtask(NewRoleWTask_GetMyDoWtask.response message, long rid) => Raise(message);
    /// <summary>
    /// This reply and the two record replies below have similar type names but are separate
    /// messages. Raise accepts any SprotoTypeBase, so the compiler would not notice if two of these
    /// parameter types were swapped; check the type by hand when editing.
    /// </summary>
    public static void SendGetMyHelpWtask(NewRoleWTask_GetMyHelpWtask.response message, long rid) => Raise(message);
    public static void SendGetMyHelpWtaskUpRecord(NewRoleWTask_GetMyHelpWtaskUpRecord.response message, long rid) => Raise(message);
    public static void SendGetMyHelpWtaskDoRecord(NewRoleWTask_GetMyHelpWtaskDoRecord.response message, long rid) => Raise(message);
    /// <summary>
    /// The type comes from RoleTaskWTask, while the task replies above come from NewRoleWTask. A
    /// search by one protocol prefix therefore does not find the whole group.
    /// </summary>
    public static void SendGetTaskUploadInfo(RoleTaskWTask_GetTaskUploadInfo.response message, long rid) => Raise(message);
    /// <summary>
    /// Carries the record only. The matching Activity_RoleLevelActivityInfo reply is taken by
    /// SendRoleLevelActivityInfo much further down, so work on the level activity has two methods
    /// to look at.
    /// </summary>
    public static void SendRoleLevelActivityRecord(Activity_RoleLevelActivityRecord.response message, long rid) => Raise(message);
    public static void SendEveryDayRewardGetInfo(Activity_EveryDayRewardGetInfo.response message, long rid) => Raise(message);

    /// <summary>
    /// The name says Send, yet the parameter is a .response, which means the answer to a call this
    /// client made. Nothing is sent from here; the same goes for the other Send names that take a
    /// .response.
    /// </summary>
    public static void OnSendFastBattleHandle(WaiGua_FastBattleHandle.response message, long rid) => Raise(message);
    public static void SendFastBattleSettingChange(WaiGua_FastBattleSettingChange.response message, long rid) => Raise(message);
    /// <summary>
    /// Each fast-battle setting has a message type of its own. Raise adds nothing to the message,
    /// so its type is what tells a listener that this reply concerns Hp and not, say, Mp or the
    /// revive skill.
    /// </summary>
    public static void SendFastBattleSettingHpChange(WaiGua_FastBattleSettingHpChange.response message, long rid) => Raise(message);
    public static void SendFastBattleSettingMpChange(WaiGua_FastBattleSettingMpChange.response message, long rid) => Raise(message);
    public static void SendFastBattleSettingMpSkillChange(WaiGua_FastBattleSettingMpSkillChange.response message, long rid) =>
        Raise(message);
    public static void SendFastBattleSettingReviveSkillChange(WaiGua_FastBattleSettingReviveSkillChange.response message, long rid) =>
        Raise(message);
    /// <summary>
    /// Changing the catch settings and deleting an entry from them are answered by different types,
    /// so a listener that has to follow both must take this message and
    /// WaiGua_CatchPetSettingDelInfo as well.
    /// </summary>
    public static void SendCatchPetSetting(WaiGua_CatchPetSetting.response message, long rid) => Raise(message);
    public static void SendCatchPetSettingDelInfo(WaiGua_CatchPetSettingDelInfo.response message, long rid) => Raise(message);
    public static void SendNomalSettingHandlePet(WaiGua_NomalSettingHandlePet.response message, long rid) => Raise(message);
    public static void SendNomalSettingEatExpItem(WaiGua_NomalSettingEatExpItem.response message, long rid) => Raise(message);
    /// <summary>
    /// Reading, adding, reordering, switching and deleting auto-talk entries are each answered by a
    /// separate message. No list is kept or merged here, so bringing a shown list up to date is
    /// left to whoever receives the message.
    /// </summary>
    public static void SendGetAutoTalkToWorldInfo(WaiGua_GetAutoTalkToWorldInfo.response message, long rid) => Raise(message);
    public static void SendAddAutoTalkToWorldInfo(WaiGua_AddAutoTalkToWorldInfo.response message, long rid) => Raise(message);
    public static void SendAutoTalkToWorldInfoChangeIndex(WaiGua_AutoTalkToWorldInfoChangeIndex.response message, long rid) =>
        Raise(message);
    public static void SendAutoTalkToWorldInfoOpenOrClose(WaiGua_AutoTalkToWorldInfoOpenOrClose.response message, long rid) =>
        Raise(message);
    public static void SendAutoTalkToDelWorldInfo(WaiGua_AutoTalkToDelWorldInfo.response message, long rid) => Raise(message);
    /// <summary>
    /// A .request, where the auto-talk methods above take a .response: the server starts this one,
    /// so it can arrive without a call from the client just before it.
    /// </summary>
    public static void OnAutoTalkEnded(WaiGua_AutoTalkEnded.request message, long rid) => Raise(message);

    /// <summary>
    /// The parameter type tells the direction, not the method name. This name ends in Response, but
    /// Role_LoginComplete.request is started by the server. The reply to the client's own login
    /// call is Role_RoleLogin.response, taken by OnRoleLoginResponse.
    /// </summary>
    public static MessageRouteArg? OnRoleLoginCompleteResponse(Role_LoginComplete.request message, long rid) =>
        m_RoleLogic.OnRoleLoginCompleteResponse(message, rid);
    public static MessageRouteArg? OnRoleCreateResponse(Role_RoleCreate.response message, long rid) =>
        m_RoleLogic.OnRoleCreateResponse(message, rid);
    /// <summary>
    /// Takes Role_RoleInfo, which reaches m_RoleLogic. The similar User_RoleInfo goes to
    /// OnGetUserRoleInfo, which does nothing with it, so the two must not be confused when tracing
    /// where role data comes from.
    /// </summary>
    public static MessageRouteArg? OnRoleInfoResponse(Role_RoleInfo.request message, long rid) =>
        m_RoleLogic.OnRoleInfoResponse(message, rid);
    public static MessageRouteArg? OnRoleLoopBattleFlg(Role_LoopBattleFlg.request message, long rid) =>
        m_RoleLogic.OnRoleLoopBattleFlg(message, rid);
    public static MessageRouteArg? OnRoleHideMode(Role_HideMode.request message, long rid) => m_RoleLogic.OnRoleHideMode(message, rid);
    /// <summary>
    /// A Task message that goes to m_RoleLogic, whereas Task_TaskInfo goes to m_TaskLogic. The
    /// protocol prefix does not reliably name the logic object, so read the body before assuming
    /// the target.
    /// </summary>
    public static MessageRouteArg? OnRequestNavigateResponse(Task_RequestNavigate.response message, long rid) =>
        m_RoleLogic.OnRequestNavigateResponse(message, rid);
    /// <summary>
    /// Chat that arrives by this message is handled by m_RoleLogic, while Chat_PushMsg goes to
    /// m_ChatLogic. A change to how chat is received may have to be made in both.
    /// </summary>
    public static MessageRouteArg? OnSyncSliceChatRequest(Role_SyncSliceChat.request message, long rid) =>
        m_RoleLogic.OnSyncSliceChatRequest(message, rid);
    public static MessageRouteArg? RoleExitResponse(Role_Exit.response message, long rid) => m_RoleLogic.RoleExitResponse(message, rid);
    public static MessageRouteArg? OnRoleWarpResponse(Role_RoleWarp.response message, long rid) =>
        m_RoleLogic.OnRoleWarpResponse(message, rid);
    /// <summary>
    /// Pairs with Role_SwitchRoleInfo.request, started by the server. RoleSwitchInfo, without the
    /// Request suffix, takes a different message, Role_NomalHandle.response, and calls a different
    /// method of m_RoleLogic.
    /// </summary>
    public static MessageRouteArg? RoleSwitchInfoRequest(Role_SwitchRoleInfo.request message, long rid) =>
        m_RoleLogic.RoleSwitchInfoRequest(message, rid);
    /// <summary>
    /// Raised, unlike the role creation reply above, which m_RoleLogic handles. A caller therefore
    /// gets no MessageRouteArg back from this one.
    /// </summary>
    public static void OnUnlockCreateRoleNumResponse(NewRole_UnlockCreateRoleNum.response message, long rid) => Raise(message);
    /// <summary>
    /// Task_TaskInfo is the one message in this list that goes to m_TaskLogic. The NewRoleWTask
    /// replies are raised, and Role_RandTask is raised as well.
    /// </summary>
    public static MessageRouteArg? OnTaskInfoResponse(Task_TaskInfo.request message, long rid) =>
        m_TaskLogic.OnTaskInfoResponse(message, rid);
    /// <summary>
    /// The system heartbeat and the chat heartbeat are separate messages with separate handlers:
    /// this one goes to m_SystemLogic, Chat_Heart to m_ChatLogic. A change to one leaves the other
    /// as it was.
    /// </summary>
    public static MessageRouteArg? OnSystemHeartResponse(System_Heart.response message, long rid) =>
        m_SystemLogic.OnSystemHeartResponse(message, rid);
    /// <summary>
    /// Started by the server, so it can come at any moment and not only after a call. It shares
    /// m_SystemLogic with the login and heartbeat replies.
    /// </summary>
    public static MessageRouteArg? OnSystemKickConnectResponse(System_KickConnect.request message, long rid) =>
        m_SystemLogic.OnSystemKickConnectResponse(message, rid);
    public static MessageRouteArg? OnLoginAuthResponse(System_LoginAuth.response message, long rid) =>
        m_SystemLogic.OnLoginAuthResponse(message, rid);
    /// <summary>
    /// Deleting a role is answered through m_SystemLogic, although creating one is answered through
    /// m_RoleLogic. Code that must react to both has to look in both places.
    /// </summary>
    public static MessageRouteArg? OnDeleteRoleResponse(System_DeleteRole.response message, long rid) =>
        m_SystemLogic.OnDeleteRoleResponse(message, rid);
    /// <summary>
    /// The Other prefix covers messages with no common target: this one goes to m_SystemLogic,
    /// Other_Bank to m_RoleLogic, Other_MyItemShopGoods to m_ShopLogic, and Other_GmCommand is
    /// raised.
    /// </summary>
    public static MessageRouteArg? OnSystemWeatherResponse(Other_Wheather.request message, long rid) =>
        m_SystemLogic.OnSystemWeatherResponse(message, rid);
    public static void OnGMCMDResponse(Other_GmCommand.response message, long rid) => Raise(message);
    /// <summary>
    /// A .request, so the server decides when it comes. It sits between two replies that are raised
    /// in the same way, and after Raise nothing but the message type shows the difference.
    /// </summary>
    public static void OnCreateMap(NewRole_CreatMap.request message, long rid) => Raise(message);
    public static void SendTransferTo(Transfer_TransferTo.response message, long rid) => Raise(message);
    public static MessageRouteArg? OnRequestRewardResponse(Dungeo_RequestReward.response message, long rid) =>
        m_DungeoLogic.OnRequestRewardResponse(message, rid);

    /// <summary>
    /// Messages with the Guild prefix go to m_GuildLogic, those with the NewGuild prefix go to
    /// Raise. For example, Guild_GuildList reaches m_GuildLogic, while NewGuild_NewGuildList is
    /// spread. Three more Guild messages are forwarded near the end of the class.
    /// </summary>
    public static MessageRouteArg? OnGuildCreateResponse(Guild_CreateGuild.response message, long rid) =>
        m_GuildLogic.OnGuildCreateResponse(message, rid);
    public static MessageRouteArg? OnGuildMemberInfoResponse(Guild_GuildMemberInfo.response message, long rid) =>
        m_GuildLogic.OnGuildMemberInfoResponse(message, rid);
    public static MessageRouteArg? OnGuildListResponse(Guild_GuildList.response message, long rid) =>
        m_GuildLogic.OnGuildListResponse(message, rid);
    /// <summary>
    /// A guild event is started by the server, as are the guild notice and the manor fight list
    /// below. The create, member and list messages above are replies to calls.
    /// </summary>
    public static MessageRouteArg? OnGuildUpdateEventResponse(Guild_UpdateGuildEvent.request message, long rid) =>
        m_GuildLogic.OnGuildUpdateEventResponse(message, rid);
    public static MessageRouteArg? OnGuildNotifyResponse(Guild_GuildNotify.request message, long rid) =>
        m_GuildLogic.OnGuildNotifyResponse(message, rid);
    public static MessageRouteArg? OnManorFightGuildListResponse(Guild_ManorFightGuildList.request message, long rid) =>
        m_GuildLogic.OnManorFightGuildListResponse(message, rid);
    public static MessageRouteArg? OnExitManorFightResponse(Guild_ExitManorFight.response message, long rid) =>
        m_GuildLogic.OnExitManorFightResponse(message, rid);
    public static MessageRouteArg? OnGetFamilyBattleListResponse(Guild_GetFamilyBattleList.response message, long rid) =>
        m_GuildLogic.OnGetFamilyBattleListResponse(message, rid);
    /// <summary>
    /// Takes Guild_GetFamilyBattleInfo. OnSendgetFamilyBattleInfo takes Other_getFamilyBattleInfo,
    /// whose name differs by little more than its prefix and a lower-case g, and raises it instead
    /// of calling m_GuildLogic. The types are not interchangeable.
    /// </summary>
    public static MessageRouteArg? OnGetFamilyBattleInfoResponse(Guild_GetFamilyBattleInfo.response message, long rid) =>
        m_GuildLogic.OnGetFamilyBattleInfoResponse(message, rid);
    public static MessageRouteArg? OnGetAllManorGuildResponse(Guild_GetAllManorGuild.response message, long rid) =>
        m_GuildLogic.OnGetAllManorGuildResponse(message, rid);
    public static MessageRouteArg? OnManorFightDetailRequest(Guild_ManorFightDetail.request message, long rid) =>
        m_GuildLogic.OnManorFightDetailRequest(message, rid);
    /// <summary>
    /// The name speaks of info, the type is Guild_PkGameList. It goes to m_GuildLogic and not to
    /// m_RankLogic, which takes several of the other ranking and video messages.
    /// </summary>
    public static MessageRouteArg? OnPkGameInfoResponse(Guild_PkGameList.response message, long rid) =>
        m_GuildLogic.OnPkGameInfoResponse(message, rid);
    /// <summary>
    /// A guild list can arrive in two ways: here as Guild_SendGuildList.request, started by the
    /// server, or in OnGuildListResponse as the answer to a call. Each has its own method in
    /// m_GuildLogic, so a change to one does not cover the other.
    /// </summary>
    public static MessageRouteArg? OnSendGuildListResponse(Guild_SendGuildList.request message, long rid) =>
        m_GuildLogic.OnSendGuildListResponse(message, rid);
    /// <summary>
    /// From here on the guild messages are raised and nothing is returned. A caller that expects a
    /// MessageRouteArg, as from the Guild methods above, gets none.
    /// </summary>
    public static void OnNewGuildListResponse(NewGuild_NewGuildList.response message, long rid) => Raise(message);
    public static void OnNewGuildMemberListResponse(NewGuild_NewGuildMemberList.response message, long rid) => Raise(message);
    public static void OnNewGuildInfoResponse(NewGuild_NewGuildInfo.response message, long rid) => Raise(message);
    public static void OnNewGuildWarInfoResponse(NewGuild_NewGuildWarInfo.response message, long rid) => Raise(message);
    public static void OnNewGuildManorInfoResponse(NewGuild_NewGuildManorInfo.response message, long rid) => Raise(message);
    public static void OnNewGuildGetOnlineCountResponse(NewGuild_NewGuildGetOnlineCount.response message, long rid) => Raise(message);
    public static void OnNewGuildExitGuildResponse(NewGuild_NewGuildExitGuild.response message, long rid) => Raise(message);
    /// <summary>
    /// Manor fight data is spread over several prefixes: Guild messages go to m_GuildLogic, while
    /// Other, NewGuild and NewManor messages are raised. Look through all four before changing how
    /// a manor fight is shown.
    /// </summary>
    public static void OnGetManorFightVideosResponse(Other_GetManorFightVideos.response message, long rid) => Raise(message);
    public static void OnGetManorFightGuildInfoListResponse(Other_GetManorFightGuildInfoList.response message, long rid) => Raise(message);
    public static void OnGetManorFightBattleListResponse(Other_GetManorFightBattleList.response message, long rid) => Raise(message);
    /// <summary>
    /// The date list, the newspaper and its manor list come as three separate replies. Nothing here
    /// waits for one before raising the next, so a listener that needs them together has to combine
    /// them itself.
    /// </summary>
    public static void OnGetManorFightNewspaperDateListResponse(Other_GetManorFightNewspaperDateList.response message, long rid) =>
        Raise(message);
    public static void OnGetManorFightNewspaperResponse(Other_GetManorFightNewspaper.response message, long rid) => Raise(message);
    public static void OnGetManorFightNewspaperManorListResponse(Other_GetManorFightNewspaperManorList.response message, long rid) =>
        Raise(message);
    public static void OnSendgetFamilyBattleInfo(Other_getFamilyBattleInfo.response message, long rid) => Raise(message);
    public static void GetGetNewManorFightInfo(NewGuild_GetNewManorFightInfo.response message, long rid) => Raise(message);

    /// <summary>
    /// Item data started by the server, whereas the paged depot reply below answers a call. Both
    /// end in m_ItemLogic, but in different methods.
    /// </summary>
    public static MessageRouteArg? OnItemInfoResponse(Item_ItemInfo.request message, long rid) =>
        m_ItemLogic.OnItemInfoResponse(message, rid);
    /// <summary>
    /// The depots use four messages: a page reply and a server-started update for the item depot,
    /// and the same pair for the public depot. Each has its own method in m_ItemLogic, so a rule
    /// meant for both depots has to be applied in both pairs.
    /// </summary>
    public static MessageRouteArg? OnGetItemDepotByPageResponse(Item_GetItemDepotByPage.response message, long rid) =>
        m_ItemLogic.OnGetItemDepotByPageResponse(message, rid);
    public static MessageRouteArg? OnItemDepotInfoRequest(Item_ItemDepotInfo.request message, long rid) =>
        m_ItemLogic.OnItemDepotInfoRequest(message, rid);
    public static MessageRouteArg? OnGetItemPublicDepotByPageResponse(Item_GetItemPublicDepotByPage.response message, long rid) =>
        m_ItemLogic.OnGetItemPublicDepotByPageResponse(message, rid);
    public static MessageRouteArg? OnItemPublicDepotInfoRequest(Item_ItemPublicDepotInfo.request message, long rid) =>
        m_ItemLogic.OnItemPublicDepotInfoRequest(message, rid);
    public static MessageRouteArg? OnItemInslayGemResponse(Item_InslayGem.response message, long rid) =>
        m_ItemLogic.OnItemInslayGemResponse(message, rid);
    /// <summary>
    /// Raised, although the public depot's contents above go to m_ItemLogic. The Item prefix alone
    /// does not decide the path: gem replies are forwarded, while exchange and item book replies
    /// are raised.
    /// </summary>
    public static void OnPublicDepotSafeFlg(Item_PublicDepotSafeFlg.response message, long rid) => Raise(message);
    public static void OnItemEffectsResponse(Other_ItemEffects.request message, long rid) => Raise(message);
    public static MessageRouteArg? OnItemRemoveGemResponse(Item_RemoveGem.response message, long rid) =>
        m_ItemLogic.OnItemRemoveGemResponse(message, rid);
    public static void OnItemNewExchangeItemResponse(Item_NewExchangeItem.response message, long rid) => Raise(message);
    public static void OnComposeResponse(Item_ItemBook.response message, long rid) => Raise(message);
    /// <summary>
    /// Taking an item out of the new depot and saving one into it have separate replies under
    /// ItemHandle. Reading that depot is answered by Item_NewItemDepotGet, taken by
    /// OnNewItemDepotGetResponse near the end.
    /// </summary>
    public static void OnGetItemToNewDepotResponse(ItemHandle_GetItemToNewDepot.response message, long rid) => Raise(message);
    public static void OnSaveItemToNewDepotResponse(ItemHandle_SaveItemToNewDepot.response message, long rid) => Raise(message);
    public static void OnitemUpAndRandResponse(Item_itemUpAndRand.response message, long rid) => Raise(message);

    /// <summary>
    /// An Item message that m_RoleLogic handles, not m_ItemLogic. The Lottery messages below take
    /// the other path and are raised.
    /// </summary>
    public static MessageRouteArg? LuckDrawResponse(Item_LuckDraw.response message, long rid) => m_RoleLogic.LuckDrawResponse(message, rid);
    public static void OnBuyRechargeItemResponse(Other_BuyRechargeItem.response message, long rid) => Raise(message);
    public static void OnLotteryDepotInfoResponse(Lottery_LotteryDepotInfo.response message, long rid) => Raise(message);
    public static void OnLotteryInfoGetResponse(Lottery_LotteryInfoGet.response message, long rid) => Raise(message);
    /// <summary>
    /// This reply and Other_RechargeCashUrl below are raised whole. No address is read from the
    /// message or opened here; that is left to whoever receives it.
    /// </summary>
    public static void OnGetRechaegeUrl(Other_GetRechargeUrl.response message, long rid) => Raise(message);
    public static void OnGetRechaegeCashUrl(Other_RechargeCashUrl.response message, long rid) => Raise(message);
    public static void SendLotteryEveryRechargeDate(Lottery_LotteryEveryRechargeDate.response message, long rid) => Raise(message);
    public static void SendLotteryEveryRechargeInfo(Lottery_LotteryEveryRechargeInfo.response message, long rid) => Raise(message);
    public static void SendSetXollaPay(ReCharge_SetXollaPay.response message, long rid) => Raise(message);
    /// <summary>
    /// The dates and the ranking itself are separate replies. The rid is dropped for both, and
    /// nothing here ties a ranking to the date it was asked for.
    /// </summary>
    public static void SendGetRankDateList(RechargeRankProtocl_GetRankDateList.response message, long rid) => Raise(message);
    public static void SendGetRechargeRankInfo(RechargeRankProtocl_GetRechargeRankInfo.response message, long rid) => Raise(message);
    public static void GetGetRechargeCritList(ReCharge_GetRechargeCritList.response message, long rid) => Raise(message);

    /// <summary>
    /// The target has another name: OnRolePetBoxInfo calls OnRolePetBoxResponse, and on
    /// m_RoleLogic, not on m_PetLogic. A search for the method name alone stops here and misses the
    /// handler.
    /// </summary>
    public static MessageRouteArg? OnRolePetBoxInfo(Role_PetBoxInfoHandle.response message, long rid) =>
        m_RoleLogic.OnRolePetBoxResponse(message, rid);
    /// <summary>
    /// The counterpart of OnItemEffectsResponse: both take a server-started Other message and raise
    /// it, although plain pet and item data go to m_PetLogic and m_ItemLogic.
    /// </summary>
    public static void OnPetEffectsResponse(Other_PetEffects.request message, long rid) => Raise(message);
    public static MessageRouteArg? OnPetInfoResponse(Pet_PetInfo.request message, long rid) => m_PetLogic.OnPetInfoResponse(message, rid);
    /// <summary>
    /// The page replies for the pet depot and the public pet depot have separate methods in
    /// m_PetLogic, as the item depots have in m_ItemLogic. Unlike items, this list has no
    /// server-started depot update for pets.
    /// </summary>
    public static MessageRouteArg? OnGetPetDepotByPageResponse(Pet_GetPetDepotByPage.response message, long rid) =>
        m_PetLogic.OnGetPetDepotByPageResponse(message, rid);
    public static MessageRouteArg? OnGetPetPublicDepotByPageResponse(Pet_GetPetPublicDepotByPage.response message, long rid) =>
        m_PetLogic.OnGetPetPublicDepotByPageResponse(message, rid);
    public static MessageRouteArg? OnPetReHeatingResponse(Pet_PetReHeating.response message, long rid) =>
        m_PetLogic.OnPetReHeatingResponse(message, rid);
    public static MessageRouteArg? UpPetStarResponse(Pet_UpPetStar.response message, long rid) =>
        m_PetLogic.UpPetStarResponse(message, rid);
    public static MessageRouteArg? DropPetResponse(Pet_DropPet.response message, long rid) => m_PetLogic.DropPetResponse(message, rid);
    /// <summary>
    /// Messages under PetCollect and NewPet are raised, those under Pet go to m_PetLogic. For
    /// example, Pet_UpPetStar returns a MessageRouteArg?, while PetCollect_GetPetCollectList
    /// returns nothing.
    /// </summary>
    public static void OnGetPetCollectList(PetCollect_GetPetCollectList.response message, long rid) => Raise(message);
    public static void OnGetPetPhotoList(PetCollect_GetPetPhotoList.response message, long rid) => Raise(message);
    public static void OnGetPetCollectRewardList(PetCollect_GetPetCollectRewardList.response message, long rid) => Raise(message);
    public static void SendpetRandAttrGetRecord(NewPet_petRandAttrGetRecord.response message, long rid) => Raise(message);
    public static void SendGetPetRecycleInfo(NewPet_GetPetRecycleInfo.response message, long rid) => Raise(message);

    public static void OnGetPeakPKVideosResponse(Other_GetPeakPKVideos.response message, long rid) => Raise(message);
    /// <summary>
    /// Takes Other_GetActivityRank and raises it. Rank_GetActivityRank, which has the same ending,
    /// goes to m_RankLogic through OnGetActivityRankResponse, so the prefix matters here.
    /// </summary>
    public static void OnNewGetActivityRankResponse(Other_GetActivityRank.response message, long rid) => Raise(message);
    /// <summary>
    /// The server starts this one. The activity ranking that the client asks for arrives as
    /// Rank_GetActivityRank.response, and m_RankLogic has a separate method for each.
    /// </summary>
    public static MessageRouteArg? SendActivityRank(Rank_SendActivityRank.request message, long rid) =>
        m_RankLogic.SendActivityRank(message, rid);
    /// <summary>
    /// The one Rank message in this list that is raised; the others go to m_RankLogic. A change
    /// made in m_RankLogic alone does not see the detail reply through this path.
    /// </summary>
    public static void OnGetRankDetailInfoResponse(Rank_GetRankDetailInfo.response message, long rid) => Raise(message);
    public static MessageRouteArg? OnGetActivityRankResponse(Rank_GetActivityRank.response message, long rid) =>
        m_RankLogic.OnGetActivityRankResponse(message, rid);
    public static MessageRouteArg? OnGetActivityRandFbResponse(Activity_RandFb.response message, long rid) =>
        m_RankLogic.OnGetActivityRandFbResponse(message, rid);
    /// <summary>
    /// Takes Activity_VideosMgr and goes to m_RankLogic. OnGetVideos, further down, takes
    /// Other_GetVideos and raises it; the two names differ only by the Response suffix.
    /// </summary>
    public static MessageRouteArg? OnGetVideosResponse(Activity_VideosMgr.response message, long rid) =>
        m_RankLogic.OnGetVideosResponse(message, rid);
    public static MessageRouteArg? OnSendRankRequest(Rank_SendRank.request message, long rid) =>
        m_RankLogic.OnSendRankRequest(message, rid);
    public static void OnPeakPKTimeToGuess(PeakPK_TimeToGuess.request message, long rid) => Raise(message);
    /// <summary>
    /// The random PK messages exist under two prefixes, RandomPkRec and NewRandomPkRec, with
    /// different types. RandomPkRec has eight methods here and NewRandomPkRec six: the two
    /// newspaper replies have no counterpart there. A listener for one type is not a listener for
    /// the other.
    /// </summary>
    public static void OnGetRandomPkInfoResponse(RandomPkRec_GetRandomPkInfo.response message, long rid) => Raise(message);
    public static void OnJoinorLeaveRandomPkResponse(RandomPkRec_JoinorLeaveRandomPk.response message, long rid) => Raise(message);
    /// <summary>
    /// Status and remaining turn time are started by the server, while the other RandomPkRec
    /// messages are replies. These two can therefore arrive without a call from the client.
    /// </summary>
    public static void OnRandomPkSendStatusResponse(RandomPkRec_RandomPkSendStatus.request message, long rid) => Raise(message);
    public static void OnGetRandomPkNewspaperDateListResponse(RandomPkRec_GetRandomPkNewspaperDateList.response message, long rid) =>
        Raise(message);
    public static void OnRandomPkPaperResponse(RandomPkRec_RandomPkPaper.response message, long rid) => Raise(message);
    public static void OnGetRandomPkVideosResponse(RandomPkRec_GetRandomPkVideos.response message, long rid) => Raise(message);
    public static void OnGetRandomPkRoleStatusResponse(RandomPkRec_GetRandomPkRoleStatus.response message, long rid) => Raise(message);
    public static void OnGetSendRandomPkLeftTurnTime(RandomPkRec_SendRandomPkLeftTurnTime.request message, long rid) => Raise(message);
    /// <summary>
    /// NewRank messages are raised, whereas most Rank messages reach m_RankLogic. The dates and the
    /// ranking for the MVP list again come as two independent replies.
    /// </summary>
    public static void OnGetRandPkMvpRankDateInfoResponse(NewRank_GetRandPkMvpRankDateInfo.response message, long rid) => Raise(message);
    public static void OnGetRandPkMvpRankInfoResponse(NewRank_GetRandPkMvpRankInfo.response message, long rid) => Raise(message);
    public static void OnGetNewRankInfoResponse(NewRank_GetNewRankInfo.response message, long rid) => Raise(message);
    public static void OnGetVideos(Other_GetVideos.response message, long rid) => Raise(message);
    /// <summary>
    /// Differs from OnGetRandomPkInfoResponse by its message type only: the body is the same call
    /// to Raise. Keep the prefixes apart when copying, since either type would compile.
    /// </summary>
    public static void SendGetRandomPkInfo(NewRandomPkRec_GetRandomPkInfo.response message, long rid) => Raise(message);
    public static void SendJoinorLeaveRandomPk(NewRandomPkRec_JoinorLeaveRandomPk.response message, long rid) => Raise(message);
    public static void SendRandomPkSendStatus(NewRandomPkRec_RandomPkSendStatus.request message, long rid) => Raise(message);
    public static void SendGetRandomPkVideos(NewRandomPkRec_GetRandomPkVideos.response message, long rid) => Raise(message);
    public static void SendGetRandomPkRoleStatus(NewRandomPkRec_GetRandomPkRoleStatus.response message, long rid) => Raise(message);
    public static void SendSendRandomPkLeftTurnTime(NewRandomPkRec_SendRandomPkLeftTurnTime.request message, long rid) => Raise(message);

    public static MessageRouteArg? OnGetRoleDetailResponse(Role_GetRoleDetail.response message, long rid) =>
        m_RoleLogic.OnGetRoleDetailResponse(message, rid);
    /// <summary>
    /// Despite its name this takes Role_NomalHandle.response. The switch information itself,
    /// Role_SwitchRoleInfo.request, comes in through RoleSwitchInfoRequest.
    /// </summary>
    public static MessageRouteArg? RoleSwitchInfo(Role_NomalHandle.response message, long rid) => m_RoleLogic.RoleSwitchInfo(message, rid);
    /// <summary>
    /// The saved points and the attribute plans below are raised and do not pass through
    /// m_RoleLogic here, although role details and many other Role messages do.
    /// </summary>
    public static void OnGetRolePointSaveResponse(Role_GetRolePointSave.response message, long rid) => Raise(message);
    public static void OnRoleAttributePlanSaveResponse(Role_RoleAttributePlanSave.response message, long rid) => Raise(message);
    public static void OnGetRoleAttributePlanResponse(Role_GetRoleAttributePlan.response message, long rid) => Raise(message);
    /// <summary>
    /// Forwards to a method with another name, OnRequestDigNavigateResponse. It is separate from
    /// OnRequestNavigateResponse, which serves Task_RequestNavigate, so check which of the two you
    /// mean before editing m_RoleLogic.
    /// </summary>
    public static MessageRouteArg? OnDigTreasureResponse(Role_DigTreasure.response message, long rid) =>
        m_RoleLogic.OnRequestDigNavigateResponse(message, rid);
    public static void SendRandTask(Role_RandTask.response message, long rid) => Raise(message);

    /// <summary>
    /// This black list is started by the server and kept with m_RoleLogic. NewEmail_GetNewBlackList
    /// is a different message, a reply, and is raised by OnGetNewBlackList.
    /// </summary>
    public static MessageRouteArg? OnSendBlackListRequest(Role_SendBlackList.request message, long rid) =>
        m_RoleLogic.OnSendBlackListRequest(message, rid);
    public static MessageRouteArg? OnChatPushMessageResponse(Chat_PushMsg.request message, long rid) =>
        m_ChatLogic.OnChatPushMessageResponse(message, rid);
    /// <summary>
    /// The one forwarder that does not pass the rid on: m_ChatLogic.OnChatHeartResponse takes only
    /// the message. Anything there that needs the rid would require a wider signature first.
    /// </summary>
    public static MessageRouteArg? OnChatHeartResponse(Chat_Heart.response message, long rid) => m_ChatLogic.OnChatHeartResponse(message);
    /// <summary>
    /// Email messages go to m_EmailLogic, while those under NewEmail and StrangerEmail are raised.
    /// Mail features therefore have two paths, and only this one returns a route.
    /// </summary>
    public static MessageRouteArg? OnEmailInfoResponse(Email_EmailInfo.request message, long rid) =>
        m_EmailLogic.OnEmailInfoResponse(message, rid);
    public static MessageRouteArg? OnEmailDeleteAllResponse(Email_EmailDeleteAll.response message, long rid) =>
        m_EmailLogic.OnEmailDeleteAllResponse(message, rid);
    public static MessageRouteArg? OnReadEmailResponse(Email_ReadEmail.response message, long rid) =>
        m_EmailLogic.OnReadEmailResponse(message, rid);
    /// <summary>
    /// Friend data started by the server goes to m_FriendLogic. The list the client asks for,
    /// Friend_GetFriendList.response, is raised instead, so the Friend prefix covers both paths.
    /// </summary>
    public static MessageRouteArg? OnFriendInfoResponse(Friend_FriendInfo.request message, long rid) =>
        m_FriendLogic.OnFriendInfoResponse(message, rid);
    public static MessageRouteArg? OnFriendAddApplyResponse(Friend_FriendAddApply.request message, long rid) =>
        m_FriendLogic.OnFriendAddApplyResponse(message, rid);
    public static void OnSendRoleMessageToClientResponse(Other_SendRoleMessageToClient.request message, long rid) => Raise(message);
    public static void OnGetFriendListResponse(Friend_GetFriendList.response message, long rid) => Raise(message);
    public static void OnSendNewFrendRTipResponse(NewEmail_NewFriendRedTip.response message, long rid) => Raise(message);
    /// <summary>
    /// Three NewEmail messages are started by the server: this one, the incoming message below, and
    /// the read notice in OnSendNewEmailMsgIsReaded. The rest under that prefix are replies to
    /// calls.
    /// </summary>
    public static void OnSendNewEmailMsgResponse(NewEmail_SendNewEmailMsgIsOk.request message, long rid) => Raise(message);
    public static void OnSendNewEmailMsgToClientResponse(NewEmail_SendNewEmailMsgToClient.request message, long rid) => Raise(message);
    public static void OnGetNewEmailFriendInfoResponse(NewEmail_GetNewEmailFriendInfo.response message, long rid) => Raise(message);
    public static void OnGetNewFrendThingsListByRidResponse(NewEmail_GetNewFrendThingsListByRid.response message, long rid) =>
        Raise(message);
    public static void OnGetNewFrendThingsInfoResponse(NewEmail_GetNewFrendThingsInfo.response message, long rid) => Raise(message);
    /// <summary>
    /// The reply to the client's own message to a stranger. A message coming from the server is
    /// StrangerEmail_SendStrangerEmailMsgToRole.request, two methods below, and its name differs by
    /// only a few letters.
    /// </summary>
    public static void OnSendStrangerEmailMsg(StrangerEmail_SendStrangerEmailMsg.response message, long rid) => Raise(message);
    public static void OnGetStangerList(StrangerEmail_GetStangerList.response message, long rid) => Raise(message);
    public static void OnSendStrangerEmailMsgToRole(StrangerEmail_SendStrangerEmailMsgToRole.request message, long rid) => Raise(message);
    public static void OnSendStrangerEmailIsReaded(StrangerEmail_SendStrangerEmailIsReaded.request message, long rid) => Raise(message);
    public static void OnGetStangerMessageInfo(StrangerEmail_GetStangerMessageInfo.response message, long rid) => Raise(message);
    public static void OnGetNewBlackList(NewEmail_GetNewBlackList.response message, long rid) => Raise(message);
    public static void OnGetRoleInfoListByUid(NewEmail_GetRoleInfoListByUid.response message, long rid) => Raise(message);
    public static void OnGetNewEmailFriendList(NewEmail_GetNewEmailFriendList.response message, long rid) => Raise(message);
    public static void OnGetNewFriendRoleInfo(NewEmail_GetNewFriendRoleInfo.response message, long rid) => Raise(message);
    /// <summary>
    /// Like the recharge replies, this is raised whole; the chat record is not fetched here.
    /// </summary>
    public static void OnGetNewFriendChatRecordUrl(NewEmail_GetNewFriendChatRecordUrl.response message, long rid) => Raise(message);
    public static void OnSendNewEmailMsgIsReaded(NewEmail_SendNewEmailMsgIsReaded.request message, long rid) => Raise(message);
    public static void OnGetNewSystemThingsList(NewEmail_GetNewSystemThingsList.response message, long rid) => Raise(message);

    /// <summary>
    /// Team messages go to m_TeamLogic. The team's own data, Team_TeamInfo, is forwarded near the
    /// end of the class and not in this group.
    /// </summary>
    public static MessageRouteArg? OnTeamNotifyResponse(Team_TeamNotify.request message, long rid) =>
        m_TeamLogic.OnTeamNotifyResponse(message, rid);
    public static MessageRouteArg? OnApplyListInfoRequest(Team_ApplyListInfo.request message, long rid) =>
        m_TeamLogic.OnApplyListInfoRequest(message, rid);
    public static MessageRouteArg? OnApplyJoinTeamResponse(Team_ApplyJoinTeam.response message, long rid) =>
        m_TeamLogic.OnApplyJoinTeamResponse(message, rid);
    public static MessageRouteArg? OnTeamModifyTargetResponse(Team_ModifyTarget.response message, long rid) =>
        m_TeamLogic.OnTeamModifyTargetResponse(message, rid);
    /// <summary>
    /// Takes Team_TeamFarJoin and goes to m_TeamLogic. The far-team messages under NewRole take
    /// other paths: GetFarTeam is raised below, and JoinFarTeam is passed to Say by
    /// SendJoinFarTeam.
    /// </summary>
    public static MessageRouteArg? OnTeamFarInfoResponse(Team_TeamFarJoin.response message, long rid) =>
        m_TeamLogic.OnTeamFarInfoResponse(message, rid);
    public static MessageRouteArg? OnPartnerInfoResponse(Partner_PartnerInfo.request message, long rid) =>
        m_PartnerLogic.OnPartnerInfoResponse(message, rid);
    public static void SendGetFarTeam(NewRole_GetFarTeam.response message, long rid) => Raise(message);

    /// <summary>
    /// Of the seven Trans, upload and download messages in this group, six are started by the
    /// server. Only Role_GetAllTransInfo answers a call. The group adds no ordering of its own:
    /// begin, over, suspend and lock are each forwarded as they come.
    /// </summary>
    public static MessageRouteArg? OnTransBeginNotifyResponse(Role_TransBeginNotify.request message, long rid) =>
        m_RoleLogic.OnTransBeginNotifyResponse(message, rid);
    public static MessageRouteArg? OnTransOverNotifyResponse(Role_TransOverNotify.request message, long rid) =>
        m_RoleLogic.OnTransOverNotifyResponse(message, rid);
    public static MessageRouteArg? OnSuspendTransResponse(Role_SuspendTrans.request message, long rid) =>
        m_RoleLogic.OnSuspendTransResponse(message, rid);
    public static MessageRouteArg? OnNewUploadResponse(Role_NewUpload.request message, long rid) =>
        m_RoleLogic.OnNewUploadResponse(message, rid);
    public static MessageRouteArg? OnNewDownloadResponse(Role_NewDownload.request message, long rid) =>
        m_RoleLogic.OnNewDownloadResponse(message, rid);
    public static MessageRouteArg? OnLockTransResponse(Role_LockTrans.request message, long rid) =>
        m_RoleLogic.OnLockTransResponse(message, rid);
    public static MessageRouteArg? OnGetAllTransInfoResponse(Role_GetAllTransInfo.response message, long rid) =>
        m_RoleLogic.OnGetAllTransInfoResponse(message, rid);
    public static MessageRouteArg? BankInfo(Other_Bank.response message, long rid) => m_RoleLogic.BankInfo(message, rid);
    /// <summary>
    /// The trade messages from here to OnGetTradeSaveItemPetResponse are raised. The question and
    /// the start of a trade are not among them: OnTradeRequestGetResponse and OnTradeBeginResponse
    /// act on those directly and do use the rid.
    /// </summary>
    public static void OnTradeUploadThingResponse(RoleTrade_TradeUploadThing.response message, long rid) => Raise(message);
    public static void OnTradeChangeThingResponse(RoleTrade_TradeChangeThing.request message, long rid) => Raise(message);
    public static void OnTradeGetItemInfoResponse(RoleTrade_TradeGetItemInfo.response message, long rid) => Raise(message);
    public static void OnTradeGetPetInfoResponse(RoleTrade_TradeGetPetInfo.response message, long rid) => Raise(message);
    /// <summary>
    /// Confirming, handling and stopping a trade are started by the server, as is the change
    /// message above. With the rid dropped in Raise, a listener that must know whose trade is meant
    /// has to find it in another way.
    /// </summary>
    public static void OnTradeSureSendResponse(RoleTrade_TradeSureSend.request message, long rid) => Raise(message);
    public static void OnTradeHandleingResponse(RoleTrade_TradeHandleing.request message, long rid) => Raise(message);
    public static void OnTradeStopSendResponse(RoleTrade_TradeStopSend.request message, long rid) => Raise(message);
    public static void OnGetTradeSaveListResponse(RoleTrade_GetTradeSaveList.response message, long rid) => Raise(message);
    public static void OnGetTradeSaveItemPetResponse(RoleTrade_GetTradeSaveItemPet.response message, long rid) => Raise(message);
    /// <summary>
    /// The twelve ShopBooth messages go to m_ShopLogic. All are replies except
    /// ShopBooth_GoodsSelledNotify, which the server starts.
    /// </summary>
    public static MessageRouteArg? OnShopBoothGoodsUpDownResponse(ShopBooth_GoodsUpDown.response message, long rid) =>
        m_ShopLogic.OnShopBoothGoodsUpDownResponse(message, rid);
    public static MessageRouteArg? OnShopBoothGoodsSelfResponse(ShopBooth_GoodsSelf.response message, long rid) =>
        m_ShopLogic.OnShopBoothGoodsSelfResponse(message, rid);
    /// <summary>
    /// Getting the list and changing it are two messages with nearly the same name: GetFouceGoods
    /// here and FouceGoods in the next method. Each has its own handler in m_ShopLogic.
    /// </summary>
    public static MessageRouteArg? OnShopBoothGetFouceGoodsResponse(ShopBooth_GetFouceGoods.response message, long rid) =>
        m_ShopLogic.OnShopBoothGetFouceGoodsResponse(message, rid);
    public static MessageRouteArg? OnShopBoothFouceGoodsResponse(ShopBooth_FouceGoods.response message, long rid) =>
        m_ShopLogic.OnShopBoothFouceGoodsResponse(message, rid);
    public static MessageRouteArg? OnShopBoothBuyGoodsResponse(ShopBooth_BuyGoods.response message, long rid) =>
        m_ShopLogic.OnShopBoothBuyGoodsResponse(message, rid);
    public static MessageRouteArg? OnShopBoothGoodsBackResponse(ShopBooth_GoodsBackOn.response message, long rid) =>
        m_ShopLogic.OnShopBoothGoodsBackResponse(message, rid);
    public static MessageRouteArg? OnShopBoothGetSellingGoodsResponse(ShopBooth_GetSellingGoods.response message, long rid) =>
        m_ShopLogic.OnShopBoothGetSellingGoodsResponse(message, rid);
    public static MessageRouteArg? OnShopBoothGetShopBoothRecordResponse(ShopBooth_GetShopBoothRecord.response message, long rid) =>
        m_ShopLogic.OnShopBoothGetShopBoothRecordResponse(message, rid);
    public static MessageRouteArg? OnShopBoothGoodsSelledNotifyResponse(ShopBooth_GoodsSelledNotify.request message, long rid) =>
        m_ShopLogic.OnShopBoothGoodsSelledNotifyResponse(message, rid);
    public static MessageRouteArg? OnGetSelledGoodsPriceResponse(ShopBooth_GetSelledGoodsPrice.response message, long rid) =>
        m_ShopLogic.OnGetSelledGoodsPriceResponse(message, rid);
    public static MessageRouteArg? OnShopBoothAllGoodsResponse(ShopBooth_AllGoods.response message, long rid) =>
        m_ShopLogic.OnShopBoothAllGoodsResponse(message, rid);
    public static MessageRouteArg? GetAllShopBoothTypeResponse(ShopBooth_GetAllShopBoothType.response message, long rid) =>
        m_ShopLogic.GetAllShopBoothTypeResponse(message, rid);
    /// <summary>
    /// Own item goods and own pet goods come as separate Other messages, and both still go to
    /// m_ShopLogic. The next two Other messages do not; they are raised.
    /// </summary>
    public static MessageRouteArg? MyItemShopGoodsResponse(Other_MyItemShopGoods.response message, long rid) =>
        m_ShopLogic.MyItemShopGoodsResponse(message, rid);
    public static MessageRouteArg? MyPetShopGoodsResponse(Other_MyPetShopGoods.response message, long rid) =>
        m_ShopLogic.MyPetShopGoodsResponse(message, rid);
    public static void GetNewShopBoothGoodType(Other_GetNewShopBoothGoodType.response message, long rid) => Raise(message);
    public static void GetNewShopBoothGoodInfo(Other_GetNewShopBoothGoodInfo.response message, long rid) => Raise(message);
    /// <summary>
    /// Among the new shop messages, only this one and Other_NewShopBuyGood go to m_ShopLogic and
    /// return a route. The types, details, records and prices are raised, so the shop's replies do
    /// not meet in one place.
    /// </summary>
    public static MessageRouteArg? GetNewShopBoothByIndex(Other_GetNewShopGoodByIndex.response message, long rid) =>
        m_ShopLogic.GetNewShopBoothByIndex(message, rid);
    public static MessageRouteArg? NewShopBuyGood(Other_NewShopBuyGood.response message, long rid) =>
        m_ShopLogic.NewShopBuyGood(message, rid);
    public static void NewNewShopGetRecordDate(Other_NewShopGetRecordDate.response message, long rid) => Raise(message);
    public static void OnNewShopGetRecord(Other_NewShopGetRecord.response message, long rid) => Raise(message);
    /// <summary>
    /// Item prices and pet prices have separate replies. A listener for one does not receive the
    /// other, even though both pass through the same helper.
    /// </summary>
    public static void OnNewShopGetItemPriceRecord(Other_NewShopGetItemPriceRecord.response message, long rid) => Raise(message);
    public static void OnNewShopGetPetPriceRecord(Other_NewShopGetPetPriceRecord.response message, long rid) => Raise(message);
    /// <summary>
    /// Started by the server, unlike NewEmail_NewFriendRedTip, which is a reply. A tip for the shop
    /// can therefore appear without the client asking for it.
    /// </summary>
    public static void OnNewShopSendRedTip(Other_NewShopSendRedTip.request message, long rid) => Raise(message);

    public static void SendRoleLevelActivityInfo(Activity_RoleLevelActivityInfo.response message, long rid) => Raise(message);
    /// <summary>
    /// Void although it forwards to a logic object. If m_LoginLogic.OnServerListResponse returns a
    /// value it is discarded here, so a caller never gets a route from this method.
    /// </summary>
    public static void OnServerListResponse(System_ServerList.response message, long rid) =>
        m_LoginLogic.OnServerListResponse(message, rid);
    /// <summary>
    /// The empty body means that a call has no effect: the message is neither raised nor forwarded.
    /// Do not expect a listener to hear of Task_TaskwaitThingCheck through this method.
    /// </summary>
    public static void OnTaskwaitThingCheckResponse(Task_TaskwaitThingCheck.request message, long rid) { }
    /// <summary>
    /// Also without effect. The role data that is used comes as Role_RoleInfo through
    /// OnRoleInfoResponse.
    /// </summary>
    public static void OnGetUserRoleInfo(User_RoleInfo.request message, long rid) { }
    /// <summary>
    /// This and the next two belong with the Guild group above and follow its rule: started by the
    /// server, handled by m_GuildLogic, result returned unchanged.
    /// </summary>
    public static MessageRouteArg? OnGuildInfoResponse(Guild_GuildInfo.request message, long rid) =>
        m_GuildLogic.OnGuildInfoResponse(message, rid);
    public static MessageRouteArg? OnGuildUpdateApplyListResponse(Guild_UpdateGuildApply.request message, long rid) =>
        m_GuildLogic.OnGuildUpdateApplyListResponse(message, rid);
    public static MessageRouteArg? OnGuildUpdateGuildMemberResponse(Guild_UpdateGuildMember.request message, long rid) =>
        m_GuildLogic.OnGuildUpdateGuildMemberResponse(message, rid);
    public static MessageRouteArg? OnTeamInfoResponse(Team_TeamInfo.request message, long rid) =>
        m_TeamLogic.OnTeamInfoResponse(message, rid);
    /// <summary>
    /// PeakPK messages are raised whether they are replies, like this one and the full data below,
    /// or started by the server, like PeakPK_TimeToGuess.
    /// </summary>
    public static void OnMyPeakPKInfoResponse(PeakPK_GetMyPeakPKInfo.response message, long rid) => Raise(message);
    public static void OnGetPeakPKAllDataResponse(PeakPK_GetPeakPKData.response message, long rid) => Raise(message);
    /// <summary>
    /// Answers the client's login call. The later notice that login is complete is a separate
    /// message, handled by OnRoleLoginCompleteResponse, so success here should not be read as that
    /// notice.
    /// </summary>
    public static MessageRouteArg? OnRoleLoginResponse(Role_RoleLogin.response message, long rid) =>
        m_RoleLogic.OnRoleLoginResponse(message, rid);
    public static void OnNewItemDepotGetResponse(Item_NewItemDepotGet.response message, long rid) => Raise(message);
    /// <summary>
    /// Only the status comes this way, started by the server. Manor fight details arrive through
    /// the Guild, NewGuild and Other methods above.
    /// </summary>
    public static void OnSendManorFightStatus(NewManor_SendManorFightStatus.request message, long rid) => Raise(message);
}

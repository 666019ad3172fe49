/*
 * Joins the server's messages and the client's events to their handlers, and keeps the shown
 * role's figure, map and battle in step with its record. Init makes the subscriptions through
 * _heard, and UnInit ends them together. The handlers read the role through Me and its figure
 * through Figure, which can be null at any time, for instance when the figure is no longer alive.
 * Some messages also concern roles that are logged in but not shown; their handlers go by
 * Common.dispatchRid instead of Me.
 */
namespace Client;

/// <summary>Answers, for the role that is shown, what no single screen owns: taps on
/// figures, links in texts, warps, navigation, notices.</summary>
public partial class GameMainHandler : SingletonTemplate<GameMainHandler>
{
    /// <summary>
    /// On this map the client asks for the melee's status, and only here may UILuanDouTimeScreen
    /// open.
    /// </summary>
    private const long MeleeMap = 1005;

    /// <summary>
    /// Subscriptions belong in this scope, or UnInit would leave them behind.
    /// </summary>
    private readonly Scope _heard = new();

    public override void Init()
    {
        _heard.Route<Role_RoleInfo.request>(RoleInfoResponse);
        _heard.Route<Role_RoleLogin.response>(_ => RoleView.Restore());
        // The states of the figures on the map are refreshed with each task message; a line to
        // speak is played only if the message carries a positive sliceChatId.
        _heard.Route<Task_TaskInfo.request>(told =>
        {
            RefreshNpcState();
            if (told is { sliceChatId: > 0 })
                SliceChatResponse(told);
        });
        _heard.Route<Team_TeamNotify.request>(TeamNotifyRequest);
        _heard.Route<Task_RequestNavigate.response>(TaskRequestNavigateResponse);
        _heard.Route<Role_DigTreasure.response>(TaskRequestNavigateResponse);
        _heard.Route<System_CommonNotify.request>(OnSystemNotifyRequest);
        _heard.Route<Role_SyncSliceChat.request>(SliceChatResponse);
        _heard.Route<Role_GetRoleDetail.response>(OtherRoleDetailResponse);
        _heard.Route<Other_GetNewShopGoodByIndex.response>(ShowGood);

        _heard.On(EventManager.OnShowSelectRole, OnShowSelectRole);
        _heard.On(EventManager.OnClickRole, OnClickRole);
        // A role that comes into sight is reported to the journey, with OnClickRole as the
        // callback, so a meeting can run the same steps as a tap.
        _heard.On(EventManager.OtherRoleCreateByAOI, awaited => Figure?.Journey.Meet(awaited.m_Role.roleAttr.rid, OnClickRole));
        _heard.On(EventManager.OnRefreshItemInfo, ItemInfoResponse);
        _heard.On(EventManager.OnPetAddDelMessage, OnPetAddDelMessage);
        _heard.On(EventManager.OnPetInfoChange, changes => TellOfChanges(changes, Role.realCurLoginRid));
        _heard.On(EventManager.OnPetsOfOtherRole, OnPetsOfOtherRole);
        _heard.On(EventManager.OnPetTrans, OnPetTrans);
        _heard.On(EventManager.OnClickRichTextLink, OnClickRichTextLink);
        _heard.On(EventManager.OnMapDrawOk, OnMapDrawOk);
        _heard.On(EventManager.OnGetChatMsg, OnGetChatMsg);
        _heard.On(EventManager.OnRequestNavigate, OnRequestNavigate);

        // The shown role is left out because RoleInfoResponse already calls NotifyMessage for it;
        // without the check its gains would be told twice.
        _heard.AnswerOfAnyRole<Role_RoleInfo.request>(_ =>
        {
            if (Common.dispatchRid != Role.realCurLoginRid && TellsGainsOf(Common.dispatchRid))
                NotifyMessage(MultiDataMgr<Role>.GetEx(Common.dispatchRid));
        });
        _heard.AnswerOfAnyRole<Other_ItemEffects.request>(OnItemEffectsResponse);
        _heard.AnswerOfAnyRole<Other_PetEffects.request>(OnPetEffectsResponse);
        _heard.AnswerOfAnyRole<Role_LoginComplete.request>(_ =>
        {
            // Copied, because the callback below sends each request again in the name of this role
            // and must not depend on what dispatchRid says later.
            var rid = Common.dispatchRid;
            Common.m_ThreadPoolMgr.GetGameSocketDriver(rid).Open.AskAgain(asked => ClientSendProtocolMsg.SendProtocolMsg(asked, true, rid));
            // It says that the server is out of reach, and takes every click.
            if (rid == Role.realCurLoginRid)
                EndWait();
            TellWhatCameMeanwhile(MultiDataMgr<Role>.GetEx(rid), rid);
        });
        _heard.Answer<NewRole_GetRoleItem.response>(OnGetItemInfoResponse);
        _heard.Answer<NewRole_GetRolePet.response>(OnGetPetInfoResponse);
        _heard.Answer<NewRole_RealHideMode.response>(_ => AOIHandler.Instance.ShowOthers(false));
        _heard.Answer<Team_TeamInfo.request>(team =>
        {
            // Whoever hides strangers still sees his team. A sync tells only of wounds, mounts and the like.
            if (!team.syncFlag && Me.roleAttr.hideMode == 1)
                AOIHandler.Instance.ShowOthers(false);
        });
        _heard.Answer<NewRandomPkRec_GetRandomPkRoleStatus.response>(OnGetRandomPkRoleStatus);
        _heard.Answer<NewRandomPkRec_SendRandomPkLeftTurnTime.request>(SendRandomPkLeftTurnTime);

        _heard.On(EventManager.OnFastBattleChange, OnFastBattleChange);
    }

    public override void UnInit() => _heard.End();

    private static Role Me => Singleton<Role>.Instance;
    /// <summary>
    /// Checks that the figure is still alive, not just that the script is there. Fetch it anew
    /// after a wait or a change of state.
    /// </summary>
    private static RoleNormalEvent? Figure =>
        Singleton<MainLogic>.Instance.m_MainRoleScript is { } figure && figure.Alive() ? figure : null;
    private static bool IsBattleShown => BattleScene.Instance.m_battleIndex > 0;
    /// <summary>
    /// 0 stands for no current state.
    /// </summary>
    private static int State => StateMachine.Instance.CurrentState?.GetStateId ?? 0;

    /// <summary>
    /// Handles a new record of the shown role by comparing it with m_BeforeRole. Without a figure
    /// it stops at once, so no gains are told and no figures refreshed either.
    /// </summary>
    public void RoleInfoResponse(MessageRouteArg arg)
    {
        if (arg.rid != Role.realCurLoginRid || Figure is not { } figure)
            return;
        var (before, now) = (Me.m_BeforeRole?.roleAttr, Me.roleAttr);
        var isMapShown = StateMachine.Instance.CurrentState is Gaming;
        // Only the step into a warp counts: a missing earlier record passes as not warping, while
        // a second record during the same warp doesn't report to the journey again. It is told
        // before RoleUpdateImpl starts the transfer.
        if (isMapShown && now.isWarp && before is not { isWarp: true })
            figure.Journey.WasTaken();
        RoleUpdateImpl(figure);
        // Whoever has fled, or fought fast, is on his map before the server says that the battle is over.
        if (isMapShown && before?.status == (long)RoleStatus.BATTLE && now.status == (long)RoleStatus.NORMAL)
            RoleView.GoOn();
        NotifyMessage(Me);
        RefreshNpcState();
    }

    /// <summary>Redraws a figure, or takes the player's to the map that it was sent to.</summary>
    public void RoleUpdateImpl(RoleNormalEvent figure)
    {
        // Four outcomes: another role's figure is redrawn, and so is the player's own without a
        // warp. With a warp the own figure is transferred if the state is Gaming, and left alone
        // in any other state.
        if (figure.m_Role != Me || !Me.roleAttr.isWarp)
            figure.RefreshRole(false);
        else if (StateMachine.Instance.CurrentState is Gaming)
            Singleton<MainLogic>.Instance.SceneTransfer(false);
    }

    private static void RefreshNpcState() => Singleton<RoleLogic>.Instance.ShowStaticNpc();

    /// <summary>Only the role that was brought there goes on, not one that the player has turned to meanwhile.</summary>
    private void TaskRequestNavigateResponse(MessageRouteArg arg)
    {
        // Both are held from before the wait and compared afterwards. If the player has switched
        // roles or the figure was replaced during the transfer, the navigation is dropped.
        var figure = Figure;
        var role = Me;
        CallWaiter.CallBackByConditios(() => !role.isTransfering, () =>
        {
            if (role == Me && Figure == figure)
                figure?.TaskNextNavigate();
        });
    }

    private void OnRequestNavigate(bool b)
    {
        // Only false has an effect; true leaves a running navigation as it is.
        if (!b)
            Figure?.CanCleNavigate(false);
    }

    /// <summary>
    /// Switching to fast during the role's own battle reports the playback as over, leaves for the
    /// map and shows the figure again. Switching back on the map, while status is still 1, requests
    /// the battle's information. A watched battle is not left, and other combinations change
    /// nothing.
    /// </summary>
    private void OnFastBattleChange(long rid, bool isFast)
    {
        if (rid != Role.realCurLoginRid)
            return;
        if (isFast && State == EStateConst.Battle && !BattleScene.Instance.isWatchBattle)
        {
            ClientSendProtocolMsg.SendBattleBattlePlayOver(rid);
            ClientSendProtocolMsg.SendBattleUnwatched(rid, rid);
            StateMachine.Instance.ChangeState<Gaming>();
            Figure?.ChangeShowStatus(true);
        }
        else if (!isFast && State == EStateConst.Gaming && Me.roleAttr.status == 1)
        {
            Log.Info("SendBattleAllInfo !!!");
            ClientSendProtocolMsg.SendBattleAllInfo(rid, 0);
        }
    }

    /// <summary>
    /// Plays a short line above the speaker, in the battle if one is shown, otherwise among the
    /// roles around. Blocked speakers, a rid of 0 or less and roles without a figure are passed
    /// over silently.
    /// </summary>
    private void SliceChatResponse(MessageRouteArg? arg)
    {
        if (arg is not { rid: > 0 } || Role.blackRid.Contains(arg.rid))
            return;
        if (!IsBattleShown)
            AOIHandler.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(arg.rid)?.NewPlaySliceChat(arg.sliceChatId);
        else if (Singleton<BattleLogic>.Instance.GetRoleBattleEvent(arg.rid) is { Enabled: true } role)
            role.NewPlaySliceChat(arg.sliceChatId);
    }

    /// <summary>
    /// The state alone isn't enough: a role can be in Gaming while its status is still 1, and then
    /// no melee screens open.
    /// </summary>
    private static bool IsOnMap => State == EStateConst.Gaming && Me.roleAttr.status != 1;

    private void OnMapDrawOk(long map)
    {
        Log.Info("OnMapDrawOk");
        if (Singleton<MapLogic>.Instance.isRandomPkMap(map) && IsOnMap)
            OpenOnce<UIMeleeTimeScreen>();
        // The screen isn't opened here but when the answer reports status 1. On any other map, or
        // with status 1 of the role, it is closed.
        if (IsOnMap && Me.roleAttr.map == MeleeMap)
            ClientSendProtocolMsg.SendNewGetRandomPkRoleStatus(0);
        else
            GameUIManager.Instance.CloseUI<UILuanDouTimeScreen>();
    }

    private void OnGetRandomPkRoleStatus(NewRandomPkRec_GetRandomPkRoleStatus.response response)
    {
        if (response.status == 1)
            ShowMeleeTime();
    }

    /// <summary>
    /// The arrival of the message is enough; its content isn't read.
    /// </summary>
    private void SendRandomPkLeftTurnTime(NewRandomPkRec_SendRandomPkLeftTurnTime.request request) => ShowMeleeTime();

    private static void ShowMeleeTime()
    {
        // Checked again, since the role may have left the map between the question and the answer.
        if (IsOnMap && Me.roleAttr.map == MeleeMap)
            OpenOnce<UILuanDouTimeScreen>();
    }

    private static void OpenOnce<S>() where S : ScreenBase
    {
        // A screen that is already open stays as it is instead of being opened a second time.
        if (GameUIManager.Instance.GetUI<S>() == null)
            GameUIManager.Instance.OpenUI<S>();
    }
}

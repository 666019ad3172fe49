/*
 * Sets up the view of the walking role: Open gives each panel its sub screen, opens the lasting
 * windows, binds the buttons and subscribes to events. Requests to the server follow the handlers
 * that take their answers, and which ones are sent depends on the map the role stands on. Each
 * drawn map and each role event leads to OnUpdateTimeLimitMap, which runs the countdown of maps
 * with a time limit. What Loaded hands to Life undoes the announcement made in Open and closes the
 * time windows.
 */
namespace Client;

public class BottomModulePanelCtrl : UISubCtrlBase;
public class BottomModulePanelScreen : Sub<BottomModulePanelCtrl>;

public class UIHomeCtrl : UICtrlBase
{
    public UserBaseInfoCtrl userBaseInfoCtrl;
    public TaskPanelCtrl taskPanelCtrl;
    public MapPanelCtrl mapPanelCtrl;
    public BottomModulePanelCtrl bottomModulePanelCtrl;
    public PhoneInfoPanelCtrl phoneInfoPanelCtrl;
    public ButtonBase btnSwitchRole, btnBumpEnemy, btnHead, btnBumpEnemy2, btnAssA, geRenChangKu;
    public Node limitTimeObj;
}

/// <summary>What the player sees while the role walks the map. It brings the other lasting parts of the view along.</summary>
public partial class UIHomeScreen() : Screen<UIHomeCtrl>(UIConst.UIHome)
{
    /// <summary>
    /// Only on this map is the melee status of the role asked for; on others the window that counts
    /// down to it is closed.
    /// </summary>
    private const long MeleeEntrance = 1005;

    private RoleAttr Me => Shown.roleAttr;
    private static MapLogic Map => Singleton<MapLogic>.Instance;

    protected override void Loaded()
    {
        // Answers the true that Open broadcasts, so listeners learn that the home view is gone.
        // The two time windows are screens of their own and have to be closed by name.
        Life.Own(() =>
        {
            EventManager.OnUIhome.BroadcastMessage(false);
            GameUIManager.Instance.CloseUI<UIMeleeTimeScreen>();
            GameUIManager.Instance.CloseUI<UILuanDouTimeScreen>();
        });
    }

    public override bool OnEscape()
    {
        // Escape first shrinks an enlarged map, through the first MapChangeEvent found below this
        // node. Without one, or with a small map, the usual escape applies.
        if (!Singleton<MainLogic>.Instance.IsMapLarge || m_Ctrl.Node.AllDown<MapChangeEvent>() is not [var map, ..])
            return base.OnEscape();
        map.OnChangeMap();
        // True tells the caller that the key is used up.
        return true;
    }

    protected override void Open()
    {
        EventManager.OnUIhome.BroadcastMessage(true);
        m_Ctrl.userBaseInfoCtrl.Use<UserBaseInfoScreen>();
        m_Ctrl.taskPanelCtrl.Use<TaskPanelScreen>();
        m_Ctrl.mapPanelCtrl.Use<MapPanelScreen>();
        m_Ctrl.phoneInfoPanelCtrl.Use<PhoneInfoPanelScreen>();
        m_Ctrl.bottomModulePanelCtrl.Use<BottomModulePanelScreen>();
        OpenLasting();
        AddButtons();
        Now.On(EventManager.OnTradeDepotFlgChange, OnReFreshRole);
        Now.Answer<NewManor_SendManorFightStatus.request>(OnSendManorFightStatus);
        // The answer arrives in OnSendManorFightStatus, which is subscribed just above.
        if (Map.isManorFightMap(Me.map))
            ClientSendProtocolMsg.SendGetManorFightStatus(ShownRid);
        if (Map.isRandomPkMap(Me.map))
            OpenOnce<UIMeleeTimeScreen>();
        // After a battle the role still counts as fighting here; the answer comes once it doesn't.
        if (Me.map == MeleeEntrance)
            ClientSendProtocolMsg.SendNewGetRandomPkRoleStatus(ShownRid);
        else
            GameUIManager.Instance.CloseUI<UILuanDouTimeScreen>();
        Now.On(EventManager.OnMapDrawOk, OnUpdateTimeLimitMap);
        // a journey closes the purses with all other windows
        Now.On(EventManager.OnMapDrawOk, _ => GameUIManager.Instance.SetCurrency(this));
        Now.On(EventManager.OnRoleInfo, OnUseAddTimer);
        // The event speaks only of maps drawn from now on, so the map the role stands on already
        // is handled here.
        OnUpdateTimeLimitMap(Me.map);
    }

    /// <summary>The parts that stay through battles.</summary>
    internal static void OpenLasting()
    {
        // OpenOnce passes over windows that are there, so coming back from a battle doesn't open
        // these a second time.
        OpenOnce<ChatPanelScreen>();
        OpenOnce<UIFunctionsScreen>();
        OpenOnce<TopModulePanelScreen>();
        OpenOnce<UIBuffScreen>();
        OpenOnce<UICurrencyFlyScreen>();
        UITool.ShowHideBulletin(true);
    }

    /// <summary>
    /// Reads the flag afresh at each showing; changes in between come through OnReFreshRole.
    /// </summary>
    public override void OnShow() => m_Ctrl.geRenChangKu.SetActiveEx(Me.tradeDepotFlg);

    private static void OpenOnce<S>() where S : ScreenBase
    {
        if (!GameUIManager.Instance.IsHasUI<S>())
            GameUIManager.Instance.OpenUI<S>(null, isAsycLoad: true);
    }

    private void AddButtons()
    {
        // The event switches the two buttons, not the press, so they show what was reported and
        // not what was asked for.
        Now.On(EventManager.OnRoleLoopBattleFlg, OnLoopBattleFlgResponse);
        Now.On(m_Ctrl.btnSwitchRole.Clicked, SwitchRoleWindows.OpenUsual);
        Now.Opens<UIRoleShowScreen>(m_Ctrl.btnHead);
        Now.Opens<UITradingWarehouseScreen>(m_Ctrl.geRenChangKu);
        Now.Opens<UIModifierScreen>(m_Ctrl.btnAssA);
        Now.On(m_Ctrl.btnBumpEnemy.Clicked, SeekFights);
        Now.On(m_Ctrl.btnBumpEnemy2.Clicked, () => ClientSendProtocolMsg.SendRoleUnLoopBattle(ShownRid));
        // The event tells only of changes, so the first look comes from the role's own flag.
        ShowSeeking(Me.autoEncountFlag);
    }

    private void SeekFights()
    {
        ClientSendProtocolMsg.SendRoleLoopBattle(ShownRid);
        var main = Singleton<MainLogic>.Instance;
        // A route under way is dropped and the role halted, so that the search starts from a
        // standing role.
        main.CancleXunRoad();
        main.StandStill();
    }

    private void OnLoopBattleFlgResponse(bool isLoop, long rid)
    {
        // The event carries the rid it is about; other roles must not switch the buttons of the
        // one shown.
        if (rid == ShownRid)
            ShowSeeking(isLoop);
    }

    private void ShowSeeking(bool isLoop)
    {
        // Exactly one of the two is seen: the first starts the search, the second ends it.
        m_Ctrl.btnBumpEnemy.SetActiveEx(!isLoop);
        m_Ctrl.btnBumpEnemy2.SetActiveEx(isLoop);
    }

    private void OnReFreshRole(long rid, bool isOn)
    {
        if (rid == ShownRid)
            m_Ctrl.geRenChangKu.SetActiveEx(isOn);
    }

    /// <summary>The countdown to a fight of families belongs to its map. Between two maps nothing could show it, nor in a battle that
    /// has begun meanwhile.</summary>
    private void OnSendManorFightStatus(NewManor_SendManorFightStatus.request fight)
    {
        // The values are taken out of the message now, since the callback below may run later.
        var told = new UIClanWarsScreenParameter((int)fight.status, fight.leftTime);
        // Waits until the role is no longer between maps. What the callback tests is therefore the
        // state after the journey, not the one when the message came.
        CallWaiter.CallBackByConditios(() => !Shown.isTransfering, () =>
        {
            // This screen may have begun to close during the wait.
            if (isClosing)
                return;
            // Off the fight's map, or once the stage is Over, the countdown is closed. Otherwise
            // it is opened only if it isn't there, and an open one is left as it is.
            if (!Map.isManorFightMap(Me.map) || told.stage == UIClanWarsScreen.Over)
                GameUIManager.Instance.CloseUI<UIClanWarsScreen>();
            else if (!GameUIManager.Instance.IsHasUI<UIClanWarsScreen>())
                GameUIManager.Instance.OpenUI<UIClanWarsScreen>(told, isAsycLoad: true);
        });
    }
}

/*
 * Wires a page of switches and applies what they change. Flags of the shown role go to the server
 * as messages and are shown anew at its login answer, while options of this device are written to
 * LocalStore. HideOthers, ShowNames and Speak carry a changed option over to the figures and
 * windows that already exist, and BattleFigures reaches the fighters for ShowNames. Speak closes
 * open windows, after which the language switch opens the settings again at this page.
 */
using static Client.ClientSendProtocolMsg;

namespace Client;

public class UISettingOtherCtrl : UISubCtrlBase
{
    public ToggleEx togTeam, togInvitation, togPk, togShowName, togFamily, togTrading, togWeather, togRadio, togAutoEat,
        togShielding, togLanguage, togFps;
}

public class UISettingOtherScreen : SettingPage<UISettingOtherCtrl>
{
    protected override void Open()
    {
        Wish(m_Ctrl.togTeam, role => role.teamJoinFlag, on => SendRoleTeamJoin(on, ShownRid));
        Wish(m_Ctrl.togInvitation, role => role.teamInviteFlag, RoleModifyType.TeamInviteFlag);
        Wish(m_Ctrl.togAutoEat, role => role.eatMeatFlag, RoleModifyType.EatMeatFlag);
        Wish(m_Ctrl.togPk, role => role.pvpInviteFlag, RoleModifyType.PvpInviteFlag);
        Wish(m_Ctrl.togFamily, role => role.guildInviteFlag, RoleModifyType.GuildInviteFlag);
        Wish(m_Ctrl.togTrading, role => role.tradeInviteFlag, RoleModifyType.TradeInviteFlag);
        Wish(m_Ctrl.togRadio, role => role.systemPushFlag, RoleModifyType.SystemPushFlag);
        Switch(m_Ctrl.togFps, LocalName.ShowFps);
        Switch(m_Ctrl.togShielding, AreOthersHidden, hide =>
        {
            // Should writing IsOn below report a change once more, the value then equals the
            // stored one and the call ends here instead of repeating itself.
            if (hide == AreOthersHidden)
                return;
            HideOthers(hide);
            // HideOthers may refuse and leave the store as it was, so the switch is set from the
            // store: pressed on while 0 is kept there, it goes back to off.
            m_Ctrl.togShielding.IsOn = AreOthersHidden;
        });
        Switch(m_Ctrl.togWeather, LocalName.WeatherFlg);
        Switch(m_Ctrl.togShowName, LocalName.ShowName, ShowNames);
        Switch(m_Ctrl.togLanguage, LanguageUtil.IsTraditional, isTraditional =>
        {
            Speak(isTraditional);
            // Comes after Speak, so that the window is filled in the new language; the mode brings
            // the player back to the page he was on.
            GameUIManager.Instance.OpenUI<UISettingScreen>(new UISettingScreenParam(ESettingMode.Other));
        });
    }

    private void Wish(ToggleEx toggle, Func<RoleAttr, bool> isOn, RoleModifyType flag) =>
        Wish(toggle, isOn, on => SendRoleModifyFlag(flag, on, ShownRid));

    /// <summary>What the role wants is kept by the server. What was pressed without a line turns back once there is one.</summary>
    private void Wish(ToggleEx toggle, Func<RoleAttr, bool> isOn, Action<bool> send)
    {
        Switch(toggle, isOn(Shown.roleAttr), send);
        // The role is read when the answer comes, not when the page opened, so the switch follows
        // what the server has kept in the meantime.
        Now.Answer<Role_RoleLogin.response>(_ => toggle.Show(isOn(Shown.roleAttr)));
    }

    /// <summary>What the battle's own window was opened for; none outside of battles.</summary>
    private static EUIBattleMode? BattleMode => StateMachine.Instance.CurrentState switch
    {
        WatchBattle => EUIBattleMode.Watch,
        Battle => BattleScene.Instance.isWatchBattle ? EUIBattleMode.OnLineWatch : EUIBattleMode.Battle,
        _ => null,
    };

    internal static bool AreOthersHidden => LocalStore.GetIntValue(LocalName.ClientHideRole) == 1;

    /// <summary>It is about those around the role in front, whichever role the window tells of.</summary>
    internal static void HideOthers(bool hide)
    {
        // Tested before anything is stored, so a refused call changes neither the setting nor the
        // figures.
        if (MultiDataMgr<Role>.GetEx(Role.realCurLoginRid).roleAttr.status == (long)RoleStatus.BATTLE)
        {
            Tip(TextId.ForbiddenInBattle);
            return;
        }

        LocalStore.SetIntValue(LocalName.ClientHideRole, hide ? 1 : 0);
        Singleton<MainLogic>.Instance.ClientRestoreRoleImage();
    }

    /// <summary>
    /// Switch has already stored the choice when this runs. NPCs are left out, and the main role
    /// may have no figure yet, hence the conditional call. Only the figures of a battle are handed
    /// show itself.
    /// </summary>
    internal static void ShowNames(bool show)
    {
        var main = Singleton<MainLogic>.Instance;
        foreach (var other in main.m_OtherRoleScriptMaps.Values.Where(o => o.m_Role.roleAttr.roleType != (long)RoleType.NPC))
            other.ChangeShowName(true);
        main.m_MainRoleScript?.ChangeShowName(true);
        BattleFigures.Each(figure => figure.showNameFlg(show));
    }

    /// <summary>Windows are written when they open, so all of them begin anew.</summary>
    public static void Speak(bool isTraditional)
    {
        // Stored before anything is rebuilt, since whatever reads the store on its way up would
        // otherwise still find the old language.
        LocalStore.SetStringValue(LocalName.Language, isTraditional ? "tcn" : "scn");
        Singleton<ItemLogic>.Instance.Init();
        var windows = GameUIManager.Instance;
        UIRegister.Instance.CloseUI([EUIType.Battle, EUIType.Game]);
        windows.CloseUI<ChatDetailsPanelScreen>();
        // Collected into a list first, so that closing a window cannot disturb the walk through
        // uiContainer. Resident windows without a mask stay open.
        foreach (var window in windows.uiContainer.Values.Where(w => w.ctrl is { uIType: EUIType.Resident, enableMask: true }).ToList())
            windows.CloseUI(window);
        if (StateMachine.Instance.CurrentState is Gaming)
        {
            windows.CloseUI<UIHomeScreen>();
            windows.OpenUI<UIHomeScreen>(null, isAsycLoad: true);
        }
        else if (BattleMode is { } mode)
        {
            // The battle windows were closed above, so the home window is told its mode again:
            // OnLineWatch for a Battle with isWatchBattle set, for example. Outside of Gaming and
            // battles no home window is opened.
            windows.OpenUI<UIBattleHomeScreen>(new UIBattleHomeScreenParam(mode), isAsycLoad: true);
        }

        var main = Singleton<MainLogic>.Instance;
        foreach (var figure in main.m_OtherRoleScriptMaps.Values.Append(main.m_MainRoleScript))
            figure?.ChangeTile(true);                                      // the titles are painted
        Texts.Reread();
        EventManager.OnChangeLanguage.BroadcastMessage();
    }
}

/// <summary>Those who fight now, as far as a battle is shown.</summary>
internal static class BattleFigures
{
    public static void Each(Action<RoleBattleEvent> change)
    {
        if (StateMachine.Instance.CurrentState is not Battle)
            return;
        // OfType drops fighters whose object has no RoleBattleEvent. The list is complete before
        // the first call, so change may alter the battle's own collection.
        foreach (var figure in BattleScene.Instance.m_battleRoleGo.Values.Select(go => go.Get<RoleBattleEvent>())
            .OfType<RoleBattleEvent>().ToList())
            change(figure);
    }
}

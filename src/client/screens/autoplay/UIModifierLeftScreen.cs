/*
 * Fills the left side of the helper: the roles that have logged in, the name and level of the
 * chosen one, and the settings below. Picking a row broadcasts OnWaiGuaRole, and the header here
 * and the helper screen itself both take the role from that event. The battle switches send their
 * requests for Rid and are drawn again from the role's record when answers arrive.
 */
using static Client.ClientSendProtocolMsg;

namespace Client;

public class UIModifierLeftCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Label txtName, txtN;
    public UIModifierLeftAtcCtrl AtcCtrl;
    public UIModifierLeftHideCtrl HideCtrl;
    public UIModifierLeftSoundCtrl SoundCtrl;
    public UIModifierLeftFrameCtrl FrameCtrl;
    public UIModifierLeftChannelCtrl ChannelCtrl;
    public UIModifierLeftOtherCtrl OtherCtrl;
}

public class UIModifierPlayerItemCtrl : UISubCtrlBase { public ButtonBase btn; public Image imgSelect; public Label txtName; }
public class UIModifierLeftAtcCtrl : UISubCtrlBase
{
    public ButtonBase btnAtc, btnOut, btnFast, btnZD;
    public Image imgAtc, imgOut, imgFast, imgZD;
}

/// <summary>Which role the helper is told about, its switches for battles, and the settings of this device.</summary>
public class UIModifierLeftScreen : Page<UIModifierLeftCtrl>
{
    protected override void Open()
    {
        // Subscribed before a row is picked below, so that the first pick already fills the
        // header.
        Now.On(EventManager.OnWaiGuaRole, SetMode);
        Now.OnShown(EventManager.OnRoleInfo, () => SetMode(Shown));
        // Sorted by rid, so the rows don't depend on the order in which hadLoginRid gives its
        // keys.
        List<Role> roles = [.. Role.hadLoginRid.Keys.Select(MultiDataMgr<Role>.GetEx).OrderBy(role => role.roleAttr.rid)];
        var rows = new Rows<Role>(Now, m_Ctrl.reuseLayout, typeof(UIModifierPlayerItemScreen), key: role => role.roleAttr.rid);
        rows.Picked += (role, _) => EventManager.OnWaiGuaRole.BroadcastMessage(role);
        rows.Show(roles);
        // FindIndex gives -1 when the shown role isn't in the list, and Max turns that into 0, the
        // first row.
        rows.PickSoon(Math.Max(0, roles.FindIndex(role => role.roleAttr.rid == ShownRid)));

        // These become children of the parent screen, beside this page and not below it.
        parentScreen!.CreateSubScreen<UIModifierLeftAtcScreen>(m_Ctrl.AtcCtrl, null);
        parentScreen.CreateSubScreen<UIModifierLeftHideScreen>(m_Ctrl.HideCtrl, null);
        parentScreen.CreateSubScreen<UIModifierLeftSoundScreen>(m_Ctrl.SoundCtrl, null);
        parentScreen.CreateSubScreen<UIModifierLeftFrameScreen>(m_Ctrl.FrameCtrl, null);
        parentScreen.CreateSubScreen<UIModifierLeftChannelScreen>(m_Ctrl.ChannelCtrl, null);
        parentScreen.CreateSubScreen<UIModifierLeftOtherScreen>(m_Ctrl.OtherCtrl, null);
    }

    private void SetMode(Role role) =>
        (m_Ctrl.txtName.Text, m_Ctrl.txtN.Text) = (StringUtil.TypedName(role.roleAttr.name),
            Text(TextId.RebirthsAndLevel, role.roleAttr.trans, role.roleAttr.level));
}

public class UIModifierPlayerItemScreen : Cell<UIModifierPlayerItemCtrl, Role>
{
    protected override void Fill()
    {
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.roleAttr.name);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
}

/// <summary>Seeking battles, running from them, not watching them, and fighting by itself. Except
/// for running away a switch turns when the server has agreed.</summary>
public class UIModifierLeftAtcScreen : HelperPage<UIModifierLeftAtcCtrl>
{
    protected override void Bind()
    {
        // The returned function is kept so that the loop battle event further down can turn this
        // switch too.
        var seeks = Switch(m_Ctrl.btnAtc, m_Ctrl.imgAtc, () => role!.roleAttr.autoEncountFlag, Seek, waits: true);
        Switch(m_Ctrl.btnFast, m_Ctrl.imgFast, () => role!.roleAttr.fastBattleFlg, on => SendFastBattleHandle(on, Rid), waits: true);
        // While there are no Rules the comparison with true fails, so the switch counts as off.
        Switch(m_Ctrl.btnOut, m_Ctrl.imgOut, () => Rules?.isAutoEscape == true, on => SendFastBattleRoleSettingTPChange(on, Rid));
        // roleSwitchInfo goes before roleAttr when it is there. The request doesn't carry the
        // wanted state, which is why the argument is ignored.
        Switch(m_Ctrl.btnZD, m_Ctrl.imgZD, () => (roleSwitchInfo?.isAuto ?? role!.roleAttr.isAuto) == 1,
            _ => SendSwitchRoleMange(Rid, ERoleAction.Auto, 0, 0, 0, Rid), waits: true);
        Learns(ShowRecord);
        Follow<WaiGua_FastBattleSettingChange.response>();
        Now.On(EventManager.OnRoleLoopBattleFlg, (on, rid) =>
        {
            // The event names its role, and news of another one must not turn the switch of this
            // page.
            if (role != null && rid == Rid)
                seeks(on);
        });
        Now.Answer<WaiGua_FastBattleHandle.response>(answer =>
        {
            if (role == null)
                return;
            // The switch reads this field, so it has to be stored before ShowRecord draws.
            role.roleAttr.fastBattleFlg = answer.flg;
            // Fast battles that are turned on bring automatic fighting along, so both ticks
            // appear. Turning them off leaves isAuto as it was.
            if (answer.flg && roleSwitchInfo != null)
                roleSwitchInfo.isAuto = 1;
            ShowRecord();
        });
        Now.AnswerOfAnyRole<Role_SwitchRoleMange.response>(answer =>
        {
            // Answers for any role come in here, so those about a role other than Rid are dropped.
            if (role == null || answer.changeRid != Rid)
                return;
            // An answer without an entry for Rid keeps the record that was there and doesn't empty
            // it.
            roleSwitchInfo = answer.cmdInfo?.GetValueOrDefault(Rid) ?? roleSwitchInfo;
            ShowRecord();
        });
    }

    protected override void Begin() => SendSwitchRoleGetInfo(true, 0, ShownRid);

    /// <summary>The player's own figure stands still while the server looks for battles.</summary>
    private void Seek(bool on)
    {
        if (!on)
        {
            SendRoleUnLoopBattle(Rid);
            return;
        }

        // Only the role that is played right now has its walk cancelled. For any other role the
        // request alone goes out.
        if (Rid == Role.realCurLoginRid)
        {
            var main = Singleton<MainLogic>.Instance;
            main.CancleXunRoad();
            main.m_MainRoleScript?.CancleMove(battleCancle: false, battleLoopCancel: true);
        }

        SendRoleLoopBattle(Rid);
    }
}

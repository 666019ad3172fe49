/*
 * Shows the name, level, id and picture of the shown role and offers the ways to leave it. Open
 * connects the buttons and fills the labels, which are filled again with each Role_RoleInfo
 * message. Logging out asks first and then changes the state of the StateMachine, while leaving
 * roles idle and the transfer back only send a message to the server.
 */
namespace Client;

public class UISettingRoleInfoCtrl : UISubCtrlBase
{
    public ButtonBase btnLoginOutAll, btnTransferOrigon, btnLoginOut;
    public Image imgIcon;
    public Label txtName, txtLev, txtId, txtSeverName;
    [Optional] public Label? txtLX;

    /// <summary>Some editions have a button of their own for it.</summary>
    [Optional] public ButtonBase? btnLX;
}

/// <summary>Who plays, and the ways out.</summary>
public class UISettingRoleInfoScreen : Page<UISettingRoleInfoCtrl>
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnLoginOut.Clicked, () => AskToLeave(TextId.AskToLogRoleOut, isAll: false));
        Now.On(m_Ctrl.btnLoginOutAll.Clicked, () => AskToLeave(TextId.AskToLogAllOut, isAll: true));
        Now.On(m_Ctrl.btnTransferOrigon.Clicked, OnClickTransferOrigon);
        Now.On(m_Ctrl.btnLX?.Clicked, () => AskToStayIdle(ShownRid));
        // Only with the journey: whoever may not go stays where he was.
        Now.On(EventManager.OnMapDrawOk, _ => GameUIManager.Instance.CloseUI<UISettingScreen>());
        Now.Answer<Role_RoleInfo.request>(_ => ShowRole());
        ShowRole();
    }

    /// <summary>The window stays open through battles, which may raise the level.</summary>
    private void ShowRole()
    {
        var attr = Shown.roleAttr;
        (m_Ctrl.txtName.Text, m_Ctrl.txtLev.Text) = (StringUtil.TypedName(attr.name), StringUtil.GetRoleLevel(attr));
        (m_Ctrl.txtId.Text, m_Ctrl.txtSeverName.Text) = (attr.rid.ToString(), "");
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(attr.headId);
        if (m_Ctrl.txtLX is { } away)
            away.Text = StringUtil.Hours(attr.offLineTime);
    }

    /// <summary>All roles that are in stay. They fight on by the helper's rules while nobody plays them, where there is somebody to
    /// fight.</summary>
    internal static void AskToStayIdle(long rid)
    {
        var asked = MultiDataMgr<Role>.GetEx(rid).roleAttr;
        // Splits the roles by whether they have time left. A lookup yields an empty sequence for a
        // missing key, so neither side needs a test.
        var all = Role.hadLoginRid.Keys.Select(MultiDataMgr<Role>.GetEx).Select(role => role.roleAttr).ToLookup(HasTime);
        // Only roles with time left are tested for a place to fight, so no role is named in both
        // warnings. Those that are led or have no position are not named in the second.
        var warnings = Warn(TextId.NoTimeToStay, all[false]) + Warn(TextId.NothingToFightThere, all[true]
            .Where(role => !role.IsLed && role.nowPos is { } at && Common.m_Configs.AreaAt(role.map, at.x, at.y) == null));
        // The time is tested again through a delegate instead of taken from above, as it may run
        // out while the question is open; 0 means there is no objection.
        Ask(warnings + Text(TextId.AskToLeaveRoleIdle), () => HasTime(asked) ? 0 : TextId.NoIdleTimeLeft,
            () => ClientSendProtocolMsg.SendRoleOffLine(rid));

        // A role with offLineTime 0 still counts if autoEatOffLineItem is set.
        static bool HasTime(RoleAttr role) => role.offLineTime > 0 || role.autoEatOffLineItem;
        // Two roles A and B give one line with "A、B" in it; without roles the result is empty and
        // adds no line to the question.
        static string Warn(TextId warning, IEnumerable<RoleAttr> roles) =>
            string.Join('、', roles.Select(role => StringUtil.TypedName(role.name))) is { Length: > 0 } names
                ? Text(warning, names) + "\n" : "";
    }

    private static void AskToLeave(TextId question, bool isAll) => Ask(Text(question), () => Leave(isAll), EBoxStyle.Yes);

    private static void Leave(bool isAll)
    {
        if (isAll)
            StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
        else
            StateMachine.Instance.ChangeState<NewLoginOut>(new LoginOutParam(isLoginOutAll: false));
    }

    private void OnClickTransferOrigon()
    {
        // A role that is under way is refused here, and nothing is sent.
        if (Shown.isNavigate)
        {
            Tip(TextId.NoReturnWhileWalking);
            return;
        }

        ClientSendProtocolMsg.SendRoleBackRecord(ShownRid);
    }
}

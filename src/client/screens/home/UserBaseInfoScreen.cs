namespace Client;

public class UserBaseInfoCtrl : UISubCtrlBase { public Image imgHead; public ButtonBase btnSwicth; public Label txtName, txtLev; }

/// <summary>Who plays: head, name and level of the role.</summary>
public class UserBaseInfoScreen : Page<UserBaseInfoCtrl>
{
    protected override void Open()
    {
        // The name does what the head beside it does.
        Now.Opens<UIRoleShowScreen>(m_Ctrl.btnSwicth);
        Now.Route<Role_RoleInfo.request>(RoleInfoResponse);
        InitScreen();
    }

    private void RoleInfoResponse(MessageRouteArg? arg) => InitScreen();

    private void InitScreen()
    {
        var role = Shown.roleAttr;
        m_Ctrl.txtName.Text = StringUtil.TypedName(role.name);
        m_Ctrl.txtLev.Text = $"Lv:{role.level}";
        m_Ctrl.imgHead.Sprite = UITool.GetHeadSprite(role.headId);
    }
}

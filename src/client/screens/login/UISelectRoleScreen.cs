/*
 * Shows the account's roles, draws the picked one and lets it be entered or deleted. Servers and
 * Roles are worked out anew at each reading from LoginWay and Role.hadLoginRid, so ShowAll needs
 * only to be called after an event to bring the screen up to date. Enter and Delete get their role
 * through WithChosen. Logging in itself is left to UIOneKeyLoginScreen, and leaving to the
 * LoginOut state.
 */
namespace Client;

public class UISelectRoleCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase btnEnter, btnSeveral, btnCreate, btnDelete, btnBack;
    public Label txtServer, txtCount, txtEmpty;
    public RawImage raw;
}

public class UISelectRoleItemCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Image imgHead, imgChosen, imgOnline;
    public Label txtName, txtLevel, txtId, txtAttack, txtDefense, txtHp, txtAgile;
    public Image imgEarth, imgWater, imgFire, imgWind;
}

/// <summary>The account's roles: one enters the game, others are made or deleted.</summary>
public class UISelectRoleScreen() : Screen<UISelectRoleCtrl>(UIConst.UISelectRole)
{
    private const string Figure = "selectRole";

    private Rows<AreaList.RoleInfo> _roles;

    /// <summary>After one role of several has left, the others may stand on any server.</summary>
    private static IEnumerable<AreaList.ServreInfo> Servers =>
        Role.hadLoginRid.Count > 0 ? LoginWay.Servers : LoginWay.Servers.Where(s => s == LoginWay.Chosen);

    /// <summary>
    /// Each reading builds a new list, server by server. An index is good for the rows only while
    /// they show the same roles in the same order.
    /// </summary>
    private static List<AreaList.RoleInfo> Roles => [.. Servers.SelectMany(server => server.m_roleList)];

    protected override void Open()
    {
        Now.On(m_Ctrl.btnEnter.Clicked, () => WithChosen(Enter));
        Now.On(m_Ctrl.btnDelete.Clicked, () => WithChosen(Delete));
        Now.On(m_Ctrl.btnSeveral.Clicked, () => GameUIManager.Instance.OpenUI<UIOneKeyLoginScreen>(isAsycLoad: true));
        Now.On(m_Ctrl.btnCreate.Clicked, Create);
        Now.On(m_Ctrl.btnBack.Clicked, Back);
        Now.On(EventManager.OnDeleteRole, _ => ShowAll());
        Now.On(EventManager.OnCreateRoleSuccess, _ =>
        {
            // The rows must hold the new role before it can be picked. It is the last of the
            // chosen server, but its index is sought in Roles, which may span several servers.
            ShowAll();
            // Whoever has just made a role wants to enter with it.
            if (LoginWay.Chosen?.m_roleList is [.., var made])
                _roles.Pick(Roles.IndexOf(made));
        });
        Now.AnswerOfAnyRole<Role_LoginComplete.request>(_ => ShowAll());
        Now.On(EventManager.OnSystemKickConnect, CloseSelf);
        Now.On(EventManager.OnRoleLogout, _ => CloseSelf());                 // it would go on saying who is in the game
        _roles = new(Now, m_Ctrl.reuseLayout, typeof(UISelectRoleItemScreen), role => role.m_rid);
        _roles.Picked += (role, _) => ShowFigure(role.m_imageId);
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Figure));
        ShowAll();
        // An account without roles goes straight to making one, though Create still checks the
        // limit.
        if (Roles.Count == 0)
            Create();
    }

    private void ShowAll()
    {
        var roles = Roles;
        m_Ctrl.txtServer.Text = LoginWay.Chosen?.m_serverName ?? "";
        m_Ctrl.txtCount.Text = Text(TextId.RolesOnServer, roles.Count);
        m_Ctrl.txtEmpty.SetActiveEx(roles.Count == 0);
        m_Ctrl.btnSeveral.SetActiveEx(roles.Count > 1);
        m_Ctrl.raw.SetActiveEx(roles.Count > 0);
        _roles.Show(roles);
        // A choice that is still there after the rows are shown is kept; a role is picked for the
        // player only when there is none.
        if (roles.Count == 0 || _roles.Chosen.Any())
            return;
        // Of several that are played at once the last to log in needn't be the one that is looked at.
        var last = LocalStore.GetStringValue(LocalName.LastRole);
        // The stored id is text, so the ids are compared as text. If it matches no role, the one
        // with the latest login time is picked; the check above ensures that there is one.
        _roles.Pick(roles.IndexOf(roles.Find(role => $"{role.m_rid}" == last) ?? roles.MaxBy(role => role.m_lastLoginTime)!));
    }

    private void ShowFigure(long image) => CloseUp.Of(UIRoleAgenter.Instance.ShowUIRoleToRawImage(
        Figure, m_Ctrl.raw, image, 0, (int)DirEnum.LEFT_DOWN, (int)ActionEnum.STAND, 0, 0, 0, true, 1, ERenderLayer.NewUiRole));

    private void WithChosen(Action<AreaList.RoleInfo> act)
    {
        if (_roles.Chosen.FirstOrDefault() is { } role)
            act(role);
        else
            Tip(TextId.ChooseRoleFirst);
    }

    /// <summary>
    /// The node is taken from the server that lists the role now; if none does, the earlier node
    /// stays. A role already in the game is only brought to view, any other goes through the login
    /// screen, which starts at once for a single id.
    /// </summary>
    private static void Enter(AreaList.RoleInfo role)
    {
        // A refusal may have brought a new list.
        if (LoginWay.Servers.FirstOrDefault(server => server.m_roleList.Exists(own => own.m_rid == role.m_rid)) is { } server)
            Role.gameServerNode = server.m_serverNode;
        if (Role.hadLoginRid.ContainsKey(role.m_rid))
            LoginWay.Show(role.m_rid);
        else
            GameUIManager.Instance.OpenUI<UIOneKeyLoginScreen>(new UIOneKeyLoginScreenParam(role.m_rid), isAsycLoad: true);
    }

    private static void Create()
    {
        // The smaller of the two limits counts, and one of 0 or less is ignored: 0 and 8 give 8, 5
        // and 8 give 5. With neither set there is no practical limit.
        var most = new[] { LoginWay.Chosen?.m_maxRole ?? 0, Common.m_Configs.GetConfig().maxRole }.Where(n => n > 0)
            .DefaultIfEmpty(long.MaxValue).Min();
        // Without a chosen server the count is null, the comparison is false and the creation
        // screen opens.
        if (LoginWay.Chosen?.m_roleList.Count >= most)
            Tip(TextId.NoFreeRolePlace);
        else
            GameUIManager.Instance.OpenUI<UICreateRoleScreen>(isAsycLoad: true);
    }

    private static void Delete(AreaList.RoleInfo role)
    {
        if (Role.hadLoginRid.ContainsKey(role.m_rid))
        {
            Tip(TextId.RoleIsInGame);
            return;
        }

        Ask(Text(TextId.AskToDeleteRole, StringUtil.TypedName(role.m_name)), () =>
        {
            // Only the request is sent here; the row goes when OnDeleteRole makes ShowAll run.
            if (LoginWay.IsByPhone)
                AccountNetManager.Instance.NewSendDelRole(role.m_rid);
            else
                AccountNetManager.Instance.SendDelRole(role.m_rid);
        });
    }

    /// <summary>The way back leads out of all roles, and to the login if the game has taken its place.</summary>
    private void Back()
    {
        // The question is asked only if roles would be logged out. With none in the game, the
        // Login state needs just this screen closed, while any other state has to be left through
        // LoginOut.
        if (Role.hadLoginRid.Count > 0)
            Ask(Text(TextId.AskToLogAllOut), Leave, EBoxStyle.Yes);
        else if (StateMachine.Instance.CurrentState is Login)
            CloseSelf();
        else
            Leave();
    }

    private void Leave()
    {
        CloseSelf();
        StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
    }
}

public class UISelectRoleItemScreen : Cell<UISelectRoleItemCtrl, AreaList.RoleInfo>
{
    protected override void Fill()
    {
        m_Ctrl.imgHead.Sprite = UITool.GetHeadSprite(Row.m_headId);
        m_Ctrl.imgOnline.SetActiveEx(Role.hadLoginRid.ContainsKey(Row.m_rid));
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.m_name);
        m_Ctrl.txtLevel.Text = Text(TextId.RebirthsAndLevel, Row.m_trans, Row.m_level);
        m_Ctrl.txtId.Text = "ID " + Row.m_rid;
        (m_Ctrl.txtAttack.Text, m_Ctrl.txtDefense.Text) = ($"{Row.physicalAttack}", $"{Row.physicalDefense}");
        (m_Ctrl.txtHp.Text, m_Ctrl.txtAgile.Text) = ($"{Row.hpMax}", $"{Row.agile}");
        // The elements are stored in hundredths of a full bar: 40 fills 0.4 of it.
        foreach (var (bar, value) in new[]
        {
            (m_Ctrl.imgEarth, Row.earth), (m_Ctrl.imgWater, Row.water), (m_Ctrl.imgFire, Row.fire), (m_Ctrl.imgWind, Row.wind),
        })
            (bar.Mode, bar.Fill) = (ImageMode.FillX, value / 100f);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgChosen.SetActiveEx(chosen);
}

/*
 * Lists the player's logged-in roles that take part in the battle, one cell each, and hands
 * control to the role whose cell is clicked. Open restores the stored position, fills the list and
 * subscribes; after a played turn the list is built anew or the window closes. A click goes
 * through the static Command, whose broadcast comes back to the cells and moves the mark of the
 * current role. Comparing the window's position with _usual tells whether the player has moved it,
 * and so whether there is a place to store.
 */
namespace Client;

public class UIBattleTeamCtrl : UICtrlBase
{
    public Node window;
    public BattleTeamCellCtrl cell;
    public Node list;
}

/// <summary>The player's roles that fight here. A click gives the commands of one of them into the player's hands.</summary>
public class UIBattleTeamScreen() : Screen<UIBattleTeamCtrl>(UIConst.UIBattleTeam)
{
    /// <summary>
    /// A stored x of 9999 stands for no chosen place. The window is 56 high plus 78 for each role,
    /// so 290 for three.
    /// </summary>
    private const float Unplaced = 9999, HeadHeight = 56, CellHeight = 78;

    private const float BelowBar = 134, AboveChat = -196;                  // from the middle of the screen

    /// <summary>
    /// Kept apart from Now, so that Show can drop the cells without ending the window's own
    /// subscriptions.
    /// </summary>
    private readonly Scope _cells = new();

    /// <summary>Where it lies by itself; none once the player has moved it.</summary>
    private Vector2? _usual;

    public static IEnumerable<long> OwnRoles() =>
        Role.hadLoginRid.Keys.Where(rid => Singleton<BattleLogic>.Instance.GetBattleNoByRid(rid, RoleType.ROLE) >= 0);

    /// <summary>Asks for what a role, or its pet, has not been told yet.</summary>
    public static void Command(long rid)
    {
        var logic = Singleton<BattleLogic>.Instance;
        // Without a home screen this is null == true, hence false: control still passes to the
        // role, but the broadcast allows neither it nor its pet a command.
        var isTime = GameUIManager.Instance.GetUI<UIBattleHomeScreen>()?.IsCommanding == true;
        BattleHandler.Instance.m_NowConTrolRid = rid;
        EventManager.BattleCmdBeginResponse.BroadcastMessage(new()
        {
            rid = rid,
            canSendRole = isTime && logic.GetRoleCanSendCmd(logic.GetBattleNoByRid(rid, RoleType.ROLE)) && !logic.CheckRoleSendCmd(rid),
            canSendPet = isTime && logic.GetRoleCanSendCmd(logic.GetBattleNoByRid(rid, RoleType.PET)) && !logic.CheckPetSendCmd(rid),
        });
    }

    protected override void Open()
    {
        var (x, y) = (LocalStore.GetFloatValue(LocalName.BattleTeamControlWinX), LocalStore.GetFloatValue(LocalName.BattleTeamControlWinY));
        var isPlaced = x is not (Unplaced or LocalName.InvalidFloat);
        if (isPlaced)
            m_Ctrl.window.Box!.Position = new(x, y);
        // Null never equals a position, so for a window the player has placed, Show changes only
        // the height before it is brought into sight.
        _usual = isPlaced ? null : m_Ctrl.window.Box!.Position;
        Now.Own(Keep);
        m_Ctrl.cell.SetActiveEx(false);
        Now.Own(_cells.End);
        Show([.. OwnRoles()]);
        Now.On(EventManager.OnBattleSeqPlayOver, ShowWhoIsLeft);
        Now.On(GameUIManager.Instance.uiCanvas.Resized, BringIntoSight);
    }

    /// <summary>Some may have run away in the turn that was shown. One alone needs no choice.</summary>
    private void ShowWhoIsLeft()
    {
        var roles = OwnRoles().ToList();
        // An empty list closes the window as well.
        if (roles.Count > 1)
            Show(roles);
        else
            CloseSelf();
    }

    private void Show(List<long> roles)
    {
        _cells.End();
        var (box, height) = (m_Ctrl.window.Box!, HeadHeight + CellHeight * roles.Count);
        box.SizeDelta = box.SizeDelta with { Y = height };
        // The top edge hangs at 134 while the window fits above -196; a taller one stands on -196
        // instead. Three roles: height 290, max(-11, -51) = -11, hung from the top. Four: height
        // 368, max(-50, -12) = -12, standing on the lower limit. _usual is set along with the
        // position, so that this shift does not pass for a move by the player.
        if (_usual == box.Position)
            _usual = box.Position = box.Position with { Y = Math.Max(BelowBar - height / 2, AboveChat + height / 2) };
        _cells.Copies(m_Ctrl.cell, m_Ctrl.list, roles, (cell, rid) => cell.Use<BattleTeamCellScreen>().Show(rid));

        BringIntoSight();
    }

    /// <summary>The game's window may have become smaller, or the roles more.</summary>
    private void BringIntoSight() => m_Ctrl.window.Get<Movable>()?.Move(default);

    private void Keep()
    {
        var at = m_Ctrl.window.Box!.Position;
        // Nothing is written for a window still in its usual place, so the next Open lays it out
        // by itself again. Where a stored place was used, _usual is null and the position is
        // written each time.
        if (at == _usual)
            return;
        LocalStore.SetFloatValue(LocalName.BattleTeamControlWinX, at.X);
        LocalStore.SetFloatValue(LocalName.BattleTeamControlWinY, at.Y);
    }
}

public class BattleTeamCellCtrl : UISubCtrlBase
{
    public UICommonHeadCtrl head;
    public Label txtName, txtState;
    public ButtonBase btn;
    public Image imgReady, imgNow;
}

public class BattleTeamCellScreen : Sub<BattleTeamCellCtrl>
{
    private long _rid;

    private static BattleLogic Logic => Singleton<BattleLogic>.Instance;
    private int Place => Logic.GetBattleNoByRid(_rid, RoleType.ROLE);

    public void Show(long rid)
    {
        // Ends what an earlier Show subscribed; otherwise the cell would go on answering for its
        // former role too.
        Now.End();
        _rid = rid;
        var attr = MultiDataMgr<Role>.GetEx(rid).roleAttr;
        m_Ctrl.head.Use<UICommonHeadScreen>().UpdateScreen(attr.headId, "");
        ShowName(rid);
        Now.On(EventManager.OnRoleInfo, ShowName);
        Now.On(m_Ctrl.btn.Clicked, () => UIBattleTeamScreen.Command(rid));
        Now.On(EventManager.BattleCmdBeginResponse, phase => m_Ctrl.imgNow.SetActiveEx(phase.rid == _rid));
        // The handler above only hears later changes, so the present state has to be read once
        // here.
        m_Ctrl.imgNow.SetActiveEx(Logic.GetBattleControlRid() == _rid);
        Now.On(EventManager.BattleReadyStatusChange, _ => ShowReady());
        Now.On(EventManager.OnSendBattleCmdComplateForUI, (_, _) => ShowReady());
        ShowReady();
    }

    private void ShowName(long rid)
    {
        // The event reports whichever role has changed, so the other cells must ignore it.
        if (rid == _rid)
            m_Ctrl.txtName.Text = StringUtil.TypedName(MultiDataMgr<Role>.GetEx(rid).roleAttr.name);
    }

    private void ShowReady()
    {
        // Having fallen outranks a given command: a beaten role shows HasFallen and no ready mark,
        // even if isReady is true.
        var (isReady, isBeaten) = (Logic.checkRolePetHasSendCmd(Place), Logic.IsBeaten(_rid));
        m_Ctrl.imgReady.SetActiveEx(isReady && !isBeaten);
        m_Ctrl.txtState.Text = Text(isBeaten ? TextId.HasFallen : isReady ? TextId.CommandGiven : TextId.AwaitingCommand);
    }
}

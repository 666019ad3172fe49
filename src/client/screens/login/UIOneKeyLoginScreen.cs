/*
 * Logs one or several roles in by stepping through AccountNetManager's login routine, then shows
 * the first of them. Picks collect in _ticked, Start hands a copy to the LogIn coroutine, and
 * LogIn follows progress through Role.hadLoginRid and the manager's Refusal. When the parameter
 * names a role of the chosen server, Open picks it and starts at once. Cancelling stops the
 * coroutine but logs nobody out.
 */
namespace Client;

/// <summary>Role 0 lets the player choose; any other is logged in at once.</summary>
public record UIOneKeyLoginScreenParam(long rid) : ScreenParameter;

public class UIOneKeyLoginCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase btnStart, btnCancel;
    public Label txtState, txtSeveral, txtOne;
}

public class UIOneKeyLoginItemCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Image imgHead, imgTick, imgDone;
    public Label txtName, txtLevel, txtMain;
}

/// <summary>Logs several roles in, one after the other. The one ticked first is shown at the end.</summary>
public class UIOneKeyLoginScreen() : Screen<UIOneKeyLoginCtrl, UIOneKeyLoginScreenParam>(UIConst.UIOneKeyLogin)
{
    /// <summary>
    /// The order is that of ticking, and the first entry is the main role. If 5 and then 7 are
    /// ticked, unticking 5 makes 7 the main one.
    /// </summary>
    private readonly List<long> _ticked = [];
    private Rows<AreaList.RoleInfo> _roles;
    private Routine? _run;

    /// <summary>The role that is shown when all are in; none where only one is to come in.</summary>
    public long Main => Wanted == null ? _ticked.FirstOrDefault() : 0;

    private static List<AreaList.RoleInfo> Roles => (LoginWay.Chosen?.m_roleList).OrEmpty();
    /// <summary>
    /// Null when there is no parameter or its id isn't among the chosen server's roles; the screen
    /// then works in its mode for several.
    /// </summary>
    private AreaList.RoleInfo? Wanted => Roles.Find(role => role.m_rid == m_Param?.rid);

    protected override void Open()
    {
        _ticked.Clear();
        Now.On(m_Ctrl.btnStart.Clicked, Start);
        Now.On(m_Ctrl.btnCancel.Clicked, Cancel);
        Now.AnswerOfAnyRole<Role_LoginComplete.request>(_ => _roles.Show(Offered, stay: true));
        Now.On(EventManager.OnSystemKickConnect, Cancel);
        Now.On(EventManager.OnRoleLogout, _ => CloseSelf());
        Now.Own(Stop);
        _roles = new(Now, m_Ctrl.reuseLayout, typeof(UIOneKeyLoginItemScreen), role => role.m_rid) { Many = true };
        _roles.Picked += (role, _) =>
        {
            if (!_ticked.Remove(role.m_rid))
                _ticked.Add(role.m_rid);
            // The rows are shown again because a tick can change which of them bears the main
            // label.
            _roles.Show(Offered, stay: true);
        };
        _roles.Show(Offered);
        ShowRunning(false);
        m_Ctrl.txtSeveral.SetActiveEx(Wanted == null);
        m_Ctrl.txtOne.SetActiveEx(Wanted != null);
        // This must come before Start, which refuses an empty _ticked. A wanted role is the only
        // one offered, so it is picked here.
        if (Offered.Count == 1)
            _roles.Pick(0);
        if (Wanted != null)
            Start();
    }

    /// <summary>A role that is in the game would only lose its connection here.</summary>
    private List<AreaList.RoleInfo> Offered =>
        Wanted is { } one ? [one] : Roles.FindAll(role => !Role.hadLoginRid.ContainsKey(role.m_rid));

    private void Start()
    {
        if (_run is { Running: true })
            return;
        if (_ticked.Count == 0)
        {
            Tip(TextId.ChooseRoleFirst);
            return;
        }

        ShowRunning(true);
        // The run gets a copy, so later ticks don't change it.
        _run = CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, LogIn([.. _ticked]));
    }

    private void Cancel()
    {
        Stop();
        ShowRunning(false);
        // With a single role there is nothing left to choose, so the screen closes; otherwise it
        // stays for another try.
        if (m_Param?.rid > 0)
            CloseSelf();
    }

    private void Stop() => _run?.Stop();

    private void ShowRunning(bool running)
    {
        m_Ctrl.btnStart.SetActiveEx(!running);
        m_Ctrl.btnCancel.SetActiveEx(running);
        if (!running)
            m_Ctrl.txtState.Text = Text(TextId.TickRolesToEnter);
    }

    /// <summary>Some may have come in before the player cancelled.</summary>
    private IEnumerator LogIn(List<long> roles)
    {
        var missing = roles.FindAll(rid => !Role.hadLoginRid.ContainsKey(rid));
        // The names are gathered before the loop, since Offered leaves out roles that have come in
        // when several are chosen.
        var names = Offered.ToDictionary(role => role.m_rid, role => StringUtil.TypedName(role.m_name));
        var accounts = AccountNetManager.Instance;
        // A refusal left from an earlier run would otherwise be taken for this one's.
        accounts.ForgetRefusal();
        // The routine is stepped by hand so that the refusal and the state text can be looked at
        // between steps; its own waits are passed on below.
        for (var run = accounts.SendOneKeyRoleLoginGame(missing, null, null); run.MoveNext();)
        {
            if (accounts.Refusal == LoginRefusal.UnknownAccount)
            {
                Tip(TextId.LoginExpired);
                Cancel();
                yield break;
            }

            var next = missing.Find(rid => !Role.hadLoginRid.ContainsKey(rid));
            m_Ctrl.txtState.Text = accounts.Refusal switch
            {
                LoginRefusal.FullServer => Text(TextId.QueueingForServer),
                LoginRefusal.NoConnection => Text(TextId.Reconnecting),
                _ => Text(TextId.RoleEntering, names.GetValueOrDefault(next, names[missing[^1]])),
            };

            yield return run.Current;
        }

        // Being logged in isn't enough to be shown: the role must have a position first. It is
        // taken from the full list, so a main role that came in before a cancelled run is still
        // the one shown.
        while (MultiDataMgr<Role>.GetEx(roles[0]).roleAttr.nowPos == null)
            yield return null;
        LoginWay.Show(roles[0]);
    }
}

public class UIOneKeyLoginItemScreen : Cell<UIOneKeyLoginItemCtrl, AreaList.RoleInfo>
{
    protected override void Fill()
    {
        m_Ctrl.imgHead.Sprite = UITool.GetHeadSprite(Row.m_headId);
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.m_name);
        m_Ctrl.txtLevel.Text = Text(TextId.RebirthsAndLevel, Row.m_trans, Row.m_level);
        m_Ctrl.imgDone.SetActiveEx(Role.hadLoginRid.ContainsKey(Row.m_rid));
        // Main is 0 when only one role is wanted, so the label is then hidden for a role with any
        // other id.
        m_Ctrl.txtMain.SetActiveEx((m_Ctrl.parentScreen as UIOneKeyLoginScreen)?.Main == Row.m_rid);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgTick.SetActiveEx(chosen);
}

/*
 * Sign-in page whose state is read from the role's attributes at each use, so that a redraw needs
 * no more than InitScreen. Open asks for a new cycle if one is due, builds the board and draws it,
 * and each role info message draws it again. One request serves three ends, told apart by its
 * first argument: a day, OfChest or NewCycle.
 */
namespace Client;

public class UISigninCtrl : UISubCtrlBase
{
    public Label txtDay1, txtDay2, txtDay3, txtDay4, txtSigninDay;
    public ButtonBase btnRemine;
    public UISigninBtnCtrl togBox1, togBox2, togBox3, togBox4;
    public ReuseLayout reuse;
    public Image imgBox1, imgBox2, imgBox3, imgBox4;
}

/// <summary>A reward for each day on which the role signs in, and chests after some of them.</summary>
public class UISigninScreen : Page<UISigninCtrl>
{
    private const int LastDay = 30, OfChest = -1, NewCycle = -2;

    private SigninBoard _board;

    protected override void Open()
    {
        Now.OnNewDay(BeginAnew);
        BeginAnew();
        _board = new(
            Now, m_Ctrl.reuse, typeof(UISigninItemScreen), m_Ctrl.txtSigninDay, m_Ctrl.btnRemine,
            [new(7, m_Ctrl.txtDay1, m_Ctrl.togBox1, m_Ctrl.imgBox1), new(15, m_Ctrl.txtDay2, m_Ctrl.togBox2, m_Ctrl.imgBox2),
                new(22, m_Ctrl.txtDay3, m_Ctrl.togBox3, m_Ctrl.imgBox3), new(30, m_Ctrl.txtDay4, m_Ctrl.togBox4, m_Ctrl.imgBox4)],
            sign: day => ClientSendProtocolMsg.SendRoleEveryDayReward(day, 0, ShownRid),
            open: days => ClientSendProtocolMsg.SendRoleEveryDayReward(OfChest, days, ShownRid));
        Now.Answer<Role_RoleInfo.request>(_ => InitScreen());
        InitScreen();
    }

    /// <summary>
    /// The new cycle waits for the day after the last sign-in: 30 times with today signed sends
    /// nothing until OnNewDay calls this again. It doesn't touch the board, so it may run before
    /// that is built.
    /// </summary>
    private void BeginAnew()
    {
        if (State is { Times: >= LastDay, IsSignedToday: false })
            ClientSendProtocolMsg.SendRoleEveryDayReward(NewCycle, 0, ShownRid);
    }

    public void InitScreen()
    {
        _board.ShowChests(State);
        _board.ShowDays(State);
    }

    private SigninState State => SigninState.Of(Shown.roleAttr);
}

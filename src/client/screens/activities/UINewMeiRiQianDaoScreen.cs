/*
 * Sign-in window with daily rewards and four chests, at 7, 15, 22 and 30 days, drawn by a
 * SigninBoard. Open builds the board before it registers the answers, since they draw on it, and
 * asks the server last. The info answer and the daily reward answer redraw chests and days, the
 * chest answer only the chests.
 */
namespace Client;

public class UINewMeiRiQianDaoCtrl : UICtrlBase
{
    public ButtonBase btnRemine;
    public Label txtDay1, txtDay2, txtDay3, txtDay4, txtSigninDay;
    public UISigninBtnCtrl togBox1, togBox2, togBox3, togBox4;
    public ReuseLayout reuse;
    public Image imgBox1, imgBox2, imgBox3, imgBox4;
}

/// <summary>The sign-in in a window of its own. It asks the server how things stand.</summary>
public class UINewMeiRiQianDaoScreen() : Screen<UINewMeiRiQianDaoCtrl>(UIConst.UINewMeiRiQianDao, "uispr_uiactivity")
{
    private SigninBoard _board;

    protected override void Open()
    {
        _board = new(
            Now, m_Ctrl.reuse, typeof(UISigninItemScreen), m_Ctrl.txtSigninDay, m_Ctrl.btnRemine,
            [new(7, m_Ctrl.txtDay1, m_Ctrl.togBox1, m_Ctrl.imgBox1), new(15, m_Ctrl.txtDay2, m_Ctrl.togBox2, m_Ctrl.imgBox2),
                new(22, m_Ctrl.txtDay3, m_Ctrl.togBox3, m_Ctrl.imgBox3), new(30, m_Ctrl.txtDay4, m_Ctrl.togBox4, m_Ctrl.imgBox4)],
            sign: day => ClientSendProtocolMsg.SendEveryDayRewardGet(day, ShownRid),
            open: days => ClientSendProtocolMsg.SendEveryDayRewardGetExtra(days, ShownRid));
        Now.Answer<Activity_EveryDayRewardGetInfo.response>(answer => ShowAll(answer.everyDayRewardInfo));
        Now.Answer<Activity_EveryDayRewardGet.response>(answer => ShowAll(answer.everyDayRewardInfo));
        Now.Answer<Activity_EveryDayRewardGetExtra.response>(answer => _board.ShowChests(StateOf(answer.everyDayRewardInfo)));
        // Whether today is signed depends on the server's date, so the state is asked for again
        // when that turns.
        Now.OnNewDay(Ask);
        Ask();

        void Ask() => ClientSendProtocolMsg.SendfinishWTRoleTaskToMarket(ShownRid);
    }

    private void ShowAll(neweveryDayRewardInfo? info)
    {
        var state = StateOf(info);
        _board.ShowChests(state);
        _board.ShowDays(state);
    }

    /// <summary>
    /// Without a record the role counts as having no sign-ins, and not today either, since null
    /// &gt; 0 is false. The dates are compared when the function is called: a sign-in at 23:50 no
    /// longer counts at 00:10.
    /// </summary>
    private static SigninState StateOf(neweveryDayRewardInfo? info) =>
        new(info?.times ?? 0, info?.extra ?? [],
            () => info?.date > 0
                && Timer.ConvertUnixTimeToDateTime(info.date).Date == Timer.ConvertUnixTimeToDateTime(Role.serverTime).Date);
}

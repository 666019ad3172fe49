/*
 * Lets a role into and out of the melees and counts down to the next round. MeleeDoor holds what
 * several windows share: the join button, the question about the team and the notice that a melee
 * is over. The two time windows ask the server for the role's status, and each answer sets the
 * button and restarts a MeleeClock with the seconds left. Joining and leaving use the same message
 * with a different first number, and closing a window sends the one for leaving.
 */
namespace Client;

public abstract class MeleeTimeCtrl : UICtrlBase
{
    public Label txtTitle, txtTime;
    public ButtonBase btn;
    public Label btnTxt;
}

/// <summary>The way into both melees, where everybody fights alone.</summary>
internal static class MeleeDoor
{
    public const long Join = 1, Leave = 2;

    /// <summary>Whoever takes part already reads so.</summary>
    public static void Offer(ButtonBase button, Role role, List<string> fighters)
    {
        // The server's list holds names, not numbers, so taking part is decided by an exact match
        // of the name.
        var isIn = fighters.Contains(role.roleAttr.name);
        button.Interactable = !isIn;
        button.Node.Down<Label>()!.Text = Text(isIn ? TextId.Joined : TextId.Join);
    }

    /// <summary>The server also tells of each who comes or goes while it lasts.</summary>
    public static void WhenOver(Scope scope, Action look) =>
        scope.Answer<RandomPkRec_RandomPkSendStatus.request>(melee =>
        {
            // Other values of the status are passed over, so the caller does not reload for each
            // fighter who comes or goes.
            if (melee.status == 0)
                look();
        });

    /// <summary>
    /// A role in a team is asked first and Go is handed on as the answer's action; without a team
    /// the request is sent at once.
    /// </summary>
    public static void Enter(Role role, Action<long, long> send)
    {
        void Go() => send(Join, role.roleAttr.rid);
        if (role.roleAttr.teamIndex > 0)
            Ask(Text(TextId.AskToLeaveTeamForMelee), Go);
        else
            Go();
    }
}

/// <summary>Counts the seconds to the next round.</summary>
internal sealed class MeleeClock(Label shown, Action? over = null)
{
    private Scheduler? _timer;
    private double _until;

    /// <summary>
    /// Stopping first keeps a repeated answer from leaving two timers on one label. With zero or
    /// fewer seconds the clock just stays stopped: the text is left as it is and over is not
    /// called.
    /// </summary>
    public void Start(long seconds)
    {
        Stop();
        if (seconds <= 0)
            return;
        _until = Clock.Now + seconds - 1;                                    // the first second has begun
        _timer = Scheduler.Get(shown, -1, 1, Tick).StartScheduler();
    }

    public void Stop()
    {
        _timer?.StopScheduler();
        _timer = null;
    }

    private void Tick()
    {
        // Start(10) at second 100 sets the end to 109. A tick at 100.5 has 8.5 seconds left and
        // shows 9; one at 109 has none left and ends the count.
        var left = (long)Math.Ceiling(_until - Clock.Now);
        shown.Text = left > 0 ? TimeUtil.CountDown(left) : Text(TextId.TimeIsUp);
        if (left > 0)
            return;
        // The timer is dropped before the callback, which may close the window and so call Stop
        // again; that second call then finds nothing to do.
        Stop();
        over?.Invoke();
    }
}

public class UIMeleeTimeCtrl : MeleeTimeCtrl;

/// <summary>The state of the melee on its map, and the way in and out.</summary>
public class UIMeleeTimeScreen() : Screen<UIMeleeTimeCtrl>(UIConst.UIMeleeTime)
{
    protected override void Open()
    {
        var clock = new MeleeClock(m_Ctrl.txtTime);
        Now.Own(clock.Stop);
        Now.Answer<RandomPkRec_GetRandomPkRoleStatus.response>(answer =>
        {
            m_Ctrl.btnTxt.Text = Text(answer.status == 1 ? TextId.Joined : TextId.Join);
            // Only status 0 lets the role join. Status 1 reads as joined, and any other value
            // shows the text for joining on a disabled button.
            m_Ctrl.btn.Interactable = answer.status == 0;
            clock.Start(answer.leftTime);
        });
        Now.AnswerOrRefusal<RandomPkRec_JoinorLeaveRandomPk.response>(_ =>
            ClientSendProtocolMsg.SendGetRandomPkRoleStatus(ShownRid));
        Now.Answer<RandomPkRec_SendRandomPkLeftTurnTime.request>(_ => ClientSendProtocolMsg.SendGetRandomPkRoleStatus(ShownRid));
        Now.On(m_Ctrl.btn.Clicked, () => MeleeDoor.Enter(Shown, ClientSendProtocolMsg.SendJoinorLeaveRandomPk));
        ClientSendProtocolMsg.SendGetRandomPkRoleStatus(ShownRid);
    }

    protected override void OnClickClose() => ClientSendProtocolMsg.SendJoinorLeaveRandomPk(MeleeDoor.Leave, ShownRid);
}

public class UILuanDouTimeCtrl : MeleeTimeCtrl;

/// <summary>The same for the newer melee. It goes when the round begins or the role has left.</summary>
public class UILuanDouTimeScreen() : Screen<UILuanDouTimeCtrl>(UIConst.UILuanDouTime)
{
    protected override void Open()
    {
        var clock = new MeleeClock(m_Ctrl.txtTime, CloseSelf);
        Now.Own(clock.Stop);
        // Hidden until the status is known. After that it appears only for status 1, and disabled,
        // so it serves as a sign and not as a way in.
        m_Ctrl.btn.SetActiveEx(false);
        Now.Answer<NewRandomPkRec_GetRandomPkRoleStatus.response>(answer =>
        {
            m_Ctrl.btnTxt.Text = Text(TextId.Joined);
            m_Ctrl.btn.SetActiveEx(answer.status == 1);
            m_Ctrl.btn.Interactable = false;
            clock.Start(answer.leftTime);
        });
        Now.Answer<NewRandomPkRec_JoinorLeaveRandomPk.response>(_ => CloseSelf());
        Now.Refused<NewRandomPkRec_JoinorLeaveRandomPk.response>(_ => ClientSendProtocolMsg.SendNewGetRandomPkRoleStatus(ShownRid));
        Now.Answer<NewRandomPkRec_SendRandomPkLeftTurnTime.request>(_ => ClientSendProtocolMsg.SendNewGetRandomPkRoleStatus(ShownRid));
        ClientSendProtocolMsg.SendNewGetRandomPkRoleStatus(ShownRid);
    }

    /// <summary>
    /// Only sends the wish to leave. The window closes when the answer arrives; a refusal makes it
    /// ask for the status again instead.
    /// </summary>
    protected override void OnClickClose() => ClientSendProtocolMsg.SendNewJoinorLeaveRandomPk(MeleeDoor.Leave, ShownRid);
}

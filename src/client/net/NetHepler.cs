using System.Threading;

namespace Client;

/// <summary>Lets windows wait for their answers, and tells the player of lost connections and refusals.</summary>
public sealed class NetHepler : SingletonTemplate<NetHepler>
{
    // A reconnect sends its login from the thread that has connected.
    private readonly Lock _gate = new();
    private readonly HashSet<string> _sent = [];
    private object? _givenUp;

    public static void RegisterSproto(string type)
    {
        lock (Instance._gate)
            Instance._sent.Add(type);
    }

    /// <summary>Whether these have been asked and none of them is still to be answered.</summary>
    public static bool IsThroughedSproto(List<string> types)
    {
        lock (Instance._gate)
        {
            return types.Exists(Instance._sent.Contains)
                && !types.Exists(type => Common.m_ThreadPoolMgr.GetAllGameSocketDriver().Values.Any(driver => driver.Open.Has(type)));
        }
    }

    public override void Init()
    {
        EventManager.OnNetException.AddEventListener(OnNetException);
        EventManager.OnNetProtocolError.AddEventListener(OnNetProtocolError);
    }

    public override void UnInit()
    {
        EventManager.OnNetException.RemoveListener(OnNetException);
        EventManager.OnNetProtocolError.RemoveListener(OnNetProtocolError);
    }

    private bool _isPutAway;

    /// <summary>Comes from socket threads, with a reason where the server has given one.</summary>
    private void OnNetException(E_ConnectState state, string tips)
    {
        if (state is E_ConnectState.DisconnectGame or E_ConnectState.ReConnectGameFail)
            TaskQueue.Instance.PushTask(new MainThreadTask(() =>
            {
                // Another role comes back by itself meanwhile, and the player can go on with this one.
                var isLost = Common.m_ThreadPoolMgr.GetAllGameSocketDriver().GetValueOrDefault(Role.realCurLoginRid)?.connectState
                    != E_ConnectState.PacketGame;
                // Whoever has put it away hears of the next line that is lost, but not of each attempt.
                _isPutAway &= isLost && state != E_ConnectState.DisconnectGame;
                if (isLost && !_isPutAway)
                    ShowLostLine(tips.Length > 0 ? tips : Text(TextId.ServerUnreachable), () => _isPutAway = true, Leave);
            }));
        else if (state == E_ConnectState.ReConnectAutoFail)
            TaskQueue.Instance.PushTask(new MainThreadTask(() => GiveUp(tips.Length > 0 ? tips : Text(TextId.ReconnectingFailed))));
    }

    /// <summary>For all roles: each would ask the same, over the login as well.</summary>
    private void GiveUp(string why)
    {
        if (_givenUp == Common.m_ThreadPoolMgr.GetAllGameSocketDriver())   // nobody has connected since
            return;
        Common.m_ThreadPoolMgr.ExitAllRoleThread();
        _givenUp = Common.m_ThreadPoolMgr.GetAllGameSocketDriver();
        AskToLeave(why, _ => Leave());
    }

    private static void Leave() => StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));

    /// <summary>There is only the way back to the login.</summary>
    internal static void AskToLeave(string question, Action<EResult> leave)
    {
        // What would have ended the loading never comes, and nothing can be clicked below it.
        CloseLoading();
        EndWait();
        Ask(question, leave, EBoxStyle.Yes, isCanClose: false);
    }

    private static void OnNetProtocolError(string errorMsg, long errorCode) => Tell(Text(TextId.Error) + Text((TextId)errorCode));
}

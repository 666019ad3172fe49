using System.Threading;

namespace Client;

/// <summary>Counts requests that are still to be answered, and tells the player of lost connections and refusals.</summary>
public sealed class NetHepler : SingletonTemplate<NetHepler>
{
    // A reconnect sends its login from the thread that has connected.
    private readonly Lock _gate = new();
    private readonly OrderedDictionary<string, int> sprotoDic = [];

    public static void RegisterSproto(string type) => Instance.Count(type);

    /// <summary>Takes the name of the answer's class, which contains that of the message.</summary>
    public static void UnRegisterSproto(string type)
    {
        lock (Instance._gate)
        {
            if (Instance.sprotoDic.Keys.FirstOrDefault(type.Contains) is { } name)
                Instance.sprotoDic[name]--;
        }
    }

    public static bool IsThroughedSproto(List<string> types)
    {
        var through = false;
        lock (Instance._gate)
        {
            foreach (var type in types)
            {
                foreach (var (name, count) in Instance.sprotoDic)
                {
                    if (type.Contains(name))
                        through = count == 0;
                }
            }
        }

        return through;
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

    private void Count(string type)
    {
        lock (_gate)
            sprotoDic[type] = sprotoDic.GetValueOrDefault(type) + 1;
    }

    /// <summary>Comes from socket threads.</summary>
    private void OnNetException(E_ConnectState state, string tips)
    {
        if (state is E_ConnectState.DisconnectGame or E_ConnectState.ReConnectGameFail)
            TaskQueue.Instance.PushTask(new MainThreadTask(() => ShowWait(Text(TextId.ServerUnreachable))));
        else if (state == E_ConnectState.ReConnectAutoFail)
            TaskQueue.Instance.PushTask(new MainThreadTask(AskToLeave));
    }

    private static void AskToLeave()
    {
        // What would have ended the loading never comes, and nothing can be clicked below it.
        CloseLoading();
        EndWait();
        Ask(Text(TextId.AskToReturnToLogin), answer =>
        {
            if (answer == EResult.Yes)
                StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
        }, EBoxStyle.Yes, isCanClose: false);
    }

    private static void OnNetProtocolError(string errorMsg, long errorCode) => Tell(Text(TextId.Error) + Text((TextId)errorCode));
}

namespace Client;

/// <summary>
/// Marks what the client does about a message, which is the method's first parameter: once for each message, in
/// <c>ClientReceiveProtocolMsg</c> or in one of the logics that it names. Who only wants to hear of one needs no handler.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HandlesAttribute : Attribute;

/// <summary>Once a frame, hands what the roles' connections have received to the handlers, and then to whoever listens.</summary>
public sealed partial class MessageDispatch : SingletonMono<MessageDispatch>
{
    private const int PacketsPerFrame = 50;

    public delegate MessageRouteArg? MsgCallBack(SprotoTypeBase msg, long rid);

    /// <summary>The last heartbeat's times, for showing the delay.</summary>
    public static float requestTime, responseTime;
    public static bool isResponse;

    private static readonly Dictionary<Type, MsgCallBack> m_msgCallBackMap = FindHandlers();

    /// <summary>Lets the client act upon a message; after that everybody who listens hears of it.</summary>
    public static MessageRouteArg Take(SprotoTypeBase message, long rid)
    {
        Common.dispatchRid = rid;
        var arg = m_msgCallBackMap.GetValueOrDefault(message.GetType())?.Invoke(message, rid) ?? new MessageRouteArg();
        arg.responseRid = rid;
        Spread(message);
        if (rid == Role.realCurLoginRid)
            MessageRoute.Route(message.GetType(), arg);
        return arg;
    }

    public static void Spread(SprotoTypeBase message)
    {
        if (message.IsRefusal)
            EventManager.OnRefused.BroadcastMessage(message);
        else
            EventManager.SprotoBroadcastAny(message);
    }

    public void DispatchGameSocket()
    {
        foreach (var (rid, driver) in Common.m_ThreadPoolMgr.GetAllGameSocketDriver())
        {
            for (var i = 0; i < PacketsPerFrame && driver.connectState == E_ConnectState.PacketGame
                && driver.GetMessage() is { } packet; i++)
                Open(driver, rid, packet);
        }
    }

    protected override void OnFrame() => DispatchGameSocket();

    private static partial Dictionary<Type, MsgCallBack> FindHandlers();

    private static void Open(SocketDriver driver, long rid, byte[] packet)
    {
        try
        {
            var content = driver.m_ClientSproto.Decode(packet).Message switch
            {
                GateMessage.request pushed => pushed.content,
                GateMessage.response answer => answer.content,
                var other => throw new SprotoException("invalid msg type:" + other?.GetType()),
            };
            foreach (var entry in content.OrEmpty())
                Dispatch(driver, rid, entry);
        }
        catch (SprotoException e)
        {
            Log.Error(e.Message);
        }
    }

    private static void Dispatch(SocketDriver driver, long rid, MessageContent entry)
    {
        try
        {
            if (entry.error is { errorCode: not 0 } error)
            {
                // It doesn't say which request it refuses.
                driver.Open.EndAll();
                EventManager.OnNetProtocolError.BroadcastMessage(error.errorMessage, error.errorCode);
                return;
            }

            var package = driver.m_ClientSproto.Decode(entry.networkMessage);

            // First of all, so that the request counts as answered whatever the listeners do.
            driver.Open.End(package.IsAnswer ? package.Session : null, (asked, at) =>
            {
                (Common.dispatchRequest, Common.dispatchAskedAt) = (asked, at);
                if (package.Message is { } message)
                    Take(message, rid);
            });
        }
        catch (Exception e)
        {
            Log.Error($"sproto dispatch error:{e.Message}\n{e.StackTrace}");
        }
        finally
        {
            Common.dispatchAskedAt = double.MaxValue;
        }
    }
}

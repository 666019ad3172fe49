namespace Client;

public delegate void MessageRouteCallback(MessageRouteArg arg);

/// <summary>Who wants to hear of which message once it has been handled. Changes to a
/// type that is being routed wait until that has ended.</summary>
public static partial class MessageRoute
{
    private static readonly HashSet<Type> m_RoutingType = [];
    private static readonly Dictionary<Type, List<(MessageRouteCallback Callback, bool Add)>> _waiting = [];
    private static readonly Dictionary<Type, List<MessageRouteCallback>> regDic = [];

    public static void Reg(Type type, MessageRouteCallback cb) => Change(type, cb, add: true);

    public static void UnReg(Type type, MessageRouteCallback cb) => Change(type, cb, add: false);

    public static void Route(Type type, MessageRouteArg arg)
    {
        if (!regDic.TryGetValue(type, out var callbacks))
            return;

        // A callback may lead to a message of the same type being routed; only the outer one applies the changes.
        var outer = m_RoutingType.Add(type);
        try
        {
            foreach (var callback in callbacks)
                callback(arg);
        }
        finally
        {
            if (outer)
            {
                m_RoutingType.Remove(type);
                if (_waiting.Remove(type, out var changes))
                    changes.ForEach(change => Change(type, change.Callback, change.Add));
            }
        }
    }

    public static void Clean()
    {
        regDic.Clear();
        _waiting.Clear();
    }

    private static void Change(Type type, MessageRouteCallback cb, bool add)
    {
        if (m_RoutingType.Contains(type))
        {
            if (!_waiting.TryGetValue(type, out var waiting))
                _waiting[type] = waiting = [];
            waiting.Add((cb, add));
            return;
        }

        if (regDic.Count == 0)
            Setup.AtClear(Clean);
        if (!regDic.TryGetValue(type, out var callbacks))
            regDic[type] = callbacks = [];
        if (!add)
            callbacks.Remove(cb);
        else if (!callbacks.Contains(cb))
            callbacks.Add(cb);
    }
}

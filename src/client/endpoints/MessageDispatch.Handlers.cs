/*
 * Builds the table from message type to handler by reflection. FindHandlers searches
 * ClientReceiveProtocolMsg and the types of its properties for methods marked with
 * HandlesAttribute, and hands each to Bind or BindLogic. These wrap it in a typed delegate, so the
 * lookup is done once per handler and not for each message.
 */
using System.Reflection;

namespace Client;

public sealed partial class MessageDispatch
{
    private const BindingFlags Any = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly MethodInfo _bind = typeof(MessageDispatch).GetMethod(nameof(Bind), Any)!;
    private static readonly MethodInfo _bindLogic = typeof(MessageDispatch).GetMethod(nameof(BindLogic), Any)!;

    private static partial Dictionary<Type, MsgCallBack> FindHandlers()
    {
        var endpoints = typeof(ClientReceiveProtocolMsg);
        var handlers = new Dictionary<Type, MsgCallBack>();
        // Two properties of one type would bring up its handlers twice, and end in the exception
        // below.
        foreach (var room in endpoints.GetProperties(Any).Select(logic => logic.PropertyType).Prepend(endpoints))
        {
            foreach (var method in room.GetMethods(Any).Where(method => method.IsDefined(typeof(HandlesAttribute))))
            {
                var message = method.GetParameters()[0].ParameterType;
                if (!message.IsAssignableTo(typeof(IFromServer)) || handlers.ContainsKey(message))
                    throw new InvalidOperationException($"{room.Name}.{method.Name}: {message} has a handler already, or never comes.");

                var bind = room == endpoints ? _bind.MakeGenericMethod(message) : _bindLogic.MakeGenericMethod(room, message);
                handlers[message] = bind.CreateDelegate<Func<MethodInfo, MsgCallBack>>()(method);
            }
        }

        return handlers;
    }

    /// <summary>
    /// The method has to be static, return void and take the message and a long; otherwise
    /// CreateDelegate throws while the table is built.
    /// </summary>
    private static MsgCallBack Bind<M>(MethodInfo method) where M : SprotoTypeBase
    {
        var handle = method.CreateDelegate<Action<M, long>>();
        return (message, rid) =>
        {
            handle((M)message, rid);
            return null;
        };
    }

    /// <summary>
    /// The delegate takes the instance as its first argument, so the singleton is looked up at each
    /// message. Void handlers answer null.
    /// </summary>
    private static MsgCallBack BindLogic<L, M>(MethodInfo method) where L : class, new() where M : SprotoTypeBase
    {
        if (method.ReturnType != typeof(void))
        {
            var answer = method.CreateDelegate<Func<L, M, long, MessageRouteArg?>>();
            return (message, rid) => answer(Singleton<L>.Instance, (M)message, rid);
        }

        var handle = method.CreateDelegate<Action<L, M, long>>();
        return (message, rid) =>
        {
            handle(Singleton<L>.Instance, (M)message, rid);
            return null;
        };
    }
}

using System.Reflection;

namespace Client;

public sealed partial class MessageDispatch
{
    private static partial Dictionary<Type, MsgCallBack> FindHandlers()
    {
        var handlers = new Dictionary<Type, MsgCallBack>();
        foreach (var method in typeof(ClientReceiveProtocolMsg).GetMethods(BindingFlags.Public | BindingFlags.Static))
        {
            foreach (var handled in method.GetCustomAttributes<HandlesAttribute>())
                handlers.Add(handled.Message, method.CreateDelegate<MsgCallBack>());
        }

        return handlers;
    }
}

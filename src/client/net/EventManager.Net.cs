/*
 * Holds the events by which news from the connection, the chat, depots and pets reaches its
 * listeners. Each is created once and is readonly, so a subscription can't be lost by swapping the
 * event object.
 */
namespace Client;

public static partial class EventManager
{
    public static readonly FEvent<E_ConnectState, string> OnNetException = new();
    /// <summary>
    /// MessageDispatch.Spread raises this for a refusal instead of the broadcast by message type.
    /// </summary>
    public static readonly FEvent<SprotoTypeBase> OnRefused = new();
    public static readonly FEvent<ChatMsgInfo> OnGetChatMsg = new();
    public static readonly FEvent<ChatMsgInfo> OnGetPrivateChatMsg = new();
    public static readonly FEvent<MessageRouteArg> OnRefreshItemGem = new();
    public static readonly FEvent<long, MessageRouteArg> OnRefreshDepotArg = new();
    public static readonly FEvent<long, MessageRouteArg> OnRefreshPublicDepotArg = new();
    public static readonly FEvent<long, MessageRouteArg> upPetStarChange = new();
    public static readonly FEvent<long, MessageRouteArg> petReheatingChange = new();
    public static readonly FEvent<long, MessageRouteArg> roleNomalFb = new();
    public static readonly FEvent<MessageRouteArg> BattleCmdBeginResponse = new();
}

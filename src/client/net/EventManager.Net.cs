namespace Client;

public static partial class EventManager
{
    public static readonly FEvent<E_ConnectState, string> OnNetException = new();
    public static readonly FEvent<bool, E_ConnectState> OnLoginAccountResult = new();
    public static readonly FEvent<E_ConnectState> OnResponseBaseConnect = new();
    public static readonly FEvent<ChatMsgInfo> OnGetChatMsg = new();
    public static readonly FEvent<ChatMsgInfo> OnGetPrivateChatMsg = new();
    public static readonly FEvent<MessageRouteArg> OnRefreshMainRoleItemInfo = new();
    public static readonly FEvent<MessageRouteArg> OnRefreshItemGem = new();
    public static readonly FEvent<long, MessageRouteArg> OnRefreshDepotArg = new();
    public static readonly FEvent<long, MessageRouteArg> OnRefreshPublicDepotArg = new();
    public static readonly FEvent<long, MessageRouteArg> upPetStarChange = new();
    public static readonly FEvent<long, MessageRouteArg> petReheatingChange = new();
    public static readonly FEvent<long, MessageRouteArg> roleNomalFb = new();
    public static readonly FEvent<MessageRouteArg> BattleCmdBeginResponse = new();
    public static readonly FEvent<MessageRouteArg> showControlWin = new();
}

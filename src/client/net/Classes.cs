namespace Client;

// Classes of this room that others name, until each has a file of its own.
public partial class AccountNetManager : SingletonTemplate<AccountNetManager>;
public partial class NetHepler : SingletonTemplate<NetHepler>;
public partial class HeartEvent : SingletonMono<HeartEvent>;
public partial class MessageDispatch : SingletonMono<MessageDispatch>;
public partial class ThreadPoolMgr;
public partial class SocketDriver;

namespace Client;

/// <summary>What the client knows of one role.</summary>
public partial class Role : MultiSingleton
{
    /// <summary>The role shown now; 0 before any has logged in.</summary>
    public static long realCurLoginRid;

    /// <summary>The roles whose login has completed.</summary>
    public static readonly Dictionary<long, bool> hadLoginRid = [];

    /// <summary>The server's clock in unix seconds.</summary>
    public static long serverTime;

    public static string account = "", pcId = "";

    public RoleAttr roleAttr = new();
    public Role? m_BeforeRole;
    public bool loginOk, logoutFlag, forbidWalk, isTransfering;
    public long roleBattlePos;
    public long waitRid, notifyType, notifyOperate;
    public bool result;
    public CommonNotifyArg? notifyArg;
    public List<RoleAttr>? notifyTeamInfos;
    public Dictionary<long, Role> otherRoles = [];
    public Dictionary<long, ItemInfo> itemInfos = [];
    public Dictionary<long, PetInfo> petInfos = [];
}

namespace Client;

// The account that this client is logged in with.
public partial class Role
{
    /// <summary>The role shown now; 0 before any has logged in.</summary>
    public static long realCurLoginRid;

    /// <summary>The roles whose login has completed.</summary>
    public static readonly Dictionary<long, bool> hadLoginRid = [];

    /// <summary>The server's clock in unix seconds.</summary>
    public static long serverTime;

    public static string account = "", qnum = "", password = "", newPassword = "", phone = "", icode = "", pcId = "", pcIp = "", tRid = "";
    public static string? clientVer, wxId, gameServerName, gameServerNode;

    /// <summary>Whom the player wants to hear nothing of, for all of his roles.</summary>
    public static List<BlackListData> blackRidList = [];

    public static readonly List<long> blackRid = [];

    /// <summary>A war is over whose report the player hasn't read yet, with whichever of his roles.</summary>
    public static bool HasNewspaper;

    public static long curLoginRid { get => realCurLoginRid; set => realCurLoginRid = value; }

    /// <summary>The next account has a list of its own.</summary>
    public static void ClearBlackList()
    {
        blackRidList = [];
        blackRid.Clear();
    }
}

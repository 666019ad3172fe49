namespace Client;

public partial class Role
{
    /// <summary>The account that this client is logged in with, as the login screens filled it in.</summary>
    public static string qnum = "", password = "", newPassword = "", phone = "", icode = "", pcIp = "", tRid = "";
    public static string? clientVer, wxId, gameServerName, gameServerNode;
}

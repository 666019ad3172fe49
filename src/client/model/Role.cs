namespace Client;

/// <summary>What the client knows of one role.</summary>
public partial class Role : MultiSingleton
{
    /// <summary>The role shown now; 0 before any has logged in.</summary>
    public static long realCurLoginRid;

    /// <summary>The server's clock in unix seconds.</summary>
    public static long serverTime;

    public RoleAttr roleAttr = new();
    public bool logoutFlag;
}

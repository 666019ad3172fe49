namespace Client;

/// <summary>What the client knows of one role.</summary>
public partial class Role : MultiSingleton
{
    /// <summary>The role shown now; 0 before any has logged in.</summary>
    public static long realCurLoginRid;
}

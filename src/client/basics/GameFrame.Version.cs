namespace Client;

// What the servers are told of this program.
public partial class GameFrame
{
    /// <summary>Lets several roles log in from one machine.</summary>
    public static bool noLimitLogin;

    public static string AppVersion { get; set; } = "";
}

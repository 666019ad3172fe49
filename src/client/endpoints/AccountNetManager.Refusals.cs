namespace Client;

/// <summary>Why a role could not enter the game.</summary>
public enum LoginRefusal { None, NoConnection, UnknownAccount, FullServer }

public sealed partial class AccountNetManager
{
    /// <summary>That of the last attempt; set by the threads that connect.</summary>
    public LoginRefusal Refusal { get; private set; }

    public void ForgetRefusal() => Refusal = LoginRefusal.None;

    private static LoginRefusal Why(string? answer) => answer?.Split(' ')[0] switch
    {
        "401" => LoginRefusal.UnknownAccount,
        "503" => LoginRefusal.FullServer,
        _ => LoginRefusal.NoConnection,
    };

    /// <summary>Tells the player, and leads him out of a place that only a login would have ended.</summary>
    private partial void StayOut();

    private static partial void EnterGame();

}

/*
 * Has the account manager log this connection's role in again.
 */
namespace Client;

public partial class SocketDriver
{
    private partial void LogInAgain() => AccountNetManager.Instance.SendReRoleLoginGame(rid);
}

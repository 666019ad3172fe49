/*
 * Hands the answer to a far-team join, with its rid, to Say.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles]
    public static void SendJoinFarTeam(NewRole_JoinFarTeam.response answer, long rid) => Say(answer, rid);
}

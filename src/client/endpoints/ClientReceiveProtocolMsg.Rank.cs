/*
 * Hands the answer about a pet uploaded for ranking to Say.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles]
    public static void OnNewRankUploadPet(NewRank_NewRankUploadPet.response answer, long rid) => Say(answer, rid);
}

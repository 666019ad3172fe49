namespace Server;

/// <summary>What clients can ask for and nobody gets here. The player reads why, and the client hears that it isn't done.</summary>
internal static class Refusals
{
    private static readonly Dictionary<Type, TextId> _words = new()
    {
        // Families have no grounds of their own, so nothing stands there.
        [typeof(Guild_WarpGuildMap.request)] = TextId.FamilyHasNoGrounds,
        [typeof(Guild_LevelUpBuild.request)] = TextId.FamilyHasNoGrounds,
        [typeof(Guild_DeleteBuild.request)] = TextId.FamilyHasNoGrounds,
        [typeof(Guild_GetBuildTask.request)] = TextId.FamilyHasNoGrounds,
        [typeof(Guild_PlaceBuild.request)] = TextId.FamilyHasNoGrounds,
        [typeof(Guild_MoveBuild.request)] = TextId.FamilyHasNoGrounds,
        [typeof(Guild_BuyGuildShop.request)] = TextId.FamilyHasNoGrounds,
        [typeof(Guild_MakeRideInvite.request)] = TextId.FamilyHasNoGrounds,

        // Caves give their prizes by themselves.
        [typeof(Dungeo_RequestFinishFlag.request)] = TextId.NothingToFetch,
        [typeof(Dungeo_RequestReward.request)] = TextId.NothingToFetch,

        // Accounts log in before a role does.
        [typeof(System_LoginAuth.request)] = TextId.LoggedInAlready,

        // Events, travellers and payments that this world doesn't know.
        [typeof(Activity_RandFb.request)] = TextId.NotOpenYet,
        [typeof(Guild_PkGameList.request)] = TextId.NotOpenYet,
        [typeof(Item_LuckDraw.request)] = TextId.NotOpenYet,
        [typeof(Other_Bank.request)] = TextId.NotOpenYet,
        [typeof(Pet_CaptureTrans.request)] = TextId.NotOpenYet,
        [typeof(Pet_DelTranInfo.request)] = TextId.NotOpenYet,
        [typeof(Pet_UpPetStar.request)] = TextId.NotOpenYet,
        [typeof(Rank_GetActivityRank.request)] = TextId.NotOpenYet,
        [typeof(ReCharge_SetPayPalPay.request)] = TextId.NotOpenYet,
        [typeof(ReCharge_SetXollaPay.request)] = TextId.NotOpenYet,
        [typeof(Role_PetBoxInfoHandle.request)] = TextId.NotOpenYet,
    };

    public static bool Know(Type request) => _words.ContainsKey(request);

    public static IEnumerable<SprotoTypeBase> Refuse(SprotoTypeBase request) =>
        Refuse(request, _words.GetValueOrDefault(request.GetType(), TextId.NotOpenYet));

    /// <summary>Says why, unless that is 0, and answers with nothing.</summary>
    public static IEnumerable<SprotoTypeBase> Refuse(SprotoTypeBase request, TextId why)
    {
        if (why != 0)
            yield return Topic.Tell(why);
        if (Protocol.Instance[request.MessageTag].NewResponse?.Invoke() is { } answer)
            yield return answer;
    }
}

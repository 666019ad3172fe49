namespace Client;

/// <summary>The pets in a role's own depot. Servers keep it in one of two ways, each with messages of its own.</summary>
internal static class StoredPets
{
    /// <summary>One page of them, or with isAll those of all pages.</summary>
    public static void Ask(long rid, int page = 1, bool isAll = false)
    {
        if (Common.m_Configs.GetConfig().openNewPetDepot)
            ClientSendProtocolMsg.SendGetNewPetDepotInfo(page, isPublic: false, rid, isAll);
        else
            ClientSendProtocolMsg.SendGetPetDepotByPage(page, rid, isAll);
    }

    public static void OnStoredPets(this Scope scope, bool isAll, Action<IEnumerable<PetInfo>> heard)
    {
        scope.OnShown(EventManager.GetPetDepotInfo, (places, ofAll) =>
        {
            if (ofAll == isAll)
                heard(places.Values.Select(place => place.petInfo).OfType<PetInfo>());
        });
        scope.OnShown(EventManager.GetNewPetDepotInfo, told =>
        {
            if (told.isAll == isAll && !told.isPublic)
                heard(told.petInfoList.OrEmpty().Values);
        });
    }
}

namespace Client;

/// <summary>The ways to get a pet that the book knows of: with a thing that calls it, or made of materials.</summary>
public static class PetCatching
{
    private const string FastBattles = "wgFunctionOpen";

    public static PetDataInfo? CatchOf(PetDataDefine group, MonsterDefine kind) =>
        group.CatchInfo.OrEmpty().Find(entry => entry.petId == kind.ID && (entry.itemId >= 1 || entry.currencyType > 0));

    public static bool CanCatch(PetDataDefine group, MonsterDefine kind) =>
        group.CatchInfo.OrEmpty().Find(entry => entry.petId == kind.ID) is { itemId: not 0 };

    /// <summary>The recipe that makes a pet of the kind; 0 for none.</summary>
    public static int RecipeOf(PetDataDefine group, MonsterDefine kind) =>
        (int)(group.MakeInfo.OrEmpty().Find(entry => entry.petId == kind.ID && entry.scId > 0)?.scId ?? 0);

    /// <summary>Shows what catching needs, and offers to buy it, or the one thing that is sold.</summary>
    public static void Ask(PetDataDefine group, MonsterDefine kind, Role role, long? sold = null)
    {
        if (CatchOf(group, kind) is not { } needed)
            return;
        var bought = sold ?? needed.itemId;
        var warning = Common.m_Configs.GetUiManagerByID(FastBattles) is { showFlg: true }
            ? $"<color=#FF0000>{Text(TextId.CatchingTripStopsAuto)}</color>" : "";
        GameUIManager.Instance.OpenUI<UINeedConfirmMsgBoxScreen>(new UINeedConfirmMsgBoxScreenParameter(needed.itemId,
            needed.itemNum, warning, isCatch =>
        {
            if (!isCatch)
                AskToBuy(needed.itemId, role);
            else if (MayCatch(needed, role))
                Catch(kind, role);
        }, role.roleAttr.rid, bought), isAsycLoad: true);
    }

    /// <summary>Says why not: what money can't mend first.</summary>
    public static bool MayCatch(PetDataInfo needed, Role role) =>
        !IsBarred(role) && CanGive(role.roleAttr.rid, needed.itemId, needed.itemNum);

    private static bool IsBarred(Role role)
    {
        var attr = role.roleAttr;
        var fault = attr.teamStatus != 0 ? TextId.NoCatchingTripInTeam : attr.teamIndex >= 1 ? TextId.LeaveTeamFirst
            : attr.rid != Role.realCurLoginRid ? TextId.OnlyCurrentRoleCatches
            : role.petInfos.Count >= Belongings.MostPets ? TextId.PetPlacesAreFull : 0;
        if (fault != 0)
            Tip(fault);
        return fault != 0;
    }

    /// <summary>One at a time, in every currency that it costs.</summary>
    public static void AskToBuy(long item, Role role)
    {
        var (price, rid) = (PriceOf(item), role.roleAttr.rid);
        AskToPay(Text(TextId.AskToBuy, DataManager.Instance.GetItemNameById(item), 1, StringUtil.CurrecyToString(price)), price, rid,
            () => ClientSendProtocolMsg.SendOneKeyBuyItem(item, 1, rid), () => role.Belongings.WhyNoRoom(item, 1),
            poor: TextId.CurrencyLacking);
    }

    public static (ECurrecyType Money, long Amount)[] PriceOf(long item) =>
        [.. DataManager.Instance.GetOneKeyBuyInfo(item).Select(price => ((ECurrecyType)price.Key, (long)price.Value))];

    private static void Catch(MonsterDefine kind, Role role)
    {
        if (Common.m_Configs.GetUiManagerByID(FastBattles) != null)
            ClientSendProtocolMsg.SendFastBattleHandle(false, role.roleAttr.rid);
        ClientSendProtocolMsg.SendCatchPetByBook(kind.ID, role.roleAttr.rid);
    }
}

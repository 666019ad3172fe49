namespace Client;

/// <summary>The ways to get a pet that the book knows of: with a thing that calls it, or made of materials.</summary>
public static class PetCatching
{
    private const string FastBattles = "wgFunctionOpen";
    private const int PriceSize = 24;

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
        if (CatchOf(group, kind) is not { } needed || IsBarred(role))      // before it is bought in vain
            return;
        var bought = sold ?? needed.itemId;
        var warning = Common.m_Configs.GetUiManagerByID(FastBattles) is { showFlg: true }
            ? $"<color=#FF0000>{Text(TextId.CatchingTripStopsAuto)}</color>" : "";
        GameUIManager.Instance.OpenUI<UINeedConfirmMsgBoxScreen>(new UINeedConfirmMsgBoxScreenParameter(needed.itemId,
            needed.itemNum, warning, isCatch =>
        {
            if (!isCatch)
                Buy(needed, role);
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

    /// <summary>As many as are missing, or one more.</summary>
    public static void Buy(PetDataInfo needed, Role role) =>
        Buy(needed.itemId, Math.Max(1, needed.itemNum - role.Belongings.CountOf(needed.itemId, Aim.Use)), role);

    /// <summary>If the role can pay in every currency asked for.</summary>
    public static void Buy(long item, long number, Role role)
    {
        var rid = role.roleAttr.rid;
        var prices = DataManager.Instance.GetOneKeyBuyInfo(item)
            .Select(price => (Money: (ECurrecyType)price.Key, Amount: price.Value * number)).ToArray();
        var sum = StringUtil.CurrecyToString(prices, PriceSize);
        AskToPay(Text(TextId.AskToBuy, DataManager.Instance.GetItemNameById(item), number, sum), prices, rid,
            () => ClientSendProtocolMsg.SendOneKeyBuyItem(item, number, rid),
            () => role.Belongings.WhyNoRoom(item, number), poor: TextId.CurrencyLacking);
    }

    private static void Catch(MonsterDefine kind, Role role)
    {
        if (Common.m_Configs.GetUiManagerByID(FastBattles) != null)
            ClientSendProtocolMsg.SendFastBattleHandle(false, role.roleAttr.rid);
        ClientSendProtocolMsg.SendCatchPetByBook(kind.ID, role.roleAttr.rid);
    }
}

namespace Client;

/// <summary>Equipment that becomes something else. The player is asked before something is lost that can't be had again.</summary>
internal static class GivenPieces
{
    /// <summary>For better equipment: only what the player has made of the old one is lost.</summary>
    public static void Give(List<ItemInfo> pieces, long rid, Action give) =>
        Give(pieces, TextId.AskToGiveStrengthened, piece => piece.itemUpLevel > 0
            || Common.m_Configs.GetItemByID(piece.itemId) is { } kind && piece.inslayNum > kind.OpenHoles, rid, give);

    /// <summary>For mere materials: each piece has values of its own.</summary>
    public static void Offer(List<ItemInfo> things, long rid, Action offer) =>
        Give(things, TextId.AskToOfferEquipment,
            thing => DataManager.Instance.GetItemBig((int)thing.itemId) == DataManager.EItemBigType.Equip, rid, offer);

    private static void Give(List<ItemInfo> pieces, TextId question, Func<ItemInfo, bool> isPrecious, long rid, Action give)
    {
        var precious = pieces.Where(isPrecious).Select(piece =>
            DataManager.Instance.GetItemNameById(piece.itemId, piece.itemUpLevel)).ToList();
        if (precious.Count == 0)
            give();
        else
            Ask(Text(question, string.Join('、', precious)),
                () => MultiDataMgr<Role>.GetEx(rid).Belongings.WhyNot(pieces, Aim.Use), give);
    }
}

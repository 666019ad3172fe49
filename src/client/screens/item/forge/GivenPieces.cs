namespace Client;

/// <summary>Equipment that becomes something else. What it was strengthened by is lost, so the player is asked before.</summary>
internal static class GivenPieces
{
    public static void Give(List<ItemInfo> pieces, long rid, Action give)
    {
        var strengthened = pieces.Where(piece => piece.itemUpLevel > 0)
            .Select(piece => $"{DataManager.Instance.GetItemNameById(piece.itemId)} +{piece.itemUpLevel}").ToList();
        if (strengthened.Count == 0)
            give();
        else
            Ask(Text(TextId.AskToGiveStrengthened, string.Join('、', strengthened)),
                () => MultiDataMgr<Role>.GetEx(rid).Belongings.WhyNot(pieces, Aim.Use), give);
    }
}

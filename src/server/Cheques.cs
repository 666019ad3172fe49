namespace Server;

/// <summary>Codes that bring gifts, and money that is written down to be handed on.</summary>
internal sealed class Cheques(World world) : Topic(world)
{
    internal const int ChequeItem = 2090;

    /// <summary>Each code serves an account once, whichever of its roles brings it.</summary>
    internal static Once CodeOf(string code) => new($"code {code}", Each.Account, Per.Ever);

    internal Other_SystemTip.request Redeem(Player player, string typed)
    {
        var code = Spelling.Narrow(typed).Trim().ToUpperInvariant();
        var row = Tables.GetGiftCodeByID(code);
        if (row is not { gifts: { Count: > 0 } gifts })
            return Tell(row == null ? TextId.GiftCodeUnknown : TextId.CodeIsCard);
        if (World.Ledger.Has(player, CodeOf(code)))
            return Tell(TextId.GiftCodeUsed);
        World.Ledger.Note(player, CodeOf(code));
        World.Gifts.Give(player, gifts.Select(Payments.GiftOf));
        return Tell(TextId.GiftCodeTaken);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Make(Player player, NewRole_MakeCheck.request q)
    {
        var kind = (ECurrecyType)q.checktType;
        var price = Tables.GetConfig().ChequePrice(kind, q.checktValue);
        var isOK = false;
        if (price == null || q.checktValue is < 1 or > int.MaxValue)
            yield return Tell(TextId.NotOpenYet);
        else if (Bag.FreePlace(player) == 0)
            yield return Tell(TextId.BagIsFull);
        else if (World.Bag.Pay(player, (kind, price.Value)))
        {
            World.Bag.Put(player, new() { itemId = ChequeItem, overlay = 1, checktType = q.checktType, checktValue = q.checktValue });
            isOK = true;
            yield return Tell(TextId.ChequeWritten);
        }

        yield return new NewRole_MakeCheck.response { isOK = isOK };
    }

    internal void Cash(Player player, ItemInfo cheque)
    {
        var (kind, amount) = ((ECurrecyType)cheque.checktType, cheque.checktValue);
        World.Bag.Take(player, cheque, 1);
        World.Bag.Earn(player, (kind, amount));
        player.Send(Tell(TextId.ChequeCashed, Tables.InWords(kind, amount)));
    }
}

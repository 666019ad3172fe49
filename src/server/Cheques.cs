namespace Server;

/// <summary>Codes that bring gifts, and money that is written down to be handed on.</summary>
internal sealed class Cheques(World world) : Topic(world)
{
    internal const int ChequeItem = 2090;

    /// <summary>Each code serves an account once.</summary>
    internal Other_SystemTip.request Redeem(Player player, string typed)
    {
        var code = typed.Trim().ToUpperInvariant();
        if (Tables?.GetGiftCodeByID(code) is not { gifts: { Count: > 0 } gifts })
            return Tell(TextId.GiftCodeUnknown);
        if (IsSpent(player, code))
            return Tell(TextId.GiftCodeUsed);
        player.Codes.Add(code);
        World.Gifts.Give(player, gifts.Select(Payments.GiftOf));
        return Tell(TextId.GiftCodeTaken);
    }

    /// <summary>Also by a role that is gone.</summary>
    internal bool IsSpent(Player player, string code) =>
        World.Accounts.Of(player)?.Codes.Contains(code) == true || World.Roles.Of(player).Any(role => role.Codes.Contains(code));

    [Rule]
    internal IEnumerable<SprotoTypeBase> Make(Player player, NewRole_MakeCheck.request q)
    {
        var kind = (ECurrecyType)q.checktType;
        var rate = Tables?.GetConfig()?.ChequeRate(kind);
        var isOK = false;
        if (rate == null || q.checktValue is < 1 or > int.MaxValue)
            yield return Tell(TextId.NotOpenYet);
        else if (Bag.FreePlace(player) == 0)
            yield return Tell(TextId.BagIsFull);
        else if (!World.Bag.Pay(player, (kind, q.checktValue + (q.checktValue * rate.Value + 99) / 100)))
            yield return Tell(TextId.TooLittleMoney);
        else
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
        player.Send(Tell(TextId.ChequeCashed, $"{amount}"));
    }
}

public sealed partial class Player
{
    [Kept] internal readonly List<string> Codes = [];
}

using System.Security.Cryptography;

namespace Server;

/// <summary>Codes that bring gifts, and money that is written down to be handed on.</summary>
internal sealed class Cheques(World world) : Topic(world)
{
    internal const int ChequeItem = 2090;

    /// <summary>Nobody mistakes one for another. Cards that nobody has used by the time so many others were sold count no more.</summary>
    private const string SignsOfCards = "23456789ABCDEFGHJKMNPQRSTUVWXYZ";
    private const int LengthOfCards = 6, MostCards = 2000;

    /// <summary>Their codes: that of their kind, and signs of their own.</summary>
    [Kept] private readonly List<string> _cards = [];

    /// <summary>Wrong codes of a day, by the accounts that have tried them, and when it was the last.</summary>
    private readonly Dictionary<long, (long Day, int Number, long At)> _slips = [];

    /// <summary>Each code serves an account once, whichever of its roles brings it.</summary>
    internal static Once CodeOf(string code) => new($"code {code}", Each.Account, Per.Ever);

    /// <summary>A new card of a kind.</summary>
    internal string Sell(GiftCodeDefine kind)
    {
        _cards.RemoveRange(0, Math.Max(0, _cards.Count - MostCards + 1));
        _cards.Add($"{kind.ID}-{RandomNumberGenerator.GetString(SignsOfCards, LengthOfCards)}");
        return _cards[^1];
    }

    /// <summary>What a code stands for. After a handful of wrong ones in a day whoever tries another one has to wait each time.</summary>
    internal GiftCodeDefine? RowOf(Player player, string code, TextId unknown, out TextId fault)
    {
        var (uid, today) = (World.Friends.UidOf(player), World.Days.Today);
        var (day, number, at) = _slips.GetValueOrDefault(uid);
        var isTooSoon = day == today && number >= World.Limits.FreeSlips && !IsPast(at, (long)Math.Ceiling(World.Limits.SecondsPerGuess));
        var row = isTooSoon ? null : Tables.GetGiftCodeByID(_cards.Contains(code) ? code[..code.LastIndexOf('-')] : code);
        fault = isTooSoon ? TextId.TooManyRequests : row == null ? unknown : 0;
        if (fault == unknown)
            _slips[uid] = (today, day == today ? number + 1 : 1, Now);
        return row;
    }

    internal Other_SystemTip.request Redeem(Player player, string typed)
    {
        var code = Spelling.Narrow(typed).Trim().ToUpperInvariant();
        if (RowOf(player, code, TextId.GiftCodeUnknown, out var fault) is not { gifts: { Count: > 0 } gifts })
            return Tell(fault != 0 ? fault : TextId.CodeIsCard);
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

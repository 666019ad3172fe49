using System.Globalization;
using System.Runtime.CompilerServices;

namespace Client;

/// <summary>What the pages of the market have in common.</summary>
public static class BourseGoods
{
    public const int Items = 1, Pets = 2;

    private const float FigureScale = 1.3f;

    public static void AskPrice(this Scope scope, bool isPet, long kind, int currency, PetInfo? like = null)
    {
        if (isPet)
            ClientSendProtocolMsg.SendNewShopGetPetPriceRecord(kind, currency, scope.ShownRid, like);
        else
            ClientSendProtocolMsg.SendNewShopGetItemPriceRecord(kind, currency, scope.ShownRid);
    }

    /// <summary>What was paid for things or pets of a kind, and what one like the player's own usually goes for: 0 where nobody has
    /// bought any.</summary>
    public readonly record struct Prices(long Sum, long Number, long Low, double Usual)
    {
        public static double Average(long sum, long number) => number > 0 ? (double)sum / number : 0;
    }

    /// <summary>Hears prices of things or of pets, of a kind and in a currency.</summary>
    public static void HearPrices(this Scope scope, Action<bool, long, long, Prices> heard)
    {
        scope.Answer<Other_NewShopGetItemPriceRecord.response>(p => heard(false, p.itemId, p.currecy,
            new(p.allPrice, p.allNum, p.lowPrice, Prices.Average(p.allPrice, p.allNum))));
        scope.Answer<Other_NewShopGetPetPriceRecord.response>(p => heard(true, p.petId, p.currecy,
            new(p.allPrice, p.allNum, p.lowPrice, p.usualPrice)));
    }

    public static void ShowPrices(Label average, Label lowest, Prices price) =>
        (average.Text, lowest.Text) = price.Number < 1
        ? (Text(TextId.Nothing), Text(TextId.Nothing))
        : (Prices.Average(price.Sum, price.Number).ToString("0.##", CultureInfo.InvariantCulture), $"{price.Low}");

    /// <summary>The player's own figure on an animal that is for sale.</summary>
    public static void ShowMount(RawImage into, ItemDefine? item, Scope scope)
    {
        var isMount = UITool.RideKind(item) == RidePifuType.ride && long.TryParse(item!.arg.FirstOrDefault(), out _);
        into.SetActiveEx(isMount);
        if (!isMount)
            return;
        var (figures, role, key) = (UIRoleAgenter.Instance, into.ShownRole().roleAttr, $"mount{RuntimeHelpers.GetHashCode(into)}");
        figures.HideUIRole(key);
        figures.ShowUIRoleToRawImage(
            key, into, role.imageId, long.Parse(item!.arg[0]), 1, (int)ActionEnum.STAND, role.useAruaId, 0, role.lightEffectId, true,
            FigureScale, ERenderLayer.NewUiRole);
        scope.Own(() => figures.HideUIRole(key));
    }
}

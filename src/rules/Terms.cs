using System.Numerics;

namespace Rules;

/// <summary>What the town takes for its services: for the windows that tell it and the server that takes it. Each table of rates has
/// its own order of currencies, and a rate of 0 means that one isn't taken.</summary>
public static class Terms
{
    /// <summary>What the market takes for anything at least.</summary>
    public const int LeastPrice = 10;

    /// <summary>And for each of so many pieces.</summary>
    public static long LeastPiece(long number) => (LeastPrice + number - 1) / number;

    /// <summary>In the order in which the market offers and taxes them.</summary>
    public static readonly ECurrecyType[] OfMarket = [ECurrecyType.Diamond, ECurrecyType.Medal, ECurrecyType.OnLine, ECurrecyType.Stone];
    public static readonly ECurrecyType[] OfCheques = [ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Stone, ECurrecyType.Medal];

    public static readonly ECurrecyType[] OfLooks = [ECurrecyType.OnLine, ECurrecyType.Diamond, ECurrecyType.Medal];
    public static readonly ECurrecyType[] OfElements = [ECurrecyType.Diamond, ECurrecyType.Medal, ECurrecyType.OnLine];

    private static readonly ECurrecyType[] _ofBounties =
        [ECurrecyType.Diamond, ECurrecyType.OnLine, ECurrecyType.Medal, ECurrecyType.Stone];

    extension(ConfigDefine settings)
    {
        /// <summary>Percent of what a seller gets; nothing for a currency that the market doesn't take.</summary>
        public int? MarketTax(ECurrecyType money) => Rate(settings.newShopTax, OfMarket, money);

        /// <summary>What is left to the seller of a price.</summary>
        public long AfterTax(ECurrecyType money, long price) => price - price * (settings.MarketTax(money) ?? 0) / 100;

        /// <summary>What a cheque costs, with the fee on top of its worth; nothing for a currency that none is made out in.</summary>
        public long? ChequePrice(ECurrecyType money, long worth) => worth + (worth * Rate(settings.checkRate, OfCheques, money) + 99) / 100;

        /// <summary>What is kept of a bounty's price. Whoever takes it on pays in twice as much.</summary>
        public long BountyFee(ECurrecyType money, long price) => (price * (Rate(settings.checkRate, _ofBounties, money) ?? 0) + 99) / 100;

        /// <summary>For another character or another colour; nothing where this money doesn't buy it.</summary>
        public long? LookPrice(ECurrecyType money) => Rate(settings.metamoHbNum, OfLooks, money);

        /// <summary>For other elements; nothing where this money doesn't buy them.</summary>
        public int? ElementsPrice(ECurrecyType money)
        {
            const int usual = 1000;                                        // diamonds, where the tables name no price
            return settings.resetSxCost.Exists(price => price > 0) ? Rate(settings.resetSxCost, OfElements, money)
                : money == ECurrecyType.Diamond ? usual : null;
        }

        /// <summary>How many pages a depot may have, and what each more costs in diamonds.</summary>
        public (int Most, int Price) DepotPages(bool isPublic, bool ofPets) => (isPublic, ofPets) switch
        {
            (false, false) => (settings.maxItemDepotPlace, settings.unlockItemDepotPrice),
            (true, false) => (settings.P_maxItemDepotPlace, settings.P_unlockItemDepotPrice),
            (false, true) => (settings.maxPetDepotPlace, settings.unlockPetDepotPrice),
            _ => (settings.P_maxPetDepotPlace, settings.P_unlockPetDepotPrice),
        };

        /// <summary>The next places for a bag that has so many: the steps of the table are bought in turn.</summary>
        public unlockPlaceBag? MorePlaces(long places)
        {
            var rest = places;
            return places >= settings.maxItemPlace ? null : settings.unlockBag.Find(step => (rest -= step.num) < settings.initItemPlace);
        }
    }

    extension(NpcDefine driver)
    {
        /// <summary>What a ride in his carriage costs.</summary>
        public (ECurrecyType Kind, long Amount)[] Fare => driver.airBusArg is { } fare
            ? [(ECurrecyType.Stone, fare.needstone), (ECurrecyType.OnLine, fare.needgold), (ECurrecyType.Diamond, fare.needdenar)] : [];
    }

    extension(RoleAttr role)
    {
        /// <summary>Nobody pays for another character that he is already, or that he wouldn't see.</summary>
        public TextId WhyNotBecome(long image) =>
            image == role.rawImageId ? TextId.LooksLikeThat : role.imageId != role.rawImageId ? TextId.SkinHidesLook : 0;
    }

    private static T? Rate<T>(List<T>? rates, ECurrecyType[] order, ECurrecyType money) where T : struct, INumber<T> =>
        rates.OrEmpty().ElementAtOrDefault(Array.IndexOf(order, money)) is var rate && rate > T.Zero ? rate : null;
}

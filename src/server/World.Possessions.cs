namespace Server;

/// <summary>Where something lies that belongs to a role or its account.</summary>
internal enum Lies
{
    Carried, InDepot, InSharedDepot, InTradeWarehouse, InMail, InLetter, OnMarket, InCollection, SetFree,
}

/// <summary>A thing or a pet, where it lies, and how it is taken from there. Gems and blessings are in what they strengthen.</summary>
internal readonly record struct Possession(Lies Where, ItemInfo? Item, PetInfo? Pet, Action Remove);

// Everything that roles own, wherever it lies: who makes a new place for things or pets adds it here.
public sealed partial class World
{
    /// <summary>Each once. What people of the sample world offer belongs to no role yet.</summary>
    internal IEnumerable<Possession> Possessions() =>
        Players.Values.SelectMany(OwnedBy)
            .Concat(Accounts.All.SelectMany(account => In(account.Depot, Lies.InSharedDepot)))
            .Concat(Letters.All.Values.SelectMany(letters => letters).SelectMany(In))
            .Concat(Market.Goods.Where(good => Players.ContainsKey(good.Seller)).SelectMany(In));

    /// <summary>Of one role, with what its account has.</summary>
    internal IEnumerable<Possession> PossessionsOf(Player player) =>
        OwnedBy(player)
            .Concat(Accounts.Of(player) is { } account ? In(account.Depot, Lies.InSharedDepot) : [])
            .Concat(Letters.To(Friends.UidOf(player)).SelectMany(In))
            .Concat(Market.Goods.Where(good => good.Seller == player.Role.rid).SelectMany(In));

    private static IEnumerable<Possession> OwnedBy(Player player) =>
        In(player.Items, Lies.Carried).Concat(In(player.Pets, Lies.Carried))
            .Concat(In(player.Depot, Lies.InDepot))
            .Concat(In(player.SavedItems, Lies.InTradeWarehouse)).Concat(In(player.SavedPets, Lies.InTradeWarehouse))
            .Concat(player.Enclosed.SelectMany(mail => In(mail.Value, Lies.InMail, at => News.Empty(player, mail.Key, at))))
            .Concat(player.Given.Values.SelectMany(series => In(series, Lies.InCollection)))
            .Concat(In(player.SetFree, Lies.SetFree));

    private static IEnumerable<Possession> In(Letter letter) =>
        In(letter.Items, Lies.InLetter, _ => letter.Settle()).Concat(In(letter.Pets, Lies.InLetter, _ => letter.Settle()));

    private IEnumerable<Possession> In(Listing good) =>
        good.IsSold ? [] : [new(Lies.OnMarket, good.Item, good.Pet, () => Market.Goods.Remove(good))];

    private static IEnumerable<Possession> In(Depot depot, Lies where, Action<long>? taken = null) =>
        In(depot.Items, where, taken).Concat(In(depot.Pets, where, taken));

    private static IEnumerable<Possession> In<T>(List<T> places, Lies where) =>
        places.Select(one => new Possession(where, one as ItemInfo, one as PetInfo, () => places.Remove(one)));

    /// <summary>Some places have to be told what is gone.</summary>
    private static IEnumerable<Possession> In<T>(Dictionary<long, T> places, Lies where, Action<long>? taken = null) =>
        places.Select(place => new Possession(where, place.Value as ItemInfo, place.Value as PetInfo, () =>
        {
            places.Remove(place.Key);
            taken?.Invoke(place.Key);
        }));
}

namespace Server;

/// <summary>Where something lies that belongs to a role or its account.</summary>
internal enum Lies
{
    Carried, InDepot, InSharedDepot, InTradeWarehouse, InMail, InLetter, OnMarket, InCollection, SetFree,
}

/// <summary>A thing or a pet, where it lies, and the number of the role or account that it belongs to. Gems and blessings are in
/// what they strengthen.</summary>
internal readonly record struct Possession(Lies Where, long Owner, ItemInfo? Item, PetInfo? Pet, Action Remove);

// Everything that roles own, wherever it lies: who makes a new place for things or pets adds it here.
public sealed partial class World
{
    /// <summary>Each once. What people of the sample world offer belongs to no role yet.</summary>
    internal IEnumerable<Possession> Possessions() =>
        Players.Values.SelectMany(OwnedBy)
            .Concat(Accounts.All.SelectMany(account => In(account.Depot, Lies.InSharedDepot, account.Uid)))
            .Concat(Letters.Unopened.SelectMany(letter => In(letter.Parcel, letter.Reader)))
            .Concat(Market.Goods.Where(good => Players.ContainsKey(good.Seller)).SelectMany(In));

    /// <summary>Of one role, with what its account has.</summary>
    internal IEnumerable<Possession> PossessionsOf(Player player) =>
        OwnedBy(player)
            .Concat(Accounts.Of(player) is { } account ? In(account.Depot, Lies.InSharedDepot, account.Uid) : [])
            .Concat(Friends.UidOf(player) is var reader ? Letters.To(reader).SelectMany(letter => In(letter, reader)) : [])
            .Concat(Market.Goods.Where(good => good.Seller == player.Role.rid).SelectMany(In));

    private IEnumerable<Possession> OwnedBy(Player player)
    {
        var rid = player.Role.rid;
        return player.Items.Values.Select(item => new Possession(Lies.Carried, rid, item, null, () => Bag.Drop(player, item)))
            .Concat(player.Pets.Values.Select(pet => new Possession(Lies.Carried, rid, null, pet, () => Pets.Release(player, pet))))
            .Concat(In(player.Depot, Lies.InDepot, rid))
            .Concat(In(player.SavedItems, Lies.InTradeWarehouse, rid)).Concat(In(player.SavedPets, Lies.InTradeWarehouse, rid))
            .Concat(player.Enclosed.SelectMany(mail => In(mail.Value, Lies.InMail, rid, at => News.Empty(player, mail.Key, at))))
            .Concat(player.Given.Values.SelectMany(series => In(series, Lies.InCollection, rid)))
            .Concat(In(player.SetFree, Lies.SetFree, rid));
    }

    private static IEnumerable<Possession> In(Letter letter, long reader) =>
        In(letter.Items, Lies.InLetter, reader, _ => letter.Settle()).Concat(In(letter.Pets, Lies.InLetter, reader, _ => letter.Settle()));

    private IEnumerable<Possession> In(Listing good) =>
        good.IsSold ? [] : [new(Lies.OnMarket, good.Seller, good.Item, good.Pet, () => Market.Goods.Remove(good))];

    private static IEnumerable<Possession> In(Depot depot, Lies where, long owner, Action<long>? taken = null) =>
        In(depot.Items, where, owner, taken).Concat(In(depot.Pets, where, owner, taken));

    private static IEnumerable<Possession> In<T>(List<T> places, Lies where, long owner) =>
        places.Select(one => new Possession(where, owner, one as ItemInfo, one as PetInfo, () => places.Remove(one)));

    /// <summary>Some places have to be told what is gone.</summary>
    private static IEnumerable<Possession> In<T>(Dictionary<long, T> places, Lies where, long owner, Action<long>? taken = null) =>
        places.Select(place => new Possession(where, owner, place.Value as ItemInfo, place.Value as PetInfo, () =>
        {
            places.Remove(place.Key);
            taken?.Invoke(place.Key);
        }));
}

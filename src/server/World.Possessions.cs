namespace Server;

/// <summary>Where something lies that belongs to a role or its account.</summary>
internal enum Lies
{
    Carried, InDepot, InSharedDepot, InTradeWarehouse, InMail, InLetter, OnMarket, InCollection, SetFree,
}

/// <summary>A thing or a pet, where it lies, and the number of the role or account that it belongs to. Gems and blessings are in
/// what they strengthen.</summary>
internal readonly record struct Possession(Lies Where, long Owner, ItemInfo? Item, PetInfo? Pet, Action<Possession> Out)
{
    internal void Remove() => Out(this);
}

// Everything that roles own, wherever it lies: who makes a new place for things or pets adds it here.
public sealed partial class World
{
    /// <summary>Each once. What people of the sample world offer belongs to no role yet.</summary>
    internal IEnumerable<Possession> Possessions() =>
        Players.Values.SelectMany(OwnedBy)
            .Concat(Accounts.All.SelectMany(account => In(account.Depot, Lies.InSharedDepot, account.Uid)))
            .Concat(Letters.Unopened.SelectMany(letter => In(letter.Parcel, letter.Reader)))
            .Concat(Market.Goods.Where(good => !good.IsSold && Players.ContainsKey(good.Seller)).Select(Offered));

    /// <summary>Of one role, with what its account has.</summary>
    internal IEnumerable<Possession> PossessionsOf(Player player) =>
        OwnedBy(player)
            .Concat(Accounts.Of(player) is { } account ? In(account.Depot, Lies.InSharedDepot, account.Uid) : [])
            .Concat(Friends.UidOf(player) is var reader ? Letters.To(reader).SelectMany(letter => In(letter, reader)) : [])
            .Concat(Market.Goods.Where(good => !good.IsSold && good.Seller == player.Role.rid).Select(Offered));

    internal IEnumerable<Possession> OwnedBy(Player player)
    {
        var rid = player.Role.rid;
        return In(player.Items.Values, player.Pets.Values, Lies.Carried, rid,
                item => Bag.Drop(player, item), pet => Pets.Release(player, pet))
            .Concat(In(player.Depot, Lies.InDepot, rid))
            .Concat(In(player.SavedItems, player.SavedPets, Lies.InTradeWarehouse, rid,
                item => player.SavedItems.Remove(item), pet => player.SavedPets.Remove(pet)))
            .Concat(player.Enclosed.SelectMany(mail => In(mail.Value, Lies.InMail, rid, at => News.Empty(player, mail.Key, at))))
            .Concat(player.Given.Values.SelectMany(series => In([], series, Lies.InCollection, rid)))
            .Concat(In([], player.SetFree, Lies.SetFree, rid, _ => { }, pet => player.SetFree.Remove(pet)));
    }

    private static IEnumerable<Possession> In(Letter letter, long reader) =>
        In(letter.Items, letter.Pets, Lies.InLetter, reader, _ => letter.Settle());

    private static IEnumerable<Possession> In(Depot depot, Lies where, long owner, Action<long>? taken = null) =>
        In(depot.Items, depot.Pets, where, owner, taken);

    private Possession Offered(Listing good) => new(Lies.OnMarket, good.Seller, good.Item, good.Pet, _ => Market.Goods.Remove(good));

    /// <summary>Some places have to be told what is gone.</summary>
    private static IEnumerable<Possession> In(Dictionary<long, ItemInfo> items, Dictionary<long, PetInfo> pets, Lies where, long owner,
        Action<long>? taken = null)
    {
        return In(items.Values, pets.Values, where, owner, item => TakeOut(items, item), pet => TakeOut(pets, pet));

        void TakeOut<T>(Dictionary<long, T> places, T one)
        {
            var place = places.First(place => ReferenceEquals(place.Value, one)).Key;
            places.Remove(place);
            taken?.Invoke(place);
        }
    }

    private static IEnumerable<Possession> In(IEnumerable<ItemInfo> items, IEnumerable<PetInfo> pets, Lies where, long owner,
        Action<ItemInfo> dropItem, Action<PetInfo> dropPet)
    {
        Action<Possession> ofItem = owned => dropItem(owned.Item!), ofPet = owned => dropPet(owned.Pet!);
        foreach (var item in items)
            yield return new(where, owner, item, null, ofItem);
        foreach (var pet in pets)
            yield return new(where, owner, null, pet, ofPet);
    }
}

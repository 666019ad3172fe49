/*
 * Moves items and pets between a player and a depot, the role's own or the one of the account, and
 * sells further pages. The handlers mostly shape replies, while StoreItem, FetchItem, StorePet,
 * FetchPet and OpenPage do the work. A place is counted through all pages, and 0 means none. It is
 * both the key in the depot's dictionary and the uniqueIndex of what lies there, and the two must
 * stay equal. PagesOf reads the limits from the role, so Share has to bring the role level with
 * the account before a public limit is relied on.
 */
namespace Server;

/// <summary>What a role keeps elsewhere, in pages that are bought one by one. All roles of an account share the public depot.</summary>
internal sealed partial class Depots(World world) : Topic(world)
{
    internal const long FirstPages = 2;
    /// <summary>
    /// These go to the client as ErrorTip, so their numbers are part of the protocol.
    /// </summary>
    private const long NoMoney = 1, NoMorePages = 2;

    /// <summary>
    /// The page isn't checked against those bought: one with nothing on it gives an empty
    /// dictionary.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Page(Player player, Item_GetItemDepotByPage.request q) =>
        [new Item_GetItemDepotByPage.response { page = q.page, itemDepotInfo = ItemsOn(player, false, q.page) }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Page(Player player, Item_GetItemPublicDepotByPage.request q) =>
        [new Item_GetItemPublicDepotByPage.response { page = q.page, itemDepotInfo = ItemsOn(player, true, q.page) }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Page(Player player, ItemHandle_GetNewItemDepotInfo.request q) =>
        [new ItemHandle_GetNewItemDepotInfo.response
        {
            isOK = true,
            page = q.page,
            isPublic = q.isPublic,
            itemInfoList = Depot.Page(Of(player, q.isPublic).Items, q.page),
        }];

    /// <summary>Here clients find the words themselves.</summary>
    [Rule(Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> Store(Player player, Item_NewItemDepotSave.request q)
    {
        // The numbers the client knows for errorTip. Any fault other than a full depot or a ban
        // counts as unfit.
        const long unfit = 1, full = 2, bound = 3;
        var item = player.Items[q.itemIndex];
        // Read before storing, because a thing that joins piles in the depot ends with overlay 0.
        var (id, number) = (item.itemId, item.overlay);
        var fault = StoreItem(player, item, q.isPublic, 1, PagesOf(player, q.isPublic, ofPets: false), out var place);
        yield return fault == 0
            ? new Item_NewItemDepotSave.response
            {
                isOK = true,
                isPublic = q.isPublic,
                addItemDepotPage = Depot.PageOf(place),
                addItemDepotIndex = place,
                itemId = id,
                itemNum = number,
            }
            : new() { errorTip = fault switch { TextId.DepotIsFull => full, TextId.BoundNotForPublicDepot => bound, _ => unfit } };
    }

    [Rule(Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> Store(Player player, ItemHandle_SaveItemToNewDepot.request q)
    {
        var (place, pages) = (0L, PagesOf(player, q.isPublic, ofPets: false));
        // The open page is tried alone first, and the whole depot only after that. A page beyond
        // those bought is refused at once, without a search. Page 0 finds nothing in the first try
        // and so leads to the second.
        var fault = q.page > pages ? TextId.DepotIsFull
            : StoreItem(player, player.Items[q.itemIndex], q.isPublic, q.page, q.page, out place);
        // A full page is no full depot.
        if (fault == TextId.DepotIsFull && q.page <= pages)
            fault = StoreItem(player, player.Items[q.itemIndex], q.isPublic, 1, pages, out place);
        // The player hears whether more pages could still be bought, which StoreItem doesn't tell
        // apart.
        if (fault != 0)
            yield return Tell(fault == TextId.DepotIsFull ? WhyFull(player, q.isPublic, ofPets: false) : fault);
        // StoreItem sets place to 0 before its checks, so a place above 0 is proof that the thing
        // was stored.
        yield return new ItemHandle_SaveItemToNewDepot.response
        {
            isOK = place > 0,
            page = PageOr(q.page, place),
            isPublic = q.isPublic,
            uniqueIndex = place,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Fetch(Player player, Item_NewItemDepotGet.request q) =>
        [new Item_NewItemDepotGet.response { isOK = FetchItem(player, q.itemIndex, q.isPublic) > 0, isPublic = q.isPublic }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Fetch(Player player, ItemHandle_GetItemToNewDepot.request q)
    {
        // If the thing joined piles in the bag, this is the index of the last pile that took some,
        // not the one the thing had.
        var index = FetchItem(player, q.uniqueIndex, q.isPublic);
        yield return new ItemHandle_GetItemToNewDepot.response
        {
            isOK = index > 0,
            page = q.page,
            isPublic = q.isPublic,
            uniqueIndex = q.uniqueIndex,
            getItemIndex = index,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Sort(Player player, ItemHandle_SortItemToNewDepot.request q)
    {
        var items = Of(player, q.isPublic).Items;
        // From positions on the page to places in the depot: position 3 on page 2 is 23.
        var (from, to) = (Depot.At(q.page, q.beginPos), Depot.At(q.page, q.toPos));
        // Remove takes the thing out of the depot, so it must come after the checks: if one of
        // them failed later, the thing would be lost. An empty place makes Remove false, and
        // nothing changes.
        var isOK = q.beginPos is >= 1 and <= Depot.PageSize && q.toPos is >= 1 and <= Depot.PageSize && q.page >= 1
            && q.page <= PagesOf(player, q.isPublic, ofPets: false)
            && from != to && items.Remove(from, out var item) && Put(item);
        yield return new ItemHandle_SortItemToNewDepot.response { isOK = isOK, page = q.page, isPublic = q.isPublic };

        // Both things are out of the dictionary at this point, so each way through has to place
        // whatever still has pieces. Its answer is true even where a wished merge turns into a
        // swap.
        bool Put(ItemInfo moved)
        {
            if (items.Remove(to, out var other))
            {
                // Merge gathers the pieces in moved if they fit, and other is dropped at 0.
                // Otherwise other is full and goes back to its place, and moved returns with the
                // rest to where it came from.
                if (q.isMerge && World.Bag.Merge(moved, other))
                {
                    if (other.overlay == 0)
                        Place(items, moved, to);
                    else
                    {
                        Place(items, other, to);
                        Place(items, moved, from);
                    }

                    return true;
                }

                Place(items, other, from);
            }

            Place(items, moved, to);
            return true;
        }
    }

    /// <summary>
    /// Without an account there is nothing to share, and Of would answer the role's own depot.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> MayShare(Player player, Item_PublicDepotSafeFlg.request q) =>
        [new Item_PublicDepotSafeFlg.response { isOK = World.Accounts.Of(player) != null }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> OpenPage(Player player, Item_NewItemDepotUnlock.request q)
    {
        var fault = OpenPage(player, q.isPublic, ofPets: false);
        // The count is read after the purchase and so includes the new page.
        yield return fault > 0 ? new Item_NewItemDepotUnlock.response { ErrorTip = fault }
            : new() { isOK = true, isPublic = q.isPublic, allPage = PagesOf(player, q.isPublic, ofPets: false) };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> OpenPage(Player player, Pet_NewPetDepotUnlock.request q)
    {
        var fault = OpenPage(player, q.isPublic, ofPets: true);
        yield return fault > 0 ? new Pet_NewPetDepotUnlock.response { isOK = false, ErrorTip = fault }
            : new() { isOK = true, isPublic = q.isPublic, allPage = PagesOf(player, q.isPublic, ofPets: true) };
    }

    /// <summary>
    /// With isAll the page is only repeated in the reply, and the pets of all pages are sent.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Page(Player player, Pet_GetPetDepotByPage.request q) =>
        [new Pet_GetPetDepotByPage.response
        {
            page = q.page,
            isAll = q.isAll,
            petDepotInfo = PetsOn(player, false, q.page, q.isAll)
                .ToDictionary(p => p.Key, p => new PetDepotInfo { petDepotIndex = p.Key, petInfo = p.Value }),
        }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Page(Player player, Pet_GetPetPublicDepotByPage.request q) =>
        [new Pet_GetPetPublicDepotByPage.response
        {
            page = q.page,
            petDepotInfo = PetsOn(player, true, q.page, false)
                .ToDictionary(p => p.Key, p => new PetDepotInfo { petDepotIndex = p.Key, petInfo = p.Value }),
        }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Page(Player player, NewPet_GetNewPetDepotInfo.request q) =>
        [new NewPet_GetNewPetDepotInfo.response
        {
            isOK = true,
            page = q.page,
            isPublic = q.isPublic,
            isAll = q.isAll,
            petInfoList = PetsOn(player, q.isPublic, q.page, q.isAll),
        }];

    [Rule(Needs.Peace | Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Store(Player player, Pet_NewPetDepotSave.request q)
    {
        var place = StorePet(player, q.petIndex, q.isPublic, q.page);
        // A place of 0 means that StorePet has refused and told the player why; the reply then
        // names the page that was open.
        yield return new Pet_NewPetDepotSave.response { isOK = place > 0, page = PageOr(q.page, place), depotPetIndex = place };
    }

    [Rule(Needs.Peace | Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Store(Player player, NewPet_SavePetToNewDepot.request q)
    {
        var place = StorePet(player, q.petIndex, q.isPublic, q.page);
        yield return new NewPet_SavePetToNewDepot.response
        {
            isOK = place > 0,
            page = PageOr(q.page, place),
            isPublic = q.isPublic,
            petIndex = q.petIndex,
            uniqueIndex = place,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Fetch(Player player, Pet_NewPetDepotGet.request q) =>
        [new Pet_NewPetDepotGet.response { isOK = FetchPet(player, q.depotPetIndex, q.isPublic) > 0 }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Fetch(Player player, NewPet_GetPetFromNewDepot.request q)
    {
        var index = FetchPet(player, q.uniqueIndex, q.isPublic);
        yield return new NewPet_GetPetFromNewDepot.response
        {
            isOK = index > 0,
            page = q.page,
            isPublic = q.isPublic,
            uniqueIndex = q.uniqueIndex,
            getPetIndex = index,
        };
    }

    /// <summary>Somebody leaves things in the role's own depot, unless it has them already.</summary>
    internal void Leave(Player player, long itemId, long number)
    {
        var items = player.Depot.Items;
        // Bag, worn things and depot are searched alike, and one piece of the kind is enough to
        // leave nothing more, whatever the number.
        if (player.Items.Values.Concat(items.Values).Any(item => item.itemId == itemId))
            return;
        // Things in a depot keep the storage BAG, just as those that StoreItem takes over from the
        // bag. With no free place, the thing goes to the player directly.
        if (Depot.Free(items, 1, PagesOf(player, isPublic: false, ofPets: false)) is > 0 and var place)
            Place(items, World.Equipment.Forge(new() { itemId = itemId, overlay = number, itemStorge = (long)ItemStorge.BAG }), place);
        else
            World.Bag.Give(player, itemId, number);
    }

    /// <summary>
    /// Falls back to the role's own depot when the player has no account, even if the public one
    /// was asked for.
    /// </summary>
    internal Depot Of(Player player, bool isPublic) => isPublic && World.Accounts.Of(player) is { } account ? account.Depot : player.Depot;

    private Dictionary<long, ItemDepotInfo> ItemsOn(Player player, bool isPublic, long page) =>
        Depot.Page(Of(player, isPublic).Items, page)
            .ToDictionary(i => i.Key, i => new ItemDepotInfo { itemDepotIndex = i.Key, itemInfo = i.Value });

    /// <summary>
    /// With isAll this is the depot's own dictionary, not a copy, so callers mustn't change it.
    /// </summary>
    private Dictionary<long, PetInfo> PetsOn(Player player, bool isPublic, long page, bool isAll) =>
        Of(player, isPublic).Pets is var pets && isAll ? pets : Depot.Page(pets, page);

    /// <summary>Why it stays in the bag, or 0 and its place in the depot: that of a pile which takes it, or a free one.</summary>
    private TextId StoreItem(Player player, ItemInfo item, bool isPublic, long first, long last, out long place)
    {
        var items = Of(player, isPublic).Items;
        place = 0;
        // Worn things are refused here, so what enters the depot has left the equipment through
        // TakeOff or a swap in Wear.
        if (item.itemStorge != (long)ItemStorge.BAG)
            return TextId.TakeItOffFirst;
        // The ban may stand on the single thing or on its kind; a kind missing from the tables
        // bans nothing.
        if (isPublic && (item.banPubDepot || Tables.GetItemByID(item.itemId)?.banPubDepot == true))
            return TextId.BoundNotForPublicDepot;
        // Piles come before free places, so a depot with no free place can still take a thing that
        // fits onto piles within these pages. Then place is that of the last pile filled, read
        // from its uniqueIndex.
        if (World.Bag.Join(item, items.Where(pile => Depot.PageOf(pile.Key) is var page && page >= first && page <= last)
            .Select(pile => pile.Value)) is { } pile)
            place = pile.uniqueIndex;
        else if (Depot.Free(items, first, last) is > 0 and var free)
            Place(items, item, place = free);
        else
            return TextId.DepotIsFull;
        // Only now, when the depot holds the thing or its pieces, does it leave the bag; each
        // refusal above returns with the bag unchanged.
        Bag.Drop(player, item);
        return 0;
    }

    /// <summary>Answers where it is now: in a pile that takes it, or on a place of its own.</summary>
    private long FetchItem(Player player, long place, bool isPublic)
    {
        var items = Of(player, isPublic).Items;
        if (!items.TryGetValue(place, out var item))
        {
            Refuse(player, TextId.NothingThere);
            return 0;
        }

        // Worn things are left out, as only the bag may take pieces. Several piles can have grown,
        // so the message carries all items.
        if (World.Bag.Join(item, player.Items.Values.Where(pile => pile.itemStorge == (long)ItemStorge.BAG)) is { } pile)
        {
            player.Send(new Item_ItemInfo.request { itemInfo = player.Items, rid = player.Role.rid });
            item = pile;
        }
        else if (Bag.FreePlace(player) > 0)
        {
            // Reached only when the piles in the bag can't take all of it, so the thing arrives
            // whole.
            World.Bag.Put(player, item);
            if (item.limitTime > 0)
                World.Bag.Expect(item.limitTime);
        }
        else
        {
            Refuse(player, TextId.BagIsFull);
            return 0;
        }

        // Removed last: a full bag returns earlier and leaves the thing in the depot. After a
        // join, item is the pile in the bag, so its index is the one answered.
        items.Remove(place);
        return item.itemIndex;
    }

    /// <summary>
    /// Keeps uniqueIndex equal to the key, and itemPos to the position on the page: place 23 gives
    /// itemPos 3. Whatever had the place is overwritten, so callers must have freed it or taken it
    /// out.
    /// </summary>
    private static void Place(Dictionary<long, ItemInfo> items, ItemInfo item, long place)
    {
        (item.uniqueIndex, item.itemPos) = (place, Depot.OnPage(place));
        items[place] = item;
    }

    /// <summary>Where something has been put, which isn't always the page that was open.</summary>
    private static long PageOr(long open, long place) => place > 0 ? Depot.PageOf(place) : open;

    private long StorePet(Player player, long index, bool isPublic, long page)
    {
        var (pets, pet) = (Of(player, isPublic).Pets, player.Pets[index]);
        var last = PagesOf(player, isPublic, ofPets: true);
        // A full page sends the pet to the first free place of any page, but a page beyond those
        // bought gives 0 and a refusal.
        var place = page > last ? 0 : Depot.Free(pets, page, page) is > 0 and var here ? here : Depot.Free(pets, 1, last);
        var isBanned = isPublic && (pet.petBanPubDepot || Tables.GetMonsterByID(pet.petId)?.banPubDepot == true);
        // Checked before Release, so a refused pet stays with its owner. If it is both banned and
        // without a place, the ban is what the player hears.
        if (isBanned || place == 0)
        {
            Refuse(player, isBanned ? TextId.NotInPublicDepot : WhyFull(player, isPublic, ofPets: true), pet.name);
            return 0;
        }

        World.Pets.Release(player, pet);
        Place(pets, pet, place);
        return place;
    }

    /// <summary>
    /// Whatever the pet was doing, it rests in the depot.
    /// </summary>
    internal static void Place(Dictionary<long, PetInfo> pets, PetInfo pet, long place)
    {
        (pet.uniqueIndex, pet.status) = (place, (long)PetStatus.REST);
        pets[place] = pet;
    }

    /// <summary>A pet that somebody leaves for the player to fetch; one that is there already is enough.</summary>
    internal void Leave(Player player, long kind)
    {
        var pets = player.Depot.Pets;
        // A kind that is missing from the tables is passed over without a word.
        if (pets.Values.Concat(player.Pets.Values).Any(pet => pet.petId == kind) || Tables.GetMonsterByID(kind) is not { } row)
            return;
        // When the own depot is full, the pet comes as a gift instead.
        if (Depot.Free(pets, 1, PagesOf(player, isPublic: false, ofPets: true)) is > 0 and var place)
        {
            pets[place] = PetMaker.Make(row, 1);
            pets[place].uniqueIndex = place;
        }
        else
            World.Gifts.Give(player, new Gift(Pet: kind));
    }

    private long FetchPet(Player player, long place, bool isPublic)
    {
        var pets = Of(player, isPublic).Pets;
        var pet = pets.GetValueOrDefault(place);
        // Both refusals come before the pet is removed, so it stays in the depot when the player
        // has no room for it.
        if (pet == null || player.Pets.Count >= Pets.Most)
        {
            Refuse(player, pet == null ? TextId.NothingThere : TextId.PetPlacesAreFull);
            return 0;
        }

        pets.Remove(place);
        // 0 is no place, so the pet no longer points into the depot.
        pet.uniqueIndex = 0;
        World.Pets.Welcome(player, pet);
        return pet.petIndex;
    }

    /// <summary>Pages of the public depot belong to the account, whether the role that bought them is new, or gone.</summary>
    internal void Share(Player player)
    {
        // The greatest count wins and none ever shrinks: with 3 on the depot and roles at 2 and 4,
        // the depot and this role get 4. The other roles keep their numbers until Share runs for
        // them or OpenPage writes them. World.Roles.Of must give at least one role, as Max throws
        // on an empty list.
        var (role, shared, own) = (player.Role, Of(player, isPublic: true), World.Roles.Of(player).Select(own => own.Role).ToList());
        role.pItemDepotPlace = shared.ItemPages = Math.Max(shared.ItemPages, own.Max(one => one.pItemDepotPlace));
        role.pPetDepotPlace = shared.PetPages = Math.Max(shared.PetPages, own.Max(one => one.pPetDepotPlace));
    }

    internal static long PagesOf(Player player, bool isPublic, bool ofPets)
    {
        var role = player.Role;
        // A role whose count is still 0 has one page all the same.
        return Math.Max(1,
            (isPublic, ofPets) switch
            {
                (false, false) => role.itemDepotPlace,
                (true, false) => role.pItemDepotPlace,
                (false, true) => role.petDepotPlace,
                _ => role.pPetDepotPlace,
            });
    }

    private TextId WhyFull(Player player, bool isPublic, bool ofPets) =>
        PagesOf(player, isPublic, ofPets) < Tables.GetConfig().DepotPages(isPublic, ofPets).Most
            ? TextId.DepotMayGrow : TextId.DepotIsFull;

    /// <summary>Why it stays closed, or 0.</summary>
    private long OpenPage(Player player, bool isPublic, bool ofPets)
    {
        var (most, price) = Tables.GetConfig().DepotPages(isPublic, ofPets);
        // The account may have gained pages through another role. Without this, the new count
        // would start from an old number, and a page already owned could be sold again.
        Share(player);
        var pages = PagesOf(player, isPublic, ofPets) + 1;
        if (pages > most)
            return NoMorePages;
        // Nothing has been changed or paid for so far, so both refusals leave all as it was.
        if (!Bag.CanPay(player, (ECurrecyType.Diamond, price)))
            return NoMoney;
        World.Bag.Pay(player, (ECurrecyType.Diamond, price));
        // A public page counts for each role of the account, so each gets the new number and a
        // message. Append and Distinct make sure that the player is among them, and just once.
        foreach (var owner in isPublic ? World.Roles.Of(player).Append(player).Distinct() : [player])
        {
            var change = new RoleAttr { rid = owner.Role.rid };
            // The same number goes into the role and into a change that holds little else, so the
            // message doesn't carry the whole role.
            foreach (var role in new[] { owner.Role, change })
            {
                switch (isPublic, ofPets)
                {
                    case (false, false): role.itemDepotPlace = pages; break;
                    case (true, false): role.pItemDepotPlace = pages; break;
                    case (false, true): role.petDepotPlace = pages; break;
                    default: role.pPetDepotPlace = pages; break;
                }
            }

            owner.Send(new Role_RoleInfo.request { roleAttr = change });
        }

        // Takes the new number from the roles into the account's depot; after a purchase for the
        // own depot it finds nothing new.
        Share(player);
        return 0;
    }
}

public sealed partial class Player
{
    /// <summary>
    /// How many pages of it the role may fill stands in itemDepotPlace and petDepotPlace of the
    /// role, not in ItemPages and PetPages here.
    /// </summary>
    [Kept] internal readonly Depot Depot = new();
}

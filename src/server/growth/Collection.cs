/*
 * Moves a player's pets, carried or from the depot, into a collection, pays rewards for the points
 * that a series reaches, and keeps an album of pet photos. Collect fills Given for both Give
 * methods, and TakeOut either returns one pet or wipes a series. ClaimTier adds up the scores in
 * Given and records what was paid in ClaimedTiers, and a claimed tier in turn blocks the return of
 * single pets. The album stands apart: Hang stores a pet's values as they are at that moment, so a
 * photo doesn't depend on where the pet goes later.
 */
namespace Server;

/// <summary>Pets that are given to the collection, what a series of them is worth, and the album of photos.</summary>
internal sealed class Collection(World world) : Topic(world)
{
    /// <summary>
    /// Photographed marks photos from the bag or the depot, FromCollection those from the
    /// collection, of which the album takes one for each kind.
    /// </summary>
    private const int AlbumPlaces = 16, LongestAlbumName = 16, Photographed = 1, FromCollection = 2;

    /// <summary>
    /// TakeOut can leave a series in Given with no pets, and such a one isn't sent.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TellCollection(Player player, PetCollect_GetPetCollectList.request q) =>
        [new PetCollect_GetPetCollectList.response
        {
            isOK = true,
            collectInfo = player.Given.Where(series => series.Value.Count > 0)
                .ToDictionary(series => series.Key,
                    series => new petCollectInfo
                    {
                        type = series.Key,
                        petList = series.Value.ToDictionary(pet => pet.Key, pet => Remembered(pet.Value)),
                    }),
        }];

    [Rule(Needs.FreePet)]
    internal IEnumerable<SprotoTypeBase> Give(Player player, PetCollect_UploadPetCollect.request q)
    {
        // Pets is indexed without a check, so the pet must be there when this runs; the method
        // leans on Needs.FreePet for that.
        yield return new PetCollect_UploadPetCollect.response { isOK = Collect(player, player.Pets[q.petIndex]), petIndex = q.petIndex };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Give(Player player, PetCollect_UploadPetCollectFromDepot.request q)
    {
        var stored = World.Depots.Of(player, false).Pets;
        var pet = stored.GetValueOrDefault(q.uniqueIndex);
        // The same need is checked by hand here, for a pet from the depot. The pet may be null,
        // and FaultOf has to report that, because Collect can't do without one.
        var isOK = Needs.FreePet.FaultOf(player, pet) is not 0 and var fault ? Refuse(player, fault) : Collect(player, pet!);
        if (isOK)
            stored.Remove(q.uniqueIndex);
        yield return new PetCollect_UploadPetCollectFromDepot.response { isOK = isOK, uniqueIndex = q.uniqueIndex };
    }

    /// <summary>A series takes one pet of each of its kinds, if it is worth enough.</summary>
    private bool Collect(Player player, PetInfo pet)
    {
        // The rows that list this kind at any score, kept so that the refusal can tell a low score
        // from a kind that no series wants.
        var all = Tables.PetData.FindAll(row => row.collectInfo.Exists(entry => entry.petId == pet.petId));
        // Takes the first series in table order whose threshold is met: with 500 and then 300, a
        // BareScore of 400 goes to the second. If that series has the kind already, no other is
        // tried.
        if (all.Find(row => row.collectInfo.Exists(entry => entry.petId == pet.petId && pet.BareScore >= entry.point)) is not { } series)
            return Refuse(player, all.Count > 0 ? TextId.ScoreTooLow : TextId.PetNotCollected);
        if (!player.Given.TryGetValue(series.ID, out var given))
            player.Given[series.ID] = given = [];
        // Comes before the pet is taken from the player, so a refused duplicate stays with him.
        if (!given.TryAdd(pet.petId, pet))
            return Refuse(player, TextId.PetCollectedAlready);
        World.Pets.Lose(player, pet);
        return true;
    }

    /// <summary>One pet comes back. A whole series begins anew without those that were given.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeOut(Player player, PetCollect_CleanPetCollectInfo.request q)
    {
        var settings = Tables.GetConfig();
        var (type, given) = player.Given.FirstOrDefault(series => series.Value.ContainsKey(q.petId));
        // For wiping, the named pet needn't be in the collection: the table leads from its kind to
        // the series. If the player has no entry for that series either, given stays null and the
        // request is refused.
        if (given == null && q.isAll && Tables.PetData.Find(row => row.collectInfo.Exists(entry => entry.petId == q.petId)) is { } row)
            (type, given) = (row.ID, player.Given.GetValueOrDefault(row.ID));
        // Wiping passes over claimed tiers and free places, since no pet comes back. A single pet
        // is held once a reward was claimed, or its points could leave after they had paid.
        var fault = given == null ? TextId.NothingThere
            : q.isAll ? 0
            : player.ClaimedTiers.ContainsKey(type) ? TextId.SeriesIsSettled
            : player.Pets.Count >= Pets.Most ? TextId.PetPlacesAreFull : 0;
        // Payment is tried only when there is no fault, and nothing in the collection changes
        // unless it succeeds.
        var isOK = fault == 0 ? World.Bag.Pay(player, [q.isAll ? settings.delPetCollectAllFeed : settings.delPetCollectOneFeed])
            : Refuse(player, fault);
        if (isOK && q.isAll)
        {
            // The tiers are forgotten along with the pets, so the rewards of the series can be
            // earned again.
            player.Given.Remove(type);
            player.ClaimedTiers.Remove(type);
            player.EarlierTiers.Remove(type);
        }
        else if (isOK && given!.Remove(q.petId, out var pet))
        {
            pet.status = (long)PetStatus.REST;
            World.Pets.Welcome(player, pet);
        }

        yield return new PetCollect_CleanPetCollectInfo.response { isOK = isOK, petId = q.petId, isAll = q.isAll };
    }

    /// <summary>
    /// The latest claimed tier comes first, then the earlier ones in the order in which they were
    /// claimed.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TellClaimed(Player player, PetCollect_GetPetCollectRewardList.request q) =>
        [new PetCollect_GetPetCollectRewardList.response
        {
            isOK = true,
            type = q.type,
            scIdList = player.ClaimedTiers.TryGetValue(q.type, out var tier)
                ? [tier, .. player.EarlierTiers.GetValueOrDefault(q.type).OrEmpty()] : [],
        }];

    /// <summary>Only the highest tier that the points have reached, each once.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ClaimTier(Player player, PetCollect_GetPetCollectReward.request q)
    {
        var points = player.Given.GetValueOrDefault(q.type)?.Values.Sum(pet => pet.score) ?? 0;
        var tiers = Tables.GetPetDataByID((int)q.type)?.allCollectInfo ?? [];
        // Null if the points reach no tier, and then no request matches.
        var highest = tiers.Where(entry => entry.point <= points).OrderBy(entry => entry.point).LastOrDefault()?.scId;
        // Several entries can share one scId, and they are paid together.
        var gifts = tiers.Where(entry => entry.scId == q.scId).ToList();
        // Tier ids must rise with their points, as the claimed id is compared by size. With 250
        // points and tiers 1, 2 and 3 at 100, 200 and 300, only tier 2 can be claimed.
        var isDue = highest == q.scId && player.ClaimedTiers.GetValueOrDefault(q.type) < q.scId;
        var isOK = isDue ? World.Gifts.GiveAll(player, gifts.Select(gift => new Gift(gift.itemId, gift.itemNum)))
            : Refuse(player, TextId.NothingToFetch);
        // Must run before ClaimedTiers is overwritten below, or the old tier would be lost. If the
        // gifts couldn't be given, neither is touched and the claim can be repeated.
        if (isOK && player.ClaimedTiers.TryGetValue(q.type, out var earlier))
            player.EarlierTiers[q.type] = [.. player.EarlierTiers.GetValueOrDefault(q.type).OrEmpty(), earlier];
        if (isOK)
            player.ClaimedTiers[q.type] = q.scId;
        yield return new PetCollect_GetPetCollectReward.response { isOK = isOK, type = q.type, scId = q.scId };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellAlbum(Player player, PetCollect_GetPetPhotoList.request q) =>
        [new PetCollect_GetPetPhotoList.response { isOK = true, collectInfo = player.Album, name = player.AlbumName }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> NameAlbum(Player player, PetCollect_AddPhotoName.request q)
    {
        // A null name fails the pattern and is refused. The length is measured after trimming.
        var isOK = q.name?.Trim() is { Length: <= LongestAlbumName } name && Spelling.IsPlain(name)
            || Refuse(player, TextId.LetterNameRules);
        if (isOK)
            player.AlbumName = q.name!.Trim();
        // Sends the stored name, so after a refusal the client gets the old one back.
        yield return new PetCollect_AddPhotoName.response { isOK = isOK, name = player.AlbumName };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Photograph(Player player, PetCollect_UploadPetPhotoFromBag.request q) =>
        [new PetCollect_UploadPetPhotoFromBag.response
        {
            isOK = Hang(player, player.Pets.GetValueOrDefault(q.petIndex), q.pos, Photographed),
            petIndex = q.petIndex,
            pos = q.pos,
        }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Photograph(Player player, PetCollect_UploadPetPhotoFromDepot.request q) =>
        [new PetCollect_UploadPetPhotoFromDepot.response
        {
            isOK = Hang(player, World.Depots.Of(player, false).Pets.GetValueOrDefault(q.uniqueIndex), q.pos, Photographed),
            uniqueIndex = q.uniqueIndex,
            pos = q.pos,
        }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Photograph(Player player, PetCollect_UploadPetPhotoFromCollect.request q)
    {
        // Null if the kind was never given or has been taken out; Hang then refuses.
        var pet = player.Given.Values.Select(series => series.GetValueOrDefault(q.petId)).FirstOrDefault(given => given != null);
        // Places start at 1, so a 0 from FirstOrDefault means that none is free.
        var free = Enumerable.Range(1, AlbumPlaces).FirstOrDefault(place => !player.Album.ContainsKey(place));
        var isOK = free == 0 ? Refuse(player, TextId.AlbumIsFull)
            : player.Album.Values.Any(photo => photo.uploadType == FromCollection && photo.petId == q.petId)
                ? Refuse(player, TextId.PetChosenAlready)
            : Hang(player, pet, free, FromCollection);
        yield return new PetCollect_UploadPetPhotoFromCollect.response { isOK = isOK, petId = q.petId };
    }

    private bool Hang(Player player, PetInfo? pet, long place, int from)
    {
        // A place outside 1 to 16 is refused with the same text as a taken one.
        if (pet == null || place is < 1 or > AlbumPlaces || player.Album.ContainsKey(place))
            return Refuse(player, pet == null ? TextId.NoSuchPet : TextId.PlaceIsTaken);
        var photo = new photoPetInfo();
        photo.Take(Remembered(pet));
        (photo.pos, photo.uploadType) = (place, from);
        player.Album[place] = photo;
        return true;
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> MovePhoto(Player player, PetCollect_ChangePetPhotoPos.request q)
    {
        var isOK = q.rePos is >= 1 and <= AlbumPlaces && q.toPos is >= 1 and <= AlbumPlaces && q.rePos != q.toPos
            && (player.Album.ContainsKey(q.rePos) || player.Album.ContainsKey(q.toPos)) || Refuse(player, TextId.NothingThere);
        if (isOK)
        {
            // Both photos are lifted before either is put down, so they swap places. If one place
            // was empty, its photo is null and the other simply moves: from 3 to an empty 7, only
            // place 7 is filled afterwards.
            player.Album.Remove(q.rePos, out var first);
            player.Album.Remove(q.toPos, out var second);
            foreach (var (photo, place) in new[] { (first, q.toPos), (second, q.rePos) })
            {
                if (photo == null)
                    continue;
                // The photo's own pos must match its key in Album, so both change together.
                photo.pos = place;
                player.Album[place] = photo;
            }
        }

        yield return new PetCollect_ChangePetPhotoPos.response { isOK = isOK, rePos = q.rePos, toPos = q.toPos };
    }

    /// <summary>
    /// Remove gives false for an empty or impossible place, so the place needs no range check.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeDownPhoto(Player player, PetCollect_DeletePetPhoto.request q) =>
        [new PetCollect_DeletePetPhoto.response { isOK = player.Album.Remove(q.pos) || Refuse(player, TextId.NothingThere), pos = q.pos }];

    /// <summary>As it is seen, in the look that it wears.</summary>
    private smallPetInfo Remembered(PetInfo pet) => new()
    {
        petId = pet.petId,
        hpMax = pet.hpMax,
        physicalAttack = pet.physicalAttack,
        physicalDefense = pet.physicalDefense,
        agile = pet.agile,
        earth = pet.ElementsIn(Tables)[0],
        water = pet.ElementsIn(Tables)[1],
        fire = pet.ElementsIn(Tables)[2],
        wind = pet.ElementsIn(Tables)[3],
        score = pet.score,
        reheatTimes = pet.reheatTimes,
        level = pet.level,
        trans = pet.trans,
        usePetSkin = pet.usePetSkin,
    };
}

public sealed partial class Player
{
    /// <summary>Pets that were given to the collection, by series and kind.</summary>
    [Kept] public readonly Dictionary<long, Dictionary<long, PetInfo>> Given = [];

    /// <summary>The best reward that was claimed for a series.</summary>
    [Kept] public readonly Dictionary<long, long> ClaimedTiers = [];

    /// <summary>The lesser ones that were claimed before it.</summary>
    [Kept] public readonly Dictionary<long, List<long>> EarlierTiers = [];

    /// <summary>
    /// By place, 1 to AlbumPlaces; a missing key is a free place.
    /// </summary>
    [Kept] public readonly Dictionary<long, photoPetInfo> Album = [];
    [Kept] public string AlbumName = "";
}

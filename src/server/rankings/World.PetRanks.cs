/*
 * Keeps a ranking of pets for each imageId and answers requests to list it, to show one pet of it
 * and to enter one. PetsOf is the common source: it joins the entries in _rankedPets with those
 * that EnterPeople makes on first demand, and sorts them. A list names its pets by uniqueIndex,
 * and ShowRanked finds a pet by that number, so it has to stay the same between the two requests.
 */
namespace Server;

/// <summary>A pet as it was when its owner entered it.</summary>
public sealed class RankedPet
{
    public newRankGetInfo Info { get; set; } = new();
    public PetInfo Pet { get; set; } = new();
}

// The best pets of each species: those that players have entered, and those of people.
public sealed partial class World
{
    internal const int RankedPeople = 9, LongestRanking = 100;
    internal const long PetIsEntered = 910024004;

    [Kept] private readonly List<RankedPet> _rankedPets = [];

    /// <summary>
    /// By imageId. Once made, these are reused, so that a pet shown in detail is the one that was
    /// listed.
    /// </summary>
    internal readonly Dictionary<long, List<RankedPet>> _petsOfPeople = [];

    internal static IEnumerable<SprotoTypeBase> RankPets(Player player, NewRank_GetNewRankInfo.request q) =>
        [new NewRank_GetNewRankInfo.response { rankType = q.rankType, imageId = q.imageId, rankList = [.. player.World.PetsOf(q.imageId).Take(LongestRanking).Select(ranked => ranked.Info)] }];

    internal static IEnumerable<SprotoTypeBase> ShowRanked(Player player, Rank_GetRankDetailInfo.request q)
    {
        var answer = new Rank_GetRankDetailInfo.response();
        if (player.World.PetsOf(q.imageId).FirstOrDefault(ranked => ranked.Info.uniqueIndex == q.showPetUniqueIndex) is { } found)
            answer.petInfo = found.Pet;
        yield return answer;
    }

    /// <summary>One of each species for each role; a better one takes the place of the last.</summary>
    internal static IEnumerable<SprotoTypeBase> EnterPet(Player player, NewRank_NewRankUploadPet.request q)
    {
        var (world, role) = (player.World, player.Role);
        // Only a pet that the player has and whose kind is in the rank table gets in; without
        // tables none does.
        var isOK = player.Pets.TryGetValue(q.petIndex, out var pet) && world.Tables?.GetPetRankDataByID(pet.petId, null) != null;
        if (isOK)
        {
            // Entries are told apart by image, not by petId, since rankings are asked for by image
            // too.
            world._rankedPets.RemoveAll(ranked => ranked.Info.rid == role.rid && ranked.Pet.imageId == pet!.imageId);
            // The pet is written to JSON and read back, so that what later happens to the player's
            // own doesn't change the entry.
            world._rankedPets.Add(new()
            {
                Info = new() { id = pet!.petId, score = PetMaker.Score(pet), date = world.Now(), name = role.name, rid = role.rid, uniqueIndex = ++world._lastIndex },
                Pet = SprotoJson.Read<PetInfo>(SprotoJson.Write(pet)),
            });
        }

        yield return Tell(isOK ? PetIsEntered : NotOpen);
        yield return new NewRank_NewRankUploadPet.response { isOK = isOK, petIndex = q.petIndex, uploadType = q.uploadType };
    }

    internal IEnumerable<RankedPet> PetsOf(long image)
    {
        if (!_petsOfPeople.TryGetValue(image, out var people))
            people = _petsOfPeople[image] = [.. EnterPeople(image)];
        // Of equal scores the earlier entry stands first.
        return _rankedPets.Where(ranked => ranked.Pet.imageId == image).Concat(people).OrderByDescending(ranked => ranked.Info.score).ThenBy(ranked => ranked.Info.date);
    }

    internal IEnumerable<RankedPet> EnterPeople(long image)
    {
        const long hour = 3600;
        // An image without a ranked species brings no people, and PetsOf remembers that empty list
        // as well.
        if (Tables?.Monster.Find(kind => kind.imageId == image && Tables.PetRankData.Exists(row => row.ID == kind.ID)) is not { } species)
            yield break;
        for (var i = 0; i < RankedPeople; i++)
        {
            var at = (int)((image + i) % _looks.Length);
            // From 48 for the first down to 8 for the ninth; with more than ten people this would
            // fall below zero.
            var pet = PetMaker.Make(species, 48 - 5 * i);
            // Set before the score is taken below, so that the score is that of the pet as it is
            // shown.
            pet.petUseAruaId = i == 0 && Tables.Arua is [var aura, ..] ? aura.ID : 0;
            // Image 12 and i 3 give the uniqueIndex -12003; images can't collide while i stays
            // below 1000. The date moves by a day for each image, up to 89, and by 31 hours for
            // each person.
            yield return new()
            {
                Info = new() { id = species.ID, score = PetMaker.Score(pet), date = FirstEntry + (image % 90 * 24 + 31 * i) * hour, name = _looks[at].Name, rid = FirstTraveller + at, uniqueIndex = -1000 * image - i },
                Pet = pet,
            };
        }
    }
}

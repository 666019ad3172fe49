/*
 * Keeps two rankings and answers for them: pets by species, and payers by month. EnterPet puts a
 * copy of a player's pet into _rankedPets, and PetsOf mixes those with invented entries of
 * townspeople. CountPayment adds up what each role has paid under the number of the month, and
 * PayersOf fills the free places with townspeople. TakeFace carries a changed name or look into
 * what is already ranked. Rankings are sorted on reading, so the stored lists need no order.
 */
using Payer = SprotoType.RechargeRankProtocl_GetRechargeRankInfo.response.rechargeRankInfo;
using Period = SprotoType.RechargeRankProtocl_GetRankDateList.response.RankDateInfo;

namespace Server;

/// <summary>A pet as it was when its owner entered it.</summary>
public sealed class RankedPet
{
    public newRankGetInfo Info { get; set; } = new();
    public PetInfo Pet { get; set; } = new();
}

/// <summary>The best pets of each species, and who has topped up the most.</summary>
internal sealed partial class Rankings(World world) : Topic(world)
{
    private const int RankedPeople = 9, LongestRanking = 100;
    private const int Months = 3, MostPayers = 20;

    [Kept] private readonly List<RankedPet> _rankedPets = [];

    /// <summary>Who has topped up in each month, and how much, by the numbers of months and roles.</summary>
    [Kept("Payers")] private readonly Dictionary<long, Dictionary<long, Payer>> _payers = [];

    /// <summary>
    /// By image, filled by PetsOf when somebody first asks. Kept apart from _rankedPets, so Entered
    /// and EnterPet don't meet these pets.
    /// </summary>
    [Kept] private readonly Dictionary<long, List<RankedPet>> _petsOfPeople = [];

    /// <summary>As they were then.</summary>
    internal IEnumerable<PetInfo> Entered => _rankedPets.Select(ranked => ranked.Pet);

    [Rule]
    internal IEnumerable<SprotoTypeBase> RankPets(Player player, NewRank_GetNewRankInfo.request q) =>
        [new NewRank_GetNewRankInfo.response
        {
            rankType = q.rankType,
            imageId = q.imageId,
            rankList = [.. PetsOf(q.imageId).Take(LongestRanking).Select(ranked => ranked.Info)],
        }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> ShowRanked(Player player, Rank_GetRankDetailInfo.request q)
    {
        // The pet stays unset if that owner has none in the ranking.
        var answer = new Rank_GetRankDetailInfo.response();
        // By its owner, who may have entered a better one since the list was read.
        if (PetsOf(q.imageId).FirstOrDefault(ranked => ranked.Info.rid == q.showRid) is { } found)
            answer.petInfo = found.Pet;
        yield return answer;
    }

    /// <summary>One of each species for each role; a better one takes the place of the last. A pet
    /// that has found another owner counts for him.</summary>
    [Rule(Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> EnterPet(Player player, NewRank_NewRankUploadPet.request q)
    {
        var (role, pet) = (player.Role, player.Pets[q.petIndex]);
        var isOK = Tables.GetPetRankDataByID(pet.petId) != null;
        // Minus 1 means that the role has none of this kind yet, so that even a score of 0 gets
        // in. The 0 stands for a kind that isn't ranked, and the choice of the message below
        // relies on it.
        var best = isOK ? _rankedPets.Find(ranked => ranked.Info.rid == role.rid && ranked.Pet.imageId == pet.imageId)?.Info.score ?? -1
            : 0;
        // An equal score isn't enough, so the earlier entry keeps its date.
        isOK = isOK && PetMaker.Score(pet) > best;
        if (isOK)
        {
            var number = World.Contests.NumberOf(player, pet);
            // Removes the role's former entry of this kind, and this same pet where it stands
            // under a former owner.
            _rankedPets.RemoveAll(ranked => ranked.Pet.imageId == pet.imageId
                && (ranked.Info.rid == role.rid || ranked.Pet.rankNum == number));
            // The pet is copied by writing and reading it, so that later training doesn't change
            // the ranked one.
            _rankedPets.Add(new()
            {
                Info = new()
                {
                    id = pet.petId,
                    score = PetMaker.Score(pet),
                    date = Now,
                    name = role.name,
                    rid = role.rid,
                    uniqueIndex = ++World.Bounties.LastNumber,
                },
                Pet = SprotoJson.Read<PetInfo>(SprotoJson.Write(pet)),
            });
        }

        yield return Tell(isOK ? TextId.PetEntered : best > 0 ? TextId.BetterPetIsRanked : TextId.KindNotRanked);
        yield return new NewRank_NewRankUploadPet.response { isOK = isOK, petIndex = q.petIndex, uploadType = q.uploadType };
    }

    /// <summary>Whoever is ranked stands there as he looks now, under the name that he has now.</summary>
    internal void TakeFace(RoleAttr role)
    {
        // Ranked pets take just the new name; payers take the look as well, in all months on
        // record.
        _rankedPets.FindAll(ranked => ranked.Info.rid == role.rid).ForEach(ranked => ranked.Info.name = role.name);
        foreach (var payer in _payers.Values.Select(month => month.GetValueOrDefault(role.rid)).OfType<Payer>())
        {
            payer.name = role.name;
            (payer.imageId, payer.ridePetImage) = (role.imageId, role.ridePetImage);
        }
    }

    private IEnumerable<RankedPet> PetsOf(long image)
    {
        // An empty result isn't stored, so a kind without a species is looked up again next time.
        if (!_petsOfPeople.TryGetValue(image, out var people) && (people = [.. EnterPeople(image)]).Count > 0)
            _petsOfPeople[image] = people;
        // Of equal scores the earlier entry comes first.
        return _rankedPets.Where(ranked => ranked.Pet.imageId == image).Concat(people).OrderByDescending(ranked => ranked.Info.score)
            .ThenBy(ranked => ranked.Info.date);
    }

    private IEnumerable<RankedPet> EnterPeople(long image)
    {
        const long hour = 3600;
        // The image must belong to a monster that also has a row in PetRankData; others get no
        // townspeople.
        if (Tables.Monster.Find(kind => kind.imageId == image && Tables.PetRankData.Exists(row => row.ID == kind.ID)) is not { } species)
            yield break;
        for (var i = 0; i < RankedPeople; i++)
        {
            var at = (image + i) % World.People.All.Count;
            // From 48 for the first down to 8 for the ninth. The results depend on image and i, so
            // the kinds get different owners and dates: image 95 with i = 2 is dated 5 days and 62
            // hours after FirstEntry. Its uniqueIndex is -95002, below zero and so apart from the
            // numbers counted up for players.
            var pet = PetMaker.Make(species, 48 - 5 * i);
            pet.petUseAruaId = i == 0 && Tables.Arua is [var aura, ..] ? aura.ID : 0;
            yield return new()
            {
                Info = new()
                {
                    id = species.ID,
                    score = PetMaker.Score(pet),
                    date = Contests.FirstEntry + (image % 90 * 24 + 31 * i) * hour,
                    name = World.People.Face(at).Name,
                    rid = People.FirstTraveller + at,
                    uniqueIndex = -1000 * image - i,
                },
                Pet = pet,
            };
        }
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListMonths(Player player, RechargeRankProtocl_GetRankDateList.request q) =>
        [new RechargeRankProtocl_GetRankDateList.response { isOK = true, list = [.. Enumerable.Range(0, Months).Select(Month)] }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> RankPayers(Player player, RechargeRankProtocl_GetRechargeRankInfo.request q)
    {
        // The client names a month by the overDate that it got from ListMonths. Without a match,
        // ago becomes Months, which stands for not found.
        var ago = Enumerable.Range(0, Months).FirstOrDefault(ago => Month(ago).overDate == q.overDate, Months);
        yield return new RechargeRankProtocl_GetRechargeRankInfo.response
        {
            isOK = ago < Months,
            list = ago < Months ? PayersOf(ThisMonth - ago) : [],
        };
    }

    internal void CountPayment(RoleAttr role, long denar)
    {
        // The month's table is made with its first payment.
        var month = _payers.TryGetValue(ThisMonth, out var known) ? known : _payers[ThisMonth] = [];
        // The entry is replaced with the look of today and the sum so far: 30 after 70 gives 100.
        month[role.rid] = new()
        {
            rid = role.rid,
            price = denar + (month.GetValueOrDefault(role.rid)?.price ?? 0),
            name = role.name,
            imageId = role.imageId,
            ridePetImage = role.ridePetImage,
        };
    }

    /// <summary>People of the town fill the places that are left: nobody has to pay more than they do.</summary>
    private List<Payer> PayersOf(long month)
    {
        // The order hangs on the number of the month alone, so it holds all month and shifts with
        // the next.
        var people = World.People.All.Index().OrderBy(someone => (someone.Index * 7 + month * 5) % World.People.All.Count)
            .Select(someone =>
                new Payer { rid = People.FirstTraveller + someone.Index, name = someone.Item.Name, imageId = someone.Item.imageId });
        // Players come before townspeople whatever they paid, and the list is cut after twenty.
        return [.. _payers.GetValueOrDefault(month).OrEmpty().Values.OrderByDescending(payer => payer.price)
            .Concat(people).Take(MostPayers)];
    }

    /// <summary>
    /// In the server's zone, so that a month begins at its midnight, not at that of UTC.
    /// </summary>
    private DateTimeOffset Today => DateTimeOffset.FromUnixTimeSeconds(Now).ToOffset(TimeSpan.FromSeconds(Days.ZoneOfServer));

    /// <summary>Counted from the year 0, so that each keeps its number.</summary>
    private long ThisMonth => Today.Year * 12 + Today.Month;

    private Period Month(int ago)
    {
        var now = Today;
        // Goes back from the first of the month, a day that each month has. The end is the last
        // second before the next begins.
        var begin = new DateTimeOffset(now.Year, now.Month, 1, 0, 0, 0, now.Offset).AddMonths(-ago);
        return new() { beginDate = begin.ToUnixTimeSeconds(), overDate = begin.AddMonths(1).ToUnixTimeSeconds() - 1 };
    }
}

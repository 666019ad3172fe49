namespace Server;

// The values of a pet drawn anew. All results are kept for a while, and one may be taken over.
internal sealed partial class Furnace
{
    private const int MostResults = 30;

    [Rule(Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> DrawValues(Player player, NewPet_petRandAttrCale.request q)
    {
        petRandAttrGetRecordInfo? drawn = null;
        var pet = player.Pets[q.petIndex];
        if (MayDraw(player, pet, isPaid: false))
        {
            drawn = Draw(Tables.GetPetAttrRandByID(pet.imageId)!.Draws(pet.trans));
            var number = World.Contests.NumberOf(player, pet);
            player.MarrowDraws[number] = [.. DrawsOf(player, q.petIndex).TakeLast(MostResults - 1), drawn];
            player.MarrowDrawnFor[number] = (BirthOf(pet), pet.level);
            ForgetDraws(player);
        }

        yield return new NewPet_petRandAttrCale.response
        {
            isOK = drawn != null,
            petIndex = q.petIndex,
            hp = drawn?.hp ?? 0,
            gj = drawn?.gj ?? 0,
            fy = drawn?.fy ?? 0,
            mj = drawn?.mj ?? 0,
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellDraws(Player player, NewPet_petRandAttrGetRecord.request q) =>
        [new NewPet_petRandAttrGetRecord.response { isOK = true, petIndex = q.petIndex, petAttrRandRecord = DrawsOf(player, q.petIndex) }];

    /// <summary>The newest result has been paid for; any other costs another drawing.</summary>
    [Rule(Needs.Peace | Needs.Hatched)]
    internal IEnumerable<SprotoTypeBase> TakeDraw(Player player, NewPet_petRandAttrSet.request q)
    {
        var (pet, results) = (player.Pets[q.petIndex], DrawsOf(player, q.petIndex));
        var chosen = results.ElementAtOrDefault((int)q.recordIndex - 1);
        var isOK = chosen == null || q.freeSave && chosen != results[^1] ? Refuse(player, TextId.NothingThere)
            : MayDraw(player, pet, q.freeSave);
        if (isOK)
        {
            var (life, whole) = (pet.hp, pet.hpMax);
            pet.hpMax = chosen!.hp;
            pet.physicalAttack = chosen.gj;
            pet.physicalDefense = chosen.fy;
            pet.agile = chosen.mj;
            World.PetCare.Adorn(pet, 1);
            Growth.Bless(pet, 1);
            // The newest result can be taken over for nothing again and again.
            pet.hp = Fighter.ShareOf(life, whole, pet.hpMax);
            pet.score = PetMaker.Score(pet);
            Pets.Tell(player, pet);
        }

        yield return new NewPet_petRandAttrSet.response { isOK = isOK, petIndex = q.petIndex, recordIndex = q.recordIndex };
    }

    /// <summary>Results are for one pet in one life: it keeps them wherever it lies and while it grows, and begins without when it is
    /// reborn.</summary>
    private static List<petRandAttrGetRecordInfo> DrawsOf(Player player, long index)
    {
        if (!player.Pets.TryGetValue(index, out var pet))
            return [];
        var (birth, level) = player.MarrowDrawnFor.GetValueOrDefault(pet.rankNum);
        return HasKept(birth, pet) && level <= pet.level ? player.MarrowDraws.GetValueOrDefault(pet.rankNum) ?? [] : [];
    }

    /// <summary>Those of pets that the role has no more.</summary>
    private void ForgetDraws(Player player)
    {
        var owned = World.PossessionsOf(player).Select(possession => possession.Pet?.rankNum ?? 0);
        foreach (var gone in player.MarrowDraws.Keys.Except(owned).ToList())
        {
            player.MarrowDraws.Remove(gone);
            player.MarrowDrawnFor.Remove(gone);
        }
    }

    /// <summary>Up to 2026 results belonged to a place in the bag, and so to whichever pet stood there.</summary>
    internal void SettleDraws(Player player)
    {
        foreach (var (place, results) in player.DrawsAtPlaces)
        {
            var drawn = player.DrawnAtPlaces.GetValueOrDefault(place);
            if (!player.Pets.TryGetValue(place, out var pet) || drawn.Birth != BirthOf(pet))
                continue;
            var number = World.Contests.NumberOf(player, pet);
            player.MarrowDraws[number] = results;
            player.MarrowDrawnFor[number] = drawn;
        }

        player.DrawsAtPlaces.Clear();
        player.DrawnAtPlaces.Clear();
    }

    private static string BirthOf(PetInfo pet) =>
        $"{pet.petId} {pet.trans} {pet.petStar} {pet.vitArg} {pet.atkArg} {pet.defArg} {pet.dexArg}";

    /// <summary>Whether a pet still has at least what it had in it then, and begins the same life.</summary>
    private static bool HasKept(string? birth, PetInfo pet)
    {
        const int ofLife = 2;
        if (birth == null)
            return false;
        var (then, now) = (ValuesIn(birth), ValuesIn(BirthOf(pet)));
        return then.Take(ofLife).SequenceEqual(now.Take(ofLife)) && then.Zip(now).All(value => value.First <= value.Second);

        static List<long> ValuesIn(string text) => [.. text.Split(' ').Select(long.Parse)];
    }

    /// <summary>Whether values can be drawn or taken over, once that is paid for.</summary>
    private bool MayDraw(Player player, PetInfo pet, bool isPaid) =>
        pet.petLock != 0 ? Refuse(player, TextId.PetIsLocked)
            : isPaid || (Tables.GetPetAttrRandByID(pet.imageId) is { } row
                && row.IsOpenFor(Tables.GetConfig(), pet.trans, pet.level) ? PayForDraw(player, pet, row)
                : Refuse(player, TextId.ConditionsNotMet));

    private bool PayForDraw(Player player, PetInfo pet, PetAttrRandDefine row)
    {
        var bill = new Bill(World, player);
        foreach (var part in row.PetAttrRandRequire)
        {
            foreach (var sum in part.SumsFor(pet.score))
                bill.Add((currencyEnum)part.currencyType, sum);
            if (part.itemId > 0)
                bill.Add(new requireInfo { itemId = part.itemId, itemNum = (int)Math.Max(1, part.itemNum) });
        }

        return bill.Settle();
    }

    private petRandAttrGetRecordInfo Draw(List<(long Least, long Most)> ranges)
    {
        var drawn = ranges.ConvertAll(range => Dice.NextInt64(range.Least, range.Most + 1));
        return new() { hp = drawn[0], gj = drawn[1], fy = drawn[2], mj = drawn[3] };
    }
}

public sealed partial class Player
{
    /// <summary>Values drawn anew, by the number of the pet, the oldest first.</summary>
    [Kept] public readonly Dictionary<long, List<petRandAttrGetRecordInfo>> MarrowDraws = [];

    /// <summary>The birth and the level of the pet that they were drawn for.</summary>
    [Kept] internal readonly Dictionary<long, (string Birth, long Level)> MarrowDrawnFor = [];

    [Kept("Draws")] internal readonly Dictionary<long, List<petRandAttrGetRecordInfo>> DrawsAtPlaces = [];
    [Kept("DrawnFor")] internal readonly Dictionary<long, (string Birth, long Level)> DrawnAtPlaces = [];
}

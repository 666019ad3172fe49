namespace Rules;

// What others ask for: in exchanges, at the forge, for tasks.
public readonly partial record struct Belongings
{
    /// <summary>What an exchange asks of this role: a VIP level may have terms of its own, so many times.</summary>
    public List<requireInfo> NeedsOf(ExchangeItemDefine offer) => offer.NeedsFor(Role.vip?.level ?? 0,
        Role.exchangeVipLimit.OrEmpty().Find(used => used.id == offer.ID)?.count);

    /// <summary>The pets that the town takes for this.</summary>
    public List<PetInfo> PetsFor(requireInfo need)
    {
        var owner = this;
        return [.. Pets.Values.Where(pet => owner.WhyNot(pet, need) == 0 && pet.score >= need.petPoint)];
    }

    /// <summary>What keeps those pets that are asked for, if the role has any.</summary>
    public TextId WhyNoPet(IEnumerable<requireInfo> needs)
    {
        var owner = this;
        return needs.Where(need => need is { itemId: < 1 } and ({ petId: >= 1 } or { petImage: >= 1 } or { petDna: >= 1 }))
            .SelectMany(need => owner.Pets.Values.Select(pet => owner.WhyNot(pet, need)))
            .FirstOrDefault(fault => fault is not (0 or TextId.NotThePetAskedFor), TextId.NoPetFits);
    }

    /// <summary>Finds the pieces that several needs take together, besides those that are taken already.
    /// Otherwise it says what is in the way.</summary>
    public TextId Gather(IEnumerable<requireInfo> needs, Dictionary<ItemInfo, long> taken, IReadOnlyCollection<long>? chosen = null)
    {
        // Those that must be strengthened choose first.
        var things = needs.Where(need => need.itemId >= 1).OrderByDescending(need => need.itemLevel).ToList();
        foreach (var need in things)
        {
            var open = NumberOf(need);
            foreach (var pile in PilesOf(need.itemId, Aim.Use, need.itemLevel)
                .Where(pile => !need.isSeletItemIndex || chosen?.Contains(pile.itemIndex) == true)
                .OrderByDescending(pile => chosen?.Contains(pile.itemIndex) == true))
            {
                var part = Math.Min(open, PiecesOf(pile) - taken.GetValueOrDefault(pile));
                taken[pile] = taken.GetValueOrDefault(pile) + part;
                open -= part;
            }

            if (open <= 0)
                continue;
            var asked = things.Where(other => other.itemId == need.itemId && other.itemLevel >= need.itemLevel).Sum(NumberOf);
            return WhyNot(need.itemId, asked, Aim.Use, need.itemLevel) is not 0 and var fault ? fault : TextId.ItemsMissing;
        }

        return 0;
    }

    /// <summary>Why the things for an exchange can't be given, with some more for better luck.</summary>
    public TextId WhyNot(ExchangeItemDefine offer, IEnumerable<requireInfo>? more = null) =>
        Gather(NeedsOf(offer).Concat(more ?? []).Select(need =>
            new requireInfo { itemId = need.itemId, itemNum = need.itemNum, itemLevel = need.itemLevel }), []);

    /// <summary>What a task wants only to see may be locked; what it keeps may not.</summary>
    public TextId WhyNot(taskCondition asked) =>
        asked.itemId <= 0 ? 0 : WhyNot(asked.itemId, Math.Max(1, asked.itemNum), asked.noDelItem ? Aim.Show : Aim.Use);

    /// <summary>Who lives again needn't grow up once more for a task that he had taken before.</summary>
    public bool IsGrownFor(taskCondition asked) =>
        Role.trans > asked.trans || Role.trans == asked.trans && Role.level >= Math.Max(asked.level, asked.roleLevel);

    /// <summary>The pets that a task is content with; none where it asks for no pet.</summary>
    public List<PetInfo> PetsForTask(taskCondition asked) =>
        [.. PetsForTaskOnceHeated(asked).Where(pet => pet.reheatTimes >= asked.reheatTimes)];

    /// <summary>Those as well that only have to be heated again.</summary>
    public IEnumerable<PetInfo> PetsForTaskOnceHeated(taskCondition asked)
    {
        var family = Tables.GetMonsterDNAByID(asked.petDna)?.petID;
        return Pets.Values.Where(pet => AsksForPet(asked)
            && (asked.petId <= 0 || pet.petId == asked.petId) && (asked.petImage <= 0 || pet.imageId == asked.petImage)
            && (asked.petId > 0 || asked.petImage > 0 || family?.Contains(pet.petId) == true)
            && pet.level >= asked.petLevel && pet.trans >= asked.petTrans && pet.score >= asked.petPoint);
    }

    public bool HasPetsForTask(taskCondition asked) => !AsksForPet(asked) || PetsForTask(asked).Count >= Math.Max(1, asked.petNum);

    public TextId WhyNot(waitInfo waited) => waited.itemId <= 0 ? 0 : WhyNot(waited.itemId, Math.Max(1, waited.itemNum), Aim.Use);

    private static bool AsksForPet(taskCondition asked) => asked is { petId: > 0 } or { petImage: > 0 } or { petDna: > 0 };

    private static long NumberOf(requireInfo need) => Math.Max(1, need.itemNum);
}

public static class WaitedPets
{
    /// <summary>The pet that a task waits for, as one of its conditions.</summary>
    public static taskCondition AsCondition(this waitPetInfo waited) =>
        new() { petId = waited.petId, petLevel = waited.petLevel, petTrans = waited.petTrans };
}

/*
 * Makes an egg out of two or three pets and raises it until it is a pet again. Fuse checks the
 * parents, takes them from the player and has Lay build the egg. Each feeding then goes from Feed
 * to TakePill, which adds the pill to fusionGrows and, once eggEatCount is reached, merges a young
 * pet into the egg. Hasten only ends the pause between feedings. What an egg shows and what
 * hatches both come from GrowthOf, so all progress lives in the fusion fields of the egg itself.
 */
namespace Server;

/// <summary>Two pets become an egg, which hatches when it has been fed often enough.</summary>
internal sealed class Eggs(World world) : Topic(world)
{
    private const long EggKind = 1479, HatchingMedicine = 20629;
    /// <summary>
    /// Both ends belong to the range: twenty pills, numbered 0 to 19 from the smallest, in five
    /// groups of four.
    /// </summary>
    private const int FeedingPause = 60, SmallestPill = 1546, LargestPill = 1565;

    [Rule(Needs.Peace)]
    internal IEnumerable<SprotoTypeBase> Fuse(Player player, Pet_PetFusion.request q)
    {
        yield return new Pet_PetFusion.response { isOK = Make(player, q) };
    }

    /// <summary>
    /// Nothing is taken from the player before both refusals are passed; the kind of the coming pet
    /// is settled first as well.
    /// </summary>
    private bool Make(Player player, Pet_PetFusion.request q)
    {
        // A negative third index means that only two pets are given.
        long[] indexes = q.subExPetIndex < 0 ? [q.mainPetIndex, q.subPetIndex] : [q.mainPetIndex, q.subPetIndex, q.subExPetIndex];
        // Repeated and unknown indexes fall out here, so the list gets shorter than the indexes.
        // With main 3 and sub 3 it holds one pet against two indexes, and the fusion is refused
        // below.
        var pets = indexes.Distinct().Select(index => player.Pets.GetValueOrDefault(index)).OfType<PetInfo>().ToList();
        if (pets.Select(player.Belongings.WhyNotFuse).FirstOrDefault(why => why != 0) is not 0 and var fault)
            return Refuse(player, fault);
        // The count has to be compared first: only then is it certain that pets[0] and pets[1]
        // exist.
        if (pets.Count != indexes.Length || Fused(pets[0], pets[1]) is not { } kind)
            return Refuse(player, TextId.PetNotFusible);

        // A third pet always helps, also one that has never been reborn.
        var (strength, luck) = ((int)pets.Take(2).Average(pet => pet.trans), pets.Count > 2 ? 1 : 0);
        foreach (var index in indexes)
            World.Pets.Lose(player, index);
        // The list still holds the lost pets, so skills and bind can be read. Parents reborn once
        // and twice average 1.5, cut to 1; a third pet makes that 2. The third adds to luck and
        // bind but hands on no skills.
        Lay(player, kind, strength + luck, Inherited(pets.Take(2)), pets.Max(pet => pet.bind));
        return true;
    }

    /// <summary>An egg from which a pet of the kind comes, with some strength and skills of its own.</summary>
    internal void Lay(Player player, MonsterDefine kind, int strength = 0, List<SkillInfo>? skills = null, long bind = 0)
    {
        var egg = PetMaker.Make(Tables.GetMonsterByID(EggKind) ?? kind, 1);
        egg.name = Tables.Both(TextId.PetEgg);
        egg.isFusionEgg = true;
        egg.bind = bind;
        egg.fusionPetId = kind.ID;
        // Counts of pills eaten, in the order of RowOf: life, attack, defence, agility.
        egg.fusionEatList = [0, 0, 0, 0];
        egg.fusionGrows = new() { vitality = strength, strength = strength, stamina = strength, speed = strength };
        egg.earth = kind.property.earth;
        egg.water = kind.property.water;
        egg.fire = kind.property.fire;
        egg.wind = kind.property.wind;
        egg.skills = skills ?? [];
        // Has to follow fusionPetId and fusionGrows, because GrowthOf reads both.
        Foretell(egg);
        World.Pets.Welcome(player, egg);
    }

    /// <summary>An egg already shows what its pet will be if it eats nothing more.</summary>
    private void Foretell(PetInfo egg) => World.Furnace.Remake(egg, GrowthOf(egg));

    /// <summary>
    /// The fed values have other names than the growth they raise: strength goes to attack, stamina
    /// to defence and speed to agility.
    /// </summary>
    private PetFour GrowthOf(PetInfo egg)
    {
        var (own, fed) = (Tables.GetMonsterByID(egg.fusionPetId)?.growArg ?? new(), egg.fusionGrows!);
        return new(own.vitArg + fed.vitality, own.atkArg + fed.strength, own.defArg + fed.stamina, own.dexArg + fed.speed);
    }

    /// <summary>What the parents hand on: of a skill that both know, the better form.</summary>
    private List<SkillInfo> Inherited(IEnumerable<PetInfo> parents) =>
    [
        .. parents.SelectMany(pet => pet.skills.OrEmpty())
            .Where(skill => Tables.GetSkillBattleByID(skill.BattleId) is { inherited: true })
            .OrderByDescending(skill => skill.skillLevel).DistinctBy(skill => skill.skillId)
            .Select(skill => new SkillInfo { skillId = skill.skillId, skillLevel = skill.skillLevel, skillType = PetMaker.Taught }),
    ];

    /// <summary>
    /// Null when the pair has no result or the result has no row among the monsters. Elements are
    /// drawn, so the same pair can give different kinds if a parent has several.
    /// </summary>
    private MonsterDefine? Fused(PetInfo main, PetInfo sub)
    {
        int Type(PetInfo pet) => Tables.GetMonsterByID(pet.petId)?.petType ?? -1;
        return Fusion.KindOf(Type(main), Type(sub), Element(main), Element(sub)) is { } id ? Tables.GetMonsterByID(id) : null;
    }

    /// <summary>
    /// The result is a place in the order earth, water, fire, wind. With water 3 and wind 7 the
    /// choice is between 1 and 3, and the amounts don't weigh in. A pet without any element counts
    /// as 0, like earth.
    /// </summary>
    private int Element(PetInfo pet)
    {
        long[] values = [pet.earth, pet.water, pet.fire, pet.wind];
        var own = Enumerable.Range(0, values.Length).Where(i => values[i] > 0).ToList();
        return own.Count == 0 ? 0 : own[Dice.Next(own.Count)];
    }

    [Rule(Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Feed(Player player, NewPet_AddEggGrow.request q)
    {
        var egg = player.Pets[q.petIndex];
        // The first fault found wins. The range check also keeps the pill number computed below
        // within 0 to 19.
        var fault = !egg.isFusionEgg ? TextId.NoEgg
            : egg.fusionNextEatTime > Now ? TextId.EggIsFull
            : q.mItemId is < SmallestPill or > LargestPill ? TextId.ItemsMissing
            : player.Belongings.WhyNot(q.mItemId, 1, Aim.Use);
        var isOK = fault == 0 || Refuse(player, fault);
        var hatches = false;
        if (isOK)
        {
            World.Bag.Take(player, q.mItemId, 1);
            var pill = (int)(q.mItemId - SmallestPill);
            hatches = TakePill(egg, pill);
            Pets.Tell(player, egg);
            // The four texts must follow LifeGrowthRaised in the order of RowOf. After hatching,
            // egg is already the young pet, so its name is the one shown.
            player.Send(Tell(hatches ? TextId.Hatched : TextId.LifeGrowthRaised + RowOf(pill), egg.name));
            if (hatches)
            {
                Pets.Present(player, egg);
                World.Pets.Praise(TextId.HatchedRarePet, player.Role.name, egg.petId);
            }
        }

        yield return new NewPet_AddEggGrow.response { isOK = isOK, isOpen = hatches };
    }

    /// <summary>Pills come in fours of one quality: for life, defence, attack and agility. Windows and texts have attack first.</summary>
    private static int RowOf(int pill) => (pill % 4) switch { 0 => 0, 1 => 2, 2 => 1, _ => 3 };

    /// <summary>True when the egg hatches.</summary>
    private bool TakePill(PetInfo egg, int pill)
    {
        // Pill 7 is in the second group, so it adds 2; 7 % 4 is 3, so it adds them to speed.
        var (grows, more) = (egg.fusionGrows ??= new(), pill / 4 + 1);
        var row = RowOf(pill);
        switch (row)
        {
            case 0: grows.vitality += more; break;
            case 1: grows.strength += more; break;
            case 2: grows.stamina += more; break;
            default: grows.speed += more; break;
        }

        // Built anew with four places, so a missing or short list is filled up with zeros.
        egg.fusionEatList = [.. Enumerable.Range(0, 4).Select(i => (egg.fusionEatList?.ElementAtOrDefault(i) ?? 0) + (i == row ? 1 : 0))];
        egg.fusionEatCount++;
        egg.fusionNextEatTime = Now + FeedingPause;
        if (egg.fusionEatCount < Tables.GetConfig().eggEatCount)
        {
            Foretell(egg);
            return false;
        }

        var young = PetMaker.Make(Tables.GetMonsterByID(egg.fusionPetId)!, 1);
        // The same growth that Foretell used, now with the last pill in it.
        World.Furnace.Remake(young, GrowthOf(egg));
        var inherited = egg.skills.OrEmpty().Where(skill => skill.skillType == PetMaker.Taught).ToList();
        // An inherited skill replaces the young pet's own skill of the same id, so none is there
        // twice.
        young.skills = [.. young.skills.OrEmpty().Where(own => !inherited.Exists(skill => skill.skillId == own.skillId)), .. inherited];
        young.score = PetMaker.Score(young);
        // Place and status are copied before the merge, so that the pet stays where the egg was.
        young.petIndex = egg.petIndex;
        young.status = egg.status;
        if (egg.name != Tables.Both(TextId.PetEgg) && egg.name != Tables.GetMonsterByID(egg.petId)?.Name)
            young.name = egg.name;                                         // its owner has called it so
        young.isFusionEgg = false;
        // The egg object itself becomes the pet, so player.Pets and the variable in Feed need no
        // change.
        egg.MergeFrom(young);
        return true;
    }

    [Rule(Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Hasten(Player player, NewPet_AddEggTime.request q)
    {
        var egg = player.Pets[q.petIndex];
        // Without a running pause the medicine is refused and not used up.
        var fault = player.Belongings.WhyNot(HatchingMedicine, 1, Aim.Use) is not 0 and var lack ? lack
            : egg is { isFusionEgg: true } && egg.fusionNextEatTime > Now ? 0 : TextId.ItemUselessNow;
        var isOK = fault == 0 || Refuse(player, fault);
        if (isOK)
        {
            World.Bag.Take(player, HatchingMedicine, 1);
            // Feed refuses only times later than Now, so the egg can eat at once.
            egg.fusionNextEatTime = Now;
            Pets.Tell(player, egg);
        }

        yield return new NewPet_AddEggTime.response { isOK = isOK };
    }
}

namespace Rules;

// What pets can still have of things and lessons.
public readonly partial record struct Belongings
{
    /// <summary>Functions of things that do something for a pet.</summary>
    public const long ConvertPet = 1076, ExtractSkill = 1077, FeedPet = 1081, ReadBook = 1083, DressPet = 5017, GiveLook = 5018;

    /// <summary>What a skill is written into that has been taken out of a pet.</summary>
    public const int SkillBook = 2024;

    /// <summary>What stands for a skill that a pet hasn't been born with.</summary>
    public const long Taught = 1;

    /// <summary>Why a pet would have nothing of a thing that is used on it. The words may name the pet, and how far it may be
    /// ahead.</summary>
    public TextId WhyNotUse(ItemInfo item, long function, PetInfo? pet) =>
        function is not (ConvertPet or FeedPet or ReadBook or DressPet or GiveLook) ? 0
        : pet == null ? TextId.NoSuchPet
        : pet.isFusionEgg ? TextId.EggMustHatchFirst
        : function switch
        {
            FeedPet => LeftToTeach(pet) > 0 ? 0 : pet.level >= HighestOf(pet) ? TextId.PetIsGrown : TextId.PetFarAhead,
            ReadBook => item.skillSave is not [var taught, ..] ? TextId.ItemUselessNow
                : pet.skills.OrEmpty().Exists(skill => skill.skillId == taught.skillId && skill.skillLevel >= taught.skillLevel)
                    ? TextId.PetKnowsIt
                : CanLearn(pet, taught.skillId) ? 0 : TextId.PetSkillsAreFull,
            // What it fights with is the look's.
            ConvertPet => pet.usePetSkin != 0 ? TextId.TakePetLookOffFirst : 0,
            DressPet => Tables.GetItemByID(item.itemId)?.arg is [var aura, ..] && aura == $"{pet.petUseAruaId}"
                ? TextId.PetWearsIt : 0,
            GiveLook => pet.NextLookIn(Tables) == null ? TextId.NoLookForPet : 0,
            _ => 0,
        };

    /// <summary>Why a skill can't leave a pet for a book. It is named as the table of battles numbers it.</summary>
    public TextId WhyNotExtract(ItemInfo? item, PetInfo? pet, long skill) =>
        item == null ? TextId.NoSuchItem
        : pet == null ? TextId.NoSuchPet
        : pet.skills.OrEmpty().Find(known => known.BattleId == skill) is not { } leaving ? TextId.NothingThere
        : Lessons.KnownToAll.Contains(leaving.skillId) ? TextId.SkillIsInborn
        : item.itemStorge != (long)ItemStorge.BAG || Tables.GetItemByID(item.itemId)?.scripts.Contains((int)ExtractSkill) != true
            ? TextId.ItemUselessNow
        : HasRoom([(SkillBook, 1)], new Dictionary<ItemInfo, long> { [item] = 1 }) ? 0 : TextId.BagIsFull;

    /// <summary>Whether a pet has a place for one more lesson; a better form of what it knows takes none.</summary>
    public bool CanLearn(PetInfo pet, long skillId) =>
        pet.skills.OrEmpty().Count(skill => skill.skillType == Taught && skill.skillId != skillId)
            < Tables.GetConfig().petSkillMax + pet.extraSkillNum;

    /// <summary>The experience that a pet can still get without fights.</summary>
    public long LeftToTeach(PetInfo pet, long upTo = long.MaxValue)
    {
        var tables = Tables;
        var highest = new[] { upTo, Role.HighestLed, HighestOf(pet), tables.HighestLevel }.Min();
        return Enumerable.Range((int)pet.level, (int)Math.Max(0, highest - pet.level))
            .Sum(level => tables.GetExpByID(level)?.exp ?? long.MaxValue) - pet.exp;
    }

    private long HighestOf(PetInfo pet) => Tables.GetConfig().HighestPetLevel(pet.trans);
}

namespace Server;

/// <summary>Works out what a pet is like: at its birth by the arguments of its kind, and what each level adds by its own.</summary>
public static class PetMaker
{
    /// <summary>The type of skills that a pet was not born with.</summary>
    internal const long Taught = Belongings.Taught;

    private const int FirstScale = 20, Luck = 5;

    public static PetInfo Make(MonsterDefine kind, long level, growArg? strength = null)
    {
        var (grow, of) = (strength ?? kind.growArg ?? new(), kind.property ?? new());
        var pet = new PetInfo
        {
            petId = kind.ID,
            imageId = kind.imageId,
            name = kind.Name,
            status = (long)PetStatus.REST,
            allegiance = 100,
            petStar = 1,
            vitArg = grow.vitArg,
            atkArg = grow.atkArg,
            defArg = grow.defArg,
            dexArg = grow.dexArg,
            earth = of.earth,
            water = of.water,
            fire = of.fire,
            wind = of.wind,
            skills = [.. kind.skills.OrEmpty().Select(s => new SkillInfo { skillId = s.skillId, skillLevel = s.skillLevel })],
        };
        Bear(pet, grow.initArg);
        pet.level = level;
        Take(pet, Natural(pet));
        return pet;
    }

    /// <summary>Gives a pet the values that it begins with, also when it begins anew.</summary>
    internal static void Bear(PetInfo pet, int scale)
    {
        var (v, a, d, x) = (pet.vitArg, pet.atkArg, pet.defArg, pet.dexArg);
        long Of(double value) => Math.Max(1, (long)(value * (scale > 0 ? scale : FirstScale) / 100));
        pet.initInfo = new()
        {
            level = 1,
            hp = Of(4 * (v + Luck) + a + d + x),
            mp = FirstScale,
            physicalAttack = Of(a + Luck + v / 10.0 + d / 10.0 + x / 20.0),
            physicalDefense = Of(d + Luck + v / 10.0 + a / 10.0 + x / 20.0),
            agile = Of(x + Luck),
        };
    }

    /// <summary>Fresh and rested at a level, by what this one pet has in it.</summary>
    internal static void Grow(PetInfo pet, long level) => Change(pet, () => pet.level = level);

    /// <summary>Changes what a pet grows by.</summary>
    internal static void Change(PetInfo pet, Action change)
    {
        Growth.Bless(pet, -1);
        var (natural, now) = (Natural(pet), pet.Current);
        change();
        Take(pet, PetGrowth.Moved(now, natural, Natural(pet)));
        Growth.Bless(pet, 1);
        pet.hp = pet.hpMax;
    }

    /// <summary>What something on the pet adds, or takes away with a minus.</summary>
    internal static void Add(PetInfo pet, long life, long attack, long defence, long agility)
    {
        pet.hpMax = Math.Max(1, pet.hpMax + life);
        pet.physicalAttack += attack;
        pet.physicalDefense += defence;
        pet.agile += agility;
        pet.hp = Math.Clamp(pet.hp + life, 1, pet.hpMax);
        pet.score = Score(pet);
    }

    /// <summary>What it has without anything gained besides.</summary>
    internal static PetFour Natural(PetInfo pet)
    {
        if (pet.initInfo == null)
            Bear(pet, FirstScale);
        return pet.Natural;
    }

    private static void Take(PetInfo pet, PetFour values)
    {
        pet.hp = pet.hpMax = Math.Max(1, values.Life);
        pet.mp = pet.mpMax = pet.initInfo!.mp + 4 * pet.level;
        pet.physicalAttack = Math.Max(1, values.Attack);
        pet.physicalDefense = Math.Max(1, values.Defence);
        pet.agile = Math.Max(1, values.Agile);
        pet.score = Score(pet);
    }

    /// <summary>The points of a pet: for its strength, and for what it was taught.</summary>
    public static long Score(PetInfo pet)
    {
        const int lesson = 30;
        return pet.Current.Worth + lesson * pet.skills.OrEmpty().Count(s => s.skillType == Taught);
    }
}

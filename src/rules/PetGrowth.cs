namespace Rules;

/// <summary>What pets can have in them for life, attack, defence and agility. By that they grow.</summary>
public static class PetGrowth
{
    /// <summary>How far single pets lie above or below the middle.</summary>
    public const int Spread = 2;

    /// <summary>The last level at which those that eat spirit stones still want some.</summary>
    public const int LastFedLevel = 73;

    /// <summary>How much each level brings, by the band.</summary>
    private static readonly double[] _coefficients = [0.0475, 0.0495, 0.0515, 0.0535, 0.0555, 0.0575];

    extension(PetInfo pet)
    {
        public PetFour Growth
        {
            get => new(pet.vitArg, pet.atkArg, pet.defArg, pet.dexArg);
            set => (pet.vitArg, pet.atkArg, pet.defArg, pet.dexArg) = value;
        }

        /// <summary>The kind by which it grows: in an egg, that of the pet that will hatch.</summary>
        public long GrowsAs => pet is { isFusionEgg: true, fusionPetId: > 0 } ? pet.fusionPetId : pet.petId;

        public PetFour Current => new(pet.hpMax, pet.physicalAttack, pet.physicalDefense, pet.agile);

        /// <summary>What it has at its level by its birth and what is in it, without anything gained besides.</summary>
        public PetFour Natural => pet.NaturalAt(pet.level);

        /// <summary>What it was born with; where that isn't known, what it has now.</summary>
        public PetInitInfo Birth => pet.initInfo ?? new()
        {
            level = pet.level,
            hp = pet.hpMax,
            physicalAttack = pet.physicalAttack,
            physicalDefense = pet.physicalDefense,
            agile = pet.agile,
        };

        /// <summary>What the blessings add.</summary>
        public PetFour Blessed => PetFour.Of(pet.petNewZfSave.OrEmpty().Values);

        /// <summary>What it will have at a higher level, with all that it wears now.</summary>
        public PetFour GrownTo(long level) => Moved(pet.Current - pet.Blessed, pet.Natural, pet.NaturalAt(level)) + pet.Blessed;

        private PetFour NaturalAt(long level)
        {
            var (born, (v, a, d, x)) = (pet.Birth, pet.Growth);
            var coefficient = _coefficients[Band(v + a + d + x)];
            long Of(long first, double each) => first + (long)(each * coefficient * (level - born.level));
            return new(
                Of(born.hp, 4 * v + a + d + x + 17.5),
                Of(born.physicalAttack, a + v / 10.0 + d / 10.0 + x / 20.0 + 3.125),
                Of(born.physicalDefense, d + v / 10.0 + a / 10.0 + x / 20.0 + 3.125),
                Of(born.agile, x + 2.5));
        }

        /// <summary>The least and the most that such a pet can have in it, with its stars and rebirths.</summary>
        public (PetFour Least, PetFour Most) GrowthIn(Configs tables)
        {
            var born = tables.GetMonsterByID(pet.GrowsAs)?.growArg ?? new();
            var middle = pet.StarIn(tables) is { } star ? new PetFour(star.vitArg, star.atkArg, star.defArg, star.dexArg)
                : new PetFour(born.vitArg, born.atkArg, born.defArg, born.dexArg);
            var (least, most) = (middle + -Spread, middle + Spread);
            for (var i = 0; i < pet.trans; i++)
                (least, most) = (Reborn(least) + -Spread, Reborn(most) + Spread);
            return (least, most);
        }

        public bool GainsByRebirth => Reborn(pet.Growth) != pet.Growth;

        /// <summary>What it is worth without its blessings, which stay with the role when it goes.</summary>
        public long BareScore => pet.score - pet.Current.Worth + (pet.Current - pet.Blessed).Worth;

        /// <summary>A pet in another look grows as it did.</summary>
        public stargrowArg? StarIn(Configs tables) =>
            tables.GetUpStarByID(tables.GetMonsterByID(pet.GrowsAs)?.imageId ?? pet.imageId)?.Of(pet.petStar);

        /// <summary>Reheat results are thrown for a pet in one life and with its stars.</summary>
        public bool KeepsResultsAt(long rebirths, long stars) =>
            (pet.trans, Math.Max(1, pet.petStar)) == (rebirths, Math.Max(1, stars));
    }

    extension(PetInitReHeatInfo result)
    {
        /// <summary>What a pet that was born like this has at a level.</summary>
        public PetFour NaturalAt(long level) => new PetInfo
        {
            level = level,
            Growth = new(result.vitArg, result.atkArg, result.defArg, result.dexArg),
            initInfo = new()
            {
                level = result.level,
                hp = result.hp,
                physicalAttack = result.physicalAttack,
                physicalDefense = result.physicalDefense,
                agile = result.agile,
            },
        }.Natural;
    }

    /// <summary>What a pet has once it grows by something else. What it has gained besides, by looks and the like, it keeps, and what it
    /// lacks, it lacks on. Only where others fall, as by a rebirth, does it fall in the same measure.</summary>
    public static PetFour Moved(PetFour now, PetFour natural, PetFour next)
    {
        return new(One(now.Life, natural.Life, next.Life), One(now.Attack, natural.Attack, next.Attack),
            One(now.Defence, natural.Defence, next.Defence), One(now.Agile, natural.Agile, next.Agile));

        static long One(long now, long natural, long next) => now < natural && next < natural ? next * now / natural : next + now - natural;
    }

    /// <summary>One part of what a pet has in it, once it has eaten stones with so much of it. Nobody loses by it what he has beyond
    /// the most.</summary>
    public static long Fed(long now, long more, long most) => Math.Clamp(now + more, 0, Math.Max(now, most));

    /// <summary>What a pet has in it when it begins anew: more, unless it has been fed or wished for to the utmost.</summary>
    public static PetFour Reborn(PetFour own)
    {
        const int most = 150;
        var sum = Math.Min(own.All.Sum(), most);
        var scale = MathF.Min(sum + 9.871875f + 30 / (10 - 1.2f * (Band(sum) + 1)), most);
        return new PetFour(Part(own.Life), Part(own.Attack), Part(own.Defence), Part(own.Agile)).Or(own);

        long Part(long value) => (long)MathF.Floor(scale * (4 * value + 50) / (4 * sum + 150));
    }

    /// <summary>Pets with less in them grow faster by it: 0 from a sum of 100 on, then one more for every five less, up to 5.</summary>
    public static int Band(long sum) => sum switch { >= 100 => 0, >= 95 => 1, >= 90 => 2, >= 85 => 3, >= 80 => 4, _ => 5 };
}

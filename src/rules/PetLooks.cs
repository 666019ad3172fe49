namespace Rules;

/// <summary>How a pet is seen: in the look that it wears. Its record says what it is without. Those that it only owns make it stronger as
/// well.</summary>
public static class PetLooks
{
    extension(PetInfo pet)
    {
        public long ImageIn(Configs tables) => pet.LookIn(tables)?.skinImage ?? pet.imageId;

        /// <summary>Earth, water, fire and wind. A pet in a look also fights with them.</summary>
        public List<long> ElementsIn(Configs tables) =>
            pet.LookIn(tables)?.propertyArr.ConvertAll(element => (long)element) ?? [pet.earth, pet.water, pet.fire, pet.wind];

        /// <summary>The first of the looks for its kind that the pet hasn't got.</summary>
        public PetSkinConfigDefine? NextLookIn(Configs tables) => tables.GetPetSkinNumberByID((int)pet.petId)?.skinArr
            .Select(id => tables.GetPetSkinConfigByID(id))
            .FirstOrDefault(look => look != null && !pet.petSkinArr.OrEmpty().Contains(look.ID));

        /// <summary>What the owned looks add, and the full set of them. A zero stands in a list that has been emptied.</summary>
        public PetFour DressedIn(Configs tables)
        {
            var owned = pet.petSkinArr.OrEmpty().FindAll(look => look > 0);
            var sets = owned.Select(look => tables.GetPetSkinConfigByID((int)look)?.skinAttrID ?? 0);
            if (owned.Count > 0 && tables.GetPetSkinNumberByID((int)pet.petId) is { } all && owned.Count >= all.maxLimit)
                sets = sets.Append(all.fullSkinAttrID);
            return sets.Select(set => tables.GetMonsterAttrByID(set)).OfType<MonsterAttrDefine>()
                .Aggregate(default(PetFour),
                    (sum, adds) => sum + new PetFour(Math.Max(0, adds.hpMax), Math.Max(0, adds.physicalAttack),
                        Math.Max(0, adds.physicalDefense), Math.Max(0, adds.agile)));
        }

        private PetSkinConfigDefine? LookIn(Configs tables) =>
            pet.usePetSkin > 0 && tables.GetPetSkinConfigByID((int)pet.usePetSkin) is { propertyArr.Count: 4 } look ? look : null;
    }
}

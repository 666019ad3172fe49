namespace Rules;

/// <summary>How a pet is seen: in the look that it wears. Its record says what it is without.</summary>
public static class PetLooks
{
    extension(PetInfo pet)
    {
        public long ImageIn(Configs? tables) => pet.LookIn(tables)?.skinImage ?? pet.imageId;

        /// <summary>Earth, water, fire and wind. A pet in a look also fights with them.</summary>
        public List<long> ElementsIn(Configs? tables) =>
            pet.LookIn(tables)?.propertyArr.ConvertAll(element => (long)element) ?? [pet.earth, pet.water, pet.fire, pet.wind];

        /// <summary>The first of the looks for its kind that the pet hasn't got.</summary>
        public PetSkinConfigDefine? NextLookIn(Configs? tables) => tables?.GetPetSkinNumberByID((int)pet.petId, null)?.skinArr
            .Select(id => tables.GetPetSkinConfigByID(id, null))
            .FirstOrDefault(look => look != null && !pet.petSkinArr.OrEmpty().Contains(look.ID));

        private PetSkinConfigDefine? LookIn(Configs? tables) =>
            pet.usePetSkin > 0 && tables?.GetPetSkinConfigByID((int)pet.usePetSkin, null) is { propertyArr.Count: 4 } look ? look : null;
    }
}

namespace Data;

// How a pet is seen. What it is doesn't change with what it wears.
public partial class Configs
{
    /// <summary>None for 0, the pet's own.</summary>
    public PetSkinConfigDefine? LookOf(long worn) =>
        worn > 0 && GetPetSkinConfigByID((int)worn, null) is { propertyArr.Count: >= 4 } look ? look : null;
}

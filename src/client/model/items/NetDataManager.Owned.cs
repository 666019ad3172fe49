/*
 * Finds a role's pets by kind, family or index, reading petInfos anew on each call; the lists are
 * new, but the PetInfo objects in them are the role's own.
 */
namespace Client;

// Pets, looks and money.
public partial class NetDataManager
{
    /// <summary>
    /// As the petId of GetBagPetsById, this matches every pet.
    /// </summary>
    private const long AnyPet = 999999;

    private static Dictionary<long, PetInfo> Pets => Singleton<Role>.Instance.petInfos;

    public List<PetInfo> GetBagPetsById(long petId, long rid) =>
        [.. MultiDataMgr<Role>.GetEx(rid).petInfos.Values.Where(pet => petId == AnyPet || pet.petId == petId)];
    /// <summary>
    /// A family that the tables lack gives an empty list.
    /// </summary>
    public List<PetInfo> GetBagPetsByPetDna(int family, long rid) => [.. Family(family).SelectMany(id => GetBagPetsById(id, rid))];
    public long GetPetIndex(PetInfo pet) => IndexOf(Pets, held => held == pet);
    public PetInfo? GetBagPet(long petId, long index, long rid) =>
        MultiDataMgr<Role>.GetEx(rid).petInfos.Values.FirstOrDefault(pet => pet.petId == petId && pet.petIndex == index);

    /// <summary>
    /// Level 140 is enough and 139 is not.
    /// </summary>
    public bool IsMaxLev(long rid) => Attr(rid) is { trans: >= 5, level: > 139 };

    private static RoleAttr Attr(long rid) => MultiDataMgr<Role>.GetEx(rid).roleAttr;
    private static List<long> Family(int id) => Common.m_Configs.GetMonsterDNAByID(id)?.petID ?? [];
}

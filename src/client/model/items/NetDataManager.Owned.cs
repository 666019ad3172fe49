namespace Client;

// Pets, looks and money.
public partial class NetDataManager
{
    private const long AnyPet = 999999;

    private static Dictionary<long, PetInfo> Pets => Singleton<Role>.Instance.petInfos;

    public List<PetInfo> GetBagPetsById(long petId, long rid) =>
        [.. MultiDataMgr<Role>.GetEx(rid).petInfos.Values.Where(pet => petId == AnyPet || pet.petId == petId)];
    public List<PetInfo> GetBagPetsByImageId(long imageId) => [.. Pets.Values.Where(pet => pet.imageId == imageId)];
    public List<PetInfo> GetBagPetsByPetDna(int family, long rid) => [.. Family(family).SelectMany(id => GetBagPetsById(id, rid))];
    public long GetPetIndex(PetInfo pet) => IndexOf(Pets, held => held == pet);
    public PetInfo? GetBattlePetByStatus(PetStatus status) => Pets.Values.FirstOrDefault(pet => pet.status == (long)status);
    public long GetRolePetHighestLevel() => Pets.Values.Select(pet => pet.level).DefaultIfEmpty().Max();
    public bool IsHasPet(long petId, int score) => Pets.Values.Any(pet => pet.petId == petId && pet.score >= score);
    public bool IsHasPetByImageId(long imageId) => Pets.Values.Any(pet => pet.imageId == imageId);
    public bool IsHasPetByPetDna(int family, int score) =>
        Family(family) is var kinds && Pets.Values.Any(pet => kinds.Contains(pet.petId) && pet.score >= score);
    public PetInfo? GetBagPet(long petId) => Pets.Values.FirstOrDefault(pet => pet.petId == petId);
    public PetInfo? GetBagPet(long petId, long index, long rid) =>
        MultiDataMgr<Role>.GetEx(rid).petInfos.Values.FirstOrDefault(pet => pet.petId == petId && pet.petIndex == index);

    public bool IsHasSkin(long id, long rid) => Attr(rid).skinList.OrEmpty().Exists(s => s.skinId == id);
    public bool IsHasArua(long id, long rid) => Attr(rid).aruaIds.OrEmpty().Exists(a => a.aruaId == id);
    public bool IsHasWing(long id, long rid) => Attr(rid).wingIds.OrEmpty().Exists(w => w.wingId == id);
    public bool IsHasTrail(long id, long rid) => Attr(rid).trailIds.OrEmpty().Exists(t => t.id == id);
    public bool IsHasTile(long id, long rid) => Attr(rid).tileIds.OrEmpty().Exists(t => t.tileId == id);

    /// <summary>Kinds that are no money are never short.</summary>
    public bool IsEnoughCurrency(int type, long amount) =>
        (ECurrecyType)type is not (ECurrecyType.Diamond or ECurrecyType.OnLine or ECurrecyType.Stone or ECurrecyType.Medal)
            || Attr(0).Owned((ECurrecyType)type) >= amount;

    public bool IsMaxLev(long rid) => Attr(rid) is { trans: >= 5, level: > 139 };

    private static RoleAttr Attr(long rid) => MultiDataMgr<Role>.GetEx(rid).roleAttr;
    private static List<long> Family(int id) => Common.m_Configs?.GetMonsterDNAByID(id)?.petID ?? [];
}

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class NetDataManager
{
    /// <summary>Kinds that are no money are never short.</summary>
    public bool IsEnoughCurrency(int type, long amount) =>
        (ECurrecyType)type is not (ECurrecyType.Diamond or ECurrecyType.OnLine or ECurrecyType.Stone or ECurrecyType.Medal)
            || Attr(0).Owned((ECurrecyType)type) >= amount;

    /// <summary>An answer that doesn't come counts as 100.</summary>
    public IEnumerator pingNet(string ip, Action<int> s_callback) => AskDelay(ip, delay => s_callback(delay ?? 100));

    public int GetDownPort() => GetGameIpInfo()?.downPort ?? 20000;

    public long GetItemTableAttr(long itemId, GemAddType addType) =>
        Common.m_Configs.GetItemByID(itemId) is { } row && ItemAttributeSource.All.TryGetValue(addType, out var source)
            ? source.Max(row) : 0;

    /// <summary>The best that the item can have, and what the gems in the current role's own one add.</summary>
    public long GetItemAttr(long itemId, GemAddType addType)
    {
        var index = GetItemIndex(itemId);
        return GetItemTableAttr(itemId, addType) + (index == -1 ? 0 : Singleton<ItemLogic>.Instance.GetGemAddAttr((int)index, addType));
    }

    public bool IsHasPet(long petId, int score) => Pets.Values.Any(pet => pet.petId == petId && pet.score >= score);
    public bool IsHasPetByPetDna(int family, int score) =>
        Family(family) is var kinds && Pets.Values.Any(pet => kinds.Contains(pet.petId) && pet.score >= score);
    public List<PetInfo> GetBagPetsByImageId(long imageId) => [.. Pets.Values.Where(pet => pet.imageId == imageId)];
    public PetInfo? GetBattlePetByStatus(PetStatus status) => Pets.Values.FirstOrDefault(pet => pet.status == (long)status);
    public long GetRolePetHighestLevel() => Pets.Values.Select(pet => pet.level).DefaultIfEmpty().Max();
    public bool IsHasPetByImageId(long imageId) => Pets.Values.Any(pet => pet.imageId == imageId);
    public PetInfo? GetBagPet(long petId) => Pets.Values.FirstOrDefault(pet => pet.petId == petId);
    public bool IsHasSkin(long id, long rid) => Attr(rid).skinList.OrEmpty().Exists(s => s.skinId == id);
    public bool IsHasArua(long id, long rid) => Attr(rid).aruaIds.OrEmpty().Exists(a => a.aruaId == id);
    public bool IsHasWing(long id, long rid) => Attr(rid).wingIds.OrEmpty().Exists(w => w.wingId == id);
    public bool IsHasTrail(long id, long rid) => Attr(rid).trailIds.OrEmpty().Exists(t => t.id == id);
    public bool IsHasTile(long id, long rid) => Attr(rid).tileIds.OrEmpty().Exists(t => t.tileId == id);
    public long GetItemIndex(long itemId) => IndexOf(Items, item => item.itemId == itemId);
    public bool IsHasItem(long itemId, int level) => Items.Values.Any(item => item.itemId == itemId && item.itemUpLevel == level);
    public bool IsHasItem(long itemId) => Items.Values.Any(item => item.itemId == itemId);
}

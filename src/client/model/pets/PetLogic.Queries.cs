namespace Client;

// What pets a role has; 0 stands for the current one.
public partial class PetLogic
{
    private static Dictionary<long, PetInfo> Mine => Singleton<Role>.Instance.petInfos;

    public long GetPetImageIdByPetId(long petId) => petId < 1 ? 0 : Kind(petId)?.imageId ?? 0;

    public int GetPetCountByImageId(long petId, long petImage, long petLevel, long petTrans, long petPoint, long banTrans, long rid)
    {
        var image = petImage < 1 ? GetPetImageIdByPetId(petId) : petImage;
        return Of(rid).Count(pet => pet.imageId == image && Meets(pet, petLevel, petTrans, petPoint, banTrans));
    }

    /// <summary>Those that were heated again at least so often: whoever asks for none takes all, as the server does.</summary>
    public int GetPetCount(long petId, long petLevel, long petTrans, long petPoint, long banTrans, long reheatTimes, long rid) =>
        Of(rid).Count(pet => pet.petId == petId && pet.reheatTimes >= reheatTimes && Meets(pet, petLevel, petTrans, petPoint, banTrans));

    public int CheckSamePetNum(long petId, long petLevel, long petTrans, long petPoint, long banTrans, long rid) =>
        GetPetCount(petId, petLevel, petTrans, petPoint, banTrans, 0, rid);

    public bool CheckPetCount(long petId, long petCount, long petLevel, long petTrans, long petPoint, long banTrans, long rid) =>
        GetPetCount(petId, petLevel, petTrans, petPoint, banTrans, 0, rid) >= petCount;

    public int GetPetDNACount(List<long> petIds, long petLevel, long petTrans, long petPoint, long banTrans, long rid) =>
        petIds.Sum(id => GetPetCount(id, petLevel, petTrans, petPoint, banTrans, 0, rid));

    /// <summary>From which level on somebody lets pets begin anew that have done so as often as this; none where nobody does.</summary>
    public static long? LevelToBeginAnew(long rebirths) => Common.m_Configs.NpcScript.Select(line => line.script)
        .FirstOrDefault(asked => asked is { func: "transmigraPet", needPetLevel: > 0 } && asked.trans == rebirths)?.needPetLevel + 1;

    public string GetMyPetNameByImage(long petImage) =>
        Mine.Values.FirstOrDefault(pet => pet.imageId == petImage) is { } pet ? GetPetNameById(pet.petId) : "";
    public string GetPetNameById(long petId, bool onlyName = false) =>
        Kind(petId) is { } row ? DataManager.Instance.GetPetNameById(row.ID) : "";

    public string GetPetName(long petIndex, long rid) =>
        MultiDataMgr<Role>.GetEx(rid).petInfos.TryGetValue(petIndex, out var pet) ? GetPetName(pet) : "";

    /// <summary>As its owner calls it, to be shown.</summary>
    public string GetPetName(PetInfo pet) => string.IsNullOrEmpty(pet.name) ? GetPetNameById(pet.petId) : StringUtil.TypedName(pet.name);

    /// <summary>What tells a pet from others of its kind and level, where one is to be chosen.</summary>
    public string GetMarks(PetInfo pet)
    {
        string[] marks =
        [
            pet.status switch
            {
                (long)PetStatus.BATTLE => Text(TextId.IsSentOut),
                (long)PetStatus.RIDE => Text(TextId.IsRidden),
                _ => "",
            },
            pet.bind == 0 ? "" : Text(TextId.ThingIsBound),
            pet.petLock == 0 ? "" : Text(TextId.ThingIsLocked),
        ];
        return string.Join('、', marks.Where(mark => mark.Length > 0));
    }

    /// <summary>For questions about pets that go: several may be of one kind. Of many, those are named that one would miss most.</summary>
    public string GetNamesAndLevels(IEnumerable<PetInfo> pets)
    {
        const int most = 3;
        var all = pets.ToList();
        var named = all.Count <= most ? all : all.OrderByDescending(pet => (pet.trans, pet.level)).Take(most);
        return string.Join('、', named.Select(pet => $"{GetPetName(pet)}（{Text(TextId.LevelAfterRebirths, pet.trans, pet.level)}）"))
            + (all.Count > most ? Text(TextId.AmongPets, all.Count) : "");
    }

    /// <summary>The same without its colour. What stands between the first two ">" counts, as names were once written.</summary>
    public static string GetBareName(PetInfo pet) =>
        Singleton<PetLogic>.Instance.GetPetName(pet).Split('>') is [_, var bare, ..] ? bare.Split('<')[0]
            : Singleton<PetLogic>.Instance.GetPetName(pet);

    /// <summary>For questions about what gives a pet another aura: it has one at a time.</summary>
    public string GetLossOfAura(PetInfo pet) =>
        GetNameOfAura(pet.petUseAruaId) is { Length: > 0 } aura ? Text(TextId.AuraGoes, aura) : "";

    /// <summary>Empty for none.</summary>
    public string GetNameOfAura(long id) => Common.m_Configs.GetAruaByID(id) is { } aura ? Text(aura.name) : "";

    public PetInfo? GetFightPetInfo(long rid) => Of(rid).FirstOrDefault(pet => pet.status == (long)PetStatus.BATTLE);

    /// <summary>Whether it learns nothing more in this life.</summary>
    public bool IsGrown(PetInfo pet) => pet.level >= getPetMaxLevel((int)pet.trans);

    /// <summary>How far it is on the way to the next level, up to 1.</summary>
    public float ShareOfExp(PetInfo pet) => IsGrown(pet) ? 1 : (float)pet.exp / GetNextLevelExp((int)pet.level);

    public long GetNextLevelExp(int curLevel) => Common.m_Configs.GetExpByID(curLevel)?.exp ?? -1;
    public bool CheckPetCanSavePublicDepot(PetInfo pet) => Kind(pet.petId) is not { banPubDepot: true } && !pet.petBanPubDepot;
    public bool isMM(long petId) => Common.m_Configs.GetConfig().eatSpriteStonePet.Contains((int)petId);

    private static MonsterDefine? Kind(long petId) => Common.m_Configs.GetMonsterByID(petId);
    private static IEnumerable<PetInfo> Of(long rid) => MultiDataMgr<Role>.GetEx(rid).petInfos.Values;

    /// <summary>Level, rebirth and the banned rebirth count only when they are given.</summary>
    private static bool Meets(PetInfo pet, long level, long trans, long point, long banTrans) =>
        (level == 0 || pet.level >= level) && (trans == 0 || pet.trans >= trans) && pet.score >= point
            && (banTrans == 0 || pet.trans != banTrans);
}

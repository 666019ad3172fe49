using System.Diagnostics.CodeAnalysis;

namespace Rules;

/// <summary>What a role has, what of it is free for something, and why the rest isn't: for the windows that promise it and the
/// server that takes it. Nobody else counts piles.</summary>
public readonly partial record struct Belongings(
    RoleAttr Role, IReadOnlyDictionary<long, ItemInfo> Items, IReadOnlyDictionary<long, PetInfo> Pets, long Now, Configs Tables)
{
    /// <summary>How many pets go with a role.</summary>
    public const int MostPets = 20;

    public IEnumerable<ItemDefine> KindsWorn
    {
        get
        {
            var tables = Tables;
            return Items.Values.Where(item => item.itemStorge >= (long)ItemStorge.WEAPON)
                .Select(item => tables.GetItemByID(item.itemId)).OfType<ItemDefine>();
        }
    }

    /// <summary>What a role knows, and what the things it wears can do.</summary>
    public List<SkillInfo> Skills
    {
        get
        {
            var known = Role.skills.OrEmpty();
            return
            [
                .. known,
                .. KindsWorn.SelectMany(kind => kind.skill.OrEmpty()).Where(skill => !known.Exists(own => own.skillId == skill.skillId))
                    .Select(skill => new SkillInfo { skillId = skill.skillId, skillLevel = skill.skillLevel }),
            ];
        }
    }

    /// <summary>0 where nothing stands against it.</summary>
    public TextId WhyNot(ItemInfo? item, Aim aim) =>
        item == null ? TextId.NoSuchItem
        : item.limitTime > 0 && item.limitTime <= Now ? TextId.Expired
        : item.itemStorge != (long)ItemStorge.BAG ? TextId.TakeItOffFirst
        : aim == Aim.Show ? 0
        : item.itemLock ? TextId.UnlockItemFirst
        : aim != Aim.Give ? 0
        : item.bind != 0 ? TextId.LockedOrBound
        : Tables.GetItemByID(item.itemId)?.isNotDiscarded == true ? TextId.NeededForATask
        : 0;

    public TextId WhyNotDiscard(ItemInfo? item) =>
        WhyNot(item, Aim.Use) is not 0 and var fault ? fault
        : Tables.GetItemByID(item!.itemId)?.isNotDiscarded == true ? TextId.NeededForATask
        : 0;

    /// <summary>Why a gem can't be set into a piece of equipment. Some kinds name those that they take.</summary>
    public TextId WhyNotSet(ItemInfo? gem, ItemInfo? piece) =>
        WhyNot(gem, Aim.Use) is not 0 and var fault ? fault
        : piece == null || gem == piece || Tables.GetItemByID(gem!.itemId)?.type != (int)ItemType.GEM
            || Tables.GetItemByID(piece.itemId) is not { Holes: > 0 } kind ? TextId.TakesNoGems
        : kind.arg.Count > 0 && !kind.arg.Contains($"{gem.itemId}") ? TextId.GemUnfit
        : piece.inslaySave.OrEmpty().Count >= piece.inslayNum ? TextId.NoFreeSocket
        : 0;

    /// <summary>Why a piece of equipment can't have another hole.</summary>
    public TextId WhyNotDrill(ItemInfo? piece) =>
        piece == null || Tables.GetItemByID(piece.itemId)?.maxInslay is not { Count: > 0 } chances ? TextId.TakesNoGems
        : piece.inslayNum >= chances.Count ? TextId.AllSocketsOpen
        : 0;

    /// <summary>The pieces of these kinds that can still be strengthened: what is worn before what lies in the bag,
    /// the strongest first.</summary>
    public IEnumerable<ItemInfo> ToStrengthen(params List<long> kinds)
    {
        var tables = Tables;
        return Items.Values.Where(item => kinds.Contains(item.itemId)
            && tables.GetItemUpByID(item.itemId)?.upNeedInfo.Exists(step => step.upLevel > item.itemUpLevel) == true)
            .OrderByDescending(item => (item.itemStorge, item.itemUpLevel));
    }

    /// <summary>Why a role can't learn to ride one more kind of mount.</summary>
    public TextId WhyNotLearn(long mount) =>
        Tables.GetRideByID((int)mount) is not { rule: > 0 } kind ? TextId.ItemUselessNow
        : Role.rideRule.OrEmpty().Contains(kind.rule) ? TextId.MountOwned
        : 0;

    public TextId WhyNot(PetInfo? pet, Aim aim) =>
        pet == null ? TextId.NoSuchPet
        : aim == Aim.Show ? 0
        : pet.petLock != 0 ? TextId.PetIsLocked
        : pet.bind != 0 && aim is Aim.Exchange or Aim.Give ? TextId.PetIsBound
        : pet.status != (long)PetStatus.REST ? TextId.OnlyRestingPets
        : aim == Aim.Exchange && pet.zfSave is { Count: > 0 } ? TextId.PetCarriesThings
        : 0;

    /// <summary>Why one of these pets can't any more, or 0.</summary>
    public TextId WhyNot(IEnumerable<PetInfo> pets, Aim aim)
    {
        var owner = this;
        return pets.Select(pet => owner.WhyNot(owner.Pets.GetValueOrDefault(pet.petIndex), aim)).FirstOrDefault(fault => fault != 0);
    }

    /// <summary>The same for things.</summary>
    public TextId WhyNot(IEnumerable<ItemInfo> things, Aim aim)
    {
        var owner = this;
        return things.Select(thing => owner.WhyNot(owner.Items.GetValueOrDefault(thing.itemIndex), aim))
            .FirstOrDefault(fault => fault != 0);
    }

    /// <summary>Why no pet can be caught. It may go to the depot, and only the server knows whether that is full.</summary>
    public TextId WhyNotCatch(bool hasDepotRoom = true) =>
        Pets.Count < MostPets || hasDepotRoom && Role.catchPetSetting is { autoSaveDepot: true } ? 0 : TextId.PetPlacesAreFull;

    /// <summary>What is thrown at a wild pet: the plainest net there is. The best one is for rare pets, and for the helper, whose page
    /// counts those nets.</summary>
    public CaptureDefine? NetFor(MonsterDefine kind, bool isByItself = false)
    {
        var owner = this;
        var nets = Tables.Capture.Where(net =>
            net.needItems.TrueForAll(need => owner.CountOf(need.itemId, Aim.Use) >= Math.Max(1, need.itemNum)));
        return isByItself || kind.quality > 0 ? nets.MaxBy(net => net.ID) : nets.MinBy(net => net.ID);
    }

    /// <summary>How much a net helps to catch something.</summary>
    public static double HelpOf(CaptureDefine? net) => (net?.ID ?? 0) / 100.0;

    /// <summary>Without any luck.</summary>
    public static double ChanceToCatch(MonsterDefine kind, RoleAttr wild, double help) =>
        0.2 + help + 0.7 * (1 - (double)wild.hp / wild.hpMax) - 0.1 * kind.quality;

    /// <summary>Whether the helper already throws a net at what it is to catch: once that is as weak as its player wants it. It tires the
    /// rare ones first, which never come along fresh.</summary>
    public bool IsWorthANet(RoleAttr wild)
    {
        const double leastChance = 0.15;
        return Role.catchPetSetting is { hp: var life } && (life == 0 || wild.hp <= life)
            && Tables.GetMonsterByID(wild.sroleId) is { } kind
            && ChanceToCatch(kind, wild, HelpOf(NetFor(kind, isByItself: true))) >= leastChance;
    }

    /// <summary>Why a pet can't be fused with others. It may be sent out.</summary>
    public TextId WhyNotFuse(PetInfo pet) =>
        pet.isFusionEgg ? TextId.EggMustHatchFirst
        : Tables.GetMonsterByID(pet.petId) is not { petType: < Fusion.Types } ? TextId.PetNotFusible
        : pet.petLock != 0 ? TextId.PetIsLocked
        : pet.status == (long)PetStatus.RIDE ? TextId.NotWhileRidden
        : Tables.GetConfig().banRonghePetId.Contains((int)pet.petId) ? TextId.PetNotFusible
        : 0;

    /// <summary>Why a pet can't be given for what the town asks. Its points are another matter.</summary>
    public TextId WhyNot(PetInfo? pet, requireInfo need)
    {
        const int any = 999999;
        if (pet == null)
            return TextId.NoSuchPet;
        var isAskedFor = need.petId >= 1 ? need.petId == any || pet.petId == need.petId
            : need.petImage >= 1 ? pet.imageId == need.petImage
            : Tables.GetMonsterDNAByID(need.petDna)?.petID.Contains(pet.petId) == true;
        return !isAskedFor || pet.trans < need.petTrans || need.banTrans != 0 && pet.trans == need.banTrans ? TextId.NotThePetAskedFor
            : WhyNot(pet, Aim.Exchange) is not 0 and var fault ? fault
            : pet.level >= need.petLevel ? 0 : TextId.PetLevelTooLow;
    }

    /// <summary>Whether others may have so many of a pile.</summary>
    public bool MayGive([NotNullWhen(true)] ItemInfo? item, long number) =>
        WhyNot(item, Aim.Give) == 0 && number >= 1 && number <= PiecesOf(item!);

    public bool MayGive(PetInfo? pet) => WhyNot(pet, Aim.Give) == 0;

    /// <summary>Why so many of a thing can't be had for this: some are missing, or those that would do are locked.</summary>
    public TextId WhyNot(long itemId, long number, Aim aim, long level = 0) =>
        CountOf(itemId, aim, level) >= number ? 0
        : CountOf(itemId, Aim.Show, level) >= number ? TextId.UnlockItemFirst
        : TextId.ItemsMissing;

    /// <summary>Some piles may be spoken for already.</summary>
    public long CountOf(long itemId, Aim aim, long level = 0, IReadOnlyCollection<long>? except = null) =>
        PilesOf(itemId, aim, level).Where(pile => except?.Contains(pile.itemIndex) != true).Sum(PiecesOf);

    /// <summary>The plainest pieces first, then what ends soonest, and of that the smallest pile, so that its place is free.</summary>
    public List<ItemInfo> PilesOf(long itemId, Aim aim, long level = 0)
    {
        var owner = this;
        return [.. Items.Values.Where(item => item.itemId == itemId && item.itemUpLevel >= level && owner.WhyNot(item, aim) == 0)
            .OrderBy(item => (item.itemUpLevel, item.inslaySave?.Count ?? 0))
            .ThenBy(item => (item.limitTime > 0 ? item.limitTime : long.MaxValue, item.overlay))];
    }

    /// <summary>Those of a pile that aren't tied up elsewhere.</summary>
    public static long PiecesOf(ItemInfo pile) => pile.overlay - pile.transCount;
}

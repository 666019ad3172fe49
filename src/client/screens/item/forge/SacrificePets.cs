/*
 * Describes pets that can be offered, draws them as cells, and turns an offering into a request.
 * SacrificePet.Fill makes the rows for pets at hand or stored ones, those with a reason against
 * them last, and pads them with empty places. The rows of a list share one Chosen list, which the
 * cells read anew on OnSacrificeInfo. Judge hands a recipe's function the kind, score and class of
 * a pet and a way to reckon recycled numbers; the same path thus serves the yes or no of Takes and
 * the amount of Units.
 */
namespace Client;

/// <summary>A pet that is offered up, from those at hand or from a depot.</summary>
public class ItemCombinRightDownPet(PetInfo? petInfo, PetInfo? depotInfo, long petDepotIndex)
{
    /// <summary>
    /// One of the two is expected to be set. Where both are, Pet and Place go by the pet at hand.
    /// </summary>
    public PetInfo? petInfo = petInfo, depotInfo = depotInfo;
    public long petDepotIndex = petDepotIndex;

    public PetInfo? Pet => petInfo ?? depotInfo;

    /// <summary>By which the server knows it.</summary>
    public (long Index, bool IsFromDepot) Place => petInfo != null ? (petInfo.petIndex, false) : (depotInfo!.uniqueIndex, true);

    /// <summary>Pets at hand and stored ones are numbered apart.</summary>
    public bool IsSame(PetInfo? carried, PetInfo? stored, long depotIndex) =>
        carried != null ? petInfo?.petIndex == carried.petIndex : stored != null && depotInfo != null && petDepotIndex == depotIndex;
}

/// <summary>A place for a pet that can be offered up, or an empty one, with those that are chosen by now.</summary>
public sealed record SacrificePet(PetInfo? Carried, PetInfo? Stored, long DepotIndex, List<ItemCombinRightDownPet> Chosen)
{
    /// <summary>
    /// The limit for things as well as pets. It must match the number of slot controls on the
    /// offering page, as Free gives out slot numbers up to it.
    /// </summary>
    public const int Most = 3;
    /// <summary>
    /// The least number of rows in each list. Fill adds empty places up to it: 4 pets at hand get 6
    /// more, while 12 get none.
    /// </summary>
    private const int CarriedInView = 10, StoredInView = 20;

    public PetInfo? Pet => Carried ?? Stored;
    /// <summary>
    /// Empty places all have the same key, a pair of nulls, so the key tells apart only rows that
    /// hold a pet.
    /// </summary>
    public object Key => (Carried?.petIndex, Stored?.uniqueIndex);

    /// <summary>Why the pet can't be offered up now, or 0.</summary>
    public TextId WhyNot => Pet switch
    {
        null => 0,
        { status: (long)PetStatus.RIDE } => TextId.NoRiddenPetAllowed,
        { status: (long)PetStatus.BATTLE } => TextId.NoPetInBattleAllowed,
        { petLock: 1 } => TextId.UnlockPetFirst,
        { bind: > 0 } => TextId.PetIsBound,
        { zfSave.Count: > 0 } => TextId.PetCarriesThings,
        _ => 0,
    };

    /// <summary>These pets, and empty places as far as the list reaches.</summary>
    public static List<SacrificePet> Fill(List<PetInfo> pets, bool isStored, List<ItemCombinRightDownPet> chosen) =>
    [
        .. pets.Select(pet => isStored ? new SacrificePet(null, pet, pet.uniqueIndex, chosen) : new SacrificePet(pet, null, 0, chosen))
            .OrderBy(row => row.WhyNot != 0),
        .. Enumerable.Range(0, Math.Max(0, (isStored ? StoredInView : CarriedInView) - pets.Count))
            .Select(_ => new SacrificePet(null, null, 0, chosen)),
    ];
}

public class UIItemCombinRightPetRightItemCtrl : UISubCtrlBase
{
    public CommonPetCtrl petCtrl;
    public Image leavel;
    public Node gou, disable;
    public List<Node> stage = [];
    public ButtonBase btn;
}

public class UIItemCombinRightPetRightItemScreen : Cell<UIItemCombinRightPetRightItemCtrl, SacrificePet>
{
    protected override void Fill()
    {
        var pet = Row.Pet;
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        Now.On(EventManager.OnSacrificeInfo, (_, _) => ShowChosen());
        var picture = m_Ctrl.petCtrl.Use<CommonPetScreen>();
        picture.PetHeadImage((int)(pet?.ShownImage ?? 0));
        // Grey covers every reason against the pet, also riding and battle. The disable mark below
        // leaves those two out, because they have marks of their own in stage.
        m_Ctrl.petCtrl.imgIcon.Node.SetGrey(Row.WhyNot != 0);
        picture.Petlevel((int)(pet?.trans ?? 0), (int)(pet?.level ?? 0));
        m_Ctrl.petCtrl.txtNum.SetActiveEx(pet != null);
        m_Ctrl.disable.Active = pet is { petLock: 1 } or { bind: > 0 } or { zfSave.Count: > 0 };
        // The first mark stands for riding and the second for battle. A stored pet or an empty
        // place has no Carried, so both go off.
        foreach (var (mark, status) in m_Ctrl.stage.Zip([PetStatus.RIDE, PetStatus.BATTLE]))
            mark.Active = Row.Carried?.status == (long)status;
        var kind = pet == null ? null : Common.m_Configs.GetMonsterByID(pet.petId);
        m_Ctrl.leavel.SetActiveEx(kind != null && DataManager.Instance.isOpenPetUpStar);
        // A kind is looked up only for a pet, so the pet can't be null here.
        if (kind != null)
            m_Ctrl.leavel.Sprite = UITool.GetLevelSprite(kind, (int)pet!.petStar);
        ShowChosen();
    }

    /// <summary>
    /// Looks into the shared list at each call, so the answer follows the offering without the row
    /// being made anew.
    /// </summary>
    private bool IsChosen => Row.Chosen.Exists(one => one.IsSame(Row.Carried, Row.Stored, Row.DepotIndex));

    private void ShowChosen() => m_Ctrl.gou.Active = Row.Pet != null && IsChosen;

    private void OnClick()
    {
        if (Row.Pet == null)
            return;
        // The order decides what the player is told: a pet already chosen is named as such even
        // when the offering is full, and its own hindrance comes last.
        if (IsChosen)
            Tip(TextId.PetChosenAlready);
        else if (Row.Chosen.Count >= SacrificePet.Most)
            Tip(TextId.AtMostThreePets);
        else if (IsFine(Row.WhyNot))
            Now.Open<UISacrificePetScreen>(new UISacrificePetScreenParameter(Row.Carried, Row.Stored, Row.DepotIndex));
    }
}

public static class SacrificePets
{
    public static void AskToOffer(KillPetDefine recipe, IEnumerable<ItemCombinRightDownPet> offered, long rid)
    {
        // The amount is reckoned once, before the question, and the check for room uses the same
        // figure.
        var (owner, units) = (MultiDataMgr<Role>.GetEx(rid), offered.Sum(one => Judge(one.Pet!, recipe.Units)));
        // Stored pets are left out here, so the check of use below covers those at hand alone.
        List<PetInfo> carried = [.. offered.Select(one => one.petInfo).OfType<PetInfo>()];
        // Both lists are filled now, since offered may be a live view of the slots that changes
        // before the player answers.
        List<killPetIndexList> pets = [.. offered.Select(one => one.Place)
            .Select(place => new killPetIndexList { index = place.Index, isFromDepot = place.IsFromDepot })];
        Ask(Text(TextId.AskToOfferPets, Singleton<PetLogic>.Instance.GetNamesAndLevels(offered.Select(one => one.Pet!))),
            () => owner.Belongings.WhyNot(carried, Aim.Exchange) is not 0 and var fault ? fault
                : owner.Belongings.WhyNoRoom(recipe.ID, units),
            () => ClientSendProtocolMsg.SendKillPet(recipe.ID, pets, rid));
    }

    /// <summary>
    /// Without a recipe the count is null, the comparison is false and the general text is used.
    /// </summary>
    public static TextId WhyNone(KillPetDefine? recipe) =>
        recipe?.reheatForAllInfo.Count > 0 ? TextId.NoReheatedPetHere : TextId.NoPetToOfferHere;

    /// <summary>Asks a recipe about a pet.</summary>
    public static R Judge<R>(PetInfo pet, Func<long, long, int, Func<float, int>, R> recipe) =>
        recipe(pet.petId, pet.score, Common.m_Configs.PetClassOf(pet.petId, pet.petStar),
            share => Common.m_Configs.RecycledNumber(pet.imageId, pet.reheatTimes, share));
}

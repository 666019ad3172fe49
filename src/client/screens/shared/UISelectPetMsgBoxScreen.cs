/*
 * Offers pets for a choice and reports the result through the opener's onSelectPet. The parameter
 * holds the rules: Offers filters the role's own pets, and IsBarred marks those that are listed
 * but refused. Open lists the own pets at once and, unless the type is bag, asks for the depot,
 * whose answers arrive through two events. Both sources meet in _offered, own pets first. Confirm
 * checks the choice again, and Give reports it.
 */
namespace Client;

/// <summary>
/// Where the pets come from: bag lists the role's own, warehouse the depot's, warehouseBag both.
/// </summary>
public enum ShowPetType { bag, warehouse, warehouseBag }
/// <summary>
/// With operability an own pet must have status 1 or 2; noOperability takes any status.
/// </summary>
public enum StatusType { operability, noOperability }

public record UISelectPetMsgBoxScreenParam : RoleParameter
{
    /// <summary>
    /// A single choice gives pet id, index, whether the index is a place in the old depot, and an
    /// empty text. Several give -1, -1, false and the indexes joined by commas, such as "4,7".
    /// </summary>
    public Action<long, long, bool, string>? onSelectPet;
    /// <summary>
    /// Both zero switches this filter off. Otherwise trans must be equal and the level higher: with
    /// trans 1 and level 80, a pet of level 80 is left out and one of 81 is offered.
    /// </summary>
    public long trans, level;
    public ShowPetType type;
    public StatusType status;
    public bool bMultiSelect;
    public string strText;
    /// <summary>
    /// Null allows every kind, but an empty list allows none of the own pets.
    /// </summary>
    public List<long>? petIds;

    /// <summary>What else is asked of those on offer.</summary>
    public Func<PetInfo, bool>? Fits;

    /// <summary>Why one of those on offer can't be taken after all. The words may name it, and how far it may be ahead.</summary>
    public Func<PetInfo, TextId>? WhyNot;

    /// <summary>The same in words that name other things.</summary>
    public Func<PetInfo, string?>? Refusal;

    /// <summary>
    /// A WhyNot of null or 0 means no objection, while any Refusal text bars, even an empty one.
    /// </summary>
    public bool IsBarred(PetInfo pet) => WhyNot?.Invoke(pet) is not (null or 0) || Refusal?.Invoke(pet) != null;

    /// <summary>The kind that the player is looking at comes first.</summary>
    public long Kind;

    /// <summary>Whoever is chosen goes for good, so the player is asked once more.</summary>
    public bool IsHandIn;

    /// <summary>For what no egg can do yet.</summary>
    public static bool IsHatched(PetInfo pet) => !pet.isFusionEgg;

    public UISelectPetMsgBoxScreenParam(Action<long, long, bool, string>? onSelectPet, long trans, long level, ShowPetType type,
        StatusType status, TextId title, long rid, bool bMultiSelect) : base(rid)
    {
        this.onSelectPet = onSelectPet;
        this.trans = trans;
        this.level = level;
        this.type = type;
        this.status = status;
        (strText, this.bMultiSelect) = (Text(title), bMultiSelect);
    }

    /// <summary>
    /// Zero trans and level together with noOperability turn those filters off, so petIds and Fits
    /// alone decide.
    /// </summary>
    public UISelectPetMsgBoxScreenParam(Action<long, long, bool, string>? onSelectPet, List<long>? petIds, TextId title,
        long rid, bool bMultiSelect)
        : this(onSelectPet, 0, 0, ShowPetType.bag, StatusType.noOperability, title, rid, bMultiSelect) => this.petIds = petIds;

    /// <summary>Whether one of the role's own pets is offered. What lies in the depot always is.</summary>
    public bool Offers(PetInfo pet) =>
        (status == StatusType.noOperability || pet.status is 1 or 2) &&
        petIds?.Contains(pet.petId) != false &&
        Fits?.Invoke(pet) != false &&
        ((trans == 0 && level == 0) || (pet.trans == trans && pet.level > level));
}

/// <summary>A pet on offer. Indexes of kept pets overlap with those of the role's
/// own. IsEntry: known by its place in the old depot.</summary>
public sealed record PetChoice(PetInfo Pet, long Index, bool IsKept = false, bool IsEntry = false) { public bool IsBarred { get; init; } }

public class UISelectPetMsgBoxCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase btnSelect;
    public Label textName, note;
}

/// <summary>Lets the player choose one pet or several, of the role's own and from the depot.</summary>
public class UISelectPetMsgBoxScreen() : Screen<UISelectPetMsgBoxCtrl, UISelectPetMsgBoxScreenParam>(UIConst.UISelectPetMsgBox)
{
    private readonly List<PetChoice> _offered = [];
    private Rows<PetChoice> _rows;

    protected override void Open()
    {
        _offered.Clear();
        if (m_Param is not { } asked)
            return;
        m_Ctrl.textName.Text = asked.strText;
        m_Ctrl.note.Text = Text(TextId.NoPetFits);
        // The hint where to find a pet is added only if exactly one kind is asked for and its home
        // is known.
        if (asked.petIds is [var kind] && DataManager.Instance.GetPetHome(kind) is { Length: > 0 } home)
            m_Ctrl.note.Text += $"\n{DataManager.Instance.GetPetNameById(kind)}{Text(TextId.LivesIn, home)}";
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UISelectPetMsgBoxItemScreen),
            key: c => (c.IsKept, c.Index))
        { Many = asked.bMultiSelect, Buttons = [m_Ctrl.btnSelect] };
        Now.On(m_Ctrl.btnSelect.Clicked, Confirm);
        Now.On(EventManager.GetPetDepotInfo, OngetPetDepot);
        Now.On(EventManager.GetNewPetDepotInfo, GetNewPetDepotInfo);
        Now.OnOwned(ShowOwn);
        ShowOwn();
        // The handlers are in place before the depot is asked for, so no answer is missed. With
        // bag the list is already complete and PickOnly can run, but not where the pet is handed
        // in.
        if (asked.type != ShowPetType.bag)
            StoredPets.Ask(asked.role.roleAttr.rid, isAll: true);
        else if (!asked.IsHandIn)
            _rows.PickOnly();
    }

    private void ShowOwn()
    {
        // Runs again when the role's pets change, so only the own ones are replaced and the
        // depot's stay.
        _offered.RemoveAll(c => !c.IsKept);
        // False sorts before true: pets that can be taken come first, then the wanted kind, then
        // the lower index.
        if (m_Param!.type != ShowPetType.warehouse)
            _offered.InsertRange(0, m_Param.role.petInfos.Values.Where(m_Param.Offers)
                .Select(pet => new PetChoice(pet, pet.petIndex) { IsBarred = m_Param.IsBarred(pet) })
                .OrderBy(choice => choice.IsBarred).ThenBy(choice => choice.Pet.petId != m_Param.Kind).ThenBy(choice => choice.Index));
        _rows.Show(_offered, stay: true);
    }

    private void OngetPetDepot(long rid, Dictionary<long, PetDepotInfo> entries, bool isAll)
    {
        // Answers for another role and partial lists are ignored. These pets are known by their
        // depot index, not by their pet index.
        if (rid == ShownRid && isAll)
            ShowDepot((entries ?? []).Values.Where(e => e?.petInfo != null)
                .Select(e => new PetChoice(e.petInfo, e.petDepotIndex, IsKept: true, IsEntry: true)));
    }

    private void GetNewPetDepotInfo(long rid, NewPet_GetNewPetDepotInfo.response answer)
    {
        // Besides other roles and partial lists, answers about the public depot are ignored.
        if (rid == ShownRid && answer.isAll && !answer.isPublic)
            ShowDepot((answer.petInfoList ?? []).Values.Where(pet => pet != null)
                .Select(pet => new PetChoice(pet, pet.petIndex, IsKept: true)));
    }

    private void ShowDepot(IEnumerable<PetChoice> kept)
    {
        // Each full answer replaces the depot's pets as a whole instead of adding to them, so a
        // repeated answer makes no duplicates.
        _offered.RemoveAll(c => c.IsKept);
        _offered.AddRange(kept);
        _rows.Show(_offered);
    }

    private void Confirm()
    {
        var chosen = _rows.Chosen.ToList();
        if (chosen.Count == 0)
        {
            Tip(_offered.Count == 0 ? TextId.NoPetFits : TextId.ChoosePetFirst);
            return;
        }

        // If no pet has a fault, Find returns the default, a zero reason with a null pet. So who
        // may be used only after the check for 0. Depot pets aren't marked as barred in the list,
        // and are first checked here.
        var (fault, who) = chosen.ConvertAll(c => (Why: m_Param!.WhyNot?.Invoke(c.Pet) ?? 0, c.Pet)).Find(one => one.Why != 0);
        if (fault != 0)
        {
            Tip(fault, Singleton<PetLogic>.Instance.GetPetName(who), Lessons.MostAhead);
            return;
        }

        // Stops at the first pet that IsFine turns down, so the refusals of later ones aren't
        // asked for.
        if (!chosen.TrueForAll(c => IsFine(m_Param!.Refusal?.Invoke(c.Pet))))
            return;
        // Give is passed on as a callback here, so nothing is reported until AskToHandIn calls it.
        if (m_Param!.IsHandIn)
            AskToHandIn(m_Param.role, chosen.ConvertAll(c => c.Pet), pet => m_Param.WhyNot?.Invoke(pet) ?? 0, () => Give(chosen));
        else
            Give(chosen);
    }

    /// <summary>
    /// Needs at least one pet, as it reads chosen[0]; Confirm has already turned an empty choice
    /// away.
    /// </summary>
    private void Give(List<PetChoice> chosen)
    {
        if (m_Param!.bMultiSelect)
            m_Param.onSelectPet?.Invoke(-1, -1, false, string.Join(',', chosen.Select(c => c.Index)));
        else
            m_Param.onSelectPet?.Invoke(chosen[0].Pet.petId, chosen[0].Index, chosen[0].IsEntry, "");
        UIConfirmMsgBoxScreen.CloseOnceSure(this);
    }
}

public class UISelectPetMsgBoxItemCtrl : UISubCtrlBase
{
    public CommonPetCtrl petCtrl;
    public Label txtName, txtHp;
    public Image[] imgAttrs = [];
    public ButtonBase togClick;
    public Image imgSelect;
}

public class UISelectPetMsgBoxItemScreen : Cell<UISelectPetMsgBoxItemCtrl, PetChoice>
{
    protected override void Fill()
    {
        var pet = Row.Pet;
        Now.On(m_Ctrl.togClick.Clicked, Pick);
        m_Ctrl.txtName.Text = Singleton<PetLogic>.Instance.GetPetName(pet);
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(pet);
        m_Ctrl.petCtrl.imgIcon.Node.SetGrey(Row.IsBarred);
        m_Ctrl.txtHp.Text = $"HP:{pet.hp}/{pet.hpMax}　{Singleton<PetLogic>.Instance.GetWorth(pet)}\n{Text(TextId.LevelAfterRebirths, pet.trans, pet.level)}"
            + $"　{Text(TextId.Score)} {pet.score}"
            + (Singleton<PetLogic>.Instance.GetMarks(pet) is { Length: > 0 } marks ? $"　{marks}" : "");
        // The order changes on purpose from earth, water, fire, wind to earth, wind, fire, water,
        // because ShowElements uses the position as the icon's number. Without exactly four values
        // the images aren't touched.
        if (pet.ShownElements is [var earth, var water, var fire, var wind])
            ShowElements(earth, wind, fire, water);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    private void ShowElements(params long[] values)
    {
        // Owned elements move up to the first images and the rest are hidden: values 0, 3, 0, 7
        // give icons 1 and 3 in the first two.
        var owned = Enumerable.Range(0, values.Length).Where(element => values[element] >= 1).ToList();
        for (var i = 0; i < m_Ctrl.imgAttrs.Length; i++)
        {
            m_Ctrl.imgAttrs[i].SetActiveEx(i < owned.Count);
            if (i < owned.Count)
                m_Ctrl.imgAttrs[i].Sprite = UITool.GetPetEleIcon(owned[i]);
        }
    }
}

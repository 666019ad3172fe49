/*
 * Shows a forge recipe's materials and costs, and keeps what the player has chosen for each
 * material. Choosing a recipe makes UIItemCombinRightItemInfoCtrlScreen build a fresh list of
 * CombineMaterial, one per place, which its cells draw. A click on a cell opens the selecter,
 * whose choice comes back through OnSelectItemInfo and is stored in Chosen. The list is checked
 * again when the role's belongings change and emptied of choices once the server has answered. The
 * make button in ItemRightInfoScreen reads the choices from these same cells.
 */
using ECombinItem = Client.DataManager.ECombinItem;

namespace Client;

/// <summary>A material of the recipe shown, with the one that the player has chosen for it.</summary>
public sealed class CombineMaterial(int place, DataManager.CombinItemInfo? need, Role role, Func<object, bool> isGiven)
{
    public readonly int Place = place;
    public readonly DataManager.CombinItemInfo? Need = need;
    /// <summary>
    /// Holds a PetInfo or an ItemInfo, or null while nothing is chosen. It is compared by
    /// reference, so it has to be the very object that the role's data holds.
    /// </summary>
    public object? Chosen;

    public bool IsAnyPet => Need is { ctype: ECombinItem.Pet, id: ExchangeNeed.AnyPet };
    /// <summary>
    /// False for a place without a need, as the null type matches neither pattern.
    /// </summary>
    public bool IsPet => Need?.ctype is ECombinItem.Pet or ECombinItem.PetDna;

    /// <summary>The species to show; a family has one for that.</summary>
    public long Species => Need is not { } need ? 0 : need.ctype != ECombinItem.PetDna ? need.id
        : Common.m_Configs.GetMonsterDNAByID((int)need.id) is { } family ? family.petID.ElementAtOrDefault(family.priority) : 0;

    public string PetName => IsAnyPet ? Text(TextId.AnyPet) : DataManager.Instance.GetPetNameById(Species);

    /// <summary>Whether there is one that isn't given for another material already.</summary>
    public bool HasCandidate => Need is { } need && need.ctype switch
    {
        ECombinItem.Pet => NetDataManager.Instance.GetBagPetsById(need.id, role.roleAttr.rid).Exists(IsLeft),
        ECombinItem.PetDna => NetDataManager.Instance.GetBagPetsByPetDna((int)need.id, role.roleAttr.rid).Exists(IsLeft),
        _ => NetDataManager.Instance.GetBagItemsByItemId(need.id, role.roleAttr.rid)
            .Exists(item => item.itemUpLevel >= need.itemLevel && IsLeft(item)),
    };

    /// <summary>
    /// What is chosen here still counts as left, so a filled place keeps a candidate and can be
    /// opened again to change the choice.
    /// </summary>
    private bool IsLeft(object one) => !IsGivenElsewhere(one);

    /// <summary>Whether something has been chosen for another material already.</summary>
    public bool IsGivenElsewhere(object one) => one != Chosen && isGiven(one);

    /// <summary>Why something can't be given for this, or 0.</summary>
    public TextId FaultOf(object one) => one switch
    {
        PetInfo pet when role.Belongings.WhyNot(pet, Need!.terms!) is not 0 and var fault => fault,
        PetInfo pet when pet.score < Need!.petPoint => TextId.ScoreTooLow,
        ItemInfo { itemLock: true } => TextId.ItemIsLocked,
        ItemInfo item when item.itemUpLevel < Need!.itemLevel => TextId.MaterialUnfit,
        _ => 0,
    };
}

public class UIItemCombinRightItemInfoCtrlCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Label txtChance, Currency;
    public Node Layout, statusBar;
}

/// <summary>What a recipe needs, what it costs and how often it succeeds.</summary>
public class UIItemCombinRightItemInfoCtrlScreen : Page<UIItemCombinRightItemInfoCtrlCtrl>
{
    /// <summary>
    /// The window always has this many places. With three needs, places 0 to 2 get one and 3 to 7
    /// stay locked; needs beyond the eighth wouldn't be shown.
    /// </summary>
    private const int Places = 8;

    /// <summary>
    /// Holds the cost lines apart from the page's own scope, so that they can be dropped at each
    /// change of recipe while the page stays open.
    /// </summary>
    private readonly Scope _costs = new();
    private ExchangeItemDefine? exchangeItemDefine;
    private List<CombineMaterial> _materials = [];
    private Rows<CombineMaterial> _rows;

    protected override void Open()
    {
        // The last recipe is forgotten on opening, so ShowMaterials below draws locked places
        // until one is selected.
        exchangeItemDefine = null;
        m_Ctrl.statusBar.Active = false;
        // This label is only the template for the cost lines; its copies are switched on one by
        // one in Show.
        m_Ctrl.Currency.SetActiveEx(false);
        // Closing the page ends the cost lines too, which its scope wouldn't do by itself.
        Now.Own(_costs.End);
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIItemCombinRightItemScreen), material => material.Place);
        Now.On(EventManager.OnItemCombinSelect, (id, mode) =>
        {
            if (mode == EUIItemCombinMode.Combin)
                Show(Common.m_Configs.GetExchangeItemByID(id));
        });
        Now.On(EventManager.OnSelectItemInfo, OnSelectItemInfo);
        Now.OnOwned(TakeOutWhatIsGone);
        Now.Answer<Item_NewExchangeItem.response>(OnItemNewExchangeItem);
        ShowMaterials();
    }

    private void Show(ExchangeItemDefine? recipe)
    {
        if (recipe == null)
            return;
        exchangeItemDefine = recipe;
        // The rate is in tenths of a percent: 850 shows as 85%.
        m_Ctrl.txtChance.Text = $"{recipe.rate / 10}%";
        // Without this the lines of the recipe before would stay and the new ones would be added
        // to them.
        _costs.End();
        foreach (var cost in Shown.Belongings.NeedsOf(recipe).Where(need => need.currencyType != 0))
        {
            var line = _costs.Copy(m_Ctrl.Currency, m_Ctrl.Layout);
            line.Text = StringUtil.CurrecyToString((ECurrecyType)cost.currencyType, cost.currencyValue, 35) ?? "";
            line.SetActiveEx(true);
        }

        m_Ctrl.statusBar.Active = true;
        ShowMaterials();
        // Hands the cell layout to ItemRightInfoScreen, which can't make anything until it has it.
        EventManager.OnGetCombinItem.BroadcastMessage(m_Ctrl);
    }

    /// <summary>With nothing chosen yet.</summary>
    private void ShowMaterials()
    {
        var needs = exchangeItemDefine == null ? [] : DataManager.Instance.GetCombinItems(exchangeItemDefine);
        // The test reads the field when it is called, not now, so it looks through the new list
        // although that is assigned only after the materials are built.
        _materials = [.. Enumerable.Range(0, Places).Select(place => new CombineMaterial(place, needs.ElementAtOrDefault(place), Shown,
            one => _materials.Exists(material => material.Chosen == one)))];
        _rows.Show(_materials);
    }

    private void OnSelectItemInfo(object one, int place)
    {
        // A place outside the list, or one without a need, is passed over.
        if (_materials.ElementAtOrDefault(place) is not { Need: not null } material)
            return;
        if (!IsFine(material.FaultOf(one)))
            return;
        // The same thing can't serve two places. If a pet chosen for place 0 is now chosen for
        // place 2, place 0 is emptied first.
        _materials.FindAll(other => other.Chosen == one).ForEach(other => other.Chosen = null);
        material.Chosen = one;
        _rows.Show(_materials, stay: true);
    }

    /// <summary>Also what is worn, locked or sent out by now.</summary>
    private void TakeOutWhatIsGone()
    {
        // Being held isn't enough: an item that has been locked since it was chosen is still in
        // the bag, but FaultOf now reports it and it is taken out.
        var gone = _materials.FindAll(material => material.Chosen is { } one && !(IsHeld(one) && material.FaultOf(one) == 0));
        gone.ForEach(material => material.Chosen = null);
        if (gone.Count > 0)
            _rows.Show(_materials, stay: true);
    }

    /// <summary>
    /// An item counts only while it lies in the bag, so one moved to other storage is no longer
    /// held. Anything that is neither pet nor item counts as gone.
    /// </summary>
    private bool IsHeld(object one) => one is PetInfo pet ? Shown.Holds(pet)
        : one is ItemInfo { itemStorge: (long)ItemStorge.BAG } item && Shown.Holds(item);

    /// <summary>
    /// Result 1 opens the effect window if the answer is for the recipe shown. Results 0 and 1 both
    /// empty the places, but only if the request was for this recipe and named everything chosen
    /// now. A single choice that the request lacks keeps the whole list, and TakeOutWhatIsGone then
    /// removes what the role has lost.
    /// </summary>
    private void OnItemNewExchangeItem(Item_NewExchangeItem.response answer)
    {
        Recipe.TellFault(answer, exchangeItemDefine, Shown);
        if (answer.result == 1 && exchangeItemDefine != null && answer.ID == exchangeItemDefine.ID)
            GameUIManager.Instance.OpenUI<UIItemCombinEffectScreen>(new UIItemCombinEffectScreenParameter(true,
                (int)exchangeItemDefine.targetId), true);

        // What was given is gone, also when nothing came of it. What has been put in since stays.
        if (answer.result is 0 or 1 && Common.IsAnswerTo<Item_NewExchangeItem.request>(asked => asked.ID == exchangeItemDefine?.ID
            && _materials.TrueForAll(material => material.Chosen switch
            {
                PetInfo pet => asked.petIndexList.OrEmpty().Exists(given => given.petIndex == pet.petIndex),
                ItemInfo item => asked.itemIndexList.OrEmpty().Exists(given => given.itemIndex == item.itemIndex),
                _ => true,
            })))
            ShowMaterials();
    }
}

public class UIItemCombinRightItemCtrl : UISubCtrlBase
{
    public CommonPetCtrl petCtrl;
    public UICommonItemCtrl itemCtrl;
    public Label txtNum, txtName, txtCut, txtQiangHua;
    public Image imgAdd, imgSelect, imgBg, imgLock, imgOk;
    public ButtonBase btn;
    /// <summary>
    /// Styles for txtCut: red when the given pet's score is too low, greed for the plain list of
    /// terms.
    /// </summary>
    public NewTxtConfig red = new(), greed = new();
}

public class UIItemCombinRightItemScreen : Cell<UIItemCombinRightItemCtrl, CombineMaterial>
{
    /// <summary>
    /// Lock is a place without a need, Selected one that is filled. Normal needs no choice by the
    /// player. Selectable waits for a choice that can be made, and Select for one that can't, as no
    /// candidate is left.
    /// </summary>
    public enum EShowMode { Normal, Select, Selectable, Selected, Lock }

    protected override void Fill()
    {
        var (need, mode) = (Row.Need, ModeOf(Row));
        Now.On(m_Ctrl.btn.Clicked, OnClickBtn);
        m_Ctrl.imgLock.SetActiveEx(mode == EShowMode.Lock);
        m_Ctrl.imgBg.SetActiveEx(mode != EShowMode.Lock);
        m_Ctrl.imgSelect.SetActiveEx(mode is EShowMode.Selectable or EShowMode.Selected);
        m_Ctrl.imgOk.SetActiveEx(mode == EShowMode.Selected);
        m_Ctrl.imgAdd.SetActiveEx(mode == EShowMode.Selectable);
        // For a chosen pet the number label is used for its level, so it stays visible although
        // the mode is Selected.
        m_Ctrl.txtNum.SetActiveEx(mode is EShowMode.Normal or EShowMode.Select || Row.Chosen is PetInfo);
        m_Ctrl.itemCtrl.SetActiveEx(need != null && !Row.IsPet);
        m_Ctrl.petCtrl.SetActiveEx(Row.IsPet);
        m_Ctrl.txtName.SetActiveEx(need != null);
        m_Ctrl.txtQiangHua.SetActiveEx(!Row.IsPet && need?.itemLevel >= 1);
        // Cells are filled again for other materials, so the label is hidden first; ShowPet alone
        // turns it on.
        m_Ctrl.txtCut.SetActiveEx(false);
        if (need == null)
            return;
        if (Row.IsPet)
            ShowPet(need);
        else
            ShowItem(need);
        // Has to follow ShowPet and ShowItem, which write the same label. They count all that is
        // owned, also what can't be used here: a role's one fitting pet, given for place 0, would
        // still be counted at place 1, where 0 is right.
        if (mode == EShowMode.Select)
            m_Ctrl.txtNum.Text = StringUtil.OwnedOf(0, need.num);
    }

    /// <summary>
    /// The order of the cases matters: a filled place is Selected before candidates are looked for,
    /// and the bag is searched only when a choice is needed. The make button judges the materials
    /// by this same method.
    /// </summary>
    public static EShowMode ModeOf(CombineMaterial material) => material switch
    {
        { Need: null } => EShowMode.Lock,
        { Chosen: not null } => EShowMode.Selected,
        { Need.isNeedSelect: false } => EShowMode.Normal,
        _ => material.HasCandidate ? EShowMode.Selectable : EShowMode.Select,
    };

    private void ShowItem(DataManager.CombinItemInfo need)
    {
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(Common.m_Configs.GetItemByID(need.id), 0, -1, true);
        m_Ctrl.txtName.Text = DataManager.Instance.GetItemNameById(need.id);
        m_Ctrl.txtNum.Text = StringUtil.GetItemCountAndNum(need.id, need.num, need.itemLevel, ShownRid);
        m_Ctrl.txtQiangHua.Text = $"+{need.itemLevel}";
    }

    private void ShowPet(DataManager.CombinItemInfo need)
    {
        var species = Row.Species;
        var cell = m_Ctrl.petCtrl.Use<CommonPetScreen>();
        if (Row.Chosen is PetInfo given)
        {
            cell.UpdatePet(given);
            m_Ctrl.txtNum.Text = StringUtil.GetLevel(given.trans, given.level);
        }
        else
        {
            cell.UpdatePet(species, 0, 0, true, "");
            m_Ctrl.txtNum.Text = StringUtil.GetPetCountAndNum(Row.IsAnyPet ? need.id : species, need.num, ShownRid);
        }

        m_Ctrl.txtName.Text = Row.PetName;
        // With a petPoint of 500, a given pet of score 480 is short and the label says so. With
        // nothing chosen the label lists the terms, and with a good enough pet it is hidden.
        var isShort = Row.Chosen is PetInfo pet && pet.score < need.petPoint;
        m_Ctrl.txtCut.SetActiveEx(Row.Chosen == null || isShort);
        m_Ctrl.txtCut.Text = isShort ? Text(TextId.ScoreTooLow)
            : StringUtil.PetTerms(need.terms!, TextId.ScoreNeeded).Replace('\n', '，');
        m_Ctrl.txtCut.Node.Get<RichTextConfig>()?.SetConfig(isShort ? m_Ctrl.red : m_Ctrl.greed);
    }

    private void OnClickBtn()
    {
        if (Row.Need is not { } need)
            return;
        var windows = GameUIManager.Instance;
        // The selecter opens only when it would have something to offer. Otherwise the click
        // explains the need, with the species for a pet or the details for an item.
        if (need.isNeedSelect && Row.HasCandidate)
            windows.OpenUI<UISameItemSelecterScreen>(new UISameItemSelecterScreenParam(need, Row.Place, Shown)
            {
                isGiven = Row.IsGivenElsewhere,
                WhyNot = one => Told(Row.FaultOf(one)),
            }, true);
        else if (Row.IsPet)
            windows.OpenUI<CommonPetInfoScreen>(new CommonPetInfoScreenParameter((int)Row.Species), true);
        else
            UITool.OpenUIItemDetailsScreen(need.id,
                NetDataManager.Instance.GetItemInfo(need.id, NetDataManager.EItemForm.Bag).FirstOrDefault(), EUIItemMode.Look, ShownRid);
    }
}

public class UIItemCombinRightItemInfoCtrl : UISubCtrlBase { public Image imgIcon; public Node manual; }

/// <summary>The picture of what a recipe makes.</summary>
public class UIItemCombinRightItemInfoScreen : Page<UIItemCombinRightItemInfoCtrl>
{
    /// <summary>
    /// In Combin mode the id is a recipe's, so Makes turns it into an item's before the lookup. If
    /// no such item exists, the picture before it stays.
    /// </summary>
    protected override void Open() => Now.On(EventManager.OnItemCombinSelect, (id, mode) =>
    {
        var isRefining = mode == EUIItemCombinMode.Refining;
        m_Ctrl.SetActiveEx(true);
        m_Ctrl.manual.Active = isRefining;
        if (Common.m_Configs.GetItemByID(mode.Makes(id)) is { } row)
            UITool.ShowInCell(m_Ctrl.imgIcon, row);
    });
}

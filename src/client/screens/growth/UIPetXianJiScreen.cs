/*
 * Offers up to three pets in exchange for the thing of the chosen recipe. Carried pets come from
 * the role, stored ones from the server a page at a time, and both lists show only those that the
 * recipe takes. The slots in petInfos are the one source of what is offered; each change to them
 * ends in Refill, directly or through the depot answer, and Refill redraws lists, slots and total
 * from them. Picking a recipe, or a completed sacrifice, empties the slots.
 */
namespace Client;

public class UIPetXianJiCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnRight, btnXianJi, manual, manual1;
    public ReuseLayout leftReuseLayout, bagLayout, reuseLayout;
    public Label CangkuText, goodsNum;
    public Image icon;
    public List<UIItemCombinRightDownItemPetItemCtrl> selectItemCtrl = [];
}

/// <summary>Offers up to three pets, carried or stored, for a thing.</summary>
public class UIPetXianJiScreen() : Screen<UIPetXianJiCtrl>(UIConst.UIPetXianJi)
{
    /// <summary>
    /// Slots run from 0 and may have gaps: removing the first of three leaves 1 and 2, and the next
    /// pet fills 0.
    /// </summary>
    private readonly Dictionary<int, ItemCombinRightDownPet> petInfos = []; // those offered, by slot
    /// <summary>
    /// Both lists get this same object, so Refill empties and refills it instead of making a new
    /// one.
    /// </summary>
    private readonly List<ItemCombinRightDownPet> _chosen = [];             // the same for the lists
    /// <summary>
    /// Holds only the depot page fetched last, so HasAny knows nothing of eligible pets on other
    /// pages.
    /// </summary>
    private List<PetInfo> _stored = [];
    private KillPetDefine? killPet;
    private Rows<SacrificePet> _carriedRows, _storedRows;
    private int m_curPage;

    private bool HasAny => Shown.petInfos.Values.Concat(_stored).Any(Eligibility);
    private int Pages => (int)Math.Max(1, Shown.roleAttr.petDepotPlace);

    protected override void Open()
    {
        killPet = null;
        m_curPage = 1;
        _stored = [];
        petInfos.Clear();
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.On(m_Ctrl.btnXianJi.Clicked, Sacrifice);
        Now.On(m_Ctrl.manual.Clicked, () =>
        {
            if (killPet != null)
                GameUIManager.Instance.OpenUI<UIItemCombinSacrificeManualScreen>(new UIItemCombinSacrificeManualScreenParameter(killPet,
                    (int)killPet.ID), isAsycLoad: true);
        });
        Now.OnTap(m_Ctrl.icon, () => UITool.OpenUIItemDetailsScreen(killPet?.ID ?? 0, null, EUIItemMode.Look, ShownRid));
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.manual1, () => new UIRefineryManualTipsScreenParameter(TextId.PetExchangeHelp));
        Now.On(EventManager.OnClickSacrificeItem, (_, recipe, _) => OnClickSacrificeItem(recipe));
        Now.On(EventManager.OnClickRightPetItem, OnClickRightPetItem);
        Now.OnStoredPets(isAll: false, ShowDepot);
        Now.Answer<Other_KillPet.response>(_ => KillPet());
        // Carried pets that the role no longer has lose their slot; stored ones have no petInfo
        // here and stay. ToList takes a copy, so the removal does not disturb the loop. The redraw
        // comes with the depot answer.
        Now.Answer<Pet_PetInfo.request>(_ =>
        {
            foreach (var (slot, pet) in petInfos.ToList())
            {
                if (pet.petInfo is { } carried && !Shown.petInfos.ContainsValue(carried))
                    petInfos.Remove(slot);
            }

            AskForDepot();
        });

        // Must precede the first Refill, which casts each slot's screenBase to this type.
        m_Ctrl.selectItemCtrl.ForEach(slot =>
            slot.Use<UIItemCombinRightDownItemPetItemScreen>().OnClickCombinMode(EUIItemCombinMode.Pet));
        // Both lists are made before the recipes, because picking the first recipe can lead to
        // Refill, which uses them.
        _carriedRows = new(Now, m_Ctrl.bagLayout, typeof(UIItemCombinRightPetRightItemScreen), row => row.Key);
        _storedRows = new(Now, m_Ctrl.reuseLayout, typeof(UIItemCombinRightPetRightItemScreen), row => row.Key);
        var recipes = UIItemCombinLeftPetItemItemScreen.ListIn(Now, m_Ctrl.leftReuseLayout);
        recipes.Show([.. Common.m_Configs.KillPet.Select(recipe => new SacrificeRecipe(null, recipe))]);
        recipes.PickFirst();
        Refill();
        Now.OnOwned(Refill);
        AskForDepot();
    }

    /// <summary>
    /// Until a recipe is chosen no pet is eligible and each counts for 0.
    /// </summary>
    public bool Eligibility(PetInfo? pet) => pet != null && killPet != null && SacrificePets.Judge(pet, killPet.Takes);
    public int KillPetNum(PetInfo pet) => killPet == null ? 0 : SacrificePets.Judge(pet, killPet.Units);

    private void OnClickSacrificeItem(KillPetDefine? recipe)
    {
        killPet = recipe;
        // Pets offered for the previous recipe may not fit this one.
        petInfos.Clear();
        if (Common.m_Configs.GetItemByID(recipe?.ID ?? 0) is { } gained)
        {
            m_Ctrl.icon.Sprite = UITool.GetItemSprite(gained.imageId);
            UITool.SetImageSize(m_Ctrl.icon, EImageSizeType.MatchWidthAdaptive, new(50, 50));
        }

        // One of the two buttons shows, depending on whether the recipe lists any
        // reheatForAllInfo. Without a recipe both comparisons with null are false and both are
        // hidden.
        m_Ctrl.manual.SetActiveEx(recipe?.reheatForAllInfo.Count == 0);
        m_Ctrl.manual1.SetActiveEx(recipe?.reheatForAllInfo.Count > 0);
        Refill();
        AskForDepot();
    }

    private void Turn(int by)
    {
        // Pages form a ring. Of 5 pages, going back from 1 gives (0 - 1 + 5) % 5 + 1 = 5, and
        // going on from 5 gives 1. Adding Pages keeps the remainder from turning negative.
        m_curPage = (m_curPage - 1 + by + Pages) % Pages + 1;
        AskForDepot();
    }

    private void AskForDepot() =>
        Now.Asks(() => ClientSendProtocolMsg.SendGetNewPetDepotInfo(m_curPage, false, ShownRid, false));

    private void ShowDepot(IEnumerable<PetInfo> pets)
    {
        _stored = [.. pets];
        Refill();
    }

    private void OnClickRightPetItem(PetInfo? carried, bool isPutIn, PetInfo? stored, long depotIndex)
    {
        // The key is made nullable so that slot 0 can be told from no slot at all.
        var held = petInfos.Where(one => one.Value.IsSame(carried, stored, depotIndex)).Select(one => (int?)one.Key).FirstOrDefault();
        // Taking out a pet that is not offered does nothing, since no slot has the key -1.
        if (!isPutIn)
            petInfos.Remove(held ?? -1);
        else if (petInfos.Count >= SacrificePet.Most || held != null)
        {
            Tip(held == null ? TextId.AtMostThreePets : TextId.PetChosenAlready);
            // A refused pet changes nothing, so Refill is skipped.
            return;
        }
        else
            petInfos[Enumerable.Range(0, SacrificePet.Most).First(slot => !petInfos.ContainsKey(slot))] = new(carried, stored, depotIndex);

        Refill();
    }

    private void Refill()
    {
        _chosen.Clear();
        _chosen.AddRange(petInfos.Values);
        m_Ctrl.CangkuText.Text = $"{Text(TextId.PrivateDepotPage)}{m_curPage}/{Pages}";
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, m_curPage, Pages, isRing: true);
        _carriedRows.Show(SacrificePet.Fill([.. Shown.petInfos.Values.Where(Eligibility)], isStored: false, _chosen), stay: true);
        _storedRows.Show(SacrificePet.Fill([.. _stored.Where(Eligibility)], isStored: true, _chosen), stay: true);
        // Grey only when nothing is offered and nothing in sight could be; a click then tells why
        // through Sacrifice.
        m_Ctrl.btnXianJi.Node.SetGrey(petInfos.Count == 0 && !HasAny);
        foreach (var (i, slot) in m_Ctrl.selectItemCtrl.Index())
        {
            var shown = (UIItemCombinRightDownItemPetItemScreen)slot.screenBase!;
            // A slot is either empty, or holds a carried pet, or, when petInfo is null, a stored
            // one with its place in the depot.
            if (petInfos.GetValueOrDefault(i) is not { } pet)
                shown.InitScreen();
            else if (pet.petInfo != null)
                shown.Updata(pet.petInfo);
            else
                shown.Updata(pet.depotInfo!, pet.petDepotIndex);
        }

        // Pets can count for more than one unit: two that count 1 and 2 give 3.
        m_Ctrl.goodsNum.Text = $"{petInfos.Values.Sum(pet => KillPetNum(pet.Pet!))}";
    }

    private void Sacrifice()
    {
        if (killPet == null || petInfos.Count == 0)
        {
            // With eligible pets in sight the player is told to choose one, otherwise why none
            // fits.
            Tip(HasAny ? TextId.ChoosePetFirst : SacrificePets.WhyNone(killPet));
            return;
        }

        SacrificePets.AskToOffer(killPet, petInfos.Values, ShownRid);
    }

    private void KillPet()
    {
        // The offered pets are gone, so the slots are emptied before the redraw; the depot page is
        // then fetched anew, as some may have come from there.
        petInfos.Clear();
        Refill();
        AskForDepot();
    }
}

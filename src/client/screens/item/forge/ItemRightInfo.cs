/*
 * Describes the item that a recipe makes and starts the making. Selecting a recipe or item leads
 * to ShowInfo, which switches each section on or off by what the item's row contains and fills
 * those shown. The make button reads the chosen materials from the cells that CombineRecipe's page
 * hands over through OnGetCombinItem. It then checks them, has the player asked about precious
 * ones, and sends the request. Both the recipe and the cells must have arrived before the button
 * does anything.
 */
namespace Client;

public class ItemRightInfoCtrl : UISubCtrlBase
{
    public Label txtName, txtType;
    public ButtonBase btn;
    public ItemRightInfoPropertyCtrl propertyCtrl;
    public ItemRightInfoDataCtrl dataCtrl;
    public ItemRightInfoGemCtrl gemCtrl;
    public ItemRightInfoSkillsCtrl skillsCtrl;
    public ItemRightInfoCombineCtrl combineCtrl;
    public ItemRightInfoSetBonusCtrl setBonusCtrl;
    public ItemRightInfoSetPetCtrl setPetCtrl;
    public ItemRightInfoInfoCtrl infoCtrl;
    public ScrollView scrollRect;
    public Node arrows;
    [Optional] public Node? hint;
}

/// <summary>What a recipe makes, in sections, and the button that makes it.</summary>
public class ItemRightInfoScreen : Page<ItemRightInfoCtrl>
{
    private ExchangeItemDefine? exchangeItemDefine;
    /// <summary>
    /// Comes by event from the page with the materials once a recipe is shown there; until then it
    /// is null and the make button does nothing.
    /// </summary>
    private UIItemCombinRightItemInfoCtrlCtrl? uIItem;

    protected override void Open()
    {
        InitScreen();
        Now.On(EventManager.OnItemCombinSelect, OnItemCombinSelect);
        Now.On(EventManager.OnGetCombinItem, shown => uIItem = shown);
        Now.On(m_Ctrl.btn.Clicked, OnClickBtnCombin);
        Now.On(m_Ctrl.scrollRect.Moved, ShowArrows);
    }

    /// <summary>
    /// The state before a selection: the hint alone is visible, with no name, button or section.
    /// ShowInfo undoes this.
    /// </summary>
    public void InitScreen()
    {
        m_Ctrl.txtName.Text = m_Ctrl.txtType.Text = "";
        m_Ctrl.btn.SetActiveEx(false);
        m_Ctrl.arrows.Active = false;
        m_Ctrl.hint.SetActiveEx(true);
        foreach (var section in new UISubCtrlBase[]
        {
            m_Ctrl.propertyCtrl, m_Ctrl.dataCtrl, m_Ctrl.gemCtrl, m_Ctrl.skillsCtrl, m_Ctrl.combineCtrl, m_Ctrl.setBonusCtrl,
            m_Ctrl.setPetCtrl, m_Ctrl.infoCtrl,
        })
            section.SetActiveEx(false);
    }

    private void OnItemCombinSelect(long id, EUIItemCombinMode mode)
    {
        if (mode == EUIItemCombinMode.Combin)
            exchangeItemDefine = Common.m_Configs.GetExchangeItemByID(id);
        // In Combin mode the id is a recipe's and the item is its targetId; in other modes the id
        // is the item's own. Only a recipe can be made here, so only Combin shows the button.
        if (Common.m_Configs.GetItemByID(mode == EUIItemCombinMode.Combin ? exchangeItemDefine?.targetId ?? 0 : id) is { } made)
            ShowInfo(made, isShowButton: mode == EUIItemCombinMode.Combin);
    }

    public void ShowInfo(ItemDefine row, bool isShowButton)
    {
        var isEquipment = DataManager.Instance.GetItemBig((int)row.ID) == DataManager.EItemBigType.Equip;
        m_Ctrl.hint.SetActiveEx(false);
        UITool.ShowItemName(m_Ctrl.txtName, row);
        m_Ctrl.txtType.Text = isEquipment ? $"{StringUtil.GetEquip(row.ID)} {UITool.LevelToWear(row, Shown)}" : "";
        m_Ctrl.btn.SetActiveEx(isShowButton);

        if (Section(m_Ctrl.propertyCtrl, row.earth + row.water + row.fire + row.wind > 0))
            m_Ctrl.propertyCtrl.Use<ItemRightInfoPropertyScreen>().Updata(row);
        if (Section(m_Ctrl.dataCtrl, ItemRightInfoDataScreen.HasData(row)))
            m_Ctrl.dataCtrl.Use<ItemRightInfoDataScreen>().Updata(row);
        // The first number is the holes still to be opened, the second those open from the start:
        // 5 holes with 2 open give 3 and 2.
        if (Section(m_Ctrl.gemCtrl, isEquipment && row.Holes > 0))
            m_Ctrl.gemCtrl.Use<ItemRightInfoGemScreen>().Updata(row.Holes - row.OpenHoles, row.OpenHoles);
        if (Section(m_Ctrl.skillsCtrl, isEquipment && row.skill.Count > 0))
            m_Ctrl.skillsCtrl.Use<ItemRightInfoSkillsScreen>().Updata(row.skill);
        if (Section(m_Ctrl.combineCtrl, isEquipment && row.suitCode >= 1))
            m_Ctrl.combineCtrl.Use<ItemRightInfoCombineScreen>().Updata(row.suitCode);
        if (Section(m_Ctrl.setBonusCtrl, isEquipment && row.suitCode >= 1))
            m_Ctrl.setBonusCtrl.Use<ItemRightInfoSetBonusScreen>().Updata(row.suitCode);
        if (Section(m_Ctrl.setPetCtrl, row.petEquipLimit.Count > 0))
            m_Ctrl.setPetCtrl.Use<ItemRightInfoSetPetScreen>().Updata(row.petEquipLimit);
        Section(m_Ctrl.infoCtrl, true);
        m_Ctrl.infoCtrl.Use<ItemRightInfoInfoScreen>().Updata(row.ID);
        // The sections have just changed the height, so the layout is settled before the scroll
        // position is set.
        Layout.Settle(m_Ctrl.Node);
        // A Y of 1 is the top and 0 the end. The arrows are then set by hand for this position
        // instead of relying on a Moved event.
        m_Ctrl.scrollRect.Position = new(0, 1);
        ShowArrows(m_Ctrl.scrollRect.Position);

        static bool Section(UISubCtrlBase section, bool isShown)
        {
            section.SetActiveEx(isShown);
            return isShown;
        }
    }

    /// <summary>More lies below until the end is in view.</summary>
    private void ShowArrows(Vector2 position) => m_Ctrl.arrows.Active = position.Length() > 0.00001f && position.Y > 0;

    private void OnClickBtnCombin()
    {
        if (uIItem == null || exchangeItemDefine == null)
            return;
        // Reads the materials from the cells, so what is checked and sent is what the player sees.
        // Cells without controls are left out.
        var materials = uIItem.reuseLayout.subScreenList.OfType<UIItemCombinRightItemScreen>().Where(cell => cell.ctrl != null)
            .Select(cell => cell.Row).ToList();
        // Asked first: a place that could still be filled is the player's to fill, and only after
        // that is a missing pet worth reporting.
        if (materials.Exists(material => Is(material, UIItemCombinRightItemScreen.EShowMode.Selectable)))
        {
            Tip(TextId.PutMaterialsInFirst);
            return;
        }

        // Select means that no fitting pet is left. The tip gives the pet's name, how many places
        // share that need, and where to find it.
        if (materials.Find(material => material.IsPet && Is(material, UIItemCombinRightItemScreen.EShowMode.Select)) is { } missing)
        {
            Tip(TextId.TicketAndItsSource, missing.PetName, materials.Count(material => material.Need == missing.Need),
                DataManager.Instance.TellPetHome(missing.Species));
            return;
        }

        List<ItemInfo> items = [.. materials.Select(material => material.Chosen).OfType<ItemInfo>()];
        List<PetInfo> pets = [.. materials.Select(material => material.Chosen).OfType<PetInfo>()];
        // Kept in locals because the questions below are answered later, when another recipe may
        // be selected. The request then still goes out for the one that was asked about.
        var (recipe, role) = (exchangeItemDefine, Shown);
        // The questions come one after the other: about the pets if there are any, then about the
        // equipment, and Send runs only after the last has been agreed to.
        if (pets.Count == 0)
            GivenPieces.Give(items, role.roleAttr.rid, Send);
        else
            Recipe.AskToGive(pets, recipe, role, () => GivenPieces.Give(items, role.roleAttr.rid, Send), () => recipe.rate / 10);

        static bool Is(CombineMaterial material, UIItemCombinRightItemScreen.EShowMode mode) =>
            UIItemCombinRightItemScreen.ModeOf(material) == mode;

        // Runs after the questions, so the indexes are looked up at the moment of sending and not
        // at the click.
        void Send() => ClientSendProtocolMsg.SendNewExchangeItem(recipe.ID,
            [.. items.Select(item => new itemIndexListInfo
            {
                itemId = item.itemId,
                itemIndex = NetDataManager.Instance.GetItemIndex(item),
            })],
            [.. pets.Select(pet => new petIndexListInfo { petIndex = NetDataManager.Instance.GetPetIndex(pet) })], null, role.roleAttr.rid);
    }
}

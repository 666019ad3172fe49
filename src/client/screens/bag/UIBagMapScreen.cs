/*
 * Lists recipes in foldable groups and shows the chosen one with its details and the number owned.
 * A choice travels through EventManager.OnSelectBagItem: the entry's button broadcasts its row,
 * and the page's handler remembers it, moves the mark and fills the details. ShowAgain sends the
 * remembered row round the same way, which is how a change of role, new item data or a finished
 * composition brings the count up to date. The list asks for its cells through callbacks that are
 * set in Open and dropped when the page closes.
 */
namespace Client;

public record UIBagMapScreenParameter(Role role) : RoleParameter(role);

public class UIBagMapCtrl : UISubCtrlBase
{
    public FoldReuseLayout reuseLayout;
    public Label txtTitle, txtDes, txtNum;
    public Image imgIcon;
    public ButtonBase btnCombin;
    public Node detailsGo, arrows;
    public ItemRightInfoDataCtrl dataCtrl;
    public ItemRightInfoSkillsCtrl skillsCtrl;
    public ItemRightInfoInfoCtrl infoCtrl;

    public ScrollView? scrollRect => reuseLayout.scrollRect;
}

/// <summary>The book of things that can be made, by groups, with what is known of the chosen one.</summary>
public class UIBagMapScreen : Page<UIBagMapCtrl, UIBagMapScreenParameter>
{
    private const float InfoDelay = 0.2f;

    /// <summary>
    /// Rows with isMain of 0 or less are no groups; the others stand in its order, so values 3, 0,
    /// 1 give the rows of 1 and 3.
    /// </summary>
    private readonly List<ItemBookDefine> itemBookList =
        [.. Common.m_Configs.ItemBook.Where(row => row.isMain > 0).OrderBy(row => row.isMain)];
    /// <summary>
    /// Holds the delayed showing of the info block apart from Now, so that a new choice can end it
    /// without ending the page's other handlers.
    /// </summary>
    private readonly Scope _info = new();

    private ItemBookDefine? itemBookDefine;

    protected override void Open()
    {
        (Shown, itemBookDefine) = (m_Param!.role, null);
        Now.On(EventManager.OnSelectBagItem, OnSelectBagItem);
        Now.OnShown(EventManager.OnItemInfo, ShowAgain);
        Now.Answer<Item_Compose.response>(_ => ShowAgain());
        Now.On(m_Ctrl.btnCombin.Clicked, OnClickBtnCombin);
        Now.On(m_Ctrl.scrollRect!.Moved, OnValueChanged);
        Now.Own(_info.End);
        // Stays hidden until a recipe is chosen whose item is known.
        m_Ctrl.detailsGo.Active = false;

        var list = m_Ctrl.reuseLayout;
        (list.cellScreenBase, list.subCellScreenBase) = (typeof(UIBagMapItemScreen), typeof(UIBagMapSubItemScreen));
        list.onUpdateCell = (cell, group) => ((UIBagMapItemScreen)cell).UpdateItem(itemBookList[group], () =>
        {
            // Folding changes the length of the list without a scroll, so the arrows have to be
            // worked out again afterwards.
            list.ChangeCell(group);
            OnValueChanged(m_Ctrl.scrollRect!.Position);
        }, () => list.IsCellFold(group));
        // Before the first choice the chosen ID is null, which equals no entry, so no cell is
        // marked.
        list.onUpdateSubCell =
            (cell, group, entry) => ((UIBagMapSubItemScreen)cell).UpdateItem(itemBookList[group].itemList[entry], itemBookDefine?.ID);
        // Both callbacks hold on to this page, while the list belongs to the control.
        Now.Own(() => (list.onUpdateCell, list.onUpdateSubCell) = (null, null));
        // One count for each group, in the order of itemBookList, because the callbacks use the
        // group number as an index into it. Both counts must stand before Rebuild.
        list.subCellCount = [.. itemBookList.Select(group => group.itemList.Count)];
        list.cellCount = itemBookList.Count;
        list.Rebuild();
        // Unfolds the first group at the start, provided there is one and it has entries.
        if (itemBookList is [{ itemList.Count: > 0 }, ..])
        {
            list.ChangeCell(0);
            list.Rebuild(isMandatory: false);
        }

        OnValueChanged(m_Ctrl.scrollRect.Position);
    }

    public void SetRole(Role shown)
    {
        Shown = shown;
        ShowAgain();
    }

    private void ShowAgain()
    {
        if (itemBookDefine != null)
            EventManager.OnSelectBagItem.BroadcastMessage(itemBookDefine.ID, itemBookDefine);
    }

    private void OnSelectBagItem(long itemId, ItemBookDefine chosen)
    {
        // Stored before the cells are marked: those out of view are not reached below and take
        // their mark from this field when the list fills them.
        itemBookDefine = chosen;
        foreach (var cell in m_Ctrl.reuseLayout.SubCellsInView<UIBagMapSubItemScreen>())
            cell.SetSelect(cell.id == itemId);
        // For an item the tables don't know, the choice and the marks have changed by now and the
        // details are left as they were.
        if (Common.m_Configs.GetItemByID(chosen.itemId) is not { } made)
            return;

        m_Ctrl.detailsGo.Active = true;
        m_Ctrl.txtTitle.Text = DataManager.Instance.GetItemNameById(made.ID);
        m_Ctrl.txtDes.Text = DataManager.Instance.GetItemDes(made.ID, hasName: false);
        m_Ctrl.txtNum.Text = Text(TextId.Owned, Shown.Belongings.CountOf(made.ID, Aim.Show));
        UITool.ShowInCell(m_Ctrl.imgIcon, made);
        m_Ctrl.dataCtrl.SetActiveEx(ItemRightInfoDataScreen.HasData(made));
        if (ItemRightInfoDataScreen.HasData(made))
            m_Ctrl.dataCtrl.Use<ItemRightInfoDataScreen>().Updata(made);
        m_Ctrl.skillsCtrl.SetActiveEx(made.skill.Count > 0);
        if (made.skill.Count > 0)
            m_Ctrl.skillsCtrl.Use<ItemRightInfoSkillsScreen>().Updata(made.skill);

        // Shown once its lines are measured.
        m_Ctrl.infoCtrl.Use<ItemRightInfoInfoScreen>().Updata(made.ID);
        m_Ctrl.infoCtrl.SetActiveEx(false);
        // Ends the wait begun by an earlier choice; otherwise that one could show the block too
        // early, or for an item without a story.
        _info.End();
        if (UITool.Describe(made).Story.Length > 0)
            _info.Own(Scheduler.DaleyScheduler(InfoDelay, () => m_Ctrl.infoCtrl.SetActiveEx(true)));
    }

    private void OnClickBtnCombin()
    {
        if (itemBookDefine is { } recipe)
            GameUIManager.Instance.OpenUI<UITipsItemSynthesisScreen>(new UITipsItemSynthesisScreenParameter((int)recipe.itemId, false,
                Shown,
                recipe.ID), isAsycLoad: true);
    }

    /// <summary>More lies below until the end is in view.</summary>
    private void OnValueChanged(Vector2 position) => m_Ctrl.arrows.Active = position.Length() > 0.00001f && position.Y > 0;
}

public class UIBagMapItemCtrl : UISubCtrlBase { public Image imgIcon, imgArrow; public ButtonBase btn; public Label txtName, txtNum; }

/// <summary>The head of a group, which folds it in and out.</summary>
public class UIBagMapItemScreen : Sub<UIBagMapItemCtrl>
{
    public void UpdateItem(ItemBookDefine group, Action fold, Func<bool> isOpen)
    {
        // Cells are filled again for other groups. Without this the button would keep the earlier
        // group's handler and fold that one too.
        Now.End();
        Now.Folds(m_Ctrl.btn, m_Ctrl.imgArrow, fold, isOpen);
        // An item that is not found gives image 0.
        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(group.itemId)?.imageId ?? 0);
        m_Ctrl.txtName.Text = Text(group.name);
        m_Ctrl.txtNum.Text = $"{group.itemList.Count}";
    }
}

public class UIBagMapSubItemCtrl : UISubCtrlBase { public Image imgSelect; public ButtonBase btn; public UICommonItemCtrl commonItemCtrl; }

public class UIBagMapSubItemScreen : Sub<UIBagMapSubItemCtrl>
{
    public long id { get; private set; }

    public void UpdateItem(long entry, long? chosen)
    {
        // Drops the click handler of the entry this cell showed before.
        Now.End();
        id = entry;
        SetSelect(id == chosen);
        var itemBookSubDef = Common.m_Configs.GetItemBookByID(id);
        m_Ctrl.commonItemCtrl.SetActiveEx(itemBookSubDef != null);
        // An id without a row leaves an empty cell whose button does nothing, since the handler is
        // added further down.
        if (itemBookSubDef == null)
            return;
        m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>().UpdateItemById(itemBookSubDef.itemId, 0, -1);
        // The cell does not mark itself; the page hears the broadcast and sets the marks of the
        // cells in view, this one included.
        Now.On(m_Ctrl.btn.Clicked, () => EventManager.OnSelectBagItem.BroadcastMessage(id, itemBookSubDef));
    }

    public void SetSelect(bool isChosen) => m_Ctrl.imgSelect.SetActiveEx(isChosen);
}

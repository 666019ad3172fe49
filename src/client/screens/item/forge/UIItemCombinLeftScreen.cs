/*
 * Fills the left side of the forge, where the player picks a mode, a type and a recipe. A mode tab
 * leads to SetMode and a type tab to SetType, which loads the groups of that pair, preselects a
 * recipe and rebuilds the folding list. The choice then goes out through OnItemCombinSelect, sent
 * by ShowChosen for a preselected recipe and by the cell itself for a clicked one. The Pet and
 * Item modes have no groups and show a flat list of offerings instead. Most methods read curMode,
 * curType, list and _chosen, so these must be set before the layout is rebuilt.
 */
namespace Client;

public record UIItemCombinLeftScreenParam(EUIItemCombinType combinType) : ScreenParameter;

public class UIItemCombinLeftCtrl : UISubCtrlBase
{
    public NewTab togCombin, togRefining, togPet, togItem;
    public UIItemCombinTab tabEquip, tabItem, tabGem, tabPet;
    public FoldReuseLayout reuseLayout;
    public List<Node> combin = [];
    public Node petItem;
    public ReuseLayout petItemLayout;
}

/// <summary>The recipe that the player has looked at last, for each kind of things to make or refine.</summary>
internal sealed class ForgeHabits : MultiSingleton
{
    /// <summary>
    /// Written when a recipe is clicked, not when one is preselected. It is kept outside the page,
    /// so the choice outlasts a change of tab.
    /// </summary>
    public readonly Dictionary<(EUIItemCombinMode Mode, EUIItemCombinType Type), int> Recipes = [];
}

/// <summary>Chooses what to do, and the recipe for it.</summary>
public class UIItemCombinLeftScreen : Page<UIItemCombinLeftCtrl, UIItemCombinLeftScreenParam>
{
    /// <summary>The pieces of a set can be worn one level after the other.</summary>
    private const int LevelsPerSet = 10;

    private EUIItemCombinMode curMode;
    /// <summary>
    /// curType is the type on display, _wanted the one the player asked for. They differ while the
    /// wanted type has no recipes in the current mode.
    /// </summary>
    private EUIItemCombinType curType, _wanted;
    private List<ExchangeItemManageDefine> list = [];
    /// <summary>
    /// Indexes into list and into the recipes of that group. A Group of -1 means that nothing is
    /// chosen, and ShowChosen then sends nothing.
    /// </summary>
    private (int Group, int Entry) _chosen;
    private Rows<SacrificeRecipe> _offerings;

    /// <summary>
    /// The order matters: when the wanted type has no recipes, the first one here that has some
    /// takes its place.
    /// </summary>
    private (UIItemCombinTab Tab, EUIItemCombinType Type)[] Types =>
    [
        (m_Ctrl.tabEquip, EUIItemCombinType.Equip), (m_Ctrl.tabGem, EUIItemCombinType.Gem), (m_Ctrl.tabItem, EUIItemCombinType.Item),
        (m_Ctrl.tabPet, EUIItemCombinType.Pet),
    ];

    protected override void Open()
    {
        curMode = EUIItemCombinMode.Combin;
        curType = _wanted = EUIItemCombinType.None;
        list = [];
        m_Ctrl.reuseLayout.cellScreenBase = typeof(UIItemCombinItemScreen);
        m_Ctrl.reuseLayout.subCellScreenBase = typeof(UIItemCombinSubItemScreen);
        m_Ctrl.reuseLayout.onUpdateCell = (cell, group) =>
            ((UIItemCombinItemScreen)cell)
                .UpdateScreen(list[group], () => m_Ctrl.reuseLayout.ChangeCell(group), () => m_Ctrl.reuseLayout.IsCellFold(group));
        m_Ctrl.reuseLayout.onUpdateSubCell = (cell, group, entry) => OnUpdateSubItem((UIItemCombinSubItemScreen)cell, group, entry);
        // The callbacks capture this page and its list, so the layout must let go of them when the
        // page ends.
        Now.Own(() => (m_Ctrl.reuseLayout.onUpdateCell, m_Ctrl.reuseLayout.onUpdateSubCell) = (null, null));
        _offerings = UIItemCombinLeftPetItemItemScreen.ListIn(Now, m_Ctrl.petItemLayout);
        // Runs while _wanted is still None, so it only shows or hides the type tabs and selects
        // none of them.
        SetLeftStage(EUIItemCombinMode.Combin);

        foreach (var (tab, mode) in new[]
        {
            (m_Ctrl.togCombin, EUIItemCombinMode.Combin), (m_Ctrl.togItem, EUIItemCombinMode.Item), (m_Ctrl.togPet, EUIItemCombinMode.Pet),
            (m_Ctrl.togRefining, EUIItemCombinMode.Refining),
        })
        {
            // Set before the handler is attached, so the starting mode isn't announced as a
            // change.
            tab.isOn = mode == curMode;
            Now.WhenOn(tab.onValueChanged, () => SetMode(mode));
        }

        foreach (var (tab, type) in Types)
        {
            Now.WhenOn(tab.onValueChanged, () =>
            {
                _wanted = type;
                SetType(type);
                ShowChosen();
            });
            // Set after the handler is attached, unlike the mode tabs: turning the tab on is what
            // loads the first list and sends the first recipe.
            tab.isOn = m_Param?.combinType == type;
        }
    }

    /// <summary>
    /// Sets curMode first, because GroupsOf and RecipesOf depend on it. The mode is broadcast
    /// before the recipe, since the right side sets up its recipe pages anew on that broadcast and
    /// would otherwise lose the choice.
    /// </summary>
    private void SetMode(EUIItemCombinMode mode)
    {
        if (mode == curMode)
            return;
        curMode = mode;
        SetLeftStage(mode);
        SetType(curType);
        EventManager.OnClickCombinMode.BroadcastMessage(mode);
        if (mode is not (EUIItemCombinMode.Pet or EUIItemCombinMode.Item))
        {
            ShowChosen();
            return;
        }

        var rows = Common.m_Configs;
        _offerings.Show(mode == EUIItemCombinMode.Pet ? [.. rows.KillPet.Select(recipe => new SacrificeRecipe(null, recipe))]
            : [.. rows.KillItem.Select(recipe => new SacrificeRecipe(recipe, null))]);
        // An empty table leaves no first row to pick.
        if (m_Ctrl.petItemLayout.cellCount > 0)
            _offerings.Pick(0);
    }

    private void SetLeftStage(EUIItemCombinMode mode)
    {
        var hasGroups = mode is EUIItemCombinMode.Combin or EUIItemCombinMode.Refining;
        m_Ctrl.combin.ForEach(part => part.Active = hasGroups);
        m_Ctrl.petItem.Active = !hasGroups;
        if (hasGroups)
            ShowTypes();
    }

    /// <summary>Kinds without a recipe have no tab. Once they have some again, whoever was there is back.</summary>
    private void ShowTypes()
    {
        foreach (var (tab, type) in Types)
            tab.SetActiveEx(GroupsOf(type).Count > 0);
        // Turning on a substitute tab runs its handler, which overwrites _wanted, so the wish is
        // saved here and put back at the end. If Gem is wanted and the new mode has only Equip
        // recipes, Equip is shown while _wanted stays Gem, and a mode with Gem recipes returns to
        // Gem.
        var wanted = _wanted;
        if (wanted == EUIItemCombinType.None)
            return;
        // False sorts before true, so the wanted type comes first if it has recipes, and the
        // others keep the order of Types. With no type left the default has a null Tab, and
        // nothing is switched.
        var next = Types.Where(other => GroupsOf(other.Type).Count > 0).OrderBy(other => other.Type != wanted).FirstOrDefault();
        if (next.Tab is { } shown && next.Type != curType)
            shown.isOn = true;
        _wanted = wanted;
    }

    private List<ExchangeItemManageDefine> GroupsOf(EUIItemCombinType type) =>
        DataManager.Instance.GetExchangeItemManageByGroup((int)curMode, (int)type);

    /// <summary>
    /// Loads the groups of a type and preselects a recipe without announcing it; callers do that
    /// with ShowChosen. In the modes without groups it only notes the type.
    /// </summary>
    private void SetType(EUIItemCombinType type)
    {
        curType = type;
        if (curMode is not (EUIItemCombinMode.Combin or EUIItemCombinMode.Refining))
            return;
        list = GroupsOf(type);
        // Cleared before the rebuild, because the old indexes may not exist in the new list. It
        // stays cleared if there is nothing to choose.
        _chosen = (-1, -1);
        m_Ctrl.reuseLayout.subCellCount = [.. list.Select(group => RecipesOf(group).Count)];
        m_Ctrl.reuseLayout.cellCount = list.Count;
        m_Ctrl.reuseLayout.Rebuild();
        if (list.Count == 0 || RecipesOf(list[0]).Count == 0)
            return;
        _chosen = LastOrFitting();
        // Opens the group of the chosen recipe; the rebuild after it draws the cells with the new
        // selection.
        m_Ctrl.reuseLayout.ChangeCell(_chosen.Group);
        m_Ctrl.reuseLayout.Rebuild(isMandatory: false);
    }

    /// <summary>Who hasn't chosen yet finds the best that the role shown can wear.</summary>
    private (int Group, int Entry) LastOrFitting()
    {
        // Gives 0 if nothing is remembered, which leads on to the choice by level as long as no
        // group contains 0.
        var last = Singleton<ForgeHabits>.Instance.Recipes.GetValueOrDefault((curMode, curType));
        if (list.FindIndex(group => RecipesOf(group).Contains(last)) is >= 0 and var at)
            return (at, RecipesOf(list[at]).IndexOf(last));
        // Rates each group by the level of what its first recipe makes, in steps of ten; an
        // unknown item counts as 0. With levels 1, 10, 20 and 30 the sets are 0, 1, 2 and 3, and a
        // role of level 25 gets the third group.
        var sets = list.ConvertAll(group =>
            (Common.m_Configs.GetItemByID(curMode.Makes(RecipesOf(group).FirstOrDefault()))?.level ?? 0) / LevelsPerSet);
        var best = sets.Where(level => level <= Shown.roleAttr.level / LevelsPerSet).DefaultIfEmpty().Max();
        // If every set is too high, best is 0 and IndexOf may give -1, which becomes the first
        // group. Among equal sets the first wins.
        return (Math.Max(0, sets.IndexOf(best)), 0);
    }

    private void ShowChosen()
    {
        if (_chosen.Group >= 0)
            EventManager.OnItemCombinSelect.BroadcastMessage(RecipesOf(list[_chosen.Group])[_chosen.Entry], curMode);
    }

    /// <summary>
    /// Refining lists the items themselves, the other modes list ids of exchange recipes.
    /// CombinModes.Makes relies on the same distinction.
    /// </summary>
    private List<int> RecipesOf(ExchangeItemManageDefine group) =>
        curMode == EUIItemCombinMode.Refining ? group.itemMake : group.exchangeId;

    private void OnUpdateSubItem(UIItemCombinSubItemScreen cell, int group, int entry) =>
        cell.UpdateScreen(RecipesOf(list[group])[entry], curMode, _chosen == (group, entry), () =>
        {
            // Only cells in view need their mark changed here; the others get it from _chosen when
            // they are drawn.
            foreach (var other in m_Ctrl.reuseLayout.SubCellsInView<UIItemCombinSubItemScreen>())
                other.SetSelect(other == cell);
            _chosen = (group, entry);
            Singleton<ForgeHabits>.Instance.Recipes[(curMode, curType)] = RecipesOf(list[group])[entry];
        });
}

public class UIItemCombinItemCtrl : UISubCtrlBase { public ButtonBase btn; public Image imgArrow; public Label txt; }

/// <summary>The head of a group of recipes, which folds it in and out.</summary>
public class UIItemCombinItemScreen : Sub<UIItemCombinItemCtrl>
{
    public void UpdateScreen(ExchangeItemManageDefine group, Action fold, Func<bool> isOpen)
    {
        // Cells are reused for other groups, so the handlers of the previous one must end first.
        Now.End();
        m_Ctrl.txt.Text = DataManager.Instance.GetExchangeItemMangeGroupName((int)group.ID);
        Now.Folds(m_Ctrl.btn, m_Ctrl.imgArrow, fold, isOpen);
    }
}

public class UIItemCombinSubItemCtrl : UISubCtrlBase { public Image imgIcon, imgSelect; public Label txt; public ButtonBase btn; }

/// <summary>A recipe, shown as what it makes.</summary>
public class UIItemCombinSubItemScreen : Sub<UIItemCombinSubItemCtrl>
{
    public void UpdateScreen(long id, EUIItemCombinMode mode, bool isChosen, Action choose)
    {
        Now.End();
        SetSelect(isChosen);
        if (Common.m_Configs.GetItemByID(mode.Makes(id)) is { } row)
        {
            m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(row.imageId);
            UITool.SetImageSize(m_Ctrl.imgIcon, EImageSizeType.MatchWidthAdaptive, new(40, 40));
            UITool.ShowItemName(m_Ctrl.txt, row);
        }

        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            // Runs first, so that the selection and the remembered recipe are up to date when
            // listeners hear of the choice.
            choose();
            EventManager.OnItemCombinSelect.BroadcastMessage(id, mode);
        });
    }

    public void SetSelect(bool isChosen) => m_Ctrl.imgSelect.SetActiveEx(isChosen);
}

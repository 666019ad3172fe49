/*
 * Shows the two ways to get the kind chosen in the handbook: catching it with an item, or making
 * it by a recipe. A kind comes in through the OnClickPetItem event or is replayed by SetRole, and
 * is kept in MonsterDefine and PetData. ShowTabs then finds the recipe and decides which tabs can
 * be opened, and ShowNeeds fills both panels. The OnClickLevel event only decides the tabs anew.
 * The role has to be set before needs are shown, as the counts are read from its belongings.
 */
namespace Client;

public class UIPetMapGetPetCtrl : UISubCtrlBase
{
    public ButtonBase tab1, tab2, btnArrest, btnBuy, btnExchange;
    public Image tabImg, tab2Img, arrestIcon;
    public Node noPet, arrest, synthesis, notArrest, notsynthesis;
    [Optional] public Label? arrestText, arrestText1;
    public Label success;
    public ReuseLayout reuseLayout;
    public UICommonItemCtrl commonItemCtrl;
}

/// <summary>Beside the handbook: catch the chosen pet with a thing that calls it, or make one of materials.</summary>
public class UIPetMapGetPetScreen : Page<UIPetMapGetPetCtrl>
{
    private const int Nothing = 0, Catching = 1, Making = 2;

    public Role role;
    public MonsterDefine? MonsterDefine;
    public PetDataDefine? PetData;
    public int m_makeScId;
    public List<requireInfo> requireInfos = [];

    protected override void Open()
    {
        SelectTab(Nothing);
        m_Ctrl.reuseLayout.cellScreenBase = typeof(UIPetSynthesisItemScreen);
        // The list is read when a cell is drawn, not when this is bound, so cells follow the list
        // that ShowNeeds puts in its place.
        m_Ctrl.reuseLayout.onUpdateCell = (cell, i) => ((UIPetSynthesisItemScreen)cell).UpdataItem(requireInfos[i]);
        Now.On(EventManager.OnClickPetItem, (kind, group, _) => OnClickPetItem(kind, group));
        Now.On(EventManager.OnClickLevel, OnClickLevel);
        // PetData and MonsterDefine are set together, so testing the one covers both.
        Now.OnOwned(() =>
        {
            if (PetData != null)
                ShowNeeds();
        });
        Now.Answer<Item_NewExchangeItem.response>(answer =>
            Recipe.TellFault(answer, Common.m_Configs.GetExchangeItemByID(m_makeScId), role));
        Now.Answer<Item_oneKeyBuyItem.response>(_ => ShowCatching());
        Now.On(m_Ctrl.tab1.Clicked, () => SelectTab(Catching));
        Now.On(m_Ctrl.tab2.Clicked, () => SelectTab(Making));
        Now.On(m_Ctrl.btnArrest.Clicked, () =>
        {
            if (PetCatching.CatchOf(PetData!, MonsterDefine!) is { } needed && PetCatching.MayCatch(needed, role))
                ClientSendProtocolMsg.SendCatchPetByBook(MonsterDefine!.ID, role.roleAttr.rid);
        });
        Now.On(m_Ctrl.btnBuy.Clicked, () =>
        {
            if (PetData != null && PetCatching.CatchOf(PetData, MonsterDefine!) is { } needed)
                PetCatching.AskToBuy(needed.itemId, role);
        });
        Now.On(m_Ctrl.btnExchange.Clicked, () => UIPetSynthesisScreen.AskToMake(m_makeScId, role));
    }

    /// <summary>
    /// Replays the kept kind so that the counts are those of the new role; before a first choice it
    /// only closes the tabs.
    /// </summary>
    public void SetRole(Role role)
    {
        this.role = role;
        OnClickPetItem(MonsterDefine, PetData);
    }

    /// <summary>
    /// Exactly one of noPet, arrest and synthesis is shown for each of the three values, and the
    /// tab images follow the panel.
    /// </summary>
    private void SelectTab(int tab)
    {
        m_Ctrl.noPet.SetActiveEx(tab == Nothing);
        m_Ctrl.arrest.SetActiveEx(tab == Catching);
        m_Ctrl.tabImg.SetActiveEx(tab == Catching);
        m_Ctrl.synthesis.SetActiveEx(tab == Making);
        m_Ctrl.tab2Img.SetActiveEx(tab == Making);
    }

    private void OnClickPetItem(MonsterDefine? kind, PetDataDefine? group)
    {
        SelectTab(Nothing);
        if (kind == null || group == null)
            return;
        (MonsterDefine, PetData) = (kind, group);
        // ShowTabs has to come first, because it sets m_makeScId, from which ShowNeeds looks up
        // the recipe.
        ShowTabs(isFirstStar: true);
        ShowNeeds();
    }

    private void OnClickLevel(int star)
    {
        // Stars 2 to 5 offer neither way, while 0, 1 and 6 count as a first star: 3 hides both
        // tabs, 6 leaves them to what the kind allows.
        if (PetData != null)
            ShowTabs(star is < 2 or > 5);
    }

    private void ShowTabs(bool isFirstStar)
    {
        SelectTab(Nothing);
        // Looked up whatever the star is, since the material list depends on it too; only a number
        // above 0 counts as a recipe.
        m_makeScId = PetCatching.RecipeOf(PetData!, MonsterDefine!);
        var (canCatch, canMake) = (isFirstStar && PetCatching.CanCatch(PetData!, MonsterDefine!), isFirstStar && m_makeScId > 0);
        m_Ctrl.tab1.SetActiveEx(canCatch);
        m_Ctrl.notArrest.SetActiveEx(!canCatch);
        m_Ctrl.tab2.SetActiveEx(canMake);
        m_Ctrl.notsynthesis.SetActiveEx(!canMake);
    }

    private void ShowNeeds()
    {
        ShowCatching();
        var recipe = m_makeScId > 0 ? Common.m_Configs.GetExchangeItemByID(m_makeScId) : null;
        // The new list must be in place before the count is set and the layout rebuilt, or cells
        // would index into the former list.
        requireInfos = recipe == null ? [] : role.Belongings.NeedsOf(recipe);
        m_Ctrl.reuseLayout.cellCount = requireInfos.Count;
        m_Ctrl.reuseLayout.Rebuild();
        if (recipe == null)
            return;
        // The rate counts in tenths of a percent, so 850 reads 85%.
        m_Ctrl.success.Text = $"{recipe.rate / 10}%";
        m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(Common.m_Configs.GetItemByID(recipe.targetId), 0, -1, true);
    }

    private void ShowCatching()
    {
        if (PetData == null || PetCatching.CatchOf(PetData, MonsterDefine!) is not { } needed
            || Common.m_Configs.GetItemByID(needed.itemId) is not { } item)
            return;
        m_Ctrl.arrestIcon.Sprite = UITool.GetItemSprite(item.imageId);
        m_Ctrl.btnBuy.SetActiveEx(DataManager.Instance.GetOneKeyBuyInfo(item.ID).Count > 0);
        // Both labels are optional; a view that lacks either still gets the icon and the buy
        // button set above.
        if (m_Ctrl.arrestText is not { } name || m_Ctrl.arrestText1 is not { } count)
            return;
        var owned = Singleton<ItemLogic>.Instance.GetItemCount(item.ID, role.roleAttr.rid);
        name.Text = DataManager.Instance.GetItemNameById(item.ID);
        // Red marks too few and green enough: 2 of 3 needed gives a red 2, 3 of 3 a green 3.
        count.Text = $"<color={(owned < needed.itemNum ? "#ff0000" : "#36ff00")}>{owned}</color>/{needed.itemNum}";
    }
}

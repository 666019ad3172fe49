/*
 * Lists the gems in a role's bag and broadcasts the chosen one as OnSelectGem. Open makes the list
 * and UpdateScreen fills it, so Open must have run first. The cell class also supplies the list:
 * ListIn ties picks to the event, and HeldBy filters and sorts a role's items by the condition it
 * is given.
 */
namespace Client;

public record UIItemEquipRightScreenParam(long itemId, long itemIndex, Role role) : RoleParameter(role);

public class UIItemEquipRightCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Node noGem;
    [Optional] public ButtonBase? getGem;
}

/// <summary>The gems in a role's bag, for a free hole.</summary>
public class UIItemEquipRightScreen : Page<UIItemEquipRightCtrl, UIItemEquipRightScreenParam>
{
    private Rows<ItemSet> _gems;

    protected override void Open()
    {
        m_Ctrl.getGem.SetActiveEx(false);
        _gems = UIItemGemItemScreen.ListIn(Now, m_Ctrl.reuseLayout);
        // Keeps noGem right when the belongings change, not just after the first fill.
        Now.OnOwned(ShowWhetherAny);
    }

    public void UpdateScreen()
    {
        // Passed as a function, so that the list can be read again later.
        _gems.Follow(() => UIItemGemItemScreen.HeldBy(m_Param!.role, IsGem));
        ShowWhetherAny();
        // Picks the first gem, so that whoever hears OnSelectGem has one to show at once.
        if (_gems.All.Count > 0)
            _gems.Pick(0);
    }

    private void ShowWhetherAny() => m_Ctrl.noGem.Active = _gems.All.Count == 0;

    /// <summary>
    /// An item without a config row has no type and so isn't taken for a gem.
    /// </summary>
    private static bool IsGem(ItemInfo item) =>
        item.itemStorge == (long)ItemStorge.BAG && Common.m_Configs.GetItemByID(item.itemId)?.type == (int)ItemType.GEM;
}

public class UIItemGemItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Image imgSelect; public ButtonBase btn; }

/// <summary>A gem or stone in a list to choose from. The choice is told to all who show one.</summary>
public class UIItemGemItemScreen : Cell<UIItemGemItemCtrl, ItemSet>
{
    public static Rows<ItemSet> ListIn(Scope now, ReuseLayout list)
    {
        // Rows are told apart by itemIndex, as two gems can share an itemId.
        var gems = new Rows<ItemSet>(now, list, typeof(UIItemGemItemScreen), gem => gem.itemIndex);
        gems.Picked += (gem, _) => EventManager.OnSelectGem.BroadcastMessage(gem.itemId, gem.itemIndex, gem.itemInfo);
        return gems;
    }

    /// <summary>They look alike: of each kind the strongest comes first, and what is locked comes last.</summary>
    public static IEnumerable<ItemSet> HeldBy(Role role, Func<ItemInfo, bool> fits) => role.itemInfos.Where(held => fits(held.Value))
        .OrderBy(held => held.Value.itemLock).ThenBy(held => held.Value.itemId)
        .ThenByDescending(held => PetFour.Of([held.Value]).Worth)
        .Select(held => new ItemSet(held.Value.itemId, held.Key, held.Value));

    protected override void Fill()
    {
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(Row.itemId, 0, -1);
        Now.On(m_Ctrl.btn.Clicked, OnClickBtn);
    }

    public override void Mark(bool chosen) => SelectItem(chosen);
    public void OnClickBtn() => Pick();
    public void SelectItem(bool isChosen) => m_Ctrl.imgSelect.SetActiveEx(isChosen);
}

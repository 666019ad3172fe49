/*
 * Lists the blessings in a role's bag that fit one pet and one item type, and sends the order to
 * put one on. Picking a blessing opens the panel with its details, and the panel's install event
 * sends the request. When nothing fits, a button takes the list's place; it closes the windows
 * about pets and tells where such a blessing is sold.
 */
namespace Client;

/// <summary>
/// The base gets the pet that the role holds under petIndex, or null if there is none, while petId
/// is kept apart for the limits of blessings.
/// </summary>
public record UIPetAddInstallScreenParameter(long petId, long petIndex, Role role, int itemType)
    : PetParameter(role.petInfos.GetValueOrDefault(petIndex), role);

public class UIPetAddInstallCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public Node Gem, noGem;
    public UIItemGemRightCtrl gemRightCtrl;
    public ButtonBase btnNoGem;
}

/// <summary>The blessings of one kind in a role's bag that a pet can wear.</summary>
public class UIPetAddInstallScreen() : Screen<UIPetAddInstallCtrl, UIPetAddInstallScreenParameter>(UIConst.UIInstallInscription)
{
    protected override void Open()
    {
        // The details stay hidden until a blessing has been picked.
        m_Ctrl.Gem.Active = false;
        Now.On(m_Ctrl.btnNoGem.Clicked, () =>
        {
            CloseSelf();
            GameUIManager.Instance.CloseUI<UIPetPanelScreen>();
            GameUIManager.Instance.CloseUI<UIPetZhuFuScreen>();
            GameUIManager.Instance.CloseUI<UIWuKaiScreen>();
            TellWhereToFind();
        });
        if (m_Param is not { petId: var petId, petIndex: var petIndex, role: var role })
            return;

        var panel = m_Ctrl.gemRightCtrl.Use<UIItemGemRightScreen>(new UIItemGemRightScreenParameter(role));
        panel.SetPetGem(petId, petIndex, role);
        Now.On(EventManager.OnSelectGem, (itemId, itemIndex, item) =>
        {
            m_Ctrl.Gem.Active = true;
            panel.UpdateScreen(itemId, itemIndex, item, EUIItemMode.Useable);
        });
        Now.On(EventManager.OnClickInstall, itemIndex => ClientSendProtocolMsg.SendUsePetNewZf(petIndex, itemIndex, role.roleAttr.rid));

        var list = UIItemGemItemScreen.ListIn(Now, m_Ctrl.reuseLayout);
        list.Follow(() =>
        {
            List<ItemSet> fitting = [.. UIItemGemItemScreen.HeldBy(role, Fits)];
            m_Ctrl.noGem.Active = fitting.Count == 0;
            m_Ctrl.btnNoGem.SetActiveEx(fitting.Count == 0);
            // Can only hide the details, never show them: with blessings left they stay as they
            // were, and with none they go.
            m_Ctrl.Gem.Active &= fitting.Count > 0;
            return fitting;
        });
        list.PickFirst();
    }

    private void TellWhereToFind()
    {
        var data = DataManager.Instance;
        // Takes the first fitting row of the item table that somebody sells. If nobody sells any,
        // the default pair has a null seller and no tip is shown.
        var (blessing, seller) = Common.m_Configs.Item.Where(IsWorn).Select(row => (row.ID, data.SellerOf(row.ID)))
            .FirstOrDefault(sold => sold.Item2 != null);
        if (seller != null)
            Tip(TextId.SoldThere, data.GetMapName(seller.map), data.GetNpcNameById(seller.ID), data.GetItemNameById(blessing));
    }

    /// <summary>
    /// Counts only what lies in the bag and has a row in the item table. In that row an empty list
    /// of pets means that the blessing suits them all.
    /// </summary>
    private bool Fits(ItemInfo item) => item.itemStorge == (long)ItemStorge.BAG
        && Common.m_Configs.GetItemByID(item.itemId) is { } row && IsWorn(row);

    /// <summary>Whether the pet can wear such a blessing, and at this place.</summary>
    private bool IsWorn(ItemDefine row) => m_Param != null && row.type == m_Param.itemType
        && (row.petEquipLimit.Count == 0 || row.petEquipLimit.Exists(limit => limit.petId == m_Param.petId));
}

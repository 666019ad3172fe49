/*
 * Lists the bag's battle items or its equipment, depending on the toggle, and turns a pick into a
 * battle command. Show filters and sorts the role's items; a picked cell comes back through
 * rows.Picked to Use, which checks it first. Equipment is sent as a command after a confirmation,
 * whereas an item only becomes the pending choice and a target is asked for. Closing without a
 * pick gives the bag command up.
 */
namespace Client;

public record UIBattleSelectItemScreenParam(long rid) : RoleParameter(rid);

public class UIBattleSelectItemCtrl : UICtrlBase
{
    public ToggleBase togItem, togEquip;
    public ReuseLayout reuseLayout;
    public Label txtNone;
}

/// <summary>What can be used, or put on, in battle.</summary>
public class UIBattleSelectItemScreen() : Screen<UIBattleSelectItemCtrl, UIBattleSelectItemScreenParam>(UIConst.UIBattleSelectItem)
{
    protected override void Open()
    {
        var rows = new Rows<ItemInfo>(Now, m_Ctrl.reuseLayout, typeof(BattleItemCellScreen), item => item.itemIndex);
        rows.Picked += (item, _) => Use(item);
        Now.WhenOn(m_Ctrl.togItem.Changed, () => Show(rows, IsUsable));
        Now.WhenOn(m_Ctrl.togEquip.Changed, () => Show(rows, IsEquipment));
        // Comes last because nothing else in Open asks for a list, and the rows and both handlers
        // must be ready by then.
        m_Ctrl.togItem.NewIsOn = true;
    }

    protected override void OnClickClose() => OnClickMask();

    public override void OnClickMask()
    {
        CloseSelf();
        BattleCmdScreens.GiveUp(EBattleCmdType.Bag);
    }

    private static bool IsUsable(ItemDefine item) => item.skillBattleId > 0;
    private static bool IsEquipment(ItemDefine item) => DataManager.Instance.GetItemBig((int)item.ID) == DataManager.EItemBigType.Equip;

    private void Show(Rows<ItemInfo> rows, Func<ItemDefine, bool> wanted)
    {
        // Items whose itemId has no configuration are left out, so the filters never see null.
        List<ItemInfo> items = [.. MultiDataMgr<Role>.GetEx(ShownRid).itemInfos.Values
            .Where(i => i.itemStorge == (long)ItemStorge.BAG && Common.m_Configs.GetItemByID(i.itemId) is { } define
                && wanted(define)).OrderBy(i => i.itemIndex)];
        m_Ctrl.txtNone.SetActiveEx(items.Count == 0);
        m_Ctrl.txtNone.Text = Text(m_Ctrl.togEquip.IsOn ? TextId.NothingToPutOn : TextId.NothingToUse);
        rows.Show(items);
    }

    private void Use(ItemInfo item)
    {
        // Read before the window closes, as the steps after CloseSelf still need them. The key is
        // the itemIndex, which tells two pieces with the same itemId apart.
        var (rid, handler, key) = (ShownRid, BattleHandler.Instance, $"{item.itemIndex}");
        // A turn is too much for finding out.
        if (MultiDataMgr<Role>.GetEx(rid).Belongings.WhyNot(item, m_Ctrl.togEquip.IsOn ? Aim.Show : Aim.Use) is not 0 and var fault)
        {
            Tip(fault);
            return;
        }

        // A piece of level 50 is refused at role level 49 and passes at 50.
        if (m_Ctrl.togEquip.IsOn && Common.m_Configs.GetItemByID(item.itemId) is { level: var level }
            && level > MultiDataMgr<Role>.GetEx(rid).roleAttr.level)
        {
            Tip(TextId.WearingNeedsLevel, level);
            return;
        }

        if (m_Ctrl.togEquip.IsOn)
        {
            // The window stays open until the callback runs, so declining leaves the list in place
            // and sends nothing.
            UIBagBaseScreen.AskToPutOn(item.itemId, Shown, () =>
            {
                CloseSelf();
                handler.SendBattleCmdImpl(RoleType.ROLE, BattleCmd.EQUIP, 0, key, false,
                    LocalStore.GetStringValue(LocalName.LastRoleCmdArgEx, rid), false, "", rid);
            });
            return;
        }

        // No command is sent in this branch: the item is announced and remembered as the last
        // command before AskForTarget runs.
        CloseSelf();
        EventManager.OnSelectItem.BroadcastMessage(item.itemIndex, item.itemId);
        LocalStoreUtil.SaveLastBattleCmd(RoleType.ROLE, key, "", rid);
        EventManager.OnSelectBattleCmd.BroadcastMessage(EBattleCmdType.Bag);
        BattleCmdScreens.AskForTarget(EBattleCmdType.Bag, DataManager.Instance.GetItemNameById(item.itemId));
        handler.ShowBattleCmdTip(BattleCmd.ITEM, RoleType.ROLE, rid);
    }
}

public class BattleItemCellCtrl : UISubCtrlBase { public UICommonItemCtrl item; public ButtonBase btn; public Label txtName, txtDes; }

public class BattleItemCellScreen : Cell<BattleItemCellCtrl, ItemInfo>
{
    /// <summary>
    /// Items with a battle skill, or without configuration, get the general description; others get
    /// one made from this very piece, with Trim removing the gap if LevelToWear yields no text.
    /// </summary>
    protected override void Fill()
    {
        m_Ctrl.item.Use<UICommonItemScreen>().UpdateItemById(Row.itemId, (int)Row.overlay, -1);
        m_Ctrl.txtName.Text = DataManager.Instance.GetItemNameById(Row.itemId, Row.itemUpLevel);
        // Two pieces of a kind tell the same story, but rarely have the same values.
        m_Ctrl.txtDes.Text = Common.m_Configs.GetItemByID(Row.itemId) is { skillBattleId: <= 0 } piece
            ? $"{UITool.LevelToWear(piece, Shown)} {DataManager.Instance.GetItemDesByInfo(Row, false)}".Trim()
            : DataManager.Instance.GetItemDescriptionById(Row.itemId);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}

/*
 * Shows a single item with its text, lock, time limit and elements, and hands it on to the bar of
 * functions. The parameter can carry an ItemInfo or just an item id; with only an id the screen
 * falls back on the config row. An id without a config row leaves the screen unfilled.
 */
namespace Client;

public record UIItemDetailsParam(long itemId, ItemInfo? info, EUIItemMode mode, long rid) : RoleParameter(rid)
{
    /// <summary>
    /// Without an ItemInfo the index is -1 and the number 1.
    /// </summary>
    public long itemId = itemId, index = info?.itemIndex ?? -1;
    public ItemInfo? itemInfo = info;
    public int num = (int)(info?.overlay ?? 1);

    internal UIItemBottomScreenParam Functions(int num) => new(itemId, index, itemInfo?.uniqueIndex ?? -1, mode, num);
}

public class UIItemDetailsCtrl : UICtrlBase
{
    public Image imgIcon, imgBind;
    public Label txtName, txtDes, txtContent, txtTime, txtEarth, txtWater, txtFire, txtWind;
    public Node objEarth, objWater, objFire, objWind;
    public ToggleBase togLock;
    public UIItemBottomCtrl bottomCtrl;
}

/// <summary>One item in a few lines, with what can be done with it.</summary>
public class UIItemDetailsScreen() : Screen<UIItemDetailsCtrl, UIItemDetailsParam>(UIConst.UIItemDetails)
{
    protected override void Open()
    {
        if (m_Param is not { } shown || Common.m_Configs.GetItemByID(shown.itemId) is not { } row)
            return;
        var item = shown.itemInfo;
        UITool.ShowInCell(m_Ctrl.imgIcon, row);
        UITool.SetImageSize(m_Ctrl.imgIcon, EImageSizeType.MatchWidthAdaptive, new(64, 64));
        UITool.ShowItemName(m_Ctrl.txtName, row);
        m_Ctrl.txtDes.Text = Singleton<ItemLogic>.Instance.GetItemTypeName((ItemType)row.type);
        // A recorded place replaces the usual text only if the item has no checktValue, no exp and
        // no saved skills.
        m_Ctrl.txtContent.Text = item is { itemBoxPosTip: { Length: > 0 } place, checktValue: < 1, exp: < 1 }
            && item.skillSave.OrEmpty().Count == 0 ? Text(TextId.RecordedPlace, place) : ItemTip.Content(row, item);
        // The item's own value wins: bind 0 on the item hides the mark even if the row says 1.
        m_Ctrl.imgBind.SetActiveEx((item?.bind ?? row.bind) == 1);
        ItemTip.ShowLock(Now, m_Ctrl.togLock, item, shown.mode, shown.role);
        ItemTip.ShowTimeLimit(Now, m_Ctrl.txtTime, item);
        ItemTip.ShowElements(row, item, 1, (m_Ctrl.objEarth, m_Ctrl.txtEarth), (m_Ctrl.objWater, m_Ctrl.txtWater),
            (m_Ctrl.objFire, m_Ctrl.txtFire), (m_Ctrl.objWind, m_Ctrl.txtWind));
        m_Ctrl.bottomCtrl.Use<UIItemBottomScreen>(shown.Functions(shown.num));
    }
}

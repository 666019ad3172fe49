/*
 * Fills a cell with one item stack or one amount of a currency and answers its click. OnInit
 * settles whose role the cell belongs to, applies the cell's show flags and hooks up the click.
 * OnClickItem then decides from itemId, itemInfo and _money what to open. The cell can outlive the
 * screen that fills it, so both ways of leaving it, OnDestroy and UnBind, call Frame(null) first.
 */
namespace Client;

public class UICommonItemCtrl : UISubCtrlBase
{
    public ButtonBase btnBg;
    public Image imgIcon;
    [Optional] public Image? imgLock;
    [Optional] public Label? txtNum, txtName, txtLevel;
    public bool showName, showNum = true, showLock, showLevel = true;
}

public record UICommonItemScreenParameter : ScreenParameter
{
    public Action? onConfirm;
    public Role? role;

    public UICommonItemScreenParameter(Action? onConfirm) => this.onConfirm = onConfirm;
    public UICommonItemScreenParameter(Role? role) => this.role = role;
}

/// <summary>One item stack or one amount of a currency. A click opens the item's details.</summary>
public partial class UICommonItemScreen : Sub<UICommonItemCtrl>
{
    public EItemType itemType;
    public EUIItemMode itemMode;
    public long itemId, itemIndex = -1;
    public ItemInfo? itemInfo;
    public int itemNum;
    public Role? role;

    public UICommonItemScreenParameter? m_Param => param as UICommonItemScreenParameter;

    public override void OnInit()
    {
        // Without a parameter role stays as it is, and OnClickItem falls back on Shown at the time
        // of the click.
        if (m_Param != null)
            role = m_Param.role ?? Shown;
        m_Ctrl.txtName.SetActiveEx(m_Ctrl.showName);
        m_Ctrl.txtNum.SetActiveEx(m_Ctrl.showNum);
        m_Ctrl.imgLock.SetActiveEx(m_Ctrl.showLock);
        m_Ctrl.btnBg.AddListener(OnClickItem);
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        if (ctrl is not UICommonItemCtrl cell)
            return;
        // The window may fill the same cell anew, with something else.
        Frame(null);
        // Drops the listener from OnInit, so that a click on the refilled cell does not reach this
        // screen.
        cell.btnBg.Clicked.Clear();
    }

    /// <summary>Leaves the cell to another screen as it was.</summary>
    public override void UnBind()
    {
        if (ctrl != null)
            Frame(null);
        base.UnBind();
    }

    public void OnClickItem()
    {
        if (itemId > 0 && itemInfo != null)
            UITool.OpenUIItemDetailsScreen(itemInfo.itemId, itemInfo, itemMode, (role ?? Shown).roleAttr.rid);
        else if (itemId > 0)
            UITool.OpenUIItemDetailsScreen(itemId, null, itemMode, ShownRid);
        else if (_money.Length > 0 && m_Param?.onConfirm == null)
            Tip(_money, inChat: false);
        // Runs after whichever branch was taken, so a cell with an item opens its details and
        // confirms as well. Only the currency tip gives way to onConfirm.
        m_Param?.onConfirm?.Invoke();
    }

    public void SetItemMode(EUIItemMode m) => itemMode = m;

    /// <summary>
    /// Numbers between the ranges fall through to Other: 5 and 12 do, while 4 and 6 are Equip. 600
    /// joins 31 to 37 as PetEquip.
    /// </summary>
    public static EItemType GetItemType(ItemDefine def) => def.type switch
    {
        (>= 0 and <= 4) or (>= 6 and <= 11) or 13 or 15 or 19 or (>= 24 and <= 27) => EItemType.Equip,
        16 or 22 => EItemType.Item,
        20 => EItemType.Cook,
        21 => EItemType.Material,
        (>= 31 and <= 37) or 600 => EItemType.PetEquip,
        100 => EItemType.Task,
        _ => EItemType.Other,
    };
}

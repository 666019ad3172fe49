namespace Client;

public class UICommonEquip : UISubCtrlBase { public Image imgIcon, imgAdd; public ButtonBase btn; }

public record UICommonEquipScreenParam : ScreenParameter
{
    public ItemStorge itemType;
    public long itemIndex = -1;
    public ItemInfo? itemInfo;
    public Role role;

    public UICommonEquipScreenParam(ItemStorge itemType, Role role)
    {
        (this.itemType, this.role) = (itemType, role);
        itemInfo = role.itemInfos?.Values.FirstOrDefault(i => i.itemStorge == (long)itemType);
        if (itemInfo != null)
            itemIndex = itemInfo.itemIndex;
    }
}

/// <summary>One place of a role's equipment.</summary>
public class UICommonEquipScreen : Page<UICommonEquip, UICommonEquipScreenParam>
{
    private List<ItemDefine> list = [];

    protected override void Open()
    {
        m_Ctrl.btn.AddListener(OnClickBtn);
        list = m_Param == null ? [] : DataManager.Instance.GetBagItemData(m_Param.itemType, m_Param.role.roleAttr.rid);
        m_Ctrl.imgIcon.SetActiveEx(list.Count > 0);
        m_Ctrl.imgAdd.SetActiveEx(list.Count == 0);
        if (list.Count > 0)
            m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(list[0].imageId);
    }

    public void OnClickBtn()
    {
        if (list.Count == 0 || m_Param == null)
            return;
        var (row, rid) = (list[0], m_Param.role.roleAttr.rid);
        if (UITool.RideKind(row) is { } kind and not RidePifuType.petArua)
            GameUIManager.Instance.OpenUI<UIRideInfoScreen>(new UIRideInfoScreenParameter(row.ID, m_Param.itemInfo,
                EUIItemMode.Used, kind, rid), true);
        else
            GameUIManager.Instance.OpenUI<UIItemEquipScreen>(new UIItemDetailsParam(row.ID, m_Param.itemInfo, EUIItemMode.Used, rid), true);
    }
}

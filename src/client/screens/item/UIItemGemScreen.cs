/*
 * Fills the window for one item from its config row and, where the player holds it, from its
 * ItemInfo. The whole display is built in one pass of Open, which gives up if no parameter came or
 * the id has no row. A null ItemInfo means that only the kind is looked at, so bind mark and
 * attributes then come from the row.
 */
namespace Client;

public class UIItemGemCtrl : UICtrlBase
{
    public Image imgIcon, imgBind;
    public Label txtName, txtType, txtDes, txtTime, txtEarth, txtWater, txtFire, txtWind;
    public Node objEarth, objWater, objFire, objWind, goAttr, goSkill, goSkillTitle, skillPos;
    public ToggleBase togLock;
    public UIItemEquipAttrItemCtrl attrItemCtrl;
    public UICommonSkillCtrl skillCtrl;
    public UIItemBottomCtrl bottomCtrl;
    /// <summary>
    /// May be null in a layout without a pet block; Open hands them to ItemTip.ShowPets as they
    /// are.
    /// </summary>
    [Optional] public Node? petTitle, petObj;
    [Optional] public CommonPetCtrl? petCtrl;
}

/// <summary>A gem, or what pets wear, with what can be done with it.</summary>
public class UIItemGemScreen() : Screen<UIItemGemCtrl, UIItemDetailsParam>(UIConst.UIItemGem)
{
    protected override void Open()
    {
        if (m_Param is not { } shown || Common.m_Configs.GetItemByID(shown.itemId) is not { } row)
            return;
        var item = shown.itemInfo;
        UITool.ShowInCell(m_Ctrl.imgIcon, row);
        UITool.ShowItemName(m_Ctrl.txtName, row);
        m_Ctrl.txtType.Text = Singleton<ItemLogic>.Instance.GetItemTypeName((ItemType)row.type);
        m_Ctrl.txtDes.Text = ItemTip.Described(row, item);
        // The held item outranks the row even with 0: item.bind 0 and row.bind 1 hide the mark.
        m_Ctrl.imgBind.SetActiveEx((item?.bind ?? row.bind) > 0);
        ItemTip.ShowLock(Now, m_Ctrl.togLock, item, shown.mode, shown.role);
        ItemTip.ShowTimeLimit(Now, m_Ctrl.txtTime, item);
        ItemTip.ShowElements(row, item, 1, (m_Ctrl.objEarth, m_Ctrl.txtEarth), (m_Ctrl.objWater, m_Ctrl.txtWater),
            (m_Ctrl.objFire, m_Ctrl.txtFire), (m_Ctrl.objWind, m_Ctrl.txtWind));
        // A kind has only a range, shown like 5~9, while a held item has one settled value, its
        // fix.
        ItemTip.ShowAttributes(Now, m_Ctrl.goAttr, m_Ctrl.attrItemCtrl, item == null
            ? NetDataManager.Instance.GetItemAttributes(row).Select(a => (a.name, $"{a.min}~{a.max}"))
            : NetDataManager.Instance.GetItemAttributes(item, false).Select(a => (a.name, $"{a.fix}")));

        // Title and container go together; with no skills both are hidden and the loop below
        // copies nothing.
        m_Ctrl.goSkill.Active = m_Ctrl.goSkillTitle.Active = row.skill.Count > 0;
        foreach (var skill in row.skill)
        {
            // Every skill needs a copy of its own, as filling skillCtrl itself would overwrite the
            // skill before.
            var cell = Now.Copy(m_Ctrl.skillCtrl, m_Ctrl.goSkill);
            cell.SetActiveEx(true);
            cell.Use<UICommonSkillScreen>().UpdateItemBySkillId(skill.skillId, skill.skillLevel, m_Ctrl.skillPos, false, false);
        }

        m_Ctrl.bottomCtrl.Use<UIItemBottomScreen>(shown.Functions(1));
        ItemTip.ShowPets(Now, m_Ctrl.petTitle, m_Ctrl.petObj, m_Ctrl.petCtrl, row.petEquipLimit);
    }
}

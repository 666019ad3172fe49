/*
 * Fills the main panel of the equipment screen. UpdateScreen can run again for another item: it
 * ends what the last run set up, shows values, skills, holes, functions, set and strengthening,
 * and fits the layout at the end. Without an ItemInfo it shows what the config row allows, such as
 * ranges in place of the item's own values. `Holes` gives the copied cells to the screen around
 * it.
 */
namespace Client;

public class UIItemEquipLeftCtrl : ItemPanelCtrl
{
    [Optional] public Label? txtQiangHua, txtSkillName, txtSkillInfo;
    public Node goGem;
    public Label goGemTitle;
    public UIItemEquipGemCtrl gemCtrl;
    public UIItemBottomCtrl bottomCtrl;
}

/// <summary>A piece of equipment with its values, skills, gems and set.</summary>
public class UIItemEquipLeftScreen : ItemPanel<UIItemEquipLeftCtrl>
{
    /// <summary>
    /// In hole order, so the position is the hole's index.
    /// </summary>
    public List<UIItemEquipGemCtrl> Holes { get; } = [];

    public void UpdateScreen(UIItemDetailsParam shown)
    {
        // Goes first, because the holes are copied within Now and would otherwise be added to the
        // old ones.
        Now.End();
        Holes.Clear();
        if (Common.m_Configs.GetItemByID(shown.itemId) is not { } row)
            return;
        var item = shown.itemInfo;
        ShowBase(row, item, shown.mode, shown.role, elementUnit: 10);
        m_Ctrl.txtQiangHua.SetActiveEx(item?.itemUpLevel > 0);
        if (m_Ctrl.txtQiangHua != null)
            m_Ctrl.txtQiangHua.Text = $"+{item?.itemUpLevel}";
        // From the row, min 5 and max 5 give "5", while 3 and 8 give "3~8".
        ItemTip.ShowAttributes(Now, m_Ctrl.goAttr, m_Ctrl.attrItemCtrl, item == null
            ? NetDataManager.Instance.GetItemAttributes(row).Select(a => (a.name, a.min == a.max ? $"{a.min}" : $"{a.min}~{a.max}"))
            : ItemTip.WithGems(item).Select(a => (a.name, ValueOf(a, row))));
        ShowSkills(row, item);
        ShowHoles(row, item, shown.role.Holds(item));
        // A number of 1 keeps out Split and UseSeveral, which need at least 2.
        m_Ctrl.bottomCtrl.Use<UIItemBottomScreen>(shown.Functions(1));
        ShowSuit(row, shown.role);
        ShowStrengthening(item);
        Fit();
    }

    /// <summary>
    /// With fix 20, add 5 gives "20(+5)" and add -3 gives "20(-3)"; the value is negated because
    /// the text has its own minus. With add 0 the config range follows, as in "20(15~25)", unless
    /// min equals max. Types not listed count as 0 to 0 and show the value alone.
    /// </summary>
    private static string ValueOf(ItemAttribute a, ItemDefine row)
    {
        var isCount = a.type == GemAddType.ATTACKCOUNT;
        var value = isCount ? $"({a.min}~{a.max})" : $"{a.fix}";
        if (a.add > 0)
            return $"{value}{(isCount ? " " : "")}(+<color=#2bff00>{a.add}</color>)";
        if (a.add < 0)
            return isCount ? $"{value} (-<color=#fff000>{-a.add}</color>)" : $"{value}(-<color=#ff0000>{-a.add}</color>)";
        var (min, max) = a.type switch
        {
            GemAddType.HP => (row.hpMin, row.hpMax),
            GemAddType.ATTACK => (row.physicalAttackMin, row.physicalAttackMax),
            GemAddType.DEFENSE => (row.physicalDefenseMin, row.physicalDefenseMax),
            GemAddType.AGILE => (row.agileMin, row.agileMax),
            _ => (0, 0),
        };
        return min == max ? value : $"{value}<color=#38FF00>({min}~{max})</color>";
    }

    private void ShowSkills(ItemDefine row, ItemInfo? item)
    {
        var skills = DataManager.SkillsOf(row, item).ToList();
        var isDescribed = m_Ctrl.txtSkillName != null && m_Ctrl.txtSkillInfo != null;
        m_Ctrl.txtSkillName.SetActiveEx(skills.Count == 1);
        m_Ctrl.txtSkillInfo.SetActiveEx(skills.Count == 1);
        ShowSkills(skills, (_, id, level) =>
        {
            if (isDescribed)
                (m_Ctrl.txtSkillName!.Text, m_Ctrl.txtSkillInfo!.Text) = (DataManager.Instance.GetSkillName(id, level),
                    DataManager.Instance.GetSkillRules(UICommonSkillScreen.BattleRow(id, level)));
        });
    }

    /// <summary>Holes with gems come first, then free ones, then those that are still closed.</summary>
    private void ShowHoles(ItemDefine row, ItemInfo? item, bool isHeld)
    {
        var gems = item?.inslaySave.OrEmpty() ?? [];
        var open = item?.inslayNum ?? row.OpenHoles;
        m_Ctrl.goGem.Active = row.Holes > 0;
        m_Ctrl.goGemTitle.SetActiveEx(row.Holes > 0);
        m_Ctrl.goGemTitle.Text = Text(open < row.Holes ? TextId.SocketsLocked : TextId.Sockets);
        for (var i = 0; i < row.Holes; i++)
        {
            var hole = Now.Copy(m_Ctrl.gemCtrl, m_Ctrl.goGem);
            // With 4 holes, 1 gem and 3 open the modes are Setup, UnLock, UnLock, Lock.
            var mode = i < gems.Count ? EUIItemGemMode.Setup : i < open ? EUIItemGemMode.UnLock : EUIItemGemMode.Lock;
            hole.Use<UIItemEquipGemScreen>(new UIItemEquipGemScreenParam(mode, i, gems.ElementAtOrDefault(i)));
            var takesGem = isHeld && mode == EUIItemGemMode.UnLock;
            hole.imgAdd.SetActiveEx(takesGem);
            // On a held piece a closed hole reacts too, since a click there leads to the question
            // about drilling; on others only a gem can be looked at.
            hole.togGem.Interactable = isHeld || mode == EUIItemGemMode.Setup;
            hole.SetActiveEx(true);
            Holes.Add(hole);
        }
    }
}

/*
 * Fills what the detail panels of equipment and gems share: name, type, description, lock, time
 * limit, elements, skills, set and strengthening. A derived panel calls the protected methods for
 * the parts it wants and then Fit, which measures the finished content and so has to come last.
 * Rows of varying number are copied from templates in the control through the scope Now. Lock,
 * time limit and elements are left to ItemTip, while the small classes at the end write single
 * lines of a set or of strengthening.
 */
namespace Client;

public abstract class ItemPanelCtrl : UISubCtrlBase
{
    public Image imgIcon, imgBind;
    public Label txtName, txtType, txtDes, txtTime, txtEarth, txtWater, txtFire, txtWind, txtSuit;
    public Node objEarth, objWater, objFire, objWind, goAttr, goSkill, goSkillTitle, goSuit, goSuitTitle, goSuitAddTitle,
        goSuitAttr, goPVPTitle, goPVETitle;
    public ToggleBase togLock;
    public UIItemEquipAttrItemCtrl attrItemCtrl;
    public UIItemEquipSuitAttrItemCtrl suitAttrItemCtrl;
    public UICommonSkillCtrl skillCtrl;
    public UIItemEquipPVPCtrl goPVP, goPVE;
    public ScrollView scrollRect;
}

/// <summary>What the panels of a piece of equipment and of a gem have in common.</summary>
public abstract class ItemPanel<C> : Sub<C> where C : ItemPanelCtrl
{
    /// <summary>
    /// A null item means that only the kind is known, so the panel falls back on the values of the
    /// table row.
    /// </summary>
    protected void ShowBase(ItemDefine row, ItemInfo? item, EUIItemMode mode, Role role, int elementUnit)
    {
        UITool.ShowInCell(m_Ctrl.imgIcon, row);
        UITool.ShowItemName(m_Ctrl.txtName, row);
        ShowType();
        // The line holds the level that the role needs, so it is written once at once and again
        // through OnOwned.
        Now.OnOwned(ShowType);
        m_Ctrl.txtDes.Text = ItemTip.Described(row, item);
        // The flag of the item itself wins even when it is 0; the row's counts only without an
        // item. An item with 0 of a kind with 1 shows no mark.
        m_Ctrl.imgBind.SetActiveEx((item?.bind ?? row.bind) > 0);
        ItemTip.ShowLock(Now, m_Ctrl.togLock, item, mode, role);
        ItemTip.ShowTimeLimit(Now, m_Ctrl.txtTime, item);
        ItemTip.ShowElements(row, item, elementUnit, (m_Ctrl.objEarth, m_Ctrl.txtEarth), (m_Ctrl.objWater, m_Ctrl.txtWater),
            (m_Ctrl.objFire, m_Ctrl.txtFire), (m_Ctrl.objWind, m_Ctrl.txtWind));

        void ShowType() => m_Ctrl.txtType.Text =
            $"{Singleton<ItemLogic>.Instance.GetItemTypeName((ItemType)row.type)} {UITool.LevelToWear(row, role)}";
    }

    /// <summary>The panel is as high as what it says, up to the height of the window.</summary>
    protected void Fit()
    {
        const float highest = 440;
        var (view, content) = (m_Ctrl.scrollRect.Node.Parent!.Box!, m_Ctrl.scrollRect.Content!);
        // The content is settled before its height is read, and the whole panel once more after
        // the view has its new size. Content 300 high gives a view of 300 without a bar, 600 gives
        // 440 with one.
        Layout.Settle(content);
        var height = content.Box!.Rect.Height;
        view.SizeDelta = view.SizeDelta with { Y = Math.Min(height, highest) };
        m_Ctrl.scrollRect.Bar.SetActiveEx(height > highest);
        Layout.Settle(m_Ctrl.Node);
    }

    /// <summary>
    /// The sequence is run through twice, by Any and by the loop, so it must be repeatable. The
    /// callback gets each cell before the skill is written into it.
    /// </summary>
    protected void ShowSkills(IEnumerable<(long Id, long Level)> skills, Action<UICommonSkillCtrl, long, long>? describe = null)
    {
        m_Ctrl.goSkill.Active = m_Ctrl.goSkillTitle.Active = skills.Any();
        foreach (var (id, level) in skills)
        {
            var cell = Now.Copy(m_Ctrl.skillCtrl, m_Ctrl.goSkill);
            cell.SetActiveEx(true);
            describe?.Invoke(cell, id, level);
            cell.Use<UICommonSkillScreen>().UpdateItemBySkillId(id, level, cell.Node, false, true);
        }
    }

    /// <summary>The set that the item belongs to: its pieces and effects, with what the role has reached of both.</summary>
    protected void ShowSuit(ItemDefine row, Role role)
    {
        // Both are templates: they stay hidden themselves, and only their copies are filled.
        m_Ctrl.txtSuit.SetActiveEx(false);
        m_Ctrl.suitAttrItemCtrl.SetActiveEx(false);
        m_Ctrl.goSuit.Active = m_Ctrl.goSuitTitle.Active = m_Ctrl.goSuitAddTitle.Active = m_Ctrl.goSuitAttr.Active = row.suitCode > 0;
        if (row.suitCode <= 0 || Common.m_Configs.GetSuitByID(row.suitCode) is not { } suit)
            return;
        // Keyed by the id of the piece, so it answers two questions: which names are coloured as
        // worn, and by its count, which effects are reached.
        var worn = Singleton<ItemLogic>.Instance.GetSuitCount(row.suitCode, role.roleAttr.rid);
        Now.Copies(m_Ctrl.txtSuit, m_Ctrl.goSuit, suit.allSuit, (label, piece) =>
        {
            label.Text = DataManager.Instance.GetItemNameById(piece);
            label.Color = UIItemEquipSuitAttrItemScreen.ColorOf(worn.ContainsKey(piece));
        });

        Now.Copies(m_Ctrl.suitAttrItemCtrl, m_Ctrl.goSuitAttr, suit.effect, (line, effect) =>
            line.Use<UIItemEquipSuitAttrItemScreen>().UpdateItem(effect, worn.Count));
    }

    /// <summary>What strengthening has added against players and against monsters.</summary>
    protected void ShowStrengthening(ItemInfo? item)
    {
        // Without an item the whole chain is skipped and yields null, hence the second fallback to
        // an empty list. An empty list hides the title and the block together.
        Show(m_Ctrl.goPVPTitle, m_Ctrl.goPVP, item?.itemUpPvPAttr.OrEmpty() ?? []);
        Show(m_Ctrl.goPVETitle, m_Ctrl.goPVE, item?.itemUpPvEAttr.OrEmpty() ?? []);

        static void Show(Node title, UIItemEquipPVPCtrl block, List<long> values)
        {
            title.Active = values.Count > 0;
            block.SetActiveEx(values.Count > 0);
            if (values.Count > 0)
                block.Use<UIItemEquipPVPScreen>().UpdateScreen(values);
        }
    }
}

public class UIItemEquipSuitAttrItemCtrl : UISubCtrlBase { public Label txtCount, txtContent; }

public class UIItemEquipSuitAttrItemScreen : Sub<UIItemEquipSuitAttrItemCtrl>
{
    private static readonly Color _ink = Color.Rgb(0x5c3d26);

    public void UpdateItem(suitEffect effect, int worn)
    {
        (m_Ctrl.txtCount.Text, m_Ctrl.txtContent.Text) = (Text(TextId.Pieces, effect.suitCount), Text(effect.suitDes));
        // The bound is included: with 3 pieces worn, the effects for 2 and 3 pieces count as
        // reached, the one for 5 doesn't.
        m_Ctrl.txtCount.Color = m_Ctrl.txtContent.Color = ColorOf(worn >= effect.suitCount);
    }

    /// <summary>
    /// Shared with ShowSuit, so that pieces and effects show the same two colours.
    /// </summary>
    internal static Color ColorOf(bool isReached) => Color.Rgb((uint)(isReached ? ETextColor.C6 : ETextColor.C1)).Beside(_ink);
}

public class UIItemEquipPVPCtrl : UISubCtrlBase { public List<UIItemEquipAttrItemCtrl> attrList = []; }

/// <summary>Life, attack, defence and agility that strengthening adds.</summary>
public class UIItemEquipPVPScreen : Sub<UIItemEquipPVPCtrl>
{
    /// <summary>
    /// The order must match that of the values and of attrList, as the three are paired by position
    /// alone.
    /// </summary>
    private static readonly TextId[] names = [TextId.LifeValue, TextId.AttackValue, TextId.DefenceValue, TextId.AgilityValue];

    public void UpdateScreen(List<long> values)
    {
        // Zip stops at the shortest of the three, so two values write only the first two rows.
        foreach (var (row, value, name) in m_Ctrl.attrList.Zip(values, names))
            row.Use<UIItemEquipAttrItemScreen>().UpdateItem(Text(name), $"+{value}");
    }
}

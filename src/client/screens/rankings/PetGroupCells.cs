/*
 * Provides the two kinds of cell in a folding list of pets: the group and, below it, the head of
 * each species. A click on a group is passed to the fold layout by its index. A click on a head
 * broadcasts the species with its group, and the page that listens decides what to load and calls
 * MarkIn.
 */
namespace Client;

public class UIBillboardBaseItemCtrl : UISubCtrlBase
{
    public Image icon;
    public Label _name;
    public ButtonBase btn;
    [Optional] public Label? symbol;
}

/// <summary>A group of pets in a list. A click unfolds it.</summary>
public class UIBillboardBaseItemScreen : Page<UIBillboardBaseItemCtrl, ScrollCellParameter>
{
    protected override void Open() =>
        Now.On(m_Ctrl.btn.Clicked, () => (m_Param?.reuseLayout as FoldReuseLayout)?.ChangeCell(m_Param!.index));

    public void UpdataItem(PetDataDefine group, int count)
    {
        m_Ctrl._name.Text = Text(group.GroupName);
        m_Ctrl.icon.Sprite = UITool.GetPetGroupIcon($"{group.ImageID}");
        if (m_Ctrl.symbol != null)
            m_Ctrl.symbol.Text = $"{count}";
    }
}

public class UIBillboardSubItemCtrl : UISubCtrlBase { public Image icon; public ButtonBase btn; [Optional] public Node? select; }

/// <summary>The head of a kind of pet below its group.</summary>
public class UIBillboardSubItemScreen : Page<UIBillboardSubItemCtrl>
{
    /// <summary>
    /// Holds the click handler of the species now in the cell. It is ended before another species
    /// is filled in, or one click would also announce the earlier one.
    /// </summary>
    private readonly Scope _shown = new();

    public MonsterDefine? Monster { get; private set; }

    public void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    public static void MarkIn(FoldReuseLayout list, MonsterDefine chosen)
    {
        // Reaches just the cells in view; the page has to mark the others when it fills them.
        foreach (var cell in list.SubCellsInView<UIBillboardSubItemScreen>())
            cell.Mark(cell.Monster == chosen);
    }

    protected override void Open()
    {
        m_Ctrl.select.SetActiveEx(false);
        Now.Own(_shown.End);
    }

    public void UpdataItem(MonsterDefine? monster, PetDataDefine group)
    {
        Monster = monster;
        if (monster == null)
            return;
        _shown.End();
        m_Ctrl.icon.Sprite = UITool.GetHeadSprite(monster.imageId);
        _shown.On(m_Ctrl.btn.Clicked, () => EventManager.OnClickPetItem.BroadcastMessage(monster, group, m_Ctrl.select));
    }
}

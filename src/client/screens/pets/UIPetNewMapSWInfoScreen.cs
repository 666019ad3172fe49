/*
 * Tells how strong a kind can be, in an upper part for the first life and a lower one for the life
 * after a rebirth. Each part has a drop-down that switches between values and growth per level.
 * UpdataItem computes one PetRange and fills all four tables at once, so OnClickDropDownItem only
 * has to show one and hide the other. The two table views at the end write their rows through
 * PetTable.
 */
namespace Client;

public class UIPetNewMapSWInfoCtrl : UISubCtrlBase
{
    public CommonDropDown dropDown1, dropDown2;
    public UIPetNewMapSWInfoItemCtrl itemCtrl, item2Ctrl, item4Ctrl;
    public UIPetNewMapSWInfoItem3Ctrl item3Ctrl;
}

/// <summary>How strong pets of a kind can be, above in their first life and below after
/// a rebirth: their values, or what each level brings.</summary>
public class UIPetNewMapSWInfoScreen : Page<UIPetNewMapSWInfoCtrl>
{
    /// <summary>
    /// Each drop-down is given one of these signs and its event carries it back, which tells the
    /// two apart.
    /// </summary>
    private const string FirstLife = "dropDown1", Reborn = "dropDown2";
    private const int Values = 0, PerLevel = 1;

    public int dropDown1, dropDown2;

    protected override void Open()
    {
        (dropDown1, dropDown2) = (Values, Values);
        // Blanks the tables before a kind is chosen; TextsOf finds their labels, and other views
        // below this node yield none.
        foreach (var text in m_Ctrl.Node.AllDown<UISubCtrlBase>().SelectMany(TextsOf))
            text.Text = "";
        Now.On(EventManager.OnClickDropDownItem, (_, index, _, sign) => OnClickDropDownItem(index, sign));
        m_Ctrl.dropDown1.Use<CommonDropDownScreen>(new CommonDropDownScreenParam([Text(TextId.BirthValues), Text(TextId.GrowthPerLevel)],
            dropDown1, false, FirstLife));
        m_Ctrl.dropDown2.Use<CommonDropDownScreen>(new CommonDropDownScreenParam([Text(TextId.RebornValues), Text(TextId.RebornGrowth)],
            dropDown2, false, Reborn));
        // Both parts are set by hand once, so that the tables shown agree with the starting choice
        // of the drop-downs.
        OnClickDropDownItem(Values, FirstLife);
        OnClickDropDownItem(Values, Reborn);
    }

    /// <summary>
    /// Hidden tables are filled as well; if only the visible ones were, a change of the drop-down
    /// would bring up figures of an earlier kind.
    /// </summary>
    public void UpdataItem(MonsterDefine kind, PetDataDefine group)
    {
        var range = new PetRange(kind);
        m_Ctrl.itemCtrl.ShowGrowth(range.LeastGrowth, range.MostGrowth);
        m_Ctrl.item2Ctrl.ShowGrowth(range.LeastGrowthReborn, range.MostGrowthReborn);
        m_Ctrl.item3Ctrl.Show(range);
        m_Ctrl.item4Ctrl.ShowValues(range.BornAgain, range.GrownAgain);
    }

    /// <summary>
    /// The event comes from a shared manager, so a sign that is neither of the two is passed over
    /// and changes nothing here.
    /// </summary>
    private void OnClickDropDownItem(int index, string sign)
    {
        if (sign == FirstLife)
        {
            dropDown1 = index;
            m_Ctrl.itemCtrl.SetActiveEx(index == PerLevel);
            m_Ctrl.item3Ctrl.SetActiveEx(index == Values);
        }
        else if (sign == Reborn)
        {
            dropDown2 = index;
            m_Ctrl.item2Ctrl.SetActiveEx(index == PerLevel);
            m_Ctrl.item4Ctrl.SetActiveEx(index == Values);
        }
    }

    private static IEnumerable<Label> TextsOf(UISubCtrlBase view) => view switch
    {
        UIPetNewMapSWInfoItemCtrl two => two.txtMins.Concat(two.txtMaxs),
        UIPetNewMapSWInfoItem3Ctrl four => four.Rows.SelectMany(row => row),
        _ => [],
    };
}

/// <summary>Two rows: a caption, then life, attack, defence, agility and what they are worth together.</summary>
public class UIPetNewMapSWInfoItemCtrl : UISubCtrlBase
{
    public List<Label> txtMins = [], txtMaxs = [];

    /// <summary>
    /// The caption takes the first label, so each value sits one place further on; 1.5 is written
    /// as 1.50.
    /// </summary>
    public void ShowGrowth(float[] least, float[] most)
    {
        PetTable.Write(txtMins, ["Min", .. least.Select(value => $"{value:0.00}")]);
        PetTable.Write(txtMaxs, ["Max", .. most.Select(value => $"{value:0.00}")]);
    }

    /// <summary>
    /// Uses the same two rows for whole values, with the first and last level as captions instead
    /// of Min and Max.
    /// </summary>
    public void ShowValues(IEnumerable<long> first, IEnumerable<long> last)
    {
        PetTable.Write(txtMins, [PetRange.FirstLevel, .. first.Select(value => $"{value}")]);
        PetTable.Write(txtMaxs, [PetRange.LastLevel, .. last.Select(value => $"{value}")]);
    }
}

/// <summary>Two rows for the first level and two for the last: the worst and the best.</summary>
public class UIPetNewMapSWInfoItem3Ctrl : UISubCtrlBase
{
    public Label txtMinLevel, txtMaxLevel;
    public List<Label> txtMin1s = [], txtMin2s = [], txtMax1s = [], txtMax2s = [];

    /// <summary>
    /// Includes the two level captions, so that clearing through Rows empties every label of this
    /// view.
    /// </summary>
    public List<Label>[] Rows => [[txtMinLevel, txtMaxLevel], txtMin1s, txtMin2s, txtMax1s, txtMax2s];

    public void Show(PetRange range)
    {
        (txtMinLevel.Text, txtMaxLevel.Text) = (PetRange.FirstLevel, PetRange.LastLevel);
        // The rows pair up as worst and best, first at birth and then fully grown. They carry no
        // caption of their own, as the levels have separate labels.
        foreach (var (row, values) in new[]
        {
            (txtMin1s, range.BornLow), (txtMin2s, range.BornHigh), (txtMax1s, range.GrownLow), (txtMax2s, range.GrownHigh),
        })
            PetTable.Write(row, [.. values.Select(value => $"{value}")]);
    }
}

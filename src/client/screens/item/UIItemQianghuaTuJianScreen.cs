/*
 * Lists the pieces that have steps and, for the one picked, the running total after each step. A
 * pick travels through the event OnSelectQZhuangBei: Picked broadcasts the steps, and the handler
 * in Open turns them into rows. Both must therefore be attached before the first pick. Follow
 * moves the pick when the piece on the other page has changed.
 */
namespace Client;

public class UIItemQianghuaTuJianCtrl : UISubCtrlBase { public ReuseLayout reuseEquip, reuseJiaC; }
public class UIItemQianghuaTuJianEquipCtrl : UISubCtrlBase { public Image imgSelect, imgIcon; public Label txtName; public ButtonBase btn; }
public class UIItemQianghuaTuJianItemCtrl : UISubCtrlBase { public Label txtAdd; public UIItemEquipPVPCtrl pVPCtrl, pVECtrl; }

/// <param name="kind">Of the piece that is being strengthened, or 0.</param>
public record UIItemQianghuaTuJianParameter(Func<long> kind) : ScreenParameter;

/// <summary>All pieces that can be strengthened, and what each of their steps adds up to.</summary>
public class UIItemQianghuaTuJianScreen : Page<UIItemQianghuaTuJianCtrl, UIItemQianghuaTuJianParameter>
{
    private Rows<ItemUpDefine> _pieces;
    /// <summary>
    /// The kind that the other page last reported, against which Follow notices a change.
    /// </summary>
    private long _followed;

    protected override void Open()
    {
        _pieces = new(Now, m_Ctrl.reuseEquip, typeof(UIItemQianghuaTuJianEquipScreen), row => row.ID);
        var steps = new Rows<(int Level, List<long> PvP, List<long> PvE)>(Now, m_Ctrl.reuseJiaC,
            typeof(UIItemQianghuaTuJianItemScreen), row => row.Level);
        // Row i sums the steps from the first up to and including itself, in list order. Gains [2,
        // 0, 0, 0] and then [3, 1, 0, 0] make the second row [5, 1, 0, 0].
        Now.On(EventManager.OnSelectQZhuangBei,
            list =>
                steps.Show([.. list.Select((step, i) => (step.upLevel, Sum(list.Take(i + 1), s => s.PvP),
                    Sum(list.Take(i + 1), s => s.PvE)))]));
        _pieces.Picked += (row, _) => EventManager.OnSelectQZhuangBei.BroadcastMessage(row.upNeedInfo);
        _pieces.Show(Common.m_Configs.ItemUp);
        _followed = m_Param?.kind() ?? 0;
        // PlaceOf gives -1 for a kind without steps, such as 0, and Max turns that into the first
        // row.
        _pieces.PickFirst(Math.Max(0, PlaceOf(_followed)));
    }

    /// <summary>Opens at the piece that the player has chosen since. What he has looked up himself stays.</summary>
    public void Follow()
    {
        var kind = m_Param?.kind() ?? 0;
        if (kind != _followed && PlaceOf(kind) is >= 0 and var place)
            _pieces.PickSoon(place);
        // Noted even when the kind has no row, so that it is not taken for a change again next
        // time.
        _followed = kind;
    }

    /// <summary>
    /// Searches the very list that _pieces shows, so the index is also the row's place; -1 if
    /// absent.
    /// </summary>
    private static int PlaceOf(long kind) => Common.m_Configs.ItemUp.FindIndex(row => row.ID == kind);

    /// <summary>
    /// Aggregate has no seed and would throw on an empty sequence; the callers take at least one
    /// step.
    /// </summary>
    private static List<long> Sum(IEnumerable<itemUpInfo> steps, Func<itemUpInfo, long[]> gains) =>
        [.. steps.Select(gains).Aggregate((sum, one) => [.. sum.Zip(one, (a, b) => a + b)])];
}

public class UIItemQianghuaTuJianEquipScreen : Cell<UIItemQianghuaTuJianEquipCtrl, ItemUpDefine>
{
    protected override void Fill()
    {
        // Attached before the early return, so a row whose item is unknown can still be picked.
        Now.On(m_Ctrl.btn.Clicked, Pick);
        if (Common.m_Configs.GetItemByID(Row.ID) is not { } item)
            return;
        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(item.imageId);
        UITool.ShowItemName(m_Ctrl.txtName, item);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
}

public class UIItemQianghuaTuJianItemScreen : Cell<UIItemQianghuaTuJianItemCtrl, (int Level, List<long> PvP, List<long> PvE)>
{
    protected override void Fill()
    {
        m_Ctrl.txtAdd.Text = $"+{Row.Level}";
        m_Ctrl.pVPCtrl.Use<UIItemEquipPVPScreen>().UpdateScreen(Row.PvP);
        m_Ctrl.pVECtrl.Use<UIItemEquipPVPScreen>().UpdateScreen(Row.PvE);
    }
}

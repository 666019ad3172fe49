/*
 * Fills and places the open list of a drop-down. The kind and direction in the parameter pick one
 * of the prepared scroll views, and the others are hidden. The template entry of that view is
 * copied once for each text, and each copy learns its index, the asking widget's sign and the
 * chosen index. Then the view gets its height, scrolls to the chosen entry and moves to the asking
 * node.
 */
namespace Client;

public record UIXiaLaParam(Node trans, List<string> itemContents, bool down, int show, XiaLaType xiaLaType, string sign) : ScreenParameter;

public class UIXiaLaCtrl : UICtrlBase
{
    public CommonDropDownNewItemCtrl itemCtrl, itemCtrl1, itemCtrl4, itemCtrl6, itemCtrl7;
    public CommonDropDownNewLTItemCtrl itemCtrl2, itemCtrl3, itemCtrl5, itemCtrl8;
    public CommonDropDownNewDuoItemCtrl itemCtrl9;
    public ScrollView scrollRect, scrollRect1, scrollRect2, scrollRect3, scrollRect4, scrollRect5, scrollRect6,
        scrollRect7, scrollRect8, scrollRect9;
    public Node content, content1, content2, content3, content4, content5, content6, content7, content8, content9;

    /// <summary>
    /// The position in this array is the number that the switch in Open yields, so both must change
    /// together. The entry classes differ from slot to slot, and MakeEntry tells them apart by
    /// type.
    /// </summary>
    public (UISubCtrlBase Entry, ScrollView View, Node Content)[] Lists =>
    [
        (itemCtrl, scrollRect, content), (itemCtrl1, scrollRect1, content1), (itemCtrl2, scrollRect2, content2),
        (itemCtrl3, scrollRect3, content3),
        (itemCtrl4, scrollRect4, content4), (itemCtrl5, scrollRect5, content5), (itemCtrl6, scrollRect6, content6),
        (itemCtrl7, scrollRect7, content7),
        (itemCtrl8, scrollRect8, content8), (itemCtrl9, scrollRect9, content9),
    ];
}

/// <summary>The open list of a drop-down, placed at the widget that asked for it.</summary>
public class UIXiaLaScreen() : Screen<UIXiaLaCtrl, UIXiaLaParam>(UIConst.UIXiaLa)
{
    /// <summary>Half an entry says that more follow.</summary>
    private const float MostSeen = 5.5f, Rim = 2;

    internal bool IsOf(string sign) => m_Param?.sign == sign;

    protected override void Open()
    {
        var lists = m_Ctrl.Lists;
        // Stays -1 without a parameter, and for a pair that has no list, such as DuoKuang1 opening
        // upwards.
        var picked = m_Param == null ? -1 : (m_Param.xiaLaType, m_Param.down) switch
        {
            (XiaLaType.ChangDu1, true) => 0,
            (XiaLaType.ChangDu1, false) => 1,
            (XiaLaType.Yanse, true) => 2,
            (XiaLaType.Yanse, false) => 3,
            (XiaLaType.ChangDu2, true) => 4,
            (XiaLaType.Yanse2, false) => 5,
            (XiaLaType.ChangDu2, false) => 6,
            (XiaLaType.ChangDu3, true) => 7,
            (XiaLaType.Yanse2, true) => 8,
            (XiaLaType.DuoKuang1, true) => 9,
            _ => -1,
        };
        // Runs before the early return, so that an unmatched request hides all the views.
        for (var i = 0; i < lists.Length; i++)
            lists[i].View.SetActiveEx(i == picked);
        if (picked < 0)
            return;

        var (template, view, content) = lists[picked];
        // The parameter can't be null from here on, since picked is -1 without one.
        for (var i = 0; i < m_Param!.itemContents.Count; i++)
        {
            var entry = Now.Copy(template, content);
            entry.SetActiveEx(true);
            MakeEntry(entry).UpdateItem(m_Param.itemContents[i], i, m_Param.sign, m_Param.show);
        }

        // One that opens upwards begins right above its widget, however short it is.
        var each = template.Node.Box!.SizeDelta.Y;
        // With entries 40 high, tallest is 220. Ten of them make 400, so 180 is hidden. If entry 5
        // is chosen, its middle lies at 220, less half the view 110, which is 110 of 180 and gives
        // a position of about 0.39. Entry 0 is clamped to 1, the top, and entry 9 to 0, the
        // bottom.
        var (height, tallest) = (m_Param.itemContents.Count * each, MostSeen * each);
        view.Node.Box!.SizeDelta = view.Node.Box.SizeDelta with { Y = Math.Min(tallest, height) };
        view.Viewport!.Box!.Fill(height > tallest ? Rim : 0);
        // What is chosen stands in sight, in the middle if it can.
        if (height - tallest is > 0 and var hidden)
            view.Position = new(0, 1 - Math.Clamp((m_Param.show + 0.5f) * each - tallest / 2, 0, hidden) / hidden);
        // A widget that is gone by now gives no position, and the list stays where its template
        // has it.
        if (m_Param.trans.Alive())
            Place(Now, view.Node, m_Param.trans.Position);
    }

    /// <summary>
    /// Whatever isn't named here is used as a plain entry, so a further entry class needs its own
    /// case.
    /// </summary>
    private static IPopUpEntry MakeEntry(UISubCtrlBase entry) => entry switch
    {
        CommonDropDownNewLTItemCtrl => entry.Use<CommonDropDownNewLTItemScreen>(),
        CommonDropDownNewDuoItemCtrl => entry.Use<CommonDropDownNewDuoItemScreen>(),
        _ => entry.Use<CommonDropDownNewItemScreen>(),
    };
}

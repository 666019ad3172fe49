/*
 * Holds the two halves of the task window and its arrows. The halves don't meet in this class: the
 * left one broadcasts the chosen row through onCliCkTaskId and the right one listens.
 */
namespace Client;

public class UITaskInfoCtrl : UICtrlBase
{
    public UITaskInfoLeftCtrl leftCtrl;
    public UITaskInfoRightCtrl rightCtrl;
    public Node up, down, up1, down1;
    public ScrollView scrollRect;
}

/// <summary>All lines of tasks, and what the chosen one tells, gives and still asks for.</summary>
public class UITaskInfoScreen() : Screen<UITaskInfoCtrl>(UIConst.UITaskInfo)
{
    protected override void Loaded()
    {
        Life.Atlas("uispr_uitaskdetails");
        foreach (var (place, isTurned) in new[] { (m_Ctrl.up, true), (m_Ctrl.down, false), (m_Ctrl.up1, true), (m_Ctrl.down1, false) })
            PutArrow(place, isTurned);
    }

    protected override void Open()
    {
        PageArrows.Follow(Now, m_Ctrl.scrollRect, m_Ctrl.up1, m_Ctrl.down1);
        // The right half goes first: the left one turns a toggle on as it opens, which picks a
        // line and broadcasts it, and the right half must be listening by then.
        m_Ctrl.rightCtrl.Use<UITaskInfoRightScreen>();
        m_Ctrl.leftCtrl.Use<UITaskInfoLeftScreen>();
    }

    private static void PutArrow(Node place, bool isTurned)
    {
        if (SpriteSlots.Decorate(place, "uispr_jiantou1") is { } arrow)
            arrow.LocalScale = new(1, isTurned ? -1 : 1, 1);
    }
}

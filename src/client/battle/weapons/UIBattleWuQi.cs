/*
 * Shows the flight and the end of one thrown weapon. OnFrame spins it until End is called; End
 * then breaks or fades it and turns the node inactive, which lets UIBattleAtcManager hand it out
 * again, and OnEnabled undoes what End changed.
 */
namespace Client;

public enum WuQiType { Jian, Biao, Futou, ShiTou }

/// <summary>How a thrown weapon ends: it fades, or it breaks.</summary>
public class UIBattleWuQi : Component
{
    private const float FadeSeconds = 0.5f, Turns = 720;

    public WuQiType WuQiType;

    private List<SpriteView> parts = [];
    private bool _isOver;

    public void End()
    {
        _isOver = true;
        if (WuQiType == WuQiType.ShiTou)
        {
            ShowPieces(true);
            Scheduler.InBattle(FadeSeconds, () => Node.Active = false, this);
            return;
        }

        if (WuQiType == WuQiType.Futou)
            Node.LocalAngles = default;
        foreach (var part in parts)
            Tween.Tint(part, () => part.Color, color => part.Color = color, new(1, 1, 1, 0), FadeSeconds).OnDone(() => Node.Active = false);
    }

    protected override void OnCreated() => parts = Node.AllDown<SpriteView>();

    /// <summary>Thrown again, it is whole.</summary>
    protected override void OnEnabled()
    {
        _isOver = false;
        Node.LocalAngles = default;
        parts.ForEach(part => part.Color = new(1, 1, 1));
        if (WuQiType == WuQiType.ShiTou)
            ShowPieces(false);
    }

    protected override void OnFrame()
    {
        // At 720 degrees a second, a frame of 0.05 seconds adds 36. Jian is left out because
        // ArrowMove sets its angle along the flight.
        if (!_isOver && WuQiType != WuQiType.Jian)
            Node.LocalAngles += new Vector3(0, 0, Turns * Clock.Delta);
    }

    /// <summary>The first half of a stone's parts is the whole, the rest its pieces.</summary>
    private void ShowPieces(bool broken)
    {
        // With five parts the half is 2: broken shows parts 2 to 4 and hides 0 and 1, whole does
        // the reverse.
        for (var i = 0; i < parts.Count; i++)
            parts[i].SetActiveEx(i >= parts.Count / 2 == broken);
    }
}

namespace Client;

/// <summary>The word that flashes up over a fighter: a miss, a block, a flight.</summary>
public class FighterIcon(RoleBattleEvent figure) : FighterPart(figure)
{
    public const float OverNumber = 1.32f;

    private const float Seconds = 1, Gap = 0.55f;

    private Scheduler? _end;
    private float _gap;

    public bool IsShown => Go.Active;

    private Node Go => Figure._iconGo;

    public void Show(string name, float seconds = Seconds, float gap = Gap)
    {
        _gap = gap;
        Common.ShowCmdTag(Go, name);
        Go.Active = true;
        _end?.StopScheduler();
        _end = Later(seconds, Hide);
    }

    public void Hide() => Go.Active = false;

    /// <summary>Pictures hang from their upper left corner.</summary>
    public void Place(float height)
    {
        if (Go.Active)
            Go.LocalPosition = new(-(Go.Down<SpriteView>()?.Sprite?.Bounds.Width ?? 0) / 2, height + _gap, 0);
    }
}

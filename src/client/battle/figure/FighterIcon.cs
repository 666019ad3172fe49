namespace Client;

/// <summary>The word that flashes up over a fighter: a miss, a block, a flight.</summary>
public class FighterIcon(RoleBattleEvent figure) : FighterPart(figure)
{
    public const float OverNumber = 1.32f;
    public const string Guard = "fangyu", Block = "block", Critical = "baoji";

    /// <summary>Over figures and their names.</summary>
    private const int OverAll = 32100;

    private const float Seconds = 1, Gap = 0.55f, NumberTop = 0.75f, NumberEnd = 0.1f;

    /// <summary>Of the screen's height: what lies over it belongs to the number of the round.</summary>
    private const float Top = 0.9f;

    private Scheduler? _end;
    private float _gap;
    private Vector3? _tied;

    public bool IsShown => Go.Active;

    /// <summary>Nothing that belongs to a fighter goes further up: large ones who stand farthest back reach to the number of the
    /// round.</summary>
    internal static float Highest => CameraMgr.Instance.ObjCamera is { } camera && camera.Alive()
        ? camera.FromViewport(new(0, Top)).Y : float.MaxValue;

    private Node Go => Figure._iconGo;

    public void Show(string name, float seconds = Seconds, float gap = Gap)
    {
        (_gap, _tied) = (gap == OverNumber && !Fits(gap) ? NumberTop : gap, null);
        Go.Active = true;
        Common.ShowCmdTag(Go, name);
        var word = Go.Down<SpriteView>()!;
        (word.SortLayer, word.SortOrder) = ("Building", OverAll);
        Place(Figure.Plate.Height);
        _end?.StopScheduler();
        _end = Later(seconds, Hide);
    }

    /// <summary>The number of a blow stays where it fell, and its word with it, while the struck one reels back.</summary>
    public void ShowOfBlow(string name)
    {
        Show(name, gap: OverNumber);
        _tied = Node.Position;
    }

    /// <summary>Whoever stands farthest back has the number of the round above him: the word then stands beside that of the blow.</summary>
    private bool Fits(float gap) => Node.Position.Y + Figure.Plate.Height + gap < Highest;

    public void Hide() => Go.Active = false;

    /// <summary>What the word covers, with the middle as its place.</summary>
    public Rect? Covered => Go is { Active: true, Position: var at } && Go.Down<SpriteView>()?.Sprite?.Bounds is { } size
        ? new(at.X + size.Width / 2, at.Y - size.Height / 2, size.Width, size.Height) : null;

    /// <summary>Pictures hang from their upper left corner.</summary>
    public void Place(float height)
    {
        if (!Go.Active)
            return;
        var left = _gap == NumberTop ? NumberEnd : -(Go.Down<SpriteView>()?.Sprite?.Bounds.Width ?? 0) / 2;
        Go.LocalPosition = new(left, height + _gap, 0);
        if (_tied is { } fell)
            Go.Position += fell - Node.Position;
    }
}

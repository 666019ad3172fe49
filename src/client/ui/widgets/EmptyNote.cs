namespace Client;

/// <summary>Shows a text where a list has nothing to show, and an empty nest above it where there is room.</summary>
public class EmptyNote : Component
{
    private const float Side = 84, Above = 64, Room = 115;

    public ReuseLayout? list;
    private Image? _nest;

    protected override void OnStarted()
    {
        if (list?.Node.Box is not { } around || Node.Box is not { } own)
            return;
        // The window may still be growing.
        var (low, high) = own.Corners;
        if ((around.Corners.UpperRight.Y - (low.Y + high.Y) / 2) * own.Rect.Height < Room * (high.Y - low.Y))
            return;
        var nest = new Node("nest", Node) { Layer = Node.Layer };
        _nest = nest.Add<Image>();
        _nest.Sprite = UITool.Public("icon_empty");
        _nest.HitTarget = false;
        nest.Box!.SizeDelta = new(Side, Side);
        nest.Box.Position = new(0, Above);
    }

    protected override void OnFrame()
    {
        if (Node.Get<Label>() is { } note)
            note.Enabled = list?.cellCount == 0;
        if (_nest != null)
            _nest.Enabled = list?.cellCount == 0;
    }
}

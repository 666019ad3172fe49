namespace Client;

public partial class GameUIManager
{
    private const float ComesWithin = 0.25f, WaitsUnseen = 0.6f, SecondsToTurn = 2, WheelSide = 72, WordSize = 20;

    private Image? _wheel;
    private Label? _drawn;
    private double _drawnSince = double.MaxValue;

    /// <summary>A window comes with what it has asked for when it opened, unless the server takes its time.</summary>
    private static bool IsUntold(double begun) => Clock.Now < begun + ComesWithin
        && Common.m_ThreadPoolMgr.GetAllGameSocketDriver().Values.Any(line => line.Open.IsAnySince(begun));

    /// <summary>A wheel turns over the windows while the server takes its time for what the player has pressed, and while a
    /// window's pictures are still being drawn, which it also says.</summary>
    private void ShowWaiting()
    {
        var isDrawn = loadingList.Count > 0 && loadingList.Values.Any(static screen => screen.IsBeingDrawn);
        _drawnSince = isDrawn ? Math.Min(_drawnSince, Clock.Now) : double.MaxValue;
        isDrawn = Clock.Now - _drawnSince > WaitsUnseen;
        var isAwaited = isDrawn;
        foreach (var line in Common.m_ThreadPoolMgr.GetAllGameSocketDriver().Values)
            isAwaited |= line.Open.IsAwaited(WaitsUnseen);
        // Both tell of waiting themselves.
        isAwaited = isAwaited && !uiContainer.Values.Any(open => open.prefabName is UIConst.UINetMsg or UIConst.UILoading);
        if (isAwaited && !_wheel.Alive())
        {
            _wheel = new Node("Waiting", uiCanvas.Node) { Layer = uiCanvas.Node.Layer }.Add<Image>();
            _wheel.Sprite = UITool.Public("img_wangluo_1");
            _wheel.HitTarget = false;
            _wheel.Node.Box!.SizeDelta = new(WheelSide);
            _drawn = new Node("Drawn", uiCanvas.Node) { Layer = uiCanvas.Node.Layer }.Add<Label>();
            _drawn.Style = new() { Size = WordSize, Bold = true, Outline = new(0, 0, 0, 0.8f), OutlineWidth = 3 };
            _drawn.HitTarget = false;
            _drawn.Across = Align.Middle;
            (_drawn.Node.Box!.SizeDelta, _drawn.Node.Box.Position) = (new(600, 2 * WordSize), new(0, -WheelSide));
        }

        if (_wheel.Alive())
        {
            _wheel.Node.Active = isAwaited;
            _drawn!.Node.Active = isAwaited && isDrawn;
            if (isDrawn)
                _drawn.Text = Text(TextId.PicturesBeingDrawn);
            _wheel.Node.LocalAngles = new(0, 0, (float)(-360 * (Clock.Now / SecondsToTurn % 1)));
        }
    }
}

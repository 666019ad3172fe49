namespace Client;

public partial class GameUIManager
{
    private const float WaitsUnseen = 0.6f, SecondsToTurn = 2, WheelSide = 72;

    private Image? _wheel;

    /// <summary>A wheel turns over the windows while the server takes its time for what the player has pressed.</summary>
    private void ShowWaiting()
    {
        var isAwaited = false;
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
        }

        if (_wheel.Alive())
        {
            _wheel.Node.Active = isAwaited;
            _wheel.Node.LocalAngles = new(0, 0, (float)(-360 * (Clock.Now / SecondsToTurn % 1)));
        }
    }
}

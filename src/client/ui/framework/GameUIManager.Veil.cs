/*
 * Keeps the screen dark between a window that closes and the next one, with a plain image in the
 * colour of the closed window's mask. Close calls LeaveVeil while the window's node still exists,
 * FadeVeil runs each frame, and ComeIn lifts the veil when a darkening window appears.
 */
namespace Client;

public partial class GameUIManager
{
    private const float VeilFades = 0.12f, VeilWaits = 0.6f;               // seconds

    private Image? _veil;
    /// <summary>
    /// Kept after closing, as the veil still needs its mask colour and its place in the order.
    /// </summary>
    private ScreenBase? _veiled;
    private double _veiledAt;

    /// <summary>Where one window leads to the next, what lies behind them stays dark in between.</summary>
    private void LeaveVeil(ScreenBase closed)
    {
        if (!closed.ctrl.Darkens || !closed.ctrl.Node.ActiveInTree)
            return;
        LiftVeil();
        _veil = Filling("Veil", uiRoot).Add<Image>();
        _veil.Color = closed.ctrl.maskCol;
        _veil.HitTarget = false;
        (_veiled, _veiledAt) = (closed, Clock.Now);
        PlaceVeil();
    }

    /// <summary>Where the mask of the closed window was.</summary>
    private void PlaceVeil()
    {
        if (_veil.Alive())
            _veil.Node.Index = uiContainer.Values.Count(open => Compare(open, _veiled!) < 0);
    }

    private void FadeVeil()
    {
        // The veil holds for up to 0.6 seconds while a window other than the currency bar is
        // loading, and otherwise starts to fade at once.
        if (!_veil.Alive() || Clock.Now < _veiledAt + VeilWaits && loadingList.Values.Any(next => next.prefabName != UIConst.UICurrency))
            return;
        // The loss is a share of the mask's own alpha, so fading takes 0.12 seconds whatever the
        // colour: from 0.6, a frame of 0.03 seconds takes away 0.15.
        var left = _veil.Color.A - _veiled!.ctrl.maskCol.A * Clock.RealDelta / VeilFades;
        _veil.Color = _veil.Color with { A = left };
        if (left <= 0)
            LiftVeil();
    }

    private void LiftVeil()
    {
        if (_veil.Alive())
            _veil.Node.Destroy();
        (_veil, _veiled) = (null, null);
    }
}

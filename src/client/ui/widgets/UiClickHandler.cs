/*
 * Passes the pointer events of a node on to delegates, and repeats onLongDown while the node is
 * held. PointerDown starts a scheduler for that, PointerUp stops it, and PointerClick swallows the
 * click if the hold has counted. UiClickEventer.Get returns the handler already on a node, so its
 * users share the delegates and should add to them with +=.
 */
namespace Client;

/// <summary>Reports what the pointer does to any node.</summary>
public class UiClickHandler : Component, IPointerHover, IPointerPress, IPointerClick
{
    public Action<PointerEvent>? onClick, onEnter, onExit, onDown, onUp, onLongDown;

    private Scheduler? _held;
    private bool _hasCounted;

    /// <summary>
    /// A node that is grey, or that has no onClick, does not answer clicks.
    /// </summary>
    bool IPointerClick.Answers => onClick != null && Node.Get<UIGrey>() is not { isHui: true };

    /// <summary>Letting go after a long press is no click of its own.</summary>
    public void PointerClick(PointerEvent e)
    {
        if (!_hasCounted)
            onClick?.Invoke(e);
        _hasCounted = false;
    }

    public void PointerEnter(PointerEvent e) => onEnter?.Invoke(e);
    public void PointerExit(PointerEvent e) => onExit?.Invoke(e);

    public void PointerDown(PointerEvent e)
    {
        onDown?.Invoke(e);
        _held?.StopScheduler();
        // Cleared here too, as a hold may end without a click that would clear it.
        _hasCounted = false;
        _held = Scheduler.Get(this, -1, 0.1f, () =>
        {
            onLongDown?.Invoke(e);
            // Without a listener for onLongDown, a long press still ends as a click.
            _hasCounted = onLongDown != null;
        }).SetDaley(1).StartScheduler();
    }

    public void PointerUp(PointerEvent e)
    {
        onUp?.Invoke(e);
        _held?.StopScheduler();
        _held = null;
    }
}

public static class UiClickEventer
{
    public static UiClickHandler Get(Node node) => node.Get<UiClickHandler>() ?? node.Add<UiClickHandler>();
}

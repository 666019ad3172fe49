namespace Client;

/// <summary>A panel over the map through which names would shine.</summary>
public class SeeThrough : Component
{
    private static readonly List<SeeThrough> _shown = [];

    protected override void OnEnabled() => _shown.Add(this);
    protected override void OnDisabled() => _shown.Remove(this);

    /// <summary>What of the map lies under such panels.</summary>
    internal static void Find(List<(Vector2 Low, Vector2 High)> areas)
    {
        areas.Clear();
        if (CameraMgr.Instance is not { MainCamera: { } window, ObjCamera: { } map })
            return;
        foreach (var panel in _shown)
        {
            var (low, high) = panel.Node.Box!.Corners;
            areas.Add((Under(low), Under(high)));
        }

        Vector2 Under(Vector2 corner) => map.ToWorld(window.ToScreen(new(corner, 0))) is var at ? new(at.X, at.Y) : default;
    }
}

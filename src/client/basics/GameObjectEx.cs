namespace Client;

public enum ERenderLayer { None, UI, UIRole, Role, Npc, TopUI, TopUIRole, NewUiRole, HUD }

/// <summary>Short ways to handle nodes that may be absent.</summary>
public static partial class GameObjectEx
{
    public static void SetActiveEx(this Component? component, bool active)
    {
        if (component.Alive())
            component.Node.Active = active;
    }

    public static void SetActiveEx(this Node? node, bool active)
    {
        if (node.Alive())
            node.Active = active;
    }

    public static bool GetActiveEx(this Component? component) => component.Alive() && component.Node.Active;

    public static void SetLayer(this Node node, ERenderLayer layer, bool children = true) =>
        node.SetLayer(Layers.Index(layer.ToString()), children);

    public static void StopAllCoroutines(this Node node) => node.Get<Component>()?.StopAll();

    public static void StopTween(this Node node)
    {
        foreach (var child in node.Children)
            Tween.KillAll(child);
        Tween.KillAll(node);
    }

    /// <summary>Left, bottom, right and top in the world; zeros without a rectangle.</summary>
    public static float[] GetWorldCorners(this Node node) =>
        node.Box?.Corners is var (from, to) ? [from.X, from.Y, to.X, to.Y] : [0, 0, 0, 0];

    /// <summary>Makes the action the button's only listener.</summary>
    public static void AddListener(this Button button, Action action)
    {
        button.Clicked.Clear();
        button.Clicked.Add(action);
    }
}

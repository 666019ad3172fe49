namespace Engine;

public sealed partial class Node
{
    /// <summary>The layout rectangle of every node below a canvas.</summary>
    public Box? Box { get; private set; }

    /// <summary>Gives this node and all below it a box: below a canvas, and in templates of windows.</summary>
    internal void NeedBox()
    {
        if (Box == null)
        {
            var at = new Vector2(_place.X, _place.Y);
            Box = new(this);
            if (at != default)
                Box.Local = at;
        }
        foreach (var child in Children)
            child.NeedBox();
    }

    /// <summary>Children were added, removed, hidden, shown or put into another order: groups have to arrange them anew.</summary>
    private void OnRearranged() => Layout.Mark(this);
}

namespace Engine;

public sealed partial class Node
{
    internal Copier? CopiedBy;
    internal Node? Twin;

    /// <summary>
    /// Copies a node with all below it. References inside the template point into the copy; only when all of them are set,
    /// the components of an active copy are created.
    /// </summary>
    public static Node Copy(Node template, Node? parent = null)
    {
        ArgumentNullException.ThrowIfNull(template);
        var copy = new Copier().Copy(template);
        copy.Name += "(Clone)";
        copy.Attach(parent, root: parent == null);
        copy.Refresh();
        parent?.OnRearranged();
        return copy;
    }

    internal Node Twinned(Copier by)
    {
        var copy = new Node(Name, _layer) { _own = _own, _place = _place, _angles = _angles, _scale = _scale };
        (CopiedBy, Twin) = (by, copy);
        if (Box != null)
        {
            copy.Box = new(copy);
            copy.Box.CopyFrom(Box);
        }
        foreach (var part in Parts)
        {
            var twin = (Component)Activator.CreateInstance(part.GetType())!;
            twin.Attach(copy);
            twin.Prepare(part.Enabled);
            copy.Parts.Add(twin);
        }
        foreach (var child in Children)
        {
            var twin = child.Twinned(by);
            twin.Parent = copy;
            copy.Children.Insert(copy.Children.Count, twin);
        }
        return copy;
    }
}

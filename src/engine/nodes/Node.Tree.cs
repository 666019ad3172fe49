namespace Engine;

public sealed partial class Node
{
    private bool _own = true, _root;

    private NodeList? Siblings => Parent?.Children ?? (_root ? Runtime.Current.Roots : null);

    /// <summary>The own flag; the node runs when all nodes above it are active too.</summary>
    public bool Active
    {
        get => _own;
        set
        {
            if (Gone || _own == value)
                return;
            _own = value;
            Refresh();
            OnRearranged();
        }
    }

    public bool ActiveInTree { get; private set; }

    /// <summary>Becomes the last child; without a parent a root of the active scene.</summary>
    public void SetParent(Node? parent, bool keepWorld = true)
    {
        if (Gone || parent == Parent && (parent != null || _root))
            return;
        if (parent is { Gone: true })
            return;
        for (var node = parent; node != null; node = node.Parent)
            if (node == this)
                throw new ArgumentException($"{this} can't become a child of {parent}, which lies below it");

        var held = keepWorld ? HoldPlace() : default;
        OnRearranged();
        Detach();
        Attach(parent, root: parent == null);
        if (keepWorld)
            PutPlace(held);
        var stays = ActiveInTree;
        Refresh();
        if (stays && ActiveInTree)
            RegroupParts();
        OnRearranged();
    }

    /// <summary>Destroys every child.</summary>
    public void Clear()
    {
        foreach (var child in Children)
            child.Destroy();
    }

    /// <summary>Out of the tree and gone at once; its components hear of it at the end of the frame.</summary>
    public void Destroy()
    {
        if (Gone)
            return;
        Leave();
        Runtime.Current.Dying.Add(this);
    }

    /// <summary>The same, but the components hear of it inside the call.</summary>
    public void DestroyNow()
    {
        if (Gone)
            return;
        Leave();
        End();
    }

    /// <summary>The last callbacks, children first.</summary>
    internal void End()
    {
        foreach (var child in Children)
            child.End();
        for (var i = Parts.Count - 1; i >= 0; i--)
            Parts[i].End();
        Parent = null;
    }

    private void Leave()
    {
        OnRearranged();
        var parent = Parent;
        Detach();
        Parent = parent;                                                   // for the last callbacks
        Doom();
    }

    private void Doom()
    {
        (Gone, ActiveInTree) = (true, false);
        foreach (var part in Parts)
            part.Doom();
        foreach (var child in Children)
            child.Doom();
    }

    private void Attach(Node? parent, bool root)
    {
        (Parent, _root) = (parent, root);
        if (parent is { Gone: true })
        {
            Gone = true;
            return;
        }
        Siblings?.Insert(Siblings.Count, this);
        if (parent?.Box != null)
            NeedBox();
        Moved();
    }

    private void Detach()
    {
        if (Siblings is { } siblings && siblings.IndexOf(this) is >= 0 and var index)
            siblings.RemoveAt(index);
        (Parent, _root) = (null, false);
    }

    /// <summary>Brings this node, all below it and their components in line with the active flags.</summary>
    private void Refresh()
    {
        var active = _own && !Gone && (Parent?.ActiveInTree ?? _root);
        if (active == ActiveInTree)
            return;
        Runtime.Current.HasAppeared |= active;
        var parts = Runtime.Current.Lend();
        Switch(active, parts);
        if (active)
            foreach (var part in parts)
                part.Refresh();
        else
        {
            foreach (var part in parts)
                part.StopAll();
            for (var i = parts.Count - 1; i >= 0; i--)
                parts[i].Refresh();
        }
        Runtime.Current.GiveBack(parts);
    }

    private void Switch(bool active, List<Component> parts)
    {
        ActiveInTree = active;
        parts.AddRange(Parts);
        foreach (var child in Children)
            if (child._own && child.ActiveInTree != active)
                child.Switch(active, parts);
    }

    /// <summary>Something above has changed that decides with what the drawables here are sorted.</summary>
    internal void RegroupParts()
    {
        foreach (var part in Parts)
            SortedList.Place(part);
        foreach (var child in Children)
            child.RegroupParts();
    }
}

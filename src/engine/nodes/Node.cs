namespace Engine;

/// <summary>
/// A place in the tree that holds components. Scenes run the nodes that are active; a template belongs to no scene and never runs.
/// </summary>
public sealed partial class Node
{
    internal readonly List<Component> Parts = [];

    private int _layer;

    private Node(string name, int layer) => (Name, _layer) = (name, layer);

    /// <summary>Active, on its parent's layer; without a parent a root of the active scene.</summary>
    public Node(string name, Node? parent = null) : this(name, parent?._layer ?? 0)
    {
        Runtime.OnMain();
        Attach(parent, root: parent == null);
        Refresh();
    }

    /// <summary>Outside every scene: neither it nor what lies below it runs, only its copies do.</summary>
    public static Node Template(string name) => new(name, 0);

    public string Name { get; set; }
    public Node? Parent { get; private set; }
    public NodeList Children { get; } = new();
    public bool Gone { get; private set; }

    /// <summary>What it is about: a row's key, say. If that changes, it has to be seen before a press can mean it.</summary>
    public object? Subject { get; set; }

    /// <summary>When it came into view, or something else to its place.</summary>
    public double Came { get; set; } = double.NegativeInfinity;

    /// <summary>When this window opened, if it is one, or what has to be read here came into reach.</summary>
    public double Opened { get; set; } = double.NegativeInfinity;

    /// <summary>Survives scene changes; counts for root nodes only.</summary>
    public bool Persistent { get; set; }

    /// <summary>With all below it, it moves on while the game's time stands still, and no faster than that when it runs.</summary>
    public bool Steady { get; set; }

    /// <summary>How fast time goes for it; 0 in a pause.</summary>
    public float Pace => IsSteady ? 1 : Clock.Scale;

    internal bool IsSteady => Steady || Parent is { IsSteady: true };

    public int Layer { get => _layer; set => SetLayer(value, children: false); }

    /// <summary>The place among the siblings; later ones are drawn on top.</summary>
    public int Index
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Gone || Siblings is not { } siblings)
                return;
            siblings.RemoveAt(siblings.IndexOf(this));
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            OnRearranged();
        }
    }

    public void SetLayer(int layer, bool children)
    {
        if (layer is < 0 or > 31)
            throw new ArgumentOutOfRangeException(nameof(layer), layer, "no layer has this number; Layers.Index gives it by name");
        _layer = layer;
        if (children)
            foreach (var child in Children)
                child.SetLayer(layer, true);
    }

    /// <summary>"Border/Check" below this node; hidden ones too. Of several with one name the first that leads further.</summary>
    public Node? Find(string path) => Find(Children, path);

    internal static Node? Find(NodeList among, ReadOnlySpan<char> path)
    {
        var end = path.IndexOf('/');
        var name = end < 0 ? path : path[..end];
        foreach (var node in among)
            if (name.SequenceEqual(node.Name) && (end < 0 ? node : Find(node.Children, path[(end + 1)..])) is { } found)
                return found;
        return null;
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    internal Component Add(Component part)
    {
        part.Attach(this);
        if (Gone)
            return part;
        Parts.Add(part);
        if (part is Canvas or Graphic or LayoutGroup or FitSize)
            NeedBox();
        part.Refresh();
        OnRearranged();
        return part;
    }

    public T? Get<T>() where T : class
    {
        foreach (var part in Parts)
            if (part is T found)
                return found;
        return null;
    }

    public T? Up<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    public T? Down<T>(bool hidden = true) where T : class
    {
        if (!hidden && !ActiveInTree)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in Children)
            if (child.Down<T>(hidden) is { } found)
                return found;
        return null;
    }

    public List<T> AllDown<T>(bool hidden = true) where T : class
    {
        var found = new List<T>();
        AllDown(hidden, found);
        return found;
    }

    internal void AllDown<T>(bool hidden, List<T> found) where T : class
    {
        if (!hidden && !ActiveInTree)
            return;
        foreach (var part in Parts)
            if (part is T wanted)
                found.Add(wanted);
        foreach (var child in Children)
            child.AllDown(hidden, found);
    }

    public override string ToString() => Parent == null ? Name : $"{Parent}/{Name}";
}

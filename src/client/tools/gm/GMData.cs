/*
 * Holds the menus and commands of the console as a tree of named nodes, reached by paths such as
 * 人物/等级. AddGMCommand makes the missing menus, then Attach adds the command unless its name is
 * taken there. The node keeps only the name; the command itself lies in GMCommandManager, where
 * the form looks it up.
 */
namespace Client;

public enum EGMUIType { Meun, Button, Input, Custom, Toggle }

public enum EInputType { Number, Boolean, String }

/// <summary>A menu or a command of the makers' console, or one thing that a command asks for.</summary>
public class UIDataNode(string name, EGMUIType type)
{
    public string name = name, value = "0";
    public EGMUIType type = type;
    /// <summary>
    /// Set by Add and null at the root; the way back through the menus follows it.
    /// </summary>
    public UIDataNode? parent;
    public readonly List<UIDataNode> children = [];

    /// <summary>By names from here on, with "/" between them.</summary>
    public UIDataNode? Find(string name)
    {
        // 人物/等级 is cut into 人物, sought among the children, and 等级, sought inside that child. A
        // missing step gives null, and a node with "/" in its own name cannot be found.
        var cut = name.IndexOf('/');
        var child = children.Find(c => c.name == (cut < 0 ? name : name[..cut]));
        return cut < 0 ? child : child?.Find(name[(cut + 1)..]);
    }

    public bool Contains(string name) => children.Exists(c => c.name == name);
    public bool Contains(UIDataNode node) => Contains(node.name);
    public UIDataNode Add(string name, EGMUIType type) => Add(new UIDataNode(name, type));

    public UIDataNode Add(UIDataNode node)
    {
        node.parent = this;
        children.Add(node);
        return node;
    }

    /// <summary>
    /// Does not look for an equal name; Attach does so before it calls this.
    /// </summary>
    public void AddCommand(GMCommand command)
    {
        Add(command.name, EGMUIType.Custom);
        GMCommandManager.Instance.RegisterCommand(command);
    }

    public void Remove(UIDataNode node) => children.Remove(node);
    public override string ToString() => name;
}

/// <summary>The tree of menus, with a command in most of the leaves.</summary>
public class GMData : SingletonTemplate<GMData>
{
    public UIDataNode root = null!;

    public override void Init() => root = new("root", EGMUIType.Meun);

    /// <summary>Makes the menus of a path that are missing.</summary>
    public static void AppendNode(UIDataNode root, string path) =>
        path.Split('/').Aggregate(root, (node, name) => node.Find(name) ?? node.Add(name, EGMUIType.Meun));

    public UIDataNode? FindNode(string name) => root.Find(name);
    public bool AddNode(string path, string name, EGMUIType type) => AddNode(path, new UIDataNode(name, type));
    /// <summary>
    /// The menu must exist already, as only AddGMCommand makes missing ones.
    /// </summary>
    public bool AddNode(string path, UIDataNode node) => Attach(path, node.name, menu => menu.Add(node));

    public bool AddGMCommand(string path, GMCommand command)
    {
        // Comes first so that Attach finds the path; what can still fail is a name already in use
        // there.
        AppendNode(root, path);
        return Attach(path, command.name, menu => menu.AddCommand(command));
    }

    private bool Attach(string path, string name, Action<UIDataNode> add)
    {
        if (FindNode(path) is not { } menu || menu.Contains(name))
        {
            Log.Error($"添加节点失败:{path}");
            return false;
        }

        add(menu);
        return true;
    }
}

/*
 * Keeps a tree of counters in which a point is lit while its count is above zero. RedPointManager
 * holds the roots and resolves paths, while each RedPoint knows its children by name and its
 * parent. A change goes up only when a count leaves or reaches zero: two notices on a/b make b 2
 * and a 1, and a drops only when b is empty. Attach a point before it counts, since attaching
 * passes no notices up.
 */
namespace Client;

/// <summary>A red dot. It counts its own notices and one for each child that has any.</summary>
public class RedPoint(Node? point, Action<bool>? onResult)
{
    public Node? point = point;
    public Action<bool>? onResult = onResult;
    public readonly Dictionary<string, RedPoint> childPoint = [];
    public RedPoint? parentPoint;
    public string URL = "";

    public RedPoint(Action<bool>? onResult) : this(null, onResult) { }

    public int pointNum { get; private set; }

    public void OnAdd()
    {
        if (pointNum++ == 0)
            parentPoint?.OnAdd();
        // Runs for each notice, so onResult hears true again while the dot is already lit.
        Show(true);
    }

    public void OnRemove()
    {
        if (pointNum > 1)
            pointNum--;
        else
            OnRemoveAll();
    }

    public void OnRemoveAll()
    {
        // A point that was already dark has nothing to take back from its parent, so clearing it
        // twice lowers the parent's count once.
        var had = pointNum > 0;
        pointNum = 0;
        Show(false);
        if (had)
            parentPoint?.OnRemove();
    }

    public RedPoint? GetRedPoint(string child) => childPoint.GetValueOrDefault(child);

    public RedPoint? GetRedPoint(List<string> names)
    {
        if (names.Count == 0)
            return null;
        var found = this;
        // A missing name makes found null, and it stays null for the rest of the path.
        foreach (var name in names)
            found = found?.GetRedPoint(name);
        return found;
    }

    /// <summary>
    /// Without a name or a node nothing is attached and the argument comes back as it was. A name
    /// already in use passes to the new node.
    /// </summary>
    public RedPoint? OnCreatePoint(string? name, RedPoint? node)
    {
        if (string.IsNullOrEmpty(name) || node == null)
            return node;
        childPoint[name] = node;
        node.parentPoint = this;
        node.URL = $"{URL}/{name}";
        return node;
    }

    private void Show(bool lit)
    {
        point.SetActiveEx(lit);
        onResult?.Invoke(lit);
    }
}

/// <summary>The roots of the red dots, by name. Paths join names with "/".</summary>
public partial class RedPointManager : SingletonMono<RedPointManager>
{
    public Dictionary<string, RedPoint> allRedPoint { get; } = [];

    public RedPoint CreateRedPoint(string name, Action<bool>? listener) => CreateRedPoint(name, new RedPoint(listener));

    public RedPoint CreateRedPoint(string name, RedPoint node)
    {
        allRedPoint[name] = node;
        node.parentPoint = null;
        node.URL = name;
        return node;
    }

    public RedPoint CreateRedPoint(string? path, string name, RedPoint node)
    {
        if (string.IsNullOrEmpty(path))
            return CreateRedPoint(name, node);
        GetRedPoint(path)?.OnCreatePoint(name, node);
        return node;
    }

    public RedPoint? GetRedPoint(string? path)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        // For a/b/c the root is a, and b and c are then looked up below it.
        var names = path.Split('/');
        var root = allRedPoint.GetValueOrDefault(names[0]);
        return names.Length == 1 ? root : root?.GetRedPoint([.. names.Skip(1)]);
    }

    public void OnRemove(string path) => GetRedPoint(path)?.OnRemove();
}

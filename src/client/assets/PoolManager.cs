/*
 * Keeps nodes and plain objects for another use. PoolManager holds one GameObjectPool per key, and
 * its OnFrame destroys only their idle nodes, so a pool saves copies just for short gaps. A
 * GameObjectPool hands nodes out with Pop and takes them back with Push, at once or after a delay
 * tracked in _later. PoolObject does the same for objects that implement IReference, without delay
 * or timed emptying.
 */
namespace Client;

/// <summary>Pools by the name of their template, emptied every ten seconds.</summary>
public partial class PoolManager : SingletonMono<PoolManager>
{
    private const int releaseInterval = 10;

    private readonly OrderedDictionary<string, GameObjectPool> GoPool = [];
    private readonly Dictionary<string, object> ObjPool = [];
    private double timeCount;

    public GameObjectPool RegisterGoPool(Node template) => RegisterGoPool(template, template.Name);
    /// <summary>
    /// The first template under a key stays: another of the same name gets the pool of the first.
    /// </summary>
    public GameObjectPool RegisterGoPool(Node template, string key) =>
        GoPool.TryGetValue(key, out var pool) ? pool : GoPool[key] = new(template);

    public void ClearGoPool()
    {
        foreach (var pool in GoPool.Values)
            pool.Clear(clearDaley: true);
        // A pool that someone still holds goes on working, but OnFrame no longer empties it.
        GoPool.Clear();
    }

    protected override void OnStarted() => timeCount = Clock.Now;

    protected override void OnFrame()
    {
        if (Clock.Now - timeCount <= releaseInterval)
            return;
        foreach (var pool in GoPool.Values)
            pool.Clear(clearDaley: false);
        timeCount = Clock.Now;
    }
}

public partial class GameObjectPool(Node prefab)
{
    private readonly Stack<Node> pool = [];
    private readonly Dictionary<Node, Scheduler> _later = [];

    public void Push(Node go, Action<Node>? callback = null)
    {
        if (!pool.Contains(go))
            pool.Push(go);
        go.SetActiveEx(false);
        callback?.Invoke(go);
    }

    /// <summary>Takes the node back after some seconds, during which it stays as it is.</summary>
    public void Push(Node go, float delay, Action<Node>? callback = null)
    {
        // A node already idle or waiting is left alone, so it has one timer at most.
        if (pool.Contains(go) || _later.ContainsKey(go))
            return;
        _later[go] = Scheduler.InBattle(delay, () =>
        {
            _later.Remove(go);
            // A node destroyed during the wait is neither pooled nor reported.
            if (go.Alive())
                Push(go, callback);
        }, PoolManager.Instance);
    }

    public Node Pop(Action<Node>? callback = null)
    {
        Node? go = null;
        // Nodes destroyed while idle are thrown away here until a living one turns up or the stack
        // is empty, which leaves go null.
        while (!go.Alive() && pool.TryPop(out go))
        {
        }

        if (!go.Alive())
            go = Node.Copy(prefab);
        go.Active = true;
        callback?.Invoke(go);
        return go;
    }

    public void Clear(bool clearDaley)
    {
        foreach (var go in pool)
            go.Destroy();
        pool.Clear();
        if (!clearDaley)
            return;

        foreach (var (go, timer) in _later)
        {
            // Without this the timer would still fire for a node that is gone.
            timer.StopScheduler();
            go.Destroy();
        }

        _later.Clear();
    }
}

/// <summary>
/// Pop calls Create and Push calls Release, on new and used objects alike, so both can run many
/// times on one object.
/// </summary>
public interface IReference
{
    void Create();
    void Release();
}

public class PoolObject<T> where T : IReference, new()
{
    private readonly Stack<T> pool = [];

    public int Count => pool.Count;

    public void Push(T item)
    {
        if (!pool.Contains(item))
            pool.Push(item);
        item.Release();
    }

    public T Pop()
    {
        var item = pool.TryPop(out var idle) ? idle : new();
        item.Create();
        return item;
    }

    public void Clear() => pool.Clear();
}

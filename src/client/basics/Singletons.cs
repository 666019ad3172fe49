/*
 * Hands out shared objects made on first request: plain managers, managers that are components on
 * nodes, single objects of other classes, and data kept per role id. Asking for an instance finds
 * the stored one or goes through a maker, which looks again under a lock before it creates. What
 * is stored is also registered with Setup.AtClear, and that action empties the field or dictionary
 * without calling UnInit; only DestroyInstance calls it.
 */
using System.Threading;

namespace Client;

/// <summary>Managers that are plain objects, made on first use.</summary>
public abstract class SingletonTemplate<T> where T : SingletonTemplate<T>, new()
{
    private static readonly Lock syncRoot = new();
    private static volatile T? instance;

    public static T Instance => instance ?? Make();

    public static void CreateInstance() => _ = Instance;
    public static bool InstanceExsit() => instance != null;

    public static void DestroyInstance()
    {
        instance?.UnInit();
        instance = null;
    }

    public virtual void Init() { }
    public virtual void UnInit() { }

    private static T Make()
    {
        lock (syncRoot)
        {
            // Another thread may have finished making it between the check in Instance and the
            // taking of the lock.
            if (instance is { } made)
                return made;

            // Stored before Init, which may ask for it.
            instance = made = new T();
            Setup.AtClear(() => instance = null);
            made.Init();
            return made;
        }
    }
}

/// <summary>Managers that are components, each on a persistent node named after its class.</summary>
public abstract class SingletonMono<T> : Component where T : SingletonMono<T>, new()
{
    private static readonly Lock syncRoot = new();
    private static T? instance;

    public static T Instance => instance.Alive() ? instance : Make();

    public static void CreateInstance() => _ = Instance;
    public static bool InstanceExsit() => instance.Alive();

    public static void DestroyInstance()
    {
        instance?.UnInit();
        if (instance.Alive())
            instance.Node.Destroy();
        instance = null;
    }

    public virtual void Init() { }
    public virtual void UnInit() { }

    protected override void OnCreated()
    {
        // A component that was added by other means than Make registers itself here, unless a live
        // one already holds the place. An override that leaves out the base call loses this.
        if (!instance.Alive())
            Register();
    }

    private static T Make()
    {
        lock (syncRoot)
        {
            if (instance.Alive())
                return instance;

            Scenes.All<T>().ForEach(stray => stray.Node.Destroy());
            var made = new Node(typeof(T).Name).Add<T>();
            // If OnCreated ran during Add, the component is registered already, and a second
            // Register would run Init twice.
            if (instance != made)
                made.Register();
            return made;
        }
    }

    private void Register()
    {
        instance = (T)this;
        Node.Name = typeof(T).Name;
        Node.Persistent = true;
        Setup.AtClear(() => instance = null);
        Init();
    }
}

/// <summary>The one object of any class, or that of the current role for per-role data.</summary>
public static class Singleton<T> where T : class, new()
{
    private static readonly Lock syncRoot = new();
    private static volatile T? instance;

    private static readonly bool _isPerRole = typeof(T).IsSubclassOf(typeof(MultiSingleton));

    /// <summary>
    /// Per-role classes leave the instance field unused and are looked up at each call. A reference
    /// kept across a change of role still points to the data of the earlier role.
    /// </summary>
    public static T Instance => _isPerRole ? MultiDataMgr<T>.Get() : instance ?? Make();

    private static T Make()
    {
        lock (syncRoot)
        {
            if (instance is { } made)
                return made;

            // The field is set only after the constructor returns, so a constructor of T must not
            // ask for this Instance.
            Setup.AtClear(() => instance = null);
            return instance = new T();
        }
    }
}

/// <summary>Marks a class as data that exists once for each role.</summary>
public abstract class MultiSingleton;

public static class MultiDataMgr<T> where T : class, new()
{
    private static readonly Dictionary<long, T> m_MultiDatas = [];

    public static T Get() => GetEx(0);

    public static T GetEx(long thisRid)
    {
        // 0 stands for the role logged in now: while that is 7, GetEx(0) and GetEx(7) give the
        // same object. Asking creates missing data; IsContains asks without creating.
        var rid = thisRid == 0 ? Role.realCurLoginRid : thisRid;
        if (m_MultiDatas.TryGetValue(rid, out var data))
            return data;

        if (m_MultiDatas.Count == 0)
            Setup.AtClear(CleanAll);
        return m_MultiDatas[rid] = new T();
    }

    public static bool IsContains(long rid) => m_MultiDatas.ContainsKey(rid);
    public static void CleanAll() => m_MultiDatas.Clear();
}

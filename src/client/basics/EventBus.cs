/*
 * Lets code announce something to listeners it doesn't know, with one event class for each number
 * of arguments from none to four. Listeners are added directly, or through Register, which returns
 * an EventHelper that can undo that one subscription. The shared base puts each new event into a
 * static list, through which EventManager.ClearAllEvent can empty them all. Resease and Raise work
 * on the base type, for callers that don't know the argument types.
 */
namespace Client;

/// <summary>The base of every event; knows them all.</summary>
public abstract class IResease
{
    /// <summary>
    /// Nothing takes an event out again, so one made at run time lives as long as the program.
    /// </summary>
    private static readonly List<IResease> eventList = [];

    protected IResease() => eventList.Add(this);

    /// <summary>
    /// This is the live list behind a read-only type, not a copy: making an event while walking it
    /// breaks the loop.
    /// </summary>
    public static IReadOnlyList<IResease> All => eventList;

    public abstract void Resease(Delegate? func);
    public abstract void RemoveAllListeners();

    /// <summary>For those who know only when it happens what they tell.</summary>
    internal virtual void Raise(object what) => throw new NotSupportedException($"{GetType()} takes more or less than one argument.");
}

// Delegates are values: each change makes a new list, and a running broadcast keeps the one it began with.
public sealed class FEvent : IResease
{
    private Action? _action;

    public void AddEventListener(Action? action) => _action += action;
    public void RemoveListener(Action? action) => _action -= action;
    /// <summary>
    /// Listeners run in the order they were added, and one that throws keeps the later ones from
    /// being called. Without listeners the field is null and nothing happens.
    /// </summary>
    public void BroadcastMessage() => _action?.Invoke();
    public override void RemoveAllListeners() => _action = null;
    /// <summary>
    /// A delegate of another type becomes null in the cast, and removing null changes nothing.
    /// </summary>
    public override void Resease(Delegate? func) => RemoveListener(func as Action);

    public EventHelper Register(Action action)
    {
        AddEventListener(action);
        return new(this, action);
    }
}

public sealed class FEvent<T> : IResease
{
    private Action<T>? _action;

    public void AddEventListener(Action<T>? action) => _action += action;
    public void RemoveListener(Action<T>? action) => _action -= action;
    public void BroadcastMessage(T t) => _action?.Invoke(t);
    /// <summary>
    /// EventManager.SprotoBroadcastAny comes here with a message known only by its base class. The
    /// cast throws if the object isn't a T.
    /// </summary>
    internal override void Raise(object what) => BroadcastMessage((T)what);
    public override void RemoveAllListeners() => _action = null;
    public override void Resease(Delegate? func) => RemoveListener(func as Action<T>);

    public EventHelper Register(Action<T> action)
    {
        AddEventListener(action);
        return new(this, action);
    }
}

public sealed class FEvent<T, T1> : IResease
{
    private Action<T, T1>? _action;

    public void AddEventListener(Action<T, T1>? action) => _action += action;
    public void RemoveListener(Action<T, T1>? action) => _action -= action;
    public void BroadcastMessage(T t, T1 t1) => _action?.Invoke(t, t1);
    public override void RemoveAllListeners() => _action = null;
    public override void Resease(Delegate? func) => RemoveListener(func as Action<T, T1>);

    public EventHelper Register(Action<T, T1> action)
    {
        AddEventListener(action);
        return new(this, action);
    }
}

public sealed class FEvent<T, T1, T2> : IResease
{
    private Action<T, T1, T2>? _action;

    public void AddEventListener(Action<T, T1, T2>? action) => _action += action;
    public void RemoveListener(Action<T, T1, T2>? action) => _action -= action;
    public void BroadcastMessage(T t, T1 t1, T2 t2) => _action?.Invoke(t, t1, t2);
    public override void RemoveAllListeners() => _action = null;
    public override void Resease(Delegate? func) => RemoveListener(func as Action<T, T1, T2>);

    public EventHelper Register(Action<T, T1, T2> action)
    {
        AddEventListener(action);
        return new(this, action);
    }
}

public sealed class FEvent<T, T1, T2, T3> : IResease
{
    private Action<T, T1, T2, T3>? _action;

    public void AddEventListener(Action<T, T1, T2, T3>? action) => _action += action;
    public void RemoveListener(Action<T, T1, T2, T3>? action) => _action -= action;
    public void BroadcastMessage(T t, T1 t1, T2 t2, T3 t3) => _action?.Invoke(t, t1, t2, t3);
    public override void RemoveAllListeners() => _action = null;
    public override void Resease(Delegate? func) => RemoveListener(func as Action<T, T1, T2, T3>);

    public EventHelper Register(Action<T, T1, T2, T3> action)
    {
        AddEventListener(action);
        return new(this, action);
    }
}

/// <summary>One subscription, to be undone.</summary>
public sealed class EventHelper(IResease obj, Delegate func)
{
    /// <summary>
    /// Takes out one matching registration. If the same action was registered twice, the other
    /// stays; if it is already gone, nothing happens.
    /// </summary>
    public void Resease() => obj.Resease(func);
}

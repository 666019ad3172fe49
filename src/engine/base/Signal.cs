namespace Engine;

/// <summary>
/// Calls whoever listened when it was raised: listeners added meanwhile wait for the next time, removed ones are still called.
/// </summary>
public sealed class Signal
{
    private Action[] _listeners = [];

    internal bool IsHeard => _listeners.Length > 0;

    public void Add(Action a) => _listeners = [.. _listeners, a];
    public void Remove(Action a) => _listeners = Listeners.Without(_listeners, a);
    public void Clear() => _listeners = [];

    public void Raise()
    {
        foreach (var listener in _listeners)
            Guard.Run(listener);
    }
}

public sealed class Signal<T>
{
    private Action<T>[] _listeners = [];

    /// <summary>Whether it is worth preparing what costs much.</summary>
    internal bool IsHeard => _listeners.Length > 0;

    public void Add(Action<T> a) => _listeners = [.. _listeners, a];
    public void Remove(Action<T> a) => _listeners = Listeners.Without(_listeners, a);
    public void Clear() => _listeners = [];

    public void Raise(T value)
    {
        foreach (var listener in _listeners)
            Guard.Run(listener, value);
    }
}

internal static class Listeners
{
    public static T[] Without<T>(T[] all, T one) where T : Delegate
    {
        var at = Array.IndexOf(all, one);
        return at < 0 ? all : [.. all[..at], .. all[(at + 1)..]];
    }
}

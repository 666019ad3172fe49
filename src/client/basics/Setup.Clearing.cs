namespace Client;

public static partial class Setup
{
    private static readonly HashSet<Action> _clear = [];                    // many come again with each battle

    /// <summary>Notes what has to be forgotten before another client starts in this process.</summary>
    public static void AtClear(Action forget)
    {
        lock (_clear)
            _clear.Add(forget);
    }
}

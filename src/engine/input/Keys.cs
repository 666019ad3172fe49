namespace Engine;

public enum Key
{
    None, Back, Tab, Enter, Escape, Space, Delete, Left, Right, Up, Down, Home, End, Shift, Control, Alt,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, MouseLeft, MouseRight, MouseMiddle
}

public static class Keys
{
    private static readonly HashSet<Key> Now = [], Before = [], Taken = [], Commands = [];
    private static readonly List<Key> Order = [];

    public static bool AnyHeld => Now.Count > 0 && Now.Any(k => !Taken.Contains(k));

    public static bool Held(Key key) => Now.Contains(key) && !Taken.Contains(key);
    public static bool Down(Key key) => Now.Contains(key) && !Before.Contains(key) && !Taken.Contains(key);
    public static bool Up(Key key) => !Now.Contains(key) && Before.Contains(key) && !Taken.Contains(key);

    /// <summary>What went down in this frame, in the order in which it was struck.</summary>
    public static IEnumerable<Key> Strokes => Order.Where(key => !Taken.Contains(key));

    /// <summary>Whether a key went down in this frame, also when a field takes it.</summary>
    internal static bool Struck(Key key) => Now.Contains(key) && !Before.Contains(key);
    internal static bool Pressed(Key key) => Now.Contains(key);

    /// <summary>Whether it went down in this frame while the control key was held, also when that is up again by now.</summary>
    internal static bool Commanded(Key key) => Commands.Contains(key);

    internal static void Read(HashSet<Key> held, List<Key> struck, List<Key>? commands)
    {
        Taken.RemoveWhere(k => !Now.Contains(k));
        Before.Clear();
        Before.UnionWith(Now);
        Now.Clear();
        Now.UnionWith(held);
        Order.Clear();
        Order.AddRange(struck);
        Commands.Clear();
        if (commands != null)
            Commands.UnionWith(commands);
        else if (Now.Contains(Key.Control) && !Now.Contains(Key.Alt))
            Commands.UnionWith(Now.Where(Struck));
        if (Runtime.Current.Panels > 0)
            Taken.UnionWith(Now);
    }

    /// <summary>What is held now belongs to a text field until it is released, or the
    /// Escape that ends an edit would close a window too. Buttons of the mouse are for all.</summary>
    internal static void Take() => Taken.UnionWith(Now.Where(key => key < Key.MouseLeft));

    /// <summary>A key that a text field has no use for.</summary>
    internal static void GiveBack(Key key) => Taken.Remove(key);

    internal static void Clear()
    {
        Now.Clear();
        Before.Clear();
        Taken.Clear();
        Commands.Clear();
        Order.Clear();
    }
}

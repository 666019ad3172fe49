namespace Engine;

public enum Key
{
    None, Back, Tab, Enter, Escape, Space, Delete, Left, Right, Up, Down, Home, End, Shift, Control, Alt,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, MouseLeft, MouseRight, MouseMiddle
}

public static class Keys
{
    private static readonly HashSet<Key> Now = [], _before = [], _taken = [];
    private static readonly List<Key> _struck = [];

    public static bool AnyHeld => Now.Count > 0 && Now.Any(k => !_taken.Contains(k));

    public static bool Held(Key key) => Now.Contains(key) && !_taken.Contains(key);
    public static bool Down(Key key) => Now.Contains(key) && !_before.Contains(key) && !_taken.Contains(key);
    public static bool Up(Key key) => !Now.Contains(key) && _before.Contains(key) && !_taken.Contains(key);

    /// <summary>What went down in this frame, in the order in which it was struck.</summary>
    public static IEnumerable<Key> Strokes => _struck.Where(Down).Distinct();

    /// <summary>Whether a key went down in this frame, also when a field takes it.</summary>
    internal static bool Struck(Key key) => Now.Contains(key) && !_before.Contains(key);
    internal static bool Pressed(Key key) => Now.Contains(key);

    /// <summary>Whether it was struck while the control key was held.</summary>
    internal static bool Commanded(Key key) => _struck.Contains(key) && Pressed(Key.Control) && !Pressed(Key.Alt);

    internal static void Read(HashSet<Key> held, List<Key> struck)
    {
        _taken.RemoveWhere(k => !Now.Contains(k));
        _before.Clear();
        _before.UnionWith(Now);
        Now.Clear();
        Now.UnionWith(held);
        _struck.Clear();
        _struck.AddRange(struck);
        if (Runtime.Current.Panels > 0)
            _taken.UnionWith(Now);
    }

    /// <summary>What is held now belongs to a text field until it is released, or the
    /// Escape that ends an edit would close a window too. Buttons of the mouse are for all.</summary>
    internal static void Take() => _taken.UnionWith(Now.Where(key => key < Key.MouseLeft));

    /// <summary>A key that a text field has no use for.</summary>
    internal static void GiveBack(Key key) => _taken.Remove(key);

    internal static void Clear()
    {
        Now.Clear();
        _before.Clear();
        _taken.Clear();
        _struck.Clear();
    }
}
